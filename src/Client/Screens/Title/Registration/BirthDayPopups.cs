/*
 * Asks for, confirms and shows birthdays, and holds the belt of a student's campaign.
 * BirthDaySetPopupController lets a month and a day be picked and hands them to its linker;
 * BirthdayCheckPopupController sends such a pair to the server. The confirm and complete popups
 * only show a whole date, both through the same Write. IsLeapDay is shared, so that the popups
 * that warn of a leap day agree on which day that is. The belt stands apart from all of these.
 */
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Title.Registration;

/// <summary>
/// Carries the answer as well as the question: Answer writes the chosen month and day back into
/// BirthMonth and BirthDay, where the opener can read them.
/// </summary>
public sealed class BirthDaySetPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Has a chosen day confirmed; given month, day and what closes the choice.</summary>
    public Action<int, int, Action>? CheckBirthDayPopupAction;

    /// <summary>Begins with this day, unless they are 0.</summary>
    public int BirthMonth, BirthDay;
    /// <summary>
    /// Changes three things: an unset day begins as 1 instead of open, the tutorial's caution is
    /// shown, and OK closes the popup without a confirmation.
    /// </summary>
    public bool IsTutorial;
}

/// <summary>One number of a list.</summary>
public sealed class NumContPanelViewModel : ViewModelBase
{
    public string NumLabel = "";
    public TapAction? NumButton;
}

public sealed class BirthDaySetPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public string MonthNumLabel = "-", DayNumLabel = "-";
    public TapAction? MonthButton, DayButton;

    /// <summary>What lies around an open list.</summary>
    public TapAction? ListCloseButton;
    public ViewState ListCloseButton_State = ViewState.Invisible;
    public ViewState MonthNgBg_State = ViewState.Invisible, DayNgBg_State = ViewState.Invisible;
    public RvbScrollViewModel<NumContPanelViewModel> MonthSetScroll = new(), DaySetScroll = new();
    public ViewState MonthSetScroll_State = ViewState.Invisible, DaySetScroll_State = ViewState.Invisible;
    public ViewState CautionContent_State, TutorialCautionContent_State;
    public ViewState RealityDayCautionContent_State = ViewState.Invisible;
    public ViewState LeapYearCautionContent_State = ViewState.Invisible, TutorialLeapYearCautionContent_State = ViewState.Invisible;

    /// <summary>
    /// OK comes from Answer, after the linker has been filled. Back comes from the back key and
    /// leaves the linker's day as it was given.
    /// </summary>
    public enum PopupState { Cancel = 0, OK = 1, Back = 2 }
}

/// <summary>Asks for the player's birthday, without a year: the students remember it.</summary>
public sealed class BirthDaySetPopupController : PopupControllerBase<BirthDaySetPopupViewModel, BirthDaySetPopupLinkerModel>
{
    private BirthDaySetPopupViewModel _ViewModel = null!;
    /// <summary>
    /// Null means not chosen yet; it is shown as a dash and keeps OK disabled.
    /// </summary>
    private int? _month, _day;

    /// <summary>Whether the day exists, at least in leap years.</summary>
    public static bool IsDate(int month, int day) => day <= DateTime.DaysInMonth(Util.Date.DEFAULT_LEAP_YEAR, month);

    /// <summary>
    /// Month and day both have to match. Check passes 0 for what is still open, which is no month
    /// or day and so matches nothing.
    /// </summary>
    public static bool IsLeapDay(int month, int day) => (month, day) == (Util.Date.LEAP_YEAR_MONTH, Util.Date.LEAP_YEAR_DAY);

    protected override void _Action(BirthDaySetPopupViewModel viewModel, BirthDaySetPopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        (_month, _day) = (Start(args!.BirthMonth, args.IsTutorial), Start(args.BirthDay, args.IsTutorial));
        (viewModel.CautionContent_State, viewModel.TutorialCautionContent_State) = (ViewStateUtil.IsVisible(!args.IsTutorial), ViewStateUtil.IsVisible(args.IsTutorial));
        // Works as a switch: whether the list is open is read first, then turned round. The list
        // of days is closed either way, so the two are not open together.
        viewModel.MonthButton = () =>
        {
            var isOpen = viewModel.MonthSetScroll_State == ViewState.Normal;
            Show(viewModel.MonthSetScroll, Util.Date.MAX_MONTH_NUM, month => _month = month);
            ShowLists(isMonthOpen: !isOpen, isDayOpen: false);
        };
        viewModel.DayButton = () =>
        {
            var isOpen = viewModel.DaySetScroll_State == ViewState.Normal;
            // Offers the same days whatever the month; a pair that does not exist is caught by
            // Check.
            Show(viewModel.DaySetScroll, Util.Date.MAX_DAY_NUM, day => _day = day);
            ShowLists(isMonthOpen: false, isDayOpen: !isOpen);
        };
        viewModel.ListCloseButton = CloseLists;
        viewModel.OkButton = () => Answer(args);
        // Puts lists, labels and the OK button in step with the starting values before the popup
        // is shown.
        CloseLists();
        Check();
        _ShowPopup(viewModel, args);
    }

