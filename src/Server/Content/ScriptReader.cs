/*
 * A pattern picks the commands out of the script's text, and each is turned into the path of the
 * asset it needs. Commands that need none give null and are dropped, and a path named twice is
 * returned once.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Paths;
using static Define.Story;

namespace Clubroom.Server.Content;

/// <summary>Reads a story's script for the assets that its commands ask for.</summary>
internal static partial class ScriptReader
{
    public static IEnumerable<string> AssetsOf(ScriptAsset script)
    {
        // The folder gives the type and the file name the number: ".../Main/00001.txt" is Main and
        // 1. An unknown folder counts as Main, but a name that isn't a number throws at once,
        // before any command is read.
        var type = Enum.TryParse<StoryType>(Path.GetFileName(Path.GetDirectoryName(script.Path)), out var known) ? known : StoryType.Main;
        var id = int.Parse(Path.GetFileNameWithoutExtension(script.Path), CultureInfo.InvariantCulture);
        return Command().Matches(script.Text).Select(command => PathOf(command, type, id)).OfType<string>().Distinct();
    }

    private static string? PathOf(Match command, StoryType type, int id)
    {
        var values = command.Groups["values"].Value.Split(',');
        int Number(int index) => int.Parse(values[index], CultureInfo.InvariantCulture);
        return command.Groups["name"].Value switch
        {
            "Bg" => Rpath.BackGround(Number(0)),
            "AnimBg" => Rpath.AnimationBackGround(Number(0)),
            "BgmPlay" or "BgmPlayDelay" or "BgmPlayNonLoop" => Rpath.ScenarioBgm(Number(0)),
            "SePlay" or "SePlayDelay" or "SePlayCanSkip" => Rpath.ScenarioSe(Number(1)),
            "VoicePlay" => Rpath.Voice(Number(0), Number(1)),
            "ScenarioVoicePlay" => Rpath.ScenarioVoice((int)type, id, values[0].Trim('"')),
            "ScenarioVoicePlayNonSkip" => Rpath.ScenarioVoice((int)type, id, values[1].Trim('"')),
            "Chara" => Rpath.StandChara(Number(3), Number(4)),
            "Emotion" => Rpath.Emotion(Number(1)),
            "Still" => Rpath.StillPath(Number(1), Number(0)),
            "Illustration" or "LineIllustration" => Rpath.Illustration(Number(2)),
            _ => null,
        };
    }

    /// <summary>
    /// A command must begin its line. The values run to the last bracket of the line, so brackets
    /// within them are kept.
    /// </summary>
    [GeneratedRegex(@"^@(?<name>\w+)\((?<values>.*)\)", RegexOptions.Multiline)]
    private static partial Regex Command();
}
