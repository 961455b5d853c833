/*
 * Handles plays that were left open and events that have ended. A popup offers to go on, and its
 * answer leads to a restart, to putting a concert off, or to a second question before a practice
 * is discarded. What restarts in the practice's scene goes through Resume, which asks the server
 * while the scene loads and changes over when both are done. Requests that can meet an ended event
 * pass their errors to RefuseExpired, which turns the two expiry codes into popups and hands on
 * the rest.
 */
using Clubroom.Client.Play;
using Clubroom.Client.Play.Practice;
using static Define.Event;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

// Plays that were left open, and what is over.
public sealed partial class StageSelectContentController
{
    /// <summary>What the server answers when an event, or a concert of it, has ended.</summary>
    private const ulong EventExpired = 60000, ConcertExpired = 60001;

    /// <summary>
    /// True leaves the error to the caller, who shows a popup. False means that it has already gone
    /// to RvbExceptionManager, so the caller has nothing more to do.
    /// </summary>
    private static bool IsExpired(RvbExceptionModel error)
    {
        if (error.Code is EventExpired or ConcertExpired)
            return true;
        RvbExceptionManager.ThrowException(error);
        return false;
    }

    private void ShowExpired(ulong code)
    {
        // If just the concert is over, the event goes on and its stages are fetched anew. Any
        // other code counts as the end of the event and leads to Mypage.
        if (code == ConcertExpired)
            _ViewModel.ConcertExpiredPopup.ActionArgs = new() { OnComplete = _ => Reload() };
        else
            _ViewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => _ChangeContent?.Invoke((int)ContentId.Mypage, null, true) };
    }

    /// <summary>Offers more plays of the great concert.</summary>
    private void RecoverChallenges() => _ViewModel.EventChallengeRecoveryContent.ActionArgs = new()
    {
        EventId = _Linker.EventId,
        ShowEventExpiredPopup = ShowExpired,
        OnComplete = isUpdated =>
        {
            // The plays left are part of the answer held here, so a change shows only after a
            // reload.
            if (isUpdated)
                Reload();
        },
    };

    private void OfferConcert(PauseData pause) => _ViewModel.ConcertRestartPopup.ActionArgs = new()
    {
        PauseData = pause,
        OnComplete = answer =>
        {
            // Anything but Restart counts as putting it off. A concert without an event goes
            // straight to the concert's scene, one of an event through the practice's.
            if (answer != (int)ConcertRestartPopupViewModel.PopupState.Restart)
                PutOff(pause);
            else if (pause.EventId != 0)
                ResumeEventConcert(pause);
            else
                _Api(new ConcertReplayGet(), (concert, _) => _ChangeScene(R.Scenes.Concert, new ConcertLinkerModel { ConcertId = pause.MstId, ReplayApiData = concert }));
        },
    };

    /// <summary>
    /// Where the player goes depends first on this screen: an event's is left. In a chapter, the
    /// chapter's own paused concert leads to Mypage, while one from an event lets the player stay
    /// and the news begin.
    /// </summary>
    private void PutOff(PauseData pause)
    {
        if (_eventType != 0)
            Leave();
        else if (pause.EventId == 0)
            _ChangeContent?.Invoke((int)ContentId.Mypage, null, false);
        else
            // What is left of an event that is over keeps nobody from practising.
            TellNews();
    }

    /// <summary>Events play their concerts where they practise.</summary>
    private void ResumeEventConcert(PauseData pause) => Resume((play, refuse) => _Api(new ConcertEventReplayGet(), (concert, _) => play(new()
    {
        EventConcertLinker = new()
        {
            ConcertId = pause.MstId,
            ReplayApiData = concert,
            CurrentScore = pause.CurrentScore,
            ConsumeSp = pause.ConsumeSp,
            BoostRate = pause.BoostRate,
            StageElement = pause.ConcertElement,
            EventType = (EventTypes)Util.StageSelect.EventTypeOf(pause.EventId),
            TicketEventData = Answer.TicketEventData,
        },
    }), refuse));

    /// <summary>The practice's scene is opened while the server tells how things stand there.</summary>
    private void Resume(Action<Action<PracticeLinker>, Action<RvbExceptionModel>> ask)
    {
        const string timer = "[StageSelect] ChangeScene";
        // Filled by the answer before its step reports done, so it is set when the last action
        // hands it to the scene.
        PracticeLinker? linker = null;
        DebugTimer.Start(timer);
        SrvnTask.Start(
        [
            DebugTimer.Step(timer, "Api Completed", done => ask(
                answer =>
                {
                    linker = answer;
                    done();
                },
                error =>
                {
                    // The scene may be loading or loaded already, so it is given up here. As done
                    // is not called, the change of scene below does not happen.
                    AssetManager.Unload(R.Scenes.Practice.Path);
                    RefuseExpired(error);
                })),
            DebugTimer.Step(timer, "Scene Loaded", done => AssetManager.LoadScene(R.Scenes.Practice, done)),
        ], () =>
        {
            DebugTimer.End(timer);
            _ChangeScene(R.Scenes.Practice, linker);
        });
    }

    private void OfferPractice(PauseData pause) => _ViewModel.PracticeRestartPopup.ActionArgs = new()
    {
        PauseData = pause,
        OnComplete = answer =>
        {
            // Answers other than these two just close the popup, and nothing has changed.
            switch ((PracticeRestartPopupViewModel.PopupState)answer)
            {
                case PracticeRestartPopupViewModel.PopupState.Retire:
                    ConfirmRetire(pause);
                    break;
                case PracticeRestartPopupViewModel.PopupState.Restart:
                    // The client's time is noted as the answer arrives, next to the progress it
                    // belongs to.
                    Resume((play, refuse) => _Api(
                        new PracticeeventIdProgressDataGet().Path(pause.EventId),
                        (progress, _) => play(new() { ApiData = progress.Data, ApiClinentTime = (float)GameClock.RealTime }),
                        refuse));
                    break;
            }
        },
    };

    private void ConfirmRetire(PauseData pause) => _ViewModel.PracticeRetireConfirmPopup.ActionArgs = new()
    {
        PauseData = pause,
        OnComplete = answer =>
        {
            // Discarding needs this second yes. Afterwards the chapter is fetched again, because
            // the answer held here still names the paused practice.
            if (answer == (int)PracticeRetireConfirmPopupViewModel.PopupState.Retire)
                _Api(new ChapterSelectInterruptionDiscardPost().Body(new() { event_id = pause.EventId }), (_, _) => Reload(), RefuseExpired);
        },
    };

    private void RefuseExpired(RvbExceptionModel error)
    {
        if (IsExpired(error))
            ShowExpired(error.Code);
    }
}
