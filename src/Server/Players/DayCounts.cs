namespace Clubroom.Server.Players;

/// <summary>How often something was done on each of the last days, also when the clock is set to and fro.</summary>
internal sealed class DayCounts
{
    private const int KeptDays = 30;

    /// <summary>The day that was noted first comes first, whatever the calendar says.</summary>
    public OrderedDictionary<DateOnly, int> Days = [];

    public int On(DateTime now) => Days.GetValueOrDefault(ClubTime.DayOf(now));

    public void Note(DateTime now)
    {
        Days[ClubTime.DayOf(now)] = On(now) + 1;
        if (Days.Count > KeptDays)
            Days.RemoveAt(0);
    }
}
