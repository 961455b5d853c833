using static Define.Story;

namespace Clubroom.Client.Story;

public sealed class VoicePlayPopupLinkerModel : PopupLinkerModelBase
{
    public StoryType StoryType;
    public int StoryId;
    public bool IsTutorial;

    /// <summary>Asks about a story that the player has chosen, and plays it unless the answer is to leave it.</summary>
    public static VoicePlayPopupLinkerModel For(AdvLinker story, Action<AdvLinker> play) => new()
    {
        StoryType = (StoryType)story.StoryType,
        StoryId = story.StoryId,
        IsTutorial = story.IsTutorial,
        OnComplete = answer =>
        {
            if (answer == (int)VoicePlayPopupViewModel.PopupState.Cancel)
                return;
            story.IsVoiceDownload = answer == (int)VoicePlayPopupViewModel.PopupState.VoicePlay;
            play(story);
        },
    };
}

public sealed class VoicePlayPopupViewModel : PopupViewModelBase
{
    public ViewState DownloadContent_State;
    public string DownloadSizeNumLabel = "";
    public ViewState CancelButton_State;

    public enum PopupState
    {
        Cancel = 0,
        NoVoicePlay = 1,
        VoicePlay = 2,
    }
}

/// <summary>Asks whether a story is to be heard, and tells how much has to be downloaded for that.</summary>
public sealed class VoicePlayPopupController : PopupControllerBase<VoicePlayPopupViewModel, VoicePlayPopupLinkerModel>
{
    protected override void _Action(VoicePlayPopupViewModel viewModel, VoicePlayPopupLinkerModel? args)
    {
        viewModel.DownloadContent_State = ViewState.Invisible;
        viewModel.CancelButton_State = ViewStateUtil.IsEnable(!args!.IsTutorial);
        StoryVoices.AskForSize((int)args.StoryType, args.StoryId, size =>
        {
            viewModel.DownloadSizeNumLabel = $"{size} MB";
            viewModel.DownloadContent_State = ViewStateUtil.IsVisible(size > 0);
        });
        _ShowPopup(viewModel, args, notAndroidBack: args.IsTutorial);
    }
}

internal static class StoryVoices
{
    /// <summary>Tells how many megabytes of a story's voices have still to be downloaded.</summary>
    public static void AskForSize(int storyType, int storyId, Action<int> answer) =>
        AssetManager.GetDownloadSize([Rpath.ScenarioVoiceDir(storyType, StoryUtil.GetAdvId(storyType, storyId))], (size, _) => answer((int)MathF.Round(size)));
}
