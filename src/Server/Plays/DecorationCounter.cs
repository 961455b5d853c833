/*
 * Lists and sells decorations for medals, each product at most once per player. SaleOf finds the
 * period of a product and IsOwned looks at the player's items; Show and Sell both rest on these
 * two. No purchase is recorded here: holding the item is what marks a product as bought. Sell
 * makes all its checks before its single exchange, so a refusal leaves the player as they were.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Plays;

/// <summary>When a product of the decoration shop, or a whole set, is for sale. Without a row, it always is.</summary>
/// <param name="setId">0 for a single product.</param>
internal sealed record DecorationSale(int setId, int productId, string? startAt, string? endAt);

/// <summary>The counter of the decoration shop: what medals can buy, and selling it.</summary>
internal static class DecorationCounter
{
    /// <summary>
    /// Counted from the start of the sale, with the end left out: at exactly 14 days a product is
    /// no longer new.
    /// </summary>
    private static readonly TimeSpan New = TimeSpan.FromDays(14);

    /// <summary>The sets, with what the player has of them. Of all else only what the player lacks is listed.</summary>
    public static MyboardShopContents Show(Player player, DateTime now)
    {
        // Products outside their period drop out here, and a set with none left isn't shown. A
        // lookup gives an empty sequence for an unknown key, so sets without products do no harm,
        // and First below is reached with at least one.
        var products = MasterUtil.GetTable<MstDecorationProducts>().Where(product => SaleOf(product).Includes(now)).ToLookup(product => product.setId);
        return new()
        {
            Stickers = [.. MasterUtil.GetTable<MstDecorationProductSets>().Where(set => products[set.id].Any()).Select(set => new ShopSetItem
            {
                MstProductSetId = set.id,
                ShopItems = [.. products[set.id].Select(product => Describe(player, product, now))],
                LimitedTime = EndOf(SaleOf(products[set.id].First())),
            })],
            Interiors = Single(ItemType.Interior),
            Boards = Single(ItemType.Board),
            BoardFrames = Single(ItemType.BoardFrame),
            MedalNum = player.Count(ItemType.Medal, 1),
        };

        // Key 0 holds the products that belong to no set. Owned ones are dropped here, while in
        // sets they stay and are marked as purchased.
        ShopItem[] Single(ItemType type) =>
            [.. products[0].Where(product => product.itemType == (int)type).Select(product => Describe(player, product, now)).Where(item => !item.IsPurchased)];
    }

    /// <summary>Sells products: all of them, or none.</summary>
    public static void Sell(Player player, int[] ids, DateTime now)
    {
        var products = Array.ConvertAll(ids, Call.Row<MstDecorationProducts>);
        // The check of what is owned can't see a product named twice in one call, as neither copy
        // is held yet: for ids 7 and 7, Distinct leaves 1 of 2, and the sale is refused.
        if (products.Length == 0 || products.Distinct().Count() < products.Length || Array.Exists(products, product => IsOwned(player, product)))
            throw new Refusal(RvbExceptionCode.ApiException, "もう持っている品は買えません");
        // Ids come from the caller, so the period is checked again: a sale may have ended since
        // the shop was shown.
        if (!Array.TrueForAll(products, product => SaleOf(product).Includes(now)))
            throw new Refusal(RvbExceptionCode.DECORATION_SHOP_EXPIRED_CODE, "販売期間が終わりました");
        player.Exchange(
            [Item.Create(1, (int)ItemType.Medal, products.Sum(product => product.price))],
            products.Select(product => Item.Create(product.mstItemId, product.itemType, 1)), now);
    }

    private static ShopItem Describe(Player player, MstDecorationProducts product, DateTime now)
    {
        var (sale, isOwned) = (SaleOf(product), IsOwned(player, product));
        return new()
        {
            Item = Item.Create(product.mstItemId, product.itemType, 1),
            MstProductId = product.id,
            IsPurchased = isOwned,
            IsNew = !isOwned && now - sale.Start < New,
            LimitedTime = EndOf(sale),
        };
    }

    private static bool IsOwned(Player player, MstDecorationProducts product) => player.Count((ItemType)product.itemType, product.mstItemId) > 0;

    /// <summary>
    /// The first matching row wins, whether it names the product or its set. The test for setId
    /// &gt; 0 is needed because single products have setId 0 too: without it, a row for one of them
    /// would set the period of them all.
    /// </summary>
    private static Period SaleOf(MstDecorationProducts product) =>
        MasterUtil.GetTable<DecorationSale>().FirstOrDefault(sale => sale.productId == product.id || (sale.setId > 0 && sale.setId == product.setId)) is { } sale
            ? Period.Of(sale.startAt, sale.endAt)
            : Period.Of(null, null);

    private static string EndOf(Period sale) => sale.HasEnd ? ApiJson.Date(sale.End) : "";
}
