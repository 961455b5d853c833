namespace Clubroom.Client.Screens.Students;

/// <summary>A picture among those that are turned through at full size.</summary>
public sealed class ZoomUpStillPagerViewModel : ViewModelBase
{
    public Asset? Still;
}
