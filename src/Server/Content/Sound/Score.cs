using System.Globalization;

namespace Clubroom.Server.Content.Sound;

/// <summary>
/// A piece of music as text. First come settings (tempo, beats, swing, phrase, repeat, round, loudness, treble, room, end,
/// players, bars), then parts: a line with an instrument and its volume, and lines of bars below it. A bar is divided evenly
/// among its signs:
/// <code>
/// flute 70
/// | e5 - f g | a - . - | x2
/// </code>
/// A letter is a note in the octave nearest to the last one unless a number says otherwise (f#4, bb); "-" holds it,
/// "." rests, "+" joins notes, "!" stresses. "x4" plays the bar before it four times in all. The part "chords" sounds
/// nothing, but lends its notes to others: 1 is the lowest note of the chord near the part's middle, 2 the next and so
/// on, 135 three of them at once, 0 the bass note; held on, they follow the chords. The part "dynamics" says how hard
/// everybody plays, from 1 to 9, and the music grows or calms down on the way to its next sign. Drums take letters of
/// their own.
/// </summary>
public sealed class Score
{
    /// <summary>Beats by which sums of thirds and sevenths may be off.</summary>
    internal const double Accuracy = 1e-6;

    private readonly List<Part> _parts = [];
    private readonly List<Chord[]> _chords = [];
    private readonly List<float[]> _dynamics = [];

    public double Tempo { get; private set; } = 100;

    /// <summary>Beats in a bar.</summary>
    public int Beats { get; private set; } = 4;

    /// <summary>How far every second eighth comes late, in percent of an eighth.</summary>
    public double Swing { get; private set; }

    /// <summary>Bars after which everybody takes a breath, so that the last of them is a little longer; none if they play on.</summary>
    public int? Phrase { get; private set; }

    /// <summary>The bar that the music returns to, counted from 1; none when it ends.</summary>
    public int? Repeat { get; private set; }

    /// <summary>
    /// The samples between which a recording goes round that others have to steer by, written "round 2292-3351083": the music
    /// takes the tempo that fits, and begins so much before its first bar as there is room.
    /// </summary>
    public (int From, int To)? Round { get; private set; }

    /// <summary>Mean level in LUFS.</summary>
    public double Loudness { get; private set; } = -20;

    /// <summary>Decibels by which the highest part of all sounds is raised, for soft instruments among themselves.</summary>
    public double Treble { get; private set; }

    /// <summary>How much of the room is heard, in percent.</summary>
    public double Room { get; private set; } = 22;

    /// <summary>Seconds after which a short sound is over, however long it would ring.</summary>
    public double End { get; private set; } = double.PositiveInfinity;

    /// <summary>The only bars that are played, counted from 1; with the first beat of the last one the piece ends.</summary>
    public int[]? Chosen { get; private set; }

    /// <summary>The only instruments that play; none named if all do.</summary>
    public string[] Players { get; private set; } = [];

    public IReadOnlyList<Part> Parts => _parts;

    /// <summary>Music is played by an orchestra on its seats, single sounds come from the middle.</summary>
    public bool IsMusic => _chords.Count > 0;

    public int Bars => _parts.Max(part => part.Bars);

    public double SecondsPerBar => Beats * 60 / Tempo;

    /// <summary>Seconds from the beginning to a beat. Music that ends slows down on the way to its last bar.</summary>
    public double SecondsAt(double beat)
    {
        var slower = IsMusic && Repeat is null ? Math.Clamp(beat / Beats - (Bars - 2), 0, 1) : 0;
        return (beat + slower * slower * Beats * 0.1 + Breaths(beat)) * 60 / Tempo;
    }

    /// <summary>Beats that breathing has taken so far.</summary>
    private double Breaths(double beat)
    {
        if (Phrase is not { } bars)
            return 0;
        var passed = (beat + Accuracy) / Beats;
        var last = Math.Max(0, passed % bars - (bars - 1));
        return 0.2 * (Math.Floor(passed / bars) + last * last);
    }

