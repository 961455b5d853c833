/*
 * Sells further plays of an event's concert for notes, in a chain of popups. The content
 * controller asks the server for the current state and opens the purchase popup, which works out
 * prices and hands the chosen count back to Buy. Buy posts it, refreshes the notes and opens the
 * completion popup; closing that one closes the purchase popup too, whose OnComplete reports
 * _isUpdated to the opener. Errors of both requests go through Refuse, which may come before the
 * purchase popup has ever opened, so Close checks IsOpen to choose its way out.
 */
using Clubroom.Client.Screens.Shop;
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Events;

public sealed class EventChallengeRecoveryContentLinkerModel
{
    public int EventId;

    /// <summary>Told whether plays were bought, or the day has changed meanwhile.</summary>
    public Action<bool>? OnComplete;

    /// <summary>Takes the error with which the server says that the event is over.</summary>
    public Action<ulong>? ShowEventExpiredPopup;
}

public sealed class EventChallengeRecoveryContentViewModel : ViewModelBase
{
    public EventChallengeRecoveryPopupController EventChallengeRecoveryPopup = new();
    public DefaultPopupContoroller EventChallengeRecoveryOverTimePopup = new();
    public EventChallengeRecoveryCompletePopupController EventChallengeRecoveryCompletePopup = new();
}

/// <summary>Sells more plays of an event's great concert for notes.</summary>
public sealed class EventChallengeRecoveryContentController : Controller<EventChallengeRecoveryContentViewModel, EventChallengeRecoveryContentLinkerModel>
{
    private EventChallengeRecoveryContentViewModel _ViewModel = null!;
    private EventChallengeRecoveryContentLinkerModel _Linker = null!;
    /// <summary>
    /// Given to the opener's OnComplete at the end; set back to false on each _Action, so an
    /// earlier opening doesn't count.
    /// </summary>
    private bool _isUpdated;

    protected override void _Action(EventChallengeRecoveryContentViewModel viewModel, EventChallengeRecoveryContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _isUpdated) = (viewModel, args!, false);
        // The popup opens only once the answer is here, since its prices and counts start from it.
        // The popup's own result is ignored: the opener gets _isUpdated instead.
        _Api(new TicketEventRecoveryConcertPlayCountItemListPost().Body(new() { event_id = args!.EventId }), (state, _) =>
            viewModel.EventChallengeRecoveryPopup.ActionArgs = new()
            {
                ApiData = state,
                EventId = args.EventId,
                RecoveryPostApiAction = Buy,
                OnComplete = _ => args.OnComplete?.Invoke(_isUpdated),
            }, Refuse);
    }

    private void Buy(int count)
    {
        _isUpdated = true;
        // The notes are refreshed before the completion popup opens, because that popup reads the
        // current total and works back from it to the one before the purchase.
        _Api(new TicketEventRecoveryConcertPlayCountNotesPost().Body(new() { challenge_recovery_count = count }), (bought, _) =>
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => _ViewModel.EventChallengeRecoveryCompletePopup.ActionArgs = new() { RecoveryRespons = bought, OnComplete = _ => Close() }), Refuse);
    }

    private void Refuse(RvbExceptionModel error)
    {
        // Serves the list request and the purchase alike, so the purchase popup may or may not be
        // open here.
        switch (error.Code)
        {
            case RvbExceptionCode.EVENT_RECOVERY_COUNT_RESET:
                _isUpdated = true;
                // Closes everything once the message is read, since the counts and prices on
                // display belong to the day before.
                Tell("日付が変わり、挑戦回数がもどりました。", Close);
                break;
            case RvbExceptionCode.STONE_SHORTFALL_CODE:
                // The purchase popup stays open after this message, as nothing is done when it
                // closes.
                VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => Tell("音符が足りません。", () => { }));
                break;
            case RvbExceptionCode.EVENT_EXPIRED or RvbExceptionCode.STAGE_EXPIRED:
                // Leaves the rest to the opener: OnComplete is not called from here.
                _Linker.ShowEventExpiredPopup?.Invoke(error.Code);
                break;
            default:
                RvbExceptionManager.ThrowException(error);
                break;
        }
    }

    private void Tell(string text, Action then) =>
        _ViewModel.EventChallengeRecoveryOverTimePopup.ActionArgs = new() { TitleLabel = "挑戦回数の回復", BodyLabel = text, OnComplete = _ => then() };

    /// <summary>Closes the popup below, if it has come to that; whoever has opened the shop goes on either way.</summary>
    private void Close()
    {
        // Closing the popup already leads to the opener's OnComplete through the popup's own, so
        // calling it here as well would report twice.
        if (_ViewModel.EventChallengeRecoveryPopup.IsOpen)
            _ViewModel.EventChallengeRecoveryPopup.Close();
        else
            _Linker.OnComplete?.Invoke(_isUpdated);
    }
}

