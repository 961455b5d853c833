namespace Clubroom.Client.Ui.Lists;

/// <summary>A row of page indicators without a pager.</summary>
public sealed class IndicatorCreateViewModel : ViewModelBase
{
    public int SelectIndex;
    public int PanelCount;

    /// <summary>Told the page that the player chose.</summary>
    public Action<int>? OnChangePage;
}

/// <summary>Keeps a row of indicators in line with a screen's pages.</summary>
public sealed class IndicatorCreateView : ViewBase<IndicatorCreateViewModel>
{
    private SceneObject? PageIndicatorTemplate;
    private PageIndicators? _IndicatorList;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        _IndicatorList ??= new(PageIndicatorTemplate, PageIndicatorTemplate?.Parent, Select);
        _IndicatorList.Show(model.PanelCount, model.SelectIndex, most: int.MaxValue);
    }

    private void Select(int page)
    {
        if (_ViewModel is not { } model || model.SelectIndex == page)
            return;
        model.SelectIndex = page;
        _OnValueChange();
        model.OnChangePage?.Invoke(page);
        ViewMono.RefreshAll();
    }
}
