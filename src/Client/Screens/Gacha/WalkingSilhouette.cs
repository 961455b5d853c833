using Clubroom.Client.Media.Effects;
using SkiaSharp;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>Sets the pace for all who walk below it.</summary>
public sealed class Procession : Component
{
    /// <summary>Steps in a second; 0 while everybody waits.</summary>
    public float Pace { get; set; }

    /// <summary>How far a jump has come that runs through everybody from left to right, from 0 to 1.</summary>
    public float Jump { get; set; }

    /// <summary>Steps taken so far.</summary>
    [field: NotCloned]
    public float Way { get; private set; }

    protected override void OnFrame() => Way += Pace * GameClock.FrameTime;
}

/// <summary>
/// The shape of somebody who comes out of the sun, with a rim of light and the shadow before the feet. The picture is
/// that of a standing student: seen from the front, who walks lifts one leg after the other, which looks shorter then.
/// </summary>
public sealed class WalkingSilhouette : Image
{
    /// <summary>Where the legs begin, and how far a foot is lifted and the body rises with each step, as shares of the height.</summary>
    private const float Hem = 0.675f, Lift = 0.05f, Rise = 0.009f;

    /// <summary>How high the picture's feet stand, and how long the shadow is, as shares of the height.</summary>
    private const float Feet = 0.04f, ShadowLength = 0.8f;

    /// <summary>How high everybody jumps, as a share of the height, and how far the shadows of those at the sides lean.</summary>
    private const float JumpHeight = 0.14f, FurthestLean = 1.3f;

    [NotCloned]
    private Procession? _procession;

    public Colour Rim { get; set => SetVisible(ref field, value); } = Colour.White;

    public Colour Shadow { get; set => SetVisible(ref field, value); }

    /// <summary>How far the shadow leans to the right for each unit of its length.</summary>
    public float Lean { get; set => SetVisible(ref field, value); }

    /// <summary>Steps by which this one is ahead of the others.</summary>
    public float Lead { get; set; }

    /// <summary>Shows all colours of a rainbow, one running after the other, in place of one.</summary>
    public bool IsRainbow { get; set => SetVisible(ref field, value); }

    protected override Rect Reach => new(Area.Left - Area.Height * 1.5f, Area.Bottom - Area.Height, Area.Width + Area.Height * 3, Area.Height * 2.3f);

    /// <summary>How far the feet are off the ground, as a share of the height. Who stands further right jumps later.</summary>
    private float Height
    {
        get
        {
            var turn = (_procession?.Jump ?? 0) * 2 - (Lean + FurthestLean) / (2 * FurthestLean);
            return turn is > 0 and < 1 ? MathF.Sin(turn * MathF.PI) * JumpHeight : 0;
        }
    }

    protected override void OnStart() => _procession = Owner.GetAbove<Procession>();

    protected override void OnAnimate()
    {
        if (IsRainbow || _procession is { Pace: > 0 } or { Jump: > 0 })
            MarkStale();
    }

    protected override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        if (!Sprite.IsAlive() || colour.A <= 0)
            return;
        var place = SKRect.Create(size);
        DrawShadow(canvas, place, Shadow with { A = Shadow.A * colour.A });
        canvas.Save();
        canvas.Translate(0, -Height * size.Height);
        var (side, top) = (size.Width * 0.016f, size.Height * 0.008f);
        DrawBody(canvas, new(-side, -top, size.Width + side, size.Height), Rim with { A = colour.A });
        if (IsRainbow)
            RainbowImage.Draw(canvas, place, () => DrawBody(canvas, place, colour));
        else
            DrawBody(canvas, place, colour);
        canvas.Restore();
    }

    private void DrawShadow(SKCanvas canvas, SKRect place, Colour colour)
    {
        canvas.Save();
        canvas.Translate(place.MidX, place.Bottom - place.Height * Feet);
        canvas.Skew(Lean, 0);
        canvas.Scale(1, -ShadowLength);
        Sprite!.Draw(canvas, new(-place.Width / 2, place.Height * (Feet - 1), place.Width / 2, place.Height * Feet), colour);
        canvas.Restore();
    }

    private void DrawBody(SKCanvas canvas, SKRect place, Colour colour)
    {
        var (pace, turn) = (Math.Min(1, _procession?.Pace ?? 0), MathF.PI * ((_procession?.Way ?? 0) + Lead));
        var step = MathF.Sin(turn) * pace;
        var rise = MathF.Abs(step) * Rise;
        var hem = place.Top + (Hem - rise) * place.Height;
        DrawPart(new(place.Left, hem - 1, place.MidX, place.Bottom), rise - Math.Max(0, step) * Lift);
        DrawPart(new(place.MidX, hem - 1, place.Right, place.Bottom), rise - Math.Max(0, -step) * Lift);
        DrawPart(new(place.Left, place.Top - rise * place.Height, place.Right, hem), 0);

        // A leg is the whole picture, longer or shorter below the hem, of which only the leg is seen.
        void DrawPart(SKRect part, float growth)
        {
            var height = place.Height * (1 + growth / (1 - Hem));
            canvas.Save();
            canvas.ClipRect(part);
            Sprite!.Draw(canvas, SKRect.Create(place.Left, hem - Hem * height, place.Width, height), colour);
            canvas.Restore();
        }
    }
}