public sealed class EventChallengeRecoveryPopupLinkerModel : PopupLinkerModelBase
{
    public TicketEventRecoveryConcertPlayCountItemListContents ApiData = new();
    public int EventId;

    /// <summary>Buys so many plays.</summary>
    public Action<int>? RecoveryPostApiAction;
}

public sealed class EventChallengeRecoveryPopupViewModel : PopupViewModelBase
{
    /// <summary>What the first, second and every later play cost.</summary>
    public string UseNumLabel01 = "", UseNumLabel02 = "", UseNumLabel03 = "";
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemName = "", ItemInfo = "", LimitDateTime = "";
    public CounterViewModel Counter = new();
    public string BeforeNotesNum = "", AfterNotesNum = "";
    public string BeforeChallengeCount = "", AfterChallengeCount = "";

    /// <summary>How many plays were bought so far: the next one's price depends on it.</summary>
    public string BeforeRecoveryCount = "", AfterRecoveryCount = "";

    public ViewState RecoveryButtonLabel_State, NoteShopButtonLabel_State;
    public TapAction? OkButton;
}

/// <summary>Lets the player choose how many plays to buy; who can't pay for one is led to the shop.</summary>
public sealed class EventChallengeRecoveryPopupController : PopupControllerBase<EventChallengeRecoveryPopupViewModel, EventChallengeRecoveryPopupLinkerModel>
{
    private const int MIN_RECOVERY_COUNT = 1, MAX_RECOVERY_COUNT = 99;

    private EventChallengeRecoveryPopupViewModel _ViewModel = null!;
    private EventChallengeRecoveryPopupLinkerModel _Linker = null!;
    private int _RecoveryCount;

    /// <summary>
    /// True from _Action until the popup's OnComplete runs. The content controller needs it to know
    /// whether there is a popup to close.
    /// </summary>
    public bool IsOpen { get; private set; }

    /// <summary>
    /// Read anew each time, so notes bought in the shop count at the next Choose or tap.
    /// </summary>
    private static int Notes => VirtualMoneyInfo.GetTotalNotesNum();

    public void Close() => _ClosePopup(_ViewModel);

    protected override void _Action(EventChallengeRecoveryPopupViewModel viewModel, EventChallengeRecoveryPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, IsOpen) = (viewModel, args!, true);
        // Kept in a local first: if the new callback called args.OnComplete, it would call itself
        // without end.
        var complete = args!.OnComplete;
        args.OnComplete = index =>
        {
            // Cleared before the opener is told, so the popup no longer counts as open while the
            // opener's code runs.
            IsOpen = false;
            complete(index);
        };
        var item = MasterUtil.GetFirst<MstItemEventChallengeCounts>(mst => mst.eventId == args.EventId);
        viewModel.ItemThumbnail.SetItem(Item.Create(item.id, (int)ItemType.EventChallengeRecovery, 1), showCount: false);
        (viewModel.ItemName, viewModel.ItemInfo, viewModel.LimitDateTime) = (item.name ?? "", item.description ?? "", Util.Date.Until(item.endAt));
        // Fills the labels by name, so the fields must keep the form UseNumLabel01 to 03: index 0
        // gives "01". Take(3) stops at the last label; an event with fewer steps leaves the others
        // empty.
        foreach (var (i, step) in MasterUtil.GetTable<MstVirtualEventChallengeRecoveries>().Where(mst => mst.eventId == args.EventId).Take(3).Index())
            viewModel[$"UseNumLabel{i + 1:00}"] = $"{step.noteUse}";
        viewModel.Counter.ButtonPlusImp.HoldTapAction = () => Choose(_RecoveryCount + 1);
        viewModel.Counter.ButtonMinusImp.HoldTapAction = () => Choose(_RecoveryCount - 1);
        viewModel.OkButton = () =>
        {
            // Checked at the tap, against the price of a single play. Coming back from the shop
            // starts again at one play, which also redraws the notes and buttons with the new
            // total.
            if (Notes < PriceOf(1))
                NotesShop.Open(() => Choose(1));
            else
                args.RecoveryPostApiAction!(_RecoveryCount);
        };
        // Fills the labels and button states before the popup is shown.
        Choose(1);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// The price of count plays together, not of the last one. It depends on how many were bought
    /// before, so the same count can cost more later on.
    /// </summary>
    private int PriceOf(int count) => EventRules.RecoveryPrice(_Linker.EventId, _Linker.ApiData.NotesRecoveryCount, count);

