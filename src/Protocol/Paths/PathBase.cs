namespace Clubroom.Protocol.Paths;

/// <summary>Where a downloadable asset lies when it is built into the app.</summary>
public static class PathBase
{
    /// <summary>What the first story needs before anything is downloaded.</summary>
    public const string PrologueFolder = "Assets/App/PrologueAdv/";

    private const string Downloadable = "Assets/GameResources/";

    public static string ResourcesAsset(string path) => $"Assets/App/Resources/{Rewrite(path)}";

    /// <summary>The same for the prologue story, whose assets lie in one folder.</summary>
    public static string ResourcesAdvAsset(string path) => $"{PrologueFolder}Resources/{Flatten(path)}";

    private static string Rewrite(string path) => WithoutRoot(path).Replace("/SpriteAtlas/", "/ResourcesAtlas/");

    private static string Flatten(string path) => WithoutRoot(path).Replace('/', '_');

    private static string WithoutRoot(string path) =>
        path.StartsWith(Downloadable, StringComparison.Ordinal) ? path[Downloadable.Length..] : path;
}
