namespace Clubroom.Engine.Files;

/// <summary>What the program brings along, by what follows "/Resources/" in its path, without ending.</summary>
public static class Resources
{
    private static readonly Dictionary<string, (Bundle Bundle, string Path)> Paths = [];
    private static (string Folder, Func<Bundle?> Open)? _later;

    /// <summary>Takes resources and scenes from a bundle that stays open.</summary>
    public static void Open(Bundle bundle)
    {
        Paths.Clear();
        Add(bundle);
    }

    /// <summary>Takes the resources of a folder from a bundle that is opened when the first of them is asked for by its whole path.</summary>
    public static void OpenLater(string folder, Func<Bundle?> open) => _later = (folder, open);

    public static IEnumerable<string> Names => Paths.Keys;

    /// <summary>A resource of this type; nothing when there is none.</summary>
    public static T? Load<T>(string name) where T : class => (T?)Load(name, typeof(T));

    public static object? Load(string name, Type type)
    {
        if (_later is var (folder, open) && name.StartsWith(folder, StringComparison.Ordinal))
        {
            _later = null;
            if (open() is { } bundle)
                Add(bundle);
        }
        return Paths.TryGetValue(NameOf(name), out var found) ? found.Bundle.Load(found.Path, type) : null;
    }

    private static void Add(Bundle bundle)
    {
        foreach (var path in bundle.Names)
            Paths.TryAdd(NameOf(path), (bundle, path));
    }

    /// <summary>"Assets/App/Resources/icons/back.png" is "icons/back"; so is "icons/back" itself.</summary>
    private static string NameOf(string path)
    {
        const string folder = "/Resources/";
        var start = path.IndexOf(folder, StringComparison.Ordinal);
        var name = start < 0 ? path : path[(start + folder.Length)..];
        return Path.GetExtension(name) is { Length: > 0 } ending ? name[..^ending.Length] : name;
    }
}
