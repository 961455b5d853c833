/*
 * Resolves the object paths and property names in clips to properties at or below the root, and
 * keeps one ClipTarget for each so that several clips meet in it. LinksOf makes a state's links on
 * first use and searches again only when the structure of objects has changed and something was
 * missing or is no longer alive. Once the links have shown their values, Write passes the results
 * on.
 */
using System.Reflection;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>Finds the properties that the clips of one player move, and writes to each what the clips make of it.</summary>
internal sealed class ClipTargets(SceneObject root)
{
    /// <summary>What clips move most has short names; a single number goes to the parts that are listed.</summary>
    private static readonly Dictionary<string, (string Member, int[] Parts)> ShortNames = new()
    {
        ["position"] = (nameof(Transform.LocalPosition), [0]),
        ["at"] = (nameof(Transform.AnchoredPosition), [0]),
        ["size"] = (nameof(Transform.SizeDelta), [0, 1]),
        ["rotation"] = (nameof(Transform.LocalAngles), [2]),
        ["scale"] = (nameof(Transform.LocalScale), [0, 1]),
    };

    /// <summary>
    /// The place in the outer array is the index of the part: g is 1 and height is 3.
    /// </summary>
    private static readonly string[][] PartNames = [["x", "r"], ["y", "g"], ["z", "b", "width"], ["w", "a", "height"]];

    private readonly List<ClipTarget> _targets = [];

    /// <summary>A clip's ties to its properties. What did not exist at first is looked for when objects have changed.</summary>
    public ClipLink[] LinksOf(ClipState state)
    {
        if (state.Links is null || (state.LinkedStructure != Visuals.Structure && !IsComplete(state)))
            Link(state);
        // Noted even when something is still missing, so that the search rests until the next
        // change.
        state.LinkedStructure = Visuals.Structure;
        return state.Links!;
    }

    public void Write()
    {
        // Switching an object on may run code that poses this player again and finds more targets.
        for (var i = 0; i < _targets.Count; i++)
        {
            if (_targets[i].Owner.IsAlive())
                _targets[i].Write();
        }
    }

    private static bool IsComplete(ClipState state) =>
        !state.MissesTargets && Array.TrueForAll(state.Links!, l => l.Target.Owner.IsAlive());

    private void Link(ClipState state)
    {
        // Read before Links is set, so that a missing property is reported at the first attempt
        // and not at each later search.
        var isFirst = state.Links is null;
        var links = state.Clip.Curves.Select(curve => Link(state.Clip, curve, isFirst)).ToArray();
        state.Links = [.. links.SelectMany(l => l)];
        state.MissesTargets = links.Any(l => l.Length == 0);
    }

    private ClipLink[] Link(Clip clip, ClipCurve curve, bool isFirst)
    {
        var moved = curve.Path == "" ? root : root.Find(curve.Path);
        // A missing object is not reported; the empty result sets MissesTargets, which has it
        // looked for again.
        if (moved is null)
            return [];
        var (owner, property, parts) = FindProperty(moved, curve.Property);
        if (owner is null || property is null)
        {
            if (isFirst)
                Log.Error($"The clip '{clip.Name}' moves the property '{curve.Property}', which {moved.Name} below {root.Name} does not have.");
            return [];
        }
        var target = _targets.Find(t => t.Owner == owner && t.Property == property);
        if (target is null)
            _targets.Add(target = ClipTarget.Create(owner, property));
        return [.. target.Link(curve, parts)];
    }

    private static (EngineObject? Owner, PropertyInfo? Property, int[] Parts) FindProperty(SceneObject target, string property)
    {
        var names = property.Split('.');
        if (names is ["active"])
            return (target, typeof(SceneObject).GetProperty(nameof(SceneObject.Active)), [0]);

        var components = target.Components.Where(c => !c.IsDestroyed);
        // ToArray runs the filter before names is shortened, because the lambda reads that same
        // variable.
        if (names.Length > 1 && components.Where(c => IsNamed(c.GetType(), names[0])).ToArray() is [_, ..] named)
            (components, names) = (named, names[1..]);
        // The property position.y becomes LocalPosition with parts [1], while position alone keeps
        // [0]. Short names must match in case; other names need not.
        var (name, parts) = ShortNames.GetValueOrDefault(names[0], (names[0], [0, 1, 2, 3]));
        if (names.Length > 1)
            parts = [Array.FindIndex(PartNames, p => p.Contains(names[1]))];

        // A component's own alpha property comes first; without one, alpha means the fourth part
        // of Colour.
        return Find(components, name, parts) is { Property: not null } found ? found
            : name == "alpha" ? Find(components, nameof(Drawing.Graphic.Colour), [3])
            : default;
    }

    /// <summary>
    /// The first component with such a property wins. A field found under the name does not count,
    /// and the search goes on with the next component.
    /// </summary>
    private static (EngineObject?, PropertyInfo? Property, int[]) Find(IEnumerable<Component> components, string name, int[] parts)
    {
        foreach (var component in components)
        {
            if (ClipTarget.FindMember(component.GetType(), name) is PropertyInfo property)
                return (component, property, parts);
        }
        return default;
    }

    /// <summary>
    /// Names of base classes count too, so a clip can name a general type and reach a derived
    /// component.
    /// </summary>
    private static bool IsNamed(Type? type, string name) => type is not null && (type.Name == name || IsNamed(type.BaseType, name));
}
