using System.Collections.Concurrent;
using System.Numerics;

namespace Clubroom.Server.Content.Sound;

/// <summary>Plays single notes into a track.</summary>
internal static class Synthesizer
{
    public const int Rate = 44100;

    private const int TableSize = 2048;

    private static readonly ConcurrentDictionary<(Blown, int), float[]> Tables = [];

    /// <param name="at">The sample on which the note begins; one before the track's beginning is heard from there on.</param>
    public static void Play(Instrument instrument, Note note, double secondsPerBeat, Track track, int at, float volume, float place)
    {
        var (frequency, seconds) = (440 * Math.Pow(2, (note.Pitch - 69) / 12.0), note.Length * secondsPerBeat);
        if (instrument is Struck struck)
            Strike(struck, frequency, seconds, note.Force, new(track, at, volume, place));
        else if (instrument is Blown blown)
            Blow(blown, frequency, seconds, note, track, at, volume, place);
    }

    /// <summary>Every overtone is a point turning on a circle that shrinks; several turn at once.</summary>
    private static void Strike(Struck instrument, double frequency, double seconds, float force, Voice voice)
    {
        var lanes = (instrument.Partials.Length + Vector<float>.Count - 1) / Vector<float>.Count;
        var (x, y) = (new Vector<float>[lanes], new Vector<float>[lanes]);
        var turning = new Turn[lanes];
        var end = 0;
        for (var lane = 0; lane < lanes; lane++)
            turning[lane] = Begin(instrument, lane, frequency, force, x, ref end);

        var release = instrument.Damped is null ? int.MaxValue : (int)(seconds * Rate);
        for (var i = 0; i < end; i++)
        {
            if (i == release)
            {
                var damper = MathF.Exp(-1 / (instrument.Damped!.Value * Rate));
                turning = Array.ConvertAll(turning, turn => new Turn(turn.Cos * damper, turn.Sin * damper));
                end = Math.Min(end, i + (int)(instrument.Damped.Value * 6 * Rate));
            }
            var sum = Vector<float>.Zero;
            for (var lane = 0; lane < lanes; lane++)
            {
                var turn = turning[lane];
                sum += y[lane];
                (x[lane], y[lane]) = (x[lane] * turn.Cos - y[lane] * turn.Sin, x[lane] * turn.Sin + y[lane] * turn.Cos);
            }
            voice.Add(i, i < 40 ? Vector.Sum(sum) * i / 40 : Vector.Sum(sum));
        }

        var noise = new Noise((int)frequency);
        var knock = instrument.Knock * force * 0.5f;
        for (var i = 0; i < Rate / 60; i++)
            voice.Add(i, noise.Low(0.35f) * knock * MathF.Exp(-i / (Rate / 300f)));
    }

    /// <summary>Sets the overtones of a lane going, and says how far they turn with every sample.</summary>
    private static Turn Begin(Struck instrument, int lane, double frequency, float force, Vector<float>[] x, ref int end)
    {
        Span<float> starts = stackalloc float[Vector<float>.Count], cos = stackalloc float[Vector<float>.Count], sin = stackalloc float[Vector<float>.Count];
        // High notes are shorter than low ones.
        var ring = MathF.Pow((float)(440 / frequency), 0.4f);
        for (var n = 0; n < starts.Length && lane * starts.Length + n < instrument.Partials.Length; n++)
        {
            var (ratio, level, partial) = instrument.Partials[lane * starts.Length + n];
            if (frequency * ratio > 16000)
                continue;
            // A soft stroke wakes fewer overtones.
            var body = (1 + MathF.Pow((float)frequency / instrument.Body, 1.5f)) / (1 + MathF.Pow((float)frequency * ratio / instrument.Body, 1.5f));
            starts[n] = level * body * force * MathF.Pow(force, Math.Min(ratio, 8) * 0.18f) * 0.5f;
            var fade = partial * ring * Rate;
            var turn = 2 * Math.PI * frequency * ratio / Rate;
            cos[n] = (float)(Math.Cos(turn) * Math.Exp(-1 / fade));
            sin[n] = (float)(Math.Sin(turn) * Math.Exp(-1 / fade));
            end = Math.Max(end, (int)(fade * MathF.Log(starts[n] / 0.0008f)));
        }
        x[lane] = new(starts);
        return new(new(cos), new(sin));
    }

    private static void Blow(Blown instrument, double frequency, double seconds, Note note, Track track, int at, float volume, float place)
    {
        for (var player = 0; player < instrument.Players; player++)
        {
            var seat = instrument.Players == 1 ? 0 : player - (instrument.Players - 1) / 2f;
            var tuning = Math.Pow(2, seat * 0.07 / 12);
            // A section doesn't begin as one.
            var late = (int)(note.Start * 100 + player * 131) * player % 307;
            Blow(instrument, frequency * tuning, seconds, note, player, new(track, at + late, volume / MathF.Sqrt(instrument.Players), Math.Clamp(place + seat * 0.35f, -1, 1)));
        }
    }

