using System.Globalization;

namespace RvAppBase;

/// <summary>A clock that was set to the server's time and runs on by itself.</summary>
public sealed class RvbClockTimer
{
    private DateTime _base;
    private Moment _setAt;

    public RvbClockTimer(DateTime time) => ReStart(time);

    public DateTime Now => _base + ElapsedTime;

    /// <summary>How long ago the clock was set.</summary>
    public TimeSpan ElapsedTime => TimeSpan.FromSeconds(_setAt.SecondsAgo);

    public void ReStart(DateTime time) => (_base, _setAt) = (time, Moment.Now);

    /// <summary>How long it is until a time that the server named; negative once it has passed.</summary>
    public TimeSpan ComparisonTime(string time) => DateTime.Parse(time, CultureInfo.InvariantCulture) - Now;
}
