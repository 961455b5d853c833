/*
 * Fills the shelf with its marks and buttons from the stories it is given. A tap only reports the
 * chosen kind through ChangeCategorySelectAction; opening it is left to whoever set that callback.
 */
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryListTopContentLinkerModel
{
    public StoryContents StoryData = new();

    /// <summary>Opens what the player has chosen.</summary>
    public Action<StoryType>? ChangeCategorySelectAction;
}

/// <summary>
/// The icons mark kinds with something new, and EventStoryButton_State tells whether the event
/// button can be used.
/// </summary>
public sealed class StoryListTopContentViewModel : ViewModelBase
{
    public TapAction? MainStoryButton;
    public ViewState MainStoryNewIcon_State;
    public TapAction? CharaStoryButton;
    public ViewState CharaStoryNewIcon_State;
    public TapAction? CardStoryButton;
    public ViewState CardStoryNewIcon_State;
    public TapAction? EventStoryButton;
    public ViewState EventStoryNewIcon_State;
    public ViewState EventStoryButton_State;
    public TapAction? AlbumButton;
    public ViewState AlbumNewIcon_State;
    public TapAction? SearchButton;
    public TapAction? FavoriteButton;
}

/// <summary>The shelf from which the player takes a kind of stories.</summary>
public sealed class StoryListTopContentController : Controller<StoryListTopContentViewModel, StoryListTopContentLinkerModel>
{
    protected override void _Action(StoryListTopContentViewModel viewModel, StoryListTopContentLinkerModel? args)
    {
        // Makes the tap for one kind. The callback is read at the tap and not when the shelf is
        // filled, and without one the tap does nothing.
        TapAction Open(StoryType kind) => () => args!.ChangeCategorySelectAction?.Invoke(kind);

        // The arguments are required, although the signature allows null.
        var stories = args!.StoryData;
        viewModel.MainStoryNewIcon_State = ViewStateUtil.IsVisible(stories.IsChapterNew);
        viewModel.CharaStoryNewIcon_State = ViewStateUtil.IsVisible(stories.IsCharacterStoryNew);
        viewModel.CardStoryNewIcon_State = ViewStateUtil.IsVisible(stories.IsCardStoryNew);
        viewModel.EventStoryNewIcon_State = ViewStateUtil.IsVisible(stories.IsEventStoryNew);
        viewModel.AlbumNewIcon_State = ViewState.Invisible;
        // Depends on the list and not on the new mark: with 0 event stories the button is
        // disabled, with 1 or more it is enabled even if none is new.
        viewModel.EventStoryButton_State = ViewStateUtil.IsEnable(stories.EventStoryList.Length > 0);

        viewModel.MainStoryButton = Open(StoryType.MainStory);
        viewModel.CharaStoryButton = Open(StoryType.CharacterStory);
        viewModel.CardStoryButton = Open(StoryType.CardStory);
        viewModel.EventStoryButton = Open(StoryType.EventStory);
        viewModel.FavoriteButton = Open(StoryType.Favorite);
        viewModel.SearchButton = Open(StoryType.StorySerch);
        viewModel.AlbumButton = Open(StoryType.Album);
    }
}
