using System.Globalization;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Content;
using Clubroom.Server.Events;
using MasterModel;
using static Define.Stage;
using static Define.Story;

namespace Clubroom.Server.Players;

/// <summary>A teacher of another school whom the server makes up, so that nobody plays alone: a line of content/server/Teacher.csv.</summary>
/// <param name="birthday">Month and day.</param>
/// <param name="titles">The one or two that are worn: kind, number and, if the title names one, student or card.</param>
/// <param name="comesEvery">So many days lie between two visits.</param>
/// <param name="hides">Parts of the profile that are closed to others: "titles", "results" or both.</param>
/// <param name="board">The decoration board, as <see cref="TeacherBoards"/> reads it.</param>
internal sealed record Teacher(
    int id, string name, int gender, string birthday, string comment, int rank, int cardId, int cardLevel, int overLimit,
    string titles, int comesEvery, int friendNum, string? hides, int place, int isBanned, string? board)
{
    public Person Meet()
    {
        var day = birthday.Split('/');
        var card = CardCase.Make(cardId, overLimit);
        card.Exp = CardGrowth.ExpAt(cardLevel, card.Mst.rarity);
        Title[] worn = [.. titles.Split(' ').Select(Title.Read)];
        return new(new Player
        {
            Id = id,
            Name = name,
            Gender = gender,
            BirthMonth = int.Parse(day[0], CultureInfo.InvariantCulture),
            BirthDay = int.Parse(day[1], CultureInfo.InvariantCulture),
            Comment = comment,
            Exp = PlayerRank.ExpAt(rank),
            Cards = [card],
            FavoriteCardId = cardId,
            IsTutorial = false,
            IsAchievementListOpen = hides?.Contains("titles") != true,
            IsResultOpen = hides?.Contains("results") != true,
            Titles = new() { Owned = [.. worn.Select(title => new OwnedTitle { Title = title, IsSeen = true })], Worn = [.. worn] },
        })
        {
            FriendNum = friendNum,
            Place = place,
            IsBanned = isBanned == 1,
            Habit = comesEvery,
            Teacher = this,
        };
    }

    /// <summary>Adds what somebody of this rank has done and earned by now.</summary>
    public Player TellCareer(Player player, Player visitor, DateTime now)
    {
        // The last of them has seen everything there is.
        var share = Math.Min(1, rank / 70f);
        player.LoginBonuses.Days = rank * 4;
        player.CreatedAt = new DateTime(2026, 4, 1).AddDays(-rank * 4 * Math.Clamp(comesEvery, 1, 4));
        player.Deeds = new() { [Deed.FinishPractice] = rank * 12, [Deed.PlayConcert] = rank * 2 };
        foreach (var card in Part(MasterUtil.GetTable<MstCards>().OrderBy(card => card.id % 100 * 7 + card.id / 100), share).Where(card => card.id != cardId))
            player.Cards.Add(new() { MstCardId = card.id });
        foreach (var practice in Part(MasterUtil.GetTable<MstPractices>(), share))
            player.Stages.Practices[practice.id] = new() { Runs = 9, BestRank = practice.id % 10 < share * 10 ? ConcertRank.S : ConcertRank.A };
        foreach (var concert in Part(MasterUtil.GetTable<MstConcerts>(), share))
            player.Stages.Concerts[concert.id] = new() { Runs = 9, BestRank = share < 1 ? ConcertRank.A : ConcertRank.S };
        foreach (var story in Part(MasterUtil.GetTable<MstMainStories>(), share))
            player.Stories.Stories.Add(new() { Type = StoryType.Main, Id = story.id, IsRead = true });
        foreach (var story in MasterUtil.GetTable<MstCardStories>().Where(story => player.Owns(story.mstCardId)))
            player.Stories.Stories.Add(new() { Type = StoryType.Card, Id = story.id, IsRead = true });
        foreach (var (student, points) in Wardrobe.Students().Select((student, i) => (student.id, Bonds.Thresholds(student.id).Take(1 + rank / (4 + (student.id + i + id) % 5)).Last())))
            player.BondWith(student).Points = points;
        TellEvents(player, visitor, share, now);
        // Who they are, nobody asks.
        player.Friends.Friends = [.. MasterUtil.GetTable<Teacher>().Select(other => other.id).Where(other => other != id).Take(friendNum)];
        player.Titles.Add(Title.First, player.CreatedAt);
        player.EarnTitles(player.CreatedAt);
        player.EarnBondTitles(player.CreatedAt);
        return player;
    }

    /// <summary>How the events have ended the last time, since this teacher came.</summary>
    private void TellEvents(Player player, Player visitor, float share, DateTime now)
    {
        foreach (var its in MasterUtil.GetTable<MstEvents>())
        {
            var last = Period.Of(its.startAt, its.endAt);
            if (last.End >= now)
                last = new(last.Start.AddDays(-Table.DaysOfRound), last.End.AddDays(-Table.DaysOfRound));
            if (last.Start < player.CreatedAt)
                continue;
            var ranking = new EventRanking(new(its, Define.Event.EventState.End, last, last.End), now);
            var visitors = visitor.Events.Find(round => round.EventId == its.id && round.Start == last.Start)?.RankedPoints ?? 0;
            var place = RankingCrowd.Has(id) && ranking.IsHeld ? ranking.PlaceOfRival(id, visitors) : 1 + People.Dice(id, last.Start, "place").Next(400) + (int)((1 - share) * 9_000);
            if (place > 0)
                player.Events.Add(new() { EventId = its.id, Start = last.Start, Points = 1, ToldPoints = 1, Result = ranking.ResultAt(place) });
        }
    }

    private static T[] Part<T>(IEnumerable<T> all, float share) => [.. all.Take((int)MathF.Ceiling(all.Count() * share))];
}
