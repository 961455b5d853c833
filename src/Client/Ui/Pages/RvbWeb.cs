using Clubroom.Client.Platform;

namespace Clubroom.Client.Ui.Pages;

/// <summary>A page of the server inside a screen.</summary>
public sealed class RvbWebViewModel : ViewModelBase
{
    /// <summary>The page's path on the server; none closes the page.</summary>
    [Optional]
    public string? Url;

    /// <summary>The page belongs to the API and is asked for in the player's name.</summary>
    public bool IsApiUrl;

    /// <summary>The page belongs to the API, and anybody may see it.</summary>
    public bool IsSerial;

    /// <summary>The path is used as it is.</summary>
    public bool IsIdLink;

    /// <summary>Runs when the page is there, or the reason why it is not.</summary>
    public Action? OnFinish;

    /// <summary>Runs in place of <see cref="OnFinish"/> when the page can't be had. OnFinish follows if the player's retry brings it.</summary>
    public Action? OnMissing;
}

/// <summary>Opens the page that the view model names.</summary>
public sealed class RvbWebView : ViewBase<RvbWebViewModel>
{
    private RvbWeb? _Web;

    internal static string ApiHost => FlagManager.IsReview ? ApiClient.BaseUrl : ProjectSetting.GetApiUrl;

    protected override void _OnValueChange()
    {
        if (_Web is null || _ViewModel is not { } model)
            return;
        var url = string.IsNullOrEmpty(model.Url) ? null : HostOf(model) + model.Url;
        _Web.Open(url, model.IsApiUrl, model.IsIdLink, model.OnFinish, model.OnMissing);
    }

    private static string HostOf(RvbWebViewModel model) =>
        model.IsApiUrl || model.IsSerial ? ApiHost
        : FlagManager.IsReview ? ApiClient.ResourcePath
        : ProjectSetting.GetAssetUrl;
}

/// <summary>Holds a web view for as long as its object is shown, and opens the same page again when it is shown anew.</summary>
public sealed class RvbWeb : Component
{
    [NotCloned]
    private WebView? _WebView;
    [NotCloned]
    private string? _Url;
    [NotCloned]
    private bool _IsApiUrl;
    [NotCloned]
    private bool _IsIdLink;
    [NotCloned]
    private Action? _onFinish;
    [NotCloned]
    private Action? _onMissing;

    /// <param name="url">None closes the page.</param>
    public void Open(string? url, bool isApiUrl, bool isIdLink, Action? onFinish, Action? onMissing = null)
    {
        (_Url, _IsApiUrl, _IsIdLink, _onFinish, _onMissing) = (url, isApiUrl, isIdLink, onFinish, onMissing);
        if (url is null)
            Close();
        else if (IsActive)
            Load(url);
    }

    protected override void OnActivate()
    {
        if (_Url is { } url)
            Load(url);
    }

    protected override void OnDeactivate() => Close();

    private void Load(string url)
    {
        _WebView ??= WebView.Create(Owner);
        _WebView.SetMargin(Transform);
        _WebView.ClearCookies();
        _WebView.CleanCache();
        _WebView.Open(url, _IsApiUrl, _IsIdLink, () => Finish(_WebView.IsPageMissing));
    }

    /// <summary>Whoever waits for the page is told even if it never came: input may be locked until then.</summary>
    private void Close()
    {
        if (_WebView is not { } view)
            return;
        _WebView = null;
        view.ClearCookies();
        view.ClearAction();
        view.CleanCache();
        view.Release();
        if (view.IsPageLoading)
            Finish(isMissing: true);
    }

    private void Finish(bool isMissing)
    {
        if (isMissing && _onMissing is { } tell)
        {
            tell();
        }
        else
        {
            var onFinish = _onFinish;
            _onFinish = null;
            onFinish?.Invoke();
        }
        ViewMono.RefreshAll();
    }
}
