using System.Numerics;
using Clubroom.Engine.Input;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>What the editor does for its stickers.</summary>
public sealed class StickerItemActionData
{
    /// <summary>A sticker has been taken in hand.</summary>
    public Action<StickerItem>? BeginOperation;

    /// <summary>It lies somewhere else, or is another, than before.</summary>
    public Action<StickerItemData>? EndOperation;

    public Action<StickerItemData>? OnChangeAction;
    public Action<StickerItem>? OnDeleteAction;

    /// <summary>Given the place of the copy.</summary>
    public Action<StickerItem, Vector2>? OnCopyAction;

    /// <summary>A sticker is picked up from the board, or put down on it.</summary>
    public Action<StickerItem, bool>? OnLift;

    /// <summary>The middle of where stickers may lie, and a corner of it.</summary>
    public Func<Transform>? GetOperatingRangeObject, GetRootTopLeftObject;

    public Func<bool>? IsCapacityLimit;
}

/// <summary>Something that moves, turns or scales a sticker as long as it is held, by a finger or the left button.</summary>
public abstract class StickerDragBase : Component, IPressHandler, IDragHandler
{
    [NotCloned]
    private PointerEvent? _held;

    protected abstract StickerItem Sticker { get; }

    protected bool IsHeld => _held is not null;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!pointer.IsPrimary || IsHeld)
            return;
        _held = pointer;
        Sticker.BeginOperation();
        OnTaken(Sticker.PointAt(pointer));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (pointer == _held)
            OnDragged(Sticker.PointAt(pointer));
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer == _held)
            LetGo();
    }

    protected override void OnDeactivate()
    {
        if (IsHeld && Sticker.IsAlive())
            LetGo();
    }

    /// <param name="point">The pointer's place on the board.</param>
    protected virtual void OnTaken(Vector2 point) { }

    protected abstract void OnDragged(Vector2 point);

    protected virtual void OnLetGo() { }

    private void LetGo()
    {
        _held = null;
        OnLetGo();
        Sticker.EndOperation();
    }
}

/// <summary>
/// A photo, sticker or title that lies on the board. It can be dragged, turned and scaled by its handles or by two fingers, and
/// never lies beyond the board's edge.
/// </summary>
public sealed class StickerItem : StickerDragBase
{
    private const float SnapDegrees = STICKER_ITEM_DEGREE_90_TOLERANCE / 2f, LeastScale = 0.1f, ShrinkStep = 0.1f, HandlesGap = 40, LiftTime = 0.09f;

    /// <summary>Where the shadow of a sticker falls that is stuck to the board.</summary>
    internal static readonly Vector2 LyingShadow = new(2, -3);

    /// <summary>How far a sticker in hand is from the board.</summary>
    private static readonly Vector2 Lift = new(-3, 8), LiftedShadow = new(9, -14);

    /// <summary>What moves, turns and scales; its size is the picture's.</summary>
    public SceneObject Root = null!;

    public Image Photo = null!, Shadow = null!;

    /// <summary>The frame around the picture with its handles.</summary>
    public SceneObject OperationObject = null!;

    /// <summary>What stays upright above and below the picture.</summary>
    public SceneObject FixedOperationObject = null!, Rotation = null!, UIContent = null!;

    [NotCloned]
    private StickerItemActionData _ActionData = new();
    [NotCloned]
    private StickerItemData _ItemData = new();
    [NotCloned]
    private StickerItemData? _BeforeItemData;
    [NotCloned]
    private Vector2 _grip;
    [NotCloned]
    private (float Distance, float Angle, float StickerAngle)? _pinch;
    [NotCloned]
    private float _lifted;
    [NotCloned]
    private Sprite? _measured;

    [field: NotCloned]
    public bool IsInit { get; private set; }

    /// <summary>The sticker's record, with the place where it lies now.</summary>
    public StickerItemData ItemData
    {
        get
        {
            RefreshItemData();
            return _ItemData;
        }
    }

    public bool IsCapacityLimit => _ActionData.IsCapacityLimit?.Invoke() != false;

    /// <summary>Where the turning handle is held; none while it stands in its place.</summary>
    internal Vector2? TurnedBy { get; set; }

    internal Transform Place => Root.Transform;

    internal Vector2 Middle { get => new(Place.LocalPosition.X, Place.LocalPosition.Y); private set => Place.LocalPosition = new(value, Place.LocalPosition.Z); }

    protected override StickerItem Sticker => this;

