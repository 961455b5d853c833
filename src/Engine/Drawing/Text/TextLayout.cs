using System.Globalization;
using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>All that decides where the letters of a label stand.</summary>
internal readonly record struct TextSettings(
    string Text, float FontSize, bool IsBold, bool IsRich, TextAlign Align, TextPlace Place, float LineHeight, float Spacing,
    bool Wraps, TextOverflow Overflow, float SmallestSize, SpriteAtlas? Sprites, Vector2 Area);

/// <summary>Letters shaped, broken into lines and put in their places; y points down from the area's upper left corner.</summary>
internal sealed class TextLayout
{
    /// <summary>The height of a line as a share of its font size.</summary>
    public const float LineHeight = 1.4f;

    /// <summary>How high Japanese letters stand above the baseline, as a share of the font size.</summary>
    public const float Ascent = 0.88f;

    // Widths that were measured and then given to the text again must be wide enough.
    private const float Tolerance = 0.1f;

    private readonly TextSettings _settings;
    private readonly List<Letter> _letters;
    private readonly List<ShapedGlyph> _shaped = [];
    private readonly LetterPlace[] _places;
    private readonly List<TextLine> _lines = [];

    public TextLayout(TextSettings settings)
    {
        _settings = settings;
        var style = new TextStyle { Size = settings.FontSize, IsBold = settings.IsBold, Align = settings.Align, Spacing = settings.Spacing };
        _letters = settings.IsRich
            ? RichText.Read(settings.Text, style, settings.Area.X, settings.Sprites)
            : RichText.Plain(settings.Text, style);
        Count = _letters.Count;
        // The mark that may have to stand for left-out letters is shaped with the others.
        _letters.Add(new('…', -1, Count > 0 ? _letters[^1].Style with { FixedWidth = null } : style));
        _places = new LetterPlace[_letters.Count];
        Shape();
        Break();
        _lines.ForEach(Measure);
        Cut();
        PlaceLines();
    }

    public IReadOnlyList<Letter> Letters => _letters;

    /// <summary>How many letters there are, left-out ones included.</summary>
    public int Count { get; }

    public IReadOnlyList<ShapedGlyph> Shaped => _shaped;

    public IReadOnlyList<LetterPlace> Places => _places;

    public IReadOnlyList<TextLine> Lines => _lines;

    public Vector2 Size => new(_lines.Max(l => l.Width), _lines.Sum(l => l.Height));

    /// <summary>The rectangle around all lines.</summary>
    public SKRect Bounds { get; private set; }

    /// <summary>How much the ends of the lines disturb a reader: least after a mark, most inside a phrase.</summary>
    private int Harm => _lines.Where(line => !line.EndsParagraph).Sum(line => LineRules.IsPause(_letters[line.End - 1].Value) ? 0 : BeginsPhrase(line.End) ? 1 : 10);

    /// <summary>Whether nothing is left out or sticks out.</summary>
    private bool Fits { get; set; }

    /// <summary>Lays the text out in the largest size, down to the smallest one allowed, at which it fits.</summary>
    public static TextLayout Fit(TextSettings settings)
    {
        var layout = new TextLayout(settings);
        var (fitting, tooLarge) = (settings.SmallestSize, settings.FontSize);
        if (layout.Fits || fitting >= tooLarge)
            return layout;
        while (tooLarge - fitting > 0.5f)
        {
            var size = (fitting + tooLarge) / 2;
            if (new TextLayout(settings with { FontSize = size }).Fits)
                fitting = size;
            else
                tooLarge = size;
        }
        return new TextLayout(settings with { FontSize = fitting });
    }

    /// <summary>
    /// Lays the text out in as many lines as its width asks for, or in more if its area is high enough and they end better, each
    /// as short as its longest piece allows.
    /// </summary>
    public static TextLayout Narrow(TextSettings settings)
    {
        TextLayout best = new(settings), next = best;
        for (var width = float.MaxValue; (next._lines.Count == best._lines.Count || next.Fits) && next.Size.X < width;)
        {
            if (next.Harm < best.Harm || (next.Harm == best.Harm && next._lines.Count == best._lines.Count))
                best = next;
            width = next.Size.X;
            next = new(settings with { Area = settings.Area with { X = width - 1 } });
        }
        return best;
    }

