using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>One weight of a font family, with what turns its letters into glyphs.</summary>
/// <param name="isThickened">The family has no such weight: its letters are thickened.</param>
internal sealed class Face(SKTypeface typeface, bool isThickened)
{
    private readonly Dictionary<(float, bool), SKFont> _fonts = [];
    private readonly Font _shaper = Open(typeface);
    private readonly float _unit = 1f / typeface.UnitsPerEm;

    public SKTypeface Typeface => typeface;

    public bool Has(int character) => At(16, isSlanted: false).ContainsGlyph(character);

    public SKFont At(float size, bool isSlanted)
    {
        if (_fonts.TryGetValue((size, isSlanted), out var font))
            return font;
        return _fonts[(size, isSlanted)] = new SKFont(typeface, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
            Embolden = isThickened,
            SkewX = isSlanted ? -0.2f : 0,
        };
    }

    /// <summary>Finds the glyphs of a text; all measures are shares of the font size.</summary>
    /// <param name="first">Where the text begins among the letters that the glyphs belong to.</param>
    public void Shape(ReadOnlySpan<char> text, int first, List<ShapedGlyph> glyphs)
    {
        using var buffer = new Buffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        buffer.Direction = Direction.LeftToRight;
        _shaper.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            glyphs.Add(new(
                (ushort)infos[i].Codepoint, first + (int)infos[i].Cluster,
                places[i].XOffset * _unit, -places[i].YOffset * _unit, places[i].XAdvance * _unit));
        }
    }

    private static Font Open(SKTypeface typeface)
    {
        using var stream = typeface.OpenStream(out var index);
        using var blob = stream.ToHarfBuzzBlob();
        using var face = new HarfBuzzSharp.Face(blob, index) { UnitsPerEm = typeface.UnitsPerEm };
        var font = new Font(face);
        font.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        font.SetFunctionsOpenType();
        return font;
    }
}

/// <summary>A glyph and the letter that it belongs to; measures are shares of the font size.</summary>
internal readonly record struct ShapedGlyph(ushort Id, int Letter, float X, float Y, float Advance);
