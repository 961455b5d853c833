using System.Collections.Concurrent;

namespace Clubroom.Server.Content.Sound;

/// <summary>Plays scores.</summary>
public static class Orchestra
{
    /// <summary>Raise it when scores come to sound differently than before; all are played again.</summary>
    public const int Version = 8;

    /// <summary>How far the music plays on into its repetition before it jumps back, so that everything has faded that only the first time has.</summary>
    private const double Overlap = 3;

    /// <summary>Samples behind the place where the music jumps back: compressed files may lack their very end.</summary>
    private const int Spare = 4096;

    private static readonly ConcurrentDictionary<string, Lazy<float>> Gains = [];

    /// <summary>A piece from beginning to end, with the place where it goes round if it does.</summary>
    public static Recording Play(Score score)
    {
        if (score.Round is { } round)
            return PlayRound(score, round);
        var length = score.Repeat is null ? (int)Math.Min(LengthOf(score) + Seconds(Room.Tail + 1), score.End * Synthesizer.Rate) : LengthOf(score) + Seconds(Overlap) + Spare;
        var track = Perform(score, score.Parts, length, rounds: score.Repeat is null ? 1 : 2);
        Loudness.Brighten(track.Left, score.Treble);
        Loudness.Brighten(track.Right, score.Treble);
        Level(track, Gain(track, score.Loudness));
        if (RepeatOf(score) is not { } repeat)
            return Finish(track);

        BlendInto(track.Left, repeat);
        BlendInto(track.Right, repeat);
        return new(track.Left, track.Right, repeat);
    }

    /// <summary>The samples between which a piece goes round.</summary>
    public static (int From, int To)? RepeatOf(Score score) =>
        score.Round ?? (score.Repeat is null ? null : (Start(score) + Seconds(Overlap), LengthOf(score) + Seconds(Overlap)));

    /// <summary>The samples from the first bar to the last.</summary>
    public static int LengthOf(Score score) => Samples(score, score.Bars);

    /// <summary>A layer of a piece: some of its players, as loud as in the whole, made to go round from end to beginning.</summary>
    /// <param name="text">The score, whose loudness is measured once for all its players.</param>
    public static Recording PlayLayer(string text, Score score, Func<Part, bool> chosen)
    {
        var length = LengthOf(score);
        var gain = Gains.GetOrAdd(text, _ => new(() => Gain(Perform(score, score.Parts, length, rounds: 1), score.Loudness))).Value;
        var track = Perform(score, score.Parts.Where(chosen), length + Seconds(Overlap), rounds: 1);
        Level(track, gain);
        return new(Round(track.Left, length), Round(track.Right, length), (0, length));
    }

    /// <summary>Music that goes round between given samples. It goes on for a second behind them, for those who jump back too late.</summary>
    private static Recording PlayRound(Score score, (int From, int To) round)
    {
        var length = round.To - round.From;
        var track = Perform(score, score.Parts, length + Seconds(Overlap), rounds: 1);
        Level(track, Gain(track, score.Loudness));
        return new(Lay(track.Left), Lay(track.Right), round);

        float[] Lay(float[] samples)
        {
            const int fade = 200;
            var whole = Round(samples, length).AsSpan(0, length);
            float[] laid = [.. whole[^round.From..], .. whole, .. whole[..Synthesizer.Rate]];
            for (var i = 0; i < fade; i++)
                laid[i] *= (float)i / fade;
            return laid;
        }
    }

    private static int Start(Score score) => Samples(score, (score.Repeat ?? 1) - 1);

    private static int Samples(Score score, int bars) => Seconds(score.SecondsAt(bars * score.Beats));

    private static int Seconds(double seconds) => (int)Math.Round(seconds * Synthesizer.Rate);

    private static Track Perform(Score score, IEnumerable<Part> parts, int length, int rounds)
    {
        var body = LengthOf(score) - Start(score);
        var whole = new Track(length);
        // A few play at once, for each takes much memory. They are added up in a fixed order, which keeps the last bit of the sum.
        foreach (var few in parts.Chunk(4))
        {
            foreach (var track in few.AsParallel().AsOrdered().Select(PlayAlone))
                whole.Add(track);
        }
        Room.Add(whole, (float)score.Room / 100);
        return whole;

        Track PlayAlone(Part part)
        {
            var track = new Track(length);
            for (var round = 0; round < rounds; round++)
                Perform(score, part, track, round == 0 ? 0 : Start(score), round * body);
            return track;
        }
    }

    private static void Perform(Score score, Part part, Track track, int from, int later)
    {
        var seat = !score.IsMusic ? 0
            : part.Seat ?? Instrument.SeatOf(part.Instrument, score.Parts.TakeWhile(other => other != part).Count(other => other.Instrument == part.Instrument));
        for (var i = 0; i < part.Notes.Count; i++)
        {
            var note = part.Notes[i];
            var at = Seconds(score.SecondsAt(note.Start + Late(note.Start, score.Swing)));
            if (at < from || at + later >= track.Length)
                continue;
            // Nobody plays like a clock.
            at = Math.Max(0, at + later + i * 7919 % 331 - 165);
            if (part.Instrument == "drums")
                Drums.Play((char)note.Pitch, note.Force, track, at, part.Volume);
            else
                Synthesizer.Play(Instrument.Named(part.Instrument), note, 60 / score.Tempo, track, at, part.Volume, seat);
        }
    }

    private static double Late(double beat, double swing) => Math.Abs(beat % 1 - 0.5) < 0.01 ? swing / 200 : 0;

    /// <summary>Lets the beginning carry what still rings at the end, and goes on into it.</summary>
    private static float[] Round(float[] samples, int length)
    {
        for (var i = length; i < samples.Length; i++)
            samples[i - length] += samples[i];
        return [.. samples.AsSpan(0, length), .. samples.AsSpan(0, Spare)];
    }

    /// <summary>Makes the end of the repeated part run into what stands before its beginning.</summary>
    private static void BlendInto(float[] samples, (int From, int To) repeat)
    {
        const int length = 4096;
        var body = repeat.To - repeat.From;
        for (var i = repeat.To - length; i < samples.Length; i++)
            samples[i] += (samples[i - body] - samples[i]) * Math.Min(1, (i - repeat.To + length) / (float)length);
    }

    /// <summary>What makes a track as loud as it should be.</summary>
    private static float Gain(Track track, double loudness) => (float)Math.Pow(10, (loudness - Loudness.Of(track.Left, track.Right)) / 20);

    /// <summary>Changes the volume, and bends what would be too loud instead of cutting it.</summary>
    private static void Level(Track track, float gain)
    {
        foreach (var channel in (float[][])[track.Left, track.Right])
        {
            for (var i = 0; i < channel.Length; i++)
            {
                var value = channel[i] * gain;
                var size = MathF.Abs(value);
                channel[i] = size < 0.6f ? value : MathF.CopySign(0.6f + 0.28f * MathF.Tanh((size - 0.6f) / 0.28f), value);
            }
        }
    }

    /// <summary>Ends a sound where hardly anything is left to hear.</summary>
    private static Recording Finish(Track track)
    {
        const int fade = 6000;
        var end = track.Length;
        while (end > fade && MathF.Abs(track.Left[end - 1]) + MathF.Abs(track.Right[end - 1]) < 0.006f)
            end--;
        for (var i = 0; i < fade; i++)
        {
            track.Left[end - 1 - i] *= (float)i / fade;
            track.Right[end - 1 - i] *= (float)i / fade;
        }
        return new(track.Left[..end], track.Right[..end], null);
    }
}
