namespace Clubroom.Server.Players;

/// <summary>Something that comes once a day, also when the clock is set to and fro.</summary>
internal class OnceADay
{
    private const int KeptDays = 30;

    /// <summary>When it came last.</summary>
    public DateTime At;

    /// <summary>The days before on which it came.</summary>
    public List<DateOnly> Earlier = [];

    public bool HasCome(DateTime now) => ClubTime.IsSameDay(At, now) || Earlier.Contains(ClubTime.DayOf(now));

    /// <summary>On how many days of a period it has come; no period is longer than what is remembered.</summary>
    public int CountIn(Period period) => Earlier.Append(ClubTime.DayOf(At)).Count(day => ClubTime.DayOf(period.Start) <= day && day <= ClubTime.DayOf(period.End));

    public void Note(DateTime now) => (Earlier, At) = ([.. Earlier.Append(ClubTime.DayOf(At)).TakeLast(KeptDays)], now);
}
