/*
 * Runs the game's sorting and filtering over made-up cards, students and an empty list of photos.
 * _Action builds the cards and gives eight buttons a key each with a function that filters, fills
 * a scroll and returns the thumbnails. Show runs that function once with the loaded choice and
 * also passes it on as SortAndFilter. The functions share _ViewModel and _cards, so both are set
 * first, and the master tables must be loaded before this controller starts.
 */
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Gallery;

public sealed class ScrollSampleViewModel : ViewModelBase
{
    public RvbScrollViewModel<ThumbnailViewModelBase> Scroll = new();
    public RvbScrollViewModel<TestScrollPanelViewModel> PanelScroll = new();
    /// <summary>
    /// PanelScroll starts hidden; after that, ShowThumbnails and ShowPanels show one scroll and
    /// hide the other.
    /// </summary>
    public ViewState Scroll_State, PanelScroll_State = ViewState.Invisible;
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public TapAction? CardEnhance, Formation, Profile, StoryList, Friend, MyPage, StudentRoster, Photo;
}

public sealed class TestScrollPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquareM = new();
    public string DescriptionLabel = "";
}

/// <summary>Sorts and filters samples as eight lists of the game do.</summary>
public sealed class ScrollSampleController : Controller<ScrollSampleViewModel>
{
    private ScrollSampleViewModel _ViewModel = null!;
    private CardDetail[] _cards = [];

    protected override void _Action(ScrollSampleViewModel viewModel)
    {
        _ViewModel = viewModel;
        // Made once per start, so that a card has the same values whichever list is opened.
        _cards = [.. MasterUtil.GetTable<MstCards>().Select(SampleOf)];
        viewModel.CardEnhance = () => Show(ContentKeys.CardEnhance, ShowCards);
        viewModel.Formation = () => Show(ContentKeys.Formation, ShowCards);
        viewModel.Profile = () => Show(ContentKeys.Profile, ShowPanels);
        viewModel.StoryList = () => Show(ContentKeys.StoryList, ShowCards);
        viewModel.Friend = () => Show(ContentKeys.Friend, ShowCards);
        viewModel.MyPage = () => Show(ContentKeys.MyPage, ShowStudents);
        viewModel.StudentRoster = () => Show(ContentKeys.StudentRosterCardList, ShowCards);
        viewModel.Photo = () => Show(ContentKeys.MyBoardPhoto, ShowPhotos);
        // Opens the first list as if its button had been tapped, so that the scroll is filled
        // before the scene is shown.
        viewModel.CardEnhance();
        _ShowScene();
    }

    /// <summary>
    /// Spreads the values by index, so that sorting has something to tell apart. The product comes
    /// before the remainder: index 10 gives level 1 + 70 % 60 = 11, rhythm 300 + 970 % 900 = 370
    /// and skill level 1. Levels stay within 1 to 60, in line with MaxCardLevel, and the three
    /// parameters within 300 to 1199.
    /// </summary>
    private static CardDetail SampleOf(MstCards card, int index) => new()
    {
        MstCardId = card.id,
        CurrentCardLevel = 1 + index * 7 % 60,
        MaxCardLevel = 60,
        RhythmParam = 300 + index * 97 % 900,
        MelodyParam = 300 + index * 61 % 900,
        HarmonyParam = 300 + index * 43 % 900,
        SkillLevel = 1 + index % 5,
        CreatedAt = new DateTime(2026, 4, 1).AddDays(index % 30),
    };

    /// <summary>
    /// Calling show here fills and uncovers the scroll at once, besides giving the linker its
    /// thumbnails.
    /// </summary>
    private void Show(ContentKeys list, Func<SortFilterData, ThumbnailViewModelBase[]> show) => _ViewModel.SortFilterButtonContent.ActionArgs = new()
    {
        ContensKey = list,
        ThumbnailViewModelList = show(SortFilterUtil.LoadSortFilterData(list)),
        SortAndFilter = show,
    };

    private ThumbnailViewModelBase[] ShowCards(SortFilterData choice) =>
        ShowThumbnails([.. SortFilterUtil.Exec(choice, _cards, includeSpEffect: true).Select(card => new ThumbnailViewModelBase(card, new()))]);

    /// <summary>
    /// Works on character ids instead of cards, and keeps only rows of type 1 before the choice is
    /// applied.
    /// </summary>
    private ThumbnailViewModelBase[] ShowStudents(SortFilterData choice) => ShowThumbnails(
        [.. SortFilterUtil.Exec(choice, [.. MasterUtil.GetTable<MstCharacters>().Where(student => student.type == 1).Select(student => student.id)]).Select(id => new ThumbnailViewModelBase().SetChara(id))]);

    /// <summary>Nobody has photos here.</summary>
    private ThumbnailViewModelBase[] ShowPhotos(SortFilterData choice) =>
        ShowThumbnails([.. SortFilterUtil.Exec(choice, Array.Empty<Item>()).Select(item => new ThumbnailViewModelBase(item, showCount: false))]);

    /// <summary>
    /// Returns the very array assigned to Scroll.List, so the linker gets the same thumbnails as
    /// the scroll.
    /// </summary>
    private ThumbnailViewModelBase[] ShowThumbnails(ThumbnailViewModelBase[] thumbnails)
    {
        (_ViewModel.Scroll_State, _ViewModel.PanelScroll_State) = (ViewState.Normal, ViewState.Invisible);
        return _ViewModel.Scroll.List = thumbnails;
    }

    /// <summary>
    /// Hands back the thumbnails inside the panels rather than new ones, so the linker gets the
    /// objects that the panels hold.
    /// </summary>
    private ThumbnailViewModelBase[] ShowPanels(SortFilterData choice)
    {
        (_ViewModel.Scroll_State, _ViewModel.PanelScroll_State) = (ViewState.Invisible, ViewState.Normal);
        _ViewModel.PanelScroll.List = [.. SortFilterUtil.Exec(choice, _cards, includeSpEffect: true).Select(card => new TestScrollPanelViewModel
        {
            ThumSquareM = new(card, new()),
            DescriptionLabel = MasterUtil.Get<MstCards>(card.MstCardId).name ?? "",
        })];
        return [.. _ViewModel.PanelScroll.List.Select(panel => panel.ThumSquareM)];
    }
}
