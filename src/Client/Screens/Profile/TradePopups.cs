/*
 * Fills the trade popups: taking another player's offer, telling the result, withdrawing an own
 * offer and listing past swaps. The opener fills a linker model, and the controller's _Action
 * writes the view model before calling _ShowPopup. Taking an offer runs from Count through
 * OnComplete to Trade, whose result goes to the opener for the completion popup; the new board
 * follows when that popup closes. A TradeInfo is written from the side of the player who made the
 * offer, so popups for the taker exchange InItem and OutItem, and those for the maker do not.
 */
using Clubroom.Client.Analytics;

namespace Clubroom.Client.Screens.Profile;

/// <summary>What the popups of trades tell apart.</summary>
public static class TradeDefine
{
    /// <summary>
    /// The member names matter as well as the values: TradeSystemMessagePopupController builds
    /// field names from them, so Failure needs FailureTitleLabel_State and
    /// FailureMessageLabel_State. Renaming a member means renaming its two fields.
    /// </summary>
    public enum SystemMessageState { Failure = 0, SettingComplete = 1, CancelFailure = 2 }

    public enum SelectItemType { InItem = 0, OutItem = 1 }

    public enum SelectItemTabType { Full = 0, SkillCharacter = 1, SkillInstrument = 2 }

    /// <summary>Whose a thing is, and on the next line what it is.</summary>
    public static string NameOf(Item item) => (Util.Item.GetMstItem(item).name ?? "").Replace("の", "の\n");
}

/// <summary>A popup that shows things of a trade; a long press tells more about each.</summary>
public abstract class TradePopupViewModelBase : PopupViewModelBase
{
    public ItemDetailPopupController ItemDetailPopup = new();

    /// <summary>
    /// The new panel shows item.ItemNum both before and after. Callers that show a change overwrite
    /// AfterHaveNumLabel, and must do so on the returned panel, after this call.
    /// </summary>
    protected internal InOutItemDetailPanelContentViewModel Detail(Item item) => new(item, () => ItemDetailPopup.ActionArgs = new() { Item = item });

    protected internal InOutItemPanelContentViewModel Show(Item item, bool isOther) => new(item, isOther, () => ItemDetailPopup.ActionArgs = new() { Item = item });
}

public sealed class TradeConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Written from the side of the offer's maker: OutItem is what the player taking it receives,
    /// InItem what that player pays. The ItemNum of both is used as the number the taker holds now.
    /// </summary>
    public TradeInfo TradeInfo = new();
    public int TodayRemainNum;
    public Action<TradeCompletePopupLinkerModel>? ShowTradeCompletePopupAction;
    /// <summary>
    /// Called with the server's new board when the completion popup closes, not when the answer
    /// arrives.
    /// </summary>
    public Action<TradeContent>? InitTradeContentAction;

    /// <summary>The offer is gone.</summary>
    public Action? TradeErrorAction;
}

public sealed class TradeConfirmPopupViewModel : TradePopupViewModelBase
{
    public InOutItemDetailPanelContentViewModel InItemDetailPanelContent = new(), OutItemDetailPanelContent = new();
    public string TodayTradeNumLabel = "", CounterNumLabel = "";
    public HoldButtonViewModel ButtonPlusImp = new(), ButtonMinusImp = new();
    public ViewState ButtonPlusImp_State, ButtonMinusImp_State, TodayTradeLimitTips_State, OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Chooses how much of somebody's offer to take, and takes it.</summary>
public sealed class TradeConfirmPopupController : PopupControllerBase<TradeConfirmPopupViewModel, TradeConfirmPopupLinkerModel>
{
    private TradeConfirmPopupViewModel _ViewModel = null!;
    private TradeConfirmPopupLinkerModel _Linker = null!;
    /// <summary>
    /// How many swaps are wanted. Count keeps it within 0 and Most; Trade sends it as it stands
    /// when the popup closes.
    /// </summary>
    private int counter;

    private TradeInfo Offer => _Linker.TradeInfo;

    /// <summary>
    /// The smallest of three limits: the day's remainder, what is left of the offer, and what the
    /// player holds of the thing asked for. With 5, 3 and 10 it is 3. None may be negative, as
    /// Math.Clamp in Count throws if the upper bound is below 0.
    /// </summary>
    private int Most => Math.Min(Math.Min(_Linker.TodayRemainNum, Offer.RemainNum), Offer.InItem!.ItemNum);

