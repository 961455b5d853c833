using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Content;

/// <summary>
/// What opening the content pack came to. It is kept beside the packed files, so that a start on content which nobody
/// touched needn't read it all again.
/// </summary>
/// <param name="Day">The game's day on which the tables stand.</param>
/// <param name="MovingTables">Those with times that move with the day.</param>
/// <param name="Versions">The version of every packed file, by its name.</param>
internal sealed record ContentPlan(
    DateOnly Day, Dictionary<string, byte[]> Tables, string[] MovingTables, byte[] Catalog, string RawInfo, Dictionary<string, long> Versions)
{
    /// <summary>The plan of an earlier start, brought up to the day; none if a file of content/ or the program has changed since.</summary>
    public static ContentPlan? Find(ContentSettings settings, DateOnly day)
    {
        var plan = Read(FileOf(settings));
        if (plan?.Day == day)
            return plan;
        plan = (plan ?? FindShipped(settings))?.On(day, settings.Folder);
        plan?.Keep(settings);
        return plan;
    }

    public static ContentPlan Make(ContentPack pack, DateOnly day)
    {
        var tables = pack.Tables.Values.AsParallel().Select(table => (Written: table, Now: table.On(day))).ToDictionary(table => table.Written.Name);
        var moving = new List<string>();
        var packed = new Dictionary<string, byte[]>();
        foreach (var (name, record) in MasterTable.Records)
        {
            var (written, now) = tables.GetValueOrDefault(record.Name);
            packed[name] = now?.ToBytes(record) ?? MasterTable.Write([]);
            if (now != written)
                moving.Add(name);
        }
        return new(day, packed, [.. moving], pack.AssetInfo(), pack.RawInfo, pack.Versions());
    }

    /// <summary>The file that clients get at an address.</summary>
    public string? NameOf(string address)
    {
        var end = address.LastIndexOf('.');
        if (!address.StartsWith(PackedFile.Folder) || end < 0)
            return null;
        var name = "Assets/" + address[PackedFile.Folder.Length..end];
        return Versions.TryGetValue(name, out var version) && PackedFile.AddressOf(name, version) == address ? name : null;
    }

    public void Keep(ContentSettings settings) => Write(FileOf(settings));

    /// <summary>Puts the plan beside the packed files of a program that is being published.</summary>
    public void Ship(ContentSettings settings) => Write(ShippedFileOf(settings));

    private void Write(string file) => PackedFile.Write(file, SealedFile.Seal(ToBytes()));

    private static ContentPlan? FindShipped(ContentSettings settings) => Directory.Exists(settings.Shipped) ? Read(ShippedFileOf(settings)) : null;

    /// <summary>The same content with its tables as they stand on another day.</summary>
    public ContentPlan On(DateOnly day, string folder)
    {
        if (day == Day)
            return this;
        var tables = new Dictionary<string, byte[]>(Tables);
        foreach (var (name, record) in MovingTables.Select(name => (name, MasterTable.Records[name])))
            tables[name] = Table.Read(Path.Combine(folder, "tables", record.Name + ".csv")).On(day).ToBytes(record);
        return this with { Day = day, Tables = tables };
    }

    private static ContentPlan? Read(string file)
    {
        try
        {
            return SealedFile.Open(File.ReadAllBytes(file)) is { } content ? FromBytes(content) : null;
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>The game waits for this at every start: written plainly, it is read without compiling anything.</summary>
    private byte[] ToBytes()
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(Day.DayNumber);
        writer.Write(Tables.Count);
        foreach (var (name, table) in Tables)
        {
            writer.Write(name);
            Write(table);
        }
        writer.Write(MovingTables.Length);
        Array.ForEach(MovingTables, writer.Write);
        Write(Catalog);
        writer.Write(RawInfo);
        writer.Write(Versions.Count);
        foreach (var (name, version) in Versions)
        {
            writer.Write(name);
            writer.Write(version);
        }
        return bytes.ToArray();

        void Write(byte[] part)
        {
            writer.Write(part.Length);
            writer.Write(part);
        }
    }

    private static ContentPlan FromBytes(byte[] content)
    {
        using var reader = new BinaryReader(new MemoryStream(content));
        return new(DateOnly.FromDayNumber(reader.ReadInt32()), ReadAll(Part), ReadList(), Part(), reader.ReadString(), ReadAll(reader.ReadInt64));

        byte[] Part() => reader.ReadBytes(reader.ReadInt32());

        string[] ReadList()
        {
            var list = new string[reader.ReadInt32()];
            for (var i = 0; i < list.Length; i++)
                list[i] = reader.ReadString();
            return list;
        }

        Dictionary<string, T> ReadAll<T>(Func<T> read)
        {
            var count = reader.ReadInt32();
            var all = new Dictionary<string, T>(count);
            for (var i = 0; i < count; i++)
                all.Add(reader.ReadString(), read());
            return all;
        }
    }

    /// <summary>Another one as soon as a file of content/ comes, goes or is written, or the program is built anew.</summary>
    private static string FileOf(ContentSettings settings) =>
        FileIn(settings.Cache, FilesOf(settings).Select(file => $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}"));

    /// <summary>The same for every copy of content/, wherever it lies and whenever it was written. All of it has to be read for that.</summary>
    private static string ShippedFileOf(ContentSettings settings) =>
        FileIn(settings.Shipped, FilesOf(settings).AsParallel().Select(file =>
            $"{Path.GetRelativePath(settings.Folder, file.FullName).Replace('\\', '/')} {Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file.FullName)))}"));

    private static IEnumerable<FileInfo> FilesOf(ContentSettings settings) => new DirectoryInfo(settings.Folder).EnumerateFiles("*", SearchOption.AllDirectories);

    /// <param name="marks">Of each file of content/, what tells it from an earlier one.</param>
    private static string FileIn(string folder, IEnumerable<string> marks)
    {
        var program = new[] { typeof(ContentPlan), typeof(MasterTable), typeof(Bundle) }.Select(part => part.Module.ModuleVersionId.ToString());
        var all = string.Join('\n', program.Concat(marks.Order(StringComparer.Ordinal)));
        return Path.Combine(folder, $"plan.{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(all)))}");
    }
}
