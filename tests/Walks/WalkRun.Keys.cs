using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Walks;

/// <summary>Plays without a mouse.</summary>
public sealed partial class WalkRun
{
    private static readonly Key[] Arrows = [Key.Down, Key.Right, Key.Up, Key.Left];

    /// <summary>What the keyboard has chosen, by a name that it has for itself alone.</summary>
    private static string? Chosen => EventSystem.Current?.Module.KeyTarget is { } chosen ? Sight.WholePathOf(chosen) : null;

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

    /// <summary>
    /// Goes about with the arrows, to where it has been least: whatever a tap could press on this screen must have been
    /// chosen in the end.
    /// </summary>
    private void TryArrows(int steps)
    {
        Until(() => !IsLocked, () => "Input is locked.");
        var tries = new Dictionary<(string? From, Key Way), int>();
        for (var step = 0; step < steps; step++)
        {
            var at = Chosen;
            var way = Arrows.MinBy(arrow => tries.GetValueOrDefault((at, arrow)));
            tries[(at, way)] = tries.GetValueOrDefault((at, way)) + 1;
            PressKey(way);
            if (isTalkative)
                Console.WriteLine($"{way}: {Chosen}");
        }
        var seen = tries.Keys.Select(tried => tried.From).Append(Chosen).ToHashSet();
        var missed = Sight.Pressable().Select(Sight.WholePathOf).Where(path => !seen.Contains(path)).ToArray();
        if (missed.Length > 0)
            throw new WalkException($"The arrows don't lead to {string.Join(", ", missed)}.");
    }
}
