using System.Collections;
using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Lists;

/// <summary>
/// Shows panels in pages, one at a time. Whatever moves it, it comes to rest on a whole page. An endless pager counts on
/// beyond its last page: places there, and before the first, show the same pages again.
/// </summary>
public sealed class RvbPager : StoppingList
{
    public bool UsePreInstantiate;
    public SceneObject[] PreInstantiatePanels = [];

    /// <summary>Where the second page lies, seen from the first.</summary>
    public ScrollDirectionType ScrollDirection;

    /// <summary>Whether panels fill their page column by column or row by row.</summary>
    public PanelDirectionType PanelDirection;

    /// <summary>Rows run upwards from the bottom of the page.</summary>
    public bool VerticalFlip;

    /// <summary>Columns run leftwards from the right side of the page.</summary>
    public bool HorizontalFlip;

    public int PanelNumX = 3;
    public int PanelNumY = 3;
    public Vector2 Spacing;
    public Vector2 Padding;

    /// <summary>Panels that don't fill a single row stand in its middle.</summary>
    public bool CentersFew;

    /// <summary>How many frames it takes to turn a page.</summary>
    public float PagingFrame = 30;

    /// <summary>How fast a drag must be let go, in units per second, to turn the page wherever it stands.</summary>
    public float SwipeThreshold = 500;

    /// <summary>Before the first page comes the last, a long way back.</summary>
    public bool IsSwipeLoop;

    /// <summary>Before the first page comes the last, without end.</summary>
    public bool IsLoopPaging;

    public bool IsAutoPaging;

    /// <summary>How many seconds each page rests.</summary>
    public int AutoPagingTime = 5;

    public SceneObject? PageIndicatorTemplate;
    public SceneObject? PageIndicatorContent;
    public int PageIndicatorNum = 10;

    /// <summary>Only pages that can be seen have panels, not their neighbours.</summary>
    public bool HideSubPanel;

    [NotCloned]
    private PageIndicators? _Indicators;
    [NotCloned]
    private Routine? _PagingRoutine;
    [NotCloned]
    private int _PanelCountValue;
    [NotCloned]
    private bool _DisableLoop;
    [NotCloned]
    private int _place;
    [NotCloned]
    private float _restTime;
    [NotCloned]
    private bool _ReservedPreInstantiate;

    public enum ScrollDirectionType
    {
        LeftToRight,
        RightToLeft,
        TopToBottom,
        BottomToTop,
    }

    public enum PanelDirectionType
    {
        Vertical,
        Horizontal,
    }

    /// <summary>Told the new page, and whether the pager turned by itself.</summary>
    public Action<int, bool>? OnChangePage { get; set; }

    /// <summary>Told that a page has come to rest.</summary>
    public Action? OnCompleteChangePage { get; set; }

    public int CurrentPage => PageCount == 0 ? 0 : Wrap(_place, PageCount);

    public int PageCount => (_PanelCountValue + PanelsPerPage - 1) / PanelsPerPage;

    public bool EnableLoop { get => IsLoopPaging && !_DisableLoop && PageCount > 1; set => _DisableLoop = !value; }

    protected override int Axis => ScrollDirection is ScrollDirectionType.LeftToRight or ScrollDirectionType.RightToLeft ? 0 : 1;

    protected override bool IsForward => ScrollDirection is ScrollDirectionType.LeftToRight or ScrollDirectionType.TopToBottom;

    protected override float Distance => Math.Max(1, Viewport!.Size[Axis]);

    private int PanelsPerPage => PanelNumX * PanelNumY;

    public override bool IsTurning => _PagingRoutine is { IsDone: false };

    /// <summary>Shows a new list, from the page that is open or the last that there is.</summary>
    public void Init(int panelNum)
    {
        if (IsError)
            throw new InvalidOperationException("[Pager]インスペクタの設定を確認してください");
        PanelTemplate!.Active = false;
        ReservePreInstantiated();
        _PagingRoutine?.Stop();
        HideAll();
        var page = CurrentPage;
        _PanelCountValue = panelNum;
        _place = Math.Clamp(page, 0, Math.Max(0, PageCount - 1));
        FitSize();
        _RefreshIndicator();
    }

    /// <param name="page">One before the first, or one after the last, leads around where the pager allows it.</param>
    public void ChangePage(int page, bool isSkip) => Turn(page, isSkip, isAuto: false);

