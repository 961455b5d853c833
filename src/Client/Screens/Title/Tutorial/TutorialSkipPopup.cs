/*
 * Asks the player to confirm a skip and draws its span as a row of steps with an arrow. The
 * controller passes road, skip and place to a TutorialProgressRootController, then gives the arrow
 * its start and the clip for its length before it shows the popup. The arrow's view moves it once
 * StartProgress has raised IsChange.
 */
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TutorialSkipPopupLinkerModel : PopupLinkerModelBase
{
    public TutorialRoot TutorialRoot;
    public TutorialSkip TutorialSkip;
    public int NowProgress;
}

public sealed class TutorialSkipPopupViewModel : PopupViewModelBase
{
    public TutorialProgressRootController TutorialProgressRoot = new();
    public TutorialSkipArrowContentViewModel TutorialSkipArrowContent = new();

    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class TutorialSkipArrowContentViewModel : ViewModelBase
{
    public bool IsChange;
    public AnimModel? SkipArrowAnimation;

    /// <summary>The step at which the arrow begins.</summary>
    public int StartProgress
    {
        get;
        set => (field, IsChange) = (value, true);
    }
}

/// <summary>Shows what a skip leaves out, and asks whether the player means it.</summary>
public sealed class TutorialSkipPopupController : PopupControllerBase<TutorialSkipPopupViewModel, TutorialSkipPopupLinkerModel>
{
    protected override void _Action(TutorialSkipPopupViewModel viewModel, TutorialSkipPopupLinkerModel? args)
    {
        // The number of steps from the player to the target picks the clip: from place 3 to a
        // target of 6 it is tutorial_skip_arrow_03. TargetOf throws for TutorialSkip.None, so the
        // popup needs a real skip.
        var length = TutorialProgressRootController.TargetOf(args!.TutorialRoot, args.TutorialSkip) - args.NowProgress;
        viewModel.TutorialProgressRoot.ActionArgs = new()
        {
            TutorialRoot = args.TutorialRoot,
            TutorialSkip = args.TutorialSkip,
            NowProgress = args.NowProgress,
        };
        viewModel.TutorialSkipArrowContent.StartProgress = args.NowProgress;
        viewModel.TutorialSkipArrowContent.SkipArrowAnimation = new AnimModel().Add($"tutorial_skip_arrow_{length:00}");
        _ShowPopup(viewModel, args);
    }
}

/// <summary>Has the arrow begin over the player's step.</summary>
public sealed class TutorialSkipArrowContentView : ViewBase<TutorialSkipArrowContentViewModel>
{
    private const float OBJECT_SPACING = -2;
    private const float OBJECT_OFFSET = 0;

    private readonly Transform? _TargetObjectSize;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsChange: true } model || _TargetObjectSize is null)
            return;
        model.IsChange = false;
        var arrow = _Mono.Owner.Transform;
        // Place 1 leaves the arrow at 0; with steps 50 wide, place 3 puts it at 48 * 2 = 96.
        arrow.AnchoredPosition = arrow.AnchoredPosition with { X = (_TargetObjectSize.Size.X + OBJECT_SPACING) * (model.StartProgress - 1) + OBJECT_OFFSET };
        RefreshFieldData();
    }
}
