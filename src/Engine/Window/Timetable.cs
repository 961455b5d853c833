using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Window;

/// <summary>Has frames come at even distances: a wait that lasted too long shortens the next one.</summary>
public sealed class Timetable
{
    private TimeSpan _due;

    /// <summary>How long to wait for the next frame. Neither a long pause nor frames that came without waiting leave anything to make up for.</summary>
    public TimeSpan WaitAt(TimeSpan now)
    {
        var frame = TimeSpan.FromSeconds(1.0 / GameClock.TargetFrameRate);
        var next = _due + frame;
        _due = next < now - frame ? now : next > now + frame ? now + frame : next;
        return _due - now;
    }
}
