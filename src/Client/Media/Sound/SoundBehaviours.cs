using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>A sound that belongs to an object of the scene.</summary>
public abstract class ObjectSound : Component
{
    public AudioClip? Audio;
    public SoundManager.Types Type = SoundManager.Types.SE;

    /// <summary>Play the sound even if the same one has just begun.</summary>
    public bool IsPlayForce;

    [NotCloned]
    private SoundModel? _AudioClipSoundModel;

    /// <summary>Played in place of <see cref="Audio"/>.</summary>
    [field: NotCloned]
    public SoundModel? SoundModel { get; set; }

    protected void Play()
    {
        if (Audio is not null)
            _AudioClipSoundModel ??= new(null, Audio, IsPlayForce);
        if ((SoundModel ?? _AudioClipSoundModel) is not { } sound)
            return;
        sound.State = SoundModel.States.Play;
        SoundManager.Play(sound, Type);
    }

    protected void Stop()
    {
        _AudioClipSoundModel?.State = SoundModel.States.Stop;
        SoundModel?.State = SoundModel.States.Stop;
    }
}

/// <summary>Plays a sound each time its object is switched on.</summary>
public class SoundBehaviour : ObjectSound
{
    protected override void OnActivate() => Play();
}

/// <summary>Plays a sound as long as its object is switched on.</summary>
public sealed class SoundSwitchBehaviour : SoundBehaviour
{
    protected override void OnDeactivate() => Stop();
}

/// <summary>Plays a sound whenever a clip sets <see cref="IsPlay"/>.</summary>
public sealed class SoundPlayBehaviour : ObjectSound
{
    public bool IsPlay { get; set; }

    protected override void OnFrame()
    {
        if (!IsPlay)
            return;
        IsPlay = false;
        Play();
    }
}
