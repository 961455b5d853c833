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
        ["piano"] = new Struck([.. Strings(24, 0.55f, 1.9f, 0.55f), .. Strings(12, 0.55f, 4.5f, 0.55f).Select(s => (s.Ratio * 1.0007f, s.Level * 0.3f, s.Seconds))], Knock: 0.08f, Damped: 0.16f, Body: 2000),
        ["harp"] = new Struck(Strings(16, 0.9f, 1.3f, 0.75f), Knock: 0.03f, Damped: 0.6f, Body: 1500),
        ["guitar"] = new Struck(Strings(24, 0.6f, 1.1f, 0.7f), Knock: 0.06f, Damped: 0.08f, Body: 1700),
        ["pizzicato"] = new Struck(Strings(16, 0.8f, 0.32f, 0.7f), Knock: 0.14f, Body: 1200),
        ["bass"] = new Struck(Strings(16, 0.5f, 1.2f, 0.5f), Knock: 0.12f, Damped: 0.07f, Body: 500),
        // Tubes in a tower: the note that is heard lies an octave below the lowest that sounds.
        ["bells"] = new Struck([(2, 1, 2.4f), (3, 0.75f, 1.8f), (4.17f, 0.5f, 1.1f), (5.55f, 0.28f, 0.7f), (7.1f, 0.14f, 0.4f), (1.24f, 0.3f, 3)], Knock: 0.12f),
        ["timpani"] = new Struck([(1, 1, 0.9f), (1.5f, 0.5f, 0.6f), (1.99f, 0.35f, 0.4f), (2.44f, 0.2f, 0.3f)], Knock: 0.2f),

        ["flute"] = new Blown([1, 0.3f, 0.13f, 0.05f, 0.025f, 0.012f], Home: 880, Attack: 0.05f, Release: 0.1f, Vibrato: 0.1f, Breath: 0.05f, Swell: 0.5f, Chiff: 5),
        ["clarinet"] = new Blown([1, 0.75f, 0.55f, 0.4f, 0.28f, 0.2f, 0.14f, 0.1f, 0.07f], Home: 440, Attack: 0.035f, Release: 0.08f, Vibrato: 0.02f, Breath: 0.012f, Swell: 0.5f, Chiff: 3, Hollow: 0.05f),
        ["saxophone"] = new Blown([1, 0.9f, 0.6f, 0.45f, 0.3f, 0.2f, 0.15f, 0.12f, 0.1f, 0.07f, 0.05f], Home: 330, Attack: 0.03f, Release: 0.09f, Vibrato: 0.14f, Breath: 0.025f, Swell: 0.6f, Chiff: 4),
        ["trumpet"] = new Blown([0.75f, 0.95f, 0.9f, 0.72f, 0.54f, 0.4f, 0.29f, 0.21f, 0.15f, 0.11f, 0.08f, 0.055f], Home: 440, Attack: 0.025f, Release: 0.07f, Vibrato: 0.05f, Breath: 0.008f, Swell: 0.85f, Chiff: 3, Scoop: 0.3f),
        ["trombone"] = new Blown([0.9f, 1, 0.8f, 0.58f, 0.4f, 0.28f, 0.19f, 0.14f, 0.1f, 0.075f, 0.055f, 0.04f], Home: 220, Attack: 0.035f, Release: 0.09f, Vibrato: 0.03f, Breath: 0.008f, Swell: 0.85f, Chiff: 3, Scoop: 0.3f),
        ["horn"] = new Blown([1, 0.85f, 0.5f, 0.29f, 0.17f, 0.1f, 0.065f, 0.04f], Home: 260, Attack: 0.05f, Release: 0.12f, Vibrato: 0.02f, Breath: 0.01f, Swell: 0.8f, Chiff: 2, Scoop: 0.35f),
        ["euphonium"] = new Blown([1, 0.8f, 0.47f, 0.27f, 0.15f, 0.09f, 0.055f, 0.035f], Home: 200, Attack: 0.045f, Release: 0.11f, Vibrato: 0.08f, Breath: 0.01f, Swell: 0.7f, Chiff: 2, Scoop: 0.25f),
        ["tuba"] = new Blown([1, 0.9f, 0.65f, 0.42f, 0.29f, 0.2f, 0.14f, 0.1f, 0.07f, 0.05f, 0.038f, 0.034f, 0.031f, 0.028f, 0.026f, 0.024f, 0.022f, 0.021f, 0.02f], Home: 87, Attack: 0.04f, Release: 0.1f, Vibrato: 0.02f, Breath: 0.012f, Swell: 0.7f, Chiff: 3, Scoop: 0.25f),
        ["strings"] = new Blown([1, 0.6f, 0.5f, 0.4f, 0.26f, 0.22f, 0.2f, 0.16f, 0.11f, 0.08f, 0.06f, 0.045f], Home: 440, Attack: 0.14f, Release: 0.3f, Vibrato: 0.16f, Breath: 0.006f, Swell: 0.4f, Chiff: 4, Players: 4, Bow: 0.5f),
        ["organ"] = new Blown([1, 0.8f, 0.35f, 0.6f, 0.12f, 0.3f, 0.06f, 0.35f, 0.05f, 0.08f, 0.04f, 0.14f], Home: 520, Attack: 0.05f, Release: 0.12f, Vibrato: 0.01f, Breath: 0.015f, Swell: 0.15f, Chiff: 6, Players: 2),
        // Air alone: wind, water, paper.
        ["air"] = new Blown([0.01f], Home: 440, Attack: 0.14f, Release: 0.5f, Vibrato: 0, Breath: 1.6f),
        ["choir"] = new Blown([1, 0.42f, 0.3f, 0.08f, 0.05f, 0.06f, 0.03f], Home: 330, Attack: 0.2f, Release: 0.4f, Vibrato: 0.12f, Breath: 0.02f, Players: 3),
    };

    /// <summary>Where everybody sits, as the audience sees it: from -1 at the left to 1 at the right.</summary>
    private static readonly Dictionary<string, float> Seats = new()
    {
        ["harp"] = -0.75f, ["bells"] = -0.6f, ["marimba"] = -0.7f, ["vibraphone"] = -0.6f, ["glockenspiel"] = -0.65f, ["piano"] = -0.5f, ["clarinet"] = -0.5f, ["timpani"] = -0.3f, ["flute"] = -0.2f,
        ["trumpet"] = 0.15f, ["bass"] = 0.2f, ["saxophone"] = 0.4f, ["horn"] = 0.5f, ["tuba"] = 0.35f, ["euphonium"] = 0.6f, ["trombone"] = 0.7f, ["guitar"] = 0.65f, ["pizzicato"] = 0.45f,
    };

    public static Instrument Named(string name) => All.GetValueOrDefault(name) ?? throw new FormatException($"There is no instrument '{name}'.");

    /// <param name="desk">Who plays the same sits side by side, counted from 0.</param>
    public static float SeatOf(string name, int desk) => Seats.GetValueOrDefault(name) - 0.25f * desk * MathF.Sign(Seats.GetValueOrDefault(name));

    /// <summary>The overtones of a string, weaker and shorter the higher they are.</summary>
    private static (float Ratio, float Level, float Seconds)[] Strings(int count, float fall, float seconds, float shorten) =>
        [.. Enumerable.Range(1, count).Select(n => (n * MathF.Sqrt(1 + 0.00035f * n * n), MathF.Pow(n, -fall) * (n % 7 == 0 ? 0.3f : 1), seconds * MathF.Pow(n, -shorten)))];
}