    /// <summary>
    /// The fields are set first since Offer, Most and Count read them, and both panels must exist
    /// before Count(0) writes their labels.
    /// </summary>
    protected override void _Action(TradeConfirmPopupViewModel viewModel, TradeConfirmPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.InItemDetailPanelContent = viewModel.Detail(Offer.OutItem!);
        viewModel.OutItemDetailPanelContent = viewModel.Detail(Offer.InItem!);
        viewModel.TodayTradeNumLabel = $"{args!.TodayRemainNum}";
        // The board itself takes no taps once the day's number is reached: the player has nothing to give.
        viewModel.TodayTradeLimitTips_State = ViewStateUtil.IsVisible(Most == 0);
        viewModel.ButtonPlusImp.HoldTapAction = () => Count(counter + 1);
        viewModel.ButtonMinusImp.HoldTapAction = () => Count(counter - 1);
        Count(0);
        args.OnComplete = answer =>
        {
            // Another answer closes the popup without a request. Ok implies that counter is at
            // least 1, because OkButton is disabled at 0.
            if (answer == (int)TradeConfirmPopupViewModel.PopupState.Ok)
                Trade();
        };
        _ShowPopup(viewModel, args);
    }

    private void Count(int wanted)
    {
        // With Most at 3, a wish for 4 gives 3 and one for -1 gives 0.
        counter = Math.Clamp(wanted, 0, Most);
        _ViewModel.CounterNumLabel = $"{counter}";
        _ViewModel.OkButton_State = _ViewModel.ButtonMinusImp_State = ViewStateUtil.IsEnable(counter > 0);
        _ViewModel.ButtonPlusImp_State = ViewStateUtil.IsEnable(counter < Most);
        // The swap is one for one: with 10 held of the given thing, 2 of the other and counter at
        // 3, the labels read 7 and 5.
        _ViewModel.OutItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(Offer.InItem!.ItemNum - counter);
        _ViewModel.InItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(Offer.OutItem!.ItemNum + counter);
    }

    /// <summary>
    /// Sends the wish and passes on the server's count, which can be smaller than counter. If the
    /// server answers that the offer is not found, TradeErrorAction runs in place of the completion
    /// popup.
    /// </summary>
    private void Trade()
    {
        var wish = new TradeExecSchemaPost { UserId = Offer.UserId, SlotNum = Offer.SlotNum, OutItem = Offer.OutItem, InItem = Offer.InItem, TradeNum = counter };
        _Api(new TradeExecPost().Body(wish), (answer, _) =>
        {
            if (answer.TradeNum > 0)
                Report(wish, answer.TradeNum);
            // TodayRemainNum goes over as it was before the swap; the completion popup takes
            // TradeNum off itself. Subtracting here too would count the swap twice.
            _Linker.ShowTradeCompletePopupAction?.Invoke(new()
            {
                TradeInfo = Offer,
                TodayRemainNum = _Linker.TodayRemainNum,
                IsNotTrade = answer.IsNotTrade,
                TradeNum = answer.TradeNum,
                OnComplete = _ => _Linker.InitTradeContentAction?.Invoke(answer.TradeContent!),
            });
        }, _ => _Linker.TradeErrorAction?.Invoke(), RvbExceptionCode.TRADE_NOT_FOUND_CODE);
    }

    /// <summary>
    /// put_up is what this player gives, so it comes from InItem, the opposite of the event sent
    /// for a new offer. The two item_num values are the numbers held; the amount swapped is
    /// trade_item_num alone.
    /// </summary>
    private static void Report(TradeExecSchemaPost wish, int traded) => KpiEvents.Send("trade_complete", () => new Kpi.TradeComplete
    {
        put_up_item_type = wish.InItem!.ItemType, put_up_item_id = wish.InItem.ItemId, put_up_item_num = wish.InItem.ItemNum,
        request_item_type = wish.OutItem!.ItemType, request_item_id = wish.OutItem.ItemId, request_item_num = wish.OutItem.ItemNum,
        target_user_id = wish.UserId, trade_item_num = traded,
    });
}

public sealed class TradeCompletePopupLinkerModel : PopupLinkerModelBase
{
    public TradeInfo TradeInfo = new();
    public int TodayRemainNum, TradeNum;

