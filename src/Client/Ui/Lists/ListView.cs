using System.Collections;

namespace Clubroom.Client.Ui.Lists;

/// <summary>Builds a fixed list, one panel a frame, or each when the screen says so.</summary>
public abstract class StepwiseView<T> : ViewBase<ListViewModel<T>>
{
    private readonly List<SceneObject> _Panels = [];
    private Routine? _PanelCreateRoutine;

    public override void Unload()
    {
        _PanelCreateRoutine?.Stop();
        foreach (var panel in _Panels.Where(panel => panel.IsAlive()))
        {
            panel.Get<ViewMono>()?.Unload();
            panel.Destroy();
        }
        _Panels.Clear();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { List: { } list } model || !(model.IsChange || _IsNewModel) || !HasRoomFor(list.Length))
            return;
        model.IsChange = false;
        RefreshFieldData();
        Unload();
        _PanelCreateRoutine = Routines.Start(_CreatePanels(model, list));
    }

    protected virtual bool HasRoomFor(int count) => true;

    /// <summary>The object to put the panel of an entry under, and its template.</summary>
    protected abstract (SceneObject Parent, SceneObject? Template) PlaceOf(int index);

    private IEnumerator _CreatePanels(ListViewModel<T> model, T[] list)
    {
        for (var i = 0; i < list.Length; i++)
        {
            if (!_Mono.IsAlive() || PlaceOf(i) is not (var parent, { } template))
                yield break;
            var panel = template.Clone(parent, copy => copy.Active = true);
            _Panels.Add(panel);
            if (list[i] is ViewModelBase entry)
                panel.Get<ViewMono>()?.InstantiateAfterBind(entry);
            model.CurrentStep = i + 1;
            do
                yield return null;
            while (model.WaitCreate && model.AllowedSteps < model.CurrentStep);
        }
        model.OnComplete?.Invoke();
        ViewMono.RefreshAll();
    }
}

/// <summary>Puts all panels into one object, which may place them.</summary>
public sealed class ListView<T> : StepwiseView<T>
{
    private PanelRow? _Panel;

    protected override (SceneObject, SceneObject?) PlaceOf(int index) => (_Panel!.Owner, _Panel.PanelTemplate.OrNull());
}

/// <summary>Names the panel of a <see cref="ListView{T}"/>.</summary>
public sealed class PanelRow : Component, IPanelOwner
{
    public SceneObject? PanelTemplate { get; set; }

    /// <summary>How layouts name the template.</summary>
    private SceneObject Panel { set => PanelTemplate = value; }
}

/// <summary>Puts each panel into an object of its own.</summary>
public sealed class LateInstantiateView<T> : StepwiseView<T>
{
    private LateInstantiateBehaviour? _Behaviour;

    protected override bool HasRoomFor(int count) => _Behaviour is not null && count <= _Behaviour.Bind.Length;

    protected override (SceneObject, SceneObject?) PlaceOf(int index) => (_Behaviour!.Bind[index], _Behaviour.PanelTemplate.OrNull());
}

/// <summary>Names the panel of a <see cref="LateInstantiateView{T}"/>, and the objects that take one each.</summary>
public sealed class LateInstantiateBehaviour : Component, IPanelOwner
{
    public SceneObject[] Bind = [];

    public SceneObject? PanelTemplate { get; set; }

    /// <summary>How layouts name the template.</summary>
    private SceneObject Panel { set => PanelTemplate = value; }
}
