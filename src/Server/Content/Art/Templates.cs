using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Xml.Linq;

namespace Clubroom.Server.Content.Art;

/// <summary>
/// Fills the SVG templates that every picture is drawn from. Inside double braces stand
///   name              a value, for example hairColor
///   name|shade        a colour changed: shade, deep, light, pale or line
///   name:text         a value, or the text when there is none
///   name-12, name*2   a number changed by a number (-, +, *)
///   >file#group a=b   the content of a group of another template, with some values replaced
///   *run 0.2 a=b      a small figure in the pose of an animation at a time
/// Replacing "student" brings in that student's row of students.json, replacing "face" that of faces.json, and so on
/// for every JSON file beside the templates.
/// </summary>
public sealed class Templates
{
    private readonly string _folder;
    private readonly string _hash;
    private readonly ConcurrentDictionary<string, XElement> _files = [];
    private readonly ConcurrentDictionary<string, Text> _contents = [];

    public Templates(string folder)
    {
        _folder = folder;
        Rows = Directory.GetFiles(folder, "*.json").ToDictionary(file => Path.GetFileNameWithoutExtension(file).TrimEnd('s'), ReadRows);
        Rig = Rig.Read(Path.Combine(folder, "small/rig.json"));
        _hash = Hash(folder);
    }

    /// <summary>The rows of every JSON file, by what one of them is called: "student" for students.json.</summary>
    public IReadOnlyDictionary<string, Dictionary<string, Dictionary<string, string>>> Rows { get; }

    public Rig Rig { get; }

    /// <summary>A text that differs whenever filling the markup may give something else.</summary>
    public string KeyOf(string markup, IEnumerable<KeyValuePair<string, string>> values) => $"{_hash} {markup} {string.Join(' ', values)}";

    /// <summary>The markup with everything filled; the same text for the same values.</summary>
    public string Fill(string markup, IEnumerable<KeyValuePair<string, string>> values)
    {
        var filling = new Filling(this);
        var scope = values.Aggregate((Scope?)null, (scope, value) => filling.Set(scope, value.Key, value.Value));
        filling.Write(Text.Parse(markup), scope);
        return filling.ToString();
    }

    /// <summary>The names of a template's groups.</summary>
    public IEnumerable<string> Groups(string file) =>
        Load(file).Elements().Select(element => (string?)element.Attribute("id")).OfType<string>();

    /// <summary>What stands in a template or in one group of it; nothing when it has no such group.</summary>
    private Text Content(string address) => _contents.GetOrAdd(address, _ =>
    {
        var root = Load(address.Split('#')[0]);
        var element = address.Split('#') is [_, var id]
            ? root.Descendants().FirstOrDefault(e => (string?)e.Attribute("id") == id)
            : root;
        var markup = element is null ? "" : string.Concat(element.Nodes().Select(n => n.ToString(SaveOptions.DisableFormatting)));
        return Text.Parse(markup.Replace(" xmlns=\"http://www.w3.org/2000/svg\"", "").Replace("{{&gt;", "{{>"));
    });

    private XElement Load(string file) => _files.GetOrAdd(file, _ => XDocument.Load(Path.Combine(_folder, file)).Root!);

