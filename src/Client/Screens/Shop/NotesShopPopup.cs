/*
 * Turns the shop's product data into two scroll lists, one for plain notes and one for the rest,
 * and passes taps back through the linker's callbacks. Opening the popup installs the callbacks
 * for updating and closing, builds the lists and starts a timer that ticks each second. An update
 * runs the same Show method again, which replaces the panels and restarts the count of elapsed
 * seconds. Between updates the timer only recolours the sale periods of panels registered in
 * _ProductPanelDataList. A tap on a product first asks the linker whether its sale is still
 * running.
 */
using static Define.NotesShop;

namespace Clubroom.Client.Screens.Shop;

/// <summary>What the shop hands to its list of products, and the ways in which the list lets itself be steered.</summary>
public sealed class NotesShopPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// These two are read when the popup opens. Later balances and lists arrive as arguments of
    /// UpdateNotesShopList and are not stored back here.
    /// </summary>
    public NotesShopNoteNumModel NotesShopNoteNumModel = new();
    public NotesShopListContents NotesShopListContents = new();

    /// <summary>Tells whether a sale has ended.</summary>
    public Action<DateTime, Action<ProductExpired>> CheckProductDateTime = (_, _) => { };

    public Action? OpenHistoryPopup;
    public Action<ProductData>? OpenProductDetailPopup, Purchase;
    public Action<LawType, string>? OpenLawPopup;

    /// <summary>Tells that a sale has ended, then goes on.</summary>
    public Action<Action?>? ShowDateOverLimitPopup;

    // Set by the list.
    public Action<NotesShopNoteNumModel, NotesShopListContents>? UpdateNotesShopList;
    /// <summary>
    /// Null until the popup has opened, like UpdateNotesShopList, because _Action assigns both.
    /// </summary>
    public Action? CloseNotesShop;
}

public sealed class NotesShopPopupViewModel : PopupViewModelBase
{
    public ShopClerkViewModel Clerk = new();
    public string PaymentNotesNum = "";
    public string FreeNotesNum = "";

    /// <summary>Sets and passes, above the plain notes.</summary>
    public RvbScrollViewModel<ProductPanelViewModel> SetListScroll = new(), ProductListScroll = new();

    public TapAction? LawPopupButton_02, LawPopupButton_03, LawPopupButton_04, LawPopupButton_05;
    public TapAction? NotesShopHistoryButton;

    public enum PopupState { Close = 0 }
}

/// <summary>A product. Plain notes do without what only sets and passes have.</summary>
public sealed class ProductPanelViewModel : ViewModelBase
{
    [Optional]
    public Asset? HeadlineImage, BottomImage;
    public Asset? ProductImage;
    [Optional]
    public ViewState TagContents_ViewState = ViewState.Invisible;
    [Optional]
    public Asset? TagImage;
    [Optional]
    public string TagLabel = "";
    [Optional]
    public string ProductNameLabel = "";
    [Optional]
    public ViewState ProductNameOutlineLabel_ViewState;
    [Optional]
    public string ProductNameOutlineLabel = "";
    [Optional]
    public ViewState InformationButton_ViewState;
    [Optional]
    public TapAction? InformationButton;
    [Optional]
    public ViewState BalloonIcon_ViewState, BalloonSumIcon_ViewState;
    public ViewState NotesNumContentGroup_ViewState;
    public string PaymentNotesNum = "";
    public string FreeNotesNum = "";
    public ViewState PaymentNotesNumContentGroup_ViewState;
    public string PaymentNotesNumLabel = "";
    public string LimitDateLabelBlue = "";
    public ViewState LimitDateLabelBlue_ViewState = ViewState.Invisible;
    public string LimitDateLabelRed = "";
    public ViewState LimitDateLabelRed_ViewState = ViewState.Invisible;
    public ViewState ProductBuyButton_ViewState;
    public TapAction? ProductBuyButton;
    public ViewState BuyButtonDefaultLabel_ViewState;
    public string BuyButtonDefaultLabel = "";
    public ViewState BuyButtonDisableLabel_ViewState;
    public string BuyButtonDisableLabel = "";
    public ViewState LimitBuyLabelContents_ViewState;
}

