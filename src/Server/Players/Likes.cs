using Clubroom.Protocol.Api;
using MasterModel;

namespace Clubroom.Server.Players;

internal sealed class Like
{
    /// <summary>The other player.</summary>
    public int Id;

    public DateTime At;

    /// <summary>Received, but the player has not been told yet.</summary>
    public bool IsNew;
}

/// <summary>Whom a player has liked, and who liked the player; the newest come first.</summary>
internal sealed class LikeBook
{
    public List<Like> Received = [], Sent = [];
    public int TotalReceived;

    /// <summary>The hours at which visitors have come by, so that a clock that was set back brings nobody twice.</summary>
    public List<DateTime> Visits = [];

    public bool HasLiked(int id, DateTime now) => Sent.Exists(like => like.Id == id && ClubTime.IsSameDay(like.At, now));

    public static int On(List<Like> likes, DateTime day) => likes.Count(like => ClubTime.IsSameDay(like.At, day));
}

/// <summary>Lets players like each other's boards, and pays medals for it on either side.</summary>
internal static class Likes
{
    public const int PaidADay = 10;

    private const int Medals = 10, Kept = 30, KeptVisits = 60, FirstVisitors = 2;

    private static readonly int[] VisitingHours = [7, 13, 19];
    private static readonly TimeSpan LongestAbsence = TimeSpan.FromDays(7);

    /// <summary>Likes somebody, whatever has become of their board. A second like on one day changes nothing.</summary>
    public static GoodMedalInfoData Like(this Player player, Person other, DateTime now)
    {
        var likes = player.Likes;
        if (likes.HasLiked(other.Id, now))
            return player.Pay(0, likes.Sent, now);
        Add(likes.Sent, new() { Id = other.Id, At = now });
        if (other.Teacher is null)
            other.Player.Receive(player.Id, now);
        player.Do(Deed.SendLike);
        return player.Pay(LikeBook.On(likes.Sent, now) <= PaidADay ? 1 : 0, likes.Sent, now);
    }

    /// <summary>Tells once of the likes that have come in, and pays for them.</summary>
    public static MypageMyBoardGood TellOfLikes(this Player player, DateTime now)
    {
        player.WaitForVisitors(now);
        var likes = player.Likes.Received;
        var news = likes.FindAll(like => like.IsNew);
        var paid = news.Select(like => ClubTime.DayOf(like.At)).Distinct().Sum(day => PaidOn(day, withNew: true) - PaidOn(day, withNew: false));
        foreach (var like in news)
        {
            like.IsNew = false;
            player.Do(Deed.ReceiveLike);
        }
        return new() { ReceiveGoodNum = news.Count, MedalInfo = player.Pay(paid, likes, now) };

        int PaidOn(DateOnly day, bool withNew) => Math.Min(PaidADay, likes.Count(like => ClubTime.DayOf(like.At) == day && (withNew || !like.IsNew)));
    }

    /// <summary>Lets the teachers in who have come by since, a week at most.</summary>
    public static void WaitForVisitors(this Player player, DateTime now)
    {
        if (player.Boards.Public is not { } board)
            return;
        var (likes, stickers) = (player.Likes, BoardLayout.Read(board.Layout).StickerDataList.Length);
        var since = player.Boards.PublicSince > now - LongestAbsence ? player.Boards.PublicSince : now - LongestAbsence;
        for (var day = since.Date; day <= now; day = day.AddDays(1))
        {
            var visitors = VisitorsOn(player, day, stickers);
            foreach (var (hour, turn) in VisitingHours.Select((hour, turn) => (day.AddHours(hour), turn)).Where(visit => visit.Item1 > since && visit.Item1 <= now && !likes.Visits.Contains(visit.Item1)))
            {
                likes.Visits.Add(hour);
                foreach (var id in visitors.Where((_, i) => i % VisitingHours.Length == turn))
                    player.Receive(id, hour);
            }
        }
        likes.Visits = [.. likes.Visits.TakeLast(KeptVisits)];
    }

    /// <summary>Who shows a board for the first time need not wait for the next visitors.</summary>
    public static void BringFirstVisitors(this Player player, DateTime now)
    {
        foreach (var id in VisitorsOn(player, now.Date, stickers: 0).TakeLast(FirstVisitors))
            player.Receive(id, now);
    }

    /// <summary>From 2 to 12 of the cast, more for a board with more on it.</summary>
    private static int[] VisitorsOn(Player player, DateTime day, int stickers)
    {
        var dice = People.Dice(player.Id, day, "visitors of the board");
        int[] cast = [.. People.Cast.Select(person => person.Id)];
        dice.Shuffle(cast);
        return cast[..(2 + dice.Next(5) + stickers * 6 / Define.MyBoard.MAX_PASTE_ITEM_CAPACITY)];
    }

    private static void Receive(this Player player, int id, DateTime at)
    {
        if (player.Likes.Received.Exists(like => like.Id == id && ClubTime.IsSameDay(like.At, at)))
            return;
        Add(player.Likes.Received, new() { Id = id, At = at, IsNew = true });
        player.Likes.TotalReceived++;
    }

    /// <summary>Beside the history, the likes of the last days are kept, for their numbers are limited.</summary>
    private static void Add(List<Like> likes, Like like)
    {
        likes.Insert(0, like);
        var forgotten = likes.Skip(Kept).Where(old => !old.IsNew && ClubTime.DayOf(old.At) < ClubTime.DayOf(like.At).AddDays(-1)).ToHashSet();
        likes.RemoveAll(forgotten.Contains);
    }

    /// <param name="times">How many of the likes are paid for.</param>
    private static GoodMedalInfoData Pay(this Player player, int times, List<Like> likes, DateTime now)
    {
        var before = player.Count(ItemType.Medal, 1);
        var isHeld = times == 0 || player.GiveOrSend(Item.Create(1, (int)ItemType.Medal, times * Medals), "デコボードの「いいね」", now);
        return new()
        {
            GetNum = times * Medals,
            BeforeNum = before,
            AfterNum = player.Count(ItemType.Medal, 1),
            GetCount = Math.Min(PaidADay, LikeBook.On(likes, now)),
            CanGetCount = PaidADay,
            IsOverFlow = !isHeld,
        };
    }
}
