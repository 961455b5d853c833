using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Something that draws into its object's rectangle.</summary>
public abstract class Graphic : Component
{
    public Colour Colour { get; set => SetVisible(ref field, value); } = Colour.White;

    public Material? Material { get; set => SetVisible(ref field, value); }

    /// <summary>Whether pointers hit the rectangle, drawn or not.</summary>
    public bool IsHitTarget { get; set; } = true;

    /// <summary>The size at which the content shows in its natural measures.</summary>
    public virtual Vector2 PreferredSize => Vector2.Zero;

    /// <summary>Draws the content; the canvas has y pointing down and its origin at the rectangle's upper left corner.</summary>
    /// <param name="colour">The graphic's colour with the opacity of all groups above it.</param>
    protected internal abstract void Draw(SKCanvas canvas, SKSize size, Colour colour);

    /// <summary>Sets a property that shows; a new value marks the picture stale.</summary>
    protected void SetVisible<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkStale();
    }

    /// <summary>Has the graphic drawn anew.</summary>
    protected internal void MarkStale() => Visuals.Mark();
}
