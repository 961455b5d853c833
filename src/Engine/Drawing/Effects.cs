using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>The looks that a <see cref="Material"/> can give to whatever is drawn with it.</summary>
public static class Effects
{
    /// <summary>Nothing special.</summary>
    public const string Plain = "Plain";

    /// <summary>Multiplies with "_Color" and takes away colour as "_Saturation" says, from 1 to 0.</summary>
    public const string Tint = "Tint";

    /// <summary>Takes all colour away.</summary>
    public const string Grey = "Grey";

    /// <summary>Fills the shape with "_Color".</summary>
    public const string Silhouette = "Silhouette";

    /// <summary>Adds its light to what lies below.</summary>
    public const string Additive = "Additive";

    /// <summary>Shows nothing at a "_MaskRange" of -1 and all at 2, with a soft edge that runs in the direction of "_Angle".</summary>
    public const string Wipe = "Wipe";

    /// <summary>Blurs by "_Parameter".x pixels. Copying textures, pass 0 only resizes, 1 and 3 blur upright, 2 and 4 sideways.</summary>
    public const string Blur = "Blur";

    /// <summary>A band of rainbow light at "_Phase", from 0 to 1 across the picture.</summary>
    public const string Foil = "Foil";

    /// <summary>
    /// Hue, two colours, two texture rectangles, a wipe and a mosaic in one. With a picture "_Tex01" the wipe follows it: what
    /// is dark there goes first.
    /// </summary>
    public const string Multi = "MultiEffect";

    private const float WipeSoftness = 0.25f, RuleSoftness = 0.1f;

    /// <summary>Draws with a material's effect.</summary>
    /// <param name="area">What the effect extends over.</param>
    /// <param name="draw">Draws the content into the area.</param>
    /// <param name="pass">The part of an effect that is done in several; none: all of it.</param>
    internal static void Draw(SKCanvas canvas, SKRect area, Material material, Action<SKCanvas> draw, int? pass = null)
    {
        using var paint = new SKPaint();
        switch (material.Shader)
        {
            case Tint:
                paint.ColorFilter = Filter(Saturation(material.GetVector("_Saturation", Vector4.One).X) * Scale(material.GetColour("_Color")));
                break;
            case Grey:
                paint.ColorFilter = Filter(Saturation(0));
                break;
            case Silhouette:
                paint.ColorFilter = SKColorFilter.CreateBlendMode((SKColor)material.GetColour("_Color").ToSkia(), SKBlendMode.SrcIn);
                break;
            case Additive:
                paint.BlendMode = SKBlendMode.Plus;
                break;
            case Blur:
                var sigma = MathF.Abs(material["_Parameter"]);
                paint.ImageFilter = pass == 0 ? null : SKImageFilter.CreateBlur(pass is 1 or 3 ? 0 : sigma, pass is 2 or 4 ? 0 : sigma, SKShaderTileMode.Clamp);
                break;
            case Wipe:
                draw = Wiped(draw, area, (material["_MaskRange"] + 1) / 3, material["_Angle"]);
                break;
            case Foil:
                draw = Shining(draw, area, material["_Phase"]);
                break;
            case Multi:
                DrawMulti(canvas, area, material, draw);
                return;
        }
        canvas.Save();
        canvas.ClipRect(area);
        DrawLayer(canvas, area, paint, draw);
        canvas.Restore();
    }

    private static void DrawLayer(SKCanvas canvas, SKRect area, SKPaint paint, Action<SKCanvas> draw)
    {
        canvas.SaveLayer(area, paint);
        draw(canvas);
        canvas.Restore();
    }

    /// <summary>Leaves only the part that a soft edge has passed by.</summary>
    private static Action<SKCanvas> Wiped(Action<SKCanvas> draw, SKRect area, float share, float angle) => canvas =>
    {
        draw(canvas);
        var edge = share * (1 + WipeSoftness);
        using var paint = new SKPaint();
        paint.BlendMode = SKBlendMode.DstIn;
        var (from, to) = Across(area, angle);
        paint.Shader = SKShader.CreateLinearGradient(
            from, to, [SKColors.White, SKColors.Transparent], [edge - WipeSoftness, edge], SKShaderTileMode.Clamp);
        canvas.DrawRect(area, paint);
    };

    /// <summary>Lays a slanting band of light over the picture, but not over its clear parts.</summary>
    private static Action<SKCanvas> Shining(Action<SKCanvas> draw, SKRect area, float phase) => canvas =>
    {
        draw(canvas);
        using var paint = new SKPaint();
        paint.BlendMode = SKBlendMode.SrcATop;
        paint.ColorF = new SKColorF(1, 1, 1, 0.45f);
        var (from, to) = Across(area, -20);
        var middle = phase * 1.6f - 0.3f;
        SKColor[] colours = [SKColors.Transparent, new(0xFFFF9A85), new(0xFFFFC94D), new(0xFF7FD6B4), new(0xFFC3A6F2), SKColors.Transparent];
        float[] places = [middle - 0.3f, middle - 0.12f, middle - 0.04f, middle + 0.04f, middle + 0.12f, middle + 0.3f];
        paint.Shader = SKShader.CreateLinearGradient(from, to, colours, places, SKShaderTileMode.Clamp);
        canvas.DrawRect(area, paint);
    };

