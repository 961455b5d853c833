using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Server.Answers;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Clubroom.Server;

/// <summary>
/// The game's server for players without one. It runs in the program's own process, answers this machine alone, and
/// delivers the content pack.
/// </summary>
public sealed class LocalServer : IAsyncDisposable
{
    private const int KeyLength = 32;

    private readonly WebApplication _host;
    private readonly IContentPack _content;
    private readonly CallDesk _desk;

    private LocalServer(WebApplication host, string address, CallDesk desk, IContentPack content, string appKey)
    {
        (_host, Address, _desk, _content, AppKey) = (host, address, desk, content, appKey);
        _host.Run(Serve);
    }

    /// <summary>Where the API and the files are, with a slash at the end.</summary>
    public string Address { get; }

    /// <summary>The secret that a client needs to understand this server.</summary>
    public string AppKey { get; }

    public Maintenance? Maintenance { get => _desk.Maintenance; set => _desk.Maintenance = value; }

    public TestConditions Conditions => _desk.Conditions;

    /// <summary>Makes every client log in again at its next call.</summary>
    public void EndSessions() => _desk.Sessions.Clear();

    /// <summary>Has a player go on with another device, while the one before is still running.</summary>
    public void MoveAway(int playerId) => _desk.MoveAway(playerId);

    /// <summary>
    /// The key of the server that keeps its players in a folder. Every installation makes up its own at its first start, and
    /// another one when the file is damaged.
    /// </summary>
    public static string KeyOf(string dataFolder)
    {
        var file = Path.Combine(dataFolder, "key");
        if (File.Exists(file) && File.ReadAllText(file) is { Length: KeyLength } key && Ascii.IsValid(key))
            return key;
        SafeFile.Write(file, Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(KeyLength, lowercase: true)));
        return File.ReadAllText(file);
    }

    /// <summary>The day of the game to which a moment belongs, whatever the time zone of this machine.</summary>
    public static DateOnly DayOf(DateTimeOffset time) => ClubTime.DayOf(ClubTime.At(time));

    /// <summary>Opens the way to a server that is yet to start: calls wait there until it does.</summary>
    public static Socket OpenDoor()
    {
        var door = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        door.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        door.Listen();
        return door;
    }

    public static string AddressOf(Socket door) => $"http://{door.LocalEndPoint}/";

    /// <param name="dataFolder">Keeps the players.</param>
    /// <param name="content">What is delivered, packed with the key of this folder.</param>
    /// <param name="clock">The time in which the players live; none: the game's.</param>
    /// <param name="newcomers">How players begin who were never here before.</param>
    /// <param name="door">Where it can be reached, if that was opened before.</param>
    /// <param name="store">The books of the store that players buy in; without one, nothing can be bought.</param>
    public static async Task<LocalServer> StartAsync(
        string dataFolder, IContentPack content, Func<DateTimeOffset>? clock = null, PlayerSeed newcomers = PlayerSeed.New, Socket? door = null, IStoreLedger? store = null)
    {
        // Each of them takes a while, and none needs another.
        var players = Task.Run(() => new PlayerStore(Path.Combine(dataFolder, "players")));
        var rules = Task.Run(() => new AnswerBook());
        door ??= OpenDoor();
        var host = CreateHost(door);

        var key = KeyOf(dataFolder);
        KeepBuyersApart(await players, store);
        var desk = new CallDesk(await players, await rules, newcomers, content, store ?? new NoStore(), clock ?? (() => GameClock.Now), key) { PostFolder = Path.Combine(dataFolder, "posts") };
        var server = new LocalServer(host, AddressOf(door), desk, content, key);
        await host.StartAsync();
        return server;
    }

    public ValueTask DisposeAsync() => _host.DisposeAsync();

    /// <summary>Nobody new may get the id of somebody who has bought something, even if that one's file is gone.</summary>
    private static void KeepBuyersApart(PlayerStore players, IStoreLedger? store)
    {
        if (players.IsNewer)
            return;
        try
        {
            players.KeepFree(store?.Read().Select(purchase => purchase.Buyer).DefaultIfEmpty().Max() ?? 0);
        }
        catch (Exception e) when (e is LostFileException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The store's books can't be read: {e.Message}");
        }
    }

    private static WebApplication CreateHost(Socket door)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseSockets(options => options.CreateBoundListenSocket = _ => door).ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = Mail.MaxBody;
            options.Listen(door.LocalEndPoint!);
        });
        builder.Services.AddSingleton<IHostLifetime, LifetimeOfProgram>();
        return builder.Build();
    }

    private async Task Serve(HttpContext http)
    {
        if (!IsFromGame(http.Request))
        {
            http.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        if (Conditions.LostFiles is { } lost && http.Request.Path.Value!.TrimStart('/').StartsWith(lost, StringComparison.Ordinal))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        await using var file = Find(http.Request);
        if (file is null)
        {
            var isLost = Conditions.LostAnswers > 0;
            if (isLost)
                (Conditions.LostAnswers, http.Response.Body) = (Conditions.LostAnswers - 1, Stream.Null);
            await _desk.Answer(http);
            if (isLost)
                http.Abort();
            return;
        }
        http.Response.ContentLength = file.Length;
        await file.CopyToAsync(http.Response.Body);
    }

    /// <summary>Web pages in the player's browser reach this server too, but they say whose they are, or call it by another name.</summary>
    private static bool IsFromGame(HttpRequest request) => !request.Headers.ContainsKey("Origin") && request.Host.Host == IPAddress.Loopback.ToString();

    /// <summary>A page may have parts: "page.html?type=faq" is the file "page.faq.html".</summary>
    private Stream? Find(HttpRequest request)
    {
        var path = request.Path.Value!.TrimStart('/');
        // Whoever opens this page has signed in, as far as that goes here.
        if (path == Define.Twitter.START_INTEGRATE_URL && !_desk.SignIn(request.Query["GameToken"].ToString()))
            return null;
        return (request.Query["type"] is [{ Length: > 0 } part] ? _content.Open(Path.ChangeExtension(path, part + Path.GetExtension(path))) : null)
            ?? Notices.Open(path, _content, _desk.Now)
            ?? _content.Open(path)
            ?? GachaPages.Open(path, () => _content.TablesOn(ClubTime.DayOf(_desk.Now)));
    }

    private sealed class NoStore : IStoreLedger
    {
        public IReadOnlyList<PaidPurchase> Read() => [];

        public void Confirm(string transaction) { }
    }

    /// <summary>Leaves the system's signals to the program: the usual lifetime would end the server and let the game go on without it.</summary>
    private sealed class LifetimeOfProgram : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
