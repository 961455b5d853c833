/*
 * Runs the coin shop: the server sends one VirtualCoinShopContent, kept in _Responce, and the
 * screen is built from it together with the master tables. _Init fills the coin tabs,
 * _SetProductTab the shelf of the open one, and _CreateCategoryTab narrows that shelf. Each change
 * of a count passes through SetCount, which redraws the product and the buttons. Buying and
 * refilling replace _Responce and then run _Init again, so the choice starts from nothing after
 * either.
 */
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using static Define.VirtualCoinShop;

namespace Clubroom.Client.Screens.Shop;

/// <summary>What opens beside the shop.</summary>
public sealed class CoinShopPopupLinkerModel : PopupLinkerModelBase
{
    public Action<CoinShopConfirmAndCompletePopupLinkerModel>? ShowConfirmAndCompletePopup;
    public Action<CoinShopResetPopupLinkerModel>? ShowResetPopup;
    public Action<DefaultPopupLinker>? ShowLimitPopup;
    public Action<CoinShopNotEnoughPopupLinkerModel>? ShowNotEnoughPopup;

    /// <summary>Remembers for whoever opened the shop that it has changed something.</summary>
    public Action<bool>? SetUpdateFlag;
}

public sealed class CoinShopPopupViewModel : PopupViewModelBase
{
    public ShopClerkViewModel Clerk = new();
    public string HaveCoinLabel = "", CoinNumLabel = "";
    public Asset? CoinIcon;
    /// <summary>
    /// _Init reaches these members by built names such as CoinToggle01, CoinToggle01_State and
    /// CoinToggle01CoinIcon, so the names and their two digits must keep to that pattern.
    /// </summary>
    public TabViewModel CoinToggle01 = new(), CoinToggle02 = new(), CoinToggle03 = new(), CoinToggle04 = new();
    public ViewState CoinToggle01_State, CoinToggle02_State, CoinToggle03_State, CoinToggle04_State;
    public Asset? CoinToggle01CoinIcon, CoinToggle02CoinIcon, CoinToggle03CoinIcon, CoinToggle04CoinIcon;

    public ViewState ItemCategoryTab_State;
    public TabViewModel ItemToggle01 = new(), ItemToggle02 = new(), ItemToggle03 = new(), ItemToggle04 = new(), ItemToggle05 = new(), ItemToggle06 = new();
    public ViewState ItemToggle01_State, ItemToggle02_State, ItemToggle03_State, ItemToggle04_State, ItemToggle05_State, ItemToggle06_State;
    public TapAction? HelpButton;
    public ViewState HelpButton_State;

    /// <summary>The short one leaves room for the categories.</summary>
    public RvbScrollViewModel<ProductItemPanelViewModel> ShortProductItemScroll = new(), LongProductItemScroll = new();
    public ViewState ShortProductItemScroll_State, LongProductItemScroll_State;

    public ViewState LimitDateContent_State, UpdateTimeContent_State, MonthUpdateTimeContent_State, MemorialDateContent_State;
    public string LimitDateLabel = "", TimeLabel = "", MonthTimeLabel = "", MemorialDateLabel = "";

    /// <summary>
    /// ResetButton just clears the player's choice, while UpdateButton offers to pay for full
    /// shelves on the server.
    /// </summary>
    public TapAction? ResetButton, BuyButton, UpdateButton;
    public ViewState ResetButton_State, BuyButton_State, UpdateButton_State, BuyBalloon_State, UpdateBalloon_State;
    public string BuyBalloonLabel = "", UpdateBalloonLabel = "";

    public ItemDetailDirectorController ItemDetailDirector = new();
    public ChangeDayPopupController ChangeDayPopup = new();
    public HelpPopupController HelpPopup = new();

    public enum PopupState { Close = 0 }
}

/// <summary>A product on its shelf.</summary>
public sealed class ProductItemPanelViewModel : ViewModelBase
{
    public RvbToggleViewModel SelectToggle = new();
    public string ProductNameLabel = "";
    public ThumbnailViewModelBase ThumSquare = new();
    public Asset? CoinIcon;
    public string ConsumeCoinNumLabel = "";
    public string HaveItemNumLabel = "";
    public CounterViewModel Counter = new();
    public ViewState GrayOutContent_State;
}

