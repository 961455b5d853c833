using System.Numerics;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Lists;

/// <summary>
/// Base of all lists that have a panel only for what can be seen. Panels that went out of sight wait in a reserve for
/// their next use; what a panel shows is up to whoever listens.
/// </summary>
public abstract class PanelList : ScrollView, IPanelOwner
{
    /// <summary>The objects of the entries that have a place; none while an entry still waits for its panel.</summary>
    [NotCloned]
    protected readonly SortedDictionary<int, SceneObject?> _Panels = [];
    [NotCloned]
    protected readonly Queue<SceneObject> _ReservedPanels = [];

    public SceneObject? PanelTemplate { get; set; }

    /// <summary>Told that a panel now shows the entry of this number.</summary>
    public Action<int, SceneObject>? OnShowPanel { get; set; }

    /// <summary>Told that a panel no longer shows the entry of this number.</summary>
    public Action<int, SceneObject>? OnHidePanel { get; set; }

    /// <summary>How layouts name the template.</summary>
    private SceneObject Panel { set => PanelTemplate = value; }

    /// <summary>The panels by the number of their entry, none where there is no panel.</summary>
    public SceneObject?[] GetPanels()
    {
        var panels = new SceneObject?[_Panels.Count == 0 ? 0 : _Panels.Keys.Last() + 1];
        foreach (var (index, panel) in _Panels)
            panels[index] = panel;
        return panels;
    }

    protected bool IsError => !PanelTemplate.IsAlive() || !Content.IsAlive() || !Viewport.IsAlive();

    /// <summary>From one panel to the next.</summary>
    protected Vector2 StepWith(Vector2 spacing) => PanelTemplate!.Transform.Size + spacing;

    /// <summary>Puts an entry's panel where it belongs.</summary>
    protected abstract void Place(int index, Transform panel);

    /// <summary>Gives an entry a panel: one from the reserve, or else a new one.</summary>
    protected void Show(int index)
    {
        if (!_ReservedPanels.TryDequeue(out var panel))
            panel = PanelTemplate!.Clone(Content!.Owner, copy => copy.Active = false);
        _Panels[index] = panel;
        panel.Name = $"{PanelTemplate!.Name} ({Constant.CLONE_PANEL_NAME}_{index})";
        Place(index, panel.Transform);
        panel.Active = true;
        OnShowPanel?.Invoke(index, panel);
    }

    protected void Hide(int index)
    {
        if (!_Panels.Remove(index, out var panel) || !panel.IsAlive())
            return;
        _ReservedPanels.Enqueue(panel);
        panel.Name = $"{PanelTemplate!.Name} (Reserved)";
        panel.Active = false;
        OnHidePanel?.Invoke(index, panel);
    }

    protected void HideAll()
    {
        foreach (var index in _Panels.Keys.ToArray())
            Hide(index);
    }
}
