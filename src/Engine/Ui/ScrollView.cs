using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

public enum ScrollMovement
{
    Unrestricted,

    /// <summary>The content can be pulled past its ends and springs back.</summary>
    Elastic,

    Clamped,
}

/// <summary>Shows a part of something larger, which pointers and the wheel move.</summary>
public class ScrollView : Component, IDragHandler, IWheelHandler
{
    /// <summary>How much of its speed the content keeps per second once it is let go.</summary>
    private const float Glide = 0.135f;

    /// <summary>How stiff the spring is that brings the content back, per second.</summary>
    private const float Spring = 20;

    /// <summary>Over how many seconds the speed of a drag is measured.</summary>
    private const float MeasuringTime = 0.05f;

    [NotCloned]
    private Vector2 _pointerStart;
    [NotCloned]
    private Vector2 _contentStart;
    [NotCloned]
    private Vector2 _measuredPlace;
    [NotCloned]
    private (Rect Content, Rect View)? _reported;

    /// <summary>What is scrolled: a child of the viewport.</summary>
    public Transform? Content { get; set; }

    /// <summary>What the content is seen through; it cuts drawing and hits.</summary>
    public Transform? Viewport { get; set; }

    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>Whether the content glides on after it is let go.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>How far a notch of the wheel moves the content.</summary>
    public float WheelStep { get; set; } = 48;

    /// <summary>Content units per second.</summary>
    [field: NotCloned]
    public Vector2 Velocity { get; set; }

    /// <summary>Called with the new normalized position, late in a frame in which the content moved or a size changed.</summary>
    public Action<Vector2>? ValueChanged { get; set; }