    private void Choose(int count)
    {
        // Keeps the count within 1 to 99 only; whether the notes suffice is left to the plus
        // button's state below.
        _RecoveryCount = Math.Clamp(count, MIN_RECOVERY_COUNT, MAX_RECOVERY_COUNT);
        _ViewModel.Counter.NumLabel = $"{_RecoveryCount}";
        // Looks one step ahead: with 500 notes, if 3 plays cost 450 and 4 cost 650, plus is off at
        // 3.
        _ViewModel.Counter.ButtonPlusImp_State = ViewStateUtil.IsEnable(_RecoveryCount < MAX_RECOVERY_COUNT && Notes >= PriceOf(_RecoveryCount + 1));
        _ViewModel.Counter.ButtonMinusImp_State = ViewStateUtil.IsEnable(_RecoveryCount > MIN_RECOVERY_COUNT);
        (_ViewModel.BeforeNotesNum, _ViewModel.AfterNotesNum) = ($"{Notes:N0}", $"{Notes - PriceOf(_RecoveryCount):N0}");
        (_ViewModel.BeforeChallengeCount, _ViewModel.AfterChallengeCount) = ($"{_Linker.ApiData.NowChallengeNum}", $"{_Linker.ApiData.NowChallengeNum + _RecoveryCount}");
        // With 2 bought before and 3 chosen, the labels go from 2 to 5.
        var bought = _Linker.ApiData.NotesRecoveryCount;
        (_ViewModel.BeforeRecoveryCount, _ViewModel.AfterRecoveryCount) = ($"{bought:N0}", $"{bought + _RecoveryCount:N0}");
        // Uses the same test as OkButton, so the label shown fits what the tap will do; exactly
        // one of the two is visible.
        _ViewModel.RecoveryButtonLabel_State = ViewStateUtil.IsVisible(Notes >= PriceOf(1));
        _ViewModel.NoteShopButtonLabel_State = ViewStateUtil.IsVisible(Notes < PriceOf(1));
    }
}

public sealed class EventChallengeRecoveryCompletePopupLinkerModel : PopupLinkerModelBase
{
    public TicketEventRecoveryConcertPlayCountNotesContents RecoveryRespons = new();
}

public sealed class EventChallengeRecoveryCompletePopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";
    public string BeforeNotesNum = "", AfterNotesNum = "", ChallengeRecoveryNum = "";
}

/// <summary>Tells what the player has paid, and how many plays there are now.</summary>
public sealed class EventChallengeRecoveryCompletePopupController
    : PopupControllerBase<EventChallengeRecoveryCompletePopupViewModel, EventChallengeRecoveryCompletePopupLinkerModel>
{
    protected override void _Action(EventChallengeRecoveryCompletePopupViewModel viewModel, EventChallengeRecoveryCompletePopupLinkerModel? args)
    {
        var (bought, notes) = (args!.RecoveryRespons, VirtualMoneyInfo.GetTotalNotesNum());
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText("[@新イベント_回復完了ＰＵ（ノーツ）_説明文]", $"{bought.UsedNum}", $"{bought.RecoveryNum}");
        (viewModel.BeforeNotesNum, viewModel.AfterNotesNum) = ($"{notes + bought.UsedNum:N0}", $"{notes:N0}");
        viewModel.ChallengeRecoveryNum = $"{bought.RecoveryAfterNum}";
        _ShowPopup(viewModel, args);
    }
}
