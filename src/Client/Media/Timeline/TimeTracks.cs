/*
 * Lets a clip drive time: one mixer plays a nested timeline, the other changes the speed that
 * TimelineManager applies to its timelines. Both act while their clip is current and take their
 * effect back on leaving it.
 */
namespace RvAppBase.Timeline;

/// <summary>Plays other timelines inside this one, in the same scene.</summary>
public sealed class SubTimelineTrack : CustomTrackBase<SubTimelineClip, SubTimelineMixer>;

public sealed class SubTimelineClip : CustomClipBase
{
    public TimelineAsset? TimelineAsset;

    public override float GetDuration(TimelineCallbacker scene) => TimelineAsset?.Length ?? 1;
}

public sealed class SubTimelineMixer : CustomMixerBase<SubTimelineClip>
{
    private TimelineModel _Model = null!;
    private TimelineBehaviour _Behaviour = null!;

    protected override bool _Initialize(SubTimelineClip clip)
    {
        if (clip.TimelineAsset is null)
            return false;
        // Sharing the callbacker lets nested clips find the same scene objects and event counts as
        // the outer ones.
        _Model = new(clip.TimelineAsset) { Callbacker = Callbacker };
        _Behaviour = TimelineManager.CreateInstance(_Model);
        _Model.Start(_Behaviour);
        return true;
    }

    /// <summary>
    /// The nested time follows the clip's share, not its own clock: 1 second into a clip of 2 gives
    /// 0.5, whatever the asset's length.
    /// </summary>
    protected override void _Update(SubTimelineClip clip) => _Model.NormalizedTime = Progress;

    protected override void _Destroy()
    {
        _Model.State = TimelineModel.States.Stop;
        _Behaviour.Owner.Destroy();
    }
}

/// <summary>Slows all timelines down, or speeds them up.</summary>
public sealed class TimeScaleTrack : CustomTrackBase<TimeScaleClip, TimeScaleMixer>;

public sealed class TimeScaleClip : CustomClipBase
{
    /// <summary>The speed in the course of the clip.</summary>
    public Curve TimeScale = Curve.Constant(1);
}

public sealed class TimeScaleMixer : CustomMixerBase<TimeScaleClip>
{
    protected override bool _Initialize(TimeScaleClip clip) => true;

    /// <summary>
    /// Factors of several mixers multiply, so two at 0.5 give 0.25 of the base speed; the manager's
    /// result never falls below 0.1.
    /// </summary>
    protected override void _Update(TimeScaleClip clip) => TimelineManager.SetFactor(this, clip.TimeScale.At(Progress));

    /// <summary>
    /// The factors are static, so this one would outlast the timeline if it weren't removed.
    /// </summary>
    protected override void _Destroy() => TimelineManager.SetFactor(this, null);
}
