using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

public enum MaskShape
{
    /// <summary>The object's rectangle, with its <see cref="Mask.Radius"/>.</summary>
    Rectangle,

    /// <summary>What the graphic on the same object draws.</summary>
    Graphic,
}

/// <summary>Cuts the drawing and the hits of everything below its object to a shape.</summary>
public class Mask : Component
{
    public MaskShape Shape { get; set => Set(ref field, value); }

    /// <summary>How far the corners of the rectangle are rounded.</summary>
    public float Radius { get; set => Set(ref field, value); }

    /// <summary>How far beyond the rectangle things may still stick out, on every side.</summary>
    public float Margin { get; set => Set(ref field, value); }

    /// <summary>Whether the graphic that gives the shape is drawn itself.</summary>
    public bool ShowsGraphic { get; set => Set(ref field, value); } = true;

    /// <summary>Cuts the shape out, instead of all around it.</summary>
    public bool IsReverse { get; set => Set(ref field, value); }

    /// <summary>A reverse mask cuts its children only, not all that its enclosing mask draws after it.</summary>
    public bool OnlyForChildren { get; set => Set(ref field, value); } = true;

    private static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Visuals.MarkStructure();
    }
}
