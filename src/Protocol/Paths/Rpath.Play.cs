/*
 * Builds the asset paths of what moves on stage: figures and their animations, timelines, and the
 * effects of concert skills. Where a path depends on a kind, the number is cast to its enum and a
 * switch picks the folder or file name. Unknown values end in one of two ways: some methods throw,
 * others return an empty text that means nothing is to be shown, so callers must check for it
 * before loading. The skill effects all pass through SkillEffect, and their colours through
 * Colour.
 */
using static Define.Card;
using static Define.CardSkill;
using static Define.ConcertDefine;
using static Define.Stage;

namespace Clubroom.Protocol.Paths;

public static partial class Rpath
{
    /// <summary>
    /// Root must remain a constant string, because a const can only be interpolated from other
    /// constants.
    /// </summary>
    private const string Concert = $"{Root}/Concert/Prefabs";

    // Figures

    /// <summary>The figure in a costume, with what it plays; special costumes have no figure of their own.</summary>
    public static string SpineCostumeSet(int charaId, int costumeId, int instrumentId) =>
        $"{Root}/Spine/CostumeSets/{charaId:D5}/{(costumeId < 1000 ? costumeId : 1):D5}/{instrumentId:D5}/Atlas/skeleton_Atlas.asset";

    /// <summary>
    /// Puts a Reverse folder after Atlas/, so .../Atlas/skeleton_Atlas.asset becomes
    /// .../Atlas/Reverse/skeleton_Atlas.asset. A path without Atlas/ gives an empty text. Whether
    /// the mirrored file exists isn't checked; SpineReversePathData names the list for that.
    /// </summary>
    public static string SpineReverseCostumeSet(string costumeSetPath) =>
        costumeSetPath.Contains("Atlas/") ? costumeSetPath.Replace("Atlas/", "Atlas/Reverse/") : "";

    /// <summary>The list of the costume sets that have a mirrored form.</summary>
    public static string SpineReversePathData() => $"{Root}/Spine/ReversePathList.txt";

    /// <summary>The player as a teacher: 0 a man, 1 a woman.</summary>
    public static string SpineTeacher(int gender) => SpineConductorAsset(gender == 1 ? 3 : 2);

    /// <summary>
    /// SpineTeacher uses ids 2 and 3 of this folder, so those two must stay the man and the woman.
    /// </summary>
    public static string SpineConductorAsset(int id) => $"{Root}/Spine/Teacher/{id:D5}/Atlas/skeleton_Atlas.asset";

    public static string SpineConductor() => $"{Root}/Spine/Conductor/Atlas/skeleton_Atlas.asset";

    public static string SpineConductorAnimation() => $"{Root}/Spine/Conductor/Animation/skeleton_SkeletonData.asset";

    public static string SpineCharacterAnimation(int id) =>
        $"{Root}/Spine/Animations/CharacterAnimation/{id:D5}/Animation/skeleton_SkeletonData.asset";

    public static string SpineCharacterCommonAnimation() =>
        $"{Root}/Spine/Animations/CommonAnimation/Animation/skeleton_SkeletonData.asset";

    public static string SpineInstrumentAnimation(int id) =>
        $"{Root}/Spine/Animations/Instruments/{id:D5}/Animation/skeleton_SkeletonData.asset";

    // Timelines and moods

    public static string PracticeTimeline(int id) => $"{Root}/Timeline/Practice/{id:D5}.playable";

    public static string PracticeStartTimeline(int id) => $"{Root}/Timeline/PracticeStart/{id:D5}.playable";

    /// <summary>
    /// One practice end can have several timelines, told apart by the order, which is the file name
    /// inside the folder of the id.
    /// </summary>
    public static string PracticeEndTimeline(int id, int order) => $"{Root}/Timeline/PracticeEnd/{id:D5}/{order:D5}.playable";

    public static string PracticeEmote(int id) => $"{Root}/Animations/Effects/Emotion/Prefabs/Practice/{id:D5}.prefab";

    public static string Emotion(int emotionId) => $"{Root}/Animations/Effects/Emotion/Prefabs/{emotionId:D5}.prefab";

