/*
 * Reads every story script line by line against a small model of the stage and lists whatever the
 * player of stories would stumble over. EveryScriptCanBePlayed takes the asset paths from the pack
 * and the students' names from a table, then gives each file its own Script. FindFaults passes the
 * lines in order through Read to the handlers of sections, commands and messages. These share the
 * stage, the flags, the open sections and the count of lines on the page, so a Script is read
 * once, from top to bottom. The other tests compare scripts with an agreed page number and with
 * quotes in tables.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Clubroom.Protocol.Paths;
using Clubroom.Server.Content;

namespace Clubroom.Server.Tests.Content;

/// <summary>Reads the story scripts as the player of stories does, which stops at the first fault.</summary>
public sealed partial class ScenarioTests : IDisposable
{
    private const string Folder = "Assets/GameResources/ja/Scenarios/";
    private const int LettersPerLine = 36;
    private const int Lines = 2;

    /// <summary>What each command takes: a text, a whole number or a fraction.</summary>
    private static readonly Dictionary<string, string> Commands = new()
    {
        ["Bg"] = "i", ["BgmPlay"] = "i", ["BgmStop"] = "", ["SePlay"] = "tii", ["SeStop"] = "t", ["VoicePlay"] = "ii", ["Still"] = "ii", ["ClearStill"] = "",
        ["Chara"] = "tiiiiiff", ["CharaMove"] = "tiii", ["CharaName"] = "it", ["ClearChara"] = "t", ["FaceChange"] = "tif",
        ["HighlightChara"] = "t", ["LowlightChara"] = "t", ["Select"] = "tt", ["SelfIntroduction"] = "", ["TextBox"] = "t",
        ["MainTitle"] = "", ["StoryClear"] = "", ["ToBeContinued"] = "", ["Wait"] = "f",
    };

    /// <summary>
    /// xUnit makes a new instance for each test, so each has a cache of its own, which Dispose
    /// deletes.
    /// </summary>
    private readonly string _cache = Directory.CreateTempSubdirectory("clubroom").FullName;
    private readonly string _content = PackTests.RealContent();

    [Fact]
    public void EveryScriptCanBePlayed()
    {
        var pack = new ContentPack(new(_content, _cache, "0123456789abcdef", new DataCipher("secret")));
        var assets = PathsIn(pack);
        var students = Table("MstCharacters").ToDictionary(row => int.Parse(row["id"], CultureInfo.InvariantCulture), row => row["name"]);
        var scripts = Directory.GetFiles(Path.Combine(_content, Folder), "*.txt", SearchOption.AllDirectories);
        Assert.NotEmpty(scripts);
        // A new Script for each file keeps the flags and characters of one story from excusing
        // faults in the next.
        Assert.Empty(scripts.SelectMany(file => new Script(file, assets, students).FindFaults()));
        Assert.DoesNotContain(pack.Report, line => line.Contains("/Scenarios/"));
    }

    /// <summary>Whoever stopped after giving a name goes on at the page that the server and client agreed on.</summary>
    [Fact]
    public void ThePageAfterTheNameIsTheOneToResumeAt()
    {
        // PageEnd captures nothing, so Split returns the pages alone, counted from zero: 38 is the
        // 39th. A capturing group would add its text to the array and shift the numbers. A section
        // that closes right before another opens counts as one page end.
        var pages = PageEnd().Split(Read("Main", "2"));
        Assert.Contains("@SelfIntroduction", pages[38]);
        Assert.Contains("[$FirstName]", pages[39]);
    }

    [Theory]
    [InlineData("MstMainStories", "Main")]
    [InlineData("MstEventMainStories", "EventMain")]
    public void ListsQuoteWhatIsSaid(string table, string folder) => Assert.All(Table(table), row =>
    {
        // Line breaks are taken out so that a quote is found even where the script breaks it over
        // two lines. A cell of "-" passes without a search.
        var script = Read(folder, row["advId"]).ReplaceLineEndings("");
        Assert.All([row["serif1"], row["serif2"]], line => Assert.True(line == "-" || script.Contains(line), $"{folder} {row["advId"]}: {line}"));
    });

    public void Dispose() => Directory.Delete(_cache, recursive: true);

    private static HashSet<string> PathsIn(ContentPack pack)
    {
        // The catalog is a bundle with JSON inside. The strings under Items and Assets are the
        // paths that Check looks up letter for letter.
        using var catalog = Bundle.Open(pack.AssetInfo(), offset: 0)!;
        return [.. JsonDocument.Parse(catalog.Read(catalog.Find("Assets/asset_info.asset")!)).RootElement.GetProperty("Items").EnumerateArray()
            .SelectMany(item => item.GetProperty("Assets").EnumerateArray()).Select(asset => asset.GetString()!)];
    }

    /// <summary>
    /// The type needs its namespace here, because within this class Table means this method.
    /// </summary>
    private IReadOnlyList<IReadOnlyDictionary<string, string>> Table(string name) =>
        [.. Server.Content.Table.Read(Path.Combine(_content, "tables", name + ".csv")).Rows];

    /// <summary>
    /// Files have names of five digits, so the id 2 leads to 00002.txt.
    /// </summary>
    private string Read(string folder, string id) => File.ReadAllText(Path.Combine(_content, Folder, folder, id.PadLeft(5, '0') + ".txt"));

    /// <summary>The lines between pages, and those around what only some players see.</summary>
    [GeneratedRegex(@"\n(?:---|---#\n#---\(.*\)|#---\(.*\)|---#)\n")]
    private static partial Regex PageEnd();

    private sealed partial class Script(string file, HashSet<string> assets, Dictionary<int, string> students)
    {
        private readonly List<string> _faults = [];
        /// <summary>
        /// Characters that Chara has brought and ClearChara hasn't taken away, by the first value
        /// of these commands.
        /// </summary>
        private readonly HashSet<string> _stage = [];
        /// <summary>
        /// These three need no Select. Each Select adds the flag it names, so it has to stand above
        /// the section that asks for it.
        /// </summary>
        private readonly HashSet<string> _flags = ["Man", "Women", "Trial"];
        private readonly Stack<string> _sections = [];
        /// <summary>
        /// Lines filled since the last page end or section border.
        /// </summary>
        private int _lines;

        public IEnumerable<string> FindFaults()
        {
            var lines = File.ReadAllLines(file);
            foreach (var line in lines)
                Read(line);
            if (_sections.Count > 0)
                Report("a section stays open");
            // ReadAllLines returns no empty line for a final line break, so a file that ends with
            // "---" and a break passes. The index needs a file of at least one line.
            if (lines[^1] != "---")
                Report("no page end at the end, so the last line is gone as soon as it is written");
            return _faults;
        }

        private void Read(string line)
        {
            // Whatever fits none of these forms is taken as something to say, so a misspelt border
            // ends up in ReadMessage. A step changes nothing: the text after it still shares the
            // lines of the page.
            if (line.StartsWith("#---"))
                OpenSection(line);
            else if (line == "---#")
                CloseSection();
            else if (line == "---")
                _lines = 0;
            else if (line.StartsWith('@'))
                ReadCommand(line);
            else if (!Step().IsMatch(line))
                ReadMessage(line);
        }

        private void OpenSection(string line)
        {
            _lines = 0;
            var flag = Section().Match(line).Groups[1].Value;
            // Pushed even if the flag is unknown, so that the end of the section doesn't add a
            // second fault.
            _sections.Push(flag);
            if (!_flags.Contains(flag))
                Report($"nothing leads to {line}");
        }

        private void CloseSection()
        {
            _lines = 0;
            if (!_sections.TryPop(out _))
                Report("a section is closed twice");
        }

        private void ReadCommand(string line)
        {
            var command = Command().Match(line);
            var values = command.Groups[2].Success ? command.Groups[2].Value.Split(',') : [];
            if (!Commands.TryGetValue(command.Groups[1].Value, out var kinds) || kinds != string.Concat(values.Select(KindOf)))
                Report($"{line} is no command");
            else
                Check(line, command.Groups[1].Value, [.. values.Select(value => value.Trim('"'))]);
        }

        private static char KindOf(string value) => value switch
        {
            ['"', .., '"'] => 't',
            _ when int.TryParse(value, CultureInfo.InvariantCulture, out _) => 'i',
            _ when value.Contains('.') && float.TryParse(value, CultureInfo.InvariantCulture, out _) => 'f',
            _ => '?',
        };

        private void Check(string line, string command, string[] values)
        {
            // ReadCommand has matched the signature by now, so the index exists and the value
            // parses.
            int Number(int i) => int.Parse(values[i], CultureInfo.InvariantCulture);
            var path = command switch
            {
                "Bg" => Rpath.BackGround(Number(0)),
                "BgmPlay" => Rpath.ScenarioBgm(Number(0)),
                "SePlay" => Rpath.ScenarioSe(Number(1)),
                "VoicePlay" => Rpath.Voice(Number(0), Number(1)),
                "Still" => Rpath.StillPath(Number(1), Number(0)),
                "Chara" => Rpath.StandChara(Number(3), Number(4)),
                _ => null,
            };
            if (path is not null && !assets.Contains(path))
                Report($"{line} lacks {path}");

            // "|| true" lets a character or flag be added twice. A Chara or Select with a bad
            // value adds nothing, as && stops before, so later lines that rely on it are reported
            // too. The id of an unknown student gives null, which equals no name, while 0 and
            // 99999 go with any name.
            var isFine = command switch
            {
                "Chara" => Number(1) is >= 1 and <= 5 && IsFace(Number(5)) && (_stage.Add(values[0]) || true),
                "ClearChara" => values[0] == "ALL" || _stage.Contains(values[0]),
                "CharaMove" => _stage.Contains(values[0]) && Number(2) is >= 1 and <= 5 && Number(3) is >= 1 and <= 5,
                "FaceChange" => _stage.Contains(values[0]) && IsFace(Number(1)),
                "HighlightChara" or "LowlightChara" => values[0] == "ALL" || _stage.Contains(values[0]),
                "CharaName" => Number(0) is 0 or 99999 || students.GetValueOrDefault(Number(0)) == values[1],
                "TextBox" => values[0] is "NORMAL" or "HIDE",
                "Select" => values[0].Length <= 20 && (_flags.Add(values[1]) || true),
                _ => true,
            };
            if (!isFine)
                Report($"{line} fits nothing on the stage");
            // Comes after the check, which has to find the character still on the stage.
            if (command == "ClearChara")
                _stage.RemoveWhere(key => values[0] == "ALL" || key == values[0]);
        }

        private static bool IsFace(int face) => Enum.IsDefined((Define.Character.FaceType)face);

        private void ReadMessage(string line)
        {
            // Counts what is seen: the placeholder becomes nine letters, a name of seven and 先生,
            // and [漢字:かんじ] shrinks to its two letters.
            var shown = Reading().Replace(line.Replace("[$FirstName]", "七文字の名前だ先生"), "$1");
            // Rounds up: 36 letters take one line, 37 take two. Messages of a page add up, so 40
            // letters and then 5 make three lines and are reported.
            _lines += (shown.Length + LettersPerLine - 1) / LettersPerLine;
            if (_lines > Lines)
                Report($"no room for {line}");
            if (line.Length == 0 || line.Contains("//") || line.Contains("[$") && !line.Contains("[$FirstName]"))
                Report($"not a line to say: {line}");
        }

        private void Report(string fault) => _faults.Add($"{Path.GetFileName(Path.GetDirectoryName(file))}/{Path.GetFileName(file)}: {fault}");

        [GeneratedRegex(@"^@(\w+)(?:\((.*)\))?$")]
        private static partial Regex Command();

        /// <summary>
        /// Matches "---&gt;" and "---(0.5)&gt;"; a number in it needs its decimals.
        /// </summary>
        [GeneratedRegex(@"^---(?:\(\d+\.\d+\))?>$")]
        private static partial Regex Step();

        [GeneratedRegex(@"^#---\(""(.+)""\)$")]
        private static partial Regex Section();

        [GeneratedRegex(@"\[([^:\]]+):[^\]]+\]")]
        private static partial Regex Reading();
    }
}
