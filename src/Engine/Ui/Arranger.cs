using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>
/// Sizes its own rectangle or places its children. All active ones come to rest before each picture, the innermost
/// first; <see cref="Rebuild"/> does it at once for a part of the tree.
/// </summary>
public abstract class Arranger : Component
{
    private const int MaxRounds = 10;
    private static readonly List<Arranger> Running = [];
    private static int _sortedFor;

    static Arranger() => GameLoop.BeforeDrawing += SettleAll;

    /// <summary>Arranges a rectangle and everything in it now.</summary>
    public static void Rebuild(Transform rect)
    {
        var inside = rect.Owner.GetBelow<Arranger>().Where(a => a.IsActive).OrderByDescending(Depth).ToList();
        foreach (var arranger in inside)
            arranger.Forget();
        for (var round = 0; round < MaxRounds && ArrangeEach(inside); round++) { }
    }

    /// <summary>The size that an object would take by its own content; its present size if it has no wish.</summary>
    public static Vector2 ContentSize(SceneObject target)
    {
        var size = Vector2.Zero;
        foreach (var component in target.Components)
        {
            if (component.Enabled)
                size = Vector2.Max(size, component is Graphic graphic ? graphic.PreferredSize : component is LayoutGroup group ? group.PreferredSize : default);
        }
        var present = target.Transform.Size;
        return new(size.X > 0 ? size.X : present.X, size.Y > 0 ? size.Y : present.Y);
    }

    /// <summary>Lets the next pass arrange anew even if nothing seems changed.</summary>
    protected virtual void Forget() { }

    /// <summary>Arranges if there is a reason to; tells whether there was.</summary>
    protected abstract bool Arrange();

    protected internal override void OnActivate()
    {
        Forget();
        Running.Add(this);
    }

    protected internal override void OnDeactivate() => Running.Remove(this);

    private static void SettleAll()
    {
        if (!Visuals.IsStale)
            return;
        for (var round = 0; round < MaxRounds; round++)
        {
            SortRunning();
            var hasChanged = ArrangeEach(Running.ToArray());
            GameLoop.ReportSizes();
            if (!hasChanged)
                return;
        }
    }

    private static void SortRunning()
    {
        if (_sortedFor == Visuals.Structure)
            return;
        var sorted = Running.OrderByDescending(Depth).ToArray();
        Running.Clear();
        Running.AddRange(sorted);
        _sortedFor = Visuals.Structure;
    }

    private static bool ArrangeEach(IEnumerable<Arranger> arrangers)
    {
        var hasChanged = false;
        foreach (var arranger in arrangers)
            hasChanged |= arranger.Arrange();
        return hasChanged;
    }

    private static int Depth(Arranger arranger)
    {
        var depth = 0;
        for (var at = arranger.Owner.Parent; at is not null; at = at.Parent)
            depth++;
        return depth;
    }
}
