/*
 * Slides the global menu over a content and sends the player on to other contents, popups or the
 * title. GlobalMenuContentController owns the visibility and the animation and passes them to
 * GlobalMenuController as ShowAction and HideAction, together with the callbacks the content
 * handed over. The inner controller fills the view model from HeaderInfo.UserStatus, registers the
 * Android back key and only then shows the menu. Leaving goes through Hide, which takes the back
 * key off again and can run a follow-up once the menu has slid out. The film, the achievements and
 * the serial code open without hiding the menu.
 */
using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Settings;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Title;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Frame;

/// <summary>What a content hands to the global menu, through its header.</summary>
public sealed class GlobalMenuContentLinkerModel
{
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
    /// <summary>
    /// Where the mission content's back button leads; if null, it returns to the content named by
    /// SceneId.
    /// </summary>
    public Action? MissionBackButtonAction;
    public Action<int, Action?>? ChangeMypageBackground;
    /// <summary>
    /// Used by the settings popup, and called directly once the player's data has been secured
    /// through the data link.
    /// </summary>
    public Action<Action?>? ChangeMypageBeginnerMission;
    /// <summary>
    /// The content under the menu. It decides whether the main menu part behaves as on Mypage, and
    /// is where GoBack returns to.
    /// </summary>
    public SceneDefine.ContentId SceneId;
    public int EventId;

    /// <summary>Told whether the player bought notes, and the balance if their shop knows it. Frees input.</summary>
    public Action<NotesShopNoteNumModel?, bool>? OnNotesShopPopupCompleted;

    public Action? OnPresnetPopupCompleted;
}

public sealed class GlobalMenuContentViewModel : ViewModelBase
{
    public GlobalMenuController GlobalMenu = new();
    public ViewState GlobalMenu_State;
    public AnimModel? MenuAnim;
}

/// <summary>Slides the global menu in over any content, and out again.</summary>
public sealed class GlobalMenuContentController : Controller<GlobalMenuContentViewModel, GlobalMenuContentLinkerModel>
{
    /// <summary>
    /// One animation serves both ways: forwards to show the menu, and with a time scale of -1 to
    /// hide it.
    /// </summary>
    private const string Slide = "show_global_menu";

    protected override void _Action(GlobalMenuContentViewModel viewModel, GlobalMenuContentLinkerModel? args)
    {
        // Hidden first, because the menu shows itself through ShowAction only after its buttons
        // and badges are filled. Without args an empty linker is used, so the menu still opens but
        // its content changes do nothing.
        viewModel.GlobalMenu_State = ViewState.Invisible;
        viewModel.GlobalMenu.ActionArgs = new()
        {
            Content = args ?? new(),
            ShowAction = () =>
            {
                viewModel.GlobalMenu_State = ViewState.Normal;
                viewModel.MenuAnim = new AnimModel().Add(Slide).HoldTap();
            },
            HideAction = onComplete => viewModel.MenuAnim = new AnimModel().Add(Slide, timeScale: -1).OnComplete(() =>
            {
                // The menu stays visible until the reversed animation has ended, and the follow-up
                // runs after that, so a popup opened there does not appear over a sliding menu.
                viewModel.GlobalMenu_State = ViewState.Invisible;
                onComplete?.Invoke();
            }),
        };
    }
}

public sealed class GlobalMenuLinkerModel
{
    /// <summary>What the content below handed over.</summary>
    public GlobalMenuContentLinkerModel Content = new();

    /// <summary>
    /// Optional, unlike HideAction, whose absence makes the controller throw.
    /// </summary>
    public Action? ShowAction;

    /// <summary>Given what comes after the menu has gone.</summary>
    public Action<Action?>? HideAction;
}