/// <summary>Shows what the shop has, and hands every tap on to it.</summary>
public sealed class NotesShopPopupController : PopupControllerBase<NotesShopPopupViewModel, NotesShopPopupLinkerModel>
{
    /// <summary>
    /// The first two texts take a value at lookup, the price and the remaining days of a pass; the
    /// third is appended to the last day of a sale.
    /// </summary>
    private const string PURCHASE_BUTTON_OTHER_KEY = "[@#ノーツショップ_ノーツショップPU（商品枠）_金額ボタン２]",
        SPECIAL_PASS_DURATION_KEY = "[@#ノーツショップ_ノーツショップPU（優待チケット枠）_有効期間中表示]",
        DURATION_KEY = "[@#ノーツショップ_ノーツショップPU（商品枠）_販売期間]";

    /// <summary>
    /// Holds only panels with a dated sale that is not a pass. It must match the panels on show, so
    /// Show empties it before building new ones.
    /// </summary>
    private readonly List<ProductPanelData> _ProductPanelDataList = [];
    private NotesShopPopupViewModel _ViewModel = null!;
    private NotesShopPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Seconds since the current list was shown. LimitSeconds is a fixed number in the product
    /// data, so the time left is that number minus this one.
    /// </summary>
    private int _ElapsedSeconds;
    /// <summary>
    /// Paid and free notes together at the last Show, kept to notice when the balance has grown.
    /// </summary>
    private long _held;

    protected override void _Action(NotesShopPopupViewModel viewModel, NotesShopPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.UpdateNotesShopList = Show;
        _Linker.CloseNotesShop = () => _ClosePopup(viewModel);
        viewModel.Clerk = ShopClerkViewModel.Greet(Define.Character.NAGI, "急がなくていい。\n音は逃げないから。");
        var list = _Linker.NotesShopListContents;
        // No balance exceeds this value, so the first Show, which only displays what the player
        // already has, doesn't set off the clerk's thanks.
        _held = long.MaxValue;
        void Law(string url) => _Linker.OpenLawPopup?.Invoke(LawType.SpecifiedCommercialTransactions, url);
        viewModel.LawPopupButton_02 = () => Law(list.SpecifiedCommercialTransactionsLawUrl);
        viewModel.LawPopupButton_03 = () => Law(list.SpecifiedCommercialTransactionsProvidePeriodLawUrl);
        viewModel.LawPopupButton_04 = () => Law(list.SpecifiedCommercialTransactionsPaymentMethodLawUrl);
        viewModel.LawPopupButton_05 = () => Law(list.SpecifiedCommercialTransactionsReturnPolicyLawUrl);
        viewModel.NotesShopHistoryButton = () => _Linker.OpenHistoryPopup?.Invoke();
        Show(_Linker.NotesShopNoteNumModel, list);
        _Timer = TimerModel.EverySecond(Count);
        _ShowPopup(viewModel, _Linker);
    }

    /// <summary>Nothing is for sale until the shop knows who buys.</summary>
    private void Show(NotesShopNoteNumModel notes, NotesShopListContents list)
    {
        (_ViewModel.PaymentNotesNum, _ViewModel.FreeNotesNum) = (Util.Item.GetItemNumText(notes.PaidNoteNum), Util.Item.GetItemNumText(notes.FreeNoteNum));
        // Only a rise is thanked for: from 500 to 620 the clerk speaks, from 620 to 400 she stays
        // with her last words. The comparison has to come before _held takes the new sum.
        if (notes.PaidNoteNum + notes.FreeNoteNum > _held)
            _ViewModel.Clerk.Say("ありがとう。\nいい曲に、使ってあげて。", Define.Character.FaceType.Smile);
        _held = notes.PaidNoteNum + notes.FreeNoteNum;
        // Clearing and resetting must precede _GetProductPanels, since building a panel adds its
        // entry to this list and colours it by _ElapsedSeconds. Done afterwards, they would drop
        // the new entries from the countdown.
        _ProductPanelDataList.Clear();
        _ElapsedSeconds = 0;
        // BirthdayData must not be null here. The panels are held in an array because the two
        // filters below both run through them; a lazy query would describe the products twice and
        // register panels that are not on show.
        var panels = list.BirthdayData!.IsRegistBirthday ? _GetProductPanels(list.ProductList) : [];
        // Whatever isn't plain notes goes to the upper list, so a new product type would land
        // there too.
        _ViewModel.SetListScroll.List = [.. panels.Where(panel => panel.Product.ProductType != (int)ProductType.Notes).Select(panel => panel.ViewModel)];
        _ViewModel.ProductListScroll.List = [.. panels.Where(panel => panel.Product.ProductType == (int)ProductType.Notes).Select(panel => panel.ViewModel)];
        _ViewModel.SetListScroll.ScrollPositon = _ViewModel.ProductListScroll.ScrollPositon = 0;
    }

