using Clubroom.Engine.Sound;

namespace RvAppBase.Timeline;

/// <summary>Starts sounds, which then play to their own end.</summary>
public sealed class SoundTrack : CustomTrackBase<SoundClip, SoundMixer>;

public sealed class SoundClip : CustomClipBase
{
    public SoundManager.Types SoundType = SoundManager.Types.SE;

    /// <summary>The sound; none: the scene has it by its number.</summary>
    public AudioClip? AudioFile;

    public int AudioId;

    public override float GetDuration(TimelineCallbacker scene) => AudioFile?.Length ?? 2;
}

public sealed class SoundMixer : CustomMixerBase<SoundClip>
{
    protected override bool _Initialize(SoundClip clip)
    {
        if ((clip.AudioFile ?? Callbacker.OnSetAudio?.Invoke(clip.SoundType, clip.AudioId)) is not { } sound)
            return false;
        SoundManager.Play(new(null, sound, isPlayForce: false), clip.SoundType);
        return true;
    }
}
