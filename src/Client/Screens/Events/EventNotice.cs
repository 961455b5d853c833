/*
 * Announces an event on one screen with two pages, the story and the cards, and plays its films
 * over them. _OnBeforeActionApi fetches the server's answer and preloads pictures, then _OnAction
 * fills the view model through the Show methods, all of which read the linker, view model and
 * master row kept in fields. _PageState records which page is on view; OpenCards, _Back and
 * _PlayMovie change it, and _Back reads it to decide where to go. When the server reports the
 * notice as expired, only a popup leading to Mypage is set up.
 */
using System.Globalization;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Students;
using Define;
using static Define.Event;
using static Define.Rarity;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Events;

public sealed class EventNoticeContentLinkerModel : MainContentLinkerBase
{
    /// <summary>
    /// Taken from GetCurrent(Prestart) unless the caller names an event. Links that lead back here
    /// set it, so that they return to the same event.
    /// </summary>
    public int EventId = Util.Event.GetCurrent(EventState.Prestart);
    /// <summary>
    /// Filled by _OnBeforeActionApi when the request succeeds. It stays null when the notice has
    /// expired, so it may be read only after _OnAction has passed its IsEndEventNotice check.
    /// </summary>
    public EventNoticeContents? ApiData;

    /// <summary>The event is over, or nobody speaks of it.</summary>
    public bool IsEndEventNotice;
}

public sealed class EventNoticeContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public EventStillController StillBackground = new();
    public AnimModel? StillAnim;

    public ViewState SummaryContent_State;
    public string Summary = "", EventScheduleLabel = "", LimitedLabel = "";
    public ViewState EventScheduleContent_State, EventStartContent_State, LimitNoticeContent_State, FinishContent;
    public ViewState Button2Content_State, Button3Content_State, UnClearBeginnerMissionContent_State;
    public TapAction? Button2ContentEventNoticeTopButton, Button3ContentEventNoticeTopButton;
    public TapAction? Button2ContentMovieButton, Button3ContentMovieButton, Button3ContentBeginnerMissionButton;
    public ViewState Button2ContentMovieButton_State, Button3ContentMovieButton_State;

    /// <summary>What the film's strip shows.</summary>
    public Asset? MovieImage;

    /// <summary>
    /// The cards page starts hidden. OpenCards shows it, and _Back hides it again once the fade-out
    /// has ended.
    /// </summary>
    public ViewState TopContent_State = ViewState.Invisible;
    public BlurImageViewModel BlurImage = new();
    public RvbPagerViewModel<EventPickupCardPanelViewModel> PickupCardPager = new();
    public ViewState PickupCardPager_State, TicketPickupCardContent_State;
    public ListViewModel<EventPickupCardViewModel> TicketPickupCards = new();
    public AnimModel? TicketAnim;
    public Asset? GachaBannerImage;
    public TapAction? GachaBannerImage_TapAction;
    public ViewState GachaBannerImage_State;
    public TapAction? CpGachaButton;
    public ViewState CpGachaButton_State;
    public Asset? CpGachaButtonIcon;
    public CampaignGachaHelpPopupController CpGachaPopup = new();

    public EventNoticeMovieController EventNoticeMovie = new();
    public CardIntroductionPopupController CardIntroductionPopup = new();
    public DateExpiredPopupController DateExpiredPopup = new();
}

/// <summary>A card that an event is about: its student, where it comes from, and the ways to know more.</summary>
public sealed class EventPickupCardViewModel : ViewModelBase
{
    public Asset? Prefab;
    public ViewState RarityImageSSR, RarityImageSR, RarityImageR, EventBackImage, GachaBackImage;
    public string NameText = "";
    public TapAction? CardDetailButton, StudentRosterButton;

    public EventPickupCardViewModel() { }

    /// <summary>
    /// Fills what follows from the card alone. The two buttons are left to _GetPickupCardViewModel,
    /// because their actions need the controller's event, linker and popup.
    /// </summary>
    public EventPickupCardViewModel(MstCards card, bool isFromGacha)
    {
        var student = MasterUtil.Get<MstCharacters>(card.mstCharacterId);
        Prefab = Rpath.CardResultCutin(card.id, isOverLimit: false);
        // Rarity is compared with one value for each picture, so at most one of the three is
        // visible, and a card of another rarity shows none.
        RarityImageSSR = ViewStateUtil.IsVisible(card.rarity == (int)RarityType.SSR);
        RarityImageSR = ViewStateUtil.IsVisible(card.rarity == (int)RarityType.SR);
        RarityImageR = ViewStateUtil.IsVisible(card.rarity == (int)RarityType.R);
        (EventBackImage, GachaBackImage) = (ViewStateUtil.IsVisible(!isFromGacha), ViewStateUtil.IsVisible(isFromGacha));
        NameText = $"{student.familyName} {student.givenName}";
    }
}

