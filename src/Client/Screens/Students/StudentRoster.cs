/*
 * Runs the roster, a roll of students of whom the middle one has her name, values and colours
 * shown. Show sorts and filters the linker's students, builds a panel for each and starts at the
 * first; Choose then keeps the selected index, the labels and the linker's SelectCharaId in step
 * with the roll. Arrows, dots and taps go through StepTo, which only turns the roll, and the
 * selection follows when the roll reports its column. The linker works both ways: _Action puts
 * ShowInMiddle and Update into it, so that its owner can turn the roster or refresh a student.
 */
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentNotebookTopLinkerModel
{
    /// <summary>Who stands in the middle, as the roster notes here; 0 for the first.</summary>
    public int SelectCharaId;

    public StudentNotebookData[] StudentNotebookData = [];

    /// <summary>Opens the page of one of the students that the roster shows.</summary>
    public Action<StudentNotebookData[], int>? OnTapAction;

    public Action<bool>? HeaderShowAction;
    /// <summary>
    /// Ways back, the latest on top. Whoever changes the screen pushes the action that undoes it,
    /// and whoever leads back pops that action and runs it.
    /// </summary>
    public Stack<Action> HeaderBackActionStack = [];

    /// <summary>Given back by the roster: turns to a student.</summary>
    public Action<int>? OnBackStudentNotebookTopAction;

    /// <summary>Given back by the roster: shows what has changed about a student.</summary>
    public Action<StudentNotebookData>? UpdateStudent;
}

public sealed class StudentNotebookTopViewModel : ViewModelBase
{
    public StudentColoursModel? Colours;
    public RvbDrumrollViewModel<StudentTopCharaStandPanelViewModel> StudentNotebookTopDrumroll = new();
    public ViewState StudentNotebookTopDrumroll_State;
    public AnimModel? SeAnim;
    public ViewState PagerAllow_State;

    /// <summary>Leads back, and lies on the left.</summary>
    public TapAction? PagerAllowNextAllow;

    /// <summary>
    /// Steps on to the next higher index, while PagerAllowNextAllow steps to the next lower one.
    /// </summary>
    public TapAction? PagerAllowPrevAllow;
    public ViewState PagerAllowNextAllow_State, PagerAllowPrevAllow_State;
    public IndicatorCreateViewModel PageIndicatorContent = new();
    public ViewState DotGroup_State;
    public ViewState EmptyLabelContent_State = ViewState.Invisible;

    /// <summary>The whole screen: brings back what was hidden.</summary>
    public TapAction? StudentNotebookTopScreenTouch;

    public ViewState StudentNotebookTopScreenTouch_State = ViewState.Invisible;
    public string CharaNameLabel = "", BondsNumLabel = "", RhythmNumLabel = "", MelodyNumLabel = "", HarmonyNumLabel = "";
    public TapAction? HiddenButton;
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState UIContents_State;
    public ViewState CharaParamContent_State;
}

/// <summary>A student in the row.</summary>
public sealed class StudentTopCharaStandPanelViewModel(StudentNotebookData student) : ViewModelBase
{
    public Asset? CharaStand = Picture(student);
    public ViewState NoticeIcon_State = ViewStateUtil.IsVisible(student.IsNewFlag);
    public TapAction? PanelButton;
    public AnimModel? AnimationSet;

    /// <summary>
    /// Changes the panel in place, so it keeps its button and its position in the roll.
    /// </summary>
    public void Update(StudentNotebookData data) => (CharaStand, NoticeIcon_State) = (Picture(data), ViewStateUtil.IsVisible(data.IsNewFlag));

    private static Asset Picture(StudentNotebookData student) => Rpath.CostumeStandChara(student.MstCharaId, student.MstCostumeId);
}

/// <summary>All students side by side. The one in the middle has stepped forward, and the page wears her colours.</summary>
public sealed class StudentNotebookTopController : Controller<StudentNotebookTopViewModel, StudentNotebookTopLinkerModel>
{
    /// <summary>With fewer students the row has ends.</summary>
    private const int DRUMROLL_NOTLOOP_SUM = 9;

    private const string StepForward = "test_student_in";

