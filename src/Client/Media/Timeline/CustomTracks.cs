using System.Globalization;
using System.Runtime.CompilerServices;

namespace RvAppBase.Timeline;

/// <summary>What a clip is to do.</summary>
public abstract class CustomClipBase : TimelineSettings
{
    /// <summary>How long the clip is if its timeline doesn't say.</summary>
    public virtual float GetDuration(TimelineCallbacker scene) => 0;
}

/// <summary>A track on which one clip at a time is at work. A new kind of track is a clip, a mixer and one line for the track.</summary>
public abstract class CustomTrackBase<TClip, TMixer> : TimelineTrack
    where TClip : CustomClipBase where TMixer : CustomMixerBase<TClip>, new()
{
    protected override TimelinePiece CreateMixer(TimelinePlayer player)
    {
        var scene = player.Owner.GetOrAdd<TimelineBehaviour>().Callbacker;
        foreach (var clip in Clips.Where(clip => clip.Length <= 0))
            clip.Length = ((TClip)clip.Settings!).GetDuration(scene);
        return new TMixer { Clips = [.. Clips.Select(clip => (TClip)clip.Settings!)], Callbacker = scene };
    }
}

/// <summary>
/// Does the work of a track's clips: it enters the clip at which the timeline stands, follows it, and leaves it before it
/// enters the next. A clip that can't be served yet is tried again at every instant.
/// </summary>
public abstract class ClipMixer<T> : TimelinePiece where T : TimelineSettings
{
    private bool _isAwake;
    private bool _isInitialized;

    public IReadOnlyList<T> Clips { get; init; } = [];

    /// <summary>The number of the clip at which the timeline stands; -1 for none.</summary>
    protected int ClipIndex { get; private set; } = -1;

    /// <summary>Seconds since the clip's start.</summary>
    protected float LocalTime => Inputs[ClipIndex].Time;

    protected float ClipLength => Inputs[ClipIndex].Length;

    /// <summary>The time as a share of the clip's length.</summary>
    protected float Progress => ClipLength > 0 ? LocalTime / ClipLength : 1;

    /// <summary>Once, before the first instant.</summary>
    protected virtual void _Awake() { }

    /// <summary>Enters a clip; false if that isn't possible now.</summary>
    protected abstract bool _Initialize(T clip);

    /// <summary>Follows a clip, at the instant of its entry too.</summary>
    protected virtual void _Update(T clip) { }

    /// <summary>Leaves the clip that was entered last.</summary>
    protected virtual void _Destroy() { }

    /// <summary>Told of the end of every clip at which the timeline stood, even if it could never be entered.</summary>
    protected virtual void Leave(bool wasEntered)
    {
        if (wasEntered)
            _Destroy();
    }

    protected override void OnPrepare()
    {
        if (!_isAwake)
        {
            _isAwake = true;
            _Awake();
        }
        var active = Inputs.Count - 1;
        while (active >= 0 && Inputs[active].Weight <= 0.5f)
            active--;
        if (active != ClipIndex)
            LeaveClip();
        ClipIndex = active;
        if (active >= 0 && !_isInitialized)
            _isInitialized = _Initialize(Clips[active]);
    }

    protected override void OnWork()
    {
        if (ClipIndex >= 0 && _isInitialized)
            _Update(Clips[ClipIndex]);
    }

    protected override void OnTearDown() => LeaveClip();

    private void LeaveClip()
    {
        if (ClipIndex < 0)
            return;
        var wasEntered = _isInitialized;
        _isInitialized = false;
        Leave(wasEntered);
        ClipIndex = -1;
    }
}

/// <summary>Works with what the scene answers to the clips.</summary>
public abstract class CustomMixerBase<T> : ClipMixer<T> where T : CustomClipBase
{
    public TimelineCallbacker Callbacker { get; init; } = null!;

    /// <summary>Under which the scene keeps what this track alone shows.</summary>
    protected string Key => $"{GetType().Name} {RuntimeHelpers.GetHashCode(this)}";
}

public static class TimelineUtils
{
    /// <summary>The groups around a track, the nearest first.</summary>
    public static List<TimelineTrack> GetGroupTracks(TimelineTrack track)
    {
        var groups = new List<TimelineTrack>();
        for (var at = track; at is not null; at = at.Parent)
        {
            if (at.IsGroup)
                groups.Add(at);
        }
        return groups;
    }

    /// <summary>Whose track it is: 1 inside "Character0", and so on; 0 for nobody's.</summary>
    public static int GetCharacterIndex(IEnumerable<TimelineTrack> groups)
    {
        foreach (var group in groups)
        {
            if (int.TryParse(group.Name.Replace("Character", ""), CultureInfo.InvariantCulture, out var number))
                return number + 1;
        }
        return 0;
    }
}
