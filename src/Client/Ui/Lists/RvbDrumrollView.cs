namespace Clubroom.Client.Ui.Lists;

/// <summary>A drum roll of a screen: one view model for each column.</summary>
public sealed class RvbDrumrollViewModel<T> : ViewModelBase where T : ViewModelBase
{
    public bool IsSetList;
    public bool IsSetColumn;
    public bool IsInitColumn;

    /// <summary>Told the chosen column; that of an endless roll counts on beyond its ends.</summary>
    public Action<int>? OnChangeColumn;

    // Not seen by the view: the roll writes here while it moves.
    private int _column;

    public T[] List { get; set => (field, IsSetList) = (value, true); } = [];

    /// <summary>Rolls to a column.</summary>
    public int Column { get => _column; set => (_column, IsSetColumn, IsInitColumn) = (value, true, false); }

    /// <summary>Shows a column at once.</summary>
    public int InitColumn { get => _column; set => (_column, IsSetColumn, IsInitColumn) = (value, true, true); }

    /// <summary>Takes over where the roll stands, unless the screen has just asked for another column.</summary>
    internal void Follow(int column)
    {
        if (!IsSetColumn)
            _column = column;
    }
}

/// <summary>Has a drum roll show the view models of a screen.</summary>
public sealed class RvbDrumrollView<T> : ViewBase<RvbDrumrollViewModel<T>> where T : ViewModelBase
{
    private RvbDrumroll? Drumroll;

    public override void Unload() => PanelBinding.Release(Drumroll);

    protected override void _Start()
    {
        Drumroll ??= _Mono.Owner.GetBelow<RvbDrumroll>(withInactive: true).FirstOrDefault();
        PanelBinding.Connect(Drumroll, "Drumroll", () => _ViewModel!.List);
    }

    protected override void _OnValueChange()
    {
        if (Drumroll is null || _ViewModel is not { } model)
            return;
        Drumroll.OnChangeColumn = column =>
        {
            model.Follow(column);
            model.OnChangeColumn?.Invoke(column);
            ViewMono.RefreshAll();
        };

        // Taken down first: what listeners ask for meanwhile stays for the next time.
        var (isList, isColumn, isSkip, column) = (model.IsSetList || _IsNewModel, model.IsSetColumn, model.IsInitColumn, model.Column);
        model.IsSetList = model.IsSetColumn = model.IsInitColumn = false;
        RefreshFieldData();
        if (isList)
            Drumroll.Init(model.List.Length, column);
        else if (isColumn)
            Drumroll.SetColumn(column, isSkip);
    }
}
