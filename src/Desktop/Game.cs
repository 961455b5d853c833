using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Server;
using Clubroom.Server.Content;
using RvAppBase;

namespace Clubroom.Desktop;

/// <summary>How the game is to be started.</summary>
public sealed record GameOptions
{
    /// <summary>Keeps the player's files and those of the local server.</summary>
    public string DataFolder { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Clubroom");

    /// <summary>Keeps packed content, also for several games at once; none: below the data folder.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Packs content before it is asked for, while the game runs.</summary>
    public bool PacksAhead { get; init; }

    /// <summary>The scene that comes first.</summary>
    public string Scene { get; init; } = "boot";

    /// <summary>How players begin whom the server in this process doesn't know.</summary>
    public PlayerSeed Newcomers { get; init; } = PlayerSeed.New;

    /// <summary>The address of the game server, with a slash at the end; none: the one in this process.</summary>
    public string? Server { get; init; }

    /// <summary>The secret that the other server's clients share with it.</summary>
    public string AppKey { get; init; } = "";
}

/// <summary>Puts engine, client and local server together: the same way for the program, for walks and for benchmarks.</summary>
public static class Game
{
    /// <summary>The server in this process, if there is one.</summary>
    public static LocalServer? Server { get; private set; }

    public static void Start(GameOptions options)
    {
        AppFolders.Data = Path.Combine(options.DataFolder, "client");
        var content = OpenContent(options);
        Resources.Open(Bundle.Open(content.BuiltIn()) ?? throw new InvalidDataException("The built-in content cannot be read."));

        var layouts = new LayoutReader().AddComponents(typeof(Graphic).Assembly).AddClient();
        AssetLoaders.Register(layouts);
        foreach (var name in Resources.Names.Where(n => n.StartsWith("templates/", StringComparison.Ordinal)).Order())
            layouts.AddTemplates(Resources.Load<string>(name)!, name);

        if (options.Server is { } server)
        {
            ProjectSetting.Install(server, options.AppKey);
        }
        else
        {
            Server = LocalServer.StartAsync(ServerData(options), content, newcomers: options.Newcomers).GetAwaiter().GetResult();
            ProjectSetting.Install(Server.Address, Server.AppKey);
        }
        if (options.PacksAhead)
            content.PackInBackground();
        Scene.Load(options.Scene);
    }

    /// <summary>Packs all content, so that no game has to wait for it.</summary>
    public static void PackContent(GameOptions options) => OpenContent(options).PackAll(Environment.ProcessorCount);

    /// <summary>The folder content/: beside the program where it is installed, above it where it is built.</summary>
    public static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, "assets.xml")))
                return content;
        }
        throw new DirectoryNotFoundException("The folder 'content' is missing.");
    }

    private static ContentPack OpenContent(GameOptions options)
    {
        var folder = FindContent();
        Constant.Read(Path.Combine(folder, "Assets/App/Resources"));
        return new(
            new(folder, options.ContentFolder ?? Path.Combine(options.DataFolder, "content"), LocalServer.KeyOf(ServerData(options)), Constant.DefaultCipher),
            LocalServer.DayOf(GameClock.Now));
    }

    private static string ServerData(GameOptions options) => Path.Combine(options.DataFolder, "server");
}
