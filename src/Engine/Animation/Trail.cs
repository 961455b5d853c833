/*
 * Keeps the recent world positions of its object and draws them as one filled shape that narrows
 * to a point at the oldest. OnLateFrame drops and adds positions and marks the graphic stale; Draw
 * and Reach convert them to local space when called, so the tail stays behind in the world as the
 * object moves on.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>The tail that a moving object draws behind itself.</summary>
public sealed class Trail : WorldGraphic
{
    [NotCloned]
    private readonly List<(double Time, Vector3 Place)> _path = [];

    /// <summary>How many seconds the tail reaches back.</summary>
    public float Life { get; set; } = 0.3f;

    /// <summary>The tail's width at the object, in design pixels.</summary>
    public float Width { get; set; } = 12;

    protected internal override Rect Area => default;

    protected internal override Rect Reach
    {
        get
        {
            var (min, max) = (Vector2.Zero, Vector2.Zero);
            foreach (var (_, place) in _path)
            {
                var local = ToLocal(place);
                (min, max) = (Vector2.Min(min, local), Vector2.Max(max, local));
            }
            var margin = new Vector2(Width / PixelsPerUnit);
            return new(min - margin, max - min + margin * 2);
        }
    }

    /// <summary>
    /// Without this, a tail would stretch from where the object was last active to where it is now.
    /// </summary>
    protected internal override void OnActivate() => _path.Clear();

    protected internal override void OnLateFrame()
    {
        // Taken before old points go, so that the frame in which the tail vanishes is still
        // repainted and leaves no remnant.
        var isMoving = _path.Count > 1;
        _path.RemoveAll(p => p.Time < GameClock.Time - Life);
        if (_path is not [.., var last] || last.Place != Transform.Position)
            _path.Add((GameClock.Time, Transform.Position));
        if (isMoving || _path.Count > 1)
            MarkStale();
    }

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        // Outline divides by the count less one, so it needs two points.
        if (_path.Count < 2)
            return;
        using var paint = new SKPaint { IsAntialias = true, ColorF = colour.ToSkia() };
        using var outline = Outline();
        canvas.DrawPath(outline, paint);
    }

    /// <summary>Goes along one side of the path, wider and wider towards the object, around it and back along the other side.</summary>
    private SKPath Outline()
    {
        const int steps = 8;
        var points = _path.ConvertAll(p => ToLocal(p.Place));
        var sides = new SKPoint[points.Count * 2 + steps];
        var (ahead, left) = (Vector2.Zero, Vector2.Zero);
        for (var i = 0; i < points.Count; i++)
        {
            // The direction runs between both neighbours, or from the one there is at an end.
            // Where they coincide, the width becomes 0, as normalizing a zero vector would give
            // NaN. With three points and a width of 12, the half widths are 0, 3 and 6 design
            // pixels.
            var along = points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)];
            ahead = along == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(along) * (Width / PixelsPerUnit / 2 * i / (points.Count - 1));
            left = new(-ahead.Y, ahead.X);
            sides[i] = ToSkia(points[i] + left);
            sides[^(i + 1)] = ToSkia(points[i] - left);
        }
        // Rounds the front from the left side to the right, using the last point's vectors. The
        // angles run from 20 to 160 degrees, because 0 and 180 are already the ends of the sides.
        for (var i = 0; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * (i + 1) / (steps + 1));
            sides[points.Count + i] = ToSkia(points[^1] + left * cos + ahead * sin);
        }
        using var outline = new SKPathBuilder();
        outline.AddPoly(sides);
        return outline.Detach();
    }

    private static SKPoint ToSkia(Vector2 point) => new(point.X, -point.Y);

    private Vector2 ToLocal(Vector3 world)
    {
        var local = Transform.ToLocal(world);
        return new(local.X, local.Y);
    }
}
