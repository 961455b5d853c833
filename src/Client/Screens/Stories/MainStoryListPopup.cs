using Clubroom.Client.Story;
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class MainStoryListPopupLinkerModel : PopupLinkerModelBase
{
    public StageSelecteventTypemstChapterIdStoryData StoryData = new();

    /// <summary>The event whose stages they belong to; 0 for a chapter's.</summary>
    public int EventId;

    /// <summary>Whether the list begins with the lessons.</summary>
    public bool IsShowRightTab;

    /// <summary>Plays the story that the player chooses.</summary>
    public Action<AdvLinker>? PlayAdvAction;

    /// <summary>Plays a lesson of an event, once the list no longer covers it.</summary>
    public Action<StoryDetail>? PlayEventLessonMotion;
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
        var (state, main, lesson) = args!.EventId == 0
            ? (StoryListDefine.StoryType.MainStorySelect, StoryType.Main, StoryType.Lesson)
            : (StoryListDefine.StoryType.EventStorySelect, StoryType.EventMain, StoryType.EventLesson);
        viewModel.StorySelectContent.ActionArgs = new()
        {
            State = state,
            StoryDetailDictionary = new() { [(int)main] = args.StoryData.MainStories, [(int)lesson] = args.StoryData.LessonStories },
            IsShowRightTab = args.IsShowRightTab,
            ShowPlayStoryPopup = args.PlayAdvAction,
            PlayEventLessonMotion = (story, _) =>
            {
                args.OnComplete = _ => args.PlayEventLessonMotion?.Invoke(story);
                _ClosePopup(viewModel);
            },
        };
        _ShowPopup(viewModel, args);
    }
}