    /// <summary>A birthday that is kept secret is an answer of its own.</summary>
    protected override void _AndroidBack(BirthDaySetPopupViewModel viewModel) => _ClosePopup(viewModel, BirthDaySetPopupViewModel.PopupState.Back);

    /// <summary>
    /// A given 7 stays 7; 0 becomes 1 in the tutorial and null, an open choice, elsewhere.
    /// </summary>
    private static int? Start(int given, bool isTutorial) => given > 0 ? given : isTutorial ? 1 : null;

    private void Show(RvbScrollViewModel<NumContPanelViewModel> list, int count, Action<int> choose)
    {
        list.List = [.. Enumerable.Range(1, count).Select(number => new NumContPanelViewModel
        {
            NumLabel = $"{number}",
            NumButton = () =>
            {
                // The number is stored first, because Check reads the fields to refresh the labels
                // and OK.
                choose(number);
                Check();
                CloseLists();
            },
        })];
    }

    private void CloseLists() => ShowLists(isMonthOpen: false, isDayOpen: false);

    /// <summary>An open list closes with a tap beside it, or with the back key.</summary>
    private void ShowLists(bool isMonthOpen, bool isDayOpen)
    {
        (_ViewModel.MonthSetScroll_State, _ViewModel.DaySetScroll_State) = (ViewStateUtil.IsVisible(isMonthOpen), ViewStateUtil.IsVisible(isDayOpen));
        _ViewModel.ListCloseButton_State = ViewStateUtil.IsVisible(isMonthOpen || isDayOpen);
        // Takes away the entry of an earlier call before a new one is added. Going from the open
        // months straight to the days would otherwise leave two entries under one name.
        if (_OSEvent.AndroidBackKey.Has(nameof(ShowLists)))
            _OSEvent.AndroidBackKey.Pop(nameof(ShowLists));
        if (isMonthOpen || isDayOpen)
            _OSEvent.AndroidBackKey.Push(CloseLists, nameof(ShowLists));
    }

    private void Check()
    {
        (_ViewModel.MonthNumLabel, _ViewModel.DayNumLabel) = (_month?.ToString() ?? "-", _day?.ToString() ?? "-");
        // Wrong only when both are chosen and the month is too short: 31 April fails, since April
        // has 30 days. 29 February passes, because IsDate counts by a leap year.
        var isWrong = _month is { } month && _day is { } day && !IsDate(month, day);
        var isLeapDay = IsLeapDay(_month ?? 0, _day ?? 0);
        // This is what Answer relies on when it reads both values without a check.
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(_month is not null && _day is not null && !isWrong);
        _ViewModel.RealityDayCautionContent_State = _ViewModel.MonthNgBg_State = _ViewModel.DayNgBg_State = ViewStateUtil.IsVisible(isWrong);
        // A notice, not a refusal: a leap day leaves OK enabled.
        _ViewModel.LeapYearCautionContent_State = _ViewModel.TutorialLeapYearCautionContent_State = ViewStateUtil.IsVisible(isLeapDay);
    }

    /// <summary>
    /// Fills the linker first, then closes at once in the tutorial. Elsewhere the popup stays open
    /// and Close is handed to the confirmation, so that the player can still go back and choose
    /// another day.
    /// </summary>
    private void Answer(BirthDaySetPopupLinkerModel linker)
    {
        (linker.BirthMonth, linker.BirthDay) = (_month!.Value, _day!.Value);
        void Close() => _ClosePopup(_ViewModel, BirthDaySetPopupViewModel.PopupState.OK);
        if (linker.IsTutorial)
            Close();
        else
            linker.CheckBirthDayPopupAction?.Invoke(linker.BirthMonth, linker.BirthDay, Close);
    }
}

public sealed class BirthdayCheckPopupLinkerModel : PopupLinkerModelBase
{
    public int Month, Day;
    public Action<string>? UpdateBirthDayInfoAction;
    public Action? CloseSetPuActuon;
}

