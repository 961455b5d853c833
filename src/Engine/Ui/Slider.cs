using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

public enum SliderDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>Shows a value between two others by a bar and a handle, and lets pointers move it.</summary>
public class Slider : Selectable, IDragHandler
{
    private float _value;
    [NotCloned]
    private Vector2 _grip;

    public float Min { get; set => SetRange(ref field, value); }

    public float Max { get; set => SetRange(ref field, value); } = 1;

    public bool WholeNumbers { get; set => SetRange(ref field, value); }

    public SliderDirection Direction { get; set => SetRange(ref field, value); }

    public float Value { get => Fit(_value); set => Set(value); }

    /// <summary>The value as a share of the way from the lowest to the highest.</summary>
    public float Share => Max == Min ? 0 : (Value - Min) / (Max - Min);

    /// <summary>Grows with the value: by its fill amount if it holds a filled image, else by its anchors.</summary>
    public Transform? Fill
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Stands where the value is.</summary>
    public Transform? Handle
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Called with each new value; setting none removes all listeners.</summary>
    public Action<float>? ValueChanged { get; set; }

    protected override bool ShowsPressed => IsPressed;

    private int Axis => Direction is SliderDirection.LeftToRight or SliderDirection.RightToLeft ? 0 : 1;

    private bool IsReversed => Direction is SliderDirection.RightToLeft or SliderDirection.TopToBottom;

    private Transform Track => (Handle.OrNull() ?? Fill.OrNull())?.Owner.Parent?.Transform ?? Transform;

    /// <summary>Every change of the value goes through here.</summary>
    public virtual void Set(float value, bool notify = true)
    {
        var before = Value;
        // A layout may name the value before the range it belongs to.
        _value = IsCreated ? Fit(value) : value;
        ShowValue();
        if (notify && Value != before)
            ValueChanged?.Invoke(Value);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        _grip = Vector2.Zero;
        if (Handle.IsAlive() && pointer.ToLocal(Handle) is var point && Handle.Rect.Contains(point))
            _grip = point - Handle.Rect.Center;
        else
            Follow(pointer);
    }

    public virtual void OnDrag(PointerEvent pointer) => Follow(pointer);

    protected internal override void OnCreate() => Set(_value, notify: false);

    /// <summary>Takes the value that the pointer shows.</summary>
    protected virtual void Follow(PointerEvent pointer)
    {
        if (!pointer.IsPrimary || !CanInteract)
            return;
        var track = Track;
        var length = track.Size[Axis];
        if (length <= 0)
            return;
        var share = Math.Clamp((pointer.ToLocal(track) - _grip - track.Rect.Position)[Axis] / length, 0, 1);
        Set(Min + (IsReversed ? 1 - share : share) * (Max - Min));
    }

    private float Fit(float value)
    {
        var fitting = Math.Clamp(value, Math.Min(Min, Max), Math.Max(Min, Max));
        return WholeNumbers ? MathF.Round(fitting) : fitting;
    }

    private void SetRange<T>(ref T field, T value)
    {
        field = value;
        Set(_value, notify: false);
    }

    private void ShowValue()
    {
        var share = IsReversed ? 1 - Share : Share;
        if (Fill.IsAlive())
        {
            if (Fill.Owner.Get<Image>() is { Type: ImageType.Filled } image)
                image.FillAmount = Share;
            else
                SetAnchors(Fill, IsReversed ? share : 0, IsReversed ? 1 : share);
        }
        if (Handle.IsAlive())
            SetAnchors(Handle, share, share);
    }

    private void SetAnchors(Transform target, float from, float to)
    {
        var (min, max) = (target.AnchorMin, target.AnchorMax);
        (min[Axis], max[Axis]) = (from, to);
        (target.AnchorMin, target.AnchorMax) = (min, max);
    }
}