    /// <summary>
    /// Sorts by OrderId and then Id, both from high to low, and drops products with no purchases
    /// left, beyond the upper price limit or out of term. LimitPrice and SpecialPassLimitDate pass
    /// the filter and stay visible with a disabled button. Filtering comes before Describe, so
    /// dropped products never enter the countdown.
    /// </summary>
    private (ProductData Product, ProductPanelViewModel ViewModel)[] _GetProductPanels(ProductData[] products) =>
    [
        .. products.OrderByDescending(product => product.OrderId).ThenByDescending(product => product.Id)
            .Where(product => product.NumLimit > 0 && (PurchaseState)product.PurchaseState is not (PurchaseState.UpperLimitPrice or PurchaseState.OutOfTerm))
            .Select(product => (product, Describe(product))),
    ];

    private ProductPanelViewModel Describe(ProductData product)
    {
        // The state picks one of three faces for the buy button: CanPurchase enables it and shows
        // the normal price, SpecialPassLimitDate shows the price in the disabled label, and
        // LimitPrice shows the limit notice instead of a price.
        var (state, isPass) = ((PurchaseState)product.PurchaseState, (ProductType)product.ProductType is ProductType.SpecialPass);
        // Empty texts and a zero amount mean that the part is absent. Without free notes, the
        // group with the paid amount alone replaces the one that shows both amounts.
        var (hasTag, hasOutline, hasFree) = (product.SalesMessage != "", product.NameOutline != "", product.FreeVirtualMoneyNum != 0);
        var price = LocalizeUtil.GetUILocalizeText(PURCHASE_BUTTON_OTHER_KEY, Util.String.GetSeparatedNum(product.Price));
        var panel = new ProductPanelViewModel
        {
            HeadlineImage = Rpath.ShopHeadlineImage(product.LimitedType),
            BottomImage = Rpath.ShopBottomImage(product.LimitedType),
            ProductImage = Rpath.ShopThumbnail(product.AssetId),
            TagContents_ViewState = ViewStateUtil.IsVisible(hasTag),
            TagImage = hasTag ? Rpath.ShopTagImage(product.LimitedType) : null,
            TagLabel = product.SalesMessage,
            ProductNameLabel = product.Name,
            ProductNameOutlineLabel = product.NameOutline,
            ProductNameOutlineLabel_ViewState = ViewStateUtil.IsVisible(hasOutline),
            InformationButton_ViewState = ViewStateUtil.IsVisible((ProductType)product.ProductType is not ProductType.Notes),
            NotesNumContentGroup_ViewState = ViewStateUtil.IsVisible(hasFree),
            BalloonSumIcon_ViewState = ViewStateUtil.IsVisible(hasFree && isPass),
            BalloonIcon_ViewState = ViewStateUtil.IsVisible(hasFree && !isPass),
            PaymentNotesNum = Util.String.GetSeparatedNum(product.PaidVirtualMoneyNum),
            FreeNotesNum = Util.String.GetSeparatedNum(product.FreeVirtualMoneyNum),
            PaymentNotesNumContentGroup_ViewState = ViewStateUtil.IsVisible(!hasFree),
            PaymentNotesNumLabel = Util.String.GetSeparatedNum(product.PaidVirtualMoneyNum),
            ProductBuyButton_ViewState = ViewStateUtil.IsEnable(state is PurchaseState.CanPurchase),
            BuyButtonDefaultLabel = price,
            BuyButtonDefaultLabel_ViewState = ViewStateUtil.IsVisible(state is PurchaseState.CanPurchase),
            BuyButtonDisableLabel = price,
            BuyButtonDisableLabel_ViewState = ViewStateUtil.IsVisible(state is PurchaseState.SpecialPassLimitDate),
            LimitBuyLabelContents_ViewState = ViewStateUtil.IsVisible(state is PurchaseState.LimitPrice),
            InformationButton = () => IfForSale(product, _Linker.OpenProductDetailPopup),
            ProductBuyButton = () => IfForSale(product, (ProductType)product.ProductType is ProductType.Notes ? _Linker.Purchase : _Linker.OpenProductDetailPopup),
        };
        ShowPeriod(panel, product, isPass);
        return panel;
    }

