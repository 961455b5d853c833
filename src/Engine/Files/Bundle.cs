using System.IO.Compression;
using System.IO.Hashing;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Clubroom.Engine.Drawing;

namespace Clubroom.Engine.Files;

/// <summary>
/// A file that delivers assets: one filler byte, then an ordinary ZIP whose entry "bundle.json" says
/// which asset each of its files holds. Assets are addressed by path, in this bundle or in any open one.
/// </summary>
public sealed class Bundle : IDisposable
{
    private const string IndexName = "bundle.json";
    private const int ChecksumLength = 16;

    private static readonly List<Bundle> OpenBundles = [];

    private readonly ZipArchive _archive;
    private readonly Dictionary<string, BundleAsset> _assets;
    private readonly Dictionary<(string Path, Type Type), object> _loaded = [];

    private Bundle(ZipArchive archive, BundleIndex index)
    {
        _archive = archive;
        Scenes = index.Scenes;
        _assets = index.Assets.ToDictionary(asset => asset.Path);
        lock (OpenBundles)
            OpenBundles.Add(this);
    }

    /// <summary>Makes an object of the wanted type out of an asset, or nothing when the asset is none.</summary>
    public delegate object? Loader(Bundle bundle, BundleAsset asset, Type type);

    /// <summary>Who reads which kind of asset; the engine's parts and the game add theirs at start-up.</summary>
    public static Dictionary<string, Loader> Loaders { get; } = [];

    public IReadOnlyList<BundleScene> Scenes { get; }

    public bool IsScene => Scenes.Count > 0;

    /// <summary>Whether a picture that has been asked for is still on its way.</summary>
    public bool IsReading => _loaded.Values.Any(asset => asset is Sprite { IsBeingRead: true });

    /// <summary>The paths of all assets.</summary>
    public IEnumerable<string> Names => _assets.Keys;