    /// <summary>The characters in places measured from the pivot of a rectangle.</summary>
    public IEnumerable<Glyph> Glyphs(Rect area)
    {
        foreach (var line in _lines)
        {
            for (var i = line.First; i < line.End; i++)
            {
                var (letter, place) = (_letters[i], _places[i]);
                if (char.IsLowSurrogate(letter.Value) && place.GlyphCount == 0)
                    continue;
                var isVisible = letter.Sprite is not null || (place.GlyphCount > 0 && !char.IsWhiteSpace(letter.Value));
                var middle = line.Baseline - letter.Style.Rise - letter.Style.DrawnSize * (Ascent - 0.5f);
                var center = new Vector2(area.Left + place.X + (place.Advance - letter.Style.Spacing) / 2, area.Top - middle);
                yield return new(letter.Index, i, isVisible, center, letter.Style.Alpha);
            }
        }
    }

    /// <summary>Where a caret stands before a character of the text.</summary>
    public (float X, TextLine Line) CaretAt(int index)
    {
        foreach (var line in _lines)
        {
            for (var i = line.First; i < line.End; i++)
            {
                if (_letters[i].Index >= index)
                    return (_places[i].X, line);
            }
        }
        return (_lines[^1].Right, _lines[^1]);
    }

    /// <summary>The place in the text that is nearest to a point; none: its end.</summary>
    public int? IndexAt(float x, float y)
    {
        var line = LineAt(y);
        for (var i = line.First; i < line.End; i++)
        {
            if (_letters[i].Value == '\n' || x < _places[i].X + _places[i].Advance / 2)
                return _letters[i].Index;
        }
        return line.End < Count ? _letters[line.End].Index : null;
    }

    public string? LinkAt(float x, float y)
    {
        var line = LineAt(y);
        for (var i = line.First; i < line.End; i++)
        {
            if (x >= _places[i].X && x < _places[i].X + _places[i].Advance)
                return _letters[i].Style.Link;
        }
        return null;
    }

    private TextLine LineAt(float y) => _lines.Find(l => y < l.Top + l.Height) ?? _lines[^1];

    private void Shape()
    {
        var run = new char[_letters.Count];
        Face? face = null;
        var first = 0;
        for (var i = 0; i <= _letters.Count; i++)
        {
            var next = i < _letters.Count ? FindFace(i, face) : null;
            if (next != face)
            {
                face?.Shape(run.AsSpan(first, i - first), first, _shaped);
                (face, first) = (next, i);
            }
            if (i == _letters.Count)
                break;
            run[i] = Drawable(i);
            _places[i].Face = next;
            if (_letters[i].Sprite is { } sprite)
                _places[i].Advance = _letters[i].Style.DrawnSize * sprite.Size.X / sprite.Size.Y;
        }

        for (var i = _shaped.Count - 1; i >= 0; i--)
        {
            ref var place = ref _places[_shaped[i].Letter];
            place.FirstGlyph = i;
            place.GlyphCount++;
            place.Advance += _shaped[i].Advance * _letters[_shaped[i].Letter].Style.DrawnSize;
        }
        for (var i = 0; i < _letters.Count; i++)
            Space(ref _places[i], _letters[i].Style);
    }

    /// <summary>What stands for a letter in the font: nothing for control characters and halves of a pair that stand alone.</summary>
    private char Drawable(int index)
    {
        var letter = _letters[index].Value;
        if (letter == '\t')
            return ' ';
        var isAlone = char.IsSurrogate(letter) && !IsPair(index) && !(index > 0 && IsPair(index - 1));
        return char.IsControl(letter) || isAlone ? '\u200B' : letter;
    }

    private bool IsPair(int index) =>
        index + 1 < _letters.Count && char.IsSurrogatePair(_letters[index].Value, _letters[index + 1].Value);

    /// <summary>The face for a letter; none for pictures and line ends.</summary>
    private Face? FindFace(int index, Face? before)
    {
        var (letter, style) = (_letters[index].Value, _letters[index].Style);
        if (_letters[index].Sprite is not null || letter is '\n')
            return null;
        if (before is not null && (char.IsLowSurrogate(letter) || IsAttached(letter)))
            return before;
        var face = Fonts.Find(style.Font, style.IsBold);
        var character = IsPair(index) ? char.ConvertToUtf32(letter, _letters[index + 1].Value) : letter;
        return char.IsControl(letter) || char.IsSurrogate(letter) && character == letter ? face : Fonts.Substitute(character, face, style.IsBold);
    }

