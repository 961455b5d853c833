using Clubroom.Client.Media.Animation;

namespace RvAppBase;

/// <summary>
/// The framework's entry to the lock on the player's input. Whoever writes to it decides. The lock of a tap or of the
/// back key ends by itself, once all is over that has begun since.
/// </summary>
public static class InputInterfaceBase
{
    /// <summary>What a tap leads to has begun after so many frames.</summary>
    private const int QuietFrames = 2;

    /// <summary>The frame since which a lock waits for its end; none if somebody else ends it.</summary>
    private static int? _since;
    private static int _quiet;

    /// <summary>Swallows all input while set, ending gestures under way. One flag: the last writer wins.</summary>
    public static bool InputLock
    {
        set
        {
            _since = null;
            if (RvbInputModule.Current is { } module)
                module.IsLocked = value;
            else if (Scene.Active.Name != "empty")
                Log.Warning($"The scene '{Scene.Active.Name}' has no event system to lock.");
        }
        get => RvbInputModule.Current?.IsLocked ?? false;
    }

    /// <summary>Locks input until nothing that begins from now on is under way, or somebody writes to the lock.</summary>
    public static void LockForNow()
    {
        InputLock = true;
        EndByItself();
    }

    /// <summary>Has a lock that stands end like that of a tap.</summary>
    internal static void EndByItself() => (_since, _quiet) = (GameClock.Frame, 0);

    /// <summary>Something was handed over that will only begin to act.</summary>
    internal static void GoOn() => _quiet = 0;

    /// <summary>Looks once a frame whether the lock has served.</summary>
    internal static void Update()
    {
        if (_since is not { } frame)
            return;
        if (IsBusySince(frame))
            _quiet = 0;
        else if (++_quiet > QuietFrames)
            InputLock = false;
    }

    private static bool IsBusySince(int frame) =>
        ApiConnection.GetOpenCount > 0 || ViewMono.AwaitsTimerSince(frame) || AnimationManager.IsAwaitedSince(frame)
        // After an error, what the scene still lacks may never come.
        || (!ControllerBase.HasFailed && (MovieModel.LoadingCount > 0 || ControllerBase.IsLoadingTables || MainController.IsChanging || ChildController.IsLoading));
}