    /// <summary>Opens a bundle; a missing or damaged file is no bundle.</summary>
    public static Bundle? Open(string file)
    {
        try
        {
            return Open(new FileAfterFiller(file));
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Opens a bundle in memory, whose ZIP begins at the offset; damaged bytes are no bundle.</summary>
    public static Bundle? Open(byte[] bytes, int offset = 1) =>
        bytes.Length < offset ? null : Open(new MemoryStream(bytes, offset, bytes.Length - offset));

    private static Bundle? Open(Stream zip)
    {
        try
        {
            var archive = OpenArchive(zip);
            using var index = archive.GetEntry(IndexName)?.Open();
            return index is null ? null : new Bundle(archive, BundleIndex.Read(index));
        }
        catch (Exception error) when (error is InvalidDataException or JsonException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Whether a file is a bundle without damage, as far as that can be told.</summary>
    public static bool IsWhole(string file)
    {
        try
        {
            using var archive = OpenArchive(new FileAfterFiller(file));
            return archive.GetEntry(IndexName) is not null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Writes a bundle; the same content gives the same bytes on every machine and day.</summary>
    /// <param name="offset">Filler bytes before the ZIP: 1 for a bundle that is read from a file.</param>
    public static byte[] Write(BundleIndex index, IReadOnlyDictionary<string, byte[]> files, int offset = 1)
    {
        using var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
        {
            Add(archive, IndexName, index.ToBytes());
            foreach (var (name, content) in files)
                Add(archive, name, content);
            archive.Comment = new('0', ChecksumLength);
        }
        var checksum = Encoding.ASCII.GetBytes(ChecksumOf(zip));
        return [.. new byte[offset], .. zip.GetBuffer().AsSpan(0, (int)zip.Length - ChecksumLength), .. checksum];
    }

    public bool Contains(string path) => _assets.ContainsKey(path);

    public BundleAsset? Find(string path) => _assets.GetValueOrDefault(path);

    /// <summary>The first of the open bundles that holds an asset.</summary>
    public static Bundle? HolderOf(string path)
    {
        lock (OpenBundles)
            return OpenBundles.Find(bundle => bundle.Contains(path));
    }

    /// <summary>The open bundle that holds a scene, by its name.</summary>
    public static Bundle? HolderOfScene(string name)
    {
        lock (OpenBundles)
            return OpenBundles.Find(bundle => bundle.Scenes.Any(scene => scene.Name == name));
    }

    /// <summary>The bytes of an asset as the packer wrote them.</summary>
    public byte[] Read(BundleAsset asset)
    {
        lock (_archive)
        {
            var entry = _archive.GetEntry(asset.File)
                ?? throw new InvalidDataException($"The bundle lists {asset.Path}, but holds no {asset.File}.");
            using var content = entry.Open();
            var bytes = new byte[entry.Length];
            content.ReadExactly(bytes);
            // What is not compressed would be read without a look at it, whatever the disk has made of it.
            return Crc32.HashToUInt32(bytes) == entry.Crc32 ? bytes : throw new InvalidDataException($"{asset.Path} is damaged.");
        }
    }

    public T? Load<T>(string path) where T : class => (T?)Load(path, typeof(T));

    /// <summary>The asset as an object of this type, the same one at every call; nothing when it is missing or of another type.</summary>
    public object? Load(string path, Type type)
    {
        if (_loaded.TryGetValue((path, type), out var known))
        {
            // Put aside meanwhile, it is on its way again before anybody has to wait for it.
            (known as Sprite)?.ReadAhead();
            return known;
        }
        if (Find(path) is not { } asset || !Loaders.TryGetValue(asset.Kind, out var load) || load(this, asset, type) is not { } loaded)
            return null;
        return _loaded[(path, type)] = loaded;
    }

    /// <summary>Closes the file; with its objects, if nobody may use them any longer.</summary>
    public void Close(bool withObjects)
    {
        lock (OpenBundles)
            OpenBundles.Remove(this);
        _archive.Dispose();
        if (withObjects)
        {
            foreach (var disposable in _loaded.Values.OfType<IDisposable>())
                disposable.Dispose();
        }
        _loaded.Clear();
    }

    public void Dispose() => Close(withObjects: true);

    /// <summary>Opens a ZIP. Its comment is the checksum of all before it, if it was written with one.</summary>
    private static ZipArchive OpenArchive(Stream zip)
    {
        try
        {
            var archive = new ZipArchive(zip);
            return archive.Comment.Length != ChecksumLength || archive.Comment == ChecksumOf(zip)
                ? archive
                : throw new InvalidDataException("The bundle is damaged.");
        }
        catch
        {
            zip.Dispose();
            throw;
        }
    }

    private static string ChecksumOf(Stream zip)
    {
        var hash = new XxHash64();
        Span<byte> part = stackalloc byte[16384];
        zip.Position = 0;
        for (var left = zip.Length - ChecksumLength; left > 0; left -= part.Length)
        {
            part = part[..(int)Math.Min(left, part.Length)];
            zip.ReadExactly(part);
            hash.Append(part);
        }
        return $"{hash.GetCurrentHashAsUInt64():x16}";
    }

    private static void Add(ZipArchive archive, string name, byte[] content)
    {
        // Pictures are compressed already; trying again would only cost time.
        var entry = archive.CreateEntry(name, name.EndsWith(".png") ? CompressionLevel.NoCompression : CompressionLevel.Fastest);
        entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
        using var stream = entry.Open();
        stream.Write(content);
    }

    /// <summary>
    /// The ZIP in a bundle's file, which begins after the filler byte. It is read where it lies: in memory, it would take as
    /// much again as all that was made of it. Whoever deletes the file leaves it to those who read it.
    /// </summary>
    private sealed class FileAfterFiller(string file) : FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete)
    {
        public override long Length => Math.Max(0, base.Length - 1);

        public override long Position { get => base.Position - 1; set => base.Position = value + 1; }

        public override long Seek(long offset, SeekOrigin origin) => base.Seek(origin == SeekOrigin.Begin ? offset + 1 : offset, origin) - 1;
    }
}

/// <summary>What a bundle holds.</summary>
public sealed record BundleIndex(IReadOnlyList<BundleScene> Scenes, IReadOnlyList<BundleAsset> Assets)
{
    private static readonly BundleIndexJson Json = new(new(JsonSerializerDefaults.Web)
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    });

    public static BundleIndex Read(Stream json) =>
        JsonSerializer.Deserialize(json, Json.BundleIndex) is { Scenes: not null, Assets: not null } index
            ? index
            : throw new InvalidDataException("The bundle's index lists neither scenes nor assets.");

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, Json.BundleIndex);
}

/// <summary>Reads and writes the index by code that stands in the program: the game's start waits for it.</summary>
[JsonSerializable(typeof(BundleIndex))]
internal sealed partial class BundleIndexJson : JsonSerializerContext;

/// <summary>A scene that can be opened by name while its bundle is open.</summary>
public sealed record BundleScene(string Name, string Path);

/// <summary>An asset, the file in the bundle that holds it, and what its kind needs to know beside the file.</summary>
public sealed record BundleAsset(string Path, string Kind, string File)
{
    /// <summary>Pixels of a picture to one unit of a layout; one when not given.</summary>
    public float? Scale { get; init; }

    /// <summary>Left, top, right and bottom of a sprite that keep their size when it is stretched, in units; a fifth number is its <see cref="Drawing.Sprite.Belt"/>.</summary>
    public float[]? Border { get; init; }

    /// <summary>An atlas's pictures: name to x, y, width and height in pixels.</summary>
    public Dictionary<string, float[]>? Regions { get; init; }

    /// <summary>First and last sample of the part of a sound that repeats.</summary>
    public int[]? Loop { get; init; }
}
