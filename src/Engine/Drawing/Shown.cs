using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>A graphic as it lies in a picture, and how it looked when it was drawn last.</summary>
internal sealed class ShownGraphic(Graphic graphic)
{
    private SKMatrix _exactMatrix;
    private long _stamp = -1;
    private ShownMask? _lastMask;
    private bool _isOnPixels;

    public Graphic Graphic { get; } = graphic;

    public View View { get; set; } = null!;

    public ShownGroup? Group { get; set; }

    public ShownMask? Mask { get; set; }

    public SortKey Order { get; set; }

    /// <summary>Whether it stands in the world by itself, not on a canvas.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>Whether it only gives a mask its shape: pointers still hit it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>The place in the order when the picture was drawn last.</summary>
    public int LastIndex { get; set; } = -1;

    /// <summary>Leads from the graphic's area to pixels.</summary>
    public SKMatrix Matrix { get; private set; }

    public SKSize Size { get; private set; }

    public Colour Colour { get; private set; }

    /// <summary>The pixels that may be touched; empty when nothing shows.</summary>
    public SKRectI Bounds { get; private set; }

    /// <summary>All that drawing may touch, seen from the area's upper left corner.</summary>
    public SKRect LocalReach
    {
        get
        {
            var (area, reach) = (Graphic.Area, Graphic.Reach);
            return reach == area ? SKRect.Create(Size) : SKRect.Create(reach.Left - area.Left, area.Top - reach.Top, reach.Width, reach.Height);
        }
    }

    /// <summary>
    /// Whether it turns, grows or creeps by less than a pixel a frame. It is then drawn in a quick way and between the
    /// pixels, and has to be drawn once more when it comes to rest.
    /// </summary>
    public bool IsUnsettled { get; private set; }

    /// <summary>Follows the graphic to where it is now.</summary>
    /// <returns>Whether it looks different than before.</returns>
    public bool Refresh(SKRectI picture)
    {
        var old = (Matrix, Size, Colour, Bounds, _stamp, _lastMask, IsUnsettled);
        Place();
        Colour = Graphic.Colour * Graphic.Tint;
        Colour = Colour with { A = Colour.A * (Group?.Alpha ?? 1) };
        _stamp = Graphic.Stamp;
        Bounds = !IsHidden && Colour.A > 0 && IsInReach() && IsNear(picture) ? FindBounds().Within(Mask?.Bounds ?? picture).Within(picture) : default;
        _lastMask = Mask;
        if (Bounds == default && old.Bounds == default)
            return false;
        return Mask is { HasChanged: true } || old != (Matrix, Size, Colour, Bounds, _stamp, _lastMask, IsUnsettled);
    }

    /// <summary>Whether nothing below shows through in an area of the picture.</summary>
    public bool Covers(SKRectI area) =>
        Bounds.Contains(area) && Colour.A >= 1 && Graphic.Material is null && _isOnPixels && Mask is null or { IsPlain: true } && Graphic.IsSolid;

    /// <summary>Whether a pointer at this pixel hits the graphic.</summary>
    public bool IsHitAt(SKPoint pixel)
    {
        if (!Graphic.IsHitTarget || Graphic.IsDestroyed || Group is { IsHitTarget: false } || !IsInReach())
            return false;
        var area = Graphic.Area;
        return View.ToPixels(Graphic.Transform, area).Locate(pixel) is { } point
            && Graphic.IsHitAt(new(area.Left + point.X, area.Top - point.Y))
            && Mask?.LetsThrough(pixel) != false;
    }

    /// <summary>What rests or moves fast is put on whole pixels, where it is sharp and quickly drawn.</summary>
    private void Place()
    {
        var area = Graphic.Area;
        var matrix = View.ToPixels(Graphic.Transform, area);
        var size = new SKSize(area.Width, area.Height);
        var isUpright = matrix.IsFlat && matrix.ScaleX > 0 && matrix.ScaleY > 0;
        IsUnsettled = Bounds != default && IsUneasy(_exactMatrix, matrix);
        _exactMatrix = matrix;
        _isOnPixels = isUpright && !IsUnsettled;
        if (_isOnPixels)
        {
            var (left, top) = (MathF.Round(matrix.TransX), MathF.Round(matrix.TransY));
            size.Width = (MathF.Round(matrix.TransX + size.Width * matrix.ScaleX) - left) / matrix.ScaleX;
            size.Height = (MathF.Round(matrix.TransY + size.Height * matrix.ScaleY) - top) / matrix.ScaleY;
            (matrix.TransX, matrix.TransY) = (left, top);
        }
        (Matrix, Size) = (matrix, size);
    }

    private static bool IsUneasy(SKMatrix from, SKMatrix to) =>
        from.ScaleX != to.ScaleX || from.ScaleY != to.ScaleY || from.SkewX != to.SkewX || from.SkewY != to.SkewY
        || (MathF.Abs(from.TransX - to.TransX) + MathF.Abs(from.TransY - to.TransY)) is > 0 and < 1;

