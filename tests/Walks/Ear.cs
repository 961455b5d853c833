/*
 * Measures the sound output from construction until Dispose, which must be called because the
 * subscription to SoundOutput.Heard otherwise keeps this object listening.
 */
using Clubroom.Engine.Sound;

namespace Clubroom.Walks;

/// <summary>Hears what the game plays for as long as it is open.</summary>
public sealed class Ear : IDisposable
{
    private const float Threshold = 0.001f;

    public Ear() => SoundOutput.Heard += Listen;

    public float Loudest { get; private set; }

    public float QuietSeconds { get; private set; }

    public void Dispose() => SoundOutput.Heard -= Listen;

    private void Listen(ReadOnlySpan<float> samples)
    {
        var loudest = 0f;
        foreach (var sample in samples)
            loudest = Math.Max(loudest, Math.Abs(sample));
        Loudest = Math.Max(Loudest, loudest);
        // A quiet block of 2 * SampleRate samples adds one second; a block with a single sample
        // above Threshold starts the count anew.
        QuietSeconds = loudest > Threshold ? 0 : QuietSeconds + samples.Length / 2f / SoundOutput.SampleRate;
    }
}
