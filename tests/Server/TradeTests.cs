/*
 * Tests the trade board through the API: taking offers, putting up own ones, collecting them, and
 * refusing wrong wishes. Take and Offer build the two requests, Refused checks the error code, and
 * Count reads the stored bag, so that answers are compared with what was really kept. Time is
 * moved by changing Now, on which sales and the daily limit depend. The random test at the end
 * lets two accounts trade and checks after each step that the sum of their items is the same.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Offers, swaps and what comes back of them.</summary>
public sealed class TradeTests : GameTests
{
    /// <summary>
    /// The amount is 0 because a trade names kind and id here and carries its number apart, in
    /// TradeNum.
    /// </summary>
    private static Item Key(int id) => Item.Create(id, (int)ItemType.SkillCharacter, 0);

    private static Item Care(int id) => Item.Create(id, (int)ItemType.SkillInstrument, 0);

    [Fact]
    public async Task An_offer_is_taken_as_far_as_everything_allows()
    {
        // Starts with empty trade data, so that the full fifty swaps of the day are left whatever
        // the seed brings.
        var client = await Come(PlayerSeed.Returning, player => player.Trades = new());
        var board = (await client.Call(new TradeGet())).TradeContent!;
        Assert.InRange(board.TradeList.Length, 20, 24);
        Assert.All(board.TradeList, offer => Assert.True(offer.InItem!.ItemType == offer.OutItem!.ItemType && offer.InItem.ItemId != offer.OutItem.ItemId));
        // Whom the player knows comes first.
        Assert.Contains(board.TradeList[0].UserId, Stored().Friends.Friends);

        // On the board InItem is what the taker gives, and its ItemNum is how many the player has
        // of it. The offer chosen has less left than the player could pay, so it is the offer that
        // sets the limit.
        var offer = board.TradeList.First(offer => offer.RemainNum < offer.InItem!.ItemNum);
        // Asks for five more than are left. The wish is cut to what is there and not refused, and
        // IsNotTrade tells that it was not met in full.
        var taken = await client.Call(Take(offer, offer.RemainNum + 5));
        Assert.Equal((true, offer.RemainNum), (taken.IsNotTrade, taken.TradeNum));
        Assert.Equal(50 - offer.RemainNum, taken.TradeContent!.TodayRemainTradeNum);
        Assert.Equal((offer.InItem!.ItemNum - taken.TradeNum, offer.OutItem!.ItemNum + taken.TradeNum), (Count(offer.InItem), Count(offer.OutItem)));
        // The offer is sold out now, so it can't be found any more, not even for one.
        await Refused(client.Call(Take(offer, 1)), RvbExceptionCode.TRADE_NOT_FOUND_CODE);

        // No more than fifty a day, from five in the morning on.
        while (taken.TradeContent!.TodayRemainTradeNum > 0)
        {
            // Offers for which the player has nothing to give are passed over. RemainNum may still
            // be more than the bag or the day allows: the server cuts it, and the answer brings
            // the new board and the rest of the day for the next turn.
            var next = taken.TradeContent.TradeList.First(offer => offer.InItem!.ItemNum > 0);
            taken = await client.Call(Take(next, next.RemainNum));
        }
        // With the day used up the call is still answered, with 0 swapped, and not refused.
        var none = await client.Call(Take(taken.TradeContent.TradeList.First(offer => offer.InItem!.ItemNum > 0), 1));
        Assert.Equal((true, 0), (none.IsNotTrade, none.TradeNum));
        // Seventeen hours lead past the next five in the morning, where the count of fifty starts
        // again.
        Now += TimeSpan.FromHours(17);
        Assert.Equal(50, (await client.Call(new TradeGet())).TradeContent!.TodayRemainTradeNum);
    }

    [Fact]
    public async Task An_offer_sells_over_a_day_and_is_collected_once()
    {
        var client = await Come(PlayerSeed.Returning, player =>
        {
            player.Trades = new();
            // Gives plenty of the item to be offered, so that thirty can leave the bag.
            player.Give(Item.Create(1, (int)ItemType.SkillCharacter, 992), ClubTime.At(Now));
        });
        var (keys, others) = (Count(Key(1)), Count(Key(2)));
        // Thirty leave the bag when the offer is made, not when somebody takes it. The two free
        // slots are listed with 0.
        var slots = (await client.Call(Offer(1, Key(1), Key(2), 30))).TradeContent!.SettingList;
        Assert.Equal([30, 0, 0], slots.Select(slot => slot.RemainNum));
        Assert.Equal(keys - 30, Count(Key(1)));
        // Nothing can be collected just after the offer was made.
        await Refused(client.Call(new TradeCompletePost().Body(new() { SlotNum = 1 })));

        Now += TimeSpan.FromHours(3);
        // What was sold so far must agree with the history: if 18 of 30 are left, the swaps listed
        // add up to 12.
        var half = await client.Call(new TradeDetailslotNumGet().Path(1));
        Assert.Equal(3, half.HistoryList.Length);
        Assert.Equal(30 - half.TradeInfo!.RemainNum, half.HistoryList.Sum(swap => swap.TradeNum));
        // A clock that goes back takes nothing back.
        Now -= TimeSpan.FromHours(2);
        // Two hours earlier the number left is the same, so sales are not worked out anew from the
        // clock alone.
        Assert.Equal(half.TradeInfo.RemainNum, (await client.Call(new TradeDetailslotNumGet().Path(1))).TradeInfo!.RemainNum);

        // The clock stands 33 hours after the offer now, as 3 - 2 + 32, and everything is sold.
        // The header must show the badge although no trade call came since the clock moved.
        Now += TimeSpan.FromHours(32);
        Assert.True((await client.Call(new HeaderGet())).HeaderData!.UserStatus!.ShowTradeBadge);
        // A sold offer can't be taken back, which has a code of its own. It has to be collected.
        await Refused(client.Call(new TradeRemovePost().Body(new() { SlotNum = 1 })), RvbExceptionCode.TRADE_NOT_UNDO_CODE);
        await client.Call(new TradeCompletePost().Body(new() { SlotNum = 1 }));
        // The second collection is refused, and the counts prove that thirty were paid out once.
        await Refused(client.Call(new TradeCompletePost().Body(new() { SlotNum = 1 })));
        Assert.Equal((keys - 30, others + 30), (Count(Key(1)), Count(Key(2))));
        Assert.False((await client.Call(new HeaderGet())).HeaderData!.UserStatus!.ShowTradeBadge);
    }

    [Fact]
    public async Task Who_made_an_offer_hears_who_has_taken_it_as_long_as_there_is_somebody()
    {
        var owner = await Come(PlayerSeed.Returning, player => player.Trades = new());
        // The second account needs the running server, so Come has to be called before this.
        var other = await TestClient.LogIn(_server!, "another device");
        await owner.Call(Offer(1, Key(1), Key(2), 2));
        // Single proves that the owner's offer is on the other account's board, and there once.
        await other.Call(Take((await other.Call(new TradeGet())).TradeContent!.TradeList.Single(offer => offer.UserId == Stored().Id), 1));
        Assert.Equal(Stored().Name, Assert.Single((await owner.Call(new TradeHistoryGet())).HistoryList).UserName);

        // The swap stays in the history after the taker's account is gone. A fixed name stands in
        // for the one that can't be looked up any more.
        await other.Call(new AccountDeletePost());
        Assert.Equal("いなくなった先生", Assert.Single((await owner.Call(new TradeHistoryGet())).HistoryList).UserName);
    }

    [Fact]
    public async Task What_no_screen_sends_is_refused_and_changes_nothing()
    {
        var client = await Come(PlayerSeed.Returning, player =>
        {
            player.Trades = new();
            // Takes up slot 3, which the wishes below need: once as a slot that is not free, and
            // once as an own offer that its maker tries to take.
            player.PutUp(new() { SlotNum = 3, OutItem = Care(2), InItem = Care(1), TradeNum = 3 }, ClubTime.At(Now));
        });
        // The whole bag as text. Comparing it at the end finds any change, also in items that
        // these wishes don't name.
        var before = ApiJson.Write(Stored().Items);
        // Among the wishes are slots 0 and 4 beyond the three there are, the slot already in use,
        // an item against itself, items of two kinds, the numbers 0, -5 and 999, an id that does
        // not exist and a kind that is not traded.
        foreach (var wish in new[]
        {
            Offer(0, Key(1), Key(2), 1), Offer(4, Key(1), Key(2), 1), Offer(3, Key(1), Key(2), 1), Offer(1, Key(1), Key(1), 1), Offer(1, Key(1), Care(2), 1), Offer(1, Care(2), Care(3), 1),
            Offer(1, Key(1), Key(2), 0), Offer(1, Key(1), Key(2), -5), Offer(1, Key(1), Key(2), 999), Offer(1, Key(1), Key(999), 1), Offer(1, Item.Create(1, 1, 1), Item.Create(2, 1, 1), 1),
        })
            await Refused(client.Call(wish));
        // Names no items at all, which has to end in a refusal and not in a failure of the server.
        await Refused(client.Call(new TradeSettingPost().Body(new() { SlotNum = 1, TradeNum = 1 })));
        var offer = (await client.Call(new TradeGet())).TradeContent!.TradeList[0];
        await Refused(client.Call(Take(offer, 0)));
        await Refused(client.Call(Take(offer, -3)));
        (offer.OutItem, offer.InItem) = (offer.InItem, offer.OutItem);
        // Both sides were exchanged above. Owner and slot still fit, but an offer is found just
        // when its items are the same too, so a taker can't turn the deal round.
        await Refused(client.Call(Take(offer, 1)), RvbExceptionCode.TRADE_NOT_FOUND_CODE);
        // Everything fits the offer in slot 3, except that the player made it himself. It counts
        // as not found.
        await Refused(client.Call(new TradeExecPost().Body(new() { UserId = Stored().Id, SlotNum = 3, OutItem = Care(2), InItem = Care(1), TradeNum = 1 })), RvbExceptionCode.TRADE_NOT_FOUND_CODE);
        await Refused(client.Call(new TradeDetailslotNumGet().Path(1)));
        Assert.Equal(before, ApiJson.Write(Stored().Items));
    }

    /// <summary>Two accounts swap, offer and take back at random, with each other too; what both ever had, minus what teachers took and brought, must be there in the end.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public async Task Nothing_is_ever_lost_or_doubled(int seed)
    {
        // The seed fixes the course of the dice, so a failing case can be repeated.
        var dice = new Random(seed);
        var clients = new[] { await Come(PlayerSeed.Returning), await TestClient.LogIn(_server!, "another device") };
        // Each client asks for its own id, which Wealth needs to find the stored players.
        var ids = await Task.WhenAll(clients.Select(async client => (await client.Call(new FriendSearchGet())).UserId));
        var before = Wealth(ids);
        var swaps = 0;
        for (var step = 0; step < 150; step++)
        {
            var client = clients[dice.Next(2)];
            // The board is fetched anew in each step, as the clock, the other account or the step
            // before may have changed it.
            var board = (await client.Call(new TradeGet())).TradeContent!;
            var slot = board.SettingList[dice.Next(3)];
            try
            {
                // Cases 1 and 2 hold for a free and a taken slot. If the slot does not fit, the
                // step falls to the default and takes an offer, which makes swaps more frequent.
                // Cases 3 and 4 are tried without a look at whether they can succeed.
                switch (dice.Next(6))
                {
                    case 0:
                        // The clock may also go back, by up to 30 minutes, or forward by up to
                        // 299.
                        Now += TimeSpan.FromMinutes(dice.Next(-30, 300));
                        break;
                    case 1 when slot.InItem!.ItemType == 0:
                        await client.Call(dice.Next(2) == 0 ? Offer(slot.SlotNum, Key(dice.Next(1, 13)), Key(dice.Next(1, 13)), dice.Next(1, 20)) : Offer(slot.SlotNum, Care(dice.Next(1, 10)), Care(dice.Next(1, 10)), dice.Next(1, 20)));
                        break;
                    case 2 when slot.InItem!.ItemType > 0:
                        await client.Call(new TradeRemovePost().Body(new() { SlotNum = slot.SlotNum }));
                        break;
                    case 3:
                        await client.Call(new TradeCompletePost().Body(new() { SlotNum = slot.SlotNum }));
                        break;
                    case 4:
                        await client.Call(new ItemListExchangePost().Body(new() { ItemType = (int)ItemType.EventSkillCharacter, ItemId = 1, ExchangeNum = 1 }));
                        break;
                    default:
                        // True sorts after false, so descending order puts the offers of the two
                        // accounts first. One of the first three is taken, which makes them trade
                        // with each other when they can.
                        var offer = board.TradeList.OrderByDescending(offer => ids.Contains(offer.UserId)).ElementAt(dice.Next(3));
                        swaps += (await client.Call(Take(offer, dice.Next(1, 12)))).TradeNum;
                        break;
                }
            }
            catch (RefusedException)
            {
                // A refused call changes nothing, which the count proves.
            }
            // Checked after refused calls too, so a failure points to the very step that lost or
            // doubled something.
            Assert.Equal(before, Wealth(ids));
        }
        // Guards against a run in which nearly everything was refused and the sums were equal for
        // that reason. It counts items swapped, not calls.
        Assert.True(swaps > 20);
    }

    /// <summary>All record items that the players have in their bags, their presents and their offers. Each swap is one for one.</summary>
    private int Wealth(int[] ids)
    {
        // An offer counts with its full number, sold or not: of 30 with 10 sold, 20 of the given
        // and 10 of the wanted item wait in it. Event items are included, since exchanging one for
        // a record item would change the sum otherwise.
        var store = Players();
        return ids.Select(id => store.Get(id)).Sum(player =>
            player.Items.Concat(player.Box.Presents.Select(present => present.Item))
                .Where(item => (ItemType)item.ItemType is ItemType.SkillCharacter or ItemType.SkillInstrument or ItemType.EventSkillCharacter).Sum(item => item.ItemNum)
            + player.Trades.Own.Sum(offer => offer.Num));
    }

    private int Count(Item item) => Stored().Count((ItemType)item.ItemType, item.ItemId);

    /// <summary>
    /// Sends the offer back as the board showed it, so OutItem and InItem keep the view of its
    /// maker: the taker receives OutItem and pays with InItem.
    /// </summary>
    private static IRequest<ResponseSchema<TradeExecContents>> Take(TradeInfo offer, int num) =>
        new TradeExecPost().Body(new() { UserId = offer.UserId, SlotNum = offer.SlotNum, OutItem = offer.OutItem, InItem = offer.InItem, TradeNum = num });

    /// <summary>
    /// From the maker's side, OutItem leaves the bag and InItem is what comes back for it.
    /// </summary>
    private static IRequest<ResponseSchema<TradeSettingContents>> Offer(int slot, Item given, Item wanted, int num) =>
        new TradeSettingPost().Body(new() { SlotNum = slot, OutItem = given, InItem = wanted, TradeNum = num });

    /// <summary>
    /// Without a code, the general refusal and the one for missing items both pass, as either may
    /// be met first. With a code given, the list holds it twice and nothing else passes.
    /// </summary>
    private static async Task Refused(Task call, ulong code = RvbExceptionCode.ApiException) =>
        Assert.Contains((await Assert.ThrowsAsync<RefusedException>(() => call)).Error.code, new[] { code, code == RvbExceptionCode.ApiException ? RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE : code });
}
