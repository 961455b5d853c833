/*
 * Takes a decision about a friendship from confirmation to result. FriendPopupContentController
 * first opens FriendPopupController to ask; on Ok, Decide makes the matching server call and
 * writes the returned lists into the shared FriendContents. Finish or Tell then shows the outcome
 * in a second popup, and only when that one completes does HandBack update the badge and return
 * the lists to the caller.
 */
using Clubroom.Client.Analytics;
using static Clubroom.Client.Screens.Profile.FriendPopupController;
using static Define.Kpi;

namespace Clubroom.Client.Screens.Profile;

public sealed class FriendPopupLinkerModel : PopupLinkerModelBase
{
    public FriendContents FriendContentData = new();
    public FriendPopupType PopupType;
    public UserProfile Profile = new();
}

public sealed class FriendPopupViewModel : PopupViewModelBase
{
    public UserProfilePanelViewModelBase UserProfilePanel = new();
    public string TitleLabel = "", BodyLabel = "", OkButtonLabel = "";
    public ViewState OkButton_State;

    /// <summary>The two are friends already, or one has asked already.</summary>
    public ViewState Caution01_State, Caution02_State;

    /// <summary>
    /// FriendPopupContentController compares the popup's answer with Ok as a number; any other
    /// answer leaves things as they are.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether to go through with a friendship, or without it.</summary>
public sealed class FriendPopupController : PopupControllerBase<FriendPopupViewModel, FriendPopupLinkerModel>
{
    /// <summary>
    /// The number is also sent to the server side of the tab's decisions nowhere here; it only
    /// selects the texts and the call to make.
    /// </summary>
    public enum FriendPopupType { Accept = 1, Request = 2, Reject = 3, Cancel = 4, Remove = 5 }

    protected override void _Action(FriendPopupViewModel viewModel, FriendPopupLinkerModel? args)
    {
        // Throws for an undefined type before anything on the view model is touched.
        var (title, body, ok) = KeysOf(args!.PopupType);
        (viewModel.TitleLabel, viewModel.BodyLabel, viewModel.OkButtonLabel) = (Text(title), Text(body), Text(ok));
        viewModel.UserProfilePanel = new(args.Profile);

        var isRequest = args.PopupType is FriendPopupType.Request;
        // Only a new request can clash with what exists already. For the other types both flags
        // stay false and Ok stays enabled; removing a friend, for example, isn't blocked by the
        // friend being in the list.
        var (isFriend, isAsked) = (isRequest && Has(args.FriendContentData.Friends), isRequest && Has(args.FriendContentData.WaitingFriends));
        viewModel.OkButton_State = ViewStateUtil.IsEnable(!isFriend && !isAsked);
        (viewModel.Caution01_State, viewModel.Caution02_State) = (ViewStateUtil.IsVisible(isFriend), ViewStateUtil.IsVisible(isAsked));
        _ShowPopup(viewModel, args);

        // Compares by user ID, because the profile may come from a search and not from these
        // lists.
        bool Has(FriendUser[] players) => Array.Exists(players, player => player.UserProfile!.UserId == args.Profile.UserId);
    }

    /// <summary>
    /// The keys in KeysOf leave out this common prefix and the brackets.
    /// </summary>
    private static string Text(string key) => LocalizeUtil.GetUILocalizeText($"[@#フレンド_{key}]");

    private static (string Title, string Body, string Ok) KeysOf(FriendPopupType type) => type switch
    {
        FriendPopupType.Accept => ("フレンド承認ＰＵ_タイトル", "フレンド承認ＰＵ_説明文", "フレンド一覧_承認ボタン"),
        FriendPopupType.Request => ("フレンド申請ＰＵ_タイトル", "フレンド申請ＰＵ_説明文", "フレンド一覧_申請ボタン"),
        FriendPopupType.Reject => ("フレンド申請拒否ＰＵ_タイトル", "フレンド申請拒否ＰＵ_説明文", "フレンド一覧_拒否ボタン"),
        FriendPopupType.Cancel => ("フレンド申請取り消しＰＵ_タイトル", "フレンド申請取り消しＰＵ_説明文", "フレンド申請取り消しＰＵ_申請ボタン"),
        FriendPopupType.Remove => ("フレンド解除ＰＵ_タイトル", "フレンド解除ＰＵ_説明文", "フレンド解除ＰＵ_申請ボタン"),
        _ => throw new ArgumentOutOfRangeException(nameof(type), $"未定義のタイプです ---> {type}"),
    };
}

public sealed class FriendPopupContentViewModel : ViewModelBase
{
    public FriendPopupController FriendPopup = new();
    public DefaultPopupContoroller FriendCompletePopup = new();
}

/// <summary>Has the player decide over a friendship, carries it out and tells what came of it.</summary>
public sealed class FriendPopupContentController : Controller<FriendPopupContentViewModel, FriendPopupContentLinkerModel>
{
    private FriendPopupContentViewModel _ViewModel = null!;
    private FriendPopupContentLinkerModel _Linker = null!;
    /// <summary>
    /// At first the caller's own object, so lists written into it are seen there too; LookAgain
    /// puts a new object in its place.
    /// </summary>
    private FriendContents FriendContentData = null!;

