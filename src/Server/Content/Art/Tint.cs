/*
 * Moves a colour a fixed part of the way towards a fixed tint; Templates applies it once for each
 * name after a bar, left to right.
 */
using SkiaSharp;

namespace Clubroom.Server.Content.Art;

/// <summary>Computes the shades of a colour, so that all pictures share one light.</summary>
public static class Tint
{
    public static string Apply(string colour, string tint)
    {
        var (towards, amount) = tint switch
        {
            "shade" => (new SKColor(0x5A, 0x34, 0x78), 0.20f),
            "deep" => (new SKColor(0x3C, 0x24, 0x5A), 0.42f),
            "line" => (new SKColor(0x33, 0x1F, 0x45), 0.68f),
            "light" => (new SKColor(0xFF, 0xF8, 0xE8), 0.30f),
            "pale" => (new SKColor(0xFF, 0xFC, 0xF4), 0.72f),
            _ => throw new InvalidDataException($"No colour change '{tint}'."),
        };
        var from = SKColor.Parse(colour);
        // With shade, a red of 128 goes a fifth of the way to 90: 120.4, rounded to 120, written
        // 78.
        byte Mix(byte a, byte b) => (byte)MathF.Round(a + (b - a) * amount);
        return $"#{Mix(from.Red, towards.Red):X2}{Mix(from.Green, towards.Green):X2}{Mix(from.Blue, towards.Blue):X2}";
    }
}
