using System.Collections;
using Clubroom.Client.Media.Animation;

namespace RvAppBase.Adv;

/// <summary>Names the word by which scripts call a command.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AdvCommandAttribute(string phrase) : Attribute
{
    public string Phrase { get; } = phrase;

    /// <summary>Tells writers of stories what the command does.</summary>
    public string Description { get; set; } = "";
}

/// <summary>Marks a field that takes an object of the scene: the one that the command's element in <see cref="AdvSerializedObject"/> names.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AdvHierarchyItemAttribute : Attribute;

/// <summary>
/// What a script can have done. What happens at once is done in <see cref="_Complete"/>; what takes time runs in
/// <see cref="_Exec"/>, and <see cref="_Complete"/> brings it to its end, also when it never ran.
/// </summary>
public abstract class AdvCommandBase
{
    private Routine? _MainCoroutine;
    private Routine? _ExecCoroutine;
    private bool _IsCompleted;
    private Action? _OnComplete;

    /// <summary>Whether a tap may cut the command short.</summary>
    protected internal virtual bool _CanSkip => false;

    /// <summary>Whether a page whose step ends with the command is spoken, and so waits for the voice instead of the reader.</summary>
    protected internal virtual bool _IsSpoken => false;

    /// <summary>Prepares the command for the start of its page.</summary>
    public void Init()
    {
        (_IsCompleted, _OnComplete) = (false, null);
        _Init();
    }

    public IReadOnlyDictionary<string, Type> GetAssetPaths(AdvBehaviour behaviour) => _GetAssetPaths(behaviour);

    /// <summary>Runs the command, unless it was completed before its turn came.</summary>
    public void Exec(AdvBehaviour behaviour, Action onComplete)
    {
        if (_IsCompleted)
        {
            onComplete();
            return;
        }
        _OnComplete = onComplete;
        _MainCoroutine = Routines.Start(Run(behaviour));
    }

    public void Skip(AdvBehaviour behaviour)
    {
        if (_CanSkip)
            Complete(behaviour);
    }

    public void Pause(AdvBehaviour behaviour) => _Pause(behaviour);

    public void Resume(AdvBehaviour behaviour) => _Resume(behaviour);

    /// <summary>Brings the command to its end, once.</summary>
    public void Complete(AdvBehaviour behaviour)
    {
        Stop();
        if (!_IsCompleted)
        {
            // What follows may complete the page that the command stands on.
            _IsCompleted = true;
            Try(() => _Complete(behaviour));
        }
        var onComplete = _OnComplete;
        _OnComplete = null;
        onComplete?.Invoke();
    }

    /// <summary>Ends the command where it stands, with all that it works on gone.</summary>
    internal void Stop()
    {
        _MainCoroutine?.Stop();
        _ExecCoroutine?.Stop();
    }

    /// <summary>The assets that the command needs, with their types.</summary>
    protected virtual IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => System.Collections.ObjectModel.ReadOnlyDictionary<string, Type>.Empty;

    protected virtual void _Init() { }

    protected virtual IEnumerator _Exec(AdvBehaviour behaviour)
    {
        yield break;
    }

    protected virtual void _Pause(AdvBehaviour behaviour) => Complete(behaviour);

    protected virtual void _Resume(AdvBehaviour behaviour) { }

    protected virtual void _Complete(AdvBehaviour behaviour) { }

    protected static Dictionary<string, Type> Asset<T>(string path) => new() { [path] = typeof(T) };

    /// <summary>Plays a clip and lasts as long as it does.</summary>
    protected static IEnumerator PlayToEnd(ClipPlayer? player, string clip, float timeScale = 1)
    {
        player.Play(clip, timeScale, null);
        while (player.OrNull()?.IsPlaying == true)
            yield return null;
    }

    /// <summary>Shows how a clip ends, whether it has played or is just playing.</summary>
    protected static void ShowEnd(ClipPlayer? player, string clip, bool isReverse = false)
    {
        player.OrNull()?.StopSafe();
        if (isReverse)
            player.SetFirst(clip);
        else
            player.SetLast(clip);
    }

    private IEnumerator Run(AdvBehaviour behaviour)
    {
        _ExecCoroutine = Routines.Start(Guarded(_Exec(behaviour)));
        while (!_ExecCoroutine.IsDone)
            yield return null;
        Complete(behaviour);
    }

    /// <summary>A command that fails must not hold the story up for ever: it ends, and the story goes on.</summary>
    private IEnumerator Guarded(IEnumerator steps)
    {
        while (Try(steps.MoveNext))
            yield return steps.Current is IEnumerator inner ? Guarded(inner) : steps.Current;
    }

    private bool Try(Func<bool> act)
    {
        try
        {
            return act();
        }
        catch (Exception error)
        {
            Log.Error($"[ADV] {GetType().Name} ( {this} ) failed: {error.Message}");
            return false;
        }
    }

    private void Try(Action act) => Try(() =>
    {
        act();
        return true;
    });
}

/// <summary>Keeps what the commands of one story have made, such as its characters or its sounds.</summary>
public abstract class AdvInstanceManagerBase
{
    /// <summary>Removes everything, at the story's end.</summary>
    public virtual void Dispose() { }
}

/// <summary>Runs what commands leave behind when their page is over; it ends with the story.</summary>
public sealed class CoroutineInstanceManager : AdvInstanceManagerBase
{
    private readonly List<Routine> _coroutines = [];

    public void StartPlay(IEnumerator steps) => _coroutines.Add(Routines.Start(steps));

    public override void Dispose()
    {
        _coroutines.ForEach(routine => routine.Stop());
        _coroutines.Clear();
    }
}

/// <summary>
/// Says which objects of the scene the commands of stories work with: an element for each class of commands, whose
/// attributes fill the fields that are marked with <see cref="AdvHierarchyItemAttribute"/>.
/// </summary>
public sealed class AdvSerializedObject : Component
{
    public AdvCommandBase[] Commands = [];

    /// <summary>Hands a command its objects.</summary>
    public void Bind(AdvCommandBase command)
    {
        if (Array.Find(Commands, known => known.GetType().IsInstanceOfType(command)) is not { } scene)
            return;
        foreach (var field in command.GetType().GetFields().Where(field => field.IsDefined(typeof(AdvHierarchyItemAttribute), false)))
            field.SetValue(command, field.GetValue(scene));
    }
}
