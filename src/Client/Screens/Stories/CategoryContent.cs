/*
 * Fills one of four story lists, chosen by State, and shows that list while hiding the others.
 * _Action stores the view model and linker, then turns the entries of ApiData into panel view
 * models, whose constructors join the received data with master data. The taps of the panels are
 * made by Select, which passes the next state and the tapped id to ChangeSelectAction. Chapters,
 * characters and events are built once per _Action, while the card list is rebuilt each time the
 * sorting or filter changes.
 */
using Clubroom.Client.Ui.Sorting;
using static Clubroom.Client.Story.StoryListDefine;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Stories;

public sealed class CategoryContentLinkerModel
{
    /// <summary>Which of the four lists.</summary>
    public StoryType State;

    /// <summary>
    /// Receives the matching select state, the id of the tapped entry and, for cards, the list as
    /// filtered at that moment. While it is null, a tap does nothing.
    /// </summary>
    public Action<StoryContentLinkerModel>? ChangeSelectAction;
    public StoryContents ApiData = new();
    public Action? BackAction;
}

public sealed class CategoryContentViewModel : ViewModelBase
{
    public RvbScrollViewModel<MainStoryPanelViewModel> MainStoryScroll = new();
    public ViewState MainStoryScroll_State;
    public RvbScrollViewModel<CharacterStoryPanelViewModel> CharacterStoryScroll = new();
    public ViewState CharacterStoryScroll_State;
    public RvbScrollViewModel<CardStoryPanelViewModel> CardStoryScroll = new();
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState CardStoryContent_State;
    /// <summary>
    /// Set only by ShowCards, on each rebuild: visible when the filter leaves no card.
    /// </summary>
    public ViewState NoFilterLabel_State;
    public RvbScrollViewModel<EventStoryPanelViewModel> EventStoryScroll = new();
    public ViewState EventStoryScroll_State;
}

/// <summary>One category of the story list: its chapters, characters, cards or events, each of which leads to its stories.</summary>
public sealed class CategoryContentController : Controller<CategoryContentViewModel, CategoryContentLinkerModel>
{
    /// <summary>
    /// Both fields are set first thing in _Action, because the helpers, the sorting callback and
    /// the taps read them, the last two long after _Action has returned.
    /// </summary>
    private CategoryContentViewModel _ViewModel = null!;
    private CategoryContentLinkerModel _Linker = null!;

    protected override void _Action(CategoryContentViewModel viewModel, CategoryContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Each line tests a different value, so at most one list is visible. A State outside these
        // four, such as MainStorySelect, hides them all, and the switch below then fills nothing.
        viewModel.MainStoryScroll_State = ViewStateUtil.IsVisible(args!.State == StoryType.MainStory);
        viewModel.CharacterStoryScroll_State = ViewStateUtil.IsVisible(args.State == StoryType.CharacterStory);
        viewModel.CardStoryContent_State = ViewStateUtil.IsVisible(args.State == StoryType.CardStory);
        viewModel.EventStoryScroll_State = ViewStateUtil.IsVisible(args.State == StoryType.EventStory);
        switch (args.State)
        {
            case StoryType.MainStory:
                ShowChapters(args.ApiData.ChapterList);
                break;
            case StoryType.CharacterStory:
                viewModel.CharacterStoryScroll.List = [.. args.ApiData.CharacterList.Select(character =>
                    new CharacterStoryPanelViewModel(character) { CharacterStoryButton = Select(StoryType.CharacterStorySelect, character.MstCharacterId) })];
                break;
            case StoryType.CardStory:
                ShowCards(args.ApiData.CardStoryList);
                break;
            case StoryType.EventStory:
                // OrderBy is stable, so events of the same group keep their order from the answer:
                // groups 1, 0, 2, 0 become 0, 0, 1, 2. A closed event whose status GroupOf doesn't
                // know stops the whole list with an exception.
                viewModel.EventStoryScroll.List = [.. args.ApiData.EventStoryList.OrderBy(GroupOf).Select(story =>
                    new EventStoryPanelViewModel(story) { EventStoryButton = Select(StoryType.EventStorySelect, story.EventId) })];
                break;
        }
    }

