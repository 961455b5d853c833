using Clubroom.Client.Media.Animation;

namespace RvAppBase;

/// <summary>A queue of animations that a view model wants its element to play, by the keys of the element's set.</summary>
public sealed class AnimModel : IElementModel
{
    private static long _lastId = -1;

    private readonly List<AnimModelItem> _items = [];

    public enum States
    {
        Play = 0,
        Pause = 1,
        Skip = 2,
        Replay = 3,
    }

    /// <summary>Names one run of the model: a replay gets another.</summary>
    public long InstanceId { get; private set; } = ++_lastId;

    /// <summary>What the queue does; screens steer it here, and by what their completion functions answer.</summary>
    public States State { get; set; }

    /// <summary>The key that was started last.</summary>
    public string? CurrentKey { get; internal set; }

    public int Count => _items.Count;

    /// <summary>Whether it plays itself again and again, and so keeps nobody waiting.</summary>
    internal bool IsEndless { get; private set; }

    internal List<string> StopList { get; } = [];

    internal AnimModelItem this[int index] => _items[index];

    /// <summary>Plays a key for ever; no tap waits for it.</summary>
    /// <param name="onTurn">Called after each turn.</param>
    public static AnimModel Endless(string key, Action? onTurn = null) => new AnimModel { IsEndless = true }.Add(key, onComplete: () =>
    {
        onTurn?.Invoke();
        return States.Replay;
    });

    /// <summary>Plays a key; what follows waits for its end.</summary>
    /// <param name="onStart">Asked just before; false passes the key over.</param>
    /// <param name="onComplete">Says how the queue goes on.</param>
    /// <param name="timeScale">Below 0 the clip runs backwards.</param>
    public AnimModel Add(string key, Func<bool>? onStart = null, Func<States>? onComplete = null, float timeScale = 1) =>
        Append(new(key, onStart, onComplete, timeScale, IsWait: true));

    /// <summary>Plays a key; what follows starts in the next frame.</summary>
    public AnimModel Set(string key, Func<bool>? onStart = null, Func<States>? onComplete = null, float timeScale = 1) =>
        Append(new(key, onStart, onComplete, timeScale, IsWait: false));

    /// <summary>Called when everything before has ended.</summary>
    public AnimModel OnComplete(Action action) => Append(new(null, null, null, 1, false) { OnCompleteAll = action });

    /// <summary>Has the tap that led to it lock the input until everything before has ended.</summary>
    public AnimModel HoldTap() => OnComplete(() => { });

    /// <summary>Ends a key, of this model or of any other that plays on the same set.</summary>
    public void Stop(string key)
    {
        if (_items.Find(item => item.Key == key) is { } item)
            item.IsStop = true;
        else if (!StopList.Contains(key))
            StopList.Add(key);
    }

    public void Reset()
    {
        (InstanceId, IsEndless) = (++_lastId, true);
        State = States.Play;
        _items.ForEach(item => item.Reset());
    }

    public void Show(SceneObject target, bool isChanged, bool isSync)
    {
        if (target.Get<AnimationSet>() is { } set)
            AnimationManager.Start(set.Data, this);
        else if (target.Get<ClipPlayer>() is { } player)
            AnimationManager.Start(player, this);
        else
            throw new InvalidOperationException($"{target.Name} has nothing that plays '{_items.FirstOrDefault()?.Key}': it needs a ClipPlayer or an AnimationSet.");
    }

    internal void RequestStop(string key)
    {
        if (_items.Find(item => item.Key == key) is { } item)
            item.IsStop = true;
    }

    private AnimModel Append(AnimModelItem item)
    {
        _items.Add(item);
        return this;
    }
}

/// <summary>One animation of a queue, or a mark that calls back when all before it have ended.</summary>
internal sealed record AnimModelItem(string? Key, Func<bool>? OnStart, Func<AnimModel.States>? OnComplete, float TimeScale, bool IsWait)
{
    public Action? OnCompleteAll { get; init; }

    public bool IsStop { get; set; }

    public bool IsStopComplete { get; set; }

    public bool PlayStart { get; set; }

    public bool IsComplete { get; set; }

    public void Reset() => IsStop = IsStopComplete = PlayStart = IsComplete = false;
}
