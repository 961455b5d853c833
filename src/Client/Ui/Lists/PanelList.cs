using System.Numerics;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Lists;

/// <summary>
/// Base of all lists that have a panel only for what can be seen. Panels that went out of sight wait in a reserve for
/// their next use; what a panel shows is up to whoever listens.
/// </summary>
public abstract class PanelList : ScrollView, IPanelOwner
{
    /// <summary>The panels by their place in the list; none where one is still to be made.</summary>
    [NotCloned]
    protected readonly SortedDictionary<int, SceneObject?> _Panels = [];
    [NotCloned]
    protected readonly Queue<SceneObject> _ReservedPanels = [];

    public SceneObject? PanelTemplate { get; set; }

    /// <summary>Told that a panel now shows the entry of this number.</summary>
    public Action<int, SceneObject>? OnShowPanel { get; set; }

    /// <summary>Told that a panel no longer shows the entry of this number.</summary>
    public Action<int, SceneObject>? OnHidePanel { get; set; }

    protected bool IsError => !PanelTemplate.IsAlive() || !Content.IsAlive() || !Viewport.IsAlive();

    /// <summary>How layouts name the template.</summary>
    private SceneObject Panel { set => PanelTemplate = value; }

    /// <summary>The panels that show something, in order.</summary>
    public virtual SceneObject?[] GetPanels() => [.. _Panels.Values.Where(panel => panel.IsAlive())];

    /// <summary>From one panel to the next.</summary>
    protected Vector2 StepWith(Vector2 spacing) => PanelTemplate!.Transform.Size + spacing;

    /// <summary>The number of the entry that a place shows; an endless list shows each in many places.</summary>
    protected virtual int EntryAt(int place) => place;

    /// <summary>Puts the panel of a place there.</summary>
    protected abstract void Arrange(int place, Transform panel);

    /// <summary>Gives a place its panel: one from the reserve, or else a new one.</summary>
    protected void Show(int place)
    {
        if (!_ReservedPanels.TryDequeue(out var panel))
            panel = PanelTemplate!.Clone(Content!.Owner, copy => copy.Active = false);
        _Panels[place] = panel;
        panel.Name = $"{PanelTemplate!.Name} ({Constant.CLONE_PANEL_NAME}_{EntryAt(place)})";
        Arrange(place, panel.Transform);
        panel.Active = true;
        OnShowPanel?.Invoke(EntryAt(place), panel);
    }

    protected void Hide(int place)
    {
        if (!_Panels.Remove(place, out var panel) || !panel.IsAlive())
            return;
        _ReservedPanels.Enqueue(panel);
        panel.Name = $"{PanelTemplate!.Name} (Reserved)";
        panel.Active = false;
        OnHidePanel?.Invoke(EntryAt(place), panel);
    }

    /// <summary>Hides all panels but those of some places.</summary>
    protected void HideOutside(int first, int last)
    {
        foreach (var place in _Panels.Keys.Where(place => place < first || place > last).ToArray())
            Hide(place);
    }

    /// <summary>Puts all panels where they belong now.</summary>
    /// <param name="by">How many places further they stand.</param>
    protected void ArrangeAll(int by = 0)
    {
        var shown = _Panels.ToArray();
        _Panels.Clear();
        foreach (var (place, panel) in shown)
        {
            _Panels[place + by] = panel;
            if (panel.IsAlive())
                Arrange(place + by, panel.Transform);
        }
    }

    protected void HideAll()
    {
        foreach (var place in _Panels.Keys.ToArray())
            Hide(place);
    }

    /// <summary>The rest of a division that is never negative.</summary>
    protected static int Wrap(int value, int count) => (value % count + count) % count;
}
