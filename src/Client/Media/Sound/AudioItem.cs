using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>One source of the sound manager's pool with the sound that it plays, or played last.</summary>
public sealed class AudioItem(AudioSource source)
{
    private (float From, float To, float Seconds, float Time)? _fade;

    /// <summary>The kind of the last sound; none before the first.</summary>
    public SoundManager.Types? Type { get; private set; }

    public SoundModel? SoundModel { get; private set; }

    /// <summary>What the model asked for when the source last followed it.</summary>
    public SoundModel.States CurrentState { get; set; }

    public bool IsStoped { get; private set; } = true;

    /// <summary>When the last sound was started, in game time.</summary>
    public double PlayTime { get; private set; } = double.NegativeInfinity;

    public AudioClip? Clip => source.Clip;

    public bool IsPlaying => source.IsPlaying;

    /// <summary>The place in the clip.</summary>
    public int TimeSamples => source.Position;

    /// <summary>The volume of the sound's kind.</summary>
    public float MasterVolume { set => source.Volume = value; }

    /// <summary>The share that more important sounds leave.</summary>
    public float Ducking { set => source.Ducking = value; }

    /// <summary>How loud the source is at this moment: the mean square of its latest samples.</summary>
    public float OutputVolume
    {
        get
        {
            Span<float> samples = stackalloc float[1024];
            source.ReadLatest(samples);
            var sum = 0f;
            foreach (var sample in samples)
                sum += sample * sample;
            return sum / samples.Length;
        }
    }

    public void Play(SoundModel model, SoundManager.Types type, float volume, AudioGroup? group)
    {
        if (SoundModel?.SharesState(model) == true)
            Forget();
        Stop();
        (SoundModel, Type, CurrentState, IsStoped) = (model, type, SoundModel.States.Play, false);
        (source.Clip, source.Group, source.IsLooping) = (model.Clip, group, model.IsLoop);
        (source.LoopStart, source.LoopEnd) = LoopOf(model, source.Clip!);
        (source.Volume, source.Fade, source.Ducking) = (volume, 1, 1);
        source.Play();
        PlayTime = GameClock.Time;
        Log.Info($"[Sound][{type}]{source.Clip}  path: {model}, Loop: {model.IsLoop}");
    }

    /// <summary>Goes on after a pause, or in place of fading out.</summary>
    public void Resume()
    {
        (_fade, source.Fade) = (null, 1);
        source.Play();
    }

    public void Pause() => source.Pause();

    /// <summary>Ends the sound. Its model hears of it once.</summary>
    public void Stop()
    {
        source.Stop();
        _fade = null;
        if (IsStoped)
            return;
        IsStoped = true;
        SoundManager.ReportStop(this);
        if (SoundModel?.OnComplete is not { } complete)
            return;
        complete();
        ViewMono.RefreshAll();
    }

    /// <summary>Lets the sound rise out of silence.</summary>
    public void FadeIn(float seconds)
    {
        source.Fade = 0;
        _fade = (0, 1, seconds, 0);
    }

    /// <summary>Lets the sound fall silent and stop.</summary>
    public void FadeOut(float seconds)
    {
        if (!IsStoped)
            _fade = (source.Fade, 0, seconds, 0);
    }

    /// <summary>Whether the source has ended a sound, or is about to, that is now to be played anew.</summary>
    public bool IsDoneWith(SoundModel model) => SoundModel is { } sound
        && (IsStoped ? sound == model : CurrentState != SoundModel.States.Play && sound.SharesState(model));

    /// <summary>Follows its model no longer, and tells it nothing.</summary>
    public void Forget()
    {
        SoundModel = null;
        if (!IsPlaying)
            Stop();
    }

    public void Advance(float seconds)
    {
        if (_fade is not { } fade)
            return;
        fade.Time += seconds;
        var share = fade.Seconds > 0 ? Math.Min(1, fade.Time / fade.Seconds) : 1;
        source.Fade = fade.From + (fade.To - fade.From) * share;
        _fade = share < 1 ? fade : null;
        if (share >= 1 && fade.To == 0)
            Stop();
    }

    /// <summary>The model's loop in samples of the clip; without one, the clip's own.</summary>
    private static (int Start, int End) LoopOf(SoundModel model, AudioClip clip)
    {
        if (model.StartLoopSample == model.EndLoopSample)
            return (clip.LoopStart, clip.LoopEnd);
        var ratio = (double)clip.SampleRate / SoundManager.SAMPLING_RATE;
        return ((int)(model.StartLoopSample * ratio), (int)(model.EndLoopSample * ratio));
    }
}
