using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>Looks at the game as a player does: by the names of what is on the screen.</summary>
internal static class Sight
{
    /// <summary>
    /// The object that a path of names leads to, such as "Header.OkButton": each name stands somewhere below the one
    /// before. "[レモン].BuyButton" is that in the entry of a list that shows this text. What is on the screen comes first,
    /// and of that what was drawn last.
    /// </summary>
    public static SceneObject? Find(string path) => InOrder(path).LastOrDefault();

    /// <summary>Of all that a path leads to, the one that a tap in its middle would reach: a row may lie half below the edge of its list.</summary>
    public static SceneObject? FindForTap(string path)
    {
        var all = InOrder(path);
        return Array.FindLast(all, found => IsPartOf(WhatIsAt(PlaceOf(found)), found)) ?? all.LastOrDefault();
    }

    public static IEnumerable<SceneObject> FindAll(string path) => InOrder(path);

    private static SceneObject[] InOrder(string path)
    {
        var (text, names) = path.StartsWith('[') && path.IndexOf("].", StringComparison.Ordinal) is > 0 and var end
            ? (path[1..end], path[(end + 2)..].Split('.'))
            : (null, path.Split('.'));
        var all = Scene.Active.Roots.Concat(Scene.Persistent.Roots).ToArray().SelectMany(r => r.Below()).Where(o => Matches(o, names));
        if (text is not null)
            all = all.GroupBy(found => StepsTo(text, found)).Where(group => group.Key is not null).MinBy(group => group.Key) ?? Enumerable.Empty<SceneObject>();
        return [.. all.OrderBy(found => !found.IsActive ? 0 : IsVisible(found) ? 2 : 1)];
    }

    /// <summary>How far around an object the nearest text is that says this, within the same list.</summary>
    private static int? StepsTo(string text, SceneObject from)
    {
        var steps = 0;
        for (var around = from; around is not null && around.Get<IPanelOwner>() is null; around = around.Parent, steps++)
        {
            if (TextOf(around).Contains(text))
                return steps;
        }
        return null;
    }

    /// <summary>Whether the scene or an object of the name is there, switched on and inside the screen.</summary>
    public static bool Sees(string path) =>
        Scene.Active.Name == path || (Find(path) is { IsActive: true } found && IsVisible(found) && found.Get<Graphic>() is not { Enabled: false });

    public static Vector2 PlaceOf(SceneObject target) => target.Transform.ToScreen(target.Transform.Rect.Center);

    public static Vector2 SizeOf(SceneObject target) =>
        target.Transform.ToScreen(target.Transform.Rect.At(Vector2.One)) - target.Transform.ToScreen(target.Transform.Rect.At(Vector2.Zero));

    /// <summary>The object that would get a tap at a place.</summary>
    public static SceneObject? WhatIsAt(Vector2 place) =>
        Pointed.At(place).FirstOrDefault()?.Owner is { } hit && EventSystem.Current?.Module.Reaches(hit) == true ? hit : null;

    /// <summary>What taps around an object would press.</summary>
    public static IEnumerable<SceneObject> ReachedBeside(SceneObject target)
    {
        const int Step = 12;
        var (low, high) = (target.Transform.ToScreen(target.Transform.Rect.At(Vector2.Zero)), target.Transform.ToScreen(target.Transform.Rect.At(Vector2.One)));
        return from x in Enumerable.Range(0, Screen.Width / Step)
               from y in Enumerable.Range(0, Screen.Height / Step)
               let place = new Vector2(x, y) * Step
               where Vector2.Clamp(place, low, high) != place
               let pressed = EventSystem.FindHandler<IClickHandler>(WhatIsAt(place))
               where pressed is not null
               select pressed;
    }

    /// <summary>The controls that a tap in their middle would reach.</summary>
    public static IEnumerable<SceneObject> Pressable() => Scene.Active.GetAll<IKeyTarget>(withInactive: false).Where(target => target is { CanBeChosen: true, IsAside: false })
        .Select(target => ((Component)target).Owner).Where(target => EventSystem.FindHandler<IKeyTarget>(WhatIsAt(PlaceOf(target))) == target);

    public static bool IsPartOf(SceneObject? hit, SceneObject target) =>
        hit is not null && (hit == target || hit.IsBelow(target) || target.IsBelow(hit));

    /// <summary>The texts of an object, in the order in which they are drawn.</summary>
    public static string TextOf(SceneObject target) =>
        string.Join(" ", target.GetBelow<Label>().Select(l => l.Text).Where(t => t != ""));

    /// <summary>What is on the screen, in words.</summary>
    public static string Describe()
    {
        var buttons = Scene.Active.GetAll<Selectable>(withInactive: false).Where(s => IsVisible(s.Owner))
            .Select(s => $"{PathOf(s.Owner)}{(s.Interactable ? "" : " (disabled)")} \"{TextOf(s.Owner)}\"");
        var texts = Scene.Active.GetAll<Label>(withInactive: false).Where(l => l.Text != "" && IsVisible(l.Owner)).Select(l => $"\"{l.Text}\"");
        return $"""
            scene {Scene.Active.Name}{(EventSystem.Current?.Module.IsLocked == true ? ", input locked" : "")}
            buttons: {string.Join(", ", buttons.Take(60))}
            texts: {string.Join(", ", texts.Take(60))}
            """;
    }

    private static bool IsVisible(SceneObject target)
    {
        var place = PlaceOf(target);
        return place.X >= 0 && place.Y >= 0 && place.X < Screen.Width && place.Y < Screen.Height;
    }

    public static string PathOf(SceneObject target) =>
        target.Parent is { Name: not "" } parent ? $"{parent.Name}.{target.Name}" : target.Name;

    /// <summary>The names of all objects around one, with its place among those of the same name.</summary>
    public static string WholePathOf(SceneObject target)
    {
        if (target.Parent is not { } parent)
            return target.Name;
        var place = parent.Children.TakeWhile(child => child != target).Count(child => child.Name == target.Name);
        return $"{WholePathOf(parent)}.{target.Name}{(place > 0 ? $"[{place}]" : "")}";
    }

    private static bool Matches(SceneObject target, string[] names)
    {
        if (target.Name != names[^1])
            return false;
        var at = target.Parent;
        for (var i = names.Length - 2; i >= 0; i--)
        {
            while (at is not null && at.Name != names[i])
                at = at.Parent;
            if (at is null)
                return false;
            at = at.Parent;
        }
        return true;
    }
}
