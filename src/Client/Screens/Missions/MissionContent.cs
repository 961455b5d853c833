namespace Clubroom.Client.Screens.Missions;

/// <summary>A goal of a practice or concert, and what reaching it brings.</summary>
public sealed class MissionContentViewModel : ViewModelBase
{
    /// <summary>Hides the row where there is no such goal.</summary>
    public ViewState Mission;

    public AnimModel? Anim;
    public ViewState ClearIcon;
    public ViewState NotClearIcon;
    public string AchieveTitleLabel = "";
    public ThumbnailViewModelBase Thumbnail = new();
}
