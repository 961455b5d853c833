namespace Clubroom.Engine.Sound;

/// <summary>One run of a clip, as the output mixes it. Changes of loudness are spread over a few milliseconds, so that none clicks.</summary>
internal sealed class Voice(AudioClip clip, int position, float gain, (int Start, int End)? loop)
{
    private const float GainStep = 1 / 256f;

    private readonly double _step = (double)clip.SampleRate / SoundOutput.SampleRate;
    private readonly Lock _lock = new();
    private (int Start, int End)? _loop = loop;
    private double _position = position;
    // A sound that begins anew begins at once; one that goes on rises out of the silence.
    private float _gain = position == 0 ? gain : 0;

    /// <summary>The loudness to come to.</summary>
    public volatile float Gain = gain;

    public int Position
    {
        get
        {
            lock (_lock)
                return (int)_position;
        }
    }

    /// <summary>Whether the clip has been played to its end, or was ended.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether the voice was told to fall silent.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Whether nothing more is to be heard.</summary>
    public bool IsSilent => IsOver || (IsEnding && _gain <= 0);

    public void End() => IsEnding = true;

    public void MoveTo(int position)
    {
        lock (_lock)
            _position = position;
    }

    public void SetLoop((int Start, int End)? loop)
    {
        lock (_lock)
            _loop = loop;
    }

    /// <summary>Moves on without a sound.</summary>
    public void Skip(int samples)
    {
        lock (_lock)
        {
            _gain = IsEnding ? 0 : Gain;
            _position += samples * _step;
            Turn();
        }
    }

    /// <summary>Adds the voice to a buffer of two channels.</summary>
    public void Mix(Span<float> buffer)
    {
        lock (_lock)
        {
            // The clip may be empty, or have been moved to its end.
            Turn();
            var target = IsEnding ? 0 : Gain;
            for (var i = 0; i < buffer.Length && !IsOver; i += 2)
            {
                _gain += Math.Clamp(target - _gain, -GainStep, GainStep);
                var (sample, between) = ((int)_position, (float)(_position - (int)_position));
                var next = Next(sample);
                buffer[i] += _gain * float.Lerp(clip[sample, 0], clip[next, 0], between);
                buffer[i + 1] += _gain * float.Lerp(clip[sample, 1], clip[next, 1], between);
                _position += _step;
                Turn();
            }
        }
    }

    /// <summary>Goes back where the loop ends, or comes to the end of the clip.</summary>
    private void Turn()
    {
        if (_loop is var (start, end) && _position >= end)
            _position = start + (_position - end) % (end - start);
        else if (_position >= clip.Samples)
            IsOver = true;
    }

    private int Next(int sample) =>
        _loop is var (start, end) && sample + 1 == end ? start : Math.Min(sample + 1, clip.Samples - 1);
}
