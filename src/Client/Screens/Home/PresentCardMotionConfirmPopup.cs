namespace Clubroom.Client.Screens.Home;

public sealed class PresentCardMotionConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Given the answer, and whether to skip the presentation of new cards.</summary>
    public Action<PresentCardMotionConfirmPopupViewModel.PopupState, bool>? OnCompletePopup;

    public bool IsCardSkipMotionFlag;
}

public sealed class PresentCardMotionConfirmPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel SkipMotionToggle = new();

    public enum PopupState { Ok = 0, Cancel = 1 }
}

/// <summary>Asks whether new cards among the presents are to be celebrated.</summary>
public sealed class PresentCardMotionConfirmPopupController
    : PopupControllerBase<PresentCardMotionConfirmPopupViewModel, PresentCardMotionConfirmPopupLinkerModel>
{
    protected override void _Action(PresentCardMotionConfirmPopupViewModel viewModel, PresentCardMotionConfirmPopupLinkerModel? args)
    {
        viewModel.SkipMotionToggle.Init = args!.IsCardSkipMotionFlag;
        args.OnComplete = state => args.OnCompletePopup?.Invoke((PresentCardMotionConfirmPopupViewModel.PopupState)state, viewModel.SkipMotionToggle.IsOn);
        _ShowPopup(viewModel, args);
    }
}
