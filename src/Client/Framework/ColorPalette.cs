/*
 * Parses a fixed set of hex strings into shared read-only colours, once, when the class is
 * initialised, so callers need no setup.
 */
namespace RvAppBase;

/// <summary>The colours that screens give to texts by what they say.</summary>
public static class ColorPalette
{
    public static readonly Colour Blue = Colour.Parse("#0E90FA");
    public static readonly Colour ConcertRankA = Colour.Parse("#50CB9B");
    public static readonly Colour ConcertRankB = Colour.Parse("#44BFFF");
    public static readonly Colour ConcertRankS = Colour.Parse("#F5924B");
    /// <summary>
    /// An ordinary entry, not the language's default: a Colour left unset does not take this value.
    /// </summary>
    public static readonly Colour Default = Colour.Parse("#1B4E82");
    public static readonly Colour Gray = Colour.Parse("#808080");
    public static readonly Colour LightBlue = Colour.Parse("#3FEBFF");
    public static readonly Colour LightPink = Colour.Parse("#FF6996");
    public static readonly Colour Orange = Colour.Parse("#F58123");
    public static readonly Colour Red = Colour.Parse("#DF204B");
    public static readonly Colour SelectColor = Colour.Parse("#FFBD00");
    /// <summary>
    /// Slightly off pure white: F5, F8, FB are 245, 248 and 251, not 255 each.
    /// </summary>
    public static readonly Colour White = Colour.Parse("#F5F8FB");
    public static readonly Colour Yellow = Colour.Parse("#FADE46");
}