public sealed class GlobalMenuViewModel : ViewModelBase
{
    public TapAction? MypageButton;
    public TapAction? CloseButton;
    public TapAction? PresentButton;
    public ViewState PresentCountContent_State;
    public string PresentCount = "";
    public TapAction? MissionButton;
    public ViewState MissionBadge_State;
    public TapAction? ProfileButton;
    public ViewState ProfileBadge_State;
    public TapAction? RosterButton;
    public ViewState RosterBadge_State;
    public TapAction? ItemListButton;
    public ViewState ItemListBadge_State;
    public TapAction? FriendButton;
    public ViewState FriendBadge_State;
    public TapAction? TradeButton;
    public ViewState TradeBadge_State;
    public TapAction? NotesShopButton;
    public ViewState NotesShopBadge_State;
    public TapAction? PossessionStatusButton;
    public ViewState PossessionStatusBadge_State;
    public TapAction? HelpButton;
    public TapAction? ConfigButton;
    public TapAction? SupportButton;
    public TapAction? DataLinkButton;
    public ViewState DataLinkBadge_State;
    public TapAction? MovieButton;
    public MovieManagerViewModel MovieManager = new();
    public MovieModel? MovieVideo;
    public TapAction? MovieVideoButton;
    public ViewState MovieBgBlack = ViewState.Invisible;
    public MovieInterruptionController MovieInterruptionPopup = new();
    public TapAction? AchievementButton;
    public ViewState AchievementButton_State;
    public AchievementListPopupController AchievementListPopup = new();
    public PlatformErrorPopupController PlatformErrorPopup = new();
    public TapAction? SerialCodeButton;
    public ViewState SerialCodeButton_State;
    public SerialCodePopupController SerialCodePopup = new();
    public TapAction? TitleButton;
    public GlobalMainMenuContentController GlobalMainMenuContent = new();

    [Bind(Hierarchy = R.Hierarchies.PresentPopup)]
    public PresentPopupContentsController PresentPopupContents = new();

    [Bind(Hierarchy = R.Hierarchies.SettingPopupContent)]
    public SettingPopupContentController SettingPopupContent = new();

    [Bind(Hierarchy = R.Hierarchies.InheritContent)]
    public InheritContentController InheritContent = new();

    [Bind(Hierarchy = R.Hierarchies.SupportContent)]
    public SupportPopupContentController SupportPopupContent = new();

    [Bind(Hierarchy = R.Hierarchies.InquiryConfirmPopup)]
    public InquiryConfirmPopupController InquiryConfirmPopup = new();

    [Bind(Hierarchy = R.Hierarchies.GameHelpPopup)]
    public GameHelpPopupController GameHelpPopup = new();
}

/// <summary>The way to everywhere.</summary>
public sealed partial class GlobalMenuController : Controller<GlobalMenuViewModel, GlobalMenuLinkerModel>
{
    /// <summary>
    /// The same voice number is used for whichever character is drawn at random.
    /// </summary>
    private const int TitleBackVoice = 84;

    /// <summary>
    /// Both fields are set at the start of _Action and read by nearly all the other methods, so
    /// nothing here may be called before that.
    /// </summary>
    private GlobalMenuViewModel _ViewModel = null!;
    private GlobalMenuLinkerModel _Linker = null!;

    protected override void _Action(GlobalMenuViewModel viewModel, GlobalMenuLinkerModel? args)
    {
        // Checked up front because each way of closing the menu depends on it; a missing action
        // would otherwise show only at the first tap.
        if (args?.HideAction is null)
            throw new InvalidOperationException("GrobalMenu HideAction is null");
        (_ViewModel, _Linker) = (viewModel, args);
        // Gets Hide rather than the linker's HideAction, so that leaving from there also takes the
        // back key handler off.
        viewModel.GlobalMainMenuContent.ActionArgs = new()
        {
            ChangeContent = args.Content.ChangeContent,
            HideAction = Hide,
            IsMypage = args.Content.SceneId == ContentId.Mypage,
        };
        viewModel.AchievementButton_State = ViewStateUtil.IsVisible(!Util.Platform.IsWebGl);
        // Apps may not take codes past their store; the page in a browser may.
        viewModel.SerialCodeButton_State = ViewStateUtil.IsVisible(
            HeaderInfo.UserStatus.ExistSerialCampaign && (Util.Platform.IsWebGl || Util.Platform.IsEditor));
        ShowPresentCount();
        ShowBadges();
        SetContentButtons();
        SetPopupButtons();
        // Pushed under a key that Hide pops again. The two must stay paired, or the back key would
        // go on closing a menu that has already gone.
        _OSEvent.AndroidBackKey.Push(Close, nameof(GlobalMenuController));
        args.ShowAction?.Invoke();
    }

