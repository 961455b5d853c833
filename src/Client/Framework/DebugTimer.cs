using System.Diagnostics;
using System.Globalization;

namespace RvAppBase;

/// <summary>Stopwatches by name, for whoever wants to know from the log where the time goes.</summary>
public static class DebugTimer
{
    private static readonly Dictionary<string, Stopwatch> _Stopwatchs = [];

    /// <summary>Begins to measure; a stopwatch of this name begins anew.</summary>
    public static void Start(string key) => _Stopwatchs[key] = Stopwatch.StartNew();

    /// <summary>Logs a step on the way.</summary>
    public static void Progress(string key, string? message)
    {
        if (_Stopwatchs.TryGetValue(key, out var stopwatch))
            _Log(message is null ? key : $"{key}({message})", stopwatch);
    }

    public static void End(string key)
    {
        if (_Stopwatchs.Remove(key, out var stopwatch))
            _Log(key, stopwatch);
    }

    /// <summary>A task that tells how long it takes.</summary>
    public static SrvnTask.Action Time(string key, SrvnTask.Action task) => done =>
    {
        Start(key);
        task(() =>
        {
            End(key);
            done();
        });
    };

    /// <summary>A task that is a step of something that is being measured.</summary>
    public static SrvnTask.Action Step(string key, string message, SrvnTask.Action task) => done => task(() =>
    {
        Progress(key, message);
        done();
    });

    private static void _Log(string label, Stopwatch stopwatch) =>
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"[{(float)GameClock.RealTime:0.00}]{label} : {stopwatch.Elapsed.TotalMilliseconds:0.00} ms"));

    /// <summary>Measures until it is disposed of.</summary>
    public sealed class Scope : IDisposable
    {
        private readonly string _Key;

        /// <param name="key">None: a name of its own.</param>
        public Scope(string? key = null) => Start(_Key = key ?? Guid.NewGuid().ToString());

        public void Dispose() => End(_Key);
    }
}
