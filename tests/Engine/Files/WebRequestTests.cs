/*
 * Checks what WebRequest puts on the wire and how it reports success, refusal, abort, timeouts and
 * broken connections. Most tests start a request with Send, let Answer accept the connection and
 * write a raw reply, and then wait in End before looking at Error, Status or Text. Answer waits
 * for a connection, so a request must already be sent when it is awaited.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using WebRequest = Clubroom.Engine.Files.WebRequest;

namespace Clubroom.Engine.Tests.Files;

/// <summary>Requests against a socket that answers with prepared bytes, so that a broken answer can be one.</summary>
public sealed class WebRequestTests : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port. It is known only after Start, which is why Url
    /// reads it from the listener each time.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// GetTempFileName creates the file, so finding it missing later proves that the request
    /// removed it.
    /// </summary>
    private readonly string _file = Path.GetTempFileName();

    public WebRequestTests() => _listener.Start();

    private string Url => $"http://{_listener.LocalEndpoint}/a?b=1";

    public void Dispose()
    {
        _listener.Dispose();
        File.Delete(_file);
    }

    [Fact]
    public async Task Sends_headers_and_a_body_with_any_method()
    {
        using var request = new WebRequest(Url) { Body = "{}"u8.ToArray() };
        request.AddHeader("Cookie", "session=a+b%3D");
        request.AddHeader("Content-Type", "application/json");
        request.AddHeader("user-agent", "Android");
        request.Send();

        var sent = await Answer("HTTP/1.1 200 OK\r\nX-Kind: 12\r\nContent-Length: 3\r\n\r\nabc");
        await End(request);

        // A body doesn't change the method: it is still GET.
        Assert.StartsWith("GET /a?b=1 HTTP/1.1\r\n", sent);
        Assert.Contains("\r\nCookie: session=a+b%3D\r\n", sent);
        Assert.Contains("\r\nContent-Type: application/json\r\n", sent);
        Assert.Contains("\r\nUser-Agent: Android\r\n", sent, StringComparison.OrdinalIgnoreCase);
        Assert.EndsWith("\r\n\r\n{}", sent);
        Assert.Equal((null, 200, "12", "abc"), (request.Error, request.Status, request.AnswerHeaders["x-kind"], request.Text));
    }

    [Fact]
    public async Task Saves_an_answer_but_never_a_part_or_an_error()
    {
        async Task<WebRequest> Load(string answer)
        {
            var request = new WebRequest(Url) { SaveTo = _file }.Send();
            await Answer(answer);
            return await End(request);
        }

        Assert.Null((await Load("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc")).Error);
        Assert.Equal("abc", File.ReadAllText(_file));

        // A refusal is a complete answer: it keeps its status, isn't a network error, and leaves
        // the file saved before untouched.
        var refused = await Load("HTTP/1.1 403 Forbidden\r\nContent-Length: 2\r\n\r\nno");
        Assert.Equal(("HTTP/1.1 403 Forbidden", false, 403), (refused.Error, refused.IsNetworkError, refused.Status));
        Assert.Equal("abc", File.ReadAllText(_file));

        // Nine bytes are promised, but the socket closes after three. The status falls back to 0,
        // and even the earlier file is gone.
        var broken = await Load("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nabc");
        Assert.Equal((WebRequest.AnswerBroken, true, 0), (broken.Error, broken.IsNetworkError, broken.Status));
        Assert.False(File.Exists(_file));
    }

    [Fact]
    public async Task An_aborted_download_leaves_no_file()
    {
        var request = new WebRequest(Url) { SaveTo = _file }.Send();
        // Not awaited yet: with keepOpen, Answer stays in its last receive until the client lets
        // go, which happens only after Abort.
        var answer = Answer("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nabc", keepOpen: true);
        // Waits for the first bytes, so that the abort hits a download under way and not one still
        // connecting.
        while (request.Progress == 0)
            await Task.Delay(1, TestContext.Current.CancellationToken);

        request.Abort();

        Assert.Equal(WebRequest.Aborted, (await End(request)).Error);
        Assert.False(File.Exists(_file));
        _listener.Stop();
        await answer;
    }

    [Fact]
    public async Task A_long_answer_may_take_its_time_but_not_stop()
    {
        var request = new WebRequest(Url) { Patience = TimeSpan.FromMilliseconds(400) }.Send();
        using var socket = await _listener.AcceptSocketAsync(TestContext.Current.CancellationToken);
        await socket.SendAsync("HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n"u8.ToArray());
        // Eight bytes 100 ms apart take about 800 ms, twice the patience, yet no single pause
        // comes near 400 ms. Patience therefore has to count from the last byte, not from the
        // start.
        for (var i = 0; i < 8; i++)
        {
            await socket.SendAsync("a"u8.ToArray());
            await Task.Delay(100, TestContext.Current.CancellationToken);
        }
        Assert.False(request.IsDone);

        // Now nothing more comes although the socket is still open, so the pause itself ends the
        // request.
        Assert.Equal(WebRequest.TimedOut, (await End(request)).Error);
    }

    [Fact]
    public async Task Names_each_network_failure()
    {
        // The system completes the connection for a listening socket even if nobody accepts it, so
        // this request connects and then hears nothing.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        var unanswered = new WebRequest($"http://{silent.LocalEndpoint}/") { Timeout = TimeSpan.FromMilliseconds(50) }.Send();
        Assert.Equal(WebRequest.TimedOut, (await End(unanswered)).Error);

        var insecure = new WebRequest(Url.Replace("http:", "https:")).Send();
        await Answer("this is no TLS");
        Assert.Equal(WebRequest.InsecureHost, (await End(insecure)).Error);

        // The connection closes before the blank line that ends the headers.
        var cut = new WebRequest(Url).Send();
        await Answer("HTTP/1.1 200 OK\r\n");
        Assert.Equal(WebRequest.AnswerBroken, (await End(cut)).Error);

        _listener.Stop();
        Assert.Equal(WebRequest.HostUnreachable, (await End(new WebRequest("http://127.0.0.1:1/").Send())).Error);
        // The top-level name "invalid" is reserved and never resolves.
        Assert.Equal(WebRequest.HostUnknown, (await End(new WebRequest("http://nowhere.invalid/").Send())).Error);
        // Text that is no URL must not throw from Send; it ends like any other failed request.
        Assert.True((await End(new WebRequest("no address").Send())).IsNetworkError);
    }

    /// <summary>Takes the next request, answers it, and returns what was sent.</summary>
    private async Task<string> Answer(string answer, bool keepOpen = false)
    {
        using var socket = await _listener.AcceptSocketAsync();
        var buffer = new byte[4096];
        var length = await socket.ReceiveAsync(buffer);
        var sent = Encoding.ASCII.GetString(buffer, 0, length);
        // The body may arrive apart from the headers. A request announcing a length of 2 is read
        // on until it ends in {}, so a test with such a body has to send exactly that.
        while (sent.Contains("Content-Length: 2") && !sent.EndsWith("{}"))
            sent += Encoding.ASCII.GetString(buffer, 0, await socket.ReceiveAsync(buffer));
        await socket.SendAsync(Encoding.ASCII.GetBytes(answer));
        // Returning disposes the socket, which would cut the answer off; waiting here keeps it
        // open.
        if (keepOpen)
            await socket.ReceiveAsync(buffer);
        return sent;
    }

    private static async Task<WebRequest> End(WebRequest request)
    {
        // Gives up after 2000 rounds of 5 ms, so a request that never ends fails the test instead
        // of hanging it.
        for (var wait = 0; !request.IsDone && wait < 10_000; wait += 5)
            await Task.Delay(5);
        Assert.True(request.IsDone);
        return request;
    }
}
