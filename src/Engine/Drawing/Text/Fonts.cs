using SkiaSharp;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>Finds fonts: the game's own comes with the program, all others are this machine's.</summary>
public static class Fonts
{
    private static readonly Lazy<SKTypeface> Regular = new(() => Open("Regular"));
    private static readonly Lazy<SKTypeface> Bold = new(() => Open("Bold"));

    private static readonly Dictionary<(string?, bool), Face> Faces = [];
    private static readonly Dictionary<(int, bool), Face?> Substitutes = [];

    /// <summary>Whether the game's own font can draw a character.</summary>
    public static bool Has(char character) => Find(null, isBold: false).Has(character);

    /// <summary>The game's own font, for any thread.</summary>
    public static SKTypeface Own(bool isBold) => (isBold ? Bold : Regular).Value;

    /// <summary>A face of the named family, or of the game's own font if the name is none.</summary>
    internal static Face Find(string? family, bool isBold)
    {
        if (Faces.TryGetValue((family, isBold), out var face))
            return face;
        return Faces[(family, isBold)] = family is null
            ? Load(Own(isBold), isBold)
            : Match(family, isBold) is { } typeface ? Load(typeface, isBold) : Find(null, isBold);
    }

    /// <summary>The face that draws a character which the wished one lacks.</summary>
    internal static Face Substitute(int character, Face wished, bool isBold)
    {
        if (wished.Has(character))
            return wished;
        if (!Substitutes.TryGetValue((character, isBold), out var face))
        {
            var typeface = MatchCharacter(character, isBold);
            face = typeface is null ? null : Faces.Values.FirstOrDefault(f => f.Typeface == typeface) ?? Load(typeface, isBold);
            Substitutes[(character, isBold)] = face;
        }
        return face ?? wished;
    }

    /// <summary>Opens a font where it lies in the program.</summary>
    private static unsafe SKTypeface Open(string weight)
    {
        var font = (UnmanagedMemoryStream)typeof(Fonts).Assembly.GetManifestResourceStream($"{weight}.otf")!;
        using var data = SKData.Create((nint)font.PositionPointer, (int)font.Length);
        return SKTypeface.FromData(data);
    }

    private static Face Load(SKTypeface typeface, bool isBold) => new(typeface, isBold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold);

    private static SKTypeface? Match(string family, bool isBold)
    {
        var typeface = SKFontManager.Default.MatchFamily(family, StyleOf(isBold));
        return typeface?.FamilyName.Equals(family, StringComparison.OrdinalIgnoreCase) == true ? typeface : null;
    }

    private static SKTypeface? MatchCharacter(int character, bool isBold) =>
        SKFontManager.Default.MatchCharacter(null, StyleOf(isBold), ["ja"], character);

    private static SKFontStyle StyleOf(bool isBold) => isBold ? SKFontStyle.Bold : SKFontStyle.Normal;
}
