using System.Globalization;

namespace Util;

/// <summary>What the analytics want to know about this platform.</summary>
public static class Kpi
{
    public static string AppId => Define.Kpi.APP_ID_ANDROID;
    public static string Pf => Define.Kpi.PF_ANDROID;
    public static string Device => Define.Kpi.DEVICE_NATIVE;
    public static string Device2 => Define.Kpi.DEVICE2_NATIVE;

    /// <summary>The player's id at the publisher; empty until the title screen knows it.</summary>
    public static string PtgId { get; set; } = "";

    /// <summary>Reads "4/1" as well as "4月1日"; a missing part is 0.</summary>
    public static void GetSeparateBirth(string birthString, out int month, out int day)
    {
        static int Number(IEnumerable<char> digits) =>
            int.TryParse(string.Concat(digits), CultureInfo.InvariantCulture, out var number) ? number : 0;
        month = Number(birthString.TakeWhile(char.IsAsciiDigit));
        day = Number(birthString.SkipWhile(char.IsAsciiDigit).Where(char.IsAsciiDigit));
    }
}
