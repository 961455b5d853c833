/*
 * Runs the raid event screen: the event's top, its ranking and the gift page share one picture and
 * one header. _OnBeforeActionApi has to finish before _OnAction, because it leaves the server's
 * answers in the linker, from which _OnAction builds EventData and the linkers of the pages. The
 * first page opens through Begin; later ones go through ShowPage, which asks the server and lets
 * Change swap the page while it is faded out. _TopState holds the current page and decides both
 * where the back button leads and how the picture looks. An answer of EVENT_EXPIRED ends in
 * ShowEnd, from which the player goes to Mypage.
 */
using System.Globalization;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Stories;
using static Define.Event;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Events;

/// <summary>
/// Carries the wishes of the caller in and the first answers of the server from _OnBeforeActionApi
/// to _OnAction. It is also handed to other scenes as the way back, so what is set here decides how
/// the screen looks on return.
/// </summary>
public sealed class RaidEventLinker : MainContentLinkerBase
{
    /// <summary>
    /// The initializer picks the current event, open or ended. Ways back set the id themselves, so
    /// that the player returns to the same event even if another has become current.
    /// </summary>
    public int EventId = Util.Event.GetCurrent(EventState.Opend, EventState.End);

    /// <summary>Opens the ranking where this player stands; none for the top.</summary>
    public ShowUserData? ShowUser;

    /// <summary>
    /// Stays null when the event is over, so IsEventFinish has to be asked before this is read.
    /// </summary>
    public EventTopContents? TopApiData;
    /// <summary>
    /// Filled by FetchRanking; null as long as no ranking was asked for through this linker.
    /// </summary>
    public EventRankingContents? RankingApiData;

    /// <summary>The list of prizes from which a card was looked at, to be opened again.</summary>
    public OpenPopupTypes OpenPopupType;

    /// <summary>The server says that the event is over.</summary>
    public bool IsEventFinish;

    /// <summary>
    /// OpenFirst opens the ranking's prizes for RankingPrize and the points' prizes for PointPrize;
    /// None leaves the way free for the tutorial.
    /// </summary>
    public enum OpenPopupTypes
    {
        None = 0,
        PointPrize = 1,
        RankingPrize = 2,
    }

    public sealed class ShowUserData
    {
        /// <summary>
        /// Places count from 1, so the default asks for the head of the ranking.
        /// </summary>
        public int Rank = 1;

        /// <summary>0 for nobody.</summary>
        public int UserId;
    }
}

/// <summary>
/// Pages and popups are filled by setting their ActionArgs; the states beside the pages decide
/// which of them is seen.
/// </summary>
public sealed class RaidEventViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public EventStillController StillBackground = new();
    /// <summary>
    /// Invisible until FadeInStill starts. ShowStill reads it to tell the first showing, which
    /// fades in, from later ones, which don't.
    /// </summary>
    public ViewState StillBackground_State = ViewState.Invisible;
    public AnimModel? StillAnim;
    public RaidEventTopController TopPage = new();
    public RaidEventRankingController RankingPage = new();
    public CharacterGiftPageController CharacterGiftPage = new();
    public ViewState TopPage_State, RankingPage_State, CharacterGiftPage_State;
    public PrizeListPopupController PrizeListPopup = new();
    public CardIntroductionPopupController CardIntroductionPopup = new();
    public RankingZoneSelectPopupController RankingZoneSelectPopup = new();
    public EventHelpPopupController EventHelpPopup = new();
    public EventBonusHelpPopupController EventBonusHelpPopup = new();
    public StoryRestartPopupController StoryRestartPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>An event: its top, the ranking and the gifts to its students are pages over the same picture.</summary>
public sealed class RaidEventController : MainContentControllerBase<RaidEventViewModel, RaidEventLinker>
{
    /// <summary>
    /// Both animations are written as fading in; a timeScale of -1 plays them backwards to fade
    /// out.
    /// </summary>
    private const string PageAnimation = "raid_event_top_in_out", StillAnimation = "event_still_fade_in";

    private RaidEventViewModel _ViewModel = null!;
    private RaidEventLinker _Linker = null!;
    private EventData _EventData = null!;
    /// <summary>
    /// One object for the life of the screen. Its ApiData is replaced on each return to the top,
    /// before Open hands it to the page again.
    /// </summary>
    private RaidEventTopLinkerModel TopLinker = null!;
    private RaidEventRankingLinker _RankingLinker = null!;
    /// <summary>
    /// Open sets it, and the gift page can set it too through SetTopStateAction when it moves
    /// between its own views without ShowPage.
    /// </summary>
    private EventTopState _TopState;

