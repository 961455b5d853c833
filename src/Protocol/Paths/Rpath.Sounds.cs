/*
 * Turns numeric ids into the texts of sound paths, padded with zeros to a fixed least width;
 * nothing here checks that a file exists. Most paths start at Root, and practice sounds share the
 * folder that Practice gives. IsMouthMotionDir is the one piece of state: until it is set it
 * answers false, so VoiceJson returns an empty text for each voice.
 */
using static Define.Story;

namespace Clubroom.Protocol.Paths;

public static partial class Rpath
{
    /// <summary>Which voices have lip data; the client's project settings say.</summary>
    public static Predicate<string> IsMouthMotionDir { get; set; } = _ => false;

    public static string Bgm(int id) => $"{Root}/Sounds/Bgm/{id:D5}.wav";

    /// <summary>
    /// Lies in the app's own folder instead of under Root, so LANG has no part in it.
    /// </summary>
    public static string Se(int id) => $"Assets/App/Sounds/AssetBundles/Se/{id:D5}.wav";

    public static string TwitterButtonSe() => "Assets/App/Resources/ja/Sounds/Se/00002.wav";

    public static string Voice(int chrId, int type) => $"{Root}/Sounds/Voice/{chrId:D5}/{type:D5}.wav";

    public static string CardVoice(int mstCardId, int type) => $"{Root}/Sounds/CardVoice/{mstCardId:D5}/{type:D5}.wav";

    public static string ContentsVoice(int voiceId) => $"{Root}/Sounds/ContentsVoice/{voiceId:D5}.wav";

    public static string ScenarioBgm(int id) => $"{Root}/Sounds/ScenarioBgm/{id:D5}.wav";

    public static string ScenarioSe(int seId) => $"{Root}/Sounds/ScenarioSe/{seId:D5}.wav";

    /// <summary>How the paths of all voices of a story begin. Lesson stories of events have none.</summary>
    public static string ScenarioVoiceDir(int scenarioType, int scenarioId) =>
        (StoryType)scenarioType is not StoryType.EventLesson && Enum.IsDefined((StoryType)scenarioType)
            ? $"{Root}/Sounds/ScenarioVoice/{(StoryType)scenarioType}/{scenarioId:D5}"
            : throw new ArgumentOutOfRangeException(nameof(scenarioType), scenarioType, null);

    /// <summary>
    /// An undefined type or EventLesson throws in ScenarioVoiceDir before the name is added. The
    /// name goes in as it is and must come without its extension.
    /// </summary>
    public static string ScenarioVoice(int scenarioType, int scenarioId, string voiceName) =>
        $"{ScenarioVoiceDir(scenarioType, scenarioId)}/{voiceName}.wav";

    /// <summary>How the lips move to a voice, or an empty text.</summary>
    public static string VoiceJson(string voicePath) => IsMouthMotionDir(voicePath)
        ? voicePath.Replace(".wav", ".txt").Replace("Sounds/", "Sounds/JsonData/")
        : "";

    public static string PracticeBgm(int bgmId, int bgmType) => $"{Practice(bgmId)}/Contents/practice/bgm_{bgmType:D2}.wav";

    public static string InstrumentBgm(int bgmId, int instrumentId, int part) =>
        $"{Practice(bgmId)}/Instruments/{instrumentId:D5}/bgm_{part:D2}.wav";

    /// <summary>
    /// The baton has one folder for each piece, so instrumentId is ignored for a conductor; scale 3
    /// ends in se_03.wav either way.
    /// </summary>
    public static string InstrumentSe(int bgmId, int instrumentId, int scale, bool isConductor) => isConductor
        ? $"{Practice(bgmId)}/Instruments/ConductorBaton/se_{scale:D2}.wav"
        : $"{Practice(bgmId)}/Instruments/{instrumentId:D5}/se_{scale:D2}.wav";

    private static string Practice(int bgmId) => $"{Root}/Sounds/PracticeBgm/{bgmId:D5}";
}
