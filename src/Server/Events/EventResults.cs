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
        if (player.Events.FindLast(round => round.RankedPoints > 0 && !round.IsTold(now) && EndOf(round) < now) is not { } round)
            return null;

        var result = Count(round);
        (round.Result, round.ToldAt, round.ToldPoints) = (result, now, round.RankedPoints);
        var name = MasterUtil.Get<MstEvents>(round.EventId).name;
        // Another place may have been told before, while the clock was ahead.
        var sent = round.Sent.ToDictionary(item => (item.ItemType, item.ItemId), item => item.ItemNum);
        var prizes = PrizesOf(round, result.Rank)
            .Select(prize => Item.Create(prize.ItemId, prize.ItemType, prize.ItemNum - sent.GetValueOrDefault((prize.ItemType, prize.ItemId))))
            .Where(prize => prize.ItemNum > 0).ToArray();
        round.Sent = Util.Item.MergeItemList(round.Sent.Concat(prizes));
        foreach (var prize in prizes)
            player.Send(prize, $"「{name}」の{(result.Rank > 0 ? "順位" : "参加")}のごほうび", now);
        return new() { EventId = round.EventId, Ranking = result.Rank, MedalRank = result.Medal, RewardList = prizes };
    }

    /// <summary>Points that came after the end count after all, if it was the clock that had come too far.</summary>
    public static void TakeLatePoints(this Player player, DateTime now)
    {
        foreach (var round in player.Events.Where(round => round.LatePoints > 0 && EndOf(round) >= now))
            round.LatePoints = 0;
    }

    /// <summary>Once, only the result itself was stored. What its place brings has been sent.</summary>
    public static void NoteSent(this Player player)
    {
        foreach (var round in player.Events)
        {
            if (round.Result is not { } told || MasterUtil.Find<MstEvents>(round.EventId) is null)
                continue;
            round.Sent = [.. PrizesOf(round, told.Rank)];
            // Another place than that of the points: it was told before the end, while the clock was ahead.
            round.ToldPoints = Count(round) == told ? round.RankedPoints : 0;
        }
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
            var (rank, medal) = round.Result is { } told && round.ToldPoints == round.RankedPoints ? told : Count(round);
            return new() { EventId = round.EventId, RankingNum = rank, MedalRank = medal, IsRankIn = rank > 0, IsArchived = true };
        }),
    ];

    private static EventResult Count(EventRound round)
    {
        var ranking = RankingOf(round);
        return ranking.ResultAt(ranking.PlaceOf(round.RankedPoints));
    }

    /// <summary>What a place brings, one entry for each thing.</summary>
    private static List<Item> PrizesOf(EventRound round, int place)
    {
        var band = RankingOf(round).BandAt(place);
        return Util.Item.MergeItemList(MasterUtil.GetTable<MstEventRankingAchieves>()
            .Where(prize => prize.eventId == round.EventId && prize.mstEventRankingBorderId == band?.id)
            .Select(prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum)));
    }

    /// <summary>The ranking as it stands when the event is over.</summary>
    private static EventRanking RankingOf(EventRound round)
    {
        var end = EndOf(round);
        return new(new(MasterUtil.Get<MstEvents>(round.EventId), Define.Event.EventState.End, new(round.Start, end), end), DateTime.MaxValue);
    }

    /// <summary>The tables may speak of another time by now; an event always lasts as long.</summary>
    private static DateTime EndOf(EventRound round)
    {
        var mst = MasterUtil.Get<MstEvents>(round.EventId);
        var period = Period.Of(mst.startAt, mst.endAt);
        return round.Start + (period.End - period.Start);
    }
}
