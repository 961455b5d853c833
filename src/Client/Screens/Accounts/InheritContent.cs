using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Settings;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Accounts;

public sealed class InheritContentLinkerModel
{
    /// <summary>Where the player comes from; the title is a road of its own.</summary>
    public ContentId ContentId;

    /// <summary>The player is still in the tutorial, and has nothing to secure yet.</summary>
    public bool IsTutorial;

    /// <summary>The choice of the tutorial takes the place of the usual one.</summary>
    public bool IsShowTutorialFlow;

    public Action<InquiryConfirmPopupLinkerModel>? ShowInquiryPoopupActtion;

    /// <summary>Runs when the player leaves the tutorial's choice.</summary>
    public Action? BackNewPlayPopup;

    /// <summary>Told once, at the end, whether the player has been secured.</summary>
    public Action<bool>? OnClosePopup;

    /// <summary>Kept for the title.</summary>
    public Action? TitleBackAction;

    public Action? HideBadbeAction;
}

public sealed class InheritContentViewModel : ViewModelBase
{
    public InheritSelectPopupController InheritSelectPopup = new();
    public TutorialInheritSelectPopupController TutorialInheritSelectPopup = new();
    public InheritCommonPopupController InheritCommonPopup = new();
    public DataInheritContentController DataInheritContent = new();
    public AccountInheritContentController AccountInheritContent = new();
}

/// <summary>Takes the game along: to another device by a password, or by an account outside of the game.</summary>
public sealed class InheritContentController : Controller<InheritContentViewModel, InheritContentLinkerModel>
{
    private InheritContentViewModel _ViewModel = null!;
    private InheritContentLinkerModel _Linker = null!;
    private bool _isSecured;

    protected override string _SharedPath => "Assets/App/Scenes/Inherit/AssetBundles/Inherit.prefab";

    protected override void _Action(InheritContentViewModel viewModel, InheritContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _isSecured) = (viewModel, args!, false);
        ShowSelect();
    }

    private void ShowSelect()
    {
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(ContentId.Inherit) });
        if (_Linker.IsShowTutorialFlow)
            _ViewModel.TutorialInheritSelectPopup.ActionArgs = Ask<TutorialInheritSelectPopupLinkerModel>();
        else
            _ViewModel.InheritSelectPopup.ActionArgs = Ask<InheritSelectPopupLinkerModel>();

        ARGS Ask<ARGS>() where ARGS : WayPopupLinkerBase, new() => new()
        {
            IsTutorial = _Linker.IsTutorial,
            ShowInquiryPoopupActtion = _Linker.ShowInquiryPoopupActtion,
            OnComplete = Choose,
        };
    }

    private void Choose(int answer)
    {
        switch ((WayPopupViewModelBase.PopupState)answer)
        {
            case WayPopupViewModelBase.PopupState.Data:
                _ViewModel.DataInheritContent.ActionArgs = new()
                {
                    IsTutorial = _Linker.IsTutorial,
                    ShowInheritCommonPopupAction = ShowCommonPopup,
                    ShowInheritSelectPopup = ShowSelect,
                    OnClosePopup = End,
                    HideInheritBadgeAction = _Linker.HideBadbeAction,
                };
                break;
            case WayPopupViewModelBase.PopupState.Account:
                _ViewModel.AccountInheritContent.ActionArgs = new()
                {
                    ContentType = _Linker.ContentId == ContentId.Title ? AccountInheritContentLinkerModel.InheritContentType.Title : AccountInheritContentLinkerModel.InheritContentType.Normal,
                    ShowInheritCommonPopupAction = ShowCommonPopup,
                    ShowInheritSelectPopup = ShowSelect,
                    OnClosePopup = End,
                    HideInheritBadgeAction = _Linker.HideBadbeAction,
                };
                break;
            default:
                Leave();
                break;
        }
    }

    /// <summary>In the tutorial, what is over leads back to its choice.</summary>
    private void End(bool isSecured)
    {
        _isSecured |= isSecured;
        if (_Linker.IsShowTutorialFlow)
            ShowSelect();
        else
            Leave();
    }

    private void Leave()
    {
        _Linker.OnClosePopup?.Invoke(_isSecured);
        if (_Linker.IsTutorial)
            _Linker.BackNewPlayPopup?.Invoke();
        _ActionEnd();
    }

    private void ShowCommonPopup(InheritCommonPopupLinkerModel message) => _ViewModel.InheritCommonPopup.ActionArgs = message;
}

public sealed class InheritCommonPopupLinkerModel : PopupLinkerModelBase
{
    public string Title = "";
    public string BadyLabel = "";

    /// <summary>The player has become another one: whatever closes the popup starts the game anew.</summary>
    public bool IsReturnTitle;

    /// <param name="title">The key of the title in the table of texts, without its frame.</param>
    public static InheritCommonPopupLinkerModel Of(string title, string body, Action? then = null) => new()
    {
        Title = LocalizeUtil.GetUILocalizeText($"[@#データ連携_{title}]"),
        BadyLabel = body == "" ? "" : LocalizeUtil.GetUILocalizeText($"[@#データ連携_{body}]"),
        OnComplete = _ => then?.Invoke(),
    };
}

public sealed class InheritCommonPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string InheritCommonLabel = "";
    public string CancelLabel = "";
    public TapAction? CancelButton;

    public enum PopupState { Close = 0 }
}

/// <summary>Tells how it went.</summary>
public sealed class InheritCommonPopupController : PopupControllerBase<InheritCommonPopupViewModel, InheritCommonPopupLinkerModel>
{
    protected override void _Action(InheritCommonPopupViewModel viewModel, InheritCommonPopupLinkerModel? args)
    {
        (viewModel.TitleLabel, viewModel.InheritCommonLabel) = (args!.Title, args.BadyLabel);
        viewModel.CancelLabel = LocalizeUtil.GetUILocalizeText(args.IsReturnTitle
            ? "[@#データ連携_データ引継完了PU_タイトルへボタン]"
            : "[@#データ連携_アカウント連携エラーPU[連携結果：NG　通信エラー]_とじるボタン]");
        viewModel.CancelButton = () => _ClosePopup(viewModel);
        if (args.IsReturnTitle)
            args.OnComplete = _ => _ReBoot();
        _ShowPopup(viewModel, args);
    }
}
