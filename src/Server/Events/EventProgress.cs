using Clubroom.Server.Players;
using static Define.Event;

namespace Clubroom.Server.Events;

/// <summary>How far a player has come on the way to an event's special concert.</summary>
internal static class EventProgress
{
    public static int PercentOf(EventRound round) => Math.Min(100, (int)(100L * round.Points / EventStages.SpecialPrizeOf(round.EventId).point));

    /// <summary>Whether the story still leads the player on, to the special concert; a raid's ends when that is cleared.</summary>
    public static bool IsInStory(EventTurn turn, EventRound round) =>
        turn.Type is EventTypes.RaidEvent ? !RaidConcerts.IsStoryOver(round) : round.Points < EventStages.SpecialPrizeOf(turn.Id).point;

    /// <summary>What decides over instruments: the progress of a raid, the points of other events.</summary>
    public static int ReachedIn(Player player, EventTurn turn)
    {
        var round = player.RoundOf(turn);
        return turn.Type is EventTypes.RaidEvent ? PercentOf(round) : round.Points;
    }

    /// <summary>How many stages still lie ahead up to the special concert.</summary>
    public static int StagesAhead(EventRound round)
    {
        var last = EventStages.SpecialPrizeOf(round.EventId).point;
        return EventStages.PrizesOf(round.EventId).Count(prize => round.Points < prize.point && prize.point <= last);
    }
}
