/*
 * Shows stories thirty to a page, with arrows to turn and dots to mark the place. The controller
 * keeps the whole array in its linker and the current page in _page; each turn moves _page, tells
 * the dots and cuts out a new slice. StoryPageIndicatorView builds the dots from MaxPage and puts
 * its marking function into ChangePageAction, through which the controller then reaches it.
 */
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Screens.Stories;

public sealed class PagerStoryContentViewModel : ViewModelBase
{
    /// <summary>Leads a page back, whatever its name says.</summary>
    public TapAction? NextAllow;
    public ViewState NextAllow_State;

    /// <summary>Leads a page on.</summary>
    public TapAction? PrevAllow;
    public ViewState PrevAllow_State;
    public StoryPageIndicatorViewModel PageIndicatorContent = new();
    public ViewState PagerStorySelectContent_State;
    public ViewState NoSearchStoryContent_State;
    public ViewState NoFavoriteStoryContent_State;
    public RvbScrollViewModel<StorySelectPanelViewModel> StorySlectScroll = new();
    public SearchLeftContentController SearchLeftContent = new();
    public ViewState SearchLeftContent_State;
}

/// <summary>Favourite stories, or those that a search has found, on pages.</summary>
public sealed class PagerStoryContentController : StoryPanelsController<PagerStoryContentViewModel, PagerStoryContentLinkerModel>
{
    private const int PAGE_MAX_PANEL = 30;

    private PagerStoryContentViewModel _ViewModel = null!;
    private PagerStoryContentLinkerModel _Linker = null!;
    /// <summary>
    /// Counted from 0. TurnPage doesn't check the range; ShowPage hides the arrow that would lead
    /// past either end.
    /// </summary>
    private int _page;

    protected override void _Action(PagerStoryContentViewModel viewModel, PagerStoryContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _page) = (viewModel, args!, 0);
        var (isSearch, isEmpty) = (_Linker.State == StoryType.StorySerchSelect, _Linker.StoryDetails.Length == 0);
        viewModel.NoSearchStoryContent_State = ViewStateUtil.IsVisible(isSearch && isEmpty);
        viewModel.NoFavoriteStoryContent_State = ViewStateUtil.IsVisible(!isSearch && isEmpty);
        viewModel.SearchLeftContent_State = ViewStateUtil.IsVisible(isSearch);
        if (isSearch && _Linker.SerachStoryData is { } wish)
        {
            viewModel.SearchLeftContent.ActionArgs = new()
            {
                StoryType = wish.StoryType,
                IsUnreadOnly = wish.IsUnreadOnly,
                CharacterIds = wish.CharacterIds,
                SearchResultNum = _Linker.StoryDetails.Length,
                ShowsSarchPopupAction = _Linker.ShowSearchPopupAction,
            };
        }
        viewModel.NextAllow = () => TurnPage(-1);
        viewModel.PrevAllow = () => TurnPage(1);
        // Rounds up: 31 stories give 60 / 30 = 2 pages, 65 give 94 / 30 = 3. Up to 30 stories give
        // 0 rather than 1, so that a single page gets no dots.
        viewModel.PageIndicatorContent.MaxPage = _Linker.StoryDetails.Length <= PAGE_MAX_PANEL ? 0 : (_Linker.StoryDetails.Length + PAGE_MAX_PANEL - 1) / PAGE_MAX_PANEL;
        ShowPage();
    }

    private void TurnPage(int step)
    {
        _page += step;
        // Null until the view has built its dots, hence the guarded call.
        _ViewModel.PageIndicatorContent.ChangePageAction?.Invoke(_page);
        ShowPage();
    }

    private void ShowPage()
    {
        _ViewModel.NextAllow_State = ViewStateUtil.IsVisible(_page > 0);
        // Another page exists if stories remain after this one. With 60 stories, page 0 gives 30 <
        // 60 and shows the arrow; page 1 gives 60 < 60 and hides it.
        _ViewModel.PrevAllow_State = ViewStateUtil.IsVisible((_page + 1) * PAGE_MAX_PANEL < _Linker.StoryDetails.Length);
        _ViewModel.StorySlectScroll.List =
            [.. _Linker.StoryDetails.Skip(_page * PAGE_MAX_PANEL).Take(PAGE_MAX_PANEL).Select(story => _Panel(story, _Linker.ShowPlayStoryPopup))];
        _ViewModel.StorySlectScroll.ScrollPositon = 0;
    }
}

public sealed class StoryPageIndicatorViewModel : ViewModelBase
{
    /// <summary>Below 0 nothing is shown.</summary>
    public int MaxPage = -1;

    /// <summary>Given by the view: marks the page, counted from 0.</summary>
    public Action<int>? ChangePageAction;
}

/// <summary>A dot for each page. There are four at most, which then stand for the middle pages.</summary>
public sealed class StoryPageIndicatorView : ViewBase<StoryPageIndicatorViewModel>
{
    private const int MAX_DOT = 4;

    private readonly SceneObject? _PageIndicator;
    private readonly List<SceneObject> _PageIndicatorList = [];

    public override void Unload()
    {
        // Destroys just the clones. The template isn't in the list and is needed for the next
        // build.
        foreach (var dot in _PageIndicatorList)
            dot.Destroy();
        _PageIndicatorList.Clear();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { MaxPage: >= 0 } model || _PageIndicator is null)
            return;
        // The old clones go first, or each change of value would add another row of dots.
        Unload();
        _PageIndicator.Active = false;
        for (var i = 1; i <= Math.Min(model.MaxPage, MAX_DOT); i++)
        {
            var dot = _PageIndicator.Clone(_PageIndicator.Parent);
            dot.Name = $"{_PageIndicator.Name}(Clone_{i})";
            // The template has just been switched off, so its copies are switched on here.
            dot.Active = true;
            _PageIndicatorList.Add(dot);
        }
        model.ChangePageAction = page =>
        {
            // Shifts the dots to the middle pages. With 10 pages the offset is 10 / 2 - 2 = 3:
            // pages 0 to 3 mark dot 0, page 5 marks dot 2, and pages from 6 on mark dot 3. With 4
            // or 5 pages the offset is 0.
            var offset = model.MaxPage >= MAX_DOT ? (model.MaxPage / 2) - 2 : 0;
            Mark(Math.Clamp(page - offset, 0, MAX_DOT - 1));
        };
        Mark(0);
        RefreshFieldData();
    }

    private void Mark(int chosen)
    {
        foreach (var (i, dot) in _PageIndicatorList.Index())
            (dot.Find("On")!.Active, dot.Find("Off")!.Active) = (i == chosen, i != chosen);
    }
}
