/*
 * Offers four buttons that open the notes popups with made-up purchases, so that they can be seen
 * without real ones. Each button assigns new ActionArgs to a popup or calls NotesPossession.Open,
 * and Make builds the ten purchases that the two list popups need.
 */
using System.Globalization;

namespace Clubroom.Client.Screens.Shop;

public sealed class NotesPossessionSampleViewModel : ViewModelBase
{
    public TapAction? OpenPopupButton01, OpenPopupButton02, OpenPopupButton03, OpenPopupButton04;
    public NotesExpiredPopupController NotesExpiredPopup = new();
    public NotesExpireUpClosePopupController NotesExpireUpClosePopup = new();
    public NotesLimitOverPopupController NotesLimitOverPopup = new();
}

/// <summary>Shows what players see only half a year after a purchase.</summary>
public sealed class NotesPossessionSampleController : Controller<NotesPossessionSampleViewModel>
{
    protected override void _Action(NotesPossessionSampleViewModel viewModel)
    {
        viewModel.OpenPopupButton01 = () => NotesPossession.Open();
        viewModel.OpenPopupButton02 = () => viewModel.NotesExpiredPopup.ActionArgs = new()
        {
            PaidNotesHistoryList = Make(n => new()
            {
                PurchaseDateTime = "2020-06-01 23:59",
                ExpirationDateTime = "2021-01-01 23:59",
                IsExpired = true,
            }),
            ShowNotesPossessionContent = () => NotesPossession.Open(),
        };
        // The limits run from 0 to 9,000 seconds, which covers minutes and hours: n = 1 shows 0
        // minutes, n = 4 shows 50 minutes and n = 10 shows 2 hours. Even entries were bought at
        // midnight and odd ones now, so the order button has something to sort.
        viewModel.OpenPopupButton03 = () => viewModel.NotesExpireUpClosePopup.ActionArgs = new()
        {
            PaidNotesHistoryList = Make(n => new()
            {
                PurchaseDateTime = (n % 2 == 0 ? DateTime.Today : DateTime.Now).ToString(CultureInfo.InvariantCulture),
                ExpirationDateTime = "2021-07-14 23:59",
                LimitSeconds = 1000 * (n - 1),
            }),
            ShowNotesPossessionContent = () => NotesPossession.Open(),
        };
        viewModel.OpenPopupButton04 = () => viewModel.NotesLimitOverPopup.ActionArgs = new();
    }

    private static PaidNotesHistory[] Make(Func<int, PaidNotesHistory> make) => [.. Enumerable.Range(1, 10).Select(n =>
    {
        // The callback sets dates and state; the note numbers set afterwards win over any that it
        // gives. For n = 3 that means 3 notes left of 9.
        var notes = make(n);
        (notes.RemainingNotesNum, notes.TotalNotesNum) = (n, n * n);
        return notes;
    })];
}
