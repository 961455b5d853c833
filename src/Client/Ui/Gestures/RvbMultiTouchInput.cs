using System.Numerics;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Gestures;

/// <summary>
/// Tells of drags by one finger and of pinches by two that begin on its object. All positions are pixels of the window.
/// Several views may listen to one of these, so each adds its handlers.
/// </summary>
public sealed class RvbMultiTouchInput : Component, IPressHandler, IDragHandler, IWheelHandler
{
    [NotCloned]
    private bool _IsDrag;
    [NotCloned]
    private bool _IsMulti;
    [NotCloned]
    private float _PinchDistance;

    public bool IsMultiTouchActive { get; set; } = true;

    public Action<Vector2>? OnDragStart { get; set; }

    /// <summary>Told in every frame of a drag, moved or not.</summary>
    public Action<Vector2>? OnDragUpdate { get; set; }

    public Action? OnDragEnd { get; set; }

    public Action? OnPinchStart { get; set; }

    /// <summary>Told how much farther apart the fingers are than at the start.</summary>
    public Action<float>? OnPinchUpdate { get; set; }

    public Action? OnPinchEnd { get; set; }

    /// <summary>Told how many notches the wheel turned over the object.</summary>
    public Action<float>? OnWheelTurn { get; set; }

    private static Vector2[] Fingers => [.. RawInput.Touches.Where(touch => !touch.IsOver).Select(touch => touch.Position)];

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!IsMultiTouchActive || !pointer.IsPrimary)
            return;
        _IsDrag = true;
        OnDragStart?.Invoke(pointer.Position);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        // Another finger may go on with the drag, unless input was locked.
        if (pointer.IsPrimary && (Fingers.Length == 0 || EventSystem.Current?.Module.IsLocked == true))
            End();
    }

    // Drags belong to this object, whatever it lies in.
    void IDragHandler.OnDrag(PointerEvent pointer) { }

    public void OnWheel(PointerEvent pointer)
    {
        if (IsMultiTouchActive && pointer.Wheel.Y != 0)
            OnWheelTurn?.Invoke(pointer.Wheel.Y);
    }

    protected override void OnLateFrame()
    {
        if (!_IsDrag)
            return;
        if (Fingers is [var first, var second, ..])
        {
            Pinch(Vector2.Distance(first, second));
            return;
        }
        if (_IsMulti)
            EndPinch();
        if (RawInput.PointerIsDown)
            OnDragUpdate?.Invoke(RawInput.PointerPosition);
        else
            End();
    }

    protected override void OnDeactivate() => End();

    private void Pinch(float distance)
    {
        if (!_IsMulti)
        {
            (_IsMulti, _PinchDistance) = (true, distance);
            OnPinchStart?.Invoke();
        }
        OnPinchUpdate?.Invoke(distance - _PinchDistance);
    }

    /// <summary>The finger that is left drags on from where it is.</summary>
    private void EndPinch()
    {
        _IsMulti = false;
        OnPinchEnd?.Invoke();
        OnDragStart?.Invoke(RawInput.PointerPosition);
    }

    private void End()
    {
        if (!_IsDrag)
            return;
        if (_IsMulti)
            OnPinchEnd?.Invoke();
        _IsDrag = _IsMulti = false;
        OnDragEnd?.Invoke();
    }
}
