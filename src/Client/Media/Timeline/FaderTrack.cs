/*
 * Draws a cover over the scene through a second camera, so that counted objects stay visible above
 * it. On entry the mixer copies the scene's camera, starts a fader on the copy, places the cover
 * before it and counts the clip's targets. Each update poses the cover by local time, and leaving
 * undoes all of this.
 */
using Clubroom.Client.Media.Animation;

namespace RvAppBase.Timeline;

/// <summary>Covers the scene, all but what timelines show and what the clip names.</summary>
public sealed class FaderTrack : CustomTrackBase<FaderClip, FaderMixer>;

public sealed class FaderClip : CustomClipBase
{
    /// <summary>The cover.</summary>
    public SceneObject? FaderPrefab;

    /// <summary>The cover's clips for the beginning and for the end.</summary>
    public string StartAnimationName = "", EndAnimationName = "";

    public bool IsReverseStart, IsReverseEnd;

    /// <summary>What stays visible, a bit for each object.</summary>
    public int ShowTargets;
}

/// <summary>A second camera sees the cover, and over it what is to stay visible.</summary>
public sealed class FaderMixer : CustomMixerBase<FaderClip>
{
    private Camera _camera = null!;
    private Camera _CameraInstance = null!;
    private SceneObject _FaderInstance = null!;
    private PlayableInstance _particles = null!;
    private IReadOnlyList<SceneObject> _MaskTargets = [];

    protected override bool _Initialize(FaderClip clip)
    {
        // Both checks come before anything is created: a failed entry is tried again at each
        // instant, and _Destroy isn't called for it.
        if (Callbacker.OnSetCamera?.Invoke() is not { } camera || clip.FaderPrefab is null)
            return false;
        _camera = camera;
        _CameraInstance = CopyCamera();
        // Runs before the cover is made, because objects counted while a fader is active move to
        // the visible layer at once.
        TimelineCullingMaskManager.StartFader(_CameraInstance, this);

        var before = _CameraInstance.Transform;
        _FaderInstance = Callbacker.InstantiateGameObject(Key, clip.FaderPrefab)!;
        // One unit inside the far limit, so the camera still sees the cover while nearer things
        // stand in front: a limit of 100 puts it 99 ahead.
        _FaderInstance.Transform.Position = before.Position + _CameraInstance.Forward * (_CameraInstance.FarLimit - 1);
        _FaderInstance.Transform.Angles = before.Angles;

        _MaskTargets = Callbacker.OnSetObjectList?.Invoke(clip.ShowTargets) ?? [];
        foreach (var target in _MaskTargets)
            TimelineCullingMaskManager.Set(target);
        _particles = new(_FaderInstance, null);
        return true;
    }

    protected override void _Update(FaderClip clip)
    {
        var player = _FaderInstance.GetBelow<ClipPlayer>(withInactive: true).FirstOrDefault();
        // The end clip has precedence: with a clip of 5 seconds and an end of 1, it takes over at
        // 4 and starts from 0.
        if (player.GetStateSafe(clip.EndAnimationName) is { } end && ClipLength - LocalTime <= end.Length)
            Pose(player, end, LocalTime - (ClipLength - end.Length), clip.IsReverseEnd);
        else if (player.GetStateSafe(clip.StartAnimationName) is { } start)
            Pose(player, start, LocalTime, clip.IsReverseStart);
        _particles.Sample(LocalTime);
    }

    protected override void _Destroy()
    {
        // Layers go back only when no other fader runs; otherwise Remove restores those that
        // nobody counts any more.
        TimelineCullingMaskManager.EndFader(this);
        foreach (var target in _MaskTargets)
            TimelineCullingMaskManager.Remove(target);
        Callbacker.DestroyGameObject(Key);
        TimelineCamera.Of(_camera).RemoveCloneCamera(_CameraInstance);
        _CameraInstance.Owner.Destroy();
    }

    /// <summary>
    /// Clamping holds the first or last pose outside the animation's length; in reverse, time 0
    /// shows its end.
    /// </summary>
    private static void Pose(ClipPlayer? player, ClipState clip, float time, bool isReverse) =>
        player.Sample(clip.Name, Math.Clamp(isReverse ? clip.Length - time : time, 0, clip.Length));

    private Camera CopyCamera()
    {
        var copy = new SceneObject($"{_camera.Name} (Timeline)");
        copy.MoveTo(Scene.Active, keepPlace: false);
        var camera = copy.Add<Camera>();
        camera.CopyFrom(_camera);
        (camera.Background, camera.Order) = (null, _camera.Order + 1);
        // Registered as a clone, the copy takes over position and zoom whenever tracks move the
        // source camera.
        TimelineCamera.Of(_camera).AddCloneCamera(camera);
        return camera;
    }
}