    public static string ConcertTimelinePrefab(int concertId) =>
        $"{Root}/Concert/Timelines/Scenario/{concertId:D5}/TimelineContent.prefab";

    public static string ConcertTimeline(int concertId) => $"{Root}/Concert/Timelines/Scenario/{concertId:D5}/Timeline.playable";

    /// <summary>
    /// Each number of members has its own folder, so stage type Normal with 5 members ends in
    /// Normal/00005/TimelineContent.prefab. A stage type other than Normal or Special throws in
    /// EventTimelines.
    /// </summary>
    public static string EventConcertTimelinePrefab(int eventId, int memberNum, int stageType) =>
        $"{EventTimelines(eventId, stageType)}/{memberNum:D5}/TimelineContent.prefab";

    public static string EventConcertTimeline(int eventId, int memberNum, int stageType) =>
        $"{EventTimelines(eventId, stageType)}/{memberNum:D5}/Timeline.playable";

    /// <summary>What so many students do once an event's concert is over.</summary>
    public static string CurtainCallTimeline(int memberNum, bool isClear) => $"{Root}/Concert/Timelines/CurtainCall/{memberNum}_{(isClear ? "happy" : "calm")}.playable";

    /// <summary>An anniversary's special stage always has the whole club on it.</summary>
    public static string AnniversaryConcertTimelinePrefab(int eventId, int memberNum, int stageType) =>
        (ConcertStageType)stageType is ConcertStageType.Special
            ? $"{EventTimelines(eventId, stageType)}/TimelineContent.prefab"
            : EventConcertTimelinePrefab(eventId, memberNum, stageType);

    /// <summary>
    /// Must choose its folder just as AnniversaryConcertTimelinePrefab does, since the prefab and
    /// the timeline lie side by side. On the special stage memberNum is ignored and the folder
    /// level for it is left out.
    /// </summary>
    public static string AnnivEventConcertTimeline(int eventId, int memberNum, int stageType) =>
        (ConcertStageType)stageType is ConcertStageType.Special
            ? $"{EventTimelines(eventId, stageType)}/Timeline.playable"
            : EventConcertTimeline(eventId, memberNum, stageType);

    /// <summary>
    /// The stage's enum name becomes the folder, so renaming Normal or Special would break the
    /// paths. Other values throw, and that also guards the anniversary methods, which pass here on
    /// both of their branches.
    /// </summary>
    private static string EventTimelines(int eventId, int stageType) =>
        (ConcertStageType)stageType is ConcertStageType.Normal or ConcertStageType.Special
            ? $"{Root}/Concert/Timelines/Event/{eventId:D5}/{(ConcertStageType)stageType}"
            : throw new ArgumentOutOfRangeException(nameof(stageType), stageType, null);

    // Effects of concerts

    public static string UnisonSkillContent(int charaNum) => $"{Concert}/UnisonSkill/UnisonSkillContent{charaNum:D2}.prefab";

    public static string EventUnisonSkillContent(int charaNum) =>
        $"{Concert}/UnisonSkill/EventUnisonSkillContent{charaNum:D2}.prefab";

