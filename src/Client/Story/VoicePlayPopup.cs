using static Define.Story;

namespace Clubroom.Client.Story;

public sealed class VoicePlayPopupLinkerModel : PopupLinkerModelBase
{
    public StoryType StoryType;
    public int StoryId;
    public bool IsTutorial;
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
        AssetManager.GetDownloadSize([Rpath.ScenarioVoiceDir((int)args.StoryType, args.StoryId)], (size, _) =>
        {
            var rounded = (int)MathF.Round(size);
            viewModel.DownloadSizeNumLabel = $"{rounded} MB";
            viewModel.DownloadContent_State = ViewStateUtil.IsVisible(rounded > 0);
            ViewMono.RefreshAll();
        });
        _ShowPopup(viewModel, args, notAndroidBack: args.IsTutorial);
    }
}
