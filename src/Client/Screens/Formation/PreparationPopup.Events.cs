/*
 * Covers what event stages add to the preparation popup: fetching their data, choosing level,
 * attribute, boost and item, and leaving when the event or concert is over. BeginEvent resets the
 * state, FetchEvent asks the server by kind of event, and TakeEvent keeps the attribute and end
 * time from the answer; ChooseLevel needs that answer and the formation's predictions. ShowEvent
 * fills the view, and the choices made there are stored in shared fields before the view is
 * refreshed. Failed requests end in Refuse, which closes the popup for an expired event or stage.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Stages;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

// What only the stages of events have: levels and attributes to choose, boosts, items, and concerts that don't wait for ever.
public sealed partial class PreparationPopupController
{
    /// <summary>
    /// Serves both as the popup answer that means not to go on and as the default for a saved event
    /// ID. No event matches it, since ID 0 is the main story.
    /// </summary>
    private const int NotSeen = 0;

    /// <summary>
    /// BeginEvent sets this back to 1 and the item to null, so a choice made for one stage isn't
    /// carried into the next.
    /// </summary>
    private int _Boost = 1;
    private Item? _CurrentUseBoostItem;

    /// <summary>When a concert that has appeared goes again, in seconds since the program's start.</summary>
    private double _end;

    private int[] EventIds => _Stage.EventId == 0 ? [] : [_Stage.EventId];

    /// <summary>
    /// An end of double.MaxValue means no time limit and is caught before the cast to int, which
    /// couldn't hold it. Otherwise the rest is rounded and kept from going below 0: with an end of
    /// 130 and a clock of 100.4 it is 30, and at 140 it is 0.
    /// </summary>
    private int RemainSeconds => _end == double.MaxValue ? int.MaxValue : Math.Max(0, (int)Math.Round(_end - GameClock.Time));

    private int Tickets => Util.StageSelect.TicketsOf(_Linker.TicketEventData, (int)_Stage.Element);

    /// <summary>What the formation is expected to reach, without boosts.</summary>
    private int Prediction => _Stage.BonusOf(_ApiData) + (Formation.TicketEventEvaluationPredictionValues.FirstOrDefault(value => value.StageLevel == _Stage.Level)?.EvaluationPredictionValue
        ?? Formation.EvaluationPredictionValue);

    private void BeginEvent()
    {
        (_Boost, _CurrentUseBoostItem, _end) = (1, null, double.MaxValue);
        // The comparison relies on the enum's order, with ticket events and anniversaries above
        // raids. An attribute of 0 is unknown and becomes Rhythm, so that FetchEvent has one to
        // send.
        if (_Stage.EventType > EventTypes.RaidEvent && _Linker.StageType is StageType.Concert)
            _Stage.Element = _Linker.StageElement == 0 ? AttributeType.Rhythm : (AttributeType)_Linker.StageElement;
    }

    /// <summary>
    /// The kind of event picks the request, and the answer's type picks the matching
    /// PreparationApiData constructor. Building that object also hands the answer's header to
    /// HeaderInfo, so the header changes before take runs.
    /// </summary>
    private void FetchEvent(Action<PreparationApiData> take)
    {
        var (type, id, element) = ((int)_Linker.StageType, _Linker.MstId, (int)_Stage.Element);
        switch (_Stage.EventType)
        {
            case EventTypes.RaidEvent:
                _Api(new RaidPreparationstageTypemstStageIdGet().Path(type, id), (answer, _) => take(new(answer)), Refuse);
                break;
            case EventTypes.AnniversaryEvent:
                _Api(new AnniversaryPreparationPost().Body(new() { stage_type = type, mst_stage_id = id, element = element, exec_auto_formation = true }), (answer, _) => take(new(answer)), Refuse);
                break;
            default:
                _Api(new TicketPreparationstageTypemstStageIdelementGet().Path(type, id, element), (answer, _) => take(new(answer)), Refuse);
                break;
        }
    }

    private void TakeEvent(PreparationApiData data)
    {
        // The server decides the attribute of these concerts. Where tickets are used the player
        // chooses it, and the answer must not overwrite that choice.
        if (_Stage is { EventId: not 0, Concert: not null, TakesTickets: false })
            _Stage.Element = (AttributeType)data.ConcertElement;
        // Seconds left are turned into a point on the local clock, so the countdown needs no
        // further requests. With 0 the end stays as it was, which after BeginEvent means no limit.
        if (data.ConcertRemainTime > 0)
            _end = GameClock.Time + data.ConcertRemainTime;
    }

    /// <summary>Tells whoever has opened this that event or concert are over; any other error is everybody's.</summary>
    private void Refuse(RvbExceptionModel error)
    {
        // Both codes count only if the caller can take them; without OnExpired even an expiry goes
        // to the general handler.
        if (error.Code is RvbExceptionCode.EVENT_EXPIRED or RvbExceptionCode.STAGE_EXPIRED && _Linker.OnExpired is not null)
            Expire(error.Code);
        else
            RvbExceptionManager.ThrowException(error);
    }

    /// <summary>
    /// The caller gets the code before the popup closes. The Expired result itself sets off neither
    /// OnCancel nor OnRetire in PreparationController.
    /// </summary>
    private void Expire(ulong code)
    {
        _Linker.OnExpired?.Invoke(code);
        _ClosePopup(_ViewModel, PreparationPopupViewModel.PopupState.Expired);
    }

    /// <summary>
    /// A null concert type means a practice. The raid cases must stay first, because the later ones
    /// ignore the event type and would catch raids too.
    /// </summary>
    private Util.TutorialReleaseType[] EventHelp() => (_Stage.EventType, _Stage.Concert?.concertType) switch
    {
        (EventTypes.RaidEvent, not null) => [Util.TutorialReleaseType.EventConcert],
        (EventTypes.RaidEvent, null) => [],
        (_, null) => [Util.TutorialReleaseType.TicketEventPractice],
        (_, ConcertType.SP) => [Util.TutorialReleaseType.TicketEventSpConcertPreparationPopup],
        (_, ConcertType.Anniversary) => [Util.TutorialReleaseType.TicketEventSpConcertPreparationPopup, Util.TutorialReleaseType.AnnivSpConcertPreparationPopup],
        (_, ConcertType.AnniversaryEncore) => [Util.TutorialReleaseType.AnnivEncoreConcertRelease],
        _ => [],
    };

    /// <summary>Begins with the level that brings most, or with the last one, if there is a choice.</summary>
    private void ChooseLevel()
    {
        // The first case that fits wins. In the last one the first level other than 0 counts: 0,
        // 3, 5 gives 3, while 0, 0, 0 finds nothing and is raised to 1. A stage that fits no case
        // keeps its level.
        if (_Stage.TakesTickets)
            _Stage.Level = BestLevel();
        else if (_Stage.HasFixedLevel)
            _Stage.Level = _ApiData.ConcertLevel;
        else if (_Stage.HasBonus)
            _Stage.Level = Math.Max(1, Array.Find([_ApiData.NowChallengeProductionConcertLevel, _ApiData.LastChallengeLevel, _ApiData.ReleaseProductionConcertMaxLevel], level => level != 0));
    }

    /// <summary>
    /// Each level is paired with the formation's prediction for it, and levels without one drop
    /// out; at least one pair must remain for First. The prediction plus the stage's bonus gives a
    /// rank, and the rank gives points. On a tie the lower level wins: 100, 150 and 150 points for
    /// levels 1 to 3 choose level 2.
    /// </summary>
    private int BestLevel() => EventRules.TicketConcertLevels(_Stage.Chapter.id)
        .Join(Formation.TicketEventEvaluationPredictionValues, level => level.level, value => value.StageLevel, (level, value) => (level.level, Points: level.PointsFor(level.RankOf(value.EvaluationPredictionValue + _Stage.Concert!.stageBonus))))
        .OrderByDescending(level => level.Points).ThenBy(level => level.level)
        .First().level;

    /// <summary>
    /// The predictions for all levels came with the formation, so a new level only needs the view
    /// redrawn, unlike a new attribute.
    /// </summary>
    private void SetLevel(int level)
    {
        _Stage.Level = level;
        _UpdateView();
    }

    /// <summary>
    /// Attribute 2 selects index 1, which AskForConcert would send as deck 2.
    /// </summary>
    private void SetElement(int element)
    {
        _Stage.Element = (AttributeType)element;
        // The first formations are made for one attribute each.
        _FormationIndex = element - 1;
        _UpdateApiData(null);
    }

    private void ShowEvent()
    {
        // Anniversaries have a single formation: there is none to begin with, nor a name to tell it by.
        _ViewModel.TeamNameContent_State = _ViewModel.SettingButton_State = ViewStateUtil.IsVisible(!_Stage.IsAnniversary);
        _ViewModel.Cautions_State = ViewStateUtil.IsVisible(_Stage.IsAnniversary);
        // Encores have the fixed level and let members play again who have played today; in other
        // anniversary concerts those members rest until everybody has had a turn.
        _ViewModel.CautionsLabel = _Stage.HasFixedLevel ? "今日演奏した部員も、\nアンコールに出られます。" : "演奏した部員は、みんなが\n終わるまでお休みします。";
        _ViewModel.BoostButton_State = ViewStateUtil.IsVisible(_Stage.HasGoal);
        // The pattern also fails when there is no concert, so practices don't show the button.
        _ViewModel.RetireButton_State = ViewStateUtil.IsVisible(_Stage is { HasFixedLevel: true, Concert.concertType: not ConcertType.Scenario });
        _ViewModel.RetireButton = () => _Linker.ShowConcertRetirePopup?.Invoke(new() { IsAnniversary = _Stage.IsAnniversary, OnComplete = Retire });
        // Without a goal the list is empty. Take stops at the number of toggles in the view, and
        // names count from 01, so index 0 is BoostButton01.
        foreach (var (i, boost) in (_Stage.HasGoal ? _ApiData.BoostDataArray : []).Take(_ViewModel.Count("BoostButton")).Index())
        {
            var toggle = (RvbToggleViewModel)_ViewModel[$"BoostButton{i + 1:00}"]!;
            toggle.Init = boost.BoostRate == _Boost;
            toggle.OnValueChange = isOn =>
            {
                // A change also switches the previous toggle off, and that call must not set the
                // rate. The second test spares a refresh when the rate is already the chosen one.
                if (!isOn || _Boost == boost.BoostRate)
                    return;
                _Boost = boost.BoostRate;
                ShowCost();
                _SetTeamInfo();
            };
        }
        ShowMotivation();
    }

    /// <summary>
    /// The popup closes only after the server has accepted; the Retire result then makes
    /// PreparationController call OnRetire. A refusal goes to Refuse and may end in Expire.
    /// </summary>
    private void Retire(int answer)
    {
        if (answer != NotSeen)
            _Api(new ConcertEventRetirePost().Body(new() { concert_id = _Linker.MstId }), (_, _) =>
            {
                KpiEvents.Send("event_raid_concert_retire", () => new Kpi.EventRaidConcertRetire(_Stage.EventId, _Stage.Concert!, _ApiData.ConcertLevel, (int)_Stage.Element));
                _ClosePopup(_ViewModel, PreparationPopupViewModel.PopupState.Retire);
            }, Refuse);
    }

    /// <summary>How much more eager everybody will be after a concert with tickets.</summary>
    private void ShowMotivation()
    {
        _ViewModel.MotivationMeterContent_State = ViewStateUtil.IsVisible(_Stage.TakesTickets);
        if (!_Stage.TakesTickets)
            return;
        var level = MasterUtil.First(EventRules.TicketConcertLevels(_Stage.Chapter.id), row => row.level == _Stage.Level);
        var most = MasterUtil.GetTable<MstTicketEventMotivationLevels>()[^1].needTotalExp;
        // The gain of one concert is multiplied by the number of runs and capped at the top
        // level's total: 900 plus 3 times 40 is 1,020, but 1,000 if that is the most.
        var after = Math.Min(most, _ApiData.MotivationExp + level.MotivationExpFor(level.RankOf(Prediction)) * _ChallengeCount);
        var levels = Util.StageSelect.GetPlayerMotivationLevelsInfo(after);
        // The meter spans the level reached after the concert, not the present one.
        float[] size = [levels.CurrentMstMotivationLevel.needTotalExp, levels.NextMstMotivationLevel.needTotalExp];
        var isRising = levels.CurrentLevel > _ApiData.MotivationLevel;
        _ViewModel.MotivationIconContentArrow_State = _ViewModel.AfterMotivationIcon_State = ViewStateUtil.IsVisible(isRising);
        _ViewModel.MotivationMaxEffect_State = ViewStateUtil.IsVisible(after >= most);
        _ViewModel.CurrentMotivationIcon = Rpath.EventMotivationIcon(_Stage.EventId, _ApiData.MotivationLevel);
        _ViewModel.AfterMotivationIcon = Rpath.EventMotivationIcon(_Stage.EventId, levels.CurrentLevel);
        // When the level rises, present experience lies below the meter's start and is lifted to
        // it: 900 on a meter from 1,000 to 1,500 is drawn at 1,000.
        _ViewModel.CurrentMotivationMeter = new() { Size = size, InitValue = Math.Max(_ApiData.MotivationExp, size[0]) };
        _ViewModel.AfterMotivationMeter = new() { Size = size, InitValue = after };
        (_ViewModel.CurrentMotivationLabel, _ViewModel.MaxMotivationLabel) = ($"{after:N0}", $"{levels.NextMstMotivationLevel.needTotalExp:N0}");
    }

    /// <summary>What the evaluation shows of an event beside the score.</summary>
    private EvaluateEventModel? EvaluateEvent() => _Stage.EventId == 0 ? null : new()
    {
        EventId = _Stage.EventId,
        EventType = _Stage.EventType,
        ConcertLevel = _Stage.Level,
        CurrentScore = _ApiData.CurrentEvaluationPredictionValue,
        Boost = _Boost,
        SpecialPoint = Formation.SpBonusPoint,
        MotivationLevel = _ApiData.MotivationLevel,
        HaveTicketNum = Tickets,
        TicketElement = _Stage.TakesTickets ? _Stage.Element : AttributeType.None,
        UseBoostItem = _CurrentUseBoostItem,
        ShowBoostItems = ShowBoostItems,
        ShowDetail = () => _Linker.ShowEventPointDetailPopup?.Invoke(new()
        {
            EventId = _Stage.EventId,
            ConcertId = _Linker.MstId,
            ConcertLevel = _Stage.Level,
            EvaluatePoint = Prediction,
            SpecialEffectPoint = Formation.SpBonusPoint,
            MotivationLevel = _ApiData.MotivationLevel,
            UseItem = _CurrentUseBoostItem,
        }),
    };

    private void ShowBoostItems() => _Linker.ShowUsePointBoostItemPopup?.Invoke(new()
    {
        ItemList = _ApiData.EventPointBoostItems,
        UseCheckItem = _CurrentUseBoostItem,
        UseItemCallback = UseBoostItem,
    });

    /// <summary>
    /// Both item popups report here. The choice is only kept; AskForConcert sends its ID with
    /// anniversary and goal concerts, or 0 if it is null.
    /// </summary>
    private void UseBoostItem(Item? item)
    {
        _CurrentUseBoostItem = item;
        _SetTeamInfo();
    }
}
