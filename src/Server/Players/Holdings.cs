using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>Things of one kind that a player owns.</summary>
internal sealed class OwnedItem : Item
{
    /// <summary>When the player got the first of them; no date for what was theirs before this was noted.</summary>
    public DateTime Since;

    /// <summary>The latest end that the master table has named when some of them came; no date for what stays.</summary>
    public DateTime Until;
}

/// <summary>What an exchange has brought.</summary>
/// <param name="Held">What the player holds now.</param>
/// <param name="Sent">What there was no room for, and waits in the present box.</param>
internal sealed record Receipt(Item[] Held, Item[] Sent);

/// <summary>What a player owns: counting it, adding to it and paying with it, whatever kind of thing it is.</summary>
internal static class Holdings
{
    /// <summary>Puts aside what has ended. It lies there, for the clock may have been wrong for a day.</summary>
    public static void PutEndedAside(this Player player, DateTime now)
    {
        var ended = player.Items.FindAll(item => item.Until != default && item.Until < now);
        var back = player.EndedItems.FindAll(item => item.Until >= now);
        player.Items = [.. player.Items.Except(ended)];
        player.EndedItems = [.. player.EndedItems.Except(back), .. ended];
        back.ForEach(player.Join);
        ended.ForEach(item => player.Note((ItemType)item.ItemType, item.ItemId, -item.ItemNum));
        back.ForEach(item => player.Note((ItemType)item.ItemType, item.ItemId, item.ItemNum));
        var notes = player.PaidNotes;
        player.PutEndedNotesAside(now);
        player.Note(ItemType.PaidMoney, 1, player.PaidNotes - notes);
    }

    /// <summary>Lays things to those of their kind. All of them end with the last, else a clock that was behind once would take the others along.</summary>
    public static void Join(this Player player, OwnedItem item)
    {
        if (player.Find((ItemType)item.ItemType, item.ItemId) is not { } held)
        {
            player.Items.Add(item);
            return;
        }
        held.ItemNum += item.ItemNum;
        (held.Since, held.Until) = (ClubTime.Earlier(held.Since, item.Since), item.Until == default ? default : ClubTime.Later(held.Until, item.Until));
    }

    /// <summary>How many the player has of one item.</summary>
    public static int Count(this Player player, ItemType type, int id) => type switch
    {
        ItemType.FreeMoney => player.FreeNotes,
        ItemType.PaidMoney => player.PaidNotes,
        ItemType.Money => player.FreeNotes + player.PaidNotes,
        _ => player.Find(type, id)?.ItemNum ?? 0,
    };

    /// <summary>How many the player has of a whole kind.</summary>
    public static int Count(this Player player, ItemType type) =>
        player.Items.Where(item => item.ItemType == (int)type).Sum(item => item.ItemNum);

    /// <summary>How many more of one item the player can hold.</summary>
    public static int RoomFor(this Player player, ItemType type, int id) => Math.Max(0, LimitOf(Item.Create(id, (int)type, 1)) - player.Count(type, id));

    /// <summary>Takes a price and hands over what it buys. When one of them can't be, neither happens.</summary>
    /// <param name="times">How often, as a call may say it.</param>
    /// <param name="present">What the present says that brings what the player can't hold; without it, that is refused.</param>
    /// <exception cref="Refusal">The player has too little, can't hold as much, or a number is below 1.</exception>
    public static Receipt Exchange(this Player player, IEnumerable<Item> cost, IEnumerable<Item> gain, DateTime now, int times = 1, string? present = null)
    {
        player.PutEndedAside(now);
        var (price, goods) = (Multiply(cost, times), Multiply(gain.SelectMany(Open), times));
        foreach (var item in price)
            player.CheckHas((ItemType)item.ItemType, item.ItemId, item.ItemNum);
        var fitting = goods.ToLookup(item => player.HasRoomFor(item, Array.Find(price, paid => IsSame(paid, item))?.ItemNum ?? 0));
        if (fitting[false].Any() && present is null)
            throw new Refusal(RvbExceptionCode.OVER_LIMITED_ITEM_USED_CODE, "これ以上は持てません");

        foreach (var item in price)
            player.Pay((ItemType)item.ItemType, item.ItemId, item.ItemNum);
        foreach (var item in fitting[true])
            player.Add(item, now);
        foreach (var item in fitting[false])
            player.Send(item, present!, now);
        return new([.. fitting[true]], [.. fitting[false]]);
    }

