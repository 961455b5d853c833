using System.Globalization;

namespace Clubroom.Server.Content.Sound;

/// <summary>A throat: its usual pitch in half tones (69 is the a of 440 Hz), its size (smaller ones sound brighter) and its pace.</summary>
/// <param name="Breath">From 0, clear and bright, to 1, soft and airy.</param>
/// <param name="Spring">How far the voice leaps: 1 as it is written, less for calm ones.</param>
public readonly record struct Throat(float Pitch, float Size, float Pace, float Breath = 0.3f, float Spring = 1);

/// <summary>
/// A short cry without words. It is written as vowels with their pitch above or below the throat's own, "a0 i4 o2", and
/// consonants before them: "ha4 ya7". "m" alone hums, "," is a breath, a colon gives more time ("a5:2"), and a vowel with two
/// pitches slides: "e0~7".
/// </summary>
public static class Cry
{
    /// <summary>Raise it when cries come to sound differently than before.</summary>
    public const int Version = 5;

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

    private static readonly Dictionary<char, Opening> Consonants = new()
    {
        ['h'] = new(null, 0.07f, 0, 0.05f, 0.05f),
        ['y'] = new('i', 0.06f, 0.9f),
        ['w'] = new('u', 0.06f, 0.8f),
        ['r'] = new('u', 0.03f, 0.3f),
        ['m'] = new('m', 0.07f, 0.6f),
        ['n'] = new('m', 0.05f, 0.6f),
        ['t'] = new('i', 0.05f, 0, Burst: 0.25f),
        ['p'] = new('m', 0.05f, 0, Burst: 0.2f),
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
        var opening = Consonants.GetValueOrDefault(sound.Consonant, new(null, 0, 1, Burst: follows ? 0 : 0.09f));
        var before = Vowels[opening.From ?? sound.Vowel];
        var (from, close, voiced) = (voice.Pitch, 0.5f + 0.3f * throat.Breath, follows ? 1 : opening.Voice);
        for (var i = 0; i < samples.Length; i++)
        {
            var (share, time) = ((float)i / samples.Length, (float)i / Rate);
            var isOpen = time >= opening.Seconds;
            var mouth = isOpen ? vowel : before;
            if (i % 32 == 0)
            {
                // The mouth is still on its way from the last sound.
                for (var f = 0; f < formants.Length; f++)
                    formants[f].MoveTo(mouth[f].Hertz / throat.Size, mouth[f].Level, isOpen ? 0.05f : 0.1f);
            }
            // The voice slides from sound to sound, and sinks where it ends.
            var aim = throat.Pitch + (sound.From + (sound.To - sound.From) * share) * throat.Spring - (goesOn ? 0 : 1.5f * share * share);
            voice.Pitch = aim + (from - aim) * MathF.Exp(-time / (follows ? 0.035f : 0.02f));
            var pitch = voice.Pitch;
            voice.Phase += 440 * Math.Pow(2, (pitch - 69) / 12) * (1 + 0.008 * Math.Sin(time * 36)) / Rate;
            voice.Phase -= Math.Floor(voice.Phase);
            // The folds open slowly and close at once.
            var open = (float)voice.Phase;
            var source = open < close ? MathF.Sin(MathF.PI * open / close) * open * 1.2f / close : 0;
            voiced += ((isOpen ? 1 : opening.Voice) - voiced) * 0.006f;
            var air = isOpen ? opening.Burst * MathF.Exp((opening.Seconds - time) / 0.018f) : opening.Air;
            source = source * voiced + voice.Noise.Low(0.45f) * (0.01f + 0.05f * throat.Breath * throat.Breath + air);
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

    /// <summary>What leads to a vowel.</summary>
    /// <param name="From">The vowel that the mouth comes from; none if it waits in its place.</param>
    /// <param name="Voice">How much of the voice is heard meanwhile.</param>
    /// <param name="Air">How much air, and in <paramref name="Burst"/> how much as the mouth opens.</param>
    private readonly record struct Opening(char? From, float Seconds, float Voice, float Air = 0, float Burst = 0);

    private readonly record struct Sound(char Consonant, char Vowel, float From, float To, float Length)
    {
        public static Sound Parse(string text)
        {
            var (tone, length) = text.Split(':') is [var left, var right] ? (left, Number(right)) : (text, 1);
            if (tone == ",")
                return new(' ', ',', 0, 0, length * 0.6f);
            var consonant = tone.Length > 1 && char.IsAsciiLetter(tone[1]) ? tone[0] : ' ';
            var vowel = tone.TrimStart(consonant);
            if (!Vowels.ContainsKey(vowel[0]) || consonant != ' ' && !Consonants.ContainsKey(consonant))
                throw new FormatException($"'{text}' is no sound of a cry.");
            var pitches = vowel[1..].Split('~');
            return new(consonant, vowel[0], Number(pitches[0]), Number(pitches[^1]), length);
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