    /// <summary>
    /// What the second popup can report: the completed decisions, and from 901 on the reasons for a
    /// refusal.
    /// </summary>
    private enum PopupType
    {
        AcceptComplete = 1,
        RequestComplete = 2,
        RejectComplete = 3,
        CancelComplete = 4,
        RemoveComplete = 5,
        FriendMaxSelf = 901,
        FriendMaxTarget = 902,
        RequestCancel = 903,
        UserBan = 904,
    }

    /// <summary>
    /// Opens the confirmation. If the player declines, no call is made and the linker's OnComplete
    /// isn't invoked.
    /// </summary>
    protected override void _Action(FriendPopupContentViewModel viewModel, FriendPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker, FriendContentData) = (viewModel, args!, args!.FriendContentData);
        viewModel.FriendPopup.ActionArgs = new()
        {
            FriendContentData = FriendContentData,
            PopupType = args.PopupType,
            Profile = args.Profile,
            OnComplete = answer =>
            {
                if (answer == (int)FriendPopupViewModel.PopupState.Ok)
                    Decide();
            },
        };
    }

    /// <summary>
    /// Each case writes only the lists that its answer is used for, then calls Finish with the
    /// result to show. Reject, Cancel and Remove pass no error handler of their own.
    /// </summary>
    private void Decide()
    {
        var id = _Linker.Profile.UserId;
        switch (_Linker.PopupType)
        {
            case FriendPopupType.Accept:
                // Accepting touches all three lists, as the player moves from those asking to the
                // friends. On one of the listed errors the reason is shown and LookAgain fetches
                // the lists, since the ones held here may be out of date.
                _Api(new FriendAcceptuserIdPost().Path(id), (answer, _) =>
                {
                    (FriendContentData.Friends, FriendContentData.WaitingFriends, FriendContentData.ApplyingFriends) = (answer.Friends, answer.WaitingFriends, answer.ApplyingFriends);
                    Finish(PopupType.AcceptComplete, FriendActionType.Accept);
                }, error => Tell(ReasonOf(error.Code), LookAgain), RvbExceptionCode.TARGET_USER_BAN_CODE, RvbExceptionCode.FRIEND_REQUEST_CANCEL_CODE, RvbExceptionCode.FRIEND_MAX_SELF_CODE, RvbExceptionCode.FRIEND_MAX_TARGET_CODE);
                break;
            case FriendPopupType.Request:
                // Only the sent requests change. A refusal shows its reason and ends there: with
                // null as the next step, nothing is handed back. The code for a withdrawn request
                // is listed for Accept alone.
                _Api(new FriendRequestuserIdPost().Path(id), (answer, _) =>
                {
                    FriendContentData.WaitingFriends = answer.WaitingFriends;
                    Finish(PopupType.RequestComplete, FriendActionType.Request);
                }, error => Tell(ReasonOf(error.Code), null), RvbExceptionCode.TARGET_USER_BAN_CODE, RvbExceptionCode.FRIEND_MAX_SELF_CODE, RvbExceptionCode.FRIEND_MAX_TARGET_CODE);
                break;
            case FriendPopupType.Reject:
                _Api(new FriendRejectuserIdPost().Path(id), (answer, _) =>
                {
                    FriendContentData.ApplyingFriends = answer.ApplyingFriends;
                    Finish(PopupType.RejectComplete, FriendActionType.Reject);
                });
                break;
            case FriendPopupType.Cancel:
                _Api(new FriendCanceluserIdPost().Path(id), (answer, _) =>
                {
                    FriendContentData.WaitingFriends = answer.WaitingFriends;
                    // Null means that no analytics event is sent for a withdrawn request.
                    Finish(PopupType.CancelComplete, null);
                });
                break;
            case FriendPopupType.Remove:
                _Api(new FriendRemoveuserIdPost().Path(id), (answer, _) =>
                {
                    FriendContentData.Friends = answer.Friends;
                    Finish(PopupType.RemoveComplete, FriendActionType.Remove);
                });
                break;
        }
    }

