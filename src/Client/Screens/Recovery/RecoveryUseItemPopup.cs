/*
 * Lets the player choose how many of one item to use, previews the result and has the server carry
 * it out. The base class drives it: _Action stores the value at opening in _Current, calls _Show
 * and opens the popup. The OK button goes to _Recover, which refuses, asks for confirmation or
 * calls _Send. Count keeps _UseNum within its limits and refreshes what depends on it. After an
 * answer, _Finish opens the result or the failure popup and closes this one.
 */
using Clubroom.Client.Analytics;
using Clubroom.Protocol.Rules;
using static Define.Recovery;

namespace Clubroom.Client.Screens.Recovery;

public sealed class RecoveryUseItemPopupLinkerModel : RecoveryUsePopupLinkerModel
{
    /// <summary>With how many the player has.</summary>
    public Item Item = new();

    /// <summary>
    /// Called in place of the result and failure popups when the server answers that the item has
    /// expired.
    /// </summary>
    public Action? ShowExpiredPopup;
}

public sealed class RecoveryUseItemPopupViewModel : RecoveryValuesViewModel
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string UseItemName = "";
    public string UseItemInfo = "";
    public ViewState UseItemInfo_State;
    public string UseSpecialItemInfo = "";
    public ViewState UseSpecialItemInfo_State;

    public ViewState UseNumContent_State;
    public string UseNum = "";
    public HoldButtonViewModel ButtonMinus = new(), ButtonPlus = new();
    public ViewState ButtonMinus_State, ButtonPlus_State;

    public ViewState DeadLineContent_State;
    public string DeadLineLAbel = "";
    public string CurrentUseItemNum = "";
    public string AfterUseItemNum = "";
    public TapAction? OkButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Restores stamina or SP with one or more items of a kind.</summary>
public sealed class RecoveryUseItemPopupController : RecoveryUsePopupController<RecoveryUseItemPopupViewModel, RecoveryUseItemPopupLinkerModel>
{
    private IMstItem _Record = null!;
    /// <summary>
    /// Changed by Count after the start value is set, and not below USE_ITEM_MIN.
    /// </summary>
    private int _UseNum;

    /// <summary>
    /// Worked out on each read, so it follows _UseNum: an effect of 20 used 3 times gives 60.
    /// </summary>
    private int Gain => RecoveryRules.EffectOf(_Record) * _UseNum;

    /// <summary>
    /// _Record must be set first, since ShowItem and Count both read it, and _UseNum must have its
    /// start value before Count clamps it.
    /// </summary>
    protected override void _Show()
    {
        _Record = Util.Item.GetMstItem(_Linker.Item);
        ShowItem((ItemType)_Linker.Item.ItemType);
        _UseNum = USE_ITEM_MIN;
        // A step of 0 leaves the number alone but fills the labels and button states.
        Count(0);
        _ViewModel.ButtonPlus.HoldTapAction = () => Count(1);
        _ViewModel.ButtonMinus.HoldTapAction = () => Count(-1);
        // Gain is read at the tap, not here, so the number chosen last counts.
        _ViewModel.OkButton = () => _Recover(Gain);
    }

    /// <summary>
    /// Runs straight from _Recover or later from the confirmation popup, and reads _UseNum at that
    /// time.
    /// </summary>
    protected override void _Send() => _Api(
        new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = _Linker.Item.ItemId, UseItemType = _Linker.Item.ItemType, UseNum = _UseNum }),
        (answer, _) =>
        {
            HeaderInfo.SetData(answer.HeaderData);
            // A refused recovery is not reported to the caller or to analytics, but _Finish still
            // runs to show the failure.
            if (answer.IsRecoverySuccess)
                Tell(answer);
            _Finish(answer.IsRecoverySuccess, new()
            {
                IsItemRecovery = true,
                ItemName = _Record.name ?? "",
                ItemData = answer,
                PossessionItemNum = _Linker.Item.ItemNum,
            });
        },
        error =>
        {
            // An expired item is an expected outcome: the player is told and this popup closes.
            // Other errors go to the common handler, without closing it here.
            if (error.Code != RvbExceptionCode.ITEM_EXPIRED_CODE)
            {
                RvbExceptionManager.ThrowException(error);
                return;
            }
            _Linker.ShowExpiredPopup?.Invoke();
            _ClosePopup(_ViewModel);
        });

    private void ShowItem(ItemType type)
    {
        // A present is eaten whole, and has more to say.
        var isPresent = type == ItemType.EventWhiteDayPresent;
        _ViewModel.ItemThumbnail.SetItem(_Linker.Item, showCount: false);
        _ViewModel.UseItemName = _Record.name ?? "";
        // Both texts get the same description; the states below decide which one is seen.
        _ViewModel.UseItemInfo = _ViewModel.UseSpecialItemInfo = _Record.description ?? "";
        _ViewModel.UseItemInfo_State = _ViewModel.UseNumContent_State = ViewStateUtil.IsVisible(!isPresent);
        _ViewModel.UseSpecialItemInfo_State = ViewStateUtil.IsVisible(isPresent);
        _ViewModel.DeadLineContent_State = ViewStateUtil.IsVisible(type is ItemType.LimitedStagePoint or ItemType.LimitedStamina);
        _ViewModel.DeadLineLAbel = Util.Date.Until(_Record.endAt);
        _ViewModel.CurrentUseItemNum = Util.String.GetSeparatedNum(_Linker.Item.ItemNum);
    }

    private void Count(int by)
    {
        var most = Math.Min(USE_ITEM_MAX, _Linker.Item.ItemNum);
        // With 3 items owned and a higher USE_ITEM_MAX, a step up from 3 gives 4 and is clamped
        // back to 3. The inner Max keeps the upper bound from falling below the lower one, for
        // which Math.Clamp would throw.
        _UseNum = Math.Clamp(_UseNum + by, USE_ITEM_MIN, Math.Max(USE_ITEM_MIN, most));
        _ViewModel.UseNum = $"{_UseNum}";
        _ViewModel.AfterUseItemNum = Util.String.GetSeparatedNum(_Linker.Item.ItemNum - _UseNum);
        _ViewModel.ShowAfter(_Linker.Kind, _Current + Gain);
        _ViewModel.ButtonMinus_State = ViewStateUtil.IsEnable(_UseNum > USE_ITEM_MIN);
        // Plus also stops once the previewed value reaches MAX_NUM. The last step may pass it: at
        // 10 below with an effect of 20, a single item already disables the button.
        _ViewModel.ButtonPlus_State = ViewStateUtil.IsEnable(_UseNum < most && _Current + Gain < MAX_NUM);
    }

    private void Tell(RecoverypopupItemRecoveryContents answer)
    {
        // Takes the number the server says was used, not the number asked for.
        var used = Item.Create(_Linker.Item.ItemId, _Linker.Item.ItemType, answer.UsedNum);
        // The value before is derived from the answer: 130 after a recovery of 30 gives 100.
        _SendEvent((ItemType)used.ItemType, used.ItemId, answer.RecoveryAfterNum - answer.RecoveryNum, answer.RecoveryAfterNum);
        KpiEvents.Send("item_update", () => new Kpi.ItemUpdate(used, isConsume: true));
        _Linker.OnRecovery?.Invoke(used);
        _Linker.Kind.ScheduleNotification();
    }
}
