using System.Numerics;

namespace Clubroom.Client.Ui.Lists;

/// <summary>Base of lists that come to rest only at certain places, all the same way apart.</summary>
public abstract class StoppingList : PanelList
{
    public override bool RestsAnywhere => false;

    /// <summary>Along which axis the list moves: 0 for x, 1 for y.</summary>
    protected abstract int Axis { get; }

    /// <summary>Whether the second place lies right of or below the first.</summary>
    protected abstract bool IsForward { get; }

    /// <summary>From one place to the next.</summary>
    protected abstract float Distance { get; }

    /// <summary>The place that shows, with the way to the next as a fraction.</summary>
    protected float Position
    {
        get => Content!.AnchoredPosition[Axis] * Direction / Distance;
        set
        {
            var place = Vector2.Zero;
            place[Axis] = value * Direction * Distance;
            Content!.AnchoredPosition = place;
            StopMovement();
            OnMoved();
        }
    }

    /// <summary>How many places pass by in a second.</summary>
    protected float Speed => Velocity[Axis] * Direction / Distance;

    /// <summary>How the content moves along its axis as the places go on: the y axis points up.</summary>
    private int Direction => (Axis == 1) == IsForward ? 1 : -1;

    /// <summary>Brings the panels in line with what can be seen.</summary>
    protected abstract void OnMoved();

    /// <summary>Lays out what is shown for the size that the list has now.</summary>
    protected abstract void FitSize();

    protected override void OnResize()
    {
        if (ValueChanged is not null && !IsError)
            FitSize();
    }

    /// <summary>Lays the content out from the side where the first place is.</summary>
    protected void ResizeContent(Vector2 size)
    {
        (Horizontal, Vertical) = (Axis == 0, Axis == 1);
        var corner = new Vector2(0.5f);
        corner[Axis] = Direction > 0 ? 1 : 0;
        Content!.AnchorMin = Content.AnchorMax = Content.Pivot = corner;
        Content.SizeDelta = size;
        ValueChanged = _ => OnMoved();
    }

    /// <summary>How far a place lies from the first, as a step of the content's panels.</summary>
    protected Vector2 WayTo(int place)
    {
        var way = Vector2.Zero;
        way[Axis] = -place * Direction * Distance;
        return way;
    }
}
