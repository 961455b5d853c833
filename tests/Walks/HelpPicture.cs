using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Walks;

/// <summary>Illustrates a page of the help: a part of the screen, where a red pencil has ringed what the page speaks of.</summary>
internal static class HelpPicture
{
    private const int Width = 800, Height = 360;

    /// <summary>How far the ring keeps away from what it surrounds, and how much further one end of it lies than the other.</summary>
    private const float Distance = 13, Drift = 8;

    /// <summary>Over so many pixels the picture goes over into the paper, rather than cut through words and heads.</summary>
    private const float Fade = 44;

    private static readonly SKColor Pencil = new(0xD9, 0x3A, 0x32), Paper = new(0xFF, 0xFD, 0xF8);

    /// <param name="width">How much of a screen of 1136 units the picture shows.</param>
    public static SKImage Take(SKImage screen, float width, SceneObject middle, SceneObject[] ringed)
    {
        var scale = Math.Min(Screen.Width / 1136f, Screen.Height / 640f);
        var part = PartAround(AreaOf(middle), width * scale);
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        surface.Canvas.Scale(Width / part.Width);
        surface.Canvas.Translate(-part.Left, -part.Top);
        surface.Canvas.DrawImage(screen, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        FadeEdges(surface.Canvas, part, part.Width / Width);
        if (ringed.Length > 0)
            DrawRing(surface.Canvas, ringed.Select(AreaOf).Aggregate(SKRect.Union), part.Width / Width);
        return surface.Snapshot();
    }

    /// <summary>Where the object lies in a picture of the screen, whose y axis points down.</summary>
    private static SKRect AreaOf(SceneObject target)
    {
        var rect = target.Transform.Rect;
        var (one, other) = (target.Transform.ToScreen(rect.Position), target.Transform.ToScreen(rect.At(Vector2.One)));
        return new(Math.Min(one.X, other.X), Screen.Height - Math.Max(one.Y, other.Y), Math.Max(one.X, other.X), Screen.Height - Math.Min(one.Y, other.Y));
    }

    private static SKRect PartAround(SKRect area, float width)
    {
        var size = new SKSize(width, width * Height / Width);
        var left = Math.Clamp(area.MidX - size.Width / 2, 0, Math.Max(0, Screen.Width - size.Width));
        var top = Math.Clamp(area.MidY - size.Height / 2, 0, Math.Max(0, Screen.Height - size.Height));
        return SKRect.Create(new SKPoint(left, top), size);
    }

    /// <summary>Only where the screen goes on beyond the picture.</summary>
    private static void FadeEdges(SKCanvas canvas, SKRect part, float unit)
    {
        var depth = Fade * unit;
        if (part.Left > 0)
            Shade(new(part.Left, part.MidY), new(part.Left + depth, part.MidY));
        if (part.Right < Screen.Width)
            Shade(new(part.Right, part.MidY), new(part.Right - depth, part.MidY));
        if (part.Top > 0)
            Shade(new(part.MidX, part.Top), new(part.MidX, part.Top + depth));
        if (part.Bottom < Screen.Height)
            Shade(new(part.MidX, part.Bottom), new(part.MidX, part.Bottom - depth));

        void Shade(SKPoint from, SKPoint to)
        {
            using var gradient = SKShader.CreateLinearGradient(from, to, [Paper, Paper.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = gradient };
            canvas.DrawRect(part, paint);
        }
    }

    /// <param name="unit">A pixel of the picture.</param>
    private static void DrawRing(SKCanvas canvas, SKRect area, float unit)
    {
        using var hand = new SKPathBuilder();
        // A little more than once around, so that the ends cross.
        const int steps = 90;
        for (var i = 0; i <= steps; i++)
        {
            var angle = -2.2f + i * 6.9f / steps;
            var away = (Distance + Drift * i / steps) * unit;
            var point = new SKPoint(area.MidX + (area.Width / 2 + away) * Bend(MathF.Cos(angle)), area.MidY + (area.Height / 2 + away) * Bend(MathF.Sin(angle)));
            if (i == 0)
                hand.MoveTo(point);
            else
                hand.LineTo(point);
        }
        using var path = hand.Detach();
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        foreach (var (colour, thickness) in new[] { (SKColors.White, 13), (Pencil, 7) })
        {
            (paint.Color, paint.StrokeWidth) = (colour, thickness * unit);
            canvas.DrawPath(path, paint);
        }
    }

    /// <summary>Between a circle and a box, as hands draw around things.</summary>
    private static float Bend(float share) => MathF.Sign(share) * MathF.Pow(MathF.Abs(share), 0.55f);
}
