using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>
/// Puts a figure's parts together where no graphics card does it. Turned pictures are what general drawing is slowest
/// at: this takes a fifth of the time. The result is kept until the figure looks different.
/// </summary>
internal sealed class FigurePainter
{
    private const int MostPixels = 1 << 22;

    private static readonly SKSamplingOptions Sharp = new(SKFilterMode.Nearest);

    /// <summary>One for each camera that sees the figure.</summary>
    private readonly List<Composition> _compositions = [];

    /// <summary>Has the parts put together anew: they have changed.</summary>
    public void Forget() => _compositions.ForEach(composition => composition.Matrix = null);

    /// <summary>Whether the canvas draws without a graphics card, and at a size and a view that can be managed here.</summary>
    public static bool Suits(SKCanvas canvas, SKRect reach)
    {
        var matrix = canvas.TotalMatrix;
        var size = matrix.MapRect(reach).Size;
        return canvas.Context is null && matrix is { Persp0: 0, Persp1: 0 } && size.Width * size.Height < MostPixels;
    }

    public void Draw(SKCanvas canvas, ReadOnlySpan<FigurePart> parts, SKRect reach, Colour colour)
    {
        var matrix = canvas.TotalMatrix;
        var bounds = SKRectI.Ceiling(matrix.MapRect(reach), outwards: true);
        if (bounds.Width <= 0 || bounds.Height <= 0)
            return;
        var composition = _compositions.Find(c => c.Matrix == matrix);
        if (composition is null)
        {
            composition = FindFree(bounds.Width * bounds.Height);
            composition.Begin(parts, matrix, bounds);
            Strips.Prepare(canvas, bounds.Height, composition.Fill);
        }
        composition.Frame = GameClock.Frame;

        canvas.ResetMatrix();
        using var paint = Pictures.PaintIn(colour);
        using var picture = composition.ToPicture();
        canvas.DrawImage(picture, bounds.Left, bounds.Top, Sharp, paint);
    }

    /// <summary>Nothing that this frame shows may change before it is drawn.</summary>
    private Composition FindFree(int size)
    {
        if (_compositions.Find(c => c.Frame != GameClock.Frame && c.Room >= size) is { } free)
            return free;
        _compositions.RemoveAll(c => c.Frame != GameClock.Frame);
        // A camera that comes closer needs a little more in each frame.
        var larger = new Composition(size + size / 4);
        _compositions.Add(larger);
        return larger;
    }
}

/// <summary>The pixels of a figure, and the parts that they are put together from.</summary>
/// <param name="room">For so many pixels.</param>
internal sealed class Composition(int room)
{
    private readonly uint[] _pixels = GC.AllocateUninitializedArray<uint>(room, pinned: true);
    private readonly List<PlacedPart> _placed = [];
    private SKRectI _bounds;

    public int Room => _pixels.Length;

    /// <summary>Leads from the figure to the picture in which it was seen; none if it looks different by now.</summary>
    public SKMatrix? Matrix { get; set; }

    /// <summary>In which it was shown last.</summary>
    public int Frame { get; set; }

    /// <summary>Finds out where the parts lie; the pixels are yet to be filled.</summary>
    public void Begin(ReadOnlySpan<FigurePart> parts, SKMatrix matrix, SKRectI bounds)
    {
        (Matrix, _bounds) = (matrix, bounds);
        var toPixels = new Matrix3x2(matrix.ScaleX, matrix.SkewY, matrix.SkewX, matrix.ScaleY, matrix.TransX - bounds.Left, matrix.TransY - bounds.Top);
        _placed.Clear();
        // From front to back: what is covered already is not even looked at.
        for (var i = parts.Length - 1; i >= 0; i--)
            Place(parts[i].Sprite, parts[i].Place * toPixels, parts[i].Alpha);
    }

    /// <summary>Puts some rows together.</summary>
    public void Fill(int top, int bottom)
    {
        Array.Clear(_pixels, top * _bounds.Width, (bottom - top) * _bounds.Width);
        foreach (var part in _placed)
        {
            for (var y = Math.Max(top, part.Top); y < Math.Min(bottom, part.Bottom); y++)
                AddRow(part, y);
        }
    }

    /// <summary>The canvas may only note down what to draw: the pixels last as long as the picture of them.</summary>
    public SKImage ToPicture()
    {
        using var map = new SKPixmap(
            new(_bounds.Width, _bounds.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), Marshal.UnsafeAddrOfPinnedArrayElement(_pixels, 0));
        return SKImage.FromPixels(map, (_, _) => GC.KeepAlive(_pixels));
    }

    private void Place(Sprite sprite, Matrix3x2 place, float alpha)
    {
        var scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        if (scale < 1e-3f)
            return;
        var copy = PartCopy.Of(sprite, scale);
        Matrix3x2.Invert(Matrix3x2.CreateScale(copy.Shrink) * place, out var toCopy);
        var (top, bottom) = RowsOf(place, sprite.Area.Size);
        _placed.Add(new(copy, toCopy, top, bottom, (uint)(alpha * 256)));
    }

    /// <summary>Lays a row of a picture under what is there.</summary>
    private void AddRow(in PlacedPart part, int y)
    {
        var (copy, toCopy) = (part.Copy, part.ToCopy);
        var step = new Vector2(toCopy.M11, toCopy.M12);
        // The middle of the row's first pixel, seen from the middle of the copy's first.
        var start = Vector2.Transform(new(0.5f, y + 0.5f), toCopy) + new Vector2(0.5f);
        var (from, to) = (0f, (float)_bounds.Width);
        Narrow(start.X, step.X, copy.Width - 1, ref from, ref to);
        Narrow(start.Y, step.Y, copy.Height - 1, ref from, ref to);
        var (first, last) = ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
        if (first < last)
            AddRow(_pixels.AsSpan(y * _bounds.Width + first, last - first), copy, start + first * step, step, part.Alpha);
    }

