using System.Collections;
using System.Xml;
using Clubroom.Engine.Files;
using Clubroom.Engine.Sound;
using SkiaSharp;

namespace Clubroom.Client.Delivery;

/// <summary>
/// The one way by which screens get pictures, sounds, layouts, texts and scenes, and give them back. Whoever is handed
/// an asset gives it back with one <see cref="Unload"/>; a scene change takes back what was forgotten.
/// </summary>
public static partial class AssetManager
{
    /// <summary>
    /// Assets that nobody uses stay open up to this size, as somebody may want them again soon. It counts files; the sounds
    /// in them take some ten times as much memory, the pictures next to none once they are out of sight.
    /// </summary>
    private const float MaxIdleMiB = 8;
    private const double MaxIdleSeconds = 600;

    /// <summary>Decoded, a song takes as much memory as all other sounds together.</summary>
    private const int MostIdleSongs = 2;
    private const float SongSeconds = 20;

    /// <summary>The layout that takes the place of one that can't be had.</summary>
    internal const string LayoutDummy = "base_dummy_prefab";

    /// <summary>How long a download may go without a byte before it counts as lost.</summary>
    internal static readonly TimeSpan Patience = TimeSpan.FromSeconds(50);

    private static readonly Dictionary<string, LoadedAsset> Loaded = [];
    private static readonly Dictionary<string, AssetFile> Files = [];
    private static readonly HashSet<string> PinPaths = [];
    private static AssetInfo _info = new([]);
    private static Action _onError = () => { };
    private static Pending _pending = new();

    public static bool IsInitialized { get; private set; }

    /// <summary>Where everything is downloaded from, without a slash at its end.</summary>
    public static string BaseUrl { get; private set; } = "";

    /// <summary>While it is set, every request holds the loading screen.</summary>
    public static bool IsSync { get; set; }

    /// <summary>How many requests hold the loading screen.</summary>
    public static int SyncLoadingCount => _pending.Count;

    /// <summary>Whether anything that was asked for is still on its way.</summary>
    public static bool IsLoading => Loaded.Values.Any(asset => asset.IsLoading || asset.IsBeingRead);

    /// <summary>How often each asset has been handed out and not given back.</summary>
    internal static IReadOnlyDictionary<string, int> Users =>
        Loaded.Values.Where(asset => asset.Users > 0).ToDictionary(asset => asset.Path, asset => asset.Users);

    /// <summary>Tells of sounds that still play: a scene change leaves them loaded.</summary>
    public static Func<object, bool> IsPlaying { get; set; } = _ => false;

    /// <param name="onError">Told when an asset can't be downloaded at all.</param>
    public static void Init(Action onError)
    {
        IsInitialized = true;
        _onError = onError;
        AssetCacheList.Init();
    }

    /// <summary>Takes over what the server has to offer.</summary>
    /// <param name="bundles">The bundle that lists all bundles.</param>
    /// <param name="rawFiles">The list of ordinary files, which count before bundles of the same asset.</param>
    public static void SetAssetInfo(string host, Bundle bundles, string rawFiles, Action callback)
    {
        BaseUrl = host.TrimEnd('/');
        try
        {
            DebugTimer.Start("ParseXmlInfo");
            var items = AssetInfo.ParseXmlInfo(rawFiles).Concat(AssetInfo.ParseBundles(bundles)).ToLookup(item => AssetDownloader.IsSafe(item.Url));
            foreach (var item in items[false])
                Log.Error($"'{item.Url}' is no name for a file.");
            DebugTimer.End("ParseXmlInfo");
            using var timer = new DebugTimer.Scope("AssetInfo._CreateCache");
            _info = new(items[true]);
        }
        catch (Exception error) when (error is XmlException or InvalidDataException or FormatException)
        {
            RvbExceptionManager.ThrowException(
                RvbExceptionCode.RawInfoLoadException,
                RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE,
                RvbExceptionManager.CreateDebugModel(error.Message));
            return;
        }
        callback();
    }

    /// <summary>Asks for an asset. What can't be had is answered with a placeholder, or with nothing if its type has none.</summary>
    public static void Load(string path, bool isSync, Action<object?> callback, Type? type = null) =>
        Routines.Start(LoadRoutine(path, isSync || IsSync, callback, type ?? GetTypeByExtension(path)));

    public static void Load<T>(string path, bool isSync, Action<T?> callback) where T : class =>
        Load(path, isSync, asset => callback(asset as T), typeof(T));

