using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What a player owns: counting it, adding to it and paying with it, whatever kind of thing it is.</summary>
internal static class Holdings
{
    /// <summary>How many the player has of one item.</summary>
    public static int Count(this Player player, ItemType type, int id) => type switch
    {
        ItemType.FreeMoney => player.FreeNotes,
        ItemType.PaidMoney => player.PaidNotes,
        ItemType.Money => player.FreeNotes + player.PaidNotes,
        _ => player.Items.Where(item => item.ItemType == (int)type && item.ItemId == id).Sum(item => item.ItemNum),
    };

    /// <summary>How many the player has of a whole kind.</summary>
    public static int Count(this Player player, ItemType type) =>
        player.Items.Where(item => item.ItemType == (int)type).Sum(item => item.ItemNum);

    /// <summary>Adds an item where it belongs; false and nothing added when the player can't hold as many.</summary>
    public static bool Give(this Player player, Item gift, DateTime now)
    {
        switch ((ItemType)gift.ItemType)
        {
            case ItemType.Card:
                player.AddCard(gift.ItemId, now);
                return true;
            case ItemType.Money or ItemType.FreeMoney:
                player.FreeNotes += gift.ItemNum;
                return true;
            case ItemType.PaidMoney:
                player.NotePurchases.Add(new() { Bought = gift.ItemNum, Left = gift.ItemNum, BoughtAt = now });
                return true;
            case ItemType.Stamina:
                player.Stamina.Change(gift.ItemNum, now, PlayerRank.At(player.Exp).Stamina);
                return true;
            case ItemType.Sp:
                player.Sp.Change(gift.ItemNum, now, PlayerRank.Sp);
                return true;
            default:
                return player.AddItem(gift);
        }
    }

    /// <summary>Takes what something costs; free notes go before paid ones.</summary>
    /// <exception cref="Refusal">The player has too few.</exception>
    public static void Pay(this Player player, ItemType type, int id, int num)
    {
        if (player.Count(type, id) < num)
            throw new Refusal(type is ItemType.Money ? RvbExceptionCode.STONE_SHORTFALL_CODE : RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, "足りません");

        if (type is ItemType.Money or ItemType.FreeMoney or ItemType.PaidMoney)
        {
            var free = type is ItemType.PaidMoney ? 0 : Math.Min(num, player.FreeNotes);
            player.FreeNotes -= free;
            player.SpendPaidNotes(num - free);
            return;
        }
        var held = player.Items.First(item => item.ItemType == (int)type && item.ItemId == id);
        held.ItemNum -= num;
        if (held.ItemNum == 0)
            player.Items.Remove(held);
    }

    /// <summary>Takes stamina or SP.</summary>
    /// <exception cref="Refusal">The player has too little.</exception>
    public static void Spend(this Player player, Gauge gauge, int amount, Measure measure, DateTime now)
    {
        if (gauge.At(now, measure) < amount)
            throw new Refusal(RvbExceptionCode.ApiException, gauge == player.Sp ? "SPが足りません" : "スタミナが足りません");
        gauge.Change(-amount, now, measure);
    }

    private static void SpendPaidNotes(this Player player, int num)
    {
        foreach (var purchase in player.NotePurchases)
        {
            var spent = Math.Min(num, purchase.Left);
            purchase.Left -= spent;
            num -= spent;
        }
    }

    private static bool AddItem(this Player player, Item gift)
    {
        var held = player.Items.Find(item => item.ItemType == gift.ItemType && item.ItemId == gift.ItemId);
        var limit = Util.Item.GetMstItem(gift).limit;
        if (limit > 0 && (held?.ItemNum ?? 0) + gift.ItemNum > limit)
            return false;

        if (held is null)
            player.Items.Add(Item.Create(gift.ItemId, gift.ItemType, gift.ItemNum));
        else
            held.ItemNum += gift.ItemNum;
        return true;
    }
}
