using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Fades everything on and below its object, and decides whether it takes part in input.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>Multiplies with the opacity of the groups above.</summary>
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Visuals.Mark();
        }
    } = 1;

    /// <summary>Whether controls in the group react.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether pointers hit graphics of the group.</summary>
    public bool IsHitTarget { get; set; } = true;

    /// <summary>Whether the groups above have no say here.</summary>
    public bool IgnoresParents { get; set; }
}
