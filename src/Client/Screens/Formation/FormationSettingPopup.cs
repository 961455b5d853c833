/*
 * Lets the player choose, for practices and for concerts separately, which formation a preparation
 * starts with. The controller copies the setting it is given, and two pairs of toggles write their
 * choices into that copy. OK sends both choices to the server, and once it has answered, the copy
 * goes to the opener and the popup closes.
 */
using static Define.CardFormationDefine;

namespace Clubroom.Client.Screens.Formation;

public sealed class FormationSettingChangePopupLinker : PopupLinkerModelBase
{
    public FormationSettingModel InitSetting = new();

    /// <summary>Takes the setting once the server has stored it.</summary>
    public Action<FormationSettingModel>? OnApplySetting;

    /// <summary>Opened from a preparation, where its help page waits.</summary>
    public bool IsOpenPreparationPU;
}

public sealed class FormationSettingChangePopupViewModel : PopupViewModelBase
{
    public FormationSettingToggleViewModel Practice = new(), Concert = new();
    public HelpPopupController HelpPopup = new();
    public TapAction? OkButton;

    public enum PopupState { Exec = 1, Cancel = 2 }
}

/// <summary>Either the formation used last, or the one for the stage's attribute.</summary>
public sealed class FormationSettingToggleViewModel : ViewModelBase
{
    public RvbToggleViewModel BeforeSelect = new(), EffectiveElement = new();

    /// <summary>
    /// Needed for the view model's field initialisers; these empty pairs are replaced in _Action
    /// before the popup is shown.
    /// </summary>
    public FormationSettingToggleViewModel() { }

    public FormationSettingToggleViewModel(FormationSetting setting, Action<FormationSetting> choose)
    {
        Offer(BeforeSelect, FormationSetting.LastTime);
        Offer(EffectiveElement, FormationSetting.Element);

        // Ties one toggle to one value: it starts switched on if that value is the current
        // setting.
        void Offer(RvbToggleViewModel toggle, FormationSetting offered)
        {
            toggle.Init = setting == offered;
            toggle.OnValueChange = isOn =>
            {
                // The toggle that goes off reports too. Its report is ignored, since the choice
                // comes from the one that goes on.
                if (isOn)
                    choose(offered);
            };
        }
    }
}

/// <summary>Chooses which formation a preparation shows first, for practices and for concerts.</summary>
public sealed class FormationSettingChangePopupController : PopupControllerBase<FormationSettingChangePopupViewModel, FormationSettingChangePopupLinker>
{
    protected override string _SharedPath => "Assets/App/Scenes/Formation/AssetBundles/FormationSettingChangePopup.prefab";

    protected override void _Action(FormationSettingChangePopupViewModel viewModel, FormationSettingChangePopupLinker? args)
    {
        // The toggles change this copy at once, so leaving without OK keeps the opener's setting
        // as it was.
        var setting = args!.InitSetting.CopyInstance();
        viewModel.Practice = new(setting.PracticeGroupSetType, choice => setting.PracticeGroupSetType = choice);
        viewModel.Concert = new(setting.ConcertGroupSetType, choice => setting.ConcertGroupSetType = choice);
        viewModel.OkButton = () =>
        {
            // Both choices are sent even if just one was changed, so the request carries the whole
            // setting.
            var change = new DeckSettingSchemaPost { PracticeGroupSetType = (int)setting.PracticeGroupSetType, ConcertGroupSetType = (int)setting.ConcertGroupSetType };
            _Api(new DeckSettingPost().Body(change), (_, _) =>
            {
                args.OnApplySetting?.Invoke(setting);
                _ClosePopup(viewModel, FormationSettingChangePopupViewModel.PopupState.Exec);
            });
        };
        _ShowPopup(viewModel, args, () => ShowHelp(viewModel, args));
    }

    private static void ShowHelp(FormationSettingChangePopupViewModel viewModel, FormationSettingChangePopupLinker args)
    {
        // Help needs both conditions: the popup was opened from a preparation, and there is at
        // least one page to show. An empty or missing list opens nothing.
        if (args.IsOpenPreparationPU && Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.FormationSettingPopup) is { Length: > 0 } pages)
            viewModel.HelpPopup.ActionArgs = new() { ContentId = SceneDefine.ContentId.StageSelect, IsForceDisplay = true, ForceDisplayMstTutorialIds = pages };
    }
}
