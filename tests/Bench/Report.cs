using System.Diagnostics;

namespace Clubroom.Bench;

/// <summary>Prints what was measured beside what is aimed at.</summary>
internal static class Report
{
    public static void Add(string what, double value, string unit, double? aim = null)
    {
        var met = aim is null ? "" : $"{$"below {aim:0.#} {unit}",18}{(value < aim ? "" : "   MISSED")}";
        Console.WriteLine($"{what,-52}{$"{(value < 10 ? $"{value:0.00#}" : $"{value:0}")} {unit}",12}{met}");
    }

    /// <summary>How long frames have taken, in milliseconds: usually, and the slowest of them.</summary>
    public static void AddFrames(string what, List<double> times, double aim)
    {
        times.Sort();
        Add(what, times[times.Count / 2], "ms", aim);
        Add("  the slowest 1 in 100", times[times.Count * 99 / 100], "ms", aim);
    }

    /// <summary>The time of the middle one of many runs in milliseconds: what else the machine does disturbs only some of them.</summary>
    /// <param name="warmUp">Seconds until the runtime has compiled what runs often once more, and better.</param>
    public static double Median(Action work, int runs = 300, double warmUp = 2)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < warmUp;)
            work();
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[runs / 2];
    }
}
