using System.Collections;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Ui.Lists;

/// <summary>Names the panel of a list whose panels all exist at once, below its object.</summary>
public sealed class PanelRow : Component, IPanelOwner
{
    public SceneObject? PanelTemplate { get; set; }
}

/// <summary>
/// Makes a panel for every view model of a list, one in each frame; a screen may hold each of them back until it asks for
/// the next.
/// </summary>
public sealed class ListView<T> : ViewBase<ListViewModel<T>> where T : ViewModelBase
{
    private readonly List<SceneObject> _Panels = [];
    private Routine? _PanelCreateRoutine;

    public override void Unload() => _UnloadPanels();

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsChange: true, List: { } list } model)
            return;
        model.IsChange = false;
        _UnloadPanels();
        if (_Mono.Owner.Get<IPanelOwner>()?.PanelTemplate is { } template)
            _PanelCreateRoutine = Routines.Start(_CreatePanels(model, list, template));
        RefreshFieldData();
    }

    private IEnumerator _CreatePanels(ListViewModel<T> model, T[] list, SceneObject template)
    {
        for (var i = 0; i < list.Length; i++)
        {
            var panel = template.Clone(_Mono.Owner, copy => copy.Active = true);
            _Panels.Add(panel);
            panel.Get<ViewMono>()?.InstantiateAfterBind(list[i]);
            model.CurrentStep = i + 1;
            yield return null;
            while (model.WaitCreate && model.CurrentStep <= i + 1)
                yield return null;
        }
        model.OnComplete?.Invoke();
        ViewMono.RefreshAll();
    }

    private void _UnloadPanels()
    {
        _PanelCreateRoutine?.Stop();
        foreach (var panel in _Panels.Where(panel => panel.IsAlive()))
        {
            panel.Get<ViewMono>()?.Unload();
            panel.Destroy();
        }
        _Panels.Clear();
    }
}
