namespace Clubroom.Engine.Ui;

/// <summary>What a text field is for; it decides which characters it takes and whether it shows them.</summary>
public enum TextContent
{
    Standard = 0,
    Autocorrected = 1,
    IntegerNumber = 2,
    DecimalNumber = 3,
    Alphanumeric = 4,
    Name = 5,
    EmailAddress = 6,
    Password = 7,
    Pin = 8,
    Custom = 9,
}

public enum TextLines
{
    Single = 0,

    /// <summary>The text may wrap; Enter ends editing.</summary>
    MultiSubmit = 1,

    /// <summary>Enter begins a new line.</summary>
    MultiNewline = 2,
}

/// <summary>Which characters texts take.</summary>
public static class TextRules
{
    /// <summary>How far the wide forms "！" to "～", which input methods for Japanese write, lie behind the ASCII characters.</summary>
    private const int WideOffset = '！' - '!';

    /// <summary>The ASCII character of a wide one; any other as it is.</summary>
    public static char Narrow(char typed) => typed is >= '！' and <= '～' ? (char)(typed - WideOffset) : typed;

    internal static bool IsHidden(this TextContent content) => content is TextContent.Password or TextContent.Pin;

    /// <summary>The character as it enters the text at a place; none if it may not stand there.</summary>
    internal static char? Accept(this TextContent content, string text, int at, char typed) => content switch
    {
        TextContent.Name => AcceptInName(text, at, typed),
        TextContent.IntegerNumber or TextContent.DecimalNumber or TextContent.Alphanumeric or TextContent.EmailAddress or TextContent.Pin =>
            Narrow(typed) is var narrow && AcceptsAscii(content, text, at, narrow) ? narrow : null,
        _ => typed,
    };

    private static bool AcceptsAscii(TextContent content, string text, int at, char typed) => content switch
    {
        TextContent.IntegerNumber => IsSign(text, at, typed) || char.IsAsciiDigit(typed),
        TextContent.DecimalNumber => IsSign(text, at, typed) || char.IsAsciiDigit(typed) || (typed == '.' && !text.Contains('.')),
        TextContent.Alphanumeric => char.IsAsciiLetterOrDigit(typed),
        TextContent.EmailAddress => char.IsAsciiLetterOrDigit(typed) || (typed == '@' ? !text.Contains('@') : "!#$%&'*+-/=?^_`{|}~.".Contains(typed)),
        _ => char.IsAsciiDigit(typed),
    };

    private static bool IsSign(string text, int at, char typed) => typed == '-' && at == 0 && !text.StartsWith('-');

    /// <summary>Words of a name begin with a capital and stand one space apart.</summary>
    private static char? AcceptInName(string text, int at, char typed)
    {
        var isWordStart = at == 0 || char.IsWhiteSpace(text[at - 1]);
        if (char.IsWhiteSpace(typed))
            return isWordStart || (at < text.Length && char.IsWhiteSpace(text[at])) ? null : typed;
        return isWordStart ? char.ToUpperInvariant(typed) : typed;
    }
}
