using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>
/// Plays named clips on its object and all below it, by game time or posed by hand. Several play at once;
/// where two move the same property, the higher layer wins.
/// </summary>
public class ClipPlayer : Component, IScrubbed
{
    private Clip[] _clips = [];

    [NotCloned]
    private ClipPose? _pose;

    /// <summary>What the player can play, in this order.</summary>
    public IReadOnlyList<Clip> Clips
    {
        get => _clips;
        set
        {
            _clips = [.. value];
            _pose = null;
        }
    }

    /// <summary>The clip that plays when none is named; unless set, the first.</summary>
    public string? DefaultName { get; set; }

    /// <summary>Whether the default clip starts with the component.</summary>
    public bool PlaysByItself { get; set; }

    public IReadOnlyList<ClipState> States => Pose.States;

    public ClipState? DefaultState => DefaultName is null ? States.FirstOrDefault() : this[DefaultName];

    /// <summary>Whether any clip is switched on, even one that stands still.</summary>
    public bool IsPlaying => Pose.IsOn;

    private ClipPose Pose => _pose ??= new(Owner, _clips);

    /// <summary>The state of a clip by name, or none.</summary>
    public ClipState? this[string name] => Pose.Find(name);

    public ClipState Add(Clip clip)
    {
        var state = Pose.Add(clip);
        _clips = [.. _clips, clip];
        return state;
    }

    /// <summary>Starts the default clip.</summary>
    public bool Play() => DefaultState is { } state && Play(state);

    /// <summary>Starts a clip from its beginning in place of the others on its layer; false when there is none of the name.</summary>
    public bool Play(string name) => this[name] is { } state && Play(state);

    public void Stop()
    {
        foreach (var state in States)
            state.Stop();
    }

    public void Stop(string name) => this[name]?.Stop();

    /// <summary>Sets all clips of a layer to the progress of the first that plays on it.</summary>
    public void SyncLayer(int layer)
    {
        var leader = States.FirstOrDefault(s => s.IsOn && s.Layer == layer);
        if (leader is null)
            return;
        foreach (var state in States)
        {
            if (state.Layer == layer)
                state.Progress = leader.Progress;
        }
    }

    /// <summary>Poses all switched-on clips at their times, whether the object is active or not.</summary>
    public void Sample() => Pose.Apply();

    protected internal override void OnActivate()
    {
        if (PlaysByItself)
            Play();
    }

    protected internal override void OnAnimate()
    {
        if (!IsPlaying)
            return;
        Pose.Advance(GameClock.FrameTime);
    }

    void IScrubbed.ShowAt(float time)
    {
        foreach (var state in States)
            state.Time = state.IsLooping && state.Length > 0 ? time % state.Length : time;
        Sample();
    }

    private bool Play(ClipState played)
    {
        foreach (var state in States)
        {
            if (state.Layer == played.Layer)
                state.Stop();
        }
        played.Start();
        return true;
    }
}

/// <summary>How a player plays one of its clips.</summary>
public sealed class ClipState
{
    private readonly ClipPose _pose;

    internal ClipState(ClipPose pose, Clip clip)
    {
        _pose = pose;
        Clip = clip;
        IsLooping = clip.IsLooping;
    }

    public Clip Clip { get; }

    public string Name => Clip.Name;

    public float Length => Clip.Length;

    /// <summary>Where the clip stands, in seconds; beyond its ends it shows the nearer one.</summary>
    public float Time { get; set; }

    /// <summary>The time as a share of the length.</summary>
    public float Progress
    {
        get => Length > 0 ? Time / Length : 1;
        set => Time = value * Length;
    }

    /// <summary>How fast game time moves the clip; below 0 it runs backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How much the clip shows over those on lower layers.</summary>
    public float Weight { get; set; } = 1;

    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _pose.Sort();
        }
    }

    public bool IsLooping { get; set; }

    /// <summary>A clip that is on counts as playing and is posed in every frame, even at speed 0.</summary>
    public bool IsOn { get; set; }

    /// <summary>Whether a single run has gone beyond its end.</summary>
    internal bool IsOver { get; private set; }

    internal ClipLink[]? Links { get; set; }

    /// <summary>Whether some of what the clip moves did not exist when the links were made.</summary>
    internal bool MissesTargets { get; set; }

    /// <summary>The structure of all objects for which the links were last found right.</summary>
    internal int LinkedStructure { get; set; }

    internal void Start()
    {
        Time = Speed < 0 ? Length : 0;
        Weight = 1;
        (IsOn, IsOver) = (true, false);
    }

    internal void Stop()
    {
        Time = 0;
        (IsOn, IsOver) = (false, false);
    }

    internal void Advance(float seconds)
    {
        if (Speed == 0)
            return;
        Time += seconds * Speed;
        if (Time >= 0 && Time <= Length)
            return;
        if (IsLooping && Length > 0)
            Time -= MathF.Floor(Time / Length) * Length;
        else
            IsOver = true;
    }
}
