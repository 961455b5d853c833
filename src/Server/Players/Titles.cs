using System.Globalization;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What tells titles apart: three tables have them, and some name a student or a card.</summary>
/// <param name="Owner">The student or the card; 0 for titles of no one else.</param>
internal sealed record Title(ItemType Kind, int Id, int Owner = 0)
{
    /// <summary>The one with which everybody begins.</summary>
    public static readonly Title First = new(ItemType.DefaultAchieve, 1);

    public IMstUserAchieve Mst => Util.UserAchieve.GetMstUserAchieve(new() { ItemType = (int)Kind, ItemId = Id })!;

    /// <summary>Its number among rewards.</summary>
    public int ItemId => Owner == 0 ? Id : Util.UserAchieve.IdOf(Id, Owner);

    public bool IsPinBadge => (Define.Profile.AchieveFormType)Mst.myboardType is Define.Profile.AchieveFormType.PinBadge;

    /// <summary>A title among rewards, whose number may hold whom it names too.</summary>
    public static Title Of(Item reward)
    {
        var (title, owner) = Util.UserAchieve.Split(reward.ItemId);
        return new((ItemType)reward.ItemType, title, owner);
    }

    /// <summary>Reads what stands in tables: kind, title and, if there is one, student or card, with colons between them.</summary>
    public static Title Read(string text)
    {
        int[] numbers = [.. text.Split(':').Select(number => int.Parse(number, CultureInfo.InvariantCulture))];
        return new((ItemType)numbers[0], numbers[1], numbers.ElementAtOrDefault(2));
    }

    /// <summary>The title as screens show it, with the name of whom it belongs to.</summary>
    public UserAchievement Describe()
    {
        var (name, condition) = (Mst.name, Mst.conditionText);
        return new()
        {
            ItemType = (int)Kind,
            ItemId = Id,
            OptionId = Owner,
            ItemName = Kind switch
            {
                ItemType.CharaAchieve => $"{name}　{MasterUtil.Get<MstCharacters>(Owner).givenName}",
                ItemType.CardAchieve => $"{name}　{MasterUtil.Get<MstCards>(Owner).nickname}",
                _ => name ?? "",
            },
            Condition_Text = Kind switch
            {
                ItemType.CharaAchieve => $"{MasterUtil.Get<MstCharacters>(Owner).givenName}との{condition}",
                ItemType.CardAchieve => $"「{MasterUtil.Get<MstCards>(Owner).nickname}」の{condition}",
                _ => condition ?? "",
            },
        };
    }
}

internal sealed class OwnedTitle
{
    public Title Title = Title.First;
    public DateTime Since;

    /// <summary>Whether the player has looked at the titles since.</summary>
    public bool IsSeen;

    /// <summary>The title as the player's own lists show it.</summary>
    public UserAchievement Describe()
    {
        var title = Title.Describe();
        (title.IsHaving, title.IsNew, title.CreatedAt) = (true, !IsSeen, Since);
        return title;
    }

    /// <summary>The title as boards and other players see it.</summary>
    public AchieveInfo Show(bool isNew = false)
    {
        var title = Title.Describe();
        return new()
        {
            ItemType = title.ItemType,
            ItemId = title.ItemId,
            OptionId = title.OptionId,
            ItemName = title.ItemName,
            Condition_Text = title.Condition_Text,
            IsHaving = true,
            IsNew = isNew,
            CreatedAt = Since,
        };
    }
}

/// <summary>The titles that a player owns, and the one or two that are worn.</summary>
internal sealed class TitleBook
{
    private const int MostWorn = 2;

    public List<OwnedTitle> Owned = [new() { IsSeen = true }];

    /// <summary>Never empty.</summary>
    public List<Title> Worn = [Title.First];

    public bool HasNew(bool pinBadges) => Owned.Exists(owned => !owned.IsSeen && owned.Title.IsPinBadge == pinBadges);

    /// <summary>Adds a title, which nobody has twice; false if it is there already.</summary>
    public bool Add(Title title, DateTime now)
    {
        if (Owned.Exists(owned => owned.Title == title))
            return false;
        Owned.Add(new() { Title = title, Since = now });
        return true;
    }

    public void See(bool pinBadges)
    {
        foreach (var owned in Owned.Where(owned => owned.Title.IsPinBadge == pinBadges))
            owned.IsSeen = true;
    }

    /// <summary>Puts a title on, in the first or the second place. One that is worn at the other place changes places with what was here.</summary>
    /// <exception cref="Refusal">The player doesn't own it, or the other place would be left empty.</exception>
    public void Wear(Title title, int place)
    {
        var other = Worn.IndexOf(title) is >= 0 and var worn && worn != place ? worn : -1;
        if (place is < 0 or >= MostWorn || !Owned.Exists(owned => owned.Title == title) || (other >= 0 && place >= Worn.Count))
            throw new Refusal(RvbExceptionCode.ApiException, "その称号はつけられません");
        if (other >= 0)
            Worn[other] = Worn[place];
        if (place < Worn.Count)
            Worn[place] = title;
        else
            Worn.Add(title);
    }

    /// <summary>Takes the second title off; the first place is never empty.</summary>
    public void TakeOff(int place)
    {
        if (place != MostWorn - 1)
            throw new Refusal(RvbExceptionCode.ApiException, "一つめの称号ははずせません");
        Worn = [Worn[0]];
    }

    public OwnedTitle[] ListWorn() => [.. Worn.Select(title => Owned.Find(owned => owned.Title == title)!)];

    /// <summary>All plates and all pin badges that there are by now, also those that the player has still to earn.</summary>
    public (UserAchievement[] Plates, UserAchievement[] PinBadges) ListAll(DateTime now)
    {
        var owned = Owned.ToDictionary(owned => owned.Title);
        var all = TitleGoals.Titles(now).Union(owned.Keys).ToLookup(title => title.IsPinBadge, title => owned.TryGetValue(title, out var its) ? its.Describe() : title.Describe());
        return ([.. all[false]], [.. all[true]]);
    }
}
