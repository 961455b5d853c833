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

    /// <summary>The size that an object would take by its own content; its present size if nothing on it has a wish.</summary>
    public static Vector2 ContentSize(SceneObject target)
    {
        Vector2? size = null;
        for (var i = 0; i < target.Components.Count; i++)
        {
            if (WishOf(target.Components[i]) is { } wish)
                size = Vector2.Max(size ?? default, wish);
        }
        return size ?? target.Transform.Size;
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

    /// <summary>A plain rectangle takes any size; a text or group without content takes none.</summary>
    private static Vector2? WishOf(Component component) => component switch
    {
        { Enabled: false } => null,
        LayoutGroup group => group.PreferredSize,
        Label label => label.PreferredSize,
        Graphic { PreferredSize: var size } when size != Vector2.Zero => size,
        _ => null,
    };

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
        {
            try
            {
                hasChanged |= arranger.Arrange();
            }
            catch (Exception exception)
            {
                Log.Error($"{arranger}: {exception.Message}", exception);
            }
        }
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
