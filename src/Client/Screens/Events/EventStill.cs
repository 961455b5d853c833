/*
 * Shows or hides the parts laid over an event's picture as the linker asks, then reports back
 * through OnLoadComplete.
 */
namespace Clubroom.Client.Screens.Events;

public sealed class EventStillLinkerModel
{
    /// <summary>
    /// Worded as what to hide, so a linker with nothing set shows all three parts.
    /// </summary>
    public bool HideTerm, HideLogo, HideStudents;
    public string TermText = "";
    public Action? OnLoadComplete;
}

public sealed class EventStillViewModel : ViewModelBase
{
    public ViewState Term_State, Logo_State, Students_State;
    public string TermLabel = "";
}

/// <summary>The picture of an event with its name, and until when it lasts.</summary>
public sealed class EventStillController : Controller<EventStillViewModel, EventStillLinkerModel>
{
    protected override void _Action(EventStillViewModel viewModel, EventStillLinkerModel? args)
    {
        (viewModel.Term_State, viewModel.Logo_State) = (ViewStateUtil.IsVisible(!args!.HideTerm), ViewStateUtil.IsVisible(!args.HideLogo));
        viewModel.Students_State = ViewStateUtil.IsVisible(!args.HideStudents);
        viewModel.TermLabel = args.TermText;
        // Called last, so that the states and the text are already set when the caller starts its
        // fade.
        args.OnLoadComplete?.Invoke();
    }
}
