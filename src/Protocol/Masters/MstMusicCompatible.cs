/*
 * Gives music and its score notes one shape for the main story and events. The getters pass
 * EventTables.Choose one function per source; a piece is found by its id, while a score is the
 * array of rows that share a musicId. The one-argument constructors copy the common columns, fill
 * in constants where a source has no value to copy, and set only their own source row.
 */
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Masters;

/// <summary>A piece of music of the main story or of an event.</summary>
/// <param name="totalTempo">Beats in a bar.</param>
public sealed record MstMusicCompatible(
    MstMusics? MstMusic, MstEventMusics? MstEventMusic, string? name, int letsCheckBgmId, int concertBgmId, int totalTempo)
{
    /// <summary>
    /// Main story music gets a fixed 4 beats in a bar; only event rows bring their own totalTempo.
    /// </summary>
    public MstMusicCompatible(MstMusics mst) : this(mst, null, mst.name, mst.letsCheckBgmId, mst.concertBgmId, 4)
    {
    }

    /// <summary>
    /// concertBgmId is 0 for event music, so check MstEventMusic before treating it as an id.
    /// </summary>
    public MstMusicCompatible(MstEventMusics mst) : this(null, mst, mst.name, mst.letsCheckBgmId, 0, mst.totalTempo)
    {
    }

    public static MstMusicCompatible GetMstMusic(int musicId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => new MstMusicCompatible(
            EventTables.Find<MstMusics>(musicId, $"楽曲マスタが見つかりません！ MusicId:{musicId}")),
        () => new MstMusicCompatible(
            EventTables.Find<MstEventMusics>(musicId, $"イベント楽曲マスタが見つかりません！ MusicId:{musicId}")),
        "MusicType");

    public static MstMusicCompatible GetMstMusic(int musicId, int eventType) => GetMstMusic(musicId, (EventTypes)eventType);
}

/// <summary>What one of the players does in a piece.</summary>
public sealed record MstMusicScoreCompatible(
    MstMusicScores? MstMusicScore, MstEventMusicScores? MstEventMusicScore, int musicId, int order, int interval, int time)
{
    /// <summary>
    /// The row's own id is not copied; reach it through the source row if needed.
    /// </summary>
    public MstMusicScoreCompatible(MstMusicScores mst) : this(mst, null, mst.musicId, mst.order, mst.interval, mst.time)
    {
    }

    public MstMusicScoreCompatible(MstEventMusicScores mst) : this(null, mst, mst.musicId, mst.order, mst.interval, mst.time)
    {
    }

    /// <summary>
    /// Both functions filter on the musicId column, so one piece yields one element per matching
    /// row.
    /// </summary>
    public static MstMusicScoreCompatible[] GetMstMusicScore(int musicId, EventTypes eventType) => EventTables.Choose(
        eventType,
        () => EventTables.Select<MstMusicScores, MstMusicScoreCompatible>(mst => mst.musicId == musicId, mst => new(mst)),
        () => EventTables.Select<MstEventMusicScores, MstMusicScoreCompatible>(mst => mst.musicId == musicId, mst => new(mst)),
        "MusicType");

    public static MstMusicScoreCompatible[] GetMstMusicScore(int musicId, int eventType) =>
        GetMstMusicScore(musicId, (EventTypes)eventType);
}
