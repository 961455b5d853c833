using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

internal static class Geometry
{
    public static SKColorF ToSkia(this Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    /// <summary>The part of a rectangle that lies in another one; nothing if there is none.</summary>
    public static SKRectI Within(this SKRectI rect, SKRectI other)
    {
        var part = new SKRectI(
            Math.Max(rect.Left, other.Left), Math.Max(rect.Top, other.Top), Math.Min(rect.Right, other.Right), Math.Min(rect.Bottom, other.Bottom));
        return part.Width > 0 && part.Height > 0 ? part : default;
    }

    public static bool Touches(this SKRectI rect, SKRectI other) =>
        rect.Left < other.Right && other.Left < rect.Right && rect.Top < other.Bottom && other.Top < rect.Bottom;

    public static long Area(this SKRectI rect) => (long)rect.Width * rect.Height;

    extension(SKMatrix matrix)
    {
        /// <summary>Whether the matrix only moves and scales.</summary>
        public bool IsFlat => matrix.SkewX == 0 && matrix.SkewY == 0 && matrix.Persp0 == 0 && matrix.Persp1 == 0;

        /// <summary>How much longer the matrix makes things along their width and height.</summary>
        public Vector2 Scale => matrix.IsFlat
            ? new(MathF.Abs(matrix.ScaleX), MathF.Abs(matrix.ScaleY))
            : new(new Vector2(matrix.ScaleX, matrix.SkewY).Length(), new Vector2(matrix.SkewX, matrix.ScaleY).Length());

        /// <summary>The pixels that a rectangle touches.</summary>
        /// <param name="isOnPixels">Whether edges close to a pixel's count as lying on it.</param>
        public SKRectI BoundsOf(SKRect rect, bool isOnPixels)
        {
            var isFlat = matrix.IsFlat;
            if (rect.Width <= 0 || rect.Height <= 0 || (!isFlat && !matrix.IsBefore(rect)))
                return default;
            var bounds = isFlat ? matrix.MapFlat(rect) : matrix.MapRect(rect);
            if (!float.IsFinite(bounds.Left + bounds.Top + bounds.Right + bounds.Bottom))
                return default;
            var margin = isFlat && isOnPixels ? -0.01f : 1;
            const float limit = 1 << 24;
            return new(
                (int)MathF.Floor(Math.Max(bounds.Left - margin, -limit)), (int)MathF.Floor(Math.Max(bounds.Top - margin, -limit)),
                (int)MathF.Ceiling(Math.Min(bounds.Right + margin, limit)), (int)MathF.Ceiling(Math.Min(bounds.Bottom + margin, limit)));
        }

        /// <summary>The point that the matrix brings to a pixel, unless it shows no width or height.</summary>
        public SKPoint? Locate(SKPoint pixel) =>
            matrix.TryInvert(out var inverse) ? inverse.MapPoint(pixel) : null;

        private SKRect MapFlat(SKRect rect)
        {
            var (left, right) = (rect.Left * matrix.ScaleX + matrix.TransX, rect.Right * matrix.ScaleX + matrix.TransX);
            var (top, bottom) = (rect.Top * matrix.ScaleY + matrix.TransY, rect.Bottom * matrix.ScaleY + matrix.TransY);
            return new(Math.Min(left, right), Math.Min(top, bottom), Math.Max(left, right), Math.Max(top, bottom));
        }

        /// <summary>Whether a rectangle lies wholly before the eye of a perspective view.</summary>
        private bool IsBefore(SKRect rect) =>
            matrix.Depth(rect.Left, rect.Top) > 0 && matrix.Depth(rect.Right, rect.Top) > 0
            && matrix.Depth(rect.Left, rect.Bottom) > 0 && matrix.Depth(rect.Right, rect.Bottom) > 0;

        private float Depth(float x, float y) => matrix.Persp0 * x + matrix.Persp1 * y + matrix.Persp2;
    }
}
