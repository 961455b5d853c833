/*
 * Lets the player pick a year, a month and a day from three pulldown lists, and enables
 * registration only when they form a real date that is not in the future. The linker brings a
 * proposed date, which the controller splits into three numbers. A tap on a list entry changes one
 * of them, closes the list and runs the check. A valid date is written back to the linker, where
 * the opener can read it.
 */
using Clubroom.Client.Screens.Title.Registration;

namespace Clubroom.Client.Screens.Shop;

public sealed class NotesShopBirthdayCheckPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The date that is proposed, then the one that the player has chosen.</summary>
    public DateTime BirthdayDate;
}

public sealed class NotesShopBirthdayCheckPopupViewModel : PopupViewModelBase
{
    public string YearNumLabel = "", MonthNumLabel = "", DateNumLabel = "";
    public TapAction? YearButton, MonthButton, DateButton;
    public ViewState YearPulldownScroll_ViewState = ViewState.Invisible, MonthPulldownScroll_ViewState = ViewState.Invisible, DatePulldownScroll_ViewState = ViewState.Invisible;
    public RvbScrollViewModel<BirthdayNumPanelViewModel> YearPulldownScroll = new(), MonthPulldownScroll = new(), DatePulldownScroll = new();
    public ViewState RegistButton_ViewState, ChooseNotice_ViewState;
    public ViewState BirthdayLeapYearNoticeContents_ViewState;

    public enum PopupState { Cancel = 0, Regist = 1 }
}

/// <summary>Asks for the whole date of birth before the first purchase: it decides how much the player may spend.</summary>
public sealed class NotesShopBirthdayCheckPopupController : PopupControllerBase<NotesShopBirthdayCheckPopupViewModel, NotesShopBirthdayCheckPopupLinkerModel>
{
    private const int FirstYear = 1900;

    private NotesShopBirthdayCheckPopupViewModel _ViewModel = null!;
    private NotesShopBirthdayCheckPopupLinkerModel _Linker = null!;
    /// <summary>
    /// The list now on show, or null when all three are closed. ShowLists alone writes it, so that
    /// it agrees with the three view states.
    /// </summary>
    private RvbScrollViewModel<BirthdayNumPanelViewModel>? _open;
    private int _year, _month, _day;

    protected override void _Action(NotesShopBirthdayCheckPopupViewModel viewModel, NotesShopBirthdayCheckPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (_year, _month, _day) = (_Linker.BirthdayDate.Year, _Linker.BirthdayDate.Month, _Linker.BirthdayDate.Day);
        var thisYear = Util.Date.FixedTime.Year;
        Fill(viewModel.YearPulldownScroll, FirstYear, thisYear, year => _year = year);
        Fill(viewModel.MonthPulldownScroll, 1, Util.Date.MAX_MONTH_NUM, month => _month = month);
        Fill(viewModel.DatePulldownScroll, 1, Util.Date.MAX_DAY_NUM, day => _day = day);
        // The scroll position is a fraction of the list: with years from 1900 to 2024, the year
        // 2000 gives 100 / 124, about 0.81. The cast to float must come before the division, or
        // integer division would drop the fraction.
        viewModel.YearButton = () => Open(viewModel.YearPulldownScroll, (float)(_year - FirstYear) / (thisYear - FirstYear));
        viewModel.MonthButton = () => Open(viewModel.MonthPulldownScroll, (float)_month / Util.Date.MAX_MONTH_NUM);
        viewModel.DateButton = () => Open(viewModel.DatePulldownScroll, (float)_day / Util.Date.MAX_DAY_NUM);
        ShowLists(null);
        ShowChoice();
        // What was only proposed is no answer.
        (viewModel.RegistButton_ViewState, viewModel.ChooseNotice_ViewState) = (ViewState.Disable, ViewState.Normal);
        _ShowPopup(viewModel, _Linker);
    }

    /// <summary>The back key closes an open list first.</summary>
    protected override void _AndroidBack(NotesShopBirthdayCheckPopupViewModel viewModel)
    {
        if (_open is null)
            base._AndroidBack(viewModel);
        else
            ShowLists(null);
    }

    /// <summary>
    /// Both ends belong to the list, hence the + 1: 1900 to 2024 makes 125 entries. A tap stores
    /// its number before Check runs, because Check reads the three fields.
    /// </summary>
    private void Fill(RvbScrollViewModel<BirthdayNumPanelViewModel> list, int first, int last, Action<int> choose) =>
        list.List = [.. Enumerable.Range(first, last - first + 1).Select(number => new BirthdayNumPanelViewModel
        {
            NumLabel = $"{number}",
            NumButton = () =>
            {
                choose(number);
                ShowLists(null);
                Check();
            },
        })];

    private void Open(RvbScrollViewModel<BirthdayNumPanelViewModel> list, float position)
    {
        list.ScrollPositon = position;
        // A second tap on the button of the open list closes it; a tap on another button switches
        // lists.
        ShowLists(list == _open ? null : list);
    }

    private void ShowLists(RvbScrollViewModel<BirthdayNumPanelViewModel>? open)
    {
        _open = open;
        _ViewModel.YearPulldownScroll_ViewState = ViewStateUtil.IsVisible(open == _ViewModel.YearPulldownScroll);
        _ViewModel.MonthPulldownScroll_ViewState = ViewStateUtil.IsVisible(open == _ViewModel.MonthPulldownScroll);
        _ViewModel.DatePulldownScroll_ViewState = ViewStateUtil.IsVisible(open == _ViewModel.DatePulldownScroll);
    }

    private void Check()
    {
        ShowChoice();
        _ViewModel.ChooseNotice_ViewState = ViewState.Invisible;
        // The day is tested first because the DateTime constructor throws on a date such as 30
        // February: 30 exceeds 28 or 29, so the && stops before it.
        var isDate = _day <= DateTime.DaysInMonth(_year, _month) && new DateTime(_year, _month, _day) <= Util.Date.FixedTime;
        _ViewModel.RegistButton_ViewState = ViewStateUtil.IsEnable(isDate);
        // After an impossible choice the linker keeps its last valid date, but the button is
        // disabled until the choice is valid again.
        if (isDate)
            _Linker.BirthdayDate = new(_year, _month, _day);
    }

    private void ShowChoice()
    {
        (_ViewModel.YearNumLabel, _ViewModel.MonthNumLabel, _ViewModel.DateNumLabel) = ($"{_year}", $"{_month}", $"{_day}");
        _ViewModel.BirthdayLeapYearNoticeContents_ViewState = ViewStateUtil.IsVisible(BirthDaySetPopupController.IsLeapDay(_month, _day));
    }
}
