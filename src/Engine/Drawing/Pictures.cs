using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Reads, writes and resizes pictures.</summary>
public static class Pictures
{
    /// <summary>Sharp and smooth at the sizes that a CPU has time for.</summary>
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>
    /// Reads a PNG, JPEG or WebP file at once, on any thread, so that no frame has to wait for it. Images that Skia reads
    /// by itself when they are first drawn take some ten times as long.
    /// </summary>
    /// <returns>The picture; null if the data is no picture.</returns>
    public static SKImage? Decode(ReadOnlySpan<byte> data)
    {
        using var codec = Open(data);
        return codec is null ? null : Decode(codec);
    }

    /// <summary>Reads a file on another thread; how large the picture is shows at once.</summary>
    internal static Sprite? DecodeLater(byte[] data, float pixelsPerUnit, Vector4 border)
    {
        if (Open(data) is not { } codec)
            return null;
        // Asked before the other thread may be done with the codec.
        var size = codec.Info.Size;
        var picture = Task.Run(() =>
        {
            using (codec)
                return Decode(codec) ?? throw new InvalidDataException("A picture is damaged.");
        });
        return new(picture, () => Decode(data)!, size, pixelsPerUnit, border);
    }

    private static SKCodec? Open(ReadOnlySpan<byte> data)
    {
        using var copy = SKData.CreateCopy(data);
        return SKCodec.Create(copy);
    }

    private static SKImage? Decode(SKCodec codec)
    {
        var alpha = codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKImageInfo.PlatformColorType, alpha);
        return Fill(info, pixels => codec.GetPixels(info, pixels) is SKCodecResult.Success or SKCodecResult.IncompleteInput);
    }

    /// <summary>Makes a picture whose memory the garbage collector knows of: it sees only the small object around it otherwise.</summary>
    private static unsafe SKImage? Fill(SKImageInfo info, Func<nint, bool> fill)
    {
        var pixels = (nint)NativeMemory.Alloc((nuint)info.BytesSize64);
        GC.AddMemoryPressure(info.BytesSize64);
        if (fill(pixels))
        {
            using var pixmap = new SKPixmap(info, pixels);
            return SKImage.FromPixels(pixmap, (_, _) => Free());
        }
        Free();
        return null;

        void Free()
        {
            NativeMemory.Free((void*)pixels);
            GC.RemoveMemoryPressure(info.BytesSize64);
        }
    }

    public static byte[] ToPng(this SKImage picture)
    {
        // For a picture in the processor's memory this gives the very same object, which is not ours to dispose of.
        var raster = picture.ToRasterImage();
        using var data = raster.Encode(SKEncodedImageFormat.Png, 100);
        if (raster != picture)
            raster.Dispose();
        return data.ToArray();
    }

    public static SKImage Resize(this SKImage picture, int width, int height)
    {
        using var surface = CreateSurface(width, height);
        surface.Canvas.DrawImage(picture, SKRect.Create(width, height), Smooth);
        return surface.Snapshot();
    }

    /// <summary>The paint that multiplies a picture with a colour; none is needed for white.</summary>
    internal static SKPaint? PaintIn(Colour colour)
    {
        if (colour == Colour.White)
            return null;
        var paint = new SKPaint();
        paint.ColorF = new SKColorF(1, 1, 1, colour.A);
        if (colour with { A = 1 } != Colour.White)
            paint.ColorFilter = SKColorFilter.CreateBlendMode((SKColor)(colour with { A = 1 }).ToSkia(), SKBlendMode.Modulate);
        return paint;
    }

    /// <summary>Multiplies all that was drawn with a colour, in a tenth of the time that a colour filter takes.</summary>
    internal static void Multiply(SKSurface surface, Colour colour)
    {
        using var pixmap = surface.PeekPixels();
        var (red, blue) = pixmap.ColorType == SKColorType.Bgra8888 ? (colour.B, colour.R) : (colour.R, colour.B);
        // In parts of 256, two pixels side by side.
        var factors = Vector128.ConvertToInt32(Vector128.Clamp(Vector128.Create(red, colour.G, blue, colour.A), Vector128<float>.Zero, Vector128<float>.One) * 256);
        var pair = Vector128.Narrow(factors, factors).AsUInt16();

        var bytes = pixmap.GetPixelSpan<byte>();
        var packs = MemoryMarshal.Cast<byte, Vector128<byte>>(bytes);
        foreach (ref var pack in packs)
            pack = Times(pack);
        foreach (ref var pixel in MemoryMarshal.Cast<byte, uint>(bytes[(packs.Length * Vector128<byte>.Count)..]))
            pixel = Times(Vector128.CreateScalar(pixel).AsByte()).AsUInt32().ToScalar();

        Vector128<byte> Times(Vector128<byte> pixels)
        {
            var (lower, upper) = Vector128.Widen(pixels);
            return Vector128.Narrow((lower * pair) >> 8, (upper * pair) >> 8);
        }
    }

    internal static SKSurface CreateSurface(int width, int height) =>
        SKSurface.Create(new SKImageInfo(Math.Max(1, width), Math.Max(1, height), SKImageInfo.PlatformColorType, SKAlphaType.Premul));
}
