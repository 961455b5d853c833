using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Pages;

/// <summary>Distances from the screen's edges, in pixels.</summary>
public readonly record struct Margin(int Top, int Left, int Bottom, int Right);

/// <summary>
/// A browser inside the game, as screens see it. The game's own page reader stands behind it; a full browser could take
/// its place.
/// </summary>
public abstract class WebView
{
    /// <summary>Which kind of client pages are told that they are shown in.</summary>
    public string Platform { get; protected init; } = "";

    /// <summary>Where a browser that lies over the game has to be.</summary>
    public Margin Margin { get; set; }

    /// <summary>Whether a page is there to be seen: from the end of the first one's loading.</summary>
    public bool IsOpen { get; protected set; }

    public bool IsPageLoading { get; protected set; }

    /// <summary>Whether the player sees why there is no page.</summary>
    public abstract bool IsPageMissing { get; }

    public abstract bool CanGoBack { get; }

    public abstract bool CanGoForward { get; }

    /// <summary>Whether the back key leads to the page before.</summary>
    public abstract bool IsBackButtonEnabled { set; }

    public abstract float Opacity { set; }

    public static WebView Create(SceneObject owner) => new WebViewNative(owner);

    /// <summary>Loads a page.</summary>
    /// <param name="isApiUrl">Ask for it in the player's name.</param>
    /// <param name="isIdLink">Use the address as it is, without telling the page where it is shown.</param>
    /// <param name="onFinish">Runs when the page is there, or the reason why it is not; then again when a retry ends.</param>
    public void Open(string url, bool isApiUrl, bool isIdLink, Action? onFinish) =>
        OpenInternal(isIdLink ? url : $"{url}{(url.Contains('?') ? '&' : '?')}webview={Platform}", isApiUrl, onFinish);

    public void SetMargin(Transform area) => Margin = WebViewHelper.GetMargin(area);

    public abstract void OpenInternal(string url, bool isApiUrl, Action? onFinish);

    /// <summary>Adds a header to the requests of the next page.</summary>
    public abstract void SetHeaderField(string key, string value);

    public abstract void GoBack();

    public abstract void GoForward();

    public abstract void Hide();

    /// <summary>Ends the browser.</summary>
    public abstract void Release();

    public abstract void CleanCache();

    public abstract void ClearCookies();

    public abstract void SetCloseEvent(Action<string?> callback);

    /// <summary>Lets links of the page call the game.</summary>
    public abstract void RegisterAction(string name, Action<string?> callback);

    public abstract void ClearAction();

    /// <summary>Calls a function of the page and hands its answer on.</summary>
    public abstract void Invoke(string function, string arguments, Action<string> onFinish);
}

public static class WebViewHelper
{
    public static Margin GetMargin(Transform area)
    {
        var (low, high) = (area.ToScreen(area.Rect.Position), area.ToScreen(area.Rect.Position + area.Rect.Size));
        return new((int)(Screen.Height - high.Y), (int)low.X, (int)low.Y, (int)(Screen.Width - high.X));
    }
}
