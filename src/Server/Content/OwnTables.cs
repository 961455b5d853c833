/*
 * Each CSV file is matched by its bare name to a type of this assembly, and its rows are built
 * into objects through reflection so that a bad cell fails here. A file yields at most one
 * message, the first fault met, and null stands for a sound file. The list of files is taken at
 * the call, but each is read only as the result is enumerated.
 */
using System.Globalization;
using System.Reflection;

namespace Clubroom.Server.Content;

/// <summary>Finds typing errors in the tables that only the server reads, before a screen stumbles over them.</summary>
internal static class OwnTables
{
    /// <summary>
    /// Fixed, so that the outcome doesn't depend on the day of the check.
    /// </summary>
    private static readonly DateOnly AnyDay = new(2030, 4, 1);

    public static IEnumerable<string> FindFaults(string folder) => Directory.Exists(folder)
        ? Directory.GetFiles(folder, "*.csv").Order(StringComparer.Ordinal).Select(FindFault).OfType<string>()
        : [];

    private static string? FindFault(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if (typeof(OwnTables).Assembly.GetTypes().FirstOrDefault(type => type.Name == name) is not { } record)
            return $"{name} is read by nothing.";
        try
        {
            var table = Table.Read(file).On(AnyDay);
            foreach (var values in table.ValuesFor(record))
                ReadWhole(record, values);
            // Reached only when all rows could be built. The default pair has a null key, which
            // tells "nothing found" from a bad cell.
            return table.Rows.SelectMany(row => row).FirstOrDefault(IsNoTime) is { Key: not null } cell ? $"{name}: '{cell.Value}' is no time." : null;
        }
        catch (InvalidDataException error)
        {
            return error.Message;
        }
        catch (TargetInvocationException error)
        {
            // Reflection wraps what a constructor or getter throws; the cause inside holds the
            // useful message.
            return $"{name}: {error.InnerException!.Message}";
        }
    }

    /// <summary>Asks a row for everything that it makes of its cells, such as the deed behind a word.</summary>
    private static void ReadWhole(Type record, object?[] values)
    {
        // The type must have exactly one public constructor, taking the values in this order.
        var row = record.GetConstructors().Single().Invoke(values);
        foreach (var property in record.GetProperties(BindingFlags.Public | BindingFlags.Instance))
            property.GetValue(row);
    }

    /// <summary>
    /// An empty cell passes as no limit set, while "2030-02-30" is reported.
    /// </summary>
    private static bool IsNoTime(KeyValuePair<string, string> cell) =>
        cell.Key is "startAt" or "endAt" && cell.Value != "" && !DateTime.TryParse(cell.Value, CultureInfo.InvariantCulture, out _);
}
