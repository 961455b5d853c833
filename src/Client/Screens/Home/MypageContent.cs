/*
 * Fills the body of the home from one linker, and writes into that same linker the delegates by
 * which its owner can steer the body later. The controller first keeps the view model and the
 * linker, then sets up the student, the main menu, the stepup mission, the banners, the outside
 * campaign and the buttons below them. Taps go the other way: apart from the birthday button,
 * which sends its own request, the buttons bound here call whatever delegate the linker holds at
 * that moment, and do nothing if it is null.
 */
using Clubroom.Client.Screens.Missions;
using Define;

namespace Clubroom.Client.Screens.Home;

/// <summary>What the home hands to its body, and the ways in which the body lets itself be steered.</summary>
public sealed class MypageContentLinker
{
    public MypageMypageDatas MypageContentsData = new();
    public bool IsPlayVoice;
    public bool IsTutorial;
    public MypageBannerPopupContentLinkerModel MypageBannerPopupContentLinker = new();
    /// <summary>
    /// Handed on as it is to the main menu and to the stepup mission's button, so both change the
    /// content by the same path.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Begins the talk that the student offers.</summary>
    public Action? Talk;

    public Action? OpenExternalCampaigne, OpenSsrCardPresentPopup, ShowCardExchangePopup, OpenBeginnerMissions, OpenCoinShop;

    // Set by the body.
    public Action<MypageStandCharaData>? ShowStandChara;
    /// <summary>
    /// Null until the body has started, like the other delegates of this group, so a caller has to
    /// allow for that.
    /// </summary>
    public Action? HideStandChara;
    public Action<Character.FaceType, string>? ShowMypageAdvResult;
    public Action<bool>? VisibleMypageContent;
    public Action<bool>? PlayVoice;
    public Action<MypageBanner[], MypageBannerPopupContentLinkerModel>? ShowMypageBannerContent;
    /// <summary>
    /// The flag says whether the button is wanted, the number is the count on it: true with 0 asks
    /// for the button without a count.
    /// </summary>
    public Action<bool, int>? ShowBegginerMissionBanner;
    public Action? HideBeggiCPBanner, HideCardExchangeBanner;
}

/// <summary>
/// The three buttons below the banners share two places. Their visibility is worked out from the
/// bool properties, so a ViewState written directly is overwritten at the next change of any of the
/// three.
/// </summary>
public sealed class MypageContentViewModel : ViewModelBase
{
    public ViewState UIRoot_State;
    public GlobalMainMenuContentController GlobalMainMenuContent = new();
    public StandCharaContentController StandCharaContent = new();
    public ViewState MypageBannerContent_ViewState;
    public MypageBannerContentController MypageBannerContent = new();
    public TapAction? VirtualCoinShopButton;
    public ViewState SpecialVirtualCoinShopBadge_State;
    public ViewState BegginerClubGuidBalloon_State;
    public ViewState UserBirthdayButton_ViewState;
    public TapAction? UserBirthdayButton;
    public ViewState SetupMissionButton_State;
    public EventLogoController SetupMissionButton = new();

    public TapAction? ExternalCampaignButton;
    public Asset? ExternalCampaignButtonIcon;
    public string ExternalCampaignButtonLimit = "";
    public ViewState ExternalCampaignButtonLimit_State;
    public ViewState ExternalCampaignButton_State;

    public ViewState CardExchangeTicketButton_State;
    public TapAction? CardExchangeTicketButton;
    public Asset? CardExchangeTicketBanner;
    public ViewState BegginerCPButton_ViewState;
    public TapAction? BegginerCPButton;
    public ViewState BegginerMissionButton_ViewState;
    public TapAction? BegginerMissionButton;
    public ViewState BegginerMissionCountContent_ViewState;
    public string BegginerMissionCount = "";

    /// <summary>
    /// What was asked for, kept apart from what is seen: a button that found no place keeps its
    /// wish and appears once another gives its place up.
    /// </summary>
    private bool _wantsExchange, _wantsCampaign, _wantsMission;

    public bool CardExchangeTicketButtonState { set => ShowUnderBanner(ref _wantsExchange, value); }

    public bool BegginerCPButtonState { set => ShowUnderBanner(ref _wantsCampaign, value); }

    public bool BegginerMissionButtonState { set => ShowUnderBanner(ref _wantsMission, value); }

    /// <summary>There is room for two of the three buttons below the banners.</summary>
    private void ShowUnderBanner(ref bool wanted, bool value)
    {
        // Stored through the ref before the places are dealt out, as the calls below read all
        // three fields.
        wanted = value;
        var free = 2;
        // A button that isn't wanted takes no place, because && stops before free is lowered. With
        // all three wanted, free is 2, 1 and then 0, so the exchange and the campaign are shown
        // and the mission is not. Once the exchange is withdrawn, the campaign meets 2 and the
        // mission 1, and both are shown.
        ViewState Take(bool wants) => ViewStateUtil.IsVisible(wants && free-- > 0);
        // The order of these three calls is the order of precedence.
        CardExchangeTicketButton_State = Take(_wantsExchange);
        BegginerCPButton_ViewState = Take(_wantsCampaign);
        BegginerMissionButton_ViewState = Take(_wantsMission);
    }
}

