/*
 * Shows the presents by tab and order, and lets the player receive one or a whole tab. The
 * requests are made by the linker's owner; each answer brings the full list of presents, which
 * replaces the old one and restarts the countdown. ShowTab is where all changes meet: it filters
 * and sorts the entries, builds their panels and sets the labels. The time left is the server's
 * number minus the seconds counted since that list arrived, so the lists, the tab, the order and
 * the counter belong together.
 */
using static Define.Present;
using static Define.SortFilter;
using TimeType = Util.TimeType;

namespace Clubroom.Client.Screens.Home;

public sealed class PresentBoxPopupLinkerModel : PopupLinkerModelBase
{
    public PresentData[] Presents = [];
    public Action<Item[], ChallengeCountInfo?>? OpenPresentReceivePopup;

    /// <summary>Tells that nothing could be received.</summary>
    public Action? OpenPresentOverflowPopup;

    public Action? OpenPresentHistoryPopup;
    /// <summary>
    /// Takes the present's id and what to do with the answer. The popup changes nothing until that
    /// callback is run.
    /// </summary>
    public Action<int, Action<PresentspresentIdReceiveContents>>? ApiPresentReceive;
    public Action<TabType, Action<PresentsReceiveContents>>? ApiPresentBulkReceive;
}

/// <summary>A list of presents with a button that turns its order around.</summary>
public abstract class PresentListPopupViewModel : PopupViewModelBase
{
    public TapAction? OrderButton;
    public ViewState AscendingLabel_State, AscendingIcon_State, DescendingLabel_State, DescendingIcon_State;

    /// <summary>
    /// Shows the label and the icon of one direction and hides the other pair.
    /// </summary>
    public Order SortOrder
    {
        set
        {
            AscendingLabel_State = AscendingIcon_State = ViewStateUtil.IsVisible(value == Order.Ascending);
            DescendingLabel_State = DescendingIcon_State = ViewStateUtil.IsVisible(value == Order.Descending);
        }
    }
}

public sealed class PresentBoxPopupViewModel : PresentListPopupViewModel
{
    public RvbToggleViewModel Toggle01 = new();
    public RvbToggleViewModel Toggle02 = new();
    public RvbToggleViewModel Toggle03 = new();
    public string AscendingLabel = "";
    public string DescendingLabel = "";
    public RvbScrollViewModel<PresentPanelViewModel> PresentScroll = new();
    public ViewState NotExitPresentLabel_State;
    public TapAction? BulkReceiveButton;
    public ViewState BulkReceiveButton_State;
    public TapAction? PresentHistoryButton;
}

/// <summary>What waits in the present box, in three tabs. Presents that run out count down while it is open.</summary>
public sealed class PresentBoxPopupController : PopupControllerBase<PresentBoxPopupViewModel, PresentBoxPopupLinkerModel>
{
    private PresentBoxPopupViewModel _ViewModel = null!;
    private PresentBoxPopupLinkerModel _Linker = null!;
    /// <summary>
    /// The whole box as the server last told it; _ActivePresents is the part in the current tab, in
    /// the order shown.
    /// </summary>
    private PopupPresentData[] _Presents = [];
    private PopupPresentData[] _ActivePresents = [];
    private TabType _Tab;
    private Order _SortOrder;
    private TimerModel? _counter;
    /// <summary>
    /// Seconds since the last answer, shared by all tabs.
    /// </summary>
    private int _countedSeconds;

    protected override void _Action(PresentBoxPopupViewModel viewModel, PresentBoxPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (_Tab, _SortOrder) = (TabType.All, Order.Descending);
        // Each toggle starts on or off by comparing its tab with _Tab, so the tab has to be set
        // before.
        SetTab(viewModel.Toggle01, TabType.All);
        SetTab(viewModel.Toggle02, TabType.TimeBound);
        SetTab(viewModel.Toggle03, TabType.NoTimeLimit);
        viewModel.OrderButton = ChangeOrder;
        viewModel.PresentHistoryButton = () => _Linker.OpenPresentHistoryPopup?.Invoke();
        viewModel.BulkReceiveButton = ReceiveTab;
        _SetPresents(_Linker.Presents);
        viewModel.PresentScroll.ScrollPositon = 0;
        // Whoever leaves for another screen closes the popup this way.
        OnActionEnd = () => _ClosePopup(viewModel);
        _ShowPopup(viewModel, _Linker);
    }

