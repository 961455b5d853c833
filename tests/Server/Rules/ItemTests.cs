/*
 * Checks how items are looked up, turned into a particular card's own and merged. The constructor
 * runs before each test case and puts the same few rows into the static MasterUtil.Tables, from
 * which Util.Item finds its records. A test that needs another record must add it there.
 */
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests.Masters;
using MasterModel;
using Thing = Clubroom.Protocol.Api.Item;

namespace Clubroom.Server.Tests.Rules;

public class ItemTests
{
    private static readonly MstCards Card = new(
        104, 1, "", "", "", rarity: 4, element: 2, 4, "", 42, 142, maxOverLimit: 4, 1, 2, 1, 2, "", "");

    public ItemTests() => MasterUtil.Tables = new Rows(
        new MstItemMedals(1, "メダル", 2, "", 9, "", ""),
        new MstUserAchievementCharacters(1, "なかよし", "仲がいい", 2, 1, "", "", "", "", 1, ""),
        new MstUserAchievementCards(1, "とっておき", "大切にした", 2, 1, "", "", "", "", 1, ""),
        new MstItemComebackRewardSets(1, "おかえり", 4),
        new MstItemCardSkillEventCards(7, 1, 104, "", 3, "", 9, "", "", 1));

    /// <summary>
    /// Each type leads to its own table, though the id is 1 in every case. EventPractice has no row
    /// among the tables and gets a dummy record instead of an error.
    /// </summary>
    [Theory]
    [InlineData(ItemType.Medal, "メダル", 2)]
    [InlineData(ItemType.CharaAchieve, "なかよし", 1)]
    [InlineData(ItemType.CardAchieve, "とっておき", 1)]
    [InlineData(ItemType.ComebackItemSet, "おかえり", 4)]
    [InlineData(ItemType.EventPractice, "ダミーアイテム", 1)]
    public void Every_type_of_item_has_a_record(ItemType type, string name, int rarity)
    {
        var item = Util.Item.GetMstItem(type, 1);
        Assert.Equal((name, rarity), (item.name, item.rarity));
    }

    [Fact]
    public void An_unknown_item_is_an_error() =>
        Assert.Equal("MstItem notFound --> type: Medal, id: 5", Assert.Throws<KeyNotFoundException>(() => Util.Item.GetMstItem(ItemType.Medal, 5)).Message);

    /// <summary>
    /// The general item has id 0. The type decides what replaces it: the card's character 1, the
    /// card's own id 104, or 7, the id of the event item row that names card 104. Other types, like
    /// coins, keep their id, and type and number stay as they are.
    /// </summary>
    [Theory]
    [InlineData(ItemType.SkillCharacter, 1)]
    [InlineData(ItemType.BeforePortrait, 104)]
    [InlineData(ItemType.EventSkillCharacter, 7)]
    [InlineData(ItemType.VirtualCoin, 0)]
    public void A_general_item_becomes_the_card_s_own(ItemType type, int id)
    {
        var own = Util.Item.ConvertItem(Thing.Create(0, (int)type, 3), Card);
        Assert.Equal((id, (int)type, 3), (own.ItemId, own.ItemType, own.ItemNum));
    }

    /// <summary>
    /// Items are equal only if both id and type match, so (2, 12) becomes 1 + 4 = 5 while (2, 13)
    /// stays apart. The result keeps the order of first appearance.
    /// </summary>
    [Fact]
    public void Equal_items_are_counted_together()
    {
        Thing[] items = [Thing.Create(2, 12, 1), Thing.Create(1, 12, 5), Thing.Create(2, 12, 4), Thing.Create(2, 13, 7)];
        Assert.Equal([(2, 12, 5), (1, 12, 5), (2, 13, 7)], Util.Item.MergeItemList(items).Select(item => (item.ItemId, item.ItemType, item.ItemNum)));
        // Merging must not write the sum into the caller's own items.
        Assert.Equal(1, items[0].ItemNum);
    }
}
