using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

/// <summary>Brings input to the objects of its scene, through the pointer module beside it.</summary>
public sealed class EventSystem : Component
{
    private static readonly List<EventSystem> Running = [];

    /// <summary>The event system that was switched on last; the others rest.</summary>
    public static EventSystem? Current => Running.LastOrDefault();

    public PointerModule Module => Owner.GetOrAdd<PointerModule>();

    /// <summary>The object that the keyboard writes to.</summary>
    [field: NotCloned]
    public SceneObject? Selected { get => field is { IsActive: true } ? field.OrNull() : null; private set; }

    public void Select(SceneObject? target)
    {
        var last = Selected;
        if (target == last)
            return;
        Selected = target;
        Send<ISelectHandler>(last, handler => handler.OnDeselect());
        if (Selected == target)
            Send<ISelectHandler>(target, handler => handler.OnSelect());
    }

    /// <summary>Calls every active component of an object that handles an event.</summary>
    public static void Send<T>(SceneObject? target, Action<T> call) where T : class
    {
        if (!target.IsAlive())
            return;
        foreach (var component in target.Components.ToArray())
        {
            if (component is T handler && component.IsActive)
                GameLoop.Guard(component, () => call(handler));
        }
    }

    /// <summary>The nearest object, from the given one up the tree, that handles an event.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var at = from.OrNull(); at is not null; at = at.Parent)
        {
            foreach (var component in at.Components)
            {
                if (component is T && component.IsActive)
                    return at;
            }
        }
        return null;
    }

    protected internal override void OnActivate() => Running.Add(this);

    protected internal override void OnDeactivate() => Running.Remove(this);

    protected internal override void OnFrame()
    {
        if (Current != this)
            return;
        var module = Module;
        module.UpdatePointers();
        module.Process();
    }
}
