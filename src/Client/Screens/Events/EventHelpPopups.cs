/*
 * Builds two paged help popups for an event: one on how to play, one on the bonuses of its cards.
 * Each controller assembles its complete array of pages from master data, passes it to Show of the
 * shared base view model, which wires the pager and its arrows, and then opens the popup.
 * Anniversary events take different texts and pictures in both. The bonus popup can also close
 * itself and lead to a gacha, so it keeps its linker in a field for the helpers and the tap
 * handlers.
 */
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Gacha;
using static Define.Event;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Events;

/// <summary>What is common to the popups that explain an event page by page: arrows that end with the pages.</summary>
public abstract class EventPagesViewModel<T> : PopupViewModelBase where T : ViewModelBase
{
    public TapAction? NextButton, PrevButton;
    public ViewState NextButton_State, PrevButton_State;

    /// <summary>Arrows beside the buttons.</summary>
    [Optional]
    public TapAction? NextAllow, PrevAllow;
    [Optional]
    public ViewState NextAllow_State, PrevAllow_State;

    public AnimModel? SeAnim;

    /// <summary>
    /// Lets Show work on the pager that the derived class exposes under its own field name.
    /// </summary>
    protected abstract RvbPagerViewModel<T> Pager { get; }

    /// <summary>
    /// Call it once the pages are complete and before the popup opens. It sets the pager to the
    /// first page without looping, so the arrows have a real start and end.
    /// </summary>
    public void Show(T[] pages)
    {
        (Pager.List, Pager.InitPage, Pager.DisableLoop) = (pages, 0, true);
        // Runs on each page change, by whatever means the page was turned, which keeps the arrows
        // right without the buttons setting them. A new AnimModel is assigned each time so that
        // the sound clip starts again.
        Pager.OnChangePage = (page, _) =>
        {
            Mark(page, pages.Length);
            SeAnim = new AnimModel().Set("SE");
        };
        // The target is clamped to the valid indexes: with five pages, next on index 4 gives
        // Min(5, 4) = 4, and previous on index 0 gives Max(-1, 0) = 0.
        NextAllow = NextButton = () => Pager.ShowPage = Math.Min(Pager.Page + 1, pages.Length - 1);
        PrevAllow = PrevButton = () => Pager.ShowPage = Math.Max(Pager.Page - 1, 0);
        // Marks the first page directly, since this needs no sound clip.
        Mark(0, pages.Length);
    }

    /// <summary>
    /// Takes a zero-based page. At an end the button is disabled but the arrow beside it is hidden.
    /// With three pages, index 0 allows only next, 1 allows both and 2 only previous; a single page
    /// allows neither.
    /// </summary>
    private void Mark(int page, int count)
    {
        (PrevButton_State, PrevAllow_State) = (ViewStateUtil.IsEnable(page > 0), ViewStateUtil.IsVisible(page > 0));
        (NextButton_State, NextAllow_State) = (ViewStateUtil.IsEnable(page < count - 1), ViewStateUtil.IsVisible(page < count - 1));
    }
}

public sealed class EventHelpPopupLinkerModel : PopupLinkerModelBase
{
    public int EventId;
    public EventTopContents ApiData = new();
}

public sealed class EventHelpPopupViewModel : EventPagesViewModel<EventHelpPanelViewModel>
{
    public RvbPagerViewModel<EventHelpPanelViewModel> EventHelpPager = new();

    protected override RvbPagerViewModel<EventHelpPanelViewModel> Pager => EventHelpPager;
}

public sealed class EventHelpPanelViewModel : ViewModelBase
{
    public string TitleLabel = "", DescriptionLabel = "", CautionLabel01 = "", CautionLabel02 = "";
    public Asset? HelpImage;
    /// <summary>
    /// These parts start hidden, so a page shows only what the controller turns on for it.
    /// </summary>
    public ViewState CautionContent01_State = ViewState.Invisible, CautionContent02_State = ViewState.Invisible;
    public ViewState UnisonSkillHelp01_State = ViewState.Invisible;
    public UnisonSkillHelpViewModel UnisonSkillHelp01 = new();
}

