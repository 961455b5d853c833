using System.Numerics;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>A picture, or a part of one, with the borders that do not stretch.</summary>
public sealed class Sprite : EngineObject
{
    private static uint _lastReading = uint.MaxValue;

    private readonly Func<SKImage>? _readAgain;
    private Task<SKImage>? _image;
    private SKImage? _picture;
    private bool? _isSolid;

    /// <param name="pixelsPerUnit">2 for pictures delivered at twice the design size.</param>
    /// <param name="border">The widths, in units, of the left, upper, right and lower border.</param>
    public Sprite(SKImage image, SKRectI area, float pixelsPerUnit = 1, Vector4 border = default)
        : this(Task.FromResult(image), image.UniqueId, area, pixelsPerUnit, border) { }

    public Sprite(SKImage image, float pixelsPerUnit = 1) : this(image, image.Info.Rect, pixelsPerUnit) { }

    /// <summary>A whole picture that may still be on its way: only who draws it has to wait.</summary>
    // Images are numbered upwards from 1.
    internal Sprite(Task<SKImage> image, Func<SKImage> readAgain, SKSizeI size, float pixelsPerUnit, Vector4 border)
        : this(image, Interlocked.Decrement(ref _lastReading), SKRectI.Create(size), pixelsPerUnit, border)
    {
        (_readAgain, LastUse) = (readAgain, GameClock.Time);
        SpritePainter.Watch(this);
    }

    private Sprite(Task<SKImage> image, uint imageId, SKRectI area, float pixelsPerUnit, Vector4 border) =>
        (_image, ImageId, Area, PixelsPerUnit, Border) = (image, imageId, area, pixelsPerUnit, border);

    /// <summary>The whole image. Don't keep it: when nothing shows the sprite any longer, it is disposed of.</summary>
    public SKImage Image
    {
        get
        {
            LastUse = GameClock.Time;
            return (_image ??= ReadAgain(isAwaited: true)).GetAwaiter().GetResult();
        }
    }

    public SKRectI Area { get; }

    public float PixelsPerUnit { get; }

    public Vector4 Border { get; }

    /// <summary>The height, in units, of a band halfway between the upper and the lower border that stretches only sideways.</summary>
    public float Belt { get; set; }

    /// <summary>The natural size in units.</summary>
    public Vector2 Size => new Vector2(Area.Width, Area.Height) / PixelsPerUnit;

    /// <summary>Tells sprites of one image from those of another without keeping the image.</summary>
    internal uint ImageId { get; }

    /// <summary>Grows when the sprite looks different, or ends. What shows it asks for this whenever anything is drawn.</summary>
    internal long Stamp
    {
        get
        {
            LastShown = GameClock.Time;
            return field;
        }
        private set;
    }

    /// <summary>When it last was a part of the picture, drawn anew or not, in game time.</summary>
    internal double LastShown { get; private set; }

    /// <summary>When the image was last needed, in game time.</summary>
    internal double LastUse { get; private set; }

    /// <summary>Just the sprite's part of the image; the two share their pixels.</summary>
    internal SKImage Picture
    {
        get
        {
            LastUse = GameClock.Time;
            return _picture ??= Area == Image.Info.Rect ? Image : Image.Subset(Area);
        }
    }

    /// <summary>Whether the image is on its way.</summary>
    internal bool IsBeingRead => _image is { IsCompleted: false };

    /// <summary>Whether drawing needn't wait for the image. One that was put aside is read again on another thread.</summary>
    internal bool IsAtHand
    {
        get
        {
            LastUse = GameClock.Time;
            return (_image ??= ReadAgain(isAwaited: false)).IsCompleted;
        }
    }

    /// <summary>Whether no pixel is clear or half clear.</summary>
    internal bool IsSolid => _isSolid ??= Picture.AlphaType == SKAlphaType.Opaque || HasOnlySolidPixels();

    /// <summary>Draws the sprite into a rectangle.</summary>
    public void Draw(SKCanvas canvas, SKRect place, Colour colour, ImageType type = ImageType.Simple) =>
        SpritePainter.Draw(canvas, this, place, colour, type);

    /// <summary>Has an image that was put aside read again on another thread, for whoever is about to show it.</summary>
    internal void ReadAhead() => _ = IsAtHand;

    /// <summary>Gives back the memory of an image that can be read again.</summary>
    internal void PutAside()
    {
        if (_readAgain is null || _image is not { IsCompletedSuccessfully: true })
            return;
        // The garbage collector would take its time: to it, a picture is a small object.
        _image.Result.Dispose();
        (_image, _picture) = (null, null);
    }

    public override void Destroy()
    {
        base.Destroy();
        MarkStale();
    }

    /// <summary>Has all that shows the sprite drawn anew.</summary>
    internal void MarkStale()
    {
        Stamp = Graphic.NextStamp();
        Visuals.Mark();
    }

    private Task<SKImage> ReadAgain(bool isAwaited)
    {
        SpritePainter.Watch(this);
        return isAwaited ? Task.FromResult(_readAgain!()) : Task.Run(_readAgain!);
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
