/*
 * Holds what the shelves of the decoration shop show for a single product, a whole set and a
 * product within a set. DecorationShopPopupController builds these panels and gives their toggles,
 * thumbnails and buttons something to do. The rules about what can be chosen or bought lie there,
 * not in the panels.
 */
namespace Clubroom.Client.Screens.Shop;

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

    /// <summary>
    /// Declaring the other constructor takes away the implicit one, so this keeps an empty panel
    /// possible.
    /// </summary>
    public SingleItemPanelViewModel() { }

    public SingleItemPanelViewModel(ShopItem shopItem)
    {
        var product = MasterUtil.Get<MstDecorationProducts>(shopItem.MstProductId);
        // Name and price come from the product master, while the thumbnail below needs
        // shopItem.Item to be set.
        ItemNameLabel = Util.Item.GetMstItem(product.itemType, product.mstItemId).name ?? "";
        ConsumeMedalLabel = Util.String.GetSeparatedNum(product.price);
        // Starts uncovered; the controller's setButtonState decides anew once the panels are
        // built.
        GrayOutContent_State = ViewState.Invisible;
        NewIcon_State = ViewStateUtil.IsVisible(shopItem.IsNew);
        LimitedContent_State = ViewStateUtil.IsVisible(shopItem.LimitedTime != "");
        LimitedLabel = LocalizeUtil.GetUILocalizeText("[@#ショップ（装飾ショップ）_販売アイテム情報（ショップPU（シリーズ詳細）で使用）_販売期間]", Util.Date.LastDay(shopItem.LimitedTime, "yyyy/MM/dd"));
        ThumSquare.SetMyBoardItem(shopItem.Item!);
    }
}

/// <summary>A series of decorations in the shop.</summary>
public sealed class ItemSetPanelViewModel : ViewModelBase
{
    public ViewState NewIcon_State = ViewState.Invisible;
    public ViewState LimitedContent_State;
    public string LimitedLabel = "";
    public string ItemNameLabel = "";
    public Asset? ItemImage;
    public string CurrentNumLabel = "";
    public string MaxNumLabel = "";
    public string ConsumeMedalLabel = "";
    /// <summary>
    /// Describe shows one of the two buttons: details in the list of sets, buying at the head of an
    /// open set.
    /// </summary>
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