/// <summary>The cards of students who play the same kind of instrument.</summary>
public sealed class EventPickupCardPanelViewModel : ViewModelBase
{
    public ListViewModel<EventPickupCardViewModel> Cards = new();
}

/// <summary>Tells of an event before it begins: its story, its days and its film, then the cards that it is about.</summary>
public sealed class EventNoticeContentController : MainContentControllerBase<EventNoticeContentViewModel, EventNoticeContentLinkerModel>
{
    /// <summary>
    /// High and Distribute are matched against specialEffectType: CardsOf treats High cards as
    /// drawn from the gacha and Distribute cards as given by the event. MostCards limits one panel
    /// of the anniversary pager.
    /// </summary>
    private const int High = 1, Distribute = 3, MostCards = 6;
    private const string Still = "event_still_fade_in", FadeIn = "event_notice_fade_in", FadeInCards = "event_notice_fade_in_cards", FadeOutCards = "event_notice_fade_out_cards";

    private EventNoticeContentViewModel _ViewModel = null!;
    private EventNoticeContentLinkerModel _Linker = null!;
    private MstEvents _MstEvent = null!;
    private PageState _PageState;
    /// <summary>
    /// Set by ShowSummary from the event's state and read later, when a card's detail button is
    /// tapped.
    /// </summary>
    private bool _IsOpend;

    /// <summary>
    /// Tells _Back what is on view: Top is the cards page and Summary the story. Movie has no case
    /// there, so the back button does nothing while a film plays.
    /// </summary>
    private enum PageState
    {
        Top = 0,
        Summary = 1,
        Movie = 2,
    }

    /// <summary>
    /// Asks for the notice and calls onComplete only after the background and the pictures are
    /// ready. Of the three error codes named at the end, EVENT_NOTICE_STARTED replaces this screen
    /// with the event's own and leaves onComplete uncalled; the other two mark the linker as ended
    /// and go on.
    /// </summary>
    protected override void _OnBeforeActionApi(EventNoticeContentLinkerModel linker, Action onComplete) =>
        _Api(new EventNoticePost().Body(new() { EventId = linker.EventId }), (answer, _) =>
        {
            linker.ApiData = answer;
            // The preload takes its cards from CardsOf and its paths from CardResultCutin with
            // isOverLimit false, just as ShowCards and EventPickupCardViewModel do. Change these
            // together, or the pictures loaded here will not be the ones shown.
            SrvnTask.Start(
            [
                done => _SetBackground!(new() { BackgroundImagePath = Rpath.EventTopPlace(linker.EventId), OnComplete = done }),
                done => linker.Preload([Rpath.EventTopStill(linker.EventId), .. CardsOf(linker.EventId).Select(card => Rpath.CardResultCutin(card.Mst.id, isOverLimit: false))], done),
            ], onComplete);
        }, error =>
        {
            if (error.Code == RvbExceptionCode.EVENT_NOTICE_STARTED)
            {
                _ChangeContent!((int)ContentId.RaidEvent, new RaidEventLinker { EventId = linker.EventId }, true);
                return;
            }
            linker.IsEndEventNotice = true;
            onComplete();
        }, RvbExceptionCode.EVENT_EXPIRED, RvbExceptionCode.EVENT_NOTICE_EXPIRED, RvbExceptionCode.EVENT_NOTICE_STARTED);

    protected override void _OnAction(EventNoticeContentViewModel viewModel, EventNoticeContentLinkerModel linker)
    {
        (_ViewModel, _Linker, _PageState) = (viewModel, linker, PageState.Summary);
        // There is no ApiData in this case, so the method has to return before ShowGachas reads
        // it. Closing the popup leads to Mypage.
        if (linker.IsEndEventNotice)
        {
            viewModel.DateExpiredPopup.ActionArgs = new()
            {
                BannerContentType = Banner.ExpiredContentType.Event,
                OnComplete = _ => _ChangeContent!((int)ContentId.Mypage, null, true),
            };
            return;
        }
        // Has to come before the Show methods, which take the event's id, type and texts from this
        // row.
        _MstEvent = MasterUtil.Get<MstEvents>(linker.EventId);
        _SetBgm?.Invoke(_MstEvent.bgmId);
        ShowSummary();
        ShowButtons();
        ShowCards();
        ShowGachas();
        ShowHeader(ContentId.EventNotice);
        viewModel.StillBackground.LoadPath = Rpath.EventTopStill(_MstEvent.id);
        // The still's fade waits for OnLoadComplete, which EventStillController calls at the end
        // of its action.
        viewModel.StillBackground.ActionArgs = new() { HideTerm = true, OnLoadComplete = () => viewModel.StillAnim = new AnimModel().Set(Still) };
        _ShowContent(viewModel, FadeIn, null);
    }

