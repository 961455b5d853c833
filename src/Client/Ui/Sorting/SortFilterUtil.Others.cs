/*
 * Filters and sorts lists of board sets and parts, student ids, trades, chapters, practice stages
 * and items. The type of the list picks the overload of Exec, and each reads only the parts of the
 * choice that its entries can answer. Where InOrder is used, its flag is true if the player wants
 * the opposite of the direction sorted here. Students and items without a master are logged and
 * left out.
 */
using Clubroom.Client.Screens.Board;
using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

// Parts of decoration boards, students, trades, stages and items.
public static partial class SortFilterUtil
{
    public static MyBoardSetItemBase[] Exec(SortFilterData? data, MyBoardSetItemBase[] list)
    {
        // Without a choice the caller gets its own array back, not a copy.
        if (data is null)
            return list;
        // Only a query so far; the filters run when the result is built below.
        var sets = list.Where(set => Passes(data.FilterRarity, ValueOf((int)set.GetRarity(), 4)) && Passes(data.FilterCharacterIds, set.GetCharaId()));
        Func<MyBoardSetItemBase, long>? key = data.SortType switch
        {
            SortTypes.Rarity => set => (long)set.GetRarity(),
            SortTypes.Acquisition => set => set.GetCreatedAt().Ticks,
            SortTypes.Member => set => set.GetCharaId(),
            SortTypes.Id => set => set.SetId,
            _ => null,
        };
        // Sorts downwards, so the flag is true for Ascending. Equal keys go by the earlier start,
        // then the lower SetId.
        return key is null ? [.. sets]
            : InOrder(sets.OrderByDescending(key).ThenBy(set => set.GetStartAt()).ThenBy(set => set.SetId), data.Order == Order.Ascending);
    }

    public static MyBoardItemBase[] Exec(SortFilterData? data, MyBoardItemBase[] list)
    {
        if (data is null)
            return list;
        // Read once, so that parts which are no card titles share one time and stay tied until
        // ItemId settles them. In the upward sort, a title whose card started before this time
        // comes ahead of them, and one that starts later comes after.
        var now = Util.Date.FixedTime;
        var parts = list.Where(part => Passes(data, part));
        // Under Id, achievement stickers use ItemType instead of ItemId, so those of one type stay
        // together and the later keys order them. A sort without a key, such as Rarity, keeps the
        // list's order.
        Func<MyBoardItemBase, long>? key = data.SortType switch
        {
            SortTypes.Acquisition => part => part.CreatedAt.Ticks,
            SortTypes.Member => part => part.GetCharaId(),
            SortTypes.Id => part => part is MyBoardAchieveStickerBase ? part.ItemData.ItemType : part.ItemData.ItemId,
            _ => null,
        };
        return key is null ? [.. parts]
            : InOrder(parts.OrderBy(key).ThenBy(part => part.GetStartAt()).ThenBy(part => part is MyBoardItemCardAchieve title ? title.GetCardStartAt() : now)
                .ThenBy(part => part.ItemData.ItemId), data.Order == Order.Descending);
    }

    /// <summary>Students by their ids.</summary>
    public static int[] Exec(SortFilterData data, int[] list)
    {
        var characters = ById<MstCharacters>(character => character.id);
        // Reports the unknown ids in a pass of its own; the result below drops the same ids.
        foreach (var unknown in list.Where(id => !characters.ContainsKey(id)))
            Log.Error($"キャラマスタが取得できませんでした。 --> {unknown}");
        // The id is the only key, and SortType isn't read. Ids 3, 1, 2 become 1, 2, 3, with the
        // flag true for Descending.
        return InOrder(list.Where(id => characters.ContainsKey(id) && Passes(data.FilterCharacterIds, id)).Order(), data.Order == Order.Descending);
    }

