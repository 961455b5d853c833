using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Ui.Pages;
using static Define.Support;

namespace Clubroom.Client.Screens.Settings;

/// <summary>What the screen around the support's menu opens for it.</summary>
public sealed class SupportPopupContentLinkerModel
{
    public Action<InquiryConfirmPopupLinkerModel>? ShowInquiryConfirmPopup;
    public Action<GameHelpPopupLinkerModel>? ShowGameHelpPopup;

    /// <summary>Nobody has begun to play there: no account can be deleted.</summary>
    public bool IsTitleScene;

    /// <summary>Called once the menu stands. The content ends when it has gone.</summary>
    public Action? OnShowAction;
}

public sealed class SupportPopupContentViewModel : ViewModelBase
{
    public SupportPopupController SupportPopup = new();
    public SupportWebViewController SupportWebViewPopup = new();
    public AccountDeletePopupController AccountDeletePopupContent = new();
}

/// <summary>The way to the terms, to answers, to the support and out of the game, from menu and title.</summary>
public sealed class SupportPopupContentController : Controller<SupportPopupContentViewModel, SupportPopupContentLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/Setting/AssetBundles/Support.prefab";

    protected override void _Action(SupportPopupContentViewModel viewModel, SupportPopupContentLinkerModel? args) => viewModel.SupportPopup.ActionArgs = new()
    {
        ShowSupportWebViewPopup = page => viewModel.SupportWebViewPopup.ActionArgs = page,
        ShowGameHelpPopup = args!.ShowGameHelpPopup,
        ShowInquiryConfirmPopup = args.ShowInquiryConfirmPopup,
        ShowAccountDeletePopup = () => viewModel.AccountDeletePopupContent.ActionArgs = new(),
        IsTitleScene = args.IsTitleScene,
        OnShow = () => args.OnShowAction?.Invoke(),
        OnComplete = _ => _ActionEnd(),
    };
}

public sealed class SupportPopupLinkerModel : PopupLinkerModelBase
{
    public Action<SupportWebViewLinkerModel>? ShowSupportWebViewPopup;
    public Action<GameHelpPopupLinkerModel>? ShowGameHelpPopup;
    public Action<InquiryConfirmPopupLinkerModel>? ShowInquiryConfirmPopup;
    public Action? ShowAccountDeletePopup;
    public bool IsTitleScene;
}

public sealed class SupportPopupViewModel : PopupViewModelBase
{
    public TapAction? RightNotationButton, FAQButton, TermsOfServiceButton, PrivacyPolicyButton, InquiryConfirmButton, AccountDeleteButton;
    public ViewState AccountDeleteButton_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>The support's menu: who has a right to what, answers, terms, privacy, a way to ask, and the end of an account.</summary>
public sealed class SupportPopupController : PopupControllerBase<SupportPopupViewModel, SupportPopupLinkerModel>
{
    protected override void _Action(SupportPopupViewModel viewModel, SupportPopupLinkerModel? args)
    {
        viewModel.RightNotationButton = Page("権利表記", LICENCE_ANDROID_URL);
        viewModel.TermsOfServiceButton = Page("利用規約", TERMS_OF_USE_ANDROID_URL);
        viewModel.PrivacyPolicyButton = Page("プライバシーポリシー", PRIVACY_POLICY_SP_URL);
        viewModel.FAQButton = () => args!.ShowGameHelpPopup?.Invoke(new() { IsHelpFirtView = false });
        viewModel.InquiryConfirmButton = () => args!.ShowInquiryConfirmPopup?.Invoke(new());
        viewModel.AccountDeleteButton = () => args!.ShowAccountDeletePopup?.Invoke();
        viewModel.AccountDeleteButton_State = ViewStateUtil.IsVisible(!args!.IsTitleScene);
        _ShowPopup(viewModel, args);

        TapAction Page(string title, string url) => () => args!.ShowSupportWebViewPopup?.Invoke(new()
        {
            TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#サポート_サポートPU：{title}_PUタイトル]"),
            Url = url,
            IsApiUrl = true,
        });
    }
}

public sealed class SupportWebViewLinkerModel : PopupLinkerModelBase
{
    public string TitleLabel = "", Url = "";

    /// <summary>The page lies below the API's address, not with the assets.</summary>
    public bool IsApiUrl;
}

public sealed class SupportWebViewViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public RvbWebViewModel WebView = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>A page of the server under its title. It is loaded anew each time.</summary>
public sealed class SupportWebViewController : PopupControllerBase<SupportWebViewViewModel, SupportWebViewLinkerModel>
{
    protected override void _Action(SupportWebViewViewModel viewModel, SupportWebViewLinkerModel? args)
    {
        viewModel.TitleLabel = args!.TitleLabel;
        viewModel.OnHideBefore = _ => viewModel.WebView.Url = null;
        _ShowPopup(viewModel, args, () => (viewModel.WebView.Url, viewModel.WebView.IsApiUrl) = (args.Url, args.IsApiUrl));
    }
}
