using System.Security.Cryptography;
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Players;

/// <summary>Everybody whom players can meet: the accounts of this server, and the teachers that it makes up.</summary>
internal sealed class People(PlayerStore accounts)
{
    /// <summary>Those who may turn up by themselves: in searches, offers and requests.</summary>
    public static IEnumerable<Person> Cast => MasterUtil.GetTable<Teacher>().Where(teacher => teacher.isBanned == 0).Select(teacher => teacher.Meet());

    /// <summary>Whoever has this id; nobody if there never was such a player, or no longer.</summary>
    public Person? Find(int id) =>
        MasterUtil.Find<Teacher>(id) is { } teacher ? teacher.Meet()
        : RankingCrowd.Has(id) ? RankingCrowd.Meet(id)
        : accounts.Find(id) is { } account ? new(account) { FriendNum = account.Friends.Friends.Count }
        : null;

    /// <summary>The accounts of this server whose players know the game by now.</summary>
    public IEnumerable<Player> Accounts => accounts.Ids.ToArray().Select(accounts.Get).Where(player => !player.IsTutorial);

    /// <summary>Those whom a player can come across without knowing their ids.</summary>
    public IEnumerable<Person> Around(Player player) => Cast.Concat(Accounts.Where(other => other.Id != player.Id).Select(other => Find(other.Id)!));

    /// <summary>Draws the same whenever it is asked again, so nothing that others do must happen in the background.</summary>
    /// <param name="who">Whom it concerns.</param>
    /// <param name="time">From when to when a draw holds follows from how the time is rounded.</param>
    /// <param name="what">What is drawn, so that one draw says nothing about another.</param>
    public static Random Dice(int who, DateTime time, string what) =>
        new(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes($"{who} {ApiJson.Date(time)} {what}"))));
}

/// <summary>A player as others meet them.</summary>
/// <param name="Player">What can be seen of them at a glance; teachers who are made up have one that nobody stores.</param>
internal sealed record Person(Player Player)
{
    public Teacher? Teacher { get; init; }

    public int FriendNum { get; init; }

    /// <summary>The place in the whole game, from 1 to 3; 0 for all others.</summary>
    public int Place { get; init; }

    public bool IsBanned { get; init; }

    /// <summary>Teachers who are made up come every so many days; 0 for players.</summary>
    public int Habit { get; init; }

    public int Id => Player.Id;

    /// <summary>The board that others can visit, if it is public.</summary>
    public OwnedBoard Board => field ??= Teacher is null ? Player.Boards.Seen : TeacherBoards.Of(Teacher);

    /// <summary>The player with all that they have done, as a visitor sees it.</summary>
    public Player Career(Player visitor, DateTime now) => Teacher?.TellCareer(Player, visitor, now) ?? Player;

    public bool HasFullList => FriendNum >= FriendBook.MaxFriends;

    public bool CanBefriend => !IsBanned && !HasFullList;

    /// <summary>What lists of friends, boards and likes show.</summary>
    public UserProfile Profile(DateTime now)
    {
        var card = Player.FavoriteCard!;
        return new()
        {
            UserId = Id,
            UserName = Player.Name,
            UserRank = PlayerRank.At(Player.Exp).Level,
            MstCardId = card.MstCardId,
            CardSettingIllustType = (int)card.IllustType,
            CardOverLimit = card.OverLimit,
            LastLogin = (int)Math.Max(0, (now - LastSeen(now)).TotalSeconds),
            SetAchieves = [.. Player.Titles.ListWorn().Select(title => title.Show())],
            IntroduceText = Player.Comment,
        };
    }

    /// <summary>Who is made up comes at another time on each of their days.</summary>
    private DateTime LastSeen(DateTime now)
    {
        if (Habit == 0)
            return Player.LastLoginAt;
        var day = now.Date.AddDays(-((now.Date - DateTime.UnixEpoch).Days + Id) % Habit);
        return VisitOn(day) <= now ? VisitOn(day) : VisitOn(day.AddDays(-Habit));
    }

    private DateTime VisitOn(DateTime day) => day.AddMinutes(People.Dice(Id, day, "visit").Next(6 * 60, 24 * 60));
}