/// <summary>The body of the home: the speaking student, the main menu, and what is on around them.</summary>
public sealed class MypageContentController : Controller<MypageContentViewModel, MypageContentLinker>
{
    private MypageContentViewModel _ViewModel = null!;
    private MypageContentLinker _MypageContentLinker = null!;

    /// <summary>
    /// Needs args in spite of the nullable type. The two fields are set first because the methods
    /// called from here read them.
    /// </summary>
    protected override void _Action(MypageContentViewModel viewModel, MypageContentLinker? args)
    {
        (_ViewModel, _MypageContentLinker) = (viewModel, args!);
        var data = args!.MypageContentsData;
        ShowStudent(data);
        viewModel.UIRoot_State = ViewState.Normal;
        viewModel.GlobalMainMenuContent.ActionArgs = new() { IsMypage = true, ChangeContent = args.ChangeContent };
        viewModel.BegginerClubGuidBalloon_State = ViewStateUtil.IsVisible(data.IsShowBeginnerGuideToClub && !HeaderInfo.UserStatus.ShowClubStopBadge);
        viewModel.UserBirthdayButton_ViewState = ViewStateUtil.IsVisible(data.IsShowUserBirthdayButton);
        viewModel.UserBirthdayButton = HearCongratulations;
        ShowStepupMission();

        // The owner gets the very method that makes the first fill, so banners that come later
        // pass the same check for an empty list.
        args.ShowMypageBannerContent = ShowBanners;
        ShowBanners(data.MypageBanners, args.MypageBannerPopupContentLinker);
        // In the tutorial the campaign of the data is left out by asking for the id 0.
        ShowCampaign(args.IsTutorial ? 0 : data.ExternalCampaignId);
        ShowUnderBanners(data);
        viewModel.VirtualCoinShopButton = () => args.OpenCoinShop?.Invoke();
        viewModel.SpecialVirtualCoinShopBadge_State = ViewStateUtil.IsVisible(data.IsSpecialCoinShop);
    }

