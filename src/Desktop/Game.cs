using System.Diagnostics;
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Title;
using Clubroom.Desktop.Store;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;
using Clubroom.Engine.Window;
using Clubroom.Protocol.Paths;
using Clubroom.Server;
using Clubroom.Server.Content;
using MasterModel;
using RvAppBase;

namespace Clubroom.Desktop;

/// <summary>How the game is to be started.</summary>
public sealed record GameOptions
{
    /// <summary>Keeps the player's files and those of the local server.</summary>
    public string DataFolder { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Clubroom");

    /// <summary>The folder of the client's files, below the data folder. With another name it is another device of the same server.</summary>
    public string Device { get; init; } = "client";

    /// <summary>Keeps packed content, also for several games at once; none: below the data folder.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Packs content before it is asked for, while the game runs.</summary>
    public bool PacksAhead { get; init; }

    /// <summary>The scene that comes first. One that the server delivers comes in place of the title.</summary>
    public string Scene { get; init; } = "boot";

    /// <summary>The content of the main scene to begin with, past title and home.</summary>
    public SceneDefine.ContentId Content { get; init; }

    /// <summary>How players begin whom the server in this process doesn't know. What lies behind the title is for those who have been through the tutorial.</summary>
    public PlayerSeed Newcomers { get; init; } = PlayerSeed.New;

    /// <summary>The address of the game server, with a slash at the end; none: the one in this process.</summary>
    public string? Server { get; init; }

    /// <summary>The secret that the other server's clients share with it.</summary>
    public string AppKey { get; init; } = "";

    /// <summary>Whether the window may be drawn by the graphics card, if there is one.</summary>
    public bool MayUseGraphicsCard { get; init; } = true;
}

/// <summary>Puts engine, client and local server together: the same way for the program, for walks and for benchmarks.</summary>
public static class Game
{
    private static Task<LocalServer>? _server;

    /// <summary>The server in this process, if there is one.</summary>
    public static LocalServer? Server => _server?.GetAwaiter().GetResult();

    /// <summary>The store that belongs to that server.</summary>
    public static TrialStore? Store { get; private set; }

    /// <summary>Opens the window at once, the game in it as soon as content and server stand, and ends with the player.</summary>
    /// <returns>Whether the game could be played: if not, the window has said why.</returns>
    public static bool Run(GameOptions options)
    {
        IDisposable? folder = null;
        var preparation = Task.Run(() =>
        {
            folder = DataFolder.Lock(options.DataFolder);
            TemplateLayoutData.File = FindProjectFile("tables/MstMyboardTemplates.csv");
            return Prepare(options);
        });
        using var window = new GameWindow("Clubroom", byGraphicsCard: options.MayUseGraphicsCard ? null : false);
        ShowIcon(window);
        Curtain.Show();
        try
        {
            Play(window, preparation);
            return true;
        }
        catch (Exception error)
        {
            Log.Warning($"The game can't go on: {error.Message}");
            Curtain.Tell(Explain(error, options.DataFolder));
            // Who clicked twice has the game already, and needs no more than a glance.
            var end = GameClock.RealTime + (error is AlreadyRunningException ? 5 : double.PositiveInfinity);
            window.Run(until: () => GameClock.RealTime > end);
            return false;
        }
        finally
        {
            folder?.Dispose();
        }
    }

    private static void ShowIcon(GameWindow window)
    {
        // Windows finds it in the program's file, in all sizes.
        if (OperatingSystem.IsWindows())
            return;
        using var icon = (UnmanagedMemoryStream)typeof(Game).Assembly.GetManifestResourceStream("icon.png")!;
        window.SetIcon(icon);
    }

    private static void Play(GameWindow window, Task<Action> preparation)
    {
        using var sound = new SoundDevice();
        window.Run(until: () => preparation.IsCompleted);
        if (App.IsQuitting)
            return;
        preparation.GetAwaiter().GetResult()();
        window.Run(until: () => _server is { IsFaulted: true });
        if (!App.IsQuitting)
            _ = Server;
    }

    private static string Explain(Exception error, string folder) => error switch
    {
        AlreadyRunningException => "ゲームはもう開いています。",
        UnknownSceneException unknown => $"「{unknown.Name}」という場面はありません。",
        _ when SafeFile.IsDiskFull(error) => "空き容量が足りません。\nいらないファイルを消してから、もう一度開いてください。",
        _ when SafeFile.IsOutOfReach(error) => $"ゲームのデータを読み書きできません。\n{folder}",
        _ => "ゲームのファイルが壊れているようです。\nこのゲームを手に入れたところから、新しいものをダウンロードしてください。",
    };

    /// <summary>Opens content and server, then shows the first scene.</summary>
    public static void Start(GameOptions options)
    {
        NativeMemory.KeepSmall();
        Prepare(options)();
    }