    /// <summary>
    /// Gathers what _OnAction needs. An expired event also calls onComplete, since otherwise
    /// _OnAction would not get to show the popup that says so.
    /// </summary>
    protected override void _OnBeforeActionApi(RaidEventLinker linker, Action onComplete) =>
        _Api(new EventTopPost().Body(new() { EventId = linker.EventId }), (answer, _) =>
        {
            linker.TopApiData = answer;
            // Both tasks have to report done before onComplete is called. If a player is to be
            // shown, the second one reports only after the ranking has arrived as well, so
            // _OnAction finds RankingApiData filled.
            SrvnTask.Start(
            [
                // The picture fades in and out before the same place.
                done => _SetBackground!(new() { BackgroundImagePath = Rpath.EventTopPlace(answer.EventId), OnComplete = done }),
                done => linker.Preload([Rpath.EventTopStill(answer.EventId)], linker.ShowUser is { } user ? () => FetchRanking(linker, user.Rank, done) : done),
            ], onComplete);
        }, _ =>
        {
            linker.IsEventFinish = true;
            onComplete();
        }, RvbExceptionCode.EVENT_EXPIRED);

    protected override void _OnAction(RaidEventViewModel viewModel, RaidEventLinker linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        // No top answer exists in this case, so this has to return before EventData is built from
        // it. The content is still shown, to have something under the popup.
        if (linker.IsEventFinish)
        {
            _ShowContent(viewModel);
            ShowEnd();
            return;
        }
        _EventData = new(linker.TopApiData!);
        _SetBgm?.Invoke(MasterUtil.Get<MstEvents>(_EventData.EventId).bgmId);
        // The actions read _EventData when they are called, not now, so they see the values of the
        // latest update.
        TopLinker = new()
        {
            ApiData = linker.TopApiData!,
            ShowRanking = () => ShowPage(EventTopState.Ranking),
            ShowCharacterGift = () => ShowPage(EventTopState.CharacterGiftScroll),
            ShowRewardList = () => ShowRewardList(isRanking: false),
            ShowCardDetail = ShowCardDetail,
            ShowNormalHelpPopup = () => viewModel.EventHelpPopup.ActionArgs = new() { EventId = _EventData.EventId, ApiData = _EventData.TopApiData },
            ShowBounsHelpPopup = () => viewModel.EventBonusHelpPopup.ActionArgs = new() { EventId = _EventData.EventId, ApiData = _EventData.TopApiData, ChangeContent = _ChangeContent },
            ChangeContent = _ChangeContent,
        };
        // Built once and kept, so that the ranking page can clear ShowRankingUserId after the
        // first scroll and not jump there again when it is reopened.
        _RankingLinker = new()
        {
            EventData = _EventData,
            ShowRankingUserId = linker.ShowUser?.UserId ?? 0,
            ShowRewardList = () => ShowRewardList(isRanking: true),
            ShowCardDetail = ShowCardDetail,
            ChangeProfile = ShowProfile,
            ShowZoneSelectPopup = zones => viewModel.RankingZoneSelectPopup.ActionArgs = zones,
        };
        // The path has to stand before ShowStill sets the ActionArgs of the picture, which happens
        // below through Begin or directly.
        _ViewModel.StillBackground.LoadPath = Rpath.EventTopStill(_EventData.EventId);
        // Comes after the constructor has taken in the top answer: both write points and place,
        // and the later one stays.
        if (linker.RankingApiData is { } ranking)
            _EventData.Update(ranking);
        if (linker.ShowUser is null)
        {
            Begin(EventTopState.Top);
            return;
        }
        // The ranking blurs what is behind it: that has to be there first.
        _TopState = EventTopState.Ranking;
        // _TopState is already Ranking here, so the picture loads without logo and students. Begin
        // runs only once it has faded in; the ShowStill inside Open then finds it visible and does
        // not fade it again.
        ShowStill(() => Begin(EventTopState.Ranking));
    }

    protected override void _OnEnd(RaidEventViewModel viewModel, RaidEventLinker linker, Action onEnd)
    {
        // Picture and page fade out side by side, but onEnd hangs on the page's animation alone.
        viewModel.StillAnim = new AnimModel().Set(StillAnimation, timeScale: -1);
        viewModel.FadeAnimation = new AnimModel().Add(PageAnimation, timeScale: -1).OnComplete(onEnd);
    }

