using SkiaSharp;

namespace Clubroom.Client.Media.Effects;

/// <summary>A picture in all colours of the rainbow, one running after the other.</summary>
public sealed class RainbowImage : Image
{
    private static readonly SKColor[] Hues = [new(0xFFFF8F7A), new(0xFFFFC94D), new(0xFF7FD6B4), new(0xFF6FB8F2), new(0xFFC08CF0), new(0xFFFF8F7A)];

    protected override void OnAnimate() => MarkStale();

    protected override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        if (Sprite.IsAlive() && colour.A > 0)
            Draw(canvas, SKRect.Create(size), () => base.Draw(canvas, size, colour));
    }

    /// <summary>Draws something and gives it the colours; its own light and shade stay.</summary>
    public static void Draw(SKCanvas canvas, SKRect place, Action draw)
    {
        canvas.SaveLayer(place, null);
        draw();
        var run = place.Height * (float)(GameClock.Time * 0.4 % 1);
        using var shader = SKShader.CreateLinearGradient(new(0, place.Top + run), new(0, place.Bottom + run), Hues, SKShaderTileMode.Repeat);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Modulate };
        canvas.DrawRect(place, paint);
        canvas.Restore();
    }
}
