using Clubroom.Protocol.Api;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>More plays of an event's special concert for notes, and the formation for those of an anniversary.</summary>
internal sealed class EventPlayAnswers : AnswerFamily
{
    private const int MostAtOnce = 99;

    public EventPlayAnswers()
    {
        On(new TicketEventRecoveryConcertPlayCountItemListPost(), (call, wish) =>
        {
            var turn = Open(call, wish.event_id);
            var season = call.Player.RoundOf(turn).Concerts;
            season.PriceAskedOn = ClubTime.DayOf(call.Now);
            return new() { NotesRecoveryCount = season.Recoveries, NowChallengeNum = call.Player.PlaysLeft(turn, call.Now) };
        });
        On(new TicketEventRecoveryConcertPlayCountNotesPost(), (call, wish) => Recover(call, wish.challenge_recovery_count));

        On(new AnniversaryDeckChangePost(), (call, change) => new() { Formation = Change(call, change.MstCardIds) });
        On(new AnniversaryDeckAutoPost(), (call, wish) => new() { Formation = Change(call, AnniversaryTeam.Propose(call, Open(call, wish.EventId), (TeamAim)wish.StatusType)) });
        On(new AnniversaryDeckAutostatusTypeeventIdGet(), call => new() { CardIds = AnniversaryTeam.Propose(call, Open(call, call.Id(1)), (TeamAim)call.Id()) });
    }

    private static EventTurn Open(Call call, int eventId) => EventCalendar.OpenAt(call.Now) is { } turn && turn.Id == eventId ? turn : throw EventCalendar.Over();

    private static TicketEventRecoveryConcertPlayCountNotesContents Recover(Call call, int count)
    {
        var (player, turn) = (call.Player, EventCalendar.OpenAt(call.Now) ?? throw EventCalendar.Over());
        var season = player.RoundOf(turn).Concerts;
        if (season.PriceAskedOn != ClubTime.DayOf(call.Now))
            throw new Refusal(RvbExceptionCode.EVENT_RECOVERY_COUNT_RESET, "日付が変わりました");
        if (count is < 1 or > MostAtOnce || EventPlays.InvitationOf(turn) is not (> 0 and var invitation))
            throw new Refusal(RvbExceptionCode.ApiException, "その回数は回復できません");

        var price = EventRules.RecoveryPrice(turn.Id, season.Recoveries, count);
        player.Exchange([Item.Create(0, (int)ItemType.Money, price)], [Item.Create(invitation, (int)ItemType.EventChallengeRecovery, count)], call.Now);
        season.Recoveries += count;
        season.ShownInvitations = player.Invitations(turn);
        return new()
        {
            UsedNum = price,
            RecoveryNum = count,
            RecoveryAfterNum = player.PlaysLeft(turn, call.Now),
            IsRecoverySuccess = true,
            PossessionPaidNotesNum = player.PaidNotes,
            PossessionFreeNotesNum = player.FreeNotes,
        };
    }

    private static CardFormation Change(Call call, int[] cards)
    {
        var turn = EventCalendar.OpenAt(call.Now) ?? throw EventCalendar.Over();
        AnniversaryTeam.Change(call, turn, cards);
        return AnniversaryTeam.Describe(call, turn, call.Player.RoundOf(turn).Concerts.Element);
    }
}
