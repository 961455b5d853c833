using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Paths;
using static Define.Story;

namespace Clubroom.Server.Content;

/// <summary>The first story, which is played before anything has been downloaded: all that it shows is built in.</summary>
internal sealed partial class Prologue(IReadOnlyList<(Asset Asset, string? Bundle)> assets)
{
    public const string Script = "/Scenarios/Main/00001.txt";

    private readonly Dictionary<string, Asset> _byPath = assets.ToDictionary(a => a.Asset.Path, a => a.Asset);
    private readonly ILookup<string, Asset> _byFile = assets.ToLookup(a => a.Bundle ?? a.Asset.Path, a => a.Asset);
    private readonly Dictionary<string, string> _fileOf = assets.ToDictionary(a => a.Asset.Path, a => a.Bundle ?? a.Asset.Path);

    /// <summary>What the script names, where the client looks for it.</summary>
    public IEnumerable<Asset> Copies => Named.Select(asset => asset with { Path = PathBase.ResourcesAdvAsset(asset.Path) });

    /// <summary>The pictures of what it names, with all that travels with them: a face brings the others.</summary>
    public IEnumerable<Asset> Parts => Named.SelectMany(asset => asset.Links)
        .Where(link => _fileOf.ContainsKey(link.Path)).SelectMany(link => _byFile[_fileOf[link.Path]]).DistinctBy(part => part.Path);

    private IEnumerable<Asset> Named => assets.FirstOrDefault(a => a.Asset.Path.EndsWith(Script, StringComparison.Ordinal)).Asset is not ScriptAsset script ? []
        : Command().Matches(script.Text).Select(PathOf).OfType<string>().Distinct().Where(_byPath.ContainsKey).Select(path => _byPath[path]);

    private static string? PathOf(Match command)
    {
        var values = command.Groups["values"].Value.Split(',');
        int Number(int index) => int.Parse(values[index], CultureInfo.InvariantCulture);
        return command.Groups["name"].Value switch
        {
            "Bg" => Rpath.BackGround(Number(0)),
            "BgmPlay" => Rpath.ScenarioBgm(Number(0)),
            "SePlay" => Rpath.ScenarioSe(Number(1)),
            "VoicePlay" => Rpath.Voice(Number(0), Number(1)),
            "ScenarioVoicePlay" => Rpath.ScenarioVoice((int)StoryType.Main, 1, values[0].Trim('"')),
            "Chara" => Rpath.StandChara(Number(3), Number(4)),
            "Emotion" => Rpath.Emotion(Number(1)),
            "Still" => Rpath.StillPath(Number(1), Number(0)),
            "Illustration" => Rpath.Illustration(Number(2)),
            _ => null,
        };
    }

    [GeneratedRegex(@"^@(?<name>\w+)\((?<values>.*)\)", RegexOptions.Multiline)]
    private static partial Regex Command();
}
