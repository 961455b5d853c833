/*
 * Builds the map of a chapter or an event and plays its animations when asked. _Action first puts
 * its own methods into the linker, then fills the panels, and calls StageSelectStartAction last,
 * so that the receiver can light or unlock stages straight away. A place is a number counted from
 * 0 through the practices, the concert and the great concert; taps report it, and Light and Unlock
 * take it. These numbers rest on _practices, which must therefore be set before ConcertPlace,
 * SpecialPlace or PanelAt is used.
 */
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choice of stages and its map tell each other. Stages go by their place in the answer: practices first, then the concert, then an event's great one.</summary>
public sealed class StageMapAreaLinkerModel
{
    /// <summary>
    /// Must be set before the controller runs. The map keeps the reference and also reads it later,
    /// for instance when a locked great concert is tapped.
    /// </summary>
    public StageSelecteventTypemstChapterIdContents ApiData = new();
    public int EventId, MstChapterId;

    /// <summary>Seconds since the program's start at which the answer arrived.</summary>
    public int EventConcertClinetTime;

    /// <summary>Opens a stage.</summary>
    public Action<int>? StageMapPanelTapAction;

    /// <summary>
    /// Receives the condition text of the great concert when it is tapped while locked.
    /// </summary>
    public Action<string>? OpenStageReleaseConditionPopup;
    public Action? ShowChallengeRecoveryPopup;
    public Action<HelpPopupLinkerModel>? ShowHelpPopup;

    /// <summary>Called once the map stands.</summary>
    public Action? StageSelectStartAction;

    // Filled in by the map.

    /// <summary>Lights up the stage that has been chosen.</summary>
    public Action<int>? ChangeColumnAction;

    /// <summary>Has the lock of a released stage spring open.</summary>
    public Action<int>? UnlockAction;

    /// <summary>Tears pages off the calendar of the great concert.</summary>
    public Action<Action>? CalendarAction;

    /// <summary>Draws the attribute of the great concert.</summary>
    public Action<Action>? ElementLotteryAction;

    /// <summary>
    /// Holds the controller's own _ActionEnd, so that whoever has the linker can end the map.
    /// </summary>
    public Action? StageMapAreaActionEnd;
}

/// <summary>The map of a chapter or an event: its stages along the road, with the students who practise there.</summary>
public sealed partial class StageMapAreaController : Controller<StageMapAreaViewModel, StageMapAreaLinkerModel>
{
    /// <summary>
    /// The number of student slots on a practice panel; further students in the answer are not
    /// drawn.
    /// </summary>
    private const int Students = 3;

    private StageMapAreaViewModel _ViewModel = null!;
    private StageMapAreaLinkerModel _Linker = null!;
    private EventTypes _eventType;
    /// <summary>
    /// _practices counts the practices that have a panel, and _lit is the place that is lit, or -1
    /// for none.
    /// </summary>
    private int _practices, _lit;

    private StageSelecteventTypemstChapterIdContents Answer => _Linker.ApiData;

    /// <summary>
    /// An id of 0 counts as no concert, just like a missing stage; the result is then -1.
    /// </summary>
    private int ConcertPlace => Answer.ConcertStage is { MstConcertId: not 0 } ? _practices : -1;

    /// <summary>
    /// With six practices and both concerts, the concert has place 6 and this one 7; without the
    /// smaller concert it moves up to 6.
    /// </summary>
    private int SpecialPlace => Answer.SpConcertStage is { MstConcertId: not 0 } ? _practices + (ConcertPlace < 0 ? 0 : 1) : -1;

