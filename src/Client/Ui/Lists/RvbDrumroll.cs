using System.Collections;
using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Lists;

/// <summary>
/// A roll of panels of which the middle one is chosen; let go, it comes to rest on the nearest. An endless roll counts on
/// beyond its ends: whoever asks for its column wraps that.
/// </summary>
public sealed class RvbDrumroll : StoppingList
{
    /// <summary>Notches of the wheel count as one turn until this many frames have passed.</summary>
    private const float NEAR_FRAME = 20;

    public DirectionTypes Direction;

    /// <summary>Column 0 lies at the right, or at the bottom.</summary>
    public bool DirectionFlip;

    public bool IsLoop;
    public float Spacing;

    /// <summary>Keeps the panels on both sides of the chosen one this much further away from it.</summary>
    public float MiddleSpacing;

    /// <summary>How much quick turns of the wheel speed up, below 100.</summary>
    public int Acceleration = 40;

    /// <summary>Slower than twice this, in units per second, the roll looks for its place.</summary>
    public float StopThreshold = 150;

    /// <summary>How many fixed steps that takes.</summary>
    public int ColumnFitFrame = 30;

    public string ActiveColumnAnimationName = "";
    public bool ActiveColumnAnimationIsReverse;
    public string NonActiveColumnAnimationName = "";
    public bool NonActiveColumnAnimationIsReverse;

    [NotCloned]
    private int _ColumnCount;
    [NotCloned]
    private Routine? _FitRoutine;
    [NotCloned]
    private int _destination;
    [NotCloned]
    private States _State;
    [NotCloned]
    private float _WheelTarget;
    [NotCloned]
    private bool _IsBeforeWheelAdd;
    [NotCloned]
    private int _BeforeWheelFrame;
    [NotCloned]
    private int _WheelCount;

    public enum DirectionTypes
    {
        Horizontal,
        Vertical,
    }

    /// <summary>What moves the roll.</summary>
    private enum States
    {
        Stop,
        Wheel,
        Animation,
        Inertia,
    }

    public Action<int>? OnChangeColumn { get; set; }

    [field: NotCloned]
    public int Column { get; private set; } = -1;

    protected override int Axis => Direction == DirectionTypes.Horizontal ? 0 : 1;

    protected override bool IsForward => !DirectionFlip;

    protected override float Distance => StepWith(new(Spacing))[Axis];

    /// <summary>How many columns show on each side of the chosen one.</summary>
    private int Half => (int)MathF.Ceiling(Viewport!.Size[Axis] / Distance / 2);

    private bool _CanLoop => IsLoop && 2 * Half < _ColumnCount;

    public override bool IsTurning => _FitRoutine is { IsDone: false };

    public void Init(int panelNum, int initColumn)
    {
        if (IsError)
            throw new InvalidOperationException("[Drumroll]インスペクタの設定を確認してください");
        PanelTemplate!.Active = false;
        _FitRoutine?.Stop();
        HideAll();
        (_ColumnCount, Column) = (panelNum, int.MinValue);
        ResizeContent();
        SetColumn(initColumn, isSkip: true);
    }

