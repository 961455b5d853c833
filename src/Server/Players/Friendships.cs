using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Players;

/// <summary>What players ask of each other, and how teachers who are made up answer.</summary>
internal static class Friendships
{
    private const int MostRequestsADay = 2, SlowestAnswerInHours = 12;

    /// <summary>How long a teacher waits for an answer before withdrawing a request.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromDays(7);

    /// <summary>Does what the others have done since the player last looked. Between two looks nothing changes under the player's hands.</summary>
    public static void HearFromFriends(this Player player, People people, DateTime now)
    {
        var book = player.Friends;
        foreach (var gone in book.Friends.Concat(book.Sent.Concat(book.Received).Select(request => request.Id)).Where(id => people.Find(id) is null).ToArray())
            book.Forget(gone);
        foreach (var request in book.Sent.ToArray())
        {
            if (!book.IsFull && IsAccepted(player, people.Find(request.Id)!, request, now))
                book.Befriend(request.Id);
        }
        if (player.IsTutorial || now <= book.HeardAt)
            return;

        book.Received.RemoveAll(request => request.At + Patience < now && people.Find(request.Id)!.Teacher is not null);
        var since = book.HeardAt == default ? now.AddDays(-1) : book.HeardAt;
        foreach (var request in Arrivals(player, since > now - Patience ? since : now - Patience, now).TakeWhile(_ => book.Received.Count < FriendBook.MaxReceived))
        {
            if (!book.Knows(request.Id))
                book.Received.Insert(0, request);
        }
        book.HeardAt = now;
    }

    /// <summary>Asks somebody. Another account finds the request in its own list.</summary>
    public static void Ask(this Player player, Person other, DateTime now)
    {
        var book = player.Friends;
        if (book.Friends.Contains(other.Id) || book.Sent.Exists(request => request.Id == other.Id))
            return;
        CheckRoom(player, other);
        if (book.Sent.Count >= FriendBook.MaxSent)
            throw new Refusal(RvbExceptionCode.FRIEND_MAX_SELF_CODE, "これ以上は申請できません");
        if (other.Teacher is null && other.Player.Friends.Received.Count >= FriendBook.MaxReceived)
            throw new Refusal(RvbExceptionCode.FRIEND_MAX_TARGET_CODE, "相手の申請がいっぱいです");

        book.Sent.Insert(0, new() { Id = other.Id, At = now });
        if (other.Teacher is null)
            other.Player.Friends.Received.Insert(0, new() { Id = player.Id, At = now });
    }

    public static void Accept(this Player player, Person other)
    {
        if (player.Friends.Friends.Contains(other.Id))
            return;
        if (!player.Friends.Received.Exists(request => request.Id == other.Id))
            throw new Refusal(RvbExceptionCode.FRIEND_REQUEST_CANCEL_CODE, "申請は取り消されています");
        CheckRoom(player, other);
        player.Friends.Befriend(other.Id);
        if (other.Teacher is null)
            other.Player.Friends.Befriend(player.Id);
    }

    /// <summary>Ends whatever is between the two: a friendship or a request.</summary>
    public static void Leave(this Player player, int id, People people)
    {
        player.Friends.Forget(id);
        if (people.Find(id) is { Teacher: null } other)
            other.Player.Friends.Forget(player.Id);
    }

    /// <summary>Ten whom the player doesn't know and can ask. After a request only who was asked makes room for somebody else.</summary>
    public static Person[] LookAround(this Player player, People people, Random chance)
    {
        const int offered = 10;
        var (book, around) = (player.Friends, people.Around(player).Where(person => person.CanBefriend && !player.Friends.Knows(person.Id)).ToDictionary(person => person.Id));
        var kept = book.Found.FindAll(around.ContainsKey);
        if (kept.Count == book.Found.Count)
            kept = [];
        int[] others = [.. around.Keys.Except(book.Found)];
        chance.Shuffle(others);
        book.Found = [.. kept, .. others.Concat(book.Found.Except(kept).Where(around.ContainsKey)).Take(offered - kept.Count)];
        return [.. book.Found.Select(id => around[id])];
    }

    private static void CheckRoom(Player player, Person other)
    {
        if (other.IsBanned)
            throw new Refusal(RvbExceptionCode.TARGET_USER_BAN_CODE, "この先生とはフレンドになれません");
        if (player.Friends.IsFull)
            throw new Refusal(RvbExceptionCode.FRIEND_MAX_SELF_CODE, "フレンドがいっぱいです");
        if (other.HasFullList)
            throw new Refusal(RvbExceptionCode.FRIEND_MAX_TARGET_CODE, "相手のフレンドがいっぱいです");
    }

    /// <summary>Who had asked first is glad at once; other teachers take some hours, and accounts answer by themselves.</summary>
    private static bool IsAccepted(Player player, Person other, FriendRequest request, DateTime now) =>
        other is { Teacher: not null, CanBefriend: true }
        && (player.Friends.Received.Exists(received => received.Id == other.Id)
            || request.At.AddHours(1 + People.Dice(player.Id, request.At, $"answer of {other.Id}").NextDouble() * (SlowestAnswerInHours - 1)) <= now);

    /// <summary>One or two teachers a day feel like asking.</summary>
    private static IEnumerable<FriendRequest> Arrivals(Player player, DateTime since, DateTime now)
    {
        var cast = People.Cast.ToArray();
        for (var day = since.Date; day <= now; day = day.AddDays(1))
        {
            var dice = People.Dice(player.Id, day, "requests");
            for (var left = dice.Next(1, MostRequestsADay + 1); left > 0; left--)
            {
                var request = new FriendRequest { Id = cast[dice.Next(cast.Length)].Id, At = day.AddMinutes(dice.Next(6 * 60, 24 * 60)) };
                if (request.At > since && request.At <= now)
                    yield return request;
            }
        }
    }
}
