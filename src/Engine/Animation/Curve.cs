using System.Globalization;

namespace Clubroom.Engine.Animation;

/// <summary>A point of a curve with the slopes at which the curve comes in and goes out; an infinite one holds the value.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value over time: cubic between its keys, held before the first and after the last.</summary>
public readonly record struct Curve
{
    private readonly CurveKey[]? _keys;

    public Curve(params CurveKey[] keys) => _keys = keys;

    /// <summary>The straight line from 0 at 0 to 1 at 1.</summary>
    public static Curve Linear { get; } = Lines((0, 0), (1, 1));

    public IReadOnlyList<CurveKey> Keys => _keys ?? [];

    /// <summary>The time of the last key.</summary>
    public float Length => _keys is [.., var last] ? last.Time : 0;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>Straight lines through these points.</summary>
    public static Curve Lines(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var path = new CurveBuilder();
        foreach (var (time, value) in points)
            path.Add(time, value, Ease.Linear);
        return path.Build();
    }

    /// <summary>Reads points such as "0 0, 0.3 1 ease-out, 1 0": time, value, and how the curve goes on from there.</summary>
    public static Curve Parse(string text)
    {
        var path = new CurveBuilder();
        foreach (var point in text.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = point.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length is < 2 or > 3)
                throw new FormatException($"'{point.Trim()}' is no point of a curve such as '0.3 1 ease-out'.");
            path.Add(
                float.Parse(parts[0], CultureInfo.InvariantCulture),
                float.Parse(parts[1], CultureInfo.InvariantCulture),
                parts.Length > 2 ? Eases.Parse(parts[2]) : Ease.Linear);
        }
        return path.Build();
    }

    public float At(float time)
    {
        if (_keys is not [var first, ..])
            return 0;
        if (!(time > first.Time))
            return first.Value;
        var next = NextKey(time);
        return next == _keys.Length ? _keys[^1].Value : Between(_keys[next - 1], _keys[next], time);
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        if (float.IsInfinity(from.Out) || float.IsInfinity(to.In))
            return from.Value;
        var length = to.Time - from.Time;
        var t = (time - from.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        var rise = 3 * t2 - 2 * t3;
        return from.Value + (to.Value - from.Value) * rise
            + (t3 - 2 * t2 + t) * length * from.Out
            + (t3 - t2) * length * to.In;
    }

    /// <summary>The first key after a time.</summary>
    private int NextKey(float time)
    {
        var (low, high) = (1, _keys!.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_keys[middle].Time > time)
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }
}

/// <summary>How a curve goes on from one point to the next.</summary>
public enum Ease
{
    Linear,
    /// <summary>Stays, and jumps at the next point.</summary>
    Hold,
    In,
    Out,
    InOut,
    /// <summary>Arrives a little beyond the next point and comes back.</summary>
    Overshoot,
}

/// <summary>Lays a curve through points with eases between them.</summary>
internal sealed class CurveBuilder
{
    private readonly List<CurveKey> _keys = [];
    private Ease _ease;

    public void Add(float time, float value, Ease ease)
    {
        var arriving = 0f;
        if (_keys is [.., var last])
        {
            if (time <= last.Time)
                throw new FormatException($"The points of a curve must follow in time, yet {time} comes after {last.Time}.");
            var slope = (value - last.Value) / (time - last.Time);
            var (leave, arrive) = Eases.Slopes(_ease);
            _keys[^1] = last with { Out = _ease == Ease.Hold ? float.PositiveInfinity : slope * leave };
            arriving = slope * arrive;
        }
        _keys.Add(new(time, value, arriving));
        _ease = ease;
    }

    public Curve Build() => new([.. _keys]);
}

internal static class Eases
{
    private static readonly Dictionary<string, Ease> Names = new()
    {
        ["linear"] = Ease.Linear,
        ["hold"] = Ease.Hold,
        ["ease-in"] = Ease.In,
        ["ease-out"] = Ease.Out,
        ["ease-in-out"] = Ease.InOut,
        ["overshoot"] = Ease.Overshoot,
    };

    public static Ease Parse(string name) => Names.TryGetValue(name, out var ease)
        ? ease
        : throw new FormatException($"'{name}' is none of {string.Join(", ", Names.Keys)}.");

    /// <summary>The slopes at both ends, as multiples of the straight line's.</summary>
    public static (float Leave, float Arrive) Slopes(Ease ease) => ease switch
    {
        Ease.In => (0, 2),
        Ease.Out => (2, 0),
        Ease.InOut => (0, 0),
        Ease.Overshoot => (3, -0.5f),
        _ => (1, 1),
    };
}
