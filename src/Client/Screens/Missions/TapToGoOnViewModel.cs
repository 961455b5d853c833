namespace Clubroom.Client.Screens.Missions;

/// <summary>A show that halts now and then until the player taps anywhere.</summary>
public abstract class TapToGoOnViewModel : ViewModelBase
{
    public TapAction? ScreenTap;
    public ViewState ScreenTap_State = ViewState.Invisible;

    internal void AwaitTap(Action next)
    {
        InputInterfaceBase.InputLock = false;
        ScreenTap_State = ViewState.Normal;
        ScreenTap = () =>
        {
            ScreenTap_State = ViewState.Invisible;
            next();
        };
    }
}
