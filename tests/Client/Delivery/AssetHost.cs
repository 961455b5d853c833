/*
 * Answers HTTP requests on a free loopback port from a loop that the constructor starts and that
 * ends when Dispose closes the listener. Each request is noted in Requests and Last before it can
 * be held at Gate. After that a redirect goes first, then the counted failures, then the content
 * of Files, and an address without content gets 404. Tests change all this while requests run,
 * hence the concurrent collections and the atomic countdown.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Tests.Delivery;

/// <summary>Serves files on loopback, counts who asks for what and fails on demand.</summary>
public sealed class AssetHost : IDisposable
{
    private readonly HttpListener _listener = new();

    public AssetHost()
    {
        // Port 0 lets the system choose a free port. The number is read while this listener holds
        // it, and it is let go so that the HttpListener, which needs a fixed number in its prefix,
        // can take it.
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        Url = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}";
        free.Stop();
        _listener.Prefixes.Add(Url + "/");
        _listener.Start();
        _ = Serve();
    }

    public string Url { get; }

    /// <summary>Content by address.</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = [];

    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>Where addresses that have moved lead to.</summary>
    public ConcurrentDictionary<string, string> Redirects { get; } = [];

    /// <summary>The header and the body of the last request.</summary>
    public (System.Collections.Specialized.NameValueCollection Headers, string Body) Last { get; private set; }

    /// <summary>So many requests are answered with an error first.</summary>
    public int Failures;

    /// <summary>Holds answers back until it is set.</summary>
    public TaskCompletionSource? Gate { get; set; }

    /// <summary>Offers a bundle whose assets the test reads by itself.</summary>
    public void AddBundle(string address, params (string Path, string Text)[] texts) => Files["/android/assets/" + address] = Bundle.Write(
        new([], [.. texts.Select((text, i) => new BundleAsset(text.Path, "test", $"{i}.txt"))]),
        texts.Select((text, i) => KeyValuePair.Create($"{i}.txt", Encoding.UTF8.GetBytes(text.Text))).ToDictionary());

    public void Dispose() => _listener.Close();

    private async Task Serve()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            // Not awaited, so that a request held at the gate does not keep the next ones from
            // being accepted.
            _ = Answer(call);
        }
    }

    private async Task Answer(HttpListenerContext call)
    {
        var address = call.Request.Url!.AbsolutePath;
        Requests.Enqueue(address);
        using (var body = new StreamReader(call.Request.InputStream))
            Last = (call.Request.Headers, await body.ReadToEndAsync());
        if (Gate is { } gate)
            await gate.Task;
        if (Redirects.TryGetValue(address, out var target))
        {
            call.Response.AddHeader("Set-Cookie", "seat=7; Path=/");
            call.Response.Redirect(target);
            call.Response.Close();
            return;
        }
        var content = Files.GetValueOrDefault(address);
        // With Failures at 3 the countdown gives 2, 1 and 0, which are three errors, and then -1,
        // which lets the content through. It goes on below zero, so a test sets the number anew
        // and does not add to it. Redirected requests return earlier and use up no failure.
        call.Response.StatusCode = Interlocked.Decrement(ref Failures) >= 0 ? 503 : content is null ? 404 : 200;
        if (call.Response.StatusCode == 200)
            await call.Response.OutputStream.WriteAsync(content);
        call.Response.Close();
    }
}