    /// <summary>Half the place that the sticker takes on the board, turned and scaled as it is.</summary>
    private Vector2 Reach
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Place.Angle * MathF.PI / 180);
            var half = Place.Size * Place.LocalScale.X / 2;
            return new(MathF.Abs(half.X * cos) + MathF.Abs(half.Y * sin), MathF.Abs(half.X * sin) + MathF.Abs(half.Y * cos));
        }
    }

    /// <summary>Puts the sticker where its record says, on top of all others.</summary>
    public void Init(StickerItemData itemData, StickerItemActionData actionData)
    {
        (_ItemData, _ActionData) = (itemData, actionData);
        Middle = new(itemData.PosX, itemData.PosY);
        Place.Angle = itemData.RotaZ;
        Place.LocalScale = new(Math.Clamp(itemData.Scale, LeastScale, STICKER_ITEM_MAX_SCALE));
        foreach (var part in new[] { OperationObject, FixedOperationObject })
        {
            var canvas = part.GetOrAdd<Canvas>();
            (canvas.OverridesSorting, canvas.SortingOrder) = (true, ORDER_IN_LAYER_STICKER_UI);
        }
        Show(itemData.Core!);
        IsInit = true;
        BeginOperation();
    }

    public void BeginOperation()
    {
        _BeforeItemData = new(ItemData);
        _ActionData.BeginOperation?.Invoke(this);
    }

    public void EndOperation()
    {
        Middle = Floored(Middle);
        Place.Angle = Floored(new(Place.Angle)).X;
        Place.LocalScale = new(Floored(new(Place.LocalScale.X)).X);
        if (_BeforeItemData?.IsSimilar(ItemData) == false)
            _ActionData.EndOperation?.Invoke(_ItemData);
    }

    public void RefreshItemData() => _ItemData.SetItemData(Place);

    /// <summary>Puts the sticker back to an earlier record of its own.</summary>
    public void ResetStickerItem(StickerItemData data)
    {
        if (data.Id != _ItemData.Id)
            throw new InvalidOperationException("自身以外のデータで修正しようとしました！！");
        Place.LocalScale = new(Math.Clamp(data.Scale, _ItemData.Core!.GetMinScale(), STICKER_ITEM_MAX_SCALE));
        Place.Angle = data.RotaZ;
        Middle = new(data.PosX, data.PosY);
        // Another picture has another size, and finds its place once it is there.
        if (MyBoardItemBase.IsSame(_ItemData.Item, data.Item))
            FitOperationRange();
        else
            Show(data.Core!);
        RefreshItemData();
    }

    /// <summary>Takes another picture, as one change.</summary>
    public void ChangeStickerImage(MyBoardItemBase itemBase)
    {
        BeginOperation();
        Show(itemBase);
        EndOperation();
    }

    public void ShowOperationObject() => OperationObject.Active = FixedOperationObject.Active = true;

    public void HideOperationObject() => OperationObject.Active = FixedOperationObject.Active = false;

    public void ChangeImage() => _ActionData.OnChangeAction?.Invoke(ItemData);

    public void Delete() => _ActionData.OnDeleteAction?.Invoke(this);

    public void AddDepth(int amount)
    {
        BeginOperation();
        Owner.Index = Math.Clamp(Owner.Index + amount, 0, Owner.Parent!.Children.Count - 1);
        EndOperation();
    }

    /// <summary>The copy lies a little to the right and below, or on the other side if the board ends there.</summary>
    public void Copy()
    {
        var (room, middle) = (Room(), Middle);
        _ActionData.OnCopyAction?.Invoke(this, new(
            middle.X + COPY_ADD_X > room.Right ? middle.X - COPY_ADD_X : middle.X + COPY_ADD_X,
            middle.Y - COPY_ADD_Y < room.Bottom ? middle.Y + COPY_ADD_Y : middle.Y - COPY_ADD_Y));
    }

    /// <summary>The sticker comes down on the board.</summary>
    internal void Land()
    {
        _lifted = 1;
        _ActionData.OnLift?.Invoke(this, false);
    }

    /// <summary>The pointer's place on the board.</summary>
    internal Vector2 PointAt(PointerEvent pointer) => pointer.ToLocal(Owner.Transform);

    /// <summary>Turns the sticker, unless it would reach beyond the board. Near a right angle it takes that.</summary>
    internal void _UpdateStickerRotation(float angle)
    {
        var nearest = MathF.Round(angle / 90) * 90;
        var (before, place) = (Place.Angle, Middle);
        Place.Angle = MathF.Abs(angle - nearest) <= SnapDegrees ? nearest : angle;
        if (FitOperationRange())
            return;
        (Place.Angle, Middle) = (before, place);
    }

    /// <summary>Scales the sticker, unless it would reach beyond the board.</summary>
    internal void _UpdateStickerScale(float changeValue)
    {
        var before = Place.LocalScale;
        Place.LocalScale = new(Math.Clamp(before.X + changeValue, _ItemData.Core!.GetMinScale(), STICKER_ITEM_MAX_SCALE));
        if (!FitOperationRange())
            Place.LocalScale = before;
    }

    protected override void OnTaken(Vector2 point)
    {
        _grip = Turn(point - Middle, -Place.Angle) / Place.LocalScale.X;
        _ActionData.OnLift?.Invoke(this, true);
    }

    protected override void OnDragged(Vector2 point)
    {
        Middle = point - Turn(_grip, Place.Angle) * Place.LocalScale.X;
        FitOperationRange();
    }

    protected override void OnLetGo()
    {
        _pinch = null;
        _ActionData.OnLift?.Invoke(this, false);
    }

    protected override void OnFrame()
    {
        if (!IsInit)
            return;
        if (Photo.Sprite != _measured)
            SetNativeSize();
        if (IsHeld)
            PinchByFingers();
        ShowLift();
    }

    protected override void OnLateFrame()
    {
        if (!IsInit || !FixedOperationObject.Active)
            return;
        OperationObject.Transform.LocalScale = new(1 / Place.LocalScale.X);
        OperationObject.Transform.Size = Place.Size * Place.LocalScale.X;
        SetUiContentPosition();
    }

    private static Vector2 Turn(Vector2 way, float degrees) => Vector2.Transform(way, Matrix3x2.CreateRotation(degrees * MathF.PI / 180));

    private static Vector2 Floored(Vector2 value) => new Vector2(MathF.Floor(value.X * BoardLayout.Parts), MathF.Floor(value.Y * BoardLayout.Parts)) / BoardLayout.Parts;

    private void Show(MyBoardItemBase item)
    {
        (_ItemData.Item, _ItemData.Core) = (item.ItemData, item);
        Owner.Get<ViewMono>()?.InstantiateAfterBind(new StickerItemViewModel { Photo = item.GetImagePath() });
    }

    /// <summary>The sticker takes the size of its new picture. One that doesn't fit shrinks until it does.</summary>
    private void SetNativeSize()
    {
        _measured = Shadow.Sprite = Photo.Sprite;
        Place.Size = Photo.PreferredSize;
        while (!FitOperationRange() && Place.LocalScale.X - ShrinkStep >= LeastScale)
            Place.LocalScale = new(Place.LocalScale.X - ShrinkStep);
        RefreshItemData();
    }

    /// <summary>Where the sticker's middle may be, as it is turned and scaled.</summary>
    private Rect Room()
    {
        var board = Owner.Transform;
        var (middle, corner) = (board.ToLocal(_ActionData.GetOperatingRangeObject!().Position), board.ToLocal(_ActionData.GetRootTopLeftObject!().Position));
        var room = new Vector2(MathF.Abs(middle.X - corner.X), MathF.Abs(middle.Y - corner.Y)) - Reach;
        return new(new Vector2(middle.X, middle.Y) - room, room * 2);
    }

    /// <summary>Moves the sticker back onto the board; false if it is too large for it.</summary>
    private bool FitOperationRange()
    {
        const float tolerance = 0.01f;
        var room = Room();
        if (room.Width < -tolerance || room.Height < -tolerance)
            return false;
        Middle = Vector2.Clamp(Middle, room.Position, Vector2.Max(room.Position, room.At(Vector2.One)));
        return true;
    }

    /// <summary>Two fingers scale and turn the sticker around the one that holds it.</summary>
    private void PinchByFingers()
    {
        if (RawInput.Touches.Where(touch => !touch.IsOver).Select(touch => touch.Position).Take(2).ToArray() is not [var first, var second])
        {
            _pinch = null;
            return;
        }
        var (distance, angle) = (Vector2.Distance(first, second), MathF.Atan2(second.Y - first.Y, second.X - first.X) * 180 / MathF.PI);
        if (_pinch is { } pinch)
        {
            var held = Middle + Turn(_grip, Place.Angle) * Place.LocalScale.X;
            _UpdateStickerRotation(pinch.StickerAngle + angle - pinch.Angle);
            _UpdateStickerScale((distance - pinch.Distance) * STICKER_ITEM_PINCH_SCALE_RATE);
            OnDragged(held);
            _pinch = pinch with { Distance = distance };
        }
        else
        {
            _pinch = (distance, angle, Place.Angle);
        }
    }

    /// <summary>What is picked up rises a little and casts a larger shadow.</summary>
    private void ShowLift()
    {
        var step = GameClock.FrameTime / LiftTime;
        _lifted = IsHeld ? Math.Min(1, _lifted + step) : Math.Max(0, _lifted - step);
        Photo.Transform.AnchoredPosition = OnBoard(Lift * _lifted);
        Shadow.Transform.AnchoredPosition = OnBoard(Vector2.Lerp(LyingShadow, LiftedShadow, _lifted));
        Shadow.Enabled = Photo.Enabled;

        Vector2 OnBoard(Vector2 way) => Turn(way, -Place.Angle) / Place.LocalScale.X;
    }

    /// <summary>
    /// The upright parts stand above and below the picture, but never beyond the board. Without room below, the buttons go above the
    /// turning handle, for they would hide the handles of the lower corners.
    /// </summary>
    private void SetUiContentPosition()
    {
        var (middle, reach) = (Middle, Reach);
        var room = Room();
        var (left, right, bottom, top) = (room.Left - reach.X, room.Right + reach.X, room.Bottom - reach.Y, room.Top + reach.Y);
        var buttons = UIContent.Transform.Size / 2;
        var handle = Math.Min(middle.Y + reach.Y + HandlesGap, top);
        var (below, above) = (middle.Y - reach.Y - HandlesGap - buttons.Y / 2, handle + HandlesGap + buttons.Y / 2);
        Rotation.Transform.LocalPosition = new(TurnedBy ?? new(middle.X, handle), 0);
        UIContent.Transform.LocalPosition = new(
            Math.Clamp(middle.X, left + buttons.X, right - buttons.X),
            below < bottom + buttons.Y && above <= top - buttons.Y ? above : Math.Max(below, bottom + buttons.Y), 0);
    }
}

