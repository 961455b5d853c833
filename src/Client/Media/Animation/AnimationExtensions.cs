using System.Collections;

namespace Clubroom.Client.Media.Animation;

/// <summary>Drives clips frame by frame, so that a slow frame never makes them jump, and tells when they have ended.</summary>
public static class AnimationExtensions
{
    public const int ANIMATION_UNDER_LIMIT_FPS = 30;

    private static readonly Dictionary<ClipState, Drive> Driven = [];

    /// <summary>Plays a clip from its beginning, or backwards from its end. A clip that does not exist has ended at once.</summary>
    public static void Play(this ClipPlayer? player, string clip, float timeScale = 1, Action? callback = null, bool isSkip = false)
    {
        if (player.GetStateSafe(clip) is not { } state)
        {
            Log.Warning($"{player?.Name ?? "An object that is gone"} has no clip '{clip}' to play.");
            callback?.Invoke();
            return;
        }

        var start = timeScale < 0 ? state.Length : 0;
        if (Driven.TryGetValue(state, out var drive))
        {
            drive.Take(start, timeScale, callback, isSkip)?.Invoke();
            return;
        }
        Driven[state] = drive = new Drive(player!, state);
        drive.Take(start, timeScale, callback, isSkip);
        Routines.Start(Run(drive));
    }

    /// <summary>Poses a clip at a time and leaves it at that.</summary>
    public static void Sample(this ClipPlayer? player, string clip, float time)
    {
        if (player.GetStateSafe(clip) is not { } state)
            return;
        if (Driven.TryGetValue(state, out var drive))
            drive.Time = time;
        Pose(player!, state, time);
    }

    public static void SetFirst(this ClipPlayer? player, string clip) => player.Sample(clip, 0);

    public static void SetLast(this ClipPlayer? player, string clip) => player.Sample(clip, player.GetStateSafe(clip)?.Length ?? 0);

    /// <summary>Halts all clips that play, driven ones and others.</summary>
    public static void Pause(this ClipPlayer player) => SetPaused(player, true);

    public static void Resume(this ClipPlayer player) => SetPaused(player, false);

    /// <summary>Ends a clip where it stands, without calling back.</summary>
    public static void StopSafe(this ClipPlayer player)
    {
        foreach (var state in player.States)
        {
            if (Driven.Remove(state, out var drive))
                drive.IsOver = true;
        }
        player.Stop();
    }

    public static ClipState? GetStateSafe(this ClipPlayer? player, string clip) => player.IsAlive() ? player[clip] : null;

    /// <summary>Forgets the clips of objects that are gone.</summary>
    public static void Reset()
    {
        foreach (var (state, drive) in Driven.Where(d => !d.Value.Player.IsAlive()).ToArray())
        {
            drive.IsOver = true;
            Driven.Remove(state);
        }
    }

    private static void SetPaused(ClipPlayer player, bool isPaused)
    {
        foreach (var state in player.States)
        {
            if (Driven.TryGetValue(state, out var drive))
                drive.IsPaused = isPaused;
            else if (state.IsOn)
                player.Enabled = !isPaused;
        }
    }

    private static void Pose(ClipPlayer player, ClipState state, float time)
    {
        var wasOn = state.IsOn;
        (state.IsOn, state.Weight, state.Time) = (true, 1, time);
        player.Sample();
        state.IsOn = wasOn;
    }

    private static IEnumerator Run(Drive drive)
    {
        var (player, state) = (drive.Player, drive.State);
        (state.IsOn, state.Weight, state.Speed) = (true, 1, 0);
        Pose(player, state, drive.Time);
        while (!drive.IsSkip)
        {
            yield return null;
            if (drive.IsOver || !player.IsAlive())
                break;
            if (drive.IsPaused || drive.Speed == 0)
                continue;
            drive.Time += drive.Speed * Math.Min(GameClock.FrameTime, 1f / ANIMATION_UNDER_LIMIT_FPS);
            if (drive.Time < 0 || drive.Time > state.Length)
            {
                if (!state.IsLooping || state.Length <= 0)
                    break;
                drive.Time -= MathF.Floor(drive.Time / state.Length) * state.Length;
            }
            Pose(player, state, drive.Time);
        }
        if (drive.IsOver)
            yield break;

        Driven.Remove(state);
        if (player.IsAlive())
        {
            Pose(player, state, drive.Speed < 0 ? 0 : state.Length);
            state.IsOn = false;
        }
        state.Speed = 1;
        drive.Callback?.Invoke();
    }

    /// <summary>A clip that a routine moves on.</summary>
    private sealed class Drive(ClipPlayer player, ClipState state)
    {
        public ClipPlayer Player => player;

        public ClipState State => state;

        public float Time { get; set; }

        public float Speed { get; private set; }

        public bool IsPaused { get; set; }

        public bool IsSkip { get; private set; }

        public bool IsOver { get; set; }

        public Action? Callback { get; private set; }

        /// <summary>Starts anew with other settings; gives the callback of the run that this one replaces.</summary>
        public Action? Take(float start, float speed, Action? callback, bool isSkip)
        {
            var replaced = Callback;
            (Time, Speed, Callback, IsSkip) = (start, speed, callback, isSkip);
            return replaced;
        }
    }
}
