/*
 * Leads the player from the end of an event's concert to the next scene. AskForResult fetches the
 * result by the kind of concert, and Show stores it, reports it and starts a queue of steps:
 * score, points, prizes, stories, and then the choice and the announcement of a further concert.
 * Each step gets a callback and must call it, at once or when its popup or animation is done, or
 * the queue stands still. The steps share the stored result, and the choice leaves its decision in
 * _leave, which runs after the last step.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Stages;
using static Define.Event;
using static Define.Stage;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Play.Concert;

// What the concert has brought, and what may follow it: another try, the next concert, or the practice that waits.
public sealed partial class EventConcertController
{
    private const int ResultBgm = 6, ClearSe = 26, GreatClearSe = 27;
    private const string BackKey = "";

    private EventConcertResultContents _result = null!;
    private StoryDetail[] _stories = [];
    /// <summary>
    /// Null means that no count of plays is known, which HasPlaysLeft takes as having some left.
    /// </summary>
    private TicketEventData? _tickets;

    /// <summary>Where the player has decided to go.</summary>
    private Action _leave = () => { };

    /// <summary>
    /// Builds a new linker at each reading, so no two scene changes share one.
    /// </summary>
    private StageSelectContentLinkerModel Stages => new() { EventId = Play.EventId, MstChapterId = Play.EventChapterId };

    /// <summary>
    /// ShowScore and ShowPoints make one of their panels visible and don't hide the others, so all
    /// of them have to be cleared here before another result is shown.
    /// </summary>
    private void HideResult()
    {
        _ViewModel.ResultAnim_State = _ViewModel.RaidResultScore_State = _ViewModel.TicketResultScore_State = ViewState.Invisible;
        _ViewModel.EventPointResult_State = _ViewModel.TicketEventPointNormalResult_State = _ViewModel.TicketEventPointSpResult_State = ViewState.Invisible;
        HideChoice();
    }

    private void HideChoice()
    {
        // Takes off the handler that Choose has pushed under the same key, so that the back key
        // can't decide a second time.
        _OSEvent.AndroidBackKey.Pop(BackKey);
        _ViewModel.StageSelectButton_State = _ViewModel.ReturnPracticeButton_State = _ViewModel.ScreenTapNext_State = ViewState.Invisible;
        OfferRetry(false);
    }

    /// <summary>
    /// The order of the tests matters: an anniversary concert uses its own request even if it takes
    /// tickets. Only the anniversary and normal ticket answers bring new ticket data; for the
    /// others, Show falls back on what the linker holds.
    /// </summary>
    private void AskForResult()
    {
        if (_Linker.EventType is EventTypes.RaidEvent)
            _Api(new ConcertEventResultPost(), (answer, _) => Show(answer, answer.ReleaseStoryList));
        else if (IsAnniversary)
            _Api(new AnniversaryEventConcertProductionResultPost(), (answer, _) => Show(answer, answer.ReleaseMainStoryDetails, answer.TicketEventData));
        else if (TakesTickets)
            _Api(new TicketEventConcertNormalResultPost(), (answer, _) => Show(answer, answer.ReleaseMainStoryDetails, answer.TicketEventData));
        else
            _Api(new TicketEventConcertProductionResultPost(), (answer, _) => Show(answer, answer.ReleaseMainStoryDetails));
    }

    private void Show(EventConcertResultContents result, StoryDetail[] stories, TicketEventData? tickets = null)
    {
        (_result, _stories, _tickets) = (result, stories, tickets ?? _Linker.TicketEventData);
        Report(result);
        // The linker's set outlives this step, and Prepare adds to it as well when a concert is
        // given up.
        if (_IsClear)
            _Linker.ClearConcertIds.Add(_Linker.ConcertId);
        var music = new SoundModel(Rpath.Bgm(ResultBgm));
        // The loop is set up on the model before it is handed to the sound as music.
        Define.Sound.SetLoop(music, Define.Sound.BgmType.Normal, ResultBgm);
        (_Sound.Bgm, _Sound.Voice) = (music, _ResultCharaVoice);

        // An encore is called for at once; other concerts that have appeared wait for the player's next step.
        SrvnQueue.Action[] end = _Linker.EventType is EventTypes.RaidEvent ? [Choose, AnnounceNext] : [AnnounceNext, Choose];
        // The queue starts only after the money has been updated. The last action is wrapped in a
        // lambda because Choose replaces _leave while the queue runs; passing the field itself
        // would keep the empty action it holds now.
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => SrvnQueue.Start(new([ShowScore, ShowPoints, GivePrizes, TellStories, .. end]), () => _leave()));
    }

    /// <summary>
    /// Unlike AskForResult, this has no case for anniversaries: they are reported as normal or
    /// special ticket concerts, depending on TakesTickets.
    /// </summary>
    private void Report(EventConcertResultContents result)
    {
        if (_Linker.EventType is EventTypes.RaidEvent)
            KpiEvents.Send("event_raid_concert_result", () => new Kpi.EventRaidConcertResult(_Linker, result, _IsSkip));
        else if (TakesTickets)
            KpiEvents.Send("event_ticket_concert_normal_result", () => new Kpi.EventTicketConcertNormalResult(_Linker, result, _IsSkip));
        else
            KpiEvents.Send("event_ticket_sp_concert_result", () => new Kpi.EventTicketSpConcertResult(_Linker, result, _IsSkip));
    }

    private void ShowScore(Action next)
    {
        // Decides between the two score panels: one with ranks, and one that measures the score
        // against what is needed to clear. Only one of them gets the queue's callback.
        var hasRanks = TakesTickets || IsAnniversary;
        _ViewModel.ConcertNameLabel = _MstConcert.name ?? "";
        // An encore's difficulty tells its level, too, and a story has none.
        _ViewModel.ConcertLevelLabel = _ConcertType is ConcertType.Scenario or ConcertType.AnniversaryEncore ? "" : $"Lv{Play.ConcertLevel}";
        _ViewModel.ConcertDifficult.SetState(_ConcertType, Play.ConcertLevel, dontShowLevel: false);
        _ViewModel.RankPlace_State = ViewStateUtil.IsVisible(hasRanks);
        (_ViewModel.ResultAnim_State, _ViewModel.ResultAnim) = (ViewState.Normal, new AnimModel().Add("result_in"));
        if (hasRanks)
        {
            _ViewModel.TicketResultScore_State = ViewState.Normal;
            // The flag for a new best score can only be true for a normal ticket result, as the
            // pattern fails for other types. The encore icon needs both an anniversary and a
            // concert that has appeared.
            _ViewModel.TicketResultScore.ActionArgs = new()
            {
                ConcertId = _Linker.ConcertId,
                EventType = _Linker.EventType,
                ConcertLevel = Play.ConcertLevel,
                ResultScore = Play.ResultScore,
                IsScoreUpdate = _result is TicketEventConcertNormalResultContents { IsScoreUpdate: true },
                IsAppearanceEncore = IsAnniversary && _result.AppearanceConcertId != 0,
                OnComplete = next,
            };
            return;
        }
        _ViewModel.RaidResultScore_State = ViewState.Normal;
        _ViewModel.RaidResultScore.ActionArgs = new()
        {
            AfterScore = Play.ResultScore,
            NeedTotalScore = ScoreToClear,
            ClearSe = Rpath.Se(_ConcertType is ConcertType.SP ? GreatClearSe : ClearSe),
            OnComplete = next,
        };
    }

    private void ShowPoints(Action next)
    {
        var (gained, special, before) = (_result.GainEventPoint, _result.GainSpecialEffectPoints, _result.CurrentEventPoint);
        // The type of the answer is tested before the kind of event, because only this type
        // carries the motivation before and after. What is neither this nor a raid gets the panel
        // that also takes level, score and boost.
        if (_result is TicketEventConcertNormalResultContents normal)
        {
            GrowFor("result_normal");
            _ViewModel.TicketEventPointNormalResult_State = ViewState.Normal;
            _ViewModel.TicketEventPointNormalResult.ActionArgs = new()
            {
                EventId = Play.EventId,
                GainPoint = gained,
                GainSpecialEffectPoints = special,
                CurrentPoint = before,
                BeforeMotivationValue = normal.BeforeMotivationExp,
                AfterMotivationValue = normal.AfterMotivationExp,
                OnComplete = next,
            };
        }
        else if (_Linker.EventType is EventTypes.RaidEvent)
        {
            GrowFor("result_raid");
            _ViewModel.EventPointResult_State = ViewState.Normal;
            _ViewModel.EventPointResult.ActionArgs = new() { GainPoint = gained, GainSpecialEffectPoints = special, CurrentPoint = before, OnComplete = next };
        }
        else
        {
            GrowFor("result_sp");
            _ViewModel.TicketEventPointSpResult_State = ViewState.Normal;
            _ViewModel.TicketEventPointSpResult.ActionArgs = new()
            {
                EventId = Play.EventId,
                ConcertId = _Linker.ConcertId,
                ConcertLevel = Play.ConcertLevel,
                Score = Play.ResultScore,
                MotivationLevel = _Linker.MotivationLevel,
                UseItem = _Linker.UseBoostItem,
                GainPoint = gained,
                GainSpecialEffectPoints = special,
                CurrentPoint = before,
                OnComplete = next,
            };
        }

        void GrowFor(string clip) => _ViewModel.ResultAnim = new AnimModel().Add(clip);
    }

    private void GivePrizes(Action next)
    {
        // Toasts are held back only if a card is among the rewards, until the popup reports that
        // its character has been shown. Without a card the lock is false from the start, so
        // nothing depends on that callback.
        ToastViewModel.Lock = Util.Card.GetEventRewardCardList(_result.EventRewardDatas).Any();
        _ViewModel.EventPointPrizePopup.ActionArgs = new()
        {
            EventRewards = _result.EventRewardDatas,
            PlayAfterCharaGetCallback = () => ToastViewModel.Lock = false,
            OnComplete = _ => next(),
        };
    }

    private void TellStories(Action next)
    {
        // Without stories no popup opens that could call back, so the step has to go on by itself.
        if (_stories.Length == 0)
        {
            next();
            return;
        }
        _ViewModel.MainStoryReleasePopup.ActionArgs = new()
        {
            EventId = Play.EventId,
            StoryDetails = _stories,
            AdvName = _result.AdvName,
            Gender = _result.Gender,
            NextSceneData = new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.StageSelect, ContentLinker = Stages }),
            OnComplete = _ => next(),
        };
    }

    /// <summary>A raid's concerts aren't counted: they wait until their time is over.</summary>
    private bool HasPlaysLeft => _Linker.EventType is EventTypes.RaidEvent || _tickets is null || _tickets.ConcertChallengeRemain > 0;

    /// <summary>Waits until the player knows how to go on. Whoever has done everything needs no choice.</summary>
    private void Choose(Action next)
    {
        // Taking tickets is enough by itself, as && binds before ||. Otherwise the concert must be
        // uncleared, no encore, and have plays left: a lost raid can be retried, a lost
        // anniversary concert with 0 challenges remaining can't.
        var canRetry = TakesTickets || !_IsClear && _ConcertType is not ConcertType.AnniversaryEncore && HasPlaysLeft;
        var hasChoice = canRetry || _Linker.IsPrevPractice;
        // From here on the player decides, so input has to be open before the buttons and the back
        // key are offered.
        _Input.Lock = false;
        _OSEvent.AndroidBackKey.Push(LeaveForStages, BackKey);
        // Either a tap anywhere or the button leads to the stages, never both; they share the same
        // action.
        _ViewModel.ScreenTapNext_State = ViewStateUtil.IsVisible(!hasChoice);
        _ViewModel.StageSelectButton_State = ViewStateUtil.IsVisible(hasChoice);
        OfferRetry(canRetry);
        _ViewModel.ReturnPracticeButton_State = ViewStateUtil.IsVisible(_Linker.IsPrevPractice);
        _ViewModel.ScreenTapNext = _ViewModel.StageSelectButton = LeaveForStages;
        _ViewModel.ReturnPracticeButton = () => Leave(_Linker.BackPractice!);
        // Cancelling changes nothing, so the choice stays open. Retiring takes away only the
        // retry; the button to the stages remains, since its visibility isn't worked out again.
        _ViewModel.RetryButton = _ViewModel.RetryAsideButton = () => Prepare(_Linker.ConcertId, onCancel: () => { }, onRetire: () => OfferRetry(false));

        void LeaveForStages() => Leave(ShowStages);

        void Leave(Action where)
        {
            // Only noted here and carried out at the end of the queue. In a raid, AnnounceNext
            // still follows and may offer another concert first.
            _leave = where;
            HideChoice();
            next();
        }
    }

    private void OfferRetry(bool isOffered)
    {
        // The same offer has two places: alone, or beside the button back to practice. At most one
        // is visible, and false hides both.
        _ViewModel.RetryButton_State = ViewStateUtil.IsVisible(isOffered && !_Linker.IsPrevPractice);
        _ViewModel.RetryAsideButton_State = ViewStateUtil.IsVisible(isOffered && _Linker.IsPrevPractice);
    }

    private void ShowStages() => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.StageSelect, ContentLinker = Stages });

    private void AnnounceNext(Action next)
    {
        // The id 0 means that no concert has appeared.
        if (_result.AppearanceConcertId == 0)
        {
            next();
            return;
        }
        _ViewModel.LvLabel = $"Lv{_result.AppearanceConcertLevel}";
        _ViewModel.EventIcon = Rpath.EventConcertApearanceIcon(Play.EventId);
        _ViewModel.AppearanceLabel = IsAnniversary ? "アンコール！" : "特別な合奏があらわれた！";
        // Replaces the arguments ShowScore gave this panel, so that the encore isn't shown in two
        // places.
        if (IsAnniversary)
            _ViewModel.TicketResultScore.ActionArgs = new() { HideEncoreIcon = true };
        // The preparation opens when the animation is over. Cancelling and retiring both go on
        // with the queue, which leads an anniversary to the choice and a raid to the place already
        // chosen.
        _ViewModel.ConcertAnim = new AnimModel().Add(IsAnniversary ? "cutin_start_concert_appearance_encore" : "cutin_start_concert_special")
            .OnComplete(() => Prepare(_result.AppearanceConcertId, next, next));
    }

    /// <summary>Opens the preparation of a concert that would be played in place of this one.</summary>
    private void Prepare(int concertId, Action onCancel, Action onRetire) => _ViewModel.PreparationPopupContent.ActionArgs = new()
    {
        StageType = StageType.Concert,
        MstId = concertId,
        EventId = Play.EventId,
        IsReplayConcert = true,
        IsParcticeToConcert = _Linker.IsPrevPractice,
        TicketEventData = _tickets,
        StageElement = _Linker.StageElement,
        PlayConcert = concert => _Linker.ReplayConcert!(concert),
        OnCancel = onCancel,
        OnRetire = () =>
        {
            // A concert given up goes into the same set as the cleared ones, so the set doesn't
            // prove a win.
            _Linker.ClearConcertIds.Add(concertId);
            onRetire();
        },
        OnExpired = code =>
        {
            // If the whole event is over, its stages are no goal any more and the player goes to
            // the own page; if only the concert is, the stages are shown. Neither way calls the
            // queue's callback, so _leave doesn't run.
            if (code == RvbExceptionCode.EVENT_EXPIRED)
                _ViewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.Mypage }) };
            else
                _ViewModel.ConcertExpiredPopup.ActionArgs = new() { OnComplete = _ => ShowStages() };
        },
    };
}
