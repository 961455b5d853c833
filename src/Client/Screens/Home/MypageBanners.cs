/*
 * Shows up to three banners on the home and holds the popups that list everything on offer. The
 * banner controller fills its slots from the end and refreshes the time left every second, while
 * the home does the counting. The popup holder puts its opening actions into a linker shared with
 * the banners and the home. Any choice is written to that linker's SelectBannerData first, and
 * then ChangeContent is called, which takes no arguments.
 */
using Define;

namespace Clubroom.Client.Screens.Home;

/// <summary>
/// Slot members are addressed by names built from the slot number, so their pattern, such as
/// BannerButton01LimitLabel, must be kept.
/// </summary>
public sealed class MypageBannerContentViewModel : ViewModelBase
{
    public ViewState BannerLayoutGroup;
    public ViewState BannerButton01_ViewState;
    public TapAction? BannerButton01;
    public Asset? BannerButton01PosImage;
    public ViewState BannerButton01Limit_ViewState = ViewState.Invisible;
    public string BannerButton01LimitLabel = "";
    public ViewState BannerButton02_ViewState;
    public TapAction? BannerButton02;
    public Asset? BannerButton02PosImage;
    public ViewState BannerButton02Limit_ViewState = ViewState.Invisible;
    public string BannerButton02LimitLabel = "";
    public ViewState BannerButton03_ViewState;
    public TapAction? BannerButton03;
    public Asset? BannerButton03PosImage;
    public ViewState BannerButton03Limit_ViewState = ViewState.Invisible;
    public string BannerButton03LimitLabel = "";
    public ViewState BannerMenuButton_ViewState;
    public TapAction? BannerMenuButton;
}

/// <summary>Up to three banners of the home, and the way to all that is on offer.</summary>
public sealed class MypageBannerContentController : Controller<MypageBannerContentViewModel, MypageBannerContentLinker>
{
    private const int Slots = 3;

    protected override void _Action(MypageBannerContentViewModel viewModel, MypageBannerContentLinker? args)
    {
        // Missing arguments count as no banners: group and menu button are hidden, and no slot is
        // filled.
        var banners = args?.MypageBanners ?? [];
        viewModel.BannerLayoutGroup = viewModel.BannerMenuButton_ViewState = ViewStateUtil.IsVisible(banners.Length > 0);
        // The button is visible only with at least one banner, so args is not null when it is
        // tapped. The opening action is looked up on the tap, because the popup holder sets it
        // separately.
        viewModel.BannerMenuButton = () => args!.MypageBannerPopupContentLinker?.OpenMypageInformationPopup?.Invoke();

        // Fewer banners than slots leave the first ones free.
        var free = Math.Max(0, Slots - banners.Length);
        // With two banners, free is 1: slot 1 is hidden, slot 2 takes index 0 and slot 3 index 1.
        // With four, free is 0 and the last banner gets no slot.
        for (var slot = 1; slot <= Slots; slot++)
        {
            viewModel[$"BannerButton{slot:D2}_ViewState"] = ViewStateUtil.IsVisible(slot > free);
            if (slot <= free)
                continue;
            var banner = banners[slot - free - 1];
            viewModel[$"BannerButton{slot:D2}PosImage"] = Rpath.BannerIcon(Banner.IconType.Mypage, banner.MypageBannerIconId, 0);
            viewModel[$"BannerButton{slot:D2}Limit_ViewState"] = ViewStateUtil.IsVisible(banner.LimitFlag);
            // The delegate type is named because the indexer serves members of several types and
            // cannot tell what the lambda should become.
            viewModel[$"BannerButton{slot:D2}"] = new TapAction(() => Select(banner, args!.MypageBannerPopupContentLinker!));
        }
        // Called once directly, or the labels would stay empty until the first tick.
        ShowTimeLeft();
        // The home counts the seconds.
        _Timer = TimerModel.EverySecond(ShowTimeLeft);

        void ShowTimeLeft()
        {
            // Begins after the free slots, where the index would be negative. Labels are filled
            // even for banners without a limit, whose limit display is invisible.
            for (var slot = free + 1; slot <= Slots; slot++)
                viewModel[$"BannerButton{slot:D2}LimitLabel"] = RemainingTime.Of(banners[slot - free - 1].LimitSeconds, maxDays: 99).LabelText;
        }
    }

    /// <summary>
    /// Copies the banner at the moment of the tap, so LimitSeconds is the time then left.
    /// </summary>
    private static void Select(MypageBanner banner, MypageBannerPopupContentLinkerModel linker)
    {
        linker.SelectBannerData = new()
        {
            SceneId = banner.SceneId,
            SceneValue = banner.SceneValue,
            CampaignGroupId = banner.CampaignGroupId,
            IsOpenCampaignPopup = banner.IsOpenCampaignPopup,
            LimitSeconds = banner.LimitSeconds,
            LimitFlag = banner.LimitFlag,
        };
        linker.ChangeContent?.Invoke();
    }
}

public sealed class MypageBannerPopupContentViewModel : ViewModelBase
{
    public MypageInformationPopupController MypageInformationPopup = new();
    public MypageCampaignPopupController MypageCampaignPopup = new();
}

/// <summary>Holds the popups of all that is on offer, and lends out what opens them.</summary>
public sealed class MypageBannerPopupContentController : Controller<MypageBannerPopupContentViewModel, MypageBannerPopupContentLinkerModel>
{
    /// <summary>
    /// The arguments are required, and serve as output too: both opening actions are written into
    /// them for others to call.
    /// </summary>
    protected override void _Action(MypageBannerPopupContentViewModel viewModel, MypageBannerPopupContentLinkerModel? args)
    {
        var linker = args!;
        // The popup reports its closing state as a number. Only SelectBanner leads on; any other
        // state just leaves the home as it was.
        linker.OpenMypageInformationPopup = () => viewModel.MypageInformationPopup.ActionArgs = new()
        {
            MypageBannerPopupContentLinker = linker,
            OnComplete = state => GoOn(state == (int)MypageInformationPopupViewModel.PopupState.SelectBanner, linker),
        };
        linker.OpenMypageCampaignPopup = group => viewModel.MypageCampaignPopup.ActionArgs = new()
        {
            SelectCampaignGroupId = group,
            MypageBannerPopupContentLinker = linker,
            OnComplete = state => GoOn(state == (int)MypageCampaignPopupViewModel.PopupState.SelectBanner, linker),
        };
    }

    /// <summary>
    /// By now the popup has to have stored the choice in SelectBannerData, since nothing is passed
    /// along here.
    /// </summary>
    private void GoOn(bool isSelected, MypageBannerPopupContentLinkerModel linker)
    {
        if (isSelected)
            linker.ChangeContent?.Invoke();
    }
}