    protected override void _Action(StageMapAreaViewModel viewModel, StageMapAreaLinkerModel? args)
    {
        (_ViewModel, _Linker, _eventType) = (viewModel, args!, (EventTypes)Util.StageSelect.EventTypeOf(args!.EventId));
        args.StageMapAreaActionEnd = _ActionEnd;
        args.ChangeColumnAction = Light;
        args.UnlockAction = Unlock;
        args.CalendarAction = TurnCalendar;
        args.ElementLotteryAction = DrawElement;

        var stages = Answer.PracticeStageList;
        // Limited to the panels the map has, since PanelAt would otherwise look for a panel that
        // does not exist.
        _practices = Math.Min(stages.Length, viewModel.Count("StageMapPanel"));
        // Panels are numbered from 1, stages and places from 0, hence n - 1. Panels without a
        // practice are hidden.
        for (var n = 1; n <= viewModel.Count("StageMapPanel"); n++)
        {
            viewModel[$"StageMapPanel{n:00}_State"] = ViewStateUtil.IsVisible(n <= _practices);
            if (n <= _practices)
                viewModel[$"StageMapPanel{n:00}"] = Practice(stages[n - 1], n - 1);
        }
        viewModel.StageMapConcertPanel_State = ViewStateUtil.IsVisible(ConcertPlace >= 0);
        if (ConcertPlace >= 0)
            viewModel.StageMapConcertPanel = Concert(Answer.ConcertStage!);
        ShowSpecialConcert();
        // The panels are new and unlit, so the next call of Light has to play even for the place
        // that was lit before. This must come before the start action, which may already call
        // Light.
        _lit = -1;
        args.StageSelectStartAction?.Invoke();
    }

    private StageMapPanelViewModel Practice(StageSelectPracticeStage stage, int place)
    {
        var practice = MstPracticeCompatible.GetMstParactice(stage.MstPracticeId, _eventType);
        var name = MstPlaceCompatible.GetMstPlace(practice.mstPlaceId, _eventType).name ?? "";
        var isOpen = stage.Status != (int)PracticeState.Lock;
        // A stage that is open but reported as released begins disabled and without the lock
        // panel; Unlock enables it after its animation. The place is captured for the tap, so it
        // stays the index in the answer.
        var panel = new StageMapPanelViewModel
        {
            ActiveTitleLabel = name,
            NotActiveTitleLabel = name,
            ObjectState = ViewStateUtil.IsEnable(isOpen && !Util.StageSelect.IsReleased(Answer, StageType.Practice, stage.MstPracticeId)),
            LockPanel_State = ViewStateUtil.IsVisible(!isOpen),
            NewIcon = ViewStateUtil.IsVisible(stage.Status == (int)PracticeState.New),
            PanelButton = () => _Linker.StageMapPanelTapAction?.Invoke(place),
        };
        ShowElement(panel, practice.element);
        // Sorted by id, so that the students' slots do not depend on the order in the answer.
        var students = stage.StageCharacters.OrderBy(student => student.CharacterId).ToArray();
        for (var n = 1; n <= Students; n++)
        {
            // Null for a slot without a student, which turns the image and both talk icons off
            // below.
            var student = students.ElementAtOrDefault(n - 1);
            panel[$"Character{n:00}_State"] = ViewStateUtil.IsVisible(student is not null);
            // The two icons exclude each other: an active mini talk wins, and the other icon
            // appears only when none is active but the student has a story.
            panel[$"NextMiniTalkIcon{n:00}_State"] = ViewStateUtil.IsVisible(student is { IsMiniTalkActive: true });
            panel[$"MiniTalkIcon{n:00}_State"] = ViewStateUtil.IsVisible(student is { IsMiniTalkActive: false, HasStageCharacterStory: true });
            if (student is not null)
                panel[$"Character{n:00}"] = Rpath.CharaSdImage(student.CharacterId, student.CostumeId);
        }
        return panel;
    }

