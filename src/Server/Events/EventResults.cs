using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Events;

/// <summary>Tells how events have ended for a player, and sends once what the place brings.</summary>
internal static class EventResults
{
    /// <summary>The result of the event that has ended last; none if the player has taken no part or knows it.</summary>
    public static MypageRankingResult? TakeResult(this Player player, DateTime now)
    {
        if (player.Events.FindLast(round => round is { Result: null, RankedPoints: > 0 } && EndOf(round) < now) is not { } round)
            return null;

        var (result, band) = Count(round, now);
        round.Result = result;
        var name = MasterUtil.Get<MstEvents>(round.EventId).name;
        var prizes = MasterUtil.GetTable<MstEventRankingAchieves>()
            .Where(prize => prize.eventId == round.EventId && prize.mstEventRankingBorderId == band.id)
            .Select(prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum))
            .ToArray();
        foreach (var prize in prizes)
            player.Send(prize, $"「{name}」の{(result.Rank > 0 ? "順位" : "参加")}のごほうび", now);
        return new() { EventId = round.EventId, Ranking = result.Rank, MedalRank = result.Medal, RewardList = prizes };
    }

    /// <summary>How each event in which a player has taken part has ended the last time, the newest first.</summary>
    public static Protocol.Api.EventResult[] ListResults(this Player player, DateTime now) =>
    [
        .. player.Events.Where(round => round.RankedPoints > 0)
            .GroupBy(round => round.EventId, (_, rounds) => rounds.OrderBy(round => EndOf(round) < now).ThenBy(round => round.Start).Last())
            .OrderByDescending(round => round.Start).Select(round =>
        {
            if (EndOf(round) >= now)
                return new Protocol.Api.EventResult { EventId = round.EventId };
            var (rank, medal) = round.Result ?? Count(round, now).Result;
            return new() { EventId = round.EventId, RankingNum = rank, MedalRank = medal, IsRankIn = rank > 0, IsArchived = true };
        }),
    ];

    private static (EventResult Result, MstEventRankingBorders Band) Count(EventRound round, DateTime now)
    {
        var ranking = new EventRanking(new(MasterUtil.Get<MstEvents>(round.EventId), Define.Event.EventState.End, new(round.Start, EndOf(round)), now), now);
        var band = ranking.BandOf(round.RankedPoints)!;
        return (new(ranking.PlaceOf(round.RankedPoints), band.medalRank), band);
    }

    /// <summary>The tables may speak of another time by now; an event always lasts as long.</summary>
    private static DateTime EndOf(EventRound round)
    {
        var mst = MasterUtil.Get<MstEvents>(round.EventId);
        var period = Period.Of(mst.startAt, mst.endAt);
        return round.Start + (period.End - period.Start);
    }
}
