/*
 * Fills the popup that offers to resume a broken-off concert, and declares the one for a concert
 * whose time has run out. _Action looks the concert up by id, event type and level, writes names,
 * difficulty, goal, countdown and cards into the view model, and only then shows the popup. The
 * countdown lives on in a timer that rewrites its label.
 */
using Clubroom.Protocol.Rules;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Play;

public sealed class ConcertRestartPopupLinkerModel : PopupLinkerModelBase
{
    public PauseData PauseData = new();
}

public sealed class ConcertRestartPopupViewModel : PopupViewModelBase
{
    public string ConcertName = "", StageName = "";
    public ConcertDifficultIconViewModel ConcertDifficult = new();
    public ViewState PointContent_State = ViewState.Invisible, RemainTime_State = ViewState.Invisible;
    public string PointLabel = "", RemainTimeLabel = "";
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();

    public enum PopupState
    {
        EventTop = 0,
        Restart = 1,
    }
}

/// <summary>Offers to go on with a concert that was broken off: which one it was, what it asks for, how long it waits, and who plays.</summary>
public sealed class ConcertRestartPopupController : PopupControllerBase<ConcertRestartPopupViewModel, ConcertRestartPopupLinkerModel>
{
    protected override void _Action(ConcertRestartPopupViewModel viewModel, ConcertRestartPopupLinkerModel? args)
    {
        var pause = args!.PauseData;
        var eventType = (EventTypes)Util.StageSelect.EventTypeOf(pause.EventId);
        var concert = MstConcertCompatible.GetMstConcert(pause.MstId, eventType, pause.ConcertLevel);
        // The event's name comes first; the chapter is looked up only if there is no such name.
        viewModel.ConcertName = MasterUtil.Find<MstEvents>(pause.EventId)?.name ?? TitleOf(MasterUtil.Get<MstChapters>(concert.mstChapterId));
        // The level is added only for an event's concert that isn't a scenario.
        viewModel.StageName = eventType is EventTypes.None || concert.concertType is ConcertType.Scenario ? concert.name ?? "" : $"{concert.name} Lv{pause.ConcertLevel}";
        viewModel.ConcertDifficult = new(concert.concertType);
        ShowGoal(viewModel, pause, GoalOf(pause, eventType, concert));
        CountDown(viewModel, pause.RemainTime);
        // No formation counts as no cards, and cards beyond the number of thumbnails are dropped.
        // The first card goes to Thumbnail01; places without a card keep their initial model.
        foreach (var (i, card) in (pause.CardFormations?.CardDetails ?? []).Take(viewModel.Count("Thumbnail")).Index())
            viewModel[$"Thumbnail{i + 1:D2}"] = new ThumbnailViewModelBase(card, new() { ShowSpEffect = eventType is not EventTypes.None });
        _ShowPopup(viewModel, args);
    }

    private static string TitleOf(MstChapters chapter) => $"{chapter.title}　{chapter.name}";

    /// <returns>0 for concerts that are never missed. An anniversary's are about ranks.</returns>
    private static int GoalOf(PauseData pause, EventTypes eventType, MstConcertCompatible concert) =>
        eventType is EventTypes.AnniversaryEvent ? 0 : concert.MstEventConcert?.ScoreToClear(eventType, pause.ConcertLevel) ?? 0;

    private static void ShowGoal(ConcertRestartPopupViewModel viewModel, PauseData pause, int goal)
    {
        // A goal of 0 means that there is nothing to reach, so the points stay hidden although the
        // label is written.
        viewModel.PointContent_State = ViewStateUtil.IsVisible(goal > 0);
        viewModel.PointLabel = $"{pause.CurrentScore:N0} / {goal:N0}";
    }

    private void CountDown(ConcertRestartPopupViewModel viewModel, int seconds)
    {
        viewModel.RemainTime_State = ViewStateUtil.IsVisible(seconds > 0);
        if (seconds <= 0)
            return;
        // The end is fixed once on the game clock and each tick works out the rest anew, so late
        // ticks don't add up: 90 seconds give 60 after 30 have passed.
        var end = GameClock.Time + seconds;
        // Fills the label before the popup is shown, without waiting for a tick.
        Show();
        _Timer = TimerModel.EverySecond(Show);

        // Rounds to whole seconds and stays at zero once the end has passed.
        void Show() => viewModel.RemainTimeLabel = Util.String.SecondToHourMinuteSecond(Math.Max(0, (int)Math.Round(end - GameClock.Time)));
    }
}

public sealed class ConcertExpiredPopupLinkerModel : PopupLinkerModelBase;

public sealed class ConcertExpiredPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Tells that the time of an event's concert has run out.</summary>
public sealed class ConcertExpiredPopupController : PlainPopupController<ConcertExpiredPopupViewModel, ConcertExpiredPopupLinkerModel>;
