/*
 * Presents the shelves of the decoration shop and keeps track of what the player has chosen. Show
 * takes in shop contents and picks a view: the list of sets, the stickers of one set, or single
 * products. Each view starts with Begin, builds its panels and ends with setButtonState; on the
 * way, Offer registers in _shown what can be chosen. Taps and toggles go through Choose, which
 * guards holdItemList. Purchases are not made here: the products go out through ShowBuyPopup, and
 * new contents come back through Refill.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Shop;

/// <summary>What the shop hands to its shelves, and the ways in which they let themselves be steered.</summary>
public sealed class DecorationShopPopupLinkerModel : PopupLinkerModelBase
{
    public MyboardShopContents MyboardShopContents = new();
    public Action<List<ShopItem>>? ShowBuyPopup;
    public Action<NotEnoughMedalPopupLinkerModel>? ShowNotEnoughPopup;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    // Set by the shelves.
    public Action? CloseAction;

    /// <summary>Shows what is left after a purchase, where the player was.</summary>
    public Action<MyboardShopContents>? Refill;
}

public sealed class DecorationShopPopupViewModel : PopupViewModelBase
{
    public ShopClerkViewModel Clerk = new();
    public RvbToggleViewModel StickerToggle = new(), InteriorToggle = new(), BoardToggle = new(), BoardFrameToggle = new();
    public ViewState StickerNoticeIcon_State, InteriorNoticeIcon_State, BoardNoticeIcon_State, BoardFrameNoticeIcon_State;
    public string MedalNumLabel = "";
    public ViewState ItemSetContent_State, ItemSetDetailContent_State, SingleItemContent_State, SoldOutLabel_State;
    public RvbScrollViewModel<ItemSetPanelViewModel> ItemSetScroll = new();
    public ItemSetPanelViewModel ItemSetDetailContentItemSetPanel = new();
    public RvbScrollViewModel<ItemSetDetailPanelViewModel> ItemScroll = new();
    public RvbScrollViewModel<SingleItemPanelViewModel> SingleItemScroll = new();
    public string BalloonLabel = "";
    public ViewState Balloon_State;
    public TapAction? BackButton, ResetButton, BuyButton;
    public ViewState CloseButton_State, BackButton_State, ResetButton_State, BuyButton_State;
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Close = 0 }
}

/// <summary>Shows what medals can buy: stickers in sets, all else by itself.</summary>
public sealed class DecorationShopPopupController : PopupControllerBase<DecorationShopPopupViewModel, DecorationShopPopupLinkerModel>
{
    private const string Texts = "#ショップ（装飾ショップ）_";

    /// <summary>
    /// The chosen products of the view now shown. Choose lets in nothing that is already purchased
    /// or beyond the remaining medals, so the sum stays within _shop.MedalNum.
    /// </summary>
    private readonly HashSet<ShopItem> holdItemList = [];
    /// <summary>
    /// The selectable products of the view now shown, with the means to switch and grey their
    /// panels. It stays empty in the list of sets, where no single product can be chosen.
    /// </summary>
    private readonly List<Shown> _shown = [];
    private DecorationShopPopupViewModel _ViewModel = null!;
    private DecorationShopPopupLinkerModel _Linker = null!;
    private MyboardShopContents _shop = null!;
    private ShowState _ShowState;
    private TabType _TabType;

    /// <summary>The set whose stickers were shown last.</summary>
    private int _SelectProductSetId;

    private enum ShowState { Base, SetDetail }

    private enum TabType { Sticker = 1, Interior = 2, Board = 3, BoardFrame = 4 }

    /// <summary>The medals that the player's choice leaves.</summary>
    private int MedalsLeft => _shop.MedalNum - holdItemList.Sum(PriceOf);

    protected override void _Action(DecorationShopPopupViewModel viewModel, DecorationShopPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _ShowState, _TabType) = (viewModel, args!, ShowState.Base, TabType.Sticker);
        _Linker.CloseAction = () => _ClosePopup(viewModel);
        // Neither the tab nor the open set is reset here, which keeps the player's place.
        _Linker.Refill = shop =>
        {
            viewModel.Clerk.Say("いいの、えらんだね！\n貼ったら見せて。", Define.Character.FaceType.Smile);
            Show(shop);
        };
        viewModel.Clerk = ShopClerkViewModel.Greet(Define.Character.YUZU, "どれを貼っても、だいたいかわいいよ。\n好きなの持ってって！");
        // SetTab compares with _TabType, so that has to be set beforehand; the sticker tab starts
        // switched on.
        SetTab(viewModel.StickerToggle, TabType.Sticker);
        SetTab(viewModel.InteriorToggle, TabType.Interior);
        SetTab(viewModel.BoardToggle, TabType.Board);
        SetTab(viewModel.BoardFrameToggle, TabType.BoardFrame);
        viewModel.BackButton = itemSetTabInit;
        viewModel.ResetButton = resetAction;
        // Hands out a copy, because the refill after the purchase clears holdItemList while the
        // products are still in use elsewhere.
        viewModel.BuyButton = () => _Linker.ShowBuyPopup?.Invoke([.. holdItemList]);
        Show(_Linker.MyboardShopContents);
        _ShowPopup(viewModel, _Linker);
    }

    /// <summary>From the stickers of a set, the way leads back to all sets.</summary>
    protected override void _AndroidBack(DecorationShopPopupViewModel viewModel)
    {
        if (_ShowState is ShowState.SetDetail)
            itemSetTabInit();
        else
            base._AndroidBack(viewModel);
    }

    private void SetTab(RvbToggleViewModel toggle, TabType tab)
    {
        toggle.Init = tab == _TabType;
        toggle.OnValueChange = isOn =>
        {
            // A toggle that goes off, or one for the tab already open, changes nothing; a newly
            // chosen tab alone rebuilds the view.
            if (!isOn || _TabType == tab)
                return;
            _TabType = tab;
            ShowTab();
        };
    }

    private void Show(MyboardShopContents shop)
    {
        _shop = shop;
        _ViewModel.MedalNumLabel = Util.String.GetSeparatedNum(shop.MedalNum);
        _ViewModel.StickerNoticeIcon_State = HasNew(shop.Stickers.SelectMany(set => set.ShopItems));
        _ViewModel.InteriorNoticeIcon_State = HasNew(shop.Interiors);
        _ViewModel.BoardNoticeIcon_State = HasNew(shop.Boards);
        _ViewModel.BoardFrameNoticeIcon_State = HasNew(shop.BoardFrames);
        // An open set stays open if the new contents still have it; if not, the list of sets is
        // shown. _ShowState must be read here, before Begin overwrites it.
        if (_ShowState is ShowState.SetDetail && Array.Find(shop.Stickers, set => set.MstProductSetId == _SelectProductSetId) is { } open)
            itemSetDetailTabInit(open);
        else
            ShowTab();
    }

    private static ViewState HasNew(IEnumerable<ShopItem> items) => ViewStateUtil.IsVisible(items.Any(item => item.IsNew));

    private void ShowTab()
    {
        if (_TabType is TabType.Sticker)
            itemSetTabInit();
        else
            singleItemTabInit(_TabType switch { TabType.Interior => _shop.Interiors, TabType.Board => _shop.Boards, _ => _shop.BoardFrames });
    }

    // The three views

    private void itemSetTabInit()
    {
        Begin(ShowState.Base, _shop.Stickers.Length == 0);
        _ViewModel.ItemSetContent_State = ViewState.Normal;
        // The highest order comes first. No set is registered in _shown, so setButtonState below
        // just hides the balloon and disables the buttons.
        _ViewModel.ItemSetScroll.List = [.. _shop.Stickers.OrderByDescending(set => MasterUtil.Get<MstDecorationProductSets>(set.MstProductSetId).order).Select(set => Describe(set, isOpen: false))];
        _ViewModel.ItemSetScroll.ScrollPositon = 0;
        setButtonState();
    }

    private void itemSetDetailTabInit(ShopSetItem set)
    {
        // Begin comes before the panels, since it empties the list that Describe fills through
        // Offer.
        Begin(ShowState.SetDetail, isSoldOut: false);
        _SelectProductSetId = set.MstProductSetId;
        _ViewModel.ItemSetDetailContent_State = ViewState.Normal;
        _ViewModel.ItemSetDetailContentItemSetPanel = Describe(set, isOpen: true);
        _ViewModel.ItemScroll.List = Array.ConvertAll(set.ShopItems, Describe);
        _ViewModel.ItemScroll.ScrollPositon = 0;
        setButtonState();
    }

    private void singleItemTabInit(ShopItem[] items)
    {
        Begin(ShowState.Base, items.Length == 0);
        _ViewModel.SingleItemContent_State = ViewState.Normal;
        // The list is built at once, not lazily, so Offer has registered each product before
        // setButtonState runs.
        _ViewModel.SingleItemScroll.List = [.. items.OrderByDescending(item => MasterUtil.Get<MstDecorationProducts>(item.MstProductId).order).Select(item =>
        {
            var panel = new SingleItemPanelViewModel(item);
            Offer(item, panel.SelectToggle, panel.ThumSquare, state => panel.GrayOutContent_State = state);
            return panel;
        })];
        _ViewModel.SingleItemScroll.ScrollPositon = 0;
        setButtonState();
    }

    /// <summary>Clears the counter: a choice never reaches over two views.</summary>
    private void Begin(ShowState state, bool isSoldOut)
    {
        _ShowState = state;
        holdItemList.Clear();
        _shown.Clear();
        _ViewModel.ItemSetContent_State = _ViewModel.ItemSetDetailContent_State = _ViewModel.SingleItemContent_State = ViewState.Invisible;
        _ViewModel.SoldOutLabel_State = ViewStateUtil.IsVisible(isSoldOut);
        _ViewModel.CloseButton_State = ViewStateUtil.IsVisible(state is ShowState.Base);
        _ViewModel.BackButton_State = ViewStateUtil.IsVisible(state is ShowState.SetDetail);
    }

    /// <param name="isOpen">The set's stickers are shown below.</param>
    private ItemSetPanelViewModel Describe(ShopSetItem set, bool isOpen)
    {
        var mst = MasterUtil.Get<MstDecorationProductSets>(set.MstProductSetId);
        // With a mstCharacterId of 0 the picture is picked by the series' own id.
        var series = MasterUtil.Get<MstStickerSeries>(mst.mstStickerSeriesId);
        // Price and purchase cover just what the player lacks. For 8 stickers at 100 each with 3
        // purchased, the panel tells 3 of 8 and 500, and the button buys the other 5.
        var missing = Array.FindAll(set.ShopItems, item => !item.IsPurchased);
        return new()
        {
            ItemNameLabel = mst.name ?? "",
            ItemImage = series.mstCharacterId != 0 ? Rpath.CharacterStickerSetThumbnail(series.mstCharacterId) : Rpath.StickerSetThumbnail(series.id),
            CurrentNumLabel = $"{set.ShopItems.Length - missing.Length}",
            MaxNumLabel = $"{set.ShopItems.Length}",
            ConsumeMedalLabel = missing.Length == 0 ? "完成！" : Util.String.GetSeparatedNum(missing.Sum(PriceOf)),
            NewIcon_State = HasNew(set.ShopItems),
            LimitedContent_State = ViewStateUtil.IsVisible(set.LimitedTime != ""),
            LimitedLabel = LocalizeUtil.GetUILocalizeText($"[@{Texts}販売アイテム情報（ショップPU（シリーズ詳細）で使用）_販売期間]", Util.Date.LastDay(set.LimitedTime, "yyyy/MM/dd")),
            SetDetailButton_State = ViewStateUtil.IsVisible(!isOpen),
            SetDetailButton = () => itemSetDetailTabInit(set),
            BuyItemSetButton_State = isOpen ? ViewStateUtil.IsEnable(missing.Length > 0) : ViewState.Invisible,
            BuyItemSetButton = () => Buy(missing),
        };
    }

    private ItemSetDetailPanelViewModel Describe(ShopItem item)
    {
        var panel = new ItemSetDetailPanelViewModel
        {
            ItemNameLabel = Util.Item.GetMstItem(item.Item!).name ?? "",
            ConsumeMedalLabel = Util.String.GetSeparatedNum(PriceOf(item)),
            NewIcon_State = ViewStateUtil.IsVisible(item.IsNew),
            PurchasedLabel_State = ViewStateUtil.IsVisible(item.IsPurchased),
        };
        panel.ThumSquare.SetMyBoardItem(item.Item!);
        Offer(item, panel.SelectToggle, panel.ThumSquare, state => panel.GrayOutContent_State = state);
        return panel;
    }

    // The choice

    private void Offer(ShopItem item, RvbToggleViewModel toggle, ThumbnailViewModelBase thumbnail, Action<ViewState> grayOut)
    {
        // The toggle gets Choose's answer back, so a refused choice can leave it off.
        toggle.OnValueChangeWithAfterState = isOn => Choose(item, isOn);
        // A tap asks for the opposite of the present choice, and the toggle then follows what
        // Choose allowed.
        thumbnail.ThumRoot = () => toggle.IsOn = Choose(item, !holdItemList.Contains(item));
        thumbnail.ThumRoot_Long = () => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = item.Item! };
        _shown.Add(new(item, toggle, grayOut));
    }

    /// <returns>Whether the product is chosen now.</returns>
    private bool Choose(ShopItem item, bool isOn)
    {
        // Nothing changes, so there is nothing to check or redraw. This also ends the round if
        // setting a toggle from code calls back into Choose.
        if (isOn == holdItemList.Contains(item))
            return isOn;
        // The order matters: IsTooMuch opens a popup when it says yes, so what is already
        // purchased is turned away first, in silence. Taking back a choice is not checked.
        if (isOn && (item.IsPurchased || IsTooMuch(PriceOf(item))))
            return false;
        if (isOn)
            holdItemList.Add(item);
        else
            holdItemList.Remove(item);
        setButtonState();
        return isOn;
    }

    private bool IsTooMuch(int price)
    {
        // A price equal to what is left still passes.
        if (price <= MedalsLeft)
            return false;
        // CurrentMedalNum is the whole amount, while the shortage counts from what the choice
        // leaves. With 500 medals, 300 chosen and a price of 250, 200 are left and 50 are missing.
        _Linker.ShowNotEnoughPopup?.Invoke(new() { CurrentMedalNum = _shop.MedalNum, NotEnoughNum = price - MedalsLeft });
        return true;
    }

    private void resetAction()
    {
        // Cleared before the toggles go off: if they report back, Choose finds the product gone
        // already and returns without a redraw for each.
        holdItemList.Clear();
        foreach (var shown in _shown)
            shown.Toggle.IsOn = false;
        setButtonState();
    }

    /// <summary>What the player already has stands in grey, and as soon as something is chosen, so does what would be too much.</summary>
    private void setButtonState()
    {
        // Taken once for the whole pass, as MedalsLeft adds up the choice on each read.
        var (count, left) = (holdItemList.Count, MedalsLeft);
        // With 500 medals and 300 chosen, an unchosen product at 250 turns grey and one at 200
        // does not. With nothing chosen, price greys nothing, and picking something too dear opens
        // the shortage popup instead.
        foreach (var shown in _shown)
            shown.GrayOut(ViewStateUtil.IsVisible(shown.Item.IsPurchased || (count > 0 && !holdItemList.Contains(shown.Item) && PriceOf(shown.Item) > left)));
        // The amount told is the sum of the chosen prices, and more than one product gets a text
        // of its own.
        _ViewModel.BalloonLabel = LocalizeUtil.GetUILocalizeText($"[@{Texts}装飾ショップPU_{(count > 1 ? "複数" : "単品")}購入吹出文字]", Util.String.GetSeparatedNum(_shop.MedalNum - left));
        _ViewModel.Balloon_State = ViewStateUtil.IsVisible(count > 0);
        _ViewModel.ResetButton_State = _ViewModel.BuyButton_State = ViewStateUtil.IsEnable(count > 0);
    }

    /// <summary>Buys what is missing of a set, whatever else is chosen.</summary>
    private void Buy(ShopItem[] missing)
    {
        // Empties the choice first, so that the set is measured against all medals. With 500
        // medals and 300 of them tied up in a choice, a set at 450 would otherwise be refused.
        resetAction();
        if (!IsTooMuch(missing.Sum(PriceOf)))
            _Linker.ShowBuyPopup?.Invoke([.. missing]);
    }

    /// <summary>
    /// The master's price is used in sums, labels and checks alike, so these agree with each other.
    /// </summary>
    private static int PriceOf(ShopItem item) => MasterUtil.Get<MstDecorationProducts>(item.MstProductId).price;

    /// <summary>A product that can be chosen.</summary>
    private sealed record Shown(ShopItem Item, RvbToggleViewModel Toggle, Action<ViewState> GrayOut);
}
