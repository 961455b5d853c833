using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Events;

/// <summary>Tells a player once how an event has ended, and sends what the place brings.</summary>
internal static class EventResults
{
    /// <summary>The result of the event that has ended last; none if the player has taken no part or knows it.</summary>
    public static MypageRankingResult? TakeResult(this Player player, DateTime now)
    {
        if (player.Events.FindLast(round => round is { Result: null, RankedPoints: > 0 } && EndOf(round) < now) is not { } round)
            return null;

        var turn = new EventTurn(MasterUtil.Get<MstEvents>(round.EventId), Define.Event.EventState.End, new(round.Start, EndOf(round)), now);
        var ranking = new EventRanking(turn, now);
        var (place, band) = (ranking.PlaceOf(round.RankedPoints), ranking.BandOf(round.RankedPoints)!);
        round.Result = new(place, band.medalRank);
        var prizes = MasterUtil.GetTable<MstEventRankingAchieves>()
            .Where(prize => prize.eventId == round.EventId && prize.mstEventRankingBorderId == band.id)
            .Select(prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum))
            .ToArray();
        foreach (var prize in prizes)
            player.Send(prize, $"「{turn.Mst.name}」の{(place > 0 ? "順位" : "参加")}のごほうび", now);
        return new() { EventId = round.EventId, Ranking = place, MedalRank = band.medalRank, RewardList = prizes };
    }

    /// <summary>The tables may speak of another time by now; an event always lasts as long.</summary>
    private static DateTime EndOf(EventRound round)
    {
        var mst = MasterUtil.Get<MstEvents>(round.EventId);
        var period = Period.Of(mst.startAt, mst.endAt);
        return round.Start + (period.End - period.Start);
    }
}
