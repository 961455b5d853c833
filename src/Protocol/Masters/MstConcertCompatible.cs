/*
 * Builds one concert record from a main story row, from an event row, or from an event row joined
 * with the score borders of a level. GetMstConcert chooses by event type: the main story and raid
 * events need only the id, while ticket and anniversary events go through AtLevel, which chooses
 * again by the concert's own type. The constructors fill get-only properties, and a column that a
 * source lacks keeps its default of 0 or null. GetMstConcerts lists a chapter without levels and
 * therefore serves fewer event types.
 */
using MasterModel;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Protocol.Masters;

/// <summary>A concert of the main story, or one of an event at the level that the player has chosen.</summary>
public sealed record MstConcertCompatible
{
    private const string Kind = "ConcertType";

    public MstConcerts? MstConcert { get; }
    public MstEventConcerts? MstEventConcert { get; }
    public int id { get; }
    public string? name { get; }
    public int consumeSp { get; }
    public int borderB { get; }
    public int borderA { get; }
    public int borderS { get; }

    /// <summary>The score that clears an anniversary's concert; else 0.</summary>
    public int borderClear { get; }
    public int mstChapterId { get; }
    public int mstPlaceId { get; }
    public int element { get; }
    public int stageBonus { get; }
    public int concertIconId { get; }
    public ConcertType concertType { get; }
    public int consumeTicketNum { get; }

    /// <summary>
    /// Main story concerts are Normal by definition here; borderClear and consumeTicketNum stay 0.
    /// </summary>
    public MstConcertCompatible(MstConcerts mst)
    {
        MstConcert = mst;
        id = mst.id;
        name = mst.name;
        consumeSp = mst.consumeSp;
        borderB = mst.borderB;
        borderA = mst.borderA;
        borderS = mst.borderS;
        mstChapterId = mst.mstChapterId;
        mstPlaceId = mst.mstPlaceId;
        element = mst.element;
        stageBonus = mst.stageBonus;
        concertIconId = mst.concertIconId;
        concertType = ConcertType.Normal;
    }

    /// <summary>
    /// Leaves element, the three borders, borderClear and consumeTicketNum at 0. The two level
    /// constructors run this one first and then add the borders; concerts of raid events and those
    /// of type SP keep the zeros.
    /// </summary>
    public MstConcertCompatible(MstEventConcerts mst)
    {
        MstEventConcert = mst;
        id = mst.id;
        name = mst.name;
        consumeSp = mst.consumeSp;
        mstChapterId = mst.mstEventChapterId;
        mstPlaceId = mst.mstEventPlaceId;
        stageBonus = mst.stageBonus;
        concertIconId = mst.concertIconId;
        concertType = (ConcertType)mst.eventConcertType;
    }

    private MstConcertCompatible(MstEventConcerts mst, MstAnnivEventProdConcertLevels level) : this(mst)
    {
        borderB = level.borderBScore;
        borderA = level.borderAScore;
        borderS = level.borderSScore;
        borderClear = level.clearScore;
    }

    /// <summary>
    /// Only this constructor sets consumeTicketNum, and borderClear stays 0; the anniversary
    /// constructor does the reverse.
    /// </summary>
    private MstConcertCompatible(MstEventConcerts mst, MstTicketEventNormalConcertLevels level) : this(mst)
    {
        borderB = level.borderBScore;
        borderA = level.borderAScore;
        borderS = level.borderSScore;
        consumeTicketNum = level.consumeTicketNum;
    }

    /// <summary>
    /// concertLevel is ignored for the main story and raid events, so any number will do there. For
    /// the other kinds it must be at least 1 and have a row in the level table that fits the
    /// concert's type.
    /// </summary>
    public static MstConcertCompatible GetMstConcert(int stageId, EventTypes eventType, int concertLevel) => eventType switch
    {
        EventTypes.None => new(
            EventTables.Find<MstConcerts>(stageId, $"コンサートマスタが見つかりません！ stageId:{stageId}")),
        EventTypes.RaidEvent => new(FindEventConcert(stageId)),
        EventTypes.TicketEvent or EventTypes.AnniversaryEvent or EventTypes.RevivalTicketEvent =>
            AtLevel(FindEventConcert(stageId), concertLevel),
        _ => throw EventTables.Unknown(Kind, eventType),
    };

    public static MstConcertCompatible GetMstConcert(int stageId, int eventType, int concertLevel) =>
        GetMstConcert(stageId, (EventTypes)eventType, concertLevel);

    /// <summary>
    /// Accepts only None and RaidEvent and throws for every other type, including the ticket and
    /// anniversary events that GetMstConcert serves.
    /// </summary>
    public static MstConcertCompatible[] GetMstConcerts(int chapterId, EventTypes eventType) => eventType switch
    {
        EventTypes.None => EventTables.Select<MstConcerts, MstConcertCompatible>(
            mst => mst.mstChapterId == chapterId, mst => new(mst)),
        EventTypes.RaidEvent => EventTables.Select<MstEventConcerts, MstConcertCompatible>(
            mst => mst.mstEventChapterId == chapterId, mst => new(mst)),
        _ => throw EventTables.Unknown(Kind, eventType),
    };

    public static MstConcertCompatible[] GetMstConcerts(int chapterId, int eventType) =>
        GetMstConcerts(chapterId, (EventTypes)eventType);

    private static MstEventConcerts FindEventConcert(int stageId) =>
        EventTables.Find<MstEventConcerts>(stageId, $"イベントコンサートマスタが見つかりません！ stageId:{stageId}");

    /// <summary>
    /// Requires a level from 1 up; 0 and negative numbers throw before a table is read. The
    /// concert's type then decides which level table is searched.
    /// </summary>
    private static MstConcertCompatible AtLevel(MstEventConcerts concert, int level)
    {
        if (level < 1)
            throw new ArgumentException("レベルが0です");

        switch ((ConcertType)concert.eventConcertType)
        {
            case ConcertType.SP:
                // The row itself is not used: the call is there for its exception, since GetFirst
                // throws KeyNotFoundException when this SP concert has no such level. Without it,
                // a level that does not exist would return a concert as if it did.
                MasterUtil.GetFirst<MstTicketEventProdConcertLevels>(mst => mst.mstEventConcertId == concert.id && mst.level == level);
                return new(concert);
            case ConcertType.Anniversary or ConcertType.AnniversaryEncore:
                return new(
                    concert,
                    MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(
                        mst => mst.mstEventConcertId == concert.id && mst.level == level));
            default:
                // Only the chapter of the requested concert is passed on, so the result can have a
                // different id from the stageId asked for. If level 1 belongs to concert 71 and
                // level 2 to concert 72 of the same chapter, asking for 71 at level 2 returns 72.
                return AtTicketLevel(concert.mstEventChapterId, level);
        }
    }

    /// <summary>The levels of a chapter's ordinary concerts are spread over them: the level alone decides which one is played.</summary>
    private static MstConcertCompatible AtTicketLevel(int chapterId, int level)
    {
        // Level rows name a concert but are not matched by chapter directly, so the chapter's
        // concerts are collected first and used to filter them.
        var concerts = MasterUtil.GetTable<MstEventConcerts>().Where(mst => mst.mstEventChapterId == chapterId).ToArray();
        var row = MasterUtil.GetFirst<MstTicketEventNormalConcertLevels>(
            mst => mst.level == level && concerts.Any(concert => concert.id == mst.mstEventConcertId));
        // This First cannot come up empty, because the row was accepted only if its concert is in
        // the array.
        return new(concerts.First(concert => concert.id == row.mstEventConcertId), row);
    }
}
