using System.Numerics;
using System.Runtime.InteropServices;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>The pictures of a figure where they are now, from back to front. Measures are design pixels with y pointing down.</summary>
internal sealed class FigureParts
{
    private readonly FigurePainter _painter = new();
    private readonly List<FigurePart> _parts = [];
    private bool _hasMaterials;

    /// <summary>The rectangle around the root and all parts.</summary>
    public SKRect Reach { get; private set; }

    /// <summary>Finds out which picture lies where.</summary>
    /// <param name="replaced">Materials that others stand in for.</param>
    public void Arrange(FigureRig rig, FigurePose pose, FigureLook look, IReadOnlyDictionary<Material, Material> replaced)
    {
        Clear();
        for (var slot = 0; slot < rig.Slots.Count; slot++)
        {
            var (picture, material) = look.Find(rig.Slots[slot].Name);
            if (picture is null || pose.AlphaOf(slot) <= 0)
                continue;
            material = replaced.GetValueOrDefault(material!, material!).OrNull();
            if (material?.Shader == Effects.Plain)
                material = null;
            var part = new FigurePart(picture.Sprite, pose.PlaceOf(slot, picture), pose.AlphaOf(slot), material);
            _parts.Add(part);
            _hasMaterials |= material is not null;
            Reach = SKRect.Union(Reach, part.Reach);
        }
    }

    public void Clear()
    {
        _parts.Clear();
        _painter.Forget();
        (_hasMaterials, Reach) = (false, SKRect.Empty);
    }

    public void Draw(SKCanvas canvas, Colour colour)
    {
        if (!_hasMaterials && FigurePainter.Suits(canvas, Reach))
        {
            _painter.Draw(canvas, CollectionsMarshal.AsSpan(_parts), Reach, colour);
            return;
        }
        // Parts overlap: the figure takes a colour and fades as a whole.
        using var paint = Pictures.PaintIn(colour);
        if (paint is not null)
            canvas.SaveLayer(Reach, paint);
        for (var from = 0; from < _parts.Count;)
            from = DrawRun(canvas, from);
    }

    /// <summary>Draws a part and those after it that have the same material.</summary>
    /// <returns>The first one after them.</returns>
    private int DrawRun(SKCanvas canvas, int from)
    {
        var material = _parts[from].Material;
        var other = _parts.FindIndex(from, part => part.Material != material);
        var to = other < 0 ? _parts.Count : other;
        if (material is null)
            Draw(canvas);
        else
            Effects.Draw(canvas, Reach, material, Draw);
        return to;

        void Draw(SKCanvas target)
        {
            for (var i = from; i < to; i++)
                _parts[i].Draw(target);
        }
    }
}

/// <summary>A picture of a figure where it is now.</summary>
/// <param name="Place">Leads from the sprite's pixels to the figure's root.</param>
internal readonly record struct FigurePart(Sprite Sprite, Matrix3x2 Place, float Alpha, Material? Material)
{
    public SKRect Reach => Matrix.MapRect(SKRect.Create(Sprite.Area.Size));

    private SKMatrix Matrix => new(Place.M11, Place.M21, Place.M31, Place.M12, Place.M22, Place.M32, 0, 0, 1);

    public void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint();
        paint.ColorF = new(1, 1, 1, Alpha);
        // Turned pictures end in steps otherwise.
        paint.IsAntialias = true;
        var unchanged = canvas.Save();
        canvas.Concat(Matrix);
        canvas.DrawImage(Sprite.Picture, 0, 0, Pictures.Smooth, paint);
        canvas.RestoreToCount(unchanged);
    }
}
