/*
 * Turns tagged text into a flat list of letters, each carrying its index in the source and its
 * complete style, so that no tags are left to interpret afterwards. One pass walks the text: at a
 * < the reader either takes a whole tag, which changes the current style or adds a letter of its
 * own, or refuses it, and its characters are added as they stand. Open tags are kept as functions
 * from style to style, and closing one runs those that remain again from the plain style. A reader
 * holds the state of a single text and is used once.
 */
using System.Collections.Immutable;
using System.Globalization;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>
/// Reads text with tags such as &lt;color=#D93A32&gt;. Whatever is no finished, known tag counts as text, and a closing
/// tag without an open one does nothing, so text that is still being typed always shows.
/// </summary>
public sealed class RichText
{
    /// <summary>
    /// Counted from the &lt; on, so the &gt; has to be among these characters. It also bounds how
    /// far each stray &lt; makes the reader search.
    /// </summary>
    private const int LongestTag = 128;
    /// <summary>
    /// Stands in the list for a picture, so that a sprite takes its place among the letters like
    /// any character.
    /// </summary>
    private const char PictureMark = '\uFFFC';

    /// <summary>The names of all tags.</summary>
    public static readonly ImmutableArray<string> Names =
    [
        "size", "color", "i", "b", "align", "indent", "alpha", "cspace", "font", "line-height", "line-indent", "link", "lowercase", "uppercase",
        "smallcaps", "margin", "mark", "mspace", "noparse", "nobr", "page", "pos", "sprite", "s", "u", "style", "sub", "sup", "voffset", "width",
    ];

    private static readonly Dictionary<string, Colour> Colours = new()
    {
        ["black"] = Colour.Black,
        ["blue"] = Colour.Parse("#0000FF"),
        ["green"] = Colour.Parse("#00FF00"),
        ["orange"] = Colour.Parse("#FF8000"),
        ["purple"] = Colour.Parse("#A020F0"),
        ["red"] = Colour.Parse("#FF0000"),
        ["white"] = Colour.White,
        ["yellow"] = Colour.Parse("#FFEB04"),
    };

    private readonly string _text;
    private readonly TextStyle _plain;
    private readonly float _width;
    private readonly SpriteAtlas? _sprites;
    private readonly List<Letter> _letters;
    /// <summary>
    /// In the order of opening, which is the order in which the changes are applied again after a
    /// tag closes.
    /// </summary>
    private readonly List<(string Name, Func<TextStyle, TextStyle> Change)> _open = [];
    private TextStyle _style;
    /// <summary>
    /// Set by a pos tag and handed to the next letter or picture only; those after it get null.
    /// </summary>
    private float? _pen;
    private int _at;

    private RichText(string text, TextStyle plain, float width, SpriteAtlas? sprites)
    {
        (_text, _plain, _style, _width, _sprites) = (text, plain, plain, width, sprites);
        // Enough for any text: a character gives one letter at most, and so does a whole tag.
        _letters = new(text.Length);
    }

    /// <param name="width">What a share of the width refers to.</param>
    /// <param name="sprites">Where pictures inside the text come from.</param>
    internal static List<Letter> Read(string text, TextStyle style, float width, SpriteAtlas? sprites)
    {
        if (!text.Contains('<'))
            return Plain(text, style);
        var reader = new RichText(text, style, width, sprites);
        reader.Read();
        return reader._letters;
    }

    internal static List<Letter> Plain(string text, TextStyle style)
    {
        var letters = new List<Letter>(text.Length);
        for (var i = 0; i < text.Length; i++)
            letters.Add(new(text[i], i, style));
        return letters;
    }

    private void Read()
    {
        while (_at < _text.Length)
        {
            // A refused tag leaves _at on its <, which then becomes a letter, and reading goes on
            // right behind it. The character is fetched before _at++ moves on, as arguments are
            // evaluated from left to right.
            if (_text[_at] != '<' || !ReadTag())
                AddLetter(_text[_at], _at++);
        }
    }

