/*
 * Starts an event concert from the preparation popup, and reports started practices and concerts
 * to analytics. A great concert goes through ConfirmBoost and ConfirmMotivation, each of which
 * either asks a question or passes straight on, to _StartEventConcert. That builds one
 * EventConcertLinkerModel, which AskForConcert fills with the server's answer for the practice
 * scene or the caller's PlayConcert. Formation, level, boost and item come from state shared with
 * the rest of the class, so they must be settled before the start.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Play;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

// Starts the concerts of events: each kind with a call of its own, the great ones after two questions.
public sealed partial class PreparationPopupController
{
    /// <summary>Before a great concert the player is reminded of an item to use, and of students who could be more eager.</summary>
    private void ConfirmBoost()
    {
        // The first item still in stock is the one offered; null means there is nothing to offer.
        var held = Array.Find(_ApiData.EventPointBoostItems, item => item.ItemNum > 0);
        // The comparison is with an event ID, not a flag, so a value saved for one event doesn't
        // silence the question in another.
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
        // The last row is taken as the highest level, so the table must stay sorted. At that level
        // motivation can't rise further, and the question would be pointless.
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
        // An answer of 0 breaks the chain, so the next step, and with it the concert, doesn't
        // begin.
        if (answer != NotSeen)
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
        // Begin gets the request and a factory over the same concert object, so the scene's linker
        // carries the answer that Take writes into it.
        if (!_Linker.PlaysElsewhere)
        {
            Begin(R.Scenes.Practice, Play, () => new PracticeLinker { EventConcertLinker = concert });
            return;
        }
        SrvnTask.Start([Speak, Once(Play)], () =>
        {
            // No scene is begun here: the popup closes with a result of its own, and the caller
            // gets the concert that Play has filled.
            _ClosePopup(_ViewModel, PreparationPopupViewModel.PopupState.StartEventConcert);
            _Linker.PlayConcert?.Invoke(concert);
        });

        void Play(Action done) => AskForConcert(concert, done);
    }

    /// <summary>
    /// Each kind of concert has its own request and its own field for the answer. Anniversaries are
    /// tested before HasGoal, so they don't fall into the ticket requests below. A refused request
    /// goes to Refuse and skips Take, so nothing is counted, reported or started.
    /// </summary>
    private void AskForConcert(EventConcertLinkerModel concert, Action done)
    {
        // Decks are counted from 1 and the index from 0, so index 2 is sent as deck 3. Item ID 0
        // says that no item is used.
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
            // The answer has to be in the concert before Report is given it and before done lets
            // the start go on.
            take();
            // The challenge just spent is taken off the local count, as no fresh count is fetched
            // here; encores don't use one up.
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
        // None is the main story; whatever is neither that nor a raid is reported as a ticket
        // event, anniversaries included.
        if (_Stage.EventType is EventTypes.None)
            KpiEvents.Send("practice_start", () => new Kpi.PracticeStart(practice, Formation, stage, _ApiData));
        else if (_Stage.EventType is EventTypes.RaidEvent)
            KpiEvents.Send("event_raid_practice_start", () => new Kpi.RaidEventPracticeStart(practice, Formation, stage, _ApiData, _Linker.IsScenarioMode));
        else
            KpiEvents.Send("event_ticket_practice_start", () => new Kpi.TicketEventPracticeStart(practice, Formation, stage, _ApiData));
    }

    private void Report(EventConcertLinkerModel concert)
    {
        // Prediction contains the stage's bonus, which is taken off again to report the
        // formation's own value: a prediction of 12,500 with a bonus of 500 is sent as 12,000.
        var (team, predicted) = (Formation.CardFormations!, Prediction - _Stage.BonusOf(_ApiData));
        if (_Stage.EventType is EventTypes.RaidEvent)
            KpiEvents.Send("event_raid_concert_start", () => new Kpi.EventRaidConcertStart(concert, team, predicted));
        else if (_Stage.TakesTickets)
            KpiEvents.Send("event_ticket_concert_normal_start", () => new Kpi.EventTicketConcertNormalStart(concert, team, _ChallengeCount));
        else
            KpiEvents.Send("event_ticket_sp_concert_start", () => new Kpi.EventTicketSpConcertStart(concert, team, predicted));
    }
}