    private StageMapConcertPanelViewModel Concert(StageSelecteventTypemstChapterIdConcertStage stage)
    {
        var concert = MstConcertCompatible.GetMstConcert(stage.MstConcertId, _eventType, 1);
        // Events other than raids take tickets. This decides the title, the ticket icon and the
        // ticket counts, and it suppresses the sign for a concert without an attribute.
        var takesTickets = _eventType is not (EventTypes.None or EventTypes.RaidEvent);
        // The occasion stands above the place.
        var name = takesTickets ? LocalizeUtil.GetUILocalizeText(EVENT_CONCERT_KEY) : (concert.name ?? "").Replace(' ', '\n');
        // In a raid the attribute comes with the answer, otherwise from the master row of the
        // concert.
        var element = _eventType is EventTypes.RaidEvent ? stage.ConcertElement : concert.element;
        var hasNoElement = ViewStateUtil.IsVisible(element == 0 && !takesTickets);
        var panel = new StageMapConcertPanelViewModel
        {
            ActiveTitleLabel = name,
            NotActiveTitleLabel = name,
            ConcertThumbnail = Rpath.StageConcertBackgroundIcon(MstPlaceCompatible.GetMstPlace(concert.mstPlaceId, _eventType).backgroundId),
            ConcertIcon = Rpath.StageConcertIcon(concert.concertIconId),
            LockPanel_State = ViewStateUtil.IsVisible(stage.Status == (int)PracticeState.Lock),
            ObjectState = ViewStateUtil.IsEnable(stage.Status != (int)PracticeState.Lock && !Util.StageSelect.IsReleased(Answer, StageType.Concert, stage.MstConcertId)),
            ActiveConcertIcon = hasNoElement,
            NotActiveConcertIcon = hasNoElement,
            ActiveTicketConcertIcon = ViewStateUtil.IsVisible(takesTickets),
            NotActiveTicketConcertIcon = ViewStateUtil.IsVisible(takesTickets),
            ActiveRemaindTime_State = ViewState.Invisible,
            TicketContentList_State = ViewStateUtil.IsVisible(takesTickets),
            PanelButton = () => _Linker.StageMapPanelTapAction?.Invoke(ConcertPlace),
        };
        ShowElement(panel, element);
        if (takesTickets)
            CountTickets(panel);
        // The time was hidden above and appears only if some is left. The countdown writes to this
        // very panel, which _Action then puts on the map.
        if (stage.RemainTime > 0)
        {
            panel.ActiveRemaindTime_State = ViewState.Normal;
            CountDown(stage.RemainTime, time => panel.RemaindTimeLabel = time);
        }
        return panel;
    }

    /// <summary>
    /// At most one of the three icons shows, on both looks alike; an element of 0 hides them all.
    /// </summary>
    private static void ShowElement(ViewModelBase panel, int element)
    {
        for (var n = 1; n <= 3; n++)
            panel[$"ActiveIcon{n:00}"] = panel[$"NotActiveIcon{n:00}"] = ViewStateUtil.IsVisible(n == element);
    }

    /// <summary>
    /// Moving from place 2 to place 4 plays the clip of 2 backwards, which puts it out, and then
    /// the clip of 4 forwards. Choosing the lit place again does nothing, so its animation does not
    /// restart.
    /// </summary>
    private void Light(int place)
    {
        if (place == _lit)
            return;
        if (_lit >= 0)
            Play(_lit, Active(_lit), -1);
        Play(place, Active(place), 1);
        _lit = place;
    }

    private string Active(int place) => place < _practices ? STAGE_MAP_ACTIVE : place == SpecialPlace ? STAGE_MAP_SP_CONCERT_ACTIVE : STAGE_MAP_CONCERT_ACTIVE;

    /// <summary>
    /// The panel is enabled only when the clip has ended, so it keeps its disabled look while the
    /// lock springs open.
    /// </summary>
    private void Unlock(int place)
    {
        var clip = place < _practices ? STAGE_MAP_UNLOCK : place == SpecialPlace ? STAGE_MAP_SP_CONCERT_UNLOCK : STAGE_MAP_CONCERT_UNLOCK;
        Play(place, clip, 1, () => PanelAt(place).ObjectState = ViewState.Normal);
    }

    /// <summary>
    /// Place 2 is StageMapPanel03, as the names count from 1. A place that is neither a practice
    /// nor the great concert falls through to the concert, so callers must pass only places that
    /// exist.
    /// </summary>
    private StateByChangeCanvasViewModelBase PanelAt(int place) => place < _practices ? (StageMapPanelViewModel)_ViewModel[$"StageMapPanel{place + 1:00}"]!
        : place == SpecialPlace ? _ViewModel.StageMapSpConcertPanel
        : _ViewModel.StageMapConcertPanel;

    /// <summary>
    /// AnimationSet is set by name because the panel types declare it themselves and are handled
    /// here through their common base. The completion action is attached before the panel receives
    /// the animation. A speed of -1 plays the clip backwards.
    /// </summary>
    private void Play(int place, string clip, float speed, Action? then = null)
    {
        var animation = new AnimModel().Add(clip, timeScale: speed);
        if (then is not null)
            animation.OnComplete(then);
        PanelAt(place)["AnimationSet"] = animation;
    }
}
