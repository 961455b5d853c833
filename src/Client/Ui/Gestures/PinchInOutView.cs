using System.Collections;
using System.Numerics;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Gestures;

/// <summary>What a player can move and zoom, and how far.</summary>
public sealed class RvbPinchInOut : Component
{
    public SceneObject? TargetObj;

    /// <summary>The camera that shows the object, unless it lies on a canvas.</summary>
    public Camera? TargetCamera;

    /// <summary>How far the object moves at a scale of 1: right, down, up and left. It grows with the square of the scale.</summary>
    public Vector4 DragLimit;

    /// <summary>At the smallest scale the object can't be moved, for nothing of it is hidden.</summary>
    public bool StaysWhole;

    /// <summary>In place of the limit, the object can be moved as far as its edges, whatever its size.</summary>
    public bool StopsAtEdges;

    public Vector2 DragSpeed = Vector2.One;

    /// <summary>The smallest and the largest scale.</summary>
    public Vector2 PinchLimit = new(1, 2);

    /// <summary>How much scale a hundredth of the screen's diagonal brings.</summary>
    public float PinchSpeed = 0.05f;

    /// <summary>How slowly scale and place come to rest once they are let go.</summary>
    public float PinchSmoothRate = 1;
    public float DragSmoothRate = 1;
}

/// <summary>Something of a screen that can be moved and zoomed.</summary>
public sealed class PinchInOutViewModel : ViewModelBase
{
    public bool IsMove;

    /// <summary>Go back to the smallest scale and to the middle.</summary>
    public bool IsReset;

    public bool IsMouseWheelPinch = true;
    public bool IsMultiTouchActive = true;

    // Not seen by the view: it writes here while the object moves.
    private float _Zoom;

    /// <summary>From 0, the smallest scale, to 1; setting it moves there, and to <see cref="ObjPosition"/>.</summary>
    public float Zoom { get => _Zoom; set => (_Zoom, IsMove) = (value, true); }

    public Vector2 ObjPosition { get; set; }

    /// <summary>Takes over where the object is, unless the screen has just asked for something else.</summary>
    internal void Follow(float zoom, Vector2 position)
    {
        if (!IsMove && !IsReset)
            (_Zoom, ObjPosition) = (zoom, position);
    }
}

/// <summary>Lets a player drag and zoom an object; let go, it glides on a little.</summary>
public sealed class PinchInOutView : ViewBase<PinchInOutViewModel>
{
    private const float MOVE_DIST = 0.01f;
    private const float MoveTime = 0.5f;

    /// <summary>A notch of the wheel counts as a pinch by this many hundredths of the screen's diagonal.</summary>
    private const float WheelPinch = 2;

    private RvbMultiTouchInput? _MultiInput;
    private RvbPinchInOut? _Data;
    private Routine? _moving;
    private bool _isHeld;
    private Vector2 _grip;
    private float _PinchStartTargetScale;
    private Vector2 _TargetPosOld;
    private Vector2 _TargetDelta;
    private float _TargetScaleOld;
    private float _leastScaleOld;
    private float _ScaleDelta;

    private Transform Target => _Data!.TargetObj!.Transform;

    private Vector2 Position
    {
        get => new(Target.LocalPosition.X, Target.LocalPosition.Y);
        set
        {
            var (least, most) = _Data!.StopsAtEdges ? Edges() : Limits(_Data);
            Target.LocalPosition = new(Vector2.Clamp(value, least, most), Target.LocalPosition.Z);
        }
    }

    private float Scale
    {
        get => Target.LocalScale.X;
        set => Target.LocalScale = new(Math.Clamp(value, PinchLimit.X, PinchLimit.Y));
    }

    /// <summary>What can be moved to its edges, and reaches over the sides anyway, is at least as high as its place.</summary>
    private Vector2 PinchLimit => _Data!.StopsAtEdges && Target.Size.X > _Mono.Owner.Transform.Size.X
        ? _Data.PinchLimit * Math.Max(1, _Mono.Owner.Transform.Size.Y / Target.Size.Y)
        : _Data.PinchLimit;

    public override void Unload() => _moving?.Stop();

