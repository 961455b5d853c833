using System.Globalization;

namespace Clubroom.Protocol.Api;

/// <summary>A date and time of the server, written as the game's Japanese texts show it.</summary>
public readonly record struct DateTimeFormater(DateTime DateTime)
{
    public const string DATETIME_JPN_1 = "MM月dd日(ddd)H";
    public const string DATETIME_JPN_2 = "MM月dd日(ddd)HH";
    public const string DATETIME_JPN_Ymd = "yyyy/MM/dd";
    public const string DATETIME_JPN_Md = "MM/dd";
    public const string DATETIME_JPN_Hms = "HH:mm:ss";
    public const string DATETIME_JPN_BANNER_M = "MM/dd HH:mm";
    public const string DATETIME_JPN_YMDHS = "yyyy/MM/dd HH:mm";

    /// <summary>The program runs without culture data, so the names of the days stand here.</summary>
    public static readonly DateTimeFormatInfo LangJPN = new()
    {
        AbbreviatedDayNames = ["日", "月", "火", "水", "木", "金", "土"],
        DayNames = ["日曜日", "月曜日", "火曜日", "水曜日", "木曜日", "金曜日", "土曜日"],
    };

    public static implicit operator DateTimeFormater(string text) => new(DateTime.Parse(text, LangJPN));

    public string ToStringDateTimeJpn(string format) => DateTime.ToString(format, LangJPN);

    /// <summary>The minutes and seconds within the hour.</summary>
    public static string ToStringMinAndSecToSec(int seconds) => $"{seconds / 60 % 60:D2}:{seconds % 60:D2}";

    /// <summary>The hours and minutes within the day.</summary>
    public static string ToStringHourAndMinToSec(int seconds) => $"{seconds / 3600 % 24:D2}:{seconds / 60 % 60:D2}";
}