    /// <summary>Opens content and server on any thread; what it gives shows the first scene, and is for the main thread.</summary>
    private static Action Prepare(GameOptions options)
    {
        var reading = Task.Run(() => new LayoutReader().AddComponents(typeof(Graphic).Assembly).AddClient());
        DataFolder.Open(options.DataFolder);
        AppFolders.Data = Path.Combine(options.DataFolder, options.Device);
        var content = new DeliveredContent(Settings(options), LocalServer.DayOf(GameClock.Now));
        var (address, key) = options.Server is null ? StartServer(options, content) : (options.Server, options.AppKey);

        Resources.Open(Bundle.Open(content.BuiltIn) ?? throw new InvalidDataException("The built-in content cannot be read."));
        Resources.OpenLater(PathBase.PrologueFolder, () => content.FirstStory is { } file ? Bundle.Open(file) : null);
        var layouts = reading.GetAwaiter().GetResult();
        AssetLoaders.Register(layouts);
        foreach (var name in Resources.Names.Where(n => n.StartsWith("templates/", StringComparison.Ordinal)).Order())
            layouts.AddTemplates(Resources.Load<string>(name)!, name);

        ProjectSetting.Install(address, key);
        BootController.FirstScene = FirstScene(options);
        if (options.PacksAhead)
            content.PackInBackground();
        return () => Scene.Load(BootController.FirstScene is null ? options.Scene : R.Scenes.Boot.Name);
    }

    /// <summary>What to open behind the title, if anything.</summary>
    private static NextSceneData? FirstScene(GameOptions options)
    {
        if (options.Content is not SceneDefine.ContentId.None)
            return new(R.Scenes.Main, new MainLinker { ContentId = (int)options.Content });
        var scene = R.Scenes.Bundled(options.Scene);
        return File.Exists(Path.Combine(FindContent(), Path.ChangeExtension(scene.Path, ".xml"))) ? new(scene, null) : null;
    }

    /// <summary>The game need not wait: its first calls do.</summary>
    private static (string Address, string Key) StartServer(GameOptions options, DeliveredContent content)
    {
        var door = LocalServer.OpenDoor();
        var ledger = new StoreLedger(Path.Combine(ServerData(options), "purchases.json"));
        _server = Task.Run(() => LocalServer.StartAsync(ServerData(options), content, newcomers: options.Newcomers is PlayerSeed.New && FirstScene(options) is not null ? PlayerSeed.Returning : options.Newcomers, door: door, store: ledger));
        Client.Platform.Store.Current = Store = new(ledger, id => content.TablesOn(LocalServer.DayOf(GameClock.Now)).GetTable<MstPaymentProducts>().FirstOrDefault(product => product.productId == id) is { } product
            ? (product.memo!, product.Price)
            : null);
        return (LocalServer.AddressOf(door), LocalServer.KeyOf(ServerData(options)));
    }

    /// <summary>Packs what a first start shows, so that nobody has to wait for it there.</summary>
    public static void PackBeginning(GameOptions options)
    {
        DataFolder.Open(options.DataFolder);
        var content = new DeliveredContent(Settings(options), LocalServer.DayOf(GameClock.Now));
        _ = (content.BuiltIn, content.FirstStory);
    }

    /// <summary>Packs all content, so that no game has to wait for it.</summary>
    public static void PackContent(GameOptions options) => new ContentPack(Settings(options)).PackAll(Environment.ProcessorCount);

    /// <summary>Packs all content beside the program that is being published, so that players needn't wait for it.</summary>
    public static void ShipContent(GameOptions options) =>
        new ContentPack(Settings(options)).Ship(LocalServer.DayOf(GameClock.Now), Environment.ProcessorCount);

    /// <summary>Gives a process that only packs the memory of a server, with which it is done sooner.</summary>
    public static ProcessStartInfo ForPacking(ProcessStartInfo start)
    {
        start.Environment["DOTNET_gcServer"] = "1";
        return start;
    }

    /// <summary>The folder content/: beside the program where it is installed, among an app's resources, above it where it is built.</summary>
    public static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            foreach (var content in new[] { Path.Combine(folder.FullName, "content"), Path.Combine(folder.FullName, "Resources", "content") })
            {
                if (File.Exists(Path.Combine(content, "assets.xml")))
                    return content;
            }
        }
        throw new DirectoryNotFoundException("The folder 'content' is missing.");
    }

    /// <summary>A file of content/ that may be written; none where the program is installed.</summary>
    private static string? FindProjectFile(string path) => FindContent() is var content && File.Exists(Path.Combine(content, "../Clubroom.slnx")) ? Path.Combine(content, path) : null;

    private static ContentSettings Settings(GameOptions options)
    {
        var folder = FindContent();
        Constant.Read(Path.Combine(folder, "Assets/App/Resources"));
        return new(folder, options.ContentFolder ?? Path.Combine(options.DataFolder, "content"), LocalServer.KeyOf(ServerData(options)), Constant.DefaultCipher);
    }

    private static string ServerData(GameOptions options) => Path.Combine(options.DataFolder, "server");
}
