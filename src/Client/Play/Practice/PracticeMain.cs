/*
 * Runs a practice from loading to its last wave. _Action does its work twice: PreLoad builds
 * timeline and header linker and loads the assets, then Play begins at the stored progress. _Play
 * sets up one wave; its timeline, log and fever clip report their ends to _OnWaveComplete, which
 * passes only when none still runs. Then a concert may be offered, and GoOn calls _Play with the
 * next index, until that passes the last wave and the assets are released. The flags for timeline,
 * log and fever clip are reset for each wave, while _IsFever lasts across waves.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Engine.Window;
using Srvn.Timeline;
using static Define.PracticeLog;

namespace Clubroom.Client.Play.Practice;

public sealed class PracticeMainViewModel : ViewModelBase
{
    public AnimModel? CutinStartAnim, CutinFeverAnim, CutinSkillAnim;
    public string CutinSkillLabelName = "", CutinSkillLabelEffect = "";
    public StandCharaViewModel CutinSkillStandChara = new();

    public LogMessageScrollViewModel LogMessageScroll = new();
    public PracticeHeaderController Header = new();
    public ViewState Header_State = ViewState.Invisible;
    public TapAction? MenuButton;
    public ViewState MenuButton_State = ViewState.Invisible;

    public PracticeMenuPopupController MenuPopup = new();
    public PracticePausePopupController PausePopup = new();
    public PracticeRetirePopupController RetirePopup = new();
    public DefaultPopupContoroller RefusedPopup = new();

    // A concert of an event that has appeared.
    public AnimModel? CutinConcertAnim;
    public string ConcertNameLabel = "", ConcertLevelLabel = "";
    public Asset? EventIcon;
    public PreparationController PreparationPopupContent = new();
    public ConcertExpiredPopupController ConcertExpiredPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();
}

/// <summary>Plays the waves of a practice one after another, each with its cut-ins, its drops and its log.</summary>
public sealed partial class PracticeMainController : Controller<PracticeMainViewModel, PracticeMainLinkerModel>
{
    /// <summary>How many lines of the log can be seen.</summary>
    private const int LogLines = 5;

    private PracticeMainViewModel _ViewModel = null!;
    private PracticeMainLinkerModel _MainLinker = null!;
    private PracticeData _ApiData = null!;
    private MstPracticeCompatible _MstPractice = null!;
    private PracticeTimelineViewModel _Timeline = null!;
    /// <summary>
    /// One object for the whole practice; _SetHeader changes its wave and state and hands it over
    /// again.
    /// </summary>
    private PracticeHeaderLinkerModel _HeaderLinker = null!;
    private string[] _PreloadAssetPathList = [];

    /// <summary>The last wave whose finds have come down.</summary>
    private int _landedWave;

    private bool _IsPlayedBgm;
    /// <summary>
    /// Stays set from the first fever wave until EndFever, so waves 4 and 5 of one fever share one
    /// opening cut-in. A practice resumed at 5 begins with it unset and shows the cut-in there.
    /// </summary>
    private bool _IsFever;

    // What holds the wave open, and whether it has been ended.
    private bool _IsTimelinePlaying, _IsLogPlaying, _IsEndFeverPlaying, _hasEnded;

    protected override void _Action(PracticeMainViewModel viewModel, PracticeMainLinkerModel? args)
    {
        (_ViewModel, _MainLinker, _ApiData) = (viewModel, args!, args!.ApiData);
        _MstPractice = MstPracticeCompatible.GetMstParactice(_ApiData.StageId, PracticeCast.EventTypeOf(_ApiData));
        var state = _MainLinker.State;
        // Taken and cleared at once, so that another run with the same linker neither loads nor
        // begins again.
        _MainLinker.State = PracticeMainLinkerModel.States.Processed;
        if (state == PracticeMainLinkerModel.States.PreLoad)
            _PreLoad(_MainLinker.OnLoadComplete!);
        else if (state == PracticeMainLinkerModel.States.Play)
            Begin(_MainLinker.GetProgress!());
    }

    private void _PreLoad(Action onComplete)
    {
        // Comes from a set, so each path is loaded once, and Release unloads the same list once.
        _PreloadAssetPathList = [.. _GetAssetPathList(_ApiData)];
        _Timeline = PracticeTimelines.Create(_ApiData, _MainLinker.IsTutorial);
        _HeaderLinker = new(_ApiData, _Timeline.TimelineData);
        _MainLinker.SetTimeline!(_Timeline);
        SrvnTask.Start(
        [
            DebugTimer.Time($"[PracticeMain] _Preload({_PreloadAssetPathList.Length})", done => AssetManager.LoadList(_PreloadAssetPathList, true, done)),
            DebugTimer.Time("[PracticeMain] Timeline Load", _Timeline.Load),
        ], onComplete);
    }

    /// <summary>Everything beside the students that the waves will show.</summary>
    private static HashSet<string> _GetAssetPathList(PracticeData data) =>
    [
        .. data.Characters.Where(student => student.CardDetail is not null).Select(student => Rpath.CardThumbnail(student.CardDetail!)),
        .. data.Waves.Select(wave => Rpath.BackGround(wave.BackgroundId)),
        .. data.Waves.SelectMany(wave => wave.Characters).Where(student => student.SkillId != 0).Select(student => Rpath.StandChara(DeckOf(data, student).CharacterId, 1)),
        .. data.Waves.SelectMany(wave => wave.Characters).SelectMany(student => student.DropItems).Select(item => Rpath.ItemThumbnail(item.ItemId, item.ItemType)),
    ];

    /// <summary>
    /// DeckIndex counts from 1: 1 is Characters[0], and 0 throws.
    /// </summary>
    private static PracticeDeckCharacter DeckOf(PracticeData data, PracticeWaveCharacter student) => data.Characters[student.DeckIndex - 1];

    private void Release()
    {
        _Timeline.Unload();
        Array.ForEach(_PreloadAssetPathList, path => AssetManager.Unload(path));
        _PreloadAssetPathList = [];
    }

    private void Begin(int wave)
    {
        SetUpMenu();
        TakeOpenConcert();
        _SetHeader(wave, PracticeHeaderLinkerModel.States.Init);
        _Play(wave, PracticeAnimationDefine.CUTIN_FADE_IN);
    }

    private void _SetHeader(int wave, PracticeHeaderLinkerModel.States state)
    {
        // Neither the opening (0) nor the index past the end has a header: of 6 waves, 1 to 5 show
        // it. Returning early below keeps CurrentWave on a valid wave.
        var isShown = wave > 0 && wave < _ApiData.Waves.Length;
        _ViewModel.Header_State = ViewStateUtil.IsVisible(isShown);
        _ViewModel.MenuButton_State = ViewStateUtil.IsVisible(isShown && !_MainLinker.IsTutorial);
        if (!isShown)
            return;
        (_HeaderLinker.CurrentWave, _HeaderLinker.State) = (wave, state);
        _HeaderLinker.OnDrop = () =>
        {
            _landedWave = wave;
            _ShowLog(wave, LogMessageTypes.DropItem, LogMessageTypes.SkillDropItem, LogMessageTypes.SimultaneousDropItem, LogMessageTypes.FeverDropItem);
        };
        _ViewModel.Header.ActionArgs = _HeaderLinker;
    }

    /// <param name="fadeIn">Uncovers the screen; the first wave has a cover of its own.</param>
    private void _Play(int index, string fadeIn)
    {
        // Stored before anything else, since the menu's Pause sends this number to the server.
        _MainLinker.SetProgress!(index);
        if (index >= _ApiData.Waves.Length)
        {
            _OSEvent.AndroidBackKey.Pop(AND_PRACTICE_SHOW_MENU);
            Release();
            _MainLinker.OnPlayComplete!();
            return;
        }

        var wave = _ApiData.Waves[index];
        var isFeverStart = wave.IsFever && !_IsFever;
        (_IsFever, _IsTimelinePlaying, _IsLogPlaying, _IsEndFeverPlaying, _hasEnded) = (_IsFever || isFeverStart, true, false, false, false);
        // Flags and callbacks must be in place before the timeline plays, because the wave learns
        // of its end through them.
        SetTimelineActions(index, wave);
        _MainLinker.SetBg!(Rpath.BackGround(wave.BackgroundId));
        if (index == 0)
        {
            _ViewModel.CutinStartAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_START_PRACTICE);
            _Timeline.Play(index, null);
            return;
        }

        // The opening has returned above, so the music begins with the first wave after it, or
        // with the wave at which a practice is resumed.
        if (!_IsPlayedBgm)
            _MainLinker.StartBgm!();
        _IsPlayedBgm = true;
        BeginLog(index, wave);
        // Wave 1 follows the opening, which GoOn covers with the matching CUTIN_START_FADE_OUT.
        _MainLinker.PlayFade!(index == 1 ? PracticeAnimationDefine.CUTIN_START_FADE_IN : fadeIn, () =>
        {
            if (isFeverStart)
                StartFever(index, () => StartWave(index));
            else
                StartWave(index);
        });
        // The timeline is started without waiting for the fade; in the first wave of a fever it is
        // held until StartFever's cut-in ends and resumes it.
        if (isFeverStart)
            _Timeline.PlayAndPause(index, null);
        else
            _Timeline.Play(index, null);
    }

    private void StartWave(int index)
    {
        _Input.Lock = false;
        // Wave 1 has its StartPractice line from BeginLog instead.
        if (index > 1)
            _ShowLog(index, LogMessageTypes.StartWave);
        // With no drop track in the timeline to set the moment, the gain and the drops come right
        // away.
        if (!_Timeline.HasItemDropTrack())
            GainFever(index);
    }

    private void StartFever(int index, Action startWave)
    {
        _ShowLog(index, LogMessageTypes.StartFever);
        _SetHeader(index, PracticeHeaderLinkerModel.States.FeverStart);
        _MainLinker.SetFeverEffectState!(true);
        _ViewModel.CutinFeverAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_FEVER_START).OnComplete(() =>
        {
            startWave();
            _Timeline.Resume();
        });
    }

    private void SetTimelineActions(int index, PracticeWave wave)
    {
        _Timeline.OnItemDrop = () =>
        {
            GainFever(index);
            return true;
        };
        _Timeline.OnPlayInstrument = id => _MainLinker.SetInstrumentBgm!(id, true);
        _Timeline.OnStopInstrument = id => _MainLinker.SetInstrumentBgm!(id, false);
        _Timeline.OnSkillCutin = order => ShowSkill(index, wave, order);
        // Both ends lead to the same place; if both are raised, _hasEnded keeps the second from
        // going on.
        _Timeline.OnCompleteWave = _Timeline.OnComplete = () =>
        {
            _IsTimelinePlaying = false;
            _OnWaveComplete(index, wave);
        };
    }

    private void GainFever(int index)
    {
        _SetHeader(index, PracticeHeaderLinkerModel.States.GainFever);
        _ShowLog(index, LogMessageTypes.GainFever, LogMessageTypes.SkillGainFever, LogMessageTypes.SimultaneousGainFever);
    }

    private void ShowSkill(int index, PracticeWave wave, int order)
    {
        var student = Array.Find(wave.Characters, character => character.PracticeOrder == order)
            ?? throw new InvalidOperationException($"キャラクターが存在しません --> {order}");
        if (student.SkillId == 0)
            return;
        var characterId = DeckOf(_ApiData, student).CharacterId;
        var stageCharacter = MstStageCharacterCompatible.GetMstPracticeStageCharacter(_MstPractice.mstChapterId, characterId, PracticeCast.EventTypeOf(_ApiData));
        // The skill comes from the stage character's row; student.SkillId only decides above
        // whether there is a cut-in, and is named in the error.
        var skill = MasterUtil.Find<MstStageCharacterSkills>(stageCharacter.mstStageCharacterSkillId)
            ?? throw new InvalidOperationException($"MstStageCharacterSkills is null -> {student.SkillId}");
        (_ViewModel.CutinSkillLabelName, _ViewModel.CutinSkillLabelEffect) =
            (stageCharacter.skillName ?? "", wave.IsFever ? LocalizeUtil.GetUILocalizeText("[@曲練_フィーバー中のスキル]") : skill.description ?? "");
        (_ViewModel.CutinSkillStandChara.AssetPath, _ViewModel.CutinSkillStandChara.DisableEyeMotion) = (Rpath.StandChara(characterId, 1), true);
        // Input is locked as long as the timeline is held: a menu closed meanwhile would resume
        // the timeline under the cut-in.
        _Input.Lock = true;
        _Timeline.Pause();
        _ViewModel.CutinSkillAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_SKILL).OnComplete(() =>
        {
            _ShowLog(index, LogMessageTypes.ExecSkill);
            _Timeline.Resume();
            _Input.Lock = false;
        });
    }

    private void BeginLog(int index, PracticeWave wave)
    {
        _ViewModel.LogMessageScroll.ViewPanelCount = LogLines;
        _ViewModel.LogMessageScroll.Init(wave.LogMessages.Length + LogLines);
        // The log may end before or after the timeline; whichever is last gets through
        // _OnWaveComplete.
        _ViewModel.LogMessageScroll.OnEndQueue = () =>
        {
            _IsLogPlaying = false;
            _OnWaveComplete(index, wave);
        };
        if (index == 1)
            _ShowLog(index, LogMessageTypes.StartPractice);
    }

    private void _ShowLog(int index, params LogMessageTypes[] types)
    {
        // A note may land when its wave is over.
        if (_hasEnded)
            return;
        // Lines come in the order of the types asked for, and within a type in the order of
        // LogMessages.
        foreach (var line in types.SelectMany(type => _ApiData.Waves[index].LogMessages.Where(line => line.LogType == (int)type)))
        {
            _ViewModel.LogMessageScroll.AddMessage(line.Message);
            // Set only when a line was really added; otherwise the wave would wait for the end of
            // a queue that got nothing.
            _IsLogPlaying = true;
        }
    }

    /// <summary>Goes on as soon as timeline, log and fever have all come to their end, once for each wave.</summary>
    private void _OnWaveComplete(int index, PracticeWave wave)
    {
        if (_IsTimelinePlaying || _hasEnded)
            return;
        _Input.Lock = true;
        // A fever wave with FeverRemain 0 may need three calls: the timeline's end starts
        // EndFever, the clip's end comes back with _IsFever cleared, and if the log is still
        // running then, OnEndQueue comes last and goes on.
        if (_IsFever && wave.FeverRemain <= 0)
            EndFever(index, wave);
        if (_IsLogPlaying || _IsEndFeverPlaying)
            return;
        // Set before the server may be asked, so that a late callback can't go on a second time
        // while the answer is awaited.
        _hasEnded = true;
        // Must finish before the concert id is read, because a new draw may write one into a wave.
        // A concert that still waits keeps a second from being offered.
        DrawConcertsAgain(index, () =>
        {
            if (wave.AppearanceConcertId == 0 || _IsAppearanceConcert)
                GoOn(index, isCovered: false);
            else
                _ShowConcertPopup(index, wave.AppearanceConcertId, isCovered =>
                {
                    // _ShowConcertPopup had let the device sleep; that ends here, while input
                    // stays locked until StartWave.
                    _Input.Lock = App.KeepsAwake = true;
                    GoOn(index, isCovered);
                });
        });
    }

    private void GoOn(int index, bool isCovered)
    {
        var next = index + 1;
        if (isCovered)
        {
            Play();
            return;
        }
        // With 6 waves, index 0 (the opening) and index 5 (the last) leave with the START clip,
        // the others with the plain one.
        var isAnotherPart = index == 0 || next == _ApiData.Waves.Length;
        _MainLinker.PlayFade!(isAnotherPart ? PracticeAnimationDefine.CUTIN_START_FADE_OUT : PracticeAnimationDefine.CUTIN_FADE_OUT, Play);

        void Play()
        {
            // Done while the screen is covered; past the last wave it hides header and menu button
            // before _Play ends the practice.
            _SetHeader(next, PracticeHeaderLinkerModel.States.NextWave);
            _Play(next, isCovered ? PracticeAnimationDefine.CUTIN_START_FADE_IN : PracticeAnimationDefine.CUTIN_FADE_IN);
        }
    }

    private void EndFever(int index, PracticeWave wave)
    {
        (_IsFever, _IsEndFeverPlaying) = (false, true);
        _SetHeader(index, PracticeHeaderLinkerModel.States.FeverEnd);
        _ShowLog(index, LogMessageTypes.EndFever);
        _Timeline.Pause();
        _MainLinker.SetFeverEffectState!(false);
        _ViewModel.CutinFeverAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_FEVER_END).OnComplete(() =>
        {
            // Cleared before _OnWaveComplete, which would otherwise return, and with the log
            // already through nothing would call it again.
            _IsEndFeverPlaying = false;
            _Timeline.Resume();
            _OnWaveComplete(index, wave);
        });
    }
}
