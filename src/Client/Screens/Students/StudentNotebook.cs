/*
 * Runs the roster and a student's page as two contents of one screen. Before the action, the
 * roster data is fetched, and the student's own data too if one was asked for; _OnAction then
 * shows either the roster or her page. Opening a page goes through Fetch, Show and TurnToStudent,
 * and TurnToRoster leads back. The stack _back, shared with both contents, decides what the back
 * button does, while _page tells whether a page is open and is read again when animations end.
 */
using Clubroom.Client.Story;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentNotebookViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public ViewState Header_State;
    public StudentNotebookTopController StudentNotebookTopContent = new();
    public ViewState StudentNotebookTopContent_State = ViewState.Invisible;
    public StudentTopController StudentTopContent = new();
    public ViewState StudentTopContent_State = ViewState.Invisible;
    public AnimModel? StudentNotebookTopAnim;

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>The student notebook: the roster of all students, and behind it each one's own page.</summary>
public sealed class StudentNotebookController : MainContentControllerBase<StudentNotebookViewModel, StudentNotebookLinkerModel>
{
    private const int BGM_ID = 2, BackgroundId = 10007;
    private const string STUDENT_NOTEBOOK_TOP_FADE_IN_OUT = "studentnotebook_top_fade_in_out";
    private const string STUDENT_TOP_FADE_IN = "studenttop_fade_in";

    /// <summary>Ends what lies on top; the last one leaves the notebook.</summary>
    private readonly Stack<Action> _back = [];

    private StudentNotebookViewModel _ViewModel = null!;
    private StudentNotebookLinkerModel _Linker = null!;
    /// <summary>
    /// Kept after it is handed over, because the roster is told through it which student has
    /// changed or been left, and SelectCharaId is read back from it in OpenAnew.
    /// </summary>
    private StudentNotebookTopLinkerModel _roster = null!;

    /// <summary>The student's page that is open; none while the roster is.</summary>
    private StudentTopLinkerModel? _page;

