using System.Globalization;
using Clubroom.Engine.Drawing.Text;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

namespace Clubroom.Server.Content.Art;

/// <summary>The part of a drawing that a picture shows, and its pixels to a unit.</summary>
public readonly record struct Frame(float X, float Y, float Width, float Height, float Scale)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {Scale}");
}

/// <summary>Turns filled templates into pictures.</summary>
public static class Painter
{
    /// <summary>Raise it when pictures come out differently than before; all are drawn again.</summary>
    public const int Version = 3;

    private static readonly SKPngEncoderOptions Png = new(SKPngEncoderFilterFlags.Sub, 4);

    public static byte[] Draw(string markup, Frame frame)
    {
        using var surface = Paint(markup, frame);
        using var pixels = surface.PeekPixels();
        // Without room for transparency, backgrounds are smaller files, sooner written and read.
        using var data = (pixels.ComputeIsOpaque() ? pixels.WithAlphaType(SKAlphaType.Opaque) : pixels).Encode(Png);
        return data!.ToArray();
    }

    public static SKSurface Paint(string markup, Frame frame)
    {
        using var svg = new SKSvg();
        svg.Settings.TypefaceProviders = [new OwnFont()];
        svg.FromSvg(string.Create(CultureInfo.InvariantCulture, $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="{frame.X} {frame.Y} {frame.Width} {frame.Height}" width="{frame.Width}" height="{frame.Height}" font-family="Noto Sans CJK JP">{markup}</svg>
            """));
        var surface = SKSurface.Create(new SKImageInfo(Pixels(frame.Width), Pixels(frame.Height), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(frame.Scale);
        surface.Canvas.DrawPicture(svg.Picture);
        return surface;

        int Pixels(float units) => Math.Max(1, (int)MathF.Round(units * frame.Scale));
    }

    /// <summary>All art is written in the game's own font.</summary>
    private sealed class OwnFont : ITypefaceProvider
    {
        public SKTypeface FromFamilyName(string fontFamily, SKFontStyleWeight fontWeight, SKFontStyleWidth fontWidth, SKFontStyleSlant fontStyle) =>
            Fonts.Own(isBold: fontWeight >= SKFontStyleWeight.SemiBold);
    }
}