    public void ChangePageEnd(bool isSkip) => ChangePage(PageCount - 1, isSkip);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        _PagingRoutine?.Stop();
        base.OnBeginDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        if (!pointer.IsPrimary || IsError)
            return;
        var speed = Speed * Distance;
        GoTo((int)(speed > SwipeThreshold ? MathF.Ceiling(Position) : speed < -SwipeThreshold ? MathF.Floor(Position) : MathF.Round(Position)));
    }

    public override void OnWheel(PointerEvent pointer)
    {
        if (IsTurning || IsError)
            return;
        // Turning up or left goes back.
        var notches = pointer.Wheel.Y != 0 ? -pointer.Wheel.Y : pointer.Wheel.X;
        if (notches != 0)
            ChangePage(CurrentPage + Math.Sign(notches), isSkip: false);
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (!IsAutoPaging || IsTurning || IsDragging || PageCount < 2)
            _restTime = 0;
        else if ((_restTime += GameClock.FrameTime) >= AutoPagingTime)
            Turn(EnableLoop ? CurrentPage + 1 : (CurrentPage + 1) % PageCount, isSkip: false, isAuto: true);
    }

    protected override void OnDestroy() => _PagingRoutine?.Stop();

    protected override void OnMoved()
    {
        if (PageCount == 0)
            return;
        // Two endless pages stand on both sides of each other, but have one panel each.
        var onlySeen = HideSubPanel || (EnableLoop && PageCount == 2);
        var near = (int)MathF.Round(Position);
        var (first, last) = onlySeen ? ((int)MathF.Floor(Position), (int)MathF.Ceiling(Position)) : (near - 1, near + 1);
        if (!EnableLoop)
            (first, last) = (Math.Max(first, 0), Math.Min(last, PageCount - 1));

        HideOutside(first * PanelsPerPage, (last + 1) * PanelsPerPage - 1);
        for (var place = first * PanelsPerPage; place < (last + 1) * PanelsPerPage; place++)
        {
            if (!_Panels.ContainsKey(place) && EntryAt(place) < _PanelCountValue)
                Show(place);
        }
    }

    protected override void FitSize()
    {
        Movement = EnableLoop ? ScrollMovement.Unrestricted : ScrollMovement.Elastic;
        var size = Viewport!.Size;
        size[Axis] *= Math.Max(1, PageCount);
        ResizeContent(size);
        ArrangeAll();
        Position = _place;
    }

    protected override int EntryAt(int place) => Wrap(place, PageCount * PanelsPerPage);

    protected override void Arrange(int place, Transform panel)
    {
        var (page, cell) = (PageOf(place), Wrap(place, PanelsPerPage));
        var (column, row) = PanelDirection == PanelDirectionType.Vertical ? (cell / PanelNumY, cell % PanelNumY) : (cell % PanelNumX, cell / PanelNumX);

        // Pages are counted from the content's corner at which the first one lies.
        panel.AnchorMin = panel.AnchorMax = Content!.Pivot;
        panel.Pivot = new(HorizontalFlip ? 1 : 0, VerticalFlip ? 0 : 1);
        var corner = WayTo(page) + (panel.Pivot - Content.Pivot) * Viewport!.Size;
        var inwards = new Vector2(HorizontalFlip ? -1 : 1, VerticalFlip ? 1 : -1);
        var before = CentersFew ? Math.Max(0, PanelNumX - _PanelCountValue) / 2f : 0;
        panel.AnchoredPosition = corner + inwards * (Padding + StepWith(Spacing) * new Vector2(column + before, row));
    }

    private int PageOf(int place) => (place - Wrap(place, PanelsPerPage)) / PanelsPerPage;

    private void ReservePreInstantiated()
    {
        if (!UsePreInstantiate || _ReservedPreInstantiate)
            return;
        _ReservedPreInstantiate = true;
        foreach (var panel in PreInstantiatePanels)
        {
            panel.Active = false;
            _ReservedPanels.Enqueue(panel);
        }
    }

    private void _RefreshIndicator()
    {
        _Indicators ??= new(PageIndicatorTemplate, PageIndicatorContent, page => ChangePage(page, isSkip: false));
        _Indicators.Show(PageCount, CurrentPage, PageIndicatorNum);
    }

    private void Turn(int page, bool isSkip, bool isAuto)
    {
        var way = page - CurrentPage;
        // The shorter way around, but never against a single step.
        if (EnableLoop && Math.Abs(way) * 2 > PageCount)
            way -= PageCount * Math.Sign(way);
        GoTo(_place + way, isSkip, isAuto);
    }

    /// <summary>Moves to a page by its place; in an endless pager it may lie beyond the ends.</summary>
    private void GoTo(int place, bool isSkip = false, bool isAuto = false)
    {
        if (PageCount == 0)
            return;
        _PagingRoutine?.Stop();
        var before = CurrentPage;
        _place = place = EnableLoop ? place : IsSwipeLoop ? Wrap(place, PageCount) : Math.Clamp(place, 0, PageCount - 1);
        if (CurrentPage != before)
        {
            _RefreshIndicator();
            OnChangePage?.Invoke(CurrentPage, isAuto);
        }
        // Whoever was told may have asked for another page.
        if (_place != place)
            return;
        if (isSkip)
            Arrive();
        else
            _PagingRoutine = Routines.Start(Paging());
    }

    private IEnumerator Paging()
    {
        for (var i = 0; i < PagingFrame; i++)
        {
            Position += (_place - Position) * i / PagingFrame;
            yield return null;
        }
        Arrive();
    }

    private void Arrive()
    {
        Position = _place;
        // An endless pager goes back among its first places while it rests.
        if (CurrentPage is var page && page != _place)
        {
            ArrangeAll((page - _place) * PanelsPerPage);
            Position = _place = page;
        }
        OnCompleteChangePage?.Invoke();
    }
}