/// <summary>Explains how an event is played, with its period and its unison skill.</summary>
public sealed class EventHelpPopupController : PopupControllerBase<EventHelpPopupViewModel, EventHelpPopupLinkerModel>
{
    /// <summary>
    /// HowToPlay selects rows by their type. Pages is also relied on by the fixed indexes in
    /// _Action, which go up to pages[2], so it can't be lowered alone.
    /// </summary>
    private const int HowToPlay = 1, Pages = 3;

    protected override void _Action(EventHelpPopupViewModel viewModel, EventHelpPopupLinkerModel? args)
    {
        var mst = MasterUtil.Get<MstEvents>(args!.EventId);
        var isAnniversary = mst.eventType == (int)EventTypes.AnniversaryEvent;
        // Row numbers start at 1 and array indexes at 0: pages[0] comes from orderNo 1 and
        // pages[2] from orderNo 3. The middle page gets no cautions.
        var pages = Enumerable.Range(1, Pages).Select(page => Page(mst.id, page)).ToArray();

        pages[0].CautionLabel01 = Text("注意事項1");
        // The second caution carries the event's period; its end goes through LastDay rather than
        // being formatted directly like the start.
        pages[0].CautionLabel02 = LocalizeUtil.GetUILocalizeText("[@#イベントTOP_イベントヘルプPU_注意事項2]", $"{Util.Date.Read(mst.startAt):yyyy年M月d日}", Util.Date.LastDay(mst.endAt, "yyyy年M月d日"));
        pages[0].CautionContent01_State = ViewStateUtil.IsVisible(!isAnniversary);
        pages[0].CautionContent02_State = ViewState.Normal;
        // The unison skill shows only outside anniversaries and only if its id is found; otherwise
        // the panel keeps its hidden state.
        if (!isAnniversary && MasterUtil.Find<MstUnisonSkills>(args.ApiData.EventUnisonSkillId) is { } skill)
            (pages[0].UnisonSkillHelp01, pages[0].UnisonSkillHelp01_State) = (new(skill), ViewState.Normal);

        pages[2].CautionLabel01 = Text("注意事項3");
        pages[2].CautionLabel02 = Text(isAnniversary ? "注意事項5周年" : "注意事項5");
        pages[2].CautionContent01_State = pages[2].CautionContent02_State = ViewState.Normal;

        viewModel.Show(pages);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Finds one page by event, type and one-based number. A missing title or text becomes an empty
    /// string.
    /// </summary>
    private static EventHelpPanelViewModel Page(int eventId, int number)
    {
        var page = MasterUtil.GetFirst<MstEventStrategyTutorialImages>(row => row.eventId == eventId && row.type == HowToPlay && row.orderNo == number);
        return new() { TitleLabel = page.title ?? "", DescriptionLabel = page.text ?? "", HelpImage = Rpath.GetHelpPopupImagePath(page.imageId) };
    }

    private static string Text(string key) => LocalizeUtil.GetUILocalizeText($"[@#イベントTOP_イベントヘルプPU_{key}]");
}

public sealed class EventBonusHelpPopupLinkerModel : PopupLinkerModelBase
{
    public int EventId;
    public EventTopContents ApiData = new();
    /// <summary>
    /// Used when a gacha banner is tapped, so a caller whose event has such banners must set it.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class EventBonusHelpPopupViewModel : EventPagesViewModel<EventBonusPanelViewModel>
{
    public RvbPagerViewModel<EventBonusPanelViewModel> EventBonusPager = new();

    protected override RvbPagerViewModel<EventBonusPanelViewModel> Pager => EventBonusPager;
}

public sealed class EventBonusPanelViewModel : ViewModelBase
{
    public string TitleLabel = "";
    public EventHelpSpecialEffectContentViewModel HighSpecialEffectContent = new(), DistributeSpecialEffectContent = new();
    /// <summary>
    /// All parts start hidden. A page built by Explain or ShowPicture turns on the help panel, one
    /// built by ShowCards the card contents.
    /// </summary>
    public ViewState HighSpecialEffectContentState = ViewState.Invisible, DistributeSpecialEffectContentState = ViewState.Invisible, OverLimitContentState = ViewState.Invisible;
    public ViewState HelpPanelState = ViewState.Invisible;
    public HelpPanelViewModel HelpPanel = new();
    public ViewState HighGachaBannerButton_State = ViewState.Invisible, WeekGachaBannerButton_State = ViewState.Invisible;
    public TapAction? HighGachaBannerButton, WeekGachaBannerButton;
    public Asset? HighGachaBannerButtonImage, WeekGachaBannerButtonImage;
}

/// <summary>The boosted cards of one kind, with where they come from.</summary>
public sealed class EventHelpSpecialEffectContentViewModel : ViewModelBase
{
    public ViewState EventBannerImage_State = ViewState.Invisible, GachaBannerButton_State = ViewState.Invisible;
    public Asset? EventBannerImage, GachaBannerImage;
    public TapAction? GachaBannerButton;
    public ListViewModel<EventHelpEffectNumViewModel> CardList = new();
}

/// <summary>A boosted card, and what it adds after each step of its limit.</summary>
public sealed class EventHelpEffectNumViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Card = new();
    public string OverLimitEffect00EffectNumLabel = "", OverLimitEffect01EffectNumLabel = "", OverLimitEffect02EffectNumLabel = "";
    public string OverLimitEffect03EffectNumLabel = "", OverLimitEffect04EffectNumLabel = "";
}

/// <summary>Explains what an event's cards add to parameters and points.</summary>
public sealed class EventBonusHelpPopupController : PopupControllerBase<EventBonusHelpPopupViewModel, EventBonusHelpPopupLinkerModel>
{
    /// <summary>
    /// Bonuses selects rows of the same picture table that the other help popup reads with its own
    /// type. High, Weak and Distribute are compared with specialEffectType, and MostCards caps each
    /// list of cards.
    /// </summary>
    private const int Bonuses = 2, MostCards = 3, High = 1, Weak = 2, Distribute = 3;