    /// <summary>Adds an item where it belongs, or what is in it if it is a set; false and nothing added when the player can't hold as many.</summary>
    public static bool Give(this Player player, Item gift, DateTime now)
    {
        var things = gift.ItemNum < 0 ? throw new Refusal(RvbExceptionCode.ApiException, "数が正しくありません") : Open(gift).ToArray();
        if (!Array.TrueForAll(things, item => player.HasRoomFor(item)))
            return false;
        foreach (var item in things)
            player.Add(item, now);
        return true;
    }

    public static void Award(this Player player, Title title, DateTime now)
    {
        if (player.Titles.Add(title, now))
            player.Note(title.Kind, title.ItemId, 1);
    }

    /// <summary>Takes what something costs; free notes go before paid ones.</summary>
    /// <param name="isReported">The screen itself reports what it has spent here, to those who study how the game is played.</param>
    /// <exception cref="Refusal">The player has too few, or the number is negative.</exception>
    public static void Pay(this Player player, ItemType type, int id, int num, bool isReported = false)
    {
        player.CheckHas(type, id, num);
        if (type is ItemType.Money or ItemType.FreeMoney or ItemType.PaidMoney)
        {
            var free = type is ItemType.PaidMoney ? 0 : Math.Min(num, player.FreeNotes);
            player.FreeNotes -= free;
            player.SpendPaidNotes(num - free);
            player.Note(ItemType.FreeMoney, 1, -free);
            player.Note(ItemType.PaidMoney, 1, free - num);
        }
        else if (player.Find(type, id) is { } held)
        {
            held.ItemNum -= num;
            if (held.ItemNum == 0)
                player.Items.Remove(held);
            if (!isReported)
                player.Note(type, id, -num);
        }
    }

    /// <summary>Takes stamina or SP.</summary>
    /// <exception cref="Refusal">The player has too little.</exception>
    public static void Spend(this Player player, Gauge gauge, int amount, Measure measure, DateTime now)
    {
        if (gauge.At(now, measure) < amount)
            throw new Refusal(RvbExceptionCode.ApiException, gauge == player.Sp ? "SPが足りません" : "スタミナが足りません");
        gauge.Change(-amount, now, measure);
    }

    private static OwnedItem? Find(this Player player, ItemType type, int id) => player.Items.Find(item => item.ItemType == (int)type && item.ItemId == id);

    private static bool IsSame(Item one, Item other) => (one.ItemType, one.ItemId) == (other.ItemType, other.ItemId);

    /// <summary>One entry for each kind of thing, a number of times.</summary>
    private static Item[] Multiply(IEnumerable<Item> items, int times)
    {
        var all = items.ToArray();
        if (times < 1 || Array.Exists(all, item => item.ItemNum < 1))
            throw new Refusal(RvbExceptionCode.ApiException, "数が正しくありません");
        return [.. all.GroupBy(item => (item.ItemType, item.ItemId)).Select(same => same.Sum(item => (long)item.ItemNum) * times is var sum and <= int.MaxValue
            ? Item.Create(same.Key.ItemId, same.Key.ItemType, (int)sum)
            : throw new Refusal(RvbExceptionCode.ApiException, "数が多すぎます"))];
    }

    /// <summary>What is in a set; anything else is what it is.</summary>
    private static IEnumerable<Item> Open(Item item) => (ItemType)item.ItemType is not ItemType.EventAchieveItemSet ? [item]
        : MasterUtil.GetTable<MstItemSetDetails>().Where(part => part.mstItemSetId == item.ItemId).Select(part => Item.Create(part.itemId, part.itemType, part.itemNum * item.ItemNum));

