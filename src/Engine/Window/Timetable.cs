using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Window;

/// <summary>Has frames come at even distances: a wait that lasted too long shortens the next one.</summary>
public sealed class Timetable
{
    private TimeSpan _due;

    /// <summary>How long to wait for the next frame. What is more than a frame late isn't made up for.</summary>
    public TimeSpan WaitAt(TimeSpan now)
    {
        var frame = TimeSpan.FromSeconds(1.0 / GameClock.TargetFrameRate);
        _due = _due + frame > now - frame ? _due + frame : now;
        return _due - now;
    }
}