    /// <summary>
    /// Which part shows: x from 0 (left) to 1 (right), y from 0 (bottom) to 1 (top). Where all of the content fits it is
    /// the content's pivot, and writing it does nothing.
    /// </summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set => (HorizontalPosition, VerticalPosition) = (value.X, value.Y);
    }

    public float HorizontalPosition { get => GetPosition(0); set => SetPosition(0, value); }

    public float VerticalPosition { get => GetPosition(1); set => SetPosition(1, value); }

    [field: NotCloned]
    protected bool IsDragging { get; private set; }

    private bool IsReady => Content.IsAlive() && Viewport.IsAlive();

    private Rect View => Viewport!.Rect;

    /// <summary>The content's rectangle as the viewport sees it.</summary>
    private Rect ContentArea
    {
        get
        {
            var (place, scale, rect) = (Content!.LocalPosition, Content.LocalScale, Content.Rect);
            var factor = new Vector2(scale.X, scale.Y);
            return new(new Vector2(place.X, place.Y) + rect.Position * factor, rect.Size * factor);
        }
    }

    /// <summary>Whether the content may stand at any place, instead of stopping at some.</summary>
    public virtual bool RestsAnywhere => true;

    /// <summary>Whether the content is on its way to where it stops.</summary>
    public virtual bool IsTurning => false;

    public void StopMovement() => Velocity = Vector2.Zero;

    /// <summary>Moves the content no further than it takes to show an entry whole, or at least the part of it that is meant.</summary>
    public void Reveal(Transform part)
    {
        if (!IsReady || !RestsAnywhere)
            return;
        var entry = part;
        while (entry.Owner.Parent is { } parent && parent != Content!.Owner)
            entry = parent.Transform;
        var (low, high) = InView(entry) is var whole && FitsIn(whole) ? whole : InView(part);
        var (start, end) = (View.Position, View.Position + View.Size);
        StopMovement();
        MoveTo(Content!.AnchoredPosition + Vector2.Max(start - low, Vector2.Zero) + Vector2.Min(end - high, Vector2.Zero));
        MoveTo(Content.AnchoredPosition - Excess());
    }

    public virtual void OnPrepareDrag(PointerEvent pointer)
    {
        if (pointer.IsPrimary)
            StopMovement();
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (!pointer.IsPrimary || !IsReady)
            return;
        IsDragging = true;
        _pointerStart = Viewport!.FromScreen(pointer.DragStart);
        _contentStart = _measuredPlace = Content!.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!IsDragging || !pointer.IsPrimary || !IsReady)
            return;
        MoveTo(_contentStart + pointer.ToLocal(Viewport!) - _pointerStart);
        if (Movement == ScrollMovement.Unrestricted)
            return;
        var excess = Excess();
        MoveTo(Content!.AnchoredPosition - (Movement == ScrollMovement.Elastic ? excess - Resist(excess, View.Size) : excess));
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!IsDragging || !pointer.IsPrimary)
            return;
        if (IsReady && Content!.AnchoredPosition != _measuredPlace)
            MeasureVelocity();
        IsDragging = false;
    }

    public virtual void OnWheel(PointerEvent pointer)
    {
        if (!IsReady)
            return;
        var notches = pointer.Wheel;
        if (!Vertical && notches.X == 0)
            notches.X = -notches.Y;
        StopMovement();
        MoveTo(Content!.AnchoredPosition - notches * WheelStep);
        if (Movement != ScrollMovement.Unrestricted)
            MoveTo(Content.AnchoredPosition - Excess());
    }

    protected internal override void OnStart()
    {
        if (!Viewport.IsAlive())
            return;
        Viewport.Owner.GetOrAdd<Mask>();
        if (Viewport.Owner.Get<Graphic>() is null)
            Viewport.Owner.Add<HitArea>();
    }

    protected internal override void OnActivate()
    {
        if (IsReady)
            _reported ??= (ContentArea, View);
    }

    protected internal override void OnLateFrame()
    {
        if (!IsReady)
            return;
        if (IsDragging)
            MeasureVelocity();
        else
            MoveOn();
        Report();
    }

    protected internal override void OnDeactivate()
    {
        IsDragging = false;
        StopMovement();
    }

    private bool Scrolls(int axis) => axis == 0 ? Horizontal : Vertical;

    private float Hidden(int axis) => ContentArea.Size[axis] - View.Size[axis];

    private float GetPosition(int axis)
    {
        if (!IsReady)
            return 0;
        var hidden = Hidden(axis);
        return hidden <= 0.01f ? Content!.Pivot[axis] : (View.Position - ContentArea.Position)[axis] / hidden;
    }

    private void SetPosition(int axis, float value)
    {
        if (!IsReady || !float.IsFinite(value) || Hidden(axis) is var hidden && hidden <= 0.01f)
            return;
        if (Movement != ScrollMovement.Unrestricted)
            value = Math.Clamp(value, 0, 1);
        var place = Content!.AnchoredPosition;
        place[axis] += View.Position[axis] - value * hidden - ContentArea.Position[axis];
        Content.AnchoredPosition = place;

        var velocity = Velocity;
        velocity[axis] = 0;
        Velocity = velocity;
    }

    private (Vector2 Low, Vector2 High) InView(Transform part) =>
        (Viewport!.FromScreen(part.ToScreen(part.Rect.Position)), Viewport!.FromScreen(part.ToScreen(part.Rect.At(Vector2.One))));

    private bool FitsIn((Vector2 Low, Vector2 High) part) =>
        (!Horizontal || part.High.X - part.Low.X <= View.Size.X) && (!Vertical || part.High.Y - part.Low.Y <= View.Size.Y);

    private void MoveTo(Vector2 place)
    {
        var now = Content!.AnchoredPosition;
        Content.AnchoredPosition = new(Horizontal ? place.X : now.X, Vertical ? place.Y : now.Y);
    }

    /// <summary>How far the content stands beyond where it may rest.</summary>
    private Vector2 Excess()
    {
        var (content, view) = (ContentArea, View);
        var excess = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Scrolls(axis))
                continue;
            var (low, high) = (view.Position[axis], view.Position[axis] + view.Size[axis] - content.Size[axis]);
            // Content that fits stays at the side that its pivot names.
            if (high >= low)
                low = high = low + (high - low) * Content!.Pivot[axis];
            excess[axis] = content.Position[axis] - Math.Clamp(content.Position[axis], high, low);
        }
        return excess;
    }

    /// <summary>The further the content is pulled past its end, the less it follows.</summary>
    private static Vector2 Resist(Vector2 excess, Vector2 size) => excess / (Vector2.One + 2 * Vector2.Abs(excess) / Vector2.Max(size, Vector2.One));

    private void MeasureVelocity()
    {
        var place = Content!.AnchoredPosition;
        if (Inertia && GameClock.UnscaledFrameTime > 0)
        {
            var speed = (place - _measuredPlace) / GameClock.UnscaledFrameTime;
            Velocity = Vector2.Lerp(speed, Velocity, MathF.Exp(-GameClock.UnscaledFrameTime / MeasuringTime));
        }
        _measuredPlace = place;
    }

    /// <summary>Lets the content glide, and spring back where it stands beyond its end.</summary>
    private void MoveOn()
    {
        var excess = Movement == ScrollMovement.Unrestricted ? Vector2.Zero : Excess();
        if (Velocity == Vector2.Zero && excess == Vector2.Zero)
            return;
        var (place, velocity, seconds) = (Content!.AnchoredPosition, Velocity, GameClock.UnscaledFrameTime);
        for (var axis = 0; axis < 2; axis++)
        {
            if (excess[axis] != 0 && Movement == ScrollMovement.Elastic)
                (place[axis], velocity[axis]) = SpringBack(place[axis], velocity[axis], excess[axis], seconds);
            else if (!Inertia || !Scrolls(axis) || Math.Abs(velocity[axis]) < 1)
                velocity[axis] = 0;
            else
                place[axis] += (velocity[axis] *= MathF.Pow(Glide, seconds)) * seconds;
        }
        Velocity = velocity;
        MoveTo(place);
        if (Movement == ScrollMovement.Clamped)
            MoveTo(Content.AnchoredPosition - Excess());
    }

    /// <summary>A spring that never swings over, worked out exactly for any frame time.</summary>
    private static (float Place, float Velocity) SpringBack(float place, float velocity, float excess, float seconds)
    {
        var pull = velocity + Spring * excess;
        var fade = MathF.Exp(-Spring * seconds);
        var left = (excess + pull * seconds) * fade;
        var speed = (velocity - Spring * pull * seconds) * fade;
        return Math.Abs(left) < 0.1f && Math.Abs(speed) < 10 ? (place - excess, 0) : (place - excess + left, speed);
    }

    private void Report()
    {
        var now = (ContentArea, View);
        if (now == _reported)
            return;
        _reported = now;
        ValueChanged?.Invoke(NormalizedPosition);
    }
}