    /// <summary>
    /// Puts the answer into the linker and not into EventData, because the first call comes before
    /// EventData exists. Whoever calls it later has to pass the answer to Update.
    /// </summary>
    private void FetchRanking(RaidEventLinker linker, int rank, Action then) =>
        _Api(new EventRankingPost().Body(new() { EventId = linker.TopApiData!.EventId, ShowRank = rank, IsJumpRank = true }), (answer, _) =>
        {
            linker.RankingApiData = answer;
            then();
        });

    /// <summary>
    /// Used for the first page only. The story offer and the popups behind it follow the fade-in
    /// here, so turning pages through Change does not bring them up again.
    /// </summary>
    private void Begin(EventTopState page)
    {
        Open(page);
        _ShowContent(_ViewModel, PageAnimation, OfferStory);
    }

    /// <summary>Fills a page with what is known by now, and hides the others.</summary>
    private void Open(EventTopState page)
    {
        // Has to be set before ShowStill, which reads it to choose what the picture hides.
        _TopState = page;
        _ViewModel.TopPage_State = ViewStateUtil.IsVisible(page is EventTopState.Top);
        _ViewModel.RankingPage_State = ViewStateUtil.IsVisible(page is EventTopState.Ranking);
        _ViewModel.CharacterGiftPage_State = ViewStateUtil.IsVisible(page is EventTopState.CharacterGiftScroll or EventTopState.CharacterGiftTop);
        ShowStill();
        // The gift page has no case because ShowPage fills it from its own answer, just before
        // Open is called.
        switch (page)
        {
            case EventTopState.Top:
                _ViewModel.TopPage.ActionArgs = TopLinker;
                break;
            case EventTopState.Ranking:
                _ViewModel.RankingPage.ActionArgs = _RankingLinker;
                break;
        }
        // GoBack looks at _TopState when the button is pressed, so the header stays right when the
        // gift page changes that state by itself.
        _ShowHeader(_ViewModel.Header, new()
        {
            SceneId = page is EventTopState.Ranking ? ContentId.RaidEvent_Ranking : ContentId.RaidEvent,
            Title = page is EventTopState.Ranking ? "イベントランキング一覧_ランキングＴＯＰ_ヘッダータイトル" : null,
            EventId = _EventData.EventId,
            BackButtonAction = GoBack,
            MissionBackButtonAction = () => Util.Event.ChangeSceneToEvent(_ChangeContent),
        });
    }

    /// <summary>Only the top has the whole picture behind it; the other pages have students of their own before the empty place.</summary>
    private void ShowStill(Action? then = null)
    {
        var isTop = _TopState is EventTopState.Top;
        // The term is hidden unless the event is open. On the first load, then waits for the
        // fade-in; once the picture is visible it is called straight after loading, and may be
        // null.
        _ViewModel.StillBackground.ActionArgs = new()
        {
            HideTerm = _EventData.EventState != (int)EventState.Opend,
            HideLogo = !isTop,
            HideStudents = !isTop,
            TermText = _EventData.Term,
            OnLoadComplete = _ViewModel.StillBackground_State is ViewState.Normal ? then : () => FadeInStill(then),
        };
    }

    /// <summary>
    /// The picture becomes visible as the animation starts, not before, so it does not flash up at
    /// full strength. From then on ShowStill skips the fade.
    /// </summary>
    private void FadeInStill(Action? then) => _ViewModel.StillAnim = new AnimModel().Add(StillAnimation, onStart: () =>
    {
        _ViewModel.StillBackground_State = ViewState.Normal;
        return true;
    }).OnComplete(() => then?.Invoke());

    /// <summary>
    /// Goes one level up: from CharacterGiftTop to CharacterGiftScroll, from there or the ranking
    /// to the top, and from the top to Mypage.
    /// </summary>
    private void GoBack()
    {
        switch (_TopState)
        {
            case EventTopState.Top:
                _ChangeContent!((int)ContentId.Mypage, null, false);
                break;
            case EventTopState.CharacterGiftTop:
                ShowPage(EventTopState.CharacterGiftScroll);
                break;
            default:
                ShowPage(EventTopState.Top);
                break;
        }
    }

