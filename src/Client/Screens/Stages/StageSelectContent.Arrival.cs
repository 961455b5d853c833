/*
 * Takes over once the map reports that it stands. Arrive puts drum roll and map at the last stage,
 * fades the screen in, and then offers a paused concert or tells the news. News yields one step
 * for each thing to show, and a queue runs them. A step ends by calling its next, mostly from a
 * popup's or an animation's OnComplete, so a new step must call it on every way out. The steps
 * read the answer, the panels and the map's linker, which _OnAction has set before the map can
 * call.
 */
using static Define.Stage;
using static Define.Story;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

// What is new in the chapter, shown one thing after another.
public sealed partial class StageSelectContentController
{
    /// <summary>The map stands: begin at the stage where the player was last.</summary>
    private void Arrive()
    {
        // The map calls back in its own time, and the player may have left the screen by then.
        if (_Linker.IsEnd)
            return;
        var last = Util.Config.LoadConfig<StageSelectData>(LocalDataKeys.LastSelectStage);
        // The saved place counts only for the same chapter and kind of event; otherwise the first
        // stage is taken. Clamping keeps it valid when there are fewer panels than before: a saved
        // 7 with 5 panels becomes 4.
        var place = last.StageType == _eventType && last.ChapterId == _Linker.MstChapterId ? Math.Clamp(last.SelectPanel, 0, _panels.Length - 1) : 0;
        // The drum roll needs a column, which depends on the chosen order, while the map takes the
        // place itself.
        _ViewModel.StageSelectDrumroll.InitColumn = Column(place);
        _StageMapAreaLinker?.ChangeColumnAction?.Invoke(place);
        _ShowContent(_ViewModel, "stage_select_fade_in", () =>
        {
            // Asked again, since the screen can also end during the fade.
            if (_Linker.IsEnd)
                return;
            // An id of 0 means that nothing is paused. A paused concert goes before the news,
            // which then follows only if PutOff lets the player stay.
            if (Answer.ConcertPauseData is { MstId: not 0 } pause)
                OfferConcert(pause);
            else
                TellNews();
        });
    }

    private void TellNews()
    {
        _ViewModel.TutorialContent.SetTutorialNext();
        InputInterfaceBase.LockForNow();
        // Kept so that _OnAction and _OnEnd can stop news that is still running.
        _news = SrvnQueue.Start(new(News()));
    }

    private IEnumerable<SrvnQueue.Action> News()
    {
        // Main stories of chapters and events share one popup, and lessons are played further
        // below. All other kinds fall under Extra. A lookup gives an empty group for a missing
        // key, so the tests with Any need no null check.
        var stories = Answer.ReleaseStoryList.ToLookup(story => (StoryType)story.StoryType switch
        {
            StoryType.Main or StoryType.EventMain => StoryType.Main,
            StoryType.EventLesson => StoryType.EventLesson,
            _ => StoryType.Extra,
        });
        if (stories[StoryType.Main].Any())
            yield return next => _ViewModel.MainStoryReleasePopup.ActionArgs = new()
            {
                EventId = _Linker.EventId,
                StoryDetails = [.. stories[StoryType.Main]],
                AdvName = Answer.AdvName,
                Gender = Answer.Gender,
                NextSceneData = WayBack,
                OnComplete = _ => next(),
            };
        if (stories[StoryType.Extra].Any())
            yield return next => _ViewModel.ReleaseStoryListPopup.ActionArgs = new() { ReleaseStoryList = [.. stories[StoryType.Extra]], OnComplete = _ => next() };
        if (Answer.IsCharacterRelease)
            yield return next => _ViewModel.ReleaseStageCharacterPopup.ActionArgs = new()
            {
                EventId = _Linker.EventId,
                ReleaseCharacterIdArray = Answer.ReleaseCharacterIdList,
                OnComplete = _ => next(),
            };
        // One step for each stage just released, from the lowest place up. The loop variable is
        // new in each round, so a step keeps its own place even if it runs later.
        foreach (var place in Enumerable.Range(0, _panels.Length).Where(IsReleased))
            yield return next => Unlock(place, next);
        if (Answer.IsFirstSpRelease)
            yield return next => _ViewModel.SpUnLockAnimation = new AnimModel().Add("un_lock_sp").OnComplete(next);
        // Runs only if the number has gone down, for example from 10 to 7.
        if (Answer.CalenderNumAfter < Answer.CalenderNum)
            yield return next => _StageMapAreaLinker!.CalendarAction!(next);
        if (Answer.TicketEventData is { IsConcertElementLottery: true })
            yield return next => _StageMapAreaLinker!.ElementLotteryAction!(next);
        // Lifts the lock on toasts that was set when the answer came, so they wait until the steps
        // above are done. It stands before the tutorial's exit because the lock is set in the
        // tutorial too.
        yield return next =>
        {
            ToastViewModel.Lock = false;
            next();
        };
        // Lessons, help, mini talks and recovered plays are left out during the tutorial.
        if (_Linker.IsTutorial)
            yield break;
        if (stories[StoryType.EventLesson].Any())
            yield return next => PlayLessons([.. stories[StoryType.EventLesson].Select(story => story.MstStoryId)], isNew: true, next);
        // A chapter picks from the ids that the server names. An event joins those with the pages
        // due by its own occasions, and Union drops duplicates.
        int[] news = _eventType == 0
            ? Util.HelpPopup.GetReleaseTutorialIds(ContentId.StageSelect, Answer.ReleaseTutorialMstIds)
            : [.. Util.HelpPopup.GetReleaseTutorialIds(HelpOccasions(), _Linker.EventId).Union(Answer.ReleaseTutorialMstIds)];
        // At most one page goes along with the mini talk popup, and the rest stay with the
        // ordinary help. With news 3, 5 and 8, of which 5 and 8 are mini talk pages in that table
        // order, talkPages is 5 and pages is 3 and 8.
        var talkPages = MasterUtil.GetTable<MstTutorialImages>().Where(page => page.releaseType == (int)Util.TutorialReleaseType.MinitalkCharacter)
            .Select(page => page.id).Intersect(news).Take(1).ToArray();
        int[] pages = [.. news.Except(talkPages)];
        if (pages.Length > 0)
            yield return next => ShowHelp(ContentId.StageSelect, pages, next);
        if (talkPages.Length > 0)
            yield return next => ShowMiniTalks(talkPages, next);
        // Matches only if there is ticket data and it says that plays were recovered.
        if (Answer.TicketEventData is { ChallengeRecovery: { IsRecovery: true } won })
            yield return next => _ViewModel.EventPresentChallengeRecoveryPopup.ActionArgs = new()
            {
                ItemInfo = won.ChallengeRecoveryItem!,
                Info = won.ChallengeCountInfo!,
                IsOkButtonShow = false,
                OnComplete = _ => next(),
            };
    }