    /// <summary>The last chapter comes first.</summary>
    private void ShowChapters(ChapterStoryData[] chapters)
    {
        // The highest id of the whole master table, not of the chapters received. With master ids
        // 1 to 5 and chapters 1 to 3 in the answer, no panel is marked as latest. DefaultIfEmpty
        // gives 0 for an empty table, where Max alone would throw.
        var latest = MasterUtil.GetTable<MstChapters>().Select(mst => mst.id).DefaultIfEmpty().Max();
        // The order is that of the answer turned round, with no sort by id, so it relies on
        // chapters arriving oldest first.
        _ViewModel.MainStoryScroll.List = [.. chapters.Reverse().Select(chapter => new MainStoryPanelViewModel(chapter, chapter.MstChapterId == latest)
        {
            MainStoryButton = Select(StoryType.MainStorySelect, chapter.MstChapterId),
        })];
    }

    /// <summary>
    /// Show runs once while the arguments are being built, with the saved sorting, so the scroll
    /// has its list before ActionArgs is assigned. Later runs come through SortAndFilter.
    /// </summary>
    private void ShowCards(CardStoryData[] cards)
    {
        _ViewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.StoryList,
            ThumbnailViewModelList = Show(SortFilterUtil.LoadSortFilterData(ContentKeys.StoryList)),
            SortAndFilter = sorting =>
            {
                // Goes back to the top before the list is replaced, since a position in a long
                // list may lie past the end of a shorter one.
                _ViewModel.CardStoryScroll.ScrollPositon = 0;
                return Show(sorting);
            },
        };

        ThumbnailViewModelBase[] Show(SortFilterData sorting)
        {
            // Filters the full set of cards on each run, not the previous result, so loosening a
            // filter brings cards back.
            var chosen = SortFilterUtil.Exec(sorting, cards);
            // Each tap carries the whole chosen array, in the order shown, so the next screen can
            // step through the same cards as this list.
            _ViewModel.CardStoryScroll.List = [.. chosen.Select(card =>
                new CardStoryPanelViewModel(card) { CardStoryButton = Select(StoryType.CardStorySelect, card.MstCardId, chosen) })];
            _ViewModel.NoFilterLabel_State = ViewStateUtil.IsVisible(chosen.Length == 0);
            // Returns the very thumbnail objects that the panels hold, in the same order, not
            // copies of them.
            return [.. _ViewModel.CardStoryScroll.List.Select(panel => panel.CardThumbnail)];
        }
    }

    /// <summary>Open events come first, then those whose stories can still be read.</summary>
    private static int GroupOf(EventStoryData story) => story switch
    {
        { IsOpen: true } => 0,
        { Status: (int)PanelState.New or (int)PanelState.Release } => 1,
        { Status: (int)PanelState.Lock } => 2,
        _ => throw new ArgumentException("未定義のタイプ"),
    };

    /// <summary>
    /// Only builds the tap; _Linker is read when the tap happens. Categories other than cards pass
    /// no array, and FilterCards is then empty rather than null.
    /// </summary>
    private TapAction Select(StoryType state, int mstId, CardStoryData[]? cards = null) => () =>
        _Linker.ChangeSelectAction?.Invoke(new() { State = state, TargetMstId = mstId, FilterCards = cards ?? [] });
}

public sealed class MainStoryPanelViewModel : ViewModelBase
{
    public ViewState Normal_State;
    public ViewState Lock_State;
    public Asset? ChapterThumbnail;
    public string ChapterNumber = "";
    public string ChapterTitle = "";
    public string CurrentReleaseNumLabel = "";
    public string MaxReleaseNumLabel = "";
    public ViewState NewIcon_State;
    public ViewState LatestChapter_State;
    public string ConditionDescription = "";
    public TapAction? MainStoryButton;

    public MainStoryPanelViewModel() { }

