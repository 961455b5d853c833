using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Clubroom.Server.Content.Art;
using Clubroom.Server.Content.Sound;

namespace Clubroom.Server.Content;

/// <summary>
/// Reads content/assets.xml, which says what the assets are made from that nobody writes by hand. Elements:
///   picture path art size [box border scale] ...   a group of a template; every other attribute is a value for it
///   atlas path art parts ...                       a small figure: these groups of a template, around their joints;
///                                                  "head=nape" takes another group for a part
///   skeleton path moves [holds lean]               how small figures move: "name=movement" of art/small/rig.json
///   sound path score [players bars layer desk]     a score in content/scores, or a part "name.txt#part" of one; of it
///                                                  all, or what some players play, or some bars and an end; or a layer
///                                                  that goes with others: some players (the first, the second …)
///   cry path mood                                  a line of cries.txt in the voice of the student around
///   layout path                                    the layout inside, once for every turn of the loops around it
///   movie path                                     what is written inside, as in a movie's file
///   timeline path                                  what is written inside, as in a timeline's file; its own {n} stays
///   in path                                        the folder of what is inside
///   bundle path                                    the assets inside travel together
///   each name="..."                                repeats what is inside, for
///     "1..5" or "a b c"         every number or word
///     "kit/icons.svg"           every group of a template
///     "students.json"           every row of a file in content/art
///     "MstCards"                every row of a master table
///     "Scenarios/koharu"        every "koharu_cheer" that she utters in a main story, as "cheer"; {script} says in which
///     "Stands/4"                every costume or pose in which student 4 enters the stage of a story
///   when name="a b"                                keeps what is inside, also words, if the value is one of these
/// In all attributes, braces take a value of the loops around: {id}; {id:00} with two digits; {rarity:n r sr ssr} the
/// word at that place; {folder} the folder of the "in" around, without "Prefabs". In a path, numbers have five digits.
/// </summary>
internal sealed partial class AssetList(Templates templates, string folder, IReadOnlyDictionary<string, Table> tables)
{
    private static readonly string[] Known = ["path", "art", "size", "box", "border", "scale", "parts"];

    private readonly ConcurrentDictionary<string, string> _scores = [];
    private readonly Lazy<ILookup<string, (string Script, string Mood)>> _voices = new(() => ReadVoices(Path.Combine(folder, "Assets/GameResources/ja/Scenarios/Main")));
    private readonly Lazy<ILookup<string, string>> _stands = new(() => StoryCasts.ReadStands(folder));

    /// <summary>What could not be made, a line each.</summary>
    public ConcurrentBag<string> Problems { get; } = [];

    /// <summary>All assets, together with the path of the bundle that they travel in, if it is not their own.</summary>
    public IEnumerable<(Asset Asset, string? Bundle)> Read()
    {
        var root = XDocument.Load(Path.Combine(folder, "assets.xml"), LoadOptions.SetLineInfo).Root!;
        var path = (string?)root.Attribute("in") ?? "";
        return root.Elements().SelectMany(element => Read(element, [], path, null));
    }

    private IEnumerable<(Asset, string?)> Read(XElement element, Values values, string folder, string? bundle)
    {
        // What an element says beside its known attributes can be used in these.
        var own = values.With(element.Attributes().Where(a => !Known.Contains(a.Name.LocalName)).Select(a => KeyValuePair.Create(a.Name.LocalName, values.Fill(a.Value))));
        var path = folder + own.Fill((string?)element.Attribute("path") ?? "", inPath: true);
        return element.Name.LocalName switch
        {
            "in" => Inside(values.With("folder", path[..^1].Replace("/Prefabs", "")), path, bundle),
            "bundle" => Inside(values, folder, path),
            "each" when values.All(value => value.Key == "folder") => Turns(element.Attributes().Single(), values).AsParallel().AsOrdered()
                .WithExecutionMode(ParallelExecutionMode.ForceParallelism).SelectMany(turn => Inside(turn, folder, bundle)),
            "each" => Turns(element.Attributes().Single(), values).SelectMany(turn => Inside(turn, folder, bundle)),
            "when" => IsMet(element, values) ? Inside(values, folder, bundle) : [],
            _ => Make(element, path, own) is { } made ? [(made, bundle)] : [],
        };

        IEnumerable<(Asset, string?)> Inside(Values inner, string innerFolder, string? innerBundle) =>
            element.Elements().SelectMany(child => Read(child, inner, innerFolder, innerBundle));
    }