public sealed class BirthdayCheckPopupViewModel : PopupViewModelBase
{
    public string MonthNumLabel = "", DaysNumLabel = "";
    public TapAction? OkButton;
    public ViewState LeapYearContent_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Saves a birthday that was chosen on the profile; it can be set once.</summary>
public sealed class BirthdayCheckPopupController : PopupControllerBase<BirthdayCheckPopupViewModel, BirthdayCheckPopupLinkerModel>
{
    protected override void _Action(BirthdayCheckPopupViewModel viewModel, BirthdayCheckPopupLinkerModel? args)
    {
        (viewModel.MonthNumLabel, viewModel.DaysNumLabel) = ($"{args!.Month}", $"{args.Day}");
        viewModel.LeapYearContent_State = ViewStateUtil.IsVisible(BirthDaySetPopupController.IsLeapDay(args.Month, args.Day));
        // Everything in the callback waits for the server's answer; leaving the popup without OK
        // saves nothing and tells nobody.
        viewModel.OkButton = () => _Api(new ProfileSetBirthdayPost().Body(new() { BirthMonth = args.Month, BirthDay = args.Day }), (_, _) =>
        {
            // Closes the choice of the day underneath, then passes on the new text, such as 4月5日
            // for 4 and 5, and closes this popup last.
            args.CloseSetPuActuon?.Invoke();
            args.UpdateBirthDayInfoAction?.Invoke($"{args.Month}月{args.Day}日");
            MypageController._ForceCheckLoginBonus = true;
            _ClosePopup(viewModel);
        });
        _ShowPopup(viewModel, args);
    }
}

/// <summary>The whole date that the notes shop asks for.</summary>
public sealed class BirthdayConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public DateTime BirthdayDate;
}

public sealed class BirthdayConfirmPopupViewModel : PopupViewModelBase
{
    public string BirthdayConfirmLabel = "";
    public ViewState LeapYearNoticeContents_ViewState;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class BirthdayConfirmPopupController : PopupControllerBase<BirthdayConfirmPopupViewModel, BirthdayConfirmPopupLinkerModel>
{
    /// <summary>
    /// Gives year, month and day as separate numbers without leading zeros: 5 April 2004 goes in as
    /// 2004, 4 and 5. The confirm and complete popups share it, so both show a date alike.
    /// </summary>
    internal static string Write(DateTime date) =>
        LocalizeUtil.GetUILocalizeText("[@#ノーツショップ_登録確認PU_生年月日]", $"{date.Year}", $"{date.Month}", $"{date.Day}");

    /// <summary>
    /// Only shows the date and, for a leap day, the notice; nothing is saved here.
    /// </summary>
    protected override void _Action(BirthdayConfirmPopupViewModel viewModel, BirthdayConfirmPopupLinkerModel? args)
    {
        viewModel.BirthdayConfirmLabel = Write(args!.BirthdayDate);
        viewModel.LeapYearNoticeContents_ViewState =
            ViewStateUtil.IsVisible(BirthDaySetPopupController.IsLeapDay(args.BirthdayDate.Month, args.BirthdayDate.Day));
        _ShowPopup(viewModel, args);
    }
}

public sealed class BirthdayCompletePopupLinkerModel : PopupLinkerModelBase
{
    public DateTime BirthdayDate;
}

public sealed class BirthdayCompletePopupViewModel : PopupViewModelBase
{
    public string BirthdayConfirmLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>
/// Repeats the date in the same words as the confirmation, without the notice about leap years.
/// </summary>
public sealed class BirthdayCompletePopupController : PopupControllerBase<BirthdayCompletePopupViewModel, BirthdayCompletePopupLinkerModel>
{
    protected override void _Action(BirthdayCompletePopupViewModel viewModel, BirthdayCompletePopupLinkerModel? args)
    {
        viewModel.BirthdayConfirmLabel = BirthdayConfirmPopupController.Write(args!.BirthdayDate);
        _ShowPopup(viewModel, args);
    }
}

/// <summary>One number of the lists in the shop's question of age.</summary>
public sealed class BirthdayNumPanelViewModel : ViewModelBase
{
    public string NumLabel = "";
    public TapAction? NumButton;
}

public sealed class BirthDayBeltLinkerModel
{
    /// <summary>Told once the belt is there; given what plays it.</summary>
    public Action<Action>? OnLoaded;

    public string Label = "";
}

public sealed class BirthDayBeltViewModel : ViewModelBase
{
    public AnimModel? AnimModel;
    public string RightDateText = "", LeftDateText = "";
}

/// <summary>The belt with the days of a student's birthday campaign.</summary>
public sealed class BirthDayBeltController : Controller<BirthDayBeltViewModel, BirthDayBeltLinkerModel>
{
    protected override void _Action(BirthDayBeltViewModel viewModel, BirthDayBeltLinkerModel? args)
    {
        // Both ends of the belt carry the same text, set before OnLoaded tells that the belt is
        // there.
        viewModel.RightDateText = viewModel.LeftDateText = args!.Label;
        // Nothing moves yet: the animation is set only when the receiver calls the action it is
        // given. A receiver that only counts loads, as the introduction does, can ignore it.
        args.OnLoaded?.Invoke(() => viewModel.AnimModel = new AnimModel().Add("birthday_character_show_limit"));
    }
}