    /// <summary>
    /// Shows the result first; the event and the return to the caller wait until the player is done
    /// with that popup.
    /// </summary>
    private void Finish(PopupType result, FriendActionType? action) => Tell(result, () =>
    {
        if (action is { } done)
            KpiEvents.Send("friend_update", () => new Kpi.FriendUpdate { action_type = (int)done, target_user_id = _Linker.Profile.UserId });
        HandBack();
    });

    /// <summary>A request that could not be accepted may be gone: the lists are fetched anew.</summary>
    private void LookAgain() => _Api(new FriendGet(), (answer, _) =>
    {
        // Must come before HandBack, which reads both the badge and the returned lists from this
        // field.
        FriendContentData = answer;
        HandBack();
    });

    /// <summary>
    /// Both the successful path and the one after a failed acceptance end here. The badge shows as
    /// long as at least one received request is unanswered, so it goes out when the last is
    /// accepted or rejected.
    /// </summary>
    private void HandBack()
    {
        HeaderInfo.UserStatus.ShowFriendBadge = FriendContentData.ApplyingFriends.Length > 0;
        _Linker.OnComplete?.Invoke(FriendContentData);
    }

    /// <summary>
    /// The ban code has no line of its own and falls to the default, as would any code added to the
    /// calls without being added here.
    /// </summary>
    private static PopupType ReasonOf(ulong code) => code switch
    {
        RvbExceptionCode.FRIEND_REQUEST_CANCEL_CODE => PopupType.RequestCancel,
        RvbExceptionCode.FRIEND_MAX_SELF_CODE => PopupType.FriendMaxSelf,
        RvbExceptionCode.FRIEND_MAX_TARGET_CODE => PopupType.FriendMaxTarget,
        _ => PopupType.UserBan,
    };

    /// <summary>
    /// Shows a title and a text, then runs the next step when the popup completes, whatever its
    /// answer; with null, closing it is the end.
    /// </summary>
    private void Tell(PopupType type, Action? then)
    {
        var (title, body) = KeysOf(type);
        _ViewModel.FriendCompletePopup.ActionArgs = new()
        {
            TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#フレンド_{title}]"),
            BodyLabel = LocalizeUtil.GetUILocalizeText($"[@#フレンド_{body}]"),
            OnComplete = _ => then?.Invoke(),
        };
    }

    /// <summary>
    /// UserBan is the default. RequestCancel shares its title and differs only in the text.
    /// </summary>
    private static (string Title, string Body) KeysOf(PopupType type) => type switch
    {
        PopupType.AcceptComplete => ("フレンド承認完了PU_タイトル", "フレンド承認完了PU_説明文"),
        PopupType.RequestComplete => ("フレンド申請完了ＰＵ_タイトル", "フレンド申請完了ＰＵ_説明文"),
        PopupType.RejectComplete => ("フレンド申請拒否完了ＰＵ_タイトル", "フレンド申請拒否完了ＰＵ_説明文"),
        PopupType.CancelComplete => ("フレンド申請取り消しＰＵ_タイトル", "フレンド申請取り消し完了ＰＵ_説明文"),
        PopupType.RemoveComplete => ("フレンド解除完了ＰＵ_タイトル", "フレンド解除完了ＰＵ_説明文"),
        PopupType.FriendMaxSelf => ("フレンド数上限ＰＵ（自分ver）_タイトル", "フレンド数上限ＰＵ（自分ver）_説明文"),
        PopupType.FriendMaxTarget => ("フレンド数上限ＰＵ（相手ver）_タイトル", "フレンド数上限ＰＵ（相手ver）_説明文"),
        PopupType.RequestCancel => ("登録失敗ＰＵ（ＢＡＮ）_タイトル", "登録失敗ＰＵ（申請取り消し）_説明文"),
        _ => ("登録失敗ＰＵ（ＢＡＮ）_タイトル", "登録失敗ＰＵ（ＢＡＮ）_説明文"),
    };
}
