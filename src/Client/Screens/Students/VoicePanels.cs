namespace Clubroom.Client.Screens.Students;

/// <summary>A line in the list of all that a student can say, or one that the player has yet to find.</summary>
public sealed class VoicePanelViewModel : ViewModelBase
{
    public string VoiceNameLabel = "";
    public TapAction? VoicePlayButton;
    public TapAction? VoiceNonReleaseImage;
    public ViewState VoiceRelease_State;
    public ViewState VoiceNonReleaseImage_State;
    public ViewState NewIcon_State = ViewState.Invisible;
}

/// <summary>A line that comes with a bond level.</summary>
public sealed class VoiceBondsPrizeContentBoxViewModel : ViewModelBase
{
    public ThumbnailViewModelBase? VoiceThumbnail;
    public string VoiceNameLabel = "";
    public ViewState AcquiredVoiceImage_State;

    public VoiceBondsPrizeContentBoxViewModel() { }

    public VoiceBondsPrizeContentBoxViewModel(Item item, string title, bool isAcquired)
    {
        VoiceThumbnail = new(item, showCount: false);
        VoiceNameLabel = title;
        AcquiredVoiceImage_State = ViewStateUtil.IsVisible(isAcquired);
    }
}