    private void ShowPresentCount()
    {
        // A count of 0 hides the whole counter, not just the number.
        var count = HeaderInfo.UserStatus.ShowPresentCount;
        _ViewModel.PresentCountContent_State = ViewStateUtil.IsVisible(count != 0);
        _ViewModel.PresentCount = MypageUtil.GetCountString(count);
    }

    private void ShowBadges()
    {
        // Read once per opening: a status that changes while the menu is up shows in its badges
        // only the next time it opens.
        var status = HeaderInfo.UserStatus;
        _ViewModel.MissionBadge_State = ViewStateUtil.IsVisible(status.IsShowMissionBadge);
        _ViewModel.RosterBadge_State = ViewStateUtil.IsVisible(status.ShowRosterBadge);
        _ViewModel.ItemListBadge_State = ViewStateUtil.IsVisible(status.ShowItemListBadge);
        _ViewModel.NotesShopBadge_State = ViewStateUtil.IsVisible(status.ShowNotesShopBadge);
        _ViewModel.PossessionStatusBadge_State = ViewStateUtil.IsVisible(status.ShowPossessionStatusBadge);
        _ViewModel.FriendBadge_State = ViewStateUtil.IsVisible(status.ShowFriendBadge);
        _ViewModel.TradeBadge_State = ViewStateUtil.IsVisible(status.ShowTradeBadge);
        _ViewModel.DataLinkBadge_State = ViewStateUtil.IsVisible(status.ShowDataLinkBadge);
        _ViewModel.ProfileBadge_State = ViewStateUtil.IsVisible(status.ShowProfileBadge);
    }

    private void SetContentButtons()
    {
        _ViewModel.MypageButton = Open(ContentId.Mypage);
        // The back action is chosen now, when the button is filled, and not when the player
        // returns from the missions.
        _ViewModel.MissionButton = Open(ContentId.Mission, new MissionLinkerModel { BackAction = _Linker.Content.MissionBackButtonAction ?? GoBack });
        _ViewModel.ProfileButton = Open(ContentId.Profile);
        _ViewModel.RosterButton = Open(ContentId.StudentNoteBook);
        _ViewModel.ItemListButton = Open(ContentId.ItemList);
        _ViewModel.FriendButton = Open(ContentId.Friend);
        _ViewModel.TradeButton = Open(ContentId.Trade);
    }

    private void SetPopupButtons()
    {
        _ViewModel.CloseButton = Close;
        _ViewModel.PresentButton = OpenPresents;
        // Waits for the menu to slide out before the shop opens; the shop's result goes straight
        // to the content's callback.
        _ViewModel.NotesShopButton = () => Hide(() => NotesShop.Open(_Linker.Content.OnNotesShopPopupCompleted));
        // This popup reports only whether something was bought, so the balance is passed on as
        // null.
        _ViewModel.PossessionStatusButton = () => Hide(() => NotesPossession.Open(isBuy => _Linker.Content.OnNotesShopPopupCompleted?.Invoke(null, isBuy)));
        _ViewModel.HelpButton = OpenHelp;
        _ViewModel.ConfigButton = OpenSettings;
        _ViewModel.SupportButton = OpenSupport;
        _ViewModel.DataLinkButton = OpenInheritance;
        _ViewModel.MovieButton = PlayMovie;
        _ViewModel.AchievementButton = OpenAchievements;
        _ViewModel.SerialCodeButton = () => _ViewModel.SerialCodePopup.ActionArgs = new();
        _ViewModel.TitleButton = ReturnToTitle;
    }

