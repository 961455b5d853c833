/*
 * Fills the popups about likes on boards: thanks for a like that was sent, news of likes received,
 * the history of both, and the list of players to visit. The opener hands over a linker model, and
 * the controller's _Action turns it into texts and view states on the view model before it calls
 * _ShowPopup. The two popups with tabs keep both models in fields, because their toggles fill the
 * same view model again through Open while the popup is up. LikeNews chains two popups: it starts
 * one by setting ActionArgs and goes on from OnComplete.
 */
using Clubroom.Client.Screens.Profile;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Board;

public sealed class MyBoardSendGoodPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// MedalInfo has to be set in it before the popup is opened, since the controller reads it
    /// without a check.
    /// </summary>
    public MyboardGooduserIdSendContents SendGoodData = new();
}

public sealed class MyBoardSendGoodPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// GetMedalNum carries its plus sign already. The medal amounts are written with separators,
    /// the two counts of the daily limit as plain numbers.
    /// </summary>
    public string UserName = "", GetMedalNum = "", BeforeMedalNum = "", AfterMedalNum = "", CurrentMedalCount = "", MaxMedalCount = "";

    /// <summary>More likes bring no medals today.</summary>
    public ViewState Caution01_State;

    public enum PopupState { Close = 0 }
}

/// <summary>Thanks for a like with medals.</summary>
public sealed class MyBoardSendGoodPopupController : PopupControllerBase<MyBoardSendGoodPopupViewModel, MyBoardSendGoodPopupLinkerModel>
{
    /// <summary>
    /// Needs args: all that is shown comes from them, and nothing is asked of the server here.
    /// </summary>
    protected override void _Action(MyBoardSendGoodPopupViewModel viewModel, MyBoardSendGoodPopupLinkerModel? args)
    {
        var medals = args!.SendGoodData.MedalInfo!;
        viewModel.UserName = args.SendGoodData.UserName;
        (viewModel.GetMedalNum, viewModel.BeforeMedalNum, viewModel.AfterMedalNum) =
            ($"+{Util.String.GetSeparatedNum(medals.GetNum)}", Util.String.GetSeparatedNum(medals.BeforeNum), Util.String.GetSeparatedNum(medals.AfterNum));
        (viewModel.CurrentMedalCount, viewModel.MaxMedalCount) = ($"{medals.GetCount}", $"{medals.CanGetCount}");
        // Shows the caution as soon as the count reaches the limit, so with a limit of 5 it
        // appears at 5 and not at 4.
        viewModel.Caution01_State = ViewStateUtil.IsVisible(medals.GetCount >= medals.CanGetCount);
        // Comes last, so that the popup opens with its texts and states already filled.
        _ShowPopup(viewModel, args);
    }
}

public sealed class MyBoardReceiveGoodPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Where it opens: the home offers the way to the boards.</summary>
    public ContentId OpenContent;

    /// <summary>
    /// How many likes came in, which is not the number of medals: those are in MedalInfo.
    /// </summary>
    public int ReceiveGoodNum;
    public GoodMedalInfoData MedalInfo = new();
}

public sealed class MyBoardReceiveGoodPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The one is visible when the other is not: a single button to close, or the choice between
    /// cancel and ok.
    /// </summary>
    public ViewState CloseButton_State, PopupChoiceButtonContent_State;
    public string GoodNum = "", GetMedalNum = "", BeforePossessionMedalNum = "", AfterPossessionMedalNum = "", CurrentMedalCountNum = "", MaxMedalCountNum = "";
    public ViewState Caution01_State;

    /// <summary>
    /// LikeNews compares the number that OnComplete gets with Ok, so these values have to match
    /// what the popup's buttons report.
    /// </summary>
    public enum PopupState { Close = 0, Cancel = 1, Ok = 2 }
}

