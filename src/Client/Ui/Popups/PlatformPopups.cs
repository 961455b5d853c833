using Clubroom.Client.Platform;

namespace RvAppBase;

public sealed class SPReviewPopupContentLinkerModel;

public sealed class SPReviewPopupContentViewModel : ViewModelBase
{
    public SPReviewPopupController SpReviewPopup = new();
}

/// <summary>Asks players whom the server chose whether they would rate the game.</summary>
public sealed class SPReviewPopupContentController : Controller<SPReviewPopupContentViewModel, SPReviewPopupContentLinkerModel>
{
    protected override void _Action(SPReviewPopupContentViewModel viewModel, SPReviewPopupContentLinkerModel? args) =>
        viewModel.SpReviewPopup.ActionArgs = new();
}

public sealed class SPReviewPopupLinkerModel : PopupLinkerModelBase;

public sealed class SPReviewPopupController : PopupControllerBase<SPReviewPopupViewModel, SPReviewPopupLinkerModel>
{
    protected override void _Action(SPReviewPopupViewModel viewModel, SPReviewPopupLinkerModel? args)
    {
        viewModel.OkButton = () =>
        {
            StoreRequestReviewManager.RequestStoreReview();
            _ClosePopup(viewModel);
        };
        _ShowPopup(viewModel, args);
    }
}

public sealed class SPReviewPopupViewModel : PopupViewModelBase
{
    public Action? OkButton;

    public enum PopupState { Close = 0 }
}

public sealed class PlatformErrorPopupLinkerModel : PopupLinkerModelBase;

/// <summary>Tells that the platform's game services can't be reached.</summary>
public sealed class PlatformErrorPopupController : PlainPopupController<PlatformErrorPopupViewModel, PlatformErrorPopupLinkerModel>;

public sealed class PlatformErrorPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}