    public MainStoryPanelViewModel(ChapterStoryData chapter, bool isLatest)
    {
        var master = MasterUtil.Get<MstChapters>(chapter.MstChapterId);
        // Normal and Lock are exact opposites, so one of them is visible for any status.
        Normal_State = ViewStateUtil.IsVisible(chapter.Status != (int)PanelState.Lock);
        Lock_State = ViewStateUtil.IsVisible(chapter.Status == (int)PanelState.Lock);
        ChapterThumbnail = Rpath.ChapterSelectThumbnail(master.stillId);
        (ChapterNumber, ChapterTitle, ConditionDescription) = (master.title ?? "", master.name ?? "", master.releaseText ?? "");
        (CurrentReleaseNumLabel, MaxReleaseNumLabel) = ($"{chapter.CurrentStoryNum}", $"{chapter.MaxStoryNum}");
        // Derived from the stories, not from the chapter's own status: one new main or lesson
        // story is enough, and a chapter with no stories shows no icon.
        NewIcon_State = ViewStateUtil.IsVisible(chapter.MainStories.Concat(chapter.LessonStories).Any(story => story.Status == (int)PanelState.New));
        LatestChapter_State = ViewStateUtil.IsVisible(isLatest);
    }
}

public sealed class CharacterStoryPanelViewModel : ViewModelBase
{
    public Asset? CharacterThumbnail;
    public string CharacterNameLabel = "";
    public string CurrentReleaseNumLabel = "";
    public string MaxReleaseNumLabel = "";
    public ViewState NewIcon_State;
    public TapAction? CharacterStoryButton;

    public CharacterStoryPanelViewModel() { }

    public CharacterStoryPanelViewModel(CharacterStoryData character)
    {
        CharacterThumbnail = Rpath.CharaBustupThumbnail(character.MstCharacterId);
        CharacterNameLabel = MasterUtil.Get<MstCharacters>(character.MstCharacterId).name ?? "";
        (CurrentReleaseNumLabel, MaxReleaseNumLabel) = ($"{character.CurrentStoryNum}", $"{character.MaxStoryNum}");
        // Unlike a chapter, a character carries its own status, so its stories aren't searched.
        NewIcon_State = ViewStateUtil.IsVisible(character.Status == (int)PanelState.New);
    }
}

public sealed class CardStoryPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase CardThumbnail = new();
    /// <summary>
    /// May span lines: "【A】B" is shown as "【A】" above "B", and a full-width space also becomes a
    /// line break. A missing name gives an empty text.
    /// </summary>
    public string CardName = "";
    public string CurrentReleaseNumLabel = "";
    public string MaxReleaseNumLabel = "";
    public ViewState NewIcon_State;
    public TapAction? CardStoryButton;

    public CardStoryPanelViewModel() { }

    public CardStoryPanelViewModel(CardStoryData card)
    {
        // Fills the existing thumbnail in place; ShowCards later hands this same object to the
        // sorting button.
        CardThumbnail.SetCard(new() { MstCardId = card.MstCardId, OverLimit = card.OverLimit, SettingIllustType = card.SettingIllustType }, null);
        // The student's name, which follows the card's title, gets a line of its own.
        CardName = (MasterUtil.Get<MstCards>(card.MstCardId).name ?? "").Replace("】", "】\n").Replace('\u3000', '\n');
        (CurrentReleaseNumLabel, MaxReleaseNumLabel) = ($"{card.CurrentStoryNum}", $"{card.MaxStoryNum}");
        NewIcon_State = ViewStateUtil.IsVisible(card.Status == (int)PanelState.New);
    }
}

public sealed class EventStoryPanelViewModel : ViewModelBase
{
    public Asset? EventThumbnail;
    public string CurrentReleaseNumLabel = "";
    public string MaxReleaseNumLabel = "";
    public ViewState NewIcon_State;
    public ViewState OpenEventIcon_State;
    public TapAction? EventStoryButton;
    public ViewState LockPanel_State;

    public EventStoryPanelViewModel() { }

    public EventStoryPanelViewModel(EventStoryData story)
    {
        EventThumbnail = Rpath.EventThumbnail(story.EventId);
        (CurrentReleaseNumLabel, MaxReleaseNumLabel) = ($"{story.CurrentStoryNum}", $"{story.MaxStoryNum}");
        NewIcon_State = ViewStateUtil.IsVisible(story.Status == (int)PanelState.New);
        // The open icon follows IsOpen and the lock panel follows Status, independently. An open
        // event with status Lock shows both, and GroupOf still puts it first.
        OpenEventIcon_State = ViewStateUtil.IsVisible(story.IsOpen);
        LockPanel_State = ViewStateUtil.IsVisible(story.Status == (int)PanelState.Lock);
    }
}
