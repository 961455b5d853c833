using System.Collections.Concurrent;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Content;

namespace Clubroom.Server;

/// <summary>The content pack as players get it, under the addresses at which they ask for it.</summary>
internal sealed class DeliveredContent(ContentPack pack, string appKey) : IContentPack, IMasterTables
{
    private const string TableFolder = "data/masterdata/";

    private readonly Task<byte[]> _catalog = Task.Run(pack.AssetInfo);
    private readonly ConcurrentDictionary<Type, Array> _tables = [];
    private readonly Dictionary<string, string> _pages = FindPages(Path.Combine(pack.Folder, "pages"));

    public IMasterTables Tables => this;

    public MasterInfoItem[] MasterList { get; } =
        [.. pack.Tables.Select(table => new MasterInfoItem { name = table.Key, md5 = table.Value.Md5, size = table.Value.Content.Length })];

    public byte[] Catalog => _catalog.Result;

    public string RawInfo => pack.RawInfo;

    public T[] GetTable<T>() where T : class => (T[])_tables.GetOrAdd(typeof(T), type =>
        MasterTable.Read<T>(pack.Tables.TryGetValue(MasterTable.NameOf(type), out var table)
            ? MasterTableFile.Unpack(table.Content, appKey)!
            : ReadOwn(type)));

    /// <summary>Every language has the same tables.</summary>
    public Stream? Open(string path) =>
        path.StartsWith(TableFolder) ? pack.FindTable(Path.GetFileName(path)) is { } table ? new MemoryStream(table) : null
        : (pack.Find(path) ?? _pages.GetValueOrDefault(path)) is { } file ? File.OpenRead(file)
        : null;

    private static Dictionary<string, string> FindPages(string folder) =>
        Directory.EnumerateFiles(folder, "*.html", SearchOption.AllDirectories).ToDictionary(file => AddressOf(Path.GetRelativePath(folder, file)));

    /// <summary>Pages of the asset host are asked for as files, those of the API without an ending.</summary>
    private static string AddressOf(string file)
    {
        var path = file.Replace('\\', '/');
        return path.StartsWith("html/") ? path : Path.ChangeExtension(path, null);
    }

    /// <summary>A table that only the server knows, such as what is on offer.</summary>
    private byte[] ReadOwn(Type record) =>
        Table.Read(Path.Combine(pack.Folder, "server", record.Name + ".csv"), pack.Day).ToBytes(record);
}
