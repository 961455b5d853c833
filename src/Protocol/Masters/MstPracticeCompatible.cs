/*
 * Gives practice stages, their drops and their goals one shape for the main story and events. Each
 * getter hands EventTables.Choose one function per source: single stages are found by id, and
 * lists are filtered by chapter or by practice. Stages and goals keep their source row beside the
 * copied columns, with the other source null, while drops become plain Item objects that no longer
 * show their table. A drop campaign replaces the usual drops only on the main story's side.
 */
using Clubroom.Protocol.Api;
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Masters;

/// <summary>A practice stage of the main story or of an event.</summary>
public sealed record MstPracticeCompatible(
    MstPractices? MstPractice, MstEventPractices? MstEventPractice, int id, int consumeStamina, int borderB, int borderA,
    int borderS, int mstChapterId, int mstPlaceId, int element)
{
    /// <summary>
    /// Passed to EventTables.Choose by both stage getters, so that they report the same kind.
    /// </summary>
    private const string Kind = "PracticeType";

    public MstPracticeCompatible(MstPractices mst)
        : this(
            mst, null, mst.id, mst.consumeStamina, mst.borderB, mst.borderA, mst.borderS, mst.mstChapterId, mst.mstPlaceId,
            mst.element)
    {
    }

    /// <summary>
    /// The event's chapter and place ids land in mstChapterId and mstPlaceId. They number rows of
    /// the event tables, so pass the same event type when looking them up.
    /// </summary>
    public MstPracticeCompatible(MstEventPractices mst)
        : this(
            null, mst, mst.id, mst.consumeStamina, mst.borderB, mst.borderA, mst.borderS, mst.mstEventChapterId,
            mst.mstEventPlaceId, mst.element)
    {
    }

    /// <summary>
    /// Each lookup sits in a function together with its message, so a row is searched for, and the
    /// text built, only when that function is called.
    /// </summary>
    public static MstPracticeCompatible GetMstParactice(int stageId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => new MstPracticeCompatible(
            EventTables.Find<MstPractices>(stageId, $"曲練マスタが見つかりません！ stageId:{stageId}")),
        () => new MstPracticeCompatible(
            EventTables.Find<MstEventPractices>(stageId, $"イベント曲練マスタが見つかりません！ stageId:{stageId}")),
        Kind);

    public static MstPracticeCompatible GetMstParactice(int stageId, int eventType) =>
        GetMstParactice(stageId, (EventTypes)eventType);

    /// <summary>
    /// chapterId is compared with mstChapterId or mstEventChapterId depending on the source; the
    /// same number can therefore give unrelated stages under another event type.
    /// </summary>
    public static MstPracticeCompatible[] GetMstParactices(int chapterId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => EventTables.Select<MstPractices, MstPracticeCompatible>(mst => mst.mstChapterId == chapterId, mst => new(mst)),
        () => EventTables.Select<MstEventPractices, MstPracticeCompatible>(
            mst => mst.mstEventChapterId == chapterId, mst => new(mst)),
        Kind);

    public static MstPracticeCompatible[] GetMstParactices(int chapterId, int eventType) =>
        GetMstParactices(chapterId, (EventTypes)eventType);
}

/// <summary>What a practice can drop.</summary>
public static class MstPracticeDropsCompatible
{
    /// <param name="limitedDropTermId">A running drop campaign, whose items take the place of the usual ones; else 0.</param>
    public static Item[] Get(int practiceId, EventTypes eventType, int limitedDropTermId) => EventTables.Choose(
        eventType,
        () => limitedDropTermId != 0
            ? EventTables.Select<MstPracticeLimitedDrops, Item>(
                mst => mst.mstPracticeId == practiceId && mst.limitedDropTermId == limitedDropTermId,
                mst => Item.Create(mst.itemId, mst.itemType, 0))
            : EventTables.Select<MstPracticeDrops, Item>(
                mst => mst.mstPracticeId == practiceId, mst => Item.Create(mst.itemId, mst.itemType, 0)),
        () => EventTables.Select<MstEventPracticeDrops, Item>(
            mst => mst.mstEventPracticeId == practiceId, mst => Item.Create(mst.itemId, mst.itemType, 0)),
        "EventType");

    /// <summary>
    /// limitedDropTermId has an effect only for the main story, where 0 selects the usual drops and
    /// any other number reads the campaign's table alone, without adding the usual ones. For events
    /// it is ignored.
    /// </summary>
    public static Item[] Get(int practiceId, int eventType, int limitedDropTermId) =>
        Get(practiceId, (EventTypes)eventType, limitedDropTermId);
}

/// <summary>A goal of a practice and its reward.</summary>
public sealed record MstPracticeAchievesCompatible(
    MstPracticeAchieves? MstPracticeAchieves, MstEventPracticeAchieves? MstEventPracticeAchieves, int id, int mstPracticeId,
    int itemType, int itemId, int itemNum, string? title)
{
    public MstPracticeAchievesCompatible(MstPracticeAchieves mst)
        : this(mst, null, mst.id, mst.mstPracticeId, mst.itemType, mst.itemId, mst.itemNum, mst.title)
    {
    }

    /// <summary>
    /// mstPracticeId receives mstEventPracticeId, the same column by which Get filters event goals.
    /// </summary>
    public MstPracticeAchievesCompatible(MstEventPracticeAchieves mst)
        : this(null, mst, mst.id, mst.mstEventPracticeId, mst.itemType, mst.itemId, mst.itemNum, mst.title)
    {
    }

    /// <summary>
    /// Matches on the practice, not on the goal's own id, so a practice with three goals gives
    /// three elements.
    /// </summary>
    public static MstPracticeAchievesCompatible[] Get(int practiceId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => EventTables.Select<MstPracticeAchieves, MstPracticeAchievesCompatible>(
            mst => mst.mstPracticeId == practiceId, mst => new(mst)),
        () => EventTables.Select<MstEventPracticeAchieves, MstPracticeAchievesCompatible>(
            mst => mst.mstEventPracticeId == practiceId, mst => new(mst)),
        "EventType");

    /// <summary>
    /// Converts the number without checking it; the choice of table is left to the overload above.
    /// </summary>
    public static MstPracticeAchievesCompatible[] Get(int practiceId, int eventType) => Get(practiceId, (EventTypes)eventType);
}
