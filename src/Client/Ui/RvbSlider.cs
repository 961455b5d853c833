using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>A slider that writes its value out. As a circle, the value follows the pointer around its middle.</summary>
public class RvbSlider : Slider, IRvbSelectable
{
    public enum SliderType
    {
        Default,
        Circle,
    }

    public enum LabelType
    {
        Value,
        ValueMax,
        Interval,
        Parcent,
        None,
    }

    public List<LabelData> Labels = [];
    public RvbSelectable RvbSelectable = new() { Option = SelectableOption.Drag };
    public SliderType SliderViewType;

    /// <summary>Turned to where the fill of a circle ends.</summary>
    public Transform? CirclePivot;

    /// <summary>Replaces whoever was told of new values.</summary>
    public Action<float>? OnValueChange { set => ValueChanged = value; }

    /// <summary>Told the value when the player lets go.</summary>
    public Action<float>? OnMoveEnd { get; set; }

    public SceneObject Self => Owner;

    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            base.Interactable = value;
            RvbSelectable.OnActive(value);
        }
    }

    private Image? FillImage => Fill.OrNull()?.Owner.Get<Image>();

    private bool IsCircle => SliderViewType == SliderType.Circle;

    public override void Set(float value, bool notify = true)
    {
        base.Set(value, notify);
        foreach (var label in Labels)
            label.Show(this);
        if (IsCircle && CirclePivot.IsAlive() && FillImage is { } fill)
            CirclePivot.Angle = fill.FillAngle;
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        RvbSelectable.OnPointerEnter();
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        RvbSelectable.OnPointerExit();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        if (RvbSelectable.OnPointerDown(pointer))
            base.OnPointerDown(pointer);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        if (RvbSelectable.OnPointerUp(pointer))
            OnMoveEnd?.Invoke(Value);
    }

    void IRvbSelectable.OnPointerClick(PointerEvent pointer) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        RvbSelectable.Init(this);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        RvbSelectable.OnOwnerEnabled();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        RvbSelectable.OnOwnerDisabled();
    }

    protected override void Follow(PointerEvent pointer)
    {
        if (!IsCircle)
            base.Follow(pointer);
        else if (CanInteract && FillImage is { } fill)
            Set(Min + TurnedShare(pointer, fill) * (Max - Min));
    }

    protected override void Step(int way)
    {
        base.Step(way);
        OnMoveEnd?.Invoke(Value);
    }

    /// <summary>The share of a whole turn at which the pointer is, seen from the middle.</summary>
    private float TurnedShare(PointerEvent pointer, Image fill)
    {
        var point = pointer.ToLocal(Transform) - Transform.Rect.Center;
        var turn = MathF.Atan2(-point.X, point.Y) / MathF.Tau - (fill.FillOrigin - 2) / 4f;
        var share = fill.FillsClockwise ? -turn : turn;
        share -= MathF.Floor(share);
        // Whoever turns beyond the end stays there instead of falling back to the beginning.
        return pointer.IsDragging && Math.Abs(share - Share) > 0.5f ? MathF.Round(Share) : share;
    }

    /// <summary>A text that shows a number of a slider.</summary>
    public sealed class LabelData : ValueLabel
    {
        public LabelType Type;

        internal void Show(RvbSlider slider) => Show(
            Type switch
            {
                LabelType.Value => slider.Value,
                LabelType.ValueMax => slider.Max,
                LabelType.Interval => slider.Max - slider.Value,
                LabelType.Parcent => slider.Max == 0 ? 0 : slider.Value / slider.Max * 100,
                _ => null,
            },
            slider.Value >= slider.Max);
    }
}
