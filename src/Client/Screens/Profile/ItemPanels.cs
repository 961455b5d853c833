/*
 * Holds the view models for rows that show an item: in a trade, in the decoration shop, among
 * event helpers and among bond prizes. Where a constructor takes an item or a shop entry, it looks
 * up the master data and fills texts, thumbnail and visibility at once. The rows without such a
 * constructor are plain fields, filled by whoever shows them. The rows share no state, and what
 * they display doesn't follow later changes to the item by itself.
 */
using System.Globalization;

namespace Clubroom.Client.Screens.Profile;

// The rows in which other screens show items.

/// <summary>What one side gives in a trade; empty until the other side has chosen.</summary>
public sealed class InOutItemPanelContentViewModel : ViewModelBase
{
    public string ItemName = "";
    public ViewState ItemName_State = ViewState.Invisible;
    public ThumbnailViewModelBase Thumbnail = new();
    public ViewState Thumbnail_State = ViewState.Invisible;
    public ViewState OutMyLabel_State, OutOtherLabel_State, InMyLabel_State, InOtherLabel_State;

    /// <summary>
    /// A panel made without arguments counts as the other player's.
    /// </summary>
    public InOutItemPanelContentViewModel() : this(isOther: true) { }

    /// <summary>
    /// Sets just the owner labels. The name and the thumbnail keep their invisible starting state
    /// until an item is given.
    /// </summary>
    public InOutItemPanelContentViewModel(bool isOther)
    {
        // The labels for giving and for receiving get the same owner, so the panel can stand on
        // either side of the trade without further setting.
        InOtherLabel_State = OutOtherLabel_State = ViewStateUtil.IsVisible(isOther);
        InMyLabel_State = OutMyLabel_State = ViewStateUtil.IsVisible(!isOther);
    }

    /// <param name="tellMore">What a long press does.</param>
    public InOutItemPanelContentViewModel(Item item, bool isOther, LongTapAction? tellMore = null) : this(isOther)
    {
        // The chained constructor has set the owner labels by now; what remains is to uncover the
        // name and the thumbnail.
        ItemName_State = Thumbnail_State = ViewState.Normal;
        ItemName = TradeDefine.NameOf(item);
        Thumbnail.SetItem(item, showCount: false);
        Thumbnail.ThumRoot_Long = tellMore;
    }
}

/// <summary>An item of a trade with how many the player has before and after it.</summary>
public sealed class InOutItemDetailPanelContentViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Thumbnail = new();
    public ViewState Thumbnail_State = ViewState.Invisible;
    public string ItemName = "";
    public string BeforeHaveNumLabel = "";
    /// <summary>
    /// Whoever runs the trade writes this one again as the number changes; the label for before
    /// stays.
    /// </summary>
    public string AfterHaveNumLabel = "";
    public TapAction? ChangeButton;

    public InOutItemDetailPanelContentViewModel() { }

    /// <param name="tellMore">What a long press does.</param>
    public InOutItemDetailPanelContentViewModel(Item item, LongTapAction? tellMore = null)
    {
        Thumbnail_State = ViewState.Normal;
        Thumbnail.SetItem(item, showCount: false);
        Thumbnail.ThumRoot_Long = tellMore;
        // An object initializer runs after the constructor, so a caller can put its own name here,
        // as ItemTradePopupController does.
        ItemName = TradeDefine.NameOf(item);
        // Both start from the number held. With 12 held they read 12 and 12, and when 3 are to be
        // given the trade popup rewrites the second to 9.
        BeforeHaveNumLabel = AfterHaveNumLabel = Util.String.GetSeparatedNum(item.ItemNum);
    }
}

/// <summary>A decoration in the shop.</summary>
public sealed class SingleItemPanelViewModel : ViewModelBase
{
    public ViewState NewIcon_State;
    public ViewState LimitedContent_State;
    public string LimitedLabel = "";
    public RvbToggleViewModel SelectToggle = new();
    public string ItemNameLabel = "";
    public string ConsumeMedalLabel = "";
    public ThumbnailViewModelBase ThumSquare = new();
    public ViewState GrayOutContent_State;

    public SingleItemPanelViewModel() { }