    /// <summary>Whether a character changes the one before it instead of standing by itself.</summary>
    private static bool IsAttached(char letter) => letter >= '\u0300'
        && CharUnicodeInfo.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;

    private static void Space(ref LetterPlace place, TextStyle style)
    {
        if (place.Advance <= 0)
            return;
        if (style.FixedWidth is { } width)
            (place.Shift, place.Advance) = ((width - place.Advance) / 2, width);
        place.Advance += style.Spacing;
    }

    private void Break()
    {
        for (var first = 0; ;)
        {
            BreakParagraph(first);
            first = _lines[^1].End;
            // A line end at the very end of the text opens another, empty line.
            if (first >= Count && !(first > _lines[^1].First && EndsParagraph(first)))
                return;
        }
    }

    /// <summary>Ends each line between phrases if that takes no more lines, else where it is full.</summary>
    private void BreakParagraph(int first)
    {
        for (var endsParagraph = false; !endsParagraph;)
        {
            var end = FindEnd(first, keepsPhrases: false);
            endsParagraph = end >= Count || EndsParagraph(end);
            if (!endsParagraph && FindEnd(first, keepsPhrases: true) is var phrase && phrase != end && CountLines(phrase) <= CountLines(end))
                end = phrase;
            _lines.Add(new(first, end) { EndsParagraph = endsParagraph });
            first = end;
        }
    }

    /// <summary>How many lines the rest of a paragraph takes when each is filled.</summary>
    private int CountLines(int first)
    {
        var count = 1;
        while ((first = FindEnd(first, keepsPhrases: false)) < Count && !EndsParagraph(first))
            count++;
        return count;
    }

    private bool EndsParagraph(int end) => _letters[end - 1].Value == '\n';

    private int FindEnd(int first, bool keepsPhrases)
    {
        var room = first < Count ? RoomFor(first) + Tolerance : 0;
        var (width, lastBreak, lastPhrase) = (0f, first, first);
        for (var i = first; i < Count; i++)
        {
            if (_letters[i].Value == '\n')
                return i + 1;
            if (i > first && MayBreakBefore(i))
            {
                lastBreak = i;
                if (keepsPhrases && BeginsPhrase(i))
                    lastPhrase = i;
            }
            width = (_letters[i].Pen ?? width) + _places[i].Advance;
            if (!_settings.Wraps || width <= room || i == first || char.IsWhiteSpace(_letters[i].Value))
                continue;
            if (lastBreak > first)
                return lastPhrase > first ? lastPhrase : lastBreak;
            if (_places[i].GlyphCount > 0 || _letters[i].Sprite is not null)
                return i;
        }
        return Count;
    }

    private bool BeginsPhrase(int index) =>
        LineRules.BeginsPhrase(index > 1 ? _letters[index - 2].Value : ' ', _letters[index - 1].Value, _letters[index].Value);

    private bool MayBreakBefore(int index)
    {
        var (before, after) = (_letters[index - 1], _letters[index]);
        if ((before.Style.IsUnbroken && after.Style.IsUnbroken) || (_places[index].GlyphCount == 0 && after.Sprite is null))
            return false;
        return before.Sprite is not null || after.Sprite is not null || LineRules.MayBreakBetween(before.Value, after.Value);
    }

    private float RoomFor(int first)
    {
        var style = _letters[first].Style;
        return (style.Width ?? _settings.Area.X) - style.LeftMargin - style.RightMargin - IndentAt(first);
    }

    private float IndentAt(int first)
    {
        var style = _letters[first].Style;
        return style.Indent + (first == 0 || _letters[first - 1].Value == '\n' ? style.FirstIndent : 0);
    }

    private void Measure(TextLine line)
    {
        var (width, size) = (0f, line.First < line.End ? 0 : _letters[Math.Max(0, line.First - 1)].Style.Size);
        float? height = null;
        (line.Width, line.VisibleEnd) = (0, line.First);
        for (var i = line.First; i < line.End; i++)
        {
            var letter = _letters[i];
            width = (letter.Pen ?? width) + _places[i].Advance;
            if (!char.IsWhiteSpace(letter.Value))
                (line.Width, line.VisibleEnd) = (width - letter.Style.Spacing, i + 1);
            size = Math.Max(size, letter.Style.Size);
            height = letter.Style.LineHeight ?? height;
        }
        line.FontSize = size;
        line.Height = height ?? (_settings.LineHeight > 0 ? _settings.LineHeight : size * LineHeight);
    }

