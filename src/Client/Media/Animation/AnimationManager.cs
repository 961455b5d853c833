using System.Runtime.CompilerServices;

namespace Clubroom.Client.Media.Animation;

/// <summary>Moves every queue of animations one step a frame.</summary>
public sealed class AnimationManager : Component
{
    private static readonly List<AnimData> Running = [];
    private static readonly HashSet<long> InstanceDB = [];
    private static readonly ConditionalWeakTable<ClipPlayer, AnimationSetData> BareSets = [];
    private static AnimationManager? _instance;

    /// <summary>Plays a model on a player without a set: its keys are the player's clips.</summary>
    public static void Start(ClipPlayer player, AnimModel model) =>
        Start(BareSets.GetValue(player, _ => new([.. player.States.Select(s => new AnimationKey { Key = s.Name, Player = player })])), model);

    /// <summary>Starts a model once; views ask for it on every refresh. A replay starts it anew.</summary>
    public static void Start(AnimationSetData set, AnimModel model)
    {
        if (model.State == AnimModel.States.Replay)
        {
            Running.RemoveAll(run => run.AnimModel == model);
            InstanceDB.Remove(model.InstanceId);
            model.Reset();
        }
        if (!InstanceDB.Add(model.InstanceId))
            return;
        Running.Add(new AnimData(set, model));
        if (_instance.IsAlive())
            return;
        _instance = new SceneObject(nameof(AnimationManager)).Add<AnimationManager>();
        _instance.Owner.MoveTo(Scene.Persistent);
    }

    /// <summary>Halts or goes on with all that moves on an object and below it.</summary>
    public static void SetPaused(SceneObject target, bool isPaused)
    {
        foreach (var player in target.GetBelow<ClipPlayer>(withInactive: true))
        {
            if (isPaused)
                player.Pause();
            else
                player.Resume();
        }
        foreach (var particles in target.GetBelow<Particles>(withInactive: true))
        {
            if (isPaused)
                particles.Pause();
            else
                particles.Play();
        }
    }

    /// <summary>Whether somebody waits for the end of an animation that was started in a frame or later.</summary>
    internal static bool IsAwaitedSince(int frame) => Running.Exists(run => run.StartedIn >= frame && run.IsAwaited);

    public static void Reset()
    {
        Running.Clear();
        InstanceDB.Clear();
        BareSets.Clear();
    }

    protected override void OnFrame()
    {
        if (!ControllerBase.IsComponentEnabled)
            return;
        foreach (var run in Running.ToArray())
        {
            StopOthers(run);
            var isOver = true;
            GameLoop.Guard(this, () => isOver = !run.Step());
            if (isOver)
                Running.Remove(run);
        }
    }

    /// <summary>A key to be stopped that the model does not hold itself belongs to another one on the same set.</summary>
    private static void StopOthers(AnimData run)
    {
        foreach (var key in run.AnimModel.StopList)
        {
            foreach (var other in Running.Where(r => r.AnimationSet == run.AnimationSet))
                other.AnimModel.RequestStop(key);
        }
        run.AnimModel.StopList.Clear();
    }
}

/// <summary>One queue on its way through a set of animations.</summary>
internal sealed class AnimData(AnimationSetData set, AnimModel model)
{
    /// <summary>For each clip whose end is still to come, who plays it.</summary>
    private readonly List<ClipPlayer?> _playing = [];
    private AnimModel.States _currentState;
    private int _currentIndex;
    // The queue ends two frames after its last clip: a screen may still add to it from a completion.
    private int _timer;
    private Particles[] _halted = [];

    public AnimationSetData AnimationSet => set;

    public AnimModel AnimModel => model;

    public int StartedIn { get; } = GameClock.Frame;

    /// <summary>Whether a completion is still to come. While a clip goes round, that of the whole queue never does.</summary>
    public bool IsAwaited
    {
        get
        {
            var items = Enumerable.Range(0, model.Count).Select(i => model[i]).Where(item => !item.IsComplete && !item.IsStop).ToArray();
            var isEndless = Array.Exists(items, GoesRound);
            return model.State != AnimModel.States.Pause && !model.IsEndless
                && Array.Exists(items, item => item.Key is null ? !isEndless : item.OnComplete is not null && !GoesRound(item));
        }
    }

    /// <summary>Does this frame's work; false once everything has ended.</summary>
    public bool Step()
    {
        if (_currentIndex >= model.Count)
        {
            _timer--;
            if (_playing.Count == 0 && _timer <= 0)
            {
                CompleteAll();
                return false;
            }
            _currentIndex = 0;
        }

        var item = model[_currentIndex];
        if (item is { IsStop: true, IsStopComplete: false })
        {
            Stop(item);
            _currentIndex++;
            return true;
        }
        FollowState();
        switch (model.State)
        {
            case AnimModel.States.Pause:
                break;
            case AnimModel.States.Skip:
                Skip();
                break;
            default:
                Advance(item);
                break;
        }
        return true;
    }