    /// <summary>One of the students says goodbye while the title loads.</summary>
    private void ReturnToTitle()
    {
        // Set before the scene change so that the voice is already playing while the title loads.
        _Sound.Voice = Rpath.Voice(Util.Character.GetRandomCharaId(), TitleBackVoice);
        _ChangeScene(R.Scenes.Title);
    }

    /// <summary>
    /// Only builds the tap action. On the tap the content changes first and the menu slides out
    /// over the new one; with no ChangeContent the menu just closes.
    /// </summary>
    private TapAction Open(ContentId content, MainContentLinkerBase? linker = null) => () =>
    {
        _Linker.Content.ChangeContent?.Invoke((int)content, linker, true);
        Hide(null);
    };

    /// <summary>To the content from which the menu was opened.</summary>
    private void GoBack() => _Linker.Content.ChangeContent?.Invoke((int)_Linker.Content.SceneId, null, true);

    private void OpenPresents()
    {
        // The popup is opened at once and the menu slides away meanwhile, unlike the support
        // popup, which waits for the menu to go.
        _ViewModel.PresentPopupContents.ActionArgs = new()
        {
            ChangeContent = _Linker.Content.ChangeContent,
            SceneId = _Linker.Content.SceneId,
            EventId = _Linker.Content.EventId,
            OnClose = _ => _Linker.Content.OnPresnetPopupCompleted?.Invoke(),
        };
        Hide(null);
    }

    private void OpenSettings()
    {
        // The status number is cast to its enum here. The two Mypage callbacks are handed on as
        // they are and may be null.
        _ViewModel.SettingPopupContent.ActionArgs = new()
        {
            BeginnerMissionStatus = (Define.BeginnerMission.Status)HeaderInfo.UserStatus.BeginnerMissionStatus,
            ChangeMypageBackground = _Linker.Content.ChangeMypageBackground,
            ChangeMypageBeginnerMission = _Linker.Content.ChangeMypageBeginnerMission,
        };
        Hide(null);
    }

    private void OpenInheritance()
    {
        // The inquiry popup belongs to this view model, so the inherited content gets a callback
        // to open it. Clearing the badge changes the shared status, which the menu reads again at
        // its next opening.
        _ViewModel.InheritContent.ActionArgs = new()
        {
            ContentId = _Linker.Content.SceneId,
            ShowInquiryPoopupActtion = inquiry => _ViewModel.InquiryConfirmPopup.ActionArgs = inquiry,
            HideBadbeAction = () => HeaderInfo.UserStatus.ShowDataLinkBadge = false,
            // The beginner missions may have come forward.
            OnClosePopup = isSecured =>
            {
                if (isSecured)
                    _Linker.Content.ChangeMypageBeginnerMission?.Invoke(null);
            },
        };
        Hide(null);
    }

    /// <summary>
    /// Support opens only after the menu has gone, and reaches the help and inquiry popups through
    /// these callbacks.
    /// </summary>
    private void OpenSupport() => Hide(() => _ViewModel.SupportPopupContent.ActionArgs = new()
    {
        ShowGameHelpPopup = help => _ViewModel.GameHelpPopup.ActionArgs = help,
        ShowInquiryConfirmPopup = inquiry => _ViewModel.InquiryConfirmPopup.ActionArgs = inquiry,
    });

    private void OpenHelp()
    {
        _ViewModel.GameHelpPopup.ActionArgs = new() { IsHelpFirtView = true };
        Hide(null);
    }

    private void Close() => Hide(null);

    /// <summary>
    /// The back key handler goes first, so that pressing Back during the slide cannot start a
    /// second Hide. A null follow-up means that nothing comes after the menu.
    /// </summary>
    private void Hide(Action? onComplete)
    {
        _OSEvent.AndroidBackKey.Pop(nameof(GlobalMenuController));
        // Cannot be null here, since _Action throws before storing a linker without it.
        _Linker.HideAction!(onComplete);
    }
}
