using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;

namespace Clubroom.Server.Content;

/// <summary>One file that clients download: a bundle of assets, made when it is first needed and then kept.</summary>
/// <param name="name">Its path, that of its asset if it has only one.</param>
/// <param name="asked">The paths that clients ask for; the assets behind them only travel along.</param>
internal sealed class PackedFile(string name, IReadOnlyList<string> asked, IReadOnlyList<Asset> assets, ContentSettings settings)
{
    /// <summary>Where clients find all files.</summary>
    public const string Folder = "android/assets/";

    /// <summary>Raise it when the same recipes must give other files than before.</summary>
    private const int Format = 2;

    private static readonly string CodeVersion = typeof(PackedFile).Module.ModuleVersionId.ToString();

    private readonly Lock _packing = new();
    private string? _key;

    public string Name => name;

    public IReadOnlyList<string> Asked => asked;

    public IReadOnlyList<Asset> Assets => assets;

    /// <summary>Files that must be open before this one is read.</summary>
    public List<PackedFile> Dependencies { get; } = [];

    /// <summary>The file's name on the host.</summary>
    public string Url => UrlOf(name);

    /// <summary>Derived from what the file is made of; a change anywhere gives another version.</summary>
    public long Version { get; private set; }

    /// <summary>Where it lies once it is packed here.</summary>
    public string Location => Path.Combine(settings.Cache, FileOf(name, Version));

    /// <summary>Megabytes; a guess until the file is packed.</summary>
    public float Size => (Find(settings, name, Version) is { } file ? new FileInfo(file).Length : assets.Sum(asset => asset.GuessedLength)) / 1048576f;

    public static string AddressOf(string name, long version) => $"{Folder}{UrlOf(name)}.{version}";

    public static string FileOf(string name, long version) => $"{UrlOf(name).Replace('/', '_')}.{version}";

    /// <summary>Where a file lies that has been packed, here or by those who published the program.</summary>
    public static string? Find(ContentSettings settings, string name, long version) =>
        new[] { settings.Cache, settings.Shipped }.Select(folder => Path.Combine(folder, FileOf(name, version))).FirstOrDefault(File.Exists);

    /// <summary>Differs whenever the version may, and is found much sooner.</summary>
    public string Key => _key ??= Convert.ToHexStringLower(Hash(assets.Select(asset => asset.Key).Prepend(CodeVersion)).AsSpan(0, 16));

    /// <summary>Sets the version, or says what keeps an asset from being made.</summary>
    public string? Identify(Dictionary<string, long> known)
    {
        try
        {
            Version = known.TryGetValue(Key, out var version)
                ? version
                : BinaryPrimitives.ReadInt64BigEndian(Hash(assets.SelectMany(asset => (string[])[asset.Path, asset.Recipe]).Prepend($"{Format}"))) & long.MaxValue;
            return null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            return $"{name} can't be made: {error.Message}";
        }
    }

    /// <summary>Makes the file unless it is there already, and says where it lies.</summary>
    public string Pack()
    {
        lock (_packing)
        {
            var file = Find(settings, name, Version);
            if (file == Location || (file is not null && Bundle.IsWhole(file)))
                return file;
            Write();
            return Location;
        }
    }

    private void Write()
    {
        var files = new Dictionary<string, byte[]>();
        var entries = new List<BundleAsset>();
        foreach (var (same, content) in assets.GroupBy(asset => asset.Recipe).AsParallel().AsOrdered().Select(same => (same, Make(same.First()))))
        {
            var file = $"{files.Count}{same.First().Ending}";
            files[file] = content;
            entries.AddRange(same.Select(asset => asset.Describe(file)));
        }
        var scenes = assets.Where(asset => asset.Kind == "scene").Select(asset => new BundleScene(Path.GetFileNameWithoutExtension(asset.Path), asset.Path));

        Write(Location, Bundle.Write(new([.. scenes], entries), files));
    }

    /// <summary>In a file of many assets, what takes long to make is kept: a change elsewhere doesn't touch it.</summary>
    private byte[] Make(Asset asset)
    {
        if (assets.Count == 1 || asset is FileAsset)
            return asset.Make();
        var part = Path.Combine(settings.Cache, $"part.{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(asset.Recipe)))}");
        if (File.Exists(part) && SealedFile.Open(File.ReadAllBytes(part)) is { } kept)
            return kept;
        var made = asset.Make();
        Write(part, SealedFile.Seal(made));
        return made;
    }

    /// <summary>Several games may pack at once.</summary>
    internal static void Write(string path, byte[] content) => SafeFile.Write(path, content, isShared: true);

    private static string UrlOf(string name) => name["Assets/".Length..];

    private static byte[] Hash(IEnumerable<string> texts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var text in texts)
            hash.AppendData(MemoryMarshal.AsBytes(text.AsSpan()));
        return hash.GetHashAndReset();
    }
}
