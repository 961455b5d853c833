using System.Globalization;
using Clubroom.Protocol.Ciphers;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;

namespace Clubroom.Server.Tests;

/// <summary>Players on a server of their own, with the content of the game.</summary>
public abstract class GameTests : IAsyncLifetime
{
    private const string Key = "the same key for all these tests", Device = "a device";

    /// <summary>Opened once: it is the same for everyone who has the key.</summary>
    private protected static readonly Lazy<DeliveredContent> Content = new(() =>
        new(new(FindContent(), Path.Combine(Path.GetTempPath(), "clubroom-test-content"), Key, new DataCipher("scripts")), new(2026, 4, 10)));

    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom").FullName;
    private protected LocalServer? _server;

    private protected string PlayerFolder => Path.Combine(_folder, "players");

    /// <summary>What players have paid for; none: nothing can be bought.</summary>
    private protected IStoreLedger? _store;

    protected DateTimeOffset Now { get; set; } = new(2026, 4, 10, 12, 0, 0, TimeSpan.FromHours(9));

    public ValueTask InitializeAsync()
    {
        OpenTables();
        return ValueTask.CompletedTask;
    }

    public async ValueTask DisposeAsync()
    {
        if (_server is not null)
            await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Lays the tables of the day open to the test.</summary>
    protected void OpenTables() => MasterUtil.Tables = Content.Value.TablesOn(ClubTime.DayOf(ClubTime.At(Now)));

    /// <param name="firstStep">Of the tutorial, for new players.</param>
    private protected async Task<TestClient> Come(PlayerSeed seed, int firstStep = 0)
    {
        File.WriteAllText(Path.Combine(_folder, "key"), Key);
        _server = await LocalServer.StartAsync(_folder, Content.Value, () => Now, seed, store: _store);
        _server.Conditions.FirstStep = firstStep;
        return await TestClient.LogIn(_server, Device);
    }

    /// <summary>Comes back as somebody who has been here before.</summary>
    /// <param name="before">Tells what the player had by then.</param>
    private protected Task<TestClient> Come(PlayerSeed seed, Action<Player> before)
    {
        var players = new PlayerStore(PlayerFolder);
        before(Seeds.Fill(players.Add(Credentials.Digest(Device)), seed, ClubTime.At(Now)));
        players.Save();
        return Come(seed);
    }

    /// <summary>Waits until something is over, and what follows upon it has yet to begin.</summary>
    protected void Outlast(string? endAt) => Now = new(DateTime.Parse(endAt!, CultureInfo.InvariantCulture).AddSeconds(30), Now.Offset);

    /// <summary>The player as the server has stored them by now.</summary>
    private protected Player Stored() => Players().FindByDevice(Credentials.Digest(Device))!;

    /// <summary>Everybody whom the server has stored by now.</summary>
    private protected PlayerStore Players() => new(PlayerFolder);

    /// <summary>Ends the server as a program that is killed, and starts it anew.</summary>
    private protected async Task<TestClient> ComeAgain()
    {
        await _server!.DisposeAsync();
        return await Come(PlayerSeed.New);
    }

    private protected static string FindContent()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder!.FullName, "content", "assets.xml")))
            folder = folder.Parent;
        return Path.Combine(folder.FullName, "content");
    }
}