/// <summary>Shows what the shop has for each kind of coin, and how many of it the player wants.</summary>
public sealed class CoinShopPopupController : PopupControllerBase<CoinShopPopupViewModel, CoinShopPopupLinkerModel>
{
    private const string HAVE_COIN_LABEL_KEY = "[@#ショップ販売_音符ショップPU_所持数コイン]",
        BUY_BALOON_KEY = "[@#ショップ販売_音符ショップPU_購入バルーン]",
        RESET_BALOON_KEY = "[@#ショップ販売_音符ショップPU_更新バルーン]",
        RESET_LIMIT_BALOON_KEY = "[@#ショップ販売_音符ショップPU_更新上限バルーン]";

    private const string CoinToggle = "CoinToggle", ItemToggleViewModelLabel = "ItemToggle";

    /// <summary>
    /// The products of the open coin tab over all its categories. Filtering leaves the list alone,
    /// so a choice made in one category still counts toward Total while another is shown; opening
    /// another coin tab rebuilds it and drops the choice.
    /// </summary>
    private readonly List<PurchaseProductData> _PurchaseProductList = [];
    private CoinShopPopupViewModel _ViewModel = null!;
    private CoinShopPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Replaced as a whole after a purchase or refill. Info, Tab and Purse read through it each
    /// time, so they follow at once and shouldn't be held across a server call.
    /// </summary>
    private VirtualCoinShopContent _Responce = null!;
    /// <summary>
    /// Positions in ProductList and in the open tab's category array, not ids.
    /// </summary>
    private int _SelectCoinCategory, _SelectItemCategory;

    private VirtualCoinShopProductInfo Info => _Responce.ProductList[_SelectCoinCategory];

    private MstCoinShopTabs Tab => MasterUtil.Get<MstCoinShopTabs>(Info.TabId);

    private Item Purse => Info.CoinItem!;

    private string CoinName => Util.Item.GetMstItem(Purse).name ?? "";

    /// <summary>
    /// Widened to long before multiplying, since an int would overflow: 50,000 pieces at 50,000
    /// coins make 2,500,000,000.
    /// </summary>
    private long Total => _PurchaseProductList.Sum(data => (long)data.Product.price * data.Count);

