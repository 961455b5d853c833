/*
 * Runs the result of a practice, from the request to the server until the steps begin. The
 * controller is called twice: PreLoad loads the farewell timeline and asks for the answer, and
 * Play later starts that timeline. Two things must then come together in whichever order, the
 * loaded assets and the middle of the farewell; both report to BeginWhenReady, which starts the
 * queue of steps once the second is there. The answer, the bond levels found in it and the two
 * flags are the state that these callbacks share.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Platform;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Client.Ui.Texts;
using Srvn.Timeline;
using static Define.Event;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Play.Results;

/// <summary>
/// Each part that a step reveals starts out Invisible, so nothing of the result shows over the
/// farewell until its step sets it to Normal.
/// </summary>
public sealed class ResultViewModel : ViewModelBase
{
    /// <summary>The way from the cards to the goals.</summary>
    public AnimModel? Anim;

    public BlurImageViewModel BlurImage = new();

    public ViewState Cards_State = ViewState.Invisible;
    /// <summary>
    /// The number is the place in the answer: its first card goes to ResultCard01, and so on.
    /// </summary>
    public ResultCardController ResultCard01 = new(), ResultCard02 = new(), ResultCard03 = new(), ResultCard04 = new(), ResultCard05 = new();
    public TapAction? SkipResultCardButton;
    public ViewState SkipResultCardButton_State = ViewState.Invisible;

    public ViewState UserRank_State = ViewState.Invisible;
    /// <summary>
    /// One bar made of two: a GainMeter drives both on the same scale.
    /// </summary>
    public RvbMeterViewModel UserRankBeforeMeter = new(), UserRankGainMeter = new();
    public string UserRankGainLabel = "";
    public TapAction? SkipResultUserRankButton;
    public ViewState SkipResultUserRankButton_State = ViewState.Invisible;
    public ViewState TapMark_State = ViewState.Invisible;

    public ViewState BondsUp_State = ViewState.Invisible;
    public AnimModel? BondsUpAnim;
    public StandCharaViewModel BondsUpStandChara = new();
    public string BondsUpNameLabel = "";
    public string BondsUpLevelLabel = "";
    /// <summary>
    /// Not created here, yet the bond step uses it without a check, so it must be set before the
    /// first level is told.
    /// </summary>
    public RubyText? BondsUpSerifBoxLabel;
    public SoundViewModel BondsUpVoice = new();
    public TapAction? BondsUpButton;
    public TapAction? SkipBondsUpButton;
    public ViewState SkipBondsUpButton_State = ViewState.Invisible;

    /// <summary>The line is whole, and waits for a tap.</summary>
    public ViewState BondsUpTapMark = ViewState.Invisible;

    public ViewState Achieve_State = ViewState.Invisible;
    public ResultAchieveController Achieve = new();
    public TapAction? NextButton;
    public ViewState NextButton_State = ViewState.Invisible;

    /// <summary>There is more to learn about ranks.</summary>
    public ViewState HelpLabel_State = ViewState.Invisible;
    public string HelpWords = "";
    public TapAction? HelpButton;
    public ViewState HelpButton_State = ViewState.Invisible;

    public HelpPopupController HelpPopup = new();
    public RankUpPopupController RankUpPopup = new();
    public BondsRewardGetPopupController BondsRewardGetPopup = new();
    /// <summary>
    /// Opened from the goals, through a callback that HandToAchieve passes on.
    /// </summary>
    public MultiPracticeResultDetailPopupController MultiPracticeResultDetailPopup = new();
    public DefaultPopupContoroller PresentReceiveOverflowPopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public StoryReleasePopupController StoryReleasePopup = new();
    public TutorialSkipPopupController TutorialSkipPopup = new();
}

/// <summary>
/// The result of a practice. While the students' points are still being counted it asks for the answer and loads everything;
/// then they wave goodbye, and it shows card by card what the practice has brought.
/// </summary>
public sealed partial class ResultController : Controller<ResultViewModel, ResultLinkerModel>
{
    /// <summary>
    /// Filled as the answer arrives; LoadAssets, TellBonds and GiveBondRewards all read it, so it
    /// must stay whole until the rewards are given.
    /// </summary>
    private readonly List<BondsUpData> _BondsUpList = [];
    private ResultViewModel _ViewModel = null!;
    private ResultLinkerModel _Linker = null!;
    private PracticeTimelineViewModel _farewell = new();
    /// <summary>
    /// Null until the server has answered; the steps rely on its being set.
    /// </summary>
    private PracticeResultContents? _ResultApiData;
    /// <summary>
    /// The first means that answer and assets are both there, the second that the farewell has
    /// reached its middle and the result has not yet begun.
    /// </summary>
    private bool _IsApiCompleted, _IsWaitApi;

    private PracticeData _PracticeApiData => _Linker.PracticeApiData;

    /// <summary>
    /// Builds a new array at each call, but with the same controllers, in the order of the answer's
    /// cards.
    /// </summary>
    private ResultCardController[] _Cards =>
        [_ViewModel.ResultCard01, _ViewModel.ResultCard02, _ViewModel.ResultCard03, _ViewModel.ResultCard04, _ViewModel.ResultCard05];

    protected override void _Action(ResultViewModel viewModel, ResultLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.HelpButton = () => viewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.StageResult };
        // PreLoad has to come first, since Play starts the timeline that it has made. Any other
        // state does nothing.
        if (args!.State == ResultLinkerModel.States.PreLoad)
            PreLoad();
        else if (args.State == ResultLinkerModel.States.Play)
            Play();
    }

    private void PreLoad()
    {
        (_IsApiCompleted, _IsWaitApi) = (false, false);
        _farewell = Farewell();
        // Handed over before loading starts, so that the owner of the timeline has it from the
        // beginning.
        _Linker.SetTimeline!(_farewell);
        // AskForResult reports done before the card pictures and voices are loaded, so
        // OnLoadComplete may come while assets are still on their way; BeginWhenReady waits for
        // those.
        SrvnTask.Start([_farewell.Load, AskForResult], () => _Linker.OnLoadComplete?.Invoke(_ResultApiData!));
    }

    /// <summary>Those who played first stand together once more; in its middle the result begins.</summary>
    private PracticeTimelineViewModel Farewell() => new()
    {
        TimelineData =
        [
            new()
            {
                TimelinePath = Rpath.PracticeEndTimeline(1, _Linker.SdVoiceIndex),
                CharacterData = Array.ConvertAll(_PracticeApiData.Waves[0].Characters, student =>
                {
                    // DeckIndex counts from 1: the student with index 3 is Characters[2].
                    var deck = _PracticeApiData.Characters[student.DeckIndex - 1];
                    return new PracticeCharacterModel { Order = student.PracticeOrder, CharacterId = deck.CharacterId, CostumeId = deck.CostumeId, InstrumentId = deck.InstrumentId };
                }),
            },
        ],
        OnHarfComplete = () =>
        {
            // The farewell goes on playing; this only says that the result may begin as soon as it
            // is loaded.
            _IsWaitApi = true;
            BeginWhenReady();
        },
    };

    /// <summary>
    /// When the server refuses, done is never called and nothing is loaded; the player is told and
    /// goes back to the stages.
    /// </summary>
    private void AskForResult(Action done) =>
        _Api(new PracticeResultPost().Body(new() { event_id = _PracticeApiData.EventId, practice_id = _PracticeApiData.StageId }), (answer, _) =>
        {
            // Holds toasts back until ShowGoals releases them, after the cards have gone.
            ToastViewModel.Lock = true;
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
            {
                // Stored only once the money is up to date, and before anything below can lead to
                // a step that reads it.
                _ResultApiData = answer;
                Report(answer);
                if (answer.UserRank!.IsRankUp)
                    MobileNotificationManager.CancelRecoveryNotification();
                // Has to precede LoadAssets, which takes the portraits and voices of these levels
                // from the list.
                FindBondsUps(answer.Cards);
                done();
                LoadAssets(answer);
            });
        }, _ => _Linker.ShowRefused!(() => _ChangeScene(StageSelect())));

    private void Report(PracticeResultContents answer)
    {
        switch (PracticeCast.EventTypeOf(_PracticeApiData))
        {
            case EventTypes.None:
                KpiEvents.Send("practice_result", () => new Kpi.PracticeResult(_PracticeApiData, answer, _Linker.IsTutorial));
                break;
            case EventTypes.RaidEvent:
                KpiEvents.Send("event_raid_practice_result", () => new Kpi.RaidEventPracticeResult(_PracticeApiData, answer));
                break;
            // Takes each remaining kind of event. Only the anniversary has a name of its own; the
            // others are reported as ticket events, all with the same contents.
            case var type:
                var name = type is EventTypes.AnniversaryEvent ? "event_anniversary_practice_result" : "event_ticket_practice_result";
                KpiEvents.Send(name, () => new Kpi.TicketEventPracticeResult(_PracticeApiData, answer));
                break;
        }
    }

    /// <summary>Every bond level once, even if two cards of its student have reached it.</summary>
    private void FindBondsUps(PracticeCardInfo[] cards)
    {
        // A controller may be preloaded again, and levels of an earlier practice must not be told
        // twice.
        _BondsUpList.Clear();
        foreach (var (i, card) in cards.Index())
        {
            var student = MasterUtil.Get<MstCards>(card.CardDetail!.MstCardId).mstCharacterId;
            // Compares the experience before and after: a card with 80 that gains 50 is checked
            // from 80 to 130, and several levels may come of it.
            foreach (var level in Util.Character.GetMstCharacterBondLevelList(student, card.BondsExp, card.BondsExp + card.GainBondsExp))
            {
                // The first card in the answer's order keeps the level, and it is that card which
                // plays the animation. A second card of the same student adds only levels not yet
                // listed.
                if (_BondsUpList.Exists(up => up.MstSerif.mstCharacterId == student && up.MstSerif.level == level))
                    continue;
                // A level without a line is logged and left out, so it is neither told nor asked
                // for rewards.
                if (MasterUtil.GetTable<MstCharacterBondSerifs>().FirstOrDefault(mst => mst.mstCharacterId == student && mst.level == level) is { } serif)
                    _BondsUpList.Add(new(_Cards[i], serif));
                else
                    Log.Error($"MstCharacterBondSerifs is null --> charaId{student}, lv{level}");
            }
        }
    }

    private void LoadAssets(PracticeResultContents answer)
    {
        // Bond portraits use costume 1, as the bond step does, not the one worn in the practice.
        // Lines without a voice are left out.
        string[] paths =
        [
            .. answer.Cards.Select(card => Rpath.CardResultCutin(card.CardDetail!.MstCardId, card.CardDetail.SettingIllustType == (int)Define.Card.SettingType.AfterOverLimit)),
            .. answer.ResultCharacters.Select(student => Rpath.StandChara(student.CharacterId, student.CostumeId)),
            .. _BondsUpList.Select(up => Rpath.StandChara(up.MstSerif.mstCharacterId, 1)),
            .. _BondsUpList.Where(up => up.MstSerif.voiceId != 0).Select(up => Rpath.Voice(up.MstSerif.mstCharacterId, up.MstSerif.voiceId)),
            .. answer.DropItems.Select(item => Rpath.Item(item.ItemId, item.ItemType)),
        ];
        // The same student or item can occur several times, so equal paths are loaded once.
        AssetManager.LoadList([.. paths.Distinct()], false, () =>
        {
            _IsApiCompleted = true;
            // Init builds the board and the meter that Play later uses, so it must be done before
            // the queue can start.
            HandToAchieve(ResultAchieveLinkerModel.States.Init, null);
            BeginWhenReady();
        });
    }

    /// <summary>
    /// Used twice: with Init and no callback to fill the goals unseen, then with Play and the
    /// queue's next.
    /// </summary>
    private void HandToAchieve(ResultAchieveLinkerModel.States state, Action? onComplete) => _ViewModel.Achieve.ActionArgs = new()
    {
        State = state,
        ApiData = _ResultApiData!,
        PracticeData = _PracticeApiData,
        IsTutorial = _Linker.IsTutorial,
        OnComplete = onComplete,
        ShowMultiResultDetailPopup = () => _ViewModel.MultiPracticeResultDetailPopup.ActionArgs = new()
        {
            StageId = _PracticeApiData.StageId,
            EventType = (int)PracticeCast.EventTypeOf(_PracticeApiData),
            PracticeResultDetails = _ResultApiData!.ResultDetails,
        },
    };

    private void Play()
    {
        _Linker.PlayBgm!();
        _Linker.PlaySdVoice!();
        // The middle of this timeline is what sets off the result.
        _farewell.Play(0, null);
    }

    private void BeginWhenReady()
    {
        // Called from both sides; whichever comes first returns here, and the later one starts the
        // result.
        if (!_IsApiCompleted || !_IsWaitApi)
            return;
        // Without a new signal from the farewell, a further call returns above and starts no
        // second queue.
        _IsWaitApi = false;
        if (_Linker.IsTutorial)
            TutorialSteps.Send(Define.Analytics.TutorialId.TransitionPracticeResult);
        // News is read here, so the answer decides now which extra steps follow the goals. Leave
        // runs when the last step has called next.
        SrvnQueue.Start(new([Blur, ShowCards, TellBonds, GiveBondRewards, RaiseRank, ShowGoals, .. News()]), Leave);
    }

    /// <summary>A bond level that a student has reached, and the card with which she has.</summary>
    private sealed record BondsUpData(ResultCardController CardController, MstCharacterBondSerifs MstSerif);
}
