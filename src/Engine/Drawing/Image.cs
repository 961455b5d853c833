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
    public Sprite? Sprite { get; set => SetVisible(ref field, value); }

    public ImageType Type { get; set => SetVisible(ref field, value); }

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepsAspect { get; set => SetVisible(ref field, value); }

    /// <summary>Fills the rectangle with the picture's middle part instead of stretching it out of its proportions.</summary>
    public bool Covers { get; set => SetVisible(ref field, value); }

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
    public float FillAmount { get; set => SetVisible(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>Where a turning fill ends, as a rotation from straight up.</summary>
    public float FillAngle
    {
        get
        {
            var (_, first, sweep) = Turn();
            return first + sweep - 90;
        }
    }

    public override Vector2 PreferredSize => Sprite.OrNull()?.Size ?? Vector2.Zero;

    protected internal override long Stamp => Math.Max(base.Stamp, Sprite?.Stamp ?? 0);

    protected internal override bool IsSolid => Sprite is null
        ? Radius <= 0 && Type != ImageType.Filled
        : Type == ImageType.Simple && !KeepsAspect && Sprite.IsAlive() && Sprite.IsSolid;

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        var area = SKRect.Create(size);
        var place = PlaceIn(area);
        var isWhole = Type != ImageType.Filled || FillAmount >= 1;
        if (isWhole && !Covers)
        {
            Draw(canvas, place, colour);
            return;
        }
        canvas.Save();
        if (Covers)
            canvas.ClipRect(area);
        if (!isWhole)
            ClipToFill(canvas, place);
        Draw(canvas, place, colour);
        canvas.Restore();
    }

    private SKRect PlaceIn(SKRect area) => Sprite switch
    {
        { Size: { X: > 0, Y: > 0 } natural } when Covers => area.AspectFill(new(natural.X, natural.Y)),
        { Size: { X: > 0, Y: > 0 } natural } when KeepsAspect => area.AspectFit(new(natural.X, natural.Y)),
        _ => area,
    };

    private void Draw(SKCanvas canvas, SKRect place, Colour colour)
    {
        if (Sprite is null)
            DrawRectangle(canvas, place, colour);
        else if (Sprite.IsAlive())
            Sprite.Draw(canvas, place, colour, Type == ImageType.Filled ? ImageType.Simple : Type);
    }

    private void DrawRectangle(SKCanvas canvas, SKRect place, Colour colour)
    {
        using var paint = new SKPaint();
        paint.ColorF = colour.ToSkia();
        paint.IsAntialias = true;
        if (Radius > 0)
            canvas.DrawRoundRect(place, Radius, Radius, paint);
        else
            canvas.DrawRect(place, paint);
    }

    private void ClipToFill(SKCanvas canvas, SKRect place)
    {
        var isAtEnd = FillOrigin == 1;
        switch (FillMethod)
        {
            case FillMethod.Horizontal:
                var width = place.Width * FillAmount;
                canvas.ClipRect(SKRect.Create(isAtEnd ? place.Right - width : place.Left, place.Top, width, place.Height), antialias: true);
                break;
            case FillMethod.Vertical:
                var height = place.Height * FillAmount;
                canvas.ClipRect(SKRect.Create(place.Left, isAtEnd ? place.Top : place.Bottom - height, place.Width, height), antialias: true);
                break;
            default:
                using (var wedge = Wedge(place))
                    canvas.ClipPath(wedge, antialias: true);
                break;
        }
    }

    /// <summary>
    /// The point that the fill turns around, as shares of the rectangle with y pointing up, then where it begins and how far
    /// it reaches; angles count from the right, counter-clockwise.
    /// </summary>
    private (Vector2 Middle, float First, float Sweep) Turn()
    {
        var (middle, start, whole) = (FillMethod, FillOrigin) switch
        {
            (FillMethod.Radial90, 0) => (new Vector2(0, 0), 0, 90),
            (FillMethod.Radial90, 1) => (new Vector2(0, 1), -90, 90),
            (FillMethod.Radial90, 2) => (new Vector2(1, 1), 180, 90),
            (FillMethod.Radial90, _) => (new Vector2(1, 0), 90, 90),
            (FillMethod.Radial180, 0) => (new Vector2(0.5f, 0), 0, 180),
            (FillMethod.Radial180, 1) => (new Vector2(0, 0.5f), -90, 180),
            (FillMethod.Radial180, 2) => (new Vector2(0.5f, 1), 180, 180),
            (FillMethod.Radial180, _) => (new Vector2(1, 0.5f), 90, 180),
            (_, var origin) => (new Vector2(0.5f), 90 * origin - 90, 360),
        };
        return FillsClockwise ? (middle, start + whole, -whole * FillAmount) : (middle, start, whole * FillAmount);
    }

    /// <summary>The part of a turn that is filled, reaching beyond the rectangle.</summary>
    private SKPath Wedge(SKRect place)
    {
        var (middle, first, sweep) = Turn();
        using var path = new SKPathBuilder();
        path.MoveTo(Point(middle));
        var steps = (int)MathF.Ceiling(MathF.Abs(sweep) / 45);
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos((first + sweep * i / Math.Max(1, steps)) * MathF.PI / 180);
            path.LineTo(Point(middle + new Vector2(cos, sin) * 2));
        }
        path.Close();
        return path.Detach();

        SKPoint Point(Vector2 share) => new(place.Left + share.X * place.Width, place.Bottom - share.Y * place.Height);
    }
}

/// <summary>Draws a part of a texture.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set => SetVisible(ref field, value); }

    /// <summary>The part that shows, as shares of the texture's size with the origin at its lower left corner.</summary>
    public Rect UvRect { get; set => SetVisible(ref field, value); } = new(0, 0, 1, 1);

    public override Vector2 PreferredSize => Texture.OrNull() is { } texture ? new(texture.Width, texture.Height) : Vector2.Zero;

    protected internal override long Stamp => Math.Max(base.Stamp, Texture?.Stamp ?? 0);

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        if (Texture.OrNull() is not { } texture)
            return;
        using var paint = Pictures.PaintIn(colour);
        var part = new SKRect(
            UvRect.Left * texture.Width, (1 - UvRect.Top) * texture.Height, UvRect.Right * texture.Width, (1 - UvRect.Bottom) * texture.Height);
        canvas.DrawImage(texture.Image, part, SKRect.Create(size), Pictures.Smooth, paint);
    }
}
