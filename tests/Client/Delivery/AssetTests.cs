/*
 * Sets up the client's asset system against a local host before each test and puts it back
 * afterwards. Much of that state is static, so what Dispose leaves open would reach the next test.
 * Load, Finish and Run start work and then turn the game loop by hand until it is done. Offer and
 * SetCatalog tell the client which versions exist, and Host.AddBundle has to supply the matching
 * files.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using Clubroom.Client.Delivery;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Tests.Delivery;

/// <summary>A host with a card and a song, which both need the same art, and a client that has just started.</summary>
public abstract class AssetTests : IDisposable
{
    protected const string Card = "Assets/card.txt", Song = "Assets/song.txt", Shared = "Assets/shared.txt";

    protected readonly AssetHost Host = new();
    protected readonly List<string> Errors = [];
    /// <summary>
    /// Counts calls of the callback given to AssetManager.Init, unlike Host.Failures, which sets
    /// how many errors the host will give.
    /// </summary>
    protected int Failures;

    private readonly GameFiles _files = new();

    protected AssetTests()
    {
        // Assets of the type "test" load as their plain text, so tests can compare them with
        // strings.
        Bundle.Loaders["test"] = (bundle, asset, _) => Encoding.UTF8.GetString(bundle.Read(asset));
        Log.Written += Note;

        Host.AddBundle("card.1", (Card, "a card"));
        Host.AddBundle("song.1", (Song, "a song"));
        Host.AddBundle("shared.1", (Shared, "shared art"));
        ControllerBase.IsTutorialClear = true;
        AssetManager.Init(() => Failures++);
        Offer(1);
    }

    public virtual void Dispose()
    {
        Scene.Load("empty");
        // A scene that has started since takes new players into account, who keep their assets.
        ControllerBase.IsTutorialClear = true;
        Finish(AssetManager.UnloadAll(isReboot: true, ""));
        Log.Written -= Note;
        // The list of files closes, and its folder can go.
        App.ReportPause(true);
        Host.Dispose();
        _files.Dispose();
    }

    /// <summary>
    /// Acts like a new start of the client within one process: all assets are released as for a
    /// reboot, then the list of cached files is set up again. The files on disk stay.
    /// </summary>
    protected static void Restart()
    {
        Finish(AssetManager.UnloadAll(isReboot: true, ""));
        AssetCacheList.Init();
    }

    /// <summary>Loads assets at the same time and returns them in the order of their paths.</summary>
    protected static object?[] Load(params string[] paths)
    {
        var answers = new object?[paths.Length];
        var missing = paths.Length;
        for (var i = 0; i < paths.Length; i++)
        {
            // The loop has one variable i for all its rounds, so each callback needs a copy to
            // find its own place.
            var place = i;
            // A failed load answers null and is counted like any other, so the wait ends either
            // way.
            AssetManager.Load(paths[i], true, asset => (answers[place], missing) = (asset, missing - 1));
        }
        Run(() => missing == 0 && AssetManager.SyncLoadingCount == 0);
        return answers;
    }

    protected static void Finish(IEnumerator routine)
    {
        var running = Routines.Start(routine);
        Run(() => running.IsDone);
    }

    protected static void Run(Func<bool> until)
    {
        // The limit is 20 seconds of real time, while each round gives the game a sixtieth of a
        // second and sleeps briefly to let the network get on. A condition that already holds runs
        // no frame.
        for (var end = DateTime.Now.AddSeconds(20); !until();)
        {
            Assert.True(DateTime.Now < end, "It takes too long.");
            GameLoop.Run(1 / 60.0);
            Thread.Sleep(1);
        }
    }

    protected void Offer(long cardVersion) =>
        SetCatalog([("card", cardVersion, Card, [Shared]), ("song", 1, Song, [Shared]), ("shared", 1, Shared, [])]);

    /// <summary>
    /// Packs the items as JSON into a bundle like the one the client expects. An item ("card", 2,
    /// ...) makes the client ask for /android/assets/card.2, so the address given to AddBundle must
    /// be built the same way.
    /// </summary>
    protected void SetCatalog(IEnumerable<(string Url, long Version, string Asset, string[] Needs)> items)
    {
        var list = JsonSerializer.SerializeToUtf8Bytes(new
        {
            Items = items.Select(item => new { item.Url, item.Version, Size = 0.1, Assets = new[] { item.Asset }, Dependencies = item.Needs }),
        });
        using var catalog = Bundle.Open(Bundle.Write(new([], [new("Assets/asset_info.asset", "catalog", "0")]), new Dictionary<string, byte[]> { ["0"] = list }));
        var isSet = false;
        AssetManager.SetAssetInfo(Host.Url + "/", catalog!, "<info><raw/></info>", () => isSet = true);
        // No frame is run in between, so SetAssetInfo must report back before it returns.
        Assert.True(isSet);
    }

    protected void Note(LogLevel level, string text, Exception? exception)
    {
        if (level == LogLevel.Error)
            Errors.Add($"{text} {exception}");
    }
}