    /// <summary>The lines of a file below a name in brackets, up to the next one.</summary>
    public static string Section(string text, string name)
    {
        var start = text.IndexOf($"[{name}]\n", StringComparison.Ordinal);
        if (start < 0)
            throw new FormatException($"There is no [{name}].");
        start += name.Length + 3;
        return text.IndexOf("\n[", start, StringComparison.Ordinal) is > 0 and var end ? text[start..end] : text[start..];
    }

    public static Score Parse(string text)
    {
        var score = new Score();
        Action<string[]> add = _ => throw new FormatException("Bars need somebody who plays them.");
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (line.StartsWith('#'))
                continue;
            if (line.StartsWith('|'))
                ReadBars(line).ForEach(add);
            else if (words[0] == "chords")
                add = bar => score._chords.Add(Array.ConvertAll(bar, Chord.Parse));
            else if (words[0] == "dynamics")
                add = bar => score._dynamics.Add(Array.ConvertAll(bar, sign => float.Parse(sign, CultureInfo.InvariantCulture)));
            else if (!score.Set(words))
                add = score.Begin(Part.Begin(words));
        }
        score.CheckLengths();
        if (score.Round is { } round)
            score.Tempo = 60.0 * Synthesizer.Rate * score.Bars * score.Beats / (round.To - round.From);
        if (score.Players.Length > 0)
            score._parts.RemoveAll(part => !score.Players.Contains(part.Instrument));
        if (score.Chosen is { } bars)
        {
            score.Repeat = null;
            score._parts.ForEach(played => played.Choose(bars, score.Beats));
        }
        return score;
    }

    private Action<string[]> Begin(Part part)
    {
        _parts.Add(part);
        return bar => part.Add(bar, this);
    }

    private void CheckLengths()
    {
        foreach (var (name, bars) in _parts.Select(part => (part.Instrument, part.Bars)).Append(("chords", _chords.Count)).Append(("dynamics", _dynamics.Count)))
        {
            if (bars != Bars && (bars > 0 || name == "chords" && _dynamics.Count > 0))
                throw new FormatException($"There are {bars} bars of {name}, but {Bars} in all.");
        }
    }

    private bool Set(string[] words)
    {
        double Value() => double.Parse(words[1], CultureInfo.InvariantCulture);
        switch (words[0])
        {
            case "tempo": Tempo = Value(); return true;
            case "beats": Beats = (int)Value(); return true;
            case "swing": Swing = Value(); return true;
            case "phrase": Phrase = (int)Value(); return true;
            case "repeat": Repeat = (int)Value(); return true;
            case "round": Round = words[1].Split('-') is [var from, var to] ? (int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture)) : null; return true;
            case "loudness": Loudness = Value(); return true;
            case "treble": Treble = Value(); return true;
            case "end": End = Value(); return true;
            case "room": Room = Value(); return true;
            case "players": Players = words[1..]; return true;
            case "bars": Chosen = [.. words[1].Split(',').SelectMany(ReadRange)]; return true;
            default: return false;
        }
    }

    /// <summary>How hard everybody plays at a beat: what the dynamics say there, on the way to what they say next.</summary>
    public float ForceAt(double beat)
    {
        if (_dynamics.Count == 0)
            return 1;
        var (from, passed, next) = SignAt(_dynamics, beat);
        return MathF.Pow(10, (float.Lerp(from, SignAt(_dynamics, next).Sign, passed) - 9) / 20);
    }

    internal Chord ChordAt(double beat) => SignAt(_chords, beat).Sign;

    /// <summary>The sign that holds at a beat, how much of it has passed, and the beat of the next one.</summary>
    private (T Sign, float Passed, double Next) SignAt<T>(List<T[]> bars, double beat)
    {
        var bar = bars[Math.Min((int)((beat + Accuracy) / Beats), bars.Count - 1)];
        var length = (double)Beats / bar.Length;
        var (index, passed) = ((int)((beat + Accuracy) % Beats / length), (beat + Accuracy) % length / length);
        return (bar[index], (float)passed, beat + (1 - passed) * length);
    }

    private static IEnumerable<int> ReadRange(string range)
    {
        var ends = Array.ConvertAll(range.Split('-'), end => int.Parse(end, CultureInfo.InvariantCulture));
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    }

    private static List<string[]> ReadBars(string line)
    {
        var bars = new List<string[]>();
        foreach (var piece in line.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var signs = piece.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (signs is [['x', .. var times]] && int.TryParse(times, out var count))
                bars.AddRange(Enumerable.Repeat(bars[^1], count - 1));
            else
                bars.Add(signs);
        }
        return bars;
    }
}

