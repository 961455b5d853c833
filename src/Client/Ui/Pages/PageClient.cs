using System.Collections;
using System.Net;
using System.Text;
using WebRequest = Clubroom.Engine.Files.WebRequest;

namespace Clubroom.Client.Ui.Pages;

/// <summary>What to ask a web server for.</summary>
/// <param name="Form">The fields of a form to post.</param>
public sealed record PageCall(Uri Address, string? Form = null)
{
    /// <summary>For the first server alone: where that one sends us on to another, they stay behind.</summary>
    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();
}

/// <summary>Fetches pages and what belongs to them: follows redirects, keeps cookies and pictures.</summary>
public sealed class PageClient
{
    private const int MostRedirects = 8;
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    private readonly Dictionary<Uri, byte[]> _pictures = [];
    private CookieContainer _cookies = new();

    public void ClearCookies() => _cookies = new();

    public void ClearPictures() => _pictures.Clear();

    /// <param name="onDone">Gets the address that answered at last, and the request with its answer or failure.</param>
    public IEnumerator Fetch(PageCall call, Action<Uri, WebRequest> onDone)
    {
        var (address, form) = call;
        for (var redirects = 0; ; redirects++)
        {
            using var request = new WebRequest(address.AbsoluteUri, form is null ? "GET" : "POST") { Timeout = Timeout };
            AddHeaders(request, address, call);
            if (form is not null)
            {
                request.AddHeader("Content-Type", "application/x-www-form-urlencoded");
                request.Body = Encoding.UTF8.GetBytes(form);
            }
            yield return request.Send();

            KeepCookies(address, request);
            if (redirects == MostRedirects || FindRedirect(address, request) is not { } next)
            {
                onDone(address, request);
                yield break;
            }
            address = next;
            form = request.Status is 307 or 308 ? form : null;
        }
    }

    /// <param name="onDone">Gets the file, unless there is none.</param>
    public IEnumerator FetchPicture(Uri address, Action<byte[]> onDone)
    {
        if (!_pictures.ContainsKey(address))
        {
            yield return Fetch(new(address), (_, answer) =>
            {
                if (answer.Error is null)
                    _pictures[address] = answer.Data;
            });
        }
        if (_pictures.TryGetValue(address, out var picture))
            onDone(picture);
    }

    private void AddHeaders(WebRequest request, Uri address, PageCall call)
    {
        if (_cookies.GetCookieHeader(address) is { Length: > 0 } cookies)
            request.AddHeader("Cookie", cookies);
        if (!PageAddress.IsSameSite(address, call.Address))
            return;
        foreach (var (name, value) in call.Headers)
            request.AddHeader(name, value);
    }

    private void KeepCookies(Uri address, WebRequest request)
    {
        if (!request.AnswerHeaders.TryGetValue("Set-Cookie", out var cookies))
            return;
        try
        {
            _cookies.SetCookies(address, cookies);
        }
        catch (CookieException exception)
        {
            Log.Warning($"{address} sent a broken cookie: {exception.Message}");
        }
    }

    private static Uri? FindRedirect(Uri address, WebRequest request) =>
        request.Status is >= 300 and < 400 && request.AnswerHeaders.TryGetValue("Location", out var location) ? PageAddress.Find(address, location) : null;
}

internal static class PageAddress
{
    /// <summary>Where a link of a page leads; none if that is no web page.</summary>
    public static Uri? Find(Uri page, string? link) =>
        Uri.TryCreate(page, link, out var address) && address.Scheme is "http" or "https" ? address : null;

    public static bool IsSameSite(Uri a, Uri b) => a.Scheme == b.Scheme && a.Authority == b.Authority;
}
