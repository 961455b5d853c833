/*
 * Runs the home screen from its first request to its closing fade. Before it opens, a queue of
 * steps asks for login bonuses, starts the music, recovers payments and loads the home's data into
 * the linker. The controller then starts its parts by assigning their ActionArgs, and shows the
 * popups that are due once the fade has ended. Parts reach one another through the controller,
 * which keeps the linkers it handed out and calls the callbacks in them. They share the loaded
 * data, which is changed in place, so later reads see the change. Static members outlive a single
 * home.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Payment;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Title.Tutorial;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Home;

/// <summary>What the home is opened with.</summary>
public sealed class MypageLinker : MainContentLinkerBase
{
    /// <summary>Popups that an earlier home had still to show, by name.</summary>
    public Queue<string>? MypageQueue;

    /// <summary>What the boards have earned and no home has told yet: the server tells it only once.</summary>
    public Queue<MypageMyBoardGood> Likes = new();

    public bool OpenMypageSettingPopup;

    /// <summary>Cards about which the player has read while choosing a present or exchanging a ticket: the choice goes on there.</summary>
    public int SsrCardPresentSelectCardId, CardExchangeSelectCardId;

    /// <summary>The server's answer, filled in before the home is shown.</summary>
    public MypageContents? Response;
}

/// <summary>
/// Holds what the controller writes for the view, together with the child controllers. A child is
/// put to work by assigning its ActionArgs, so creating the popups here does not open them.
/// </summary>
public sealed class MypageViewModel : MainContentViewModelBase
{
    public ViewState Header_ViewState;
    public HeaderController Header = new();
    public ViewState MypageHeaderMenuContent_ViewState;
    public MypageHeaderMenuContentController MypageHeaderMenuContent = new();
    public MypageContentController MypageContent = new();
    public MypageSettingContentController MypageSettingContent = new();
    public ViewState MypageBackGroundButton_ViewState;
    public TapAction? MypageBackGroundButton;
    public MypageAdvContentController MypageAdvContent = new();
    public ViewState MypageAdvButton_ViewState;
    public TapAction? MypageAdvButton;
    public MypageBannerPopupContentController MypageBannerPopupContent = new();
    public ViewState SimpleLoading_ViewState;
    public NoticePopupController NoticePopup = new();
    public DateExpiredPopupController DateExpiredPopup = new();
    public AndroidApplicationQuitPopupController AndroidApplicationQuitPopup = new();
    public TutorialContentController TutorialContent = new();
    public StoryRewardPopupController TutorialRewardPopup = new();

    [Bind(Hierarchy = R.Hierarchies.PresentPopup)]
    public PresentPopupContentsController PresentPopupContents = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();

    public ExternalCampaignController ExternalCampaign = new();
    public PaymentRecoveryPopupController PaymentRecoveryPopup = new();
    public NotesShopHistoryPopupController NotesShopHistoryPopup = new();
    public NotesShopProductDetailPopupController NotesShopProductDetailPopup = new();
    public UnUsedPaidNotesPurchaseHistoryPopupController UnUsedPaidNotesPurchaseHistoryPopup = new();
    public NotesExpiredPopupController NotesExpiredPopup = new();
    public NotesExpireUpClosePopupController NotesExpireUpClosePopup = new();
    public PtgPremiumReawardPopupController PtgPremiumRewardPopup = new();
    public GachaHistoryPopupController GachaHistoryPopupContent = new();
    public StoryCompletePopupController StoryCompletePopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();
    public MyBoardReceiveGoodPopupController MyBoardReceiveGoodPopup = new();
    public DefaultCancelOkPopupController ItemLimitOverPopup = new();
    public RankingResultPopupController RankingResultPopup = new(), RankingResultPopupOverRewardTen = new();
    public SSRCardPresentPopupContentController SsrCardPresentPopupContent = new();
    public CardExchangeContentController CardExchangeContent = new();
    public CoinShopContentController CoinShopContent = new();
}

/// <summary>The home: asks the server how things stand, sets up its parts, greets with what is due, and lets the student speak.</summary>
public sealed partial class MypageController : MainContentControllerBase<MypageViewModel, MypageLinker>
{
    private const int BGM_ID = 2;
    /// <summary>
    /// One animation serves both ways: _Init plays it to bring the home in, and _OnEnd plays it
    /// with a time scale of -1 to take it away.
    /// </summary>
    private const string FadeAnimation = "mypage_page_fade_in_out";

    /// <summary>
    /// True from _Init until _OnEnd. Should _Init run again in between, PlaySerifListMypage is
    /// kept; after _OnEnd, the next _Init begins with an empty list.
    /// </summary>
    private static bool _IsBackMypageContent;

    private MypageViewModel _ViewModel = null!;
    private MypageLinker _Linker = null!;
    /// <summary>
    /// Works in both directions: ShowContent fills in data and actions for the content, while
    /// callbacks such as HideStandChara are left unset there and may be null, so they are called
    /// with a null check.
    /// </summary>
    private MypageContentLinker _MypageContentLinker = null!;
    /// <summary>
    /// Built by ShowBannerPopups and passed on by ShowContent. RefreshBalance replaces it with a
    /// new one, so whoever holds the old one must be handed the new.
    /// </summary>
    private MypageBannerPopupContentLinkerModel _MypageBannerPopupContentLinker = null!;
    /// <summary>
    /// Lent by the header menu through SetUpdatePresentCountAction, so that the number of presents
    /// can change without setting up the menu again. It is null until the menu has handed it over.
    /// </summary>
    private Action<int>? _setPresentCount;

    /// <summary>The notices of the day have not been looked at in this run of the game.</summary>
    public static bool IsCheckNotice { get; set; } = true;

    /// <summary>The offer of advance tickets may still open by itself.</summary>
    public static bool IsCheckAdvanceTicketPu { get; set; } = true;

    /// <summary>Has the next home ask for login bonuses, whatever the hour.</summary>
    public static bool _ForceCheckLoginBonus { get; set; }

    /// <summary>What the home had behind it last; the music room until anybody was there.</summary>
    public static int MypageBackgroundId { get; private set; } = 30001;

    /// <summary>
    /// Valid only after LoadHome has filled in the response. The object is also the home's working
    /// state: background, student, conversation and banners are written back into it.
    /// </summary>
    private MypageMypageDatas Data => _Linker.Response!.MypageDatas!;

    /// <summary>Greets the next player as one who comes for the first time.</summary>
    public static void ForgetPlayer()
    {
        (IsCheckNotice, IsCheckAdvanceTicketPu, _ForceCheckLoginBonus) = (true, true, false);
        // The recovery messages are static too, so without this the next player could be told of
        // another's purchases.
        _PaymentRecoveryMessages = [];
        StandCharaContentController.PlaySerifListDay.Clear();
        StandCharaContentController.PlaySerifListMypage.Clear();
        StandCharaContentController.PlaySerifListGameStart.Clear();
    }

    /// <summary>
    /// Runs before the home is shown. The linker comes as a parameter because _OnAction, which
    /// stores it in the field, has not run yet.
    /// </summary>
    protected override void _OnBeforeActionApi(MypageLinker linker, Action onComplete)
    {
        // Each step receives the call that starts the following one. A step that does not make
        // that call ends the queue there, and onComplete is not reached.
        var steps = new Queue<SrvnQueue.Action>();
        // The tutorial skips this step altogether. Otherwise the forced flag is looked at first,
        // and when it is set the date check is not called here.
        if (!linker.IsTutorial && (_ForceCheckLoginBonus || Util.Date.CheckLoginBonus()))
            steps.Enqueue(CheckLoginBonus);
        steps.Enqueue(next =>
        {
            // Who comes from a story would otherwise wait in silence.
            linker.SetBgm?.Invoke(BGM_ID);
            next();
        });
        // Payments are recovered before the home is loaded, so the request for the home goes out
        // only after the recovery has answered.
        steps.Enqueue(RecoverPayments);
        // Must stay last: it provides the response that _OnAction and _Init read without checking
        // for null.
        steps.Enqueue(next => LoadHome(linker, next));
        SrvnQueue.Start(steps, onComplete);
    }

    protected override void _OnAction(MypageViewModel viewModel, MypageLinker linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        // Clears the loading sign, which ChangeStudent turns on while another student is being
        // fetched.
        viewModel.SimpleLoading_ViewState = ViewState.Invisible;
        PrepareTutorial();
        _Init();
    }

    protected override void _OnEnd(MypageViewModel viewModel, MypageLinker linker, Action onEnd)
    {
        // Marks the visit as over, so the next home starts its list of spoken lines afresh.
        _IsBackMypageContent = false;
        // Handlers may still be registered here, such as the one HideInterface pushes and removes
        // only when the interface returns.
        _OSEvent.AndroidBackKey.ClearScene();
        // onEnd hangs on the animation, so whoever waits for the home to end goes on only after
        // the fade has run backwards.
        viewModel.FadeAnimation = new AnimModel().Add(FadeAnimation, timeScale: -1).OnComplete(onEnd);
        viewModel.TutorialContent.StopTutorial();
    }

    /// <summary>
    /// Asks the server for login bonuses, and handles the answer only once _InitMaster has called
    /// back. It either leaves for the bonus scene or continues the queue, never both.
    /// </summary>
    private void CheckLoginBonus(Action next) => _Api(new LoginBonusCheckPost(), (answer, server) => _InitMaster(() =>
    {
        Util.Date.SaveServerTime(server.serverTime);
        // The result is not used here. The call comes after the server's time has been saved, as
        // does the date check in LoadHome.
        Util.Date.CheckLoginBonus();
        // Cleared before a possible change of scene, so the home that follows the bonus is not
        // forced to ask again.
        _ForceCheckLoginBonus = false;
        // The pattern [_, ..] matches a list with at least one entry, so null and empty lists both
        // fail it. One filled list is enough: with one bonus and no introductions the scene still
        // opens, and next is not called.
        if (answer is { MstLoginBonusIds: [_, ..] } or { MstIntroductionId: [_, ..] })
            _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel { LoginBonusIds = answer.MstLoginBonusIds, IntroductionIds = answer.MstIntroductionId });
        else
            next();
    }));

    /// <summary>
    /// Takes over the balance from the recovery and only stores its messages; nothing is shown at
    /// this point, as the home is not open yet.
    /// </summary>
    private void RecoverPayments(Action next) => PaymentManager.ExecZkRecovery(answer =>
    {
        VirtualMoneyInfo.SetVirtualMoneyNum(answer);
        _PaymentRecoveryMessages = answer.RecoveryMessages;
        next();
    });

    private void LoadHome(MypageLinker linker, Action next) => _Api(new MypageGet(), (answer, server) => _InitMaster(() =>
    {
        // Comes first because the header data feeds HeaderInfo.UserStatus, from which the badge
        // and present count are later read.
        HeaderInfo.SetData(answer.HeaderData);
        MobileNotificationManager.PlanRecoveryNotifications();
        Util.Date.SaveServerTime(server.serverTime);
        Util.Date.CheckDateUpdate();
        linker.Response = answer;
        // They come after everything else that the home has to tell.
        ToastViewModel.Lock = true;
        // The answer must contain the home's data and a student; both are read below without a
        // check.
        var data = answer.MypageDatas!;
        // Copied to the static property, which keeps the background known after this home and its
        // linker are gone.
        MypageBackgroundId = data.BackgroundId;
        // The queue's next step is the callback of the preload, so the home does not open before
        // background and student are loaded.
        linker.Preload([Rpath.MypageBackgrounds(data.BackgroundId), Rpath.StandChara(data.MypageStandCharaData!.CharaId, data.MypageStandCharaData.CostumeId)], next);
    }));

    private void _Init()
    {
        // The picture was preloaded by LoadHome under the same path.
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.MypageBackgrounds(Data.BackgroundId), IsBackgroundPrefab = true });
        _ViewModel.MypageBackGroundButton_ViewState = ViewState.Invisible;
        if (!_IsBackMypageContent)
            StandCharaContentController.PlaySerifListMypage = [];
        _IsBackMypageContent = true;

        // The order matters for ShowBannerPopups and ShowContent: the former creates the banner
        // linker that the latter passes to the content. Swapped, the content would get null on a
        // first opening, or the previous linker later.
        ShowHeader();
        ShowHeaderMenu();
        CountDownBanners();
        ShowBannerPopups();
        ShowContent();
        ShowConversationButton();

        // The popups wait for the end of the fade. Their queue is built only then, so it reflects
        // the state at that moment.
        _ShowContent(_ViewModel, FadeAnimation, () =>
        {
            InputInterfaceBase.LockForNow();
            ShowPopups(BuildPopupQueue());
        });
    }

    /// <summary>
    /// Called again when the present popup closes, to set up the header with new arguments. The
    /// back button gets an empty action, so pressing it does nothing on the home.
    /// </summary>
    private void ShowHeader() => _ViewModel.Header.ActionArgs = new()
    {
        SceneId = ContentId.Mypage,
        BackButtonAction = () => { },
        ChangeContent = _ChangeContent,
        ChangeMypageBackground = ChangeBackground,
        ChangeMypageBeginnerMission = RefreshBeginnerMission,
        OnNotesShopPopupCompleted = RefreshBalance,
        OnPresnetPopupCompleted = () => _setPresentCount?.Invoke(HeaderInfo.UserStatus.ShowPresentCount),
    };

    /// <summary>
    /// Takes its numbers from HeaderInfo, so SetData must have run before. In return the menu hands
    /// over the setter kept in _setPresentCount.
    /// </summary>
    private void ShowHeaderMenu() => _ViewModel.MypageHeaderMenuContent.ActionArgs = new()
    {
        IsShowMission = HeaderInfo.UserStatus.IsShowMissionBadge,
        PresentCount = HeaderInfo.UserStatus.ShowPresentCount,
        ChangeContent = _ChangeContent,
        HideButtonEvent = HideInterface,
        OpenMypageSettingPopupEvent = OpenSetting,
        OpenPresentPopupEvent = OpenPresents,
        OpenNoticePopupAction = OpenNotices,
        SetUpdatePresentCountAction = set => _setPresentCount = set,
    };

    private void OpenNotices() => _ViewModel.NoticePopup.ActionArgs = new();

    /// <summary>Offers run out while the home is open.</summary>
    private void CountDownBanners() => _Timer = TimerModel.EverySecond(() =>
    {
        // The array is read from Data at every tick, so banners that RefreshBalance puts there are
        // counted from the next second on. Time stops at zero: 1 becomes 0, and 0 stays 0. The
        // banner part only displays these values and must not count them down as well.
        foreach (var banner in Data.MypageBanners)
            banner.LimitSeconds = Math.Max(0, banner.LimitSeconds - 1);
    });

    private void ShowBannerPopups()
    {
        _MypageBannerPopupContentLinker = new()
        {
            MypageInformationPopupData = Data.InformationPopup,
            MypageCampaignPopupData = Data.CampaignPopup,
            ChangeContent = OpenSelectedBanner,
        };
        // The receiver writes its opening actions into this same linker object, so it has to be
        // the instance that is also given to the content.
        _ViewModel.MypageBannerPopupContent.ActionArgs = _MypageBannerPopupContentLinker;
    }

    private void ShowContent()
    {
        _ViewModel.Header_ViewState = _ViewModel.MypageHeaderMenuContent_ViewState = ViewState.Normal;
        // Stored in the field before it is assigned below, because Talk, HideInterface and
        // ChangeStudent later look for the content's callbacks in it.
        _MypageContentLinker = new()
        {
            MypageContentsData = Data,
            IsTutorial = _Linker.IsTutorial,
            ChangeContent = _ChangeContent,
            OpenBeginnerMissions = OpenBeginnerMissions,
            Talk = Talk,
            MypageBannerPopupContentLinker = _MypageBannerPopupContentLinker,
            OpenSsrCardPresentPopup = () => OpenCardPresent(0),
            ShowCardExchangePopup = () => OpenCardExchange(0),
            OpenCoinShop = OpenCoinShop,
            OpenExternalCampaigne = () => _ViewModel.ExternalCampaign.ActionArgs = new() { CampaignId = Data.ExternalCampaignId },
        };
        _ViewModel.MypageContent.ActionArgs = _MypageContentLinker;
    }

    /// <summary>What was bought may change everything here.</summary>
    private void OpenCoinShop() => _ViewModel.CoinShopContent.ActionArgs = new()
    {
        OnComplete = isUpdate =>
        {
            // A new linker has no response, so going to the home again makes it load everything
            // from the server. Closing the shop without a change leaves the home as it is.
            if (isUpdate)
                _ChangeContent?.Invoke((int)ContentId.Mypage, new MypageLinker(), true);
        },
    };

    private void ShowConversationButton()
    {
        // Hidden when the id is 0 and also when the tables do not know the conversation, since
        // Find returns null in both cases.
        _ViewModel.MypageAdvButton_ViewState = ViewStateUtil.IsVisible(MypageAdvContentController.Find(Data.MypageAdvId) is not null);
        // Empty arguments name no conversation, so the talk part hides itself and stops there.
        _ViewModel.MypageAdvContent.ActionArgs = new();
        _ViewModel.MypageAdvButton = Talk;
    }

    /// <summary>
    /// Reached from the conversation button and also from the content, which receives it as an
    /// action. The callbacks are read at the moment of the call, when the content has had the
    /// chance to set them.
    /// </summary>
    private void Talk()
    {
        // Keeps the button from starting a second talk over the running one.
        _ViewModel.MypageAdvButton_ViewState = ViewState.Invisible;
        _ViewModel.MypageAdvContent.ActionArgs = new()
        {
            MypageAdvId = Data.MypageAdvId,
            MypageStandCharaData = Data.MypageStandCharaData,
            HideStandChara = _MypageContentLinker.HideStandChara,
            ShowMypageAdvResult = _MypageContentLinker.ShowMypageAdvResult,
        };
    }

    /// <summary>
    /// Clears the view to the background. A tap on the background button or the Android back key
    /// brings everything back.
    /// </summary>
    private void HideInterface()
    {
        // Remembered because the button may already be invisible, after a talk or for want of a
        // conversation. Showing it regardless on return would offer a talk that is not there.
        var conversationButton = _ViewModel.MypageAdvButton_ViewState;
        Show(false, ViewState.Invisible);
        _ViewModel.MypageBackGroundButton = Return;
        // Push and Pop use the same name. Return removes the handler itself, so it is gone whether
        // the player tapped or used the key.
        _OSEvent.AndroidBackKey.Push(Return, nameof(HideInterface));

        void Return()
        {
            _OSEvent.AndroidBackKey.Pop(nameof(HideInterface));
            Show(true, conversationButton);
        }

        void Show(bool isVisible, ViewState conversation)
        {
            // The background button is the opposite of everything else: with isVisible false,
            // header and menu vanish while the button appears to catch the tap.
            _ViewModel.Header_ViewState = _ViewModel.MypageHeaderMenuContent_ViewState = ViewStateUtil.IsVisible(isVisible);
            _ViewModel.MypageBackGroundButton_ViewState = ViewStateUtil.IsVisible(!isVisible);
            _ViewModel.MypageAdvButton_ViewState = conversation;
            _MypageContentLinker.VisibleMypageContent?.Invoke(isVisible);
        }
    }

    /// <summary>
    /// Reads the data at each opening, so a student or costume changed earlier in this visit is
    /// what the popup starts from.
    /// </summary>
    private void OpenSetting() => _ViewModel.MypageSettingContent.ActionArgs = new()
    {
        StandCharaCanSelectIds = Data.StandCharaCanSelectIds,
        StandCharaData = Data.MypageStandCharaData,
        ShowBegginerMissionBanner = _MypageContentLinker.ShowBegginerMissionBanner,
        ChangeContentAction = _ChangeContent,
        SelectStandCharaEvent = ChangeStudent,
        IsCleardBeginnerMission = HeaderInfo.UserStatus.BeginnerMissionStatus != 0,
    };

    /// <summary>
    /// When the popup closes, its count goes straight to the menu's setter, while the header is set
    /// up anew.
    /// </summary>
    private void OpenPresents() => _ViewModel.PresentPopupContents.ActionArgs = new()
    {
        ChangeContent = _ChangeContent,
        OnClose = count =>
        {
            ShowHeader();
            _setPresentCount?.Invoke(count);
        },
    };

    private void ChangeBackground(int id, Action? then)
    {
        // An unchanged background needs no loading, but the caller still gets its callback, as it
        // may be waiting for it.
        if (id == Data.BackgroundId)
        {
            then?.Invoke();
            return;
        }
        // Both copies change together, before loading begins. The picture itself is replaced only
        // when the new one is ready, and then runs last.
        Data.BackgroundId = MypageBackgroundId = id;
        _Linker.Preload([Rpath.MypageBackgrounds(id)], () =>
        {
            _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.MypageBackgrounds(id), IsBackgroundPrefab = true });
            then?.Invoke();
        });
    }

    /// <summary>Has the server remember another student, then shows her.</summary>
    private void ChangeStudent(int characterId, int costumeId) => _Api(new MypageSettingPost().Body(new() { CharaId = characterId, CostumeId = costumeId }), (answer, _) =>
    {
        // Stays on until the new student's assets are loaded, covering the time in which no
        // student is shown.
        _ViewModel.SimpleLoading_ViewState = ViewState.Normal;
        _MypageContentLinker.HideStandChara?.Invoke();
        // What there was to talk about was the other student's.
        if (characterId != Data.MypageStandCharaData!.CharaId)
            (Data.MypageAdvId, _ViewModel.MypageAdvButton_ViewState) = (0, ViewState.Invisible);
        KpiEvents.Send("mypage_setting", () => new Kpi.MypageSetting { character_id = characterId, costume_id = costumeId });
        _MypageContentLinker.ShowBegginerMissionBanner?.Invoke(answer.IsShowBeginnerMissionButton, answer.ShowBeginnerMissionCount);

        // Keeps the chosen costume in the list that OpenSetting hands out. A student missing from
        // the list is passed over.
        if (Array.Find(Data.StandCharaCanSelectIds, c => c.CharaId == characterId) is { } choice)
            choice.SetCostumeId = costumeId;
        // Talk and OpenSetting read the student from here, so the server's answer must replace the
        // old one.
        Data.MypageStandCharaData = answer.MypageStandCharaData;
        _Linker.Preload([Rpath.StandChara(characterId, costumeId)], () =>
        {
            _MypageContentLinker.ShowStandChara?.Invoke(answer.MypageStandCharaData!);
            _ViewModel.SimpleLoading_ViewState = ViewState.Invisible;
        });
    });

    /// <summary>
    /// Requests the whole home, yet takes only the header data and the beginner mission from the
    /// answer; Data keeps its old values. The callback runs after the banner has been updated.
    /// </summary>
    private void RefreshBeginnerMission(Action? then) => _Api(new MypageGet(), (answer, _) =>
    {
        HeaderInfo.SetData(answer.HeaderData);
        _MypageContentLinker.ShowBegginerMissionBanner?.Invoke(answer.MypageDatas!.IsShowBeginnerMissionButton, answer.MypageDatas.ShowBeginnerMissionCount);
        then?.Invoke();
    });

    private void RefreshBalance(NotesShopNoteNumModel? notes, bool isBuy)
    {
        // Closing the shop without buying changes nothing, so no request is made.
        if (!isBuy)
            return;
        _Api(new MypageCheckGet(), (answer, _) =>
        {
            HeaderInfo.SetData(answer.HeaderData);
            (Data.MypageBanners, Data.CampaignPopup, Data.InformationPopup) = (answer.MypageBanners, answer.CampaignPopup, answer.InformationPopup);
            // Works only after SetData above, since the count comes from the refreshed header
            // data.
            _setPresentCount?.Invoke(HeaderInfo.UserStatus.ShowPresentCount);
            // Builds a new linker from the popups just stored in Data. It must precede the next
            // call, which passes that linker to the banners.
            ShowBannerPopups();
            _MypageContentLinker.ShowMypageBannerContent?.Invoke(answer.MypageBanners, _MypageBannerPopupContentLinker);
        });
    }
}
