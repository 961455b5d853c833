/*
 * Turns the window's focus, pause and quit events into one AppStatus form and passes them to the
 * callbacks registered for that event.
 */
using Clubroom.Engine.Window;

namespace Clubroom.Client.Platform;

public enum AppEvent
{
    Focus = 0,
    Pause = 1,
    Quit = 2,
}

public enum AppStatus
{
    Play = 0,
    Stop = 1,
}

/// <summary>Tells parts without an object in the scene when the player looks elsewhere, puts the game away or ends it.</summary>
public static class OnApplicationManager
{
    /// <summary>
    /// Every defined event gets its list up front, so adding and removing need no check for a
    /// missing key.
    /// </summary>
    private static readonly Dictionary<AppEvent, List<Action<AppStatus>>> _CallbackList = Enum.GetValues<AppEvent>().ToDictionary(e => e, _ => new List<Action<AppStatus>>());

    /// <summary>
    /// Runs once, on first use of the class.
    /// </summary>
    static OnApplicationManager()
    {
        App.FocusChanged += hasFocus => Tell(AppEvent.Focus, hasFocus ? AppStatus.Play : AppStatus.Stop);
        App.PauseChanged += isPaused => Tell(AppEvent.Pause, isPaused ? AppStatus.Stop : AppStatus.Play);
        App.Quitting += () => Tell(AppEvent.Quit, AppStatus.Stop);
    }

    /// <summary>Added twice, a callback runs twice.</summary>
    public static void AddCallback(AppEvent appEvent, Action<AppStatus> callback) => _CallbackList[appEvent].Add(callback);

    /// <summary>
    /// Takes out one registration, and needs an equal delegate: a lambda written anew does not
    /// match.
    /// </summary>
    public static void Remove(AppEvent appEvent, Action<AppStatus> callback) => _CallbackList[appEvent].Remove(callback);

    public static void Remove(AppEvent appEvent) => _CallbackList[appEvent].Clear();

    public static void RemoveAll()
    {
        foreach (var callbacks in _CallbackList.Values)
            callbacks.Clear();
    }

    private static void Tell(AppEvent appEvent, AppStatus status)
    {
        // The copy lets a callback add or remove callbacks while the loop runs; such changes count
        // from the next event.
        foreach (var callback in _CallbackList[appEvent].ToArray())
            callback(status);
    }
}
