/*
 * Shows the stages of a chapter or an event and leads from them to the preparation of a play.
 * _OnBeforeActionApi loads the map and fetches the answer into the linker; _OnAction then fills
 * the header, builds the panels and starts the map, which calls Arrive when it stands. A stage is
 * known by its place, a fixed index into _panels, while the drum roll counts columns that depend
 * on the chosen order; Column turns one into the other. Reload runs the whole path again with the
 * same linker.
 */
using Clubroom.Client.Play;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Sorting;
using static Define.Event;
using static Define.SortFilter;
using static Define.Stage;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

/// <summary>
/// Holds the parts of the screen and its popups. The controller opens a popup by setting its
/// ActionArgs, and it learns of the end through the OnComplete given there.
/// </summary>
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
    /// <summary>
    /// Stays null until the step in News that plays it.
    /// </summary>
    public AnimModel? SpUnLockAnimation;
    public HelpPopupController HelpPopup = new();
    public AdvCommandCheckViewModel AdvCommandCheck = new();

    // What only events have.
    public ViewState EventPoint_State;
    public string EventPointLabel = "";
    public ViewState ScenarioModeLabel_State, FreeModeLabel_State;
    public EventGiftTalkPopupController EventGiftTalkPopup = new();
    public EventLessonStoryContentController EventLessonStory = new();
    public EventChallengeRecoveryContentController EventChallengeRecoveryContent = new();
    public EventPresentChallengeRecoveryPopupController EventPresentChallengeRecoveryPopup = new();
}

/// <summary>The stage at which the player was last.</summary>
public sealed class StageSelectData
{
    /// <summary>
    /// StageType holds the kind of event, 0 for a chapter, and not practice or concert. SelectPanel
    /// is a place and not a column, so it stays right when the order is changed.
    /// </summary>
    public int StageType, ChapterId, SelectPanel;
}

/// <summary>The stages of a chapter or of an event, on its map and in a drum roll. Places count the practices by their ids, then the concert, then an event's great one.</summary>
public sealed partial class StageSelectContentController : MainContentControllerBase<StageSelectContentViewModel, StageSelectContentLinkerModel>
{
    private const int BGM_ID = 4, Background = 10004;

    private StageSelectContentViewModel _ViewModel = null!;
    private StageSelectContentLinkerModel _Linker = null!;
    /// <summary>
    /// Null until _OnAction has shown a chapter, and still null if the event was over at the first
    /// visit, which is why most calls test for it.
    /// </summary>
    private StageMapAreaLinkerModel? _StageMapAreaLinker;
    private SrvnQueue.Operator? _news;
    private SortFilterData _SortData = null!;
    /// <summary>
    /// Kept in the order of places whatever the sorting; only the list given to the drum roll is
    /// turned round.
    /// </summary>
    private StagePanelViewModel[] _panels = [];
    private int _eventType;

    /// <summary>
    /// Needs an answer in the linker. If the event has ended there may be none, so _OnAction tests
    /// ExpiredCode before it reads this.
    /// </summary>
    private StageSelecteventTypemstChapterIdContents Answer => _Linker.ApiData!;

