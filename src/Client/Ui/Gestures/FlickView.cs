/*
 * Sorts each drag that RvbMultiTouchInput reports into a tap, a flick or a long press, and calls
 * the matching action of the view model. Press notes where and when the finger came down, Drag
 * watches for the long press while it is still held, and Release judges the rest by distance and
 * time. Each action is followed by a refresh of the views.
 */
using System.Numerics;

namespace Clubroom.Client.Ui.Gestures;

/// <summary>An area of a screen that tells taps, flicks and long presses apart.</summary>
public sealed class FlickViewModel : ViewModelBase
{
    public Action OnTap = () => { };
    public Action<Direction> OnFlick = _ => { };
    public Action OnLongTap = () => { };

    public enum Direction
    {
        Right,
        Left,
        Up,
        Down,
    }
}

public sealed class FlickView : ViewBase<FlickViewModel>
{
    private const float FLICK_TIME_OUT_COUNT = 1;
    private const float NEED_FLICK_DISTANCE = 50;

    private RvbMultiTouchInput? _MultiInput;
    private Vector2 _FlickStartPos;
    private Vector2 _FlickEndPos;
    private double _pressedAt;
    /// <summary>
    /// Set once the long press is told, so that later frames of the same hold don't tell it again;
    /// Press clears it.
    /// </summary>
    private bool _IsLongTapped;

    private float PressTime => (float)(GameClock.Time - _pressedAt);

    protected override void _Start()
    {
        if (_MultiInput is null)
            return;
        _MultiInput.OnDragStart += Press;
        _MultiInput.OnDragUpdate += Drag;
        _MultiInput.OnDragEnd += Release;
    }

    private static void Tell(Action call)
    {
        call();
        ViewMono.RefreshAll();
    }

    private void Press(Vector2 position) => (_FlickStartPos, _FlickEndPos, _pressedAt, _IsLongTapped) = (position, position, GameClock.Time, false);

    private void Drag(Vector2 position)
    {
        _FlickEndPos = position;
        if (_IsLongTapped || PressTime < ProjectSetting.GetLongTapEndTime)
            return;
        _IsLongTapped = true;
        Tell(() => _ViewModel!.OnLongTap());
    }

    private void Release()
    {
        // Only the two ends count: a finger that wanders off and comes back has not moved.
        var way = _FlickEndPos - _FlickStartPos;
        if (way.Length() >= NEED_FLICK_DISTANCE * Screen.Density)
        {
            if (PressTime < FLICK_TIME_OUT_COUNT)
                Tell(() => _ViewModel!.OnFlick(DirectionOf(way)));
        }
        else if (PressTime < ProjectSetting.GetLongTapEndTime)
        {
            Tell(() => _ViewModel!.OnTap());
        }
    }

    /// <summary>
    /// The longer axis decides, and a tie goes sideways: (30, -40) gives Down, (50, 50) gives
    /// Right.
    /// </summary>
    private static FlickViewModel.Direction DirectionOf(Vector2 way) =>
        Math.Abs(way.X) >= Math.Abs(way.Y)
            ? (way.X >= 0 ? FlickViewModel.Direction.Right : FlickViewModel.Direction.Left)
            : way.Y >= 0 ? FlickViewModel.Direction.Up : FlickViewModel.Direction.Down;
}
