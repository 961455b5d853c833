/*
 * Runs an event concert from the opening of its scene to the request for its result. _Action
 * prepares the sounds and a linker whose callbacks join this controller to the stage, and Open
 * passes that linker on if the stage's prefab exists. Perform then starts the timeline, which
 * calls back here for cut-ins and boosts, shown through the shared view model. Complete ends the
 * performance and asks for the result, after a curtain call where the stage offers one. Perform
 * must wait for OnLoaded, because the stage fills in PlayTimeline just before it reports that.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Stories;
using Clubroom.Engine.Window;
using Clubroom.Protocol.Rules;
using static Define.ConcertDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Play.Concert;

public sealed class EventConcertViewModel : ConcertShowViewModel
{
    /// <summary>
    /// ShowCutIn fills one of the two, by the side the stage names, and leaves the other untouched.
    /// </summary>
    public EventConcertCutInController LeftCutIn = new(), RightCutIn = new();
    public ConcertMotivationContentController TicketEventMotivationtContent = new();
    public ConcertBoostItemContentController TicketEventBoostItemContent = new();
    public TapAction? SkipButton;
    public ViewState SkipButton_State = ViewState.Invisible;

    /// <summary>The sheet of the result, and what was played.</summary>
    public AnimModel? ResultAnim;
    public ViewState ResultAnim_State;
    public string ConcertNameLabel = "", ConcertLevelLabel = "";
    public ConcertDifficultIconViewModel ConcertDifficult = new();

    /// <summary>Keeps room for the rank before the name.</summary>
    public ViewState RankPlace_State;

    public EventConcertResultScoreController RaidResultScore = new();
    public ConcertResultScoreController TicketResultScore = new();
    public EventPointResultController EventPointResult = new();
    public TicketEventPointNormalResultController TicketEventPointNormalResult = new();
    public EventPointResultSpController TicketEventPointSpResult = new();
    public ViewState RaidResultScore_State, TicketResultScore_State, EventPointResult_State, TicketEventPointNormalResult_State, TicketEventPointSpResult_State;
    public EventPointPrizePopupController EventPointPrizePopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();

    /// <summary>Announces the concert that comes next.</summary>
    public AnimModel? ConcertAnim;
    public string AppearanceLabel = "", LvLabel = "";
    public Asset? EventIcon;

    public TapAction? StageSelectButton, ReturnPracticeButton, RetryButton, ScreenTapNext;
    public ViewState StageSelectButton_State, ReturnPracticeButton_State, RetryButton_State, ScreenTapNext_State;

    /// <summary>The same as <see cref="RetryButton"/>, less loud: a practice waits.</summary>
    public TapAction? RetryAsideButton;
    public ViewState RetryAsideButton_State;

    public PreparationController PreparationPopupContent = new();
    public ConcertExpiredPopupController ConcertExpiredPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();
}

public sealed class EventConcertView : ConcertShowView<EventConcertViewModel>;

/// <summary>
/// A concert of an event, in the scene of the practices, between two of whose waves it may have appeared. The server has worked
/// it out whole before it begins.
/// </summary>
public sealed partial class EventConcertController : Controller<EventConcertViewModel, EventConcertLinkerModel>
{
    private const string SkipKey = "ConcertSkip";

    private EventConcertViewModel _ViewModel = null!;
    private EventConcertLinkerModel _Linker = null!;
    private MstEventConcerts _MstConcert = null!;
    private ConcertShow _show = null!;
    private EventConcertTimelineLinkerModel _TimelineLinker = null!;
    private SoundModel _Bgm = null!, _ResultCharaVoice = null!;
    /// <summary>
    /// Runs parallel to Play.Cutins: one index gives both a cut-in and its voice.
    /// </summary>
    private SoundModel[] _CutinVoiceList = [];
    /// <summary>
    /// Index of the cut-in handled last, so that a repeated call for it does nothing; -1 before the
    /// first, since 0 is a valid index.
    /// </summary>
    private int _cutIn;
    private bool _IsSkip;

    protected override string _SharedPath => "Assets/App/Scenes/Practice/AssetBundles/EventConcert.prefab";

    private EventConcertContents Play => _Linker.ApiData;

    private ConcertType _ConcertType => (ConcertType)_MstConcert.eventConcertType;

    private bool IsAnniversary => _ConcertType is ConcertType.Anniversary or ConcertType.AnniversaryEncore;

    private bool IsSpecialStage => (ConcertStageType)_MstConcert.stageType is ConcertStageType.Special;

    /// <summary>
    /// Rests on the numeric order of ConcertType: only types below SP count, so a new type must be
    /// placed on the right side of it.
    /// </summary>
    private bool TakesTickets => _Linker.EventType is not EventTypes.RaidEvent && _ConcertType < ConcertType.SP;

    private ConcertRank Rank => _MstConcert.RankOf(_Linker.EventType, Play.ConcertLevel, Play.ResultScore);

    private int ScoreToClear => _MstConcert.ScoreToClear(_Linker.EventType, Play.ConcertLevel);

    /// <summary>
    /// Reaching the goal exactly is enough: with a goal of 5,000, a score of 5,000 clears and 4,999
    /// does not.
    /// </summary>
    private bool _IsClear => Play.ResultScore >= ScoreToClear;

    /// <summary>
    /// The order matters: the fields come first because the properties read them, _show and the
    /// sounds must exist before TimelineLinker uses them, and Open comes last because it may
    /// replace PlayConcert.
    /// </summary>
    protected override void _Action(EventConcertViewModel viewModel, EventConcertLinkerModel? args)
    {
        (_ViewModel, _Linker, _MstConcert, _cutIn, _IsSkip) = (viewModel, args!, MasterUtil.Get<MstEventConcerts>(args!.ConcertId), -1, false);
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = SceneDefine.ContentId.RaidConcert.ToString() });
        HideResult();
        _Sound.Bgm = null;
        _show = new(viewModel, Play, new(_MstConcert.name ?? "", Play.ConcertLevel, ScoreToClear), args.BoostRate * _MstConcert.stageBonus,
            costumeId: IsSpecialStage ? Define.Character.STAGE_COSTUME : 0, _Sound);
        LoadSounds();
        viewModel.SkipButton_State = ViewState.Invisible;
        viewModel.SkipButton = Skip;

        _TimelineLinker = TimelineLinker();
        args.PlayConcert = Perform;
        // The stage sets its own ActionEnd when its _Action runs. Where none was opened it stays
        // null, and only this controller ends.
        args.ActionEnd = () =>
        {
            _TimelineLinker.ActionEnd?.Invoke();
            _ActionEnd();
        };
        App.KeepsAwake = true;
        // Complete also lets the device sleep again; this covers a scene that is left before the
        // concert has ended.
        OnActionEnd = () => App.KeepsAwake = false;
        var (students, stage) = (Play.Characters.Length, _MstConcert.stageType);
        if (IsAnniversary)
            Open(args.AnniversaryConcertTimeline!, Rpath.AnniversaryConcertTimelinePrefab(Play.EventId, students, stage));
        else
            Open(args.ConcertTimeline!, IEventAssetPathFactory.CreateEvent(Play.EventId).GetEventConcertTimelinePrefabPath(students, stage));
    }

    /// <summary>Without a stage to play on, only the result is left to show.</summary>
    private void Open(EventConcertTimelineController stage, string path)
    {
        // The path depends on the number of students and the stage type, so a prefab may exist for
        // one line-up and not for another.
        if (AssetManager.Contains(path))
        {
            (stage.LoadPath, stage.ActionArgs) = (path, _TimelineLinker);
            return;
        }
        // Takes the place of Perform, which would call a PlayTimeline that nobody has set.
        _Linker.PlayConcert = Complete;
        // Normally the stage reports this; without one, the scene has to do it or whoever waits
        // for it would hear nothing.
        _Linker.OnLoaded?.Invoke();
    }

    private void LoadSounds()
    {
        // Any ChangeBgmId other than 0 wins; after it an anniversary takes the music found by
        // MusicId, and only the remaining concerts use concertBgmId.
        var bgm = Play.ChangeBgmId != 0 ? Play.ChangeBgmId
            : IsAnniversary ? MasterUtil.Get<MstAnnivEventProdConcertMusics>(_Linker.MusicId).bgmId
            : _MstConcert.concertBgmId;
        _Bgm = new(Rpath.Bgm(bgm));
        // Draws one of the performers at random to speak for the result. There must be at least
        // one: for an empty array Next(0) gives 0 and the index throws.
        var speaker = Play.Characters[Random.Shared.Next(Play.Characters.Length)].MstCharaId;
        _ResultCharaVoice = ConcertShow.Voice(speaker, Rank switch { ConcertRank.S => 130, ConcertRank.A => 129, _ => 128 });

        // Whoever is shown twice with rare cards has something else to say the second time.
        HashSet<(int, int)> said = [];
        // The set holds pairs of student and voice, and Add is false for a pair it already has.
        // Two SR cards of one student therefore give 120 and then 121, and a third gives 121
        // again. An SR and a higher card give 120 and 122, since their pairs differ. N and R have
        // the same number twice and just repeat themselves.
        _CutinVoiceList = Array.ConvertAll(Play.Cutins, cutIn =>
        {
            var card = MasterUtil.Get<MstCards>(cutIn.CutinCardId);
            var (voice, other) = (Define.Rarity.RarityType)card.rarity switch { Define.Rarity.RarityType.N => (118, 118), Define.Rarity.RarityType.R => (119, 119), Define.Rarity.RarityType.SR => (120, 121), _ => (122, 123) };
            return ConcertShow.Voice(card.mstCharacterId, said.Add((card.mstCharacterId, voice)) ? voice : other);
        });
    }

    private EventConcertTimelineLinkerModel TimelineLinker()
    {
        var stage = new EventConcertTimelineLinkerModel
        {
            ConcertId = _Linker.ConcertId,
            EventId = Play.EventId,
            EventType = _Linker.EventType,
            EventConcertType = _ConcertType,
            ApiData = Play,
            UseBoostItem = _Linker.UseBoostItem,
            MotivationLevel = _Linker.MotivationLevel,
            EventPoint = _Linker.EventPoint,
            MusicId = _Linker.MusicId,
            IsClear = _IsClear,
            GetCutinCharaId = index => Play.Cutins.ElementAtOrDefault(index) is { } cutIn ? MasterUtil.Get<MstCards>(cutIn.CutinCardId).mstCharacterId : 0,
            OnCutIn = ShowCutIn,
            OnCutinAnim = (index, time, side) =>
            {
                // Keeps to the rule of ShowCutIn: a card that scored 0 gets no movement, as it
                // gets no picture or voice.
                if (Play.Cutins.ElementAtOrDefault(index) is { CardScore: > 0 })
                    _ViewModel.CutInAction?.Invoke(time, side);
            },
            OnTicketEventBoost = ShowBoost,
            OnComplete = Complete,
            OnLoaded = () => _Linker.OnLoaded?.Invoke(),
        };
        // Needs _show and _Bgm, so this method can only run after both have been made in _Action.
        _show.Follow(stage, _Bgm);
        return stage;
    }

    private void Perform()
    {
        _Input.Lock = false;
        // The back key does what the skip button does; the key names this entry so that Skip and
        // Complete can take it off again.
        _OSEvent.AndroidBackKey.Push(Skip, SkipKey);
        _ViewModel.SkipButton_State = ViewState.Normal;
        _TimelineLinker.PlayTimeline!();
    }

    /// <summary>
    /// Stops the music and sends the timeline on, but does not ask for the result: that stays with
    /// Complete.
    /// </summary>
    private void Skip()
    {
        _IsSkip = true;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        _Bgm.State = SoundModel.States.Stop;
        _TimelineLinker.SkipTimeline!();
    }

    private void ShowCutIn(int index, CutInType side)
    {
        // An index outside the list yields null and is ignored, so the voice list, which has the
        // same length, can be indexed below.
        if (index == _cutIn || Play.Cutins.ElementAtOrDefault(index) is not { } cutIn)
            return;
        // Set before the score is looked at, so a card without a score also counts as handled.
        _cutIn = index;
        if (cutIn.CardScore == 0)
            return;
        _Sound.Voice = _CutinVoiceList[index];
        (side is CutInType.Left ? _ViewModel.LeftCutIn : _ViewModel.RightCutIn).ActionArgs = new()
        {
            CutinData = cutIn,
            CutInType = side,
            IsSpecialStage = IsSpecialStage,
        };
    }

    /// <summary>Tells of what makes the event's points more. A concert that misses its goal brings none.</summary>
    private bool ShowBoost(LogType type)
    {
        // An anniversary is let through even below its goal; other concerts must clear first.
        if (!IsAnniversary && !_IsClear)
            return false;
        // Each call answers for one type only. Motivation at level 0, a missing item or another
        // type ends in false, and the view model stays as it was.
        if (type is LogType.Motivation && _Linker.MotivationLevel > 0)
            _ViewModel.TicketEventMotivationtContent.ActionArgs = new() { EventId = Play.EventId, MotivationLevel = _Linker.MotivationLevel };
        else if (type is LogType.BoostItem && _Linker.UseBoostItem is { } item)
            _ViewModel.TicketEventBoostItemContent.ActionArgs = new() { BoostItem = item };
        else
            return false;
        return true;
    }

    /// <summary>
    /// Reached from the stage through OnComplete, or directly as PlayConcert when no stage could be
    /// opened, so it must not rely on the timeline having run.
    /// </summary>
    private void Complete()
    {
        App.KeepsAwake = false;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        _ViewModel.SkipButton_State = ViewState.Invisible;
        _show.End();
        // Set by the stage once it is ready, and null without one. The curtain call receives
        // AskForResult as its completion action, so the result waits for it.
        if (_TimelineLinker.CurtainCall is { } curtainCall)
            curtainCall(AskForResult);
        else
            AskForResult();
    }
}
