using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Paths;
using Clubroom.Server.Content.Art;

namespace Clubroom.Server.Content;

/// <summary>Where the content lies, and with what it is enciphered.</summary>
/// <param name="Folder">The folder content/.</param>
/// <param name="Cache">Keeps what is packed from one start to the next.</param>
/// <param name="AppKey">Enciphers master tables.</param>
/// <param name="Scripts">Enciphers story scripts.</param>
public sealed record ContentSettings(string Folder, string Cache, string AppKey, DataCipher Scripts)
{
    /// <summary>Beside content/, if a published program brought its content packed as well. Nobody writes there later.</summary>
    public string Shipped => Path.Combine(Path.GetDirectoryName(Folder)!, "packed");
}

/// <summary>
/// Everything that the server delivers beside its answers. Opening it only reads content/ and works out which files
/// there are and in which version; each file is packed when somebody asks for it, or when <see cref="PackAll"/> comes by.
/// </summary>
public sealed partial class ContentPack
{
    /// <summary>The name of the file with what the program itself needs.</summary>
    public const string BuiltIns = "Assets/built-in";

    /// <summary>The name of the file with the first story. Its music takes longest to make, and only new players wait for it.</summary>
    public const string FirstStory = "Assets/prologue";

    private readonly Dictionary<string, PackedFile> _files;
    private readonly Dictionary<string, PackedFile> _byAddress;
    private readonly List<string> _report = [];
    private readonly Lazy<string[]> _missing;
    private readonly ContentSettings _settings;

    public ContentPack(ContentSettings settings)
    {
        _settings = settings;
        Directory.CreateDirectory(settings.Cache);
        var tables = ReadTables(settings.Folder);
        var list = new AssetList(new Templates(Path.Combine(settings.Folder, "art")), settings.Folder, tables);
        // What is written by hand takes the place of what would be made.
        var assets = WrittenAssets(settings).Concat(list.Read()).DistinctBy(a => a.Item1.Path).ToList();
        _report.AddRange(list.Problems);
        tables["MstBgmDetails"] = RepeatsOf(assets.Select(a => a.Item1).OfType<SoundAsset>());
        Tables = tables;
        _report.AddRange(MasterTable.Records.Values.Where(record => !tables.ContainsKey(record.Name)).Select(record => $"{record.Name} has no rows."));
        _report.AddRange(new TableReferences(tables).FindBroken());
        _report.AddRange(ServerTables.FindErrors(Path.Combine(settings.Folder, "server")));
        _missing = new(() => [.. new WantedAssets(tables).FindMissing([.. assets.Select(a => a.Item1)])]);
        var prologue = new Prologue(assets);
        _files = Sort([.. assets, .. prologue.Copies.Select(asset => (asset, (string?)null))], [.. prologue.Parts], settings);
        Connect();
        Identify(new(settings.Cache));
        _byAddress = _files.Values.Where(file => file.Name is not (BuiltIns or FirstStory)).ToDictionary(file => PackedFile.AddressOf(file.Name, file.Version));
    }

    /// <summary>The master tables by the names of their records.</summary>
    public IReadOnlyDictionary<string, Table> Tables { get; }

    /// <summary>What is missing or broken, a line each.</summary>
    public IReadOnlyList<string> Report => [.. _report, .. _missing.Value];

    /// <summary>The bundle that lists all others; sent without filler byte.</summary>
    public byte[] AssetInfo()
    {
        // Clients find an item by its first asset only. A file with several has an item for each, and its size once.
        var items = _byAddress.Values.SelectMany(file => file.Asked.Select((path, i) => new
        {
            file.Url,
            file.Version,
            Size = i == 0 ? file.Size : 0,
            Assets = new[] { path },
            Dependencies = file.Dependencies.Select(dependency => dependency.Asked[0]),
        }));
        return Bundle.Write(
            new([], [new("Assets/asset_info.asset", "catalog", "0.json")]),
            new Dictionary<string, byte[]> { ["0.json"] = JsonSerializer.SerializeToUtf8Bytes(new { Items = items }) },
            offset: 0);
    }

    /// <summary>The list of files that are delivered as they are.</summary>
    public string RawInfo => new XElement("info", new XElement("raw")).ToString();

    /// <summary>The bundle of what the program itself needs before it has reached any server.</summary>
    public string BuiltIn() => _files.TryGetValue(BuiltIns, out var file)
        ? file.Pack()
        : throw new InvalidDataException($"The built-in content can't be made:\n{string.Join('\n', _report)}");

    /// <summary>The bundle of the first story, if there is one.</summary>
    public string? PackFirstStory() => _files.GetValueOrDefault(FirstStory)?.Pack();

    /// <summary>Where the file lies that a client asks for by its address below the asset host; none if there is no such file.</summary>
    public string? Find(string address) => _byAddress.GetValueOrDefault(address)?.Pack();

    /// <summary>The version of every file, by its name.</summary>
    public Dictionary<string, long> Versions() => _files.ToDictionary(file => file.Key, file => file.Value.Version);

