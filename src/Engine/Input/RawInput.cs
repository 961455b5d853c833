using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

public enum MouseButton
{
    Left,
    Right,
    Middle,
}

public enum TouchPhase
{
    Began,
    Held,
    Ended,
    Cancelled,
}

/// <summary>A finger on the screen; ids count up from 0 and are used again once their finger is gone.</summary>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

/// <summary>
/// What pointers and keys do in this frame, in window pixels from the lower left corner. The window, tests and walks
/// report through the same calls; a frame takes from these reports at most one change of the same button, finger or
/// key, so that a press and a release are never seen as one.
/// </summary>
public static class RawInput
{
    private static readonly object Mouse = new();
    private static readonly Queue<(object? Source, bool IsSwitch, Action Apply)> Reports = new();
    private static readonly HashSet<object> Switched = [];

    private static readonly State<MouseButton> Buttons = new();
    private static readonly State<Key> Keys = new();
    private static readonly List<Touch> TouchList = [];
    private static readonly List<long?> Fingers = [];
    private static readonly List<TextStep> TextList = [];

    static RawInput() => GameLoop.FrameBegins += BeginFrame;

    /// <summary>Outside of the window until the mouse has been there.</summary>
    public static Vector2 MousePosition { get; private set; } = new(-1);

    /// <summary>Where the first finger is, or was last, or else the mouse.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>A finger or the left button went down in this frame.</summary>
    public static bool PointerWentDown { get; private set; }

    public static bool PointerIsDown { get; private set; }

    public static bool PointerWentUp { get; private set; }

    public static IReadOnlyList<Touch> Touches => TouchList;

    /// <summary>How many notches the wheel turned in this frame; positive is up and right.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>Everything that concerns the text being written, in the order in which it happened.</summary>
    public static IReadOnlyList<TextStep> TextSteps => TextList;

    /// <summary>Where text is being written, in window pixels; the window shows its composition aids there.</summary>
    public static Rect? TextArea { get; set; }

    public static bool WentDown(MouseButton button) => Buttons.WentDown(button);
    public static bool WentUp(MouseButton button) => Buttons.WentUp(button);

    public static bool WentDown(Key key) => Keys.WentDown(key);
    public static bool IsDown(Key key) => Keys.IsDown(key);
    public static bool WentUp(Key key) => Keys.WentUp(key);

    public static void Move(Vector2 position) => Report(Mouse, false, () => PointerPosition = MousePosition = position);

    public static void Press(MouseButton button) => Report(Mouse, true, () => Buttons.Set(button, true));

    public static void Release(MouseButton button) => Report(Mouse, true, () => Buttons.Set(button, false));

    public static void Turn(Vector2 notches) => Report(null, false, () => Wheel += notches);

    /// <summary>A finger went down; the number is the system's own for it.</summary>
    public static void TouchDown(long finger, Vector2 position) => Report(finger, true, () =>
    {
        if (Fingers.Contains(finger))
            return;
        var id = Fingers.IndexOf(null);
        if (id < 0)
        {
            id = Fingers.Count;
            Fingers.Add(null);
        }
        Fingers[id] = finger;
        TouchList.Add(new(id, position, TouchPhase.Began));
    });

    public static void TouchMove(long finger, Vector2 position) =>
        Report(finger, false, () => ChangeTouch(finger, touch => touch with { Position = position }));

    public static void TouchUp(long finger, Vector2 position, bool isCancelled = false) => Report(finger, true, () =>
        ChangeTouch(finger, touch => touch with { Position = position, Phase = isCancelled ? TouchPhase.Cancelled : TouchPhase.Ended }));

    /// <summary>A key went down, or repeats while it is held.</summary>
    public static void Press(Key key, bool isRepeated = false) => Report(key, !isRepeated, () =>
    {
        Keys.Set(key, true);
        TextList.Add(new KeyStroke(key, Keys.IsDown(Key.Shift), Keys.IsDown(Key.Control) || Keys.IsDown(Key.Command)));
    });

    public static void Release(Key key) => Report(key, true, () => Keys.Set(key, false));

    /// <summary>Text was entered, by keys or by an input method.</summary>
    public static void Type(string text) => Report(null, false, () => TextList.Add(new TypedText(text)));

    /// <summary>An input method shows text that is not decided yet; an empty one ends that.</summary>
    public static void Compose(string text, int caret) => Report(null, false, () => TextList.Add(new Composition(text, caret)));

    /// <summary>Keeps a key that has served its purpose from meaning anything else until it is pressed again.</summary>
    public static void Swallow(Key key) => Keys.Forget(key);

    /// <summary>Everything held counts as released, and what still waits for its frame is forgotten: the window can no longer tell.</summary>
    public static void ReleaseAll()
    {
        Reports.Clear();
        foreach (var button in Buttons.Held)
            Release(button);
        foreach (var key in Keys.Held)
            Release(key);
        foreach (var touch in TouchList.Where(t => !t.IsOver))
            TouchUp(Fingers[touch.Id]!.Value, touch.Position, isCancelled: true);
    }

    private static void Report(object? source, bool isSwitch, Action apply) => Reports.Enqueue((source, isSwitch, apply));

    private static void BeginFrame()
    {
        EndTouches();
        Buttons.BeginFrame();
        Keys.BeginFrame();
        TextList.Clear();
        Wheel = Vector2.Zero;

        // After a switch even a move of the same pointer waits: the press belongs to where it happened.
        Switched.Clear();
        while (Reports.TryPeek(out var report) && (report.Source is null || !Switched.Contains(report.Source)))
        {
            if (report.IsSwitch)
                Switched.Add(report.Source!);
            Reports.Dequeue().Apply();
        }
        FollowPointer();
    }

    private static void FollowPointer()
    {
        var touch = TouchList.FindIndex(t => !t.IsOver);
        if (TouchList.Count > 0)
            PointerPosition = TouchList[Math.Max(touch, 0)].Position;

        var isDown = touch >= 0 || Buttons.IsDown(MouseButton.Left);
        (PointerWentDown, PointerWentUp, PointerIsDown) = (isDown && !PointerIsDown, !isDown && PointerIsDown, isDown);
    }

    private static void EndTouches()
    {
        foreach (var touch in TouchList.Where(t => t.IsOver))
            Fingers[touch.Id] = null;
        TouchList.RemoveAll(t => t.IsOver);
        for (var i = 0; i < TouchList.Count; i++)
            TouchList[i] = TouchList[i] with { Phase = TouchPhase.Held };
    }

    private static void ChangeTouch(long finger, Func<Touch, Touch> change)
    {
        var at = TouchList.FindIndex(t => Fingers[t.Id] == finger && !t.IsOver);
        if (at >= 0)
            TouchList[at] = change(TouchList[at]);
    }

    /// <summary>Which of many buttons or keys are held, and which changed in this frame.</summary>
    private sealed class State<T> where T : struct, Enum
    {
        private readonly HashSet<T> _held = [];
        private readonly HashSet<T> _changed = [];

        public T[] Held => [.. _held];

        public bool IsDown(T which) => _held.Contains(which);
        public bool WentDown(T which) => _held.Contains(which) && _changed.Contains(which);
        public bool WentUp(T which) => !_held.Contains(which) && _changed.Contains(which);

        public void Set(T which, bool isDown)
        {
            if (isDown ? _held.Add(which) : _held.Remove(which))
                _changed.Add(which);
        }

        public void Forget(T which)
        {
            _held.Remove(which);
            _changed.Remove(which);
        }

        public void BeginFrame() => _changed.Clear();
    }
}
