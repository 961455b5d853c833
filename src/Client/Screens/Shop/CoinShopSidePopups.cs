/*
 * Shows the popups that stand around the coin shop: the purchase, the paid reset of its shelves,
 * and the notice that coins are missing. Each controller copies its linker into the view model and
 * then shows the popup, and the answer goes back through the linker's OnComplete. The purchase
 * popup goes further: it wraps OnComplete so that Ok sends the purchase, and on success it fills
 * the same view model again and shows itself a second time as the completion. The reset and
 * shortage popups send no request themselves.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Shop;

/// <summary>The player's choice, and how the shop learns what came of it.</summary>
public sealed class CoinShopConfirmAndCompletePopupLinkerModel : PopupLinkerModelBase
{
    public VirtualCoinShopBuyItemData[] BuyShopItems = [];

    /// <summary>The coins, as many as the player has.</summary>
    public Item UseCoinItem = new();
    public int MstTabId;
    /// <summary>
    /// The cost of the whole purchase, worked out by the caller. The popup takes it as it is and
    /// does not add up BuyShopItems, so both must describe the same purchase.
    /// </summary>
    public int ConsumeCoinNum;
    public Action<VirtualCoinShopContent>? SetCoinShopContent;

    /// <summary>Presents new cards. The popup is closed meanwhile.</summary>
    public Action<CharaGetMotionLinker>? ShowCards;

    /// <summary>Answers the refusal of a tab that has closed.</summary>
    public Action<RvbExceptionModel>? ShowLmitPopup;
}

public sealed class CoinShopConfirmAndCompletePopupViewModel : PopupViewModelBase
{
    public ViewState PopupChoiceButtonContent_State, CompleteCloseButton_State;
    public ViewState ConfirmTitleLabel_State, CompleteTitleLabel_State, ConfirmDescriptionLabel_State, CompleteDescriptionLabel_State;
    /// <summary>
    /// One list in two sizes. _CreateScroll fills and shows one of them and hides the other.
    /// </summary>
    public RvbScrollViewModel<PurchaseItemPanelViewModel> LongPurchaseItemScroll = new(), ShortPurchaseItemScroll = new();
    public ViewState LongPurchaseItemScroll_State, ShortPurchaseItemScroll_State, NoticeContent_State;
    public Asset? CoinIcon;
    public string BeforeCoinNumLabel = "", AfterCoinNumLabel = "";
    public DefaultPopupContoroller ItemLimitOverPopup = new();

    /// <summary>
    /// The numbers reach OnComplete as the answer. Only Ok leads to a purchase, so closing the
    /// completion does not buy again.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1, CompleteClose = 2 }
}

/// <summary>Something that is being bought.</summary>
public sealed class PurchaseItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquare = new();
    public string ItemNameLabel = "";
}

/// <summary>Asks whether the player means it, buys, and shows what has come.</summary>
public sealed class CoinShopConfirmAndCompletePopupController : PopupControllerBase<CoinShopConfirmAndCompletePopupViewModel, CoinShopConfirmAndCompletePopupLinkerModel>
{
    private CoinShopConfirmAndCompletePopupViewModel _ViewModel = null!;
    private CoinShopConfirmAndCompletePopupLinkerModel _Linker = null!;
    private bool _isDone;

    protected override void _Action(CoinShopConfirmAndCompletePopupViewModel viewModel, CoinShopConfirmAndCompletePopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _isDone) = (viewModel, args!, false);
        _ChangeViewState(isConfirm: true);
        _CreateScroll([.. _Linker.BuyShopItems.Select(bought =>
        {
            // A buy item holds the product's id and a count, so the item itself comes from the
            // product master. The number is count times pack: 3 of a product with itemNum 10 give
            // 30.
            var product = MasterUtil.Get<MstCoinShopProducts>(bought.MstShopId);
            return Item.Create(product.itemId, product.itemType, bought.BuyNum * product.itemNum);
        })], isConfirmPopup: true);
        _ShowCoin();
        // The caller's OnComplete is read before the wrapper takes its place, or the wrapper would
        // call itself without end. The caller hears the answer first, then Ok starts the purchase.
        // The wrapper stays for the completion popup, whose answer 2 is passed on and buys
        // nothing.
        var tell = _Linker.OnComplete;
        _Linker.OnComplete = answer =>
        {
            tell(answer);
            if (answer == (int)CoinShopConfirmAndCompletePopupViewModel.PopupState.Ok)
                Buy();
        };
        _ShowPopup(viewModel, _Linker);
    }

    /// <summary>Once everything is bought, the back key only closes what tells so.</summary>
    protected override void _AndroidBack(CoinShopConfirmAndCompletePopupViewModel viewModel) =>
        _ClosePopup(viewModel, _isDone ? CoinShopConfirmAndCompletePopupViewModel.PopupState.CompleteClose : CoinShopConfirmAndCompletePopupViewModel.PopupState.Cancel);

    /// <summary>
    /// Success hands the new content to the shop and then builds the completion. The refusal that
    /// goes with COIN_SHOP_LIMIT_DATE is passed to ShowLmitPopup instead, and _isDone stays false.
    /// </summary>
    private void Buy() => _Api(new VirtualCoinShopBuyPost().Body(new() { BuyItems = _Linker.BuyShopItems, TabId = _Linker.MstTabId }), (answer, _) =>
    {
        _Linker.SetCoinShopContent?.Invoke(answer.CoinShopContent!);
        _CreateCompletePopup(answer);
    }, error => _Linker.ShowLmitPopup?.Invoke(error), RvbExceptionCode.COIN_SHOP_LIMIT_DATE);

    private void _CreateCompletePopup(VirtualCoinShopBuyContents bought)
    {
        _isDone = true;
        _ChangeViewState(isConfirm: false);
        // The completion lists what the answer says was bought, not what was asked for.
        _CreateScroll(bought.BuyItemArray, isConfirmPopup: false);
        _ShowCoin();
        // A local function, because it runs either at once or after the card animation. The
        // overflow notice waits for onShowed, so that it opens once the completion stands.
        void Show() => _ShowPopup(_ViewModel, _Linker, onShowed: () =>
        {
            if (bought.IsItemOverFlow)
                _ViewModel.ItemLimitOverPopup.ActionArgs = new() { TitleLabel = "持ちきれません", BodyLabel = "持ちきれないものは、プレゼントに入れておきました。" };
        });

        // Null and an empty array both mean that no cards came, and the completion is shown at
        // once. Otherwise Show is handed over as OnCompleteAllAnimation, and the completion
        // appears when that is called.
        if (bought.BuyCardDetailArray is not { Length: > 0 } cards)
        {
            Show();
            return;
        }
        // CardDetail is needed for each card, while MemoryPieceItem may be null or empty; its
        // first entry alone is used.
        _Linker.ShowCards?.Invoke(new()
        {
            GetCharacterModels = Array.ConvertAll(cards, card => new CharaGetMotionModel(card.CardDetail!.MstCardId, card.CardDetail.OverLimit, card.MemoryPieceItem?.FirstOrDefault())),
            FirstPlayAnimation = CharaGetMotionPhase.SihouetteZoom,
            IsAutoStart = true,
            OnCompleteAllAnimation = Show,
        });
    }

    private void _ChangeViewState(bool isConfirm)
    {
        _ViewModel.PopupChoiceButtonContent_State = _ViewModel.ConfirmTitleLabel_State = _ViewModel.ConfirmDescriptionLabel_State = ViewStateUtil.IsVisible(isConfirm);
        _ViewModel.CompleteCloseButton_State = _ViewModel.CompleteTitleLabel_State = _ViewModel.CompleteDescriptionLabel_State = ViewStateUtil.IsVisible(!isConfirm);
    }

    /// <summary>A note about cards takes some of the list's room.</summary>
    private void _CreateScroll(Item[] items, bool isConfirmPopup)
    {
        // The note belongs to the question: one card among the items is enough to show it and to
        // switch to the short list. The completion uses the long list even when cards came.
        var hasNotice = isConfirmPopup && Array.Exists(items, item => (ItemType)item.ItemType is ItemType.Card);
        _ViewModel.ShortPurchaseItemScroll_State = _ViewModel.NoticeContent_State = ViewStateUtil.IsVisible(hasNotice);
        _ViewModel.LongPurchaseItemScroll_State = ViewStateUtil.IsVisible(!hasNotice);
        var scroll = hasNotice ? _ViewModel.ShortPurchaseItemScroll : _ViewModel.LongPurchaseItemScroll;
        scroll.List = Array.ConvertAll(items, item => new PurchaseItemPanelViewModel { ItemNameLabel = Util.Item.GetMstItem(item).name ?? "", ThumSquare = new(item, showCount: true) });
        scroll.ScrollPositon = 0;
    }

    private void _ShowCoin()
    {
        // Before and after both come from the linker, on the completion too. With 1200 coins and a
        // cost of 300 the labels tell 1200 and 900.
        _ViewModel.CoinIcon = Rpath.ItemIcon(_Linker.UseCoinItem.ItemType, _Linker.UseCoinItem.ItemId);
        _ViewModel.BeforeCoinNumLabel = Util.String.GetSeparatedNum(_Linker.UseCoinItem.ItemNum);
        _ViewModel.AfterCoinNumLabel = Util.String.GetSeparatedNum(_Linker.UseCoinItem.ItemNum - _Linker.ConsumeCoinNum);
    }
}

public sealed class CoinShopResetPopupLinkerModel : PopupLinkerModelBase
{
    public Item CoinItem = new();
    public int MaxResetNum, CurrentResetNum, ConsumeCoinNum;
}

public sealed class CoinShopResetPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "", DayResetCountLabel = "", BeforeCoinNumLabel = "", AfterCoinNumLabel = "";
    public Asset? CoinIcon;

    /// <summary>
    /// The popup just reports the answer; whoever opened it has to act on Ok.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether to pay for full shelves.</summary>
public sealed class CoinShopResetPopupController : PopupControllerBase<CoinShopResetPopupViewModel, CoinShopResetPopupLinkerModel>
{
    private const string BODY_LABE_KEY = "[@#ショップ販売_リセットPU_説明文]", DAY_RESET_COUNT_LABEL_KEY = "[@#ショップ販売_リセットPU_リセット数]";

    protected override void _Action(CoinShopResetPopupViewModel viewModel, CoinShopResetPopupLinkerModel? args)
    {
        var coins = args!.CoinItem;
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText(BODY_LABE_KEY, Util.Item.GetMstItem(coins).name ?? "", Util.String.GetSeparatedNum(args.ConsumeCoinNum));
        viewModel.DayResetCountLabel = LocalizeUtil.GetUILocalizeText(DAY_RESET_COUNT_LABEL_KEY, $"{args.CurrentResetNum}", $"{args.MaxResetNum}");
        viewModel.CoinIcon = Rpath.ItemIcon(coins.ItemType, coins.ItemId);
        viewModel.BeforeCoinNumLabel = Util.String.GetSeparatedNum(coins.ItemNum);
        // 500 coins and a cost of 100 give 400. This is a preview, and the coins themselves are
        // not changed here.
        viewModel.AfterCoinNumLabel = Util.String.GetSeparatedNum(coins.ItemNum - args.ConsumeCoinNum);
        _ShowPopup(viewModel, args);
    }
}

public sealed class CoinShopNotEnoughPopupLinkerModel : PopupLinkerModelBase
{
    public Item CoinItem = new();
    /// <summary>
    /// Comes ready from the caller and is not worked out from CoinItem, whose ItemNum is shown as
    /// the current amount.
    /// </summary>
    public long NotEnoughCoinNum;
}

public sealed class CoinShopNotEnoughPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "", NotEnoughCoinLabel = "", CurrentCoinLabel = "";
    public Asset? NotEnoughCoinImage, CurrentCoinImage;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Tells how many coins are missing.</summary>
public sealed class CoinShopNotEnoughPopupController : PopupControllerBase<CoinShopNotEnoughPopupViewModel, CoinShopNotEnoughPopupLinkerModel>
{
    private const string BODY_LABE_KEY = "[@#ショップ販売_不足PU_説明文言]";

    protected override void _Action(CoinShopNotEnoughPopupViewModel viewModel, CoinShopNotEnoughPopupLinkerModel? args)
    {
        var coins = args!.CoinItem;
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText(BODY_LABE_KEY, Util.Item.GetMstItem(coins).name ?? "");
        // Both amounts are in the same coin, so one icon serves them both.
        viewModel.CurrentCoinImage = viewModel.NotEnoughCoinImage = Rpath.ItemIcon(coins.ItemType, coins.ItemId);
        viewModel.CurrentCoinLabel = Util.String.GetSeparatedNum(coins.ItemNum);
        viewModel.NotEnoughCoinLabel = Util.String.GetSeparatedNum(args.NotEnoughCoinNum);
        _ShowPopup(viewModel, args);
    }
}
