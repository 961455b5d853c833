/*
 * Turns each child's index into a column and a row once the base class finds its layout hash
 * changed; the same extent serves as preferred size and as the room that alignment shifts.
 */
using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Places children in cells of one size, row by row.</summary>
public sealed class GridGroup : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>How many cells a row has; 0: as many as fit.</summary>
    public int Columns { get; set; }

    public override Vector2 PreferredSize => Extent(ActiveChildren().Count) + Padding.Size;

    /// <summary>
    /// The last cell needs no gap, so one spacing is added to the width: 320 wide with cells of 100
    /// and gaps of 10 gives 330.01 / 110, three columns. The 0.01 absorbs rounding, and the minimum
    /// of 1 keeps the divisions by this count valid.
    /// </summary>
    private int ColumnCount => Columns > 0 ? Columns : Math.Max(1, (int)((InnerSize.X + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));

    /// <summary>
    /// Size, padding, alignment and children are already hashed by the base class.
    /// </summary>
    protected override int Settings() => HashCode.Combine(CellSize, Spacing, Columns);

    protected override void PlaceChildren(IReadOnlyList<Transform> children)
    {
        var columns = ColumnCount;
        var used = Extent(children.Count);
        for (var i = 0; i < children.Count; i++)
            Place(children[i], new Vector2(i % columns, i / columns) * (CellSize + Spacing), CellSize, used);
    }

    private Vector2 Extent(int count)
    {
        // Without this, the subtraction below would give an empty grid a negative size.
        if (count == 0)
            return Vector2.Zero;
        // Rows round up: 7 children in 3 columns give 9 / 3 = 3.
        var cells = new Vector2(Math.Min(count, ColumnCount), (count + ColumnCount - 1) / ColumnCount);
        return cells * (CellSize + Spacing) - Spacing;
    }
}