/// <summary>Tells how many others like the player's board, and what that has brought.</summary>
public sealed class MyBoardReceiveGoodPopupController : PopupControllerBase<MyBoardReceiveGoodPopupViewModel, MyBoardReceiveGoodPopupLinkerModel>
{
    protected override void _Action(MyBoardReceiveGoodPopupViewModel viewModel, MyBoardReceiveGoodPopupLinkerModel? args)
    {
        var medals = args!.MedalInfo;
        // On the board screen there is no way to offer, so closing is all that is left. From
        // elsewhere the choice below takes its place.
        viewModel.CloseButton_State = ViewStateUtil.IsVisible(args.OpenContent is ContentId.MyBoard);
        viewModel.PopupChoiceButtonContent_State = ViewStateUtil.IsVisible(args.OpenContent is not ContentId.MyBoard);
        viewModel.GoodNum = $"{args.ReceiveGoodNum}";
        (viewModel.GetMedalNum, viewModel.BeforePossessionMedalNum, viewModel.AfterPossessionMedalNum) =
            ($"+{Util.String.GetSeparatedNum(medals.GetNum)}", Util.String.GetSeparatedNum(medals.BeforeNum), Util.String.GetSeparatedNum(medals.AfterNum));
        (viewModel.CurrentMedalCountNum, viewModel.MaxMedalCountNum) = ($"{medals.GetCount}", $"{medals.CanGetCount}");
        // The same rule as for a like that was sent: reaching the limit is enough.
        viewModel.Caution01_State = ViewStateUtil.IsVisible(medals.GetCount >= medals.CanGetCount);
        _ShowPopup(viewModel, args);
    }
}

/// <summary>News of likes and of the medals they brought, on whichever screen the player hears of them first.</summary>
public sealed record LikeNews(MyBoardReceiveGoodPopupController Received, DefaultCancelOkPopupController Full)
{
    /// <param name="then">Told whether the player wants to see the boards.</param>
    public void Tell(ContentId content, int likes, GoodMedalInfoData medals, Action<bool> then) => Received.ActionArgs = new()
    {
        OpenContent = content,
        ReceiveGoodNum = likes,
        MedalInfo = medals,
        OnComplete = state => TellIfFull(medals, () => then(state == (int)MyBoardReceiveGoodPopupViewModel.PopupState.Ok)),
    };

    /// <summary>
    /// Calls then in both cases: at once if no medals overflowed, otherwise when the second popup
    /// is done, whatever was answered there. Tell runs it from OnComplete of the first popup, so
    /// the two never ask at the same time.
    /// </summary>
    public void TellIfFull(GoodMedalInfoData medals, Action then)
    {
        if (medals.IsOverFlow)
            Full.ActionArgs = new() { OnComplete = _ => then() };
        else
            then();
    }
}

public sealed class MyBoardGoodHistoryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Both GoodReceiveData and GoodSendData have to be set, whichever tab is looked at: Open reads
    /// the two each time.
    /// </summary>
    public MyboardGoodHistoryContents HistoryData = new();
    /// <summary>
    /// Both are given the user id of the tapped player. Left null, a tap does nothing.
    /// </summary>
    public Action<int>? OpenBoard, OpenProfile;

    /// <summary>Given what closes the popup.</summary>
    public Action<Action>? SetClosePopupAction;
}

public sealed class MyBoardGoodHistoryPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Toggle01 stands for the likes received, Toggle02 for those sent, which is the reverse of the
    /// order in TabType.
    /// </summary>
    public RvbToggleViewModel Toggle01 = new(), Toggle02 = new();
    public ViewState SendGoodLabel_State, ReceiveGoodLabel_State, TotalGoodGroup_State;
    public string TodayGoodNum = "", TotalGoodNum = "";
    public RvbScrollViewModel<UserProfilePanelViewModel> UserScroll = new();
    public ViewState GetMedalNumGroup_State, GoodSendMedalLabel_State, GoodReceiveMedalLabel_State, MedalLimitLabelGroup_State, NonGoodInfo_State;
    public string CurrentMedalNum = "", MaxMedalNum = "";

    public enum PopupState { Close = 0 }
}

/// <summary>Who has liked the player's board, and whom the player has liked.</summary>
public sealed class MyBoardGoodHistoryPopupController : PopupControllerBase<MyBoardGoodHistoryPopupViewModel, MyBoardGoodHistoryPopupLinkerModel>
{
    /// <summary>
    /// Set at the start of _Action and null before that. Open and Show rely on both.
    /// </summary>
    private MyBoardGoodHistoryPopupViewModel _ViewModel = null!;
    private MyBoardGoodHistoryPopupLinkerModel _Linker = null!;

