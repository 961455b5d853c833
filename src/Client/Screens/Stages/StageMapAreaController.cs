using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choice of stages and its map tell each other. Stages go by their place in the answer: practices first, then the concert.</summary>
public sealed class StageMapAreaLinkerModel
{
    public StageSelecteventTypemstChapterIdContents ApiData = new();
    public int EventId, MstChapterId;

    /// <summary>Opens a stage.</summary>
    public Action<int>? StageMapPanelTapAction;

    /// <summary>Called once the map stands.</summary>
    public Action? StageSelectStartAction;

    // Filled in by the map.

    /// <summary>Lights up the stage that has been chosen.</summary>
    public Action<int>? ChangeColumnAction;

    /// <summary>Has the lock of a released stage spring open.</summary>
    public Action<int>? UnlockAction;

    public Action? StageMapAreaActionEnd;
}

/// <summary>The map of a chapter: its stages along the road, with the students who practise there.</summary>
/// <remarks>Concerts of events, with their times, tickets and calendar, have their places in the layout and the view models.</remarks>
public sealed class StageMapAreaController : Controller<StageMapAreaViewModel, StageMapAreaLinkerModel>
{
    private const int Students = 3;

    private StageMapAreaViewModel _ViewModel = null!;
    private int _practices, _lit;

    protected override void _Action(StageMapAreaViewModel viewModel, StageMapAreaLinkerModel? args)
    {
        _ViewModel = viewModel;
        var (answer, eventType) = (args!.ApiData, Util.StageSelect.EventTypeOf(args.EventId));
        args.StageMapAreaActionEnd = _ActionEnd;
        args.ChangeColumnAction = Light;
        args.UnlockAction = Unlock;

        var stages = answer.PracticeStageList;
        _practices = Math.Min(stages.Length, viewModel.Count("StageMapPanel"));
        for (var n = 1; n <= viewModel.Count("StageMapPanel"); n++)
        {
            viewModel[$"StageMapPanel{n:00}_State"] = ViewStateUtil.IsVisible(n <= _practices);
            if (n > _practices)
                continue;
            var (stage, place) = (stages[n - 1], n - 1);
            var panel = Practice(stage, eventType);
            panel.PanelButton = () => args.StageMapPanelTapAction?.Invoke(place);
            if (Util.StageSelect.IsReleased(answer, StageType.Practice, stage.MstPracticeId))
                panel.ObjectState = ViewState.Disable;
            viewModel[$"StageMapPanel{n:00}"] = panel;
        }

        viewModel.StageMapSpConcertPanel_State = ViewState.Invisible;
        viewModel.StageMapConcertPanel_State = ViewStateUtil.IsVisible(answer.ConcertStage is { MstConcertId: not 0 });
        if (answer.ConcertStage is { MstConcertId: not 0 } concert)
        {
            viewModel.StageMapConcertPanel = Concert(concert, eventType);
            viewModel.StageMapConcertPanel.PanelButton = () => args.StageMapPanelTapAction?.Invoke(stages.Length);
            if (Util.StageSelect.IsReleased(answer, StageType.Concert, concert.MstConcertId))
                viewModel.StageMapConcertPanel.ObjectState = ViewState.Disable;
        }
        _lit = -1;
        args.StageSelectStartAction?.Invoke();
    }

