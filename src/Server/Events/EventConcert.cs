using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Events;

/// <summary>A concert of an event, at the level and with the attribute at which it is played.</summary>
internal sealed record EventConcert(EventTurn Turn, MstEventConcerts Mst, int Level, AttributeType Element)
{
    /// <summary>A raid has no table of points: its concerts bring a share of the score that clears them.</summary>
    private const int ShareOfRaid = 10, ShareOfSpecialRaid = 5;

    public ConcertType Type => (ConcertType)Mst.eventConcertType;

    public bool IsAnniversary => Type is ConcertType.Anniversary or ConcertType.AnniversaryEncore;

    /// <summary>It takes one of the few plays, and nobody plays it often at once.</summary>
    public bool TakesPlay => Turn.Type is not EventTypes.RaidEvent && Type is ConcertType.SP or ConcertType.Anniversary;

    /// <summary>It takes tickets, and can be played at any level.</summary>
    public bool TakesTickets => Turn.Type is not EventTypes.RaidEvent && Type < ConcertType.SP;

    /// <summary>Everything in it can count up to five times, for as much SP.</summary>
    public bool TakesBoost => !TakesTickets && !IsAnniversary;

    public int Tickets => TakesTickets ? TicketLevel.consumeTicketNum : 0;

    private MstTicketEventNormalConcertLevels TicketLevel => MasterUtil.First(EventRules.TicketConcertLevels(Mst.mstEventChapterId), level => level.level == Level);

    private MstTicketEventProdConcertLevels SpecialLevel => MasterUtil.GetFirst<MstTicketEventProdConcertLevels>(IsMine);

    private MstAnnivEventProdConcertLevels AnniversaryLevel => MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(IsMine);

    /// <summary>The concert that a player may play now.</summary>
    /// <param name="level">What the player has chosen, where there is a choice; so is the attribute.</param>
    /// <exception cref="Refusal">It isn't open, or not any longer.</exception>
    public static EventConcert Enter(Call call, EventTurn turn, int id, int level, AttributeType element)
    {
        var (book, season) = (call.Player.OpenStages(turn), call.Player.RoundOf(turn).Concerts);
        var mst = MasterUtil.Find<MstEventConcerts>(id);
        if (season.Appeared.Find(concert => concert.ConcertId == id && concert.IsThere(call.Now)) is { } appeared)
            return new(turn, mst!, appeared.Level, appeared.Element);
        if (mst is null || !book.Concerts.ContainsKey(id) || turn.Type is EventTypes.RaidEvent && !IsStoryAhead(mst, season) || mst.eventConcertType == (int)ConcertType.AnniversaryEncore)
            throw new Refusal(RvbExceptionCode.STAGE_EXPIRED, "この合奏は、もう終わりました");

        var concert = new EventConcert(turn, mst, 1, season.Element);
        if (turn.Type is EventTypes.RaidEvent)
            return concert;
        if (level < 1 || level > concert.HighestLevel(season))
            throw new Refusal(RvbExceptionCode.ApiException, "そのレベルはえらべません");
        return concert with { Level = level, Element = concert.TakesTickets ? Checked(element) : season.Element };
    }

    /// <summary>The highest level that can be chosen: every one of a normal concert, else the one after the last that was cleared.</summary>
    public int HighestLevel(ConcertSeason season) => TakesTickets
        ? EventRules.TicketConcertLevels(Mst.mstEventChapterId).Length
        : Math.Min(season.ClearedLevels.GetValueOrDefault(Mst.id) + 1, Levels(Mst, Turn.Type));

    /// <summary>How many levels a concert has that isn't played for tickets.</summary>
    public static int Levels(MstEventConcerts mst, EventTypes type) => type switch
    {
        EventTypes.RaidEvent => MasterUtil.GetTable<MstEventConcertLevels>().Count(level => level.mstEventConcertId == mst.id),
        EventTypes.AnniversaryEvent => MasterUtil.GetTable<MstAnnivEventProdConcertLevels>().Count(level => level.mstEventConcertId == mst.id),
        _ => MasterUtil.GetTable<MstTicketEventProdConcertLevels>().Count(level => level.mstEventConcertId == mst.id),
    };

    public bool IsCleared(int score) => score >= Mst.ScoreToClear(Turn.Type, Level);

    public ConcertRank RankOf(int score) => Mst.RankOf(Turn.Type, Level, score);

    /// <summary>The event's points for one play, without those for special cards.</summary>
    /// <param name="item">What the player has used to get more of them.</param>
    /// <returns>The points of the concert itself, and what motivation and item add.</returns>
    public (int Points, int Bonus) PointsFor(int score, int motivationLevel, MstItemEventPointBoosts? item)
    {
        if (TakesTickets)
            return (TicketLevel.PointsFor(RankOf(score)), 0);
        var more = item?.MotivationPoints(motivationLevel) ?? 0;
        if (IsAnniversary)
            return (AnniversaryLevel.PointsFor(RankOf(score)), AnniversaryLevel.MotivationPoints(RankOf(score), motivationLevel) + more);
        if (!IsCleared(score))
            return (0, 0);
        return Turn.Type is EventTypes.RaidEvent
            ? (Mst.ScoreToClear(Turn.Type, Level) / (Type is ConcertType.SP or ConcertType.Scenario ? ShareOfSpecialRaid : ShareOfRaid), 0)
            : (SpecialLevel.acquiredPoint, SpecialLevel.MotivationPoints(motivationLevel) + more);
    }

    /// <summary>What a play adds to the motivation.</summary>
    public int MotivationFor(int score) => TakesTickets ? TicketLevel.MotivationExpFor(RankOf(score)) : 0;

    /// <summary>All concerts of a raid appear by themselves, but for the one that ends its story, once.</summary>
    private static bool IsStoryAhead(MstEventConcerts mst, ConcertSeason season) => mst.eventConcertType == (int)ConcertType.Scenario && !season.ClearedLevels.ContainsKey(mst.id);

    private bool IsMine(MstTicketEventProdConcertLevels level) => level.mstEventConcertId == Mst.id && level.level == Level;

    private bool IsMine(MstAnnivEventProdConcertLevels level) => level.mstEventConcertId == Mst.id && level.level == Level;

    private static AttributeType Checked(AttributeType element) =>
        element is AttributeType.Rhythm or AttributeType.Melody or AttributeType.Harmony ? element : throw new Refusal(RvbExceptionCode.ApiException, "その属性はえらべません");
}

/// <summary>A concert of an event that was paid for and worked out, and whose result has not been booked yet.</summary>
internal sealed class OpenEventConcert
{
    public int ConcertId, Level, Sp;
    public AttributeType Element;

    /// <summary>How often everything in it counts, and how many plays it stands for.</summary>
    public int Boost = 1, Plays = 1;

    /// <summary>What the cards add for the event: of high effects, of weak ones, and of cards that it has given away.</summary>
    public int[] SpecialPoints = [0, 0, 0];

    /// <summary>The formation as it was at the start.</summary>
    public CardFormation Formation = new();

    public ConcertEventReplayContents Play = new();
}
