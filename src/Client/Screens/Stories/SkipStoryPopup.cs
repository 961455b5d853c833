namespace Clubroom.Client.Screens.Stories;

public sealed class SkipStoryPopupContentLinker
{
    /// <summary>Take the question back; whoever asked it is told that nothing is skipped.</summary>
    public bool IsClosed;

    public Action? OnSkipStory;
    public Action? OnSkipCancel;
}

public sealed class SkipStoryPopupContentViewModel : ViewModelBase
{
    public SkipStoryPopupController SkipStoryPopup = new();
}

/// <summary>Asks whether the rest of a story is to be skipped, and does as the player answers.</summary>
public sealed class SkipStoryPopupContentController : Controller<SkipStoryPopupContentViewModel, SkipStoryPopupContentLinker>
{
    protected override void _Action(SkipStoryPopupContentViewModel viewModel, SkipStoryPopupContentLinker? args) => viewModel.SkipStoryPopup.ActionArgs = new()
    {
        ShowState = args is { IsClosed: true } ? SkipStoryPopupLinker.State.Close : SkipStoryPopupLinker.State.Show,
        OnComplete = answer =>
        {
            if (answer == (int)SkipStoryPopupViewModel.PopupState.Cancel)
                args?.OnSkipCancel?.Invoke();
            else if (answer == (int)SkipStoryPopupViewModel.PopupState.Ok)
                args?.OnSkipStory?.Invoke();
        },
    };
}

public sealed class SkipStoryPopupLinker : PopupLinkerModelBase
{
    public State ShowState;

    public enum State { Show = 0, Close = 1 }
}

public sealed class SkipStoryPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>The question itself. A story that ends meanwhile takes it back.</summary>
public sealed class SkipStoryPopupController : PopupControllerBase<SkipStoryPopupViewModel, SkipStoryPopupLinker>
{
    protected override void _Action(SkipStoryPopupViewModel viewModel, SkipStoryPopupLinker? args)
    {
        if (args is { ShowState: SkipStoryPopupLinker.State.Close })
            _ClosePopup(viewModel);
        else
            _ShowPopup(viewModel, args);
    }
}
