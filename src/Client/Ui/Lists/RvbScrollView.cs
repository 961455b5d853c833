namespace Clubroom.Client.Ui.Lists;

/// <summary>A list of a screen: one view model for each panel.</summary>
public sealed class RvbScrollViewModel<T> : ViewModelBase where T : ViewModelBase
{
    public bool IsSetList;
    public bool IsSetPosition;

    // Not seen by the view: the list writes here while it scrolls.
    private float _position;

    public T[] List
    {
        get;
        set => (field, IsSetList) = (value, true);
    } = [];

    /// <summary>From 0, the beginning, to 1.</summary>
    public float ScrollPositon { get => _position; set => (_position, IsSetPosition) = (value, true); }

    /// <summary>Takes over where the list stands, unless the screen has just asked for another place.</summary>
    internal void Follow(float position)
    {
        if (!IsSetPosition)
            _position = position;
    }
}

/// <summary>Has a list show the view models of a screen, each in the panel that comes into sight for it.</summary>
public sealed class RvbScrollView<T> : ViewBase<RvbScrollViewModel<T>> where T : ViewModelBase
{
    private RvbScroll? _Scroll;

    public override void Unload() => PanelBinding.Release(_Scroll);

    protected override void _Start()
    {
        _Scroll ??= _Mono.Owner.Get<RvbScroll>();
        PanelBinding.Connect(_Scroll, "Scroll", () => _ViewModel!.List);
    }

    protected override void _OnValueChange()
    {
        if (_Scroll is null || _ViewModel is not { } model)
            return;
        _Scroll.OnChangeScroll = model.Follow;

        // Taken down first: what listeners ask for meanwhile stays for the next time.
        var (isList, isPosition, position) = (model.IsSetList || _IsNewModel, model.IsSetPosition, model.ScrollPositon);
        model.IsSetList = model.IsSetPosition = false;
        RefreshFieldData();
        if (isList)
            _Scroll.Init(model.List.Length, position);
        else if (isPosition)
            _Scroll.ScrollPosition = position;
    }
}

/// <summary>Ties panels to the view models of their entries, the same way for every kind of list.</summary>
internal static class PanelBinding
{
    /// <param name="name">What the list is called in errors.</param>
    public static void Connect<T>(PanelList? list, string name, Func<T?[]> entries) where T : ViewModelBase
    {
        list?.OnShowPanel = (index, panel) => Bind(name, entries(), index, panel);
        list?.OnHidePanel = (_, panel) => panel.Get<ViewMono>()?.Release();
    }

    public static void Release(PanelList? list)
    {
        foreach (var panel in list.OrNull()?.GetPanels() ?? [])
            panel.OrNull()?.Get<ViewMono>()?.Release();
    }

    private static void Bind<T>(string list, T?[] entries, int index, SceneObject panel) where T : ViewModelBase
    {
        if (index < 0 || index >= entries.Length)
            throw new InvalidOperationException($"[{list}]パネルのインデックスが不正です。 Index: {index}");
        if (entries[index] is not { } entry)
            throw new InvalidOperationException($"[{list}]パネルのViewModelがnullです。 Index: {index}");
        panel.Get<ViewMono>()?.InstantiateAfterBind(entry);
    }
}
