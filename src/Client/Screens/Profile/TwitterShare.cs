/*
 * Leads the player from a screenshot to a post. TwitterPopupContentController is the hub: it asks
 * for the linked account and the hash tags, then opens one popup after another by setting
 * ActionArgs, and the answer of one decides the next. Without a linked account the way goes
 * through the browser popup and a new request for the account, which can be repeated until it
 * succeeds or is cancelled. _IsLogin carries the state between the steps. Cancelling and a
 * finished post both lead to End, which tells the opener.
 */
using System.Text.RegularExpressions;
using Clubroom.Client.Platform;
using Clubroom.Client.Ui.Pages;
using static Define.Twitter;

namespace Clubroom.Client.Screens.Profile;

public sealed class TwitterPopupContentLinkerModel
{
    /// <summary>The picture to post. It stays the opener's, unless it is posted.</summary>
    public required Texture ScreenShotTexture;

    /// <summary>Runs once, when all is over.</summary>
    public Action? OnComplete;
}

public sealed class TwitterPopupContentViewModel : ViewModelBase
{
    public TwitterPopupController TwitterPopup = new();
    public TwitterSharePopupController TwitterSharePopup = new();
    public TwitterLoginBrowserPopupController TwitterLoginBrowserPopup = new();
    public DefaultPopupContoroller TwitterCooperationUpdatePopup = new();
    public DefaultCancelOkPopupController TwitterCooperationErrorPopup = new();
    public DefaultPopupContoroller TwitterShareCompletePopup = new();
    public DefaultCancelOkPopupController TwitterNotFoundAccountPopup = new();
}

/// <summary>Posts a picture with a few words: signs in where that is needed, and ends however the player leaves.</summary>
public sealed class TwitterPopupContentController : Controller<TwitterPopupContentViewModel, TwitterPopupContentLinkerModel>
{
    /// <summary>
    /// Posting goes with the account, token, logout and tweet requests. Cancel must stay equal to
    /// the Cancel value in the popups' PopupState, since their int answers are compared with it.
    /// </summary>
    private const int Posting = 1, Cancel = 0;

    private TwitterPopupContentViewModel _ViewModel = null!;
    private TwitterPopupContentLinkerModel _Linker = null!;
    /// <summary>
    /// True while the server has named an account; read when TwitterPopup closes, so a logout made
    /// inside that popup counts.
    /// </summary>
    private bool _IsLogin;
    private string[] _HashTags = [];

    protected override void _Action(TwitterPopupContentViewModel viewModel, TwitterPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        TwitterUserIntegrateTypetypeContents? account = null;
        // The last callback needs both answers: account is null until the first request has set
        // it, so each task calls done from inside its own answer.
        SrvnTask.Start(
        [
            done => _Api(new TwitterUserIntegrateTypetypeGet().Path(Posting), (answer, _) =>
            {
                account = answer;
                done();
            }),
            done => _Api(new TwitterHashTagGet(), (answer, _) =>
            {
                _HashTags = answer.HashTags;
                done();
            }),
        ],
        () =>
        {
            // An empty name means that no account is linked. IsNotFoundAccount is tested apart
            // from it and goes before the ordinary popup.
            _IsLogin = account!.UserName != "";
            if (account.IsNotFoundAccount)
                _OpenNotFoundAccount();
            else
                _OpenTwitterPopup(account.UserName);
        });
    }

    private void _OpenTwitterPopup(string userName) => _ViewModel.TwitterPopup.ActionArgs = new()
    {
        UserName = userName,
        LogoutAccount = Logout,
        OnComplete = answer =>
        {
            if (answer == Cancel)
                End();
            else if (_IsLogin)
                _OpenSharePopup();
            else
                _OpenLoginBrowser();
        },
    };

    /// <summary>
    /// _IsLogin falls before then runs, and both wait for the server's answer. then redraws the
    /// open popup or opens a new one with no name.
    /// </summary>
    private void Logout(Action then) => _Api(new TwitterLogoutPost().Body(new() { IntegrateType = Posting }), (_, _) =>
    {
        _IsLogin = false;
        then();
    });

