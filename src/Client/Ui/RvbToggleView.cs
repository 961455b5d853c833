namespace Clubroom.Client.Ui;

/// <summary>A toggle of a screen.</summary>
public class RvbToggleViewModel : ViewModelBase
{
    /// <summary>The state was set without anybody having switched: it shows without effects.</summary>
    public bool IsInit;

    public bool IsOn;

    /// <summary>Told each change, by the player or by <see cref="IsOn"/>.</summary>
    public Action<bool>? OnValueChange;

    /// <summary>Given the wanted state, answers the one to take.</summary>
    public Func<bool, bool>? OnValueChangeWithAfterState;

    /// <summary>Sets the state that the toggle starts with.</summary>
    public bool Init { set => (IsOn, IsInit) = (value, true); }
}

/// <summary>Keeps a toggle and its view model in the same state.</summary>
public sealed class RvbToggleView : ViewBase<RvbToggleViewModel>
{
    private RvbToggle? _Toggle;

    protected override void _Start()
    {
        _Toggle ??= _Mono.Owner.Get<RvbToggle>();
        if (_Toggle is null)
            return;
        _Toggle.Init();
        if (_ViewModel is { } model)
            _Toggle.InitState = model.IsOn;
    }

    protected override void _OnValueChange()
    {
        if (_Toggle is null || _ViewModel is not { } model)
            return;
        _Toggle.OnValueChange = state =>
        {
            model.IsOn = state;
            if (model.OnValueChange is not { } tell)
                return;
            tell(state);
            ViewMono.RefreshAll();
        };
        _Toggle.OnValueChangeWithAfterState = model.OnValueChangeWithAfterState is not { } decide ? null : state =>
        {
            model.IsOn = decide(state);
            ViewMono.RefreshAll();
            return model.IsOn;
        };

        var isSilent = model.IsInit || _IsNewModel;
        model.IsInit = false;
        RefreshFieldData();
        if (isSilent)
            _Toggle.InitState = model.IsOn;
        else if (_Toggle.State != model.IsOn)
            _Toggle.State = model.IsOn;
    }
}

/// <summary>A tab, or any toggle with a text of its own for each state.</summary>
public class TabViewModel : RvbToggleViewModel
{
    public string OnLabel = "";
    public string OffLabel = "";

    public TabViewModel() { }

    public TabViewModel(string text) => (OnLabel, OffLabel) = (text, text);
}

/// <summary>A toggle with a picture for each state.</summary>
public class IconToggleViewModel : TabViewModel
{
    [Optional]
    public Asset? OnIcon;
    [Optional]
    public ViewState OnIcon_State;
    public Asset? OffIcon;
    public ViewState OffIcon_State;

    public IconToggleViewModel() { }

    public IconToggleViewModel(string path) : this(path, path) { }

    public IconToggleViewModel(string on, string off) => (OnIcon, OffIcon) = (on, off);
}

/// <summary>A toggle with up to two pictures for each state.</summary>
public class MultiIconToggleViewModel : TabViewModel
{
    [Optional]
    public Asset? OnIcon01, OnIcon02;
    [Optional]
    public ViewState OnIcon01_State, OnIcon02_State = ViewState.Invisible;
    public Asset? OffIcon01;
    public Asset? OffIcon02;
    public ViewState OffIcon01_State;
    public ViewState OffIcon02_State = ViewState.Invisible;
}
