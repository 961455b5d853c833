using Clubroom.Client.Platform;

namespace RvAppBase;

public sealed class SPReviewPopupContentLinkerModel;

public sealed class SPReviewPopupContentViewModel : ViewModelBase
{
    public SPReviewPopupController SpReviewPopup = new();
    public DefaultCancelOkPopupController ThanksPopup = new();
}

/// <summary>Asks players whom the server chose whether they would rate the game. The server does so once.</summary>
public sealed class SPReviewPopupContentController : Controller<SPReviewPopupContentViewModel, SPReviewPopupContentLinkerModel>
{
    protected override void _Action(SPReviewPopupContentViewModel viewModel, SPReviewPopupContentLinkerModel? args)
    {
        _Api(new SpReviewPost(), null);
        viewModel.SpReviewPopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                if (answer == (int)SPReviewPopupViewModel.PopupState.Ok)
                    Rate(viewModel);
            },
        };
    }

    /// <summary>Leads to the game's page in the store. Where there is none, a word of thanks has to do.</summary>
    private static void Rate(SPReviewPopupContentViewModel viewModel)
    {
        if (ProjectSetting.HasAppStore)
            StoreRequestReviewManager.RequestStoreReview();
        else
            viewModel.ThanksPopup.ActionArgs = new();
    }
}

public sealed class SPReviewPopupLinkerModel : PopupLinkerModelBase;

public sealed class SPReviewPopupController : PlainPopupController<SPReviewPopupViewModel, SPReviewPopupLinkerModel>;

public sealed class SPReviewPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0, Ok = 1 }
}

public sealed class PlatformErrorPopupLinkerModel : PopupLinkerModelBase;

/// <summary>Tells that the platform's game services can't be reached.</summary>
public sealed class PlatformErrorPopupController : PlainPopupController<PlatformErrorPopupViewModel, PlatformErrorPopupLinkerModel>;

public sealed class PlatformErrorPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}
