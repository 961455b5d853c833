using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Events;

/// <summary>The plays of an event's special concert: three a day, and invitations, which are won or bought and stay.</summary>
internal static class EventPlays
{
    private const int PlaysADay = 3;

    public static int PlaysLeft(this Player player, EventTurn turn, DateTime now) => PlaysOfToday(player.RoundOf(turn).Concerts, now) + player.Invitations(turn);

    /// <summary>The event's item that stands for a play.</summary>
    public static int InvitationOf(EventTurn turn) => MasterUtil.GetTable<MstItemEventChallengeCounts>().FirstOrDefault(item => item.eventId == turn.Id)?.id ?? 0;

    public static int Invitations(this Player player, EventTurn turn) => player.Count(ItemType.EventChallengeRecovery, InvitationOf(turn));

    /// <summary>Takes a play of today, or else an invitation.</summary>
    /// <exception cref="Refusal">There is none left.</exception>
    public static void TakePlay(this Player player, EventTurn turn, DateTime now)
    {
        var season = player.RoundOf(turn).Concerts;
        if (PlaysOfToday(season, now) > 0)
        {
            season.FreePlays.Note(now);
            return;
        }
        player.Pay(ItemType.EventChallengeRecovery, InvitationOf(turn), 1);
        season.ShownInvitations = Math.Min(season.ShownInvitations, player.Invitations(turn));
    }

    private static int PlaysOfToday(ConcertSeason season, DateTime now) => Math.Max(0, PlaysADay - season.FreePlays.On(now));
}
