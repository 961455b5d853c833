/*
 * Announces what has been released: album pages, a picture or a list of stories. Each of the three
 * controllers turns the ids or stories of its linker into texts, an image or panels and then calls
 * _ShowPopup; the story list also reports to analytics first. The panel for a single story works
 * out its icon and title in its constructor, and the popups that offer a next story use it too.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Story;
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class ReleaseAlbumPopupLinkerModel : PopupLinkerModelBase
{
    public int ChapterId;
}

public sealed class ReleaseAlbumPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Tells that a chapter now has pages in the album, and offers to look at them.</summary>
public sealed class ReleaseAlbumPopupController : PopupControllerBase<ReleaseAlbumPopupViewModel, ReleaseAlbumPopupLinkerModel>
{
    protected override void _Action(ReleaseAlbumPopupViewModel viewModel, ReleaseAlbumPopupLinkerModel? args)
    {
        // The name is looked up in the master data by chapter id; a chapter with no name gives an
        // empty label.
        viewModel.BodyLabel = MasterUtil.Get<MstChapters>(args!.ChapterId).name ?? "";
        _ShowPopup(viewModel, args);
    }
}

public sealed class SpecialStoryStillReleasePopupLinkerModel : PopupLinkerModelBase
{
    public int StoryStillId;
}

public sealed class SpecialStoryStillReleasePopupViewModel : PopupViewModelBase
{
    public Asset? StillImage;

    public enum PopupState { Close = 0 }
}

/// <summary>Shows a picture of the stories that the student's notebook now holds.</summary>
public sealed class SpecialStoryStillReleasePopupController : PopupControllerBase<SpecialStoryStillReleasePopupViewModel, SpecialStoryStillReleasePopupLinkerModel>
{
    protected override void _Action(SpecialStoryStillReleasePopupViewModel viewModel, SpecialStoryStillReleasePopupLinkerModel? args)
    {
        viewModel.StillImage = Rpath.StudentStillListStoryMultiPath(args!.StoryStillId);
        _ShowPopup(viewModel, args);
    }
}

public sealed class ReleaseStoryListLinkerModel : PopupLinkerModelBase
{
    public StoryDetail[] ReleaseStoryList = [];
}

public sealed class ReleaseStoryListViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<ReleaseStoryPanelViewModel> ReleaseStoryListScroll = new();
}

/// <summary>Lists the stories that have just been released.</summary>
public sealed class ReleaseStoryListController : PopupControllerBase<ReleaseStoryListViewModel, ReleaseStoryListLinkerModel>
{
    protected override void _Action(ReleaseStoryListViewModel viewModel, ReleaseStoryListLinkerModel? args)
    {
        // Null args count as an empty list: no events are sent, and _ShowPopup is still called.
        var stories = args?.ReleaseStoryList ?? [];
        // One analytics event goes out for each story whenever _Action runs, so a second run with
        // the same list reports the same releases again.
        foreach (var story in stories)
            KpiEvents.Send("story_release", () => new Kpi.StoryRelease { story_type = story.StoryType, story_id = story.MstStoryId });
        viewModel.ReleaseStoryListScroll.ScrollPositon = 0;
        viewModel.ReleaseStoryListScroll.List = [.. stories.Select(story => new ReleaseStoryPanelViewModel(story))];
        _ShowPopup(viewModel, args);
    }
}

/// <summary>A released story: an icon for its kind, and its title.</summary>
public sealed class ReleaseStoryPanelViewModel : ViewModelBase
{
    public ViewState MainStoryIcon_State;
    public ViewState LessonStoryIcon_State;
    public ViewState ClubStoryIcon_State;
    public ViewState MiniTalkIcon_State;
    public ViewState CardStoryIcon_State;
    public ViewState ExtraStoryIcon_State;
    public ViewState EventMainStoryIcon_State;
    public ViewState EventExtraStoryIcon_State;
    /// <summary>
    /// Hidden from the start, because the StoryDetail constructor doesn't set this icon as it does
    /// the others.
    /// </summary>
    public ViewState EventMiniTalkIcon_State = ViewState.Invisible;
    public ViewState EventLessonStoryIcon_State;
    public ViewState TitlePattern01_State;
    public string HeadLineLabel = "";
    public string MainTitleLabel = "";
    public ViewState TitlePattern02_State;
    public string TitleLabel = "";
    public TapAction? ReleaseStoryButton;

    /// <summary>
    /// Leaves the fields at their defaults. View models hold such a blank panel until a story is
    /// known.
    /// </summary>
    public ReleaseStoryPanelViewModel() { }

    /// <summary>
    /// Reads just StoryType and MstStoryId, so a detail with nothing else filled in will do, and
    /// the next-story popups rely on that. A type that matches no icon below leaves them all
    /// hidden.
    /// </summary>
    public ReleaseStoryPanelViewModel(StoryDetail story)
    {
        // The type is cast to a number for the comparison, as StoryDetail keeps its own as an int.
        ViewState Shown(StoryType type) => ViewStateUtil.IsVisible(story.StoryType == (int)type);

        MainStoryIcon_State = Shown(StoryType.Main);
        ExtraStoryIcon_State = Shown(StoryType.Extra);
        LessonStoryIcon_State = Shown(StoryType.Lesson);
        ClubStoryIcon_State = Shown(StoryType.Character);
        MiniTalkIcon_State = Shown(StoryType.MiniTalk);
        CardStoryIcon_State = Shown(StoryType.Card);
        EventMainStoryIcon_State = Shown(StoryType.EventMain);
        EventExtraStoryIcon_State = Shown(StoryType.EventExtra);
        EventLessonStoryIcon_State = Shown(StoryType.EventLesson);
        (MainTitleLabel, HeadLineLabel) = StoryUtil.StoryTitle(story.StoryType, story.MstStoryId);
        // The titles have gone into MainTitleLabel and HeadLineLabel, not TitleLabel, so the
        // second pattern is hidden.
        TitlePattern02_State = ViewState.Invisible;
    }
}