/// <summary>A handle of a sticker's frame or beside it.</summary>
public abstract class StickerHandle : StickerDragBase
{
    [NotCloned]
    private StickerItem? _StickerItem;

    /// <summary>Where the handle was taken, beside its middle.</summary>
    [NotCloned]
    private Vector2 _grip;

    /// <summary>By how much the sticker was turned further than its arm then.</summary>
    [NotCloned]
    private float _turnedBefore;

    protected override StickerItem Sticker => _StickerItem ??= Owner.GetAbove<StickerItem>()!;

    /// <summary>The way from the sticker's middle to the handle's.</summary>
    protected Vector2 Arm
    {
        get
        {
            var point = Sticker.Owner.Transform.ToLocal(Transform.Position);
            return new Vector2(point.X, point.Y) - Sticker.Middle;
        }
    }

    protected override void OnTaken(Vector2 point) => (_grip, _turnedBefore) = (point - Sticker.Middle - Arm, Sticker.Place.Angle - AngleOf(Arm));

    protected override void OnDragged(Vector2 point) => Follow(point - _grip - Sticker.Middle);

    /// <param name="arm">Where the handle should be now, from the sticker's middle.</param>
    protected abstract void Follow(Vector2 arm);

    protected void Turn(Vector2 arm) => Sticker._UpdateStickerRotation(_turnedBefore + AngleOf(arm));

    private static float AngleOf(Vector2 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
}

/// <summary>Turns its sticker around the middle.</summary>
public sealed class StickerDragRotation : StickerHandle
{
    protected override void Follow(Vector2 arm)
    {
        Turn(arm);
        Sticker.TurnedBy = Sticker.Middle + arm;
    }

    protected override void OnLetGo() => Sticker.TurnedBy = null;
}

/// <summary>Scales its sticker so that the corner stays under the pointer.</summary>
public class StickerDragScale : StickerHandle
{
    protected override void Follow(Vector2 arm)
    {
        var scale = Sticker.Place.LocalScale.X;
        if (Arm.Length() is > 0 and var length)
            Sticker._UpdateStickerScale(arm.Length() / length * scale - scale);
    }
}

/// <summary>Scales and turns its sticker at once.</summary>
public sealed class StickerDragScaleAndRotation : StickerDragScale
{
    protected override void Follow(Vector2 arm)
    {
        base.Follow(arm);
        Turn(arm);
    }
}
