/*
 * Maps an item's type and id to its master record and gives helpers for item lists and shown
 * counts. The type picks the table: Records covers the types whose tables can be searched
 * directly, while the three title types and ComebackItemSet have their own arms, because their
 * records must be wrapped in an MstItem. GetMstItem, IsListed and FindRecord each repeat this
 * split, so a type with special handling has to be added to all three. The shown text of a count
 * is built without any table.
 */
using System.Globalization;
using Clubroom.Protocol.Masters;
using MasterModel;
using Thing = Clubroom.Protocol.Api.Item;

namespace Util;

/// <summary>Finds what the master tables say about an item, whatever its type, and handles lists of items.</summary>
public static class Item
{
    /// <summary>
    /// Each entry is a method group, which may stand for a function returning IMstItem because
    /// return types are covariant. FindRecord reads the record type from the method behind the
    /// delegate, so a lambda here would make it report IMstItem instead of the table's own type.
    /// </summary>
    private static readonly Dictionary<ItemType, Func<int, IMstItem?>> Records = new()
    {
        [ItemType.Card] = MasterUtil.Find<MstCards>,
        [ItemType.CardPoint] = MasterUtil.Find<MstItemCardOverlimits>,
        [ItemType.CardBuildUp] = MasterUtil.Find<MstItemCardExps>,
        [ItemType.CharaFamiliarity] = MasterUtil.Find<MstItemBonds>,
        [ItemType.VirtualCoin] = MasterUtil.Find<MstItemVirtualCoin>,
        [ItemType.Medal] = MasterUtil.Find<MstItemMedals>,
        [ItemType.FreeMoney] = MasterUtil.Find<MstItemVirtualMonies>,
        [ItemType.SPRecovery] = MasterUtil.Find<MstItemSpRecoveries>,
        [ItemType.StaminaRecovery] = MasterUtil.Find<MstItemStaminaRecoveries>,
        [ItemType.Money] = MasterUtil.Find<MstItemVirtualMonies>,
        [ItemType.PaidMoney] = MasterUtil.Find<MstItemVirtualMonies>,
        [ItemType.LimitedStagePoint] = MasterUtil.Find<MstItemEventSpRecoveries>,
        [ItemType.LimitedStamina] = MasterUtil.Find<MstItemEventStaminaRecoveries>,
        [ItemType.SkillElement] = MasterUtil.Find<MstItemCardSkillElements>,
        [ItemType.SkillCharacter] = MasterUtil.Find<MstItemCardSkillCharacters>,
        [ItemType.CharaFamiliarityBirthDay] = MasterUtil.Find<MstItemCakes>,
        [ItemType.BeforePhoto] = MasterUtil.Find<MstPhotos>,
        [ItemType.AfterPhoto] = MasterUtil.Find<MstPhotoOverlimits>,
        [ItemType.BeforePortrait] = MasterUtil.Find<MstFramephotos>,
        [ItemType.AfterPortrait] = MasterUtil.Find<MstFramephotoOverlimits>,
        [ItemType.CharaSticker] = MasterUtil.Find<MstCharaStickers>,
        [ItemType.Sticker] = MasterUtil.Find<MstStickers>,
        [ItemType.Interior] = MasterUtil.Find<MstInteriors>,
        [ItemType.Board] = MasterUtil.Find<MstBoardBodies>,
        [ItemType.BoardFrame] = MasterUtil.Find<MstBoardFrames>,
        [ItemType.SkillInstrument] = MasterUtil.Find<MstItemCardSkillInstruments>,
        [ItemType.Sp] = MasterUtil.Find<MstItemSp>,
        [ItemType.Stamina] = MasterUtil.Find<MstItemStamina>,
        [ItemType.EventSkillCharacter] = MasterUtil.Find<MstItemCardSkillEventCards>,
        [ItemType.GachaTicket] = MasterUtil.Find<MstItemGachaTickets>,
        [ItemType.EventSpecialItem] = MasterUtil.Find<MstItemEventValentineChocolates>,
        [ItemType.EventWhiteDayPresent] = MasterUtil.Find<MstItemEventWhiteDayPresents>,
        [ItemType.EventPointboost] = MasterUtil.Find<MstItemEventPointBoosts>,
        [ItemType.EventChallengeRecovery] = MasterUtil.Find<MstItemEventChallengeCounts>,
        [ItemType.EventConcertTicket] = MasterUtil.Find<MstItemEventConcertExecTickets>,
        [ItemType.CostumeSticker] = MasterUtil.Find<MstCostumeStickers>,
        [ItemType.EventAchieveItemSet] = MasterUtil.Find<MstItemSets>,
        [ItemType.CardExchangeTicket] = MasterUtil.Find<MstItemCardExchangeTickets>,
        [ItemType.SpecialVirtualCoin] = MasterUtil.Find<MstItemCoinShopCurrencies>,
    };

