/*
 * Shows the terms of use, the privacy policy or both as web pages, and offers OK only once the
 * last required page has finished loading. Describe picks the titles, the first page and the last
 * one from the type; tabs switch pages when both are asked for. Page loads go through ShowPage,
 * which records progress and updates the buttons. The linker's OnShow and OnComplete are wrapped,
 * so the caller hears of the opening after the first page and of consent after the server has
 * stored it.
 */
using Clubroom.Client.Ui.Pages;
using static Define.Support;

namespace Clubroom.Client.Screens.Title;

public sealed class TermsOfUsePopupLinkerModel : PopupLinkerModelBase
{
    public TermsServiceType TermsServiceType;
}

public sealed class TermsOfUsePopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public ViewState TermsServiceTab_State = ViewState.Invisible;
    public TabViewModel TermsButton = new(), ServiceButton = new();
    public RvbWebViewModel WebView = new();
    public ViewState OkButton_State = ViewState.Invisible;
    public TapAction? DisableButton;
    public ViewState DisableButton_State;
    public DefaultPopupContoroller TermsWarningPopup = new();
}

/// <summary>Has the player read what they agree to, and tells the server that they did.</summary>
public sealed class TermsOfUsePopupController : PopupControllerBase<TermsOfUsePopupViewModel, TermsOfUsePopupLinkerModel>
{
    private const string SP_TERMS_TITLE = "[@#サポート_サポートPU：利用規約_PUタイトル]";
    private const string SP_PRIVACY_POLICY_TITLE = "[@#サポート_サポートPU：プライバシーポリシー_PUタイトル]";
    private const int AndroidPlatform = 1;

    private TermsOfUsePopupViewModel _ViewModel = null!;
    /// <summary>
    /// _showUrl is the page requested last, which is loaded again after the warning; _lastUrl is
    /// the page that has to finish before OK appears.
    /// </summary>
    private string _showUrl = "", _lastUrl = "";
    /// <summary>
    /// Once true it stays so until Describe runs again, whichever tab is opened afterwards.
    /// </summary>
    private bool _isAllShow;

    protected override void _Action(TermsOfUsePopupViewModel viewModel, TermsOfUsePopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        Describe(args!.TermsServiceType);
        BindTabs();
        viewModel.DisableButton = WarnOfUnread;
        ShowButtons();

        // Both handlers are saved before they are replaced, or the wrappers would call themselves.
        var (show, complete) = (args.OnShow, args.OnComplete);
        // The caller's OnShow is passed on as the page's finish handler, so it waits until the
        // first page has loaded or turned out to be missing.
        args.OnShow = () => ShowPage(_showUrl, show);
        args.OnComplete = answer =>
        {
            // Only 1 posts the consent, and the caller gets its 1 after the server's answer. Other
            // answers reach the caller as 0 with nothing posted.
            if (answer == 1)
                Agree(args.TermsServiceType, () => complete(1));
            else
                complete(0);
        };
        viewModel.OnHideBefore = _ => viewModel.WebView.Url = null;
        _ShowPopup(viewModel, args);
    }

    private void Describe(TermsServiceType type)
    {
        var (terms, privacy) = (LocalizeUtil.GetUILocalizeText(SP_TERMS_TITLE), LocalizeUtil.GetUILocalizeText(SP_PRIVACY_POLICY_TITLE));
        (_ViewModel.TitleLabel, _showUrl) = type switch
        {
            TermsServiceType.TermsAndPrivacyPolicy => ($"{terms}・{privacy}", TERMS_OF_USE_ANDROID_URL),
            TermsServiceType.PrivacyPolicy => (privacy, PRIVACY_POLICY_SP_URL),
            _ => (terms, TERMS_OF_USE_ANDROID_URL),
        };
        (_ViewModel.TermsButton.OnLabel, _ViewModel.ServiceButton.OnLabel) = (terms, privacy);
        (_ViewModel.TermsButton.OffLabel, _ViewModel.ServiceButton.OffLabel) = (terms, privacy);
        _isAllShow = false;
        // For both documents the popup opens on the terms while the last page is the privacy
        // policy, so OK needs the second tab. For a single document the last page is the one shown
        // first.
        _lastUrl = type is TermsServiceType.Terms ? TERMS_OF_USE_ANDROID_URL : PRIVACY_POLICY_SP_URL;
        _ViewModel.TermsServiceTab_State = ViewStateUtil.IsVisible(type is TermsServiceType.TermsAndPrivacyPolicy);
    }

    private void BindTabs()
    {
        (_ViewModel.TermsButton.Init, _ViewModel.ServiceButton.Init) = (true, false);
        // A change of tab can report the one turned off as well; Switch ignores that, so one page
        // is requested.
        _ViewModel.TermsButton.OnValueChange = isOn => Switch(isOn, TERMS_OF_USE_ANDROID_URL);
        _ViewModel.ServiceButton.OnValueChange = isOn => Switch(isOn, PRIVACY_POLICY_SP_URL);
    }

    private void Switch(bool isOn, string url)
    {
        if (!isOn)
            return;
        // The framework doesn't see that a page is on its way.
        _Input.Lock = true;
        // ShowPage gives this action to OnFinish and to OnMissing, so a page that can't be found
        // releases the input too.
        ShowPage(url, () => _Input.Lock = false);
    }

    private void ShowPage(string url, Action? onFinish)
    {
        _showUrl = url;
        _ViewModel.WebView.IsApiUrl = true;
        _ViewModel.WebView.OnFinish = () =>
        {
            // With both documents, the finished terms leave it false, the finished privacy policy
            // makes it true, and going back to the terms keeps it true because of the or.
            _isAllShow |= url == _lastUrl;
            ShowButtons();
            onFinish?.Invoke();
        };
        // A missing page releases whoever waits but doesn't count as shown, so OK stays hidden.
        _ViewModel.WebView.OnMissing = onFinish;
        // Assigned last, so that the handlers are in place when the page is requested.
        _ViewModel.WebView.Url = url;
    }

    /// <summary>
    /// Exactly one of the two buttons is visible at a time.
    /// </summary>
    private void ShowButtons() =>
        (_ViewModel.OkButton_State, _ViewModel.DisableButton_State) = (ViewStateUtil.IsVisible(_isAllShow), ViewStateUtil.IsVisible(!_isAllShow));

    /// <summary>
    /// The page is cleared while the warning is up and then requested again from _showUrl, which
    /// still holds the address because only the view was emptied.
    /// </summary>
    private void WarnOfUnread()
    {
        _ViewModel.WebView.Url = null;
        _ViewModel.TermsWarningPopup.ActionArgs = new()
        {
            TitleLabel = LocalizeUtil.GetUILocalizeText("[@#サポート_サポートPU：プライバシーポリシー_エラーPUタイトル]"),
            BodyLabel = LocalizeUtil.GetUILocalizeText("[@#サポート_サポートPU：プライバシーポリシー_エラーPU本文]"),
            OnComplete = _ => ShowPage(_showUrl, () => _Input.Lock = false),
        };
    }

    /// <summary>
    /// One post covers the whole type, so agreeing to both documents isn't sent as two consents.
    /// </summary>
    private void Agree(TermsServiceType type, Action onAgreed) =>
        _Api(new TitleTermsAgreePost().Body(new() { Platform = AndroidPlatform, TermsServiceAgreeType = (int)type }), (_, _) => onAgreed());
}