/// <param name="Partials">Each with its share of the pitch, its level, and the seconds until it has faded to a third.</param>
/// <param name="Knock">The noise of the stroke.</param>
/// <param name="Body">Hertz from which on the wood swallows what the strings do: low notes have more overtones than high ones.</param>
/// <param name="Damped">Seconds until the sound fades once the key is released; none if it rings on.</param>
internal sealed record Struck((float Ratio, float Level, float Seconds)[] Partials, float Knock, float? Damped = null, float Body = float.PositiveInfinity) : Instrument;

/// <param name="Overtones">Levels of the harmonics of the note that is the instrument's home.</param>
/// <param name="Home">That note in Hertz. Higher notes have fewer overtones and lower ones more, for the body stays the same.</param>
/// <param name="Vibrato">Greatest change of pitch in half tones.</param>
/// <param name="Swell">How much of the higher overtones only comes with force and time.</param>
/// <param name="Chiff">How much more breath there is as a note begins.</param>
/// <param name="Scoop">Half tones by which a note begins too low.</param>
/// <param name="Bow">How much louder the down-bow of a short note begins than it ends; an up-bow does the reverse.</param>
/// <param name="Hollow">What is left of every second overtone where the tube is closed at one end.</param>
internal sealed record Blown(
    float[] Overtones, float Home, float Attack, float Release, float Vibrato, float Breath,
    float Swell = 0.2f, float Chiff = 0, float Scoop = 0, float Hollow = 1, int Players = 1, float Bow = 0) : Instrument
{
    /// <summary>How loud a harmonic of a note is.</summary>
    public float Level(int harmonic, double frequency)
    {
        var place = MathF.Max(0, harmonic * MathF.Pow((float)frequency / Home, 0.65f) - 1);
        var (last, index) = (Overtones.Length - 1, (int)place);
        var level = index >= last
            ? Overtones[last] * MathF.Pow((last + 1) / (place + 1), 3)
            : float.Lerp(Overtones[index], Overtones[index + 1], place - index);
        return harmonic % 2 == 0 ? level * float.Lerp(Hollow, 1, MathF.Min(1, harmonic * (float)frequency / 5000)) : level;
    }
}
