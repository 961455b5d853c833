/*
 * Runs the coin shop on master tables and on one CoinShelf per player and tab, which remembers
 * what was bought and how often it was refilled. Selling and refilling both begin with FindOpen
 * and ShelfOf, so they work on an open tab and on the shelf of the current period. LeftOf and
 * PriceOfRefill decide what is allowed, and Show uses the same two for display, so that what a
 * player sees agrees with what is accepted. Both actions end by returning the whole shop anew.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.VirtualCoinShop;

namespace Clubroom.Server.Plays;

/// <summary>The counter of the coin shop: what its tabs hold for a player, selling it, and filling the shelves again.</summary>
internal static class CoinCounter
{
    /// <summary>The shop has no room for more tabs.</summary>
    private const int MostTabs = 4;

    /// <summary>As many new cards can be presented at once.</summary>
    private const int MostCards = 10;

    /// <summary>
    /// Kinds of which one is enough: LeftOf gives 0 for them as soon as the player holds one,
    /// whatever maxNum says.
    /// </summary>
    private static readonly ItemType[] Decorations = [ItemType.CharaSticker, ItemType.Sticker, ItemType.CostumeSticker, ItemType.Interior, ItemType.Board, ItemType.BoardFrame];

    /// <summary>
    /// Table order decides which tabs make the cut. FindOpen searches this same list, so a fifth
    /// open tab is neither shown nor sold from.
    /// </summary>
    public static IEnumerable<MstCoinShopTabs> OpenTabs(DateTime now) =>
        MasterUtil.GetTable<MstCoinShopTabs>().Where(tab => Period.Of(tab.startAt, tab.endAt).Includes(now)).Take(MostTabs);

    public static VirtualCoinShopContent Show(Player player, DateTime now) => new()
    {
        HeaderData = PlayerStatus.Header(player, now),
        ProductList = [.. OpenTabs(now).Select(tab => Show(player, tab, now))],
    };

    /// <summary>Sells products of one tab: all of them, or none.</summary>
    public static VirtualCoinShopBuyContents Sell(Player player, int tabId, VirtualCoinShopBuyItemData[] wanted, DateTime now)
    {
        var tab = FindOpen(tabId, now);
        var shelf = ShelfOf(player, tab, now);
        var sold = wanted.Select(entry => (Product: Call.Row<MstCoinShopProducts>(entry.MstShopId), Num: entry.BuyNum)).ToArray();
        // A product of another tab has to be refused, because the price is taken in this tab's
        // coin and the count is kept on this tab's shelf.
        if (sold.Length == 0 || Array.Exists(sold, entry => entry.Num < 1 || entry.Product.mstCoinShopTabId != tab.id))
            throw new Refusal(RvbExceptionCode.ApiException, "この品は買えません");
        // Entries for the same product are judged together. With maxNum 5 and 2 bought, 3 are
        // left: two entries of 2 would each pass alone, but their sum of 4 is refused.
        foreach (var same in sold.GroupBy(entry => entry.Product))
        {
            // The sum is a long so that large counts can't wrap round to a small number. Once it
            // is no more than LeftOf, an int, the cast below loses nothing.
            if (same.Sum(entry => (long)entry.Num) is var num && num > LeftOf(player, same.Key, shelf))
                throw new Refusal(RvbExceptionCode.ApiException, "品切れです");
            shelf.Bought[same.Key.id] = shelf.Bought.GetValueOrDefault(same.Key.id) + (int)num;
        }
        // Also a long, for the same reason; the comparison with the coins held comes before the
        // cast to int in the exchange.
        var price = sold.Sum(entry => (long)entry.Product.price * entry.Num);
        if (price > player.Count((ItemType)tab.costItemType, tab.costItemId))
            throw new Refusal(RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, "コインが足りません");

        var goods = sold.Select(entry => Item.Create(entry.Product.itemId, entry.Product.itemType, entry.Product.itemNum * entry.Num)).ToArray();
        // One id per copy: a product of 2 cards bought 3 times becomes 6 entries, each handed over
        // and shown by itself. MostCards limits these copies, not the number of products.
        var cards = goods.Where(IsCard).SelectMany(card => Enumerable.Repeat(card.ItemId, card.ItemNum)).ToArray();
        if (cards.Length > MostCards)
            throw new Refusal(RvbExceptionCode.ApiException, $"カードは一度に{MostCards}枚までです");
        // Cards are left out here because Hand adds them one by one; passing them to Exchange as
        // well would give them twice.
        var receipt = player.Exchange([Item.Create(tab.costItemId, tab.costItemType, (int)price)], goods.Where(item => !IsCard(item)), now, present: "購買部でのお買いもの");
        // The order of these members matters: the cards are handed over while the first is filled,
        // so Show, coming last, already counts them in HaveNum.
        return new()
        {
            BuyCardDetailArray = [.. cards.Select(card => Hand(player, card, now))],
            BuyItemArray = goods,
            IsItemOverFlow = receipt.Sent.Length > 0,
            CoinShopContent = Show(player, now),
        };
    }

    /// <summary>Fills the shelves of a daily tab for coins.</summary>
    public static VirtualCoinShopContent Refill(Player player, int tabId, DateTime now)
    {
        var tab = FindOpen(tabId, now);
        var shelf = ShelfOf(player, tab, now);
        // A price of 0 means that no refill is to be had: the tab isn't a daily one, or its
        // resetMaxCount is reached.
        if (PriceOfRefill(tab, shelf) is not (> 0 and var price))
            throw new Refusal(RvbExceptionCode.ApiException, "これ以上は入れかえられません");
        // A shelf from which nothing was bought is turned away before payment, as a refill would
        // change nothing on it.
        if (shelf.Bought.Count == 0)
            throw new Refusal(RvbExceptionCode.COIN_SHOP_LIMIT_DATE, "棚は、もういっぱいです");
        player.Pay((ItemType)tab.costItemType, tab.costItemId, price);
        // The price was read before this step. PriceOfRefill looks up Refills + 1, so raising the
        // count moves the next refill on to its own price row.
        shelf.Refills++;
        shelf.Bought.Clear();
        return Show(player, now);
    }

    private static MstCoinShopTabs FindOpen(int tabId, DateTime now) =>
        OpenTabs(now).FirstOrDefault(tab => tab.id == tabId) ?? throw new Refusal(RvbExceptionCode.COIN_SHOP_LIMIT_DATE, "期間が終わりました");

    /// <summary>Shelves are filled each dawn, on the first of each month, or when their tab opens again.</summary>
    private static CoinShelf ShelfOf(Player player, MstCoinShopTabs tab, DateTime now)
    {
        // The start of the current period picks the shelf. On the 17th, a monthly tab goes back 1
        // - 17 = -16 days, to the 1st; a daily tab uses the day itself, and others the start of
        // the tab.
        var today = ClubTime.DayOf(now).ToDateTime(default);
        return (ResetType)tab.resetType switch
        {
            ResetType.DayReset => player.CoinShelves.Of(tab.id, today),
            ResetType.MonthReset => player.CoinShelves.Of(tab.id, today.AddDays(1 - today.Day)),
            _ => player.CoinShelves.Of(tab.id, tab.startAt),
        };
    }

    private static VirtualCoinShopProductInfo Show(Player player, MstCoinShopTabs tab, DateTime now)
    {
        var shelf = ShelfOf(player, tab, now);
        // PurchaseNum is taken from LeftOf where there is a maximum, so a decoration already held
        // looks sold out: with maxNum 1 and none bought here it still gives 1 - 0 = 1. Without a
        // maximum it is the plain count.
        return new()
        {
            TabId = tab.id,
            CoinItem = Item.Create(tab.costItemId, tab.costItemType, player.Count((ItemType)tab.costItemType, tab.costItemId)),
            ProductItems = [.. MasterUtil.GetTable<MstCoinShopProducts>().Where(product => product.mstCoinShopTabId == tab.id).Select(product => new VirtualCoinShopProductItem
            {
                MstShopId = product.id,
                HaveNum = NumHeld(player, product),
                PurchaseNum = product.maxNum == 0 ? shelf.Bought.GetValueOrDefault(product.id) : product.maxNum - LeftOf(player, product, shelf),
            })],
            ResetCount = shelf.Refills,
            ResetPrice = PriceOfRefill(tab, shelf),
            LimitDateText = (ResetType)tab.resetType switch
            {
                ResetType.DayReset => "毎朝5:00に品が入れかわります",
                ResetType.MonthReset => "毎月1日の5:00に品が入れかわります",
                _ => $"{Period.Of(null, tab.endAt).LastDay:M月d日}までひらいています",
            },
        };
    }

    /// <summary>
    /// The first copy of a card is the card itself and further ones are its over-limit, so
    /// OverLimit 2 counts as 3 held.
    /// </summary>
    private static int NumHeld(Player player, MstCoinShopProducts product) => (ItemType)product.itemType is ItemType.Card
        ? player.Cards.Find(card => card.MstCardId == product.itemId) is { } card ? 1 + card.OverLimit : 0
        : player.Count((ItemType)product.itemType, product.itemId);

    /// <summary>How often a product can still be bought. Nobody needs a decoration twice.</summary>
    private static int LeftOf(Player player, MstCoinShopProducts product, CoinShelf shelf) =>
        Decorations.Contains((ItemType)product.itemType) && NumHeld(player, product) > 0 ? 0
        : product.maxNum == 0 ? MAX_SELECT_NUM
        : Math.Max(0, product.maxNum - shelf.Bought.GetValueOrDefault(product.id));

    /// <summary>What the next refill costs; 0 when there is none.</summary>
    private static int PriceOfRefill(MstCoinShopTabs tab, CoinShelf shelf) => (ResetType)tab.resetType is not ResetType.DayReset || shelf.Refills >= tab.resetMaxCount ? 0
        : MasterUtil.GetFirst<MstCoinShopResetPrices>(price => price.resetPriceType == tab.mstCoinShopResetPriceType && price.resetCount == shelf.Refills + 1).price;

    private static bool IsCard(Item item) => (ItemType)item.ItemType is ItemType.Card;

    private static VirtualCoinShopBuyCardDetail Hand(Player player, int mstCardId, DateTime now)
    {
        // The card must be added before it is looked up, since First would throw for one that the
        // player didn't have. The detail then takes the over-limit that AddCard reports for this
        // copy, and pieces are listed if there are any.
        var gain = player.AddCard(mstCardId, now);
        var card = player.Describe(player.Cards.First(card => card.MstCardId == mstCardId), now);
        card.OverLimit = gain.OverLimit;
        return new() { CardDetail = card, MemoryPieceItem = gain.Pieces.ItemNum > 0 ? [gain.Pieces] : [] };
    }
}
