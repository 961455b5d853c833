/*
 * Shows one still over the screen, with buttons and pinching that share a single zoom value,
 * PinchView.Zoom, from 0 to 1. The controller picks the image slot, wires the buttons and sets the
 * zoom back to 0. The view compares that value on each update with the last one it saw and, on a
 * difference, calls UpdateUI, which the controller has pointed at UpdateZoomButtons. Hiding the
 * buttons turns on a tap area that brings them back.
 */
using Clubroom.Client.Ui.Gestures;
using static Define.Still;

namespace Clubroom.Client.Screens.Students;

public sealed class StillViewerContentLinkerModel
{
    public StillType StillType;

    /// <summary>Whether the still is wider than the screen.</summary>
    public bool IsMultiStill;

    /// <summary>The still of a story, or the card whose still it is.</summary>
    public int StillId;

    public Action? OnCompeteleViewer;
}

public sealed class StillViewerContentViewModel : ViewModelBase
{
    public Asset? StillImageContent, MultiStillImageContent;
    public ViewState StillImageContent_State, MultiStillImageContent_State = ViewState.Invisible;
    public PinchInOutViewModel PinchView = new();
    public TapAction? StillBackButton, StillHiddenButton, StillZoomInButton, StillZoomOutButton, ScreenTap;
    public ViewState StillBackButton_ViewState, StillHiddenButton_ViewState, ZoomGroup_ViewState;
    public ViewState StillZoomInButton_ViewState, StillZoomOutButton_ViewState;
    public ViewState ScreenTap_ViewState = ViewState.Invisible;

    /// <summary>Told that the still has been zoomed.</summary>
    public Action? UpdateUI;

    /// <summary>
    /// One switch for two opposite sets: the buttons are visible exactly when the tap area is not.
    /// Change these states through this property, or the player may be left with neither.
    /// </summary>
    public bool IsHiddenAllUI
    {
        get;
        set
        {
            field = value;
            StillBackButton_ViewState = StillHiddenButton_ViewState = ZoomGroup_ViewState = ViewStateUtil.IsVisible(!value);
            ScreenTap_ViewState = ViewStateUtil.IsVisible(value);
        }
    }
}

/// <summary>Keeps the buttons in step with what fingers and wheel do to the still.</summary>
public sealed class StillViewerContentView : ViewBase<StillViewerContentViewModel>
{
    /// <summary>
    /// The zoom last seen. It starts at 0 like the controller's, so a freshly opened still causes
    /// no refresh until it is zoomed.
    /// </summary>
    private float _Zoom;

    protected override void _OnUpdate()
    {
        // Zooming by button also ends up here, as it writes the same value. Nothing happens until
        // the controller has set UpdateUI.
        if (_ViewModel is not { UpdateUI: { } update } model || model.PinchView.Zoom == _Zoom)
            return;
        // Stored before the refresh, so that one change of zoom is answered once and not on every
        // update.
        _Zoom = model.PinchView.Zoom;
        update();
        ViewMono.RefreshAll();
    }
}

/// <summary>Shows a still over the whole screen, to be moved and zoomed.</summary>
public sealed class StillViewerContentController : Controller<StillViewerContentViewModel, StillViewerContentLinkerModel>
{
    private const float ZoomStep = 0.2f;

    private StillViewerContentViewModel _ViewModel = null!;

    protected override void _Action(StillViewerContentViewModel viewModel, StillViewerContentLinkerModel? args)
    {
        _ViewModel = viewModel;
        viewModel.StillBackButton = () => args!.OnCompeteleViewer?.Invoke();
        viewModel.StillHiddenButton = HideControls;
        viewModel.StillZoomInButton = () => Zoom(ZoomStep);
        viewModel.StillZoomOutButton = () => Zoom(-ZoomStep);
        viewModel.UpdateUI = UpdateZoomButtons;
        viewModel.IsHiddenAllUI = false;
        Show(Rpath.StillPath(args!.StillId, (int)args.StillType), args.IsMultiStill);
        viewModel.PinchView.Zoom = 0;
        viewModel.PinchView.IsReset = true;
        UpdateZoomButtons();
    }

    /// <summary>
    /// Just one of the two slots gets the picture; the other is emptied as well as hidden, so no
    /// earlier still stays in it.
    /// </summary>
    private void Show(string still, bool isWide)
    {
        (_ViewModel.StillImageContent, _ViewModel.MultiStillImageContent) = isWide ? ((Asset?)null, (Asset?)still) : (still, null);
        _ViewModel.StillImageContent_State = ViewStateUtil.IsVisible(!isWide);
        _ViewModel.MultiStillImageContent_State = ViewStateUtil.IsVisible(isWide);
    }

    /// <summary>A tap or the back key shows them again.</summary>
    private void HideControls()
    {
        _ViewModel.IsHiddenAllUI = true;
        _ViewModel.ScreenTap = Return;
        // Return serves both the tap and the back key, and takes off the entry by the name under
        // which it was pushed here. The two names must stay the same.
        _OSEvent.AndroidBackKey.Push(Return, nameof(HideControls));

        void Return()
        {
            _OSEvent.AndroidBackKey.Pop(nameof(HideControls));
            _ViewModel.IsHiddenAllUI = false;
        }
    }

    private void Zoom(float by)
    {
        // A step past the end stops at it: 0.9 and 0.2 give 1, not 1.1.
        _ViewModel.PinchView.Zoom = Math.Clamp(_ViewModel.PinchView.Zoom + by, 0, 1);
        // Reaching 0 asks for a reset too. With |= a request that is still set survives a step
        // that ends elsewhere, such as at 0.4.
        _ViewModel.PinchView.IsReset |= _ViewModel.PinchView.Zoom == 0;
        UpdateZoomButtons();
    }

    private void UpdateZoomButtons()
    {
        // At an end the button is disabled but stays in view: at 0 only zooming in works, at 1
        // only zooming out, and between them both do.
        _ViewModel.StillZoomInButton_ViewState = _ViewModel.PinchView.Zoom < 1 ? ViewState.Normal : ViewState.Disable;
        _ViewModel.StillZoomOutButton_ViewState = _ViewModel.PinchView.Zoom > 0 ? ViewState.Normal : ViewState.Disable;
    }
}
