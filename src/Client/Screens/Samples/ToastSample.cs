/*
 * Fills the toasts' queue from a button and ties a toggle to their lock. Queue and Lock are static
 * members of ToastViewModel, so they are not bound to this scene.
 */
namespace Clubroom.Client.Screens.Samples;

public sealed class ToastSampleViewModel : ViewModelBase
{
    public RvbToggleViewModel LockToggle = new();
    public TapAction? AddButton;
}

/// <summary>Has toasts come, five at a time, and holds them back.</summary>
public sealed class ToastSampleController : Controller<ToastSampleViewModel>
{
    private int _count;

    protected override void _Action(ToastSampleViewModel viewModel)
    {
        viewModel.LockToggle.Init = ToastViewModel.Lock;
        viewModel.LockToggle.OnValueChange = isOn => ToastViewModel.Lock = isOn;
        viewModel.AddButton = () =>
        {
            // The end is fixed before _count moves, so the first tap adds Title_0 to Title_4 and
            // the next goes on with Title_5.
            for (var end = _count + 5; _count < end; _count++)
                ToastViewModel.Queue.Enqueue(new() { TitleLabel = $"Title_{_count}", ProgressMeter = { Size = [0, 100], InitValue = _count }, ClearIcon_State = ViewState.Invisible });
        };
        _ShowScene();
    }
}