    private StudentNotebookTopViewModel _ViewModel = null!;
    private StudentNotebookTopLinkerModel _Linker = null!;
    /// <summary>
    /// Runs parallel to _SortedPanelList: the panel at an index shows the student at the same
    /// index, and _SelectIndex counts in both. Show replaces the two together.
    /// </summary>
    private StudentNotebookData[] _StudentNotebookDatas = [];
    private StudentTopCharaStandPanelViewModel[] _SortedPanelList = [];
    private int _SelectIndex;

    /// <summary>The students as the player has them sorted and filtered.</summary>
    public static StudentNotebookData[] Sort(StudentNotebookData[] students, SortFilterData? wish = null) =>
    [
        .. SortFilterUtil.Exec(wish ?? SortFilterUtil.LoadSortFilterData(ContentKeys.StudentRosterMember), [.. students.Select(student => student.MstCharaId)])
            .Select(id => Array.Find(students, student => student.MstCharaId == id)!),
    ];

    protected override void _Action(StudentNotebookTopViewModel viewModel, StudentNotebookTopLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.OnBackStudentNotebookTopAction = ShowInMiddle;
        _Linker.UpdateStudent = Update;

        viewModel.StudentNotebookTopDrumroll.OnChangeColumn = column =>
        {
            // Choose has already run for a student set by ShowInMiddle, so the index is the same
            // before and after, and the sound is left out. The same holds when a roll without ends
            // reports another column for the same student.
            var before = _SelectIndex;
            Choose(column);
            if (_SelectIndex != before)
                viewModel.SeAnim = new AnimModel().Add("SE");
        };
        viewModel.PageIndicatorContent.OnChangePage = index => StepTo(index);
        viewModel.PagerAllowNextAllow = () => StepTo(_SelectIndex - 1);
        viewModel.PagerAllowPrevAllow = () => StepTo(_SelectIndex + 1);
        // The interface comes back by the action pushed here, whether it is popped by a touch on
        // the screen or by another user of the stack.
        viewModel.HiddenButton = () =>
        {
            ShowInterface(false);
            _Linker.HeaderBackActionStack.Push(() => ShowInterface(true));
        };
        // ShowInterface makes this touch area visible only while the interface is hidden, that is,
        // after HiddenButton has pushed the action to pop.
        viewModel.StudentNotebookTopScreenTouch = () => _Linker.HeaderBackActionStack.Pop()();
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.StudentRosterMember,
            SortAndFilter = wish =>
            {
                // A new wish rebuilds the whole row and puts its first student in the middle.
                Show(wish);
                return null;
            },
        };
        // Must be read before Show, which chooses index 0 and thereby overwrites SelectCharaId in
        // the linker.
        var middle = _Linker.SelectCharaId;
        Show();
        ShowInMiddle(middle);
    }

    /// <summary>
    /// Without a wish, Sort falls back on the saved settings. The filter may leave nobody; then
    /// Choose returns early and the labels and SelectCharaId stay as they were.
    /// </summary>
    private void Show(SortFilterData? wish = null)
    {
        _StudentNotebookDatas = Sort(_Linker.StudentNotebookData, wish);
        _SortedPanelList = [.. _StudentNotebookDatas.Select(student => new StudentTopCharaStandPanelViewModel(student) { PanelButton = () => Tap(student) })];
        _ViewModel.StudentNotebookTopDrumroll.List = _SortedPanelList;
        _ViewModel.StudentNotebookTopDrumroll.InitColumn = 0;
        _ViewModel.PageIndicatorContent.PanelCount = _SortedPanelList.Length;
        // Comes after the panels are set, because what is visible depends on their number.
        ShowInterface(true);
        Choose(0);
    }

    /// <summary>Shows whoever stands in the middle. A row without ends counts on beyond them.</summary>
    private void Choose(int column)
    {
        var count = _SortedPanelList.Length;
        if (count == 0)
            return;
        // The remainder in C# keeps the sign, hence the second step. With 10 students column -1
        // gives -1, then 9, then 9; column 23 gives 3, then 13, then 3.
        _SelectIndex = (column % count + count) % count;
        _Linker.SelectCharaId = _StudentNotebookDatas[_SelectIndex].MstCharaId;
        _ViewModel.PageIndicatorContent.SelectIndex = _SelectIndex;
        // From 9 students on both arrows stay, as the row has no ends. With 8, this one is hidden
        // at index 0 and the other at index 7.
        _ViewModel.PagerAllowNextAllow_State = ViewStateUtil.IsVisible(count >= DRUMROLL_NOTLOOP_SUM || _SelectIndex > 0);
        _ViewModel.PagerAllowPrevAllow_State = ViewStateUtil.IsVisible(count >= DRUMROLL_NOTLOOP_SUM || _SelectIndex < count - 1);
        ShowValues(_StudentNotebookDatas[_SelectIndex]);
    }

    private void ShowValues(StudentNotebookData student)
    {
        _ViewModel.Colours = new(student.MstCharaId);
        _ViewModel.CharaNameLabel = MasterUtil.Get<MstCharacters>(student.MstCharaId).name ?? "";
        _ViewModel.BondsNumLabel = $"{student.BondsLevel}";
        _ViewModel.RhythmNumLabel = $"{student.PotentialRhythmParam}";
        _ViewModel.MelodyNumLabel = $"{student.PotentialMelodyParam}";
        _ViewModel.HarmonyNumLabel = $"{student.PotentialHarmonyParam}";
    }

    /// <summary>
    /// The student in the middle opens her page; a tap on another one only turns the roll to her.
    /// The sorted array is handed on with the index, since the index counts in that order.
    /// </summary>
    private void Tap(StudentNotebookData student)
    {
        var index = Array.IndexOf(_StudentNotebookDatas, student);
        if (index == _SelectIndex)
            _Linker.OnTapAction?.Invoke(_StudentNotebookDatas, index);
        else
            StepTo(index);
    }

    /// <summary>
    /// An id that isn't in the row, such as 0 or that of a student filtered out, leaves the middle
    /// as it is.
    /// </summary>
    private void ShowInMiddle(int id)
    {
        var index = Array.FindIndex(_StudentNotebookDatas, student => student.MstCharaId == id);
        if (index < 0)
            return;
        // Who is chosen before the row stands there comes without the sound of turning.
        Choose(index);
        _ViewModel.StudentNotebookTopDrumroll.InitColumn = index;
    }

    /// <summary>
    /// Doesn't touch _SelectIndex; Choose does that once the roll reports its column.
    /// </summary>
    private void StepTo(int index)
    {
        var count = _SortedPanelList.Length;
        if (count == 0)
            return;
        // One step beyond either end wraps round: with 12 students, -1 becomes 11 and 12 becomes
        // 0.
        index = (index + count) % count;
        _ViewModel.StudentNotebookTopDrumroll.Column = index;
        _SortedPanelList[index].AnimationSet = new AnimModel().Add(StepForward);
    }

    /// <summary>
    /// Looks her up by id, so the data may be another object than the one in the row. The row isn't
    /// sorted or filtered again, and a student who isn't in it is passed over.
    /// </summary>
    private void Update(StudentNotebookData student)
    {
        var index = Array.FindIndex(_StudentNotebookDatas, known => known.MstCharaId == student.MstCharaId);
        if (index < 0)
            return;
        _SortedPanelList[index].Update(student);
        if (index == _SelectIndex)
            ShowValues(student);
    }

    /// <summary>
    /// The roll stays visible when the interface is hidden, so that the students can be seen alone.
    /// Arrows and dots need at least two students, and an empty row shows its notice in place of
    /// the values.
    /// </summary>
    private void ShowInterface(bool isShown)
    {
        var count = _SortedPanelList.Length;
        _Linker.HeaderShowAction?.Invoke(isShown);
        _ViewModel.StudentNotebookTopScreenTouch_State = ViewStateUtil.IsVisible(!isShown);
        _ViewModel.UIContents_State = ViewStateUtil.IsVisible(isShown);
        _ViewModel.StudentNotebookTopDrumroll_State = ViewStateUtil.IsVisible(count > 0);
        _ViewModel.DotGroup_State = _ViewModel.PagerAllow_State = ViewStateUtil.IsVisible(isShown && count > 1);
        _ViewModel.CharaParamContent_State = ViewStateUtil.IsVisible(isShown && count > 0);
        _ViewModel.EmptyLabelContent_State = ViewStateUtil.IsVisible(isShown && count == 0);
    }
}
