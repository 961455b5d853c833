using Clubroom.Engine.Input;

namespace RvAppBase;

/// <summary>Actions behind a key; the last one pushed answers it.</summary>
public interface IEventStack
{
    void Push(Action? action, string key = "");

    /// <summary>Removes the last action pushed under a key, or else the last one at all.</summary>
    Action? Pop(string key = "");

    void Clear();

    void ClearScene();

    void Lock();

    void UnLock();
}

/// <summary>Lends the back key of the screen that plays a story to the story's commands.</summary>
public sealed class AndroidBackData
{
    public Action<Action?, string>? SetAndroidBack;
    public Action<string>? DeleteAndroidBack;
}

/// <summary>The back actions of one scene, the oldest first.</summary>
internal sealed class KeyInputEventStack
{
    private readonly List<(string Key, Action? Action)> _StackEvents = [];

    public int Count => _StackEvents.Count;

    public void Push(Action? action, string key) => _StackEvents.Add((key, action));

    public Action? Pop(string key)
    {
        if (_StackEvents.Count == 0)
            return null;
        var index = key == "" ? -1 : _StackEvents.FindLastIndex(e => e.Key == key);
        if (index < 0)
            index = _StackEvents.Count - 1;
        var action = _StackEvents[index].Action;
        _StackEvents.RemoveAt(index);
        return action;
    }

    public bool Has(string key) => _StackEvents.Exists(e => e.Key == key);

    public void Clear() => _StackEvents.Clear();

    /// <summary>Runs the top action, or the given one if there is none. The action removes itself.</summary>
    public void Exec(Action onCallEventEmpty)
    {
        if (_StackEvents.Count == 0)
            onCallEventEmpty();
        else
            _StackEvents[^1].Action?.Invoke();
    }
}

/// <summary>The stacks of all scenes. Clearing and locking reach every scene, the rest the current one.</summary>
internal sealed class SceneKeyInputEventStack : IEventStack
{
    private readonly Dictionary<SceneId, KeyInputEventStack> _scenes = [];

    public bool InputLock { get; private set; }

    /// <summary>How many actions wait in all scenes.</summary>
    public int Count => _scenes.Values.Sum(stack => stack.Count);

    private KeyInputEventStack Current
    {
        get
        {
            var scene = SceneId.GetCurrentScene;
            if (!_scenes.TryGetValue(scene, out var stack))
                _scenes[scene] = stack = new();
            return stack;
        }
    }

    public void Push(Action? action, string key = "") => Current.Push(action, key);

    public Action? Pop(string key = "") => Current.Pop(key);

    public bool Has(string key) => Current.Has(key);

    public void Clear() => _scenes.Clear();

    public void ClearScene() => Current.Clear();

    public void Lock() => InputLock = true;

    public void UnLock() => InputLock = false;

    public void Exec(Action onCallEventEmpty) => Current.Exec(onCallEventEmpty);
}

/// <summary>Answers the back key: the actions that screens pushed, or else the question whether to quit.</summary>
public static class RvbKeyInputManager
{
    private static readonly SceneKeyInputEventStack Escape = new();
    private static bool _isPressed;

    /// <summary>The stack behind the back key.</summary>
    internal static SceneKeyInputEventStack BackKey => Escape;

    /// <summary>Whether the back key is read. A scene's main controller switches it on.</summary>
    public static bool IsStarted { get; private set; }

    public static void Init() => IsStarted = true;

    public static void StopProcess() => IsStarted = false;

    /// <summary>Reads the key; the pointer module calls it before its own work.</summary>
    internal static void Process(bool isLocked)
    {
        // A key held since before a lock does nothing when it is released after it.
        if (!IsStarted || isLocked || Escape.InputLock)
        {
            _isPressed = false;
            return;
        }
        _isPressed |= RawInput.WentDown(Key.Escape);
        if (!_isPressed || !RawInput.WentUp(Key.Escape))
            return;
        _isPressed = false;
        InputInterfaceBase.LockForNow();
        Escape.Exec(AskToQuit);
        ViewMono.RefreshAll();
    }

    private static void AskToQuit()
    {
        BindHierarchy.Action<ApplicationQuitController>(R.Hierarchies.ApplicationQuit, c => c.ActionArgs = ControllerAction.Start);
        BindHierarchy.Action<Clubroom.Client.Screens.Title.TitleBackController>(R.Hierarchies.TitleBack, c => c.ActionArgs = ControllerAction.Start);
    }
}