    /// <summary>
    /// The scene changes only once the answer is there, since the id of the bonus to play comes
    /// with it. It is passed on as a list of one, with no introductions.
    /// </summary>
    private void HearCongratulations() => _Api(new LoginBonusUserPost(), (answer, _) =>
        _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel { UserApiData = answer, LoginBonusIds = [answer.MstLoginBonusId], IntroductionIds = [] }));

    /// <summary>
    /// Gives the student's controller a linker of its own and joins it to the home's. The home's
    /// delegates look up the student's at each call instead of copying them here, where they may
    /// still be null, so they also reach what is filled in later.
    /// </summary>
    private void ShowStudent(MypageMypageDatas data)
    {
        var linker = _MypageContentLinker;
        var student = new StandCharaContentLinker
        {
            MypageAdvId = data.MypageAdvId,
            MypageStandCharaData = data.MypageStandCharaData,
            IsPlayVoice = linker.IsPlayVoice,
            Talk = linker.Talk,
        };
        _ViewModel.StandCharaContent.ActionArgs = student;
        linker.ShowStandChara = chosen => student.ShowStandChara?.Invoke(chosen, true);
        linker.HideStandChara = () => student.HideStandChara?.Invoke();
        linker.ShowMypageAdvResult = (face, text) => student.ShowMypageAdvResult?.Invoke(face, text);
        linker.PlayVoice = flag => student.PlayVoice?.Invoke(flag);
        // The student's words have their own switch and must follow the body, or they would be out
        // of step with it.
        linker.VisibleMypageContent = isVisible =>
        {
            _ViewModel.UIRoot_State = ViewStateUtil.IsVisible(isVisible);
            student.VisibleStandCharaSerif?.Invoke(isVisible);
        };
    }

    /// <summary>
    /// Takes the mission from the user's status in the header, not from the linker. A banner id of
    /// 0 means that there is none: the button is hidden and its arguments stay as they were.
    /// </summary>
    private void ShowStepupMission()
    {
        var status = HeaderInfo.UserStatus;
        _ViewModel.SetupMissionButton_State = ViewStateUtil.IsVisible(status.StepupBannerId != 0);
        if (status.StepupBannerId == 0)
            return;
        _ViewModel.SetupMissionButton.ActionArgs = new()
        {
            IsMypage = true,
            ChangeContent = _MypageContentLinker.ChangeContent,
            OpenBanner = new()
            {
                CategoryId = status.StepupBannerCategoryId,
                Id = status.StepupBannerId,
                DateText = status.StepupBannerDateText,
                Status = status.StepupBannerStatus,
                LimitSeconds = status.StepupBannerLimitSeconds,
                IsShowBadge = status.StepupBannerIsShowBadge,
            },
        };
    }

    /// <summary>
    /// An empty list only hides the banners; arguments given earlier are left in place.
    /// </summary>
    private void ShowBanners(MypageBanner[] banners, MypageBannerPopupContentLinkerModel popups)
    {
        _ViewModel.MypageBannerContent_ViewState = ViewStateUtil.IsVisible(banners.Length > 0);
        if (banners.Length > 0)
            _ViewModel.MypageBannerContent.ActionArgs = new() { MypageBanners = banners, MypageBannerPopupContentLinker = popups };
    }

    /// <summary>The button of a campaign outside of the game; one that the tables don't know is none.</summary>
    private void ShowCampaign(int id)
    {
        var campaign = MasterUtil.Find<MstTwitterCampaigns>(id);
        // A missing row counts as type 0. The visibility below goes by the type alone, so it
        // relies on None being 0 to hide the button then.
        var type = (Campaign.ExternalCampaignType)(campaign?.type ?? 0);
        _ViewModel.ExternalCampaignButton_State = ViewStateUtil.IsVisible(type != Campaign.ExternalCampaignType.None);
        _ViewModel.ExternalCampaignButtonLimit_State = ViewStateUtil.IsVisible(type == Campaign.ExternalCampaignType.AdvanceTicket);
        _ViewModel.ExternalCampaignButton = () => _MypageContentLinker.OpenExternalCampaigne?.Invoke();
        if (campaign is null || type == Campaign.ExternalCampaignType.None)
            return;
        // The picture of an advance ticket is numbered by the id of the first ticket row that
        // belongs to the campaign; the other types use 1.
        var icon = type == Campaign.ExternalCampaignType.AdvanceTicket ? MasterUtil.GetFirst<MstAdvanceTickets>(t => t.campaignId == id).id : 1;
        _ViewModel.ExternalCampaignButtonIcon = Rpath.ExternalCampaignMypageIcon(type, icon);
        // Filled in for the other types too, but its ViewState shows it for advance tickets only.
        _ViewModel.ExternalCampaignButtonLimit = LocalizeUtil.GetUIFormatText("[@#マイページ_基本画面_Twitterキャンペーン期間表示]", [Util.Date.LastDay(campaign.endAt, "M/d")]);
    }

    private void ShowUnderBanners(MypageMypageDatas data)
    {
        _ViewModel.BegginerCPButton = () => _MypageContentLinker.OpenSsrCardPresentPopup?.Invoke();
        _MypageContentLinker.HideBeggiCPBanner = () => _ViewModel.BegginerCPButtonState = false;
        // Set through the property, not the ViewState, so that the button competes for one of the
        // two places.
        _ViewModel.BegginerCPButtonState = data.SSRCampaignTutorialStatus == (int)Campaign.SsrCampaignStatus.Clear;

        _ViewModel.BegginerMissionButton = () => _MypageContentLinker.OpenBeginnerMissions?.Invoke();
        _MypageContentLinker.ShowBegginerMissionBanner = (isShow, count) =>
        {
            _ViewModel.BegginerMissionButtonState = isShow;
            _ViewModel.BegginerMissionCountContent_ViewState = ViewStateUtil.IsVisible(isShow && count > 0);
            _ViewModel.BegginerMissionCount = MypageUtil.GetCountString(count);
        };
        // Called at once with the data at hand, so that the first fill and later updates take the
        // same path.
        _MypageContentLinker.ShowBegginerMissionBanner(data.IsShowBeginnerMissionButton, data.ShowBeginnerMissionCount);

        _ViewModel.CardExchangeTicketButton = () => _MypageContentLinker.ShowCardExchangePopup?.Invoke();
        _MypageContentLinker.HideCardExchangeBanner = () => _ViewModel.CardExchangeTicketButtonState = false;
        _ViewModel.CardExchangeTicketButtonState = data.CardExchangeTicketId > 0;
        if (data.CardExchangeTicketId > 0)
            _ViewModel.CardExchangeTicketBanner = Rpath.CardExchangeTicketBanner(data.CardExchangeTicketId);
    }
}

/// <summary>
/// Both the beginners' mission count and the header's present count are written this way: 0 and
/// below give an empty text, 99 gives 99, and 100 gives 99+.
/// </summary>
public static class MypageUtil
{
    /// <summary>The text of a badge.</summary>
    public static string GetCountString(int count) => count switch
    {
        <= 0 => "",
        > 99 => "99+",
        _ => $"{count}",
    };
}
