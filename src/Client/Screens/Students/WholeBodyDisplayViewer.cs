/*
 * Shows one student on two stands, upright and lying, of which one is visible at a time, each with
 * its own pinch view. The controller wires buttons and zoom, and ShownPinchView tells it which of
 * the two to act on. Zoom can change by button or by gesture, so the view compares it at each
 * update and calls back through UpdateZoomButton to set the buttons. Leave is the common way out
 * for both back buttons and the Android back key.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Ui.Gestures;

namespace Clubroom.Client.Screens.Students;

public sealed class WholeBodyDisplayViewerLinkerModel
{
    public StudentNotebookData StudentNotebookData = new();
    public Action? BackButtonAction;
}

public sealed class WholeBodyDisplayViewerViewModel : ViewModelBase
{
    public ViewState VerticalViewerContent_State = ViewState.Invisible, HorizontalViewerContent_State = ViewState.Invisible;
    public PinchInOutViewModel VerticalPinchView = new(), HorizontalPinchView = new();
    public StandCharaViewModel VerticalCharaStand = new(), HorizontalCharaStand = new();
    public TapAction? VerticalButtonBack, HorizontalButtonBack;
    public TapAction? VerticalSwithingButton, HorizontalSwithingButton;
    public TapAction? UpSizeButton, DownSizeButton;
    /// <summary>
    /// Shrinking starts disabled, in keeping with UpdateZoomButtons, which disables it at zoom 0.
    /// </summary>
    public ViewState UpSizeButton_State, DownSizeButton_State = ViewState.Disable;

    /// <summary>
    /// Set by the controller and called by the view. Until it is set, the view's update does
    /// nothing.
    /// </summary>
    internal Action? UpdateZoomButton;

    /// <summary>
    /// Decided by the visibility states, so it changes its answer as soon as they change. While
    /// neither is visible it gives the upright one.
    /// </summary>
    internal PinchInOutViewModel ShownPinchView =>
        HorizontalViewerContent_State == ViewState.Normal ? HorizontalPinchView : VerticalPinchView;
}

/// <summary>Has the zoom buttons follow whatever else zooms.</summary>
public sealed class WholeBodyDisplayViewerView : ViewBase<WholeBodyDisplayViewerViewModel>
{
    /// <summary>
    /// The zoom for which the buttons were last set. It starts at 0, so a view that opens at 0
    /// needs no update.
    /// </summary>
    private float _BeforeZoom;

    protected override void _OnUpdate()
    {
        // Asks only whether the value is still the same, so an exact comparison of floats is
        // enough. Turning the stand is noticed too, if the other pinch view has a different zoom.
        if (_ViewModel is not { UpdateZoomButton: { } update, ShownPinchView.Zoom: var zoom } || zoom == _BeforeZoom)
            return;
        _BeforeZoom = zoom;
        update();
        // Comes after update, so that the refresh takes in the button states just set.
        ViewMono.RefreshAll();
    }
}

/// <summary>Shows a student from head to foot, upright or lying across the whole screen, to be moved and zoomed.</summary>
public sealed class WholeBodyDisplayViewerController : Controller<WholeBodyDisplayViewerViewModel, WholeBodyDisplayViewerLinkerModel>
{
    /// <summary>
    /// A quarter of the range from 0 to 1, so four taps lead from one end to the other.
    /// </summary>
    private const float ZoomStep = 0.25f;

    private WholeBodyDisplayViewerViewModel _ViewModel = null!;
    private WholeBodyDisplayViewerLinkerModel _Linker = null!;

    protected override void _Action(WholeBodyDisplayViewerViewModel viewModel, WholeBodyDisplayViewerLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (viewModel.VerticalCharaStand, viewModel.HorizontalCharaStand) = (CreateStand(), CreateStand());
        viewModel.VerticalButtonBack = viewModel.HorizontalButtonBack = Leave;
        // Registered under the same name with which Leave removes it; the two must match.
        _OSEvent.AndroidBackKey.Push(Leave, nameof(WholeBodyDisplayViewerController));

        viewModel.VerticalSwithingButton = () => Show(isUpright: true);
        viewModel.HorizontalSwithingButton = () => Show(isUpright: false);
        viewModel.UpSizeButton = () => Zoom(ZoomStep);
        viewModel.DownSizeButton = () => Zoom(-ZoomStep);
        viewModel.UpdateZoomButton = UpdateZoomButtons;
        Show(isUpright: true);
        _ShowScene();
    }

    /// <summary>
    /// Called once for each orientation, so that the two stands don't share a view model.
    /// </summary>
    private StandCharaViewModel CreateStand()
    {
        var student = _Linker.StudentNotebookData;
        return new() { AssetPath = Rpath.StandChara(student.MstCharaId, student.MstCostumeId), DisableEyeMotion = true };
    }

    /// <summary>
    /// Takes the back key off first, then resets both pinch views, the hidden one included, and at
    /// last tells the owner, who hides the viewer.
    /// </summary>
    private void Leave()
    {
        _OSEvent.AndroidBackKey.Pop(nameof(WholeBodyDisplayViewerController));
        _ViewModel.VerticalPinchView.IsReset = _ViewModel.HorizontalPinchView.IsReset = true;
        _Linker.BackButtonAction?.Invoke();
    }

    private void Show(bool isUpright)
    {
        // Has to come before the states change, as ShownPinchView reads them: it resets the view
        // being left, not the one about to appear.
        _ViewModel.ShownPinchView.IsReset = true;
        _ViewModel.VerticalViewerContent_State = ViewStateUtil.IsVisible(isUpright);
        _ViewModel.HorizontalViewerContent_State = ViewStateUtil.IsVisible(!isUpright);
    }

    /// <summary>
    /// Clamped, so a step from a zoom set by pinching can't overshoot: 0.9 + 0.25 ends at 1. The
    /// buttons aren't set here, as the view notices the new zoom.
    /// </summary>
    private void Zoom(float by) => _ViewModel.ShownPinchView.Zoom = Math.Clamp(_ViewModel.ShownPinchView.Zoom + by, 0, 1);

    /// <summary>
    /// At 1 only shrinking is left, at 0 only enlarging; anywhere between, both work.
    /// </summary>
    private void UpdateZoomButtons()
    {
        var zoom = _ViewModel.ShownPinchView.Zoom;
        _ViewModel.UpSizeButton_State = ViewStateUtil.IsEnable(zoom < 1);
        _ViewModel.DownSizeButton_State = ViewStateUtil.IsEnable(zoom > 0);
    }
}