    /// <summary>
    /// Plays the still's fade backwards, by a time scale of -1, beside the screen's fade-out. onEnd
    /// hangs on the fade-out, so leaving waits for that animation.
    /// </summary>
    protected override void _OnEnd(EventNoticeContentViewModel viewModel, EventNoticeContentLinkerModel linker, Action onEnd)
    {
        viewModel.StillAnim = new AnimModel().Set(Still, timeScale: -1);
        viewModel.FadeAnimation = new AnimModel().Add("event_notice_fade_out").OnComplete(onEnd);
    }

    /// <summary>
    /// EventNotice leaves the title null, while another content id gets the heading of the story
    /// page. The back button goes to _Back, so that it can step between the pages before it leaves
    /// the screen.
    /// </summary>
    private void ShowHeader(ContentId title) => _ShowHeader(_ViewModel.Header, new()
    {
        SceneId = title,
        Title = title is ContentId.EventNotice ? null : "イベント紹介_あらすじページ_ヘッダータイトル",
        BackButtonAction = _Back,
        MissionBackButtonAction = () => Util.Event.ChangeSceneToEvent(_ChangeContent),
    });

    private void ShowSummary()
    {
        // An event that is not among the open ones counts as ended: Find gives null, and the
        // fallback puts End in its place.
        var state = (EventState)(Array.Find(HeaderInfo.UserStatus.OpenEvents, e => e.EventId == _MstEvent.id)?.EventStatus ?? (int)EventState.End);
        _IsOpend = state is EventState.Opend;
        _ViewModel.Summary = _MstEvent.summary ?? "";
        // A start that cannot be parsed leaves the label as it was. The invariant culture keeps
        // the result independent of the device: the 9th of April at 15:00 gives "04/09 15:00".
        if (DateTime.TryParse(_MstEvent.startAt, CultureInfo.InvariantCulture, out var start))
            _ViewModel.EventScheduleLabel = start.ToString("MM/dd HH:mm", CultureInfo.InvariantCulture);
        _ViewModel.LimitedLabel = LocalizeUtil.GetUILocalizeText("[@#イベント紹介_あらすじページ_開催期間]", Util.Date.LastDay(_MstEvent.endAt, "yyyy/MM/dd"));
        // The four parts follow from the state. Prestart shows the schedule, Opend the start and
        // the limit, End the start and the finish, and any other state none of them.
        _ViewModel.EventScheduleContent_State = ViewStateUtil.IsVisible(state is EventState.Prestart);
        _ViewModel.EventStartContent_State = ViewStateUtil.IsVisible(state is EventState.Opend or EventState.End);
        _ViewModel.LimitNoticeContent_State = ViewStateUtil.IsVisible(state is EventState.Opend);
        _ViewModel.FinishContent = ViewStateUtil.IsVisible(state is EventState.End);

        var hasMissions = !HeaderInfo.UserStatus.IsTutorialComplete;
        // At most one of the two button rows is visible: three buttons with the beginner missions
        // until the tutorial is complete, two afterwards, and neither once the event has ended.
        _ViewModel.Button2Content_State = ViewStateUtil.IsVisible(!hasMissions && state is not EventState.End);
        _ViewModel.Button3Content_State = ViewStateUtil.IsVisible(hasMissions && state is not EventState.End);
        _ViewModel.UnClearBeginnerMissionContent_State = ViewStateUtil.IsVisible(hasMissions);
    }