    /// <summary>The page of the sign-in is the server's. What came of it is asked for when the page has gone.</summary>
    private void _OpenLoginBrowser() => _Api(new TwitterCreateGameTokenPost().Body(new() { IntegrateType = Posting }), (answer, _) => _ViewModel.TwitterLoginBrowserPopup.ActionArgs = new()
    {
        url = $"{START_INTEGRATE_URL}?GameToken={answer.GameToken}",
        OnComplete = _ => _OpenCooperationPopup(),
    });

    /// <summary>
    /// Opened after the browser whatever its answer was; closing this popup starts the request that
    /// finds out whether an account is linked.
    /// </summary>
    private void _OpenCooperationPopup() => _ViewModel.TwitterCooperationUpdatePopup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText("[@#SNS投稿_サインイン確認PU_タイトル]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText("[@#SNS投稿_サインイン確認PU_本文]"),
        OnComplete = _ => _ApiTwitterUser(),
    };

    private void _ApiTwitterUser() => _Api(new TwitterUserIntegrateTypetypeGet().Path(Posting), (account, _) =>
    {
        _IsLogin = account.UserName != "";
        if (_IsLogin)
            _OpenSharePopup();
        else
            _OpenCooperationErrorPopup();
    });

    /// <summary>
    /// Anything but Cancel asks the server again without opening the browser, so the two methods
    /// alternate until a name comes back or the player gives up.
    /// </summary>
    private void _OpenCooperationErrorPopup() => _ViewModel.TwitterCooperationErrorPopup.ActionArgs = new()
    {
        OnComplete = answer => (answer == Cancel ? End : (Action)_ApiTwitterUser)(),
    };

    private void _OpenNotFoundAccount() => _ViewModel.TwitterNotFoundAccountPopup.ActionArgs = new()
    {
        OnComplete = answer =>
        {
            // The old link is removed first; the player then starts from TwitterPopup with no
            // name, and posting from there leads to the sign-in.
            if (answer == Cancel)
                End();
            else
                Logout(() => _OpenTwitterPopup(""));
        },
    };

    private void _OpenSharePopup() => _ViewModel.TwitterSharePopup.ActionArgs = new()
    {
        ShareTexture = _Linker.ScreenShotTexture,
        HashTag = string.Join(' ', _HashTags),
        ExecTweet = _ApiReserveTweet,
        OnCancel = End,
    };

    private void _ApiReserveTweet(Texture picture, string text) => _Api(
        new TwitterReserveTweetPost().Body(new() { TweetText = text, TweetImage = Convert.ToBase64String(ScreenShotManager.Encode(picture.Image)), IntegrateType = Posting }),
        (_, _) => _ViewModel.TwitterShareCompletePopup.ActionArgs = new()
        {
            TitleLabel = LocalizeUtil.GetUILocalizeText("[@#SNS投稿_完了PU_タイトル]"),
            BodyLabel = LocalizeUtil.GetUILocalizeText("[@#SNS投稿_完了PU_本文]"),
            OnComplete = _ =>
            {
                // Once posted, the picture is no longer the opener's and is released here. On the
                // cancelling ways it is left alone, for the opener to release.
                picture.Destroy();
                End();
            },
        });

    /// <summary>
    /// A new way out must come here too, or the opener is not told that all is over. OnComplete
    /// runs before _ActionEnd.
    /// </summary>
    private void End()
    {
        _Linker.OnComplete?.Invoke();
        _ActionEnd();
    }
}

public sealed class TwitterPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The account that is linked; empty if none is.</summary>
    public string UserName = "";

    /// <summary>
    /// Takes what to do after the logout; TwitterPopupController passes a redraw, so the popup
    /// stays open.
    /// </summary>
    public Action<Action>? LogoutAccount;
}

public sealed class TwitterPopupViewModel : PopupViewModelBase
{
    public ViewState AccountLoginContent_State, AccountPreviewContent_State;
    public string AccountLabel = "";
    public TapAction? LogoutButton, PostButton;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Shows in whose name the player would post.</summary>
public sealed class TwitterPopupController : PopupControllerBase<TwitterPopupViewModel, TwitterPopupLinkerModel>
{
    protected override void _Action(TwitterPopupViewModel viewModel, TwitterPopupLinkerModel? args)
    {
        Show(viewModel, args!.UserName);
        viewModel.LogoutButton = () => args.LogoutAccount?.Invoke(() => Show(viewModel, ""));
        viewModel.PostButton = () => _ClosePopup(viewModel, TwitterPopupViewModel.PopupState.Ok);
        _ShowPopup(viewModel, args);
    }

