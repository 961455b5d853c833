/*
 * Turns purchases of paid notes into panels and shows them in three popups: what is left, what
 * ends soon and what has ended. All three build a NotesStatusPanelViewModel from each
 * PaidNotesHistory; its constructor writes the fixed texts, and Count writes the time left. The
 * first two popups keep their panels in an array and hand the seconds since opening to Count once
 * a second, so the panels never keep time themselves. The popup for ended notes runs no timer. The
 * linker models bring the purchases in, and nothing is fetched here.
 */
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Shop;

// Paid notes by the purchases that brought them: each has an end of its own.

/// <summary>What is left of one purchase, and until when.</summary>
public sealed class NotesStatusPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquare = new();
    public string ItemNameLabel = "";
    public string RresidueNotesLabel = "";
    public string PurchaseNotesLabel = "";
    public string PurchaseDateLabel = "";
    public ViewState ExpireNotesHistoryContents_State;
    public string ExpireDateLabel = "";
    public ViewState ExpiredContents_State;
    public ViewState RedBalloon_State;
    public ViewState BalloonGroup_State;
    public ViewState LimitLabelGroup_State;
    public string LimitNum = "";
    public ViewState Day, Hours, Minits;

    /// <summary>
    /// Seconds left when the purchase data was made. It stays fixed, since Count subtracts the
    /// whole time elapsed on each call and not one second at a time.
    /// </summary>
    private readonly int _limitSeconds;

    public NotesStatusPanelViewModel() { }

    public NotesStatusPanelViewModel(PaidNotesHistory notesHistory)
    {
        // One paid note, created only to look up the icon and the name; its count is hidden
        // because the real numbers have labels of their own.
        var notes = Item.Create(1, (int)ItemType.PaidMoney, 1);
        ThumSquare.SetItem(notes, showCount: false);
        ItemNameLabel = Util.Item.GetMstItem(notes).name ?? "";
        RresidueNotesLabel = Util.String.GetSeparatedNum(notesHistory.RemainingNotesNum);
        PurchaseNotesLabel = Util.String.GetSeparatedNum(notesHistory.TotalNotesNum);
        PurchaseDateLabel = Util.String.GetDateTimeSecTextSeparateShash(notesHistory.PurchaseDateTime);
        ExpireDateLabel = Util.String.GetDateTimeSecTextSeparateShash(notesHistory.ExpirationDateTime);
        ExpiredContents_State = ViewStateUtil.IsVisible(notesHistory.IsExpired);
        // The exact opposite of ExpiredContents_State, so a panel shows either the ended or the
        // running contents. Count leaves these states alone: a purchase that reaches zero while
        // the popup is open keeps its running look.
        ExpireNotesHistoryContents_State = BalloonGroup_State = ViewStateUtil.IsVisible(!notesHistory.IsExpired);
        _limitSeconds = notesHistory.LimitSeconds;
        // Needs _limitSeconds, so it comes last. It fills the time labels at once; without it they
        // would stay empty until the first tick, and for good where no timer runs.
        Count(0);
    }

    /// <summary>Less than two days are told by the largest whole unit.</summary>
    public void Count(int elapsedSeconds)
    {
        // Stops at zero, so a popup left open past the end shows 0 minutes and no negative time.
        var left = TimeSpan.FromSeconds(Math.Max(_limitSeconds - elapsedSeconds, 0));
        // Days is the whole-day part: 172,800 seconds give 2 and hide the label, while 172,799
        // give 1 and show it.
        RedBalloon_State = LimitLabelGroup_State = ViewStateUtil.IsVisible(left.Days <= 1);
        // The first match wins, so larger units must stay on top. 90,000 seconds are 1 day and 1
        // hour and show as 1 day; 7,200 show as 2 hours; 3,599 show as 59 minutes; anything below
        // 60 shows as 0 minutes. Parts are cut off, not rounded.
        var (number, isDays, isHours) = left switch
        {
            { Days: >= 1 } => (left.Days, true, false),
            { Hours: >= 1 } => (left.Hours, false, true),
            _ => (left.Minutes, false, false),
        };
        LimitNum = $"{number}";
        (Day, Hours, Minits) = (ViewStateUtil.IsVisible(isDays), ViewStateUtil.IsVisible(isHours), ViewStateUtil.IsVisible(!isDays && !isHours));
    }
}

public sealed class UnUsedPaidNotesPurchaseHistoryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Given by the opener apart from the list; the popup doesn't check that the remaining notes of
    /// the purchases add up to the paid number.
    /// </summary>
    public int PaidVirtualMoneyNum, FreeVirtualMoneyNum;
    public PaidNotesHistory[] PaidNotesHistoryList = [];
}

public sealed class UnUsedPaidNotesPurchaseHistoryPopupViewModel : PopupViewModelBase
{
    public string NotesSumLabel = "", FreeNotesSumLabel = "", PaidNotesSumLabel = "";
    public RvbScrollViewModel<NotesStatusPanelViewModel> NotesStateusScroll = new();
    public ViewState NoneHistoryLabel;

    public enum PopupState { Cancel = 0 }
}

