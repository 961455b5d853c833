/*
 * Adds to the stage map what events need: countdowns, ticket numbers and the great concert's
 * panel. ShowSpecialConcert runs while the map is being built, after the practices are counted,
 * because SpecialPlace depends on that count. It puts a new panel in place first and then writes
 * signs, remaining time and motivation onto it. TurnCalendar and DrawElement are called later
 * through the linker, and both take an action to run when their animation has ended, so a caller
 * can chain them. The view model, the linker and the event type are shared with the rest of the
 * class.
 */
using static Define.Event;
using static Define.Stage;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

// What only the maps of events have: times, tickets, and the great concert with its calendar and the motivation for it.
public sealed partial class StageMapAreaController
{
    /// <summary>
    /// The highest number that is written out: 999 tickets show as "999", 1000 as "999+".
    /// </summary>
    private const int MAX_SHOW_ITEM_NUM = 999;

    /// <summary>
    /// Looked up at each use, because ShowSpecialConcert replaces the panel; a reference kept from
    /// before would write to the old one.
    /// </summary>
    private StageMapSpConcertPanelViewModel Special => _ViewModel.StageMapSpConcertPanel;

    /// <summary>Counts the seconds down that a concert had left when the answer arrived.</summary>
    private void CountDown(int seconds, Action<string> show)
    {
        // The end lies on the scale of GameClock.Time. An answer that arrived at 100 with 30
        // seconds left ends at 130, so at 112.4 the remaining 17.6 are shown as 18 seconds. The
        // first text is written at once, and after the end it stays at zero.
        var end = _Linker.EventConcertClinetTime + seconds;
        show(Util.String.SecondToHourMinuteSecond(seconds));
        _Timer = TimerModel.EverySecond(() => show(Util.String.SecondToHourMinuteSecond(Math.Max(0, (int)Math.Round(end - GameClock.Time)))));
    }

    private void CountTickets(StageMapConcertPanelViewModel panel)
    {
        // The attribute's number is also the label's: 1 fills TicketNumLabel01.
        for (var element = 1; element <= 3; element++)
        {
            var count = Util.StageSelect.TicketsOf(Answer.TicketEventData, element);
            panel[$"TicketNumLabel{element:00}"] = count > MAX_SHOW_ITEM_NUM ? $"{MAX_SHOW_ITEM_NUM}+" : $"{count}";
        }
    }

    /// <summary>The great concert stands on the map from the beginning, and says what opens it.</summary>
    private void ShowSpecialConcert()
    {
        // The answer for an event must hold this stage, even while it is locked. In the main story
        // it may be null, because the test of the event type comes first and ends the expression
        // below.
        var stage = Answer.SpConcertStage!;
        // A locked concert can have the id 0, which makes SpecialPlace -1; its condition text is
        // then enough to put it on the map.
        var hasOne = _eventType is not EventTypes.None && (SpecialPlace >= 0 || stage.Condition != "");
        _ViewModel.StageMapSpConcertPanel_State = ViewStateUtil.IsVisible(hasOne);
        if (!hasOne)
            return;

        var concert = SpecialConcert(stage.MstConcertId);
        var (isOpen, tickets) = (stage.Status != (int)PracticeState.Lock, Answer.TicketEventData!);
        // Raids do not count plays. The encore belongs to an event that does, but it can be played
        // whatever ConcertChallengeRemain says.
        var (takesPlays, isEncore) = (_eventType is not EventTypes.RaidEvent, concert.eventConcertType == (int)ConcertType.AnniversaryEncore);
        // A concert that is open but reported as released starts out disabled, and Unlock enables
        // it once the lock's animation is over.
        var isReleased = Util.StageSelect.IsReleased(Answer, StageType.Concert, stage.MstConcertId);
        // Everything that writes through Special has to come after this assignment. The button
        // reads the remaining plays again at the tap, whereas ObjectState keeps what was true when
        // the panel was built.
        _ViewModel.StageMapSpConcertPanel = new()
        {
            ActiveTitleLabel = concert.name ?? "",
            NotActiveTitleLabel = concert.name ?? "",
            ObjectState = ViewStateUtil.IsEnable(isOpen && !isReleased && (!takesPlays || isEncore || tickets.ConcertChallengeRemain > 0)),
            PanelButton = () => OpenSpecial(isOpen, !takesPlays || isEncore || tickets.ConcertChallengeRemain > 0),
            Calender_State = ViewStateUtil.IsVisible(Answer.CalenderNum > 0),
            CountLabelBefore = $"{Answer.CalenderNum}",
            CountLabelAfter = $"{Answer.CalenderNumAfter}",
            After_State = ViewStateUtil.IsVisible(Answer.CalenderNumAfter > 0),
            ActiveRemaindTime_State = ViewStateUtil.IsVisible(stage.RemainTime > 0),
            MotivationContent_State = ViewStateUtil.IsVisible(isOpen && takesPlays),
            ButtonMotivationInfo = ExplainMotivation,
            ReleaseTextContent_State = ViewStateUtil.IsVisible(!isOpen),
            ReleaseTextLabel = Util.String.ToCodeNewLine(stage.Condition),
            ElementLotteryAnimation_State = ViewState.Invisible,
        };
        // While the attribute is still to be drawn the panel gets -1 in its place, so the result
        // does not show before DrawElement reveals it.
        ShowSigns(tickets.IsConcertElementLottery ? -1 : stage.ConcertElement, isOpen);
        if (stage.RemainTime > 0)
            CountDown(stage.RemainTime, time => Special.RemaindTimeLabel = time);
        if (isOpen && takesPlays)
            ShowMotivation(tickets.MotivationExp);
    }

