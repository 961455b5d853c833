/*
 * Checks how a player's holdings change when items are exchanged, given, paid, run out or are
 * saved. The rules are tried at three depths: on a player in memory made by Owner, through calls
 * to a server started with Come, and on a PlayerStore in a folder of its own. The tests in memory
 * pass the time in with each step, so a wrong clock is played by handing BeginCall another date.
 * The store tests open a new PlayerStore on the same folder to see what really reached the disk.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Paying and receiving: nothing gets lost, and nothing comes from nowhere.</summary>
public sealed class HoldingsTests : GameTests
{
    /// <summary>
    /// Kept as numbers because Item.Create and the calls take the type as an int, while Count and
    /// Pay are given the enum.
    /// </summary>
    private const int Coins = (int)ItemType.VirtualCoin, Honey = (int)ItemType.StaminaRecovery;

    /// <summary>
    /// The same wall-clock time as Now has at the start in the base class, but without its offset.
    /// </summary>
    private static readonly DateTime Today = new(2026, 4, 10, 12, 0, 0);

    /// <summary>
    /// The owner has 100 coins and 5 honey. The rows try counts below one, a negative price that
    /// would pay the buyer, and prices too high: 101 at once, or 10 × 11 = 110. With int.MaxValue,
    /// 10 × times or 5 + goods exceeds an int, so a wrapped result could pass for affordable or
    /// fitting.
    /// </summary>
    [Theory]
    [InlineData(10, 1, 0)]
    [InlineData(10, 1, -1)]
    [InlineData(10, 1, int.MaxValue)]
    [InlineData(-10, 1, 1)]
    [InlineData(10, -1, 1)]
    [InlineData(10, 0, 1)]
    [InlineData(101, 1, 1)]
    [InlineData(10, 1, 11)]
    [InlineData(10, int.MaxValue, 1)]
    public void An_exchange_that_cannot_be_changes_nothing(int price, int goods, int times)
    {
        var player = Owner((Coins, 100), (Honey, 5));
        // The whole player is compared as JSON, so a price taken before the refusal would show, as
        // would a change in any other written field.
        var before = ApiJson.Write(player);
        Assert.Throws<Refusal>(() => player.Exchange([Item.Create(1, Coins, price)], [Item.Create(1, Honey, goods)], Today, times));
        Assert.Equal(before, ApiJson.Write(player));
    }

    [Fact]
    public void What_does_not_fit_is_refused_or_goes_to_the_present_box()
    {
        // The limit comes from the tables and not from a number here, so the test holds when the
        // content changes.
        var limit = Util.Item.GetMstItem(ItemType.StaminaRecovery, 1).limit;
        var player = Owner((Coins, 100), (Honey, limit));
        Assert.Throws<Refusal>(() => player.Exchange([Item.Create(1, Coins, 10)], [Item.Create(1, Honey, 1)], Today));
        Assert.Equal(100, player.Count(ItemType.VirtualCoin, 1));

        // With a text for the present, the same lack of room no longer refuses. Three times 10
        // coins leaves 70; the three honey of id 1 go to the box as one present, while the three
        // of id 2 fit and are held.
        var receipt = player.Exchange([Item.Create(1, Coins, 10)], [Item.Create(1, Honey, 1), Item.Create(2, Honey, 1)], Today, times: 3, present: "購買部の品");
        Assert.Equal((70, limit, 3), (player.Count(ItemType.VirtualCoin, 1), player.Count(ItemType.StaminaRecovery, 1), player.Count(ItemType.StaminaRecovery, 2)));
        Assert.Equal((1, 3), (Assert.Single(receipt.Sent).ItemId, Assert.Single(player.Box.Presents).Item.ItemNum));
        Assert.Equal(2, Assert.Single(receipt.Held).ItemId);

        // Who gives some of them away has room for as many.
        player.Exchange([Item.Create(1, Honey, 2)], [Item.Create(1, Honey, 2)], Today);
        // Paying two and getting two at the limit works only if the price is taken off before the
        // room is measured.
        Assert.Equal(limit, player.Count(ItemType.StaminaRecovery, 1));
    }

    [Fact]
    public void A_set_brings_what_is_in_it_or_stays_closed()
    {
        // Two sets bring 6, 2 and 20,000, so one holds 3, 1 and 10,000. The set is opened on
        // receipt and never counted itself.
        var player = Owner();
        Assert.True(player.Give(Item.Create(1, (int)ItemType.EventAchieveItemSet, 2), Today));
        Assert.Equal((6, 2, 20_000), (player.Count(ItemType.StaminaRecovery, 1), player.Count(ItemType.SPRecovery, 1), player.Count(ItemType.VirtualCoin, 1)));
        Assert.Equal(0, player.Count(ItemType.EventAchieveItemSet, 1));

        // Six are held already, so this fills the honey exactly to its limit. The next set can't
        // fit its honey, and must then leave out its other contents too: the count of SPRecovery
        // stays at 2.
        player.Give(Item.Create(1, Honey, Util.Item.GetMstItem(ItemType.StaminaRecovery, 1).limit - 6), Today);
        Assert.False(player.Give(Item.Create(1, (int)ItemType.EventAchieveItemSet, 1), Today));
        Assert.Equal(2, player.Count(ItemType.SPRecovery, 1));
    }

    [Fact]
    public void What_has_ended_counts_no_more_until_the_clock_is_put_right()
    {
        var player = Owner(((int)ItemType.LimitedStamina, 2));
        var held = Assert.Single(player.Items);
        Assert.Equal(Today, held.Since);
        Assert.InRange(held.Until, Today, Today.AddDays(28));

        // A day past the end the items can't be paid with, and the refusal says that they expired.
        // Giving something at that time must not clear them away, since both are still there once
        // the clock is back.
        player.BeginCall(held.Until.AddDays(1));
        Assert.Equal(RvbExceptionCode.ITEM_EXPIRED_CODE, Assert.Throws<Refusal>(() => player.Pay(ItemType.LimitedStamina, 1, 1)).Error.code);
        player.Give(Item.Create(1, Coins, 1), held.Until.AddDays(1));
        player.BeginCall(Today);
        Assert.Equal((2, 1), (player.Count(ItemType.LimitedStamina, 1), player.Count(ItemType.VirtualCoin, 1)));
    }

    [Fact]
    public void An_events_things_of_two_rounds_are_one_entry_that_ends_with_the_later_one()
    {
        var player = Owner(((int)ItemType.LimitedStamina, 2));
        var end = player.Items[0].Until;
        player.BeginCall(end.AddDays(1));
        // Stands for a later round of the same item, got while the first has ended. Back at Today
        // both are valid, so they merge into 2 + 3 = 5 with the later end.
        player.Items.Add(new() { ItemType = (int)ItemType.LimitedStamina, ItemId = 1, ItemNum = 3, Until = end.AddDays(28) });
        player.BeginCall(Today);
        Assert.Equal((5, end.AddDays(28)), (Assert.Single(player.Items).ItemNum, player.Items[0].Until));
    }

    [Fact]
    public async Task A_full_gauge_takes_neither_items_nor_notes()
    {
        // The gauge is filled before the server starts. Both calls then answer without success
        // instead of being refused, and the stored counts are compared to show that nothing was
        // paid.
        var client = await Come(PlayerSeed.Returning, player => player.Stamina.Value = Define.Recovery.MAX_NUM);
        var before = (Stored().Count(ItemType.StaminaRecovery), Stored().Count(ItemType.Money, 0));
        Assert.False((await client.Call(new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = 1, UseItemType = Honey, UseNum = 1 }))).IsRecoverySuccess);
        Assert.False((await client.Call(new RecoverypopupNotesRecoveryPost().Body(new() { UseItemId = 1, IsRecoveryStamina = true }))).IsRecoverySuccess);
        Assert.Equal(before, (Stored().Count(ItemType.StaminaRecovery), Stored().Count(ItemType.Money, 0)));
    }

    /// <summary>Those who study how the game is played learn of each change once.</summary>
    [Fact]
    public async Task Answers_tell_what_they_have_changed_of_the_holdings()
    {
        var client = await Come(PlayerSeed.Returning, player =>
        {
            // The box is emptied first, so that receiving all brings just these four presents. The
            // coins are told as one sum, 30 + 12 = 42, and the achievement sent twice counts as a
            // change of 1.
            player.Box = new();
            player.Send(Item.Create(1, Coins, 30), "", Today);
            player.Send(Item.Create(1, Coins, 12), "", Today);
            player.Send(Item.Create(5, (int)ItemType.DefaultAchieve, 1), "", Today);
            player.Send(Item.Create(5, (int)ItemType.DefaultAchieve, 1), "", Today);
            player.FreeNotes = 1000;
        });
        Assert.Empty(await Changes(new MypageGet()));
        Assert.Equal([(Coins, 1, 42), ((int)ItemType.DefaultAchieve, 5, 1)], await Changes(new PresentsReceivePost().Body(new() { PresentTabType = (int)Define.Present.TabType.All })));
        Assert.Equal([((int)ItemType.FreeMoney, 1, -30)], await Changes(new RecoverypopupNotesRecoveryPost().Body(new() { UseItemId = 1, IsRecoveryStamina = true })));
        // The screen reports this one itself.
        Assert.Empty(await Changes(new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = 1, UseItemType = Honey, UseNum = 1 })));

        // Reads the raw answer as the base model, whose common part carries the changes, and keeps
        // their order for the comparison.
        async Task<(int, int, int)[]> Changes(RequestParameterBase call) =>
            [.. ApiJson.Read<ApiBaseModel>(await client.Ask(call))!.common!.kpi_items.Select(item => (item.item_type, item.item_id, item.change_num))];
    }

    [Fact]
    public void A_change_of_two_players_is_kept_whole_or_not_at_all()
    {
        var folder = Directory.CreateTempSubdirectory("clubroom").FullName;
        var players = new PlayerStore(folder);
        int[] ids = [players.Add("one").Id, players.Add("other").Id];
        players.Save();
        foreach (var id in ids)
            players.Get(id).FreeNotes = 7;

        // The second player's file can't be replaced, as if the program had ended before.
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, $"{ids[1]}.json.new"));
        // Must return without an exception although one of the two files is blocked. The stores
        // opened below must still find 7 for both players.
        players.Save();
        obstacle.Delete();
        Assert.Equal([7, 7], ids.Select(id => new PlayerStore(folder).Get(id).FreeNotes));

        // What was late is done before the next change, and doesn't undo it.
        players.Get(ids[0]).FreeNotes = 8;
        players.Save();
        // An 8 that fell back to 7 would mean the late change had been written over the newer one.
        Assert.Equal([8, 7], ids.Select(id => new PlayerStore(folder).Get(id).FreeNotes));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Else a present could be had twice, or not at all.</summary>
    [Theory]
    [InlineData("100000001.json")]
    [InlineData("100000001.box.json")]
    public void Player_and_present_box_are_of_the_same_save_whichever_is_damaged(string damaged)
    {
        // Two saves are made: one with the present waiting, one with it taken. The damaged names
        // fit as long as a new store's first id is 100000001.
        var folder = Directory.CreateTempSubdirectory("clubroom").FullName;
        var players = new PlayerStore(folder);
        var player = players.Add("one");
        player.Send(Item.Create(1, (int)ItemType.FreeMoney, 30), "", Today);
        players.Save();
        player = players.Get(player.Id);
        player.Take(Assert.Single(player.Waiting(Today)), Today);
        players.Save();

        File.WriteAllText(Path.Combine(folder, damaged), "nothing");
        var found = new PlayerStore(folder).Get(player.Id);
        // Both halves must come from the second save: 30 notes, an empty box and one entry of
        // history. Notes of 30 beside a waiting present, or 0 beside an empty box, would be a
        // mixture.
        Assert.Equal((30, 0, 1), (found.FreeNotes, found.Box.Presents.Count, found.Box.History.Count));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Builds a player without store or server. Things are given with id 1, and the result of Give
    /// isn't looked at, so amounts have to fit their limits.
    /// </summary>
    private static Player Owner(params (int Type, int Num)[] things)
    {
        var player = new Player();
        foreach (var (type, num) in things)
            player.Give(Item.Create(1, type, num), Today);
        return player;
    }
}
