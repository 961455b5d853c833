/*
 * Moves the stage itself: its main camera, other cameras, named objects and the audience. The
 * clips name animations that live on the stage's own ClipPlayers, and the mixers sample them by
 * local time through the helpers in StageAnimations, which accept a missing player or clip. Camera
 * and object clips play only if their terms fit the concert's rank and difficulty. Their mixers
 * also register an action for skipping when they awake, so that a skipped timeline leaves the
 * stage in the poses it would have ended in.
 */
using Clubroom.Client.Media.Animation;

namespace Srvn.Timeline;

/// <summary>Moves the stage's camera.</summary>
public sealed class CameraTrack : PracticeTrackBase<CameraClip, CameraTrackMixer>;

/// <summary>Has another camera of the stage draw for a while.</summary>
public sealed class CameraActivatorTrack : PracticeTrackBase<CameraActivatorClip, CameraActivatorTrackMixer>;

/// <summary>Moves any of the stage's things.</summary>
public sealed class ObjectAnimationTrack : PracticeTrackBase<ObjectAnimationClip, ObjectAnimationTrackMixer>;

/// <summary>Moves who listens.</summary>
public sealed class AudienceTrack : PracticeTrackBase<AudienceClip, AudienceTrackMixer>;

public sealed class CameraClip : PracticeClipBase
{
    public AnimationParameters CameraAnimationParameters = new();
    public string CameraAnimName = "";
    public ClipTermsParameter ClipTermsParameters = new();

    /// <summary>
    /// Without a camera or a player this is null, and CreateMixer keeps the clip's stored length.
    /// If only the named animation is missing, LengthOf gives 1 instead.
    /// </summary>
    public override float? GetDuration(PracticeTimeline scene) => scene.TimelineCamera.Animation() is { } animation ? animation.LengthOf(CameraAnimName) : null;
}

public sealed class CameraActivatorClip : PracticeClipBase
{
    public string CameraName = "";
}

public sealed class ObjectAnimationClip : PracticeClipBase
{
    public AnimationParameters AnimationParameters = new();
    public ClipTermsParameter ClipTermsParameters = new();
    public string ObjName = "";
    public string AnimName = "";

    /// <summary>
    /// Unlike the camera's clip, this gives 1 even when the object has no player.
    /// </summary>
    public override float? GetDuration(PracticeTimeline scene) => scene.GetAnimation(ObjName).LengthOf(AnimName);
}

public sealed class AudienceClip : PracticeClipBase
{
    public AnimationParameters AnimationParameters = new();
    public string AnimName = "";
}

/// <summary>Describes how an audience sits.</summary>
public sealed class AudienceBehaviour : Component
{
    public int ColumnNum = 3;
    public int ColumnPadding = 180;
    public int ColumnAudienceNum = 10;
    public int Width = 2250;
    public int Index;
    public int BoyClothesIndex;
    public int GirlClothesIndex;
    public float RootRate;
    public int Pattern;
}

internal static class StageAnimations
{
    public static ClipPlayer? Animation(this Camera? camera) => camera?.Owner.Get<ClipPlayer>();

    /// <summary>How long a clip of the stage is; one that is missing leaves a second.</summary>
    public static float LengthOf(this ClipPlayer? player, string clip) => player.GetStateSafe(clip)?.Length ?? 1;

    /// <summary>
    /// Turns the clip's time into the animation's time by way of the state's length. If the player
    /// has no such clip, the pose stays as it is.
    /// </summary>
    public static void Sample(this ClipPlayer? player, string clip, float time, AnimationParameters parameters)
    {
        if (player.GetStateSafe(clip) is { } state)
            player.Sample(clip, parameters.GetSampleTime(time, state.Length));
    }

    /// <summary>Lets a camera draw, or not.</summary>
    public static void Switch(this Camera? camera, bool isOn)
    {
        // Passes over a camera that is missing or already destroyed, so callers needn't check. It
        // switches the whole object, not just the camera component.
        if (camera.IsAlive())
            camera.Owner.Active = isOn;
    }
}

public sealed class CameraTrackMixer : PracticeMixerBase<CameraClip>
{
    private ClipPlayer? _Animation;

