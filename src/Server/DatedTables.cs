using System.Collections.Concurrent;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Content;

namespace Clubroom.Server;

/// <summary>The master tables as they stand on one day of the game: the rows for the server, and the files for its players.</summary>
internal sealed class DatedTables : IMasterTables
{
    private readonly ContentPlan _plan;
    private readonly string _folder;
    private readonly ConcurrentDictionary<Type, Array> _rows = [];
    private readonly Task<MasterTableFile[]> _files;

    /// <param name="folder">content/, for the tables that only the server knows.</param>
    public DatedTables(ContentPlan plan, string folder, string appKey)
    {
        (_plan, _folder) = (plan, folder);
        _files = Task.Run(() => plan.Tables.Select(table => MasterTableFile.Pack(table.Key, table.Value, appKey)).ToArray());
        List = new(() => [.. plan.Tables.Keys.Zip(_files.Result, (name, file) => new MasterInfoItem { name = name, md5 = file.Md5, size = file.Content.Length })]);
    }

    public Lazy<MasterInfoItem[]> List { get; }

    public T[] GetTable<T>() where T : class =>
        (T[])_rows.GetOrAdd(typeof(T), type => MasterTable.Read<T>(_plan.Tables.GetValueOrDefault(MasterTable.NameOf(type)) ?? ReadOwn(type)));

    /// <param name="name">As players ask for it.</param>
    public byte[]? FindFile(string name) => Array.Find(_files.Result, file => file.Name == name)?.Content;

    /// <summary>A table that only the server knows, such as what is on offer.</summary>
    private byte[] ReadOwn(Type record) => record == typeof(StoryCast)
        ? StoryCasts.Read(_folder).ToBytes(record)
        : Table.Read(Path.Combine(_folder, "server", record.Name + ".csv")).On(_plan.Day).ToBytes(record);
}
