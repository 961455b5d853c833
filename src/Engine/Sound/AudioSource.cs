using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Sound;

/// <summary>Plays one clip at a time. Sources that start in one frame start on the same sample.</summary>
public sealed class AudioSource : Component
{
    [NotCloned]
    private Voice? _voice;
    [NotCloned]
    private int _position;

    /// <summary>What the source plays; another clip stops it.</summary>
    public AudioClip? Clip
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
            (LoopStart, LoopEnd) = (value?.LoopStart ?? 0, value?.LoopEnd ?? 0);
        }
    }

    /// <summary>Where the sound is sent.</summary>
    public AudioGroup? Group { get; set; }

    /// <summary>1 is as loud as the clip. It multiplies with <see cref="Fade"/> and <see cref="Ducking"/>.</summary>
    public float Volume { get; set => SetGain(ref field, value); } = 1;

    /// <summary>The share that a fade leaves.</summary>
    public float Fade { get; set => SetGain(ref field, value); } = 1;

    /// <summary>The share that a more important sound leaves.</summary>
    public float Ducking { get; set => SetGain(ref field, value); } = 1;

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            ShowGain();
        }
    }

    public bool IsLooping
    {
        get;
        set
        {
            field = value;
            _voice?.SetLoop(Loop);
        }
    }

    /// <summary>The sample at which a loop begins anew; the clip's, unless set.</summary>
    public int LoopStart { get; set => SetLoopPoint(ref field, value); }

    /// <summary>The sample before which a loop goes back; the clip's, unless set.</summary>
    public int LoopEnd { get; set => SetLoopPoint(ref field, value); }

    /// <summary>Whether the source starts with the component.</summary>
    public bool PlaysByItself { get; set; }

    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>The place in the clip, in samples.</summary>
    public int Position
    {
        get => IsPlaying ? _voice!.Position : _position;
        set
        {
            _position = Math.Clamp(value, 0, Clip?.Samples ?? 0);
            _voice?.MoveTo(_position);
        }
    }

    /// <summary>The place in the clip, in seconds.</summary>
    public float Time
    {
        get => Clip is null ? 0 : (float)Position / Clip.SampleRate;
        set => Position = Clip is null ? 0 : (int)Math.Clamp(value * (double)Clip.SampleRate, 0, Clip.Samples);
    }

    private float Gain => IsMuted ? 0 : Volume * Fade * Ducking;

    private (int Start, int End)? Loop => IsLooping && LoopEnd > LoopStart ? (LoopStart, LoopEnd) : null;

    /// <summary>Starts the clip, or goes on after a pause.</summary>
    public void Play()
    {
        if (Clip.OrNull() is not { } clip || IsPlaying)
            return;
        _voice = new Voice(clip, _position, Gain, Loop);
        _position = 0;
        SoundOutput.Start(_voice);
    }

    /// <summary>Stops and keeps the place.</summary>
    public void Pause()
    {
        if (!IsPlaying)
            return;
        _position = Position;
        Silence();
    }

    /// <summary>Stops and goes back to the beginning.</summary>
    public void Stop()
    {
        _position = 0;
        Silence();
    }

    /// <summary>Fills a buffer with the latest samples of the first channel, as loud as they sound.</summary>
    public void ReadLatest(Span<float> samples)
    {
        samples.Clear();
        if (!IsPlaying)
            return;
        var first = Position - samples.Length;
        for (var i = Math.Max(0, -first); i < samples.Length; i++)
            samples[i] = Clip![first + i, 0] * Gain;
    }

    protected internal override void OnActivate()
    {
        if (PlaysByItself)
            Play();
    }

    protected internal override void OnDeactivate() => Stop();

    private void Silence()
    {
        _voice?.End();
        _voice = null;
    }

    private void SetGain(ref float gain, float value)
    {
        gain = float.IsFinite(value) ? Math.Max(0, value) : 0;
        ShowGain();
    }

    private void ShowGain()
    {
        if (_voice is not null)
            _voice.Gain = Gain;
    }

    private void SetLoopPoint(ref int point, int value)
    {
        point = Math.Clamp(value, 0, Clip?.Samples ?? 0);
        _voice?.SetLoop(Loop);
    }
}
