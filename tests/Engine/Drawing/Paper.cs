using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Drawing;

/// <summary>A small screen with one canvas on it, to draw on and to look at.</summary>
internal sealed class Paper : IDisposable
{
    private readonly SKSurface _surface;
    private readonly Renderer _renderer = new();

    public Paper(int width = 40, int height = 20)
    {
        Scene.Load("empty");
        Screen.Set(width, height);
        _surface = SKSurface.Create(new SKImageInfo(width, height));
        Canvas = New("Canvas").Add<Canvas>();
    }

    public Canvas Canvas { get; }

    public static SceneObject New(string name)
    {
        var made = new SceneObject(name);
        made.MoveTo(Scene.Active);
        return made;
    }

    /// <summary>Adds a graphic with its lower left corner at a place.</summary>
    public T Add<T>(float x, float y, float width, float height, string? colour = null, SceneObject? parent = null) where T : Graphic, new()
    {
        var target = new SceneObject(typeof(T).Name, parent ?? Canvas.Owner);
        var transform = target.Transform;
        (transform.AnchorMin, transform.AnchorMax, transform.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (transform.AnchoredPosition, transform.SizeDelta) = (new(x, y), new(width, height));
        var graphic = target.Add<T>();
        if (colour is not null)
            graphic.Colour = Colour.Parse(colour);
        return graphic;
    }

    /// <summary>Brings the picture up to date.</summary>
    /// <returns>The areas that were drawn.</returns>
    public IReadOnlyList<SKRectI> Draw() => _renderer.Draw(_surface);

    /// <summary>The colour of a pixel, counted from the lower left corner, as "#RRGGBB".</summary>
    public string this[int x, int y]
    {
        get
        {
            using var pixels = _surface.PeekPixels();
            var colour = pixels.GetPixelColor(x, pixels.Height - 1 - y);
            return $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";
        }
    }

    /// <summary>How far the picture is from one drawn anew: the largest difference of a pixel's part, up to 255.</summary>
    public int DifferenceFromNew()
    {
        using var anew = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        new Renderer().Draw(anew);
        using var pixels = _surface.PeekPixels();
        using var newPixels = anew.PeekPixels();
        var (old, now) = (pixels.GetPixelSpan().ToArray(), newPixels.GetPixelSpan().ToArray());
        return old.Zip(now, (a, b) => Math.Abs(a - b)).Max();
    }

    /// <summary>A picture of what has been drawn.</summary>
    public SKImage Take() => _surface.Snapshot();

    public void Save(string path)
    {
        using var picture = Take();
        File.WriteAllBytes(path, picture.ToPng());
    }

    public void Dispose()
    {
        _surface.Dispose();
        Screen.Set(1136, 640);
    }
}
