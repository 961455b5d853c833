using System.Numerics;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>A picture, or a part of one, with the borders that do not stretch.</summary>
/// <param name="pixelsPerUnit">2 for pictures delivered at twice the design size.</param>
/// <param name="border">The widths, in units, of the left, upper, right and lower border.</param>
public sealed class Sprite(SKImage image, SKRectI area, float pixelsPerUnit = 1, Vector4 border = default) : EngineObject
{
    private SKImage? _picture;
    private bool? _isSolid;

    public Sprite(SKImage image, float pixelsPerUnit = 1) : this(image, image.Info.Rect, pixelsPerUnit) { }

    public SKImage Image { get; } = image;

    public SKRectI Area { get; } = area;

    public float PixelsPerUnit { get; } = pixelsPerUnit;

    public Vector4 Border { get; } = border;

    /// <summary>The natural size in units.</summary>
    public Vector2 Size => new Vector2(Area.Width, Area.Height) / PixelsPerUnit;

    /// <summary>Tells sprites of one image from those of another without keeping the image.</summary>
    internal uint ImageId { get; } = image.UniqueId;

    /// <summary>Grows when the sprite ends.</summary>
    internal long Stamp { get; private set; }

    /// <summary>Just the sprite's part of the image; the two share their pixels.</summary>
    internal SKImage Picture => _picture ??= Area == Image.Info.Rect ? Image : Image.Subset(Area);

    /// <summary>Whether no pixel is clear or half clear.</summary>
    internal bool IsSolid => _isSolid ??= Picture.AlphaType == SKAlphaType.Opaque || HasOnlySolidPixels();

    /// <summary>Draws the sprite into a rectangle.</summary>
    public void Draw(SKCanvas canvas, SKRect place, Colour colour, ImageType type = ImageType.Simple) =>
        SpritePainter.Draw(canvas, this, place, colour, type);

    public override void Destroy()
    {
        base.Destroy();
        Stamp = Graphic.NextStamp();
        Visuals.Mark();
    }

    private bool HasOnlySolidPixels()
    {
        using var pixels = Picture.PeekPixels();
        if (pixels is not { BytesPerPixel: 4 })
            return false;
        for (var y = 0; y < pixels.Height; y++)
        {
            foreach (var pixel in MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan()[(y * pixels.RowBytes)..])[..pixels.Width])
            {
                if (pixel < 0xFF000000)
                    return false;
            }
        }
        return true;
    }
}