/// <summary>A note: when it begins and how long it is in beats, its pitch in half tones (69 is the a of 440 Hz) and force.</summary>
/// <param name="IsSlurred">Played in one breath, or on one bow, with the note before it.</param>
/// <param name="Growth">How much more force it has in the end.</param>
public readonly record struct Note(double Start, double Length, int Pitch, float Force, bool IsSlurred = false, float Growth = 1);

/// <summary>What one player plays.</summary>
/// <param name="middle">The octave that notes of chords lie in.</param>
public sealed class Part(string instrument, float volume, int middle)
{
    private readonly List<Note> _notes = [];
    private readonly List<int> _sounding = [];
    private int? _last;
    private string? _chord;

    public string Instrument => instrument;

    public float Volume => volume;

    public IReadOnlyList<Note> Notes => _notes;

    public int Bars { get; private set; }

    /// <summary>Where the player sits, from -1 at the left to 1 at the right; none for the instrument's own seat.</summary>
    public float? Seat { get; private init; }

    /// <summary>Reads "flute 70 o5 l40": who, the volume in percent, the octave, and how far left or right, in percent.</summary>
    public static Part Begin(string[] words)
    {
        if (words is not [var name, var volume, .. var more])
            throw Unknown();
        var (middle, seat) = (60, (float?)null);
        foreach (var word in more)
        {
            switch (word)
            {
                case ['o', var octave]: middle = (octave - '0' + 1) * 12; break;
                case ['l', .. var place]: seat = -Percent(place); break;
                case ['r', .. var place]: seat = Percent(place); break;
                default: throw Unknown();
            }
        }
        return new(name, Percent(volume), middle) { Seat = seat };

        static float Percent(string text) => float.Parse(text, CultureInfo.InvariantCulture) / 100;
        FormatException Unknown() => new($"'{string.Join(' ', words)}' is nobody who plays.");
    }

    internal void Add(string[] bar, Score score)
    {
        var step = (double)score.Beats / bar.Length;
        foreach (var (i, sign) in bar.Index())
        {
            var at = Bars * score.Beats + i * step;
            if (sign == "-")
                Hold(at, step, score);
            else
                Play(sign, at, step, score);
        }
        Bars++;
    }

    /// <summary>Keeps some of the bars; of the last one only what begins it, held for the whole bar.</summary>
    internal void Choose(int[] bars, int beats)
    {
        var kept = bars.Index().SelectMany(bar => _notes
            .Where(note => Math.Floor(note.Start / beats + Score.Accuracy) == bar.Item - 1)
            .Select(note => note with { Start = note.Start + (bar.Index - bar.Item + 1) * beats })).ToList();
        var end = (bars.Length - 1) * beats;
        _notes.Clear();
        _notes.AddRange(kept.Where(note => note.Start < end + Score.Accuracy).Select(note => note.Start < end - Score.Accuracy ? note : note with { Length = beats }));
        Bars = bars.Length;
    }

    private void Play(string sign, double at, double step, Score score)
    {
        var isStressed = sign.EndsWith('!');
        // The first beat carries most weight. What lies between beats carries least, and belongs to the note before it.
        var force = isStressed ? 1 : at % score.Beats == 0 ? 0.86f : at % 1 == 0 ? 0.78f : 0.7f;
        var isSlurred = _sounding.Count > 0 && at % 1 > 0 && !isStressed;
        sign = sign.TrimEnd('!');
        _sounding.Clear();
        _chord = instrument != "drums" && char.IsAsciiDigit(sign[0]) ? sign : null;
        if (sign != ".")
            Begin(Pitches(sign, at, score), new(at, step, 0, force * score.ForceAt(at), isSlurred));
    }

