using System.Collections;

namespace Clubroom.Engine.Objects;

/// <summary>What a routine yields to go on later than in the next frame.</summary>
public abstract class Wait
{
    /// <summary>Until the next fixed step.</summary>
    public static readonly Wait Step = new Phase();

    /// <summary>Until the frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new Phase();

    public static Wait Seconds(float seconds) => new Until(GameClock.Time + seconds, () => GameClock.Time);

    /// <summary>Seconds that pass whatever the game's speed is.</summary>
    public static Wait RealSeconds(float seconds) => new Until(GameClock.RealTime + seconds, () => GameClock.RealTime);

    public static Wait For(Func<bool> condition) => new Condition(condition);

    internal abstract bool IsOver { get; }

    private sealed class Phase : Wait
    {
        internal override bool IsOver => true;
    }

    private sealed class Until(double end, Func<double> clock) : Wait
    {
        // Frame times add up with tiny errors; a wait of half a second ends with its thirtieth frame.
        internal override bool IsOver => clock() >= end - 1e-5;
    }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver => condition();
    }
}

/// <summary>A step-wise routine on its way; another routine can yield it to wait for its end.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private object? _waitsFor;
    private int _lastFrame;

    internal Routine(IEnumerator steps) => _steps.Push(steps);

    public bool IsDone { get; private set; }

    /// <summary>Ends the routine at once, also from inside itself.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Runs the next part if the routine waits for this phase of the frame.</summary>
    internal void Resume(Wait? phase)
    {
        if (IsDone || (_waitsFor == Wait.Step || _waitsFor == Wait.EndOfFrame ? _waitsFor : null) != phase)
            return;
        if (phase is null && (_lastFrame == GameClock.Frame || _waitsFor is Wait { IsOver: false } or Routine { IsDone: false }))
            return;
        Run();
    }

    internal void Run()
    {
        _lastFrame = GameClock.Frame;
        try
        {
            while (!IsDone)
            {
                if (!_steps.Peek().MoveNext())
                {
                    _steps.Pop();
                    if (_steps.Count == 0)
                        IsDone = true;
                    continue;
                }
                _waitsFor = _steps.Peek().Current;
                if (_waitsFor is not IEnumerator inner)
                    return;
                _steps.Push(inner);
            }
        }
        catch (Exception exception)
        {
            IsDone = true;
            // The steps that waited for the one that failed clean up as well.
            while (_steps.TryPop(out var step))
                (step as IDisposable)?.Dispose();
            Log.Error($"A routine failed: {exception.Message}", exception);
        }
    }
}

/// <summary>
/// Runs step-wise routines: the first part inside the call that starts them, then a part each frame.
/// They outlive whoever started them; stop them when that one goes.
/// </summary>
public static class Routines
{
    private static readonly List<Routine> Running = [];

    public static Routine Start(IEnumerator steps)
    {
        var routine = new Routine(steps);
        routine.Run();
        if (!routine.IsDone)
            Running.Add(routine);
        return routine;
    }

    internal static void Resume(Wait? phase = null)
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
            Running[i].Resume(phase);
        Running.RemoveAll(r => r.IsDone);
    }
}
