using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Content;

/// <summary>
/// A master table as people write it: a CSV file named after its record, with a column for every member.
/// A cell may hold a time that moves with the day on which the server runs: "today+14 04:59" counts from it,
/// "12-24 05:00" comes every year and stands for the time nearest to it. What takes turns is dated in a round of eight weeks
/// that begins anew for ever: "round28+14 04:59" lies 14 days after the nearest day 28 of a round. What follows upon itself
/// counts from the last of the days on which it begins: "every14+14 04:59", in step with the rounds.
/// </summary>
public sealed partial class Table
{
    public const int DaysOfRound = 56;

    private readonly string[] _columns;

    private Table(string name, string[] columns, IReadOnlyList<Dictionary<string, string>> rows) =>
        (Name, _columns, Rows) = (name, columns, rows);

    /// <summary>The name of the table's record.</summary>
    public string Name { get; }

    public IReadOnlyList<Dictionary<string, string>> Rows { get; }

    public static Table Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        var lines = Csv.Read(File.ReadAllText(file));
        var columns = lines[0];
        var rows = new List<Dictionary<string, string>>(lines.Count);
        for (var i = 1; i < lines.Count; i++)
        {
            if (lines[i].Length != columns.Length)
                throw new InvalidDataException($"{name}, row {i}: {lines[i].Length} cells for {columns.Length} columns.");
            rows.Add(columns.Zip(lines[i]).ToDictionary(cell => cell.First, cell => cell.Second));
        }
        return new(name, columns, rows);
    }

    /// <summary>A table whose rows nobody writes by hand.</summary>
    public static Table Of(string name, IReadOnlyList<Dictionary<string, string>> rows) =>
        new(name, rows.Count == 0 ? [] : [.. rows[0].Keys], rows);

    /// <summary>The table as it stands on a day of the game; the same one if none of its times move.</summary>
    public Table On(DateOnly day)
    {
        var rows = Rows.Select(row => row.ToDictionary(cell => cell.Key, cell => Dated(cell.Value, day))).ToList();
        return rows.Zip(Rows).All(pair => pair.First.Values.SequenceEqual(pair.Second.Values)) ? this : new(Name, _columns, rows);
    }

    /// <summary>The table as the client reads it.</summary>
    public byte[] ToBytes(Type record)
    {
        var members = MasterTable.MembersOf(record);
        if (_columns.Except(members.Select(member => member.Name)).FirstOrDefault() is { } unknown)
            throw new InvalidDataException($"{Name} has no member '{unknown}'.");
        return MasterTable.Write(
            [.. Rows.Select((row, i) => Array.ConvertAll(members, member => Value(row.GetValueOrDefault(member.Name!), member.ParameterType, i)))]);
    }

    private object? Value(string? cell, Type type, int row)
    {
        if (string.IsNullOrEmpty(cell))
            return type == typeof(string) ? null : Activator.CreateInstance(type);
        try
        {
            return Convert.ChangeType(cell, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new InvalidDataException($"{Name}, row {row + 1}: '{cell}' is no {type.Name}.", error);
        }
    }

    private static string Dated(string cell, DateOnly today)
    {
        if (cell.Split(' ') is not [var date, var time] || !TimeOnly.TryParse(time, CultureInfo.InvariantCulture, out var clock))
            return cell;
        return Day(date, today) is { } day
            ? day.ToDateTime(clock).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)
            : cell;
    }

    private static DateOnly? Day(string date, DateOnly today)
    {
        if (MovingDay().Match(date) is { Success: true } moving)
        {
            var number = moving.Groups["number"] is { Success: true, Value: var digits } ? Number(digits) : 0;
            var from = moving.Groups["from"].Value switch
            {
                "round" => NearestInRound(number, today),
                "every" => today.AddDays(-(today.DayNumber % number)),
                _ => today,
            };
            return from.AddDays(moving.Groups["more"] is { Success: true, Value: var more } ? Number(more) : 0);
        }
        if (!DateOnly.TryParseExact(date, "MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var yearly))
            return null;
        return Enumerable.Range(today.Year - 1, 3)
            .Select(year => yearly.AddYears(year - yearly.Year))
            .MinBy(day => Math.Abs(day.DayNumber - today.DayNumber));

        static int Number(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
    }

    /// <summary>Rounds begin on Mondays.</summary>
    private static DateOnly NearestInRound(int number, DateOnly today)
    {
        var since = (today.DayNumber - number) % DaysOfRound;
        return today.AddDays(since > DaysOfRound / 2 ? DaysOfRound - since : -since);
    }

    [GeneratedRegex(@"^(today|(?<from>round|every)(?<number>\d+))(?<more>[+-]\d+)?$")]
    private static partial Regex MovingDay();
}

/// <summary>Reads comma-separated values; cells in quotes may hold commas, line breaks and doubled quotes.</summary>
internal static class Csv
{
    public static List<string[]> Read(string text)
    {
        var rows = new List<string[]>();
        var row = new List<string>();
        var cell = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var sign = text[i];
            if (sign == '"' && quoted && i + 1 < text.Length && text[i + 1] == '"')
                cell.Append(text[i++]);
            else if (sign == '"')
                quoted = !quoted;
            else if (quoted || sign is not (',' or '\n' or '\r'))
                cell.Append(sign);
            else if (sign != '\r')
                EndCell(endsRow: sign == '\n');
        }
        if (cell.Length > 0 || row.Count > 0)
            EndCell(endsRow: true);
        return rows;

        void EndCell(bool endsRow)
        {
            row.Add(cell.ToString());
            cell.Clear();
            if (!endsRow)
                return;
            if (row is not [""])
                rows.Add([.. row]);
            row.Clear();
        }
    }
}
