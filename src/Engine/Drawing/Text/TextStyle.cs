using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>How a letter looks and what it asks of its line.</summary>
internal sealed record TextStyle
{
    /// <summary>The font size that lines are measured by.</summary>
    public required float Size { get; init; }

    /// <summary>How much smaller than that the letter is drawn: raised and lowered letters, small capitals.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>How far the letter stands above its line, in units.</summary>
    public float Rise { get; init; }

    public string? Font { get; init; }

    public bool IsBold { get; init; }

    public bool IsItalic { get; init; }

    /// <summary>None: the label's own.</summary>
    public Colour? Colour { get; init; }

    public float Alpha { get; init; } = 1;

    public Colour? Mark { get; init; }

    public bool IsUnderlined { get; init; }

    public bool IsStruck { get; init; }

    public string? Link { get; init; }

    public LetterCase Case { get; init; }

    /// <summary>Added after every letter.</summary>
    public float Spacing { get; init; }

    /// <summary>The same width for every letter.</summary>
    public float? FixedWidth { get; init; }

    /// <summary>No line ends between two such letters.</summary>
    public bool IsUnbroken { get; init; }

    public TextAlign Align { get; init; }

    /// <summary>The line's height; none: what suits the largest letter in it.</summary>
    public float? LineHeight { get; init; }

    /// <summary>How far all lines stand in.</summary>
    public float Indent { get; init; }

    /// <summary>How much further the first line of a paragraph stands in.</summary>
    public float FirstIndent { get; init; }

    public float LeftMargin { get; init; }

    public float RightMargin { get; init; }

    /// <summary>The width that lines may take; none: all there is.</summary>
    public float? Width { get; init; }

    public float DrawnSize => Size * Scale;
}

internal enum LetterCase
{
    AsWritten,
    Lower,
    Upper,
    SmallCapitals,
}

/// <summary>A UTF-16 unit that takes part in the layout, or a picture in its place.</summary>
/// <param name="Index">Where it stands in the given text.</param>
/// <param name="Pen">Where the line goes on, from its left end; none: after the letter before.</param>
internal readonly record struct Letter(char Value, int Index, TextStyle Style, Sprite? Sprite = null, float? Pen = null);
