namespace RvAppBase.Timeline;

/// <summary>Moves all timelines of view models on, each on an object of its own.</summary>
public sealed class TimelineManager : Component
{
    private const float SlowestTimeScale = 0.1f;

    private static readonly Dictionary<object, float> Factors = [];
    private static TimelineManager? _Singleton;

    private readonly List<(TimelineModel Model, TimelineBehaviour Behaviour)> _Instances = [];

    /// <summary>Whether timelines move by themselves; otherwise only <see cref="UpdateAll"/> moves them.</summary>
    public static bool IsPlayAuto { get; set; } = true;

    /// <summary>How fast all timelines play.</summary>
    public static float TimeScale
    {
        get => Math.Max(SlowestTimeScale, Factors.Values.Aggregate(field, (scale, factor) => scale * factor));
        set;
    } = 1;

    /// <summary>Lets somebody slow all timelines down, or speed them up, as long as he likes.</summary>
    /// <param name="factor">None: no longer.</param>
    public static void SetFactor(object key, float? factor)
    {
        if (factor is { } value)
            Factors[key] = value;
        else
            Factors.Remove(key);
    }

    /// <summary>Moves all timelines that play on by a frame.</summary>
    public static void UpdateAll()
    {
        if (!_Singleton.IsAlive())
            return;
        // A timeline that ends leaves the list.
        foreach (var (model, _) in _Singleton._Instances.ToArray())
        {
            if (model.State == TimelineModel.States.Play)
                GameLoop.Guard(_Singleton, () => model.Update(GameClock.FrameTime * TimeScale));
        }
    }

    /// <summary>Gives a model an object to play on, without moving it.</summary>
    public static TimelineBehaviour CreateInstance(TimelineModel model)
    {
        var made = new SceneObject($"Timeline({model.Asset?.Name})");
        made.MoveTo(Scene.Active, keepPlace: false);
        var behaviour = made.Add<TimelineBehaviour>();
        behaviour.Attach(model);
        return behaviour;
    }

    internal static TimelineBehaviour Add(TimelineModel model)
    {
        if (!_Singleton.IsAlive())
        {
            _Singleton = new SceneObject(nameof(TimelineManager)).Add<TimelineManager>();
            _Singleton.Owner.MoveTo(Scene.Persistent);
        }
        if (_Singleton._Instances.Find(instance => instance.Model == model).Behaviour.OrNull() is { } known)
            return known;
        var behaviour = CreateInstance(model);
        _Singleton._Instances.Add((model, behaviour));
        return behaviour;
    }

    internal static void Remove(TimelineModel model)
    {
        if (!_Singleton.IsAlive() || _Singleton._Instances.FindIndex(instance => instance.Model == model) is not (>= 0 and var index))
            return;
        _Singleton._Instances[index].Behaviour.Owner.Destroy();
        _Singleton._Instances.RemoveAt(index);
    }

    protected override void OnFrame()
    {
        // What a scene played ends with it.
        foreach (var (model, behaviour) in _Instances.ToArray())
        {
            if (!behaviour.IsAlive())
                model.State = TimelineModel.States.Stop;
        }
        if (IsPlayAuto)
            UpdateAll();
    }
}

/// <summary>Plays a timeline instant by instant, as its model says.</summary>
public class TimelineBehaviour : Component
{
    [NotCloned]
    private TimelineModel? _Model;
    [NotCloned]
    private TimelineCallbacker? _Callbacker;

    /// <summary>What finds for the clips that play here the things they name.</summary>
    public TimelineCallbacker Callbacker => _Callbacker = _Model?.Callbacker ?? _Callbacker ?? new();

    private TimelinePlayer Director
    {
        get
        {
            var player = Owner.GetOrAdd<TimelinePlayer>();
            (player.IsManual, player.HoldsAtEnd) = (true, true);
            return player;
        }
    }

    /// <summary>Takes a model in place of the one before, which stops.</summary>
    public void Attach(TimelineModel model)
    {
        if (_Model == model)
            return;
        _Model?.State = TimelineModel.States.Stop;
        _Model = model;
        Director.Asset = model.Asset;
    }

    public void Evaluate(float time)
    {
        _Model?.OnPlaying?.Invoke(time, Director.Length);
        Director.Time = time;
        Director.Evaluate();
    }

    protected void SetCallbacker(TimelineCallbacker callbacker) => _Callbacker = callbacker;
}
