using System.Numerics;

namespace Clubroom.Client.Ui.Texts;

/// <summary>
/// Reads and changes single characters of a label by their place in its text. Changes show with
/// <see cref="Label.ApplyGlyphs"/>.
/// </summary>
public static class TextGlyphExtensions
{
    /// <summary>Whether a character is laid out; those of tags are not.</summary>
    public static bool HasCharacterInfo(this Label label, int index) => Find(label, index) is not null;

    public static Glyph GetCharacterInfo(this Label label, int index) =>
        Find(label, index) ?? throw new InvalidOperationException($"CharacterInfo notFound --> {index}");

    /// <summary>The middle of a character; 0,0 if it is not visible.</summary>
    public static Vector2 GetCenterPosition(this Label label, int index) => label.GetCharacterInfo(index).Center;

    public static void AddCenterPosition(this Label label, int index, Vector2 offset) => label.GetCharacterInfo(index).Offset += offset;

    public static void SetColor(this Label label, int index, Colour colour) => label.GetCharacterInfo(index).Colour = colour;

    public static void SetAlpha(this Label label, int index, float alpha) => label.GetCharacterInfo(index).Alpha = alpha;

    private static Glyph? Find(Label label, int index)
    {
        var glyphs = label.Glyphs;
        // Without tags before it, a character stands at its own place.
        return index < glyphs.Count && glyphs[index].Index == index ? glyphs[index] : glyphs.FirstOrDefault(glyph => glyph.Index == index);
    }
}