    /// <summary>There were fewer than the player wanted, or none.</summary>
    public bool IsNotTrade;
}

public sealed class TradeCompletePopupViewModel : TradePopupViewModelBase
{
    public ViewState NotTradeContent_State;
    public InOutItemDetailPanelContentViewModel InItemDetailPanelContent = new(), OutItemDetailPanelContent = new();
    public string TodayTradeNumLabel = "";
}

/// <summary>Tells what a swap has brought.</summary>
public sealed class TradeCompletePopupController : PopupControllerBase<TradeCompletePopupViewModel, TradeCompletePopupLinkerModel>
{
    protected override void _Action(TradeCompletePopupViewModel viewModel, TradeCompletePopupLinkerModel? args)
    {
        var (got, given) = (args!.TradeInfo.OutItem!, args.TradeInfo.InItem!);
        viewModel.NotTradeContent_State = ViewStateUtil.IsVisible(args.IsNotTrade);
        viewModel.InItemDetailPanelContent = viewModel.Detail(got);
        viewModel.OutItemDetailPanelContent = viewModel.Detail(given);
        // Before keeps the number Detail wrote, and After adds what was really swapped. With 2
        // held and TradeNum at 3 the panel shows 2 and 5.
        viewModel.InItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(got.ItemNum + args.TradeNum);
        viewModel.OutItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(given.ItemNum - args.TradeNum);
        viewModel.TodayTradeNumLabel = $"{args.TodayRemainNum - args.TradeNum}";
        _ShowPopup(viewModel, args);
    }
}

public sealed class TradeSettingCancelPopupLinkerModel : PopupLinkerModelBase
{
    public TradeInfo TradeInfo = new();
}

public sealed class TradeSettingCancelPopupViewModel : TradePopupViewModelBase
{
    public InOutItemDetailPanelContentViewModel InItemDetailPanelContent = new(), OutItemDetailPanelContent = new();
    public string ProductNumLabel = "", RemainNumLabel = "";

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether the player really wants an offer back.</summary>
public sealed class TradeSettingCancelPopupController : PopupControllerBase<TradeSettingCancelPopupViewModel, TradeSettingCancelPopupLinkerModel>
{
    /// <summary>
    /// Shows what the player would hold after withdrawing. The opener acts on the answer: nothing
    /// here sets OnComplete or sends a request.
    /// </summary>
    protected override void _Action(TradeSettingCancelPopupViewModel viewModel, TradeSettingCancelPopupLinkerModel? args)
    {
        var offer = args!.TradeInfo;
        viewModel.InItemDetailPanelContent = viewModel.Detail(offer.InItem!);
        viewModel.OutItemDetailPanelContent = viewModel.Detail(offer.OutItem!);
        // What has been swapped so far is SubmitNum - RemainNum, and that many of InItem are
        // added. With 10 offered, 4 left and 2 held, the label reads 8.
        viewModel.InItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(offer.InItem!.ItemNum + offer.SubmitNum - offer.RemainNum);
        // The untaken rest comes back: with 4 left and 1 held, 5.
        viewModel.OutItemDetailPanelContent.AfterHaveNumLabel = Util.String.GetSeparatedNum(offer.OutItem!.ItemNum + offer.RemainNum);
        (viewModel.ProductNumLabel, viewModel.RemainNumLabel) = ($"{offer.SubmitNum}", $"{offer.RemainNum}");
        _ShowPopup(viewModel, args);
    }
}

public sealed class TradeSettingCancelCompletePopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>What has come back.</summary>
    public Item Item = new();
}

public sealed class TradeSettingCancelCompletePopupViewModel : TradePopupViewModelBase
{
    public InOutItemDetailPanelContentViewModel OutItemDetailPanelContent = new();
}

/// <summary>Tells what has come back of an offer.</summary>
public sealed class TradeSettingCancelCompletePopupController : PopupControllerBase<TradeSettingCancelCompletePopupViewModel, TradeSettingCancelCompletePopupLinkerModel>
{
    protected override void _Action(TradeSettingCancelCompletePopupViewModel viewModel, TradeSettingCancelCompletePopupLinkerModel? args)
    {
        viewModel.OutItemDetailPanelContent = viewModel.Detail(args!.Item);
        viewModel.OutItemDetailPanelContent.BeforeHaveNumLabel = $"{args.Item.ItemNum}";
        _ShowPopup(viewModel, args);
    }
}

public sealed class TradeStatePopupLinkerModel : PopupLinkerModelBase
{
    public TradeInfo TradeInfo = new();
    public TradeHistory[] HistoryList = [];
}

public sealed class TradeStatePopupViewModel : TradePopupViewModelBase
{
    public string ProductNumLabel = "";
    public InOutItemPanelContentViewModel InItemPanelContent = new(), OutItemPanelContent = new();
    public RvbScrollViewModel<TradeStatePanelViewModel> TradeHistoryScroll = new();
    public ViewState NoHistoryContent_State;
}

public sealed class TradeStatePanelViewModel(TradeHistory swap) : ViewModelBase
{
    public string UserName = swap.UserName, TradeNumLabel = $"{swap.TradeNum}", TradeDateLabel = swap.TradeAt;
}

/// <summary>Tells who has taken how much of one of the player's offers.</summary>
public sealed class TradeStatePopupController : PopupControllerBase<TradeStatePopupViewModel, TradeStatePopupLinkerModel>
{
    protected override void _Action(TradeStatePopupViewModel viewModel, TradeStatePopupLinkerModel? args)
    {
        viewModel.ProductNumLabel = $"{args!.TradeInfo.SubmitNum}";
        // isOther is false for both sides because the offer is the player's own, so no exchange of
        // In and Out is needed.
        viewModel.InItemPanelContent = viewModel.Show(args.TradeInfo.InItem!, isOther: false);
        viewModel.OutItemPanelContent = viewModel.Show(args.TradeInfo.OutItem!, isOther: false);
        viewModel.TradeHistoryScroll.List = [.. args.HistoryList.Select(swap => new TradeStatePanelViewModel(swap))];
        // Starts the list from 0 again, whatever position an earlier opening left.
        viewModel.TradeHistoryScroll.ScrollPositon = 0;
        viewModel.NoHistoryContent_State = ViewStateUtil.IsVisible(args.HistoryList.Length == 0);
        _ShowPopup(viewModel, args);
    }
}

public sealed class TradeHistoryPopupLinkerModel : PopupLinkerModelBase
{
    public TradeHistory[] HistoryList = [];
}

public sealed class TradeHistoryPopupViewModel : TradePopupViewModelBase
{
    public RvbScrollViewModel<TradeHistoryPanelViewModel> TradeHistoryScroll = new();
    public ViewState NoHistoryContent_State;
}

public sealed class TradeHistoryPanelViewModel : ViewModelBase
{
    public string UserNameLabel = "", TradeNumLabel = "", TradeDateLabel = "";
    public InOutItemPanelContentViewModel InItemPanelContent = new(), OutItemPanelContent = new();

