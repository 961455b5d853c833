using SkiaSharp;

namespace Clubroom.Client.Media.Effects;

/// <summary>Rays of light around the middle that fade on their way. To turn a picture of them takes the processor far longer.</summary>
public sealed class RayFan : Graphic
{
    private static readonly float[] Stops = [0, 0.45f, 1];

    /// <summary>How many rays there are; every other one is thinner.</summary>
    public int Count { get; set => SetVisible(ref field, value); } = 12;

    protected override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        var (middle, radius) = (new SKPoint(size.Width / 2, size.Height / 2), size.Width / 2);
        SKColor At(float alpha) => (SKColor)new SKColorF(colour.R, colour.G, colour.B, colour.A * alpha);
        using var light = SKShader.CreateRadialGradient(middle, radius, [At(0.75f), At(0.32f), At(0)], Stops, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        using var rays = Build(middle, radius);
        canvas.DrawPath(rays, paint);
    }

    private SKPath Build(SKPoint middle, float radius)
    {
        using var path = new SKPathBuilder();
        for (var i = 0; i < Count; i++)
        {
            var (angle, half) = (MathF.Tau * i / Count, (i % 2 == 0 ? 0.25f : 0.165f) * MathF.Tau / Count);
            path.MoveTo(middle);
            path.LineTo(PointAt(angle - half));
            path.LineTo(PointAt(angle + half));
            path.Close();
        }
        return path.Detach();

        SKPoint PointAt(float angle) => new(middle.X + MathF.Cos(angle) * radius, middle.Y + MathF.Sin(angle) * radius);
    }
}
