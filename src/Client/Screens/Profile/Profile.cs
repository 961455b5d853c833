/*
 * Shows a player's profile on three tabs: work history, titles and results. The answer is fetched
 * before the content opens, and _Response then serves as the page's state: edits, friend requests
 * and seen marks change it in place, and the Show methods draw from it. A user id of 0 means the
 * player's own page, which can be edited and previewed as others see it. IsMine and
 * isCurrentPreview together decide which buttons and tabs appear. Contents are redrawn by giving
 * them new ActionArgs, so a change to the data needs the matching Show method afterwards.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Registration;
using static Define.Profile;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class ProfileViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();

    /// <summary>The page wears the colours of the student on the favourite card.</summary>
    public StudentColoursModel? Colours;

    // Who has the first, second or third place in the whole game.
    public ViewState RankFirstBg_State, RankSecondBg_State, RankThirdBg_State, RankFirstStrap_State, RankSecondStrap_State, RankThirdStrap_State;

    public RvbToggleViewModel WorkHistoryButton = new(), AchievementListButton = new(), UserResultButton = new();
    public ViewState AchievementListButton_State, UserResultButton_State, AchievementListBadge_State;
    public WorkHisoryContentController WorkHistoryContent = new();
    public AchievementListContentController AchievementListContent = new();
    public UserResultContentController UserResultContent = new();
    public ViewState WorkHistoryContent_State, AchievementListContent_State, UserResultContent_State;

    public TapAction? MyBordButton, PreviewButton, PreviewOffButton, FriendRequestButton, FriendRequestingButton, FriendRegisterdButton;
    public ViewState MyBordButton_State, PrivateMyBordButton_State, PreviewButton_State, PreviewOffButton_State;
    public ViewState FriendRequestButton_State, FriendRequestingButton_State, FriendRegisterdButton_State;

    /// <summary>The player has no room for another friend.</summary>
    public ViewState CautionContent_State;

    public FavoriteCardSetPopupController FavoriteCardSetPopup = new();
    public UserIdCopyPopupController UserIdCopyPopup = new();
    public ChangeUseNamePopupController ChangeUserNamePopup = new();
    public ChangeUserCommentPopupController ChangeUserCommentPopup = new();
    public ChangeAdvNamePopupController ChangeAdvNamePopup = new();
    public GenderSelectPopupController GenderSelectPopup = new();
    public BirthDaySetPopupController BirthDaySetPopup = new();
    public BirthdayCheckPopupController BirthdayCheckPopup = new();
    public GetTermsPopupController GetTermsPopup = new();
    public AchievementDetailPopupController AchievementDetailPopup = new();
    public AchievementSelectPopupController AchievementSelectPopup = new();
    public InputErrorPopupController InputErrorPopup = new();
    public FriendPopupContentController FriendPopupContent = new();
    public DefaultCancelOkPopupController BanUserPopup = new(), ClosedMyBoardPopup = new();
}

/// <summary>Who a player is: the work history, the titles and the results. The player's own can be changed here.</summary>
public sealed partial class ProfileController : MainContentControllerBase<ProfileViewModel, ProfileLinkerModel>
{
    private const int BGM_ID = 2, Desk = 10021;
    /// <summary>
    /// There is one animation for each tab, and _OnEnd picks the one for the tab that is open at
    /// the time.
    /// </summary>
    private const string ANIM_NAME = "profile_fade_in_out", ANIM_NAME_ACHIEVE = "profile_fade_in_out_achieve", ANIM_NAME_RESULT = "profile_fade_in_out_result";

    private ProfileViewModel _ViewModel = null!;
    private ProfileLinkerModel _Linker = null!;
    /// <summary>
    /// The same object as the linker's Response, altered in place as the player changes things.
    /// </summary>
    private ProfileuserIdContents _Response = null!;
    /// <summary>
    /// Decides the closing animation, and whether Preview has to move to another tab.
    /// </summary>
    private TabButtonState CurrentTabState;
    private bool isCurrentPreview;

    /// <summary>The titles have been opened, and the new plates seen with them.</summary>
    private bool showAchievePage;

    /// <summary>
    /// Taken from the linker and not from the answer: even one's own id, given as a number, would
    /// open the page as someone else's.
    /// </summary>
    private bool IsMine => _Linker.UserId == 0;

    /// <summary>
    /// Taken as present. For a banned player _OnAction turns back before this is read.
    /// </summary>
    private WorkHistory Player => _Response.WorkHistoryData!;

    /// <summary>
    /// Worked out at each reading, so a switch made in the list of titles counts at once in the
    /// next preview.
    /// </summary>
    private bool IsTitleListOpen => _Response.ProfileAchievementData!.AchievementListOpenStatus != 0;

    private bool AreResultsOpen => _Response.UserResultData!.UserResultOpenStatus != 0;

    protected override void _OnBeforeActionApi(ProfileLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Desk) });
        _Api(new ProfileuserIdGet().Path(linker.UserId), (answer, _) =>
        {
            linker.Response = answer;
            onComplete();
        });
    }

    protected override void _OnAction(ProfileViewModel viewModel, ProfileLinkerModel linker)
    {
        (_ViewModel, _Linker, _Response) = (viewModel, linker, linker.Response!);
        (isCurrentPreview, showAchievePage) = (false, false);
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new() { BackButtonAction = GoBack });
        // For a banned player nothing but the popup is set up, and closing it leads back. The page
        // itself isn't shown.
        if (_Response.IsBanUser)
        {
            viewModel.BanUserPopup.ActionArgs = new() { OnComplete = _ => GoBack() };
            return;
        }
        ShowPlace();
        SetTabs();
        SetButtons();
        viewModel.AchievementListContent.IsShowPlate = true;
        ChangeTab(TabButtonState.Work);
        // Fills all three contents, the hidden ones too, so that changing tabs later is a matter
        // of visibility alone.
        Refresh();
        _ShowContent(viewModel, ANIM_NAME, linker.OpenMessagePopup ? AskForComment : null);
    }

    protected override void _OnEnd(ProfileViewModel viewModel, ProfileLinkerModel linker, Action onEnd)
    {
        // No page was shown, so there is no animation to wait for; onEnd still has to be called
        // for the change of screen to go on.
        if (_Response.IsBanUser)
        {
            onEnd();
            return;
        }
        var animation = CurrentTabState switch
        {
            TabButtonState.Achieve => ANIM_NAME_ACHIEVE,
            TabButtonState.Result => ANIM_NAME_RESULT,
            _ => ANIM_NAME,
        };
        // The same animation serves for opening and closing, here with its time scale negated.
        viewModel.FadeAnimation = new AnimModel().Add(animation, timeScale: -1).OnComplete(onEnd);
    }

    /// <summary>
    /// Used by the header and by the popup for banned players, so both leave the same way.
    /// </summary>
    private void GoBack()
    {
        if (_Linker.BackAction is { } back)
            back();
        else
            _ChangeContent?.Invoke((int)ContentId.Mypage, null, true);
    }

    private void ShowPlace()
    {
        // Any place but the first three matches none of the lines below, and all the decorations
        // stay hidden.
        var place = (RankEnum)_Response.UserGameRank;
        _ViewModel.RankFirstBg_State = _ViewModel.RankFirstStrap_State = ViewStateUtil.IsVisible(place is RankEnum.First);
        _ViewModel.RankSecondBg_State = _ViewModel.RankSecondStrap_State = ViewStateUtil.IsVisible(place is RankEnum.Second);
        _ViewModel.RankThirdBg_State = _ViewModel.RankThirdStrap_State = ViewStateUtil.IsVisible(place is RankEnum.Third);
    }

    /// <summary>
    /// Connects the toggles to ChangeTab. A toggle that goes off reports too, and Open ignores
    /// that.
    /// </summary>
    private void SetTabs()
    {
        _ViewModel.WorkHistoryButton.OnValueChange = isOn => Open(isOn, TabButtonState.Work);
        _ViewModel.UserResultButton.OnValueChange = isOn => Open(isOn, TabButtonState.Result);
        _ViewModel.AchievementListButton.OnValueChange = isOn =>
        {
            // Tells the server that the plates have been seen, when the player's own titles are
            // opened for the first time. Other players' pages have no marks to clear.
            if (isOn && IsMine && !showAchievePage)
                _Api(new ProfileReadAchievementTabPost().Body(new() { ShowAchieveType = (int)AchievementListContentController.AchieveTab.Plate }), (_, _) =>
                {
                    // Set in the answer, not at the tap, so until the server has replied another
                    // opening posts again.
                    showAchievePage = true;
                    SeeTitles(isPlate: true);
                });
            // The tab opens at once, without waiting for the answer.
            Open(isOn, TabButtonState.Achieve);
        };

        void Open(bool isOn, TabButtonState tab)
        {
            if (isOn)
                ChangeTab(tab);
        }
    }

    /// <summary>
    /// Sets toggles and contents together. Writing the toggles matters when the change comes from
    /// code, as at the start or from Preview, and not from a tap.
    /// </summary>
    private void ChangeTab(TabButtonState tab)
    {
        CurrentTabState = tab;
        (_ViewModel.WorkHistoryButton.Init, _ViewModel.WorkHistoryContent_State) = (tab is TabButtonState.Work, ViewStateUtil.IsVisible(tab is TabButtonState.Work));
        (_ViewModel.AchievementListButton.Init, _ViewModel.AchievementListContent_State) = (tab is TabButtonState.Achieve, ViewStateUtil.IsVisible(tab is TabButtonState.Achieve));
        (_ViewModel.UserResultButton.Init, _ViewModel.UserResultContent_State) = (tab is TabButtonState.Result, ViewStateUtil.IsVisible(tab is TabButtonState.Result));
    }

    private void SetButtons()
    {
        _ViewModel.PreviewButton = () => Preview(true);
        _ViewModel.PreviewOffButton = () => Preview(false);
        // One's own board opens directly; another player's is fetched first, since it may be
        // closed.
        _ViewModel.MyBordButton = IsMine ? () => _ChangeContent?.Invoke((int)ContentId.MyBoard, null, false) : VisitBoard;
        // The second value is the status once the popup has succeeded. After a request it is
        // Requestting, so the button for asking gives way to the one for cancelling; after
        // cancelling or removing it is Request again.
        _ViewModel.FriendRequestButton = () => Befriend(FriendPopupController.FriendPopupType.Request, FriendStatus.Requestting);
        _ViewModel.FriendRequestingButton = () => Befriend(FriendPopupController.FriendPopupType.Cancel, FriendStatus.Request);
        _ViewModel.FriendRegisterdButton = () => Befriend(FriendPopupController.FriendPopupType.Remove, FriendStatus.Request);

        // The player's own board is reachable whatever the setting. For others 1 opens it, and any
        // other value shows the private button, disabled.
        var isBoardOpen = IsMine || _Response.ShowMyboardType == 1;
        _ViewModel.MyBordButton_State = ViewStateUtil.IsVisible(isBoardOpen);
        _ViewModel.PrivateMyBordButton_State = isBoardOpen ? ViewState.Invisible : ViewState.Disable;
        ShowFriendButtons(_Response.IsMaxMyFriendNum);
        ShowOwnButtons();
    }

    private void ShowOwnButtons()
    {
        _ViewModel.PreviewButton_State = ViewStateUtil.IsVisible(IsMine && !isCurrentPreview);
        _ViewModel.PreviewOffButton_State = ViewStateUtil.IsVisible(IsMine && isCurrentPreview);
        // Owners see their tabs even when closed to others. With the results closed, the tab is
        // there on one's own page and disappears in the preview.
        var seesAll = IsMine && !isCurrentPreview;
        _ViewModel.AchievementListButton_State = ViewStateUtil.IsVisible(seesAll || IsTitleListOpen);
        _ViewModel.UserResultButton_State = ViewStateUtil.IsVisible(seesAll || AreResultsOpen);
        // The marks are for the owner, so they go out during the preview as well.
        _ViewModel.AchievementListBadge_State = ViewStateUtil.IsVisible(seesAll && (_Response.IsShowPlateBadge || _Response.IsShowPinbadgeBadge));
    }

    /// <summary>
    /// Also called after a friendship has changed, with the new status already in _Response.
    /// </summary>
    private void ShowFriendButtons(bool isFull)
    {
        var status = (FriendStatus)_Response.FriendRequestStatus;
        // Someone who is already a friend takes no further place, so a full list is of no concern
        // there.
        var hasNoRoom = !IsMine && isFull && status is not FriendStatus.Registerd;
        _ViewModel.CautionContent_State = ViewStateUtil.IsVisible(hasNoRoom);
        // With no room the button for asking stands there disabled, even if a request is under
        // way; the one for cancelling is then hidden, so the two don't appear together.
        _ViewModel.FriendRequestButton_State = hasNoRoom ? ViewState.Disable : ViewStateUtil.IsVisible(!IsMine && status is FriendStatus.Request);
        _ViewModel.FriendRequestingButton_State = ViewStateUtil.IsVisible(!IsMine && !hasNoRoom && status is FriendStatus.Requestting);
        _ViewModel.FriendRegisterdButton_State = ViewStateUtil.IsVisible(!IsMine && status is FriendStatus.Registerd);
    }

    /// <summary>Shows the profile as others see it, on a tab that they see too.</summary>
    private void Preview(bool isPreview)
    {
        // Set before the calls below, which read it to decide what to show.
        isCurrentPreview = isPreview;
        // The preview is offered on one's own page alone, where the board button is otherwise
        // visible; so leaving the preview can simply bring it back.
        _ViewModel.MyBordButton_State = ViewStateUtil.IsVisible(!isPreview);
        ShowOwnButtons();
        Refresh();
        // Comes last: a tab whose button has just been hidden must not stay open. From closed
        // results it goes to the titles if these are open, else to the work history, which is
        // there for everyone. Leaving the preview keeps the tab.
        if (isPreview && CurrentTabState is TabButtonState.Result && !AreResultsOpen)
            ChangeTab(IsTitleListOpen ? TabButtonState.Achieve : TabButtonState.Work);
        else if (isPreview && CurrentTabState is TabButtonState.Achieve && !IsTitleListOpen)
            ChangeTab(TabButtonState.Work);
    }

    private void Refresh()
    {
        ShowWorkHistory();
        ShowTitles();
        _ViewModel.UserResultContent.ActionArgs = new() { IsPreview = isCurrentPreview, IsOtherUser = !IsMine, UserResultData = _Response.UserResultData! };
    }

    private void ShowWorkHistory()
    {
        // The colours follow the favourite card through its character, so choosing another card
        // recolours the page. The profile must have such a card.
        _ViewModel.Colours = new(MasterUtil.Get<MstCards>(Player.FavoriteCard!.MstCardId).mstCharacterId);
        // The callbacks drop the value that they are given and let the edit methods read Player,
        // which holds the latest changes.
        _ViewModel.WorkHistoryContent.ActionArgs = new()
        {
            IsPreview = isCurrentPreview,
            IsOtherUser = !IsMine,
            WorkHistoryData = Player,
            SettingUserAchievements = _Response.SettingAchievementList,
            ShowUserAchievementSetPopup = ChooseTitle,
            ShowFavoriteCardPopupAction = ChooseCard,
            ShowUserIdCopyPopupAction = () => _ViewModel.UserIdCopyPopup.ActionArgs = new(),
            ShowUserNameChangePopupAction = _ => AskForName(),
            ShowAdvNameChangePopupAction = _ => AskForStoryName(),
            ShowBirthDaySetPopupPopupAction = AskForBirthday,
            ShowGenderChangePopupAction = _ => AskForGender(),
            ShowUserCommentChangePopupAction = _ => AskForComment(),
        };
    }

    private void ShowTitles()
    {
        // Held by the callback below as well: switching the list open or closed writes 1 or 0 into
        // the very object that IsTitleListOpen reads.
        var titles = _Response.ProfileAchievementData!;
        _ViewModel.AchievementListContent.ActionArgs = new()
        {
            IsPreview = isCurrentPreview,
            IsOtherUser = !IsMine,
            CurrentPlateNum = titles.PlateNum,
            CurrentPinBadgeNum = titles.PinBadgeNum,
            IsNotOpenAchieveType = titles.AchievementListOpenStatus,
            IsNewPinbadge = !isCurrentPreview && _Response.IsShowPinbadgeBadge,
            PlateAchievementList = _Response.PlateAchievementList,
            PinBadgeAchievementList = _Response.PinBadgeAchievementList,
            ShowUserAchieveDetailPopupAction = ShowTitle,
            ShowGetTermPopupAction = (name, term) => _ViewModel.GetTermsPopup.ActionArgs = new() { Name = name, Term = term },
            ChangeOpenStatusAction = isOpen => titles.AchievementListOpenStatus = isOpen ? 1 : 0,
            ChangeNewIconStatus = SeeTitles,
        };
    }

    /// <summary>
    /// Clears one of the two marks, for plates or for pin badges, then brings the header and the
    /// tab's mark in line.
    /// </summary>
    private void SeeTitles(bool isPlate)
    {
        if (isPlate)
            _Response.IsShowPlateBadge = false;
        else
            _Response.IsShowPinbadgeBadge = false;
        // The header keeps its mark while the other kind is still new: with the plates seen and a
        // new pin badge left, it stays on.
        HeaderInfo.UserStatus.ShowProfileBadge = _Response.IsShowPlateBadge || _Response.IsShowPinbadgeBadge;
        ShowOwnButtons();
    }

    /// <summary>
    /// Asks for the board at the tap, as its owner may have closed it since the profile was
    /// fetched. The way back uses the same linker, so the player id and the former BackAction
    /// survive the visit.
    /// </summary>
    private void VisitBoard() => _Api(new MyboardUseruserIdBoardGet().Path(Player.UserId), (board, _) =>
    {
        // Not the scale of ShowMyboardType, where 1 is the value that opens the board.
        const int isPublic = 2;
        if (board.BoardStatus != isPublic)
            _ViewModel.ClosedMyBoardPopup.ActionArgs = new();
        else
            _ChangeContent?.Invoke((int)ContentId.MyBoard, new MyBoardContentLinkerModel { PeepingData = board, BackActionOnOtherBoard = () => _ChangeContent?.Invoke((int)ContentId.Profile, _Linker, true) }, true);
    });

    /// <summary>
    /// Two requests, one after the other: the player's own friend lists, then the other player's
    /// profile. The popup needs both, so it opens in the second answer.
    /// </summary>
    private void Befriend(FriendPopupController.FriendPopupType type, FriendStatus after) => _Api(new FriendGet(), (friends, _) =>
        _Api(new FriendSearchuserIdGet().Path(Player.UserId), (found, _) => _ViewModel.FriendPopupContent.ActionArgs = new()
        {
            FriendContentData = friends,
            Profile = found.SearchUser!.UserProfile!,
            PopupType = type,
            OnComplete = _ =>
            {
                // The new status is written locally and the profile isn't fetched again;
                // ShowFriendButtons then draws from it.
                _Response.FriendRequestStatus = (int)after;
                // No longer full, whatever the first answer said: asking and cancelling are
                // offered just where there was room, and removing a friend frees a place.
                ShowFriendButtons(isFull: false);
            },
        }));

    /// <summary>
    /// Reports the profile as it stands after a change, so Change has to alter the data before
    /// calling this.
    /// </summary>
    private void SendKpi() => KpiEvents.Send("user_profile", () =>
    {
        // One title must be worn, as index 0 is read without a check. The second may be missing,
        // and its type and id are then sent as 0.
        var (first, second) = (_Response.SettingAchievementList[0], _Response.SettingAchievementList.ElementAtOrDefault(1));
        Util.Kpi.GetSeparateBirth(Player.BirthDay, out var month, out var day);
        // The value for overlimit comes from the illustration chosen for the card: 1 when its type
        // is 0, otherwise 2.
        return new Kpi.Profile
        {
            card_id = Player.FavoriteCard!.MstCardId,
            overlimit = Player.FavoriteCard.SettingIllustType != 0 ? 2 : 1,
            achieve01_type = first.ItemType,
            achieve01_id = first.ItemId,
            achieve02_type = second?.ItemType ?? 0,
            achieve02_id = second?.ItemId ?? 0,
            sex = Player.GenderType,
            birthday_month = month,
            birthday_date = day,
        };
    });
}
