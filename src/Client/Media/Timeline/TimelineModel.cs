namespace RvAppBase.Timeline;

/// <summary>A timeline that a view model owns as a plain value and plays by setting its <see cref="State"/>.</summary>
public sealed class TimelineModel : IElementModel, IUnloadable
{
    private bool _isAssetLoading;
    private bool _isLoadedAsset;
    private TimelineBehaviour? _behaviour;

    public TimelineModel(string path) => Path = path;

    public TimelineModel(TimelineAsset asset) => Asset = asset;

    public enum States
    {
        Play = 0,
        Pause = 1,
        Stop = 2,

        /// <summary>The owner sets the time.</summary>
        Manual = 3,
    }

    public string? Path { get; }

    public TimelineAsset? Asset { get; private set; }

    public float TimeScale { get; set; } = 1;

    public bool IsLoop { get; set; }

    /// <summary>Finds for the clips what they name in the scene.</summary>
    public TimelineCallbacker? Callbacker { get; set; }

    public Action? OnPlayed { get; set; }

    /// <summary>Told the time and the length whenever the timeline has moved.</summary>
    public Action<float, float>? OnPlaying { get; set; }

    public Action? OnPaused { get; set; }

    /// <summary>Called when the timeline stops, be it at its end or before.</summary>
    public Action? OnCompleted { get; set; }

    public States State
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == States.Stop)
                Stop();
            else
                Start();
            if (value == State)
                Tell(value);
            ViewMono.RefreshAll();
        }
    } = States.Stop;

    /// <summary>Seconds since the beginning.</summary>
    public float Time
    {
        get;
        set
        {
            field = value;
            _behaviour.OrNull()?.Evaluate(value);
        }
    }

    /// <summary>The time as a share of the length.</summary>
    public float NormalizedTime
    {
        get => Length > 0 ? Time / Length : 0;
        set => Time = value * Length;
    }

    private float Length => Asset?.Length ?? 0;

    public static implicit operator TimelineModel(string path) => new(path);

    /// <summary>Loads what is to be played, and plays it if it is wanted already.</summary>
    public void Start()
    {
        if (_behaviour.IsAlive() || _isAssetLoading)
            return;
        if (Asset is null)
            Load();
        else if (State != States.Stop)
            _behaviour = TimelineManager.Add(this);
    }

    /// <summary>Plays on an object of the owner's, who sets the time.</summary>
    public void Start(TimelineBehaviour behaviour)
    {
        _behaviour = behaviour;
        State = States.Manual;
    }

    public void Unload()
    {
        if (_isLoadedAsset)
            AssetManager.Unload(Path!);
        _isLoadedAsset = false;
        Callbacker?.Dispose();
    }

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync)
    {
        Callbacker ??= target.Get<TimelineViewMono>()?.CreateCallbacker();
        Start();
    }

    internal void Update(float seconds)
    {
        var time = Time + TimeScale * seconds;
        if (IsLoop && Length > 0)
            Time = time - MathF.Floor(time / Length) * Length;
        else if (Time >= Length)
            State = States.Stop;
        else
            Time = time;
    }

    private void Load()
    {
        if (!AssetManager.IsInitialized || Path is null)
        {
            Log.Error("AssetManager not Inited");
            return;
        }
        _isAssetLoading = true;
        AssetManager.Load<TimelineAsset>(Path, false, asset =>
        {
            (Asset, _isLoadedAsset, _isAssetLoading) = (asset, true, false);
            if (asset is not null)
            {
                Start();
                return;
            }
            Log.Error($"TimelineAsset is null: {Path}");
            State = States.Stop;
        });
    }

    private void Stop()
    {
        _behaviour = null;
        TimelineManager.Remove(this);
        Time = 0;
    }

    private void Tell(States state)
    {
        var listener = state switch { States.Play => OnPlayed, States.Pause => OnPaused, States.Stop => OnCompleted, _ => null };
        listener?.Invoke();
    }
}
