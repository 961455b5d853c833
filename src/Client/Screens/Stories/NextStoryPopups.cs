/*
 * Fills two popups that offer a story to play next. Each controller copies its linker into the
 * view model and then calls _ShowPopup. The first looks the story up, gives up if that fails, and
 * holds back two speech panels until the popup is shown. The second makes no such check, but may
 * gain a voice download size through a callback. Both hand the story panel a StoryDetail with just
 * a type and an id.
 */
using Clubroom.Client.Story;
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class NextMainStoryPlayPopupLinkerModel : PopupLinkerModelBase
{
    public int StoryId;
    public int StoryType;
}

public sealed class NextMainStoryPlayPopupViewModel : PopupViewModelBase
{
    public ReleaseStoryPanelViewModel ReleaseStoryPanel = new();
    public ViewState SerifPanel01_State;
    public StoryReleaseSerifViewModel SerifPanel01 = new();
    public ViewState SerifPanel02_State;
    public StoryReleaseSerifViewModel SerifPanel02 = new();

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Offers the next story of a chapter or an event with the lines that announce it.</summary>
public sealed class NextMainStoryPlayPopupController : PopupControllerBase<NextMainStoryPlayPopupViewModel, NextMainStoryPlayPopupLinkerModel>
{
    protected override void _Action(NextMainStoryPlayPopupViewModel viewModel, NextMainStoryPlayPopupLinkerModel? args)
    {
        var story = new StoryUtil.ReleaseStoryData(args!.StoryId, args.StoryType);
        // The caller still gets an answer: OnComplete is called directly with Cancel, as no popup
        // is opened that could report one.
        if (story.IsError)
        {
            args.OnComplete((int)NextMainStoryPlayPopupViewModel.PopupState.Cancel);
            return;
        }
        viewModel.ReleaseStoryPanel = new(new() { StoryType = args.StoryType, MstStoryId = args.StoryId });
        // Either may be null. Blank view models then fill the panels, while first and second are
        // kept for the null checks that decide visibility on show.
        var (first, second) = (StoryReleaseSerifViewModel.First(story), StoryReleaseSerifViewModel.Second(story));
        (viewModel.SerifPanel01, viewModel.SerifPanel02) = (first ?? new(), second ?? new());
        (viewModel.SerifPanel01_State, viewModel.SerifPanel02_State) = (ViewState.Invisible, ViewState.Invisible);

        // They begin to speak once the popup stands.
        var onShow = args.OnShow;
        // The earlier handler is kept in onShow, since calling args.OnShow in here would call this
        // same lambda without end. The wrapper must be in place before args goes to _ShowPopup.
        args.OnShow = () =>
        {
            viewModel.SerifPanel01_State = ViewStateUtil.IsVisible(first is not null);
            viewModel.SerifPanel02_State = ViewStateUtil.IsVisible(second is not null);
            onShow();
        };
        _ShowPopup(viewModel, args);
    }
}

public sealed class NextStoryPlayPopupLinkerModel : PopupLinkerModelBase
{
    public StoryType StoryType;
    public int StoryId;
    public bool IsVoiceDownload;
    public bool IsTutorial;
}

public sealed class NextStoryPlayPopupViewModel : PopupViewModelBase
{
    public ViewState DownloadContent_State;
    public string DownloadSizeNumLabel = "";
    public ReleaseStoryPanelViewModel ReleaseStoryPanel = new();
    public ViewState NormalBodyLabel_State;
    public ViewState NormalLabel_State;
    public ViewState TutorialBodyLabel_State;
    public ViewState TutorialLabel_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Offers the story that follows the one just read, and tells what its voices take.</summary>
public sealed class NextStoryPlayPopupController : PopupControllerBase<NextStoryPlayPopupViewModel, NextStoryPlayPopupLinkerModel>
{
    protected override void _Action(NextStoryPlayPopupViewModel viewModel, NextStoryPlayPopupLinkerModel? args)
    {
        // Hidden before the size is asked for, so that the answer has the last word whenever it
        // comes.
        viewModel.DownloadContent_State = ViewState.Invisible;
        if (args!.IsVoiceDownload)
        {
            // A size of 12 gives "12 MB"; a size of 0 keeps the section hidden.
            StoryVoices.AskForSize((int)args.StoryType, args.StoryId, size =>
            {
                viewModel.DownloadSizeNumLabel = $"{size} MB";
                viewModel.DownloadContent_State = ViewStateUtil.IsVisible(size > 0);
            });
        }
        viewModel.ReleaseStoryPanel = new(new() { StoryType = (int)args.StoryType, MstStoryId = args.StoryId });
        // One flag drives both pairs of labels, so tutorial and normal texts exclude each other.
        viewModel.TutorialBodyLabel_State = viewModel.TutorialLabel_State = ViewStateUtil.IsVisible(args.IsTutorial);
        viewModel.NormalBodyLabel_State = viewModel.NormalLabel_State = ViewStateUtil.IsVisible(!args.IsTutorial);
        _ShowPopup(viewModel, args, notAndroidBack: args.IsTutorial);
    }
}
