namespace Clubroom.Server.Content.Sound;

/// <summary>
/// The drums and what lies beside them, a letter each: k bass drum, s snare, e rim, h hi-hat, o open hi-hat, r ride,
/// c crash, t tambourine, x shaker, p clap, w wood block, l low tom, m high tom, i triangle. And what a club room has
/// besides: f a footstep, a paper, y paper that is peeled off, n a pin in cork.
/// </summary>
internal static class Drums
{
    private const int Rate = Synthesizer.Rate;

    public static void Play(char letter, float force, Track track, int at, float volume)
    {
        // No two strokes hit the same spot, nor as hard: pitch, ring and loudness differ a little.
        var hand = new Noise(letter * 31 + at);
        var (spot, ring) = (1 + 0.012f * hand.Next(), 1 + 0.08f * hand.Next());
        force *= 1 + 0.1f * hand.Next();
        switch (letter)
        {
            case 'k': Skin(150, 48, 0.05f, 0.16f, 1.15f, 0); Hiss(0.7f, 0.004f, 0.25f, 0); break;
            case 's': Skin(240, 175, 0.03f, 0.09f, 0.5f, 0.05f); Hiss(0.8f, 0.085f, 0.42f, 0.05f, high: true); break;
            case 'e': Skin(520, 480, 0.01f, 0.03f, 0.5f, 0.1f); Hiss(0.9f, 0.012f, 0.3f, 0.1f, high: true); break;
            case 'h': Hiss(0.5f, 0.022f, 0.26f, 0.3f, high: true); break;
            case 'o': Hiss(0.45f, 0.16f, 0.24f, 0.3f, high: true); break;
            case 'r': Hiss(0.4f, 0.24f, 0.12f, -0.35f, high: true); Skin(3150, 3150, 1, 0.18f, 0.05f, -0.35f); break;
            case 'c': Hiss(0.35f, 0.75f, 0.34f, -0.3f, high: true); break;
            case 't': Hiss(0.5f, 0.05f, 0.24f, -0.4f, high: true); Skin(6800, 6800, 1, 0.05f, 0.05f, -0.4f); break;
            case 'x': Hiss(0.45f, 0.035f, 0.26f, 0.45f, high: true); break;
            case 'p': Clap(); break;
            case 'w': Skin(1050, 1040, 1, 0.035f, 0.5f, -0.3f); break;
            case 'l': Skin(130, 88, 0.08f, 0.2f, 0.8f, 0.3f); break;
            case 'm': Skin(210, 150, 0.06f, 0.15f, 0.7f, -0.2f); break;
            case 'i': Skin(4180, 4180, 1, 0.5f, 0.12f, -0.5f); Skin(7350, 7350, 1, 0.3f, 0.06f, -0.5f); break;
            case 'f': Skin(190, 105, 0.012f, 0.026f, 0.5f, 0); Hiss(0.3f, 0.009f, 0.7f, 0); Hiss(0.08f, 0.03f, 0.8f, 0); break;
            case 'a': Rustle(0.16f, 0.3f, 0.9f); break;
            case 'y': Rustle(0.3f, 0.9f, 0.25f); break;
            case 'n': Skin(1900, 900, 0.002f, 0.006f, 0.5f, 0); Skin(210, 150, 0.01f, 0.03f, 0.7f, 0); Hiss(0.3f, 0.006f, 0.5f, 0); break;
            default: throw new FormatException($"There is no drum '{letter}'.");
        }

        // A tone that falls from one pitch to another.
        void Skin(float from, float to, float fall, float fade, float level, float place)
        {
            var voice = new Voice(track, at, volume * force * level, place);
            var phase = 0f;
            for (var i = 0; i < fade * 7 * Rate; i++)
            {
                var time = (float)i / Rate;
                phase += (to + (from - to) * MathF.Exp(-time / fall)) * spot / Rate;
                voice.Add(i, MathF.Sin(2 * MathF.PI * phase) * MathF.Exp(-time / fade) * Math.Min(1, i / 30f));
            }
        }

        // Two hands are never flat: three small claps, then the big one, in the hollow between them.
        void Clap()
        {
            var voice = new Voice(track, at, volume * force, 0.2f);
            var (noise, low, band) = (new Noise(at | 1), 0f, 0f);
            var hollow = 0.14f + 0.05f * noise.Next();
            for (var i = 0; i < Rate / 5; i++)
            {
                var (time, burst) = ((float)i / Rate, 0f);
                for (var n = 0; n < 4; n++)
                    burst += time < n * 0.008f ? 0 : (n == 3 ? 1 : 0.5f) * MathF.Exp((n * 0.008f - time) / (n == 3 ? 0.03f : 0.003f));
                low += hollow * band;
                band += hollow * (noise.Next() - low - 0.6f * band);
                voice.Add(i, band * burst);
            }
        }

        // Hundreds of small folds, each with a noise of its own; the paper is dull or bright in the beginning and in the end.
        void Rustle(float seconds, float from, float to)
        {
            var voice = new Voice(track, at, volume * force * 2, 0);
            var (noise, fold, level, dull) = (new Noise(letter * 977 + at), 0f, 0f, 0f);
            for (var i = 0; i < seconds * Rate; i++)
            {
                var share = i / (seconds * Rate);
                if (i % 110 == 0)
                    fold = MathF.Pow(MathF.Abs(noise.Next()), 4);
                level += (fold - level) * 0.03f;
                var value = noise.Low(float.Lerp(from, to, share) * 0.7f);
                dull += (value - dull) * 0.12f;
                voice.Add(i, (value - dull) * level * MathF.Sin(MathF.PI * MathF.Sqrt(share)));
            }
        }

        void Hiss(float brightness, float fade, float level, float place, bool high = false)
        {
            var voice = new Voice(track, at, volume * force * level, place);
            var (noise, dull, soft) = (new Noise(letter * 977 + at), 0f, 0f);
            (brightness, fade) = (brightness * ring, fade * ring);
            for (var i = 0; i < fade * 7 * Rate; i++)
            {
                var value = noise.Low(brightness);
                dull += (value - dull) * 0.45f;
                // Metal shines, but it doesn't whistle.
                soft += ((high ? (value - dull) * 3 : value) - soft) * 0.6f;
                voice.Add(i, soft * MathF.Exp(-i / (fade * Rate)));
            }
        }
    }
}
