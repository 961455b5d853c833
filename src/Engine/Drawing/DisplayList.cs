using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>The graphics that make up a picture, from back to front, with the masks and groups around them.</summary>
internal sealed class DisplayList(Func<IEnumerable<SceneObject>> roots, Func<IEnumerable<View>> views)
{
    private readonly List<ShownGraphic> _graphics = [];
    private readonly List<ShownMask> _masks = [];
    private readonly List<ShownGroup> _groups = [];
    private readonly List<View> _views = [];
    private Dictionary<(Graphic, Camera?), ShownGraphic> _known = [];
    private Dictionary<(Graphic, Camera?), ShownGraphic> _knownBefore = [];
    private Dictionary<(Mask, Camera?), ShownMask> _knownMasks = [];
    private Dictionary<(Mask, Camera?), ShownMask> _knownMasksBefore = [];
    private int _structure = -1;
    private int _lastSheet;

    /// <summary>All that the screen shows.</summary>
    public static DisplayList OfScreen() => new(
        () => Scene.Active.Roots.Concat(Scene.Persistent.Roots),
        () => Camera.All.Where(c => c.Target.OrNull() is null).Select(View.Through).Append(View.OfScreen()));

    public IReadOnlyList<ShownGraphic> Graphics => _graphics;

    /// <summary>What fills the picture before anything is drawn: the first camera's choice.</summary>
    public Colour? Background => _views.Find(v => v.Camera is not null)?.Camera!.Background;

    /// <summary>Follows the objects to where they are now.</summary>
    /// <returns>Whether graphics came, went or changed their order.</returns>
    public bool Refresh()
    {
        var isNew = _structure != Visuals.Structure;
        if (isNew)
            Build();
        foreach (var view in _views)
            view.Refresh();
        foreach (var group in _groups)
            group.Refresh();
        foreach (var mask in _masks)
            mask.Refresh();
        return Sort() || isNew;
    }

    /// <summary>The graphics that are no longer shown since the last call.</summary>
    public IEnumerable<ShownGraphic> TakeGone()
    {
        foreach (var (key, shown) in _knownBefore)
        {
            if (!_known.ContainsKey(key))
                yield return shown;
        }
        _knownBefore.Clear();
    }

    private void Build()
    {
        _structure = Visuals.Structure;
        (_known, _knownBefore) = (_knownBefore, _known);
        (_knownMasks, _knownMasksBefore) = (_knownMasksBefore, _knownMasks);
        _known.Clear();
        _knownMasks.Clear();
        _graphics.Clear();
        _masks.Clear();
        _groups.Clear();
        _views.Clear();
        _views.AddRange(views());

        _lastSheet = 0;
        for (var i = 0; i < _views.Count; i++)
        {
            foreach (var root in roots())
                Collect(root, new(_views[i], new SortKey(i, 0, 0, 0), new MaskScope()));
        }
    }

    /// <summary>Collects what a view sees of an object and all below it.</summary>
    private void Collect(SceneObject target, Surroundings around)
    {
        if (!target.Active || target.IsDestroyed)
            return;
        Mask? mask = null;
        var hasGraphic = false;
        foreach (var component in target.Components)
        {
            if (!component.Enabled || component.IsDestroyed)
                continue;
            switch (component)
            {
                case Canvas canvas:
                    if (around.Canvas is null && !around.View.Sees(canvas))
                        return;
                    around = Enter(canvas, around);
                    break;
                case CanvasGroup group:
                    around = around with { Group = new ShownGroup(group, around.Group) };
                    _groups.Add(around.Group!);
                    break;
                case Mask found:
                    mask = found;
                    break;
                case Graphic:
                    hasGraphic = true;
                    break;
            }
        }

        if (hasGraphic && around.View.Sees(target.Layer))
            AddGraphics(target, around, isHidden: mask is { ShowsGraphic: false } or { IsReverse: true });
        if (mask is not null)
            around = around with { Scope = Enter(mask, around) };
        foreach (var child in target.Children)
            Collect(child, around);
    }

