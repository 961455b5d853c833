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
        _surface = Pictures.CreateSurface(Width, Height);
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
            _surface = Pictures.CreateSurface(Width, Height);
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

    /// <summary>Shows an object and all below it, its rectangle filling the texture; the object need not be in a scene.</summary>
    public void Show(SceneObject target) => Draw(canvas =>
    {
        canvas.Clear();
        Renderer.Draw(target, canvas, new(Width, Height));
    });

    /// <summary>Replaces what another texture shows by this one's content, stretched over it.</summary>
    /// <param name="material">An effect to apply on the way.</param>
    /// <param name="pass">The part of an effect that is done in several; none: all of it.</param>
    public void CopyTo(Texture target, Material? material = null, int? pass = null)
    {
        var source = Image;
        var area = SKRect.Create(target.Width, target.Height);
        target.Draw(canvas =>
        {
            canvas.Clear();
            if (material is null)
                Copy(canvas);
            else
                Effects.Draw(canvas, area, material, Copy, pass);
        });

        void Copy(SKCanvas canvas) => canvas.DrawImage(source, area, Pictures.Smooth);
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
