using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>A picture, or a part of one, with the borders that do not stretch.</summary>
public sealed class Sprite(SKImage image, SKRectI area, float pixelsPerUnit = 1, Vector4 border = default) : EngineObject
{
    public Sprite(SKImage image, float pixelsPerUnit = 1) : this(image, image.Info.Rect, pixelsPerUnit) { }

    public SKImage Image { get; } = image;

    public SKRectI Area { get; } = area;

    public float PixelsPerUnit { get; } = pixelsPerUnit;

    public Vector4 Border { get; } = border;

    /// <summary>The natural size in units.</summary>
    public Vector2 Size => new Vector2(Area.Width, Area.Height) / PixelsPerUnit;
}
