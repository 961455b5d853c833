namespace RvAppBase;

/// <summary>Shows a state by how clear its parts of the screen are.</summary>
public sealed class StateByChangeCanvasAlpha : Component
{
    /// <summary>How clear they are while they are disabled.</summary>
    public float DisableAlpha = 0.5f;

    private CanvasGroup[] _CanvasGroups = [];

    public ViewState State
    {
        set
        {
            foreach (var group in _CanvasGroups)
                group.Alpha = value switch { ViewState.Normal => 1, ViewState.Disable => DisableAlpha, _ => 0 };
        }
    }
}

/// <summary>Fades parts of the screen by their model's state, where hiding them would move the others.</summary>
public sealed class StateByChangeCanvasView : ViewBase<StateByChangeCanvasViewModelBase>
{
    protected override void _OnValueChange()
    {
        if (_ViewModel is { } model && _Mono.Owner.Get<StateByChangeCanvasAlpha>() is { } groups)
            groups.State = model.ObjectState;
    }
}
