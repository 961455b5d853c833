using System.Numerics;

namespace Clubroom.Engine.Objects;

/// <summary>
/// Where an object stands: place, turn and scale, and its rectangle in its parent's. The y axis points up,
/// angles are degrees, and one unit of the interface is one design pixel.
/// </summary>
public sealed class Transform : Component
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta;
    private float _depth;
    private Vector3 _angles;
    private Vector3 _scale = Vector3.One;
    [NotCloned]
    private Vector2 _contentOffset;

    [NotCloned]
    private bool _isStale = true;
    [NotCloned]
    private bool _isWatched;
    [NotCloned]
    private Vector2 _size;
    [NotCloned]
    private Vector2 _reportedSize = new(float.NaN);
    [NotCloned]
    private Vector3 _localPosition;
    [NotCloned]
    private Matrix4x4 _localToWorld;
    [NotCloned]
    private List<Transform>? _followers;
    [NotCloned]
    private Action? _catchUp;
    [NotCloned]
    private bool _isBehind;

    /// <summary>Where the rectangle's lower left corner is tied to the parent's, from 0,0 to 1,1.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    /// <summary>Where the rectangle's upper right corner is tied to the parent's, from 0,0 to 1,1.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle, from 0,0 to 1,1, that the position names and everything turns around.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>The pivot's place, measured from the anchors.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Set(ref _anchoredPosition, value); }

    /// <summary>Layout groups leave it where it is.</summary>
    public bool KeepsPlace { get; set; }

    /// <summary>How much larger the rectangle is than its anchors' distance.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }

    /// <summary>The lower left corner, measured from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner, measured from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public Vector2 Size
    {
        get
        {
            Refresh();
            return _size;
        }
        set => SizeDelta = value - ParentSize * (_anchorMax - _anchorMin);
    }

    /// <summary>Moves everything below the object, as a button that is pressed moves what lies on it.</summary>
    public Vector2 ContentOffset { get => _contentOffset; set => Set(ref _contentOffset, value); }

    /// <summary>The rectangle around the pivot.</summary>
    public Rect Rect => new(-_pivot * Size, Size);

    /// <summary>The pivot's place in the parent, measured from the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get
        {
            Refresh();
            return _localPosition;
        }
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint;
            Set(ref _depth, value.Z);
        }
    }

    public Vector3 LocalAngles { get => _angles; set => Set(ref _angles, value); }

    public Vector3 LocalScale { get => _scale; set => Set(ref _scale, value); }

    /// <summary>The turn in the plane of the screen, counter-clockwise.</summary>
    public float Angle { get => _angles.Z; set => LocalAngles = _angles with { Z = value }; }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value, LocalPosition);
    }

    public Vector3 Angles
    {
        get => Parent is null ? _angles : Parent.Angles + _angles;
        set => LocalAngles = Parent is null ? value : value - Parent.Angles;
    }

    /// <summary>The scale in the world, as far as turns between allow to name one.</summary>
    public Vector3 Scale
    {
        get => Parent is null ? _scale : Parent.Scale * _scale;
        set => LocalScale = Parent is null ? value : Divide(value, Parent.Scale, _scale);
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return _localToWorld;
        }
    }

    internal (Vector3 Position, Vector3 Angles, Vector3 Scale) WorldPlace
    {
        get => (Position, Angles, Scale);
        set => (Scale, Angles, Position) = (value.Scale, value.Angles, value.Position);
    }

    private Transform? Parent => Owner.Parent?.Transform;

    private Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;

    /// <summary>The point between the anchors that the position is measured from, in the parent's space.</summary>
    private Vector2 AnchorPoint =>
        Parent is null ? Vector2.Zero : Parent.Rect.At(_anchorMin + (_anchorMax - _anchorMin) * _pivot) + Parent._contentOffset;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 ToLocal(Vector3 world) => ToLocal(world, Vector3.Zero);

    /// <summary>The rectangle's corners in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] WorldCorners()
    {
        var rect = Rect;
        return
        [
            ToWorld(new(rect.Left, rect.Bottom, 0)), ToWorld(new(rect.Left, rect.Top, 0)),
            ToWorld(new(rect.Right, rect.Top, 0)), ToWorld(new(rect.Right, rect.Bottom, 0)),
        ];
    }

    /// <summary>Ties all four sides to the parent's, at these distances inwards.</summary>
    public void Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
    }

    /// <summary>Has the object put itself in place whenever another one has moved, before anybody asks where it is.</summary>
    internal void Follow(Transform leader, Action catchUp)
    {
        _catchUp = catchUp;
        (leader._followers ??= []).Add(this);
    }

    internal void Leave(Transform leader)
    {
        (_catchUp, _isBehind) = (null, false);
        leader._followers?.Remove(this);
    }

    /// <summary>Marks the place of the object and of all below it as to be worked out anew.</summary>
    internal void MarkChanged()
    {
        Visuals.Mark();
        if (_isStale)
            return;
        _isStale = true;
        WatchSize();
        // Moving things allocates nothing: no enumerators here and below.
        var children = Owner.Children;
        for (var i = 0; i < children.Count; i++)
            children[i].Transform.MarkChanged();
        for (var i = 0; i < _followers?.Count; i++)
        {
            _followers[i]._isBehind = true;
            _followers[i].MarkChanged();
        }
    }

    /// <summary>Tells the object's components when its size is another than they were last told.</summary>
    internal void ReportSize()
    {
        _isWatched = false;
        if (!Owner.IsActive || !Owner.IsLive || Size == _reportedSize)
            return;
        _reportedSize = Size;
        foreach (var component in Owner.Components.ToArray())
        {
            if (component.IsRunning && component.Calls.HasFlag(ComponentCalls.Resize))
                GameLoop.Guard(component, component.OnResize);
        }
    }

    internal void WatchSize()
    {
        if (_isWatched || !Owner.IsLive)
            return;
        var components = Owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if ((components[i].Calls & ComponentCalls.Resize) == 0)
                continue;
            _isWatched = true;
            GameLoop.ReportSizeLater(this);
            return;
        }
    }

    /// <summary>Divides axis by axis; where that can't be done, the axis keeps its own value.</summary>
    private static Vector3 Divide(Vector3 a, Vector3 b, Vector3 own) =>
        new(b.X == 0 ? own.X : a.X / b.X, b.Y == 0 ? own.Y : a.Y / b.Y, b.Z == 0 ? own.Z : a.Z / b.Z);

    /// <summary>The point of this space that lies at a place in the world.</summary>
    /// <param name="own">Where it lies along axes that are scaled to nothing, as any point of those would do.</param>
    private Vector3 ToLocal(Vector3 world, Vector3 own)
    {
        if (Matrix4x4.Invert(LocalToWorld, out var inverse))
            return Vector3.Transform(world, inverse);
        var turn = Turn();
        var inParent = Parent?.ToLocal(world, Vector3.Transform(own * _scale, turn) + _localPosition) ?? world;
        return Divide(Vector3.Transform(inParent - _localPosition, Matrix4x4.Transpose(turn)), _scale, own);
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + _sizeDelta * _pivot;
    }

    private void Set<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkChanged();
    }

    private void Refresh()
    {
        if (_isBehind)
        {
            _isBehind = false;
            _catchUp?.Invoke();
        }
        if (!_isStale)
            return;
        var parent = Parent;
        parent?.Refresh();
        _size = ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;
        _localPosition = new(AnchorPoint + _anchoredPosition, _depth);
        _localToWorld = LocalMatrix();
        if (parent is not null)
            _localToWorld *= parent._localToWorld;
        _isStale = false;
    }

    private Matrix4x4 LocalMatrix()
    {
        var matrix = Matrix4x4.CreateScale(_scale);
        if (_angles != Vector3.Zero)
            matrix *= Turn();
        matrix.Translation = _localPosition;
        return matrix;
    }

    private Matrix4x4 Turn()
    {
        var radians = _angles * (MathF.PI / 180);
        return Matrix4x4.CreateRotationZ(radians.Z) * Matrix4x4.CreateRotationX(radians.X) * Matrix4x4.CreateRotationY(radians.Y);
    }
}
