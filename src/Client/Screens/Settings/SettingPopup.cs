/*
 * Builds the settings popup with its three tabs, and here the tab for everything besides sound and
 * text. _Action keeps the view model and linker in fields, which the other methods depend on, then
 * sets up the tabs and their contents, shows the first panel and at last the popup. The handlers
 * write straight into the settings object that the caller passed in, so the caller sees each
 * change in it without waiting for the popup to close.
 */
using static Clubroom.Client.Screens.Settings.SettingPopupContentLinkerModel;

namespace Clubroom.Client.Screens.Settings;

public sealed class SettingPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// False hides the toggle of the third tab; its contents are set up all the same.
    /// </summary>
    public bool IsShowOtherSetting = true;

    /// <summary>The copy that the popup edits.</summary>
    public UserSettingData AftereUserSettingData = null!;

    /// <summary>The student who tries the voices' volume.</summary>
    public int MypageSettingCharaId;

    public TabTypes FirstTab;

    /// <summary>Opens the map of all areas, and tells which was chosen.</summary>
    public Action<MstObservatories[], Action<int>>? OpenAreaSettingPopup;
}

public sealed class SettingPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel SoundContentToggle = new(), TextContentToggle = new(), OtherContentToggle = new();
    public ViewState OtherContentToggle_ViewState;
    public ViewState SoundSettingContent_ViewState, TextSettingContent_ViewState, OtherSettingSpContent_ViewState;

    /// <summary>
    /// The sound tab finds these and the volume sliders below by name, with Bgm, Se or Voice in
    /// front, so their names have to keep that pattern.
    /// </summary>
    public RvbToggleViewModel BgmVolumeToggleButton = new(), SeVolumeToggleButton = new(), VoiceVolumeToggleButton = new();
    public RvbSliderViewModel BgmVolumeSliderSoundOn = new(), SeVolumeSliderSoundOn = new(), VoiceVolumeSliderSoundOn = new();
    public ViewState BgmVolumeSliderSoundOn_ViewState, SeVolumeSliderSoundOn_ViewState, VoiceVolumeSliderSoundOn_ViewState;
    public RvbSliderViewModel BgmVolumeSliderSoundOff = new(), SeVolumeSliderSoundOff = new(), VoiceVolumeSliderSoundOff = new();
    public ViewState BgmVolumeSliderSoundOff_ViewState, SeVolumeSliderSoundOff_ViewState, VoiceVolumeSliderSoundOff_ViewState;
    public RvbToggleViewModel AllSoundMuteToggleButton = new();
    public TapAction? SoundDefaultButton;
    public SoundViewModel SoundSe = new() { Type = SoundManager.Types.SE }, SoundVoice = new() { Type = SoundManager.Types.Voice };

    public RvbSliderViewModel TextVelocitySlider = new(), PageVelocitySlider = new();
    public TapAction? TextDefaultButton;
    public TextSettingContentViewModel TextSettingContent = new();

    public RvbToggleViewModel StaminaRecoveryToggleButton = new(), SpRecoveryToggleButton = new(), SpRecoveryResultSettingToggle = new();
    public RvbToggleViewModel FramerateHighToggleButton = new(), FramerateLowToggleButton = new();
    public string SpAreaLabel = "";
    public TapAction? SpAreaSettingButton;
}

/// <summary>The settings on their tabs. Everything edits one copy; sound and text are tried out at once.</summary>
public sealed partial class SettingPopupController : PopupControllerBase<SettingPopupViewModel, SettingPopupLinkerModel>
{
    private SettingPopupViewModel _ViewModel = null!;
    private SettingPopupLinkerModel _Linker = null!;

    private UserSettingData Settings => _Linker.AftereUserSettingData;

    /// <summary>
    /// args must not be null. The two fields are assigned first because Settings and the setup
    /// methods read them.
    /// </summary>
    protected override void _Action(SettingPopupViewModel viewModel, SettingPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.OtherContentToggle_ViewState = ViewStateUtil.IsVisible(_Linker.IsShowOtherSetting);
        SetTab(viewModel.SoundContentToggle, TabTypes.Sound);
        SetTab(viewModel.TextContentToggle, TabTypes.Text);
        SetTab(viewModel.OtherContentToggle, TabTypes.Other);
        SetSound();
        SetText();
        SetOthers();
        // Shows the first panel directly, so it does not depend on a toggle reporting its initial
        // state.
        ShowPanel(_Linker.FirstTab);
        _ShowPopup(viewModel, args);
    }

    private void SetTab(RvbToggleViewModel tab, TabTypes type)
    {
        tab.Init = type == _Linker.FirstTab;
        // Only a toggle that goes on picks a panel. If one going off did so too, it could bring
        // back the panel that was just left.
        tab.OnValueChange = isOn =>
        {
            if (isOn)
                ShowPanel(type);
        };
    }

    private void ShowPanel(TabTypes type)
    {
        _ViewModel.SoundSettingContent_ViewState = ViewStateUtil.IsVisible(type == TabTypes.Sound);
        _ViewModel.TextSettingContent_ViewState = ViewStateUtil.IsVisible(type == TabTypes.Text);
        _ViewModel.OtherSettingSpContent_ViewState = ViewStateUtil.IsVisible(type == TabTypes.Other);
        // Writes the sliders and the sample's speeds again from the settings each time the text
        // tab comes up.
        if (type == TabTypes.Text)
            ShowTextSpeeds();
    }

    private void SetOthers()
    {
        Set(_ViewModel.StaminaRecoveryToggleButton, Settings.IsNoticeStaminaRecovery, isOn => Settings.IsNoticeStaminaRecovery = isOn);
        Set(_ViewModel.SpRecoveryToggleButton, Settings.IsNoticeSpRecovery, isOn => Settings.IsNoticeSpRecovery = isOn);
        Set(_ViewModel.SpRecoveryResultSettingToggle, Settings.ShowRecoveryResult, isOn => Settings.ShowRecoveryResult = isOn);
        // Two toggles share one flag, and each changes it only when it goes on: High can only set
        // it, Low can only clear it. Going from high to low, High reports false and changes
        // nothing, and Low reports true and clears the flag. The result is the same in either
        // order.
        Set(_ViewModel.FramerateHighToggleButton, Settings.spConfig.IsHighPerformance, isOn => Settings.spConfig.IsHighPerformance |= isOn);
        Set(_ViewModel.FramerateLowToggleButton, !Settings.spConfig.IsHighPerformance, isOn => Settings.spConfig.IsHighPerformance &= !isOn);

        // Read once, then used both for the label and for the map that the button opens.
        var areas = MasterUtil.GetTable<MstObservatories>();
        ShowArea(Settings.AreaId);
        // ShowArea is handed on as the callback, so a choice on the map is stored and named here.
        // Without OpenAreaSettingPopup the button does nothing.
        _ViewModel.SpAreaSettingButton = () => _Linker.OpenAreaSettingPopup?.Invoke(areas, ShowArea);

        // Also runs once during setup, where it stores the same id again and fills the label. An
        // id that is not in the table is stored too, but leaves the label empty.
        void ShowArea(int id)
        {
            Settings.AreaId = id;
            _ViewModel.SpAreaLabel = Array.Find(areas, area => area.areaId == id)?.prefecture ?? "";
        }

        static void Set(RvbToggleViewModel toggle, bool isOn, Action<bool> change) => (toggle.Init, toggle.OnValueChange) = (isOn, change);
    }
}
