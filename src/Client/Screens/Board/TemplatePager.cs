using Clubroom.Client.Media.Animation;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Board;

/// <summary>Shows one of several pages that are all there, and turns them by a flick, in a circle.</summary>
public sealed class TemplatePager : ScrollView, IPanelOwner
{
    /// <summary>The animations of a page that comes and of one that goes.</summary>
    public string ActiveColumnAnimationName = "", NonActiveColumnAnimationName = "";

    /// <summary>How fast a drag must be let go to turn the page.</summary>
    public float SwipeThreshold = 500;

    public SceneObject? PanelParent, PageIndicatorTemplate, PageIndicatorContent;

    [NotCloned]
    private readonly List<SceneObject> _PanelList = [];
    [NotCloned]
    private bool _IsInit;
    [NotCloned]
    private PageIndicators? _Indicators;

    public SceneObject? PanelTemplate { get; set; }

    /// <summary>From 0; -1 for none.</summary>
    [field: NotCloned]
    public int CurrentPage { get; private set; } = -1;

    /// <summary>Called once for each new panel.</summary>
    [field: NotCloned]
    public Action<int, SceneObject>? OnShowPanel { get; set; }

    [field: NotCloned]
    public Action<int>? OnChangePage { get; set; }

    /// <summary>Asks for the sound of a page.</summary>
    [field: NotCloned]
    public Action? OnIndicatorSe { get; set; }

    public void Init(int panelCount)
    {
        _IsInit = true;
        foreach (var panel in _PanelList)
            panel.Destroy();
        _PanelList.Clear();
        CurrentPage = -1;
        for (var page = 0; page < panelCount; page++)
        {
            var panel = PanelTemplate!.Clone(PanelParent, copy => (copy.Name, copy.Active) = ($"Page{page + 1}", true));
            OnShowPanel?.Invoke(page, panel);
            _PanelList.Add(panel);
            Show(panel, isShown: false);
        }
        _IsInit = false;
    }

    public void ChangePage(int page)
    {
        if (page == CurrentPage || page < 0 || page >= _PanelList.Count)
            return;
        if (CurrentPage >= 0)
            Show(_PanelList[CurrentPage], isShown: false);
        CurrentPage = page;
        Show(_PanelList[page], isShown: true);
        _Indicators ??= new(PageIndicatorTemplate, PageIndicatorContent, Select);
        _Indicators.Show(_PanelList.Count, page, most: 10);
        OnChangePage?.Invoke(page);
        ViewMono.RefreshAll();
    }

    /// <summary>Goes on or back, from the last page to the first and the other way round.</summary>
    public void Turn(int pages)
    {
        if (_PanelList.Count > 0)
            ChangePage((CurrentPage + pages + _PanelList.Count) % _PanelList.Count);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        var isMine = IsDragging && pointer.IsPrimary;
        base.OnEndDrag(pointer);
        if (!isMine || MathF.Abs(Velocity.X) <= SwipeThreshold || _PanelList.Count < 2)
            return;
        OnIndicatorSe?.Invoke();
        Turn(Velocity.X > 0 ? -1 : 1);
    }

    private void Select(int page)
    {
        OnIndicatorSe?.Invoke();
        ChangePage(page);
    }

    /// <summary>A page that is not shown stays where it is, for it still has to lay out its slots; it just can't be seen or touched.</summary>
    private void Show(SceneObject panel, bool isShown)
    {
        panel.Get<CanvasGroup>()?.IsHitTarget = isShown;
        panel.Get<ClipPlayer>()?.Play(isShown ? ActiveColumnAnimationName : NonActiveColumnAnimationName, isSkip: _IsInit);
    }
}

public sealed class TemplatePagerViewModel<T> : ViewModelBase where T : ViewModelBase
{
    public TapAction? PrevAllow, NextAllow;
    public ViewState PrevAllow_State, NextAllow_State;

    /// <summary>The sound of a page.</summary>
    public AnimModel? SeAnim;

    public bool IsSetList, IsSetPage;
    public Action<int>? OnChangePage;

    /// <summary>Whether the pages can be turned; arrows show only then.</summary>
    public bool CanTurn
    {
        get;
        set
        {
            field = value;
            PrevAllow_State = NextAllow_State = ViewStateUtil.IsVisible(value);
        }
    }

    public int Page { get; set => (field, IsSetPage) = (value, true); }

    public T[]? List { get; set => (field, IsSetList, IsSetPage) = (value, true, true); }
}

/// <summary>Gives each page of the pager its view model.</summary>
public sealed class TemplatePagerView<T> : ViewBase<TemplatePagerViewModel<T>> where T : ViewModelBase
{
    private TemplatePager? _Pager;

    protected override void _Start()
    {
        _Pager ??= _Mono.Owner.GetBelow<TemplatePager>(withInactive: true).First();
        _Pager.OnShowPanel = (page, panel) => panel.Get<ViewMono>()?.InstantiateAfterBind(_ViewModel!.List![page]);
        _Pager.OnIndicatorSe = () => _ViewModel!.SeAnim = new AnimModel().Add("SE");
        (_ViewModel!.PrevAllow, _ViewModel.NextAllow) = (() => _Pager.Turn(-1), () => _Pager.Turn(1));
    }

    protected override void _OnValueChange()
    {
        if (_Pager is null || _ViewModel is not { List: { } list } model)
            return;
        _Pager.OnChangePage = model.OnChangePage;
        _Pager.Horizontal = model.CanTurn;
        var (isList, isPage) = (model.IsSetList, model.IsSetPage);
        model.IsSetList = model.IsSetPage = false;
        RefreshFieldData();
        if (isList)
            _Pager.Init(list.Length);
        if (isPage)
            _Pager.ChangePage(model.Page);
    }
}