    /// <summary>The rows that a picture touches.</summary>
    private (int Top, int Bottom) RowsOf(Matrix3x2 place, SKSizeI size)
    {
        var (right, down) = (size.Width * place.M12, size.Height * place.M22);
        return (
            Math.Max(0, (int)MathF.Floor(place.M32 + Math.Min(0, right) + Math.Min(0, down)) - 1),
            Math.Min(_bounds.Height, (int)MathF.Ceiling(place.M32 + Math.Max(0, right) + Math.Max(0, down)) + 1));
    }

    /// <summary>Leaves of a row only the part where a coordinate that grows by steps lies between 0 and a limit.</summary>
    private static void Narrow(float start, float step, float limit, ref float from, ref float to)
    {
        // Steps are rounded: stay clear of the edges, where there is nothing to see.
        const float margin = 1 / 64f;
        if (MathF.Abs(step) < 1e-6f)
        {
            if (start < margin || start >= limit - margin)
                to = from;
            return;
        }
        var (a, b) = ((margin - start) / step, (limit - margin - start) / step);
        from = Math.Max(from, Math.Min(a, b));
        to = Math.Min(to, Math.Max(a, b));
    }

    /// <summary>Mixes for each pixel of the row the four that are nearest to its place in the copy, and lays the result under it.</summary>
    private static unsafe void AddRow(Span<uint> row, PartCopy copy, Vector2 start, Vector2 step, uint alpha)
    {
        const int one = 1 << 16;
        var (x, y) = ((int)(start.X * one), (int)(start.Y * one));
        var (stepX, stepY) = ((int)(step.X * one), (int)(step.Y * one));
        fixed (uint* pixels = copy.Pixels)
        {
            foreach (ref var target in row)
            {
                var upper = pixels + (y >> 16) * copy.Width + (x >> 16);
                var (upperPair, lowerPair) = (*(ulong*)upper, *(ulong*)(upper + copy.Width));
                var (right, down) = (x >> 9 & 127, y >> 9 & 127);
                x += stepX;
                y += stepY;

                var open = 255 - (target >> 24);
                if (open == 0 || (upperPair | lowerPair) == 0)
                    continue;
                var pixel = Mix(upperPair, lowerPair, (short)right, (short)down);
                target = open == 255 && alpha == 256 ? pixel : target + Fade(Fade(pixel, alpha), open + (open >> 7));
            }
        }
    }

    /// <summary>Mixes two pairs of pixels; the shares of the right and the lower ones go up to 128.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Mix(ulong upperPair, ulong lowerPair, short right, short down)
    {
        var upper = Vector128.WidenLower(Vector128.CreateScalarUnsafe(upperPair).AsByte()).AsInt16();
        var lower = Vector128.WidenLower(Vector128.CreateScalarUnsafe(lowerPair).AsByte()).AsInt16();
        var pair = upper + ((lower - upper) * Vector128.Create(down) >> 7);
        var second = Vector128.Shuffle(pair.AsUInt64(), Vector128.Create(1ul, 0)).AsInt16();
        var mixed = (pair + ((second - pair) * Vector128.Create(right) >> 7)).AsUInt16();
        return Vector128.NarrowWithSaturation(mixed, mixed).AsUInt32().ToScalar();
    }

    /// <summary>Multiplies all four bytes of a pixel with a share of 256.</summary>
    private static uint Fade(uint pixel, uint share)
    {
        const ulong bytes = 0x00FF00FF00FF00FF;
        var faded = ((pixel | (ulong)pixel << 24) & bytes) * share >> 8 & bytes;
        return (uint)(faded | faded >> 24);
    }

    /// <param name="ToCopy">Leads from the figure's pixels to those of the copy.</param>
    /// <param name="Alpha">In parts of 256.</param>
    private readonly record struct PlacedPart(PartCopy Copy, Matrix3x2 ToCopy, int Top, int Bottom, uint Alpha);
}

/// <summary>The pixels of a sprite at its size, a half, a quarter and so on, with a clear border around them.</summary>
internal sealed class PartCopy
{
    private const int MostHalvings = 5;

    private static readonly ConditionalWeakTable<Sprite, PartCopy?[]> Copies = [];

    private unsafe PartCopy(Sprite sprite, int halvings)
    {
        Shrink = 1 << halvings;
        var (width, height) = (sprite.Area.Width / Shrink, sprite.Area.Height / Shrink);
        (Width, Height) = ((int)MathF.Ceiling(width) + 2, (int)MathF.Ceiling(height) + 2);
        Pixels = new uint[Width * Height];
        fixed (uint* pixels = Pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), (nint)pixels);
            surface.Canvas.DrawImage(sprite.Picture, SKRect.Create(1, 1, width, height), Pictures.Smooth);
        }
    }

    public int Width { get; }

    public int Height { get; }

    public uint[] Pixels { get; }

    /// <summary>How many of the sprite's pixels a pixel stands for in each direction.</summary>
    public float Shrink { get; }

    /// <summary>The smallest copy that is hardly enlarged at a scale.</summary>
    public static PartCopy Of(Sprite sprite, float scale)
    {
        var halvings = Math.Clamp((int)MathF.Floor(0.1f - MathF.Log2(scale)), 0, MostHalvings);
        var copies = Copies.GetValue(sprite, _ => new PartCopy?[MostHalvings + 1]);
        return copies[halvings] ??= new(sprite, halvings);
    }
}
