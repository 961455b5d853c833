using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>A picture that can be drawn into: captured screens, movies, views of a camera.</summary>
public sealed class Texture : EngineObject
{
    private SKSurface? _surface;
    private SKImage? _image;

    public Texture(int width, int height)
    {
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        _surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
    }

    /// <summary>Takes over a finished picture.</summary>
    public Texture(SKImage image) => (Width, Height, _image) = (image.Width, image.Height, image);

    public int Width { get; }

    public int Height { get; }

    /// <summary>What the texture shows now. It stays the texture's own: don't dispose of it.</summary>
    public SKImage Image
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsDestroyed, this);
            return _image ??= _surface!.Snapshot();
        }
    }

    /// <summary>Grows with every drawing.</summary>
    internal long Stamp { get; private set; }

    /// <summary>Draws over what the texture shows; the canvas has its origin at the upper left corner.</summary>
    public void Draw(Action<SKCanvas> draw)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (_surface is null)
        {
            _surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
            _surface.Canvas.DrawImage(_image, 0, 0, SKSamplingOptions.Default);
        }
        _image?.Dispose();
        _image = null;
        _surface.Canvas.Save();
        draw(_surface.Canvas);
        _surface.Canvas.RestoreToCount(1);
        Stamp = Graphic.NextStamp();
        Visuals.Mark();
    }

    public override void Destroy()
    {
        base.Destroy();
        _image?.Dispose();
        _surface?.Dispose();
        (_image, _surface) = (null, null);
        Stamp = Graphic.NextStamp();
        Visuals.Mark();
    }
}
