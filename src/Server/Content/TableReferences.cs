using System.Globalization;
using System.Text.RegularExpressions;
using MasterModel;

namespace Clubroom.Server.Content;

/// <summary>
/// Finds rows that name a row which another table doesn't have, and those that nobody can name, for an earlier one has their
/// id. What a column names follows from its own name: "mstEventPlaceId" and "placeId" a row of the places, "itemType" with
/// "itemId" an item of that type. 0 is none.
/// </summary>
internal sealed partial class TableReferences(IReadOnlyDictionary<string, Table> tables)
{
    /// <summary>The pairs of columns that name an item.</summary>
    public static readonly (string Type, string Id)[] Items =
        [("itemType", "itemId"), ("itemType", "mstItemId"), ("costItemType", "costItemId"), ("useAssetType", "useAssetId")];

    /// <summary>Their numbers count pictures and sounds of a student, not rows.</summary>
    private static readonly string[] NoRows = ["MstCostumes", "MstVoices"];

    private readonly Dictionary<string, HashSet<string>> _ids = [];

    public IEnumerable<string> FindBroken() => tables.Values.Where(table => table.Rows.Count > 0).SelectMany(FindBroken).Distinct();

    private IEnumerable<string> FindBroken(Table table)
    {
        var columns = table.Rows[0].Keys;
        if (columns.First() == "id")
        {
            foreach (var id in table.Rows.CountBy(row => row["id"]).Where(id => id.Value > 1))
                yield return $"{table.Name} has {id.Value} rows with the id {id.Key}.";
        }
        var items = Items.Where(item => columns.Contains(item.Type) && columns.Contains(item.Id)).ToArray();
        foreach (var row in table.Rows)
        {
            foreach (var (typeColumn, idColumn) in items)
            {
                var type = (ItemType)int.Parse(row[typeColumn], CultureInfo.InvariantCulture);
                if (Util.Item.FindRecord(type) is { } record && !Has(record.Name, row[idColumn]))
                    yield return $"{table.Name} names {type} {row[idColumn]}, which {record.Name} doesn't have.";
            }
        }
        foreach (var column in columns.Except(items.Select(item => item.Id)))
        {
            var named = FindTables(table.Name, column);
            if (named.Length == 0)
                continue;
            foreach (var id in table.Rows.Select(row => row[column]).Distinct().Where(id => !named.Any(name => Has(name, id))))
                yield return $"{table.Name} names {column} {id}, which {string.Join(" and ", named)} {(named.Length > 1 ? "don't" : "doesn't")} have.";
        }
    }

    /// <summary>The tables that a column may name: the longest end of its name that is one, and its twin for events.</summary>
    private string[] FindTables(string table, string column)
    {
        if (Reference().Match(column) is not { Success: true } match)
            return [];
        var name = char.ToUpperInvariant(match.Value[0]) + match.Value[1..];
        for (var start = 0; start < name.Length; start++)
        {
            if (char.IsUpper(name[start]) && Plural(name[start..]) is { } found && !NoRows.Contains(found))
                return table.Contains("Event") && Plural("Event" + name[start..]) is { } twin ? [found, twin] : [found];
        }
        return [];
    }

    private string? Plural(string name) =>
        new[] { $"Mst{name}s", $"Mst{name}es", $"Mst{name}" }.FirstOrDefault(table => tables.TryGetValue(table, out var found) && found.Rows is [var row, ..] && row.ContainsKey("id"));

    private bool Has(string table, string id)
    {
        if (id is "" or "0")
            return true;
        if (!_ids.TryGetValue(table, out var ids))
            _ids[table] = ids = tables.TryGetValue(table, out var found) ? [.. found.Rows.Select(row => row["id"])] : [];
        return ids.Contains(id);
    }

    [GeneratedRegex(@"(?<=^mst)\w+(?=Id\d*$)|^(?!mst)\w+(?=Id\d*$)")]
    private static partial Regex Reference();
}