    private void ShowButtons()
    {
        // Both rows get the same actions, since ShowSummary alone decides which of them is seen.
        _ViewModel.Button2ContentEventNoticeTopButton = _ViewModel.Button3ContentEventNoticeTopButton = OpenCards;
        _ViewModel.Button2ContentMovieButton = _ViewModel.Button3ContentMovieButton = _PlayMovie;
        // An anniversary event gets no film button, whatever the table holds. Another event needs
        // a film row with its own id.
        var hasMovie = _MstEvent.eventType != (int)EventTypes.AnniversaryEvent && MovieOf(movie => movie.eventId == _MstEvent.id) is not null;
        _ViewModel.Button2ContentMovieButton_State = _ViewModel.Button3ContentMovieButton_State = ViewStateUtil.IsVisible(hasMovie);
        _ViewModel.MovieImage = Rpath.StoryListStillPath(_MstEvent.id, (int)Define.Still.StillType.EventStoryStill);
        _ViewModel.Button3ContentBeginnerMissionButton = () => _ChangeContent!((int)ContentId.BeginnerMission, new BeginnerMissionLinkerModel
        {
            ChangeSceneContentId = ContentId.EventNotice,
            EventId = _MstEvent.id,
        }, false);
    }

    /// <summary>The cards to win and those to draw, of each rarity the first; an anniversary has all that can be drawn.</summary>
    private static (MstCards Mst, bool IsFromGacha)[] CardsOf(int eventId)
    {
        var boosted = Array.FindAll(MasterUtil.GetTable<MstSpecialEffectCards>(), card => card.eventId == eventId);
        // An anniversary skips the choice by rarity and returns each High card, marked as coming
        // from the gacha.
        if (MasterUtil.Get<MstEvents>(eventId).eventType == (int)EventTypes.AnniversaryEvent)
            return [.. Of(High).Select(card => (card, true))];
        // Distribute cards come before High ones, each in the order R, SSR, SR, which makes six
        // cards at most. If the Distribute rows hold two R cards and one SR, the first R and then
        // the SR are taken.
        return
        [
            .. new[] { RarityType.R, RarityType.SSR, RarityType.SR }.SelectMany(rarity => First(Distribute, rarity)).Select(card => (card, false)),
            .. new[] { RarityType.R, RarityType.SSR, RarityType.SR }.SelectMany(rarity => First(High, rarity)).Select(card => (card, true)),
        ];

        // Several rows may name the same card, so the ids are made distinct before the cards are
        // looked up.
        IEnumerable<MstCards> Of(int type) => boosted.Where(card => card.specialEffectType == type).Select(card => card.mstCardId).Distinct().Select(MasterUtil.Get<MstCards>);
        // Take(1) yields nothing when no card has the rarity, so that the place is left out
        // instead of failing.
        IEnumerable<MstCards> First(int type, RarityType rarity) => Of(type).Where(card => card.rarity == (int)rarity).Take(1);
    }

    private void ShowCards()
    {
        var cards = CardsOf(_MstEvent.id);
        var isAnniversary = _MstEvent.eventType == (int)EventTypes.AnniversaryEvent;
        _ViewModel.PickupCardPager_State = ViewStateUtil.IsVisible(isAnniversary);
        _ViewModel.TicketPickupCardContent_State = ViewStateUtil.IsVisible(!isAnniversary);
        if (!isAnniversary)
        {
            _ViewModel.TicketPickupCards.List = [.. cards.Select(card => _GetPickupCardViewModel(card.Mst, card.IsFromGacha))];
            return;
        }
        _ViewModel.PickupCardPager.DisableLoop = true;
        // One panel is made for each instrument id, in ascending order. A group of eight cards
        // shows its first six.
        _ViewModel.PickupCardPager.List = [.. cards.GroupBy(card => MasterUtil.Get<MstCharacters>(card.Mst.mstCharacterId).instrumentId).OrderBy(group => group.Key)
            .Select(group => new EventPickupCardPanelViewModel
            {
                Cards = new() { List = [.. group.Take(MostCards).Select(card => _GetPickupCardViewModel(card.Mst, card.IsFromGacha))] },
            })];
    }

