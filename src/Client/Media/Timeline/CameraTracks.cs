using System.Numerics;
using Clubroom.Client.Media.Animation;

namespace RvAppBase.Timeline;

/// <summary>Leads the camera to a place and nearer to it.</summary>
public sealed class CameraMoveTrack : CustomTrackBase<CameraMoveClip, CameraMoveMixer>;

public sealed class CameraMoveClip : CustomClipBase
{
    /// <summary>Bring the target to the middle; otherwise the camera only zooms.</summary>
    public bool IsFocus;

    public int FocusTarget;
    public Vector3 FocusOffset;

    /// <summary>By how much less the camera sees above its middle.</summary>
    public float ZoomValue;

    /// <summary>How far the camera has come in the course of the clip.</summary>
    public Curve TransitionCurve = Curve.Linear;
}

public sealed class CameraMoveMixer : CustomMixerBase<CameraMoveClip>
{
    private TimelineCamera _ActiveCamera = null!;
    private Vector3 _AfterPos;

    protected override bool _Initialize(CameraMoveClip clip)
    {
        if (Callbacker.OnSetCamera?.Invoke() is not { } camera)
            return false;
        _ActiveCamera = TimelineCamera.Of(camera);
        _AfterPos = clip.IsFocus ? WayTo(Callbacker.PositionOf(clip.FocusTarget) + Callbacker.Flip(clip.FocusOffset), camera) : default;
        return true;
    }

    protected override void _Update(CameraMoveClip clip)
    {
        var share = clip.TransitionCurve.At(Progress);
        _ActiveCamera.Move(this, _AfterPos * share, clip.ZoomValue * share);
    }

    protected override void _Destroy() => _ActiveCamera.UnBind(this);

    /// <summary>The way that brings a point to the middle without changing its distance.</summary>
    private Vector3 WayTo(Vector3 point, Camera camera) =>
        point - camera.Forward * camera.ToScreen(point).Z - _ActiveCamera.BeforePos;
}

/// <summary>Leads the camera as a clip leads an object.</summary>
public sealed class CameraAnimationTrack : CustomTrackBase<CameraAnimationClip, CameraAnimationMixer>;

public sealed class CameraAnimationClip : CustomClipBase
{
    public Clip? AnimationClip;
    public AnimationParameter AnimationParameter = new();

    public override float GetDuration(TimelineCallbacker scene) => AnimationClip is null ? 0 : AnimationParameter.GetPlayTime(AnimationClip.Length);
}

public sealed class CameraAnimationMixer : CustomMixerBase<CameraAnimationClip>
{
    private TimelineCamera _ActiveCamera = null!;
    private ClipPlayer _AnimationInstance = null!;

    protected override bool _Initialize(CameraAnimationClip clip)
    {
        if (Callbacker.OnSetCamera?.Invoke() is not { } camera || clip.AnimationClip is null)
            return false;
        _ActiveCamera = TimelineCamera.Of(camera);
        _AnimationInstance = new SceneObject("Carrier").Add<ClipPlayer>();
        _AnimationInstance.Clips = [clip.AnimationClip];
        return true;
    }

    protected override void _Update(CameraAnimationClip clip)
    {
        _AnimationInstance.Sample(clip.AnimationClip!.Name, clip.AnimationParameter.GetSampleTime(LocalTime, clip.AnimationClip.Length));
        _ActiveCamera.Move(this, _AnimationInstance.Transform.Position);
    }

    protected override void _Destroy() => _ActiveCamera.UnBind(this);
}
