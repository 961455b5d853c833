using System.Globalization;
using Clubroom.Protocol.Api;

namespace Clubroom.Server;

/// <summary>The time at the club: Japan's, wherever the player's machine is, with days that begin at five in the morning.</summary>
internal static class ClubTime
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(9), Dawn = TimeSpan.FromHours(5);

    public static DateTime At(DateTimeOffset time) => time.ToOffset(Zone).DateTime;

    /// <summary>The day to which a time belongs; the first of all days for no time.</summary>
    public static DateOnly DayOf(DateTime time) => time == default ? default : DateOnly.FromDateTime(time - Dawn);

    /// <summary>The first day of the week to which a time belongs.</summary>
    public static DateOnly MondayOf(DateTime time) => DayOf(time) is var day ? day.AddDays(-((int)day.DayOfWeek + 6) % 7) : default;

    public static long ToUnixSeconds(DateTime time) => time == default ? 0 : new DateTimeOffset(time, Zone).ToUnixTimeSeconds();

    public static bool IsSameDay(DateTime one, DateTime other) => DayOf(one) == DayOf(other);

    public static DateTime Earlier(DateTime one, DateTime other) => one < other ? one : other;

    public static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;
}

/// <summary>When something is on offer.</summary>
internal readonly record struct Period(DateTime Start, DateTime End)
{
    public bool HasEnd => End.Year < 2999;

    /// <summary>As players count: what ends before dawn ends the day before.</summary>
    public DateOnly LastDay => ClubTime.DayOf(End);

    public string EndText => HasEnd ? ApiJson.Date(End) : Define.Mypage.LIMIT_DATE;

    /// <param name="startAt">Empty for what has always been there.</param>
    /// <param name="endAt">Empty for what stays.</param>
    public static Period Of(string? startAt, string? endAt) => new(Read(startAt, DateTime.MinValue), Read(endAt, DateTime.MaxValue));

    public bool Includes(DateTime time) => Start <= time && time <= End;

    public int SecondsLeft(DateTime now) => HasEnd ? (int)(End - now).TotalSeconds : 0;

    private static DateTime Read(string? text, DateTime none) =>
        string.IsNullOrEmpty(text) ? none : DateTime.Parse(text, CultureInfo.InvariantCulture);
}
