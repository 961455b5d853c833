using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Walks;

/// <summary>
/// Illustrates a page of the help: a part of the screen, where a red pencil has ringed what the page speaks of. Whatever the
/// picture's edge would cut through is left out, so that no half words and faces remain.
/// </summary>
/// <param name="screen">Draws the screen as it is now.</param>
/// <param name="unwanted">What the picture leaves out besides.</param>
internal sealed class HelpPicture(Func<SKImage> screen, IEnumerable<SceneObject> unwanted)
{
    private const int Width = 1080, Height = 486;

    /// <summary>How far the ring keeps away from what it surrounds, and how much further one end of it lies than the other.</summary>
    private const float Distance = 6, Drift = 6;

    /// <summary>What takes more of the picture is a sheet, a scene or a background, which may go on beyond the edge.</summary>
    private const float LargestThing = 0.3f;

    private static readonly SKColor Pencil = new(0xD9, 0x3A, 0x32);

    private readonly Dictionary<Graphic, Colour> _hidden = [];

    /// <param name="width">How much of a screen of 1136 units the picture shows; wider windows have more.</param>
    /// <param name="middle">What the picture shows in its middle, as far as the screen's edges allow.</param>
    public SKImage Take(float width, SceneObject[] middle, SceneObject[] ringed)
    {
        var part = PartAround(AreaAround(middle), Math.Min(width * Math.Min(Screen.Width / 1136f, Screen.Height / 640f), Screen.Width));
        var roots = Scene.Active.Roots.Concat(Scene.Persistent.Roots).ToArray();
        foreach (var thing in roots.SelectMany(root => root.Below(withInactive: false)).Where(IsNews).Concat(unwanted))
            Hide(thing);
        foreach (var root in roots)
            HideCut(root, part, ringed.Length > 0 ? ringed : middle);
        try
        {
            return Draw(part, ringed);
        }
        finally
        {
            foreach (var (graphic, tint) in _hidden)
                graphic.Tint = tint;
        }
    }

    /// <summary>What tells of today, and would be wrong tomorrow.</summary>
    private static bool IsNews(SceneObject thing) =>
        thing.Name is "LastDay" or "TimeLimitRoot" or "LimitDateContent"
        || thing.Name.StartsWith("CampaignIcon")
        || Array.Exists(["NewIcon", "NoticeIcon", "Badge"], thing.Name.EndsWith);

    private SKImage Draw(SKRect part, SceneObject[] ringed)
    {
        using var image = screen();
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        surface.Canvas.Scale(Width / part.Width);
        surface.Canvas.Translate(-part.Left, -part.Top);
        surface.Canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        if (ringed.Length > 0)
            DrawRing(surface.Canvas, AreaAround(ringed), part, part.Width / Width);
        return surface.Snapshot();
    }

    /// <summary>Where the object lies in a picture of the screen, whose y axis points down.</summary>
    private static SKRect AreaOf(SceneObject target)
    {
        var rect = target.Transform.Rect;
        var (one, other) = (target.Transform.ToScreen(rect.Position), target.Transform.ToScreen(rect.At(Vector2.One)));
        return new(Math.Min(one.X, other.X), Screen.Height - Math.Max(one.Y, other.Y), Math.Max(one.X, other.X), Screen.Height - Math.Min(one.Y, other.Y));
    }

    private static SKRect AreaAround(SceneObject[] things) => things.Select(AreaOf).Aggregate(SKRect.Union);

    /// <summary>What masks leave of the object's area.</summary>
    private static SKRect Seen(SceneObject target)
    {
        var area = AreaOf(target);
        for (var above = target.Parent; above is not null; above = above.Parent)
        {
            if (above.Get<Mask>() is not null)
                area = SKRect.Intersect(area, AreaOf(above));
        }
        return area;
    }

    private static SKRect PartAround(SKRect area, float width)
    {
        var size = new SKSize(width, width * Height / Width);
        var left = Math.Clamp(area.MidX - size.Width / 2, 0, Math.Max(0, Screen.Width - size.Width));
        var top = Math.Clamp(area.MidY - size.Height / 2, 0, Math.Max(0, Screen.Height - size.Height));
        return SKRect.Create(new SKPoint(left, top), size);
    }

    /// <summary>Hides whole things, such as a button with its words, where the part's edge goes through them.</summary>
    private void HideCut(SceneObject from, SKRect part, SceneObject[] wanted)
    {
        if (wanted.Contains(from))
            return;
        var drawn = from.GetBelow<Graphic>().Where(graphic => graphic.IsActive && graphic.Colour.A > 0);
        var areas = drawn.Select(graphic => Seen(graphic.Owner)).Where(seen => !seen.IsEmpty).ToArray();
        if (areas.Length == 0)
            return;
        var area = areas.Aggregate(SKRect.Union);
        if (part.Contains(area) || !part.IntersectsWith(area))
            return;
        if (area.Width * area.Height < LargestThing * part.Width * part.Height)
        {
            if (!Array.Exists(wanted, thing => thing.IsBelow(from)))
                Hide(from);
            return;
        }
        foreach (var child in from.Children)
            HideCut(child, part, wanted);
    }

    private void Hide(SceneObject thing)
    {
        foreach (var graphic in thing.GetBelow<Graphic>())
        {
            _hidden.TryAdd(graphic, graphic.Tint);
            graphic.Tint = Colour.Clear;
        }
    }

    /// <param name="unit">A pixel of the picture.</param>
    private static void DrawRing(SKCanvas canvas, SKRect area, SKRect part, float unit)
    {
        part.Inflate(-Drift * unit, -Drift * unit);
        using var hand = new SKPathBuilder();
        // A little more than once around, so that the ends cross.
        const int steps = 90;
        for (var i = 0; i <= steps; i++)
        {
            var angle = -2.2f + i * 6.9f / steps;
            var away = (Distance + Drift * i / steps) * unit;
            var point = new SKPoint(
                Math.Clamp(area.MidX + (area.Width / 2 + away) * Bend(MathF.Cos(angle)), part.Left, part.Right),
                Math.Clamp(area.MidY + (area.Height / 2 + away) * Bend(MathF.Sin(angle)), part.Top, part.Bottom));
            if (i == 0)
                hand.MoveTo(point);
            else
                hand.LineTo(point);
        }
        using var path = hand.Detach();
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        foreach (var (colour, thickness) in new[] { (SKColors.White, 12), (Pencil, 7) })
        {
            (paint.Color, paint.StrokeWidth) = (colour, thickness * unit);
            canvas.DrawPath(path, paint);
        }
    }

    /// <summary>Between a circle and a box, as hands draw around things.</summary>
    private static float Bend(float share) => MathF.Sign(share) * MathF.Pow(MathF.Abs(share), 0.3f);
}