    private static void CheckHas(this Player player, ItemType type, int id, int num)
    {
        if (num < 0)
            throw new Refusal(RvbExceptionCode.ApiException, "数が正しくありません");
        var missing = num - player.Count(type, id);
        if (missing <= 0)
            return;
        throw type is ItemType.Money or ItemType.FreeMoney or ItemType.PaidMoney
            ? new Refusal(player.HasJustLostNotes(missing) ? RvbExceptionCode.PAID_STONE_EXPIRED_CODE : RvbExceptionCode.STONE_SHORTFALL_CODE, "足りません")
            : player.EndedItems.Exists(item => item.ItemType == (int)type && item.ItemId == id) ? new Refusal(RvbExceptionCode.ITEM_EXPIRED_CODE, "期限がすぎています")
            : new Refusal(RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, "足りません");
    }

    /// <param name="paid">How many of the same the player gives away for it.</param>
    private static bool HasRoomFor(this Player player, Item item, int paid = 0) =>
        (long)player.Count((ItemType)item.ItemType, item.ItemId) - paid + item.ItemNum <= LimitOf(item);

    private static int LimitOf(Item item) =>
        (ItemType)item.ItemType is ItemType.Card or ItemType.Money or ItemType.FreeMoney or ItemType.PaidMoney or ItemType.Stamina or ItemType.Sp
        || Util.Item.GetMstItem(item).limit is not (> 0 and var limit) ? int.MaxValue : limit;

    private static void Add(this Player player, Item item, DateTime now)
    {
        switch ((ItemType)item.ItemType)
        {
            case ItemType.Card:
                for (var copy = 0; copy < item.ItemNum; copy++)
                    player.AddCard(item.ItemId, now);
                break;
            case ItemType.Money or ItemType.FreeMoney:
                player.FreeNotes += item.ItemNum;
                player.Note(ItemType.FreeMoney, 1, item.ItemNum);
                break;
            case ItemType.PaidMoney:
                player.NotePurchases.Add(new() { Bought = item.ItemNum, Left = item.ItemNum, BoughtAt = now, LatestLoginThen = player.LatestLoginAt });
                player.Note(ItemType.PaidMoney, 1, item.ItemNum);
                break;
            case ItemType.Stamina:
                player.Stamina.Change(item.ItemNum, now, PlayerRank.At(player.Exp).Stamina);
                break;
            case ItemType.Sp:
                player.Sp.Change(item.ItemNum, now, PlayerRank.Sp);
                break;
            case ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve:
                player.Award(Title.Of(item), now);
                break;
            default:
                player.Hold(item, now);
                break;
        }
    }

    private static void Hold(this Player player, Item item, DateTime now)
    {
        var mst = Util.Item.GetMstItem(item);
        // What comes while the clock is behind would have ended before the clock is right again: it lasts as long from the latest login.
        var until = Period.Of(mst.startAt, mst.endAt) is { HasEnd: true } period ? ClubTime.Later(now, player.LatestLoginAt) + (period.End - now) : default;
        player.Join(new() { ItemType = item.ItemType, ItemId = item.ItemId, ItemNum = item.ItemNum, Since = now, Until = until });
        player.Note((ItemType)item.ItemType, item.ItemId, item.ItemNum);
    }

    private static void SpendPaidNotes(this Player player, int num)
    {
        foreach (var purchase in player.NotePurchases.OrderBy(purchase => purchase.EndsAt))
        {
            var spent = Math.Min(num, purchase.Left);
            purchase.Left -= spent;
            num -= spent;
        }
    }

    private static void Note(this Player player, ItemType type, int id, int change) =>
        player.Changes[(type, id)] = player.Changes.GetValueOrDefault((type, id)) + change;
}
