using Clubroom.Client.Play;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;
using static Define.Stage;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

public sealed class StageSelectContentViewModel : StageContentViewModelBase
{
    public StageHeaderController StageHeader = new();
    public RvbMeterViewModel FeverMeter = new();
    public ViewState WaveContent;
    public string WaveNum = "";
    public RvbDrumrollViewModel<StagePanelViewModel> StageSelectDrumroll = new();
    public StageMapAreaController StageMapArea = new();
    public PreparationController PreparationPopupContent = new();
    public MainStoryListPopupController MainStoryListPopup = new();
    public VoicePlayPopupController VoicePlayPopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();
    public ReleaseStageCharacterPopupController ReleaseStageCharacterPopup = new();
    public ViewState PausePracticeCaution;
    public DefaultPopupContoroller StageReleaseConditionPopup = new();
    public MiniTalkReleaseConditionPopupController MiniTalkReleaseConditionPopup = new();
    public PracticeRestartPopupController PracticeRestartPopup = new();
    public PracticeRetireConfirmPopupController PracticeRetireConfirmPopup = new();
    public ConcertRestartPopupController ConcertRestartPopup = new();
    public ConcertExpiredPopupController ConcertExpiredPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();
    public AnimModel? SpUnLockAnimation;
    public HelpPopupController HelpPopup = new();
    public AdvCommandCheckViewModel AdvCommandCheck = new();
}

/// <summary>The stage at which the player was last.</summary>
public sealed class StageSelectData
{
    public int StageType, ChapterId, SelectPanel;
}

/// <summary>The stages of a chapter, on its map and in a drum roll. Places count the practices by their ids, then the concert.</summary>
/// <remarks>Events add their great concert, their points and their two modes to this screen.</remarks>
public sealed partial class StageSelectContentController : MainContentControllerBase<StageSelectContentViewModel, StageSelectContentLinkerModel>
{
    private const int BGM_ID = 4, Background = 10004;

    private StageSelectContentViewModel _ViewModel = null!;
    private StageSelectContentLinkerModel _Linker = null!;
    private StageMapAreaLinkerModel? _StageMapAreaLinker;
    private SrvnQueue.Operator? _news;
    private SortFilterData _SortData = null!;
    private StagePanelViewModel[] _panels = [];
    private int _eventType;

    private StageSelecteventTypemstChapterIdContents Answer => _Linker.ApiData!;