    private bool IsInReach()
    {
        if (View.Camera is not { } camera)
            return true;
        var distance = View.DistanceTo(Graphic.Transform);
        return distance >= camera.NearLimit && distance <= camera.FarLimit;
    }

    /// <summary>
    /// Whether the area lies in the picture or less than a picture's size away. Nothing reaches further, and texts far down
    /// a list need not be laid out before they come near.
    /// </summary>
    private bool IsNear(SKRectI picture)
    {
        if (!Matrix.IsFlat)
            return true;
        var (right, bottom) = (Matrix.TransX + Size.Width * Matrix.ScaleX, Matrix.TransY + Size.Height * Matrix.ScaleY);
        return Math.Max(Matrix.TransX, right) > -picture.Width && Math.Min(Matrix.TransX, right) < picture.Width * 2
            && Math.Max(Matrix.TransY, bottom) > -picture.Height && Math.Min(Matrix.TransY, bottom) < picture.Height * 2;
    }

    private SKRectI FindBounds() => Matrix.BoundsOf(LocalReach, _isOnPixels);
}

/// <summary>A canvas group with the opacity that it gives to what it holds.</summary>
internal sealed class ShownGroup(CanvasGroup group, ShownGroup? parent)
{
    public float Alpha { get; private set; }

    public bool IsHitTarget => group.IsHitTarget && (group.IgnoresParents || parent is null or { IsHitTarget: true });

    public void Refresh() => Alpha = Math.Clamp(group.Alpha, 0, 1) * (group.IgnoresParents ? 1 : parent?.Alpha ?? 1);
}

/// <summary>A mask as it lies in a picture.</summary>
internal sealed class ShownMask(Mask mask)
{
    private SKMatrix _matrix;
    private SKSize _size;
    private long _stamp;

    public View View { get; set; } = null!;

    public ShownMask? Parent { get; set; }

    public int Depth => 1 + (Parent?.Depth ?? 0);

    /// <summary>The pixels that the mask leaves.</summary>
    public SKRectI Bounds { get; private set; }

    /// <summary>Whether the mask is nothing more than its bounds.</summary>
    public bool IsPlain { get; private set; }

    /// <summary>Whether another part shows than before, apart from changed bounds.</summary>
    public bool HasChanged { get; private set; }

    private Graphic? Graphic => mask.Shape == MaskShape.Graphic ? mask.Owner.Get<Graphic>() : null;

    public void Refresh()
    {
        var old = (_matrix, _size, _stamp, IsPlain);
        var area = Graphic?.Area ?? mask.Transform.Rect.Grow(mask.Margin);
        _matrix = View.ToPixels(mask.Transform, area);
        _size = new(area.Width, area.Height);
        _stamp = Graphic?.Stamp ?? (long)(mask.Radius * 64);
        var isRectangle = _matrix.IsFlat && mask.Radius <= 0 && Graphic is null && !mask.IsReverse;
        IsPlain = isRectangle && Parent is null or { IsPlain: true };
        HasChanged = Parent is { HasChanged: true } || (!IsPlain && old != (_matrix, _size, _stamp, IsPlain));

        var bounds = _matrix.BoundsOf(SKRect.Create(_size), isOnPixels: true);
        Bounds = (Parent, mask.IsReverse) switch
        {
            (null, _) => bounds,
            (_, true) => Parent.Bounds,
            _ => bounds.Within(Parent.Bounds),
        };
    }

    /// <summary>Whether the mask leaves a pixel, going by its rectangle.</summary>
    public bool LetsThrough(SKPoint pixel)
    {
        var isInside = _matrix.Locate(pixel) is { } point && SKRect.Create(_size).Contains(point);
        return isInside != mask.IsReverse && Parent?.LetsThrough(pixel) != false;
    }

    /// <summary>Confines what is drawn from now on.</summary>
    public void Enter(SKCanvas canvas)
    {
        canvas.Save();
        if (!mask.IsReverse)
        {
            canvas.ResetMatrix();
            canvas.ClipRect(Bounds);
        }
        if (Graphic is not null)
        {
            canvas.SaveLayer();
        }
        else if (mask.Radius > 0 || mask.IsReverse || !_matrix.IsFlat)
        {
            canvas.SetMatrix(_matrix);
            using var shape = new SKRoundRect(SKRect.Create(_size), mask.Radius);
            canvas.ClipRoundRect(shape, mask.IsReverse ? SKClipOperation.Difference : SKClipOperation.Intersect, antialias: true);
        }
    }

    /// <summary>Ends the confinement.</summary>
    public void Leave(SKCanvas canvas)
    {
        if (Graphic is { } graphic)
        {
            using var paint = new SKPaint();
            paint.BlendMode = mask.IsReverse ? SKBlendMode.DstOut : SKBlendMode.DstIn;
            canvas.SaveLayer(paint);
            canvas.SetMatrix(_matrix);
            graphic.Draw(canvas, _size, Colour.White);
            canvas.Restore();
            canvas.Restore();
        }
        canvas.Restore();
    }
}