    /// <summary>
    /// The sale is checked at the tap, not when the panel is built, because it can end while the
    /// popup stays open. The answer comes through a callback: the action runs only on NotExpired,
    /// and otherwise the player is told that the sale has ended, with nothing to follow.
    /// </summary>
    private void IfForSale(ProductData product, Action<ProductData>? then) => _Linker.CheckProductDateTime(Util.Date.Read(product.EndDateTime), state =>
    {
        if (state is ProductExpired.NotExpired)
            then?.Invoke(product);
        else
            _Linker.ShowDateOverLimitPopup?.Invoke(null);
    });

    private void ShowPeriod(ProductPanelViewModel panel, ProductData product, bool isPass)
    {
        // A pass shows its remaining days only while it is in use, and no sale period in either
        // case. Its panel isn't registered for the countdown, so that text stays as it is until
        // the next Show.
        if (isPass)
        {
            if (product.SpecialPassData is { IsUseSpecialPass: true } pass)
                (panel.LimitDateLabelBlue, panel.LimitDateLabelBlue_ViewState) = (LocalizeUtil.GetUILocalizeText(SPECIAL_PASS_DURATION_KEY, $"{pass.SpecialPassRestEffectDate}"), ViewState.Normal);
        }
        else if (product.EndDateTime != END_DATE_TIME_STRING)
        {
            // END_DATE_TIME_STRING marks a sale without a period to show; such panels keep both
            // date labels hidden.
            _ProductPanelDataList.Add(new(product.LimitSeconds, Util.Date.LastDay(product.EndDateTime, "yyyy/MM/dd") + LocalizeUtil.GetUILocalizeText(DURATION_KEY), panel));
            // Shown at once, because both labels start invisible and would otherwise stay so until
            // the first tick.
            _ProductPanelDataList[^1].Show(_ElapsedSeconds);
        }
    }

    /// <summary>The last day of a sale is red.</summary>
    private void Count()
    {
        _ElapsedSeconds++;
        _ProductPanelDataList.ForEach(data => data.Show(_ElapsedSeconds));
    }

    private sealed record ProductPanelData(int LimitSeconds, string LimitDate, ProductPanelViewModel ProductPanelViewModel)
    {
        public void Show(int elapsedSeconds)
        {
            // With a day of 86400 seconds, a LimitSeconds of 90000 is blue at first and turns red
            // after 3600 seconds, when exactly 86400 are left. The label stays red below zero too.
            var isLastDay = LimitSeconds - elapsedSeconds <= TIME_DAY_SECONDS;
            ProductPanelViewModel.LimitDateLabelBlue = ProductPanelViewModel.LimitDateLabelRed = LimitDate;
            ProductPanelViewModel.LimitDateLabelRed_ViewState = ViewStateUtil.IsVisible(isLastDay);
            ProductPanelViewModel.LimitDateLabelBlue_ViewState = ViewStateUtil.IsVisible(!isLastDay);
        }
    }
}