    /// <summary>Rolls to a column; an endless roll takes the shorter way.</summary>
    public void SetColumn(int column, bool isSkip) => Fit(column, isSkip ? States.Stop : States.Animation);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        _FitRoutine?.Stop();
        _State = States.Stop;
        base.OnBeginDrag(pointer);
    }

    public override void OnWheel(PointerEvent pointer)
    {
        var frames = GameClock.Frame - _BeforeWheelFrame;
        if (IsLoop || IsError || _ColumnCount == 0 || frames < 2)
            return;
        _BeforeWheelFrame = GameClock.Frame;
        var isAlong = Direction == DirectionTypes.Horizontal && pointer.Wheel.X != 0;
        var notches = (isAlong ? pointer.Wheel.X : -pointer.Wheel.Y) * (DirectionFlip ? -1 : 1);
        if (notches != 0)
            Turn(isAdd: notches > 0, Math.Min(frames / NEAR_FRAME, 1));
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (_ColumnCount > 0 && !IsDragging && !IsTurning && Math.Abs(Position - Column) > 0.001f && Math.Abs(Velocity[Axis]) < 2 * StopThreshold)
            Fit(Column, States.Inertia);
    }

    protected override void OnDestroy() => _FitRoutine?.Stop();

    protected override void OnMoved()
    {
        if (_ColumnCount == 0)
            return;
        var (before, column) = (Column, (int)MathF.Round(Position));
        if (!_CanLoop)
            column = Math.Clamp(column, 0, _ColumnCount - 1);
        Column = column;

        var (first, last) = _CanLoop ? (column - Half, column + Half) : (Math.Max(0, column - Half), Math.Min(_ColumnCount - 1, column + Half));
        HideOutside(first, last);
        if (MiddleSpacing != 0)
            ArrangeAll();
        for (var place = first; place <= last; place++)
        {
            if (_Panels.ContainsKey(place))
                continue;
            Show(place);
            Mark(place, isSkip: true);
        }
        if (column == before)
            return;
        Mark(before);
        Mark(column);
        OnChangeColumn?.Invoke(column);
    }

    protected override void FitSize()
    {
        ResizeContent();
        ArrangeAll();
        // A turn under way is over at once, and yet ends where it was to end.
        SetColumn(IsTurning ? _destination : Column, isSkip: true);
    }

    protected override int EntryAt(int place) => Wrap(place, _ColumnCount);

    protected override void Arrange(int place, Transform panel)
    {
        var middle = new Vector2(0.5f);
        var aside = Vector2.Zero;
        aside[Axis] = Math.Clamp(place - Position, -1, 1) * MiddleSpacing * Math.Sign((WayTo(1) - WayTo(0))[Axis]);
        panel.AnchorMin = panel.AnchorMax = Content!.Pivot;
        panel.Pivot = middle;
        panel.AnchoredPosition = WayTo(place) + aside + (middle - Content.Pivot) * Viewport!.Size * (Axis == 0 ? Vector2.UnitX : Vector2.UnitY);
    }

    private void ResizeContent()
    {
        Movement = _CanLoop ? ScrollMovement.Unrestricted : ScrollMovement.Elastic;
        var size = PanelTemplate!.Transform.Size;
        size[Axis] = Distance * Math.Max(0, _ColumnCount - 1) + Viewport!.Size[Axis];
        ResizeContent(size);
    }

    /// <summary>Has the panel of a place show whether it is the chosen one.</summary>
    private void Mark(int place, bool isSkip = false)
    {
        if (!_Panels.TryGetValue(place, out var panel))
            return;
        var (clip, isReverse) = place == Column
            ? (ActiveColumnAnimationName, ActiveColumnAnimationIsReverse)
            : (NonActiveColumnAnimationName, NonActiveColumnAnimationIsReverse);
        new RvbPartsAnimation { Animation = panel?.Get<ClipPlayer>(), ClipName = clip, IsReverse = isReverse }.Play(isSkip: isSkip);
    }

    private void Fit(int column, States state)
    {
        if (_ColumnCount == 0)
            return;
        if (_CanLoop)
            column += _ColumnCount * (int)MathF.Floor((Position - column) / _ColumnCount + 0.5f);
        else
            column = Math.Clamp(column, 0, _ColumnCount - 1);
        _FitRoutine?.Stop();
        (_State, _destination) = (state, column);
        if (state == States.Stop)
            Position = column;
        else
            _FitRoutine = Routines.Start(FitRoutine(column));
    }

    private IEnumerator FitRoutine(int column)
    {
        var from = Position;
        for (var i = 0; i < ColumnFitFrame; i++)
        {
            var share = i / (float)ColumnFitFrame;
            Position = from + (column - from) * share * (2 - share);
            yield return Wait.Step;
        }
        _State = States.Stop;
        Position = column;
    }

    /// <summary>A single notch turns by one column; further ones add up, and turning back stops first.</summary>
    private void Turn(bool isAdd, float pause)
    {
        _WheelCount = pause < 1 ? _WheelCount + 1 : 0;
        var extra = Acceleration is >= 1 and < 100 ? Math.Min(_WheelCount / (100f - Acceleration), 0.5f) : 0;
        if (_State != States.Wheel)
            _WheelTarget = Column + (isAdd ? 1 : -1);
        else if (isAdd == _IsBeforeWheelAdd)
            _WheelTarget += (pause + extra) * (isAdd ? 1 : -1);
        else
            (_WheelTarget, _WheelCount) = (Column, 0);
        _IsBeforeWheelAdd = isAdd;
        _WheelTarget = Math.Clamp(_WheelTarget, 0, _ColumnCount - 1);
        Fit((int)(isAdd ? MathF.Floor(_WheelTarget) : MathF.Ceiling(_WheelTarget)), States.Wheel);
    }
}
