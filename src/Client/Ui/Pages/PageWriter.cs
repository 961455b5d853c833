/*
 * Turns a parsed HTML page into scene objects by walking its tree depth first. Text and the tags
 * of inline elements gather in a PageLine; blocks, pictures, tables and the like end the line, and
 * EndLine then puts it into a clone of the sample that the current kind names. Parent, kind and
 * indent are changed for a block or cell and put back after it. Tables call Write again for each
 * cell, and fields go to the PageForm that is open. A link is just a number in the label's text,
 * which PageText hands back on a tap to find the target.
 */
using System.Text;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Pages;

/// <summary>
/// Writes a page as objects, one below the other. Each is a copy of the sample that goes by the element's name, such as
/// "h2" or "li"; text without one of its own is a "p".
/// </summary>
internal sealed class PageWriter(Uri address, SceneObject samples, PageClient client)
{
    private const int IndentStep = 26;

    /// <summary>What elements inside a line are to a label. They also take the colour of their sample, if there is one.</summary>
    private static readonly Dictionary<string, string> Tags = new()
    {
        ["b"] = "<b>", ["strong"] = "<b>", ["i"] = "<i>", ["em"] = "<i>", ["u"] = "<u>", ["ins"] = "<u>", ["s"] = "<s>", ["del"] = "<s>",
        ["sub"] = "<sub>", ["sup"] = "<sup>", ["mark"] = "<mark>", ["small"] = "<size=80%>", ["big"] = "<size=120%>",
        ["a"] = "<u>", ["time"] = "<size=85%>",
    };

    private static readonly HashSet<string> Blocks =
    [
        "address", "article", "aside", "blockquote", "body", "center", "dd", "details", "div", "dl", "dt", "fieldset", "figcaption", "figure",
        "footer", "form", "h1", "h2", "h3", "h4", "h5", "h6", "header", "legend", "li", "main", "nav", "ol", "p", "pre", "section", "summary", "ul",
    ];

    private static readonly HashSet<string> Unseen = ["head", "script", "style", "template", "datalist", "object", "iframe", "video", "audio", "svg", "canvas"];

    /// <summary>
    /// Tags of the inline elements around the current spot, outermost first. EndLine starts the
    /// next line with them, because that line goes into another label.
    /// </summary>
    private readonly List<string> _open = [];
    /// <summary>
    /// The index is the number in the link tag. Entries must stay where they are, since labels look
    /// them up only when tapped.
    /// </summary>
    private readonly List<(string Link, bool IsOutside)> _links = [];
    private readonly List<string> _ids = [];
    private readonly PageLine _line = new();
    private SceneObject _parent = null!;
    private string _kind = "p";
    private string? _mark;
    private int _indent;
    private PageForm? _form;

    /// <summary>The objects that links to a part of the page lead to.</summary>
    public Dictionary<string, SceneObject> Anchors { get; } = [];

    /// <summary>Given a link that was tapped, and whether it wants a window of its own.</summary>
    public required Action<string, bool> Follow { get; init; }

    /// <summary>Given what a form of the page sends.</summary>
    public required Action<PageCall> Send { get; init; }

    /// <param name="kind">The sample for text that has none of its own.</param>
    public void Write(IElement element, SceneObject parent, string kind = "p")
    {
        // WriteTable comes back here for each cell in the middle of a page, so the outer place is
        // kept and put back.
        var outer = (_parent, _kind, _indent);
        (_parent, _kind, _indent) = (parent, kind, 0);
        WriteInside(element);
        EndLine();
        (_parent, _kind, _indent) = outer;
    }

    private void WriteInside(INode parent)
    {
        foreach (var node in parent.ChildNodes)
        {
            if (node is IText text)
                _line.Add(text.Data, isAsWritten: _kind == "pre");
            else if (node is IElement element && !Unseen.Contains(element.LocalName) && !element.HasAttribute("hidden"))
                Write(element);
        }
    }

