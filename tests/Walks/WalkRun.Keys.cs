using System.Numerics;
using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Walks;

/// <summary>Plays without a mouse.</summary>
public sealed partial class WalkRun
{
    /// <summary>How many arrows lead to any control at most, before a player feels lost.</summary>
    private const int MostArrows = 12;

    private static readonly Key[] Arrows = [Key.Down, Key.Right, Key.Up, Key.Left];

    /// <summary>After "keys" there is no mouse: whatever a walk taps is reached with the arrows and pressed with Enter.</summary>
    private bool _hasOnlyKeys;

    /// <summary>What the keyboard has chosen, by a name that it has for itself alone.</summary>
    private static string? Chosen => EventSystem.Current?.Module.KeyTarget is { } chosen ? Sight.WholePathOf(chosen) : null;

    /// <summary>Goes towards a control as somebody does who sees it, and presses it.</summary>
    private void PressWithKeys(string path)
    {
        Until(() => Sight.Sees(path) && !IsLocked, () => $"'{path}' is not there to be pressed{(IsLocked ? ", input is locked" : "")}.");
        // Nobody is faster, and by then the choice has come to rest.
        Pass(0.3f);
        var way = new List<string>();
        while (Sight.FindForTap(path) is { } wanted && !Sight.IsPartOf(EventSystem.Current!.Module.KeyTarget, wanted))
        {
            if (way.Count == MostArrows)
                throw new WalkException($"The arrows don't lead to '{path}', but to {string.Join(", ", way)}.");
            PressKey(ArrowTo(wanted, isStuck: way is [.., var last, var now] && last == now));
            way.Add(Chosen ?? "nothing");
        }
        if (isTalkative)
            Console.WriteLine($"KEYS {path}: {string.Join(", ", way)}");
        // A field takes what is typed as soon as it is chosen.
        if (Sight.FindForTap(path)?.Get<InputField>() is null)
            PressKey(Key.Enter);
    }

    /// <summary>The arrow across the wider gap between both; the other one for whoever doesn't get on.</summary>
    private static Key ArrowTo(SceneObject wanted, bool isStuck)
    {
        if (EventSystem.Current!.Module.KeyTarget is not { } chosen)
            return isStuck ? Key.Right : Key.Down;
        var way = Sight.PlaceOf(wanted) - Sight.PlaceOf(chosen);
        var gap = Vector2.Abs(way) - (Sight.SizeOf(wanted) + Sight.SizeOf(chosen)) / 2;
        return gap.X > gap.Y != isStuck ? way.X > 0 ? Key.Right : Key.Left : way.Y > 0 ? Key.Up : Key.Down;
    }

    /// <summary>Closes the popups with which a screen greets, until there is none for a while.</summary>
    private void DismissPopups()
    {
        const float calm = 1;
        for (Pass(calm); PopupView.IsOpenPopup; Pass(calm))
        {
            Until(() => !IsLocked, () => "Input is locked.");
            PressKey(Key.Escape);
        }
    }

    /// <summary>Tries every arrow from every control that arrows lead to: in the end, all that a tap could press must have been chosen.</summary>
    private void TryArrows()
    {
        Until(() => !IsLocked, () => "Input is locked.");
        PressKey(Key.Down);
        Until(() => Chosen is not null, () => "The arrows choose nothing.", patience: 1);
        var seen = new HashSet<string?> { Chosen };
        // A list that has turned meanwhile may lead elsewhere the next time.
        var ways = new Dictionary<(string From, Key Way), HashSet<string>>();
        var random = new Random(1);
        for (var tries = 0; tries < 2000 && WayToSomethingNew(ways) is { } way; tries++)
        {
            var from = Chosen!;
            // What the arrows change on their way must not lead in circles.
            if (random.Next(8) == 0)
                way = Arrows[random.Next(Arrows.Length)];
            PressKey(way);
            // A list turns first to what comes next.
            if (Chosen == from)
                Pass(0.2f);
            Until(() => Chosen is not null, () => $"{way} from {from} loses the choice.", patience: 1);
            var to = Chosen!;
            seen.Add(to);
            if (!ways.TryGetValue((from, way), out var found))
                ways[(from, way)] = found = [];
            found.Add(to);
            if (isTalkative)
                Console.WriteLine($"{from} {way} {to}");
        }
        var missed = Sight.Pressable().Select(Sight.WholePathOf).Where(path => !seen.Contains(path)).ToArray();
        if (missed.Length > 0)
            throw new WalkException($"The arrows don't lead to {string.Join(", ", missed)}.");
    }

    /// <summary>The next arrow on the shortest way to a control from which not all arrows have been tried.</summary>
    private static Key? WayToSomethingNew(Dictionary<(string From, Key Way), HashSet<string>> ways)
    {
        var reached = new HashSet<string>();
        var next = new Queue<(string At, Key? First)>([(Chosen!, null)]);
        while (next.TryDequeue(out var place))
        {
            if (!reached.Add(place.At))
                continue;
            foreach (var arrow in Arrows)
            {
                if (!ways.TryGetValue((place.At, arrow), out var found))
                    return place.First ?? arrow;
                foreach (var there in found)
                    next.Enqueue((there, place.First ?? arrow));
            }
        }
        return null;
    }
}