    private static StageMapPanelViewModel Practice(StageSelectPracticeStage stage, int eventType)
    {
        var practice = MstPracticeCompatible.GetMstParactice(stage.MstPracticeId, eventType);
        var name = MstPlaceCompatible.GetMstPlace(practice.mstPlaceId, eventType).name ?? "";
        var isOpen = stage.Status != (int)PracticeState.Lock;
        var panel = new StageMapPanelViewModel
        {
            ActiveTitleLabel = name,
            NotActiveTitleLabel = name,
            ObjectState = ViewStateUtil.IsEnable(isOpen),
            LockPanel_State = ViewStateUtil.IsVisible(!isOpen),
        };
        ShowElement(panel, practice.element);
        var students = stage.StageCharacters.OrderBy(student => student.CharacterId).ToArray();
        for (var n = 1; n <= Students; n++)
        {
            var student = students.ElementAtOrDefault(n - 1);
            panel[$"Character{n:00}_State"] = ViewStateUtil.IsVisible(student is not null);
            panel[$"NextMiniTalkIcon{n:00}_State"] = ViewStateUtil.IsVisible(student is { IsMiniTalkActive: true });
            panel[$"MiniTalkIcon{n:00}_State"] = ViewStateUtil.IsVisible(student is { IsMiniTalkActive: false, HasStageCharacterStory: true });
            if (student is not null)
                panel[$"Character{n:00}"] = Rpath.CharaSdImage(student.CharacterId, student.CostumeId);
        }
        return panel;
    }

    private static StageMapConcertPanelViewModel Concert(StageSelecteventTypemstChapterIdConcertStage stage, int eventType)
    {
        var concert = MstConcertCompatible.GetMstConcert(stage.MstConcertId, eventType, 1);
        // The occasion stands above the place.
        var name = (concert.name ?? "").Replace(' ', '\n');
        var hasElement = ViewStateUtil.IsVisible(concert.element == 0);
        var panel = new StageMapConcertPanelViewModel
        {
            ActiveTitleLabel = name,
            NotActiveTitleLabel = name,
            ConcertThumbnail = Rpath.StageConcertBackgroundIcon(MstPlaceCompatible.GetMstPlace(concert.mstPlaceId, eventType).backgroundId),
            ConcertIcon = Rpath.StageConcertIcon(concert.concertIconId),
            ObjectState = ViewStateUtil.IsEnable(stage.Status != (int)PracticeState.Lock),
            ActiveConcertIcon = hasElement,
            NotActiveConcertIcon = hasElement,
            ActiveTicketConcertIcon = ViewState.Invisible,
            NotActiveTicketConcertIcon = ViewState.Invisible,
            ActiveRemaindTime_State = ViewState.Invisible,
            TicketContentList_State = ViewState.Invisible,
        };
        ShowElement(panel, concert.element);
        return panel;
    }

    private static void ShowElement(ViewModelBase panel, int element)
    {
        for (var n = 1; n <= 3; n++)
            panel[$"ActiveIcon{n:00}"] = panel[$"NotActiveIcon{n:00}"] = ViewStateUtil.IsVisible(n == element);
    }

    private void Light(int place)
    {
        if (place == _lit)
            return;
        if (_lit >= 0)
            Play(_lit, STAGE_MAP_ACTIVE, STAGE_MAP_CONCERT_ACTIVE, -1);
        Play(place, STAGE_MAP_ACTIVE, STAGE_MAP_CONCERT_ACTIVE, 1);
        _lit = place;
    }

    private void Unlock(int place) => Play(place, STAGE_MAP_UNLOCK, STAGE_MAP_CONCERT_UNLOCK, 1, () =>
    {
        if (place < _practices)
            ((StageMapPanelViewModel)_ViewModel[$"StageMapPanel{place + 1:00}"]!).ObjectState = ViewState.Normal;
        else
            _ViewModel.StageMapConcertPanel.ObjectState = ViewState.Normal;
        ViewMono.RefreshAll();
    });

    private void Play(int place, string practiceClip, string concertClip, float speed, Action? then = null)
    {
        var animation = new AnimModel().Add(place < _practices ? practiceClip : concertClip, timeScale: speed);
        if (then is not null)
            animation.OnComplete(then);
        if (place < _practices)
            ((StageMapPanelViewModel)_ViewModel[$"StageMapPanel{place + 1:00}"]!).AnimationSet = animation;
        else
            _ViewModel.StageMapConcertPanel.AnimationSet = animation;
    }
}
