namespace Clubroom.Client.Ui.Lists;

/// <summary>Stands for one page; the one that is shown is on.</summary>
public sealed class RvbPageIndicator : Component
{
    public RvbToggle? Toggle;
    public Label? Label;
}

/// <summary>A row of indicators, made from one of them, for all pages or for those around the shown one.</summary>
public sealed class PageIndicators(SceneObject? template, SceneObject? content, Action<int> select)
{
    private readonly List<RvbPageIndicator> _row = [];
    private int _first;
    private int _selected;

    /// <param name="most">How many indicators there is room for.</param>
    public void Show(int pageCount, int selected, int most)
    {
        if (!template.IsAlive() || !content.IsAlive() || template.Get<RvbPageIndicator>() is null)
            return;
        template.Active = false;
        // A single page needs none.
        var count = pageCount > 1 ? Math.Min(most, pageCount) : 0;
        Resize(count);
        (_first, _selected) = (Math.Clamp(selected - count / 2, 0, pageCount - count), selected);
        for (var i = 0; i < count; i++)
            Show(_row[i], _first + i);
    }

    private void Resize(int count)
    {
        while (_row.Count > count)
        {
            _row[^1].Owner.Destroy();
            _row.RemoveAt(_row.Count - 1);
        }
        while (_row.Count < count)
            _row.Add(Make(place: _row.Count));
    }

    private RvbPageIndicator Make(int place)
    {
        var indicator = template!.Clone(content, copy => copy.Active = true).Get<RvbPageIndicator>()!;
        if (indicator.Toggle is not { } toggle)
            return indicator;
        toggle.Init();
        toggle.OnValueChangeWithAfterState = isOn =>
        {
            if (isOn)
                select(_first + place);
            // Choosing a page may have moved the row along.
            return _first + place == _selected;
        };
        return indicator;
    }

    private void Show(RvbPageIndicator indicator, int page)
    {
        indicator.Name = $"{template!.Name} (Clone_{page + 1})";
        if (indicator.Toggle is { } toggle)
            toggle.InitState = page == _selected;
        if (indicator.Label is { } label)
            label.Text = $"{page + 1}";
    }
}
