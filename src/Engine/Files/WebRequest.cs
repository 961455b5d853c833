using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Files;

/// <summary>
/// One request over the network, sent while the game goes on. Routines yield it to wait for its end, and read then
/// either an answer or an <see cref="Error"/>; nothing is thrown.
/// </summary>
public sealed class WebRequest(string url, string method = "GET") : Wait, IDisposable
{
    public const string TimedOut = "Request timeout";
    public const string HostUnknown = "Cannot resolve destination host";
    public const string HostUnreachable = "Cannot connect to destination host";
    public const string AnswerBroken = "Failed to receive data";
    public const string InsecureHost = "Unable to complete SSL connection";
    public const string Aborted = "Request aborted";

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseCookies = false,
        AllowAutoRedirect = false,
        Proxy = new ProxyForOtherMachines(),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    })
    { Timeout = System.Threading.Timeout.InfiniteTimeSpan };

    private static int _underWay;

    private readonly CancellationTokenSource _abort = new();
    private readonly List<(string Name, string Value)> _headers = [];
    private Task? _transfer;
    private long _received;
    private long _expected;

    /// <summary>How many requests have been sent and not ended.</summary>
    public static int UnderWay => _underWay;

    public string Url => url;

    /// <summary>Sent with every method, GET included.</summary>
    public byte[]? Body { get; set; }

    /// <summary>The longest time that the whole request may take; none: any time.</summary>
    public TimeSpan? Timeout { get; set; }

    /// <summary>The longest time that may pass without a byte from the server; for downloads, whose whole time nobody knows.</summary>
    public TimeSpan? Patience { get; set; }

    /// <summary>Where a successful answer goes instead of <see cref="Data"/>; a broken one leaves no file.</summary>
    public string? SaveTo { get; set; }

    public bool IsDone => _transfer is { IsCompleted: true };

    internal override bool IsOver => IsDone;

    /// <summary>From 0 to 1; it stays 0 until the end when the server doesn't tell the size.</summary>
    public float Progress => IsDone ? 1 : _expected > 0 ? (float)Interlocked.Read(ref _received) / _expected : 0;

    /// <summary>What went wrong: one of the texts above, another failure's text, or an error status such as "HTTP/1.1 403 Forbidden".</summary>
    public string? Error { get; private set; }

    /// <summary>Whether there is an error because no whole answer arrived.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The answer's HTTP status; 0 without an answer.</summary>
    public int Status { get; private set; }

    public IReadOnlyList<(string Name, string Value)> Headers => _headers;

    public IReadOnlyDictionary<string, string> AnswerHeaders { get; private set; } = new Dictionary<string, string>();

    public byte[] Data { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Data);

    /// <summary>Adds a header just as it is given.</summary>
    public void AddHeader(string name, string value) => _headers.Add((name, value));

    public WebRequest Send()
    {
        _transfer ??= Task.Run(Transfer);
        return this;
    }

    public void Abort() => _abort.Cancel();

    /// <summary>Aborts the request if it is still on its way.</summary>
    public void Dispose() => Abort();

    private async Task Transfer()
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(_abort.Token);
        Interlocked.Increment(ref _underWay);
        try
        {
            if ((Timeout ?? Patience) is { } timeout)
                end.CancelAfter(timeout);
            using var message = CreateMessage();
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, end.Token);
            await Receive(answer, end);
            Status = (int)answer.StatusCode;
            if (!answer.IsSuccessStatusCode)
                Error = $"HTTP/{answer.Version} {Status} {answer.ReasonPhrase}";
        }
        catch (Exception e)
        {
            IsNetworkError = true;
            Error = Describe(e);
        }
        finally
        {
            Interlocked.Decrement(ref _underWay);
        }
    }

    private HttpRequestMessage CreateMessage()
    {
        var message = new HttpRequestMessage(new HttpMethod(method), url) { Content = Body is null ? null : new ByteArrayContent(Body) };
        foreach (var (name, value) in _headers)
        {
            // Headers that describe a body need one, be it empty.
            if (!message.Headers.TryAddWithoutValidation(name, value))
                (message.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task Receive(HttpResponseMessage answer, CancellationTokenSource end)
    {
        AnswerHeaders = Read(answer.Headers, answer.Content.Headers);
        _expected = answer.Content.Headers.ContentLength ?? 0;
        await using var content = await answer.Content.ReadAsStreamAsync(end.Token);
        if (SaveTo is null || !answer.IsSuccessStatusCode)
        {
            using var data = new MemoryStream();
            await Copy(content, data, end);
            Data = data.ToArray();
        }
        else
        {
            await Save(content, SaveTo, end);
        }
    }

    private async Task Save(Stream content, string path, CancellationTokenSource end)
    {
        try
        {
            await using var file = File.Create(path);
            await Copy(content, file, end);
        }
        catch
        {
            File.Delete(path);
            throw;
        }
    }

    private async Task Copy(Stream content, Stream target, CancellationTokenSource end)
    {
        var buffer = new byte[64 * 1024];
        while (await content.ReadAsync(buffer, end.Token) is > 0 and var count)
        {
            if (Timeout is null && Patience is { } patience)
                end.CancelAfter(patience);
            await target.WriteAsync(buffer.AsMemory(0, count), end.Token);
            Interlocked.Add(ref _received, count);
        }
    }

    private static Dictionary<string, string> Read(params HttpHeaders[] headers) =>
        headers.SelectMany(h => h).ToDictionary(h => h.Key, h => string.Join(", ", h.Value), StringComparer.OrdinalIgnoreCase);

    private string Describe(Exception e) => e switch
    {
        OperationCanceledException => _abort.IsCancellationRequested ? Aborted : TimedOut,
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => HostUnknown,
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => HostUnreachable,
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => InsecureHost,
        HttpIOException or HttpRequestException { InnerException: IOException } or IOException { InnerException: SocketException } => AnswerBroken,
        _ => e.Message,
    };

    /// <summary>The system's proxy, but not for a server on this machine: no proxy could reach it.</summary>
    private sealed class ProxyForOtherMachines : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
