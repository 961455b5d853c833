/*
 * Draws a small plain sprite with a tint, on whole pixels and half a pixel off, and reads the
 * pixels back.
 */
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Drawing;

public sealed class SpriteTests
{
    /// <summary>On pixels a sprite is drawn from a tinted copy, between them by a colour filter at first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void Is_tinted_in_every_pixel(float place)
    {
        using var source = SKSurface.Create(new SKImageInfo(7, 3));
        source.Canvas.Clear(new SKColor(200, 100, 40));
        using var target = SKSurface.Create(new SKImageInfo(8, 4));
        new Sprite(source.Snapshot()).Draw(target.Canvas, SKRect.Create(place, place, 7, 3), new Colour(1, 0.5f, 0.25f));

        using var pixels = target.PeekPixels();
        // Starts at 1 because, half a pixel off, the sprite covers the first column and row only
        // partly. Each part is multiplied: 100 × 0.5 = 50, 40 × 0.25 = 10.
        for (var x = 1; x < 7; x++)
        {
            for (var y = 1; y < 3; y++)
            {
                var pixel = pixels.GetPixelColor(x, y);
                Assert.Equal((200, 50, 10, 255), (pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha));
            }
        }
    }
}