    protected override void _OnBeforeActionApi(StageSelectContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Background) });
        linker.ExpiredCode = 0;
        var eventType = Util.StageSelect.EventTypeOf(linker.EventId);
        SrvnTask.Start(
        [
            done => linker.Preload([Rpath.StageMapArea(eventType, linker.MstChapterId)], done),
            done => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => done()),
            done => _Api(new StageSelecteventTypemstChapterIdGet().Path(eventType, linker.MstChapterId), (answer, _) =>
            {
                ToastViewModel.Lock = true;
                linker.EventConcertClinetTime = (int)Math.Round(GameClock.Time);
                linker.ApiData = answer;
                done();
            }, error =>
            {
                if (!IsExpired(error))
                    return;
                linker.ExpiredCode = error.Code;
                done();
            }),
        ], onComplete);
    }

    protected override void _OnAction(StageSelectContentViewModel viewModel, StageSelectContentLinkerModel linker)
    {
        _news?.Stop();
        (_ViewModel, _Linker) = (viewModel, linker);
        _eventType = Util.StageSelect.EventTypeOf(linker.EventId);
        _SetBgm?.Invoke(BGM_ID);
        viewModel.TutorialContent.ActionArgs = new()
        {
            TutorialType = TutorialType.StageSelect,
            IsTutorial = linker.IsTutorial,
            TutorialRoot = linker.TutorialRoot,
            TutorialInterruptAction = new([ExplainPreparation]),
        };
        if (linker.ExpiredCode != 0)
        {
            ShowExpired(linker.ExpiredCode);
            return;
        }

        RefreshHeader();
        viewModel.ShowCampaigns(Answer.CampaignIcons);
        ShowChapter(viewModel, Answer.ChapterData!);
        viewModel.PausePracticeCaution = ViewStateUtil.IsVisible(Answer.PracticePauseData is { MstId: not 0 });

        _SortData = viewModel.ShowOrder(ContentKeys.StageSelect, () =>
        {
            var chosen = _panels.Length - 1 - viewModel.StageSelectDrumroll.Column;
            ShowStages();
            viewModel.StageSelectDrumroll.Column = chosen;
        });
        _panels = [.. Panels()];
        ShowStages();

        _StageMapAreaLinker = new()
        {
            ApiData = Answer,
            EventId = linker.EventId,
            MstChapterId = linker.MstChapterId,
            StageMapPanelTapAction = place =>
            {
                viewModel.StageSelectDrumroll.InitColumn = Column(place);
                Open(place);
            },
            StageSelectStartAction = Arrive,
        };
        viewModel.StageMapArea.LoadPath = Rpath.StageMapArea(_eventType, linker.MstChapterId);
        viewModel.StageMapArea.ActionArgs = _StageMapAreaLinker;
    }

    protected override void _OnEnd(StageSelectContentViewModel viewModel, StageSelectContentLinkerModel linker, Action onEnd)
    {
        _news?.Stop();
        // The map may not stand yet; then there is nothing to fade out either.
        if (viewModel.ContentRoot_State is ViewState.Normal)
            viewModel.FadeAnimation = new AnimModel().Add("stage_select_fade_in", timeScale: -1).OnComplete(Finish);
        else
            Finish();
        ViewMono.RefreshAll();

        void Finish()
        {
            _StageMapAreaLinker?.StageMapAreaActionEnd?.Invoke();
            onEnd();
        }
    }

    private void RefreshHeader(bool isOnlyStatus = false) => _ShowHeader(_ViewModel.Header, new()
    {
        Title = _eventType == 0 ? null : "イベントステージ選択画面_イベントステージ選択_ヘッダータイトル",
        EventId = _Linker.EventId,
        BackButtonAction = _Linker.IsTutorial ? () => _Input.Lock = false : () => _ChangeContent?.Invoke((int)ContentId.ChapterSelect, null, false),
        MissionBackButtonAction = Reload,
        OnPresnetPopupCompleted = Reload,
        OnlyRefreshUserStatus = isOnlyStatus,
        IsOpenSp = Answer.IsFirstSpRelease,
    });

    /// <summary>Fetches the chapter anew.</summary>
    private void Reload() => _ChangeContent?.Invoke((int)ContentId.StageSelect, _Linker, true);

    private void ShowChapter(StageSelectContentViewModel viewModel, StageSelecteventTypemstChapterIdChapterData chapter)
    {
        viewModel.StageHeader.ActionArgs = new()
        {
            EventId = _Linker.EventId,
            ChapterData = chapter,
            ShowMiniTalkPopupAction = () => ShowMiniTalks([], () => _Input.Lock = false),
            ShowStoryListPopupAction = () => viewModel.MainStoryListPopup.ActionArgs = new() { StoryData = Answer.StoryData!, PlayAdvAction = PlayStory },
        };
        viewModel.FeverMeter = new() { Size = [0, 100], InitValue = chapter.FeverGaugeNum };
        viewModel.WaveContent = ViewStateUtil.IsVisible(chapter.ActiveFeverWaveNum != 0);
        viewModel.WaveNum = $"{chapter.ActiveFeverWaveNum}";
    }

    /// <summary>Where the drum roll shows a place, in the order that the player has chosen; the way back is the same.</summary>
    private int Column(int place) => _SortData.Order is Order.Descending ? _panels.Length - 1 - place : place;

    private IEnumerable<StagePanelViewModel> Panels()
    {
        foreach (var (place, stage) in Answer.PracticeStageList.Index())
        {
            var practice = MstPracticeCompatible.GetMstParactice(stage.MstPracticeId, _eventType);
            yield return Panel(new(stage, _eventType, practice, MstPlaceCompatible.GetMstPlace(practice.mstPlaceId, _eventType)), place, StageType.Practice, practice.id);
        }
        if (Answer.ConcertStage is not { MstConcertId: not 0 } concertStage)
            yield break;
        var concert = MstConcertCompatible.GetMstConcert(concertStage.MstConcertId, _eventType, 1);
        yield return Panel(
            new(concertStage, concert, MstPlaceCompatible.GetMstPlace(concert.mstPlaceId, _eventType)), Answer.PracticeStageList.Length, StageType.Concert, concert.id);
    }

    private StagePanelViewModel Panel(StagePanelViewModel panel, int place, StageType type, int id)
    {
        if (Util.StageSelect.IsReleased(Answer, type, id))
            panel.WaitForUnlock();
        panel.PanelButton = () =>
        {
            if (_ViewModel.StageSelectDrumroll.Column == Column(place))
            {
                Open(place);
                return;
            }
            _ViewModel.StageSelectDrumroll.Column = Column(place);
        };
        return panel;
    }

    private void ShowStages()
    {
        _ViewModel.StageSelectDrumroll.List = _SortData.Order is Order.Descending ? [.. _panels.Reverse()] : [.. _panels];
        _ViewModel.StageSelectDrumroll.OnChangeColumn = column =>
        {
            Util.Config.SaveConfig(LocalDataKeys.LastSelectStage, new StageSelectData
            {
                StageType = _eventType,
                ChapterId = _Linker.MstChapterId,
                SelectPanel = Column(column),
            });
            _StageMapAreaLinker?.ChangeColumnAction?.Invoke(Column(column));
        };
    }

    /// <summary>Opens the preparation of a stage or, while it is locked, tells what opens it.</summary>
    private void Open(int place)
    {
        var practice = Answer.PracticeStageList.ElementAtOrDefault(place);
        var (isLocked, condition) = practice is null
            ? (Answer.ConcertStage!.Status == 0, Answer.ConcertStage.Condition)
            : (practice.Status == 0, practice.Condition);
        if (practice is not null && Answer.PracticePauseData is { MstId: not 0 } pause)
        {
            OfferPractice(pause);
            return;
        }
        if (isLocked)
        {
            _ViewModel.StageReleaseConditionPopup.ActionArgs = new() { TitleLabel = "ひらく条件", BodyLabel = Util.String.ToCodeNewLine(condition) };
            return;
        }
        _ViewModel.TutorialContent.StopTutorial();
        _ViewModel.PreparationPopupContent.ActionArgs = new()
        {
            StageType = practice is null ? StageType.Concert : StageType.Practice,
            MstId = practice?.MstPracticeId ?? Answer.ConcertStage!.MstConcertId,
            EventId = _Linker.EventId,
            Cards = Answer.Cards,
            MiniTalkCharacters = Answer.MiniTalkCharacters,
            UpdateHeader = header => RefreshHeader(header.OnlyRefreshUserStatus),
            OnRetire = Reload,
            OnCancel = () => _Input.Lock = false,
            OnExpired = ShowExpired,
            IsTutorial = _Linker.IsTutorial,
            TutorialRoot = _Linker.TutorialRoot,
            ChapterData = Answer.ChapterData,
            IsScenarioMode = Answer.IsScenarioMode,
        };
    }
}
