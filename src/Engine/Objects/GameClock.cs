namespace Clubroom.Engine.Objects;

/// <summary>The only clock of the game: it runs by itself in the program and by hand in tests.</summary>
public static class GameClock
{
    /// <summary>The fixed step, in seconds.</summary>
    public const float StepTime = 0.02f;

    /// <summary>Longer frames count as this long, so that nothing on a timeline is jumped over.</summary>
    public const float LongestFrame = 1 / 3f;

    /// <summary>How many frames have begun.</summary>
    public static int Frame { get; private set; }

    /// <summary>How long the last frame took in game time.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>How long the last frame took whatever <see cref="Speed"/> says.</summary>
    public static float UnscaledFrameTime { get; private set; }

    /// <summary>Game time since the start.</summary>
    public static double Time { get; private set; }

    /// <summary>Seconds since the start.</summary>
    public static double RealTime { get; private set; }

    /// <summary>How fast game time passes.</summary>
    public static float Speed { get; set; } = 1;

    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>Nobody watches, as behind a loading screen: frames are to pass, not to last.</summary>
    public static bool IsHurried { get; set; }

    /// <summary>The device's clock.</summary>
    public static DateTimeOffset Now => Device();

    /// <summary>Where <see cref="Now"/> comes from; tests put their own time here.</summary>
    public static Func<DateTimeOffset> Device { get; set; } = () => DateTimeOffset.Now;

    internal static void Advance(double seconds)
    {
        Frame++;
        RealTime += seconds;
        UnscaledFrameTime = (float)Math.Clamp(seconds, 0, LongestFrame);
        FrameTime = UnscaledFrameTime * Speed;
        Time += FrameTime;
    }
}

/// <summary>Knows how long ago it was, the computer's sleep included: the game's clock stands still meanwhile.</summary>
public readonly record struct Moment(double RealTime, DateTimeOffset DeviceTime)
{
    public static Moment Now => new(GameClock.RealTime, GameClock.Now);

    /// <summary>The device's clock may have been set back since, never the game's.</summary>
    public double SecondsAgo => Math.Max(GameClock.RealTime - RealTime, (GameClock.Now - DeviceTime).TotalSeconds);
}