    /// <summary>Goes on with what sounds. What the harmony no longer has gives way to what it has now.</summary>
    private void Hold(double at, double step, Score score)
    {
        var wanted = _chord is null ? null : Pitches(_chord, at, score).ToList();
        _sounding.RemoveAll(i => wanted?.Remove(_notes[i].Pitch) == false);
        foreach (var i in _sounding)
            _notes[i] = _notes[i] with { Length = _notes[i].Length + step, Growth = score.ForceAt(at + step) / score.ForceAt(_notes[i].Start) };
        Begin(wanted ?? [], new(at, step, 0, 0.74f * score.ForceAt(at), IsSlurred: true));
    }

    private void Begin(IEnumerable<int> pitches, Note note)
    {
        foreach (var pitch in pitches)
        {
            _sounding.Add(_notes.Count);
            _notes.Add(note with { Pitch = pitch });
        }
    }

    private IEnumerable<int> Pitches(string sign, double at, Score score) =>
        instrument == "drums" ? sign.Select(letter => (int)letter)
        : !char.IsAsciiDigit(sign[0]) ? sign.Split('+').Select(ReadNote).ToArray()
        : sign.Select(digit => digit == '0' ? score.ChordAt(at).BassNear(middle) : score.ChordAt(at).Note(digit - '1', middle));

    private int ReadNote(string name)
    {
        var pitch = Chord.Letter(name[0]) + (name.Contains('#') ? 1 : 0) - (name.AsSpan(1).Contains('b') ? 1 : 0);
        var note = char.IsAsciiDigit(name[^1]) ? pitch + (name[^1] - '0' + 1) * 12 : Chord.Nearest(pitch, _last ?? middle);
        _last = note;
        return note;
    }
}

/// <summary>The notes of a chord such as "Am7" or "D/F#".</summary>
internal sealed class Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9], ["dim"] = [0, 3, 6], ["m7b5"] = [0, 3, 6, 10], ["aug"] = [0, 4, 8], ["sus4"] = [0, 5, 7], ["7sus4"] = [0, 5, 7, 10],
        ["add9"] = [0, 2, 4, 7], ["9"] = [0, 2, 4, 10], ["m9"] = [0, 2, 3, 10], ["sus2"] = [0, 2, 7], ["dim7"] = [0, 3, 6, 9],
    };

    private readonly int[] _notes;
    private readonly int _bass;

    private Chord(int[] notes, int bass) => (_notes, _bass) = (notes, bass);

    public bool Has(int pitch) => _notes.Contains(pitch % 12) || pitch % 12 == _bass;

    public static Chord Parse(string text)
    {
        var (name, bass) = text.Split('/') is [var left, var right] ? (left, right) : (text, null);
        var rootLength = name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;
        var root = Root(name[..rootLength]);
        if (!Kinds.TryGetValue(name[rootLength..], out var kind))
            throw new FormatException($"'{text}' is no chord.");
        return new([.. kind.Select(step => (root + step) % 12).Order()], bass is null ? root : Root(bass));
    }

    /// <summary>The chord's notes from the lowest one near a pitch upwards: neighbouring chords then lie close together.</summary>
    public int Note(int index, int middle)
    {
        var lowest = middle - 5;
        var first = _notes.Select(note => lowest + Mod(note - lowest)).Order().ToArray();
        return first[index % first.Length] + 12 * (index / first.Length);
    }

    public int BassNear(int middle) => middle + Mod(_bass - middle);

    public static int Letter(char letter) => "c d ef g a b".IndexOf(letter) is >= 0 and var pitch
        ? pitch
        : throw new FormatException($"'{letter}' is no note.");

    public static int Nearest(int pitch, int to)
    {
        var up = Mod(pitch - to);
        return up <= 6 ? to + up : to + up - 12;
    }

    private static int Root(string name) => Mod(Letter(char.ToLowerInvariant(name[0])) + (name.EndsWith('#') ? 1 : 0) - (name.Length > 1 && name[1] == 'b' ? 1 : 0));

    private static int Mod(int value) => (value % 12 + 12) % 12;
}
