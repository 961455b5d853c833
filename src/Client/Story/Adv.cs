namespace Clubroom.Client.Story;

public sealed class AdvViewModel : ViewModelBase;

/// <summary>Stands where stories are played. Nothing can play them yet, so each one ends as soon as it begins.</summary>
public sealed class AdvController : Controller<AdvViewModel, AdvLinker>
{
    protected override void _Action(AdvViewModel viewModel, AdvLinker? args)
    {
        args?.OnStart?.Invoke();
        args?.OnComplete?.Invoke();
        _ActionEnd();
    }
}
