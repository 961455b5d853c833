using System.Globalization;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using Thing = Clubroom.Protocol.Api.Item;

namespace Util;

/// <summary>Finds what the master tables say about an item, whatever its type, and handles lists of items.</summary>
public static class Item
{
    private static readonly Dictionary<ItemType, Func<IMstItem[]>> Tables = new()
    {
        [ItemType.Card] = MasterUtil.GetTable<MstCards>,
        [ItemType.CardPoint] = MasterUtil.GetTable<MstItemCardOverlimits>,
        [ItemType.CardBuildUp] = MasterUtil.GetTable<MstItemCardExps>,
        [ItemType.CharaFamiliarity] = MasterUtil.GetTable<MstItemBonds>,
        [ItemType.VirtualCoin] = MasterUtil.GetTable<MstItemVirtualCoin>,
        [ItemType.Medal] = MasterUtil.GetTable<MstItemMedals>,
        [ItemType.FreeMoney] = MasterUtil.GetTable<MstItemVirtualMonies>,
        [ItemType.SPRecovery] = MasterUtil.GetTable<MstItemSpRecoveries>,
        [ItemType.StaminaRecovery] = MasterUtil.GetTable<MstItemStaminaRecoveries>,
        [ItemType.Money] = MasterUtil.GetTable<MstItemVirtualMonies>,
        [ItemType.PaidMoney] = MasterUtil.GetTable<MstItemVirtualMonies>,
        [ItemType.LimitedStagePoint] = MasterUtil.GetTable<MstItemEventSpRecoveries>,
        [ItemType.LimitedStamina] = MasterUtil.GetTable<MstItemEventStaminaRecoveries>,
        [ItemType.SkillElement] = MasterUtil.GetTable<MstItemCardSkillElements>,
        [ItemType.SkillCharacter] = MasterUtil.GetTable<MstItemCardSkillCharacters>,
        [ItemType.CharaFamiliarityBirthDay] = MasterUtil.GetTable<MstItemCakes>,
        [ItemType.BeforePhoto] = MasterUtil.GetTable<MstPhotos>,
        [ItemType.AfterPhoto] = MasterUtil.GetTable<MstPhotoOverlimits>,
        [ItemType.BeforePortrait] = MasterUtil.GetTable<MstFramephotos>,
        [ItemType.AfterPortrait] = MasterUtil.GetTable<MstFramephotoOverlimits>,
        [ItemType.CharaSticker] = MasterUtil.GetTable<MstCharaStickers>,
        [ItemType.Sticker] = MasterUtil.GetTable<MstStickers>,
        [ItemType.Interior] = MasterUtil.GetTable<MstInteriors>,
        [ItemType.Board] = MasterUtil.GetTable<MstBoardBodies>,
        [ItemType.BoardFrame] = MasterUtil.GetTable<MstBoardFrames>,
        [ItemType.SkillInstrument] = MasterUtil.GetTable<MstItemCardSkillInstruments>,
        [ItemType.Sp] = MasterUtil.GetTable<MstItemSp>,
        [ItemType.Stamina] = MasterUtil.GetTable<MstItemStamina>,
        [ItemType.EventSkillCharacter] = MasterUtil.GetTable<MstItemCardSkillEventCards>,
        [ItemType.GachaTicket] = MasterUtil.GetTable<MstItemGachaTickets>,
        [ItemType.EventSpecialItem] = MasterUtil.GetTable<MstItemEventValentineChocolates>,
        [ItemType.EventWhiteDayPresent] = MasterUtil.GetTable<MstItemEventWhiteDayPresents>,
        [ItemType.EventPointboost] = MasterUtil.GetTable<MstItemEventPointBoosts>,
        [ItemType.EventChallengeRecovery] = MasterUtil.GetTable<MstItemEventChallengeCounts>,
        [ItemType.EventConcertTicket] = MasterUtil.GetTable<MstItemEventConcertExecTickets>,
        [ItemType.CostumeSticker] = MasterUtil.GetTable<MstCostumeStickers>,
        [ItemType.EventAchieveItemSet] = MasterUtil.GetTable<MstItemSets>,
        [ItemType.CardExchangeTicket] = MasterUtil.GetTable<MstItemCardExchangeTickets>,
        [ItemType.SpecialVirtualCoin] = MasterUtil.GetTable<MstItemCoinShopCurrencies>,
    };

    /// <summary>The record of an item. Rewards that no table describes get one that says so.</summary>
    public static IMstItem GetMstItem(ItemType type, int itemId)
    {
        switch (type)
        {
            case ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve:
                var title = UserAchieve.GetMstUserAchieve(new() { ItemType = (int)type, ItemId = itemId })!;
                return new MstItem(title.id, title.name, 1, 0, title.description, "", "");
            case ItemType.ComebackItemSet:
                var set = MasterUtil.GetFirst<MstItemComebackRewardSets>(mst => mst.id == itemId);
                return new MstItem(itemId, set.name, set.rarity, 0, "", "", "");
        }
        if (!Tables.TryGetValue(type, out var table))
            return new MstItem(itemId % 3 + 1, "ダミーアイテム", 1, 0, "ダミーアイテム", "", "");
        return Array.Find(table(), mst => mst.id == itemId)
            ?? throw new KeyNotFoundException($"MstItem notFound --> type: {type}, id: {itemId}");
    }

    public static IMstItem GetMstItem(int type, int itemId) => GetMstItem((ItemType)type, itemId);

    public static IMstItem GetMstItem(Thing item) => GetMstItem(item.ItemType, item.ItemId);

    /// <summary>One entry for every kind of item, in the order in which they first came.</summary>
    public static List<Thing> MergeItemList(IEnumerable<Thing> items) =>
        [.. items.GroupBy(item => (item.ItemType, item.ItemId)).Select(same => Thing.Create(same.Key.ItemId, same.Key.ItemType, same.Sum(item => item.ItemNum)))];

    /// <summary>Turns an item that stands for the card's own, such as "its student's key", into that one.</summary>
    public static Thing ConvertItem(Thing item, MstCards card)
    {
        int? ownId = (ItemType)item.ItemType switch
        {
            ItemType.SkillCharacter => card.mstCharacterId,
            ItemType.BeforePortrait or ItemType.AfterPortrait => card.id,
            ItemType.SkillInstrument => MasterUtil.GetFirst<MstCharacters>(mst => mst.id == card.mstCharacterId).instrumentId,
            ItemType.EventSkillCharacter => Array.Find(MasterUtil.GetTable<MstItemCardSkillEventCards>(), mst => mst.mstCardId == card.id)?.id
                ?? throw new KeyNotFoundException($"対象カードの限定レコードキーがありません ---> {card.id}"),
            _ => null,
        };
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
        _ => Tables.GetValueOrDefault(type)?.Method.ReturnType.GetElementType(),
    };

    /// <summary>A count as screens show it: beyond seven digits only that there are more.</summary>
    public static string GetItemNumText(long count)
    {
        const int limit = 9_999_999;
        return count <= limit
            ? count.ToString("N0", CultureInfo.InvariantCulture)
            : $"<color=#F58123FF>{limit.ToString("N0", CultureInfo.InvariantCulture)}+</color>";
    }

    /// <summary>A count as it stands under a picture.</summary>
    public static string GetThumbnailNumText(long count) => $"x{GetItemNumText(count)}";
}
