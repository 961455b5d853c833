/*
 * Measures what the local server's own work adds to a web request. Run starts that server on a
 * temporary folder, logs in, and starts a second, bare server that answers with an empty body.
 * Time gives the median for one request, and the bare server's median is subtracted from that of
 * each call. The login has to come first, because the later calls carry its session.
 */
using System.Diagnostics;
using System.Net;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server;
using Clubroom.Server.Content;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Clubroom.Bench;

/// <summary>
/// Times calls of the local server, enciphered both ways, against bare requests of the same web server that answer
/// nothing: the difference is what the server itself costs.
/// </summary>
internal static class ServerBench
{
    private const int Calls = 500;

    public static async Task Run(string contentFolder)
    {
        var folder = Directory.CreateTempSubdirectory("clubroom").FullName;
        // The key comes from the folder, and the content pack gets the same folder's key as the
        // server that will use it.
        var key = LocalServer.KeyOf(folder);
        var content = new ContentPack(
            new(contentFolder, Path.Combine(folder, "content"), key, new DataCipher("")), DateOnly.FromDateTime(DateTime.Today));
        var start = Stopwatch.StartNew();
        await using var server = await LocalServer.StartAsync(folder, content, newcomers: PlayerSeed.Returning);
        Console.WriteLine($"start {start.Elapsed.TotalMilliseconds:0} ms");

        using var http = new HttpClient { BaseAddress = new(server.Address) };
        using var login = await http.PostAsync("login", new ByteArrayContent("""{"token":"bench"}"""u8.ToArray()));
        // Set as a default header, the session goes with every later request of this client, those
        // to the bare server included.
        http.DefaultRequestHeaders.Add(ApiDefine.X_VRQ_SESSION, login.Headers.GetValues(ApiDefine.X_VRQ_SESSION));

        await using var bare = await StartBare();
        // Must be measured before the loop, which takes it off each result. With 0.20 ms here, a
        // call of 1.50 ms is printed as 1.30 ms more.
        var nothing = await Time(http, new(HttpMethod.Get, bare.Urls.Single()));
        Console.WriteLine($"bare request {nothing:0.00} ms");
        // The path is joined straight to the address, so the address has to end with a slash.
        foreach (var (method, path) in new[] { (HttpMethod.Get, "header"), (HttpMethod.Get, "mypage"), (HttpMethod.Get, "cards/list"), (HttpMethod.Post, "mypage/adv") })
            Console.WriteLine($"{method} {path} {await Time(http, new(method, server.Address + path)) - nothing:0.00} ms more");
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The median, which other programs on the machine don't disturb.</summary>
    private static async Task<double> Time(HttpClient http, HttpRequestMessage request)
    {
        var times = new double[Calls];
        for (var i = 0; i < Calls; i++)
        {
            // HttpClient refuses to send the same message twice, so the request passed in serves
            // as a pattern for method and address. It has no body, and neither have the copies.
            using var call = new HttpRequestMessage(request.Method, request.RequestUri);
            var start = Stopwatch.GetTimestamp();
            using var answer = await http.SendAsync(call);
            await answer.Content.ReadAsByteArrayAsync();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // The entry at index 250 of 500. The slow first calls are among the times, but hardly move
        // the middle.
        return times.Order().ElementAt(Calls / 2);
    }

    private static async Task<WebApplication> StartBare()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system pick a free one. The real address stands in Urls once the server
        // has started, which is where Run reads it.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, 0));
        var app = builder.Build();
        app.Run(context => context.Response.WriteAsync(""));
        await app.StartAsync();
        return app;
    }
}
