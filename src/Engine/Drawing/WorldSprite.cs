using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Base of what stands in the world by itself instead of in an interface's rectangle.</summary>
public abstract class WorldGraphic : Graphic, ISorted
{
    /// <summary>How many design pixels make up a unit of the world.</summary>
    public const float PixelsPerUnit = 100;

    /// <summary>The place in the drawing order; on a canvas it counts from the canvas's own, and 0 keeps to the hierarchy.</summary>
    public int SortingOrder
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Visuals.MarkStructure();
        }
    }
}

/// <summary>A picture in the world, in its natural size around the object's pivot.</summary>
public sealed class WorldSprite : WorldGraphic
{
    public Sprite? Sprite { get; set => SetVisible(ref field, value); }

    public override Vector2 PreferredSize => (Sprite.OrNull()?.Size ?? Vector2.Zero) / PixelsPerUnit;

    protected internal override long Stamp => Math.Max(base.Stamp, Sprite?.Stamp ?? 0);

    protected internal override Rect Area => new(-Transform.Pivot * PreferredSize, PreferredSize);

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        if (Sprite.IsAlive())
            Sprite.Draw(canvas, SKRect.Create(size), colour);
    }
}
