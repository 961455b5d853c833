/*
 * Checks the written stories against the rules that the player of stories relies on. For each file
 * a Script goes through the lines once, remembering who stands where, which flags can be set and
 * how full the text box is, and then runs the script's own commands to learn which assets they
 * need. Faults are collected instead of thrown, so one run names them all. Two further tests
 * compare scripts with the page to resume at and with the tables that quote them.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Clubroom.Client.Story;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server.Content;
using RvAppBase.Adv;
using static Define.Story;

namespace Clubroom.Client.Tests.Story;

/// <summary>Reads the story scripts as the player of stories does, which stops at the first fault.</summary>
public sealed partial class ScenarioTests : IDisposable
{
    private const string Folder = "Assets/GameResources/ja/Scenarios/";
    private const int LettersPerLine = 36;
    private const int Lines = 2;

    private readonly string _cache = Directory.CreateTempSubdirectory("clubroom").FullName;
    private readonly string _content = GameFiles.Content;

    [Fact]
    public void Every_script_can_be_played()
    {
        // The pack writes to a temporary folder, which Dispose deletes.
        var pack = new ContentPack(new(_content, _cache, "0123456789abcdef", new DataCipher("secret")));
        var assets = PathsIn(pack);
        var students = Table("MstCharacters").ToDictionary(row => int.Parse(row["id"], CultureInfo.InvariantCulture), row => row["name"]);
        var scripts = Directory.GetFiles(Path.Combine(_content, Folder), "*.txt", SearchOption.AllDirectories);
        // A wrong folder would otherwise pass, as no script has no faults.
        Assert.NotEmpty(scripts);
        Assert.Empty(scripts.SelectMany(file => new Script(file, assets, students).FindFaults()));
        Assert.DoesNotContain(pack.Report, line => line.Contains("/Scenarios/"));
    }

    /// <summary>Whoever stopped after giving a name goes on at the page that the server and client agreed on.</summary>
    [Fact]
    public void The_page_after_the_name_is_the_one_to_resume_at()
    {
        var pages = PageEnd().Split(Read("Main", "2"));
        // Pages count from zero. The name is asked for on page 38 and first spoken on 39, so a
        // page added before them breaks this.
        Assert.Contains("@SelfIntroduction", pages[38]);
        Assert.Contains("[$FirstName]", pages[39]);
    }

    [Theory]
    [InlineData("MstMainStories", "Main")]
    [InlineData("MstEventMainStories", "EventMain")]
    public void Lists_quote_what_is_said(string table, string folder) => Assert.All(Table(table), row =>
    {
        // Line ends are removed, so that a quote is found even where the script breaks it over two
        // lines. A quote of "-" stands for none.
        var script = Read(folder, row["advId"]).ReplaceLineEndings("");
        Assert.All([row["serif1"], row["serif2"]], line => Assert.True(line == "-" || script.Contains(line), $"{folder} {row["advId"]}: {line}"));
    });

    public void Dispose() => Directory.Delete(_cache, recursive: true);

    private static HashSet<string> PathsIn(ContentPack pack)
    {
        // The catalog is itself a bundle with a JSON file inside; the paths of all its items go
        // into one set, as scripts ask for single paths.
        using var catalog = Bundle.Open(pack.AssetInfo(), offset: 0)!;
        return [.. JsonDocument.Parse(catalog.Read(catalog.Find("Assets/asset_info.asset")!)).RootElement.GetProperty("Items").EnumerateArray()
            .SelectMany(item => item.GetProperty("Assets").EnumerateArray()).Select(asset => asset.GetString()!)];
    }

    /// <summary>
    /// The class needs its longer name here, because the method is called Table as well.
    /// </summary>
    private IReadOnlyList<IReadOnlyDictionary<string, string>> Table(string name) =>
        [.. Server.Content.Table.Read(Path.Combine(_content, "tables", name + ".csv")).Rows];

    /// <summary>
    /// Files have five digits: id 2 is read from 00002.txt.
    /// </summary>
    private string Read(string folder, string id) => File.ReadAllText(Path.Combine(_content, Folder, folder, id.PadLeft(5, '0') + ".txt"));

    /// <summary>The lines between pages, and those around what only some players see.</summary>
    [GeneratedRegex(@"\n(?:---|---#\n#---\(.*\)|#---\(.*\)|---#)\n")]
    private static partial Regex PageEnd();

    private sealed partial class Script(string file, HashSet<string> assets, Dictionary<int, string> students)
    {
        private readonly List<string> _faults = [];
        /// <summary>
        /// Maps the key of each character on stage to her place, 1 to 5.
        /// </summary>
        private readonly Dictionary<string, int> _stage = [];
        /// <summary>
        /// Flags that need no choice in the script. Each Select adds its own, so the set grows
        /// while the file is read.
        /// </summary>
        private readonly HashSet<string> _flags = ["Man", "Women", "Named", "NoName", "Trial"];
        private readonly Stack<string> _sections = [];
        /// <summary>
        /// Lines of text in the box since the last page end or section mark.
        /// </summary>
        private int _lines;

        /// <summary>Whether it is known who speaks: a box that changes forgets it.</summary>
        private bool _isNamed;

        public IEnumerable<string> FindFaults()
        {
            var lines = File.ReadAllLines(file);
            foreach (var line in lines)
                Read(line);
            // Comes after the lines, as it reads the whole script anew and needs nothing of what
            // they left.
            CheckAssets();
            if (_sections.Count > 0)
                Report("a section stays open");
            if (lines[^1] != "---")
                Report("no page end at the end, so the last line is gone as soon as it is written");
            return _faults;
        }

        private void Read(string line)
        {
            // Whatever is no mark, command or step counts as something said, so a mistyped mark is
            // reported as a bad message. Steps are passed over without emptying the box, since the
            // page goes on after them.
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
            // A mark that doesn't fit the pattern gives an empty flag, which is unknown and so
            // gets reported.
            var flag = Section().Match(line).Groups[1].Value;
            // Pushed even if unknown, so that its end doesn't count as a second fault.
            _sections.Push(flag);
            // Only choices further up in the file are known by now, so a section can't come before
            // its Select.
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
            if (AdvParser._ParseCommand(line) is null)
                Report($"{line} is no command");
            else
                Check(line, Command().Match(line).Groups[1].Value, [.. AdvParser._ParseArgs(line)]);
        }

        /// <summary>Asks the script's commands for what they show and play.</summary>
        private void CheckAssets()
        {
            var commands = new SupportAdvBehaviour();
            // The folder has to be named like a StoryType and the file like a number:
            // Main/00002.txt is story 2 of Main.
            var type = Enum.Parse<StoryType>(Path.GetFileName(Path.GetDirectoryName(file))!);
            var id = int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture);
            commands.Init(new() { IsScriptMode = true, ScriptText = File.ReadAllText(file), StoryType = (int)type, AdvId = id }, () => { }, error => Report(error.Message));
            // CommandList has the path as its key and the command that needs it as its value.
            foreach (var (path, command) in commands.CommandList.Where(asset => !assets.Contains(asset.Key)))
                Report($"{command} lacks {path}");
        }

        private void Check(string line, string command, object[] values)
        {
            // A value of another type throws here and ends the test, instead of being listed as a
            // fault.
            int Number(int i) => (int)values[i];
            bool IsOnStage(bool canBeAll = false) => _stage.ContainsKey((string)values[0]) || (canBeAll && values[0] is "ALL");
            // Whoever isn't on stage has the place 0, which is never equal to a place from 1 to 5.
            bool StandsAt(int place) => _stage.GetValueOrDefault((string)values[0]) == place;
            // Judged before the stage is changed below, so Chara and CharaMove see the old place.
            // CharaMove names the place she leaves, then the one she goes to. Select also adds its
            // flag, and "|| true" lets a flag that is already known pass. If its text is longer
            // than 20 letters the flag isn't added, so its section is reported too.
            var isFine = command switch
            {
                // Who is here already changes her pose, and must not jump.
                "Chara" => Number(1) is >= 1 and <= 5 && IsFace(Number(5)) && (!IsOnStage() || StandsAt(Number(1))),
                "ClearChara" or "HighlightChara" or "LowlightChara" or "CharaShader" => IsOnStage(canBeAll: true),
                "CharaMove" => IsOnStage() && StandsAt(Number(2)) && Number(3) is >= 1 and <= 5,
                "FaceChange" => IsOnStage() && IsFace(Number(1)),
                "CharaAnim" or "CharaAnimNoWait" or "Emotion" or "CharaIntro" or "HighTouch" => IsOnStage(),
                "CharaName" => Number(0) is 0 or 99999 || students.GetValueOrDefault(Number(0)) == (string)values[1],
                "TextBox" => values[0] is "Default" or "Explosion" or "Cloud" or "HIDE",
                "Select" => ((string)values[0]).Length <= 20 && (_flags.Add((string)values[1]) || true),
                _ => true,
            };
            if (!isFine)
                Report($"{line} fits nothing on the stage");
            if (command is "TextBox" or "CharaName")
                _isNamed = command == "CharaName";
            else if (command is "Chara" or "CharaMove")
                _stage[(string)values[0]] = Number(command == "Chara" ? 1 : 3);
            else if (command == "ClearChara" && values[0] is "ALL")
                _stage.Clear();
            else if (command == "ClearChara")
                _stage.Remove((string)values[0]);
        }

        /// <summary>
        /// A cast accepts any number, so only IsDefined tells whether the face exists.
        /// </summary>
        private static bool IsFace(int face) => Enum.IsDefined((Define.Character.FaceType)face);

        private void ReadMessage(string line)
        {
            // Counts what the player sees: a name of the full length, nine letters with the title,
            // and of "[word:reading]" just the word.
            var shown = Reading().Replace(line.Replace("[$FirstName]", "七文字の名前だ先生"), "$1");
            // Rounds up, as a long line wraps: 36 letters take one line, 37 take two. An empty
            // line adds none and is reported below.
            _lines += (shown.Length + LettersPerLine - 1) / LettersPerLine;
            if (_lines > Lines)
                Report($"no room for {line}");
            if (!_isNamed)
                Report($"nobody is named who says {line}");
            // "//" would be cut off as a remark, and no placeholder but the first name is filled
            // in.
            if (line.Length == 0 || line.Contains("//") || line.Contains("[$") && !line.Contains("[$FirstName]"))
                Report($"not a line to say: {line}");
        }

        /// <summary>
        /// Begins with folder and file, such as Main/00002.txt, since the faults of all scripts end
        /// up in one list.
        /// </summary>
        private void Report(string fault) => _faults.Add($"{Path.GetFileName(Path.GetDirectoryName(file))}/{Path.GetFileName(file)}: {fault}");

        /// <summary>
        /// The name comes first, the brackets may be missing, and nothing may follow them.
        /// </summary>
        [GeneratedRegex(@"^@(\w+)(?:\((.*)\))?$")]
        private static partial Regex Command();

        /// <summary>
        /// Fits "---&gt;" and "---(0.5)&gt;", but not "---(1)&gt;": a pause needs its decimals.
        /// </summary>
        [GeneratedRegex(@"^---(?:\(\d+\.\d+\))?>$")]
        private static partial Regex Step();

        [GeneratedRegex(@"^#---\(""(.+)""\)$")]
        private static partial Regex Section();

        /// <summary>
        /// The first group is the word that is shown, the part after the colon its reading. A
        /// placeholder has no colon and doesn't match.
        /// </summary>
        [GeneratedRegex(@"\[([^:\]]+):[^\]]+\]")]
        private static partial Regex Reading();
    }
}
