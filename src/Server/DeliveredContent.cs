using System.Collections.Concurrent;
using System.Security.Cryptography;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Content;

namespace Clubroom.Server;

/// <summary>
/// The content pack as players get it, under the addresses at which they ask for it. It opens in the background: whoever
/// asks first waits for it.
/// </summary>
public sealed class DeliveredContent : IContentPack
{
    private const string TableFolder = "data/masterdata/";

    /// <summary>The tables of so many days are kept: players may still fetch those of yesterday.</summary>
    private const int KeptDays = 4;

    private readonly ContentSettings _settings;
    private Task<Opened> _opening;
    private readonly ConcurrentDictionary<DateOnly, Lazy<DatedTables>> _days = [];
    private readonly Dictionary<string, string> _pages;

    /// <param name="day">The game's day, whose tables will be wanted first.</param>
    public DeliveredContent(ContentSettings settings, DateOnly day)
    {
        _settings = settings;
        _opening = Task.Run(() => Open(settings, day));
        Task.Run(() => On(day));
        _pages = FindPages(Path.Combine(settings.Folder, "pages"));
    }

    public IMasterTables TablesOn(DateOnly day) => On(day);

    public MasterInfoItem[] MasterListOn(DateOnly day) => On(day).List.Value;

    public byte[] Catalog => Plan.Catalog;

    public string RawInfo => Plan.RawInfo;

    /// <summary>The file with the bundle of what the program itself needs before it has reached any server.</summary>
    public string BuiltIn => FindWhole(ContentPack.BuiltIns) ?? Pack.BuiltIn();

    /// <summary>The file with the first story, which is played before anything is downloaded; made at the latest when it is asked for.</summary>
    public string? FirstStory => Plan.Versions.ContainsKey(ContentPack.FirstStory) ? FindWhole(ContentPack.FirstStory) ?? Pack.PackFirstStory() : null;

    private ContentPlan Plan => _opening.GetAwaiter().GetResult().Plan;

    private ContentPack Pack => _opening.GetAwaiter().GetResult().Pack.Value;

    /// <summary>Packs what nobody has asked for yet while the game runs, on a thread that gives way to it.</summary>
    public void PackInBackground() => new Thread(PackAhead) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();

    internal void PackAhead()
    {
        try
        {
            if (Plan.Versions.All(file => PackedFile.Find(_settings, file.Key, file.Value) is not null))
                return;
            Pack.PackAhead();
            // What it took to pack is needed no more, and is a lot.
            _opening = Task.FromResult(new Opened(Plan, new(() => new(_settings))));
            GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        }
        catch (Exception error)
        {
            // An exception here would end the game, be it for a full disk. Each file is packed anyway when somebody asks for it.
            Log.Warning($"Packing ahead came to an end: {error.Message}");
        }
    }

    /// <summary>Every language has the same tables.</summary>
    public Stream? Open(string path)
    {
        if (path.StartsWith(TableFolder))
            return _days.Values.Select(day => day.Value.FindFile(Path.GetFileName(path))).FirstOrDefault(table => table is not null) is { } table ? new MemoryStream(table) : null;
        var file = Plan.NameOf(path) is { } name ? FindWhole(name) ?? Pack.Find(path) : _pages.GetValueOrDefault(path);
        return file is null ? null : File.OpenRead(file);
    }

    public string VersionOfPage(string path) =>
        _pages.TryGetValue(path, out var file) ? Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)))[..16] : "";

    private DatedTables On(DateOnly day)
    {
        if (!_days.ContainsKey(day) && _days.Count >= KeptDays)
            _days.TryRemove(_days.Keys.MaxBy(other => Math.Abs(other.DayNumber - day.DayNumber)), out _);
        return _days.GetOrAdd(day, _ => new(() => new(Plan.On(day, _settings.Folder), _settings.Folder, _settings.AppKey))).Value;
    }

    private static Opened Open(ContentSettings settings, DateOnly day)
    {
        if (ContentPlan.Find(settings, day) is { } kept)
            return new(kept, new(() => new(settings)));
        var pack = new ContentPack(settings);
        // Makes what the program can't do without, or says what is wrong with it.
        pack.BuiltIn();
        var plan = ContentPlan.Make(pack, day);
        plan.Keep(settings);
        return new(plan, new(pack));
    }

    /// <summary>A damaged file goes, or is passed over if it came with the program: it is packed anew.</summary>
    private string? FindWhole(string name)
    {
        var file = PackedFile.Find(_settings, name, Plan.Versions[name]);
        if (file is null || Bundle.IsWhole(file))
            return file;
        Log.Warning($"{file} is damaged.");
        if (Path.GetDirectoryName(file) != _settings.Shipped)
            File.Delete(file);
        return null;
    }

    private static Dictionary<string, string> FindPages(string folder) =>
        Directory.EnumerateFiles(folder, "*.html", SearchOption.AllDirectories).ToDictionary(file => AddressOf(Path.GetRelativePath(folder, file)));

    /// <summary>Pages of the asset host are asked for as files, those of the API without an ending.</summary>
    private static string AddressOf(string file)
    {
        var path = file.Replace('\\', '/');
        return path.StartsWith("html/") ? path : Path.ChangeExtension(path, null);
    }

    /// <param name="Pack">Opened whole only when somebody wants what is not packed yet.</param>
    private sealed record Opened(ContentPlan Plan, Lazy<ContentPack> Pack);
}
