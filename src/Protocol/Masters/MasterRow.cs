using System.Reflection;
using MessagePack;

namespace Clubroom.Protocol.Masters;

/// <summary>
/// Reads one stored row into its record. Calling the constructor through reflection is quick enough for 100,000 rows;
/// compiling a reader for each record would cost more than it saves, as most tables are small.
/// </summary>
internal static class MasterRow<T> where T : class
{
    private static readonly ConstructorInvoker Constructor = ConstructorInvoker.Create(typeof(T).GetConstructors().Single());
    private static readonly TypeCode[] Kinds = [.. MasterTable.MembersOf(typeof(T)).Select(m => Type.GetTypeCode(m.ParameterType))];

    public static T Read(ref MessagePackReader reader)
    {
        var members = new object?[Kinds.Length];
        var count = reader.ReadArrayHeader();
        for (var i = 0; i < count; i++)
        {
            if (i < members.Length)
                members[i] = ReadMember(ref reader, Kinds[i]);
            else
                reader.Skip();
        }
        return (T)Constructor.Invoke(members.AsSpan());
    }

    private static object? ReadMember(ref MessagePackReader reader, TypeCode kind) => kind switch
    {
        TypeCode.Int32 => reader.ReadInt32(),
        TypeCode.String => reader.ReadString(),
        TypeCode.Byte => reader.ReadByte(),
        TypeCode.Boolean => reader.ReadBoolean(),
        TypeCode.UInt64 => reader.ReadUInt64(),
        _ => throw new NotSupportedException($"{typeof(T)} has a member of kind {kind}."),
    };
}