    private void Advance(AnimModelItem item)
    {
        if (item.Key is null)
        {
            if (_playing.Count == 0)
                Complete(item);
            _currentIndex++;
        }
        else if (item.PlayStart)
        {
            if (!item.IsWait || item.IsComplete || item.IsStop || !IsPlaying(item))
                _currentIndex++;
        }
        else if (item.OnStart is not null && !AskToStart(item))
        {
            _currentIndex++;
        }
        else
        {
            Play(item);
        }
    }

    /// <summary>Brings the queue to its end poses, up to a key whose start the screen wants to see.</summary>
    private void Skip()
    {
        for (var isFirst = true; _currentIndex < model.Count && model.State == AnimModel.States.Skip; isFirst = false, _currentIndex++)
        {
            var item = model[_currentIndex];
            if (item.Key is null)
            {
                Complete(item);
                continue;
            }
            if (!item.PlayStart && !isFirst && item.OnStart is not null && AskToStart(item))
            {
                model.State = AnimModel.States.Play;
                Play(item);
                return;
            }
            var key = set.Find(item.Key);
            if (key.Player.GetStateSafe(key.ClipName) is { IsLooping: true })
                Halt(key.Player!);
            else
                key.Player.SetLast(key.ClipName);
            SetActive(key, key.PlayEndActive);
            item.PlayStart = true;
            Finish(item);
        }
    }

    private static bool AskToStart(AnimModelItem item)
    {
        var isWanted = item.OnStart!();
        ViewMono.RefreshAll();
        return isWanted;
    }

    private void Play(AnimModelItem item)
    {
        model.CurrentKey = item.Key;
        var key = set.Find(item.Key!);
        (_timer, item.PlayStart) = (2, true);
        _playing.Add(key.Player);
        if (key.Player.IsAlive())
        {
            if (set.PlayLog.Remove(key.Player, out var reverted))
                key.Player.SetFirst(reverted);
            SetActive(key, key.PlayStartActive);
            if (key.PlayRevert)
                set.PlayLog[key.Player] = key.ClipName;
        }
        key.Player.Play(key.ClipName, item.TimeScale, () => End(item, key));
    }

    private void End(AnimModelItem item, AnimationKey key)
    {
        _playing.Remove(key.Player);
        // Skipped meanwhile: what came after it has decided what is seen.
        if (item.IsComplete)
            return;
        if (key.Player.IsAlive())
        {
            if (key.PlayRevert)
                key.Player.SetFirst(key.ClipName);
            SetActive(key, key.PlayEndActive);
        }
        if (!item.IsStop)
            Finish(item);
    }

    private void Finish(AnimModelItem item)
    {
        if (item.IsComplete)
            return;
        item.IsComplete = true;
        if (item.OnComplete is null)
            return;
        model.State = item.OnComplete();
        ViewMono.RefreshAll();
    }

    private void Stop(AnimModelItem item)
    {
        item.IsStopComplete = true;
        if (item.Key is null || set.Find(item.Key) is not { Player: { } player } key || !player.IsAlive())
            return;
        Halt(player);
        SetActive(key, key.PlayEndActive);
    }

    /// <summary>None of its clips will tell its end.</summary>
    private void Halt(ClipPlayer player)
    {
        player.StopSafe();
        _playing.RemoveAll(other => other == player);
    }

    private void CompleteAll()
    {
        for (var i = 0; i < model.Count; i++)
        {
            if (model[i].Key is null)
                Complete(model[i]);
        }
    }

    private static void Complete(AnimModelItem item)
    {
        if (item.IsComplete)
            return;
        item.IsComplete = true;
        item.OnCompleteAll!();
        ViewMono.RefreshAll();
    }

    private bool IsPlaying(AnimModelItem item) =>
        set.Find(item.Key!) is var key && key.Player.GetStateSafe(key.ClipName) is { IsOn: true };

    private bool GoesRound(AnimModelItem item) =>
        item.Key is { } name && set.Find(name) is var key && key.Player.GetStateSafe(key.ClipName) is { IsLooping: true };

    private void FollowState()
    {
        if (_currentState == model.State)
            return;
        _currentState = model.State;
        if (_currentState == AnimModel.States.Pause)
            Pause();
        else if (_currentState == AnimModel.States.Play)
            Resume();
    }

    private void Pause()
    {
        _halted = [.. set.Players.SelectMany(player => player.Owner.GetBelow<Particles>(withInactive: true)).Where(particles => particles.IsPlaying)];
        foreach (var particles in _halted)
            particles.Pause(withBelow: false);
        foreach (var player in set.Players)
            player.Pause();
    }

    private void Resume()
    {
        foreach (var particles in _halted.Where(particles => particles.IsAlive()))
            particles.Play(withBelow: false);
        _halted = [];
        foreach (var player in set.Players)
            player.Resume();
    }

    private static void SetActive(AnimationKey key, bool active)
    {
        if (key.Player.IsAlive())
            key.Player.Owner.Active = active;
    }
}