    /// <summary>
    /// The actions read the fields when tapped, by which time ShowSummary has set _IsOpend.
    /// NextSceneData carries a linker with this event's id, because one made without it would take
    /// the event from GetCurrent(Prestart).
    /// </summary>
    private EventPickupCardViewModel _GetPickupCardViewModel(MstCards card, bool isFromGacha) => new(card, isFromGacha)
    {
        CardDetailButton = () => _ViewModel.CardIntroductionPopup.ActionArgs = new()
        {
            MstCardId = card.id,
            EventId = _MstEvent.id,
            NoSpEffect = !_IsOpend,
            AdvProfile = _Linker.ApiData!.AdvProfile,
            NextSceneData = new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.EventNotice, ContentLinker = new EventNoticeContentLinkerModel { EventId = _MstEvent.id } }),
        },
        StudentRosterButton = () => _ChangeContent!((int)ContentId.StudentNoteBook, new StudentNotebookLinkerModel
        {
            MstCharacterId = card.mstCharacterId,
            ChangeSceneContentId = ContentId.EventNotice,
        }, false),
    };

    private void ShowGachas()
    {
        var answer = _Linker.ApiData!;
        // Shared by both ways to a gacha. It carries just the event id; ApiData is left for
        // _OnBeforeActionApi to fill.
        var back = new EventNoticeContentLinkerModel { EventId = _MstEvent.id };
        // A GachaId of 0 means there is none, so the banner is hidden and its picture is not set.
        _ViewModel.GachaBannerImage_State = ViewStateUtil.IsVisible(answer.GachaId != 0);
        if (answer.GachaId != 0)
            _ViewModel.GachaBannerImage = Rpath.Banner(Banner.IconType.Gachas, answer.GachaId, isInfoSize: true);
        _ViewModel.GachaBannerImage_TapAction = () => _ChangeContent!((int)ContentId.Gacha, new GachaLinker
        {
            FirstSelectGachaId = answer.GachaId,
            BackContent = ContentId.EventNotice,
            BackContentLinker = back,
        }, false);

        (_ViewModel.CpGachaButton_State, _ViewModel.CpGachaButtonIcon, _ViewModel.CpGachaButton) = _ViewModel.CpGachaPopup.Offer(new()
        {
            GachaId = answer.CpGachaId,
            MstTutorialId = answer.CpGachaMstTutorialId,
            ContentId = ContentId.EventNotice,
            BackContentLinker = back,
            ChangeContent = _ChangeContent,
        });
    }

    private void OpenCards()
    {
        _PageState = PageState.Top;
        _ViewModel.TopContent_State = ViewState.Normal;
        _ViewModel.BlurImage.Show();
        _ViewModel.TicketAnim = new AnimModel().Add("event_notice_card_fade_in");
        // The story is hidden only after the cards have faded in, so that nothing empty shows
        // through meanwhile. _Back mirrors this with the cards page.
        _ViewModel.FadeAnimation = new AnimModel().Add(FadeInCards).OnComplete(() => _ViewModel.SummaryContent_State = ViewState.Invisible);
        ShowHeader(ContentId.EventNotice);
    }

    /// <summary>
    /// Steps from the cards to the story, and from the story to Mypage. The state changes before
    /// the fade begins, so a second tap during the fade already counts as one on the story page.
    /// </summary>
    private void _Back()
    {
        switch (_PageState)
        {
            case PageState.Top:
                _PageState = PageState.Summary;
                // OpenCards has made the story invisible, so it must be shown again before the
                // cards fade away from over it.
                _ViewModel.SummaryContent_State = ViewState.Normal;
                _ViewModel.BlurImage.Hide();
                _ViewModel.FadeAnimation = new AnimModel().Add(FadeOutCards).OnComplete(() => _ViewModel.TopContent_State = ViewState.Invisible);
                ShowHeader(ContentId.EventNoticeSummary);
                break;
            case PageState.Summary:
                _ChangeContent!((int)ContentId.Mypage, null, false);
                break;
        }
    }

    /// <summary>
    /// Gives the first matching row, or null when there is none.
    /// </summary>
    private static MstEventMovies? MovieOf(Predicate<MstEventMovies> isWanted) => Array.Find(MasterUtil.GetTable<MstEventMovies>(), isWanted);

    /// <summary>The film of the event, and that of its gacha if there is one.</summary>
    private void _PlayMovie()
    {
        _PageState = PageState.Movie;
        // The event's own film comes first, then the gacha's. The check against 0 is needed
        // because an answer without a gacha has GachaId 0, which would match film rows that belong
        // to no gacha.
        var films = new[] { MovieOf(movie => movie.eventId == _MstEvent.id), MovieOf(movie => movie.gachaId != 0 && movie.gachaId == _Linker.ApiData!.GachaId) };
        // OfType drops a film that was not found. Each film's OnComplete is the queue's next, so
        // the second starts only when the first has finished.
        SrvnQueue.Start(new(films.OfType<MstEventMovies>().Select(film => new SrvnQueue.Action(next =>
            _ViewModel.EventNoticeMovie.ActionArgs = new() { MstMovieId = film.id, OnComplete = next }))), () =>
        {
            // Runs after the last film, or straight away in effect if none was found. Setting the
            // state back to Summary is what makes _Back respond again.
            _SetBgmState?.Invoke(SoundModel.States.Play);
            _PageState = PageState.Summary;
        });
    }
}