    private EventBonusHelpPopupLinkerModel _linker = null!;

    /// <summary>
    /// Lets a caller check for pictures before opening the popup, because Explain reads the image
    /// of a row it expects to find.
    /// </summary>
    public static bool HasPages(int eventId) => PicturesOf(eventId).Length > 0;

    protected override void _Action(EventBonusHelpPopupViewModel viewModel, EventBonusHelpPopupLinkerModel? args)
    {
        // Must come before the pages are built: CardsOf, ShowPicture and Describe read the event
        // from this field.
        _linker = args!;
        var pictures = PicturesOf(args!.EventId);
        var isAnniversary = MasterUtil.Get<MstEvents>(args.EventId).eventType == (int)EventTypes.AnniversaryEvent;
        // Explanations and bonuses alternate over five pages. With five or more pictures the
        // explanations use orderNo 1, 3 and 5; with fewer, all three use orderNo 1, so that row
        // has to exist.
        viewModel.Show(
        [
            Explain(1, pictures, hasCaution: true),
            isAnniversary ? ShowPicture(viewModel, 2, 1) : ShowCards(viewModel, 2, RateLabels),
            Explain(2, pictures, order: 3),
            isAnniversary ? ShowPicture(viewModel, 3, 2) : ShowCards(viewModel, 3, PointLabels),
            Explain(3, pictures, order: 5),
        ]);
        _ShowPopup(viewModel, args);
    }

