using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What tells titles apart: three tables have them, and some name a student or a card.</summary>
/// <param name="Owner">The student or the card; 0 for titles of no one else.</param>
internal sealed record Title(ItemType Kind, int Id, int Owner = 0)
{
    /// <summary>The one with which everybody begins.</summary>
    public static readonly Title First = new(ItemType.DefaultAchieve, 1);

    public IMstUserAchieve Mst => Util.UserAchieve.GetMstUserAchieve(new() { ItemType = (int)Kind, ItemId = Id })!;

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
}

/// <summary>The titles that a player owns, and the one or two that are worn.</summary>
internal sealed class TitleBook
{
    public List<OwnedTitle> Owned = [new() { IsSeen = true }];

    /// <summary>Never empty.</summary>
    public List<Title> Worn = [Title.First];

    /// <summary>The owned titles, for the profile and the board.</summary>
    public UserAchievement[] List() => [.. Owned.Select(Describe)];

    public UserAchievement[] ListWorn() => [.. Worn.Select(title => Describe(Owned.Find(owned => owned.Title == title)!))];

    private static UserAchievement Describe(OwnedTitle owned)
    {
        var title = owned.Title.Describe();
        (title.IsHaving, title.IsNew, title.CreatedAt) = (true, !owned.IsSeen, owned.Since);
        return title;
    }
}
