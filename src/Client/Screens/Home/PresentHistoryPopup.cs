/*
 * Shows the presents already taken out of the box as a list whose order the player can turn round.
 * The controller wraps each history entry with its place in the server's list and its parsed time;
 * Show then sorts these wrappers and makes one panel from each. The order button flips a local
 * variable and calls Show again, so the server is not asked a second time.
 */
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Home;

public sealed class PresentHistoryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>In the server's order: the latest first.</summary>
    public PresentHistoryData[] HistoryDatas = [];
}

public sealed class PresentHistoryPopupViewModel : PresentListPopupViewModel
{
    public RvbScrollViewModel<PresentHistoryPanelViewModel> HistoryScroll = new();
    public ViewState NotExitHistoryLabel_State;
}

/// <summary>The presents that the player has taken out of the box.</summary>
public sealed class PresentHistoryPopupController : PopupControllerBase<PresentHistoryPopupViewModel, PresentHistoryPopupLinkerModel>
{
    private PopupHistoryData[] _Histories = [];

    protected override void _Action(PresentHistoryPopupViewModel viewModel, PresentHistoryPopupLinkerModel? args)
    {
        // The index becomes the Id, so entries with equal times can still be ordered by their
        // place in the server's list. Without args the list is simply empty.
        _Histories = [.. (args?.HistoryDatas ?? []).Select((history, i) => new PopupHistoryData(i, history))];
        // Captured by the button's closure below, so each opening of the popup starts from this
        // order again.
        var order = Order.Descending;
        Show(viewModel, order);
        viewModel.OrderButton = () =>
        {
            order = order == Order.Descending ? Order.Ascending : Order.Descending;
            Show(viewModel, order);
        };
        viewModel.NotExitHistoryLabel_State = ViewStateUtil.IsVisible(_Histories.Length == 0);
        _ShowPopup(viewModel, args);
    }

    private void Show(PresentHistoryPopupViewModel viewModel, Order order)
    {
        viewModel.SortOrder = order;
        // Both keys are turned round together, so one order is the exact reverse of the other,
        // even among entries received at the same moment.
        var sorted = order == Order.Descending
            ? _Histories.OrderBy(h => h.ReceiveTime).ThenByDescending(h => h.Id)
            : _Histories.OrderByDescending(h => h.ReceiveTime).ThenBy(h => h.Id);
        viewModel.HistoryScroll.List = [.. sorted.Select(h => new PresentHistoryPanelViewModel(h.HistoryData))];
        viewModel.HistoryScroll.ScrollPositon = 0;
    }

    private sealed record PopupHistoryData(int Id, PresentHistoryData HistoryData)
    {
        /// <summary>
        /// Read once when the record is made, so that another sort need not parse the text again.
        /// </summary>
        public DateTime ReceiveTime { get; } = Util.Date.Read(HistoryData.ReceiveTimeText);
    }
}

/// <summary>A present that was received.</summary>
public sealed class PresentHistoryPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public string ItemName = "";
    public string ItemDescription = "";
    public string ReceiveAcquisitionDateTime = "";
    public string GetAcquisitionDateTime = "";
    public ViewState GetAcquisitionDateGroup_State;

    public PresentHistoryPanelViewModel() { }

    public PresentHistoryPanelViewModel(PresentHistoryData history)
    {
        ItemThum.SetItem(history.Item!, showCount: true);
        ItemName = Util.Item.GetMstItem(history.Item!).name ?? "";
        ItemDescription = Util.String.ToCodeNewLine(history.Description);
        ReceiveAcquisitionDateTime = Util.String.GetDateTimeTextSeparateShash(history.ReceiveTimeText);
        GetAcquisitionDateTime = Util.String.GetDateTimeTextSeparateShash(history.GetTimeText);
        // An empty time text hides the whole group, not just its label.
        GetAcquisitionDateGroup_State = ViewStateUtil.IsVisible(history.GetTimeText != "");
    }
}