    private static MstEventStrategyTutorialImages[] PicturesOf(int eventId) =>
        Array.FindAll(MasterUtil.GetTable<MstEventStrategyTutorialImages>(), page => page.eventId == eventId && page.type == Bonuses);

    private static string Title(int number) => LocalizeUtil.GetUILocalizeText($"[@#イベントTOP_イベントボーナス効果PU_タイトル{number}]");

    /// <summary>A page of the help; with few pictures, the first one serves all.</summary>
    private static EventBonusPanelViewModel Explain(int title, MstEventStrategyTutorialImages[] pictures, int order = 1, bool hasCaution = false) => new()
    {
        TitleLabel = Title(title),
        HelpPanelState = ViewState.Normal,
        HelpPanel = new()
        {
            HelpImage = Rpath.GetHelpPopupImagePath(Array.Find(pictures, page => page.orderNo == (pictures.Length < 5 ? 1 : order))!.imageId),
            CautionContent01Label = LocalizeUtil.GetUILocalizeText("[@#イベントTOP_イベントヘルプPU_注意事項6]"),
            CautionContent01_State = ViewStateUtil.IsVisible(hasCaution),
        },
    };

    private MstSpecialEffectCards[] CardsOf(int type) =>
        Array.FindAll(MasterUtil.GetTable<MstSpecialEffectCards>(), card => card.eventId == _linker.EventId && card.specialEffectType == type);

    /// <summary>
    /// The anniversary form of a bonus page: a ready picture replaces the card lists, with up to
    /// two gacha banners on it.
    /// </summary>
    private EventBonusPanelViewModel ShowPicture(EventBonusHelpPopupViewModel viewModel, int title, int picture)
    {
        var page = new EventBonusPanelViewModel
        {
            TitleLabel = Title(title),
            HelpPanelState = ViewState.Normal,
            HelpPanel = new() { HelpImage = Rpath.GetAnniversarytHelpPopupImagePath(_linker.EventId, picture) },
        };
        // Only the first card of the kind is looked at; no card, or a gacha id of 0, leaves the
        // banner hidden.
        if (CardsOf(High) is [{ mstGachaId: not 0 and var high }, ..])
            (page.HighGachaBannerButton_State, page.HighGachaBannerButtonImage, page.HighGachaBannerButton) = (ViewState.Normal, Banner(high), () => GoTo(viewModel, high));
        // A second banner appears only for a different gacha. If both kinds point to gacha 7, only
        // the first banner shows; if there is no High card, the comparison is with null and the
        // Weak banner still shows.
        if (CardsOf(Weak) is [{ mstGachaId: not 0 and var weak }, ..] && weak != CardsOf(High).FirstOrDefault()?.mstGachaId)
            (page.WeekGachaBannerButton_State, page.WeekGachaBannerButtonImage, page.WeekGachaBannerButton) = (ViewState.Normal, Banner(weak), () => GoTo(viewModel, weak));
        return page;
    }

    /// <summary>
    /// Shared by the rate page and the point page, which differ only in title and in the describe
    /// function that writes the labels. A kind without cards is hidden.
    /// </summary>
    private EventBonusPanelViewModel ShowCards(EventBonusHelpPopupViewModel viewModel, int title, Func<MstSpecialEffectCards, string[]> describe)
    {
        var (high, won) = (CardsOf(High), CardsOf(Distribute));
        return new()
        {
            TitleLabel = Title(title),
            OverLimitContentState = ViewState.Normal,
            HighSpecialEffectContentState = ViewStateUtil.IsVisible(high.Length > 0),
            HighSpecialEffectContent = Describe(viewModel, high, describe),
            DistributeSpecialEffectContentState = ViewStateUtil.IsVisible(won.Length > 0),
            DistributeSpecialEffectContent = Describe(viewModel, won, describe),
        };
    }

