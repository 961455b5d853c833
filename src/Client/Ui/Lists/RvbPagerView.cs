namespace Clubroom.Client.Ui.Lists;

/// <summary>A pager of a screen: one view model for each panel.</summary>
public sealed class RvbPagerViewModel<T> : ViewModelBase where T : ViewModelBase
{
    public bool IsChangeList;
    public bool IsSetPage;
    public bool IsInitPage;

    /// <summary>The page that is open.</summary>
    public int Page;

    public bool DisableLoop;

    /// <summary>Told the page, and whether the pager turned by itself.</summary>
    public Action<int, bool>? OnChangePage;

    public Action? OnCompleteChangePage;

    // For arrow buttons of these names inside the pager.
    [Optional]
    public TapAction? NextAllow, PrevAllow, FirstAllow, EndAllow;

    public T[]? List { get; set => (field, IsChangeList) = (value, true); }

    /// <summary>Turns to a page.</summary>
    public int ShowPage { get => Page; set => (Page, IsSetPage) = (value, true); }

    /// <summary>Opens a page at once.</summary>
    public int InitPage { get => Page; set => (Page, IsInitPage) = (value, true); }

    public void Refresh() => IsChangeList = IsSetPage = IsInitPage = false;
}

/// <summary>Has a pager show the view models of a screen.</summary>
public sealed class RvbPagerView<T> : ViewBase<RvbPagerViewModel<T>> where T : ViewModelBase
{
    private RvbPager? _Pager;

    public override void Unload() => PanelBinding.Release(_Pager);

    protected override void _Start()
    {
        _Pager ??= _Mono.Owner.Get<RvbPager>();
        PanelBinding.Connect(_Pager, "Pager", () => _ViewModel!.List!);
    }

    protected override void _OnValueChange()
    {
        if (_Pager is null || _ViewModel is not { List: { } list } model)
            return;
        Listen(_Pager, model);
        _Pager.EnableLoop = !model.DisableLoop;

        // Taken down first: what listeners ask for meanwhile stays for the next time.
        var (isList, isTurn, page) = (model.IsChangeList || _IsNewModel, model.IsSetPage, model.Page);
        model.Refresh();
        RefreshFieldData();
        if (_IsNewModel)
            AddArrows(_Pager, model);
        if (isList)
            _Pager.Init(list.Length);
        if (page != _Pager.CurrentPage)
            _Pager.ChangePage(page, isSkip: !isTurn);
        if (!model.IsSetPage && !model.IsInitPage)
            model.Page = _Pager.CurrentPage;
    }

    private static void Listen(RvbPager pager, RvbPagerViewModel<T> model)
    {
        pager.OnChangePage = (page, isAuto) =>
        {
            // A page that the screen has just asked for is still to come.
            if (!model.IsSetPage && !model.IsInitPage)
                model.Page = page;
            model.OnChangePage?.Invoke(page, isAuto);
            ViewMono.RefreshAll();
        };
        pager.OnCompleteChangePage = () =>
        {
            model.OnCompleteChangePage?.Invoke();
            ViewMono.RefreshAll();
        };
    }

    /// <summary>Gives the screen's arrow buttons something to do.</summary>
    private static void AddArrows(RvbPager pager, RvbPagerViewModel<T> model)
    {
        model.NextAllow = () => pager.ChangePage(pager.CurrentPage + 1, isSkip: false);
        model.PrevAllow = () => pager.ChangePage(pager.CurrentPage - 1, isSkip: false);
        model.FirstAllow = () => pager.ChangePage(0, isSkip: false);
        model.EndAllow = () => pager.ChangePageEnd(isSkip: false);
        ViewMono.RefreshAll();
    }
}
