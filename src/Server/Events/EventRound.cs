using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;

namespace Clubroom.Server.Events;

/// <summary>What a player has done in an event this time. When it comes again, all but stories, memories and cards begins anew.</summary>
internal sealed class EventRound
{
    public int EventId;
    public DateTime Start;

    /// <summary>All points, and those that came too late for the ranking.</summary>
    public int Points, LatePoints;

    /// <summary>The stages that the points have opened, and what has been reached there.</summary>
    public StageBook Stages = new();

    public ConcertSeason Concerts = new();

    /// <summary>How many keepsakes each student has been given.</summary>
    public Dictionary<int, int> Gifts = [];

    /// <summary>None until the player has been told.</summary>
    public EventResult? Result;

    /// <summary>When that was, and with how many points.</summary>
    public DateTime ToldAt;
    public int ToldPoints;

    /// <summary>All that was sent for the place, whatever that was at the time.</summary>
    public List<Item> Sent = [];

    public int RankedPoints => Points - LatePoints;

    /// <summary>Whether the player knows the result. What was told while the clock was ahead need not be the end.</summary>
    public bool IsTold(DateTime now) => Result is not null && ClubTime.DayOf(ToldAt) <= ClubTime.DayOf(now) && ToldPoints == RankedPoints;
}

/// <summary>How an event ended for a player.</summary>
/// <param name="Rank">0 where there is no ranking.</param>
internal sealed record EventResult(int Rank, int Medal);

/// <summary>Finds what players have done in the events.</summary>
internal static class EventRounds
{
    public static EventRound RoundOf(this Player player, EventTurn turn)
    {
        var round = player.Events.Find(round => round.EventId == turn.Id && round.Start == turn.Period.Start);
        if (round is null)
            player.Events.Add(round = new() { EventId = turn.Id, Start = turn.Period.Start });
        return round;
    }

    /// <summary>The event that began at a time. The tables may speak of its next time by now; it always lasts as long.</summary>
    public static EventTurn TurnBegun(int eventId, DateTime start, DateTime now)
    {
        var mst = MasterUtil.Get<MstEvents>(eventId);
        var next = Period.Of(mst.startAt, mst.endAt);
        var end = start + (next.End - next.Start);
        return new(mst, now <= end ? EventState.Opend : EventState.End, new(start, end), end);
    }
}
