/*
 * Leads a practice from the server's data to its result, in four queued steps: Preload, PlayWaves,
 * CheckScores and ShowResult. _Action decides whether to play a lone concert, begin with given
 * data or ask the server first. Begin then gathers the cast, the master rows and the music, and
 * builds one linker each for the practice, check and result controllers, which reach this scene's
 * view and sounds through the linkers' callbacks. The practice and result linkers are handed over
 * twice, first with the state PreLoad and later with Play.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Play.Concert;
using Clubroom.Client.Play.LetsCheck;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Story;
using Clubroom.Engine.Window;
using Srvn.Timeline;
using static Define.Event;

namespace Clubroom.Client.Play.Practice;

/// <summary>
/// What the scene shows. The nested controllers get their work through ActionArgs, while the _State
/// fields decide what is seen, so a part can load while it is still hidden.
/// </summary>
public sealed class PracticeViewModel : ViewModelBase
{
    public ViewState TimelineCamera_State;
    /// <summary>
    /// Replaced during the scene: practice and result each put their own timeline here through
    /// SetTimeline.
    /// </summary>
    public PracticeTimelineViewModel PracticeTimeline = new();
    public Asset? PracticeBackground, LetsCheckBackground;
    public ViewState PracticeBackground_State, LetsCheckBackground_State;

    /// <summary>Covers and uncovers everything.</summary>
    public AnimModel? GUIRootFadeAnim;

    public AnimModel? EffectFeverAnim;
    public ViewState EffectFever_State = ViewState.Invisible;

    public PracticeMainController Practice = new();
    public ViewState Practice_State;
    public LetsCheckController LetsCheck = new();
    public ViewState LetsCheck_State;
    public IntaractiveMusicViewModel IntaractiveMusic = new();
    public AdvController Adv = new();
    public ResultController PracticeResult = new();
    public ViewState PracticeResult_State;
    public DefaultPopupContoroller ResultRefusedPopup = new();

    // A concert of an event, and the stages on which it may be played.
    public EventConcertController EventConcert = new();
    public EventConcertTimelineController ConcertTimeline = new();
    public AnnivConcertTimelineController AnniversaryConcertTimeline = new();
    public ViewState EventConcert_State = ViewState.Invisible;

    public TapAction? ScreenTap;
    public ViewState ScreenTap_State = ViewState.Invisible;

    /// <summary>The result says itself when it waits.</summary>
    public ViewState ScreenTapMark_State;
}

/// <summary>
/// The scene of a practice: the students play their waves, their points are counted, and the result follows. What happens was
/// decided by the server when the practice began; the scene only shows it.
/// </summary>
public sealed partial class PracticeController : Controller<PracticeViewModel, PracticeLinker>
{
    private const int LetsCheckBackgroundId = 20020;
    private const int ResultBackgroundId = 20026;

    private PracticeViewModel _ViewModel = null!;
    private PracticeLinker _Linker = null!;
    private PracticeData _ApiData = null!;
    /// <summary>
    /// The cast in playing order; the index is the place by which notes are found. It can hold an
    /// event's stage characters who are missing from _ApiData.Characters, and it leaves out a
    /// student's second card.
    /// </summary>
    private PracticeDeckCharacter[] _SortedCharacters = [];
    private MstMusicCompatible _MstMusics = null!;
    private MstMusicScoreCompatible[] _MstMusicScores = [];
    private PracticeProgress _Progress = null!;
    private PracticeMainLinkerModel _PracticeLinker = null!;
    private LetsCheckLinkerModel _LetsCheckLinker = null!;
    private ResultLinkerModel _ResultLinker = null!;
    /// <summary>
    /// True from Begin until PlayWaves; _ShowScene is given it to ask whether the scene still has
    /// to wait.
    /// </summary>
    private bool _isLoading;

    /// <summary>
    /// A concert linker wins over practice data. With neither, ResumeOrStart fetches data and comes
    /// back here with it, so that opening the scene empty ends in Begin as well.
    /// </summary>
    protected override void _Action(PracticeViewModel viewModel, PracticeLinker? args)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        _ClearViewState();
        if (args?.EventConcertLinker is { } concert)
            PlayConcertAlone(concert);
        else if (args?.ApiData is { } data)
            Begin(args, data);
        else
            ResumeOrStart();
    }

    /// <summary>
    /// Hides the main parts, so that each step only has to turn on its own. The timeline camera,
    /// the fever effect and the screen tap are not among them and must be set by whoever changes
    /// them.
    /// </summary>
    private void _ClearViewState()
    {
        _ViewModel.PracticeBackground_State = _ViewModel.LetsCheckBackground_State = ViewState.Invisible;
        _ViewModel.Practice_State = _ViewModel.LetsCheck_State = _ViewModel.PracticeResult_State = _ViewModel.EventConcert_State = ViewState.Invisible;
    }

    /// <summary>The scene was opened with nothing in hand: it goes on with what was left open, or starts the first practice.</summary>
    private void ResumeOrStart()
    {
        _LocalData.Save(LocalDataKeys.PracticePauseWave, "");
        _Api(new PracticeeventIdProgressDataGet().Path(0), (open, _) =>
        {
            // No data, or a stage id of 0, means that nothing was left open; then practice 1 is
            // started with deck 1.
            if (open.Data is { StageId: > 0 } data)
                Open(data);
            else
                _Api(new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 }), (started, _) => Open(started.Data!));
        });

        // The time is taken when the answer arrives, so that it belongs to the data it travels
        // with.
        void Open(PracticeData data) => _Action(_ViewModel, new() { ApiData = data, ApiClinentTime = (float)GameClock.RealTime });
    }

    private void Begin(PracticeLinker linker, PracticeData data)
    {
        (_Linker, _ApiData, _isLoading) = (linker, data, true);
        _SortedCharacters = PracticeCast.Sort(data);
        _Progress = new(_LocalData, data.UuId, data.CurrentWave);
        var eventType = PracticeCast.EventTypeOf(data);
        // Only a main story practice is reported as Practice; each kind of event counts as
        // RaidPractice, ticket events too.
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene
        {
            scene = (eventType == EventTypes.None ? SceneDefine.ContentId.Practice : SceneDefine.ContentId.RaidPractice).ToString(),
        });
        // Chapter and music are found step by step from the stage. The event kind goes along with
        // each id, because an id alone does not tell whether it belongs to an event or to the main
        // story.
        var practice = MstPracticeCompatible.GetMstParactice(data.StageId, eventType);
        var musicId = MstChapterCompatible.GetMstChapter(practice.mstChapterId, eventType).mstMusicId;
        _MstMusics = MstMusicCompatible.GetMstMusic(musicId, eventType);
        _MstMusicScores = MstMusicScoreCompatible.GetMstMusicScore(musicId, eventType);
        _music = new(_SortedCharacters);
        // The linkers come last, because they copy the data, rows and cast set above. The result
        // linker must also exist before the queue starts: _LoadSound reads its voice paths.
        _PracticeLinker = _GetPracticeLinker();
        _LetsCheckLinker = _GetLetsCheckLinker();
        _ResultLinker = _GetResultLinker();

        SrvnQueue.Start(new([Preload, PlayWaves, CheckScores, ShowResult]));
        OnActionEnd = End;
        // Shown locked, since the practice runs by itself; ShowScreenTap takes the lock away when
        // a tap is wanted.
        _ShowScene(() => _Input.Lock = true, isSync: true, () => _isLoading);
    }

    /// <summary>
    /// Three loads that don't need each other, each reporting through its own done. The waves need
    /// all of them.
    /// </summary>
    private void Preload(Action next) => SrvnTask.Start(
    [
        DebugTimer.Time("[Practice] SoundLoad", _LoadSound),
        DebugTimer.Time("[Practice] PracticeMain Preload", done =>
        {
            (_PracticeLinker.State, _PracticeLinker.OnLoadComplete) = (PracticeMainLinkerModel.States.PreLoad, done);
            _ViewModel.Practice.ActionArgs = _PracticeLinker;
        }),
        DebugTimer.Time("[Practice] AssetLoad", done => AssetManager.LoadList(_GetPreloadAssetPathList(), true, done)),
    ], next);

    private void PlayWaves(Action next)
    {
        App.KeepsAwake = true;
        _ClearViewState();
        _ViewModel.PracticeBackground_State = _ViewModel.Practice_State = ViewState.Normal;
        (_PracticeLinker.State, _PracticeLinker.OnPlayComplete) = (PracticeMainLinkerModel.States.Play, next);
        // The same linker as in Preload. State and callback are changed before it is handed over,
        // so that the controller finds them in place.
        _ViewModel.Practice.ActionArgs = _PracticeLinker;
        // Only now may the scene appear, with the waves already set up behind it.
        _isLoading = false;
    }

    private void CheckScores(Action next)
    {
        _music.End();
        _ClearViewState();
        // _ClearViewState leaves the fever effect alone, so a practice that ends in fever would
        // carry it into the check.
        _ViewModel.EffectFever_State = ViewState.Invisible;
        _ViewModel.LetsCheckBackground_State = _ViewModel.LetsCheck_State = ViewState.Normal;
        _ViewModel.LetsCheckBackground = Rpath.BackGround(LetsCheckBackgroundId);
        _LetsCheckLinker.OnEndCheck = next;
        _ViewModel.LetsCheck.ActionArgs = _LetsCheckLinker;
        // Comes last, so that the check is in place before the screen is uncovered.
        _ViewModel.GUIRootFadeAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_START_FADE_IN);
    }

    /// <summary>
    /// Exchanges check for result in the callback of the fade-out, when the screen is covered. It
    /// returns Play and goes straight on to the fade-in, without waiting for a load as a concert
    /// does, because the check can have the result loaded beforehand through PreLoadResult.
    /// </summary>
    private void ShowResult(Action next) => _ViewModel.GUIRootFadeAnim = new AnimModel()
        .Add(PracticeAnimationDefine.CUTIN_START_FADE_OUT, onComplete: () =>
        {
            _ClearViewState();
            _ViewModel.PracticeBackground_State = _ViewModel.PracticeResult_State = ViewState.Normal;
            _ViewModel.ScreenTapMark_State = ViewState.Invisible;
            _ViewModel.PracticeBackground = Rpath.BackGround(ResultBackgroundId);
            _ResultLinker.State = ResultLinkerModel.States.Play;
            _ViewModel.PracticeResult.ActionArgs = _ResultLinker;
            return AnimModel.States.Play;
        })
        .Add(PracticeAnimationDefine.CUTIN_START_FADE_IN);

    /// <summary>
    /// Undoes what would outlast the scene: the screen kept awake since PlayWaves, and the music.
    /// </summary>
    private void End()
    {
        App.KeepsAwake = false;
        _music.Stop();
    }

    /// <summary>What draws the students, wherever they appear.</summary>
    private HashSet<string> _GetPreloadAssetPathList() =>
    [
        .. _ApiData.Characters.Concat(_SortedCharacters).SelectMany(PathsOf),
        Rpath.SpineCharacterCommonAnimation(), Rpath.BackGround(LetsCheckBackgroundId), Rpath.BackGround(ResultBackgroundId),
    ];

    /// <summary>
    /// Asked for both the deck and the cast, since either can hold students that the other lacks.
    /// Pictures go by the instrument's imageId, not by its own id, and a conductor needs three more
    /// assets.
    /// </summary>
    private IEnumerable<string> PathsOf(PracticeDeckCharacter student)
    {
        var image = MasterUtil.Get<MstInstruments>(student.InstrumentId).imageId;
        string[] own = [Rpath.SpineCostumeSet(student.CharacterId, student.CostumeId, image), Rpath.SpineInstrumentAnimation(image), Rpath.SpineCharacterAnimation(student.CharacterId)];
        return student.IsConductor
            ? [.. own, Rpath.SpineConductorAsset(ConductorAssetOf(student)), Rpath.SpineConductor(), Rpath.SpineConductorAnimation()]
            : own;
    }

    /// <summary>
    /// Depends on the event as well as the student, so a conductor needs a row for the very event
    /// being played.
    /// </summary>
    private int ConductorAssetOf(PracticeDeckCharacter conductor) =>
        MasterUtil.GetFirst<MstEventConductors>(mst => mst.eventId == _ApiData.EventId && mst.mstCharacterId == conductor.CharacterId).conductorAssetId;

    /// <summary>
    /// SetInstrument and Start are bound to the _music of this moment, so Begin has to create it
    /// first. The lambdas read their fields only when called.
    /// </summary>
    private PracticeMainLinkerModel _GetPracticeLinker() => new()
    {
        ApiData = _ApiData,
        IsTutorial = _Linker.IsTutorial,
        SetTimeline = timeline => _ViewModel.PracticeTimeline = timeline,
        PlayFade = (animation, onComplete) => _ViewModel.GUIRootFadeAnim = new AnimModel().Add(animation).OnComplete(onComplete),
        SetFeverEffectState = ShowFever,
        SetBg = path => _ViewModel.PracticeBackground = path,
        SetInstrumentBgm = _music.SetInstrument,
        StartBgm = _music.Start,
        ApiClinentTime = _Linker.ApiClinentTime,
        PlayEventConcert = PlayConcertBetween,
        GetProgress = () => _Progress.Wave,
        SetProgress = wave => _Progress.Wave = wave,
    };

    private void ShowFever(bool isFever)
    {
        _music.SetFever(isFever);
        // At the start the effect must be visible before its clip plays. At the end it stays
        // visible until the clip is over, and only OnComplete hides it.
        if (isFever)
            _ViewModel.EffectFever_State = ViewState.Normal;
        _ViewModel.EffectFeverAnim = new AnimModel()
            .Set(isFever ? PracticeAnimationDefine.EFFECT_FEVER_START : PracticeAnimationDefine.EFFECT_FEVER_END)
            .OnComplete(() => _ViewModel.EffectFever_State = ViewStateUtil.IsVisible(isFever));
    }

    /// <summary>
    /// The sounds are wrapped in lambdas because their sources are still null when this is built;
    /// they arrive with _LoadSound. SePlay takes a place in _SortedCharacters, counted from 0.
    /// </summary>
    private LetsCheckLinkerModel _GetLetsCheckLinker() => new()
    {
        ApiData = _ApiData,
        SortedCharas = _SortedCharacters,
        MstMusics = _MstMusics,
        MstMusicScores = _MstMusicScores,
        BgmPlay = () => Play(_LetsCheckBgm, ViewMono.BgmVolume),
        BgmStop = () => FadeOut(_LetsCheckBgm),
        SePlay = order => Play(_InstrumentSe.ElementAtOrDefault(order), ViewMono.SeVolume),
        PlayStartVoice = () => Play(_LetsCheckStartVoice, ViewMono.VoiceVolume),
        PlayResultVoice = () => Play(_LetsCheckResultVoice, ViewMono.VoiceVolume),
        PlayAdv = _ViewModel.Adv.PlayInside,
        PreLoadResult = onLoaded =>
        {
            (_ResultLinker.State, _ResultLinker.OnLoadComplete) = (ResultLinkerModel.States.PreLoad, onLoaded);
            // Loads the result while the check is still on screen; ShowResult later hands over the
            // same linker to play it.
            _ViewModel.PracticeResult.ActionArgs = _ResultLinker;
        },
        ShowScreenTap = ShowScreenTap,
    };

    private ResultLinkerModel _GetResultLinker()
    {
        // The student's own cards speak in the result; stage characters do so only if there is
        // nobody else.
        var owners = Array.FindAll(_ApiData.Characters, student => !student.IsStageCharacter);
        // Drawn once and kept, so that the index of who speaks and the voice that is loaded belong
        // to the same student. DeckIndex counts from 1: a speaker with 3 is Characters[2]. The
        // draw happens in the tutorial too, so the first wave must exist and have students.
        var speaker = Any(_ApiData.Waves[0].Characters);
        return new()
        {
            PracticeApiData = _ApiData,
            IsTutorial = _Linker.IsTutorial,
            TutorialRoot = _Linker.TutorialRoot,
            SdVoiceIndex = _Linker.IsTutorial ? PracticeDefine.TUTORIAL_RESULT_SD_CHARA_ORDER : speaker.PracticeOrder,
            SdVoicePath = _Linker.IsTutorial
                ? Rpath.Voice(PracticeDefine.TUTORIAL_RESULT_SD_CHARA_ID, PracticeDefine.TUTORIAL_RESULT_SD_VOICE_ID)
                : Rpath.Voice(_ApiData.Characters[speaker.DeckIndex - 1].CharacterId, Any(PracticeDefine.RESULT_SD_VOICE)),
            CardVoicePath = _Linker.IsTutorial
                ? Rpath.Voice(PracticeDefine.TUTORIAL_RESULT_CARD_CHARA_ID, PracticeDefine.TUTORIAL_RESULT_CARD_VOICE_ID)
                : Rpath.Voice(Any(owners.Length > 0 ? owners : _ApiData.Characters).CharacterId, Any(PracticeDefine.RESULT_CARD_VOICE_ID)),
            SetTimeline = timeline => _ViewModel.PracticeTimeline = timeline,
            PlayBgm = PlayResultBgm,
            PlaySdVoice = () => Play(_ResultSdVoice, ViewMono.VoiceVolume),
            PlayCardVoice = () => Play(_ResultCardVoice, ViewMono.VoiceVolume),
            ShowScreenTap = ShowScreenTap,
            ShowRefused = then => _ViewModel.ResultRefusedPopup.ActionArgs = new()
            {
                TitleLabel = "曲練の結果",
                BodyLabel = "この曲練の結果は、もう受け取れません。\nステージえらびに戻ります。",
                OnComplete = _ => then(),
            },
        };
    }

    private void ShowScreenTap(Action onTap)
    {
        _Input.Lock = false;
        _ViewModel.ScreenTap_State = ViewState.Normal;
        _ViewModel.ScreenTap = () =>
        {
            // A tap meant for an open popup is ignored, and the screen goes on waiting.
            if (PopupView.IsOpenPopup)
                return;
            // Hidden before onTap runs, so that onTap can ask for another tap; the other way
            // round, the new request would be hidden at once.
            _ViewModel.ScreenTap_State = ViewState.Invisible;
            onTap();
        };
    }
}