    /// <summary>Applies the tag at the current place and goes past it; false if there is none.</summary>
    private bool ReadTag()
    {
        // The count is cut to what is left of the text, as IndexOf throws if it reaches past the
        // end.
        var end = _text.IndexOf('>', _at, Math.Min(LongestTag, _text.Length - _at));
        if (end < 0)
            return false;
        var content = _text[(_at + 1)..end];
        var isClosing = content.StartsWith('/');
        var tag = new Tag(isClosing ? content[1..] : content);
        // Names are compared with their case, so <B> is text. While noparse is open, its own
        // closing tag is the only one still read.
        if (!Names.Contains(tag.Name) || (_open.Exists(t => t.Name == "noparse") && !(isClosing && tag.Name == "noparse")))
            return false;
        if (isClosing)
            Close(tag.Name);
        else if (!Open(tag))
            return false;
        _at = end + 1;
        return true;
    }

    private void AddLetter(char letter, int index)
    {
        // A copy: the smaller scale is for this letter alone. It has to be chosen before the
        // letter is raised, while its case still shows: in small capitals "Ab" becomes A at full
        // scale and B at 0.8 of it.
        var style = _style;
        if (style.Case == LetterCase.SmallCapitals && char.IsLower(letter))
            style = style with { Scale = style.Scale * 0.8f };
        letter = style.Case switch
        {
            LetterCase.AsWritten => letter,
            LetterCase.Lower => char.ToLowerInvariant(letter),
            _ => char.ToUpperInvariant(letter),
        };
        _letters.Add(new(letter, index, style, Pen: _pen));
        _pen = null;
    }

    private void Close(string name)
    {
        // Of several open tags with the same name, the one opened last closes. Others may overlap:
        // after <b><i></b> the text is still italic.
        var open = _open.FindLastIndex(t => t.Name == name);
        if (open >= 0)
            _open.RemoveAt(open);
        // A change can't be undone by itself, so the style is built anew. With a plain size of 20,
        // <size=+4><b></size> runs only the change of b and is back at 20.
        _style = _open.Aggregate(_plain, (style, tag) => tag.Change(style));
    }

    private bool Open(Tag tag)
    {
        // These three act once at their place and never get into _open, so a closing tag has
        // nothing of theirs to end. The line break of a page takes the index of the tag's <.
        switch (tag.Name)
        {
            case "page":
                AddLetter('\n', _at);
                return true;
            case "pos":
                _pen = tag.Length(_width, _style.Size);
                return _pen is not null;
            case "sprite":
                AddSprite(tag);
                return true;
        }
        if (ChangeOf(tag) is not { } change)
            return false;
        _open.Add((tag.Name, change));
        _style = change(_style);
        return true;
    }

    private void AddSprite(Tag tag)
    {
        // A name goes before an index, and an index before the tag's own value, as in <sprite=3>.
        // What is no plain number is looked up as -1.
        var sprite = tag["name"] is { } name ? _sprites.OrNull()?.Find(name) : _sprites.OrNull()?.Find(tag.Number(tag["index"] ?? tag.Value) ?? -1);
        // The tag still counts as read, so a missing picture leaves no text behind, and a waiting
        // _pen stays for the next letter.
        if (sprite is null)
            return;
        var colour = tag["tint"] == "1" ? _style.Colour : ColourOf(tag["color"]) ?? Colour.White;
        _letters.Add(new(PictureMark, _at, _style with { Colour = colour }, sprite, _pen));
        _pen = null;
    }

    /// <summary>
    /// Null makes the tag show as text. Lengths are worked out here, when the tag opens: an indent
    /// of 1em opened at size 40 stays 40 after that size closes. Line height and size are worked
    /// out on each run instead, from the style they are given. A size in percent refers to the
    /// plain size, while a signed one is added to the current: at 20, +4 gives 24. A colour also
    /// replaces the alpha set before it.
    /// </summary>
    private Func<TextStyle, TextStyle>? ChangeOf(Tag tag) => tag.Name switch
    {
        "b" => s => s with { IsBold = true },
        "i" => s => s with { IsItalic = true },
        "u" => s => s with { IsUnderlined = true },
        "s" => s => s with { IsStruck = true },
        "nobr" => s => s with { IsUnbroken = true },
        "noparse" => s => s,
        "lowercase" => s => s with { Case = LetterCase.Lower },
        "uppercase" => s => s with { Case = LetterCase.Upper },
        "smallcaps" => s => s with { Case = LetterCase.SmallCapitals },
        "sub" => s => s with { Scale = s.Scale * 0.6f, Rise = s.Rise - s.Size * 0.12f },
        "sup" => s => s with { Scale = s.Scale * 0.6f, Rise = s.Rise + s.Size * 0.36f },
        "font" => s => s with { Font = tag.Value },
        "link" => s => s with { Link = tag.Value },
        "style" => s => Apply(tag.Value, s),
        "align" when AlignOf(tag.Value) is { } align => s => s with { Align = align },
        "color" when ColourOf(tag.Value) is { } colour => s => s with { Colour = colour with { A = 1 }, Alpha = colour.A },
        "alpha" when ColourOf("#000000" + tag.Value.TrimStart('#')) is { } colour => s => s with { Alpha = colour.A },
        "mark" => s => s with { Mark = ColourOf(tag.Value) ?? Colour.Parse("#FFC94D80") },
        "size" when tag.Length(_plain.Size, _plain.Size) is { } size => s => s with { Size = Math.Max(1, tag.IsRelative ? s.Size + size : size) },
        _ when tag.Length(_width, _style.Size) is { } length => tag.Name switch
        {
            "indent" => s => s with { Indent = length },
            "line-indent" => s => s with { FirstIndent = length },
            "line-height" => s => s with { LineHeight = tag.Length(s.Size * TextLayout.LineHeight, s.Size) },
            "margin" => s => s with { LeftMargin = length, RightMargin = length },
            "width" => s => s with { Width = length },
            "cspace" => s => s with { Spacing = length },
            "mspace" => s => s with { FixedWidth = length },
            "voffset" => s => s with { Rise = length },
            _ => null,
        },
        _ => null,
    };

