/*
 * Turns the placement attributes of a layout element into the anchors, offsets, pivot, angle,
 * scale and depth of a Transform. Apply first sets the rectangle in one of three ways, box before
 * fill before anchor, and then applies pivot, angle, scale and depth. Layout distances count down
 * from the top while the transform's y axis points up, so vertical values change their sign on the
 * way. Numbers and Number parse the text and throw a LayoutException with the element when a value
 * is malformed.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Layouts;

/// <summary>
/// The attributes that place an object in its parent:
///   box="16 8 200 48"            x, y, width and height from the parent's upper left corner, y pointing down
///   anchor="bottom right" at="16 8" size="200x48"   distances from the named edges inwards; from the middle to the right and down
///   fill="24 72 24 88"           distances left, top, right and bottom; "-" leaves a side free and takes the size
///   pivot="0.5 0" angle="15" scale="0.9" depth="1"
/// </summary>
internal static class Placement
{
    /// <summary>
    /// Holds the names that Apply and its helpers look up; an attribute added there belongs here
    /// too.
    /// </summary>
    public static readonly HashSet<string> Attributes = ["box", "anchor", "at", "size", "fill", "pivot", "angle", "scale", "depth"];

    public static void Apply(Transform transform, XElement element)
    {
        // One way of placing wins alone: at is not read beside box or fill, nor size beside box.
        // An element with none of these is anchored to the middle of its parent.
        if (Numbers(element, "box", 4) is { } box)
        {
            (transform.AnchorMin, transform.AnchorMax) = (new(0, 1), new(0, 1));
            // A box of 16 8 200 48 gives the corners (16, -56) and (216, -8), measured from the
            // parent's upper left.
            transform.OffsetMin = new(box[0], -box[1] - box[3]);
            transform.OffsetMax = new(box[0] + box[2], -box[1]);
        }
        else if (element.Attribute("fill") is not null)
        {
            Fill(transform, element);
        }
        else
        {
            Anchor(transform, element);
        }

        // Comes after the rectangle, since Anchor sets a pivot of its own and MovePivot keeps the
        // offsets it finds.
        if (Numbers(element, "pivot", 2) is { } pivot)
            MovePivot(transform, new(pivot[0], pivot[1]));
        if (Numbers(element, "angle", 1) is { } angle)
            transform.Angle = angle[0];
        // A single number serves both axes, as scale[^1] is then scale[0].
        if (Numbers(element, "scale", 1, 2) is { } scale)
            transform.LocalScale = new(scale[0], scale[^1], 1);
        if (Numbers(element, "depth", 1) is { } depth)
            transform.LocalPosition = transform.LocalPosition with { Z = depth[0] };
    }

    private static void Anchor(Transform transform, XElement element)
    {
        var words = ((string?)element.Attribute("anchor"))?.Split(' ') ?? [];
        if (words.FirstOrDefault(w => w is not ("left" or "right" or "top" or "bottom" or "center" or "middle")) is { } unknown)
            throw new LayoutException(element, $"'{unknown}' is no anchor; expected left, right, top, bottom or center.");

        var x = words.Contains("left") ? 0 : words.Contains("right") ? 1 : 0.5f;
        var y = words.Contains("bottom") ? 0 : words.Contains("top") ? 1 : 0.5f;
        // With the pivot on the anchor, at measures from the parent's edge to the same edge of the
        // object.
        transform.AnchorMin = transform.AnchorMax = transform.Pivot = new(x, y);
        if (Numbers(element, "size", 2) is { } size)
            transform.SizeDelta = new(size[0], size[1]);
        // For bottom right, 16 8 becomes (-16, 8); from the top or the middle, y is negated to
        // lead down.
        if (Numbers(element, "at", 2) is { } at)
            transform.AnchoredPosition = new(x == 1 ? -at[0] : at[0], y == 0 ? at[1] : -at[1]);
    }

    private static void Fill(Transform transform, XElement element)
    {
        var words = element.Attribute("fill")!.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // A free side becomes null, not zero, so that Along can tell it from a side at distance 0.
        var sides = Array.ConvertAll(words, w => w == "-" ? null : (float?)Number(element, "fill", w));
        sides = sides.Length switch
        {
            0 => [0, 0, 0, 0],
            1 => [sides[0], sides[0], sides[0], sides[0]],
            2 => [sides[0], sides[1], sides[0], sides[1]],
            4 => sides,
            _ => throw new LayoutException(element, "fill takes 1, 2 or 4 numbers: left, top, right, bottom."),
        };
        // Counts only on an axis with a free side; without a size, such an axis has no extent.
        var size = Numbers(element, "size", 2) ?? [0, 0];
        // With fill "- 0 10 0" and size "100 0", both ends hang on the parent's right edge, at
        // -110 and -10.
        var (left, right) = Along(sides[0], sides[2], size[0]);
        var (bottom, top) = Along(sides[3], sides[1], size[1]);
        transform.AnchorMin = new(left.Anchor, bottom.Anchor);
        transform.AnchorMax = new(right.Anchor, top.Anchor);
        transform.OffsetMin = new(left.Offset, bottom.Offset);
        transform.OffsetMax = new(right.Offset, top.Offset);
    }

    /// <summary>Both ends of one axis; an end left free lies at the size's distance from the other.</summary>
    private static ((float Anchor, float Offset) Low, (float Anchor, float Offset) High) Along(float? low, float? high, float size) => (low, high) switch
    {
        (null, null) => ((0.5f, -size / 2), (0.5f, size / 2)),
        (null, { } h) => ((1, -h - size), (1, -h)),
        ({ } l, null) => ((0, l), (0, l + size)),
        ({ } l, { } h) => ((0, l), (1, -h)),
    };

    /// <summary>Changes the point that the object turns around and leaves the rectangle where it is.</summary>
    private static void MovePivot(Transform transform, Vector2 pivot)
    {
        // Corners follow from anchors and offsets, so writing the old offsets back after the pivot
        // change restores the rectangle.
        var (min, max) = (transform.OffsetMin, transform.OffsetMax);
        transform.Pivot = pivot;
        transform.OffsetMin = min;
        transform.OffsetMax = max;
    }

    private static float[]? Numbers(XElement element, string name, params ReadOnlySpan<int> counts)
    {
        if (element.Attribute(name) is not { } attribute)
            return null;
        // An x separates like a blank, so 200x48 and 200 48 read alike.
        var words = attribute.Value.Split([' ', 'x'], StringSplitOptions.RemoveEmptyEntries);
        return counts.Contains(words.Length)
            ? Array.ConvertAll(words, w => Number(element, name, w))
            : throw new LayoutException(element, $"{name}=\"{attribute.Value}\": expected {string.Join(" or ", counts.ToArray())} numbers.");
    }

    private static float Number(XElement element, string name, string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new LayoutException(element, $"{name}: '{word}' is no number.");
}
