namespace RvAppBase;

/// <summary>One part of a longer wait, with its own progress from 0 to 1. It never goes back.</summary>
public sealed class LoadingStage(string name)
{
    private readonly double _StartTime = GameClock.RealTime;
    private List<LoadingStage>? _SubStages;
    private float _Progress;
    private float _dummyProgress;

    /// <summary>The stage's own progress, or the mean of its parts.</summary>
    public float Progress
    {
        get
        {
            if (_SubStages is { Count: > 0 } parts)
                _Progress = Math.Max(_Progress, parts.Average(s => Math.Clamp(s.Progress, 0, 1)));
            return _Progress;
        }
        set => _Progress = Math.Max(Progress, value);
    }

    /// <summary>What the bar shows: it creeps on a little, so that a long wait does not look frozen.</summary>
    internal float ShownProgress
    {
        get
        {
            if (Progress <= 1)
                _dummyProgress += (1 - Progress) / 6000 * Random.Shared.NextSingle() * 5;
            return Math.Clamp(Progress + _dummyProgress, 0, 1);
        }
    }

    public LoadingStage GetSubStage(string name)
    {
        var stage = new LoadingStage(name);
        (_SubStages ??= []).Add(stage);
        return stage;
    }

    public void Done()
    {
        _SubStages = null;
        Progress = 1;
        Log.Info($"[Loading] {name} (time: {GameClock.RealTime - _StartTime:0.00})");
    }
}
