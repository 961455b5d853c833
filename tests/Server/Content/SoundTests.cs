/*
 * Measures the sounds that are made from scores and checks peaks, clicks, loops and loudness. Hall
 * is a class fixture, so xUnit builds it once: it plays the sounds in parallel and keeps a Heard
 * record of each. Most tests filter these records by path and put the values into their messages,
 * so that a failure tells which sound to look at. The test of harmony needs no sound and reads the
 * scores themselves.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Clubroom.Server.Content;
using Clubroom.Server.Content.Art;
using Clubroom.Server.Content.Sound;

namespace Clubroom.Server.Tests.Content;

/// <summary>Listens to everything that the game plays from scores.</summary>
public sealed partial class SoundTests(SoundTests.Hall hall) : IClassFixture<SoundTests.Hall>
{
    private const string Music = "Assets/GameResources/ja/Sounds/";

    [Fact]
    public void Nothing_is_cut_off_or_begins_with_a_click()
    {
        Assert.Empty(hall.Sounds.Where(sound => sound.Peak > 0.891f).Select(sound => $"{sound.Path} rises to {sound.Peak}"));
        // The step is negative if a sound begins more quietly than it goes on, and then passes.
        Assert.Empty(hall.Sounds.Where(sound => sound.FirstStep > 0.01f).Select(sound => $"{sound.Path} begins with a step of {sound.FirstStep}"));
        Assert.Empty(hall.Sounds.Where(sound => sound.Seam > 0.01f).Select(sound => $"{sound.Path} has a step of {sound.Seam} where it goes round"));
    }

    [Theory]
    [InlineData("Bgm/000[01]")]
    [InlineData("Bgm/000[23]|Bgm/001")]
    [InlineData("ScenarioBgm/")]
    public void Music_is_as_loud_as_others_of_its_kind(string kind)
    {
        // The parentheses around the kind matter: without them the prefix would belong to the
        // first alternative alone, and "Bgm/001" would match anywhere in a path.
        var music = hall.Sounds.Where(sound => Regex.IsMatch(sound.Path, $"^{Music}({kind})")).OrderBy(sound => sound.Loudness).ToArray();
        // Keeps a pattern that finds few or no files from passing unnoticed.
        Assert.True(music.Length > 5);
        Assert.True(music[^1].Loudness - music[0].Loudness <= 3, $"{music[^1].Path} has {music[^1].Loudness:0.0} LUFS, {music[0].Path} {music[0].Loudness:0.0}.");
    }

    [Fact]
    public void Effects_lie_over_the_music_of_the_home_without_drowning_it()
    {
        // Single also fails if that piece is missing or listed twice.
        var home = hall.Sounds.Single(sound => sound.Path == Music + "Bgm/00002.wav").Loudness;
        Assert.Empty(hall.Sounds.Where(sound => sound.Path.Contains("/Se/") && sound.Loudness > home + 4).Select(sound => $"{sound.Path}: {sound.Loudness:0.0} LUFS over {home:0.0}"));
    }

    [Fact]
    public void Concerts_are_loudest_in_their_last_third()
    {
        var concerts = hall.Sounds.Where(sound => ConcertPiece().IsMatch(sound.Path)).ToArray();
        Assert.True(concerts.Length >= 3);
        Assert.All(concerts, piece => Assert.True(piece.Thirds[2] > piece.Thirds.Take(2).Max(), $"{piece.Path}: {string.Join(' ', piece.Thirds)}"));
    }

    [Fact]
    public void Nobody_holds_a_note_that_has_left_the_harmony()
    {
        // Scores without a line "chords" give no harmony to compare with and are passed over.
        foreach (var file in Directory.GetFiles(Path.Combine(PackTests.RealContent(), "scores")).Where(file => File.ReadAllText(file).Contains("\nchords\n")))
        {
            // The last beat of a note isn't tested: one of length 4 that starts at 8 is looked at
            // on 8, 9 and 10, one shorter than 2 not at all. A pitch is lost if neither the chord
            // of that beat nor that of the next has it. With four beats to a bar, beat 10 is
            // reported as bar 3.
            var score = Score.Parse(File.ReadAllText(file));
            // Notes of a beat may lead from one chord to the next.
            var lost =
                from part in score.Parts
                where part.Instrument != "drums"
                from note in part.Notes
                from beat in Enumerable.Range(0, Math.Max(0, (int)note.Length - 1)).Select(beat => note.Start + beat)
                where !score.ChordAt(beat).Has(note.Pitch) && !score.ChordAt(beat + 1).Has(note.Pitch)
                select $"{Path.GetFileName(file)}, bar {1 + (int)(beat / score.Beats)}: {part.Instrument} holds {note.Pitch}";
            Assert.Empty(lost);
        }
    }

    [GeneratedRegex("Bgm/(0003|0012|0013)[0-9]")]
    private static partial Regex ConcertPiece();

    /// <summary>What is heard of a sound.</summary>
    /// <param name="FirstStep">How much louder the first sample is than those after it.</param>
    /// <param name="Seam">How much greater the step from the end to the beginning is than those around it.</param>
    /// <param name="Thirds">How loud its beginning, middle and end are.</param>
    public sealed record Heard(string Path, double Loudness, float Peak, float FirstStep, float Seam, double[] Thirds);

    /// <summary>Where everything is played once.</summary>
    public sealed class Hall
    {
        public Hall()
        {
            var content = PackTests.RealContent();
            var tables = Directory.GetFiles(Path.Combine(content, "tables"), "*.csv").Select(Table.Read).ToDictionary(table => table.Name);
            var list = new AssetList(new Templates(Path.Combine(content, "art")), content, tables);
            // Sounds with the same recipe are played once, under the path that comes first. The
            // longest go first, so that no long piece is left to a single thread at the end.
            var sounds = list.Read().Select(asset => asset.Asset).OfType<SoundAsset>().DistinctBy(sound => sound.Recipe).OrderByDescending(sound => sound.GuessedLength);
            // NoBuffering hands out one sound at a time, which keeps the order of lengths useful.
            // The results come in no fixed order, so tests sort them or search by path.
            Sounds = [.. Partitioner.Create(sounds, EnumerablePartitionerOptions.NoBuffering).AsParallel().Select(sound => Listen(sound.Path, sound.Play(), sound.Layer.Count > 0))];
        }

        public IReadOnlyList<Heard> Sounds { get; }

        private static Heard Listen(string path, Recording sound, bool isLayer)
        {
            float[][] channels = [sound.Left, sound.Right];
            // Whole division: up to two samples at the end belong to no third.
            var third = sound.Left.Length / 3;
            // A layer counts as having no first step, and a sound that doesn't repeat as having no
            // seam. The first step is the first sample less the greatest of the next 40: 0.5
            // before a greatest of 0.3 gives 0.2.
            return new(
                path, Loudness.Of(sound.Left, sound.Right), channels.Max(channel => channel.Max(MathF.Abs)),
                isLayer ? 0 : channels.Max(channel => MathF.Abs(channel[0]) - channel.Skip(1).Take(40).Max(MathF.Abs)),
                sound.Repeat is { } repeat ? channels.Max(channel => StepBetween(channel, repeat.To, repeat.From)) : 0,
                [.. Enumerable.Range(0, 3).Select(i => Loudness.Of(sound.Left[(i * third)..((i + 1) * third)], sound.Right[(i * third)..((i + 1) * third)]))]);
        }

        /// <summary>
        /// "from" is the end of the loop and isn't played itself, so the jump goes from the sample
        /// before it to "to". The greatest step among 40 on either side is taken off, so a jump of
        /// 0.30 beside steps of 0.295 counts as 0.005. There must be 41 samples before "from" and
        /// 40 after "to".
        /// </summary>
        private static float StepBetween(float[] samples, int from, int to) =>
            MathF.Abs(samples[to] - samples[from - 1]) - Enumerable.Range(1, 40).Max(i => Math.Max(MathF.Abs(samples[to + i] - samples[to + i - 1]), MathF.Abs(samples[from - i] - samples[from - i - 1])));
    }
}
