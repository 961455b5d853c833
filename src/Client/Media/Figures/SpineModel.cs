namespace RvAppBase;

/// <summary>A figure with all animations that it can play.</summary>
public sealed class SpineModel(SrvnSkeletonAnimation skeleton)
{
    private IReadOnlyList<FigureData> _animationAssets = [];

    public SrvnSkeletonAnimation Skeleton => skeleton;

    /// <summary>Makes the figure anew.</summary>
    /// <param name="animations">The first one gives the bones.</param>
    public void Refresh(IReadOnlyList<FigureData> animations, SrvnSkeletonAtlasModel? atlases, bool isFlip)
    {
        _animationAssets = animations;
        if (animations.Count == 0)
            return;
        skeleton.Initialize(animations[0]);
        skeleton.SetSkinForAtlas(atlases);
        skeleton.Flip(isFlip);
    }

    public FigureAnimation? Find(string name) => _animationAssets.FindAnimation(name).Animation;
}

public static class SpineExtensions
{
    /// <summary>The first animation of a name, and the data that holds it.</summary>
    public static (FigureData? Data, FigureAnimation? Animation) FindAnimation(this IEnumerable<FigureData?> list, string name)
    {
        foreach (var data in list)
        {
            if (data.OrNull()?.Find(name) is { } animation)
                return (data, animation);
        }
        return default;
    }
}

/// <summary>A queue of animations that a screen wants a figure to play, by name.</summary>
public sealed class SpineAnimModel(bool isLoop = false, float timeScale = 1, Action? onComplete = null)
{
    private readonly List<SpineAnimModelItem> _Items = [];
    private SpineModel? _Model;
    private FigureTrack[] _CurrentEntries = [];
    private Action? _OnComplete = onComplete;
    private int _Current;
    private bool _hasPlayed;

    public enum States
    {
        Play = 0,
        Pause = 1,
        Stop = 2,
    }

    public States State { get; private set; }

    public float TimeScale
    {
        get;
        set
        {
            field = value;
            SetSpeeds();
        }
    } = timeScale;

    /// <summary>Plays an animation when those before have ended; one that loops stays until the queue is told to go on.</summary>
    public SpineAnimModel Add(string key, Action? onComplete = null, bool isLoop = false, float timeScale = 1) =>
        Add([key], _ => onComplete?.Invoke(), isLoop, timeScale);

    /// <summary>Plays several animations at once; a later one overrules the earlier in what it moves.</summary>
    /// <param name="onCompleteKey">Told the name of each that ends.</param>
    public SpineAnimModel Add(string[] keys, Action<string>? onCompleteKey = null, bool isLoop = false, float timeScale = 1)
    {
        _Items.Add(new(keys, onCompleteKey, isLoop, timeScale));
        return this;
    }

    public SpineAnimModel OnComplete(Action action)
    {
        _OnComplete = action;
        return this;
    }

    /// <summary>Goes to the next animation.</summary>
    public void PlayNext()
    {
        _Current++;
        Play();
    }

    /// <summary>Begins again with the first animation.</summary>
    public void Replay()
    {
        (_Current, State) = (0, States.Play);
        Play();
    }

    public void Pause()
    {
        if (State != States.Play)
            return;
        State = States.Pause;
        SetSpeeds();
    }

    public void Resume()
    {
        if (State != States.Pause)
            return;
        State = States.Play;
        SetSpeeds();
    }

    public void Stop()
    {
        State = States.Stop;
        Rest();
    }

    /// <summary>Leaves the figure to others; on the next one, the queue goes on.</summary>
    internal void LetGo()
    {
        Rest();
        _Model = null;
    }

    /// <summary>Plays on a figure from where the queue stands.</summary>
    internal void Initialize(SpineModel model)
    {
        _Model = model;
        if (_Current < _Items.Count)
            Play();
    }

    private void Rest()
    {
        _CurrentEntries = [];
        _Model?.Skeleton.Figure.Tracks.Clear();
    }

    private void Play()
    {
        if (_Model is null || _Items.Count == 0)
            return;
        if (_Current >= _Items.Count && !Complete())
            return;
        var item = _Items[_Current];
        var started = new List<(FigureTrack Entry, string Key)>();
        foreach (var (i, key) in item.Keys.Index())
        {
            if (_Model.Find(key) is { } animation)
                started.Add((_Model.Skeleton.SetAnimation(i, animation, item.IsLoop), key));
            else
                Log.Error($"AnimationDataが取得できませんでした: {key}");
        }
        _CurrentEntries = [.. started.Select(s => s.Entry)];
        _hasPlayed |= started.Count > 0;
        SetSpeeds();
        _Model.Skeleton.Figure.Advance(0);
        Follow(item, started);
    }

    /// <summary>Calls back for each animation that ends, and goes on once all have.</summary>
    private void Follow(SpineAnimModelItem item, List<(FigureTrack Entry, string Key)> started)
    {
        var (run, left) = (_CurrentEntries, started.Count);
        foreach (var (entry, key) in started)
        {
            entry.Completed += _ =>
            {
                item.OnCompleteKey?.Invoke(key);
                ViewMono.RefreshAll();
                if (!item.IsLoop && --left == 0 && run == _CurrentEntries && State == States.Play)
                    PlayNext();
            };
        }
        if (started.Count > 0)
            return;
        foreach (var key in item.Keys)
            item.OnCompleteKey?.Invoke(key);
        if (run == _CurrentEntries)
            PlayNext();
    }

    /// <returns>Whether the queue begins again.</returns>
    private bool Complete()
    {
        State = States.Stop;
        _OnComplete?.Invoke();
        ViewMono.RefreshAll();
        // A round without a single animation would never end.
        if (!isLoop || !_hasPlayed)
            return false;
        (_Current, State, _hasPlayed) = (0, States.Play, false);
        return true;
    }

    private void SetSpeeds()
    {
        foreach (var entry in _CurrentEntries)
        {
            var speed = State == States.Play ? TimeScale * _Items[_Current].TimeScale : 0;
            if (speed < 0)
                Log.Error("[Spine] Spineアニメーションの逆再生は非対応です！");
            entry.Speed = speed;
        }
    }

    private sealed record SpineAnimModelItem(string[] Keys, Action<string>? OnCompleteKey, bool IsLoop, float TimeScale);
}
