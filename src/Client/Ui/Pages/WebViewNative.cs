/*
 * Carries out the calls of a web view on a PageReader that it clones below its owner. What happens
 * in the reader comes back through one table of callbacks by name: the end of a load, closing, and
 * links of a page that call the game. OpenInternal enters the load callback there before it starts
 * the reader. Headers gather until the next page is opened and are then emptied.
 */
using Clubroom.Engine.Files;

namespace Clubroom.Client.Ui.Pages;

/// <summary>The page reader in the role of a browser. It stands inside its object and keeps to its rectangle by itself.</summary>
public sealed class WebViewNative : WebView
{
    private const string PlatformName = "android";

    private readonly PageReader _reader;
    private readonly Dictionary<string, Action<string?>> _actions = [];
    private readonly Dictionary<string, string> _headers = [];

    public WebViewNative(SceneObject owner)
    {
        Platform = PlatformName;
        _reader = Resources.Load<SceneObject>("WebPage")!.Clone(owner).Get<PageReader>()!;
        _reader.PageFinished = address => Call(Constant.OnLoadActionName, address);
        // The message's host names the action, and its query holds the argument, or null if it has
        // none. Names without an action are ignored.
        _reader.MessageReceived = message => Call(message.Host, PageForm.Read(message.Query).GetValueOrDefault(Constant.ArgName));
    }

    public override bool IsPageMissing => _reader.IsMissing;

    public override bool CanGoBack => _reader.CanGoBack;

    public override bool CanGoForward => _reader.CanGoForward;

    public override bool IsBackButtonEnabled { set => _reader.AnswersBackKey = value; }

    public override float Opacity { set => _reader.Opacity = value; }

    public override void OpenInternal(string url, bool isApiUrl, Action? onFinish)
    {
        _actions[Constant.OnLoadActionName] = _ =>
        {
            // After a failure the callback stays, so a retry reports again. On success it goes
            // before onFinish runs, which may open a page and enter a new one.
            if (!IsPageMissing)
                _actions.Remove(Constant.OnLoadActionName);
            IsPageLoading = false;
            IsOpen = _reader.IsShown = true;
            onFinish?.Invoke();
        };
        IsPageLoading = true;
        if (isApiUrl && url.StartsWith(RvbWebView.ApiHost, StringComparison.Ordinal))
            NamePlayer();
        // The reader gets a copy, as _headers is emptied right after.
        _reader.Open(url, new Dictionary<string, string>(_headers));
        _headers.Clear();
    }

    public override void SetHeaderField(string key, string value) => _headers[key] = value;

    public override void GoBack() => _reader.GoBack();

    public override void GoForward() => _reader.GoForward();

    public override void Hide()
    {
        IsOpen = _reader.IsShown = false;
        Call(Constant.OnCloseActionName, null);
    }

    public override void Release() => _reader.Leave();

    public override void CleanCache() => _reader.Client.ClearPictures();

    public override void ClearCookies() => _reader.Client.ClearCookies();

    public override void SetCloseEvent(Action<string?> callback) => RegisterAction(Constant.OnCloseActionName, callback);

    public override void RegisterAction(string name, Action<string?> callback) => _actions[name] = callback;

    /// <summary>
    /// A load under way then no longer reports its end, and IsPageLoading stays true. RvbWeb.Close
    /// reads that to tell whoever still waits.
    /// </summary>
    public override void ClearAction() => _actions.Clear();

    /// <summary>Nothing runs inside pages, so there is never an answer.</summary>
    public override void Invoke(string function, string arguments, Action<string> onFinish) => onFinish("");

    private void NamePlayer()
    {
        SetHeaderField(ApiDefine.X_VRQ_SESSION, ApiConnection.SessionId ?? "");
        SetHeaderField(ApiDefine.X_VRQ_REQUEST_ID, Guid.NewGuid().ToString("N"));
        SetHeaderField(ApiDefine.X_VRQ_DEVICE, ApiConnection.GetDeviceHeaderValue);
        SetHeaderField("Pragma", "no-cache");
        SetHeaderField("Cache-Control", "no-cache");
        SetHeaderField("If-Modified-Since", "Thu, 01 Jun 1970 00:00:00 GMT");
    }

    private void Call(string action, string? argument) => _actions.GetValueOrDefault(action)?.Invoke(argument);
}