    /// <param name="id">0 while it is locked: then it is the one to which the event leads, and after a raid's story the one that appears by itself.</param>
    private MstEventConcerts SpecialConcert(int id) => id != 0 ? MasterUtil.Get<MstEventConcerts>(id) : MasterUtil.GetFirst<MstEventConcerts>(concert =>
        concert.mstEventChapterId == _Linker.MstChapterId && (ConcertType)concert.eventConcertType == _eventType switch
        {
            EventTypes.RaidEvent when Answer.IsScenarioMode => ConcertType.Scenario,
            EventTypes.AnniversaryEvent => ConcertType.Anniversary,
            _ => ConcertType.SP,
        });

    /// <summary>
    /// The lock is tested first, so a closed concert explains its condition even when no plays are
    /// left. Only an open one without plays leads to the recovery popup.
    /// </summary>
    private void OpenSpecial(bool isOpen, bool hasPlays)
    {
        if (!isOpen)
            _Linker.OpenStageReleaseConditionPopup?.Invoke(Answer.SpConcertStage!.Condition);
        else if (hasPlays)
            _Linker.StageMapPanelTapAction?.Invoke(SpecialPlace);
        else
            _Linker.ShowChallengeRecoveryPopup?.Invoke();
    }

    /// <param name="element">-1 while it is still to be drawn.</param>
    private void ShowSigns(int element, bool isOpen)
    {
        // Both looks get the same signs, so they agree whichever is displayed. Locked or undrawn
        // shows Icon00, an open concert with element 0 shows ConcertIcon, and one with element 2
        // shows Icon02.
        foreach (var look in new[] { "Active", "NotActive" })
        {
            Special[$"{look}Icon00"] = ViewStateUtil.IsVisible(!isOpen || element < 0);
            Special[$"{look}ConcertIcon"] = ViewStateUtil.IsVisible(isOpen && element == 0);
            for (var n = 1; n <= 3; n++)
                Special[$"{look}Icon{n:00}"] = ViewStateUtil.IsVisible(isOpen && n == element);
        }
    }

    /// <summary>
    /// Works with total experience, not with experience inside the level. If the current level
    /// needs 100 and the next 250, then 180 leaves 70 to go, and the meter runs from 100 to 250 and
    /// stands at 180. The remainder is never shown below 0.
    /// </summary>
    private void ShowMotivation(int exp)
    {
        var levels = Util.StageSelect.GetPlayerMotivationLevelsInfo(exp);
        Special.MotivationIcon = Rpath.EventMotivationIcon(_Linker.EventId, levels.CurrentLevel);
        Special.MotivationExpLabel = $"{Math.Max(0, levels.NextMstMotivationLevel.needTotalExp - exp)}";
        Special.MotivationExpMeter = new() { Size = [levels.CurrentMstMotivationLevel.needTotalExp, levels.NextMstMotivationLevel.needTotalExp], InitValue = exp };
        Special.MotivationAnimationSet = new AnimModel().Add(levels.IsMaxLevel ? "motivation_max_animation" : "motivation_max_animation_stop");
    }

    /// <summary>
    /// Picks the help pages of this event whose orderNo is the one for motivation; anniversaries
    /// keep theirs under another number. If no row matches, the list of ids is empty.
    /// </summary>
    private void ExplainMotivation()
    {
        var page = _eventType is EventTypes.AnniversaryEvent ? ANNIV_HELP_PU_MOTIVATION_ODER_NO : HELP_PU_MOTIVATION_ODER_NO;
        _Linker.ShowHelpPopup?.Invoke(new()
        {
            ContentId = ContentId.RaidEvent,
            EventId = _Linker.EventId,
            IsForceDisplay = true,
            ForceDisplayMstTutorialIds = [.. MasterUtil.GetTable<MstEventTutorialImages>().Where(mst => mst.eventId == _Linker.EventId && mst.orderNo == page).Select(mst => mst.id)],
        });
    }

    private void TurnCalendar(Action then) => Special.AnimationSet = new AnimModel().Add(STAGE_MAP_SP_CONCEER_CALENDER).OnComplete(then);

    /// <summary>
    /// The attribute is already settled in the answer, and the animation only reveals it.
    /// </summary>
    private void DrawElement(Action then)
    {
        var element = Answer.SpConcertStage!.ConcertElement;
        Special.ElementLotteryAnimation_State = ViewState.Normal;
        Special.ElementLotteryAnimation = new()
        {
            SelectElementIcon01 = ViewStateUtil.IsVisible(element == 1),
            SelectElementIcon02 = ViewStateUtil.IsVisible(element == 2),
            SelectElementIcon03 = ViewStateUtil.IsVisible(element == 3),
        };
        // The signs change only when the animation has ended, otherwise they would give the result
        // away. The overlay is hidden before the caller's next step starts.
        Special.AnimationSet = new AnimModel().Add(STAGE_MAP_SP_ELEMENT_LOTTERY).OnComplete(() =>
        {
            ShowSigns(element, isOpen: true);
            Special.ElementLotteryAnimation_State = ViewState.Invisible;
            then();
        });
    }
}
