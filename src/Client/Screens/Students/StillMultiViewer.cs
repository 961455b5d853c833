/*
 * Shows the child stills of one parent as up to three thumbnails or in a pager at full size.
 * _Action reads the ids, fills both displays from the same ordered array and wires the buttons.
 * Two flags, _UIHidden and _IsShowPager, hold where the player is; HideControls and ShowPager set
 * them together with the visible states, and StepBack reads them to undo one level at a time.
 */
using static Define.Still;

namespace Clubroom.Client.Screens.Students;

public sealed class StillMultiViewerLinkerModel
{
    /// <summary>The still that the others of the set are listed under.</summary>
    public int MstStoryStillId;

    /// <summary>
    /// Invoked by StepBack when the thumbnails are showing and nothing is left to undo.
    /// </summary>
    public Action? OnCompeteleViewer;
}

public sealed class StillMultiViewerViewModel : ViewModelBase
{
    public Asset? MultiStill01, MultiStill02, MultiStill03;
    public TapAction? MultiStill01_btn, MultiStill02_btn, MultiStill03_btn;
    public ViewState MultiStill01_btn_State, MultiStill02_btn_State, MultiStill03_btn_State;
    public ViewState MultiStillContent_State, ZoomUpStillContent_State = ViewState.Invisible;
    public RvbPagerViewModel<ZoomUpStillPagerViewModel> HorizontalPager = new();
    public TapAction? PrevAllow, NextAllow;
    public ViewState PagerAllow_State, ButtonContent_State;
    public TapAction? UIHiddenButton, UpSizeButton, DownSizeButton, MultiZoomIUpStillContent;
    public ViewState UIHiddenButton_State = ViewState.Invisible, UpSizeButton_State, DownSizeButton_State = ViewState.Invisible;
}

/// <summary>A picture among those that are turned through at full size.</summary>
public sealed class ZoomUpStillPagerViewModel : ViewModelBase
{
    public Asset? Still;
}

/// <summary>Shows the stills of a set: side by side, or each at full size.</summary>
public sealed class StillMultiViewerController : Controller<StillMultiViewerViewModel, StillMultiViewerLinkerModel>
{
    private StillMultiViewerViewModel _ViewModel = null!;
    private StillMultiViewerLinkerModel _Linker = null!;
    private bool _UIHidden, _IsShowPager;

    protected override void _Action(StillMultiViewerViewModel viewModel, StillMultiViewerLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Sorted by id, so that a place means the same still among the thumbnails and in the
        // pager: ids 12 and 11 become 11 at place 0 and 12 at place 1.
        int[] stills = [.. MasterUtil.GetTable<MstStoryStills>().Where(still => still.parentStillId == args!.MstStoryStillId).Select(still => still.id).Order()];
        ShowThumbnails(stills);
        viewModel.HorizontalPager.List = [.. stills.Select(still => new ZoomUpStillPagerViewModel { Still = Rpath.StudentStillListStoryPagerMultiPath(still) })];
        viewModel.HorizontalPager.InitPage = 0;
        viewModel.PrevAllow = () => TurnPage(-1);
        viewModel.NextAllow = () => TurnPage(1);
        viewModel.UpSizeButton = () => ShowPager(true);
        viewModel.DownSizeButton = () =>
        {
            // UpSizeButton opens the pager without choosing a page, so the place set by a tapped
            // thumbnail is put back to the first one here.
            viewModel.HorizontalPager.InitPage = 0;
            StepBack();
        };
        viewModel.UIHiddenButton = () => HideControls(true);
        viewModel.MultiZoomIUpStillContent = StepBack;
        // The order matters, as both calls write PagerAllow_State. HideControls makes the arrows
        // visible and ShowPager(false) then hides them; the other way round they would stand over
        // the thumbnails.
        HideControls(false);
        ShowPager(false);
    }

    private void ShowThumbnails(int[] stills)
    {
        // A set may have fewer than three stills; a place past its end gets no picture, and its
        // button is hidden below. Stills from the fourth on appear only in the pager.
        Asset? Thumbnail(int place) => place < stills.Length ? Rpath.StudentStillListPath(stills[place], (int)StillType.StoryStill) : null;
        TapAction Enlarge(int place) => () =>
        {
            _ViewModel.HorizontalPager.InitPage = place;
            ShowPager(true);
        };

        (_ViewModel.MultiStill01, _ViewModel.MultiStill02, _ViewModel.MultiStill03) = (Thumbnail(0), Thumbnail(1), Thumbnail(2));
        (_ViewModel.MultiStill01_btn, _ViewModel.MultiStill02_btn, _ViewModel.MultiStill03_btn) = (Enlarge(0), Enlarge(1), Enlarge(2));
        _ViewModel.MultiStill01_btn_State = ViewStateUtil.IsVisible(stills.Length > 0);
        _ViewModel.MultiStill02_btn_State = ViewStateUtil.IsVisible(stills.Length > 1);
        _ViewModel.MultiStill03_btn_State = ViewStateUtil.IsVisible(stills.Length > 2);
    }

    private void TurnPage(int by)
    {
        var pager = _ViewModel.HorizontalPager;
        // Turns round at both ends. Adding the length keeps the dividend from going below zero,
        // where % would give a negative page: of 3 pages, page 0 and -1 give (0 - 1 + 3) % 3 = 2,
        // and page 2 and 1 give 6 % 3 = 0. The list must hold at least one still.
        pager.ShowPage = (pager.Page + by + pager.List!.Length) % pager.List.Length;
    }

    /// <summary>From hidden buttons to the enlarged still, from there to all of the set, and from there to the notebook.</summary>
    private void StepBack()
    {
        // Hidden buttons are asked about first because they can be hidden while the pager is open;
        // one step then brings them back and leaves the pager where it is.
        if (_UIHidden)
            HideControls(false);
        else if (_IsShowPager)
            ShowPager(false);
        else
            _Linker.OnCompeteleViewer?.Invoke();
    }

    private void HideControls(bool isHidden)
    {
        _UIHidden = isHidden;
        _ViewModel.ButtonContent_State = _ViewModel.PagerAllow_State = ViewStateUtil.IsVisible(!isHidden);
    }

    private void ShowPager(bool isShown)
    {
        _IsShowPager = isShown;
        // While the pager is open, the back key is bound to StepBack. The entry is looked up
        // before it is taken off, since _Action also calls this with false when none has been
        // pushed.
        if (isShown)
            _OSEvent.AndroidBackKey.Push(StepBack, nameof(StepBack));
        else if (_OSEvent.AndroidBackKey.Has(nameof(StepBack)))
            _OSEvent.AndroidBackKey.Pop(nameof(StepBack));
        _UpdateContentState(_ViewModel, !isShown);
        _UpdateZoomButtonState(_ViewModel, !isShown);
    }

    private static void _UpdateContentState(StillMultiViewerViewModel viewModel, bool isGrid)
    {
        viewModel.MultiStillContent_State = ViewStateUtil.IsVisible(isGrid);
        viewModel.ZoomUpStillContent_State = viewModel.PagerAllow_State = ViewStateUtil.IsVisible(!isGrid);
    }

    private static void _UpdateZoomButtonState(StillMultiViewerViewModel viewModel, bool isGrid)
    {
        viewModel.UpSizeButton_State = ViewStateUtil.IsVisible(isGrid);
        viewModel.DownSizeButton_State = viewModel.UIHiddenButton_State = ViewStateUtil.IsVisible(!isGrid);
    }
}