    /// <summary>The asset that an element describes; one that it describes wrongly is a problem, not the end of all others.</summary>
    private Asset? Make(XElement element, string path, Values values)
    {
        try
        {
            return element.Name.LocalName switch
            {
                "picture" => Picture(element, path, values),
                "sound" => Sound(element, path, values),
                "atlas" => Atlas(element, path, values),
                "skeleton" => Skeleton(element, path, values),
                "cry" => Cry(path, values.Fill((string)element.Attribute("mood")!), values),
                "layout" => new FileAsset(path, "template", values.Fill(element.Elements().Single().ToString(SaveOptions.DisableFormatting))),
                "movie" => new FileAsset(path, "movie", values.Fill(Words(element, values))),
                "timeline" => new FileAsset(path, "timeline", values.With("n", "{n}").Fill(Words(element, values))),
                var name => throw new InvalidDataException($"There is no element '{name}'."),
            };
        }
        catch (Exception error) when (error is InvalidDataException or FormatException or IOException)
        {
            Problems.Add($"assets.xml, line {((IXmlLineInfo)element).LineNumber}, {path}: {error.Message}");
            return null;
        }
    }

    private static bool IsMet(XElement condition, Values values) =>
        condition.Attributes().All(a => values.Fill(a.Value).Split(' ').Contains(values.Find(a.Name.LocalName)));

    private static string Words(XElement element, Values values) => string.Concat(element.Nodes().Select(node => node switch
    {
        XText text => text.Value,
        XElement condition when IsMet(condition, values) => Words(condition, values),
        _ => "",
    }));

    private PictureAsset Picture(XElement element, string path, Values values)
    {
        string? Attribute(string name) => (string?)element.Attribute(name) is { } text ? values.Fill(text) : null;

        var size = Numbers(Attribute("size") ?? throw new InvalidDataException($"{path} has no size."));
        var box = Attribute("box") is { } shown ? Numbers(shown) : [0, 0, size[0], size[1]];
        var scale = float.Parse(Attribute("scale") ?? "2", CultureInfo.InvariantCulture);
        var markup = Attribute("art") is { } art ? $"{{{{>{art}}}}}" : string.Concat(element.Nodes().Select(n => n.ToString(SaveOptions.DisableFormatting)));
        // The picture lies in the box; a size that differs from it draws the same larger or smaller.
        return new(path, templates, markup, ArtValues(values), new(box[0], box[1], box[2], box[3], scale * size[0] / box[2]),
            Attribute("border") is { } border ? Numbers(border) : null);
    }

    private SoundAsset Sound(XElement element, string path, Values values)
    {
        string Attribute(string name) => values.Fill((string?)element.Attribute(name) ?? "");

        var score = Attribute("score").Split('#');
        var text = ReadScore(score[0]);
        foreach (var choice in (string[])["players", "bars"])
        {
            if (Attribute(choice) is not "" and var chosen)
                text = $"{choice} {chosen}\n{text}";
        }
        var desk = Attribute("desk") is not "" and var number ? int.Parse(number, CultureInfo.InvariantCulture) : 0;
        return new(path, values.Fill(score.Length > 1 ? Score.Section(text, score[1]) : text), Attribute("layer").Split(' ', StringSplitOptions.RemoveEmptyEntries), desk);
    }

    private CryAsset Cry(string path, string mood, Values values)
    {
        var line = ReadScore("cries.txt").Split('\n').FirstOrDefault(line => line.StartsWith(mood + " "))
            ?? throw new InvalidDataException($"cries.txt has no '{mood}'.");
        float Number(string name) => float.Parse(StudentOf(values)![name], CultureInfo.InvariantCulture);
        return new(path, line[mood.Length..], new(Number("voice"), Number("throat"), Number("pace"), Number("breath"), Number("spring")));
    }

    private string ReadScore(string file) =>
        _scores.GetOrAdd(file, _ => File.ReadAllText(Path.Combine(folder, "scores", file)).ReplaceLineEndings("\n"));

    private Dictionary<string, string>? StudentOf(Values values)
    {
        var students = templates.Rows["student"];
        return values.Find("student") is { } name && students.TryGetValue(name, out var student) ? student
            : int.TryParse(values.Find("mstCharacterId"), CultureInfo.InvariantCulture, out var number) ? students.Values.ElementAtOrDefault(number - 1)
            : null;
    }

    /// <summary>The student whom the loops are about, the loops' own values, then what the element says itself.</summary>
    private List<KeyValuePair<string, string>> ArtValues(Values values) =>
        StudentOf(values) is { } student ? [new("student", student["id"]), .. values] : values;