    private void SetTab(RvbToggleViewModel toggle, TabType tab)
    {
        toggle.Init = tab == _Tab;
        // A toggle that is switched off is ignored; otherwise it could put its own tab back in
        // place of the new one.
        toggle.OnValueChange = isOn =>
        {
            if (!isOn)
                return;
            _Tab = tab;
            ShowTab();
            // Only a new tab goes back to the top. Turning the order around or receiving a present
            // leaves the position alone.
            _ViewModel.PresentScroll.ScrollPositon = 0;
        };
    }

    private void ChangeOrder()
    {
        _SortOrder = _SortOrder == Order.Descending ? Order.Ascending : Order.Descending;
        ShowTab();
    }

    /// <summary>
    /// The new list is taken over before the result is shown, so the box is up to date behind the
    /// next popup. A missing item, or one of type None, becomes an empty array and leads to the
    /// overflow popup.
    /// </summary>
    private void Receive(int presentId) => _Linker.ApiPresentReceive?.Invoke(presentId, answer =>
    {
        _SetPresents(answer.Presents);
        ShowReceived(answer.ReceivePresent is { ItemType: not (int)ItemType.None } item ? [item] : [], answer.ChallengeCountInfo);
    });

    /// <summary>
    /// Sends the tab, not the ids of the entries on view.
    /// </summary>
    private void ReceiveTab() => _Linker.ApiPresentBulkReceive?.Invoke(_Tab, answer =>
    {
        _SetPresents(answer.Presents);
        ShowReceived(answer.ReceivePresents, answer.ChallengeCountInfo);
    });

    private void ShowReceived(Item[] items, ChallengeCountInfo? count)
    {
        if (items.Length > 0)
            _Linker.OpenPresentReceivePopup?.Invoke(items, count);
        else
            _Linker.OpenPresentOverflowPopup?.Invoke();
    }

    /// <summary>Takes over what the server says now; the seconds left count from here.</summary>
    private void _SetPresents(PresentData[] presents)
    {
        _Presents = Array.ConvertAll(presents, present => new PopupPresentData(present));
        _countedSeconds = 0;
        // The old timer must stop, or two of them would raise the count and the seconds would run
        // out twice as fast.
        _counter?.IsActive = false;
        _Timer = _counter = TimerModel.EverySecond(Count);
        ShowTab();
    }

    private void Count()
    {
        _countedSeconds++;
        ShowSecondsLeft();
    }

    private void ShowTab()
    {
        // For TimeBound the flag must be true, for NoTimeLimit false; All skips the test.
        _ActivePresents = [.. Sort(_Presents.Where(entry => _Tab == TabType.All || entry.PresentData.LimitFlag == (_Tab == TabType.TimeBound)))];
        // The panels are made anew each time and start from the server's seconds, so
        // ShowSecondsLeft has to follow. Without it, a change of tab would set the time back.
        foreach (var entry in _ActivePresents)
            entry.ScrollViewModel = new(entry.PresentData, Util.Item.GetMstItem(entry.PresentData.Item!), () => Receive(entry.PresentData.Id));
        ShowSecondsLeft();

        _ViewModel.SortOrder = _SortOrder;
        var by = _Tab == TabType.TimeBound ? "期限" : "到着";
        _ViewModel.AscendingLabel = LocalizeUtil.GetUILocalizeText($"[@#プレゼント_プレゼントBOX_{by}：昇順]");
        _ViewModel.DescendingLabel = LocalizeUtil.GetUILocalizeText($"[@#プレゼント_プレゼントBOX_{by}：降順]");
        _ViewModel.PresentScroll.List = Array.ConvertAll(_ActivePresents, entry => entry.ScrollViewModel!);
        _ViewModel.NotExitPresentLabel_State = ViewStateUtil.IsVisible(_ActivePresents.Length == 0);
        _ViewModel.BulkReceiveButton_State = ViewStateUtil.IsEnable(_ActivePresents.Length > 0);
    }