    private static void Show(TwitterPopupViewModel viewModel, string userName)
    {
        viewModel.AccountLoginContent_State = ViewStateUtil.IsVisible(userName == "");
        viewModel.AccountPreviewContent_State = ViewStateUtil.IsVisible(userName != "");
        viewModel.AccountLabel = userName == "" ? "" : $"@{userName}";
    }
}

public sealed class TwitterSharePopupLinkerModel : PopupLinkerModelBase
{
    public Texture? ShareTexture;

    /// <summary>The text to begin with.</summary>
    public string ShareText = "";

    public string HashTag = "";
    public Action<Texture, string>? ExecTweet;
    public Action? OnCancel;
}

public sealed class TwitterSharePopupViewModel : PopupViewModelBase
{
    public InputFieldModel InputShareContent = new();
    public SceneObject? ShareImage;
    public string HashTagLabel = "";
    public TapAction? ShareButton;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Has the player write a few words to the picture.</summary>
public sealed partial class TwitterSharePopupController : PopupControllerBase<TwitterSharePopupViewModel, TwitterSharePopupLinkerModel>
{
    protected override void _Action(TwitterSharePopupViewModel viewModel, TwitterSharePopupLinkerModel? args)
    {
        viewModel.ShareImage!.Get<RawImage>()!.Texture = args!.ShareTexture;
        viewModel.InputShareContent = new() { Text = args.ShareText, IsWrapping = false, OnValidateInput = _ValidateInput };
        viewModel.HashTagLabel = args.HashTag;
        viewModel.ShareButton = () => _ClosePopup(viewModel, TwitterSharePopupViewModel.PopupState.Ok);
        args.OnComplete = answer =>
        {
            // The picture is taken off the image before it is handed on, since a finished post
            // destroys it.
            viewModel.ShareImage.Get<RawImage>()!.Texture = null;
            // The text is checked once more, then joined with a space and the hash tags, which
            // don't count towards the limit: Hi with #a #b gives Hi #a #b.
            if (answer == (int)TwitterSharePopupViewModel.PopupState.Ok)
                args.ExecTweet?.Invoke(args.ShareTexture!, $"{_ValidateInput(viewModel.InputShareContent.Text)} {args.HashTag}");
            else
                args.OnCancel?.Invoke();
        };
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Line breaks go first, so they use up none of the limit: ab, a line break and cd count as 4
    /// characters. It serves both the input field and the final text; running it twice changes
    /// nothing more.
    /// </summary>
    private static string _ValidateInput(string text)
    {
        var line = LineBreaks().Replace(text, "");
        return line.Length > SHARE_TEXT_CAR_MAX ? line[..SHARE_TEXT_CAR_MAX] : line;
    }

    [GeneratedRegex(@"[\r\n]+")]
    private static partial Regex LineBreaks();
}

public sealed class TwitterLoginBrowserPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Below the address of the API.</summary>
    public string url = "";
}

public sealed class TwitterLoginBrowserPopupViewModel : PopupViewModelBase
{
    public RvbWebViewModel WebView = new();

    public enum PopupState { Close = 0 }
}

/// <summary>Shows the page on which players sign in.</summary>
public sealed class TwitterLoginBrowserPopupController : PopupControllerBase<TwitterLoginBrowserPopupViewModel, TwitterLoginBrowserPopupLinkerModel>
{
    protected override void _Action(TwitterLoginBrowserPopupViewModel viewModel, TwitterLoginBrowserPopupLinkerModel? args)
    {
        viewModel.WebView = new();
        viewModel.OnHideBefore = _ => viewModel.WebView = new();
        // The address is set after the popup has been shown; until then the web view is an empty
        // one.
        _ShowPopup(viewModel, args, onShowed: () => viewModel.WebView = new() { Url = args!.url, IsApiUrl = true });
    }
}
