/*
 * Changes the status of a player's board, with deletion as one more status. ChangePublic and
 * _OpenBoardDeletePopup choose the question, the new status and the text key, and Ask puts the
 * question. Only an Ok leads on to _ApiMyBoardChangeStatus, which sends the change, takes the new
 * list from the answer and reports the end in a popup.
 */
using Clubroom.Client.Analytics;
using static Clubroom.Client.Screens.Board.MyBoardConfirmPopupController;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

// Showing a board to others, hiding and deleting it.
public sealed partial class MyBoardContentController
{
    private void ChangePublic(BoardDetail board)
    {
        // A public board can only be hidden. For another one it matters whether some board is
        // public already: that one is then passed along, so that the popup can picture both.
        // _BoardList must be loaded by now.
        if ((BoardStatus)board.Status is BoardStatus.Public)
            Ask(board, MyBoardConfirmType.ChangePrivate, BoardStatus.Private, "マイボード非公開");
        else if (_BoardList!.Public is { } shown)
            Ask(board, MyBoardConfirmType.ChangePublicBoard, BoardStatus.Public, "マイボード変更", shown);
        else
            Ask(board, MyBoardConfirmType.ChangePublic, BoardStatus.Public, "マイボード公開");
    }

    private void _OpenBoardDeletePopup(BoardDetail board) => Ask(board, MyBoardConfirmType.Delete, BoardStatus.None, "削除");

    /// <param name="shown">The board that is public now, if another takes its place.</param>
    private void Ask(BoardDetail board, MyBoardConfirmType type, BoardStatus status, string texts, BoardDetail? shown = null) => _ViewModel.MyBoardConfirmPopup.ActionArgs = new()
    {
        ConfirmType = type,
        BoardTexture = () => _BoardList?.GetTexture(shown ?? board),
        ChangeBoardTexture = () => _BoardList?.GetTexture(board),
        OnComplete = answer =>
        {
            if ((MyBoardConfirmPopupViewModel.PopupState)answer is MyBoardConfirmPopupViewModel.PopupState.Ok)
                _ApiMyBoardChangeStatus(board, status, texts);
        },
    };

    private void _ApiMyBoardChangeStatus(BoardDetail board, BoardStatus status, string texts) =>
        _Api(new MyboardChangeStatusPost().Body(new() { BoardId = board.BoardId, Status = (int)status }), (answer, _) =>
        {
            KpiEvents.Send("myboard_publish", () => new Kpi.MyboardPublish { myboard_id = board.BoardId, publish_status = (int)status });
            // Runs only once the server has answered, so a failed deletion leaves the draft in
            // place.
            if (status is BoardStatus.None)
                MyBoardDraft.Drop(board.BoardId);
            _BoardList!.RefreshBoardDetail(answer.Boards);
            _UpdateScroll();
            // The texts argument is a part of the key, not a text to show: "削除" leads to
            // マイボードTOP_削除完了PU_説明文 for the body.
            _ViewModel.MyBoardCompletePopup.ActionArgs = new()
            {
                TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#マイボードTOP_{texts}完了PU_PU見出し]"),
                BodyLabel = LocalizeUtil.GetUILocalizeText($"[@#マイボードTOP_{texts}完了PU_説明文]"),
            };
        });
}
