using System.Globalization;

namespace Clubroom.Server.Content.Sound;

/// <summary>A throat: its usual pitch in half tones (69 is the a of 440 Hz), its size (smaller ones sound brighter) and its pace.</summary>
/// <param name="Breath">From 0, clear and bright, to 1, soft and airy.</param>
/// <param name="Spring">How far the voice leaps: 1 as it is written, less for calm ones.</param>
public readonly record struct Throat(float Pitch, float Size, float Pace, float Breath = 0.3f, float Spring = 1);

/// <summary>
/// A short cry without words. It is written as vowels with their pitch above or below the throat's own, "a0 i4 o2";
/// "m" hums, "," is a breath, a colon gives more time ("a5:2"), and a vowel with two pitches slides: "e0~7".
/// </summary>
public static class Cry
{
    /// <summary>Raise it when cries come to sound differently than before.</summary>
    public const int Version = 4;

    private const int Rate = Synthesizer.Rate;

    /// <summary>Seconds that a sound lasts unless it says otherwise.</summary>
    private const double Beat = 0.21;

    private static readonly Dictionary<char, (float Hertz, float Level)[]> Vowels = new()
    {
        ['a'] = [(880, 1), (1320, 0.6f), (2800, 0.34f)],
        ['i'] = [(330, 1), (2650, 0.42f), (3300, 0.36f)],
        ['u'] = [(380, 1), (1100, 0.3f), (2550, 0.17f)],
        ['e'] = [(560, 1), (2200, 0.45f), (2950, 0.34f)],
        ['o'] = [(520, 1), (920, 0.65f), (2650, 0.2f)],
        ['m'] = [(260, 0.8f), (1050, 0.07f), (2250, 0.04f)],
    };

    public static Recording Sing(string text, Throat throat)
    {
        var sounds = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Sound.Parse).ToArray();
        var samples = new float[(int)(sounds.Sum(sound => sound.Length) * Beat / throat.Pace * Rate) + Rate / 8];
        var at = 0;
        var formants = Array.ConvertAll(Vowels['a'], _ => new Formant());
        var voice = (Phase: 0.0, Last: 0f, Pitch: throat.Pitch - 2, Noise: new Noise((int)throat.Pitch));
        for (var n = 0; n < sounds.Length; n++)
        {
            var length = (int)(sounds[n].Length * Beat / throat.Pace * Rate);
            if (sounds[n].Vowel != ',')
                Sing(sounds[n], throat, samples.AsSpan(at, length), formants, ref voice, n > 0 && sounds[n - 1].Vowel != ',', n + 1 < sounds.Length && sounds[n + 1].Vowel != ',');
            at += length;
        }
        Level(samples);
        return new(samples, samples, null);
    }

    private static void Sing(Sound sound, Throat throat, Span<float> samples, Formant[] formants, ref (double Phase, float Last, float Pitch, Noise Noise) voice, bool follows, bool goesOn)
    {
        var vowel = Vowels[sound.Vowel];
        var (from, close) = (voice.Pitch, 0.5f + 0.3f * throat.Breath);
        for (var i = 0; i < samples.Length; i++)
        {
            var share = (float)i / samples.Length;
            if (i % 32 == 0)
            {
                // The mouth is still on its way from the last sound.
                for (var f = 0; f < formants.Length; f++)
                    formants[f].MoveTo(vowel[f].Hertz / throat.Size, vowel[f].Level, 0.05f);
            }
            var time = (float)i / Rate;
            // The voice slides from sound to sound, and sinks where it ends.
            var aim = throat.Pitch + (sound.From + (sound.To - sound.From) * share) * throat.Spring - (goesOn ? 0 : 1.5f * share * share);
            voice.Pitch = aim + (from - aim) * MathF.Exp(-time / (follows ? 0.035f : 0.02f));
            var pitch = voice.Pitch;
            voice.Phase += 440 * Math.Pow(2, (pitch - 69) / 12) * (1 + 0.008 * Math.Sin(time * 36)) / Rate;
            voice.Phase -= Math.Floor(voice.Phase);
            // The folds open slowly and close at once.
            var open = (float)voice.Phase;
            var source = open < close ? MathF.Sin(MathF.PI * open / close) * open * 1.2f / close : 0;
            source += voice.Noise.Low(0.45f) * (0.01f + 0.05f * throat.Breath * throat.Breath + (follows ? 0 : 0.09f * MathF.Exp(-time / 0.018f)));
            // What leaves the lips is brighter than what the folds make.
            (source, voice.Last) = (source - voice.Last * 0.93f, source);
            var (begun, left) = (Math.Min(1, time / 0.035f), Math.Min(1, (samples.Length - i) / ((goesOn ? 0.03f : 0.09f) * Rate)));
            var loudness = (follows ? 0.6f + 0.4f * begun : begun) * (goesOn ? 0.6f + 0.4f * left : left * (1 - 0.2f * share));
            foreach (var formant in formants)
                samples[i] += formant.Next(source) * loudness;
        }
    }

    private static void Level(float[] samples)
    {
        var loud = samples.Select(s => s * s).OrderDescending().Take(samples.Length / 2).Average();
        var gain = 0.16f / MathF.Sqrt(loud + 1e-9f);
        for (var i = 0; i < samples.Length; i++)
            samples[i] = 0.8f * MathF.Tanh(samples[i] * gain / 0.8f);
    }

    private readonly record struct Sound(char Vowel, float From, float To, float Length)
    {
        public static Sound Parse(string text)
        {
            var (tone, length) = text.Split(':') is [var left, var right] ? (left, Number(right)) : (text, 1);
            if (tone == ",")
                return new(',', 0, 0, length * 0.6f);
            if (!Vowels.ContainsKey(tone[0]))
                throw new FormatException($"'{text}' is no sound of a cry.");
            var pitches = tone[1..].Split('~');
            return new(tone[0], Number(pitches[0]), Number(pitches[^1]), length);
        }

        private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>A hollow of the mouth, which lets through what lies near its own pitch.</summary>
    private sealed class Formant
    {
        private float _hertz, _level, _a, _b, _c, _last, _before, _source, _sourceBefore;

        public void MoveTo(float hertz, float level, float share)
        {
            (_hertz, _level) = _hertz == 0 ? (hertz, level) : (_hertz + (hertz - _hertz) * share, _level + (level - _level) * share);
            var width = 60 + _hertz * 0.06f;
            var keep = MathF.Exp(-MathF.PI * width / Rate);
            _b = 2 * keep * MathF.Cos(2 * MathF.PI * _hertz / Rate);
            _c = -keep * keep;
            _a = (1 - keep * keep) * _level;
        }

        public float Next(float source)
        {
            var value = _a * (source - _sourceBefore) + _b * _last + _c * _before;
            (_sourceBefore, _source) = (_source, source);
            (_before, _last) = (_last, value);
            return value;
        }
    }
}