    /// <summary>The record of an item. Rewards that no table describes get one that says so.</summary>
    public static IMstItem GetMstItem(ItemType type, int itemId)
    {
        // The types in this switch have no entry in Records; without their own arms they would end
        // as the placeholder further down.
        switch (type)
        {
            case ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve:
                // For a title that names a student or card, the owner is split off before the
                // lookup: 120034 finds title 12, and the owner 34 plays no part. The result is
                // null only for types other than these three, hence the "!".
                var title = UserAchieve.GetMstUserAchieve(new() { ItemType = (int)type, ItemId = itemId })!;
                return new MstItem(title.id, title.name, 1, 0, title.description, "", "");
            case ItemType.ComebackItemSet:
                var set = MasterUtil.Get<MstItemComebackRewardSets>(itemId);
                return new MstItem(itemId, set.name, set.rarity, 0, "", "", "");
        }
        // A type without a table gets a placeholder instead of an error. Its id is folded into 1
        // to 3 for ids from 0 up: 7 % 3 + 1 gives 2.
        if (!Records.TryGetValue(type, out var find))
            return new MstItem(itemId % 3 + 1, "ダミーアイテム", 1, 0, "ダミーアイテム", "", "");
        // Here the type has a table but the id has no row, which is an error, unlike an unknown
        // type.
        return find(itemId)
            ?? throw new KeyNotFoundException($"MstItem notFound --> type: {type}, id: {itemId}");
    }

    /// <summary>Whether the tables know an item and, if it is a title, whom it names. Rewards that no table describes count as known.</summary>
    public static bool IsListed(Thing item)
    {
        // Only the CharaAchieve and CardAchieve arms use the split. An id below 10,000 has owner
        // 0, which names nobody and needs no check.
        var (titleId, ownerId) = UserAchieve.Split(item.ItemId);
        // Asks with Find, so a missing row gives false. For types in Records, false means that
        // GetMstItem would throw; types outside it are true, matching the placeholder.
        return (ItemType)item.ItemType switch
        {
            ItemType.DefaultAchieve => Has<MstUserAchievementNormals>(item.ItemId),
            ItemType.CharaAchieve => Has<MstUserAchievementCharacters>(titleId) && (ownerId == 0 || Has<MstCharacters>(ownerId)),
            ItemType.CardAchieve => Has<MstUserAchievementCards>(titleId) && (ownerId == 0 || Has<MstCards>(ownerId)),
            ItemType.ComebackItemSet => Has<MstItemComebackRewardSets>(item.ItemId),
            var type => !Records.TryGetValue(type, out var find) || find(item.ItemId) is not null,
        };

        static bool Has<T>(int id) where T : class => MasterUtil.Find<T>(id) is not null;
    }

    /// <summary>
    /// The cast checks nothing: a number that the enum doesn't define matches no arm and no entry,
    /// and so yields the placeholder.
    /// </summary>
    public static IMstItem GetMstItem(int type, int itemId) => GetMstItem((ItemType)type, itemId);

    public static IMstItem GetMstItem(Thing item) => GetMstItem(item.ItemType, item.ItemId);

    /// <summary>One entry for every kind of item, in the order in which they first came.</summary>
    public static List<Thing> MergeItemList(IEnumerable<Thing> items) =>
        [.. items.GroupBy(item => (item.ItemType, item.ItemId)).Select(same => Thing.Create(same.Key.ItemId, same.Key.ItemType, same.Sum(item => item.ItemNum)))];

    /// <summary>Turns an item that stands for the card's own, such as "its student's key", into that one.</summary>
    public static Thing ConvertItem(Thing item, MstCards card)
    {
        // The incoming id is ignored for the types listed here, as the card alone decides the new
        // one. Null means that the type isn't tied to a card. A card without a row of its own for
        // EventSkillCharacter throws rather than keeping the general id.
        int? ownId = (ItemType)item.ItemType switch
        {
            ItemType.SkillCharacter => card.mstCharacterId,
            ItemType.BeforePortrait or ItemType.AfterPortrait => card.id,
            ItemType.SkillInstrument => MasterUtil.Get<MstCharacters>(card.mstCharacterId).instrumentId,
            ItemType.EventSkillCharacter => Array.Find(MasterUtil.GetTable<MstItemCardSkillEventCards>(), mst => mst.mstCardId == card.id)?.id
                ?? throw new KeyNotFoundException($"対象カードの限定レコードキーがありません ---> {card.id}"),
            _ => null,
        };
        // Type and count carry over to a new item; otherwise the caller gets back the very
        // instance it passed in.
        return ownId is { } id ? Thing.Create(id, item.ItemType, item.ItemNum) : item;
    }

    /// <summary>The coins that screens of cards show as a price.</summary>
    public static Thing GetDefaultCoinModel() => Thing.Create(1, (int)ItemType.VirtualCoin, 0);

    /// <summary>The record type that describes items of a type, if a table does.</summary>
    public static Type? FindRecord(ItemType type) => type switch
    {
        ItemType.DefaultAchieve => typeof(MstUserAchievementNormals),
        ItemType.CharaAchieve => typeof(MstUserAchievementCharacters),
        ItemType.CardAchieve => typeof(MstUserAchievementCards),
        ItemType.ComebackItemSet => typeof(MstItemComebackRewardSets),
        _ => Records.GetValueOrDefault(type)?.Method.ReturnType,
    };

    /// <summary>A count as screens show it: beyond seven digits only that there are more.</summary>
    public static string GetItemNumText(long count)
    {
        const int limit = 9_999_999;
        // 9,999,999 is still written out, while 10,000,000 becomes "9,999,999+" in colour. The
        // invariant culture keeps the commas the same whatever the machine's locale.
        return count <= limit
            ? count.ToString("N0", CultureInfo.InvariantCulture)
            : $"<color=#F58123FF>{limit.ToString("N0", CultureInfo.InvariantCulture)}+</color>";
    }

    /// <summary>A count as it stands under a picture.</summary>
    public static string GetThumbnailNumText(long count) => $"x{GetItemNumText(count)}";
}
