/*
 * Checks a transfer password for length, permitted characters and the kinds of character it must
 * contain; IsValid joins the separate checks.
 */
using System.Text.RegularExpressions;

namespace Clubroom.Protocol.Rules;

/// <summary>The password by which players take their game to another device.</summary>
public static partial class TransferPassword
{
    /// <summary>
    /// Both bounds are inclusive: 8 and 16 characters pass, 7 and 17 fail.
    /// </summary>
    public const int MinLength = 8, MaxLength = 16;

    /// <summary>Letters, digits and these symbols alone.</summary>
    public static bool HasOnlyAllowed(string text) => Allowed().IsMatch(text);

    public static bool HasDigit(string text) => text.Any(char.IsAsciiDigit);

    public static bool HasLargeLetter(string text) => text.Any(char.IsAsciiLetterUpper);

    public static bool HasSmallLetter(string text) => text.Any(char.IsAsciiLetterLower);

    public static bool IsValid(string text) =>
        text.Length is >= MinLength and <= MaxLength && HasOnlyAllowed(text) && HasDigit(text) && HasLargeLetter(text) && HasSmallLetter(text);

    /// <summary>
    /// \z, unlike $, also rejects a trailing line break, and + makes an empty text fail.
    /// </summary>
    [GeneratedRegex(@"\A[a-zA-Z0-9#$+\-./:=?@\[\]^_`|]+\z")]
    private static partial Regex Allowed();
}
