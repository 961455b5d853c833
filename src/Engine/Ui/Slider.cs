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

/// <summary>Shows a value between two others by a bar and a handle, and lets pointers and the arrows along it move it.</summary>
public class Slider : Selectable, IDragHandler, IKeyReader
{
    /// <summary>How many presses of an arrow lead from one end to the other.</summary>
    private const int Steps = 20;

    private float _value;
    [NotCloned]
    private Vector2 _grip;
    [NotCloned]
    private int _selectedIn;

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

    /// <summary>The arrows to the lower and to the higher end.</summary>
    private (Key Down, Key Up) Arrows => Direction switch
    {
        SliderDirection.LeftToRight => (Key.Left, Key.Right),
        SliderDirection.RightToLeft => (Key.Right, Key.Left),
        SliderDirection.BottomToTop => (Key.Down, Key.Up),
        _ => (Key.Up, Key.Down),
    };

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

    public override void OnSelect()
    {
        base.OnSelect();
        _selectedIn = GameClock.Frame;
    }

    bool IKeyReader.Reads(Key key) => IsSelected && (key == Arrows.Down || key == Arrows.Up);

    protected internal override void OnFrame()
    {
        // The arrow that has led here is not meant for the value.
        if (!IsSelected || _selectedIn == GameClock.Frame || !CanInteract || EventSystem.Current?.Module.Reaches(Owner) != true)
            return;
        foreach (var stroke in RawInput.TextSteps.OfType<KeyStroke>())
        {
            if (stroke.Key == Arrows.Down || stroke.Key == Arrows.Up)
                Step(stroke.Key == Arrows.Up ? 1 : -1);
        }
    }

    /// <summary>Goes a step towards one of the ends.</summary>
    protected virtual void Step(int way)
    {
        var step = (Max - Min) / Steps;
        Set(Value + way * (WholeNumbers ? Math.Max(1, MathF.Round(step)) : step));
    }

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