    /// <summary>Packs everything before it is asked for, what the next start shows first, and drops what nobody needs any more.</summary>
    public void PackAhead()
    {
        foreach (var file in _files.Values.OrderByDescending(file => OnTheWayHome().IsMatch(file.Name)))
            file.Pack();
        RemoveOutdated();
    }

    /// <summary>Packs everything for the players of a program that is being published.</summary>
    /// <param name="day">The game's day; later ones follow from it.</param>
    public void Ship(DateOnly day, int workers)
    {
        PackAll(workers);
        Directory.CreateDirectory(_settings.Shipped);
        foreach (var file in _files.Values)
            File.Copy(file.Pack(), Path.Combine(_settings.Shipped, Path.GetFileName(file.Location)), overwrite: true);
        ContentPlan.Make(this, day).Ship(_settings);
        RemoveOutdated();
    }

    /// <summary>Packs what is not packed yet.</summary>
    public void PackAll(int workers, CancellationToken cancellation = default)
    {
        // Whoever waits for the players of an orchestra must not keep them from playing.
        ThreadPool.GetMinThreads(out var threads, out var ports);
        ThreadPool.SetMinThreads(Math.Max(threads, 16 * workers), ports);
        // Music takes longest, and hundreds of megabytes while it is played: it has lanes of its own, and few.
        // What begins with the longest doesn't end with a single lane at work.
        var files = _files.Values.OrderByDescending(file => file.Size).ToLookup(file => file.Assets.Any(asset => asset is SoundAsset));
        Parallel.Invoke(() => Pack(files[true], (workers + 1) / 2), () => Pack(files[false], workers));

        void Pack(IEnumerable<PackedFile> some, int lanes) => Parallel.ForEach(
            Partitioner.Create(some, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = lanes, CancellationToken = cancellation },
            file => file.Pack());
    }