    public enum TabType
    {
        SendGood = 1,
        ReceiveGood = 2,
    }

    protected override void _Action(MyBoardGoodHistoryPopupViewModel viewModel, MyBoardGoodHistoryPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Hands the opener a way to close the popup from outside, for instance once a tap on a
        // player leads elsewhere.
        args!.SetClosePopupAction?.Invoke(() => _ClosePopup(viewModel));
        (viewModel.Toggle01.Init, viewModel.Toggle02.Init) = (true, false);
        viewModel.Toggle01.OnValueChange = isOn => Open(isOn, TabType.ReceiveGood);
        viewModel.Toggle02.OnValueChange = isOn => Open(isOn, TabType.SendGood);
        // Fills the first tab directly instead of waiting for a toggle to report, so the list is
        // there before the popup shows.
        Open(true, TabType.ReceiveGood);
        _ShowPopup(viewModel, args);
    }

    private void Open(bool isOn, TabType tab)
    {
        // A toggle that goes off must not fill anything, or the tab being left could overwrite the
        // one just chosen.
        if (!isOn)
            return;
        var (received, sent) = (_Linker.HistoryData.GoodReceiveData!, _Linker.HistoryData.GoodSendData!);
        if (tab is TabType.ReceiveGood)
            Show(received.ReceiveUsers, received.DaylyReceiveNum, received.GetMedalCount, received.MaxGetMedalCount);
        else
            Show(sent.SendUsers, sent.DaylySendNum, sent.GetMedalCount, sent.MaxGetMedalCount);
        // The labels of both tabs are set on each change, here and in the next step, because the
        // view model still holds the states of the previous tab.
        _ViewModel.ReceiveGoodLabel_State = _ViewModel.TotalGoodGroup_State = _ViewModel.GoodReceiveMedalLabel_State = ViewStateUtil.IsVisible(tab is TabType.ReceiveGood);
        _ViewModel.SendGoodLabel_State = _ViewModel.GoodSendMedalLabel_State = ViewStateUtil.IsVisible(tab is TabType.SendGood);
        // The total counts received likes on either tab. On the tab of sent likes it stays unseen,
        // as TotalGoodGroup_State is hidden there.
        _ViewModel.TotalGoodNum = Util.String.GetSeparatedNum(received.TotalReceiveNum);
    }

    /// <summary>
    /// Fills what both tabs have in common. Here paid is how often medals were granted, and
    /// mostPaid is the limit to that.
    /// </summary>
    private void Show(UserProfileMyBoard[] players, int today, int paid, int mostPaid)
    {
        // The actions look up the linker and the player's Profile when they run, so Profile must
        // be set for whoever can be tapped.
        _ViewModel.UserScroll.List = [.. players.Select(player => new UserProfilePanelViewModel(
            player, () => _Linker.OpenBoard?.Invoke(player.Profile!.UserId), () => _Linker.OpenProfile?.Invoke(player.Profile!.UserId)))];
        // The scroll model outlives the change of tabs, so without this the new list would open
        // where the old one was left.
        _ViewModel.UserScroll.ScrollPositon = 0;
        _ViewModel.NonGoodInfo_State = ViewStateUtil.IsVisible(players.Length == 0);
        _ViewModel.TodayGoodNum = Util.String.GetSeparatedNum(today);
        (_ViewModel.CurrentMedalNum, _ViewModel.MaxMedalNum) = ($"{paid}", $"{mostPaid}");
        // Either this group or the one for the limit is visible: 3 of 10 shows this one, 10 of 10
        // the other.
        _ViewModel.GetMedalNumGroup_State = ViewStateUtil.IsVisible(paid < mostPaid);
        _ViewModel.MedalLimitLabelGroup_State = ViewStateUtil.IsVisible(paid >= mostPaid);
    }
}

public sealed class MyBoardOtherPeepingPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Decides both the players offered and the tab that opens. Passing back what OpenProfile was
    /// given brings the player to the same list.
    /// </summary>
    public MyBoardOtherPeepingPopupController.PeepingPopupData PeepingData = new();
    public Action<int>? OpenBoard;

    /// <summary>Given the list as it is left, for the way back.</summary>
    public Action<int, MyBoardOtherPeepingPopupController.PeepingPopupData>? OpenProfile;

    public Action? OpenSerchPopup;

    /// <summary>Given what closes the popup.</summary>
    public Action<Action>? SetClosePopupAction;
}

public sealed class MyBoardOtherPeepingPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel Toggle01 = new(), Toggle02 = new();
    public TapAction? SerchButton;
    public RvbScrollViewModel<UserProfilePanelViewModel> UserScroll = new();
    /// <summary>
    /// At most one of them is visible: each explains the empty list of its own tab.
    /// </summary>
    public ViewState NonFrend_State, NonPublic_State;

    /// <summary>
    /// ForceCloes is reported when the opener closes the popup through the action it was given, so
    /// it can be told from the other state.
    /// </summary>
    public enum PopupState { Close = 0, ForceCloes = 1 }
}

/// <summary>Offers players whose boards can be visited: some of all, and friends.</summary>
public sealed class MyBoardOtherPeepingPopupController : PopupControllerBase<MyBoardOtherPeepingPopupViewModel, MyBoardOtherPeepingPopupLinkerModel>
{
    private MyBoardOtherPeepingPopupViewModel _ViewModel = null!;
    private MyBoardOtherPeepingPopupLinkerModel _Linker = null!;

    public enum TabType
    {
        RandomUser = 1,
        FrendUser = 2,
    }

    protected override void _Action(MyBoardOtherPeepingPopupViewModel viewModel, MyBoardOtherPeepingPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Has to be handed over with a state of its own: the opener closes the popup this way, not
        // the player.
        args!.SetClosePopupAction?.Invoke(() => _ClosePopup(viewModel, MyBoardOtherPeepingPopupViewModel.PopupState.ForceCloes));
        (viewModel.Toggle01.Init, viewModel.Toggle02.Init) = (args.PeepingData.Tab is TabType.RandomUser, args.PeepingData.Tab is TabType.FrendUser);
        viewModel.Toggle01.OnValueChange = isOn => Open(isOn, TabType.RandomUser);
        viewModel.Toggle02.OnValueChange = isOn => Open(isOn, TabType.FrendUser);
        viewModel.SerchButton = () => args.OpenSerchPopup?.Invoke();
        // Opens the tab that the data names, which after a visit to a profile is the one that was
        // left.
        Open(true, args.PeepingData.Tab);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Both lists came with one response, so changing the tab only picks the other array and loads
    /// nothing.
    /// </summary>
    private void Open(bool isOn, TabType tab)
    {
        if (!isOn)
            return;
        var response = _Linker.PeepingData.Response;
        var players = tab is TabType.RandomUser ? response.RandomUsers : response.FrendUsers;
        // The profile gets a fresh record with the current tab and the same response. The tab in
        // PeepingData itself is not updated when toggles change, so passing that on would lead
        // back to the tab first opened.
        _ViewModel.UserScroll.List = [.. players.Select(player => new UserProfilePanelViewModel(
            player, () => _Linker.OpenBoard?.Invoke(player.Profile!.UserId), () => _Linker.OpenProfile?.Invoke(player.Profile!.UserId, new() { Tab = tab, Response = response })))];
        _ViewModel.UserScroll.ScrollPositon = 0;
        _ViewModel.NonPublic_State = ViewStateUtil.IsVisible(players.Length == 0 && tab is TabType.RandomUser);
        _ViewModel.NonFrend_State = ViewStateUtil.IsVisible(players.Length == 0 && tab is TabType.FrendUser);
    }

    /// <summary>The list as it is left.</summary>
    public sealed class PeepingPopupData
    {
        public TabType Tab = TabType.RandomUser;
        /// <summary>
        /// Shared by reference with each record made for the way back, so the random players stay
        /// the same ones.
        /// </summary>
        public MyboardUserContents Response = new();
    }
}
