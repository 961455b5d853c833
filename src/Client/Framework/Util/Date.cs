using System.Globalization;

namespace Util;

public enum TimeType { Day = 1, Hours = 2, Minutes = 3, Seconds = 4 }

/// <summary>The server's clock as the device carries it on, and what depends on it: the game's day begins at five.</summary>
public static class Date
{
    public const int DATE_UPDATE_HOUR = 5;
    public const int MAX_MONTH_NUM = 12, MAX_DAY_NUM = 31;
    public const int DEFAULT_BIRTH_YEAR = 1990, DEFAULT_OLD_BIRTH_YEAR = 1900;
    public const int DEFAULT_LEAP_YEAR = 1992, LEAP_YEAR_MONTH = 2, LEAP_YEAR_DAY = 29;

    private static Moment _savedAt;
    private static DateTime? _lastDateUpdateCheck;
    private static DateTime? _lastLoginBonusCheck;

    /// <summary>The last time that the server told; none before its first answer.</summary>
    public static DateTime? ServerTime { get; private set; }

    /// <summary>What the server's clock shows now.</summary>
    public static DateTime FixedTime => (ServerTime ?? default).AddSeconds(_savedAt.SecondsAgo);

    /// <summary>A date as master tables write it; none is the earliest there is.</summary>
    public static DateTime Read(string? text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : default;

    /// <summary>The end of something as players read it; empty for what stays.</summary>
    public static string Until(string? text) => LastDay(text, "M月d日まで");

    /// <summary>The last day of something, as players count: what ends before five in the morning ends the day before.</summary>
    public static string LastDay(string? end, string form = "MM/dd") =>
        DateTime.TryParse(end, CultureInfo.InvariantCulture, out var date) ? date.AddHours(-DATE_UPDATE_HOUR).ToString(form, CultureInfo.InvariantCulture) : "";

    public static void SaveServerTime(DateTime time) => (ServerTime, _savedAt) = (time, Moment.Now);

    /// <summary>Whether a new day of the game has begun since this last said so.</summary>
    public static bool CheckDateUpdate() => Check(ref _lastDateUpdateCheck, _ => DATE_UPDATE_HOUR);

    /// <summary>Whether to ask for login bonuses again: once in every hour of the clock.</summary>
    public static bool CheckLoginBonus() => Check(ref _lastLoginBonusCheck, last => (last.Hour + 1) % 24);

    public static bool CheckTimeLimit(DateTime limit) => ServerTime is null || FixedTime >= limit;

    public static bool CheckAprilFool() => FixedTime is { Month: 4, Day: 1 };

    /// <summary>A span in its largest whole unit.</summary>
    public static (int Value, TimeType Type) ConvertDayHrMinSec(int seconds) => seconds switch
    {
        >= 86400 => (seconds / 86400, TimeType.Day),
        >= 3600 => (seconds / 3600, TimeType.Hours),
        >= 60 => (seconds / 60, TimeType.Minutes),
        _ => (seconds, TimeType.Seconds),
    };

    public static int GetAge(DateTime birthday) => GetAge(birthday, FixedTime);

    /// <summary>Who was born on 29 February has the birthday on the 28th in common years.</summary>
    public static int GetAge(DateTime birthday, DateTime now)
    {
        var years = now.Year - birthday.Year;
        if (now.Date < birthday.Date.AddYears(years))
            years--;
        return System.Math.Max(0, years);
    }

    public static long TotalSeconds(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalSeconds;

    private static bool Check(ref DateTime? last, Func<DateTime, int> updateHour)
    {
        if (last is { } before && ServerTime is not null && FixedTime < Next(before, updateHour(before)))
            return false;
        last = FixedTime;
        return true;
    }

    /// <summary>When the clock next shows a full hour.</summary>
    private static DateTime Next(DateTime after, int hour) => after.Date.AddDays(after.Hour >= hour ? 1 : 0).AddHours(hour);
}

/// <summary>Between Unix time and Japan's clocks.</summary>
public static class DateTimeUtils
{
    public static readonly DateTime UNIX_EPOCH = DateTime.UnixEpoch;
    public static readonly DateTime JST = DateTime.UnixEpoch.AddHours(9);

    public static DateTime UnixTimeToDateTime(long seconds) => JST.AddSeconds(seconds);

    public static long DateTimeToUnixTime(DateTime time) => (long)(time - JST).TotalSeconds;
}
