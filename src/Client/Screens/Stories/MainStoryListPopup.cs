using Clubroom.Client.Story;
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class MainStoryListPopupLinkerModel : PopupLinkerModelBase
{
    public StageSelecteventTypemstChapterIdStoryData StoryData = new();

    /// <summary>Plays the story that the player chooses.</summary>
    public Action<AdvLinker>? PlayAdvAction;
}

public sealed class MainStoryListPopupViewModel : PopupViewModelBase
{
    public StorySelectContentController StorySelectContent = new();
}

/// <summary>Lists the stories of a chapter over its stages.</summary>
public sealed class MainStoryListPopupController : PopupControllerBase<MainStoryListPopupViewModel, MainStoryListPopupLinkerModel>
{
    protected override void _Action(MainStoryListPopupViewModel viewModel, MainStoryListPopupLinkerModel? args)
    {
        viewModel.StorySelectContent.ActionArgs = new()
        {
            State = StoryListDefine.StoryType.MainStorySelect,
            StoryDetailDictionary = new() { [(int)StoryType.Main] = args!.StoryData.MainStories, [(int)StoryType.Lesson] = args.StoryData.LessonStories },
            ShowPlayStoryPopup = args.PlayAdvAction,
        };
        _ShowPopup(viewModel, args);
    }
}
