using System.Runtime.CompilerServices;
using Clubroom.Client.Net;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;

namespace Clubroom.Client.Tests;

/// <summary>What a started game finds: its built-in texts, and a data folder that lasts as long as this object.</summary>
internal sealed class GameFiles : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom-").FullName;

    private int _restarts;

    public GameFiles() => AppFolders.Data = Directory.CreateDirectory(Path.Combine(_folder, "client")).FullName;

    /// <summary>The folder content/ of the repository.</summary>
    public static string Content => Path.Combine(Repository, "content");

    /// <summary>Looks at the same files as a newly started game would.</summary>
    public void Restart()
    {
        var folder = Path.Combine(_folder, $"client {++_restarts}");
        Directory.Move(AppFolders.Data, folder);
        AppFolders.Data = folder;
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [ModuleInitializer]
    internal static void OpenBuiltInTexts()
    {
        // What one test breaks must not lead the next to the scene that reports errors.
        RvbExceptionManager.SetUpReceiver(_ => { });
        AssetLoaders.Register(new LayoutReader().AddClient());
        var texts = Directory.GetFiles(Path.Combine(Repository, "content/Assets/App/Resources")).ToDictionary(file => Path.GetFileName(file));
        texts.Remove("LoadingContent.xml");
        var assets = texts.Keys.Select(name => new BundleAsset($"Assets/App/Resources/{name}", "text", name));
        var files = texts.ToDictionary(t => t.Key, t => File.ReadAllBytes(t.Value));
        files["loading"] = "<object name='LoadingContent'><LoadingContentBehaviour/></object>"u8.ToArray();
        var bundle = Bundle.Write(new([], [.. assets, new("Assets/App/Resources/LoadingContent.xml", "template", "loading")]), files);
        Resources.Open(Bundle.Open(bundle)!);
    }

    private static string Repository => Path.GetFullPath(Path.Combine(FolderOfThisFile(), "../.."));

    private static string FolderOfThisFile([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
