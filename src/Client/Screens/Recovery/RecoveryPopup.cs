/*
 * Lists the ways to restore stamina or SP. The controller asks the server for the player's
 * recovery items, makes a panel of each, and adds panels for the offers in master data that notes
 * can buy. It restores nothing itself: a tap hands the choice, with a callback that closes this
 * list, to one of the two delegates in the linker model. RecoveryPopupContentController supplies
 * those delegates and starts the popup by assigning ActionArgs. It may do so again while the list
 * is open, and then the same view model is filled anew.
 */
namespace Clubroom.Client.Screens.Recovery;

public sealed class RecoveryPopupLinkerModel : PopupLinkerModelBase
{
    public bool IsRecoveryStamina;
    public bool IsBoost;
    public bool IsShowDeficiency;
    /// <summary>
    /// IsRecoveryStamina decides which of the two counts as the cost of one play; the other is
    /// ignored.
    /// </summary>
    public int UseStamina, UseSp;
    public int ChallengeNum;
    /// <summary>
    /// Shown in place of ChallengeNum when SP is restored for a boost; it plays no part in working
    /// out what is missing.
    /// </summary>
    public int BoostRate;

    /// <summary>Given an item, and what closes this popup.</summary>
    public Action<Item, Action?>? ShowUseRecoveryItemPopup;

    /// <summary>Given what notes buy, stamina or SP, and what closes this popup.</summary>
    public Action<MstVirtualStaminaRecoveries?, MstVirtualSpRecoveries?, Action?>? ShowUseRecoveryNotePopup;
}

public sealed class RecoveryPopupViewModel : PopupViewModelBase
{
    public ViewState StaminaLabel_State, SpLabel_State;
    public ViewState StaminaValueLabel_State, SpValueLabel_State;
    public string CurrentNum = "";
    public string MaxNum = "";

    public ViewState StaminaCautionContent_State;
    public ViewState StaminaChallengeContent_State;
    public string StaminaChallengeNum = "";
    public string DeficientStaminaNum = "";

    public ViewState SpCautionContent_State;
    public ViewState SpChallengeCount_State;
    public ViewState BoostCount_State;
    public string SpChallengeNum = "";
    public string DeficientSpNum = "";

    public RvbScrollViewModel<UseItemPanelViewModel> UseItemScroll = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Something that can be used up at once.</summary>
public sealed class UseItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemName = "";
    public string ItemInfo = "";
    public TapAction? UseItemButton;
    public ViewState DeadLineContent_State;
    public string DeadLineLabel = "";
}

/// <summary>Lists what restores stamina or SP: the player's items, then what notes buy.</summary>
public sealed class RecoveryPopupController : PopupControllerBase<RecoveryPopupViewModel, RecoveryPopupLinkerModel>
{
    private RecoveryPopupViewModel _ViewModel = null!;
    private RecoveryPopupLinkerModel _Linker = null!;

    /// <summary>
    /// Made on each read, so it follows the linker of the latest _Action.
    /// </summary>
    private RecoveryKind Kind => new(_Linker.IsRecoveryStamina);

    /// <summary>How much the player lacks; below 0 if there is more than enough.</summary>
    private int Deficiency => (_Linker.IsRecoveryStamina ? _Linker.UseStamina : _Linker.UseSp) * _Linker.ChallengeNum - Kind.Current;

    /// <summary>
    /// Labels are set at once, but the popup opens from the callback of the request, so the player
    /// does not see it before the list is filled.
    /// </summary>
    protected override void _Action(RecoveryPopupViewModel viewModel, RecoveryPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (viewModel.StaminaLabel_State, viewModel.SpLabel_State) = (viewModel.StaminaValueLabel_State, viewModel.SpValueLabel_State) = Kind.States;
        // At most one of the two cautions is visible, and neither if the screen did not ask for a
        // certain amount.
        viewModel.StaminaCautionContent_State = ViewStateUtil.IsVisible(_Linker.IsShowDeficiency && _Linker.IsRecoveryStamina);
        viewModel.SpCautionContent_State = ViewStateUtil.IsVisible(_Linker.IsShowDeficiency && !_Linker.IsRecoveryStamina);
        _Api(new RecoverypopupPost().Body(new() { IsRecoveryStamina = _Linker.IsRecoveryStamina }), (answer, _) => Show(answer.RecoveryItemList));
    }

    private void Show(ItemList[] owned)
    {
        ShowValues();
        // The view model outlives a recovery, so a refilled list would otherwise keep the old
        // scroll position.
        _ViewModel.UseItemScroll.ScrollPositon = 0;
        // Items the player already has come first, in the order of the answer, and offers for
        // notes follow.
        _ViewModel.UseItemScroll.List = [.. owned.Select(ItemPanel), .. _Linker.IsRecoveryStamina ? StaminaForNotes() : SpForNotes()];
        // After a recovery that was not enough, the popup still stands.
        if (!_ViewModel.IsShow)
            _ShowPopup(_ViewModel, _Linker);
    }