    private void Write(IElement element)
    {
        // The line must end before the id is noted, or the text ahead of the block would become
        // its anchor.
        if (Blocks.Contains(element.LocalName))
            EndLine();
        if ((element.Id ?? element.GetAttribute("name")) is { } id)
            _ids.Add(id);
        switch (element)
        {
            case IHtmlBreakRowElement:
                _line.Break();
                break;
            case IHtmlHrElement:
                Add("hr");
                break;
            case IHtmlImageElement picture:
                WritePicture(picture);
                break;
            case IHtmlTableElement table:
                WriteTable(table);
                break;
            case IHtmlAnchorElement link when link.GetAttribute("href") is { } target:
                _links.Add((target, link.Target == "_blank"));
                WriteInLine(link, $"{TagsOf("a")}<link={_links.Count - 1}>");
                break;
            case IHtmlFormElement form:
                _form = new(address, form);
                WriteBlock(form);
                _form = null;
                break;
            case IHtmlInputElement or IHtmlTextAreaElement or IHtmlSelectElement or IHtmlButtonElement:
                WriteField((IHtmlElement)element);
                break;
            case { LocalName: var name } when Blocks.Contains(name):
                WriteBlock(element);
                break;
            default:
                WriteInLine(element, element is IHtmlAnchorElement ? "" : TagsOf(element.LocalName));
                break;
        }
    }

    private string TagsOf(string element) =>
        (samples.Find(element)?.Get<Label>() is { } sample ? Util.String.GetColorTag(sample.Colour) : "") + Tags.GetValueOrDefault(element, "");

    private void WriteInLine(IElement element, string tags)
    {
        // The tags stay listed while the element is open, so that a block inside it finds them for
        // the next line: with a p inside a b, the label of the p starts with the bold tag again.
        _open.Add(tags);
        _line.Open(tags);
        WriteInside(element);
        _open.RemoveAt(_open.Count - 1);
        _line.Close(tags);
    }

    private void WriteBlock(IElement element)
    {
        var (kind, indent) = (_kind, _indent);
        if (samples.Find(element.LocalName) is not null)
            _kind = element.LocalName;
        if (element.LocalName is "li" or "dd" or "blockquote")
            _indent += IndentStep;
        // The mark waits for the first line of the item. In a list that starts at 3, the item with
        // index 1 gets "4.".
        if (element is IHtmlListItemElement { LocalName: "li" } item)
            _mark = item.ParentElement is IHtmlOrderedListElement list ? $"{list.Start + item.Index()}." : "•";

        // What is left in the line has to go out before kind and indent are put back. The mark is
        // dropped even if unused, so an empty item does not pass it on.
        WriteInside(element);
        EndLine();
        (_kind, _indent, _mark) = (kind, indent, null);
    }

    /// <summary>Puts what has been collected into a label of its own.</summary>
    private void EndLine()
    {
        if (_line.HasText)
        {
            var label = Add(_kind).GetBelow<Label>(withInactive: true).First();
            label.Text = Indented(_line.Text);
            if (label.Text.Contains("<link="))
                label.Owner.GetOrAdd<PageText>().LinkTapped = number => Follow(_links[number].Link, _links[number].IsOutside);
            _mark = null;
        }
        _line.Clear(string.Concat(_open));
    }

    /// <summary>
    /// A first-level item with the mark "2." becomes indent 0, the mark, indent 26, position 26 and
    /// the text. Its later lines have no mark and get only the indent of 26.
    /// </summary>
    private string Indented(string text) =>
        _indent == 0 ? text
        : _mark is null ? $"<indent={_indent}>{text}"
        : $"<indent={_indent - IndentStep}>{_mark}<indent={_indent}><pos={IndentStep}>{text}";

    private SceneObject Add(string sample)
    {
        // Other objects must not overtake the text before them. EndLine itself adds the current
        // kind while the line still has its text, so ending the line in that case would never
        // stop.
        if (sample != _kind)
            EndLine();
        var block = samples.Find(sample)!.Clone(_parent, copy => copy.Name = sample);
        foreach (var id in _ids)
            Anchors.TryAdd(id, block);
        _ids.Clear();
        return block;
    }

    private void WritePicture(IHtmlImageElement element)
    {
        if (PageAddress.Find(address, element.GetAttribute("src")) is not { } source)
            return;
        // The page is written on while the picture is fetched. Show drops the picture if its
        // object has gone by then.
        var picture = Add("img").Get<PagePicture>()!;
        picture.Width = element.DisplayWidth;
        Routines.Start(client.FetchPicture(source, picture.Show));
    }

