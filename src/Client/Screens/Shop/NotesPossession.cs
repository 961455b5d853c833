/*
 * Shows the player's paid and free notes and leads on to the notes shop or to the list of
 * purchases with notes left. NotesPossession.Open starts a child controller, which reads the two
 * numbers and hands them, with the callbacks, to NotesPossessionPopupController. That popup only
 * displays and reports taps; the content controller decides what follows. Closing the shop passes
 * back whether anything was bought to whoever called Open.
 */
namespace Clubroom.Client.Screens.Shop;

public sealed class NotesPossessionContentLinkerModel
{
    /// <summary>Told, when the shop that was opened from here has closed, whether anything was bought.</summary>
    public Action<bool>? OnNotesShopPopupCompleted;
}

/// <summary>Tells how many notes there are, wherever the player asks.</summary>
public static class NotesPossession
{
    /// <summary>
    /// The callback is optional, and it reports on the shop alone: a player who just closes the
    /// popup causes no call.
    /// </summary>
    public static void Open(Action<bool>? onNotesShopPopupCompleted = null) => ChildController.Show(
        new NotesPossessionContentController { ActionArgs = new() { OnNotesShopPopupCompleted = onNotesShopPopupCompleted } }, R.Hierarchies.NotesPossessionContent);
}

public sealed class NotesPossessionContentViewModel : ViewModelBase
{
    /// <summary>
    /// Both popups belong to the one content, so the purchase list can be opened from the first
    /// popup's button without an answer to that popup.
    /// </summary>
    public NotesPossessionPopupController NotesPossessionPopup = new();
    public UnUsedPaidNotesPurchaseHistoryPopupController UnUsedPaidNotesPurchaseHistoryPopup = new();
}

/// <summary>The player's notes, with the ways to the shop and to the notes of each purchase.</summary>
public sealed class NotesPossessionContentController : Controller<NotesPossessionContentViewModel, NotesPossessionContentLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/Possession.prefab";

    /// <summary>
    /// The numbers are read once, as the arguments are built, so an open popup doesn't follow later
    /// changes of the balance.
    /// </summary>
    protected override void _Action(NotesPossessionContentViewModel viewModel, NotesPossessionContentLinkerModel? args) => viewModel.NotesPossessionPopup.ActionArgs = new()
    {
        PaidVirtualMoneyNum = VirtualMoneyInfo.GetPaidNotesNum(),
        FreeVirtualMoneyNum = VirtualMoneyInfo.GetFreeNotesNum(),
        ShowUnUsedPaidNotesPurchaseHistoryPopupAction = () => PurchaseHistory.OpenNotes(viewModel.UnUsedPaidNotesPurchaseHistoryPopup),
        OnComplete = answer =>
        {
            // Only the Ok answer goes on to the shop. The balance that the shop reports is dropped
            // here, and just the bought flag is passed on.
            if (answer == (int)NotesPossessionPopupViewModel.PopupState.Ok)
                NotesShop.Open((_, isBuy) => args?.OnNotesShopPopupCompleted?.Invoke(isBuy));
        },
    };
}

public sealed class NotesPossessionPopupLinkerModel : PopupLinkerModelBase
{
    public int PaidVirtualMoneyNum, FreeVirtualMoneyNum;
    public Action? ShowUnUsedPaidNotesPurchaseHistoryPopupAction;
}

public sealed class NotesPossessionPopupViewModel : PopupViewModelBase
{
    public string NotesSumLabel = "", FreeNotesSumLabel = "", PaidNotesSumLabel = "";
    public TapAction? UnUsedPaidNotesButton;

    /// <summary>
    /// These values are the answers that come back as integers in OnComplete, so they must match
    /// what the popup's buttons send.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class NotesPossessionPopupController : PopupControllerBase<NotesPossessionPopupViewModel, NotesPossessionPopupLinkerModel>
{
    protected override void _Action(NotesPossessionPopupViewModel viewModel, NotesPossessionPopupLinkerModel? args)
    {
        viewModel.NotesSumLabel = Util.NotesPossesion.GetNotesSumColoerText(args!.PaidVirtualMoneyNum, args.FreeVirtualMoneyNum);
        viewModel.PaidNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(args.PaidVirtualMoneyNum);
        viewModel.FreeNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(args.FreeVirtualMoneyNum);
        // Looks up the action at the tap, and does nothing if the opener gave none.
        viewModel.UnUsedPaidNotesButton = () => args.ShowUnUsedPaidNotesPurchaseHistoryPopupAction?.Invoke();
        _ShowPopup(viewModel, args);
    }
}