    /// <summary>Trades of things that belong to a chosen character or instrument, on either side; instruments first if any is chosen.</summary>
    public static TradeInfo[] Exec(SortFilterData data, TradeInfo[] list)
    {
        var (characters, instruments) = (data.FilterCharacterIds, data.FilterInstrumentIds);
        // With nothing chosen, the trades come back in a new array in their old order, and neither
        // side of a trade is looked at.
        if (characters.Count == 0 && instruments.Count == 0)
            return [.. list];

        bool Concerns(TradeInfo trade, ItemType type, List<int> chosen) =>
            new[] { trade.InItem!, trade.OutItem! }.Any(item => item.ItemType != (int)type || chosen.Contains(item.ItemId));

        var trades = list.Where(trade => Concerns(trade, ItemType.SkillCharacter, characters) && Concerns(trade, ItemType.SkillInstrument, instruments));
        // The sort is stable, so trades with the same type on the InItem side keep the list's
        // order.
        return instruments.Count == 0 ? [.. trades] : [.. trades.OrderByDescending(trade => trade.InItem!.ItemType)];
    }

    /// <summary>
    /// Chapters, like the stages below, are sorted by id alone; filters and SortType aren't read.
    /// </summary>
    public static ChapterData[] Exec(SortFilterData data, List<ChapterData> list) => ById(data, list, chapter => chapter.ChapterId);

    public static StageSelectPracticeStage[] Exec(SortFilterData data, List<StageSelectPracticeStage> list) => ById(data, list, stage => stage.MstPracticeId);

    public static Item[] Exec(SortFilterData data, Item[] list)
    {
        // Keeps the rarity beside the item, so that sorting needs no second lookup of the master.
        var items = new List<(Item Item, int Rarity)>();
        foreach (var item in list)
        {
            if (FindMaster(item) is not { } master)
                Log.Error($"アイテムマスタが取得できませんでした。 --> {item.ItemId}");
            else if (Passes(data.FilterRarity, ValueOf(master.rarity, 4)))
                items.Add((item, master.rarity));
        }
        // For a sort other than Rarity, the items keep the list's order whatever Order says. Items
        // of equal rarity go by the lower ItemId.
        return data.SortType != SortTypes.Rarity ? [.. items.Select(entry => entry.Item)]
            : InOrder(items.OrderByDescending(entry => entry.Rarity).ThenBy(entry => entry.Item.ItemId).Select(entry => entry.Item), data.Order == Order.Ascending);
    }

    /// <summary>
    /// A part must pass all three tests. The place is tested only if FilterPlace isn't All, and
    /// GetAchieveType isn't called otherwise. A part that isn't a MyBoardItemCardAchieve counts as
    /// Other.
    /// </summary>
    private static bool Passes(SortFilterData data, MyBoardItemBase part) =>
        Passes(data.FilterCharacterIds, part.GetCharaId())
        && (data.FilterPlace == FilterGetPlace.All || Passes(data.FilterPlace, ValueOf((int)part.GetAchieveType(), 2)))
        && Passes(data.FilterAchieveType, part is MyBoardItemCardAchieve ? (int)FilterAchieveType.Card : (int)FilterAchieveType.Other);

    /// <summary>
    /// Entries with equal ids keep their order from the list in both directions. An Order other
    /// than these two throws.
    /// </summary>
    private static T[] ById<T>(SortFilterData data, List<T> list, Func<T, int> id) => data.Order switch
    {
        Order.Ascending => [.. list.OrderBy(id)],
        Order.Descending => [.. list.OrderByDescending(id)],
        _ => throw new InvalidOperationException($"There is no order {data.Order}."),
    };

    /// <summary>
    /// Turns a missing master into null, so that Exec can log the item and go on with the rest.
    /// Only KeyNotFoundException is caught; other failures still reach the caller.
    /// </summary>
    private static IMstItem? FindMaster(Item item)
    {
        try
        {
            return Util.Item.GetMstItem(item);
        }
        catch (KeyNotFoundException)
        {
            return null;
        }
    }
}
