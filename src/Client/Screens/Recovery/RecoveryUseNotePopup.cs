/*
 * Restores stamina or SP for notes, or leads to the notes shop if the player has too few. _Show
 * copies the chosen offer into _Offer, so later steps need not care which master table it came
 * from. ShowNotes compares its cost with the notes in hand and runs again when the shop reports
 * back. The OK button goes through _Recover in the base class to _Send, which refreshes the header
 * and the notes balance before the outcome is reported and shown.
 */
using Clubroom.Client.Screens.Shop;

namespace Clubroom.Client.Screens.Recovery;

public sealed class RecoveryUseNotePopupLinkerModel : RecoveryUsePopupLinkerModel
{
    /// <summary>What is bought: one of these two, by the kind.</summary>
    public MstVirtualStaminaRecoveries? StaminaNotesData;
    /// <summary>
    /// Read only if StaminaNotesData is null.
    /// </summary>
    public MstVirtualSpRecoveries? SPNotesData;

    /// <summary>Told whether notes were bought.</summary>
    public Action<bool>? OnNotesShopPopupCompleted;
}

public sealed class RecoveryUseNotePopupViewModel : RecoveryValuesViewModel
{
    public string StaminaConfirmLabel = "", SpConfirmLabel = "";
    public ViewState StaminaConfirmLabel_State, SpConfirmLabel_State;
    public TapAction? OkButton, ShopButton;
    public ViewState OkButton_State, ShopButton_State;

    public string CurrentNoteNum = "";
    /// <summary>
    /// Exactly one of each group is visible after ShowNotes: two states for the notes now, three
    /// for the notes afterwards.
    /// </summary>
    public ViewState CurrentNoteNum_State, CurrentNoteOverNum_State;
    public string AfterNoteNum = "";
    public ViewState AfterNoteNum_State, AfterNoteOverNum_State, AfterNoteLackNum_State;
    public ViewState DeficiencyCautionContent_State;
    public NotesLimitOverPopupController NotesLimitOverPopup = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Restores stamina or SP with notes, or tells how to get more of them.</summary>
public sealed class RecoveryUseNotePopupController : RecoveryUsePopupController<RecoveryUseNotePopupViewModel, RecoveryUseNotePopupLinkerModel>
{
    /// <summary>
    /// The highest number of notes shown in digits; above it the "over" state takes the place of
    /// the number.
    /// </summary>
    private const int NOTE_SHOW_LIMIT = 9_999_999;

    private (int Id, string? Name, int Cost, int Effect) _Offer;

    protected override void _Show()
    {
        // Stamina wins if both are set. If neither is, the offer is all default values, with a
        // cost and an effect of 0.
        _Offer = _Linker.StaminaNotesData is { } stamina
            ? (stamina.id, stamina.name, stamina.noteUse, stamina.effect)
            : _Linker.SPNotesData is { } sp ? (sp.id, sp.name, sp.noteUse, sp.effect) : default;
        (_ViewModel.StaminaConfirmLabel_State, _ViewModel.SpConfirmLabel_State) = _Linker.Kind.States;
        // Both questions are filled, and the states above show the one that fits the kind.
        _ViewModel.StaminaConfirmLabel = Question("スタミナ");
        _ViewModel.SpConfirmLabel = Question("SP");
        ShowNotes();
        _ViewModel.ShowAfter(_Linker.Kind, _Current + _Offer.Effect);
        _ViewModel.OkButton = () => _Recover(_Offer.Effect);
        // Runs whether or not something was bought, so the balance and buttons are refreshed
        // first. The owner is told afterwards, and after a purchase it rebuilds the list behind.
        _ViewModel.ShopButton = () => NotesShop.Open((_, isBuy) =>
        {
            ShowNotes();
            _Linker.OnNotesShopPopupCompleted?.Invoke(isBuy);
        }, _Offer.Cost);
    }

    /// <summary>
    /// The id comes from one of two tables, so the kind is sent along to tell which.
    /// </summary>
    protected override void _Send() => _Api(
        new RecoverypopupNotesRecoveryPost().Body(new() { UseItemId = _Offer.Id, IsRecoveryStamina = _Linker.IsRecoveryStamina }),
        (answer, _) =>
        {
            HeaderInfo.SetData(answer.HeaderData);
            _Linker.Kind.ScheduleNotification();
            // The outcome waits for the new balance, because PossessionItemNum is read from it
            // inside the callback.
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
            {
                if (answer.IsRecoverySuccess)
                    Tell(answer);
                _Finish(answer.IsRecoverySuccess, new()
                {
                    ItemName = _Offer.Name ?? "",
                    NotesData = answer,
                    PossessionItemNum = VirtualMoneyInfo.GetTotalNotesNum(),
                });
            });
        },
        error =>
        {
            // This error opens a popup of its own on top, and the present one is not closed.
            if (error.Code == RvbExceptionCode.PAID_STONE_EXPIRED_CODE)
                _ViewModel.NotesLimitOverPopup.ActionArgs = new();
            else
                RvbExceptionManager.ThrowException(error);
        });

    private string Question(string kind) => LocalizeUtil.GetUILocalizeText($"[@#回復ポップアップ_回復ノーツ使用PU_本文：{kind}]", $"{_Offer.Cost}");

    private void ShowNotes()
    {
        var total = VirtualMoneyInfo.GetTotalNotesNum();
        // Below 0 if the notes do not suffice: 50 in hand at a cost of 80 gives -30, which shows
        // the lack, the caution and the shop button and hides OK. Exactly 50 at a cost of 50 gives
        // 0, and OK stays.
        var after = total - _Offer.Cost;
        _ViewModel.CurrentNoteNum = Util.String.GetSeparatedNum(total);
        _ViewModel.CurrentNoteNum_State = ViewStateUtil.IsVisible(total <= NOTE_SHOW_LIMIT);
        _ViewModel.CurrentNoteOverNum_State = ViewStateUtil.IsVisible(total > NOTE_SHOW_LIMIT);
        _ViewModel.AfterNoteNum = Util.String.GetSeparatedNum(after);
        // The two numbers are judged apart: 10,000,050 notes at a cost of 100 show "over" for now,
        // but digits for the 9,999,950 left.
        _ViewModel.AfterNoteNum_State = ViewStateUtil.IsVisible(after is >= 0 and <= NOTE_SHOW_LIMIT);
        _ViewModel.AfterNoteOverNum_State = ViewStateUtil.IsVisible(after > NOTE_SHOW_LIMIT);
        _ViewModel.AfterNoteLackNum_State = _ViewModel.DeficiencyCautionContent_State = _ViewModel.ShopButton_State = ViewStateUtil.IsVisible(after < 0);
        _ViewModel.OkButton_State = ViewStateUtil.IsVisible(after >= 0);
    }

    private void Tell(RecoverypopupNotesRecoveryContents answer)
    {
        // The value before is the one from when the popup opened; the value after is read from
        // Kind now, once _Send has set the header data.
        _SendEvent(_Linker.IsRecoveryStamina ? ItemType.StaminaNotes : ItemType.SPNotes, _Offer.Id, _Current, _Linker.Kind.Current);
        // Null tells the caller that notes were used and no item.
        _Linker.OnRecovery?.Invoke(null);
    }
}
