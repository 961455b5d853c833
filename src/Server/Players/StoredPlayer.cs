using Clubroom.Protocol.Api;
using Clubroom.Server.Events;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>Reads players from their files, and gives those who were stored earlier what the game has got since.</summary>
internal static class StoredPlayer
{
    /// <summary>
    /// What is done once with each player who was stored before it existed. A room that keeps something new has a step of its
    /// own, which also gets the file as it was; the names are stored with the players.
    /// </summary>
    private static readonly (string Name, Action<Player, byte[]> Take)[] Steps =
    [
        ("present box", FillBox),
        ("first form", Renew),
        ("titles", TakeTitlesOut),
        ("gifts of one event", EventGifts.TakeOver),
        ("rounds", BeforeRounds.Renew),
        ("boards", (player, _) => player.GiveFirstDecorations(player.CreatedAt)),
        ("clocks", WrongClocks.Renew),
        ("counts of days", BeforeDayCounts.Renew),
        ("own teams", (player, _) => AnniversaryTeam.TakeOver(player)),
    ];

    public static Player Create(int id, string device) => new() { Id = id, Device = device, Steps = [.. Steps.Select(step => step.Name)] };

    /// <param name="box">The player's present box; none for who was stored before it had a file of its own.</param>
    public static Player Read(byte[] content, byte[]? box = null)
    {
        var player = ApiJson.Read<Player>(content)!;
        if (box is not null)
        {
            player.Box = ApiJson.Read<PresentBox>(box)!;
            player.Box.IsChanged = false;
        }
        foreach (var step in Steps)
        {
            if (player.Steps.Add(step.Name))
                step.Take(player, content);
        }
        Unlisted.PutAside(player);
        return player;
    }

    private static void FillBox(Player player, byte[] content)
    {
        var old = ApiJson.Read<BoxInside>(content)!;
        (player.Box.Presents, player.Box.History) = (old.Presents, old.PresentHistory);
    }

    private static void Renew(Player player, byte[] content)
    {
        var old = ApiJson.Read<FirstForm>(content)!;
        if (old.Form > 0)
            return;
        if (old.PaidNotes > 0)
            player.NotePurchases.Add(new() { Bought = old.PaidNotes, Left = old.PaidNotes, BoughtAt = player.CreatedAt });
        player.LoginBonuses.Days = old.BonusCount;
        if (old.BonusDay != default)
            player.LoginBonuses.Taken[LoginBonusBook.Daily] = new() { At = old.BonusDay };
        if (old.LastBirthday != default)
            player.LoginBonuses.Taken[LoginBonusBook.Birthday] = new() { At = old.LastBirthday };
        player.BondWith(player.Home.CharacterId).CostumeId = Math.Max(old.Home.CostumeId, Define.Character.SCHOOL_UNIFORM);

        foreach (var item in player.Items.Concat(player.Box.Presents.Select(present => present.Item)).Concat(player.Box.History.Select(present => present.Item)))
            Exchange(item);
        player.Items = [.. Util.Item.MergeItemList(player.Items).Select(item => new OwnedItem { ItemType = item.ItemType, ItemId = item.ItemId, ItemNum = item.ItemNum })];
        player.Formations.Fill(player.Cards);
    }

    /// <summary>Titles once lay among the items, and the last one of a bond was none yet.</summary>
    private static void TakeTitlesOut(Player player, byte[] content)
    {
        var titles = player.Items.FindAll(item => (ItemType)item.ItemType is ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve);
        player.Items = [.. player.Items.Except(titles)];
        foreach (var title in titles)
            player.Titles.Add(Title.Of(title), title.Since == default ? player.CreatedAt : title.Since);
        player.EarnBondTitles(player.CreatedAt);
    }

    /// <summary>The best of the items for experience has become five of the next, and there is one kind of memory pieces.</summary>
    private static void Exchange(Item item) => (item.ItemId, item.ItemNum) = ((ItemType)item.ItemType, item.ItemId) switch
    {
        (ItemType.CardBuildUp, 4) => (3, item.ItemNum * 5),
        (ItemType.CardPoint, 2) => (1, item.ItemNum),
        _ => (item.ItemId, item.ItemNum),
    };

    /// <summary>The box when it still lay in the player's own file.</summary>
    private sealed class BoxInside
    {
        public List<Present> Presents { get; set; } = [];
        public List<ReceivedPresent> PresentHistory { get; set; } = [];
    }

    /// <summary>What stood elsewhere in the first form.</summary>
    private sealed class FirstForm
    {
        public int Form { get; set; }
        public int PaidNotes { get; set; }
        public int BonusCount { get; set; }
        public DateTime BonusDay { get; set; }
        public DateTime LastBirthday { get; set; }
        public FirstHome Home { get; set; } = new();
    }

    private sealed class FirstHome
    {
        public int CostumeId { get; set; }
    }
}