    private IEnumerable<Values> Turns(XAttribute loop, Values values)
    {
        var (name, source) = (loop.Name.LocalName, values.Fill(loop.Value));
        if (tables.TryGetValue(source, out var table))
            return table.Rows.Select(row => values.With(CardOf(row)).With(row).With(name, row.Values.First()));
        if (source.EndsWith(".svg"))
            return templates.Groups(source).Select(group => values.With(name, group));
        if (source.EndsWith(".json"))
            return ReadRows(source).Select((row, i) => values.With(row.Value).With("number", $"{i + 1}").With(name, row.Key));
        if (source.StartsWith("Scenarios/", StringComparison.Ordinal))
            return _voices.Value[source["Scenarios/".Length..]].Select(voice => values.With("script", voice.Script).With(name, voice.Mood));
        if (source.StartsWith("Stands/", StringComparison.Ordinal))
            return _stands.Value[source["Stands/".Length..]].Select(stand => values.With(name, stand));
        if (source.Split("..") is [var first, var last])
        {
            var from = int.Parse(first, CultureInfo.InvariantCulture);
            return Enumerable.Range(from, int.Parse(last, CultureInfo.InvariantCulture) - from + 1)
                .Select(n => values.With(name, $"{n}"));
        }
        return source.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => values.With(name, word));
    }

    /// <summary>The card that a row is about, so that its student is known too.</summary>
    private Dictionary<string, string> CardOf(Dictionary<string, string> row) =>
        row.TryGetValue("mstCardId", out var id) && tables.TryGetValue("MstCards", out var cards) && cards.Rows.FirstOrDefault(card => card["id"] == id) is { } card
            ? card
            : [];

    /// <summary>What is uttered in which main story, by student: scripts name it "koharu_cheer".</summary>
    private static ILookup<string, (string Script, string Mood)> ReadVoices(string scripts) => Directory.EnumerateFiles(scripts, "*.txt")
        .SelectMany(file => Voice().Matches(File.ReadAllText(file)), (file, voice) => (Script: Path.GetFileNameWithoutExtension(file), voice))
        .Select(found => (Student: found.voice.Groups["student"].Value, Voice: (found.Script, Mood: found.voice.Groups["mood"].Value)))
        .Distinct().Order().ToLookup(found => found.Student, found => found.Voice);

    private IEnumerable<KeyValuePair<string, Dictionary<string, string>>> ReadRows(string file)
    {
        using var json = JsonDocument.Parse(File.ReadAllText(Path.Combine(folder, "art", file)));
        return [.. json.RootElement.EnumerateObject().Select(row => KeyValuePair.Create(row.Name, row.Value.EnumerateObject().ToDictionary(
            cell => cell.Name,
            cell => cell.Value.ValueKind == JsonValueKind.Array ? string.Join(' ', cell.Value.EnumerateArray()) : cell.Value.ToString())))];
    }

    private static float[] Numbers(string text) =>
        Array.ConvertAll(text.Split([' ', 'x'], StringSplitOptions.RemoveEmptyEntries), n => float.Parse(n, CultureInfo.InvariantCulture));

    [GeneratedRegex(@"^@ScenarioVoicePlay(?:NonSkip\(""[^""]*"",|\()""(?<student>[a-z]+)_(?<mood>[a-z]+)""", RegexOptions.Multiline)]
    private static partial Regex Voice();

    /// <summary>What the loops around an element stand at; later values hide earlier ones of the same name.</summary>
    private sealed partial class Values : List<KeyValuePair<string, string>>
    {
        public string? Find(string name) => FindLast(value => value.Key == name).Value;

        public Values With(string name, string value) => [.. this, new(name, value)];

        public Values With(IEnumerable<KeyValuePair<string, string>> row) => [.. this, .. row];

        public string Fill(string text, bool inPath = false)
        {
            // A word may be chosen among others that are chosen themselves, from the inside out.
            for (var filled = ""; text.Contains('{') && filled != text;)
                (filled, text) = (text, Place().Replace(text, match => FillPlace(match, inPath)));
            return text;
        }

        private string FillPlace(Match match, bool inPath)
        {
            var value = Find(match.Groups["name"].Value) ?? throw new InvalidDataException($"No value for '{match.Value}'.");
            var format = match.Groups["format"].Value;
            if (!int.TryParse(value, CultureInfo.InvariantCulture, out var number))
                return value;
            return format == "" ? inPath ? number.ToString("D5", CultureInfo.InvariantCulture) : value
                : format.All(c => c == '0') ? number.ToString(format, CultureInfo.InvariantCulture)
                : format.Split(' ')[number - 1];
        }

        [GeneratedRegex(@"(?<!\{)\{(?<name>\w+)(:(?<format>[^{}]+))?\}(?!\})")]
        private static partial Regex Place();
    }
}
