using System.Reflection;

namespace Clubroom.Engine.Objects;

/// <summary>What a scene object can do. Its callbacks run while its object lives in a scene and is active.</summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;

    protected Component() => Calls = ComponentCalls.Of(GetType());

    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    public override string Name { get => Owner.Name; set => Owner.Name = value; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (Owner is { IsActive: true, IsLive: true })
                SetRunning(value);
            Visuals.MarkStructure();
        }
    }

    /// <summary>Switched on, on an active object of a scene.</summary>
    public bool IsActive => _enabled && !IsDestroyed && Owner is { IsActive: true, IsLive: true };

    internal ComponentCalls Calls { get; }

    [field: NotCloned]
    internal bool IsCreated { get; private set; }

    [field: NotCloned]
    internal bool IsRunning { get; private set; }

    /// <summary>In which of the game loop's lists the component stands.</summary>
    [field: NotCloned]
    internal ComponentCalls Listed { get; set; }

    /// <summary>Removes the component from its object at the end of the frame; it runs no more.</summary>
    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        SetRunning(false);
        base.Destroy();
        if (IsCreated)
            GameLoop.Guard(this, OnDestroy);
        Owner.Remove(this);
    }

    /// <summary>Once, when the object first becomes active; all fields and references are set.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Each time the component begins to run.</summary>
    protected internal virtual void OnActivate() { }

    /// <summary>Once, before the first frame in which the component runs.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>At the fixed step of <see cref="GameClock.StepTime"/>.</summary>
    protected internal virtual void OnStep() { }

    /// <summary>Every frame.</summary>
    protected internal virtual void OnFrame() { }

    /// <summary>Every frame, after all routines: the place of clip players and figures.</summary>
    protected internal virtual void OnAnimate() { }

    /// <summary>Every frame, after all animation.</summary>
    protected internal virtual void OnLateFrame() { }

    /// <summary>Before drawing, when the size of the object's rectangle has changed.</summary>
    protected internal virtual void OnResize() { }

    /// <summary>Each time the component ceases to run.</summary>
    protected internal virtual void OnDeactivate() { }

    /// <summary>Once, at the end, if it was ever created.</summary>
    protected internal virtual void OnDestroy() { }

    internal void SetRunning(bool running)
    {
        running &= _enabled && !IsDestroyed;
        if (running && !IsCreated)
        {
            IsCreated = true;
            GameLoop.Guard(this, OnCreate);
            running &= _enabled && !IsDestroyed && Owner.IsActive;
        }
        if (IsRunning == running)
            return;
        IsRunning = running;
        if (running)
        {
            GameLoop.Enlist(this);
            GameLoop.Guard(this, OnActivate);
        }
        else
        {
            GameLoop.Guard(this, OnDeactivate);
        }
    }
}

/// <summary>Marks a field that belongs to one live object and starts afresh in its copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotClonedAttribute : Attribute;

/// <summary>The callbacks that a kind of component overrides, so that the others cost nothing.</summary>
[Flags]
internal enum ComponentCalls
{
    None = 0,
    Start = 1,
    Step = 2,
    Frame = 4,
    Animate = 8,
    LateFrame = 16,
    Resize = 32,
}

internal static class ComponentCallsExtensions
{
    private static readonly Dictionary<Type, ComponentCalls> Known = [];

    extension(ComponentCalls)
    {
        public static ComponentCalls Of(Type type)
        {
            lock (Known)
            {
                if (Known.TryGetValue(type, out var calls))
                    return calls;
                return Known[type] =
                    Overrides(type, nameof(Component.OnStart), ComponentCalls.Start)
                    | Overrides(type, nameof(Component.OnStep), ComponentCalls.Step)
                    | Overrides(type, nameof(Component.OnFrame), ComponentCalls.Frame)
                    | Overrides(type, nameof(Component.OnAnimate), ComponentCalls.Animate)
                    | Overrides(type, nameof(Component.OnLateFrame), ComponentCalls.LateFrame)
                    | Overrides(type, nameof(Component.OnResize), ComponentCalls.Resize);
            }
        }
    }

    private static ComponentCalls Overrides(Type type, string method, ComponentCalls call) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType == typeof(Component)
            ? ComponentCalls.None
            : call;
}