    private static string Hash(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    private static Dictionary<string, Dictionary<string, string>> ReadRows(string file) =>
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(File.ReadAllText(file))!;

    /// <summary>Text cut into what stands as it is and what has to be filled; an expression is text again.</summary>
    private sealed record Text(IReadOnlyList<(string? Plain, Text? Expression)> Parts)
    {
        private IReadOnlyList<Text>? _words;

        /// <summary>The text cut at its spaces.</summary>
        public IReadOnlyList<Text> Words => _words ??= Split();

        public char First => Parts is [({ Length: > 0 } plain, _), ..] ? plain[0] : '\0';

        public static Text Parse(string text)
        {
            var parts = new List<(string?, Text?)>();
            var at = 0;
            for (var open = text.IndexOf("{{"); open >= 0; open = text.IndexOf("{{", at))
            {
                var close = Close(text, open);
                parts.Add((text[at..open], null));
                parts.Add((null, Parse(text[(open + 2)..close])));
                at = close + 2;
            }
            parts.Add((text[at..], null));
            return new(parts);
        }

        private static int Close(string text, int open)
        {
            var depth = 0;
            for (var i = open; i < text.Length - 1; i++)
            {
                if (text.AsSpan(i, 2) is "{{")
                    (depth, i) = (depth + 1, i + 1);
                else if (text.AsSpan(i, 2) is "}}" && --depth == 0)
                    return i;
                else if (text.AsSpan(i, 2) is "}}")
                    i++;
            }
            throw new InvalidDataException($"Braces stay open: {text.AsSpan(open, Math.Min(60, text.Length - open))}");
        }

        private List<Text> Split()
        {
            var words = new List<List<(string?, Text?)>> { new() };
            foreach (var (plain, expression) in Parts)
            {
                if (plain is null)
                {
                    words[^1].Add((null, expression));
                    continue;
                }
                var pieces = plain.Split(' ');
                words[^1].Add((pieces[0], null));
                words.AddRange(pieces.Skip(1).Select(piece => new List<(string?, Text?)> { (piece, null) }));
            }
            return [.. words.Select(word => new Text(word)).Where(word => word.Parts.Any(part => part.Plain != ""))];
        }
    }

    /// <summary>The values in force, the latest first.</summary>
    private sealed record Scope(string Name, string Value, Dictionary<string, string>? Row, Scope? Next)
    {
        public static string? Find(Scope? scope, string name)
        {
            for (; scope is not null; scope = scope.Next)
            {
                if (scope.Row?.GetValueOrDefault(name) is { } cell)
                    return cell;
                if (scope.Name == name)
                    return scope.Value;
            }
            return null;
        }
    }

    private sealed class Filling(Templates templates)
    {
        private readonly StringBuilder _output = new();
        private int _copies;

        public Scope Set(Scope? scope, string name, string value)
        {
            if (!templates.Rows.TryGetValue(name, out var rows))
                return new(name, value, null, scope);
            if (!rows.TryGetValue(value, out var row))
                throw new InvalidDataException($"There is no {name} '{value}'.");
            // A row may bring in further ones: a card its face.
            foreach (var (column, cell) in row)
            {
                if (templates.Rows.ContainsKey(column))
                    scope = Set(scope, column, cell);
            }
            // Gradients and clips are named per copy, so that several students fit into one picture.
            return new("copy", $"{++_copies}", row, new(name, value, null, scope));
        }

        public void Write(Text text, Scope? scope)
        {
            foreach (var (plain, expression) in text.Parts)
            {
                if (plain is not null)
                    _output.Append(plain);
                else if (expression!.First is '>' or '*')
                    Include(expression, scope);
                else
                    _output.Append(Value(ToText(expression, scope), scope));
            }
        }

        public override string ToString() => _output.ToString();

        private void Include(Text expression, Scope? scope)
        {
            var address = ToText(expression.Words[0], scope)[1..];
            var inner = scope;
            foreach (var word in expression.Words.Skip(1))
            {
                if (ToText(word, scope).Split('=', 2) is [var name, var value])
                    inner = Set(inner, name, value);
            }
            if (expression.First == '>')
                Write(templates.Content(address), inner);
            else
                Write(Text.Parse(templates.Rig.Pose(address, Number(ToText(expression.Words[1], scope)), Scope.Find(inner, "instrument")!)), inner);
        }

        private string ToText(Text text, Scope? scope)
        {
            if (text.Parts is [({ } plain, _)])
                return plain;
            var start = _output.Length;
            Write(text, scope);
            var written = _output.ToString(start, _output.Length - start);
            _output.Length = start;
            return written;
        }

        private static string Value(string expression, Scope? scope)
        {
            if (Scope.Find(scope, expression) is { } simple)
                return simple;

            var sign = expression.IndexOfAny(['-', '+', '*'], 1);
            if (sign > 0 && float.TryParse(expression.AsSpan(sign + 1), CultureInfo.InvariantCulture, out var b))
            {
                var a = Number(Value(expression[..sign], scope));
                var result = expression[sign] switch { '-' => a - b, '+' => a + b, _ => a * b };
                return result.ToString("0.##", CultureInfo.InvariantCulture);
            }

            var parts = expression.Split('|');
            var (name, fallback) = parts[0].Split(':', 2) is [var left, var right] ? (left, right) : (parts[0], null);
            var value = Scope.Find(scope, name) ?? fallback ?? throw new InvalidDataException($"No value for '{name}'.");
            return parts.Skip(1).Aggregate(value, Tint.Apply);
        }

        private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }
}