    private static void Blow(Blown instrument, double frequency, double seconds, Note note, int player, Voice voice)
    {
        var table = Table(instrument, frequency);
        // Short notes are begun and left faster, and nobody's tongue begins one that is slurred.
        var attack = MathF.Min(note.IsSlurred ? instrument.Attack * 0.5f : instrument.Attack, (float)seconds * 0.3f) * Rate;
        var (chiff, scoop) = note.IsSlurred ? (0, 0) : (instrument.Chiff, instrument.Scoop);
        // A down-bow begins with its weight, an up-bow ends with it; long notes are held evenly.
        var bow = note.IsSlurred ? 0 : (note.Start % 2 == 0 ? 1 : -1) * instrument.Bow / MathF.Max(1, (float)note.Length);
        var release = MathF.Min(instrument.Release, 0.04f + (float)seconds * 0.6f) * Rate;
        var length = Math.Max((int)(seconds * Rate), (int)attack);
        var noise = new Noise((int)(note.Start * 100) + (int)frequency + player * 131);
        var phase = player * 0.31;
        // The breath is as bright as the note is high.
        var breath = (float)Math.Clamp(frequency / 1500, 0.04, 0.9);
        // No two notes shake alike, and none is quite steady.
        var (shaking, delay) = (33.5f + noise.Next() * 3, 0.22f + noise.Next() * 0.08f);
        var (level, grow, colour, speed, air, drift) = (0f, 0f, 0f, 0.0, 0f, 0f);
        for (var i = 0; i < length + release; i++)
        {
            // What changes slowly is worked out a thousand times a second.
            if (i % 32 == 0)
            {
                var time = (float)i / Rate;
                drift += (noise.Next() - drift) * 0.01f;
                // Vibrato sets in once a note is held.
                var shake = Math.Clamp((time - delay) * 3, 0, 1) * MathF.Sin(time * shaking + player * 2);
                var pitch = instrument.Vibrato * shake + drift * 0.6f - scoop * MathF.Exp(-time / 0.018f);
                speed = frequency * (1 + pitch * 0.0578) / Rate;
                var force = note.Force * float.Lerp(1, note.Growth, Math.Min(1, (float)i / length));
                var target = Loudness(time) * (1 + shake * instrument.Vibrato * 0.7f + drift * 0.6f) * force;
                colour = 1 - instrument.Swell * (1 - Math.Min(1, force * target));
                air = instrument.Breath * (1 + chiff * MathF.Exp(-time / 0.02f));
                grow = (target - level) / 32;
            }
            level += grow;
            phase += speed;
            phase -= (int)phase;
            var soft = Read(table, phase, 0);
            var full = Read(table, phase, TableSize + 1);
            voice.Add(i, (soft + (full - soft) * colour + noise.Low(breath) * air) * level * 0.34f);
        }

        // Where the loudness will be one step later.
        float Loudness(float time)
        {
            var grown = Math.Min(1, (time * Rate + 32) / attack);
            var held = grown * grown * (3 - 2 * grown) * (0.86f + 0.14f * MathF.Exp(-time * 3));
            held *= 1 + bow * (0.5f - Math.Min(1, time * Rate / length));
            return held * Math.Clamp(1 - (time * Rate + 32 - length) / release, 0, 1);
        }
    }

    private static float Read(float[] table, double phase, int offset)
    {
        var place = phase * TableSize;
        var index = (int)place;
        var part = (float)(place - index);
        return table[offset + index] + (table[offset + index + 1] - table[offset + index]) * part;
    }

    /// <summary>One wave of the instrument played softly, behind it one with all its overtones; none too high to be heard.</summary>
    private static float[] Table(Blown instrument, double frequency) =>
        Tables.GetOrAdd((instrument, (int)Math.Round(12 * Math.Log2(frequency / 440))), static key =>
        {
            // Of the half tone, not of whoever asks first: the same music must give the same file.
            var (instrument, frequency) = (key.Item1, 440 * Math.Pow(2, key.Item2 / 12.0));
            var table = new float[2 * (TableSize + 1)];
            var levels = Enumerable.Range(1, Math.Clamp((int)(15000 / frequency), 1, 40)).Select(n => instrument.Level(n, frequency)).ToArray();
            var loudness = MathF.Sqrt(levels.Sum(level => level * level));
            for (var n = 1; n <= levels.Length; n++)
            {
                var (level, soft) = (levels[n - 1] / loudness, MathF.Pow(n, -1.1f));
                for (var i = 0; level > 0.001f && i <= TableSize; i++)
                {
                    var wave = MathF.Sin(2 * MathF.PI * n * i / TableSize + n * 0.7f) * level;
                    table[i] += wave * soft;
                    table[TableSize + 1 + i] += wave;
                }
            }
            return table;
        });
}

/// <summary>How far points turn, and shrink, with every sample.</summary>
internal readonly record struct Turn(Vector<float> Cos, Vector<float> Sin);

/// <summary>Two channels of samples.</summary>
internal sealed class Track(int length)
{
    public float[] Left { get; } = new float[length];

    public float[] Right { get; } = new float[length];

    public int Length => Left.Length;

    public void Add(Track other)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] += other.Left[i];
            Right[i] += other.Right[i];
        }
    }
}

/// <summary>Where a note is heard: its place in the track and between the ears. The farther ear hears it softer, and later.</summary>
internal readonly struct Voice(Track track, int at, float volume, float place)
{
    private const int Ears = 18;

    private readonly float _left = volume * MathF.Sqrt((1 - place) / 2) * 1.414f;
    private readonly float _right = volume * MathF.Sqrt((1 + place) / 2) * 1.414f;
    private readonly int _leftAt = at + (int)MathF.Max(0, place * Ears);
    private readonly int _rightAt = at + (int)MathF.Max(0, -place * Ears);

    public void Add(int sample, float value)
    {
        if ((uint)(_leftAt + sample) < (uint)track.Length)
            track.Left[_leftAt + sample] += value * _left;
        if ((uint)(_rightAt + sample) < (uint)track.Length)
            track.Right[_rightAt + sample] += value * _right;
    }
}

/// <summary>The same noise for the same seed, on every machine.</summary>
internal sealed class Noise(int seed)
{
    private uint _state = (uint)seed * 2654435761u | 1;
    private float _low;

    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state / (float)uint.MaxValue * 2 - 1;
    }

    /// <summary>Noise without its highest part; the smaller the share, the duller.</summary>
    public float Low(float share) => _low += (Next() - _low) * share;
}