    /// <summary>
    /// The file name joins a short code for the attribute with the name of the effect type. Codes
    /// of mixed attributes follow the file names and not the order in the enum name: RhythmMelody
    /// gives MeRh.
    /// </summary>
    public static string UnisonSkillEffect(int attribute, int effectType) =>
        $"{Concert}/UnisonSkillEffect/UnisonSkillEffect{(AttributeType)attribute switch
        {
            AttributeType.Rhythm => "Rh",
            AttributeType.Melody => "Me",
            AttributeType.Harmony => "Ha",
            AttributeType.RhythmMelody => "MeRh",
            AttributeType.RhythmHarmony => "HaRh",
            AttributeType.MelodyHarmony => "HaMe",
            AttributeType.All => "HaMeRh",
            _ => throw new ArgumentOutOfRangeException(nameof(attribute), attribute, null),
        }}{(UnisonSkillEffectType)effectType}.prefab";

    /// <summary>What is seen on the cards that a fired skill works on; an empty text for nothing.</summary>
    public static string ConcertSkillEffect(Util.CardSkill.SkillData skill)
    {
        // Skill type and element come from the data looked up by the card, but the target type
        // below comes from the skill passed in. A normal Rhythm skill gives BuffSingleRed for a
        // single target and BuffAllRedChara for any other; a colour of "" ends the choice before a
        // path is built.
        var known = Util.CardSkill.GetSkillData(skill.MstCardId);
        return (SkillTableType)known.SkillType switch
        {
            SkillTableType.Normal or SkillTableType.Formation => Colour(known.Element) switch
            {
                "" => "",
                var colour when skill.TargetType is TargetType.Single => SkillEffect($"BuffSingle{colour}"),
                var colour => SkillEffect($"BuffAll{colour}Chara"),
            },
            SkillTableType.RatioScore => "",
            SkillTableType.Support => SkillEffect("StockSupport"),
            SkillTableType.Unison => SkillEffect("StockUnison"),
            _ => throw new ArgumentException("該当のスキルが存在しません"),
        };
    }

    /// <summary>What is seen over all members when a skill fires; an empty text for nothing.</summary>
    public static string ConcertSkillBuffAllEffect(Util.CardSkill.SkillData skill)
    {
        // Uses the looked-up data as ConcertSkillEffect does. A normal or formation skill without
        // a colour fails the when clause and falls to the last arm, so it gives an empty text and
        // not a file name with a gap. The target type plays no part here.
        var known = Util.CardSkill.GetSkillData(skill.MstCardId);
        return (SkillTableType)known.SkillType switch
        {
            SkillTableType.Normal or SkillTableType.Formation when Colour(known.Element) is not "" and var colour =>
                SkillEffect($"BuffAll{colour}"),
            SkillTableType.RatioScore => SkillEffect("RatioAllPurple"),
            _ => "",
        };
    }

    public static string ConcertAdditionalSkillEffect() => SkillEffect("BuffSingleYellow");

    /// <summary>
    /// Only support and unison skills have a stock effect. Other types throw here, where
    /// ConcertSkillBuffAllEffect would return an empty text.
    /// </summary>
    public static string ConcertStockSkillEffect(SkillTableType skillTableType) => skillTableType switch
    {
        SkillTableType.Support => SkillEffect("SupportSkillEffectPlus"),
        SkillTableType.Unison => SkillEffect("UnisonSkillEffectPlus"),
        _ => throw new ArgumentOutOfRangeException(nameof(skillTableType), skillTableType, null),
    };

    public static string ConcertCutin(int cardId, CutInType cutinType, SettingType settingType)
    {
        var side = cutinType switch { CutInType.Right => "right", CutInType.Left => "left", _ => "" };
        // Only AfterOverLimit passes true to CardFolder; every other setting passes false.
        return $"{CardFolder(cardId, settingType is SettingType.AfterOverLimit)}/Prefabs/ConcertCutin_{side}.prefab";
    }

    /// <summary>
    /// Log types other than these two have no boost effect and give an empty text.
    /// </summary>
    public static string ConcertBoostEffect(LogType logType) => logType switch
    {
        LogType.Motivation => $"{Concert}/BoostEffect/MotivationEffect.prefab",
        LogType.BoostItem => $"{Concert}/BoostEffect/BoostItemEffect.prefab",
        _ => "",
    };

    private static string SkillEffect(string name) => $"{Concert}/SkillEffect/{name}.prefab";

    /// <summary>
    /// The mixed attributes, such as RhythmMelody, have no colour and give an empty text. Both
    /// skill methods above test for exactly that text to show nothing, so a new default here would
    /// send them to files by that name.
    /// </summary>
    private static string Colour(int element) => (AttributeType)element switch
    {
        AttributeType.Rhythm => "Red",
        AttributeType.Melody => "Blue",
        AttributeType.Harmony => "Green",
        AttributeType.All => "RGB",
        _ => "",
    };
}