    /// <summary>Applies the tags that a named style stands for.</summary>
    private TextStyle Apply(string name, TextStyle style)
    {
        // Splitting at both brackets leaves the insides of the tags. Pieces that give no change
        // are passed over, among them closing tags, page, pos and sprite; an unknown style name
        // changes nothing.
        foreach (var tag in Label.Styles.GetValueOrDefault(name, "").Split(['<', '>'], StringSplitOptions.RemoveEmptyEntries))
            style = ChangeOf(new Tag(tag))?.Invoke(style) ?? style;
        return style;
    }

    private static TextAlign? AlignOf(string name) => name switch
    {
        "left" => TextAlign.Left,
        "center" => TextAlign.Center,
        "right" => TextAlign.Right,
        "justified" or "flush" => TextAlign.Justified,
        _ => null,
    };

    private static Colour? ColourOf(string? text)
    {
        if (text is null)
            return null;
        if (Colours.TryGetValue(text, out var named))
            return named;
        // The # may be left out: D93A32 and #D93A32 are the same colour.
        return Colour.TryParse(text.StartsWith('#') ? text : '#' + text, out var colour) ? colour : null;
    }

    /// <summary>The inside of a tag: a name, perhaps with a value, and further named values.</summary>
    private sealed class Tag
    {
        private readonly Dictionary<string, string> _values = [];

        public Tag(string content)
        {
            // Spaces part the values even inside quotes, so a value can't contain one.
            foreach (var part in content.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var equals = part.IndexOf('=');
                var (name, value) = equals < 0 ? (part, "") : (part[..equals], part[(equals + 1)..].Trim('"', '\''));
                // Only the first part names the tag: <sprite name="a"> is called sprite, has an
                // empty value, and finds a under "name".
                if (_values.Count == 0)
                    (Name, Value) = (name, value);
                _values[name] = value;
            }
        }

        public string Name { get; } = "";

        public string Value { get; } = "";

        /// <summary>Whether the value names a difference: "+4", "-2".</summary>
        public bool IsRelative => Value.StartsWith('+') || Value.StartsWith('-');

        /// <summary>
        /// Null if the name is absent, but empty if it stands there without a value.
        /// </summary>
        public string? this[string name] => _values.GetValueOrDefault(name);

        /// <summary>The value in units: "12", "12px", "1.5em", or a share of something, "50%".</summary>
        public float? Length(float whole, float fontSize)
        {
            // With a whole of 400 and a font size of 20, "50%" gives 200, "1.5em" gives 30 and
            // "12" gives 12.
            var (unit, factor) = Value.EndsWith('%') ? ("%", whole / 100) : Value.EndsWith("em") ? ("em", fontSize) : ("px", 1);
            var number = Value.EndsWith(unit) ? Value[..^unit.Length] : Value;
            // Parsing may accept words for infinity or no number at all; IsFinite keeps them out
            // of the layout's measures.
            return float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var length) && float.IsFinite(length) ? length * factor : null;
        }

        /// <summary>
        /// Digits only: a sign, a space or an empty text gives null.
        /// </summary>
        public int? Number(string text) =>
            int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