    protected override void _Start()
    {
        if (_MultiInput is null || _Data?.TargetObj is not { } target)
            return;
        if (target.GetAbove<Canvas>() is null)
            _Data.TargetCamera ??= Scene.Active.GetAll<Camera>().First(camera => camera.Name == "3DCamera");
        _MultiInput.OnDragStart += pixel =>
        {
            _moving?.Stop();
            _isHeld = true;
            _grip = PointAt(pixel) - Position;
        };
        _MultiInput.OnDragUpdate += pixel => Position = PointAt(pixel) - _grip;
        _MultiInput.OnDragEnd += () => _isHeld = false;
        _MultiInput.OnPinchStart += () => _PinchStartTargetScale = Scale;
        _MultiInput.OnPinchUpdate += distance =>
            Zoom(_PinchStartTargetScale, distance / new Vector2(Screen.Width, Screen.Height).Length() * 100);
        _MultiInput.OnWheelTurn += notches =>
        {
            _moving?.Stop();
            if (_ViewModel is not { IsMouseWheelPinch: true })
                return;
            Zoom(Scale, notches * WheelPinch);
            // A notch has no swing.
            (_TargetPosOld, _TargetScaleOld) = (Position, Scale);
        };
        (_TargetPosOld, _TargetScaleOld, _leastScaleOld) = (Position, Scale, PinchLimit.X);
    }

    protected override void _OnUpdate()
    {
        if (_Data?.TargetObj is null || _MultiInput is null || _moving is { IsDone: false })
            return;
        _TargetDelta = Vector2.Lerp(_TargetDelta, Position - _TargetPosOld, Smoothing(_Data.DragSmoothRate));
        _ScaleDelta = float.Lerp(_ScaleDelta, Scale - _TargetScaleOld, Smoothing(_Data.PinchSmoothRate));
        if (!_isHeld)
            Glide();
        // The object, or the window, has got another shape.
        if (_leastScaleOld != PinchLimit.X)
            Zoom(Scale * PinchLimit.X / _leastScaleOld, 0);
        (_TargetPosOld, _TargetScaleOld, _leastScaleOld) = (Position, Scale, PinchLimit.X);
        _ViewModel?.Follow((Scale - PinchLimit.X) / (PinchLimit.Y - PinchLimit.X), Position);
    }

    protected override void _OnValueChange()
    {
        if (_Data?.TargetObj is null || _MultiInput is null || _ViewModel is not { } model)
            return;
        _MultiInput.IsMultiTouchActive = model.IsMultiTouchActive;
        if (!model.IsReset && !model.IsMove)
            return;
        var (zoom, position) = model.IsReset ? (0, Vector2.Zero) : (model.Zoom, model.ObjPosition);
        model.IsReset = model.IsMove = false;
        RefreshFieldData();
        _moving?.Stop();
        _moving = Routines.Start(Move(zoom, position));
    }

    /// <summary>The bounds grow with the scale.</summary>
    private (Vector2 Least, Vector2 Most) Limits(RvbPinchInOut data)
    {
        var (limit, reach) = (data.DragLimit, Scale * Scale - (data.StaysWhole ? data.PinchLimit.X * data.PinchLimit.X : 0));
        return (new Vector2(limit.W, limit.Y) * reach, new Vector2(limit.X, limit.Z) * reach);
    }

    private (Vector2 Least, Vector2 Most) Edges()
    {
        var hidden = Vector2.Max(Vector2.Zero, (Target.Size * Scale - _Mono.Owner.Transform.Size) / 2);
        return (-hidden, hidden);
    }

    private float ScaleAt(float zoom) => float.Lerp(PinchLimit.X, PinchLimit.Y, zoom);

    private static float Smoothing(float rate) => Math.Min(GameClock.FrameTime * 10 / rate, 0.9f);

    /// <summary>The point of the object's surroundings that is seen at a pixel.</summary>
    private Vector2 PointAt(Vector2 pixel)
    {
        var around = _Data!.TargetObj!.Parent!.Transform;
        var point = _Data.TargetCamera.IsAlive() ? around.ToLocal(pixel, _Data.TargetCamera) : around.FromScreen(pixel);
        return point * _Data.DragSpeed;
    }

    private void Zoom(float from, float hundredths)
    {
        Scale = from + hundredths * _Data!.PinchSpeed;
        // Back within the bounds of the new scale.
        Position = Position;
    }

    private void Glide()
    {
        if (_TargetDelta.Length() > MOVE_DIST)
            Position += _TargetDelta;
        if (Math.Abs(_ScaleDelta) > MOVE_DIST)
            Zoom(Scale + _ScaleDelta, 0);
    }

    private IEnumerator Move(float zoom, Vector2 position)
    {
        var (fromScale, fromPosition) = (Scale, Position);
        for (var time = 0f; time < MoveTime && Target.IsAlive(); time += GameClock.FrameTime)
        {
            var share = time / MoveTime;
            share *= 2 - share;
            Scale = float.Lerp(fromScale, ScaleAt(zoom), share);
            Position = Vector2.Lerp(fromPosition, position, share);
            yield return null;
        }
        if (!Target.IsAlive())
            yield break;
        (Scale, Position) = (ScaleAt(zoom), position);
        (_TargetPosOld, _TargetScaleOld, _leastScaleOld) = (Position, Scale, PinchLimit.X);
        (_TargetDelta, _ScaleDelta) = (Vector2.Zero, 0);
    }
}