    /// <summary>Asks for several assets and tells when all are here.</summary>
    public static void LoadList(IReadOnlyCollection<string> paths, bool isSync, Action callback)
    {
        var missing = paths.Count;
        if (missing == 0)
            callback();
        foreach (var path in paths)
        {
            Load(path, isSync, _ =>
            {
                if (--missing == 0)
                    callback();
            });
        }
    }

    /// <summary>Opens a scene's bundle ahead of its use.</summary>
    public static void LoadScene(SceneId scene, Action callback) => Load(scene.Path, false, _ => callback(), typeof(Scene));

    /// <summary>An asset that has been loaded before.</summary>
    public static T? GetLoaded<T>(string path) where T : class =>
        Loaded.GetValueOrDefault(path) is not { } asset ? throw new InvalidOperationException("asset not cache\n" + path)
        : asset.IsLoading ? throw new InvalidOperationException("asset now loading\n" + path)
        : Read(asset, typeof(T)) as T;

    /// <summary>Gives back an asset, once for every time it was handed out.</summary>
    /// <param name="isForced">Closes it even if it is one of those that are kept for a while.</param>
    public static void Unload(string path, bool isForced = false)
    {
        if (!Loaded.TryGetValue(path, out var asset))
            return;
        asset.Users = Math.Max(0, asset.Users - 1);
        if (asset.Users == 0 && (isForced || asset.IsLoading))
            Close(asset);
        CloseIdle();
    }

    /// <summary>Takes back all assets between two scenes, but for pinned ones, playing sounds and the next scene itself.</summary>
    public static IEnumerator UnloadAll(bool isReboot, string nextScenePath)
    {
        // The tutorial goes through scenes so quickly that it would load everything again and again.
        if (!ControllerBase.IsTutorialClear && !isReboot)
            yield break;

        foreach (var asset in Loaded.Values.ToArray())
        {
            if (isReboot)
                Close(asset);
            else if (PinPaths.Contains(asset.Path) || (asset.Object is { } sound && IsPlaying(sound)) || asset.Path == nextScenePath)
                asset.Users = 1;
            else if (asset.IsLoading)
                Close(asset);
            else
                asset.Users = 0;
        }
        CloseIdle();
        _pending = new();
    }

    /// <summary>Lets an asset outlive scene changes.</summary>
    public static void Pin(string path) => PinPaths.Add(path);

    public static void Unpin(string path) => PinPaths.Remove(path);

    /// <summary>Whether there is something to download for a path.</summary>
    public static bool Contains(string path) => _info.Find(path) is not null;

    /// <summary>Where an asset's file can be had from the server; null if there is none.</summary>
    public static string? GetUrl(string path) => _info.Find(path) is { } item ? GetUrl(item) : null;

    /// <summary>All that the server delivers whose path ends so.</summary>
    public static IEnumerable<string> FindByEnding(string ending) =>
        _info.Items.Select(item => item.Asset).OfType<string>().Where(path => path.EndsWith(ending, StringComparison.Ordinal));

    public static string GetUrl(AssetInfo.InfoItem item) =>
        $"{BaseUrl}/{(item.IsRaw ? "raw" : "android/assets")}/{item.Url.TrimStart('/')}.{item.Version}";

    public static Type GetTypeByExtension(string path) => Path.GetExtension(path) switch
    {
        ".png" => typeof(Sprite),
        ".prefab" => typeof(SceneObject),
        ".wav" => typeof(AudioClip),
        ".mp4" or ".m4v" => typeof(Movie),
        ".zeph" => typeof(Scene),
        _ => typeof(object),
    };

    private static IEnumerator LoadRoutine(string path, bool isSync, Action<object?> callback, Type type)
    {
        if (_info.Find(path) is not { } item)
        {
            callback(LoadBuiltIn(path, type));
            yield break;
        }

        var pending = isSync ? _pending : new();
        pending.Count++;
        try
        {
            var asset = Take(path, item);
            while (asset.IsLoading && !asset.IsClosed)
                yield return null;

            if (!asset.IsClosed)
                asset.Object = Read(asset, type);
            // Shown already, a picture that is still being read would hold up the frame.
            while (asset.IsBeingRead && !asset.IsClosed)
                yield return null;

            callback(asset.IsClosed ? null : asset.Object);
            ViewMono.RefreshAll();
            // What the answer leads to asks for its own assets before the loading screen may go.
            yield return null;
        }
        finally
        {
            pending.Count--;
        }
    }

    private static object? LoadBuiltIn(string path, Type type)
    {
        if (type == typeof(Scene))
            return null;
        if (Resources.Load(path, type) is { } found)
            return found;
        Log.Error("load url not found! " + path);
        return GetDummy(type);
    }

