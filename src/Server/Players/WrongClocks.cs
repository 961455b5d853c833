using Clubroom.Protocol.Api;
using Clubroom.Server.Events;
using Clubroom.Server.Plays;

namespace Clubroom.Server.Players;

/// <summary>
/// Sets right what a clock that was ahead has left with a player. Nothing may wait until the true one has caught up: after
/// a clock that was a year ahead, that would take a year.
/// </summary>
internal static class WrongClocks
{
    /// <summary>Makes now of every time in the future from which something would count.</summary>
    public static void ComeBack(this Player player, DateTime now)
    {
        DateTime ByNow(DateTime time) => ClubTime.Earlier(time, now);

        NotesCounter.BringPassBack(player, now);
        player.TakeLatePoints(now);
        (player.Home.NoticesReadAt, player.Boards.PublicSince, player.Friends.HeardAt) = (ByNow(player.Home.NoticesReadAt), ByNow(player.Boards.PublicSince), ByNow(player.Friends.HeardAt));
        foreach (var request in player.Friends.Sent.Concat(player.Friends.Received))
            request.At = ByNow(request.At);
        foreach (var offer in player.Trades.Own)
            offer.VisitedUntil = ByNow(offer.VisitedUntil);
    }

    /// <summary>Gives players of earlier versions what is remembered now against wrong clocks.</summary>
    public static void Renew(Player player, byte[] content)
    {
        player.LatestLoginAt = player.LastLoginAt;
        // Whoever had bought notes before they first came had a clock that was behind.
        foreach (var notes in player.NotePurchases.Concat(player.EndedNotePurchases))
            notes.LatestLoginThen = player.CreatedAt;
        player.LoginBonuses.Logins.At = ApiJson.Read<Before>(content)!.LoginBonuses.CheckedAt;
        // Of a campaign with so many days, those before the last were never noted, but they were there.
        foreach (var bonus in player.LoginBonuses.Taken.Values)
            bonus.Earlier = [.. Enumerable.Range(1, Math.Max(0, bonus.Order - 1)).Select(days => ClubTime.DayOf(bonus.At).AddDays(-days)).Reverse()];
        player.NoteSent();
        var things = player.Items;
        player.Items = [];
        things.ForEach(player.Join);
    }

    private sealed class Before
    {
        public Bonuses LoginBonuses { get; set; } = new();
    }

    private sealed class Bonuses
    {
        public DateTime CheckedAt { get; set; }
    }
}
