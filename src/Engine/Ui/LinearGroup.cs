using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

public sealed class HorizontalGroup() : LinearGroup(axis: 0);

public sealed class VerticalGroup() : LinearGroup(axis: 1);

/// <summary>Places children side by side, or one below the other.</summary>
/// <param name="axis">0 along x, 1 along y.</param>
public abstract class LinearGroup(int axis) : LayoutGroup
{
    private readonly int _across = 1 - axis;

    public float Spacing { get; set; }

    /// <summary>Children are as wide as the group; side by side they share its width equally.</summary>
    public bool FillWidth { get; set; }

    /// <summary>Children are as high as the group; one below the other they share its height equally.</summary>
    public bool FillHeight { get; set; }

    public override Vector2 PreferredSize => Extent(ActiveChildren().ConvertAll(WishedSize)) + Padding.Size;

    protected override int Settings() => HashCode.Combine(Spacing, FillWidth, FillHeight);

    protected override void PlaceChildren(IReadOnlyList<Transform> children)
    {
        var sizes = children.Select(child => FilledSize(child, children.Count)).ToList();
        var used = Extent(sizes);
        var corner = Vector2.Zero;
        for (var i = 0; i < children.Count; i++)
        {
            var share = _across == 0 ? Alignment.X : 1 - Alignment.Y;
            corner[_across] = (used[_across] - sizes[i][_across]) * share;
            Place(children[i], corner, sizes[i], used);
            corner[axis] += sizes[i][axis] + Spacing;
        }
    }

    private bool Fills(int side) => side == 0 ? FillWidth : FillHeight;

    private Vector2 FilledSize(Transform child, int count)
    {
        var size = child.Size;
        if (Fills(axis))
            size[axis] = (InnerSize[axis] - Spacing * (count - 1)) / count;
        if (Fills(_across))
            size[_across] = InnerSize[_across];
        return size;
    }

    private Vector2 WishedSize(Transform child)
    {
        var (size, wish) = (child.Size, FillWidth || FillHeight ? ContentSize(child.Owner) : default);
        return new(FillWidth ? wish.X : size.X, FillHeight ? wish.Y : size.Y);
    }

    private Vector2 Extent(List<Vector2> sizes)
    {
        var extent = Vector2.Zero;
        foreach (var size in sizes)
        {
            extent[axis] += size[axis];
            extent[_across] = Math.Max(extent[_across], size[_across]);
        }
        extent[axis] += Spacing * Math.Max(sizes.Count - 1, 0);
        return extent;
    }
}
