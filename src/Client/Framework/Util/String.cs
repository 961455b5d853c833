/*
 * Formats numbers, durations, dates and colours as text, and filters or converts text. The date
 * methods differ only in their pattern and share FormatDate, the overload of GetColorText for a
 * Colour builds on GetColorTag, and GetInputReplaceWord chains the filters for emoji and line
 * breaks. No method keeps state here; CopyClipboard alone changes something outside, the
 * clipboard.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Engine.Window;

namespace Util;

/// <summary>How the screens write numbers, times and colours, and what they take out of texts that players enter.</summary>
public static partial class String
{
    /// <summary>
    /// Groups of three digits and no decimals: 1234567 becomes "1,234,567".
    /// </summary>
    public const string NUMERIC_SEPARATOR = "N0";

    /// <summary>
    /// Hour shows hours, minutes and seconds, Minute the last two, HourAndMinute the first two.
    /// Larger units are dropped, not carried over: 90000 seconds as Hour read "01:00:00".
    /// </summary>
    public enum TimeSpanTypeEnum { Hour, Minute, HourAndMinute }

    /// <summary>With separators between thousands.</summary>
    public static string GetSeparatedNum(long number) => number.ToString(NUMERIC_SEPARATOR, CultureInfo.InvariantCulture);

    /// <summary>
    /// Minutes run on past 59: 3725 gives "62:05".
    /// </summary>
    public static string SecondToMinuteSecond(int seconds) => $"{seconds / 60:D2}:{seconds % 60:D2}";

    /// <summary>
    /// Hours run on past 23: 90000 gives "25:00:00".
    /// </summary>
    public static string SecondToHourMinuteSecond(int seconds) => $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}";

    /// <summary>Hours within the day, minutes within the hour.</summary>
    public static string GetTimeSpanText(int seconds, TimeSpanTypeEnum type) => TimeSpan.FromSeconds(seconds).ToString(type switch
    {
        TimeSpanTypeEnum.Hour => @"hh\:mm\:ss",
        TimeSpanTypeEnum.Minute => @"mm\:ss",
        TimeSpanTypeEnum.HourAndMinute => @"hh\:mm",
        _ => "c",
    });

    public static string GetCommaText(int[]? numbers) => string.Join(',', numbers ?? []);

    /// <summary>
    /// Splits at commas, the counterpart of GetCommaText. Null and empty text both give null, not
    /// an empty array, and a part that is no number throws.
    /// </summary>
    public static int[]? GetDotSplitIntArray(string? text) =>
        string.IsNullOrEmpty(text) ? null : [.. text.Split(',').Select(n => int.Parse(n, CultureInfo.InvariantCulture))];

    public static string GetDateTimeTextSeparateShash(string text, string prefix = "", string suffix = "") =>
        FormatDate(text, "yyyy/MM/dd HH:mm", prefix, suffix);

    public static string GetDateTimeSecTextSeparateShash(string text, string prefix = "", string suffix = "") =>
        FormatDate(text, "yyyy/MM/dd HH:mm:ss", prefix, suffix);

    public static string GetDateTextSeparateShash(string text, string prefix = "", string suffix = "") =>
        FormatDate(text, "MM/dd", prefix, suffix);

    /// <summary>The tag that colours what follows it.</summary>
    public static string GetColorTag(Colour colour)
    {
        // Clamping comes first because a value beyond 0 to 1 wouldn't fit a byte; 0.5 becomes 128,
        // written "80".
        static byte Channel(float value) => (byte)MathF.Round(System.Math.Clamp(value, 0, 1) * 255);
        return $"<color=#{Channel(colour.R):X2}{Channel(colour.G):X2}{Channel(colour.B):X2}{Channel(colour.A):X2}>";
    }

    public static string GetColorText(string text, Colour colour) => $"{GetColorTag(colour)}{text}</color>";

    /// <summary>
    /// The code goes into the tag as given, so a hex colour needs its "#".
    /// </summary>
    public static string GetColorText(string text, string code) => $"<color={code}>{text}</color>";

    /// <summary>Turns written "\n" into line breaks.</summary>
    public static string ToCodeNewLine(string text) => text.Replace(@"\\n", "\n").Replace(@"\n", "\n");

    /// <summary>Drops characters beyond the basic plane, such as emoji.</summary>
    public static string GetReplecePictographWord(string text) => string.Concat(text.Where(c => !char.IsSurrogate(c)));

    public static string GetReplaceNewLine(string text) => text.Replace("\n", "");

    /// <summary>What is left of a player's input before it is checked and sent.</summary>
    public static string GetInputReplaceWord(string text) => GetReplaceNewLine(GetReplecePictographWord(text));

    /// <summary>
    /// Each match, underscores and the character after them, is replaced by that character in upper
    /// case: "user_item" becomes "UserItem".
    /// </summary>
    public static string SnakeToUpperCamel(string text) => FirstLetters().Replace(text, match => match.Groups[1].Value.ToUpperInvariant());

    public static void CopyClipboard(string text) => App.Clipboard = text;

    /// <summary>
    /// Text that is no date gives an empty result without prefix and suffix, so no label is left
    /// standing alone. The invariant culture keeps "/" and ":" as the patterns write them.
    /// </summary>
    private static string FormatDate(string text, string format, string prefix, string suffix) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date)
            ? prefix + date.ToString(format, CultureInfo.InvariantCulture) + suffix
            : "";

    /// <summary>
    /// The captured character is optional, so that underscores at the end match too and vanish:
    /// "user__id_" becomes "UserId".
    /// </summary>
    [GeneratedRegex("(?:^|_)_*([^_]?)")]
    private static partial Regex FirstLetters();
}
