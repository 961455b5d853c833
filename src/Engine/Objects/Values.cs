/*
 * Does the arithmetic on colours and rectangles as immutable values, so each operation returns a
 * new one. Colour text goes through TryParse, which Parse turns into an exception on failure, and
 * FromBytes scales its bytes to shares. A Rect stores just a corner and a size, from which its
 * edges are worked out. Neither type clamps its numbers.
 */
using System.Globalization;
using System.Numerics;

namespace Clubroom.Engine.Objects;

/// <summary>A colour with parts from 0 to 1, not premultiplied.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    /// <summary>
    /// White without alpha, so a Lerp from here to White changes alpha alone: halfway is (1, 1, 1,
    /// 0.5).
    /// </summary>
    public static readonly Colour Clear = new(1, 1, 1, 0);

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Beyond 0 to 1, t overshoots: a part going from 0 to 1 is 1.5 at t = 1.5.
    /// </summary>
    public static Colour Lerp(Colour a, Colour b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>Reads "#RGB", "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Colour Parse(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is no colour such as #2B2746.");

    public static bool TryParse(string text, out Colour colour)
    {
        colour = default;
        // The hex style takes no sign, blanks or "0x", and a value too large for 32 bits fails
        // here.
        if (!text.StartsWith('#') || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var n))
            return false;
        switch (text.Length)
        {
            case 4:
                // Times 17 doubles a hex digit: "#F80" gives 15, 8, 0 and so 255, 136, 0.
                colour = FromBytes((n >> 8 & 15) * 17, (n >> 4 & 15) * 17, (n & 15) * 17, 255);
                return true;
            case 7:
                colour = FromBytes(n >> 16, n >> 8 & 255, n & 255, 255);
                return true;
            case 9:
                colour = FromBytes(n >> 24, n >> 16 & 255, n >> 8 & 255, n & 255);
                return true;
            default:
                return false;
        }
    }

    private static Colour FromBytes(uint r, uint g, uint b, uint a) => new(r / 255f, g / 255f, b / 255f, a / 255f);
}

/// <summary>A rectangle with y pointing up: its position is the lower left corner.</summary>
public readonly record struct Rect(Vector2 Position, Vector2 Size)
{
    public Rect(float x, float y, float width, float height) : this(new(x, y), new(width, height)) { }

    public float Left => Position.X;
    public float Bottom => Position.Y;
    public float Right => Position.X + Size.X;
    public float Top => Position.Y + Size.Y;
    public float Width => Size.X;
    public float Height => Size.Y;
    public Vector2 Center => Position + Size / 2;

    /// <summary>The smallest rectangle that holds two others.</summary>
    public static Rect Around(Rect a, Rect b)
    {
        // Goes by edges, since sizes can't be merged directly: (0, 0, 2, 2) and (5, 1, 1, 4) give
        // (0, 0, 6, 5).
        var (left, bottom) = (Math.Min(a.Left, b.Left), Math.Min(a.Bottom, b.Bottom));
        return new(left, bottom, Math.Max(a.Right, b.Right) - left, Math.Max(a.Top, b.Top) - bottom);
    }

    /// <summary>The point at a share of the width and height.</summary>
    public Vector2 At(Vector2 share) => Position + Size * share;

    /// <summary>The rectangle with as much more on every side.</summary>
    public Rect Grow(float margin) => new(Position - new Vector2(margin), Size + new Vector2(2 * margin));

    /// <summary>
    /// Right and top edges are outside, so rectangles side by side never both claim a point on
    /// their shared edge.
    /// </summary>
    public bool Contains(Vector2 point) =>
        point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;
}
