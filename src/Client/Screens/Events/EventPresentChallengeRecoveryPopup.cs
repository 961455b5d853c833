/*
 * Shows an item beside the number of challenges before and after its use, all taken from the
 * linker, and optionally an OK button.
 */
namespace Clubroom.Client.Screens.Events;

public sealed class EventPresentChallengeRecoveryPopupLinkerModel : PopupLinkerModelBase
{
    public Item ItemInfo = new();
    public ChallengeCountInfo Info = new();

    /// <summary>Offer to go to the event.</summary>
    public bool IsOkButtonShow = true;
}

public sealed class EventPresentChallengeRecoveryPopupViewModel : PopupViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string BeforeChallengeNum = "";
    public string AfterChallengeNum = "";
    public ViewState OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Tells how many more times the player can play in an event, thanks to an item.</summary>
public sealed class EventPresentChallengeRecoveryPopupController
    : PopupControllerBase<EventPresentChallengeRecoveryPopupViewModel, EventPresentChallengeRecoveryPopupLinkerModel>
{
    protected override void _Action(EventPresentChallengeRecoveryPopupViewModel viewModel, EventPresentChallengeRecoveryPopupLinkerModel? args)
    {
        viewModel.ItemThumbnail.SetItem(args!.ItemInfo, showCount: true);
        // Both numbers arrive ready in Info and nothing is added up here: a BeforeValue of 2 and
        // an AfterValue of 5 are shown as they are.
        viewModel.BeforeChallengeNum = $"{args.Info.BeforeValue}";
        viewModel.AfterChallengeNum = $"{args.Info.AfterValue}";
        // The linker offers the button by default, so a caller that only wants to inform has to
        // set IsOkButtonShow to false.
        viewModel.OkButton_State = ViewStateUtil.IsVisible(args.IsOkButtonShow);
        _ShowPopup(viewModel, args);
    }
}
