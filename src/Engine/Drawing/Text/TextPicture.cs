/*
 * Turns a finished layout into glyph runs, bars and sprites once, so that it can be painted
 * repeatedly in other label colours without being built again. The constructor walks the lines
 * letter by letter; Add sorts what each letter needs into the lists and gathers glyphs in shared
 * buffers, which EndRun empties into a run whenever the look changes. Positions are final by then,
 * but a colour of null stays open until Draw fills in the label's. Dispose frees the text blobs,
 * so drawing must come before it.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>A laid-out text made ready for drawing: as few runs of glyphs as its fonts and colours allow.</summary>
internal sealed class TextPicture : IDisposable
{
    private readonly List<Run> _runs = [];
    private readonly List<Bar> _marks = [];
    private readonly List<Bar> _strokes = [];
    private readonly List<Picture> _pictures = [];

    /// <summary>
    /// Glyphs of the run being gathered, one point for each id; _look holds for all of them.
    /// </summary>
    private readonly List<ushort> _ids = [];
    private readonly List<SKPoint> _points = [];
    private (SKFont Font, Colour? Colour, float Alpha) _look;

    /// <param name="glyphs">The characters with their changes; none if nobody has asked for them.</param>
    public TextPicture(TextLayout layout, Glyph[]? glyphs)
    {
        // Glyphs must come in letter order: this moves on only when the next one belongs to letter
        // i. Letters without one, such as the second half of a surrogate pair, keep the layout's
        // style.
        var changed = 0;
        foreach (var line in layout.Lines)
        {
            for (var i = line.First; i < line.End; i++)
            {
                var hasGlyph = changed < glyphs?.Length && glyphs[changed].Letter == i;
                Add(layout, line, i, layout.Places[i].X, hasGlyph ? glyphs![changed++] : null);
            }
            // The mark is the extra letter after the last, at index Count. Several lines may end
            // in it but its place holds only one X, so each line passes its own Right.
            if (line.HasEllipsis)
                Add(layout, line, layout.Count, line.Right, null);
        }
        EndRun();
    }

    public void Draw(SKCanvas canvas, Colour colour, Colour tint, float outline, Colour outlineColour)
    {
        using var paint = new SKPaint();
        paint.IsAntialias = true;
        foreach (var mark in _marks)
            Draw(canvas, mark, paint, colour, tint);
        // All outlines come before any filled letter, or they would cover the edges of their
        // neighbours.
        DrawOutline(canvas, paint, outline, outlineColour with { A = outlineColour.A * colour.A });
        foreach (var run in _runs)
        {
            paint.ColorF = ColourOf(run.Colour, run.Alpha, colour, tint).ToSkia();
            canvas.DrawText(run.Blob, 0, 0, paint);
        }
        foreach (var stroke in _strokes)
            Draw(canvas, stroke, paint, colour, tint);
        foreach (var picture in _pictures)
            picture.Sprite.Draw(canvas, picture.Place, ColourOf(picture.Colour, picture.Alpha, colour, tint));
    }

    /// <summary>All letters with their outline in one colour.</summary>
    public void DrawShadow(SKCanvas canvas, Colour colour, float outline, SKPoint offset)
    {
        using var paint = new SKPaint();
        paint.IsAntialias = true;
        canvas.Translate(offset);
        DrawOutline(canvas, paint, outline, colour);
        // Only glyphs cast a shadow; bars and sprites are left out.
        foreach (var run in _runs)
        {
            paint.ColorF = (colour with { A = colour.A * run.Alpha }).ToSkia();
            canvas.DrawText(run.Blob, 0, 0, paint);
        }
        canvas.Translate(-offset.X, -offset.Y);
    }

    public void Dispose() => _runs.ForEach(r => r.Blob.Dispose());

    private void DrawOutline(SKCanvas canvas, SKPaint paint, float width, Colour colour)
    {
        if (width <= 0)
            return;
        (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.Stroke, width, SKStrokeJoin.Round);
        foreach (var run in _runs)
        {
            paint.ColorF = (colour with { A = colour.A * run.Alpha }).ToSkia();
            canvas.DrawText(run.Blob, 0, 0, paint);
        }
        // Callers go on to fill letters with the same paint.
        paint.Style = SKPaintStyle.Fill;
    }

    private static void Draw(SKCanvas canvas, Bar bar, SKPaint paint, Colour colour, Colour tint)
    {
        paint.ColorF = ColourOf(bar.Colour, bar.Alpha, colour, tint).ToSkia();
        canvas.DrawRect(bar.Place, paint);
    }

    /// <summary>Colours of their own replace the label's, but fade with it.</summary>
    private static Colour ColourOf(Colour? own, float alpha, Colour colour, Colour tint)
    {
        // Without an own colour the product is null and the label's colour is taken untinted. The
        // alphas multiply: own 0.5, letter 0.5 and label 0.8 give 0.2.
        var result = own * tint ?? colour;
        return result with { A = (own?.A ?? 1) * alpha * colour.A };
    }

    private void Add(TextLayout layout, TextLine line, int index, float x, Glyph? glyph)
    {
        var (letter, place) = (layout.Letters[index], layout.Places[index]);
        var style = letter.Style;
        var offset = glyph?.Offset ?? Vector2.Zero;
        // Offset and rise point up while the canvas's y points down, hence the minus signs.
        var (left, baseline) = (x + offset.X, line.Baseline - style.Rise - offset.Y);
        var (colour, alpha) = (glyph?.Colour ?? style.Colour, glyph?.Alpha ?? style.Alpha);
        // Bars get x, not left, so they stay in line when a glyph is moved.
        AddBars(line, style, x, place.Advance, alpha, colour);
        if (alpha <= 0)
            return;

        var size = style.DrawnSize;
        if (letter.Sprite is { } sprite)
        {
            // At size 20 a sprite reaches from 17.6 above the baseline to 2.4 below, like the
            // letters around it.
            var top = baseline - size * TextLayout.Ascent;
            _pictures.Add(new(sprite, SKRect.Create(left, top, size * sprite.Size.X / sprite.Size.Y, size), colour, alpha));
        }
        if (place.Face is null || place.GlyphCount == 0 || char.IsWhiteSpace(letter.Value))
            return;

        var look = (place.Face.At(size, style.IsItalic), colour, alpha);
        // The gathered glyphs must be closed under the old look before it is replaced.
        if (look != _look)
            EndRun();
        _look = look;
        left += place.Shift;
        for (var i = place.FirstGlyph; i < place.FirstGlyph + place.GlyphCount; i++)
        {
            var shaped = layout.Shaped[i];
            _ids.Add(shaped.Id);
            // Shaped measures are shares of the font size: an advance of 0.5 at size 20 moves on
            // by 10.
            _points.Add(new(left + shaped.X * size, baseline + shaped.Y * size));
            left += shaped.Advance * size;
        }
    }

    private void AddBars(TextLine line, TextStyle style, float x, float width, float alpha, Colour? colour)
    {
        // Bars go by Size, not DrawnSize, so they keep their height beside raised or small
        // letters. At size 20 a mark reaches from 19 above the baseline to 4 below.
        if (style.Mark is { } mark)
            _marks.Add(new(SKRect.Create(x, line.Baseline - style.Size * 0.95f, width, style.Size * 1.15f), mark, alpha));
        if (style.IsUnderlined)
            _strokes.Add(new(SKRect.Create(x, line.Baseline + style.Size * 0.1f, width, style.Size * 0.06f), colour, alpha));
        if (style.IsStruck)
            _strokes.Add(new(SKRect.Create(x, line.Baseline - style.Size * 0.38f, width, style.Size * 0.06f), colour, alpha));
    }

    private void EndRun()
    {
        // Nothing is gathered before the first letter or in a text of spaces, and an empty builder
        // yields no blob.
        if (_ids.Count == 0)
            return;
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(CollectionsMarshal.AsSpan(_ids), _look.Font, CollectionsMarshal.AsSpan(_points));
        _runs.Add(new(builder.Build()!, _look.Colour, _look.Alpha));
        _ids.Clear();
        _points.Clear();
    }

    private readonly record struct Run(SKTextBlob Blob, Colour? Colour, float Alpha);

    private readonly record struct Bar(SKRect Place, Colour? Colour, float Alpha);

    private readonly record struct Picture(Sprite Sprite, SKRect Place, Colour? Colour, float Alpha);
}
