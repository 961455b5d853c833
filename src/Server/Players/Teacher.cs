using System.Globalization;
using Clubroom.Protocol.Rules;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>A teacher of another school whom the server makes up, so that nobody plays alone.</summary>
/// <param name="birthday">Month and day.</param>
/// <param name="titles">The one or two that are worn: kind, number and, if the title names one, student or card.</param>
/// <param name="comesEvery">So many days lie between two visits.</param>
/// <param name="hides">Parts of the profile that are closed to others: "titles", "results" or both.</param>
internal sealed record Teacher(
    int id, string name, int gender, string birthday, string comment, int rank, int cardId, int cardLevel, int overLimit,
    string titles, int comesEvery, int friendNum, string? hides, int place, int isBanned)
{
    public Person Meet()
    {
        var day = birthday.Split('/');
        var card = CardCase.Make(cardId, overLimit);
        card.Exp = CardGrowth.ExpAt(cardLevel, card.Mst.rarity);
        Title[] worn = [.. titles.Split(' ').Select(ReadTitle)];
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
        };
    }

    private static Title ReadTitle(string text)
    {
        int[] numbers = [.. text.Split(':').Select(number => int.Parse(number, CultureInfo.InvariantCulture))];
        return new((ItemType)numbers[0], numbers[1], numbers.ElementAtOrDefault(2));
    }
}
