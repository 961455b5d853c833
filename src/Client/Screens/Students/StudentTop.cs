/*
 * Drives the page of one student and lets the player turn to the student before or after her. The
 * linker's SelectIndex says who is current, and the methods read her through Student, so moving
 * that index and running ShowStudent again is what turns the page. _Action stores view model and
 * linker first, since everything after it reads them, then wires the buttons and fills the page.
 * ChangeStudent asks the server before it moves the index, so the old student stays whole on
 * screen until the answer is there. Popups and the whole body viewer open when their ActionArgs is
 * assigned, and report back through the callbacks handed over with it.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Gestures;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Students;

/// <summary>
/// Shared by the page and whoever opens it: the opener fills in the students and the callbacks,
/// while the page moves SelectIndex, replaces the server's contents and sets ReleaseNeighbours.
/// StudentNotebookData needs at least one entry before the page runs, as Student indexes it without
/// a check.
/// </summary>
public sealed class StudentTopLinkerModel
{
    /// <summary>What the server tells of the student who is shown.</summary>
    public StudentNotebookmstCharaIdContents StudentNotebookmstCharaIdContents = new();

    /// <summary>The students through whom the page can be turned, and which one it shows.</summary>
    public StudentNotebookData[] StudentNotebookData = [];

    /// <summary>
    /// Has to stay within 0 and Length - 1 of StudentNotebookData. ChangeStudent keeps it there by
    /// wrapping round at both ends, and writes it together with the contents that belong to the new
    /// student.
    /// </summary>
    public int SelectIndex;

    /// <summary>
    /// Looked up anew at each access, so it follows SelectIndex. Code that keeps the result in a
    /// local goes on seeing the former student after a turn.
    /// </summary>
    internal StudentNotebookData Student => StudentNotebookData[SelectIndex];

    public Stack<Action> HeaderBackActionStack = [];
    /// <summary>
    /// Called with false when the whole body viewer opens and with true when it is left, so the two
    /// calls have to stay paired or the header remains hidden.
    /// </summary>
    public Action<bool>? ShowHeaderContent;
    public Action<SoundModel.States>? SetBgmState;
    /// <summary>
    /// The number is a ContentId cast to int, and the linker model is the argument for the content
    /// that opens, as with StoryListContentLinkerModel for the story button.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContentAction;

    /// <summary>Shows in the header what the player owns now.</summary>
    public Action? UpdateHeaderAction;

    /// <summary>Given back by the page: forgets the pictures that it has ready for turning it.</summary>
    public Action? ReleaseNeighbours;

    /// <summary>Told of a student about whom something has changed.</summary>
    public Action<StudentNotebookData>? OnChangeStudent;
}

public sealed class StudentTopViewModel : ViewModelBase
{
    public StudentColoursModel? Colours;
    public StandCharaViewModel CharaStand = new();
    /// <summary>
    /// Given a new AnimModel with the turn_page animation at each turn, after the labels and
    /// pictures already belong to the new student.
    /// </summary>
    public AnimModel? Sheet;
    public Asset? InstrumentIcon;
    public string CharaNameLabel = "", ClassLabel = "", CVLabel = "", CVNameLabel = "", CatchPhraseLabel = "";
    public string BondsNumLabel = "";
    public RvbMeterViewModel BondsMeter = new();
    public ViewState MaxBondsLabelContent_State = ViewState.Invisible;
    public string RhythmNumLabel = "", MelodyNumLabel = "", HarmonyNumLabel = "";
    public TapAction? ButtonAllowTriangleLeft, ButtonAllowTriangleRight;
    /// <summary>
    /// Both follow one condition, more than one student in the list; as the list wraps round,
    /// neither arrow goes away at its ends.
    /// </summary>
    public ViewState ButtonAllowTriangleLeft_State, ButtonAllowTriangleRight_State;
    public SwipeViewModel BaseTopContent_Swipe = new();
    public TapAction? CostumeChangeButton, WholeBodyDisplayButton, GiftGiveButton, BondsRewardListButton, PotentialListButton;
    public TapAction? ProfileButton, VoiceButton, StoryButton, CardButton, StillButton, MemoriesButton;
    public ViewState VoiceButtonNoticeIcon_State = ViewState.Invisible, StoryButtonNoticeIcon_State = ViewState.Invisible,
        MemoriesButtonNoticeIcon_State = ViewState.Invisible;
    public ViewState StudentBaseContent_State;
    public StudentProfileController StudentProfileContent = new();
    public StudentCardListController StudentCardListContent = new();
    public StudentStillListController StudentStillListContent = new();
    public BlurImageViewModel BlurImage = new();
    public AnimModel? StillAnimModel;
    public StillViewerContentController StillViewerContent = new();
    public StillMultiViewerController StillMultiViewerContent = new();
    public StudentVoiceListController StudentVoiceListContent = new();
    public RvbScrollViewModel<MemoryPanelViewModel> StudentMemoriesScrollContent = new();
    public RvbToggleViewModel VoiceToggle = new(), MemoryToggle = new();
    public ViewState StudentProfileContent_State = ViewState.Invisible, StudentCardListContent_State = ViewState.Invisible,
        StudentStillListContent_State = ViewState.Invisible, StillViewerContent_State = ViewState.Invisible, StillMultiViewerContent_State = ViewState.Invisible,
        StudentVoiceMemoriesContent_State = ViewState.Invisible, StudentVoiceListContent_State = ViewState.Invisible, StudentMemoriesScrollContent_State = ViewState.Invisible;
    public StudentPotentialListPopupController StudentPotentialListPopupContent = new();
    public ViewState WholeBodyDisplayViewerContent_State = ViewState.Invisible;
    public WholeBodyDisplayViewerController WholeBodyDisplayViewerContent = new();
    public AnimModel? StudentTopAnimModel;
    public ThumbnailViewModelBase BondsUpItemThumbnail = new();
    public SoundViewModel PriseVoiceSound = new(), BondsUpVoice01 = new(), BondsUpVoice02 = new();
    public AnimModel? BondsUpAnim;
    public ViewState BondsUp_State = ViewState.Invisible;
    public StudentColoursModel? BondsUpColours;
    public StandCharaViewModel BondsUpStandChara = new();
    public string BondsUpNameLabel = "";
    public SceneObject? BondsUpSerifBoxLabel;
    public TapAction? BondsUpButton;
    public ViewState BondsUpButton_State = ViewState.Invisible;
    public StudentGiftPopupController StudentGiftPopupContent = new();
    public StudentGiftGivePopupController StudentGiftGivePopupContent = new();
    public BondsLimitedConfirmPopupController BondsLimitedConfirmPopupContent = new();
    public BondsUpPopupController BondsUpPopupContent = new();
    public BondsRewardGetPopupController BondsRewardGetPopupContent = new();
    public StudentBondsRewardListPopupController StudentBondsRewardListPopupContent = new();
    public CostumeChangePopupController CostumeChangePopupContent = new();
    public HowToObtainItPopupController HowToObtainItPopupContent = new();
    public EventGiftDirectionController EventGiftDirection = new();
    public EventGiftTalkController EventGiftTalk = new();
    public CharacterBirthdayController CharacterBirthday01 = new();
    public CharacterBirthday2ndController CharacterBirthday02 = new();
}

/// <summary>A student's own page in the notebook.</summary>
public sealed partial class StudentTopController : Controller<StudentTopViewModel, StudentTopLinkerModel>
{
    private const string TurnPage = "turn_page", StillFade = "studentnotebook_still_fade_in_out";

    private StudentTopViewModel _ViewModel = null!;
    private StudentTopLinkerModel _Linker = null!;
    /// <summary>
    /// True from the moment a turn is requested until its answer is applied. Meanwhile further taps
    /// and swipes are dropped, so two answers can't compete over SelectIndex.
    /// </summary>
    private bool _CharaChangeUpdate;
    /// <summary>
    /// The paths that the last KeepReady loaded and that are still to be unloaded. The same path
    /// may stand here twice, once for each load.
    /// </summary>
    private string[] _neighbours = [];

    private StudentNotebookData Student => _Linker.Student;

    /// <summary>
    /// Needs args, in spite of the nullable type. The linker is stored before ShowStudent, which
    /// reads the student through it, and the turn flag is cleared so that a page opened again
    /// accepts turns.
    /// </summary>
    protected override void _Action(StudentTopViewModel viewModel, StudentTopLinkerModel? args)
    {
        (_ViewModel, _Linker, _CharaChangeUpdate) = (viewModel, args!, false);
        viewModel.ButtonAllowTriangleLeft = () => ChangeStudent(-1);
        viewModel.ButtonAllowTriangleRight = () => ChangeStudent(1);
        // The page follows the finger: a swipe to the right brings back the previous student, one
        // to the left the next. Other directions become 0, which ChangeStudent ignores.
        viewModel.BaseTopContent_Swipe.OnSwipe = direction => ChangeStudent(direction switch { Swipe.SwipeDirection.Right => -1, Swipe.SwipeDirection.Left => 1, _ => 0 });
        viewModel.ButtonAllowTriangleLeft_State = viewModel.ButtonAllowTriangleRight_State = ViewStateUtil.IsVisible(_Linker.StudentNotebookData.Length > 1);

        viewModel.CostumeChangeButton = ChangeCostume;
        viewModel.WholeBodyDisplayButton = ShowWholeBody;
        // Student is read when the button is tapped, not when it is wired, so the story list opens
        // for whoever is shown by then. The same holds for the bond rewards below.
        viewModel.StoryButton = () => _Linker.ChangeContentAction!((int)ContentId.StoryList, new StoryListContentLinkerModel
        {
            State = StoryListDefine.StoryType.CharacterStorySelect,
            TargetId = Student.MstCharaId,
            ChangeSceneContentId = ContentId.StudentNoteBook,
        }, false);
        viewModel.GiftGiveButton = ChooseGift;
        viewModel.BondsRewardListButton = () => viewModel.StudentBondsRewardListPopupContent.ActionArgs = new() { StudentNotebookData = Student };
        // An empty set loads nothing and unloads all that was kept. It also leaves _neighbours
        // empty, so a second call has nothing left to unload.
        _Linker.ReleaseNeighbours = () => KeepReady([]);
        ShowStudent();
        BindPages();
    }

    /// <summary>
    /// Derives the whole top of the page from Student, so SelectIndex must already point to the new
    /// student. Runs once on opening and again after each turn.
    /// </summary>
    private void ShowStudent()
    {
        var (student, character) = (Student, MasterUtil.Get<MstCharacters>(Student.MstCharaId));
        _ViewModel.Colours = new(student.MstCharaId);
        ShowStand();
        _ViewModel.InstrumentIcon = Rpath.InstrumentIcon(character.instrumentId);
        _ViewModel.CharaNameLabel = character.name ?? "";
        _ViewModel.ClassLabel = $"{character.strClass}　{character.strMainInstrument}";
        (_ViewModel.CVLabel, _ViewModel.CVNameLabel) = ("CV", character.characterVoice ?? "");
        _ViewModel.CatchPhraseLabel = character.strCatchPhrase ?? "";
        ShowBond();
        // Runs for the students at distance -1 and 1. With two students both are the same one, and
        // with a single student both are she herself; the path is then loaded twice and later
        // unloaded twice, so the calls still balance.
        KeepReady([.. new[] { -1, 1 }.Select(NeighbourAt).Select(neighbour => Rpath.StandChara(neighbour.MstCharaId, neighbour.MstCostumeId))]);
    }

    /// <summary>How well the player knows her, and what that has brought.</summary>
    private void ShowBond()
    {
        var student = Student;
        _ViewModel.BondsNumLabel = $"{student.BondsLevel}";
        _ViewModel.MaxBondsLabelContent_State = ViewStateUtil.IsVisible(BondsLevel.IsLast(student.BondsLevel));
        // The range comes from BondsLevel and the value is the plain BondsNum, so both have to
        // count in the same unit.
        _ViewModel.BondsMeter.Size = BondsLevel.MeterSize(student);
        _ViewModel.BondsMeter.InitValue = student.BondsNum;
        _ViewModel.RhythmNumLabel = $"{student.PotentialRhythmParam}";
        _ViewModel.MelodyNumLabel = $"{student.PotentialMelodyParam}";
        _ViewModel.HarmonyNumLabel = $"{student.PotentialHarmonyParam}";
        ShowNews();
    }

    /// <summary>
    /// Adding count keeps the left side of % from going negative, which in C# would give a negative
    /// index. With 5 students and index 0, distance -1 gives (0 - 1 + 5) % 5 = 4, the last one.
    /// This holds for distances down to -count.
    /// </summary>
    private StudentNotebookData NeighbourAt(int distance)
    {
        var count = _Linker.StudentNotebookData.Length;
        return _Linker.StudentNotebookData[(_Linker.SelectIndex + distance + count) % count];
    }

    /// <summary>Reads the pictures of those who stand next to the student, so that turning to them is smooth.</summary>
    private void KeepReady(string[] neighbours)
    {
        // The new pictures are requested before the old ones are released. The other way round, a
        // picture that is in both sets would be given up first and then requested again. Nobody
        // waits for the result, hence the empty callback.
        foreach (var path in neighbours)
            AssetManager.Load<SceneObject>(path, false, _ => { });
        // One unload for each load of the previous call, duplicates included.
        foreach (var path in _neighbours)
            AssetManager.Unload(path);
        _neighbours = neighbours;
    }

    /// <summary>
    /// Also runs alone after a change of costume, when the rest of the page is still right. The
    /// picture depends on both the character and the costume, so a change of either has to come
    /// through here.
    /// </summary>
    private void ShowStand()
    {
        _ViewModel.CharaStand.MstCharaId = Student.MstCharaId;
        _ViewModel.CharaStand.FaceId = Define.Character.FaceType.Smile;
        _ViewModel.CharaStand.AssetPath = Rpath.StandChara(Student.MstCharaId, Student.MstCostumeId);
    }

    /// <summary>
    /// Takes -1 for the previous student, 1 for the next and 0 for no turn. With one student there
    /// is nowhere to go, and during a running turn the call is dropped, not queued.
    /// </summary>
    private void ChangeStudent(int by)
    {
        var count = _Linker.StudentNotebookData.Length;
        if (by == 0 || count == 1 || _CharaChangeUpdate)
            return;
        _CharaChangeUpdate = true;
        // Wraps at both ends: with 5 students, one step on from index 4 gives (4 + 1 + 5) % 5 = 0.
        // The result is kept in a local until the answer comes, so that the page doesn't mix the
        // new student with the old contents.
        var index = (_Linker.SelectIndex + by + count) % count;
        _Api(new StudentNotebookmstCharaIdGet().Path(_Linker.StudentNotebookData[index].MstCharaId), (answer, _) =>
        {
            (_Linker.SelectIndex, _Linker.StudentNotebookmstCharaIdContents, _CharaChangeUpdate) = (index, answer, false);
            ShowStudent();
            _ViewModel.Sheet = new AnimModel().Add(TurnPage);
            ShowPage();
        });
    }

    /// <summary>
    /// Hands the popup the costume worn now and a callback for the choice. The costumes come from
    /// the server's contents, which belong to the student shown because ChangeStudent replaces them
    /// along with the index.
    /// </summary>
    private void ChangeCostume() => _ViewModel.CostumeChangePopupContent.ActionArgs = new()
    {
        MstCharaId = Student.MstCharaId,
        CostumeList = _Linker.StudentNotebookmstCharaIdContents.CostumeList,
        SelectedCostumeId = Student.MstCostumeId,
        ShowHowToObtainItPopup = ShowHowToObtainIt,
        OnCompleteCostumeChange = (state, costume) =>
        {
            // Cancelling, or choosing the costume she already wears, changes nothing, so no
            // request is sent.
            if (state == CostumeChangePopupViewModel.PopupState.Cancel || costume == Student.MstCostumeId)
                return;
            _Api(new StudentNotebookmstCharaIdCostumePost().Path(Student.MstCharaId).Body(new() { CostumeId = costume }), (_, _) =>
            {
                // Written only once the server has answered. Student gives a reference into the
                // shared array, so the new costume is still there when the player turns away and
                // back, and NeighbourAt finds it too.
                Student.MstCostumeId = costume;
                ShowStand();
                _Linker.OnChangeStudent?.Invoke(Student);
            });
        },
    };

    /// <summary>
    /// Given to the costume popup as a callback, so that it can explain a costume without knowing
    /// the page. ChangeContentAction goes along to let the explanation lead to another content.
    /// </summary>
    private void ShowHowToObtainIt(string name, string description, bool isFromEvent) => _ViewModel.HowToObtainItPopupContent.ActionArgs = new()
    {
        NameLabel = name,
        DescriptionLabel = description,
        IsChangeSceneEvent = isFromEvent,
        ChangeContent = _Linker.ChangeContentAction,
    };

    /// <summary>
    /// Hides the header and shows the viewer before handing over its arguments. BackButtonAction
    /// undoes both when the viewer is left; anything more that is changed here needs its
    /// counterpart there.
    /// </summary>
    private void ShowWholeBody()
    {
        _Linker.ShowHeaderContent?.Invoke(false);
        _ViewModel.WholeBodyDisplayViewerContent_State = ViewState.Normal;
        _ViewModel.WholeBodyDisplayViewerContent.ActionArgs = new()
        {
            StudentNotebookData = Student,
            BackButtonAction = () =>
            {
                _Linker.ShowHeaderContent?.Invoke(true);
                _ViewModel.WholeBodyDisplayViewerContent_State = ViewState.Invisible;
            },
        };
    }
}