    /// <summary>It was the player's own offer.</summary>
    public ViewState ProductRibon_State;
}

/// <summary>Lists all swaps, those from the player's offers and those from others'.</summary>
public sealed class TradeHistoryPopupController : PopupControllerBase<TradeHistoryPopupViewModel, TradeHistoryPopupLinkerModel>
{
    /// <summary>
    /// Describe needs the popup's view model because a long press on a row's item opens the detail
    /// popup held there.
    /// </summary>
    protected override void _Action(TradeHistoryPopupViewModel viewModel, TradeHistoryPopupLinkerModel? args)
    {
        viewModel.TradeHistoryScroll.List = [.. args!.HistoryList.Select(swap => Describe(viewModel, swap))];
        viewModel.TradeHistoryScroll.ScrollPositon = 0;
        viewModel.NoHistoryContent_State = ViewStateUtil.IsVisible(args.HistoryList.Length == 0);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// A row is told from the player's side. For an own offer InItem was received; for another's
    /// offer the sides are exchanged, so its OutItem was received.
    /// </summary>
    private static TradeHistoryPanelViewModel Describe(TradeHistoryPopupViewModel popup, TradeHistory swap)
    {
        var (got, given) = swap.IsSelf ? (swap.InItem!, swap.OutItem!) : (swap.OutItem!, swap.InItem!);
        return new()
        {
            UserNameLabel = swap.UserName,
            TradeNumLabel = $"{swap.TradeNum}",
            TradeDateLabel = swap.TradeAt,
            InItemPanelContent = popup.Show(got, !swap.IsSelf),
            OutItemPanelContent = popup.Show(given, !swap.IsSelf),
            ProductRibon_State = ViewStateUtil.IsVisible(swap.IsSelf),
        };
    }
}

public sealed class TradeSystemMessagePopupLinkerModel : PopupLinkerModelBase
{
    public TradeDefine.SystemMessageState State;
}

public sealed class TradeSystemMessagePopupViewModel : PopupViewModelBase
{
    public ViewState FailureTitleLabel_State, FailureMessageLabel_State;
    public ViewState SettingCompleteTitleLabel_State, SettingCompleteMessageLabel_State;
    public ViewState CancelFailureTitleLabel_State, CancelFailureMessageLabel_State;
}

/// <summary>Tells that an offer stands, or that something came too late.</summary>
public sealed class TradeSystemMessagePopupController : PopupControllerBase<TradeSystemMessagePopupViewModel, TradeSystemMessagePopupLinkerModel>
{
    protected override void _Action(TradeSystemMessagePopupViewModel viewModel, TradeSystemMessagePopupLinkerModel? args)
    {
        // Goes through all states so that labels left from an earlier opening are hidden too. For
        // CancelFailure, CancelFailureTitleLabel_State and CancelFailureMessageLabel_State become
        // visible and the other four do not.
        foreach (var message in Enum.GetValues<TradeDefine.SystemMessageState>())
            viewModel[$"{message}TitleLabel_State"] = viewModel[$"{message}MessageLabel_State"] = ViewStateUtil.IsVisible(message == args!.State);
        _ShowPopup(viewModel, args);
    }
}
