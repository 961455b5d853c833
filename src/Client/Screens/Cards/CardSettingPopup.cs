/*
 * Drives the popup in which the player picks a card's picture and small costume, before or after
 * the first step beyond the limit. The controller takes card and setting from the linker, fills
 * both halves of the view model and then shows the popup. A tap passes through CanChoose, is
 * written into the linker's setting, redraws the marks and posts the setting. Whether the "after"
 * side is open depends solely on the card's over-limit count, and both halves share that rule.
 */
using static Define.Card;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardSettingPopupLinkerModel : PopupLinkerModelBase
{
    public CardDetail Card = new();

    /// <summary>What the player has chosen; the popup changes it.</summary>
    public CardSetting Setting = new(new());
}

public sealed class CardSettingPopupViewModel : PopupViewModelBase
{
    // 01 is what there was before the first step beyond the limit, 02 what has come with it.
    public CardViewModelBase Card01 = new(), Card02 = new();
    /// <summary>
    /// Card02_State and the other states left Invisible here are set by the Show methods below,
    /// which the controller calls before the popup appears.
    /// </summary>
    public ViewState Card02_State = Invisible;
    public ViewState IllustSelectPanel01 = Invisible, IllustSelectPanel02 = Invisible, IllustSelectIcon01 = Invisible, IllustSelectIcon02 = Invisible;
    public ViewState IllustLockPanel = Invisible;
    public TapAction? BeforeOverLimitCardButton, AfterOverLimitCardButton;
    public ViewState BeforeOverLimitCardButton_State, AfterOverLimitCardButton_State;

    public SpineViewModel SpineCostume01 = new(), SpineCostume02 = new();
    public ViewState SpineCostume01_State = Invisible, SpineCostume02_State = Invisible;
    public ViewState CostumeDescriptionLabel_State = Invisible, CostumeOneCaution_State = Invisible, AfterOverlimitCostume_State;
    public ViewState BeforOverLimitCostumeNameLabel_State = Invisible, CostumeOneNameLabel_State = Invisible;
    public ViewState CostumeSelectPanel01 = Invisible, CostumeSelectPanel02 = Invisible, CostumeSelectIcon01 = Invisible, CostumeSelectIcon02 = Invisible;
    public ViewState CostumeLockPanel = Invisible;
    public TapAction? BeforeOverLimitCostumeButton, AfterOverLimitCostumeButton;
    public ViewState BeforeOverLimitCostumeButton_State, AfterOverLimitCostumeButton_State;

    public enum PopupState { Close = 0 }

    /// <summary>Marks the chosen picture and offers the other one, if the card has it already.</summary>
    public void ShowIllust(SettingType chosen, bool isLocked)
    {
        var isAfter = IsAfter(chosen);
        IllustSelectPanel01 = IllustSelectIcon01 = ViewStateUtil.IsVisible(!isAfter);
        IllustSelectPanel02 = IllustSelectIcon02 = ViewStateUtil.IsVisible(isAfter);
        IllustLockPanel = ViewStateUtil.IsVisible(isLocked);
        // The second picture is hidden while locked, and the lock panel takes its place.
        Card02_State = ViewStateUtil.IsVisible(!isLocked);
        // The button stands on the side that is not chosen. With "before" chosen and the card
        // locked, both buttons are hidden; once unlocked, the "after" button appears.
        BeforeOverLimitCardButton_State = ViewStateUtil.IsVisible(isAfter);
        AfterOverLimitCardButton_State = ViewStateUtil.IsVisible(!isAfter && !isLocked);
    }

    /// <summary>
    /// Follows the same rules as ShowIllust for the costume half, except that the figures' own
    /// visibility is left alone: the controller shows them when their loading ends.
    /// </summary>
    public void ShowCostume(SettingType chosen, bool isLocked)
    {
        var isAfter = IsAfter(chosen);
        CostumeSelectPanel01 = CostumeSelectIcon01 = ViewStateUtil.IsVisible(!isAfter);
        CostumeSelectPanel02 = CostumeSelectIcon02 = ViewStateUtil.IsVisible(isAfter);
        CostumeLockPanel = ViewStateUtil.IsVisible(isLocked);
        BeforeOverLimitCostumeButton_State = ViewStateUtil.IsVisible(isAfter);
        AfterOverLimitCostumeButton_State = ViewStateUtil.IsVisible(!isAfter && !isLocked);
    }

    /// <summary>Some students wear the same before and after.</summary>
    public void ShowCostumeTexts(bool hasOne)
    {
        // The two groups of labels exclude each other: one name and a caution for a shared
        // costume, or separate names and the description for two.
        CostumeOneNameLabel_State = CostumeOneCaution_State = ViewStateUtil.IsVisible(hasOne);
        CostumeDescriptionLabel_State = AfterOverlimitCostume_State = BeforOverLimitCostumeNameLabel_State = ViewStateUtil.IsVisible(!hasOne);
    }

    /// <summary>
    /// Both Show methods call this first, so an undefined value throws before any state has
    /// changed.
    /// </summary>
    private static bool IsAfter(SettingType type) => Enum.IsDefined(type)
        ? type == SettingType.AfterOverLimit
        : throw new ArgumentException($"未定義のタイプです ---> {type}");
}

/// <summary>Lets the player choose which of a card's pictures is shown, and what its student wears in small.</summary>
public sealed class CardSettingPopupController : PopupControllerBase<CardSettingPopupViewModel, CardSettingPopupLinkerModel>
{
    private CardSettingPopupViewModel _ViewModel = null!;
    private CardDetail _Card = null!;
    private CardSetting _Setting = null!;
    private MstCards _MstCard = null!;