/// <summary>All purchases of which notes are left, the oldest first.</summary>
public sealed class UnUsedPaidNotesPurchaseHistoryPopupController
    : PopupControllerBase<UnUsedPaidNotesPurchaseHistoryPopupViewModel, UnUsedPaidNotesPurchaseHistoryPopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/NotesLeft.prefab";

    protected override void _Action(UnUsedPaidNotesPurchaseHistoryPopupViewModel viewModel, UnUsedPaidNotesPurchaseHistoryPopupLinkerModel? args)
    {
        viewModel.NotesSumLabel = Util.NotesPossesion.GetNotesSumColoerText(args!.PaidVirtualMoneyNum, args.FreeVirtualMoneyNum);
        viewModel.PaidNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(args.PaidVirtualMoneyNum);
        viewModel.FreeNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(args.FreeVirtualMoneyNum);
        // Stands in for the list when there are no purchases; the scroll then gets an empty array
        // and the timer has nothing to count.
        viewModel.NoneHistoryLabel = ViewStateUtil.IsVisible(args.PaidNotesHistoryList.Length == 0);
        // Sorted by the parsed date, not by its text. The array is built once, so the timer below
        // updates the very panels that the scroll shows; a lazy query would create new ones each
        // time it is read.
        NotesStatusPanelViewModel[] panels = [.. args.PaidNotesHistoryList.OrderBy(notes => Util.Date.Read(notes.PurchaseDateTime)).Select(notes => new NotesStatusPanelViewModel(notes))];
        (viewModel.NotesStateusScroll.List, viewModel.NotesStateusScroll.ScrollPositon) = (panels, 0);
        var elapsedSeconds = 0;
        _Timer = TimerModel.EverySecond(() =>
        {
            elapsedSeconds++;
            Array.ForEach(panels, panel => panel.Count(elapsedSeconds));
        });
        _ShowPopup(viewModel, args);
    }
}

public sealed class NotesExpireUpClosePopupLinkerModel : PopupLinkerModelBase
{
    public PaidNotesHistory[] PaidNotesHistoryList = [];
    public Action? ShowNotesPossessionContent;
}

public sealed class NotesExpireUpClosePopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public RvbScrollViewModel<NotesStatusPanelViewModel> NotesStateusScroll = new();
    public TapAction? OrderButton;
    /// <summary>
    /// Both pairs start hidden; Show then reveals the one that fits the current order.
    /// </summary>
    public ViewState AscendingLabel_State = ViewState.Invisible, DescendingLabel_State = ViewState.Invisible;
    public ViewState AscendingIcon_State = ViewState.Invisible, DescendingIcon_State = ViewState.Invisible;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Warns at home of paid notes that end soon.</summary>
public sealed class NotesExpireUpClosePopupController : PopupControllerBase<NotesExpireUpClosePopupViewModel, NotesExpireUpClosePopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/NotesEnding.prefab";

    protected override void _Action(NotesExpireUpClosePopupViewModel viewModel, NotesExpireUpClosePopupLinkerModel? args)
    {
        // Both outlive a single Show. Because elapsedSeconds isn't reset when the order changes, a
        // purchase with 1,000 seconds left that is sorted again after 40 seconds goes on at 960
        // and doesn't jump back.
        var (order, elapsedSeconds) = (Order.Ascending, 0);
        // Replaced by each Show. Count reads the variable and not a copy, so the timer follows to
        // the new panels without being restarted.
        NotesStatusPanelViewModel[] panels = [];
        viewModel.OkButton = () => args!.ShowNotesPossessionContent?.Invoke();
        viewModel.OrderButton = () =>
        {
            order = order is Order.Ascending ? Order.Descending : Order.Ascending;
            Show();
        };
        // Fills the list before the timer starts and before the popup is shown.
        Show();
        _Timer = TimerModel.EverySecond(() =>
        {
            elapsedSeconds++;
            Count();
        });
        _ShowPopup(viewModel, args);

        void Show()
        {
            static DateTime Bought(PaidNotesHistory notes) => Util.Date.Read(notes.PurchaseDateTime);
            var isUp = order is Order.Ascending;
            viewModel.AscendingLabel_State = viewModel.AscendingIcon_State = ViewStateUtil.IsVisible(isUp);
            viewModel.DescendingLabel_State = viewModel.DescendingIcon_State = ViewStateUtil.IsVisible(!isUp);
            var sorted = isUp ? args!.PaidNotesHistoryList.OrderBy(Bought) : args!.PaidNotesHistoryList.OrderByDescending(Bought);
            panels = [.. sorted.Select(notes => new NotesStatusPanelViewModel(notes))];
            // New panels start from zero elapsed seconds, so they are brought up to date before
            // the scroll gets them.
            Count();
            (viewModel.NotesStateusScroll.List, viewModel.NotesStateusScroll.ScrollPositon) = (panels, 0);
        }

        void Count() => Array.ForEach(panels, panel => panel.Count(elapsedSeconds));
    }
}

public sealed class NotesExpiredPopupLinkerModel : PopupLinkerModelBase
{
    public PaidNotesHistory[] PaidNotesHistoryList = [];
    public Action? ShowNotesPossessionContent;
}

public sealed class NotesExpiredPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public RvbScrollViewModel<NotesStatusPanelViewModel> NotesStateusScroll = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Tells at home of paid notes that have ended.</summary>
public sealed class NotesExpiredPopupController : PopupControllerBase<NotesExpiredPopupViewModel, NotesExpiredPopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/NotesEnded.prefab";

    protected override void _Action(NotesExpiredPopupViewModel viewModel, NotesExpiredPopupLinkerModel? args)
    {
        viewModel.OkButton = () => args!.ShowNotesPossessionContent?.Invoke();
        // Keeps the order in which the purchases came, unlike the other two popups. The panels'
        // own Count(0) is enough, as ended notes have no time left to follow.
        viewModel.NotesStateusScroll.List = Array.ConvertAll(args!.PaidNotesHistoryList, notes => new NotesStatusPanelViewModel(notes));
        _ShowPopup(viewModel, args);
    }
}
