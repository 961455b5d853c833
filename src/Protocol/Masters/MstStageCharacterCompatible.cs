/*
 * Finds the students on a chapter's stages and gives main story and event rows one shape. A single
 * student is looked up by chapter and character together, through EventTables.Choose with one
 * function per source. The practice lookup differs only for the main story, where it falls back to
 * another chapter's row; both event lookups share FindOfEvent. The list getter chooses by its own
 * switch and accepts only the main story and raid events.
 */
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Masters;

/// <summary>A student who stands on the stages of a chapter, in the main story or in an event.</summary>
public sealed record MstStageCharacterCompatible(
    MstStageCharacters? MstStageCharacter, MstEventStageCharacters? MstEventStageCharacter, int id, int mstChapterId,
    int mstCharacterId, int mstStageCharacterSkillId, int costumeId, string? skillName)
{
    private const string Kind = "StageCharacterType";

    /// <summary>
    /// Main story students get the fixed costumeId 1; event rows bring their own.
    /// </summary>
    public MstStageCharacterCompatible(MstStageCharacters mst)
        : this(mst, null, mst.id, mst.mstChapterId, mst.mstCharacterId, mst.mstStageCharacterSkillId, 1, mst.skillName)
    {
    }

    public MstStageCharacterCompatible(MstEventStageCharacters mst)
        : this(
            null, mst, mst.id, mst.mstEventChapterId, mst.mstCharacterId, mst.mstStageCharacterSkillId, mst.costumeId,
            mst.skillName)
    {
    }

    public static MstStageCharacterCompatible GetMstStageCharacter(int chapterId, int characterId, EventTypes eventType) =>
        EventTables.Choose(
            eventType,
            () => new MstStageCharacterCompatible(EventTables.Find<MstStageCharacters>(
                mst => mst.mstCharacterId == characterId && mst.mstChapterId == chapterId, NotFound(chapterId, characterId))),
            () => FindOfEvent(chapterId, characterId),
            Kind);

    public static MstStageCharacterCompatible GetMstStageCharacter(int chapterId, int characterId, int eventType) =>
        GetMstStageCharacter(chapterId, characterId, (EventTypes)eventType);

    /// <summary>In practice, students of the main story also stand in for chapters in which they have no place of their own.</summary>
    public static MstStageCharacterCompatible GetMstPracticeStageCharacter(int chapterId, int characterId, EventTypes eventType) =>
        EventTables.Choose(
            eventType,
            () =>
            {
                // Narrowing to the character first lets both choices below work on the same rows,
                // in table order.
                var places = MasterUtil.GetTable<MstStageCharacters>().Where(mst => mst.mstCharacterId == characterId).ToArray();
                // The exact chapter wins, then the student's first row, and only a student without
                // rows throws. With rows for chapters 1 and 3, asking for 3 gives that row, and
                // asking for 2 gives the row of chapter 1. The result then carries mstChapterId 1,
                // not the chapter asked for.
                return new MstStageCharacterCompatible(
                    places.FirstOrDefault(mst => mst.mstChapterId == chapterId)
                    ?? places.FirstOrDefault()
                    ?? throw new KeyNotFoundException(NotFound(chapterId, characterId)));
            },
            () => FindOfEvent(chapterId, characterId),
            Kind);

    /// <summary>Everyone of the main story, or of a raid event those of the chapters up to this one.</summary>
    public static MstStageCharacterCompatible[] GetMstStageCharacters(int chapterId, EventTypes eventType) => eventType switch
    {
        EventTypes.None => EventTables.Select<MstStageCharacters, MstStageCharacterCompatible>(_ => true, mst => new(mst)),
        EventTypes.RaidEvent => EventTables.Select<MstEventStageCharacters, MstStageCharacterCompatible>(
            mst => mst.mstEventChapterId <= chapterId, mst => new(mst)),
        _ => throw EventTables.Unknown(Kind, eventType),
    };

    private static MstStageCharacterCompatible FindOfEvent(int chapterId, int characterId) =>
        new(EventTables.Find<MstEventStageCharacters>(
            mst => mst.mstEventChapterId == chapterId && mst.mstCharacterId == characterId,
            "イベント" + NotFound(chapterId, characterId)));

    private static string NotFound(int chapterId, int characterId) =>
        $"ステージキャラマスタが見つかりません！ chapter:{chapterId}, character:{characterId}";
}
