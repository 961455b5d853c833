/*
 * Gives chapters and places one shape, whether the row comes from the main story's tables or an
 * event's. The getters take an id and an event type and hand EventTables.Choose two functions, one
 * per table; the function that runs finds the row and wraps it. The one-argument constructors copy
 * the shared columns and keep the source row, leaving the other source null, so callers can tell
 * where a record came from.
 */
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Masters;

/// <summary>A chapter of the main story or of an event.</summary>
public sealed record MstChapterCompatible(
    MstChapters? MstChapter, MstEventChapters? MstEventChapter, int id, string? name, string? title, int mstMusicId)
{
    public MstChapterCompatible(MstChapters mst) : this(mst, null, mst.id, mst.name, mst.title, mst.mstMusicId)
    {
    }

    /// <summary>
    /// mstMusicId takes the event row's mstEventMusicId, so the number is only meaningful together
    /// with the kind of source row.
    /// </summary>
    public MstChapterCompatible(MstEventChapters mst) : this(null, mst, mst.id, mst.name, mst.title, mst.mstEventMusicId)
    {
    }

    public static MstChapterCompatible GetMstChapter(int chapterId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => new MstChapterCompatible(
            EventTables.Find<MstChapters>(chapterId, $"章マスタが見つかりません！ chapterId:{chapterId}")),
        () => new MstChapterCompatible(
            EventTables.Find<MstEventChapters>(chapterId, $"イベント章マスタが見つかりません！ chapterId:{chapterId}")),
        "ChapterType");

    public static MstChapterCompatible GetMstChapter(int chapterId, int eventType) =>
        GetMstChapter(chapterId, (EventTypes)eventType);
}

/// <summary>A place of the main story or of an event.</summary>
public sealed record MstPlaceCompatible(
    MstPlaces? MstPlace, MstEventPlaces? MstEventPlace, int id, string? name, int backgroundId)
{
    public MstPlaceCompatible(MstPlaces mst) : this(mst, null, mst.id, mst.name, mst.backgroundId)
    {
    }

    public MstPlaceCompatible(MstEventPlaces mst) : this(null, mst, mst.id, mst.name, mst.backgroundId)
    {
    }

    public static MstPlaceCompatible GetMstPlace(int placeId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => new MstPlaceCompatible(
            EventTables.Find<MstPlaces>(placeId, $"場所マスタが見つかりません！ placeId:{placeId}")),
        () => new MstPlaceCompatible(
            EventTables.Find<MstEventPlaces>(placeId, $"イベント場所マスタが見つかりません！ placeId:{placeId}")),
        "PlaceType");

    /// <summary>
    /// The cast checks nothing: a number that EventTypes does not define reaches the other overload
    /// unchanged.
    /// </summary>
    public static MstPlaceCompatible GetMstPlace(int placeId, int eventType) => GetMstPlace(placeId, (EventTypes)eventType);
}
