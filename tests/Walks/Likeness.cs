using SkiaSharp;

namespace Clubroom.Walks;

/// <summary>Tells whether two drawings show the same: edges may lie a little differently, everything else may not.</summary>
internal static class Likeness
{
    private const int Tolerance = 24;

    /// <returns>The share of pixels of one picture whose colour lies beyond those around the same place in the other one.</returns>
    public static double Difference(SKImage one, SKImage other)
    {
        var (width, height) = (one.Width, one.Height);
        var (pixels, others) = (Read(one), Read(other));
        var strange = 0;
        Parallel.For(1, height - 1, y =>
        {
            var found = 0;
            for (var x = 1; x < width - 1; x++)
            {
                if (IsStrange(pixels, others, y * width + x, width))
                    found++;
            }
            Interlocked.Add(ref strange, found);
        });
        return (double)strange / (width * height);
    }

    private static bool IsStrange(byte[] pixels, byte[] others, int at, int width)
    {
        for (var channel = 0; channel < 3; channel++)
        {
            var (least, most) = (255, 0);
            for (var row = at - width; row <= at + width; row += width)
            {
                for (var near = row - 1; near <= row + 1; near++)
                    (least, most) = (Math.Min(least, others[near * 4 + channel]), Math.Max(most, others[near * 4 + channel]));
            }
            if (pixels[at * 4 + channel] < least - Tolerance || pixels[at * 4 + channel] > most + Tolerance)
                return true;
        }
        return false;
    }

    private static byte[] Read(SKImage picture)
    {
        using var pixels = new SKBitmap(new(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        return pixels.Bytes;
    }
}
