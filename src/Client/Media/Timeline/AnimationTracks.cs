/*
 * Two kinds of timeline clip pose something in the scene, a figure or an object with a clip
 * player. Each clip asks the scene's callback for its target by number and takes its duration from
 * the animation found there. The mixer looks the target up once in _Initialize and keeps it in
 * fields that _Update and _Destroy rely on. The pose is computed from the clip's local time in
 * each update, so the animation never runs by itself.
 */
using Clubroom.Client.Media.Animation;

namespace RvAppBase.Timeline;

/// <summary>Poses a small figure of the scene, which then goes on with what it did.</summary>
public sealed class SpineAnimationTrack : CustomTrackBase<SpineAnimationClip, SpineAnimationMixer>;

public sealed class SpineAnimationClip : CustomClipBase
{
    public int AnimationTarget;
    public string AnimationName = "Animation";
    public AnimationParameter AnimationParameter = new();

    /// <summary>
    /// Without a figure or an animation of that name the clip lasts 0.
    /// </summary>
    public override float GetDuration(TimelineCallbacker scene) =>
        Find(scene).Animation is { } animation ? AnimationParameter.GetPlayTime(animation.Length) : 0;

    internal (Figure? Figure, FigureAnimation? Animation) Find(TimelineCallbacker scene)
    {
        var figure = scene.OnSetSpineAnimation?.Invoke(AnimationTarget);
        return (figure, figure?.Data?.Find(AnimationName));
    }
}

public sealed class SpineAnimationMixer : CustomMixerBase<SpineAnimationClip>
{
    private Figure _figure = null!;
    private FigureTrack _entry = null!;
    private FigureTracks _before = null!;

    protected override bool _Initialize(SpineAnimationClip clip)
    {
        // The right side is read first, so _before holds the figure's own tracks before the empty
        // set replaces them.
        if (clip.Find(Callbacker) is not ({ } figure, { } animation))
            return false;
        (_figure, _before, figure.Tracks) = (figure, figure.Tracks, new());
        _entry = figure.SetAnimation(0, animation, isLooping: false);
        // At speed 0 only _Update moves the entry's time.
        _entry.Speed = 0;
        return true;
    }

    protected override void _Update(SpineAnimationClip clip)
    {
        _entry.Time = clip.AnimationParameter.GetSampleTime(LocalTime, _entry.End);
        // A step of zero applies the time just set without adding any.
        _figure.Advance(0);
    }

    protected override void _Destroy()
    {
        // The figure's own tracks were set aside untouched, so they resume where they stood; the
        // zero step then shows their pose at once.
        _figure.Tracks = _before;
        _figure.Advance(0);
    }
}

/// <summary>Poses an object of the scene by one of its clips, and leaves it in the clip's first pose.</summary>
public sealed class LegacyAnimationTrack : CustomTrackBase<LegacyAnimationClip, LegacyAnimationMixer>;

public sealed class LegacyAnimationClip : CustomClipBase
{
    public int AnimationTarget;
    public string ClipName = "";
    public AnimationParameter AnimationParameter = new();

    public override float GetDuration(TimelineCallbacker scene) =>
        Find(scene) is { } clip ? AnimationParameter.GetPlayTime(clip.Length) : 0;

    internal ClipState? Find(TimelineCallbacker scene) => scene.OnSetAnimation?.Invoke(AnimationTarget).GetStateSafe(ClipName);
}

public sealed class LegacyAnimationMixer : CustomMixerBase<LegacyAnimationClip>
{
    private ClipPlayer _PlayingAnimation = null!;
    private float _length;

    protected override bool _Initialize(LegacyAnimationClip clip)
    {
        // A state found here proves that the callback exists and gave a player, which the next
        // line takes for granted.
        if (clip.Find(Callbacker) is not { } state)
            return false;
        (_PlayingAnimation, _length) = (Callbacker.OnSetAnimation!(clip.AnimationTarget)!, state.Length);
        return true;
    }

    protected override void _Update(LegacyAnimationClip clip) =>
        _PlayingAnimation.Sample(clip.ClipName, clip.AnimationParameter.GetSampleTime(LocalTime, _length));

    /// <summary>
    /// No clip is passed in here, so the current one is looked up by its index.
    /// </summary>
    protected override void _Destroy() => _PlayingAnimation.SetFirst(Clips[ClipIndex].ClipName);
}