    private Surroundings Enter(Canvas canvas, Surroundings around)
    {
        if (around.Canvas is null || canvas.OverridesSorting)
            around = around with { Order = new(around.Order.View, canvas.SortingOrder, canvas.Camera is null ? 0 : canvas.Distance, ++_lastSheet) };
        return around with { Canvas = canvas };
    }

    private MaskScope Enter(Mask mask, Surroundings around)
    {
        var outer = around.Scope.Mask;
        // A reverse mask cuts into the mask around it; without one there is nothing to cut.
        if (mask.IsReverse && outer is null)
            return around.Scope;
        var key = (mask, around.View.Camera);
        var shown = _knownMasks[key] = _knownMasksBefore.GetValueOrDefault(key) ?? new ShownMask(mask);
        (shown.View, shown.Parent) = (around.View, outer);
        _masks.Add(shown);
        if (!mask.IsReverse || mask.OnlyForChildren)
            return new MaskScope(shown);
        around.Scope.Mask = shown;
        return around.Scope;
    }

    private void AddGraphics(SceneObject target, Surroundings around, bool isHidden)
    {
        foreach (var component in target.Components)
        {
            if (component is not Graphic { Enabled: true, IsDestroyed: false } graphic
                || (graphic is WorldGraphic && around.Canvas is null && !around.View.ShowsWorld))
            {
                continue;
            }
            var key = (graphic, around.View.Camera);
            if (!_knownBefore.TryGetValue(key, out var shown))
            {
                shown = new ShownGraphic(graphic);
                // An image that was put aside is read again while the screen still fades in, and all of them at once.
                (graphic as Image)?.Sprite?.ReadAhead();
            }
            _known[key] = shown;
            (shown.View, shown.Group, shown.Mask, shown.Order) = (around.View, around.Group, around.Scope.Mask, around.Order);
            (shown.IsInWorld, shown.IsHidden) = (around.Canvas is null, isHidden);
            var sorting = (graphic as WorldGraphic)?.SortingOrder ?? 0;
            if (shown.IsInWorld || sorting != 0)
                shown.Order = around.Order with { Sorting = around.Order.Sorting + sorting, Sheet = ++_lastSheet };
            _graphics.Add(shown);
        }
    }

    /// <returns>Whether the order was another.</returns>
    private bool Sort()
    {
        var isSorted = true;
        for (var i = 0; i < _graphics.Count; i++)
        {
            var shown = _graphics[i];
            if (shown.IsInWorld)
                shown.Order = shown.Order with { Distance = shown.View.DistanceTo(shown.Graphic.Transform) };
            isSorted &= i == 0 || _graphics[i - 1].Order.CompareTo(shown.Order) <= 0;
        }
        if (isSorted)
            return false;
        // Among equals the hierarchy decides, so the sort has to be a stable one.
        var sorted = _graphics.OrderBy(g => g.Order).ToArray();
        _graphics.Clear();
        _graphics.AddRange(sorted);
        return true;
    }

    private readonly record struct Surroundings(View View, SortKey Order, MaskScope Scope, Canvas? Canvas = null, ShownGroup? Group = null);

    /// <summary>The innermost mask at some point of the hierarchy; a reverse mask replaces it for all that follows.</summary>
    private sealed class MaskScope(ShownMask? mask = null)
    {
        public ShownMask? Mask { get; set; } = mask;
    }
}

/// <summary>A place in the drawing order. A sheet is a canvas, or something that stands in the world by itself.</summary>
internal readonly record struct SortKey(int View, int Sorting, float Distance, int Sheet) : IComparable<SortKey>
{
    public int CompareTo(SortKey other)
    {
        if (View != other.View)
            return View.CompareTo(other.View);
        if (Sorting != other.Sorting)
            return Sorting.CompareTo(other.Sorting);
        return Distance != other.Distance ? other.Distance.CompareTo(Distance) : Sheet.CompareTo(other.Sheet);
    }
}
