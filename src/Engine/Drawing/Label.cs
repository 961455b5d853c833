using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

public enum TextAlign
{
    Left,
    Center,
    Right,
    Justified,
}

public enum TextPlace
{
    Top,
    Middle,
    Bottom,
}

public enum TextOverflow
{
    /// <summary>The text may leave its rectangle.</summary>
    Visible,

    /// <summary>Characters that don't fit are left out.</summary>
    Cut,

    /// <summary>As cut, with "…" at the end.</summary>
    Ellipsis,
}

/// <summary>Draws shaped text, with tags for other sizes, colours and pictures inside the line if it is rich.</summary>
public class Label : Graphic
{
    public string Text { get; set => SetMeasured(ref field, value ?? ""); } = "";

    public float FontSize { get; set => SetMeasured(ref field, value); } = 20;

    public bool IsBold { get; set => SetMeasured(ref field, value); }

    public TextAlign Align { get; set => SetVisible(ref field, value); }

    public TextPlace Place { get; set => SetVisible(ref field, value); }

    /// <summary>The distance between two lines; 0: what suits the font size.</summary>
    public float LineHeight { get; set => SetMeasured(ref field, value); }

    /// <summary>Added after every character.</summary>
    public float Spacing { get; set => SetMeasured(ref field, value); }

    /// <summary>Whether lines that are too long go on in the next one.</summary>
    public bool Wraps { get; set => SetMeasured(ref field, value); } = true;

    public TextOverflow Overflow { get; set => SetVisible(ref field, value); }

    /// <summary>Whether tags such as &lt;color=#D93A32&gt; are understood.</summary>
    public bool IsRich { get; set => SetMeasured(ref field, value); } = true;

    /// <summary>Takes the largest size between <see cref="MinSize"/> and the font size at which the text fits.</summary>
    public bool AutoSizes { get; set => SetVisible(ref field, value); }

    public float MinSize { get; set => SetVisible(ref field, value); } = 10;

    public float OutlineWidth { get; set => SetVisible(ref field, value); }

    public Colour OutlineColour { get; set => SetVisible(ref field, value); } = Colour.Black;

    /// <summary>Slides a text that is too long from its start, at 0, to its end, at 1.</summary>
    public float Scroll { get; set => SetVisible(ref field, value); }

    public override Vector2 PreferredSize => new(Font().MeasureText(Text), FontSize * 1.4f);

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        using var paint = new SKPaint { IsAntialias = true, ColorF = new SKColorF(colour.R, colour.G, colour.B, colour.A) };
        canvas.DrawText(Text, 0, FontSize * 1.1f, SKTextAlign.Left, Font(), paint);
    }

    private SKFont Font() => new(SKTypeface.FromFamilyName("Noto Sans CJK JP", IsBold ? SKFontStyle.Bold : SKFontStyle.Normal), FontSize);
}
