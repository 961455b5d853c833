/*
 * Shows a popup with one panel per campaign, either for a group already loaded with the home or
 * for a single icon that is asked of the server. Both ways meet in Show, which builds the panels,
 * starts the countdown and opens the popup. A panel's button stores its campaign in the shared
 * banner linker and closes the popup with SelectBanner. The banner part compares that state on
 * completion and then changes the content.
 */
using static Define.Mypage;
using TimeType = Util.TimeType;

namespace Clubroom.Client.Screens.Home;

public sealed class MypageCampaignPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Required unless IsDirectShow is set, as the campaigns of the group are taken from it. A
    /// panel's button also writes the choice here.
    /// </summary>
    public MypageBannerPopupContentLinkerModel? MypageBannerPopupContentLinker;
    /// <summary>
    /// Read only when the popup is not shown directly.
    /// </summary>
    public int SelectCampaignGroupId;

    /// <summary>Opened by a campaign's icon: the campaign is asked for, and leads nowhere.</summary>
    public bool IsDirectShow;

    /// <summary>
    /// Read only with IsDirectShow, as part of the request.
    /// </summary>
    public int IconId;
}

public sealed class MypageCampaignPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<MypageCampaignPanelViewModel> MypageCanpaignScroll = new();

    /// <summary>
    /// The opener receives the state as an int and compares it with SelectBanner, so the two belong
    /// together.
    /// </summary>
    public enum PopupState { Close = 0, SelectBanner = 1 }
}

public sealed class MypageCampaignPanelViewModel : ViewModelBase
{
    public string NameLabel = "";
    public ViewState LongTextContents_State = ViewState.Invisible;
    public string IntroductionLabel = "";
    public string LongIntroductionLabel = "";
    public Asset? IconButton_Asset;
    public ViewState LimitLabelContents_ViewState;
    public string LimitNum = "";
    public ViewState DayLabel_ViewState;
    public ViewState HourLabel_ViewState;
    public ViewState MinuteLabel_ViewState;
    public ViewState ShowButton_ViewState = ViewState.Invisible;
    public TapAction? ShowButton;
    public string ContentLabel = "";
    public ViewState ContentLabel_ViewState = ViewState.Invisible;
    public ViewState StageSelectLabelContents_ViewState = ViewState.Invisible;
    public string StageSelectLabel = "";

    /// <summary>
    /// Can only be written: the value is not stored but turned at once into the number and the unit
    /// labels beside it.
    /// </summary>
    public int LimitSeconds
    {
        set
        {
            // One result supplies both the number and the choice of unit, so the two cannot
            // disagree.
            var left = RemainingTime.Of(value, MAX_DAYS);
            LimitNum = left.Text;
            (DayLabel_ViewState, HourLabel_ViewState, MinuteLabel_ViewState) = (left.Shows(TimeType.Day), left.Shows(TimeType.Hours), left.Shows(TimeType.Minutes));
        }
    }
}

/// <summary>Explains the campaigns of a group, and leads to where they apply.</summary>
public sealed class MypageCampaignPopupController : PopupControllerBase<MypageCampaignPopupViewModel, MypageCampaignPopupLinkerModel>
{
    protected override void _Action(MypageCampaignPopupViewModel viewModel, MypageCampaignPopupLinkerModel? args)
    {
        var linker = args!;
        // The direct way has to wait for the server, so the popup opens only with the answer. The
        // other way filters what the home has already loaded and opens at once.
        if (linker.IsDirectShow)
            _Api(new CampaignPopupiconIdGet().Path(linker.IconId), (answer, _) => Show(viewModel, linker, answer.CampaignPopup));
        else
            Show(viewModel, linker, [.. linker.MypageBannerPopupContentLinker!.MypageCampaignPopupData.Where(c => c.CampaignGroupId == linker.SelectCampaignGroupId)]);
    }

    /// <summary>
    /// Expects the campaigns to be complete. An empty array still opens the popup, with no panels
    /// in it.
    /// </summary>
    private void Show(MypageCampaignPopupViewModel viewModel, MypageCampaignPopupLinkerModel linker, CampaignPopup[] campaigns)
    {
        viewModel.MypageCanpaignScroll.List = Array.ConvertAll(campaigns, campaign => Panel(viewModel, linker, campaign));
        // Starts at the top, even if the player had scrolled down at an earlier opening.
        viewModel.MypageCanpaignScroll.ScrollPositon = 0;
        _Timer = TimerModel.EverySecond(() =>
        {
            // Counts on the campaign objects themselves, not below zero, so a panel's button
            // passes on the time left when it is tapped. For a group, these are the same objects
            // that the home's linker holds.
            foreach (var campaign in campaigns)
                campaign.LimitSeconds = Math.Max(0, campaign.LimitSeconds - 1);
        });
        _ShowPopup(viewModel, linker);
    }

    private static MypageCampaignPanelViewModel Panel(MypageCampaignPopupViewModel viewModel, MypageCampaignPopupLinkerModel linker, CampaignPopup campaign)
    {
        var text = Util.String.ToCodeNewLine(campaign.CampaignText);
        var panel = new MypageCampaignPanelViewModel
        {
            NameLabel = campaign.CampaignName,
            IntroductionLabel = text,
            LongIntroductionLabel = text,
            IconButton_Asset = Rpath.CampaignIcon(campaign.CampaignIconId, isGrayOut: false),
            LimitLabelContents_ViewState = ViewStateUtil.IsVisible(campaign.LimitFlag),
            LimitSeconds = campaign.LimitSeconds,
            ShowButton = () =>
            {
                // Filled in before the popup closes, because closing is what makes the opener read
                // it. The values are taken on the tap, not when the panel is built.
                linker.MypageBannerPopupContentLinker!.SelectBannerData = new()
                {
                    SceneId = campaign.SceneId,
                    SceneValue = campaign.SceneValue,
                    CampaignGroupId = campaign.CampaignGroupId,
                    LimitFlag = campaign.LimitFlag,
                    LimitSeconds = campaign.LimitSeconds,
                };
                _ClosePopup(viewModel, MypageCampaignPopupViewModel.PopupState.SelectBanner);
            },
        };
        // Comes last, since it works on the finished panel. The button and the optional labels
        // start out invisible, so a panel shows them only if they are switched on after its
        // creation.
        ICampaignTextButtonFactory.CreateTextButton(campaign, linker.IsDirectShow).Show(panel, campaign);
        return panel;
    }
}
