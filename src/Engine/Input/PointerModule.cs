using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

/// <summary>
/// Turns raw input into pointer events. Each frame it runs two steps, which games may override: one that brings
/// itself up to date, and one that sends events.
/// </summary>
public class PointerModule : Component
{
    /// <summary>Clicks on the same object that are no more seconds apart count as one series.</summary>
    public const double RepeatTime = 0.3;

    /// <summary>They press what the keyboard has chosen, or else what the screen is about.</summary>
    private static readonly Key[] EnterKeys = [Key.Enter, Key.Space];

    [NotCloned]
    private readonly SortedDictionary<int, PointerEvent> _pointers = [];
    [NotCloned]
    private readonly KeyNavigation _keys;
    [NotCloned]
    private (SceneObject? Target, int Count, double Time) _lastClick;

    public PointerModule() => _keys = new(this);

    /// <summary>How many pixels a pressed pointer moves before it drags.</summary>
    public static float DragDistance => 10 * Screen.Density;

    /// <summary>Every pointer that was seen, by its id; fingers leave when they are lifted.</summary>
    public IReadOnlyDictionary<int, PointerEvent> Pointers => _pointers;

    /// <summary>The control that was chosen with the keyboard, until a pointer is used again.</summary>
    public SceneObject? KeyTarget => _keys.Target;

