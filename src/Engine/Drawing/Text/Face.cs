using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>One weight of a font family, with what turns its letters into glyphs.</summary>
/// <param name="isThickened">The family has no such weight: its letters are thickened.</param>
internal sealed class Face(SKTypeface typeface, bool isThickened)
{
    private readonly Dictionary<(float, bool), SKFont> _fonts = [];
    private readonly Font _shaper = Open(typeface);
    private readonly float _unit = 1f / UnitsOf(typeface);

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
        // Only the tables that shaping looks at are read: a Japanese font has some twenty megabytes.
        using var face = new HarfBuzzSharp.Face((_, table) => ReadTable(typeface, table)) { UnitsPerEm = UnitsOf(typeface) };
        var font = new Font(face);
        font.SetScale(UnitsOf(typeface), UnitsOf(typeface));
        font.SetFunctionsOpenType();
        return font;
    }

    private static unsafe Blob ReadTable(SKTypeface typeface, Tag table)
    {
        if (!typeface.TryGetTableData(table, out var data))
            return Blob.Empty;
        fixed (byte* start = data)
            return new Blob((nint)start, data.Length, MemoryMode.Duplicate);
    }

    // Where no font is installed at all, Skia's stand-in has no size.
    private static int UnitsOf(SKTypeface typeface) => Math.Max(1, typeface.UnitsPerEm);
}

/// <summary>A glyph and the letter that it belongs to; measures are shares of the font size.</summary>
internal readonly record struct ShapedGlyph(ushort Id, int Letter, float X, float Y, float Advance);