    private EventHelpSpecialEffectContentViewModel Describe(EventBonusHelpPopupViewModel viewModel, MstSpecialEffectCards[] cards, Func<MstSpecialEffectCards, string[]> describe)
    {
        // Leaves early because the first card is read next; the default view model has its banners
        // hidden.
        if (cards.Length == 0)
            return new();
        // The first card speaks for the whole group: its gacha id decides the banner for all cards
        // listed. An id of 0 shows the event's logo instead, and the gacha button is hidden.
        var gacha = cards[0].mstGachaId;
        // Once the event has ended, the banner of the High cards stays visible but is disabled;
        // the Distribute group isn't affected.
        var isOver = cards[0].specialEffectType == High && _linker.ApiData.EventState == (int)EventState.End;
        // At most the first three cards are listed. The describe function must return exactly five
        // labels, one for each limit step from 0 to 4; any other number throws.
        return new()
        {
            EventBannerImage_State = ViewStateUtil.IsVisible(gacha == 0),
            EventBannerImage = gacha == 0 ? Rpath.EventLogo(cards[0].eventId) : null,
            GachaBannerButton_State = gacha == 0 ? ViewState.Invisible : ViewStateUtil.IsEnable(!isOver),
            GachaBannerImage = gacha == 0 ? null : Banner(gacha),
            GachaBannerButton = () => GoTo(viewModel, gacha),
            CardList = new()
            {
                List = [.. cards.Take(MostCards).Select(card => describe(card) is [var none, var one, var two, var three, var four] ? new EventHelpEffectNumViewModel
                {
                    Card = new(new CardDetail { MstCardId = card.mstCardId }, new() { IllustSetting = false }),
                    OverLimitEffect00EffectNumLabel = none,
                    OverLimitEffect01EffectNumLabel = one,
                    OverLimitEffect02EffectNumLabel = two,
                    OverLimitEffect03EffectNumLabel = three,
                    OverLimitEffect04EffectNumLabel = four,
                } : throw new InvalidOperationException())],
            },
        };
    }

    /// <summary>
    /// Rates are stored in hundredths and shown with up to two decimals: 1250 becomes 12.5 and 1200
    /// becomes 12. Dividing by a decimal keeps the fraction, and 0 becomes a dash.
    /// </summary>
    private static string[] RateLabels(MstSpecialEffectCards card) => Array.ConvertAll(
        [card.paramUpRateOverLimit0, card.paramUpRateOverLimit1, card.paramUpRateOverLimit2, card.paramUpRateOverLimit3, card.paramUpRateOverLimit4],
        rate => rate == 0 ? "-" : LocalizeUtil.GetUILocalizeText("[@#イベントTOP_イベントヘルプPU_上昇率表示]", $"{rate / 100m:0.##}"));

    /// <summary>
    /// Points are shown as stored, without scaling; 0 becomes a dash here too.
    /// </summary>
    private static string[] PointLabels(MstSpecialEffectCards card) => Array.ConvertAll(
        [card.bonusPointOverLimit0, card.bonusPointOverLimit1, card.bonusPointOverLimit2, card.bonusPointOverLimit3, card.bonusPointOverLimit4],
        points => points == 0 ? "-" : $"{points}");

    private static Asset Banner(int gacha) => Rpath.Banner(Define.Banner.IconType.Gachas, gacha, isInfoSize: false);

    /// <summary>Leaves for a gacha, which leads back to the event.</summary>
    private void GoTo(EventBonusHelpPopupViewModel viewModel, int gacha)
    {
        // The move is placed in OnComplete before the popup is closed, and replaces any handler
        // the caller had put there. The gacha screen receives the event id so that its way back
        // opens the same event.
        _linker.OnComplete = _ => _linker.ChangeContent!((int)ContentId.Gacha, new GachaLinker
        {
            FirstSelectGachaId = gacha,
            BackContent = ContentId.RaidEvent,
            BackContentLinker = new RaidEventLinker { EventId = _linker.EventId },
        }, false);
        _ClosePopup(viewModel);
    }
}