    private void WriteTable(IHtmlTableElement element)
    {
        var table = Add("table");
        var columns = element.Rows.Select(row => row.Cells.Length).DefaultIfEmpty(1).Max();
        table.Get<PageTable>()!.Columns = columns;
        foreach (var row in element.Rows)
        {
            foreach (var cell in row.Cells)
                Write(cell, samples.Find($"{cell.LocalName}-cell")!.Clone(table), cell.LocalName);
            // PageTable places its children in running order. With 3 columns, a row of 2 cells
            // needs one blank, or the next row would move up into the gap.
            for (var i = row.Cells.Length; i < columns; i++)
                samples.Find("td-cell")!.Clone(table);
        }
    }

    /// <summary>
    /// Fields outside of a form share one that has no form element, until a real form begins. Those
    /// without a sample go to Keep and get no object.
    /// </summary>
    private void WriteField(IHtmlElement element)
    {
        _form ??= new(address, null);
        if (PageForm.SampleFor(element) is not { } sample)
            _form.Keep(element);
        else
            _form.Bind(element, Add(sample), Send);
    }
}

/// <summary>Collects the text of a line as a browser reads it: any blanks are one, and Japanese lines join without any.</summary>
internal sealed class PageLine
{
    /// <summary>
    /// Breaks and blanks wait in the fields below until a letter or an opening tag follows. Those
    /// that nothing follows go when the line is cleared.
    /// </summary>
    private readonly StringBuilder _text = new();
    private int _breaks;
    private bool _hasGap;
    private bool _isGapLineEnd;
    private char _last;

    public bool HasText { get; private set; }

    public string Text => _text.ToString();

    /// <param name="isAsWritten">Every blank counts.</param>
    public void Add(string text, bool isAsWritten)
    {
        foreach (var letter in text)
        {
            // Outside of pre, a run of blanks only raises a flag. In pre, each blank becomes a
            // no-break one, which counts as a letter.
            if (letter is not (' ' or '\t' or '\r' or '\n' or '\f'))
                Add(letter);
            else if (!isAsWritten)
                (_hasGap, _isGapLineEnd) = (true, _isGapLineEnd || letter == '\n');
            else if (letter == '\n')
                Break();
            else
                Add('\u00A0');
        }
    }

    public void Open(string tags)
    {
        // The gap goes ahead of the tags, so the blank before a link is not underlined. The next
        // letter is not known yet, so the last one stands in for it.
        AddGap(_last);
        _text.Append(tags);
    }

    public void Close(string tags)
    {
        // Tags close in reverse order and by name only: an underline followed by link=3 gives the
        // end of link, then the end of u.
        foreach (var tag in tags.Split('<', StringSplitOptions.RemoveEmptyEntries).Reverse())
            _text.Append($"</{tag.Split('=', '>')[0]}>");
    }

    public void Break() => _breaks++;

    /// <param name="tags">The tags that go on in the next line.</param>
    public void Clear(string tags)
    {
        _text.Clear().Append(tags);
        (HasText, _breaks, _hasGap, _isGapLineEnd) = (false, 0, false, false);
    }

    private void Add(char letter)
    {
        AddGap(letter);
        (HasText, _last) = (true, letter);
        _text.Append(letter);
        // What looks like a tag to the label is text all the same.
        if (letter == '<')
            _text.Append('\u2060');
    }

    private void AddGap(char next)
    {
        // Breaks win over blanks, and both are lost before the first letter. A line end between
        // two kana adds nothing, between "a" and "b" it adds a blank; a blank between kana on one
        // line stays.
        if (HasText && _breaks > 0)
            _text.Append('\n', _breaks);
        else if (HasText && _hasGap && !(_isGapLineEnd && (IsJapanese(_last) || IsJapanese(next))))
            _text.Append(' ');
        (_breaks, _hasGap, _isGapLineEnd) = (0, false, false);
    }

    private static bool IsJapanese(char letter) => letter >= '\u2E80';
}

/// <summary>Follows the links of a text.</summary>
public sealed class PageText : Component, IClickHandler
{
    /// <summary>Given the number of the link that was tapped.</summary>
    public Action<int>? LinkTapped { get; set; }

    public void OnPointerClick(PointerEvent pointer)
    {
        // The link's id is the number that the writer gave it, so it parses as an int.
        if (pointer.IsPrimary && Owner.Get<Label>()!.LinkAt(pointer.ToLocal(Transform)) is { } link)
            LinkTapped?.Invoke(int.Parse(link));
    }
}
