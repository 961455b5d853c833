/*
 * Lets the player choose how many of one item to trade for the same number of another. The buttons
 * all lead to Count, which keeps the number in range and rewrites the counter and both labels for
 * afterwards. Nothing is traded here: on Ok the item and the number go to ExchangeItemAction, and
 * the caller carries it out.
 */
namespace Clubroom.Client.Screens.Profile;

public sealed class ItemTradePopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>What is given and what is received for it, each with the number that the player holds.</summary>
    public Item OutItem = new(), InItem = new();

    public string OutItemName = "", InItemName = "";
    /// <summary>
    /// Called on Ok alone, with the given item and the chosen number.
    /// </summary>
    public Action<Item, int>? ExchangeItemAction;
}

public sealed class ItemTradePopupViewModel : PopupViewModelBase
{
    public InOutItemDetailPanelContentViewModel InItemDetailPanelContent = new(), OutItemDetailPanelContent = new();
    public CounterViewModel TradeCounter = new();
    public TapAction? ResetButton, MaxButton;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Chooses how many of one item to give for as many of another.</summary>
public sealed class ItemTradePopupController : PopupControllerBase<ItemTradePopupViewModel, ItemTradePopupLinkerModel>
{
    private const int UNDER_LIMIT = 1, MAX_TRADE_NUM = 99;

    private ItemTradePopupViewModel _ViewModel = null!;
    private ItemTradePopupLinkerModel _Linker = null!;
    private int counter;

    /// <summary>
    /// 5 held gives 5, 150 held gives 99. At least one must be held, because Math.Clamp throws when
    /// the upper bound lies below the lower.
    /// </summary>
    private int Most => Math.Min(MAX_TRADE_NUM, _Linker.OutItem.ItemNum);

    protected override void _Action(ItemTradePopupViewModel viewModel, ItemTradePopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // The panel takes its counts from the item, while the name from the linker replaces the
        // one that its constructor looked up.
        viewModel.OutItemDetailPanelContent = new(args!.OutItem) { ItemName = args.OutItemName };
        viewModel.InItemDetailPanelContent = new(args.InItem) { ItemName = args.InItemName };
        viewModel.TradeCounter.ButtonPlusImp.HoldTapAction = () => Count(counter + 1);
        viewModel.TradeCounter.ButtonMinusImp.HoldTapAction = () => Count(counter - 1);
        viewModel.ResetButton = () => Count(UNDER_LIMIT);
        viewModel.MaxButton = () => Count(Most);
        // Comes after the panels have been assigned, since Count writes into them.
        Count(UNDER_LIMIT);
        // Takes the place of any OnComplete that the caller has set; callers get the result
        // through ExchangeItemAction.
        args.OnComplete = answer =>
        {
            if (answer == (int)ItemTradePopupViewModel.PopupState.Ok)
                args.ExchangeItemAction?.Invoke(args.OutItem, counter);
        };
        _ShowPopup(viewModel, args);
    }

    private void Count(int wanted)
    {
        // The buttons may ask for one too few or one too many. With 5 held, plus at 5 asks for 6
        // and stays at 5, and minus at 1 stays at 1.
        counter = Math.Clamp(wanted, UNDER_LIMIT, Most);
        _ViewModel.TradeCounter.Show(counter, UNDER_LIMIT, Most);
        // The trade is one for one: giving 3 of 5 leaves 2, and 10 of the other become 13.
        _ViewModel.OutItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(_Linker.OutItem.ItemNum - counter);
        _ViewModel.InItemDetailPanelContent.AfterHaveNumLabel = Util.Item.GetItemNumText(_Linker.InItem.ItemNum + counter);
    }
}
