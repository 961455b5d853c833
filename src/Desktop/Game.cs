using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server.Content;
using RvAppBase;

namespace Clubroom.Desktop;

/// <summary>How the game is to be started.</summary>
public sealed record GameOptions
{
    /// <summary>Where players' files and packed content are kept.</summary>
    public string DataFolder { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Clubroom");

    /// <summary>The scene that comes first.</summary>
    public string Scene { get; init; } = "gallery";
}

/// <summary>Puts engine, client and local server together: the same way for the program, for walks and for benchmarks.</summary>
public static class Game
{
    public static void Start(GameOptions options)
    {
        var content = new ContentPack(
            new(FindContent(), Path.Combine(options.DataFolder, "content"), "clubroom-app-key", new DataCipher("clubroom-app-key")),
            DateOnly.FromDateTime(GameClock.Now.DateTime));
        Resources.Open(Bundle.Open(content.BuiltIn()) ?? throw new InvalidDataException("The built-in content cannot be read."));

        var layouts = new LayoutReader().AddComponents(typeof(Graphic).Assembly).AddClient();
        AssetLoaders.Register(layouts);
        foreach (var name in Resources.Names.Where(n => n.StartsWith("templates/", StringComparison.Ordinal)).Order())
            layouts.AddTemplates(Resources.Load<string>(name)!, name);
        Scene.Load(options.Scene);
    }

    /// <summary>Beside the program where it is installed, above it where it is built.</summary>
    private static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, "assets.xml")))
                return content;
        }
        throw new DirectoryNotFoundException("The folder 'content' is missing.");
    }
}
