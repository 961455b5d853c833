/*
 * Runs the scene of a concert from its opening to the request for its result. With no arguments,
 * _Action first fetches a concert from the server and calls itself again with it; with arguments,
 * Begin loads master data and sounds and hands the stage a timeline linker full of callbacks. Once
 * the scene is shown, Play starts the timeline, which calls back for cut-ins and at its end.
 * Complete then clears up and posts for the result, which ShowResult takes over. The fields are
 * filled in Begin, so the other steps rely on it having run.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Engine.Window;
using Clubroom.Protocol.Rules;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

public sealed class ConcertViewModel : ConcertShowViewModel
{
    public ConcertTimelineController TimelineContent = new();
    public ConcertCutInController LeftCutIn = new(), RightCutIn = new();

    public TapAction? GUIRootSkipButton;
    public ViewState GUIRootSkipButton_State;

    public ConcertResultScoreController ResultScore = new();
    public ViewState ResultScore_State = ViewState.Invisible;
    public ConcertResultAchiveController Achive = new();
    public ViewState Achive_State = ViewState.Invisible;

    /// <summary>
    /// WaitForTap sets this anew for each step that waits, and its state is visible just as long as
    /// that wait lasts.
    /// </summary>
    public TapAction? ScreenTapNext;
    public ViewState ScreenTapNext_State = ViewState.Invisible;

    /// <summary>In the end a button says how to go on.</summary>
    public ViewState ScreenTapMark_State;
    public TapAction? NextButton;
    public ViewState NextButton_State = ViewState.Invisible;

    public DefaultPopupContoroller PresentReceiveOverflowPopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();
    /// <summary>
    /// Serves two ends, told apart by its ActionArgs: the player's own press of HelpButton, and
    /// tutorials that the result forces open.
    /// </summary>
    public HelpPopupController HelpPopup = new();
    public ViewState Help_State = ViewState.Invisible;
    public TapAction? HelpButton;

    /// <summary>Below the second best rank there is more to learn.</summary>
    public ViewState HelpLabel_State;
    public string HelpWords = "";
}

public sealed class ConcertView : ConcertShowView<ConcertViewModel>;

/// <summary>
/// The scene of a concert. The server has worked it out whole before it begins; the stage plays it back, and at each mark of
/// its timeline the scene shows a cut-in, a skill or the score, which ends where the result begins.
/// </summary>
public sealed partial class ConcertController : Controller<ConcertViewModel, ConcertLinkerModel>
{
    private const string SkipKey = "ConcertSkip";
    private const int CutInVoice = 118;

    private ConcertViewModel _ViewModel = null!;
    private ConcertLinkerModel _Linker = null!;
    private MstConcerts mstConcert = null!;
    private MstConcertCharacters[] mstConcertCharacters = [];
    private SoundModel bgm = null!, resultVoice = null!;
    private Dictionary<int, SoundModel> cutinVoiceDic = [];
    private ConcertShow _show = null!;
    private ConcertTimelineLinkerModel concertTimelineLinker = null!;
    private bool _isSkipped;
    /// <summary>
    /// Index in mstConcertCharacters of the student last shown; -1 before the first, so that index
    /// 0 isn't taken for a repeat.
    /// </summary>
    private int currentIndex;

    protected override void _Action(ConcertViewModel viewModel, ConcertLinkerModel? args)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        if (args is null)
            ResumeOrStart();
        else
            Begin(args);
    }

    /// <summary>The scene was opened with nothing in hand: it plays again what was broken off, or the first concert.</summary>
    private void ResumeOrStart() => _Api(new StageSelecteventTypemstChapterIdGet().Path(0, 1), (stages, _) =>
    {
        // Pause data counts only with an id above 0; missing data or an id of 0 starts concert 1
        // with deck 1. Both ways come back to _Action with arguments, and so to Begin.
        if (stages.ConcertPauseData is { MstId: > 0 } open)
            _Api(new ConcertReplayGet(), (play, _) => _Action(_ViewModel, new() { ConcertId = open.MstId, ReplayApiData = play }));
        else
            _Api(new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1, play_num = 1 }), (play, _) => _Action(_ViewModel, new() { ConcertId = 1, ApiData = play }));
    });

    private void Begin(ConcertLinkerModel linker)
    {
        _Linker = linker;
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = SceneDefine.ContentId.Concert.ToString() });
        mstConcert = MasterUtil.Get<MstConcerts>(linker.ConcertId);
        // The timeline names students by their position in this array, so a change of its order
        // changes who is shown in a cut-in.
        mstConcertCharacters = [.. MasterUtil.GetTable<MstConcertCharacters>().Where(mst => mst.mstConcertId == linker.ConcertId)];
        // Needs _Linker, mstConcert and mstConcertCharacters, which are set just above.
        LoadSounds();
        _show = new(_ViewModel, linker.ApiData, new(mstConcert.name ?? ""), mstConcert.stageBonus, mstConcert.costumeId, _Sound);
        (_isSkipped, currentIndex) = (false, -1);

        App.KeepsAwake = true;
        // Complete switches this off as well; here it covers a scene that is left before the
        // concert has ended.
        OnActionEnd = () => App.KeepsAwake = false;
        concertTimelineLinker = TimelineLinker();
        _ViewModel.TimelineContent.LoadPath = Rpath.ConcertTimelinePrefab(linker.ConcertId);
        _ViewModel.TimelineContent.ActionArgs = concertTimelineLinker;
        _ViewModel.GUIRootSkipButton_State = ViewState.Invisible;
        _ViewModel.GUIRootSkipButton = Skip;
        // The condition tests whether OnShowScene is still missing, because Play calls it without
        // a check.
        _ShowScene(Play, isSync: true, () => concertTimelineLinker.OnShowScene is null);
    }

    private void LoadSounds()
    {
        bgm = new(Rpath.Bgm(MasterUtil.Get<MstMusics>(MasterUtil.Get<MstChapters>(mstConcert.mstChapterId).mstMusicId).concertBgmId));
        // Distinct is needed, for ToDictionary throws on a key that comes twice: characters 5, 5
        // and 7 give two voices.
        cutinVoiceDic = mstConcertCharacters.Select(mst => mst.mstCharacterId).Distinct().ToDictionary(id => id, id => ConcertShow.Voice(id, CutInVoice));
        // At least one character is required: with none, Next(0) gives 0 and the index throws.
        var speaker = mstConcertCharacters[Random.Shared.Next(mstConcertCharacters.Length)].mstCharacterId;
        // The score came with the concert's data, so the voice for the result can be chosen before
        // a note is played.
        resultVoice = ConcertShow.Voice(speaker, ResultVoiceOf((Rank)ConcertUtil.GetResultRank(mstConcert.id, _Linker.ApiData.ResultScore)));
    }

    /// <summary>
    /// Begin must have created _show by now, since Follow ties it to this linker. For an index
    /// outside the array GetCutinCharaId answers 0 instead of throwing.
    /// </summary>
    private ConcertTimelineLinkerModel TimelineLinker()
    {
        var stage = new ConcertTimelineLinkerModel
        {
            ConcertId = _Linker.ConcertId,
            ApiData = _Linker.ApiData,
            GetCutinCharaId = index => mstConcertCharacters.ElementAtOrDefault(index)?.mstCharacterId ?? 0,
            OnCutIn = ShowCutIn,
            OnCutinAnim = (_, time, side) => _ViewModel.CutInAction?.Invoke(time, side),
            OnComplete = Complete,
        };
        _show.Follow(stage, bgm);
        return stage;
    }

    private void Play()
    {
        // From here on the back key skips as the button does; Skip and Complete take the handler
        // away again under the same key.
        _OSEvent.AndroidBackKey.Push(Skip, SkipKey);
        _ViewModel.GUIRootSkipButton_State = ViewState.Normal;
        concertTimelineLinker.OnShowScene!();
    }

    private void Skip()
    {
        // Kept for the concert_result event that Complete sends later.
        _isSkipped = true;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        bgm.State = SoundModel.States.Stop;
        concertTimelineLinker.OnSkip!();
    }

    private void ShowCutIn(int index, CutInType side)
    {
        // The timeline may ask for the same student several times in a row: indexes 0, 0, 1 give
        // two cut-ins, while 0, 1, 0 give three.
        if (index >= mstConcertCharacters.Length || index == currentIndex)
            return;
        currentIndex = index;
        var student = mstConcertCharacters[index];
        // A side other than left or right shows no card, yet the voice below still plays.
        var cutIn = side switch { CutInType.Right => _ViewModel.RightCutIn, CutInType.Left => _ViewModel.LeftCutIn, _ => null };
        cutIn?.ActionArgs = new() { CardId = student.catInCardId, CardSettingType = Define.Card.SettingType.BeforeOverLimit, CutInType = side };
        // The key can't be missing, as LoadSounds built the dictionary from this same array.
        _Sound.Voice = cutinVoiceDic[student.mstCharacterId];
    }

    private void Complete()
    {
        App.KeepsAwake = false;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        _ViewModel.GUIRootSkipButton_State = ViewState.Invisible;
        _show.End();
        // The stage is wound up before the request, so the skip button is already gone while the
        // answer is awaited.
        _Api(new ConcertResultPost(), (result, _) =>
        {
            KpiEvents.Send("concert_result", () => new Kpi.ConcertResult(_Linker, result, _isSkipped));
            ShowResult(result);
        });
    }
}