    /// <summary>
    /// Read from the card on each use. An over-limit count of 0 is locked, 1 or more is open.
    /// </summary>
    private bool IsLocked => _Card.OverLimit < 1;

    protected override void _Action(CardSettingPopupViewModel viewModel, CardSettingPopupLinkerModel? linker)
    {
        (_ViewModel, _Card, _Setting) = (viewModel, linker!.Card, linker.Setting);
        // The costume half needs the master row, so a failed lookup stops here, before the popup
        // is shown.
        _MstCard = MasterUtil.Find<MstCards>(_Card.MstCardId) ?? throw new KeyNotFoundException("マスタが取得できませんでした ---> ");
        _SetCardIllustSettingContents();
        _SetCardCostumeSettingContents();
        _ShowPopup(viewModel, linker);
    }

    private void _SetCardIllustSettingContents()
    {
        _ViewModel.ShowIllust(_Setting.SettingIllustType, IsLocked);
        // The count passed here picks the art alone: 0 gives the picture before the limit. SetData
        // still takes frame and step icons from the card's own count, so both thumbnails wear the
        // same frame.
        CardThumbnailUtil.SetData(_ViewModel.Card01, _Card, 0, showSpEffect: false);
        CardThumbnailUtil.SetData(_ViewModel.Card02, _Card, _Card.OverLimit, showSpEffect: false);
        _ViewModel.BeforeOverLimitCardButton = () => Choose(SettingType.BeforeOverLimit);
        _ViewModel.AfterOverLimitCardButton = () => Choose(SettingType.AfterOverLimit);

        void Choose(SettingType type)
        {
            if (!CanChoose(type, _Setting.SettingIllustType))
                return;
            // The setting must be written before the request, which reads its values from
            // _Setting. The marks change at once, without waiting for an answer.
            _Setting.SettingIllustType = type;
            _ViewModel.ShowIllust(type, IsLocked);
            _RequestChangeSetting();
        }
    }

    private void _SetCardCostumeSettingContents()
    {
        _ViewModel.ShowCostumeTexts(hasOne: _MstCard.beforeSdCostumeId == _MstCard.afterSdCostumeId);
        _ViewModel.ShowCostume(_Setting.SettingCostumeType, IsLocked);
        // Both figures stay hidden until their own load callback shows them, so no half-loaded
        // figure is seen. The second one isn't even loaded while the card is locked.
        _ViewModel.SpineCostume01_State = _ViewModel.SpineCostume02_State = Invisible;
        _SetSpine(_ViewModel.SpineCostume01, _MstCard.beforeSdCostumeId, () => _ViewModel.SpineCostume01_State = Normal);
        if (!IsLocked)
            _SetSpine(_ViewModel.SpineCostume02, _MstCard.afterSdCostumeId, () => _ViewModel.SpineCostume02_State = Normal);

        // Shared by both costume buttons through the closure. From an accepted tap until the happy
        // animation completes, further costume taps are dropped, so quick tapping can't send a row
        // of requests or cut the animation short.
        var isGlad = false;
        _ViewModel.BeforeOverLimitCostumeButton = () => Choose(SettingType.BeforeOverLimit, _ViewModel.SpineCostume01);
        _ViewModel.AfterOverLimitCostumeButton = () => Choose(SettingType.AfterOverLimit, _ViewModel.SpineCostume02);

        void Choose(SettingType type, SpineViewModel figure)
        {
            if (isGlad || !CanChoose(type, _Setting.SettingCostumeType))
                return;
            isGlad = true;
            _Setting.SettingCostumeType = type;
            _ViewModel.ShowCostume(type, IsLocked);
            _RequestChangeSetting();
            // The happy clip plays first and its completion opens the buttons again; the looping
            // wait clip then carries on.
            figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.COMMON_HAPPY_L, onComplete: () => isGlad = false).Add(SpineAnimationDefine.CHARA_WAIT_L, isLoop: true);
        }
    }

    /// <summary>Nothing happens when the player taps what is chosen already, or what the card hasn't got yet.</summary>
    private bool CanChoose(SettingType type, SettingType now) => type != now && (type == SettingType.BeforeOverLimit || !IsLocked);

    /// <summary>
    /// The figure is put together from the student's costume with her default instrument, plus her
    /// own and the common animations. The waiting loop is set in the load callback, after onLoaded
    /// has made the figure visible.
    /// </summary>
    private void _SetSpine(SpineViewModel figure, int costume, Action onLoaded)
    {
        var student = _MstCard.mstCharacterId;
        figure.AtlasPathList = [Rpath.SpineCostumeSet(student, costume, Util.Character.GetDefaultSdInstrumentId(student))];
        figure.AnimationPathList = [Rpath.SpineCharacterAnimation(student), Rpath.SpineCharacterCommonAnimation()];
        figure.OnEndLoad = () =>
        {
            onLoaded();
            figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.CHARA_WAIT_L, isLoop: true);
        };
    }

    /// <summary>
    /// Picture and costume are sent together whichever of them changed, so the request carries the
    /// unchanged one as well.
    /// </summary>
    private void _RequestChangeSetting() => _Api(
        new CardsmstCardIdChangeSettingPost().Path(_Card.MstCardId).Body(new()
        {
            SettingIllustType = (int)_Setting.SettingIllustType,
            SettingCostumeType = (int)_Setting.SettingCostumeType,
        }),
        null);
}
