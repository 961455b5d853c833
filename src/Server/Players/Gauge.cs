namespace Clubroom.Server.Players;

/// <summary>A strength that comes back by itself, a point at a time, until it is full.</summary>
internal sealed class Gauge
{
    /// <summary>How much there was at <see cref="CountedAt"/>. Gifts may lift it above the full measure.</summary>
    public int Value;

    public DateTime CountedAt;

    public int At(DateTime now, Measure measure) =>
        Value >= measure.Full ? Value : Math.Min(measure.Full, Value + Seconds(now) / measure.SecondsPerPoint);

    public int SecondsToNextPoint(DateTime now, Measure measure) =>
        measure.SecondsPerPoint - Seconds(now) % measure.SecondsPerPoint;

    public void Change(int amount, DateTime now, Measure measure)
    {
        var current = At(now, measure);
        CountedAt = current >= measure.Full ? now : now.AddSeconds(SecondsToNextPoint(now, measure) - measure.SecondsPerPoint);
        Value = current + amount;
    }

    /// <summary>When the clock was set back, no time has passed, and it counts from where it stands now.</summary>
    private int Seconds(DateTime now)
    {
        if (now < CountedAt)
            CountedAt = now;
        return (int)(now - CountedAt).TotalSeconds;
    }
}

/// <summary>How far a gauge fills by itself, and how fast.</summary>
internal readonly record struct Measure(int Full, int SecondsPerPoint);