    /// <summary>
    /// The master product gives the name and the price; the shop entry gives what can differ from
    /// day to day, such as the mark for new and the end of sale.
    /// </summary>
    public SingleItemPanelViewModel(ShopItem shopItem)
    {
        var product = MasterUtil.Get<MstDecorationProducts>(shopItem.MstProductId);
        ItemNameLabel = Util.Item.GetMstItem(product.itemType, product.mstItemId).name ?? "";
        ConsumeMedalLabel = Util.String.GetSeparatedNum(product.price);
        // Starts without the grey cover. The constructor doesn't look at whether the player owns
        // the decoration or can pay for it.
        GrayOutContent_State = ViewState.Invisible;
        NewIcon_State = ViewStateUtil.IsVisible(shopItem.IsNew);
        LimitedContent_State = ViewStateUtil.IsVisible(shopItem.LimitedTime != "");
        // A time that can't be read doesn't throw; the text is then built with an empty date. The
        // invariant culture keeps the device's language from changing how the time is read or
        // written.
        LimitedLabel = LocalizeUtil.GetUILocalizeText(
            "[@#ショップ（装飾ショップ）_販売アイテム情報（ショップPU（シリーズ詳細）で使用）_販売期間]",
            DateTime.TryParse(shopItem.LimitedTime, CultureInfo.InvariantCulture, out var end) ? end.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture) : "");
        // The picture comes from the item in the shop entry, not from the product record, so that
        // item has to be present.
        ThumSquare.SetMyBoardItem(shopItem.Item!);
    }
}

/// <summary>A series of decorations in the shop.</summary>
public sealed class ItemSetPanelViewModel : ViewModelBase
{
    /// <summary>
    /// Starts hidden, unlike the states below, which are left at their default for the shop to set.
    /// </summary>
    public ViewState NewIcon_State = ViewState.Invisible;
    public ViewState LimitedContent_State;
    public string LimitedLabel = "";
    public string ItemNameLabel = "";
    public Asset? ItemImage;
    public string CurrentNumLabel = "";
    public string MaxNumLabel = "";
    public string ConsumeMedalLabel = "";
    public TapAction? SetDetailButton;
    public ViewState SetDetailButton_State;
    public TapAction? BuyItemSetButton;
    public ViewState BuyItemSetButton_State;
}

/// <summary>A decoration within its series.</summary>
public sealed class ItemSetDetailPanelViewModel : ViewModelBase
{
    public ViewState NewIcon_State = ViewState.Invisible;
    public ViewState GrayOutContent_State = ViewState.Invisible;
    public RvbToggleViewModel SelectToggle = new();
    public string ItemNameLabel = "";
    public string ConsumeMedalLabel = "";
    public ThumbnailViewModelBase ThumSquare = new();
    public ViewState PurchasedLabel_State;
}

/// <summary>An item that helps in an event for as long as it is switched on.</summary>
public sealed class UseItemOnOffPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemName = "";
    public string ItemInfo = "";
    public string DeadLineLabel = "";
    public RvbToggleViewModel ButtonOnOff = new();
    public ViewState ButtonOnOff_State;

    public UseItemOnOffPanelViewModel() { }

    public UseItemOnOffPanelViewModel(Item item) => SetItemInfo(item);

    /// <summary>
    /// Can be called again on the same row, for instance when the count has changed. It leaves the
    /// position of the switch alone.
    /// </summary>
    public void SetItemInfo(Item item)
    {
        var record = Util.Item.GetMstItem(item);
        // The thumbnail is replaced, not refilled, so a tap action set on the former one has to be
        // set again.
        ItemThumbnail = new(item, showCount: true);
        (ItemName, ItemInfo, DeadLineLabel) = (record.name ?? "", record.description ?? "", Util.Date.Until(record.endAt));
        // With none left, the row keeps its texts but loses its switch.
        ButtonOnOff_State = ViewStateUtil.IsVisible(item.ItemNum != 0);
    }
}

/// <summary>Something that can be used up at once.</summary>
public sealed class UseItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemName = "";
    public string ItemInfo = "";
    public TapAction? UseItemButton;
    public ViewState DeadLineContent_State;
    public string DeadLineLabel = "";
}

/// <summary>What a bond with a student brings.</summary>
public sealed class ItemBondsPrizeContentBoxViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNameLabel = "";
    public string ItemNumLabel = "";
    public ViewState AcquiredItemImage_State;

    public ItemBondsPrizeContentBoxViewModel() { }

    /// <summary>
    /// The count goes into a label of its own, and for that reason the thumbnail is told not to
    /// show it.
    /// </summary>
    public ItemBondsPrizeContentBoxViewModel(Item item, bool isAcquired)
    {
        ItemThumbnail.SetItem(item, showCount: false);
        ItemNameLabel = Util.Item.GetMstItem(item).name ?? "";
        // Written without separators, unlike the counts in the trade and shop rows.
        ItemNumLabel = $"{item.ItemNum}";
        AcquiredItemImage_State = ViewStateUtil.IsVisible(isAcquired);
    }
}
