namespace Clubroom.Server.Content.Sound;

/// <summary>How an instrument sounds: struck ones ring out on their own, blown and bowed ones last as long as they are played.</summary>
internal abstract record Instrument
{
    private static readonly Dictionary<string, Instrument> All = new()
    {
        ["glockenspiel"] = new Struck([(1, 1, 1.5f), (2.76f, 0.32f, 0.5f), (5.4f, 0.16f, 0.2f), (8.9f, 0.06f, 0.08f)], Knock: 0.05f),
        ["music-box"] = new Struck([(1, 1, 1.1f), (3.01f, 0.22f, 0.5f), (6.1f, 0.12f, 0.15f)], Knock: 0.08f),
        ["marimba"] = new Struck([(1, 1, 0.42f), (3.93f, 0.3f, 0.12f), (9.2f, 0.08f, 0.05f)], Knock: 0.12f),
        ["vibraphone"] = new Struck([(1, 1, 2.2f), (3.98f, 0.16f, 0.6f), (10.6f, 0.05f, 0.1f)], Knock: 0.03f),
        ["piano"] = new Struck(Strings(14, 1.25f, 2.6f, 0.55f), Knock: 0.06f, Damped: 0.16f),
        ["harp"] = new Struck(Strings(9, 1.5f, 1.3f, 0.75f), Knock: 0.02f, Damped: 0.6f),
        ["guitar"] = new Struck(Strings(12, 1.15f, 1.1f, 0.7f), Knock: 0.05f, Damped: 0.08f),
        ["pizzicato"] = new Struck(Strings(8, 1.4f, 0.32f, 0.7f), Knock: 0.1f),
        ["bass"] = new Struck(Strings(8, 1.5f, 1.2f, 0.8f), Knock: 0.06f, Damped: 0.07f),
        ["timpani"] = new Struck([(1, 1, 0.9f), (1.5f, 0.5f, 0.6f), (1.99f, 0.35f, 0.4f), (2.44f, 0.2f, 0.3f)], Knock: 0.2f),

        ["flute"] = new Blown([1, 0.26f, 0.1f, 0.035f, 0.015f], Attack: 0.05f, Release: 0.1f, Vibrato: 0.11f, Breath: 0.05f),
        ["clarinet"] = new Blown([1, 0.04f, 0.48f, 0.04f, 0.22f, 0.03f, 0.1f, 0.02f, 0.04f], Attack: 0.035f, Release: 0.08f, Vibrato: 0.04f, Breath: 0.015f),
        ["saxophone"] = new Blown([1, 0.72f, 0.5f, 0.34f, 0.24f, 0.16f, 0.11f, 0.07f, 0.05f, 0.03f], Attack: 0.035f, Release: 0.09f, Vibrato: 0.12f, Breath: 0.03f, Swell: 0.35f),
        ["trumpet"] = new Blown([0.75f, 0.95f, 0.9f, 0.7f, 0.52f, 0.38f, 0.27f, 0.19f, 0.13f, 0.09f, 0.06f, 0.04f], Attack: 0.025f, Release: 0.07f, Vibrato: 0.06f, Breath: 0.01f, Swell: 0.55f),
        ["trombone"] = new Blown([0.9f, 1, 0.74f, 0.5f, 0.34f, 0.22f, 0.14f, 0.09f, 0.05f], Attack: 0.04f, Release: 0.09f, Vibrato: 0.05f, Breath: 0.01f, Swell: 0.5f),
        ["horn"] = new Blown([1, 0.68f, 0.36f, 0.18f, 0.09f, 0.04f, 0.02f], Attack: 0.055f, Release: 0.12f, Vibrato: 0.03f, Breath: 0.01f, Swell: 0.4f),
        ["euphonium"] = new Blown([1, 0.6f, 0.3f, 0.14f, 0.06f, 0.03f], Attack: 0.05f, Release: 0.11f, Vibrato: 0.05f, Breath: 0.01f, Swell: 0.35f),
        ["tuba"] = new Blown([1, 0.7f, 0.42f, 0.22f, 0.11f, 0.05f, 0.025f], Attack: 0.045f, Release: 0.1f, Vibrato: 0.02f, Breath: 0.015f, Swell: 0.35f),
        ["strings"] = new Blown([1, 0.55f, 0.36f, 0.27f, 0.2f, 0.15f, 0.11f, 0.08f, 0.06f, 0.045f, 0.03f], Attack: 0.16f, Release: 0.35f, Vibrato: 0.08f, Breath: 0.004f, Players: 3),
        // Air alone: wind, water, paper.
        ["air"] = new Blown([0.01f], Attack: 0.14f, Release: 0.5f, Vibrato: 0, Breath: 1.6f),
        ["choir"] = new Blown([1, 0.42f, 0.3f, 0.08f, 0.05f, 0.06f, 0.03f], Attack: 0.2f, Release: 0.4f, Vibrato: 0.12f, Breath: 0.02f, Players: 3),
    };

    public static Instrument Named(string name) => All.GetValueOrDefault(name) ?? throw new FormatException($"There is no instrument '{name}'.");

    /// <summary>The overtones of a string, weaker and shorter the higher they are.</summary>
    private static (float Ratio, float Level, float Seconds)[] Strings(int count, float fall, float seconds, float shorten) =>
        [.. Enumerable.Range(1, count).Select(n => (n * MathF.Sqrt(1 + 0.00035f * n * n), MathF.Pow(n, -fall) * (n % 7 == 0 ? 0.3f : 1), seconds * MathF.Pow(n, -shorten)))];
}

/// <param name="Partials">Each with its share of the pitch, its level, and the seconds until it has faded to a third.</param>
/// <param name="Knock">The noise of the stroke.</param>
/// <param name="Damped">Seconds until the sound fades once the key is released; none if it rings on.</param>
internal sealed record Struck((float Ratio, float Level, float Seconds)[] Partials, float Knock, float? Damped = null) : Instrument;

/// <param name="Overtones">Levels of the harmonics.</param>
/// <param name="Vibrato">Greatest change of pitch in half tones.</param>
/// <param name="Swell">How much of the higher overtones only comes with force and time.</param>
internal sealed record Blown(
    float[] Overtones, float Attack, float Release, float Vibrato, float Breath, float Swell = 0.2f, int Players = 1) : Instrument;
