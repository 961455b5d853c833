/*
 * Runs the steps behind the board's buttons: taking an offer, filling a slot, looking at or
 * collecting one, taking one back, and the history. Each flow hands a popup its ActionArgs, and
 * the popup's callbacks carry the flow on. Those that change the board finish in
 * _ChangeTradeContent, with content from the server's answer or, through LookAgain, from a new
 * request. The history leaves the board as it is.
 */
using static Clubroom.Client.Screens.Profile.TradeDefine;

namespace Clubroom.Client.Screens.Profile;

// What the buttons on the board lead to. Each ends on the tab where it began, with the board as it is then.
public sealed partial class TradeContentController
{
    /// <summary>
    /// On success the result goes to the completion popup and the new content to the offers tab. On
    /// an error the shown board may be out of date, so it is fetched again once the failure message
    /// is closed.
    /// </summary>
    private void Take(TradeInfo offer) => _ViewModel.TradeConfirmPopup.ActionArgs = new()
    {
        TradeInfo = offer,
        TodayRemainNum = Board.TodayRemainTradeNum,
        ShowTradeCompletePopupAction = result => _ViewModel.TradeCompletePopup.ActionArgs = result,
        InitTradeContentAction = content => _ChangeTradeContent(State.TradeList, content),
        TradeErrorAction = () => Tell(SystemMessageState.Failure, () => LookAgain(State.TradeList)),
    };

    /// <summary>
    /// The item selection is a second popup, opened from the first with the wish entered so far.
    /// Its lambda reads Board when it is called, not when the slot was tapped. The tab is redrawn
    /// after the completion message has been closed.
    /// </summary>
    private void PutUp(int slot) => _ViewModel.TradeSettingPopup.ActionArgs = new()
    {
        SlotNum = slot,
        SkillCharacterItems = Board.SkillCharacterItems,
        SkillInstrumentItems = Board.SkillInstrumentItems,
        ShowItemSelectPopup = wish => _ViewModel.TradeItemSelectPopup.ActionArgs = new()
        {
            SettingPopupData = wish,
            SettingList = Board.SettingList,
            SkillCharacterItems = Board.SkillCharacterItems,
            SkillInstrumentItems = Board.SkillInstrumentItems,
        },
        SettingCompleteAction = content => Tell(SystemMessageState.SettingComplete, () => _ChangeTradeContent(State.TradeSetting, content)),
    };

    /// <param name="isComplete">The offer is used up: what has come for it is collected when the popup closes.</param>
    private void ShowState(TradeInfo slot, bool isComplete) => _Api(new TradeDetailslotNumGet().Path(slot.SlotNum), (answer, _) => _ViewModel.TradeStatePopup.ActionArgs = new()
    {
        TradeInfo = answer.TradeInfo!,
        HistoryList = answer.HistoryList,
        OnComplete = _ =>
        {
            // A used-up slot is collected by this request, and its answer already holds the new
            // board, so no further fetch is needed.
            if (isComplete)
                _Api(new TradeCompletePost().Body(new() { SlotNum = slot.SlotNum }), (board, _) => _ChangeTradeContent(State.TradeSetting, board.TradeContent!));
            // Others may have taken some since the tab was opened.
            else if (answer.TradeInfo!.RemainNum != slot.RemainNum)
                LookAgain(State.TradeSetting);
        },
    });

    /// <summary>
    /// Two popups and one request in a row: confirm, remove on the server, then show the item that
    /// came back. The board is redrawn when that last popup closes.
    /// </summary>
    private void TakeBack(TradeInfo slot) => _ViewModel.TradeSettingCancelPopup.ActionArgs = new()
    {
        TradeInfo = slot,
        OnComplete = answer =>
        {
            // Closing the popup with another answer than Ok leaves the slot untouched and sends
            // nothing.
            if (answer != (int)TradeSettingCancelPopupViewModel.PopupState.Ok)
                return;
            // With TRADE_NOT_UNDO_CODE the slot stays on the server, so the player is told and the
            // tab is then loaded anew to show its present state.
            _Api(new TradeRemovePost().Body(new() { SlotNum = slot.SlotNum }), (back, _) => _ViewModel.TradeSettingCancelCompletePopup.ActionArgs = new()
            {
                Item = back.RemoveItem!,
                OnComplete = _ => _ChangeTradeContent(State.TradeSetting, back.TradeContent!),
            }, _ => Tell(SystemMessageState.CancelFailure, () => LookAgain(State.TradeSetting)), RvbExceptionCode.TRADE_NOT_UNDO_CODE);
        },
    };

    private void ShowHistory() => _Api(new TradeHistoryGet(), (answer, _) => _ViewModel.TradeHistoryPopup.ActionArgs = new() { HistoryList = answer.HistoryList });

    /// <summary>
    /// Takes just the TradeContent from the answer; _ChangeTradeContent puts it into the _Response
    /// already held, so Board follows.
    /// </summary>
    private void LookAgain(State state) => _Api(new TradeGet(), (answer, _) => _ChangeTradeContent(state, answer.TradeContent!));

    /// <summary>
    /// The next step waits in OnComplete and runs whatever the message popup was answered with.
    /// </summary>
    private void Tell(SystemMessageState message, Action then) => _ViewModel.TradeSystemMessagePopup.ActionArgs = new() { State = message, OnComplete = _ => then() };
}