    protected override void _Action(CoinShopPopupViewModel viewModel, CoinShopPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _SelectCoinCategory, _SelectItemCategory) = (viewModel, args!, 0, 0);
        // _Init has to run before _ShowPopup, so that the popup appears filled. If the server
        // answers with COIN_SHOP_LIMIT_DATE, _ShowLmitPopup runs although the shop itself has not
        // been shown, which Leave takes into account.
        _Api(new VirtualCoinShopGet(), (answer, _) =>
        {
            _Responce = answer.CoinShopContent!;
            viewModel.Clerk = ShopClerkViewModel.Greet(Define.Character.TSUMUGI, "あめ玉、今日は水色がおすすめ。\nひとつ、おまけするの。");
            (viewModel.ResetButton, viewModel.BuyButton, viewModel.UpdateButton) = (Clear, Buy, OfferUpdate);
            _Init();
            _ShowPopup(viewModel, _Linker, onShowed: ExplainLimitedTabs);
        }, _ShowLmitPopup, RvbExceptionCode.COIN_SHOP_LIMIT_DATE);
    }

    /// <summary>Opens the pages about tabs that are there only for a time, unless the player has read them.</summary>
    private void ExplainLimitedTabs()
    {
        var pages = _Responce.ProductList.Select(info => MasterUtil.Get<MstCoinShopTabs>(info.TabId)).Where(tab => tab.isLimited != 0).SelectMany(PagesOf);
        if (Util.HelpPopup.GetNotDisplayedTutorialIds(pages, isEvent: false) is { Length: > 0 } unread)
            Explain(unread);
    }

    private void Explain(int[] pages) =>
        _ViewModel.HelpPopup.ActionArgs = new() { ContentId = SceneDefine.ContentId.CoinShop, ForceDisplayMstTutorialIds = pages, IsForceDisplay = true };

    /// <summary>
    /// The text "3,5" gives 3 and 5, while null or empty text gives an empty array. An entry that
    /// isn't a whole number makes int.Parse throw.
    /// </summary>
    private static int[] PagesOf(MstCoinShopTabs tab) => [.. (tab.tutorialImageIds ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    // The tabs

    /// <summary>Shows what the server has told last, on the tab that was open.</summary>
    private void _Init()
    {
        for (var i = 0; i < _ViewModel.Count(CoinToggle); i++)
        {
            var name = $"{CoinToggle}{i + 1:00}";
            _ViewModel[$"{name}_State"] = ViewStateUtil.IsVisible(i < _Responce.ProductList.Length);
            if (i >= _Responce.ProductList.Length)
                continue;
            // The loop variable is shared by all the handlers made here, so each needs its own
            // copy; with i they would all pass the value it has after the loop.
            var (tab, place) = (MasterUtil.Get<MstCoinShopTabs>(_Responce.ProductList[i].TabId), i);
            _ViewModel[name] = new TabViewModel(tab.name!) { Init = i == _SelectCoinCategory, OnValueChange = isOn => SelectCoinCategory(isOn, place) };
            _ViewModel[$"{name}CoinIcon"] = (Asset)Rpath.ItemIcon(tab.costItemType, tab.costItemId);
        }
        _SetProductTab();
    }

    private void SelectCoinCategory(bool isOn, int place)
    {
        // The tab left behind may report too, with isOn false. A report for the open tab is passed
        // over, because rebuilding the shelf would drop the player's choice.
        if (!isOn || place == _SelectCoinCategory)
            return;
        _SelectCoinCategory = place;
        _SetProductTab();
    }

    /// <summary>
    /// The order matters: _CreateCategoryTab ends by filling the scroll lists, for which it needs
    /// the product list from _SetProductScroll and the scroll states set just before it.
    /// </summary>
    private void _SetProductTab()
    {
        var tab = Tab;
        var categories = Array.FindAll(MasterUtil.GetTable<MstCoinShopCategoryTabs>(), category => category.mstCoinShopTabId == tab.id);
        var pages = PagesOf(tab);
        _ViewModel.HelpButton_State = ViewStateUtil.IsVisible(tab.isHelpButton != 0);
        // The first page of a limited tab has shown itself.
        _ViewModel.HelpButton = () => Explain(tab.isLimited != 0 ? pages[1..] : pages);
        _ViewModel.HaveCoinLabel = LocalizeUtil.GetUILocalizeText(HAVE_COIN_LABEL_KEY, CoinName);
        _ViewModel.CoinIcon = Rpath.ItemIcon(Purse.ItemType, Purse.ItemId);
        _ViewModel.CoinNumLabel = Util.String.GetSeparatedNum(Purse.ItemNum);
        ShowPeriod((ResetType)tab.resetType);

        _ViewModel.ItemCategoryTab_State = _ViewModel.ShortProductItemScroll_State = ViewStateUtil.IsVisible(categories.Length > 0);
        _ViewModel.LongProductItemScroll_State = ViewStateUtil.IsVisible(categories.Length == 0);
        _SetProductScroll();
        _CreateCategoryTab(categories);
    }

    /// <summary>
    /// The four labels get the same text, since no more than one of their contents is visible; a
    /// type that isn't among the four hides them all.
    /// </summary>
    private void ShowPeriod(ResetType type)
    {
        _ViewModel.LimitDateContent_State = ViewStateUtil.IsVisible(type is ResetType.LimitedTime);
        _ViewModel.UpdateTimeContent_State = ViewStateUtil.IsVisible(type is ResetType.DayReset);
        _ViewModel.MonthUpdateTimeContent_State = ViewStateUtil.IsVisible(type is ResetType.MonthReset);
        _ViewModel.MemorialDateContent_State = ViewStateUtil.IsVisible(type is ResetType.Memorial);
        _ViewModel.LimitDateLabel = _ViewModel.TimeLabel = _ViewModel.MonthTimeLabel = _ViewModel.MemorialDateLabel = Info.LimitDateText;
    }

    private void _CreateCategoryTab(MstCoinShopCategoryTabs[] categories)
    {
        // The position is kept from tab to tab and after a purchase as long as it fits: position 3
        // with two categories falls back to 0, position 1 stays.
        if (_SelectItemCategory >= categories.Length)
            _SelectItemCategory = 0;
        for (var i = 0; i < _ViewModel.Count(ItemToggleViewModelLabel); i++)
        {
            var name = $"{ItemToggleViewModelLabel}{i + 1:00}";
            _ViewModel[$"{name}_State"] = ViewStateUtil.IsVisible(i < categories.Length);
            if (i >= categories.Length)
                continue;
            var place = i;
            _ViewModel[name] = new TabViewModel(categories[i].name!)
            {
                Init = i == _SelectItemCategory,
                OnValueChange = isOn =>
                {
                    if (!isOn || place == _SelectItemCategory)
                        return;
                    _SelectItemCategory = place;
                    _ShowFilterScroll(categories[place].id);
                },
            };
        }
        _ShowFilterScroll(categories.ElementAtOrDefault(_SelectItemCategory)?.id ?? 0);
    }

    /// <summary>Shows the products of a category, or all where it has none.</summary>
    private void _ShowFilterScroll(int category)
    {
        var chosen = _PurchaseProductList.FindAll(data => data.Product.mstCoinShopCategoryTabId == category);
        var panels = (chosen.Count > 0 ? chosen : _PurchaseProductList).Select(data => data.ProductItemPanel).ToArray();
        // The panels go to the list that _SetProductTab made visible, and the other is emptied, so
        // no panel is in both.
        var isShort = _ViewModel.ShortProductItemScroll_State is ViewState.Normal;
        _ViewModel.ShortProductItemScroll.List = isShort ? panels : [];
        _ViewModel.LongProductItemScroll.List = isShort ? [] : panels;
        _ViewModel.ShortProductItemScroll.ScrollPositon = _ViewModel.LongProductItemScroll.ScrollPositon = 0;
    }

    // The products

    private void _SetProductScroll()
    {
        _PurchaseProductList.Clear();
        _PurchaseProductList.AddRange(Info.ProductItems.Select(Describe));
        // New data objects start at a count of 0, so the buttons have to be worked out again
        // afterwards.
        _SetBuyButtonData();
    }

    private PurchaseProductData Describe(VirtualCoinShopProductItem sold)
    {
        var product = MasterUtil.Get<MstCoinShopProducts>(sold.MstShopId);
        var item = Item.Create(product.itemId, product.itemType, product.itemNum);
        // A maxNum of 0 means no limit and gives null. Otherwise what is left counts: of 5 with 2
        // bought, 3 remain, and with 5 bought the product is greyed out below.
        var data = new PurchaseProductData(product, product.maxNum == 0 ? null : product.maxNum - sold.PurchaseNum);
        var panel = data.ProductItemPanel;
        panel.ProductNameLabel = $"{Util.Item.GetMstItem(item).name}×{item.ItemNum}";
        panel.ThumSquare = new(item, showCount: false)
        {
            ThumRoot = () => SetCount(data, data.IsSelect ? 0 : 1),
            ThumRoot_Long = () => _ViewModel.ItemDetailDirector.ActionArgs = new() { Item = item, IsUnowned = sold.HaveNum == 0 },
        };
        panel.CoinIcon = Rpath.ItemIcon(Purse.ItemType, Purse.ItemId);
        panel.ConsumeCoinNumLabel = Util.String.GetSeparatedNum(product.price);
        panel.HaveItemNumLabel = Util.String.GetSeparatedNum(sold.HaveNum);
        panel.GrayOutContent_State = ViewStateUtil.IsVisible(data.MaxBuyNum == 0);
        // Switching on keeps a count that is already there: 3 stays 3, and 0 becomes 1.
        panel.SelectToggle.OnValueChange = isOn => SetCount(data, isOn ? Math.Max(1, data.Count) : 0);
        panel.Counter.ButtonPlusImp.HoldTapAction = () => SetCount(data, data.Count + 1);
        panel.Counter.ButtonMinusImp.HoldTapAction = () => SetCount(data, data.Count - 1);
        data.Show();
        return data;
    }

    private void SetCount(PurchaseProductData data, int count)
    {
        // Buttons may ask for one too many or too few; with 3 left, 4 becomes 3. Math.Clamp throws
        // if the lower bound exceeds the upper, so MaxBuyNum must not fall below MIN_SELECT_COUNT.
        data.Count = Math.Clamp(count, MIN_SELECT_COUNT, data.MaxBuyNum);
        // Shown even if the count stayed the same, since the tap may have switched the toggle: on
        // a product with none left it has to go back to off.
        data.Show();
        _SetBuyButtonData();
    }

    private void Clear() => _PurchaseProductList.ForEach(data => SetCount(data, 0));

    /// <summary>Where something was bought and nothing is chosen, the shelves can be filled again.</summary>
    private void _SetBuyButtonData()
    {
        var (tab, isChosen) = (Tab, _PurchaseProductList.Exists(data => data.IsSelect));
        // A refill is offered when nothing is chosen, the tab resets daily and at least one
        // product has been bought. isOver tells that the refills are used up: at a resetMaxCount
        // of 3, a ResetCount of 3 is already over.
        var (canUpdate, isOver) = (!isChosen && (ResetType)tab.resetType is ResetType.DayReset && Array.Exists(Info.ProductItems, sold => sold.PurchaseNum != 0), Info.ResetCount >= tab.resetMaxCount);
        // Buy and update take turns: where a refill is offered the buy button vanishes, and
        // choosing a product brings it back. Used up refills leave the update button visible but
        // disabled, with the limit text in its balloon.
        _ViewModel.BuyButton_State = canUpdate ? ViewState.Invisible : ViewStateUtil.IsEnable(isChosen);
        _ViewModel.UpdateButton_State = canUpdate ? ViewStateUtil.IsEnable(!isOver) : ViewState.Invisible;
        (_ViewModel.BuyBalloon_State, _ViewModel.UpdateBalloon_State) = (ViewStateUtil.IsVisible(isChosen), ViewStateUtil.IsVisible(canUpdate));
        _ViewModel.ResetButton_State = ViewStateUtil.IsEnable(isChosen);
        _ViewModel.BuyBalloonLabel = LocalizeUtil.GetUILocalizeText(BUY_BALOON_KEY, Util.String.GetSeparatedNum(Total), CoinName);
        _ViewModel.UpdateBalloonLabel = isOver
            ? LocalizeUtil.GetUILocalizeText(RESET_LIMIT_BALOON_KEY)
            : LocalizeUtil.GetUILocalizeText(RESET_BALOON_KEY, Util.String.GetSeparatedNum(Info.ResetPrice), CoinName, $"{Info.ResetCount}", $"{tab.resetMaxCount}");
    }

    // Buying

    private void Buy()
    {
        if (IsTooMuch(Total))
            return;
        // SetCoinShopContent only stores the new content and redraws nothing; the shelves follow
        // when the popup answers CompleteClose. The items are taken from all categories of the
        // tab, also those not on the screen.
        _Linker.ShowConfirmAndCompletePopup?.Invoke(new()
        {
            MstTabId = Info.TabId,
            UseCoinItem = Purse,
            ConsumeCoinNum = (int)Total,
            BuyShopItems = [.. _PurchaseProductList.Where(data => data.IsSelect).Select(data => new VirtualCoinShopBuyItemData { MstShopId = data.Product.id, BuyNum = data.Count })],
            SetCoinShopContent = content => _Responce = content,
            ShowLmitPopup = _ShowLmitPopup,
            OnComplete = answer =>
            {
                if (answer == (int)CoinShopConfirmAndCompletePopupViewModel.PopupState.CompleteClose)
                    ShowChange("ありがとう、なの。\nまた来てね、先生。");
            },
        });
    }

    /// <summary>
    /// Opens the popup about missing coins as a side effect, so callers just return on true. A
    /// price equal to the purse passes; 120 against 100 reports 20 missing.
    /// </summary>
    private bool IsTooMuch(long price)
    {
        if (price <= Purse.ItemNum)
            return false;
        _Linker.ShowNotEnoughPopup?.Invoke(new() { CoinItem = Purse, NotEnoughCoinNum = price - Purse.ItemNum });
        return true;
    }

    private void ShowChange(string words)
    {
        _Linker.SetUpdateFlag?.Invoke(true);
        _ViewModel.Clerk.Say(words, Define.Character.FaceType.Smile);
        _Init();
    }

    private void OfferUpdate()
    {
        if (IsTooMuch(Info.ResetPrice))
            return;
        _Linker.ShowResetPopup?.Invoke(new()
        {
            CurrentResetNum = Info.ResetCount,
            MaxResetNum = Tab.resetMaxCount,
            CoinItem = Purse,
            ConsumeCoinNum = Info.ResetPrice,
            OnComplete = answer =>
            {
                if (answer == (int)CoinShopResetPopupViewModel.PopupState.Ok)
                    Update();
            },
        });
    }

    /// <summary>
    /// The answer replaces the content of all tabs, though just one is reset, and must be stored
    /// before ShowChange draws from it.
    /// </summary>
    private void Update() => _Api(new VirtualCoinShopResetPost().Body(new() { ResetTabId = Info.TabId }), (answer, _) =>
    {
        _Responce = answer.CoinShopContent!;
        ShowChange("はい、できたの。\n棚がまた、いっぱいなの。");
    }, _ShowLmitPopup, RvbExceptionCode.COIN_SHOP_LIMIT_DATE);

    /// <summary>Tells that a tab has closed, or that another day has begun.</summary>
    private void _ShowLmitPopup(RvbExceptionModel error)
    {
        _Linker.SetUpdateFlag?.Invoke(true);
        // A new day takes precedence and leads to the login bonus scene; otherwise the notice is
        // shown, and closing it leaves the shop.
        if (Util.Date.CheckDateUpdate())
            _ViewModel.ChangeDayPopup.ActionArgs = new() { OnComplete = _ => _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel()) };
        else
            _Linker.ShowLimitPopup?.Invoke(new() { TitleLabel = "この棚は終わりました", BodyLabel = "期間がすぎたので、棚を片づけました。\nまた次の機会をお楽しみに。", OnComplete = _ => Leave() });
    }

    private void Leave()
    {
        // If the first request failed, the popup was not shown and there is nothing to close, so
        // OnComplete is called directly; without it the opener would not be told. The 0 is
        // PopupState.Close.
        if (_ViewModel.IsShow)
            _ClosePopup(_ViewModel);
        else
            _Linker.OnComplete(0);
    }

    /// <summary>A product, and how many of it the player has chosen.</summary>
    /// <param name="left">How many can still be bought; none if there is no limit.</param>
    private sealed class PurchaseProductData(MstCoinShopProducts product, int? left)
    {
        public readonly MstCoinShopProducts Product = product;
        public readonly int MaxBuyNum = left ?? MAX_SELECT_NUM;
        public readonly ProductItemPanelViewModel ProductItemPanel = new();
        /// <summary>
        /// To be changed through SetCount, which keeps the range and redraws panel and buttons.
        /// </summary>
        public int Count;

        public bool IsSelect => Count > 0;

        public void Show()
        {
            ProductItemPanel.Counter.Show(Count, MIN_SELECT_COUNT, MaxBuyNum);
            // Appended to the text, so Counter.Show has to write NumLabel afresh beforehand;
            // products without a limit of their own get no maximum added.
            if (left is not null)
                ProductItemPanel.Counter.NumLabel += $"/{MaxBuyNum}";
            ProductItemPanel.SelectToggle.IsOn = IsSelect;
        }
    }
}
