/*
 * Turns a drag into a swipe by comparing where and when it began with where and when it ended.
 * Swipe notes the start in OnBeginDrag and, in OnEndDrag, passes on a direction if the drag was
 * quick and long enough. SwipeView puts the view model's handler into OnSwipe at each value change
 * and takes it out again in Unload.
 */
using System.Numerics;
using Clubroom.Client.Platform;
using Clubroom.Engine.Input;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Ui.Gestures;

/// <summary>Tells of quick drags over its object by their direction.</summary>
public sealed class Swipe : Component, IDragHandler
{
    public bool Interactable = true;

    /// <summary>How many seconds a swipe may last.</summary>
    public int Tolerance = 1;

    /// <summary>How far it must go, in points of the screen.</summary>
    public int Threshold = 100;

    public AllowDirection Direction;
    public AudioClip? SoundEffect;

    [NotCloned]
    private double _BeginTime;
    [NotCloned]
    private Vector2 _BeginPos;

    public enum AllowDirection
    {
        Horizontal,
        Vertical,
        Flexible,
    }

    public enum SwipeDirection
    {
        Up,
        Down,
        Left,
        Right,
    }

    public Action<SwipeDirection>? OnSwipe { get; set; }

    [field: NotCloned]
    private bool _Dragging { get; set; }

    /// <summary>Forgets the drag under way.</summary>
    public void Init() => _Dragging = false;

    public void OnBeginDrag(PointerEvent pointer)
    {
        // Interactable counts only here: switching it off during a drag doesn't cancel that drag,
        // while Init does.
        if (Interactable && pointer.IsPrimary)
            (_Dragging, _BeginTime, _BeginPos) = (true, GameClock.RealTime, pointer.Position);
    }

    void IDragHandler.OnDrag(PointerEvent pointer) { }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (!_Dragging || !pointer.IsPrimary)
            return;
        _Dragging = false;
        if (GameClock.RealTime - _BeginTime <= Tolerance && DirectionOf(pointer.Position - _BeginPos) is { } direction)
            Tell(direction);
    }

    /// <summary>
    /// Null means too short, which a length of exactly the threshold still is. With Flexible, a
    /// threshold of 100 and a density of 2, (-250, 90) is measured along X, and 250 &gt; 200 gives
    /// Left. Horizontal ignores Y altogether, and Flexible takes equal parts as vertical.
    /// </summary>
    private SwipeDirection? DirectionOf(Vector2 way)
    {
        var isHorizontal = Direction == AllowDirection.Horizontal
            || (Direction == AllowDirection.Flexible && Math.Abs(way.X) > Math.Abs(way.Y));
        var length = isHorizontal ? way.X : way.Y;
        if (Math.Abs(length) <= Threshold * Screen.Density)
            return null;
        return isHorizontal ? (length < 0 ? SwipeDirection.Left : SwipeDirection.Right) : length < 0 ? SwipeDirection.Down : SwipeDirection.Up;
    }

    private void Tell(SwipeDirection direction)
    {
        FirebaseManager.SendCustomCrashReportLog($"Swipe({direction}) {Owner.Parent?.Name}.{Name}");
        OnSwipe?.Invoke(direction);
        if (SoundEffect.IsAlive())
            SoundManager.Play(new SoundModel(null, SoundEffect, isPlayForce: false), SoundManager.Types.SE);
    }
}

/// <summary>An area of a screen that is swiped over.</summary>
public sealed class SwipeViewModel : ViewModelBase
{
    public Action<Swipe.SwipeDirection>? OnSwipe;
}

/// <summary>Hands swipes to a screen. They lock the input as taps do, until all is over that they have led to.</summary>
public sealed class SwipeView : ViewBase<SwipeViewModel>
{
    private Swipe? _SwipeComponent;

    public override void Unload()
    {
        if (_SwipeComponent is null)
            return;
        // With the handler gone and the drag forgotten, a finger that is still down can't call the
        // unloaded screen when it lifts.
        _SwipeComponent.OnSwipe = null;
        _SwipeComponent.Init();
    }

    protected override void _OnValueChange()
    {
        if (_SwipeComponent is null || _ViewModel is not { } model)
            return;
        // Assigned rather than added, so repeated value changes leave a single handler. A model
        // without one gives null, and then a swipe doesn't lock the input.
        _SwipeComponent.OnSwipe = model.OnSwipe is not { } handle ? null : direction =>
        {
            InputInterfaceBase.LockForNow();
            handle(direction);
            ViewMono.RefreshAll();
        };
    }
}
