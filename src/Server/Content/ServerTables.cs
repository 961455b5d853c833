/*
 * Each table is turned into bytes and read back through MasterTable, then the public properties of
 * each row are tried one by one. Unlike a table that can't be converted, which gives a single
 * message, a readable one reports each failing property with its row, counted from 1.
 */
using System.Globalization;
using System.Reflection;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Content;

/// <summary>Finds typing errors in the tables that only the server reads, before a player comes upon them.</summary>
internal static class ServerTables
{
    /// <summary>
    /// Generic, so it has to be closed over the record type found at run time before it can be
    /// called.
    /// </summary>
    private static readonly MethodInfo ReadRows = typeof(MasterTable).GetMethod(nameof(MasterTable.Read))!;

    public static IEnumerable<string> FindErrors(string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, "*.csv").Order(StringComparer.Ordinal).SelectMany(FindErrorsIn) : [];

    private static IEnumerable<string> FindErrorsIn(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if (Array.Find(typeof(ServerTables).Assembly.GetTypes(), type => type.Name == name) is not { } record)
            return [$"{name} is a table that nobody reads."];
        try
        {
            var bytes = Table.Read(file).On(DateOnly.FromDateTime(DateTime.Today)).ToBytes(record);
            // The cast relies on array covariance, which holds only for reference types: a struct
            // as record would fail here.
            var rows = (object[])ReadRows.MakeGenericMethod(record).Invoke(null, [new ReadOnlyMemory<byte>(bytes)])!;
            // Runs only when enumerated, after the try block has been left; Check therefore
            // catches what getters throw by itself.
            return rows.SelectMany((row, i) => record.GetProperties(BindingFlags.Public | BindingFlags.Instance).Select(member => Check(row, member)).OfType<string>().Select(error => $"{name}, row {i + 1}: {error}"));
        }
        catch (InvalidDataException error)
        {
            return [error.Message];
        }
    }

    /// <summary>Texts that stand for something else have a member that reads them, or name a time.</summary>
    private static string? Check(object row, PropertyInfo member)
    {
        try
        {
            // Only non-empty texts in properties ending in "At" must parse as a time; for others
            // it is enough that the getter doesn't throw.
            return member.GetValue(row) is string { Length: > 0 } text && member.Name.EndsWith("At", StringComparison.Ordinal) && !DateTime.TryParse(text, CultureInfo.InvariantCulture, out _)
                ? $"'{text}' is no time."
                : null;
        }
        catch (TargetInvocationException error)
        {
            return error.InnerException!.Message;
        }
    }
}
