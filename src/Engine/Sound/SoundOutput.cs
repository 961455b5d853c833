using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Sound;

/// <summary>
/// Mixes all that sounds. A sound card takes its samples whenever it needs some; without one, the frames of the
/// game move the sounds on, so that everything goes its course in silence.
/// </summary>
public static class SoundOutput
{
    public const int SampleRate = 44100;

    /// <summary>A card that has taken nothing for so many milliseconds is gone, or another program holds it.</summary>
    private const int Patience = 500;

    private const float LimitStep = 1f / SampleRate;

    private static readonly Lock Gate = new();
    private static readonly List<Voice> Starting = [];
    private static readonly List<Voice> Playing = [];
    private static long _takenAt = -Patience;
    private static double _owed;
    private static float _limit = 1;

    static SoundOutput() => GameLoop.BeforeDrawing += EndFrame;

    /// <summary>What is heard, in two channels. It comes on the sound card's own thread, or with each frame where there is none.</summary>
    public static event Action<ReadOnlySpan<float>>? Heard;

    internal static void Start(Voice voice)
    {
        lock (Gate)
            Starting.Add(voice);
    }

    /// <summary>Gives a sound card what sounds next, in two channels.</summary>
    public static void Supply(Span<float> buffer)
    {
        _takenAt = Environment.TickCount64;
        Fill(buffer);
    }

    private static void Fill(Span<float> buffer)
    {
        buffer.Clear();
        lock (Gate)
        {
            foreach (var voice in Playing)
                voice.Mix(buffer);
            Playing.RemoveAll(v => v.IsSilent);
        }
        Limit(buffer);
        Heard?.Invoke(buffer);
    }

    /// <summary>Lowers all that sounds together where it would be too loud, and lets it come back slowly: cut off, it would rattle.</summary>
    private static void Limit(Span<float> buffer)
    {
        for (var i = 0; i < buffer.Length; i += 2)
        {
            var loudest = Math.Max(Math.Abs(buffer[i]), Math.Abs(buffer[i + 1]));
            _limit = Math.Min(Math.Min(1, _limit + LimitStep), loudest > 1 ? 1 / loudest : 1);
            buffer[i] *= _limit;
            buffer[i + 1] *= _limit;
        }
    }

    /// <summary>Lets all sounds of the frame begin together.</summary>
    private static void EndFrame()
    {
        lock (Gate)
        {
            Playing.AddRange(Starting.Where(v => !v.IsEnding));
            Starting.Clear();
        }
        if (Environment.TickCount64 - _takenAt > Patience)
            PassTime();
    }

    private static void PassTime()
    {
        _owed += GameClock.UnscaledFrameTime * (double)SampleRate;
        // Frame times are a little off the share of a second that they stand for.
        var samples = (int)(_owed + 1e-2);
        _owed -= samples;
        if (Heard is not null)
        {
            Fill(new float[samples * 2]);
            return;
        }
        lock (Gate)
        {
            foreach (var voice in Playing)
                voice.Skip(samples);
            Playing.RemoveAll(v => v.IsSilent);
        }
    }
}
