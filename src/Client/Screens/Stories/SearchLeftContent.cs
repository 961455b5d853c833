/*
 * Sums up a story search: its category, up to five students, the number of hits and a button to
 * search again. The controller copies these from the linker to the view model in one pass. It
 * reaches the thumbnails by name through the view model's indexer.
 */
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

/// <summary>What was searched for among the stories, and what came of it.</summary>
public sealed class SearchLeftContentLinkerModel
{
    public StoryType StoryType;
    public bool IsUnreadOnly;

    /// <summary>The students who had to appear; five at most.</summary>
    public int[] CharacterIds = [];

    public int SearchResultNum;

    /// <summary>Lets the player search again.</summary>
    public Action? ShowsSarchPopupAction;
}

public sealed class SearchLeftContentViewModel : ViewModelBase
{
    public string CategoryLabel = "";
    /// <summary>
    /// _Action builds these names as text, so the two-digit numbering and the constant Thumbnails
    /// must stay in step with the fields.
    /// </summary>
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();
    public ViewState Thumbnail01_State, Thumbnail02_State, Thumbnail03_State, Thumbnail04_State, Thumbnail05_State;
    public string SearchResultNumLabel = "";
    public TapAction? ReSearchButton;
}

/// <summary>Stands beside the stories that a search has found and sums it up.</summary>
public sealed class SearchLeftContentController : Controller<SearchLeftContentViewModel, SearchLeftContentLinkerModel>
{
    private const int Thumbnails = 5;

    /// <summary>
    /// The order is part of the text key: Main gives 1 and EventMain gives 4. A type not listed
    /// here leaves CategoryLabel as it was.
    /// </summary>
    private static readonly StoryType[] Categories = [StoryType.Main, StoryType.Character, StoryType.Card, StoryType.EventMain];

    protected override void _Action(SearchLeftContentViewModel viewModel, SearchLeftContentLinkerModel? args)
    {
        if (Array.IndexOf(Categories, args!.StoryType) is >= 0 and var category)
            viewModel.CategoryLabel = LocalizeUtil.GetUILocalizeText($"[@#ストーリー一覧_検索PU_プルダウン内選択{category + 1}]");
        for (var i = 0; i < Thumbnails; i++)
        {
            // With two ids, 01 and 02 are shown and 03 to 05 hidden. Ids after the fifth are
            // ignored.
            var isShown = i < args.CharacterIds.Length;
            viewModel[$"Thumbnail{i + 1:D2}_State"] = ViewStateUtil.IsVisible(isShown);
            if (isShown)
                viewModel[$"Thumbnail{i + 1:D2}"] = new ThumbnailViewModelBase().SetChara(args.CharacterIds[i]);
        }
        viewModel.SearchResultNumLabel = args.SearchResultNum + LocalizeUtil.GetUILocalizeText("[@#ストーリー一覧_検索ストーリー_検索条件表示枠5]");
        viewModel.ReSearchButton = () => args.ShowsSarchPopupAction?.Invoke();
    }
}
