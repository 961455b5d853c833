using System.Buffers;
using System.Reflection;
using MessagePack;

namespace Clubroom.Protocol.Masters;

/// <summary>
/// Reads and writes master tables: a table is a MessagePack array of its rows, a row an array of its record's
/// constructor arguments. The records themselves need no attributes and no code for it.
/// </summary>
public static class MasterTable
{
    /// <summary>The record type of every table, by table name.</summary>
    public static IReadOnlyDictionary<string, Type> Records { get; } = typeof(MasterTable).Assembly.GetExportedTypes()
        .Where(type => type is { Namespace: "MasterModel", IsClass: true, IsAbstract: false })
        .ToDictionary(NameOf);

    public static string NameOf(Type record) => char.ToLowerInvariant(record.Name[0]) + record.Name[1..];

    /// <summary>The keyed members of a record in their stored order, each an int, string, byte, bool or ulong.</summary>
    public static ParameterInfo[] MembersOf(Type record) => record.GetConstructors().Single().GetParameters();

    /// <summary>Members that a row lacks are 0 or null, members that the record does not know are skipped.</summary>
    /// <exception cref="MessagePackSerializationException">
    /// The table is cut short, or a value is of the wrong kind or out of its member's range.
    /// </exception>
    public static T[] Read<T>(ReadOnlyMemory<byte> table) where T : class
    {
        try
        {
            return ReadRows<T>(new MessagePackReader(table));
        }
        catch (Exception e) when (e is EndOfStreamException or OverflowException)
        {
            throw new MessagePackSerializationException($"The table of {typeof(T).FullName} can't be read.", e);
        }
    }

    private static T[] ReadRows<T>(MessagePackReader reader) where T : class
    {
        if (reader.TryReadNil())
            return [];

        var count = reader.ReadArrayHeader();
        var rows = new List<T>(count);
        for (var i = 0; i < count; i++)
        {
            if (!reader.TryReadNil())
                rows.Add(MasterRow<T>.Read(ref reader));
        }
        return [.. rows];
    }

    public static byte[] Write<T>(IEnumerable<T?> records) where T : class
    {
        var members = MembersOf(typeof(T)).Select(member => typeof(T).GetProperty(member.Name!)!).ToArray();
        return Write([.. records.Select(record => record is null ? null : members.Select(m => m.GetValue(record)).ToArray())]);
    }

    /// <param name="rows">The values of each row in the order of <see cref="MembersOf"/>.</param>
    public static byte[] Write(IReadOnlyCollection<object?[]?> rows)
    {
        var bytes = new ArrayBufferWriter<byte>();
        var writer = new MessagePackWriter(bytes);
        writer.WriteArrayHeader(rows.Count);
        foreach (var row in rows)
            WriteRow(ref writer, row);
        writer.Flush();
        return bytes.WrittenSpan.ToArray();
    }

    private static void WriteRow(ref MessagePackWriter writer, object?[]? row)
    {
        if (row is null)
        {
            writer.WriteNil();
            return;
        }

        writer.WriteArrayHeader(row.Length);
        foreach (var value in row)
        {
            switch (value)
            {
                case null: writer.WriteNil(); break;
                case int number: writer.Write(number); break;
                case string text: writer.Write(text); break;
                case byte small: writer.Write(small); break;
                case bool flag: writer.Write(flag); break;
                case ulong large: writer.Write(large); break;
                default: throw new ArgumentException($"A master table can't hold {value.GetType()}.");
            }
        }
    }
}
