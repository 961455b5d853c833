using System.Numerics;
using Clubroom.Client.Media.Animation;

namespace RvAppBase.Timeline;

/// <summary>Shows an effect at a place of the scene.</summary>
public sealed class EffectTrack : CustomTrackBase<EffectClip, EffectMixer>;

/// <summary>Carries an effect from one place to another.</summary>
public sealed class MoveEffectTrack : CustomTrackBase<MoveEffectClip, MoveEffectMixer>;

/// <summary>Moves an object of the scene, and puts it back.</summary>
public sealed class MoveObjectTrack : CustomTrackBase<MoveObjectClip, MoveObjectMixer>;

/// <summary>An object that a clip shows, and how.</summary>
public abstract class EffectClipBase : CustomClipBase
{
    public SceneObject? CreatePrefab;

    /// <summary>Turn it around, unless the scene is turned around too.</summary>
    public bool FlipX, FlipY;

    /// <summary>Moves it forward in the drawing order.</summary>
    public int OrderInLayerOffset;

    public AnimationParameter AnimationParameter = new();
}

public sealed class EffectClip : EffectClipBase
{
    public int CreatePositionTarget;
    public Vector3 CreatePositionOffset;
    public Vector3 CreateRotationOffset;
}

public sealed class MoveEffectClip : EffectClipBase
{
    public int StartPositionTarget;
    public Vector3 StartPositionOffset;
    public int EndPositionTarget;
    public Vector3 EndPositionOffset;

    /// <summary>How far the effect has come in the course of the clip.</summary>
    public Curve SpeedCurve = Curve.Linear;
}

public sealed class MoveObjectClip : CustomClipBase
{
    public int MovementTarget;
    public int EndPositionTarget;
    public Vector3 EndPositionOffset;
    public Curve SpeedCurve = Curve.Linear;
}

/// <summary>Shows a copy of the clip's object, and poses it by the timeline's time.</summary>
public abstract class EffectMixerBase<T> : CustomMixerBase<T> where T : EffectClipBase
{
    private PlayableInstance? _PlayableInstance;

    protected SceneObject? _EffectInstance { get; private set; }

    protected abstract void Place(T clip, Transform effect);

    protected override bool _Initialize(T clip)
    {
        _EffectInstance = Callbacker.InstantiateGameObject(Key, clip.CreatePrefab);
        if (_EffectInstance is null)
            return false;
        Place(clip, _EffectInstance.Transform);
        foreach (var sorted in _EffectInstance.GetBelow<ISorted>(withInactive: true))
            sorted.SortingOrder += clip.OrderInLayerOffset;
        _PlayableInstance = new(_EffectInstance, clip.AnimationParameter.GetSampleTime);
        return true;
    }

    protected override void _Update(T clip) => _PlayableInstance!.Sample(LocalTime);

    protected override void _Destroy()
    {
        Callbacker.DestroyGameObject(Key);
        _EffectInstance = null;
    }

    /// <summary>Turns around what is to be seen from its other side.</summary>
    protected Vector3 Turn(Vector3 angles, T clip)
    {
        if (clip.FlipX != (Callbacker.IsFlipX?.Invoke() == true))
            angles = new(-angles.X, angles.Y + 180, angles.Z);
        return clip.FlipY != (Callbacker.IsFlipY?.Invoke() == true) ? new(angles.X + 180, -angles.Y, angles.Z) : angles;
    }
}

public sealed class EffectMixer : EffectMixerBase<EffectClip>
{
    protected override void Place(EffectClip clip, Transform effect)
    {
        effect.Position = Callbacker.PositionOf(clip.CreatePositionTarget) + Callbacker.Flip(clip.CreatePositionOffset);
        effect.LocalAngles = Turn(effect.LocalAngles + clip.CreateRotationOffset, clip);
    }
}

public sealed class MoveEffectMixer : EffectMixerBase<MoveEffectClip>
{
    private Vector3 _StartPos;

    protected override void Place(MoveEffectClip clip, Transform effect)
    {
        effect.Position = _StartPos = Callbacker.PositionOf(clip.StartPositionTarget) + Callbacker.Flip(clip.StartPositionOffset);
        effect.LocalAngles = Turn(effect.LocalAngles, clip);
    }

    protected override void _Update(MoveEffectClip clip)
    {
        base._Update(clip);
        // The end may be moving itself.
        var end = Callbacker.PositionOf(clip.EndPositionTarget) + Callbacker.Flip(clip.EndPositionOffset);
        _EffectInstance!.Transform.Position = Vector3.Lerp(_StartPos, end, Math.Clamp(clip.SpeedCurve.At(Progress), 0, 1));
    }
}

public sealed class MoveObjectMixer : CustomMixerBase<MoveObjectClip>
{
    private SceneObject? _moved;
    private Vector3 _BeforePos;

    protected override bool _Initialize(MoveObjectClip clip)
    {
        _moved = Callbacker.OnSetObject?.Invoke(clip.MovementTarget);
        _BeforePos = _moved?.Transform.Position ?? default;
        return _moved is not null;
    }

    protected override void _Update(MoveObjectClip clip)
    {
        var end = Callbacker.PositionOf(clip.EndPositionTarget) + Callbacker.Flip(clip.EndPositionOffset);
        _moved!.Transform.Position = Vector3.Lerp(_BeforePos, end, Math.Clamp(clip.SpeedCurve.At(Progress), 0, 1));
    }

    protected override void _Destroy()
    {
        if (_moved.IsAlive())
            _moved.Transform.Position = _BeforePos;
    }
}
