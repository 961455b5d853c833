using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Files;

/// <summary>What the program brings along, by what follows "/Resources/" in its path, without ending.</summary>
public static class Resources
{
    private static readonly Dictionary<string, string> Paths = [];
    private static Bundle? _bundle;

    /// <summary>Takes resources and scenes from a bundle that stays open.</summary>
    public static void Open(Bundle bundle)
    {
        _bundle = bundle;
        Paths.Clear();
        foreach (var path in bundle.Names)
            Paths.TryAdd(NameOf(path), path);
    }

    public static IEnumerable<string> Names => Paths.Keys;

    /// <summary>A resource of this type; nothing when there is none.</summary>
    public static T? Load<T>(string name) where T : class => (T?)Load(name, typeof(T));

    public static object? Load(string name, Type type) =>
        Paths.TryGetValue(NameOf(name), out var path) ? _bundle!.Load(path, type) : null;

    /// <summary>"Assets/App/Resources/icons/back.png" is "icons/back"; so is "icons/back" itself.</summary>
    private static string NameOf(string path)
    {
        const string folder = "/Resources/";
        var start = path.IndexOf(folder, StringComparison.Ordinal);
        var name = start < 0 ? path : path[(start + folder.Length)..];
        return Path.GetExtension(name) is { Length: > 0 } ending ? name[..^ending.Length] : name;
    }
}
