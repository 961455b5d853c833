using System.Diagnostics.CodeAnalysis;

namespace Clubroom.Engine.Objects;

/// <summary>Base of everything that can be destroyed while others still refer to it.</summary>
public abstract class EngineObject
{
    private static int _lastId;

    /// <summary>A number of its own for every object of the process, copies included.</summary>
    public int Id { get; } = ++_lastId;

    public virtual string Name { get; set; } = "";

    internal bool IsDestroyed { get; set; }

    /// <summary>Ends the object: it counts as missing at once.</summary>
    public virtual void Destroy() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjects
{
    /// <summary>Whether a reference is set and its object not destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>The object itself, or null once it is destroyed.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target.IsAlive() ? target : null;
}
