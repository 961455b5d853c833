namespace Clubroom.Engine.Animation;

/// <summary>What a figure is doing: animations on numbered tracks. A higher one overrules the lower ones in what it moves.</summary>
public sealed class FigureTracks
{
    private readonly List<FigureTrack?> _tracks = [];

    /// <summary>The number after the highest track in use.</summary>
    public int Count => _tracks.Count;

    /// <summary>What runs on a track, or none.</summary>
    public FigureTrack? this[int index] => index >= 0 && index < _tracks.Count ? _tracks[index] : null;

    public FigureTrack Set(int index, FigureAnimation animation, bool isLooping)
    {
        while (_tracks.Count <= index)
            _tracks.Add(null);
        return _tracks[index] = new FigureTrack(index, animation, isLooping);
    }

    public void Clear(int index)
    {
        if (index >= 0 && index < _tracks.Count)
            _tracks[index] = null;
    }

    public void Clear() => _tracks.Clear();

    internal void Advance(float seconds)
    {
        // Whoever hears of an end may start or clear tracks.
        for (var i = 0; i < _tracks.Count; i++)
            _tracks[i]?.Advance(seconds);
    }
}

/// <summary>An animation on its way.</summary>
public sealed class FigureTrack(int index, FigureAnimation animation, bool isLooping)
{
    private bool _hasEnded;

    /// <summary>The animation has come to its end; a looping one reports every round.</summary>
    public event Action<FigureTrack>? Completed;

    public int Index { get; } = index;

    public FigureAnimation Animation { get; } = animation;

    public bool IsLooping { get; } = isLooping;

    /// <summary>Where the animation stands, in seconds; past its end it keeps the last pose.</summary>
    public float Time { get; set; }

    /// <summary>The time in the animation itself, whatever round it is.</summary>
    internal float PoseTime => IsLooping && Time > End && End > 0 ? Time % End : Time;

    public float Speed { get; set => field = Math.Max(0, value); } = 1;

    public float End => Animation.Length;

    internal void Advance(float seconds)
    {
        if (seconds <= 0)
            return;
        Time += seconds * Speed;
        if (Time < End)
            _hasEnded = false;
        else if (IsLooping)
            Repeat();
        else if (!_hasEnded)
            Complete();
    }

    private void Repeat()
    {
        if (End <= 0)
            return;
        for (; Time >= End; Time -= End)
            Completed?.Invoke(this);
    }

    private void Complete()
    {
        _hasEnded = true;
        Completed?.Invoke(this);
    }
}
