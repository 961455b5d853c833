namespace Clubroom.Engine.Objects;

/// <summary>One step of the whole game per frame, in the order that everything relies on.</summary>
public static class GameLoop
{
    private static readonly ComponentList Starting = new(ComponentCalls.Start, c => c.OnStart(), isOnce: true);
    private static readonly ComponentList Stepping = new(ComponentCalls.Step, c => c.OnStep());
    private static readonly ComponentList Framed = new(ComponentCalls.Frame, c => c.OnFrame());
    private static readonly ComponentList Animated = new(ComponentCalls.Animate, c => c.OnAnimate());
    private static readonly ComponentList LateFramed = new(ComponentCalls.LateFrame, c => c.OnLateFrame());
    private static readonly ComponentList[] Lists = [Starting, Stepping, Framed, Animated, LateFramed];

    private static readonly List<SceneObject> Removed = [];
    private static readonly List<Transform> Resized = [];
    private static double _untilStep;

    /// <summary>Brings everything that waits for the main thread: input and answers of files and network.</summary>
    public static event Action? FrameBegins;

    /// <summary>Lets changed layouts come to rest before the picture is drawn.</summary>
    public static event Action? BeforeDrawing;

    /// <summary>Runs one frame. The picture is drawn by the given action, if there is anything new to show.</summary>
    public static void Run(double seconds, Action? draw = null)
    {
        GameClock.Advance(seconds);
        FrameBegins?.Invoke();
        for (_untilStep += GameClock.FrameTime; _untilStep >= GameClock.StepTime; _untilStep -= GameClock.StepTime)
        {
            Call(Stepping);
            Routines.Resume(Wait.Step);
        }
        Call(Framed);
        Routines.Resume();
        Call(Animated);
        Call(LateFramed);

        StartNew();
        ReportSizes();
        BeforeDrawing?.Invoke();
        if (draw is not null && Visuals.IsStale)
        {
            Visuals.MarkDrawn();
            draw();
        }
        Routines.Resume(Wait.EndOfFrame);

        Removed.ForEach(o => o.Detach());
        Removed.Clear();
    }

    /// <summary>Runs a callback; an exception ends that callback only.</summary>
    public static void Guard(EngineObject source, Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            Log.Error($"{source}: {exception.Message}", exception);
        }
    }

    /// <summary>Tells components of changed sizes until nothing changes any more.</summary>
    public static void ReportSizes()
    {
        for (var round = 0; Resized.Count > 0 && round < 8; round++)
        {
            var changed = Resized.ToArray();
            Resized.Clear();
            foreach (var transform in changed)
                transform.ReportSize();
        }
    }

    /// <summary>Nothing runs before its start, whenever in the frame it has come to life.</summary>
    private static void Call(ComponentList list)
    {
        StartNew();
        list.Call();
    }

    private static void StartNew()
    {
        while (!Starting.IsEmpty)
            Starting.Call();
    }

    internal static void Enlist(Component component)
    {
        foreach (var list in Lists)
            list.Add(component);
        if (component.Calls.HasFlag(ComponentCalls.Resize))
            component.Transform.WatchSize();
    }

    internal static void RemoveLater(SceneObject target) => Removed.Add(target);

    internal static void ReportSizeLater(Transform transform) => Resized.Add(transform);

    /// <summary>The running components that want one callback, in the order in which they began to run.</summary>
    private sealed class ComponentList(ComponentCalls call, Action<Component> run, bool isOnce = false)
    {
        private readonly List<Component> _components = [];

        public bool IsEmpty => _components.Count == 0;

        public void Add(Component component)
        {
            if (!component.Calls.HasFlag(call) || component.Listed.HasFlag(call))
                return;
            component.Listed |= call;
            _components.Add(component);
        }

        public void Call()
        {
            var count = _components.Count;
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                var component = _components[i];
                if (component.IsRunning)
                {
                    _components[kept++] = component;
                    Run(component);
                }
                else
                {
                    component.Listed &= ~call;
                }
            }
            _components.RemoveRange(kept, count - kept);
            if (isOnce)
                _components.RemoveRange(0, kept);
        }

        private void Run(Component component)
        {
            try
            {
                run(component);
            }
            catch (Exception exception)
            {
                Log.Error($"{component}: {exception.Message}", exception);
            }
        }
    }
}