    /// <summary>
    /// The time-bound tab goes by the seconds left, the others by GetTime, and the id settles ties
    /// so that the order is fixed. The server's seconds will do here, because the countdown takes
    /// the same from each entry.
    /// </summary>
    private IEnumerable<PopupPresentData> Sort(IEnumerable<PopupPresentData> entries) => (_Tab, _SortOrder) switch
    {
        (TabType.TimeBound, Order.Descending) => entries.OrderByDescending(e => e.PresentData.LimitSeconds).ThenByDescending(e => e.PresentData.Id),
        (TabType.TimeBound, _) => entries.OrderBy(e => e.PresentData.LimitSeconds).ThenBy(e => e.PresentData.Id),
        (_, Order.Descending) => entries.OrderBy(e => e.GetTime).ThenByDescending(e => e.PresentData.Id),
        _ => entries.OrderByDescending(e => e.GetTime).ThenBy(e => e.PresentData.Id),
    };

    private void ShowSecondsLeft()
    {
        // Entries without a limit are skipped, as setting LimitSeconds would give them a time
        // label. With 90000 from the server and 10 counted, the panel gets 89990; below 0 it stays
        // at 0.
        foreach (var entry in _ActivePresents.Where(entry => entry.PresentData.LimitFlag))
            entry.ScrollViewModel!.LimitSeconds = Math.Max(0, entry.PresentData.LimitSeconds - _countedSeconds);
    }

    private sealed class PopupPresentData(PresentData present)
    {
        public PresentData PresentData => present;

        /// <summary>
        /// Read once for each entry, since each new sorting needs it.
        /// </summary>
        public DateTime GetTime { get; } = Util.Date.Read(present.GetTimeText);

        /// <summary>
        /// Null until the entry first appears in a tab. ShowTab sets it for all of _ActivePresents
        /// before the seconds are written.
        /// </summary>
        public PresentPanelViewModel? ScrollViewModel { get; set; }
    }
}

/// <summary>A present in the box.</summary>
public sealed class PresentPanelViewModel : ViewModelBase
{
    private const int SecondsOfDay = 86400;

    public ThumbnailViewModelBase ItemThum = new();
    public string ItemName = "";
    public string ItemDescription = "";
    public TapAction? ReceiveButton;
    public ViewState DefaultBalloon_State;

    /// <summary>Marks what is gone within two days.</summary>
    public ViewState RedBalloon_State = ViewState.Invisible;

    public ViewState NonLimitLabel_State;
    public ViewState LimitLabelGroup_State = ViewState.Invisible;
    public string LimitNum = "";
    public ViewState Day = ViewState.Invisible;
    public ViewState Hours = ViewState.Invisible;
    public ViewState Minits = ViewState.Invisible;
    public string AcquisitionDateTime = "";

    public PresentPanelViewModel() { }

    /// <summary>
    /// The present must have an item. Without onTap the panel has no receive action.
    /// </summary>
    public PresentPanelViewModel(PresentData present, IMstItem item, Action? onTap)
    {
        ItemThum.SetItem(present.Item!, showCount: true);
        (ItemName, ItemDescription) = (item.name ?? "", Util.String.ToCodeNewLine(present.Description));
        if (onTap is not null)
            ReceiveButton = onTap.Invoke;
        // Presents without an end never reach the setter, so the labels and balloons keep their
        // first states.
        if (present.LimitFlag)
            LimitSeconds = present.LimitSeconds;
        AcquisitionDateTime = Util.String.GetDateTimeTextSeparateShash(present.GetTimeText);
    }

    /// <summary>The time left, in its largest whole unit.</summary>
    public int LimitSeconds
    {
        // Switches the panel from no limit to a limit as well, and doesn't switch it back.
        set
        {
            var left = RemainingTime.Of(value);
            LimitNum = left.Text;
            (Day, Hours, Minits) = (left.Shows(TimeType.Day), left.Shows(TimeType.Hours), left.Shows(TimeType.Minutes));
            (NonLimitLabel_State, LimitLabelGroup_State) = (ViewState.Invisible, ViewState.Normal);
            // Exactly one balloon shows: 172800 seconds, two full days, still give the default
            // one, 172799 the red one.
            DefaultBalloon_State = ViewStateUtil.IsVisible(value >= 2 * SecondsOfDay);
            RedBalloon_State = ViewStateUtil.IsVisible(value < 2 * SecondsOfDay);
        }
    }
}