    /// <summary>
    /// Reads the current value again, so a second call after a recovery shows what is still
    /// missing. With a cost of 10, 3 plays and 12 in hand, Deficiency is 10 * 3 - 12 = 18. With 40
    /// in hand it is -10, which is written to the text as it is.
    /// </summary>
    private void ShowValues()
    {
        _ViewModel.CurrentNum = Util.String.GetSeparatedNum(Kind.Current);
        _ViewModel.MaxNum = $"{Kind.Max}";
        if (_Linker.IsRecoveryStamina)
        {
            (_ViewModel.StaminaChallengeNum, _ViewModel.DeficientStaminaNum) = ($"{_Linker.ChallengeNum}", $"{Deficiency}");
            // The SP texts keep their old values here; _Action has hidden the SP caution in this
            // case.
            return;
        }
        _ViewModel.SpChallengeCount_State = ViewStateUtil.IsVisible(!_Linker.IsBoost);
        _ViewModel.BoostCount_State = ViewStateUtil.IsVisible(_Linker.IsBoost);
        // A boost changes the number shown, while Deficiency multiplies by ChallengeNum in both
        // cases.
        _ViewModel.SpChallengeNum = $"{(_Linker.IsBoost ? _Linker.BoostRate : _Linker.ChallengeNum)}";
        _ViewModel.DeficientSpNum = $"{Deficiency}";
    }

    /// <summary>
    /// The item made here carries the number owned, which the thumbnail shows and the next popup
    /// uses as its upper limit. The deadline text is filled for any type, but stays hidden for the
    /// two plain recovery types.
    /// </summary>
    private UseItemPanelViewModel ItemPanel(ItemList owned)
    {
        var item = Item.Create(owned.ItemId, owned.ItemType, owned.ItemNum);
        var record = Record(owned);
        return new()
        {
            ItemName = record.name ?? "",
            ItemInfo = record.description ?? "",
            ItemThumbnail = new(item, showCount: true),
            DeadLineContent_State = ViewStateUtil.IsVisible((ItemType)owned.ItemType is not (ItemType.StaminaRecovery or ItemType.SPRecovery)),
            DeadLineLabel = Util.Date.Until(record.endAt),
            UseItemButton = () => _Linker.ShowUseRecoveryItemPopup?.Invoke(item, Close),
        };
    }

    /// <summary>
    /// The two plain types name their table themselves. Any other type is looked up in an event
    /// table, and there the kind of this popup decides between stamina and SP.
    /// </summary>
    private IMstItem Record(ItemList owned) => (ItemType)owned.ItemType switch
    {
        ItemType.StaminaRecovery => MasterUtil.Get<MstItemStaminaRecoveries>(owned.ItemId),
        ItemType.SPRecovery => MasterUtil.Get<MstItemSpRecoveries>(owned.ItemId),
        _ when _Linker.IsRecoveryStamina => MasterUtil.Get<MstItemEventStaminaRecoveries>(owned.ItemId),
        _ => MasterUtil.Get<MstItemEventSpRecoveries>(owned.ItemId),
    };

    /// <summary>
    /// Offers the whole table, unlike SP. The offer goes in the first argument and null in the
    /// second, which is how the next popup knows what is bought.
    /// </summary>
    private IEnumerable<UseItemPanelViewModel> StaminaForNotes() => MasterUtil.GetTable<MstVirtualStaminaRecoveries>()
        .Select(offer => NotesPanel(offer, () => _Linker.ShowUseRecoveryNotePopup?.Invoke(offer, null, Close)));

    /// <summary>Of SP only what is enough at once is offered, or the most there is.</summary>
    private IEnumerable<UseItemPanelViewModel> SpForNotes()
    {
        var offers = MasterUtil.GetTable<MstVirtualSpRecoveries>();
        // With 30 missing and effects of 10, 50 and 100, least is 30 and the last two are offered.
        // With 150 missing it is capped at 100, so the largest offer remains instead of an empty
        // list. Without a needed amount it is 0. Max throws on an empty table, so the table needs
        // a row when a deficiency is shown.
        var least = _Linker.IsShowDeficiency ? Math.Min(Deficiency, offers.Max(offer => offer.effect)) : 0;
        return offers.Where(offer => offer.effect >= least).Select(offer => NotesPanel(offer, () => _Linker.ShowUseRecoveryNotePopup?.Invoke(null, offer, Close)));
    }

    private static UseItemPanelViewModel NotesPanel(IMstItem offer, TapAction use)
    {
        var panel = new UseItemPanelViewModel
        {
            ItemName = offer.name ?? "",
            ItemInfo = offer.description ?? "",
            DeadLineContent_State = ViewState.Invisible,
            UseItemButton = use,
        };
        // Takes the notes held at this moment, so the list has to be built again after notes are
        // bought.
        panel.ItemThumbnail.SetRecoveryNotesItem(offer.rarity, VirtualMoneyInfo.GetTotalNotesNum());
        return panel;
    }

    /// <summary>
    /// Handed on with each choice, so that the popups that follow can close this list once the
    /// recovery is done.
    /// </summary>
    private void Close() => _ClosePopup(_ViewModel);
}
