/*
 * Records for items gained or used, stamina or SP restored, and mission rewards taken. An item's
 * change is reduced to a type, two ids and a signed number; IdsOf picks the ids, and Myboard uses
 * it too for the stickers on a saved board.
 */
namespace Kpi;

/// <summary>The player got something or used it up.</summary>
public sealed class ItemUpdate : KpiBase
{
    public int item_type, item_id1, item_id2, change_num;

    public ItemUpdate() { }

    /// <summary>
    /// Using up 5 is sent as -5, getting 5 as 5.
    /// </summary>
    public ItemUpdate(Item item, bool isConsume) : this(item.ItemType, item.ItemId, isConsume ? -item.ItemNum : item.ItemNum) { }

    /// <summary>
    /// Takes the number as it stands, so its sign must already tell gain from use.
    /// </summary>
    public ItemUpdate(KpiItems item) : this(item.item_type, item.item_id, item.change_num) { }

    private ItemUpdate(int type, int id, int change)
    {
        (item_type, change_num) = (type, change);
        (item_id1, item_id2) = IdsOf((ItemType)type, id);
    }

    /// <summary>Decorations go by the card or student that they show, titles by their two parts.</summary>
    internal static (int, int) IdsOf(ItemType type, int id)
    {
        // A title's id packs two numbers: 30012 splits into 12, the remainder, and 3, the
        // quotient, sent in that order.
        const int partOfTitle = 10_000;
        switch (type)
        {
            case ItemType.BeforePhoto:
                return (CardOf(MasterUtil.Get<MstPhotos>(id).seriesId), 0);
            case ItemType.AfterPhoto:
                return (CardOf(MasterUtil.Get<MstPhotoOverlimits>(id).seriesId), 0);
            case ItemType.BeforePortrait:
                return (CardOf(MasterUtil.Get<MstFramephotos>(id).seriesId), 0);
            // A sticker leads through its series to the student, and its own type becomes the
            // second id.
            case ItemType.CharaSticker:
                var sticker = MasterUtil.Get<MstCharaStickers>(id);
                return (MasterUtil.Get<MstStickerSeries>(sticker.seriesId).mstCharacterId, sticker.stickerType);
            case ItemType.CharaAchieve or ItemType.CardAchieve:
                return (id % partOfTitle, id / partOfTitle);
            default:
                return (id, 0);
        }
    }

    /// <summary>
    /// Photos and portraits know only their series; the card's id stands in the series' row.
    /// </summary>
    private static int CardOf(int series) => MasterUtil.Get<MstPhotoSeries>(series).mstCardId;
}

/// <summary>Stamina or SP was restored.</summary>
public sealed class StaminaSpRecover : KpiBase
{
    public int type, item_type, item_id, recovery_num, before_num, after_num;
}

/// <summary>A mission's reward was taken.</summary>
public sealed class MissionReceive : KpiBase
{
    public int mission_type, mission_id;
}
