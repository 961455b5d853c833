using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

public enum ImageType
{
    /// <summary>The picture is stretched over the rectangle.</summary>
    Simple,

    /// <summary>The sprite's borders keep their size, what lies between them stretches.</summary>
    Sliced,

    /// <summary>The picture repeats at its natural size.</summary>
    Tiled,

    /// <summary>A part of the picture shows, as large as the fill amount says.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,
    Radial90,
    Radial180,
    Radial360,
}

/// <summary>Draws a sprite; without one, a plain rectangle in its colour.</summary>
public class Image : Graphic
{
    public Sprite? Sprite { get; set => SetMeasured(ref field, value); }

    public ImageType Type { get; set => SetVisible(ref field, value); }

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepsAspect { get; set => SetVisible(ref field, value); }

    /// <summary>How far the corners of a plain rectangle are rounded.</summary>
    public float Radius { get; set => SetVisible(ref field, value); }

    public FillMethod FillMethod { get; set => SetVisible(ref field, value); } = FillMethod.Radial360;

    /// <summary>
    /// Where filling begins. Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. A whole turn: 0 bottom, 1 right, 2 top,
    /// 3 left. Half a turn: 0 bottom, 1 left, 2 top, 3 right. A quarter: 0 lower left corner, then clockwise.
    /// </summary>
    public int FillOrigin { get; set => SetVisible(ref field, value); }

    public bool FillsClockwise { get; set => SetVisible(ref field, value); } = true;

    /// <summary>From 0 to 1.</summary>
    public float FillAmount { get; set => SetVisible(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public override Vector2 PreferredSize => Sprite.OrNull()?.Size ?? Vector2.Zero;

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        using var paint = new SKPaint();
        paint.IsAntialias = true;
        paint.ColorF = new SKColorF(colour.R, colour.G, colour.B, colour.A);
        if (Sprite.OrNull() is { } sprite)
            canvas.DrawImage(sprite.Image, (SKRect)sprite.Area, SKRect.Create(size), Pictures.Smooth, paint);
        else
            canvas.DrawRoundRect(SKRect.Create(size), Radius, Radius, paint);
    }
}

/// <summary>Draws a part of a texture.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set => SetMeasured(ref field, value); }

    /// <summary>The part that shows, as shares of the texture's size with the origin at its lower left corner.</summary>
    public Rect UvRect { get; set => SetVisible(ref field, value); } = new(0, 0, 1, 1);

    public override Vector2 PreferredSize => Texture.OrNull() is { } texture ? new(texture.Width, texture.Height) : Vector2.Zero;

    protected internal override long Stamp => Math.Max(base.Stamp, Texture?.Stamp ?? 0);

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        if (Texture.OrNull() is not { } texture)
            return;
        using var paint = new SKPaint();
        paint.ColorF = new SKColorF(colour.R, colour.G, colour.B, colour.A);
        var part = new SKRect(
            UvRect.Left * texture.Width, (1 - UvRect.Top) * texture.Height, UvRect.Right * texture.Width, (1 - UvRect.Bottom) * texture.Height);
        canvas.DrawImage(texture.Image, part, SKRect.Create(size), Pictures.Smooth, paint);
    }
}