    /// <summary>
    /// When the timeline is skipped, every clip whose terms fit is set to its last pose in list
    /// order, so the last of them decides where the camera stands.
    /// </summary>
    protected override void _Awake() => _ViewModel.TimelineSkipActionList.Add(() =>
    {
        foreach (var clip in Clips.Where(IsPlayed))
            _ViewModel.TimelineCamera.Animation().SetLast(clip.CameraAnimName);
    });

    protected override bool _Initialize(CameraClip clip)
    {
        if (!IsPlayed(clip))
            return false;
        // The two cameras change places before the animation starts, so a cut-in that is still
        // drawing doesn't cover the ride.
        _ViewModel.CutInCamera.Switch(false);
        _ViewModel.TimelineCamera.Switch(true);
        _Animation = _ViewModel.TimelineCamera.Animation();
        return _Animation is not null;
    }

    protected override void _Update(CameraClip clip) => _Animation.Sample(clip.CameraAnimName, LocalTime, clip.CameraAnimationParameters);

    /// <summary>
    /// Leaves the camera in the clip's last pose, even if the last update came before the end.
    /// </summary>
    protected override void _Destroy() => _Animation.SetLast(Clips[ClipIndex].CameraAnimName);

    private bool IsPlayed(CameraClip clip) => clip.ClipTermsParameters.Check(_ViewModel.ResultRank, _ViewModel.Difficulty);
}

public sealed class CameraActivatorTrackMixer : PracticeMixerBase<CameraActivatorClip>
{
    private Camera? _Target;

    protected override bool _Initialize(CameraActivatorClip clip)
    {
        // Takes the first camera below the root whose name matches exactly. If none does, the clip
        // doesn't start.
        _Target = _ViewModel.TimelineObjectsRoot?.GetBelow<Camera>().FirstOrDefault(camera => camera.Name == clip.CameraName);
        _Target?.Enabled = true;
        return _Target is not null;
    }

    protected override void _Destroy()
    {
        // The camera may never have been found or may be gone by now. Only the component is turned
        // off; its object stays active.
        if (_Target.IsAlive())
            _Target.Enabled = false;
    }
}

public sealed class ObjectAnimationTrackMixer : PracticeMixerBase<ObjectAnimationClip>
{
    private ClipPlayer? _Anim;

    /// <summary>
    /// Each clip names its own object, so skipping settles all of them. If several clips move one
    /// object with the same player, the later ones are applied last.
    /// </summary>
    protected override void _Awake() => _ViewModel.TimelineSkipActionList.Add(() =>
    {
        foreach (var clip in Clips.Where(IsPlayed))
            _ViewModel.GetAnimation(clip.ObjName).SetLast(clip.AnimName);
    });

    protected override bool _Initialize(ObjectAnimationClip clip)
    {
        // Set to null when the terms don't fit, so that the player of an earlier clip isn't kept.
        _Anim = IsPlayed(clip) ? _ViewModel.GetAnimation(clip.ObjName) : null;
        return _Anim is not null;
    }

    protected override void _Update(ObjectAnimationClip clip) => _Anim.Sample(clip.AnimName, LocalTime, clip.AnimationParameters);

    protected override void _Destroy() => _Anim.SetLast(Clips[ClipIndex].AnimName);

    private bool IsPlayed(ObjectAnimationClip clip) => clip.ClipTermsParameters.Check(_ViewModel.ResultRank, _ViewModel.Difficulty);
}

public sealed class AudienceTrackMixer : PracticeMixerBase<AudienceClip>
{
    private ClipPlayer? _Animation;

    /// <summary>What goes on and on moves by itself, even after the clip.</summary>
    protected override bool _Initialize(AudienceClip clip)
    {
        _Animation = _ViewModel.AudienceContent?.Owner.Get<ClipPlayer>();
        // A looping clip is started once and left to the player, which is why _Update samples only
        // clips that don't loop.
        if (clip.AnimationParameters.IsLoop)
            _Animation?.Play(clip.AnimName);
        return _Animation is not null;
    }

    protected override void _Update(AudienceClip clip)
    {
        if (!clip.AnimationParameters.IsLoop)
            _Animation.Sample(clip.AnimName, LocalTime, clip.AnimationParameters);
    }
}
