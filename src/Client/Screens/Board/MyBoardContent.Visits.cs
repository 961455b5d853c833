/*
 * Leads from the player's own boards to those of others and handles likes given and received. The
 * history and the list of other boards open one through Visit, while the search brings its own
 * result; both ways meet in ShowIfPublic, which opens a public board as a preview in the editor
 * and a notice otherwise. An open list leaves its closing action in _CloseList, which is called
 * once the other board is laid out and cleared when the list ends. Leaving for a profile packs the
 * board or list into the way back.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Profile;
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Board;

// Visiting the boards of others, and likes on both sides.
public sealed partial class MyBoardContentController
{
    /// <summary>Closes the list that led to a board.</summary>
    private Action? _CloseList;

    private LikeNews News => new(_ViewModel.MyBoardReceiveGoodPopup, _ViewModel.ItemLimitOverPopup);

    /// <summary>
    /// With no new likes it goes straight on; otherwise the next step waits until the news has been
    /// told, and the response must then carry MedalInfo.
    /// </summary>
    private void _OpenReceiveGoodPopup(MyboardContents response, Action then)
    {
        if (response.ReceiveGoodNum == 0)
            then();
        else
            News.Tell(ContentId.MyBoard, response.ReceiveGoodNum, response.MedalInfo!, _ => then());
    }

    /// <summary>
    /// A profile opened from here is given neither board nor list, so its way back leads to the
    /// player's boards without reopening the history.
    /// </summary>
    private void _OpenGoodHistoryPopup(Action? onComplete) => _Api(new MyboardGoodHistoryGet(), (answer, _) => _ViewModel.MyBoardGoodHistoryPopup.ActionArgs = new()
    {
        HistoryData = answer,
        OnComplete = _ => LeaveList(onComplete),
        OpenBoard = Visit,
        OpenProfile = id => _ChangeProfileContent(id, null, null),
        SetClosePopupAction = close => _CloseList = close,
    });

    /// <param name="popupData">The list as it was left; none: a new one.</param>
    private void _OpenOtherPeepingPopup(Action? onComplete, MyBoardOtherPeepingPopupController.PeepingPopupData? popupData)
    {
        // Without a list, one is fetched and the method calls itself with it, so the second pass
        // goes on below. A list brought back from a profile is shown as it was, with no new
        // request.
        if (popupData is null)
        {
            _Api(new MyboardUserGet(), (answer, _) => _OpenOtherPeepingPopup(onComplete, new() { Response = answer }));
            return;
        }
        _ViewModel.MyBoardOtherPeepingPopup.ActionArgs = new()
        {
            PeepingData = popupData,
            OnComplete = _ => LeaveList(onComplete),
            OpenSerchPopup = () => Search(popupData.Response.UserId),
            OpenBoard = Visit,
            OpenProfile = (id, list) => _ChangeProfileContent(id, null, list),
            SetClosePopupAction = close => _CloseList = close,
        };
    }

    /// <summary>The board opens once the popup is gone: its end would unlock the input too early.</summary>
    private void Search(int ownId)
    {
        // Shared by the two callbacks below: the first fills it when a board is found, the second
        // reads it at the popup's end. It stays null if the player leaves without a result, and
        // then nothing opens.
        MyboardUseruserIdBoardContents? found = null;
        _ViewModel.SerchUserContent.ActionArgs = new()
        {
            SerchType = SerchUserPopupController.SerchType.MyBoard,
            UserId = ownId,
            OnCompleteAction = board => found = (MyboardUseruserIdBoardContents)board,
            OnComplete = _ =>
            {
                if (found is not null)
                    ShowIfPublic(found);
            },
        };
    }

    private void LeaveList(Action? then)
    {
        // Cleared before the next step runs, as that step may open another list, whose closing
        // action would otherwise be wiped out.
        _CloseList = null;
        then?.Invoke();
    }

    /// <summary>
    /// A failed request goes to TellWhyNot, so ShowIfPublic only sees boards that were really
    /// delivered.
    /// </summary>
    private void Visit(int userId) => _Api(new MyboardUseruserIdBoardGet().Path(userId), (answer, _) => ShowIfPublic(answer), TellWhyNot);

    private void ShowIfPublic(MyboardUseruserIdBoardContents board)
    {
        // Checked here for both ways in, because a player can be found without having a public
        // board.
        if ((BoardStatus)board.BoardStatus is BoardStatus.Public)
            _ChangeOtherBoard(board);
        else
            _ViewModel.MyBoardPrivateBoardPopup.ActionArgs = new();
    }

    /// <summary>The other player has been banned, or is gone.</summary>
    private void TellWhyNot(RvbExceptionModel error) => _ViewModel.BanUserPopup.ActionArgs = new();

    /// <summary>
    /// Opens the board through the same editor as the player's own, as a preview. The peepingData
    /// object is shared by the callbacks below and goes along to a profile and back, so what they
    /// change in it is still there on return.
    /// </summary>
    private void _ChangeOtherBoard(MyboardUseruserIdBoardContents peepingData) => StartEditor(new()
    {
        EditType = EditType.PreviewOther,
        LayoutData = MyBoardLayoutData.ConvertLayoutFromJson(peepingData.LayoutData),
        PeepingData = peepingData,
        OnCompleteLayout = () =>
        {
            // The list stays up until the board is laid out. There is none to close when the board
            // was reached on the way back from a profile.
            _CloseList?.Invoke();
            ShowEditor(() => { });
        },
        OnCompleteEdit = (_, _, complete) => _ChangeTop(complete),
        OpenGoodHistoryPopup = _OpenGoodHistoryPopup,
        OpenOtherPeepingPopup = complete => _OpenOtherPeepingPopup(complete, null),
        OnSendGood = (id, complete, closed) => _ApiSendGood(id, answer =>
        {
            // Notes the like in the shared data before the editor hears of it: a board reopened
            // after a visit to a profile then knows that it has been liked and has the new total,
            // and the emptied ToastInfo brings no old messages along.
            peepingData.IsSendGood = true;
            (peepingData.TotalGoodNum, peepingData.ToastInfo) = (answer.TotalGoodNum, []);
            complete(answer);
        }, closed),
        OnChangeProfileContent = id => _ChangeProfileContent(id, peepingData, null),
        BackActionOnOtherBoard = _Linker.BackActionOnOtherBoard,
    });

    /// <summary>
    /// Sends a like and sees to it that closed is passed on either way: on success to TellIfFull,
    /// once the thank-you popup has ended, and on failure it is called at once. onComplete runs on
    /// success only, before that popup opens.
    /// </summary>
    private void _ApiSendGood(int targetUserId, Action<MyboardGooduserIdSendContents> onComplete, Action closed) =>
        _Api(new MyboardGooduserIdSendPost().Path(targetUserId), (answer, _) =>
        {
            KpiEvents.Send("myboard_good", () => new Kpi.MyboardGood { target_user_id = targetUserId });
            onComplete(answer);
            _ViewModel.MyBoardSendGoodPopup.ActionArgs = new() { SendGoodData = answer, OnComplete = _ => News.TellIfFull(answer.MedalInfo!, closed) };
        }, error =>
        {
            // The caller is released first, then told why; there is no popup end to wait for here.
            closed();
            TellWhyNot(error);
        });

    /// <summary>Goes to a player's profile; the way back leads to the same board or the same list.</summary>
    private void _ChangeProfileContent(int userId, MyboardUseruserIdBoardContents? peepingData, MyBoardOtherPeepingPopupController.PeepingPopupData? popupData) =>
        _ChangeContent?.Invoke((int)ContentId.Profile, new ProfileLinkerModel
        {
            UserId = userId,
            BackAction = () => _ChangeContent?.Invoke((int)ContentId.MyBoard, new MyBoardContentLinkerModel
            {
                PeepingData = peepingData,
                PeepingPopupData = popupData,
                BackActionOnOtherBoard = peepingData is null ? null : _Linker.BackActionOnOtherBoard,
            }, true),
        }, true);
}