    /// <summary>Leaves out what does not fit, if it may not stick out.</summary>
    private void Cut()
    {
        var (height, kept) = (0f, 0);
        while (kept < _lines.Count && (height += _lines[kept].Height) <= _settings.Area.Y + Tolerance)
            kept++;
        Fits = kept == _lines.Count && _lines.TrueForAll(l => l.Width <= _settings.Area.X + Tolerance);
        if (Fits || _settings.Overflow == TextOverflow.Visible)
            return;

        kept = Math.Max(1, kept);
        var isShortened = kept < _lines.Count;
        _lines.RemoveRange(kept, _lines.Count - kept);
        foreach (var line in _lines)
        {
            if (line.Width > _settings.Area.X + Tolerance || (isShortened && line == _lines[^1]))
                Shorten(line);
        }
    }

    private void Shorten(TextLine line)
    {
        line.HasEllipsis = _settings.Overflow == TextOverflow.Ellipsis;
        var room = _settings.Area.X + Tolerance - (line.HasEllipsis ? _places[^1].Advance : 0);
        while (line.End > line.First && (line.Width > room || (line.HasEllipsis && char.IsWhiteSpace(_letters[line.End - 1].Value))))
        {
            line.End--;
            Measure(line);
        }
    }

    private void PlaceLines()
    {
        var spare = _settings.Area.Y - _lines.Sum(l => l.Height);
        var top = _settings.Place switch
        {
            TextPlace.Top => 0,
            TextPlace.Middle => spare / 2,
            _ => spare,
        };
        foreach (var line in _lines)
        {
            line.Top = top;
            line.Baseline = top + (line.Height - line.FontSize) / 2 + line.FontSize * Ascent;
            top += line.Height;
            PlaceLetters(line);
        }
        Bounds = new(_lines.Min(l => l.Left), _lines[0].Top, _lines.Max(l => l.Right), top);
    }

    private void PlaceLetters(TextLine line)
    {
        var first = Math.Min(line.First, Count);
        var style = _letters[first].Style;
        var spare = RoomFor(first) - line.Width - (line.HasEllipsis ? _places[^1].Advance : 0);
        line.Left = style.LeftMargin + IndentAt(first) + style.Align switch
        {
            TextAlign.Center => spare / 2,
            TextAlign.Right => spare,
            _ => 0,
        };
        var gap = style.Align == TextAlign.Justified && !line.EndsParagraph && spare > 0 ? spare / Math.Max(1, GapsIn(line)) : 0;
        var x = line.Left;
        for (var i = line.First; i < line.End; i++)
        {
            if (_letters[i].Pen is { } pen)
                x = line.Left + pen;
            _places[i].X = x;
            x += _places[i].Advance + (IsGap(line, i) ? gap : 0);
        }
        line.Right = x;
        if (line.HasEllipsis)
            _places[^1].X = x;
    }

    private int GapsIn(TextLine line) => Enumerable.Range(line.First, line.End - line.First).Count(i => IsGap(line, i));

    /// <summary>Whether a justified line may be widened after a letter.</summary>
    private bool IsGap(TextLine line, int index) => index + 1 < line.VisibleEnd && _places[index].Advance > 0 && MayBreakBefore(index + 1);
}

/// <summary>What came of a letter.</summary>
internal struct LetterPlace
{
    public Face? Face;
    public int FirstGlyph;
    public int GlyphCount;

    /// <summary>How far the line goes on after the letter.</summary>
    public float Advance;

    /// <summary>How far the glyphs stand from the letter's left edge, when all letters are as wide.</summary>
    public float Shift;

    public float X;
}

internal sealed class TextLine(int first, int end)
{
    public int First { get; } = first;

    public int End { get; set; } = end;

    /// <summary>The end without trailing spaces.</summary>
    public int VisibleEnd { get; set; }

    public bool EndsParagraph { get; init; }

    /// <summary>Whether "…" stands for left-out letters at its end.</summary>
    public bool HasEllipsis { get; set; }

    public float FontSize { get; set; }

    public float Width { get; set; }

    public float Height { get; set; }

    public float Top { get; set; }

    public float Left { get; set; }

    /// <summary>Where the last letter ends, trailing spaces included.</summary>
    public float Right { get; set; }

    public float Baseline { get; set; }
}
