using Clubroom.Client.Screens.Events;
using Clubroom.Client.Ui.Gestures;
using static Define.Still;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentStillListLinkerModel
{
    public StillData StillList = new();

    /// <summary>Given name and description of a still that the player has yet to see, and whether an event gives it.</summary>
    public Action<string, string, bool>? ShowHowToObtainItPopup;

    /// <summary>Shows layouts of stills at full size, one after the other.</summary>
    public Action<string[]>? ShowStills;
}

public sealed class StudentStillListViewModel : ViewModelBase
{
    public RvbScrollViewModel<StillPanelViewModel> StillScroll = new();
}

/// <summary>A still in a list, or the place of one that the player has yet to see.</summary>
public sealed class StillPanelViewModel : ViewModelBase
{
    public string Label = "";
    public ViewState Label_State = ViewState.Invisible;
    public Asset? PanelStill;
    public ViewState PanelStill_State, NonReleaseImage_State;
    public TapAction? ButtonImage;

    public StillPanelViewModel() { }

    public StillPanelViewModel(string label, string thumbnail, bool isOpen)
    {
        (Label, Label_State) = (label, ViewStateUtil.IsVisible(label != ""));
        PanelStill = isOpen ? thumbnail : null;
        PanelStill_State = ViewStateUtil.IsVisible(isOpen);
        NonReleaseImage_State = ViewStateUtil.IsVisible(!isOpen);
    }
}

/// <summary>The stills of a student: those of stories first, then those of cards.</summary>
public sealed class StudentStillListController : Controller<StudentStillListViewModel, StudentStillListLinkerModel>
{
    private StudentStillListLinkerModel _Linker = null!;

    protected override void _Action(StudentStillListViewModel viewModel, StudentStillListLinkerModel? args)
    {
        _Linker = args!;
        viewModel.StillScroll.List = [.. args!.StillList.StoryStillList.Select(Panel), .. args.StillList.CardStillList.Select(Panel)];
        viewModel.StillScroll.ScrollPositon = 0;
    }

    private StillPanelViewModel Panel(StoryStillData still) => new(still.HeadLine, Rpath.StudentStillListPath(still.StillId, (int)StillType.StoryStill), still.IsOpen)
    {
        ButtonImage = () =>
        {
            if (still.IsOpen)
                _Linker.ShowStills?.Invoke(
                [
                    .. MasterUtil.GetTable<MstStoryStills>().Where(mst => mst.parentStillId == still.StillId).OrderBy(mst => mst.id).Select(mst => Rpath.StoryStillPath(mst.id)),
                ]);
            else
                _Linker.ShowHowToObtainItPopup?.Invoke(still.HeadLine, still.ReleaseDescription, false);
        },
    };

    private StillPanelViewModel Panel(CardStillData still)
    {
        var isAfter = still.OverLimit > 0;
        var type = isAfter ? StillType.CardAfterOverLimitStill : StillType.CardBeforeOverLimitStill;
        return new("", Rpath.StudentStillListPath(still.CardId, (int)type), still.IsOpen)
        {
            ButtonImage = () =>
            {
                if (still.IsOpen)
                    _Linker.ShowStills?.Invoke([Rpath.CardStillPath(still.CardId, isAfter)]);
                else
                    _Linker.ShowHowToObtainItPopup?.Invoke(MasterUtil.Get<MstCards>(still.CardId).name ?? "", still.ReleaseDescription, EventCards.IsGivenNow(still.CardId));
            },
        };
    }
}

public sealed class StillViewerContentLinkerModel
{
    /// <summary>The layouts of the stills.</summary>
    public string[] Stills = [];

    public Action? OnCompeleteViewer;
}

public sealed class StillViewerContentViewModel : ViewModelBase
{
    public Asset? StillImageContent;
    public PinchInOutViewModel PinchView = new();
    public TapAction? StillBackButton, StillHiddenButton, StillZoomInButton, StillZoomOutButton, StillPreviousButton, StillNextButton, ScreenTap;
    public ViewState StillPreviousButton_State, StillNextButton_State;
    public ViewState Controls_State, ScreenTap_State = ViewState.Invisible;
}

/// <summary>Shows stills over the whole screen, to be moved and zoomed.</summary>
public sealed class StillViewerContentController : Controller<StillViewerContentViewModel, StillViewerContentLinkerModel>
{
    private const float ZoomStep = 0.2f;

    private StillViewerContentViewModel _ViewModel = null!;
    private string[] _stills = [];
    private int _shown;

    protected override void _Action(StillViewerContentViewModel viewModel, StillViewerContentLinkerModel? args)
    {
        (_ViewModel, _stills) = (viewModel, args!.Stills);
        viewModel.StillBackButton = () =>
        {
            viewModel.PinchView.IsReset = true;
            args.OnCompeleteViewer?.Invoke();
        };
        viewModel.StillHiddenButton = HideControls;
        viewModel.StillZoomInButton = () => Zoom(ZoomStep);
        viewModel.StillZoomOutButton = () => Zoom(-ZoomStep);
        viewModel.StillPreviousButton = () => Show(_shown - 1);
        viewModel.StillNextButton = () => Show(_shown + 1);
        viewModel.StillPreviousButton_State = viewModel.StillNextButton_State = ViewStateUtil.IsVisible(_stills.Length > 1);
        ShowControls(true);
        Show(0);
    }

    private void Show(int still)
    {
        _shown = (still + _stills.Length) % _stills.Length;
        _ViewModel.PinchView.IsReset = true;
        _ViewModel.StillImageContent = _stills[_shown];
    }

    /// <summary>A tap or the back key shows them again.</summary>
    private void HideControls()
    {
        ShowControls(false);
        _ViewModel.ScreenTap = Return;
        _OSEvent.AndroidBackKey.Push(Return, nameof(HideControls));

        void Return()
        {
            _OSEvent.AndroidBackKey.Pop(nameof(HideControls));
            ShowControls(true);
        }
    }

    private void ShowControls(bool isShown) =>
        (_ViewModel.Controls_State, _ViewModel.ScreenTap_State) = (ViewStateUtil.IsVisible(isShown), ViewStateUtil.IsVisible(!isShown));

    private void Zoom(float by)
    {
        _ViewModel.PinchView.Zoom = Math.Clamp(_ViewModel.PinchView.Zoom + by, 0, 1);
        _ViewModel.PinchView.IsReset |= _ViewModel.PinchView.Zoom == 0;
    }
}