    /// <summary>
    /// Each step must call done at its end, on every path. An MstCharacterId of 0 stands for no
    /// student, so only the pictures are loaded; otherwise her data is fetched first, because
    /// _OnAction chooses between roster and page by linker.Student.
    /// </summary>
    protected override void _OnBeforeActionApi(StudentNotebookLinkerModel linker, Action onComplete) => SrvnTask.Start(
    [
        done => _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(BackgroundId), OnComplete = done }),
        done => _Api(new StudentNotebookGet(), (answer, _) =>
        {
            HeaderInfo.SetData(answer.Header);
            linker.Students = answer.StudentNotebooks;
            var pictures = linker.Students.Select(student => Rpath.CostumeStandChara(student.MstCharaId, student.MstCostumeId)).ToArray();
            if (linker.MstCharacterId == 0)
                linker.Preload(pictures, done);
            else
                Fetch(linker.MstCharacterId, student =>
                {
                    linker.Student = student;
                    linker.Preload(pictures, done);
                });
        }),
    ], onComplete);

    protected override void _OnAction(StudentNotebookViewModel viewModel, StudentNotebookLinkerModel linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        _SetBgm?.Invoke(BGM_ID);
        // A page left from an earlier run is released first, and its way back then goes with the
        // rest of the stack. What is pushed next stays at the bottom, so leaving for Mypage is the
        // last step back.
        ClosePage();
        _back.Clear();
        _back.Push(() => _ChangeContent!((int)ContentId.Mypage, null, false));
        _ShowHeader(viewModel.Header, new() { BackButtonAction = GoBack, OnPresnetPopupCompleted = OpenAnew });
        viewModel.StudentNotebookTopContent.ActionArgs = _roster = new()
        {
            SelectCharaId = linker.SelectCharaId,
            StudentNotebookData = linker.Students,
            OnTapAction = Open,
            HeaderShowAction = ShowHeader,
            HeaderBackActionStack = _back,
        };
        // A student's page may be open already: the menu leads to the roster from there, too.
        if (linker.Student is null)
            (viewModel.StudentNotebookTopContent_State, viewModel.StudentTopContent_State) = (ViewState.Normal, ViewState.Invisible);
        else
            ShowFirst(linker.Student);
        _ShowContent(viewModel, STUDENT_NOTEBOOK_TOP_FADE_IN_OUT, ShowHelp);
    }

    protected override void _OnEnd(StudentNotebookViewModel viewModel, StudentNotebookLinkerModel linker, Action onEnd)
    {
        // The notebook can be left while a page is open, so its neighbours are released here too.
        _page?.ReleaseNeighbours?.Invoke();
        viewModel.FadeAnimation = new AnimModel().Add(STUDENT_NOTEBOOK_TOP_FADE_IN_OUT, timeScale: -1).OnComplete(onEnd);
    }

    private void Fetch(int student, Action<StudentNotebookmstCharaIdContents> then) =>
        _Api(new StudentNotebookmstCharaIdGet().Path(student), (answer, _) => then(answer));

    /// <summary>
    /// The array and index from the roster are passed on to the page as they came, so it knows who
    /// stands on either side of her.
    /// </summary>
    private void Open(StudentNotebookData[] students, int index) => Fetch(students[index].MstCharaId, answer =>
    {
        // Whoever taps twice has her page open when the second answer comes.
        if (_page is not null)
            return;
        // Must come before TurnToStudent: it sets _page, which the end of the animation looks at
        // to decide whether the roster is hidden.
        Show(students, index, answer);
        TurnToStudent();
    });

    /// <summary>Shows what presents have brought, at the place that is open.</summary>
    private void OpenAnew() => _ChangeContent!((int)ContentId.StudentNoteBook, new StudentNotebookLinkerModel
    {
        MstCharacterId = _page?.Student.MstCharaId ?? 0,
        IsBackAcion = _Linker.ChangeSceneContentId == ContentId.None,
        ChangeSceneContentId = _Linker.ChangeSceneContentId,
        SelectCharaId = _roster.SelectCharaId,
    }, true);

    /// <summary>
    /// The action is taken off before it runs, so it can't run twice and may itself change the
    /// stack. On an empty stack nothing happens.
    /// </summary>
    private void GoBack()
    {
        if (_back.TryPop(out var last))
            last();
    }

    /// <summary>The student with whom the notebook was opened: among the others of the roster if she is to have neighbours.</summary>
    private void ShowFirst(StudentNotebookmstCharaIdContents answer)
    {
        // Neighbours are wanted only with IsBackAcion, and then in the order that the roster's
        // Sort gives.
        var neighbours = _Linker.IsBackAcion ? StudentNotebookTopController.Sort(_Linker.Students) : [];
        var index = Array.FindIndex(neighbours, student => student.MstCharaId == _Linker.MstCharacterId);
        // Reached with an empty array as well as when she isn't among the sorted ones. She then
        // stands alone at index 0, which requires that linker.Students contains her.
        if (index < 0)
            (neighbours, index) = ([Array.Find(_Linker.Students, student => student.MstCharaId == _Linker.MstCharacterId)!], 0);
        Show(neighbours, index, answer);
        TurnToStudent();
    }

    private void Show(StudentNotebookData[] students, int index, StudentNotebookmstCharaIdContents answer)
    {
        _ViewModel.StudentTopContent.ActionArgs = _page = new()
        {
            StudentNotebookmstCharaIdContents = answer,
            StudentNotebookData = students,
            SelectIndex = index,
            HeaderBackActionStack = _back,
            ShowHeaderContent = ShowHeader,
            SetBgmState = _SetBgmState,
            ChangeContentAction = _ChangeContent,
            UpdateHeaderAction = () => _ViewModel.Header.ActionArgs = new() { OnlyRefreshVirtualMoneyData = true },
            OnChangeStudent = student =>
            {
                // The roster is told of the change, and the badge is worked out anew over all
                // students: with two of them new, it stays on after the first has been seen.
                _roster.UpdateStudent?.Invoke(student);
                HeaderInfo.UserStatus.ShowRosterBadge = Array.Exists(_Linker.Students, other => other.IsNewFlag);
            },
        };
        // The way back depends on where the notebook was opened from: the story list, with her
        // stories chosen, the event, or by default the roster.
        Action goBack = _Linker.ChangeSceneContentId switch
        {
            ContentId.StoryList => () => _ChangeContent!((int)ContentId.StoryList, new StoryListContentLinkerModel
            {
                State = StoryListDefine.StoryType.CharacterStorySelect,
                TargetId = _Linker.MstCharacterId,
            }, false),
            ContentId.EventNotice => () => Util.Event.ChangeSceneToEvent(_ChangeContent),
            _ => TurnToRoster,
        };
        // Lies above the entry for Mypage. With TurnToRoster, the first step back closes the page
        // and the second leaves the notebook.
        _back.Push(goBack);
    }

    private void TurnToStudent()
    {
        // The page is made visible before the animation and the roster is hidden only after it, so
        // both are there while it plays.
        _ViewModel.StudentTopContent_State = ViewState.Normal;
        // Whoever is quick has turned back before the end.
        _ViewModel.StudentNotebookTopAnim = new AnimModel().Add(STUDENT_TOP_FADE_IN).OnComplete(() =>
            _ViewModel.StudentNotebookTopContent_State = ViewStateUtil.IsVisible(_page is null));
    }

    private void TurnToRoster()
    {
        // The same animation backwards, so here the roster has to be visible from the start and
        // the page goes at the end.
        _ViewModel.StudentNotebookTopContent_State = ViewState.Normal;
        // Has to come before ClosePage, which clears _page. It is set here because this action
        // gets onto the stack only through Show, and _OnAction empties the stack whenever it
        // closes a page.
        _roster.OnBackStudentNotebookTopAction?.Invoke(_page!.Student.MstCharaId);
        ClosePage();
        _ViewModel.StudentNotebookTopAnim = new AnimModel().Add(STUDENT_TOP_FADE_IN, timeScale: -1).OnComplete(() =>
            _ViewModel.StudentTopContent_State = ViewStateUtil.IsVisible(_page is not null));
    }

    /// <summary>
    /// Can be called with no page open, as _OnAction does on the first run. Letting go of the page
    /// without ReleaseNeighbours would lose the only reference kept here through which to release
    /// them.
    /// </summary>
    private void ClosePage()
    {
        _page?.ReleaseNeighbours?.Invoke();
        _page = null;
    }

    private void ShowHeader(bool isShown) => _ViewModel.Header_State = ViewStateUtil.IsVisible(isShown);

    private void ShowHelp()
    {
        // No popup is opened when there are no pages to show.
        var pages = Util.HelpPopup.GetReleaseTutorialIds(ContentId.StudentNoteBook);
        if (pages.Length > 0)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.StudentNoteBook, ForceDisplayMstTutorialIds = pages, IsForceDisplay = true };
    }
}