    /// <summary>Deletes files of earlier versions; younger ones may belong to another game on this machine.</summary>
    private void RemoveOutdated()
    {
        var needed = _files.Values.Select(file => file.Location).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(_settings.Cache).Where(file => !needed.Contains(file) && File.GetLastWriteTimeUtc(file) < DateTime.UtcNow.AddDays(-14)))
            File.Delete(file);
    }

    private static Dictionary<string, Table> ReadTables(string folder) =>
        Directory.GetFiles(Path.Combine(folder, "tables"), "*.csv").AsParallel()
            .Select(Table.Read)
            .ToDictionary(table => table.Name);

    /// <summary>Where each music goes round: 1 that of the screens, 3 that of the stories.</summary>
    private static Table RepeatsOf(IEnumerable<SoundAsset> sounds)
    {
        var rows = new List<Dictionary<string, string>>();
        foreach (var sound in sounds)
        {
            if (sound.Repeat is not { } repeat || Music().Match(sound.Path) is not { Success: true } music)
                continue;
            rows.Add(new()
            {
                ["id"] = $"{rows.Count + 1}",
                ["bgmType"] = music.Groups["story"].Success ? "3" : "1",
                ["bgmId"] = $"{int.Parse(music.Groups["id"].Value, CultureInfo.InvariantCulture)}",
                ["loopStartSample"] = $"{repeat.From}",
                ["loopEndSample"] = $"{repeat.To}",
            });
        }
        return Table.Of("MstBgmDetails", rows);
    }

    private static IEnumerable<(Asset, string?)> WrittenAssets(ContentSettings settings)
    {
        foreach (var file in FilesIn(Path.Combine(settings.Folder, "Assets")))
        {
            var path = Path.GetRelativePath(settings.Folder, file).Replace('\\', '/');
            yield return (Read(file, path, settings), null);
            // The prologue is read before anything is downloaded, its short form as a tutorial and as a main story.
            if (path.EndsWith(Prologue.Script))
                yield return (new FileAsset(PathBase.ResourcesAdvAsset(path), "text", File.ReadAllText(file)), null);
            else if (path.EndsWith("/Scenarios/Tutorial/90001.txt"))
                yield return (Read(file, path.Replace("/Tutorial/", "/Main/"), settings), null);
        }
        yield return (new FileAsset(Define.Story.STORY_ASSETINFO_FILE_PATH, "text", settings.Scripts.EncryptString(StoryList(settings.Folder), randomise: false)), null);
        foreach (var file in FilesIn(Path.Combine(settings.Folder, "templates")))
            yield return (new FileAsset($"Assets/App/Resources/templates/{Path.GetFileName(file)}", "text", File.ReadAllText(file)), null);
    }

    /// <summary>All scripts by their kind, for those who write stories.</summary>
    private static string StoryList(string folder) => JsonSerializer.Serialize(new
    {
        StoryModels = Enum.GetValues<Define.Story.StoryType>().Select(type => new
        {
            StoryType = (int)type,
            Models = FilesIn(Path.Combine(folder, Define.Story.SCENARIOS_ASSET_PATH, $"{type}"))
                .Select(file => new { AdvId = int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture) }),
        }),
    });

    private static IEnumerable<string> FilesIn(string folder) =>
        Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];

    private static Asset Read(string file, string path, ContentSettings settings)
    {
        if (path.EndsWith(".webp"))
            return new PhotoAsset(Link.Served(path), File.ReadAllBytes(file));
        var text = File.ReadAllText(file);
        if (path.Contains("/Scenarios/"))
            return new ScriptAsset(path, text, settings.Scripts);
        return Path.GetExtension(file) switch
        {
            ".xml" when text.Contains("<scene") => new FileAsset(path[..^4] + ".zeph", "scene", text),
            ".xml" => new FileAsset(Link.Served(path), "template", text),
            ".playable" => new FileAsset(path, "timeline", text),
            ".mp4" => new FileAsset(path, "movie", text),
            ".asset" => new FileAsset(path, "skeleton", text),
            var ending and (".clip" or ".particles" or ".material") => new FileAsset(path, ending[1..], text),
            _ => new FileAsset(path, "text", text),
        };
    }

    /// <summary>What clients have before they download anything: resources, and the scenes of the way to the title.</summary>
    private static bool IsBuiltIn(string path) =>
        path.Contains("/Resources/") || (path.StartsWith("Assets/App/Scenes/") && path.EndsWith(".zeph"));

    /// <summary>
    /// Puts each asset into its file: a bundle of its own unless it is built in or said otherwise. What it names as
    /// lying beside it travels with it.
    /// </summary>
    /// <param name="ofPrologue">What the first story brings along and is delivered as well.</param>
    private static Dictionary<string, PackedFile> Sort(IReadOnlyList<(Asset Asset, string? Bundle)> assets, IReadOnlyList<Asset> ofPrologue, ContentSettings settings)
    {
        var byPath = assets.ToDictionary(a => a.Asset.Path, a => a.Asset);
        return assets.GroupBy(a => a.Asset.Path.StartsWith(PathBase.PrologueFolder) ? FirstStory : IsBuiltIn(a.Asset.Path) ? BuiltIns : a.Bundle ?? a.Asset.Path, a => a.Asset)
            .OrderBy(group => group.Key switch { BuiltIns => 0, FirstStory => 1, _ => 2 })
            .ToDictionary(group => group.Key, group => new PackedFile(group.Key, [.. group.Select(asset => asset.Path)], WithBeside(group.Key == FirstStory ? group.Concat(ofPrologue) : group, byPath), settings));
    }

    private static List<Asset> WithBeside(IEnumerable<Asset> group, Dictionary<string, Asset> byPath)
    {
        var all = group.ToList();
        for (var i = 0; i < all.Count; i++)
        {
            foreach (var link in all[i].Links.Where(link => link.IsBeside))
            {
                if (byPath.TryGetValue(link.Path, out var beside) && !all.Contains(beside))
                    all.Add(beside);
            }
        }
        return all;
    }

    /// <summary>Works out all versions; a file with an asset that can't be made is left out.</summary>
    private void Identify(KnownVersions versions)
    {
        var known = versions.Read();
        var problems = _files.Values.AsParallel().Select(file => (file, Problem: file.Identify(known))).Where(file => file.Problem is not null).ToList();
        foreach (var (file, problem) in problems)
        {
            _files.Remove(file.Name);
            _report.Add(problem!);
        }
        if (_files.Values.Any(file => !known.ContainsKey(file.Key)))
            versions.Write(_files.Values.DistinctBy(file => file.Key).ToDictionary(file => file.Key, file => file.Version));
    }

    /// <summary>Finds for every file the ones that must be open before it.</summary>
    private void Connect()
    {
        var holders = new Dictionary<string, PackedFile>(_files);
        foreach (var file in _files.Values.Where(file => file.Name != FirstStory))
        {
            foreach (var asset in file.Assets)
                holders.TryAdd(asset.Path, file);
        }
        foreach (var file in _files.Values)
        {
            foreach (var (asset, link) in file.Assets.SelectMany(asset => asset.Links.Select(link => (asset, link))))
            {
                if (!holders.TryGetValue(link.Path, out var holder))
                    _report.Add($"{asset.Path} names {link.Path}, which does not exist.");
                else if (holder.Name != BuiltIns && file.Assets.All(own => own.Path != link.Path) && !file.Dependencies.Contains(holder))
                    file.Dependencies.Add(holder);
            }
        }
    }

    /// <summary>What everybody sees and hears at every start, from the title to the home.</summary>
    [GeneratedRegex("/ReversePathList|/BuildScenes/(?:main|login_bonus)|/Scenes/Mypage/|Backgrounds/|/Banners/|/Characters/00001/|/Sounds/(?:Bgm/00002|Voice/00001)")]
    private static partial Regex OnTheWayHome();

    [GeneratedRegex(@"/Sounds/(?:Bgm|(?<story>ScenarioBgm))/(?<id>\d+)\.wav$")]
    private static partial Regex Music();
}
