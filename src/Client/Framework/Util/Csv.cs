/*
 * Turns comma-separated text into objects in two ways. Csv.Parse fills typed records: it finds the
 * header by the column names in ModelAttribute, maps column positions to fields once, and reads
 * every later line through that map. CsvManager reads a file into one dictionary for each line,
 * keyed by the cells of the first line, and returns an error code for a file that can't be read or
 * is empty. Neither keeps anything between calls.
 */
using System.Globalization;
using System.Reflection;

namespace Util;

/// <summary>Reads simple tables, without quotes or escapes, into records whose fields name their columns.</summary>
public static class Csv
{
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ModelAttribute(string columnName) : Attribute
    {
        public string ColumnName => columnName;
    }

    public abstract class ModelBase;

    /// <summary>What stands above the line with the columns' names is skipped.</summary>
    public static T[] Parse<T>(string text) where T : ModelBase, new()
    {
        // Empty lines vanish here, so the header's index counts only lines with content.
        var lines = text.Split(["\r\n", "\n", "\r"], StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(',')).ToArray();
        // Only public fields are found, and two fields with the same column name make ToDictionary
        // throw.
        var fields = typeof(T).GetFields().Where(f => f.IsDefined(typeof(ModelAttribute)))
            .ToDictionary(f => f.GetCustomAttribute<ModelAttribute>()!.ColumnName);
        // One known name in a cell is enough to make a line the header, so no line above it may
        // hold a cell that equals a column's name.
        var header = Array.FindIndex(lines, line => line.Any(fields.ContainsKey));
        if (header < 0)
            return [];

        // Unknown columns are passed over: "id,memo,name" with fields for id and name gives the
        // positions 0 and 2.
        var columns = lines[header].Index().Where(cell => fields.ContainsKey(cell.Item)).Select(cell => (cell.Index, fields[cell.Item])).ToArray();
        return [.. lines.Skip(header + 1).Select(line => Read<T>(line, columns))];
    }

    private static T Read<T>(string[] line, (int Column, FieldInfo Field)[] columns) where T : new()
    {
        var record = new T();
        foreach (var (column, field) in columns)
        {
            // Each line must reach the last mapped column, or the index throws.
            if (Convert(line[column], field.FieldType) is { } value)
                field.SetValue(record, value);
        }
        return record;
    }

    /// <summary>Nothing for a cell that can't be read: its field keeps the default.</summary>
    private static object? Convert(string cell, Type type) =>
        type == typeof(string) ? cell
        : type == typeof(int) && int.TryParse(cell, CultureInfo.InvariantCulture, out var number) ? number
        : type == typeof(float) && float.TryParse(cell, CultureInfo.InvariantCulture, out var real) ? real
        : type == typeof(bool) && bool.TryParse(cell, out var flag) ? flag
        : null;
}

/// <summary>Reads files of two columns, of which the second may hold commas.</summary>
public static class CsvManager
{
    public enum CsvError { None, LoadError, TextEmpty }

    public static (CsvError Error, List<Dictionary<string, string>>? Lines) LoadCsvData(string path)
    {
        string text;
        try
        {
            text = File.ReadAllText(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return (CsvError.LoadError, null);
        }

        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0)
            return (CsvError.TextEmpty, null);
        // Lines were split at \n alone, so the \r of Windows line ends would otherwise stick to
        // the last key.
        var keys = lines[0].Replace("\r", "").Replace(@"\n", "").Split(',');
        return (CsvError.None, [.. lines.Skip(1).Select(line => Read(line.Replace("\"", ""), keys))]);
    }

    private static Dictionary<string, string> Read(string line, string[] keys)
    {
        // The limit of 2 keeps later commas: "a,b,c" gives "a" and "b,c".
        var values = line.Split(',', 2);
        // A key without a value gets an empty text; a key that occurs twice makes ToDictionary
        // throw.
        return keys.Index().ToDictionary(key => key.Item, key => key.Index < values.Length ? values[key.Index] : "");
    }
}