    private static void DrawMulti(SKCanvas canvas, SKRect area, Material material, Action<SKCanvas> draw)
    {
        var (hue, saturation, value) = (Float("_Hue"), Float("_Sat"), Float("_Val"));
        var colours = Turn(hue * 360) * Saturation(saturation) * Matrix4x4.CreateScale(value) * Scale(material.GetColour("_MainTexColor"));
        using var paint = new SKPaint();
        paint.ColorFilter = Filter(colours, material.GetColour("_ShineTexColor"), material["_EffectColorValue"]);

        // Scale and offset of the part of the picture that fills the area, counted from the lower left corner.
        var part = material.GetVector("_MainTex_ST", new(1, 1, 0, 0));
        var content = draw;
        if (part != new Vector4(1, 1, 0, 0) && part is { X: not 0, Y: not 0 })
        {
            draw = target =>
            {
                target.ClipRect(area);
                target.Translate(area.Left - part.Z * area.Width / part.X, area.Top - (1 - part.W - part.Y) * area.Height / part.Y);
                target.Scale(1 / part.X, 1 / part.Y);
                target.Translate(-area.Left, -area.Top);
                content(target);
            };
        }
        if (Float("_MosaicValue") is > 1 and var block)
            draw = InBlocks(draw, area, block);
        if (material["_RuleValue"] is > 0 and var gone)
            draw = material.GetPicture("_Tex01") is { } rule ? WipedBy(rule, draw, area, gone, material) : Wiped(draw, area, 1 - gone, material["_RuleAngle"]);
        DrawLayer(canvas, area, paint, draw);

        float Float(string name) => material.GetVector(name, Vector4.One).X;
    }

    /// <summary>Leaves only what is still brighter in the rule's picture than the share that is gone.</summary>
    private static Action<SKCanvas> WipedBy(Sprite rule, Action<SKCanvas> draw, SKRect area, float gone, Material material) => canvas =>
    {
        draw(canvas);
        var part = material.GetVector("_Tex01_ST", new(1, 1, 0, 0));
        var size = rule.Area.Size;
        var place = SKMatrix.CreateScale(area.Width / (size.Width * part.X), area.Height / (size.Height * part.Y))
            .PreConcat(SKMatrix.CreateTranslation(-part.Z * size.Width, -(1 - part.W - part.Y) * size.Height))
            .PostConcat(SKMatrix.CreateTranslation(area.Left, area.Top))
            .PostConcat(SKMatrix.CreateRotationDegrees(-material["_RuleAngle"], area.MidX, area.MidY));
        var edge = gone * (1 + RuleSoftness) - RuleSoftness;
        using var paint = new SKPaint();
        paint.BlendMode = SKBlendMode.DstIn;
        using var shader = paint.Shader = rule.Picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Pictures.Smooth, place);
        paint.ColorFilter = SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, 0,
            0, 0, 0, 0, 0,
            0, 0, 0, 0, 0,
            0.299f / RuleSoftness, 0.587f / RuleSoftness, 0.114f / RuleSoftness, 0, -edge / RuleSoftness,
        ]);
        canvas.DrawRect(area, paint);
    };

    private static Action<SKCanvas> InBlocks(Action<SKCanvas> draw, SKRect area, float block) => canvas =>
    {
        var size = new SKSizeI((int)MathF.Ceiling(area.Width / block), (int)MathF.Ceiling(area.Height / block));
        using var small = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        small.Canvas.Scale(1 / block);
        small.Canvas.Translate(-area.Left, -area.Top);
        draw(small.Canvas);
        using var picture = small.Snapshot();
        canvas.DrawImage(picture, SKRect.Create(area.Left, area.Top, size.Width * block, size.Height * block), new SKSamplingOptions(SKFilterMode.Nearest));
    };

    /// <summary>Two points at opposite edges; an angle of 0 leads from left to right, one of 90 upwards.</summary>
    private static (SKPoint From, SKPoint To) Across(SKRect area, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var reach = (MathF.Abs(cos) * area.Width + MathF.Abs(sin) * area.Height) / 2;
        var (x, y) = (cos * reach, -sin * reach);
        return (new(area.MidX - x, area.MidY - y), new(area.MidX + x, area.MidY + y));
    }

    private static Matrix4x4 Saturation(float amount)
    {
        var (r, g, b) = (0.299f * (1 - amount), 0.587f * (1 - amount), 0.114f * (1 - amount));
        return new(r + amount, r, r, 0, g, g + amount, g, 0, b, b, b + amount, 0, 0, 0, 0, 1);
    }

    /// <summary>Turns the colour wheel by an angle.</summary>
    private static Matrix4x4 Turn(float angle) =>
        angle % 360 == 0 ? Matrix4x4.Identity : Matrix4x4.CreateFromAxisAngle(Vector3.Normalize(Vector3.One), angle * MathF.PI / 180);

    private static Matrix4x4 Scale(Colour colour) => new(colour.R, 0, 0, 0, 0, colour.G, 0, 0, 0, 0, colour.B, 0, 0, 0, 0, colour.A);

    /// <summary>Maps colours by a matrix for red, green, blue and alpha, and then moves them towards one colour.</summary>
    private static SKColorFilter Filter(Matrix4x4 m, Colour towards = default, float amount = 0)
    {
        var keep = 1 - amount;
        return SKColorFilter.CreateColorMatrix(
        [
            m.M11 * keep, m.M21 * keep, m.M31 * keep, m.M41 * keep, towards.R * amount,
            m.M12 * keep, m.M22 * keep, m.M32 * keep, m.M42 * keep, towards.G * amount,
            m.M13 * keep, m.M23 * keep, m.M33 * keep, m.M43 * keep, towards.B * amount,
            m.M14, m.M24, m.M34, m.M44, 0,
        ]);
    }
}
