using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>
/// Shows a text from a picture while it grows, shrinks or turns: drawing new glyphs in another size for every frame, as when
/// a popup opens, would take longer than a frame lasts.
/// </summary>
internal sealed class TextMotion
{
    private const float MostPixels = 4e6f;

    private Vector4 _shape;
    private int _frame;
    private bool _isUnderWay;
    private SKImage? _picture;
    private (Colour Colour, long Stamp, SKRect Place, Vector2 Scale) _look;

    /// <summary>Whether the text has another size or angle than when it was drawn last.</summary>
    public bool IsUnderWay(SKMatrix matrix)
    {
        var shape = new Vector4(matrix.ScaleX, matrix.SkewX, matrix.SkewY, matrix.ScaleY);
        // A frame may draw a text several times, part by part.
        if (_frame != GameClock.Frame)
        {
            _isUnderWay = _frame != 0 && shape != _shape;
            (_frame, _shape) = (GameClock.Frame, shape);
        }
        if (!_isUnderWay)
            Forget();
        return _isUnderWay;
    }

    /// <param name="place">All that the text touches.</param>
    public void Draw(SKCanvas canvas, SKRect place, Colour colour, long stamp, Action<SKCanvas, Colour> draw)
    {
        var scale = canvas.TotalMatrix.Scale;
        if (place.Width * scale.X * place.Height * scale.Y > MostPixels)
        {
            draw(canvas, colour);
            return;
        }
        var solid = colour with { A = 1 };
        if (_picture is null || _look.Colour != solid || _look.Stamp != stamp || _look.Place != place || scale.X > _look.Scale.X * 1.3f || scale.Y > _look.Scale.Y * 1.3f)
        {
            Forget();
            _look = (solid, stamp, place, scale);
            using var surface = Pictures.CreateSurface((int)MathF.Ceiling(place.Width * scale.X), (int)MathF.Ceiling(place.Height * scale.Y));
            surface.Canvas.Scale(scale.X, scale.Y);
            surface.Canvas.Translate(-place.Left, -place.Top);
            draw(surface.Canvas, solid);
            _picture = surface.Snapshot();
        }
        place.Size = new(_picture.Width / _look.Scale.X, _picture.Height / _look.Scale.Y);
        using var paint = Pictures.PaintIn(Colour.White with { A = colour.A });
        canvas.DrawImage(_picture, place, Pictures.Smooth, paint);
    }

    private void Forget()
    {
        _picture?.Dispose();
        _picture = null;
    }
}