    private static LoadedAsset Take(string path, AssetInfo.InfoItem item)
    {
        if (!Loaded.TryGetValue(path, out var asset))
        {
            asset = Loaded[path] = new(path, [.. _info.GetDependentList(item).Append(item).Select(FileOf)]);
            Array.ForEach(asset.Files, file => file.Take());
        }
        Array.ForEach(asset.Files, file => file.Open());
        asset.Users++;
        asset.Asks++;
        asset.LastAskedAt = GameClock.RealTime;
        return asset;

        static AssetFile FileOf(AssetInfo.InfoItem item) =>
            Files.TryGetValue(GetUrl(item), out var file) ? file : Files[GetUrl(item)] = new(item, GetUrl(item));
    }

    private static void Close(LoadedAsset asset)
    {
        asset.IsClosed = true;
        Loaded.Remove(asset.Path);
        foreach (var file in asset.Files.Where(file => file.GiveBack()))
            Files.Remove(file.Address);
    }

    /// <summary>Of the assets that nobody uses, only those stay that were asked for most, and lately.</summary>
    private static void CloseIdle()
    {
        var kept = new HashSet<AssetFile>();
        var size = 0f;
        var idle = Loaded.Values.Where(asset => asset.Users == 0).OrderByDescending(asset => asset.Asks).ToArray();
        var oldSongs = idle.Where(asset => asset.Object is AudioClip { Length: > SongSeconds }).OrderByDescending(asset => asset.LastAskedAt).Skip(MostIdleSongs).ToHashSet();
        foreach (var asset in idle)
        {
            var more = asset.Files.Where(file => !kept.Contains(file)).Sum(file => file.Item.Size);
            if (oldSongs.Contains(asset) || GameClock.RealTime - asset.LastAskedAt > MaxIdleSeconds || size + more >= MaxIdleMiB)
            {
                Close(asset);
                continue;
            }
            kept.UnionWith(asset.Files);
            size += more;
        }
    }

    private static object? Read(LoadedAsset asset, Type type)
    {
        var own = asset.Files[^1];
        if (!asset.Files.All(file => file.IsOpen))
        {
            Log.Error("Loading Faild: " + asset.Path);
            _onError();
            return GetDummy(type);
        }
        if (own.Bundle is { IsScene: true } scene)
            return scene;
        try
        {
            if ((own.Item.IsRaw ? ReadRaw(own.Item, type) : own.Bundle!.Load(asset.Path, type)) is { } found)
                return found;
            Log.Error($"[asset]{asset.Path} not found!");
        }
        catch (Exception error)
        {
            // Should the copy be damaged, the next one who asks gets a new one.
            Log.Error("file is broken." + asset.Path, error);
            AssetDownloader.ClearCache(own.Item);
        }
        return GetDummy(type);
    }

    private static object? ReadRaw(AssetInfo.InfoItem item, Type type)
    {
        var file = AssetDownloader.GetCachePath(item);
        return type == typeof(Movie) ? Movie.Open(file)
            : type == typeof(Sprite) ? new Sprite(Picture())
            : type == typeof(Texture) ? new Texture(Picture())
            : type == typeof(AudioClip) ? AudioClip.Read(item.Asset!, File.ReadAllBytes(file))
            : null;

        SKImage Picture() => Pictures.Decode(File.ReadAllBytes(file)) ?? throw new InvalidDataException($"{file} is no picture.");
    }

    private static object? GetDummy(Type type) =>
        type == typeof(Sprite) ? Resources.Load("base_dummy_sprite", type)
        : type == typeof(Texture) ? Resources.Load("base_dummy_tex", type)
        : type == typeof(SceneObject) ? Resources.Load(LayoutDummy, type)
        : type == typeof(AudioClip) ? Resources.Load("base_dummy_audio", type)
        : null;

    /// <summary>Counts requests that hold the loading screen; each counts where it began, also after a scene change.</summary>
    private sealed class Pending
    {
        public int Count;
    }

    /// <summary>An asset that has been asked for, with all files that it takes: those it needs, then its own.</summary>
    private sealed class LoadedAsset(string path, AssetFile[] files)
    {
        public readonly string Path = path;
        public readonly AssetFile[] Files = files;
        public int Users;
        public int Asks;
        public double LastAskedAt;
        public object? Object;
        public bool IsClosed;

        public bool IsLoading => Files.Any(file => file.IsOpening);

        /// <summary>Whether its files are there, but not yet all pictures in them.</summary>
        public bool IsBeingRead => Files.Any(file => file.Bundle is { IsReading: true });
    }
}
