using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Xml;
using System.Xml.Linq;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Delivery;

/// <summary>The catalogue of everything that can be downloaded, by asset path.</summary>
public sealed class AssetInfo
{
    private readonly Dictionary<string, InfoItem> _byPath = [];
    private readonly Dictionary<InfoItem, InfoItem[]> _dependencies = [];

    /// <param name="items">Where two have the same asset first, the earlier one counts.</param>
    public AssetInfo(IEnumerable<InfoItem> items)
    {
        Items = [.. items];
        foreach (var item in Items)
        {
            if (item.Asset is { } path)
                _byPath.TryAdd(path, item);
        }
    }

    public IReadOnlyList<InfoItem> Items { get; }

    public InfoItem? Find(string path) => _byPath.GetValueOrDefault(path);

    /// <summary>The other files that an item's assets need, each after those that it needs itself.</summary>
    public IReadOnlyList<InfoItem> GetDependentList(InfoItem item) => Collect(item, []);

    /// <summary>Reads the list of bundles, which comes in a bundle itself.</summary>
    public static IEnumerable<InfoItem> ParseBundles(Bundle catalog)
    {
        var asset = catalog.Find("Assets/asset_info_hash.asset") ?? catalog.Find("Assets/asset_info.asset")
            ?? throw new InvalidDataException("The bundle holds no asset catalogue.");
        return JsonSerializer.Deserialize(catalog.Read(asset), BundleListJson.Default.BundleList)!.Items;
    }

    /// <summary>Reads the list of files that are delivered as they are.</summary>
    public static IEnumerable<InfoItem> ParseXmlInfo(string xml)
    {
        using var reader = XmlReader.Create(new StringReader(xml));
        return [.. XDocument.Load(reader).Root!.Elements().Elements().Select(ParseRaw)];
    }

    private static InfoItem ParseRaw(XElement element)
    {
        string Attribute(string name) => (string?)element.Attribute(name) ?? throw new InvalidDataException($"A raw file has no '{name}'.");
        string[]? Texts(string name) => element.Element(name)?.Elements().Select(text => text.Value).ToArray();

        return new()
        {
            Url = Attribute("path"),
            Version = long.Parse(Attribute("ver"), CultureInfo.InvariantCulture),
            Size = float.Parse(Attribute("size"), CultureInfo.InvariantCulture),
            Assets = Texts("assets"),
            Dependencies = Texts("dependencies"),
            IsRaw = true,
        };
    }

    /// <summary>Notes all that an item needs. Links that lead nowhere, or back to an item on the way here, are dropped.</summary>
    private InfoItem[] Collect(InfoItem item, HashSet<InfoItem> onTheWay)
    {
        if (_dependencies.TryGetValue(item, out var known))
            return known;

        onTheWay.Add(item);
        InfoItem[] all = [];
        foreach (var path in item.Dependencies ?? [])
        {
            if (Find(path) is not { } needed)
                Log.Error($"{item.Asset} needs {path}, which the asset catalogue doesn't have.");
            else if (onTheWay.Contains(needed))
                Log.Error($"{item.Asset} and {path} need each other.");
            else
                all = [.. all.Union(Collect(needed, onTheWay)).Append(needed).Distinct()];
        }
        onTheWay.Remove(item);
        return _dependencies[item] = all;
    }

    /// <summary>One downloadable file.</summary>
    public sealed class InfoItem
    {
        /// <summary>Its name on the asset host.</summary>
        public required string Url { get; init; }

        public long Version { get; init; }

        /// <summary>In MiB.</summary>
        public float Size { get; init; }

        /// <summary>What the file holds; only the first one finds it.</summary>
        public string[]? Assets { get; init; }

        /// <summary>First assets of the files that must be open before this one.</summary>
        public string[]? Dependencies { get; init; }

        /// <summary>Whether it is an ordinary file instead of a bundle.</summary>
        public bool IsRaw { get; init; }

        public string? Asset => Assets?.FirstOrDefault();
    }

    internal sealed record BundleList(InfoItem[] Items);
}

/// <summary>Reads the catalogue by code that stands in the program: thousands of files are listed, and the title waits for them.</summary>
[JsonSerializable(typeof(AssetInfo.BundleList))]
internal sealed partial class BundleListJson : JsonSerializerContext;