    /// <summary>What the map of an event has to explain by now.</summary>
    private Util.TutorialReleaseType[] HelpOccasions()
    {
        // Without ticket data only the general pages are due.
        if (Answer.TicketEventData is not { } tickets)
            return [Util.TutorialReleaseType.Default];
        (Util.TutorialReleaseType Kind, bool IsDue)[] occasions =
        [
            (Util.TutorialReleaseType.Default, true),
            (Util.TutorialReleaseType.TicketEventStageSelect, true),
            (Util.TutorialReleaseType.TicketEventConcertPreparationPopup, Array.Exists(tickets.BaseConcertTicketItems, item => item.ItemNum > 0)),
            (Util.TutorialReleaseType.TicketEventSpConcertRelease, Util.StageSelect.IsReleased(Answer, StageType.Concert, Answer.SpConcertStage!.MstConcertId)),
        ];
        return [.. occasions.Where(occasion => occasion.IsDue).Select(occasion => occasion.Kind)];
    }

    /// <summary>
    /// Follows the order in which Panels hands out places. With 3 practices and both concerts,
    /// place 3 is the concert and 4 the great one; without a normal concert, 3 is already the great
    /// one.
    /// </summary>
    private bool IsReleased(int place)
    {
        if (place < Answer.PracticeStageList.Length)
            return Util.StageSelect.IsReleased(Answer, StageType.Practice, Answer.PracticeStageList[place].MstPracticeId);
        var isNormal = place == Answer.PracticeStageList.Length && Answer.ConcertStage!.MstConcertId != 0;
        return Util.StageSelect.IsReleased(Answer, StageType.Concert, isNormal ? Answer.ConcertStage!.MstConcertId : Answer.SpConcertStage!.MstConcertId);
    }

    /// <summary>The lock springs open, on the panel and on the map.</summary>
    private void Unlock(int place, Action next)
    {
        var panel = _panels[place];
        // Takes back WaitForUnlock in two steps: the mark for new stages returns at once, while
        // the lock goes and the panel is enabled when the animation has ended.
        panel.NewIcon = ViewState.Normal;
        // Turns the drum roll to the stage first, so that its lock opens in view.
        _ViewModel.StageSelectDrumroll.Column = Column(place);
        _StageMapAreaLinker?.UnlockAction?.Invoke(place);
        panel.AnimationSet = new AnimModel().Add("stage_panel_un_lock").OnComplete(() =>
        {
            (panel.Lock, panel.ObjectState) = (ViewState.Invisible, ViewState.Normal);
            next();
        });
    }

    /// <param name="pages">Help that comes first.</param>
    private void ShowMiniTalks(int[] pages, Action next) => _ViewModel.MiniTalkReleaseConditionPopup.ActionArgs = new()
    {
        MiniTalkCharacters = Answer.MiniTalkCharacters,
        MstChapterId = _Linker.MstChapterId,
        MstEventId = _Linker.EventId,
        ForceDisplayMstTutorialIds = pages,
        OnComplete = _ => next(),
    };

    /// <summary>
    /// Opens the help at the given pages. The callers see to it that there is something to show and
    /// go on through next.
    /// </summary>
    private void ShowHelp(ContentId screen, int[] pages, Action next) => _ViewModel.HelpPopup.ActionArgs = new()
    {
        ContentId = screen,
        EventId = _Linker.EventId,
        ForceDisplayMstTutorialIds = pages,
        IsForceDisplay = true,
        OnComplete = _ => next(),
    };

    /// <summary>The tutorial's own step on this screen.</summary>
    private void ExplainPreparation(Action next)
    {
        // Called by the tutorial through the TutorialInterruptAction set in _OnAction. It shows
        // every page of this release type, in the order of the table.
        int[] pages =
        [
            .. MasterUtil.GetTable<MstTutorialImages>().Where(page => page.releaseType == (int)Util.TutorialReleaseType.TutorialPreparationPopup).Select(page => page.id),
        ];
        ShowHelp(ContentId.Tutorial, pages, next);
    }
}
