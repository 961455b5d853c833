namespace Clubroom.Client.Story;

public sealed class AdvSceneViewModel : ViewModelBase
{
    public AdvController Adv = new();
}

/// <summary>The scene of stories. When one leads to the next, both are played on it.</summary>
public sealed class AdvSceneController : Controller<AdvSceneViewModel, AdvLinker>
{
    protected override void _Action(AdvSceneViewModel viewModel, AdvLinker? args)
    {
        args?.RestartAdv = next => viewModel.Adv.ActionArgs = next;
        viewModel.Adv.ActionArgs = args;
        _ShowScene(isSync: true);
    }
}