    protected override void _OnBeforeActionApi(StageSelectContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Background) });
        // Reload hands over the same linker, so a code from the last visit has to be cleared.
        linker.ExpiredCode = 0;
        var eventType = Util.StageSelect.EventTypeOf(linker.EventId);
        const string timer = "[StageSelect] OnBeforeApi";
        DebugTimer.Start(timer);
        // Map, currency and answer are fetched as separate steps, and onComplete follows when all
        // of them have reported done.
        SrvnTask.Start(
        [
            DebugTimer.Step(timer, "AssetLoad", done => linker.Preload([Rpath.StageMapArea(eventType, linker.MstChapterId)], done)),
            DebugTimer.Step(timer, "UpdateVirtualMoneyNum", done => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => done())),
            DebugTimer.Step(timer, "Api", done => _Api(new StageSelecteventTypemstChapterIdGet().Path(eventType, linker.MstChapterId), (answer, _) =>
            {
                // Keeps toasts back until News lifts the lock, after its popups and unlock
                // animations.
                ToastViewModel.Lock = true;
                // The client's time at the answer, passed on to the map and the preparation along
                // with the answer's data.
                linker.EventConcertClinetTime = (int)Math.Round(GameClock.Time);
                linker.ApiData = answer;
                done();
            }, error =>
            {
                // For any other error done is not called, so the screen does not go on to
                // _OnAction.
                if (!IsExpired(error))
                    return;
                // An ended event counts as done, because _OnAction has to run to show the popup
                // for it.
                linker.ExpiredCode = error.Code;
                done();
            })),
        ],
        () =>
        {
            DebugTimer.End(timer);
            onComplete();
        });
    }

    protected override void _OnAction(StageSelectContentViewModel viewModel, StageSelectContentLinkerModel linker)
    {
        // After a reload, news from the last visit may still be running and would work on old
        // data.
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
        // Must stay ahead of everything below, which reads the answer.
        if (linker.ExpiredCode != 0)
        {
            ShowExpired(linker.ExpiredCode);
            return;
        }

        RefreshHeader();
        viewModel.ShowCampaigns(Answer.CampaignIcons, hasLittleRoom: _eventType != 0);
        ShowChapter(viewModel, Answer.ChapterData!);
        ShowEvent(viewModel);
        viewModel.PausePracticeCaution = ViewStateUtil.IsVisible(Answer.PracticePauseData is { MstId: not 0 });

        _SortData = viewModel.ShowOrder(ContentKeys.StageSelect, () =>
        {
            // Runs when the player has turned the order round. The same stage then sits at the
            // mirrored column, so with 5 panels column 1 becomes 3. It is worked out before
            // ShowStages replaces the list.
            var chosen = _panels.Length - 1 - viewModel.StageSelectDrumroll.Column;
            ShowStages();
            viewModel.StageSelectDrumroll.Column = chosen;
        });
        _panels = [.. Panels()];
        // Reads both the order and the panels, so it has to come after the two are set.
        ShowStages();

        _StageMapAreaLinker = new()
        {
            ApiData = Answer,
            EventId = linker.EventId,
            MstChapterId = linker.MstChapterId,
            EventConcertClinetTime = linker.EventConcertClinetTime,
            OpenStageReleaseConditionPopup = ShowCondition,
            ShowChallengeRecoveryPopup = RecoverChallenges,
            ShowHelpPopup = help => viewModel.HelpPopup.ActionArgs = help,
            StageMapPanelTapAction = place =>
            {
                // A tap on the map turns the drum roll to the stage and opens it at once, whereas
                // a panel has to be in front first.
                viewModel.StageSelectDrumroll.InitColumn = Column(place);
                Open(place);
            },
            StageSelectStartAction = Arrive,
        };
        // The same path that _OnBeforeActionApi has preloaded.
        viewModel.StageMapArea.LoadPath = Rpath.StageMapArea(_eventType, linker.MstChapterId);
        viewModel.StageMapArea.ActionArgs = _StageMapAreaLinker;
    }

    protected override void _OnEnd(StageSelectContentViewModel viewModel, StageSelectContentLinkerModel linker, Action onEnd)
    {
        // No further news may open over a screen that is going away.
        _news?.Stop();
        // The map may not stand yet; then there is nothing to fade out either.
        if (viewModel.ContentRoot_State is ViewState.Normal)
            viewModel.FadeAnimation = new AnimModel().Add("stage_select_fade_in", timeScale: -1).OnComplete(Finish);
        else
            Finish();

        // Both ways out end here: the map is told first, and then the caller may go on.
        void Finish()
        {
            _StageMapAreaLinker?.StageMapAreaActionEnd?.Invoke();
            onEnd();
        }
    }

    /// <summary>
    /// In the tutorial the back button is given an action that does nothing, so the player stays.
    /// Missions and presents end in a reload to bring the answer up to date.
    /// </summary>
    private void RefreshHeader(bool isOnlyStatus = false) => _ShowHeader(_ViewModel.Header, new()
    {
        Title = _eventType == 0 ? null : "イベントステージ選択画面_イベントステージ選択_ヘッダータイトル",
        EventId = _Linker.EventId,
        BackButtonAction = !_Linker.IsTutorial ? Leave : () => { },
        MissionBackButtonAction = Reload,
        OnPresnetPopupCompleted = Reload,
        OnlyRefreshUserStatus = isOnlyStatus,
        IsOpenSp = Answer.IsFirstSpRelease,
    });

    /// <summary>Back to where the chapter was chosen, or to the event.</summary>
    private void Leave()
    {
        // Every kind of event goes back by way of the same content, told apart by its EventId.
        if (_eventType == 0)
            _ChangeContent?.Invoke((int)ContentId.ChapterSelect, null, false);
        else
            _ChangeContent?.Invoke((int)ContentId.RaidEvent, new RaidEventLinker { EventId = _Linker.EventId }, false);
    }

    /// <summary>Fetches the chapter anew.</summary>
    private void Reload() => _ChangeContent?.Invoke((int)ContentId.StageSelect, _Linker, true);

    private void ShowChapter(StageSelectContentViewModel viewModel, StageSelecteventTypemstChapterIdChapterData chapter)
    {
        viewModel.StageHeader.ActionArgs = new()
        {
            EventId = _Linker.EventId,
            ChapterData = chapter,
            IsShowGiftTalk = Answer.GiftTalkCharacters.Length > 0,
            ShowGiftTalkPopupAction = () => viewModel.EventGiftTalkPopup.ActionArgs = new() { GiftTalkCharacters = Answer.GiftTalkCharacters },
            ShowMiniTalkPopupAction = () => ShowMiniTalks([], () => { }),
            ShowStoryListPopupAction = () => ListStories(fromLessons: false),
        };
        // The gauge runs from 0 to 100, and a wave number of 0 means that no wave is active, which
        // hides its display.
        viewModel.FeverMeter = new() { Size = [0, 100], InitValue = chapter.FeverGaugeNum };
        viewModel.WaveContent = ViewStateUtil.IsVisible(chapter.ActiveFeverWaveNum != 0);
        viewModel.WaveNum = $"{chapter.ActiveFeverWaveNum}";
    }

    private void ShowEvent(StageSelectContentViewModel viewModel)
    {
        viewModel.EventPoint_State = ViewStateUtil.IsVisible(_eventType != 0);
        // Less than one point shows as "-", while 1234 shows with a separator between the
        // thousands.
        viewModel.EventPointLabel = Answer.TotalEventPoint < 1 ? "-" : $"{Answer.TotalEventPoint:N0}";
        // In an event exactly one of these two labels shows, in a chapter neither.
        viewModel.ScenarioModeLabel_State = ViewStateUtil.IsVisible(_eventType != 0 && Answer.IsScenarioMode);
        viewModel.FreeModeLabel_State = ViewStateUtil.IsVisible(_eventType != 0 && !Answer.IsScenarioMode);
    }

    /// <summary>Where the drum roll shows a place, in the order that the player has chosen; the way back is the same.</summary>
    private int Column(int place) => _SortData.Order is Order.Descending ? _panels.Length - 1 - place : place;

    /// <summary>
    /// The order of the yields is what gives the stages their places. IsReleased and Open work
    /// places out by the same order, so a change here must be made there as well.
    /// </summary>
    private IEnumerable<StagePanelViewModel> Panels()
    {
        foreach (var (place, stage) in Answer.PracticeStageList.Index())
        {
            var practice = MstPracticeCompatible.GetMstParactice(stage.MstPracticeId, _eventType);
            yield return Panel(new(stage, _eventType, practice, MstPlaceCompatible.GetMstPlace(practice.mstPlaceId, _eventType)), place, StageType.Practice, practice.id);
        }
        var next = Answer.PracticeStageList.Length;
        // A missing concert or an id of 0 gives no panel and uses up no place. With 3 practices
        // the concert gets place 3 and the great one 4, or 3 if there is no normal concert.
        if (Answer.ConcertStage is { MstConcertId: not 0 } normal)
        {
            var concert = MstConcertCompatible.GetMstConcert(normal.MstConcertId, _eventType, 1);
            yield return Panel(new(normal, (EventTypes)_eventType, concert, MstPlaceCompatible.GetMstPlace(concert.mstPlaceId, _eventType)), next++, StageType.Concert, concert.id);
        }
        if (Answer.SpConcertStage is { MstConcertId: not 0 } special)
        {
            var concert = MstConcertCompatible.GetMstConcert(special.MstConcertId, _eventType, 1);
            // The great concert's panel needs the ticket data for its remaining plays, and its
            // extra button offers more of them.
            var panel = new StagePanelViewModel(special, (EventTypes)_eventType, concert, MstPlaceCompatible.GetMstPlace(concert.mstPlaceId, _eventType), Answer.TicketEventData!)
            {
                ButtonRemaindChallenge = RecoverChallenges,
            };
            yield return Panel(panel, next, StageType.Concert, concert.id);
        }
    }

    private StagePanelViewModel Panel(StagePanelViewModel panel, int place, StageType type, int id)
    {
        // Comes after the constructor, as it overrides the status shown there. Unlock in the news
        // takes it back.
        if (Util.StageSelect.IsReleased(Answer, type, id))
            panel.WaitForUnlock();
        panel.PanelButton = () =>
        {
            // A tap on a panel that is not in front only brings it there; the next one opens it.
            // The column is worked out at the tap, so it is right after a change of order too.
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
        // Both ways make a new array, so _panels itself keeps the order of places.
        _ViewModel.StageSelectDrumroll.List = _SortData.Order is Order.Descending ? [.. _panels.Reverse()] : [.. _panels];
        // Column is its own inverse, so it also turns a column into a place: in descending order
        // with 5 panels, column 1 is place 3, and place 3 is column 1. What is saved and sent to
        // the map is the place.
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
        // Gives null past the last practice, which leads on to the concerts.
        if (Answer.PracticeStageList.ElementAtOrDefault(place) is { } practice)
        {
            // A paused practice goes before everything else: whichever practice is tapped, the
            // paused one is offered first.
            if (Answer.PracticePauseData is { MstId: not 0 } pause)
                OfferPractice(pause);
            else if (practice.Status == 0)
                ShowCondition(practice.Condition);
            else
                Prepare(new() { StageType = StageType.Practice, MstId = practice.MstPracticeId });
        }
        else if (Answer.ConcertStage is { MstConcertId: not 0 } concert && place == Answer.PracticeStageList.Length)
        {
            // A status of 0 means locked, for concerts as for practices.
            if (concert.Status == 0)
                ShowCondition(concert.Condition);
            else
                Prepare(new() { StageType = StageType.Concert, MstId = concert.MstConcertId, EventConcertServerTime = concert.RemainTime, StageElement = concert.ConcertElement });
        }
        else if (Answer.SpConcertStage is { } special)
        {
            Prepare(new() { StageType = StageType.Concert, MstId = special.MstConcertId, EventConcertServerTime = special.RemainTime, StageElement = special.ConcertElement });
        }
    }

    private void ShowCondition(string condition) =>
        _ViewModel.StageReleaseConditionPopup.ActionArgs = new() { TitleLabel = "ひらく条件", BodyLabel = Util.String.ToCodeNewLine(condition) };

    /// <summary>
    /// Expects the type and id of the stage, and for concerts the time and attribute, and adds what
    /// all stages share from the linker and the answer.
    /// </summary>
    private void Prepare(PreparationLinkerModel stage)
    {
        // Without a play left there is only one way on.
        if (_eventType > (int)EventTypes.RaidEvent && stage.MstId == Answer.SpConcertStage!.MstConcertId && Answer.TicketEventData!.ConcertChallengeRemain == 0
            && MasterUtil.Get<MstEventConcerts>(stage.MstId).eventConcertType != (int)ConcertType.AnniversaryEncore && stage.StageType is StageType.Concert)
        {
            // Reached only by the great concert of an event beyond raids with 0 plays left,
            // encores excepted. The test of the event's kind comes first, since the ticket data is
            // read without a null check. The test of the type matters because a practice may have
            // the same id as the concert.
            RecoverChallenges();
            return;
        }
        // The tutorial of this screen stops before the preparation, which gets the tutorial's
        // state handed over below.
        _ViewModel.TutorialContent.StopTutorial();
        stage.EventId = _Linker.EventId;
        (stage.Cards, stage.MiniTalkCharacters, stage.ChapterData, stage.TicketEventData) = (Answer.Cards, Answer.MiniTalkCharacters, Answer.ChapterData, Answer.TicketEventData);
        // The preparation can refresh this screen's header, and says itself whether just the
        // user's status is to change.
        stage.UpdateHeader = header => RefreshHeader(header.OnlyRefreshUserStatus);
        (stage.OnRetire, stage.OnCancel, stage.OnExpired) = (Reload, () => { }, ShowExpired);
        (stage.IsTutorial, stage.TutorialRoot, stage.IsScenarioMode) = (_Linker.IsTutorial, _Linker.TutorialRoot, Answer.IsScenarioMode);
        stage.EventConcertClinetTime = _Linker.EventConcertClinetTime;
        // Setting ActionArgs opens the preparation, so it stays last, when the linker is complete.
        _ViewModel.PreparationPopupContent.ActionArgs = stage;
    }
}
