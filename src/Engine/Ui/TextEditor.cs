using System.Globalization;
using Clubroom.Engine.Input;

namespace Clubroom.Engine.Ui;

/// <summary>A text with a caret and a selection, and what typing and keys do to them.</summary>
internal sealed class TextEditor
{
    private int _caret;
    private int _anchor;

    public string Text { get; private set; } = "";

    /// <summary>Where typed text goes, and the moving end of the selection.</summary>
    public int Caret { get => _caret; set => _caret = _anchor = Snap(value); }

    /// <summary>The fixed end of the selection.</summary>
    public int Anchor { get => _anchor; set => _anchor = Snap(value); }

    public int Start => Math.Min(_caret, _anchor);

    public int End => Math.Max(_caret, _anchor);

    public string Selection => Text[Start..End];

    /// <summary>The most characters that the text may have; 0: any number.</summary>
    public int Limit { get; set; }

    public TextContent Content { get; set; }

    public bool HasLines { get; set; }

    /// <summary>Takes a text as it is and leaves the caret as near as possible.</summary>
    public void Replace(string text)
    {
        Text = text;
        (_caret, _anchor) = (Snap(_caret), Snap(_anchor));
    }

    /// <summary>Moves the caret, with the selection's fixed end staying behind if it extends.</summary>
    public void MoveTo(int index, bool extends)
    {
        _caret = Snap(index);
        if (!extends)
            _anchor = _caret;
    }

    public void SelectAll() => (_anchor, _caret) = (0, Text.Length);

    /// <summary>Puts in, instead of the selection, what the rules leave of a text.</summary>
    public void Insert(string typed)
    {
        DeleteSelection();
        foreach (var element in Elements(typed.ReplaceLineEndings("\n")))
        {
            var accepted = element.Length == 1 ? Accept(element[0]) : Content is TextContent.Standard or TextContent.Autocorrected or TextContent.Name or TextContent.Custom ? element : "";
            if (accepted.Length == 0 || (Limit > 0 && Text.Length + accepted.Length > Limit))
                continue;
            Text = Text.Insert(_caret, accepted);
            _caret = _anchor = _caret + accepted.Length;
        }
    }

    public void DeleteSelection()
    {
        var start = Start;
        Text = Text.Remove(start, End - start);
        _caret = _anchor = start;
    }

    /// <summary>Does what a key means for any text; keys with a meaning of their own here are the field's.</summary>
    public void Press(KeyStroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.Backspace:
                DeleteTo(stroke.Control ? 0 : Before(_caret));
                break;
            case Key.Delete:
                DeleteTo(stroke.Control ? Text.Length : After(_caret));
                break;
            case Key.Left:
                MoveTo(Start != End && !stroke.Shift ? Start : Before(_caret), stroke.Shift);
                break;
            case Key.Right:
                MoveTo(Start != End && !stroke.Shift ? End : After(_caret), stroke.Shift);
                break;
            case Key.Home:
                MoveTo(stroke.Control ? 0 : Text.LastIndexOf('\n', Math.Max(_caret - 1, 0), _caret) + 1, stroke.Shift);
                break;
            case Key.End:
                var end = stroke.Control ? -1 : Text.IndexOf('\n', _caret);
                MoveTo(end < 0 ? Text.Length : end, stroke.Shift);
                break;
            case Key.A when stroke.Control:
                SelectAll();
                break;
        }
    }

    private void DeleteTo(int index)
    {
        if (Start == End)
            MoveTo(index, extends: true);
        DeleteSelection();
    }

    private string Accept(char typed)
    {
        if (typed == '\n' ? !HasLines : char.IsControl(typed))
            return "";
        return Content.Accept(Text, _caret, typed)?.ToString() ?? "";
    }

    /// <summary>What a reader takes for one character may be several in memory: the caret never stands between them.</summary>
    private static IEnumerable<string> Elements(string text)
    {
        for (var at = 0; at < text.Length;)
        {
            var length = StringInfo.GetNextTextElementLength(text, at);
            yield return text.Substring(at, length);
            at += length;
        }
    }

    private int Before(int index)
    {
        var at = 0;
        foreach (var element in Elements(Text))
        {
            if (at + element.Length >= index)
                break;
            at += element.Length;
        }
        return at;
    }

    private int After(int index) => index >= Text.Length ? Text.Length : index + StringInfo.GetNextTextElementLength(Text, index);

    private int Snap(int index)
    {
        if (index <= 0 || index >= Text.Length)
            return Math.Clamp(index, 0, Text.Length);
        var before = Before(index);
        return After(before) == index ? index : before;
    }
}
