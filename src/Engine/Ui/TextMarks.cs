using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Ui;

/// <summary>Places in a text: the caret, the selection, and what an input method has not decided yet.</summary>
internal readonly record struct TextPlaces(int Caret, Range Selection, Range Undecided);

/// <summary>Draws caret, selection and the line under undecided text over the label that it lies on.</summary>
internal sealed class TextMarks : Graphic
{
    private const double BlinkTime = 0.5;
    private Label _label = null!;
    private double _changedAt;

    public TextPlaces Places
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _changedAt = GameClock.RealTime;
            MarkStale();
        }
    }

    public float CaretWidth { get; set; }

    public Colour SelectionColour { get; set; }

    /// <summary>The marks lie wherever the text goes, beyond the label's rectangle too.</summary>
    protected internal override Rect Reach => Rect.Around(_label.Reach, _label.CaretAt(Places.Caret));

    private bool IsCaretOn { get; set => SetVisible(ref field, value); } = true;

    public static TextMarks On(Label label)
    {
        var marks = new SceneObject("Marks", label.Owner).Add<TextMarks>();
        marks.Transform.Pivot = label.Transform.Pivot;
        marks.Transform.Fill();
        (marks._label, marks.IsHitTarget) = (label, false);
        return marks;
    }

    protected internal override void OnFrame() =>
        IsCaretOn = (int)((GameClock.RealTime - _changedAt) / BlinkTime) % 2 == 0;

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        using var paint = new SKPaint();
        (paint.ColorF, paint.BlendMode) = (ToSkia(SelectionColour, colour.A), SKBlendMode.Multiply);
        foreach (var box in Boxes(Places.Selection))
            canvas.DrawRect(box, paint);

        paint.BlendMode = SKBlendMode.SrcOver;
        paint.ColorF = ToSkia(_label.Colour, colour.A);
        foreach (var box in Boxes(Places.Undecided))
            canvas.DrawRect(box.Left, box.Bottom + 1, box.Width, 1.5f, paint);
        var caret = FromArea(_label.CaretAt(Places.Caret));
        if (IsCaretOn)
            canvas.DrawRect(caret.Left, caret.Top, CaretWidth, caret.Height, paint);
    }

    private static SKColorF ToSkia(Colour colour, float alpha) => new(colour.R, colour.G, colour.B, colour.A * alpha);

    /// <summary>The area of a part of the text, line by line.</summary>
    private IEnumerable<SKRect> Boxes(Range part)
    {
        var (start, end) = (part.Start.Value, part.End.Value);
        if (start == end)
            yield break;
        var first = FromArea(_label.CaretAt(start));
        var last = first;
        for (var i = start + 1; i <= end; i++)
        {
            var at = FromArea(_label.CaretAt(i));
            if (at.Top != last.Top)
            {
                yield return new(first.Left, first.Top, Transform.Size.X, first.Bottom);
                first = at;
            }
            last = at;
        }
        yield return new(first.Left, first.Top, last.Left, first.Bottom);
    }

    /// <summary>Turns a rectangle around the label's pivot into one from its upper left corner down.</summary>
    private SKRect FromArea(Rect rect)
    {
        var area = _label.Transform.Rect;
        return SKRect.Create(rect.Left - area.Left, area.Top - rect.Top, rect.Width, rect.Height);
    }
}