    /// <summary>Turns to another page once the server has told what stands there.</summary>
    private void ShowPage(EventTopState page)
    {
        // In each case the answer is put in place inside Change, after the fade-out, so the old
        // page keeps its old figures while it can still be seen. If the event has expired, the
        // page stays and ShowEnd puts its popup over it.
        switch (page)
        {
            case EventTopState.Top:
                _Api(new EventTopPost().Body(new() { EventId = _EventData.EventId }), (answer, _) => Change(page, () =>
                {
                    _EventData.Update(answer);
                    TopLinker.ApiData = _Linker.TopApiData = answer;
                }), _ => ShowEnd(), RvbExceptionCode.EVENT_EXPIRED);
                break;
            case EventTopState.Ranking:
                // A player without a place has a Ranking below 1; the request then asks for rank 1
                // instead.
                _Api(new EventRankingPost().Body(new() { EventId = _EventData.EventId, ShowRank = Math.Max(_EventData.Ranking, 1), IsJumpRank = true }),
                    (answer, _) => Change(page, () => _EventData.Update(answer)), _ => ShowEnd(), RvbExceptionCode.EVENT_EXPIRED);
                break;
            default:
                // Both gift states use this request. The page gets its linker here and, with it,
                // the means to change _TopState, fade and report the end of the event.
                _Api(new RaidEventCharacterGiftTopGet(), (answer, _) => Change(page, () => _ViewModel.CharacterGiftPage.ActionArgs = new()
                {
                    ApiData = answer.CharacterGiftContents!,
                    EventId = _EventData.EventId,
                    SetTopStateAction = state => _TopState = state,
                    ChangeContentAnimationAction = Change,
                    ShowEndPopup = ShowEnd,
                    ChangeContent = _ChangeContent,
                }), _ => ShowEnd(), RvbExceptionCode.EVENT_EXPIRED);
                break;
        }
    }

    /// <summary>
    /// The data has to be filled in before Open, which builds the header, the picture and the
    /// page's arguments from it.
    /// </summary>
    private void Change(EventTopState page, Action fill) => Change(() =>
    {
        fill();
        Open(page);
    });

    /// <summary>Fades the page out, changes it while nothing can be seen, and fades it in again.</summary>
    private void Change(Action change) => _ViewModel.FadeAnimation = new AnimModel()
        .Add(PageAnimation, timeScale: -1, onComplete: () =>
        {
            change();
            return AnimModel.States.Play;
        })
        .Add(PageAnimation);

    /// <summary>Offers to go on with a story that was left in the middle, before anything else opens by itself.</summary>
    private void OfferStory()
    {
        // A story is offered only while the event is open and the local AdvIsRestart flag is set;
        // a missing flag counts as false. In both branches OpenFirst follows, here at once and
        // below when the popup closes.
        if (_EventData.EventState != (int)EventState.Opend || !_LocalData.Load(LocalDataKeys.AdvIsRestart, false))
        {
            OpenFirst();
            return;
        }
        // The way back is a new linker with nothing but the event's id, so the player returns to
        // the top and no list of prizes opens by itself.
        _ViewModel.StoryRestartPopup.ActionArgs = new()
        {
            AdvName = _EventData.TopApiData.AdvProfile!.Name,
            Gender = _EventData.TopApiData.AdvProfile.Gender,
            NextScene = Back(new RaidEventLinker { EventId = _EventData.EventId }),
            OnComplete = _ => OpenFirst(),
        };
    }

