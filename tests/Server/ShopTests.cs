/*
 * Checks the coin shop and the decoration shop against the game's own product tables. Each test
 * makes a customer with a known purse, buys through CoinCounter or DecorationCounter at a given
 * time, and then looks at the goods, the purse or the refusal. No clock is involved: the time is
 * an argument of each call, so days and months pass by handing in another one.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>What coins and medals buy: never more than there is, and all or nothing.</summary>
public sealed class ShopTests : GameTests
{
    /// <summary>
    /// Ids of tabs in the coin shop's tables.
    /// </summary>
    private const int Daily = 1, Monthly = 2, Memorial = 3, Limited = 4;
    /// <summary>
    /// Ids of products, not of the items they bring.
    /// </summary>
    private const int Curry = 3, Moonstone = 43, Card = 61, Curtain = 48;

    /// <summary>
    /// Noon is well away from the morning hour at which shelves are filled, and twenty days later
    /// it is still April.
    /// </summary>
    private static readonly DateTime Today = new(2026, 4, 10, 12, 0, 0);

    /// <summary>
    /// The cases cover numbers below one, more than the shelf holds, a number that could overflow a
    /// price, a product asked for at another tab, and unknown products and tabs. The sum over all
    /// items shows that neither goods came nor coins went.
    /// </summary>
    [Theory]
    [InlineData(Daily, Curry, 0)]
    [InlineData(Daily, Curry, -1)]
    [InlineData(Daily, Curry, 3)]
    [InlineData(Daily, Curry, int.MaxValue)]
    [InlineData(Monthly, Curry, 1)]
    [InlineData(Monthly, 44, 1000)]
    [InlineData(Daily, 999, 1)]
    [InlineData(9, Curry, 1)]
    public void What_cannot_be_sold_changes_nothing(int tab, int product, int num)
    {
        var player = Customer();
        var before = player.Items.Sum(item => item.ItemNum);
        Assert.Throws<Refusal>(() => Buy(player, tab, (product, num)));
        Assert.Equal(before, player.Items.Sum(item => item.ItemNum));
    }

    [Fact]
    public void A_product_is_sold_out_until_its_shelves_are_filled_again()
    {
        var player = Customer();
        // The same product twice in one basket counts together: both pieces are booked, which
        // empties the daily shelf of two.
        Buy(player, Daily, (Curry, 1), (Curry, 1));
        Buy(player, Monthly, (Moonstone, 10));
        Assert.Equal((2, 10), (Bought(Daily, Curry, Today), Bought(Monthly, Moonstone, Today)));
        Assert.Throws<Refusal>(() => Buy(player, Daily, (Curry, 1)));

        // The next day fills the daily shelf but not the monthly one.
        Assert.Equal((0, 10), (Bought(Daily, Curry, Today.AddDays(1)), Bought(Monthly, Moonstone, Today.AddDays(20))));
        // The month changes at five in the morning of its first day, not at midnight: at 4:59 the
        // ten stones still count as bought.
        Assert.Equal((10, 0), (Bought(Monthly, Moonstone, new(2026, 5, 1, 4, 59, 0)), Bought(Monthly, Moonstone, new(2026, 5, 1, 5, 0, 0))));

        // Reads the count from what the shop shows the player, so an expired purchase must appear
        // there as 0.
        int Bought(int tab, int product, DateTime now) =>
            CoinCounter.Show(player, now).ProductList.First(info => info.TabId == tab).ProductItems.First(item => item.MstShopId == product).PurchaseNum;
    }

    /// <summary>
    /// The refills cost 1000, 3000 and 5000, together 9000. Each answer names the price of the next
    /// one, and 0 after the third means that there is none.
    /// </summary>
    [Fact]
    public void Each_refill_costs_more_and_the_third_is_the_last()
    {
        var player = Customer();
        var coins = player.Count(ItemType.VirtualCoin, 1);
        foreach (var next in (int[])[3000, 5000, 0])
        {
            // Buying the whole shelf each time proves that the refill before it really took
            // effect, hence the six curries in the sum below.
            Buy(player, Daily, (Curry, 2));
            var shop = CoinCounter.Refill(player, Daily, Today).ProductList[0];
            Assert.Equal((next, 0), (shop.ResetPrice, shop.ProductItems.Sum(item => item.PurchaseNum)));
        }
        Assert.Equal(coins - 9000 - 6 * MasterUtil.Get<MstCoinShopProducts>(Curry).price, player.Count(ItemType.VirtualCoin, 1));
        Assert.Throws<Refusal>(() => CoinCounter.Refill(player, Daily, Today));
        // The monthly tab cannot be refilled for coins at all.
        Assert.Throws<Refusal>(() => CoinCounter.Refill(player, Monthly, Today));
    }

    /// <summary>
    /// The purchases were made on the day before, so the shelf is full by itself at the time of the
    /// refill. The call is refused with the code for a passed date, and the coins stay.
    /// </summary>
    [Fact]
    public void Nobody_pays_for_shelves_that_the_morning_has_filled()
    {
        var player = Customer();
        Buy(player, Daily, (Curry, 2));
        var coins = player.Count(ItemType.VirtualCoin, 1);
        Assert.Equal(RvbExceptionCode.COIN_SHOP_LIMIT_DATE, Assert.Throws<Refusal>(() => CoinCounter.Refill(player, Daily, Today.AddDays(1))).Error.code);
        Assert.Equal(coins, player.Count(ItemType.VirtualCoin, 1));
    }

    [Fact]
    public void Cards_come_as_copies_and_a_decoration_is_sold_once()
    {
        var player = Customer();
        var card = MasterUtil.Get<MstCoinShopProducts>(Card).itemId;
        // The player already has the card at over limit 1, so the bought copy raises it to 2
        // instead of adding a second card.
        player.Cards = [CardCase.Make(card, overLimit: 1)];
        var bought = Buy(player, Memorial, (Card, 1), (Curtain, 1));
        Assert.Equal((card, 2), (Assert.Single(bought.BuyCardDetailArray).CardDetail!.MstCardId, bought.BuyCardDetailArray[0].CardDetail!.OverLimit));
        Assert.Equal(2, bought.BuyItemArray.Length);

        // Another year, the shelf is full again, but nobody needs a second curtain.
        Assert.Throws<Refusal>(() => CoinCounter.Sell(player, Memorial, [new() { MstShopId = Curtain, BuyNum = 1 }], Today));
    }

    /// <summary>
    /// One minute after the period's end is late enough, and the code must be the one for a passed
    /// date and not a general refusal.
    /// </summary>
    [Fact]
    public void A_tab_that_has_closed_says_so()
    {
        var player = Customer();
        var closed = MasterUtil.GetTable<MstCoinShopTabs>().First(tab => tab.id == Limited);
        var later = Period.Of(closed.startAt, closed.endAt).End.AddMinutes(1);
        var refusal = Assert.Throws<Refusal>(() => CoinCounter.Sell(player, Limited, [new() { MstShopId = 54, BuyNum = 1 }], later));
        Assert.Equal(RvbExceptionCode.COIN_SHOP_LIMIT_DATE, refusal.Error.code);
    }

    [Fact]
    public void Decorations_are_sold_together_or_not_at_all()
    {
        var player = Customer();
        DecorationCounter.Sell(player, [101, 102], Today);
        // The two decorations cost 180 medals together, and once bought they are no longer marked
        // as new.
        Assert.Equal((1000 - 180, 2), (player.Count(ItemType.Medal, 1), DecorationCounter.Show(player, Today).Stickers[0].ShopItems.Count(item => item.IsPurchased && !item.IsNew)));
        // An empty wish, a product named twice, one that is already owned and an unknown id each
        // spoil the whole purchase. Product 103 is wanted in three of them, yet no medal is spent.
        foreach (var wish in (int[][])[[], [103, 103], [101, 103], [103, 999], [91005, 92005, 90007]])
            Assert.Throws<Refusal>(() => DecorationCounter.Sell(player, wish, Today));
        Assert.Equal(1000 - 180, player.Count(ItemType.Medal, 1));

        DecorationCounter.Sell(player, [90002], Today);
        // This one leaves the list of interiors after its purchase, whereas the stickers above
        // stay listed as purchased.
        Assert.DoesNotContain(DecorationCounter.Show(player, Today).Interiors, item => item.MstProductId == 90002);
    }

    /// <summary>
    /// From the first moment of the period the set is shown as new and with its time limit. A
    /// minute after the end it is gone, and asking for one of its products by id is refused as
    /// expired too.
    /// </summary>
    [Fact]
    public void A_sale_ends_for_its_whole_set()
    {
        var player = Customer();
        var sale = MasterUtil.GetTable<DecorationSale>().First(sale => sale.setId > 0);
        var period = Period.Of(sale.startAt, sale.endAt);
        var product = MasterUtil.GetFirst<MstDecorationProducts>(row => row.setId == sale.setId).id;
        Assert.Contains(DecorationCounter.Show(player, period.Start).Stickers, set => set.MstProductSetId == sale.setId && set.ShopItems.All(item => item.IsNew) && set.LimitedTime != "");
        Assert.DoesNotContain(DecorationCounter.Show(player, period.End.AddMinutes(1)).Stickers, set => set.MstProductSetId == sale.setId);
        var refusal = Assert.Throws<Refusal>(() => DecorationCounter.Sell(player, [product], period.End.AddMinutes(1)));
        Assert.Equal(RvbExceptionCode.DECORATION_SHOP_EXPIRED_CODE, refusal.Error.code);
    }

    /// <summary>
    /// Buys at Today. Tests that need another time call CoinCounter.Sell themselves.
    /// </summary>
    private static VirtualCoinShopBuyContents Buy(Player player, int tab, params (int Id, int Num)[] products) =>
        CoinCounter.Sell(player, tab, [.. products.Select(product => new VirtualCoinShopBuyItemData { MstShopId = product.Id, BuyNum = product.Num })], Today);

    /// <summary>
    /// The purse is part of the expected numbers: tests count down from 1,000 medals, and the coins
    /// suffice for three refills with six curries.
    /// </summary>
    private static Player Customer()
    {
        var player = new Player();
        foreach (var (type, id, num) in ((ItemType, int, int)[])[(ItemType.VirtualCoin, 1, 200_000), (ItemType.SpecialVirtualCoin, 1, 1_000), (ItemType.SpecialVirtualCoin, 2, 1_000), (ItemType.Medal, 1, 1_000)])
            player.Give(Item.Create(id, (int)type, num), Today);
        return player;
    }
}
