using Clubroom.Client.Play;
using Clubroom.Client.Screens.Analytics;
using Clubroom.Client.Screens.Stages;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

// What only the stages of events have: levels and attributes to choose, boosts, items, and concerts that don't wait for ever.
public sealed partial class PreparationPopupController
{
    private const int NotSeen = 0;

    private int _Boost = 1;
    private Item? _CurrentUseBoostItem;

    /// <summary>When a concert that has appeared goes again, in seconds since the program's start.</summary>
    private double _end;

    private int[] EventIds => _Stage.EventId == 0 ? [] : [_Stage.EventId];

    private int RemainSeconds => _end == double.MaxValue ? int.MaxValue : Math.Max(0, (int)Math.Round(_end - GameClock.Time));

    private int Tickets => Util.StageSelect.TicketsOf(_Linker.TicketEventData, (int)_Stage.Element);

    /// <summary>What the formation is expected to reach, without boosts.</summary>
    private int Prediction => _Stage.BonusOf(_ApiData) + (Formation.TicketEventEvaluationPredictionValues.FirstOrDefault(value => value.StageLevel == _Stage.Level)?.EvaluationPredictionValue
        ?? Formation.EvaluationPredictionValue);

    private void BeginEvent()
    {
        (_Boost, _CurrentUseBoostItem, _end) = (1, null, double.MaxValue);
        if (_Stage.EventType > EventTypes.RaidEvent && _Linker.StageType is StageType.Concert)
            _Stage.Element = _Linker.StageElement == 0 ? AttributeType.Rhythm : (AttributeType)_Linker.StageElement;
    }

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
        if (_Stage is { EventId: not 0, Concert: not null, TakesTickets: false })
            _Stage.Element = (AttributeType)data.ConcertElement;
        if (data.ConcertRemainTime > 0)
            _end = GameClock.Time + data.ConcertRemainTime;
    }

    /// <summary>Tells whoever has opened this that event or concert are over; any other error is everybody's.</summary>
    private void Refuse(RvbExceptionModel error)
    {
        if (error.Code is RvbExceptionCode.EVENT_EXPIRED or RvbExceptionCode.STAGE_EXPIRED && _Linker.OnExpired is not null)
            Expire(error.Code);
        else
            RvbExceptionManager.ThrowException(error);
    }

    private void Expire(ulong code)
    {
        _Linker.OnExpired?.Invoke(code);
        _ClosePopup(_ViewModel, PreparationPopupViewModel.PopupState.Expired);
    }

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

    /// <summary>Begins with the level that brings most, or with the last one.</summary>
    private void ChooseLevel()
    {
        if (_Stage.TakesTickets)
            _Stage.Level = BestLevel();
        else if (_Stage.HasBonus)
            _Stage.Level = Math.Max(1, Array.Find([_ApiData.NowChallengeProductionConcertLevel, _ApiData.LastChallengeLevel, _ApiData.ReleaseProductionConcertMaxLevel], level => level != 0));
    }

    private int BestLevel() => EventRules.TicketConcertLevels(_Stage.Chapter.id)
        .Join(Formation.TicketEventEvaluationPredictionValues, level => level.level, value => value.StageLevel, (level, value) => (level.level, Points: level.PointsFor(level.RankOf(value.EvaluationPredictionValue + _Stage.Concert!.stageBonus))))
        .OrderByDescending(level => level.Points).ThenBy(level => level.level)
        .First().level;

    private void SetLevel(int level)
    {
        _Stage.Level = level;
        _UpdateView();
        _Input.Lock = false;
    }

    private void SetElement(int element)
    {
        _Stage.Element = (AttributeType)element;
        // The first formations are made for one attribute each.
        _FormationIndex = element - 1;
        _UpdateApiData(null);
    }

    private void ShowEvent()
    {
        _ViewModel.TeamNameContent_State = ViewStateUtil.IsVisible(!_Stage.IsAnniversary);
        _ViewModel.Cautions_State = ViewStateUtil.IsVisible(_Stage.Concert?.concertType is ConcertType.Anniversary);
        _ViewModel.BoostButton_State = ViewStateUtil.IsVisible(_Stage.HasGoal);
        var canRetire = _Stage.EventType is EventTypes.RaidEvent ? _Stage.Concert is { concertType: not ConcertType.Scenario } : _Stage.Concert?.concertType is ConcertType.AnniversaryEncore;
        _ViewModel.RetireButton_State = ViewStateUtil.IsVisible(canRetire);
        _ViewModel.RetireButton = () => _Linker.ShowConcertRetirePopup?.Invoke(new() { IsAnniversary = _Stage.IsAnniversary, OnComplete = Retire });
        foreach (var (i, boost) in (_Stage.HasGoal ? _ApiData.BoostDataArray : []).Take(_ViewModel.Count("BoostButton")).Index())
        {
            var toggle = (RvbToggleViewModel)_ViewModel[$"BoostButton{i + 1:00}"]!;
            toggle.Init = boost.BoostRate == _Boost;
            toggle.OnValueChange = isOn =>
            {
                if (!isOn || _Boost == boost.BoostRate)
                    return;
                _Boost = boost.BoostRate;
                ShowCost();
                _SetTeamInfo();
            };
        }
        ShowMotivation();
    }

    private void Retire(int answer)
    {
        if (answer == NotSeen)
            _Input.Lock = false;
        else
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
        var after = Math.Min(most, _ApiData.MotivationExp + level.MotivationExpFor(level.RankOf(Prediction)) * _ChallengeCount);
        var levels = Util.StageSelect.GetPlayerMotivationLevelsInfo(after);
        float[] size = [levels.CurrentMstMotivationLevel.needTotalExp, levels.NextMstMotivationLevel.needTotalExp];
        _ViewModel.CurrentMotivationIcon = Rpath.EventMotivationIcon(_Stage.EventId, _ApiData.MotivationLevel);
        _ViewModel.AfterMotivationIcon = Rpath.EventMotivationIcon(_Stage.EventId, levels.CurrentLevel);
        _ViewModel.CurrentMotivationMeter = new() { Size = size, InitValue = Math.Max(_ApiData.MotivationExp, size[0]) };
        _ViewModel.AfterMotivationMeter = new() { Size = size, InitValue = after };
        (_ViewModel.CurrentMotivationLabel, _ViewModel.MaxMotivationLabel) = ($"{after}", $"{levels.NextMstMotivationLevel.needTotalExp}");
    }

    /// <summary>What the evaluation shows of an event beside the score.</summary>
    private EvaluateEventModel? EvaluateEvent() => _Stage.EventId == 0 ? null : new()
    {
        EventId = _Stage.EventId,
        EventType = _Stage.EventType,
        ConcertLevel = _Stage.EventType is EventTypes.RaidEvent ? _ApiData.ConcertLevel : _Stage.Level,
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

    private void UseBoostItem(Item? item)
    {
        _CurrentUseBoostItem = item;
        _SetTeamInfo();
        ViewMono.RefreshAll();
    }

    /// <summary>Before a great concert the player is reminded of an item to use, and of students who could be more eager.</summary>
    private void ConfirmBoost()
    {
        var held = Array.Find(_ApiData.EventPointBoostItems, item => item.ItemNum > 0);
        if (_CurrentUseBoostItem is not null || held is null || _LocalData.Load(LocalDataKeys.EventBoostItemUseConfirmCheckBox, NotSeen) == _Stage.EventId)
        {
            ConfirmMotivation();
            return;
        }
        _Linker.ShowConfirmPointBoostItemPopup?.Invoke(new()
        {
            SelectedItem = held,
            EventId = _Stage.EventId,
            UseItemCallback = UseBoostItem,
            OnComplete = answer => GoOn(answer, ConfirmMotivation),
        });
    }

    private void ConfirmMotivation()
    {
        if (_ApiData.MotivationLevel == MasterUtil.GetTable<MstTicketEventMotivationLevels>()[^1].level)
            _StartEventConcert();
        else
            _Linker.ShowConfirmMotivationPopup?.Invoke(new()
            {
                MotivationExp = _ApiData.MotivationExp,
                EventId = _Stage.EventId,
                OnYesCallback = _StartEventConcert,
                OnComplete = answer => GoOn(answer, () => { }),
            });
    }

    private void GoOn(int answer, Action then)
    {
        if (answer == NotSeen)
            _Input.Lock = false;
        else
            then();
    }

    private void _StartEventConcert()
    {
        EventConcertLinkerModel concert = new()
        {
            ConcertId = _Stage.Concert!.id,
            EventType = _Stage.EventType,
            CurrentScore = _ApiData.CurrentEvaluationPredictionValue,
            IsPrevPractice = _Linker.IsParcticeToConcert,
            ConsumeSp = TotalCost,
            BoostRate = _Boost,
            StageElement = (int)_Stage.Element,
            TicketEventData = _Linker.TicketEventData,
        };
        Action<Action> play = done => AskForConcert(concert, done);
        if (!_Linker.PlaysElsewhere)
        {
            Begin(R.Scenes.Practice, done => play(done), () => new PracticeLinker { EventConcertLinker = concert });
            return;
        }
        SrvnTask.Start([Speak, done => play(done)], () =>
        {
            _ClosePopup(_ViewModel, PreparationPopupViewModel.PopupState.StartEventConcert);
            _Linker.PlayConcert?.Invoke(concert);
        });
    }

    private void AskForConcert(EventConcertLinkerModel concert, Action done)
    {
        var (eventId, id, deck, level, item) = (_Stage.EventId, concert.ConcertId, _FormationIndex + 1, _Stage.Level, _CurrentUseBoostItem?.ItemId ?? 0);
        if (_Stage.EventType is EventTypes.RaidEvent)
            _Api(new ConcertEventPlayPost().Body(new() { deck_id = deck, boost = _Boost, event_id = eventId, concert_id = id }), (answer, _) => Take(() => concert.ApiData = answer), Refuse);
        else if (_Stage.IsAnniversary)
            _Api(new AnniversaryEventConcertProductionPlayPost().Body(new() { deck_id = deck, event_id = eventId, concert_id = id, concert_level = level, point_boost_item_id = item }),
                (answer, _) => Take(() => concert.AnniversaryApiData = answer), Refuse);
        else if (_Stage.HasGoal)
            _Api(new TicketEventConcertProductionPlayPost().Body(new() { deck_id = deck, event_id = eventId, concert_id = id, concert_level = level, boost = _Boost, point_boost_item_id = item }),
                (answer, _) => Take(() => concert.TicketSpApiData = answer), Refuse);
        else
            _Api(new TicketEventConcertNormalPlayPost().Body(new()
            {
                deck_id = deck,
                event_id = eventId,
                concert_id = id,
                concert_level = level,
                element = (int)_Stage.Element,
                play_count = _ChallengeCount,
                remember_exec_count = _RememberChallengeCount,
            }), (answer, _) => Take(() => concert.TicketNormalApiData = answer), Refuse);

        void Take(Action take)
        {
            take();
            if (_Stage is { HasBonus: true, Concert.concertType: not ConcertType.AnniversaryEncore } && concert.TicketEventData is { } left)
                left.ConcertChallengeRemain--;
            Report(concert);
            Platform.MobileNotificationManager.SendRecoveryNotification(Define.MobileNotification.NotificationId.Sp, TotalCost);
            done();
        }
    }

    private void Report(PracticeData practice)
    {
        var stage = _Stage.Practice!;
        if (_Stage.EventType is EventTypes.None)
            KpiEvents.Send("practice_start", () => new Kpi.PracticeStart(practice, Formation, stage, _ApiData));
        else if (_Stage.EventType is EventTypes.RaidEvent)
            KpiEvents.Send("event_raid_practice_start", () => new Kpi.RaidEventPracticeStart(practice, Formation, stage, _ApiData, _Linker.IsScenarioMode));
        else
            KpiEvents.Send("event_ticket_practice_start", () => new Kpi.TicketEventPracticeStart(practice, Formation, stage, _ApiData));
    }

    private void Report(EventConcertLinkerModel concert)
    {
        var (team, predicted) = (Formation.CardFormations!, Prediction - _Stage.BonusOf(_ApiData));
        if (_Stage.EventType is EventTypes.RaidEvent)
            KpiEvents.Send("event_raid_concert_start", () => new Kpi.EventRaidConcertStart(concert, team, predicted));
        else if (_Stage.TakesTickets)
            KpiEvents.Send("event_ticket_concert_normal_start", () => new Kpi.EventTicketConcertNormalStart(concert, team, predicted, _ChallengeCount));
        else
            KpiEvents.Send("event_ticket_sp_concert_start", () => new Kpi.EventTicketSpConcertStart(concert, team, predicted));
    }
}