    /// <summary>
    /// Opens at most one thing: a list of prizes to which the player returns goes before the
    /// tutorial, and the tutorial is left out when the event has ended or no pages are due.
    /// </summary>
    private void OpenFirst()
    {
        if (_Linker.OpenPopupType is not RaidEventLinker.OpenPopupTypes.None)
        {
            ShowRewardList(_Linker.OpenPopupType is RaidEventLinker.OpenPopupTypes.RankingPrize);
            return;
        }
        var pages = Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.Default, _EventData.EventId);
        if (_EventData.EventState == (int)EventState.End || pages.Length == 0)
            return;
        _ViewModel.HelpPopup.ActionArgs = new()
        {
            ContentId = ContentId.RaidEvent,
            EventId = _EventData.EventId,
            ForceDisplayMstTutorialIds = pages,
            IsForceDisplay = true,
            IsAllView = _EventData.TopApiData.IsTutorialAllView,
        };
    }

    private void ShowRewardList(bool isRanking)
    {
        // The popup needs the ranking's data, which the top answer lacks. Update sets
        // InitRankingApi, so the call from inside the answer passes this check and the method does
        // not ask twice.
        if (!_EventData.InitRankingApi)
        {
            FetchRanking(_Linker, Math.Max(_EventData.Ranking, 1), () =>
            {
                _EventData.Update(_Linker.RankingApiData!);
                ShowRewardList(isRanking);
            });
            return;
        }
        _ViewModel.PrizeListPopup.ActionArgs = new() { EventData = _EventData, ShowCardDetail = ShowCardDetail, ShowRanking = isRanking };
    }

    /// <summary>Introduces a card; whoever reads its story comes back to where it was found.</summary>
    private void ShowCardDetail(int mstCardId, RaidEventLinker.OpenPopupTypes from)
    {
        // Noted before the popup opens, since _Linker itself is the way back from the story: on
        // return OpenFirst finds it and opens the same list. Closing the card resets it to None.
        _Linker.OpenPopupType = from;
        _ViewModel.CardIntroductionPopup.ActionArgs = new()
        {
            MstCardId = mstCardId,
            EventId = _EventData.EventId,
            NoSpParameter = true,
            NoSpEffect = _EventData.EventState != (int)EventState.Opend,
            AdvProfile = _EventData.TopApiData.AdvProfile,
            NextSceneData = Back(_Linker),
            OnComplete = _ => _Linker.OpenPopupType = RaidEventLinker.OpenPopupTypes.None,
        };
    }

    /// <summary>
    /// Wraps a linker so that a story in another scene can lead back to the main scene with this
    /// content opened.
    /// </summary>
    private static NextSceneData Back(RaidEventLinker linker) => new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.RaidEvent, ContentLinker = linker });

    /// <summary>
    /// The profile takes 0 for the player's own. The way back carries the rank and the real id, so
    /// the ranking opens where that user stands and scrolls to the row.
    /// </summary>
    private void ShowProfile(RaidEventRankingUserData user) => _ChangeContent!((int)ContentId.Profile, new ProfileLinkerModel
    {
        UserId = user.IsSelf ? 0 : user.UserId,
        BackAction = () => _ChangeContent!((int)ContentId.RaidEvent, new RaidEventLinker
        {
            EventId = _EventData.EventId,
            ShowUser = new() { Rank = user.Ranking, UserId = user.UserId },
        }, false),
    }, false);

    /// <summary>
    /// Uses nothing of _EventData, as _OnAction also calls it for an event that was over before any
    /// data came.
    /// </summary>
    private void ShowEnd() => _ViewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => _ChangeContent!((int)ContentId.Mypage, null, false) };

    /// <summary>What the server has told of the event, for all pages and popups.</summary>
    public sealed class EventData
    {
        /// <summary>Whether the ranking has been told by now.</summary>
        public bool InitRankingApi;

        /// <summary>
        /// EventState is a plain number here and hides the enum of that name inside this class; the
        /// controller casts the enum to int to compare them.
        /// </summary>
        public int EventId, Point, Ranking, UpdateInterval, EventState, RankingListNum, RankingPlayerNum;
        public string Term = "", LastUpdateTime = "";
        public bool IsScenarioMode;
        public EventTopContents TopApiData = new();
        public RaidEventPointPrizeBorder[] PointPrizeBorderList = [];
        public RaidEventRankingUserData[] RankingUserDataList = [];
        public Item[] ReceivedStoryList = [];

        public EventData() { }

        public EventData(EventTopContents top) => Update(top);

        /// <summary>
        /// Leaves InitRankingApi and the list of users alone, so a ranking told earlier stays known
        /// after a return to the top.
        /// </summary>
        public void Update(EventTopContents top)
        {
            (TopApiData, EventState, Term, IsScenarioMode, ReceivedStoryList) = (top, top.EventState, top.EventTerm, top.IsScenarioMode, top.ReceivedStoryList);
            Update(top.EventId, top.TotalPoint, top.Ranking, top.UpdateInterval, top.UpdateTime, top.PointPrizeBorderList);
        }

        public void Update(EventRankingContents ranking)
        {
            (InitRankingApi, RankingListNum, RankingPlayerNum, RankingUserDataList) = (true, ranking.RankingListNum, ranking.RankingPlayerNum, ranking.RankingUserDataList);
            Update(ranking.EventId, ranking.TotalPoint, ranking.Ranking, ranking.UpdateInterval, ranking.UpdateTime, ranking.PointPrizeBorderList);
        }

        /// <summary>
        /// Takes the values that both answers have in common, so points, place and prizes come from
        /// whichever answer arrived last.
        /// </summary>
        private void Update(int eventId, int point, int rank, int interval, string time, RaidEventPointPrizeBorder[] borders)
        {
            (EventId, Point, Ranking, UpdateInterval, PointPrizeBorderList) = (eventId, point, rank, interval, borders);
            // A time that can't be parsed leaves the earlier label, at first an empty one. The
            // invariant culture keeps "/" and ":" in the format as they are instead of the
            // separators of the device's language.
            if (DateTime.TryParse(time, CultureInfo.InvariantCulture, out var updated))
                LastUpdateTime = updated.ToString("MM/dd HH:mm", CultureInfo.InvariantCulture);
        }
    }
}
