using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>
/// Places the active children of its object in order. They keep their sizes unless they are to fill the group, and
/// may be moved by animation until something about the layout changes.
/// </summary>
public abstract class LayoutGroup : Arranger
{
    [NotCloned]
    private int? _arrangedFor;

    public Padding Padding { get; set; }

    /// <summary>Where the children stand in a larger group, from 0,0 (lower left) to 1,1 (upper right).</summary>
    public Vector2 Alignment { get; set; } = new(0, 1);

    /// <summary>The size that holds all children.</summary>
    public abstract Vector2 PreferredSize { get; }

    protected Vector2 InnerSize => Transform.Size - Padding.Size;

    /// <summary>Places the children now.</summary>
    public void Apply() => PlaceChildren(ActiveChildren());

    protected abstract void PlaceChildren(IReadOnlyList<Transform> children);

    /// <summary>Everything beside the children's sizes that their places follow from.</summary>
    protected abstract int Settings();

    protected List<Transform> ActiveChildren()
    {
        var active = new List<Transform>(Owner.Children.Count);
        foreach (var child in Owner.Children)
        {
            if (IsPlaced(child))
                active.Add(child.Transform);
        }
        return active;
    }

    /// <summary>Places a child by its upper left corner, measured right and down from where the children begin.</summary>
    /// <param name="used">The room that all children take.</param>
    protected void Place(Transform child, Vector2 corner, Vector2 size, Vector2 used)
    {
        var free = InnerSize - used;
        corner += new Vector2(Padding.Left, Padding.Top) + free * new Vector2(Alignment.X, 1 - Alignment.Y);
        child.AnchorMin = child.AnchorMax = new(0, 1);
        child.SizeDelta = size;
        child.AnchoredPosition = new(corner.X + size.X * child.Pivot.X, -corner.Y - size.Y * (1 - child.Pivot.Y));
    }

    private static bool IsPlaced(SceneObject child) => child.Active && child.IsAlive() && !child.Transform.KeepsPlace;

    protected override void Forget() => _arrangedFor = null;

    protected override bool Arrange()
    {
        if (Reason() == _arrangedFor)
            return false;
        Apply();
        _arrangedFor = Reason();
        return true;
    }

    /// <summary>Stands for all that the children's places follow from: another number, another layout.</summary>
    private int Reason()
    {
        var hash = new HashCode();
        hash.Add(Transform.Size);
        hash.Add(Padding);
        hash.Add(Alignment);
        hash.Add(Settings());
        // This runs for every group whenever anything moves: counting by hand allocates nothing.
        for (var i = 0; i < Owner.Children.Count; i++)
        {
            var child = Owner.Children[i];
            if (!IsPlaced(child))
                continue;
            hash.Add(child.Id);
            hash.Add(child.Transform.Size);
            hash.Add(child.Transform.Pivot);
        }
        return hash.ToHashCode();
    }
}
