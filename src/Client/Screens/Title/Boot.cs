namespace Clubroom.Client.Screens.Title;

public sealed class BootViewModel : ViewModelBase;

/// <summary>The first scene of every run, and where a reboot begins: by the time it runs, the player is logged in.</summary>
public sealed class BootController : Controller<BootViewModel>
{
    protected override void _Action(BootViewModel viewModel)
    {
        Util.Config.InitConfig();
        Log.Info("RebootComplete");
        _ChangeScene(R.Scenes.Title);
    }
}