    /// <summary>While set, nothing gets events; setting it ends at once what is under way.</summary>
    [field: NotCloned]
    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            if (value)
                Cancel();
        }
    }

    /// <summary>A dialog of the system: while it is there, it takes input even if all else is locked, and nothing else does.</summary>
    [field: NotCloned]
    public SceneObject? Dialog { get => field.OrNull(); set; }

    /// <summary>Has the keyboard begin with what the popup that has just opened is about.</summary>
    public void BeginAnew() => _keys.BeginAnew();

    /// <summary>The record of a pointer, made anew if there is none yet.</summary>
    public PointerEvent GetPointer(int id)
    {
        if (!_pointers.TryGetValue(id, out var pointer))
            _pointers[id] = pointer = new PointerEvent(id);
        return pointer;
    }

    /// <summary>Whether an object may get input now.</summary>
    public bool Reaches(SceneObject target) => Dialog is { } dialog ? target == dialog || target.IsBelow(dialog) : !IsLocked;

    /// <summary>The first step of a frame; the pointers still stand as the last frame left them.</summary>
    public virtual void UpdatePointers() { }

    /// <summary>The second step of a frame: sends all events.</summary>
    public virtual void Process()
    {
        if (IsLocked && Dialog is null)
        {
            Cancel();
            return;
        }
        if (RawInput.Touches.Count > 0)
            ProcessTouch(RawInput.Touches[0]);
        else
            ProcessMouse();
        _keys.Process();
        ProcessEnter();
    }

    /// <summary>Ends hovers, presses and drags without a click.</summary>
    public void Cancel()
    {
        foreach (var pointer in _pointers.Values.ToArray())
        {
            LeaveAll(pointer);
            pointer.IsClickEligible = false;
            EndPress(pointer);
        }
    }

    /// <summary>The topmost object at a point of the window that catches pointers.</summary>
    protected internal virtual SceneObject? FindTarget(Vector2 position) => Pointed.At(position).FirstOrDefault()?.Owner;

    /// <summary>Only one finger acts: the first that is down.</summary>
    private void ProcessTouch(Touch touch)
    {
        var pointer = GetPointer(touch.Id);
        Move(pointer, touch.Position, isNew: touch.Phase == TouchPhase.Began);
        Hover(pointer);
        if (touch.Phase == TouchPhase.Began)
            Press(pointer);
        Drag(pointer);
        if (!touch.IsOver)
            return;
        if (touch.Phase == TouchPhase.Cancelled)
            pointer.IsClickEligible = false;
        Release(pointer);
        LeaveAll(pointer);
        _pointers.Remove(touch.Id);
    }

    private void ProcessMouse()
    {
        var mouse = GetPointer(PointerEvent.LeftButton);
        Move(mouse, RawInput.MousePosition);
        Hover(mouse);
        Turn(mouse);
        foreach (var button in Enum.GetValues<MouseButton>())
            ProcessButton(button, mouse);
    }

    private void ProcessEnter()
    {
        if (Array.Find(EnterKeys, RawInput.WentDown) is var down and not Key.None && !_pointers.ContainsKey(PointerEvent.EnterKey)
            && (KeyTarget ?? _keys.FindMain()) is { } target && !KeyNavigation.IsTaken(down))
        {
            var key = GetPointer(PointerEvent.EnterKey);
            Move(key, KeyNavigation.AreaOf(target).Center, isNew: true);
            if (EventSystem.FindHandler<IClickHandler>(key.Target) != target)
                return;
            Hover(key);
            Press(key);
        }
        else if (Array.Exists(EnterKeys, RawInput.WentUp) && _pointers.TryGetValue(PointerEvent.EnterKey, out var key))
        {
            Release(key);
            // What the mouse rests on stays hovered.
            key.Hovered.RemoveAll(GetPointer(PointerEvent.LeftButton).Hovered.Contains);
            LeaveAll(key);
            _pointers.Remove(PointerEvent.EnterKey);
        }
    }

    private void ProcessButton(MouseButton button, PointerEvent mouse)
    {
        var pointer = GetPointer(PointerEvent.LeftButton - (int)button);
        if (pointer != mouse)
            (pointer.Position, pointer.Delta, pointer.Target) = (mouse.Position, mouse.Delta, mouse.Target);
        if (RawInput.WentDown(button))
            Press(pointer);
        Drag(pointer);
        if (RawInput.WentUp(button))
            Release(pointer);
    }

    private void Move(PointerEvent pointer, Vector2 position, bool isNew = false)
    {
        pointer.Delta = isNew ? Vector2.Zero : position - pointer.Position;
        pointer.Position = position;
        pointer.Target = FindTarget(position) is { } target && Reaches(target) ? target : null;
    }

    private static void Hover(PointerEvent pointer)
    {
        var under = new List<SceneObject>();
        for (var at = pointer.Target; at is not null; at = at.Parent)
            under.Add(at);
        if (under.SequenceEqual(pointer.Hovered))
            return;

        var before = pointer.Hovered.ToArray();
        pointer.Hovered.Clear();
        pointer.Hovered.AddRange(under);
        foreach (var left in before.Except(under))
            EventSystem.Send<IHoverHandler>(left, handler => handler.OnPointerExit(pointer));
        foreach (var entered in under.Except(before))
            EventSystem.Send<IHoverHandler>(entered, handler => handler.OnPointerEnter(pointer));
    }

    private static void LeaveAll(PointerEvent pointer)
    {
        pointer.Target = null;
        Hover(pointer);
    }

    private static void Turn(PointerEvent pointer)
    {
        pointer.Wheel = RawInput.Wheel;
        if (pointer.Wheel != Vector2.Zero)
            EventSystem.Send<IWheelHandler>(EventSystem.FindHandler<IWheelHandler>(pointer.Target), handler => handler.OnWheel(pointer));
    }

    private void Press(PointerEvent pointer)
    {
        pointer.PressPosition = pointer.Position;
        pointer.IsDragging = false;
        pointer.IsClickEligible = true;
        if (pointer.IsPrimary)
            EventSystem.Current?.Select(EventSystem.FindHandler<ISelectHandler>(pointer.Target));

        pointer.Clicked = EventSystem.FindHandler<IClickHandler>(pointer.Target);
        pointer.Pressed = EventSystem.FindHandler<IPressHandler>(pointer.Target) ?? pointer.Clicked;
        pointer.Dragged = EventSystem.FindHandler<IDragHandler>(pointer.Target);
        pointer.ClickCount = IsRepeated(pointer.Clicked) ? _lastClick.Count + 1 : 1;
        EventSystem.Send<IDragHandler>(pointer.Dragged, handler => handler.OnPrepareDrag(pointer));
        EventSystem.Send<IPressHandler>(pointer.Pressed, handler => handler.OnPointerDown(pointer));
    }

    private bool IsRepeated(SceneObject? target) =>
        target is not null && target == _lastClick.Target && GameClock.RealTime - _lastClick.Time <= RepeatTime;

    private static void Drag(PointerEvent pointer)
    {
        if (!pointer.IsDragging)
            BeginDrag(pointer);
        if (pointer.IsDragging && pointer.Delta != Vector2.Zero)
            EventSystem.Send<IDragHandler>(pointer.Dragged, handler => handler.OnDrag(pointer));
    }

    private static void BeginDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        if (!pointer.IsClickEligible || way.Length() < DragDistance)
            return;
        // A button alone may be left and entered again; a button in a list gives way to the list.
        if (pointer.Pressed is null || (pointer.Dragged is not null && pointer.Dragged != pointer.Pressed))
        {
            pointer.IsClickEligible = false;
            LiftPressed(pointer);
        }
        if (pointer.Dragged is null)
            return;
        pointer.IsDragging = true;
        pointer.DragStart = pointer.PressPosition + Vector2.Normalize(way) * DragDistance;
        EventSystem.Send<IDragHandler>(pointer.Dragged, handler => handler.OnBeginDrag(pointer));
    }

    private void Release(PointerEvent pointer)
    {
        var target = EventSystem.FindHandler<IClickHandler>(pointer.Target);
        var isClick = pointer.IsClickEligible && target is not null && target == pointer.Clicked;
        pointer.IsClickEligible = false;
        LiftPressed(pointer);
        if (isClick)
        {
            _lastClick = (target, pointer.ClickCount, GameClock.RealTime);
            EventSystem.Send<IClickHandler>(target, handler => handler.OnPointerClick(pointer));
        }
        EndPress(pointer);
    }

    private static void EndPress(PointerEvent pointer)
    {
        LiftPressed(pointer);
        var dragged = pointer.IsDragging ? pointer.Dragged : null;
        pointer.IsDragging = false;
        EventSystem.Send<IDragHandler>(dragged, handler => handler.OnEndDrag(pointer));
        pointer.Dragged = pointer.Clicked = null;
    }

    private static void LiftPressed(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        pointer.Pressed = null;
        EventSystem.Send<IPressHandler>(pressed, handler => handler.OnPointerUp(pointer));
    }
}
