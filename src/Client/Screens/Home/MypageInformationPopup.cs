/*
 * Lists the current offers in four groups and reports which one was tapped. The controller sorts
 * the linker's offers by category, makes a panel of each and hides the groups that stay empty,
 * while a timer lowers the seconds left in the offers themselves. A tap copies the offer into the
 * linker's SelectBannerData and closes the popup with SelectBanner, so the result is read from the
 * linker afterwards.
 */
using Define;

namespace Clubroom.Client.Screens.Home;

public sealed class MypageInformationPopupLinkerModel : PopupLinkerModelBase
{
    public MypageBannerPopupContentLinkerModel MypageBannerPopupContentLinker = new();
}

public sealed class MypageInformationPopupViewModel : PopupViewModelBase
{
    public ViewState GachaInformationGroupPanel_ViewState;
    public ListViewModel<MypageBannerInformationPanel> GachaInformationGroupPanel = new();
    public ViewState EventInformationGroupPanel_ViewState;
    public ListViewModel<MypageBannerInformationPanel> EventInformationGroupPanel = new();
    public ViewState CampaignInformationGroupPanel_ViewState;
    public ListViewModel<MypageBannerInformationPanel> CampaignInformationGroupPanel = new();
    public ViewState OtherInformationGroupPanel_ViewState;
    public ListViewModel<MypageBannerInformationPanel> OtherInformationGroupPanel = new();

    /// <summary>
    /// SelectBanner is the state given when an offer was tapped; SelectBannerData is filled in by
    /// then.
    /// </summary>
    public enum PopupState { Close = 0, SelectBanner = 1 }
}

public sealed class MypageBannerInformationPanel : ViewModelBase
{
    public Asset? BannerButtonPosImage;
    public TapAction? BannerButton_TapAction;
    public string IntroductionLabel = "";
    public ViewState DateContents_ViewState;
    public string DateLabel = "";
}

/// <summary>All that is on offer, grouped by kind.</summary>
public sealed class MypageInformationPopupController : PopupControllerBase<MypageInformationPopupViewModel, MypageInformationPopupLinkerModel>
{
    /// <summary>The kinds of offers, by the server's number; their pictures are numbered alike. Special missions stand among the campaigns.</summary>
    private static readonly Dictionary<string, int[]> Groups = new()
    {
        ["Gacha"] = [(int)Banner.IconType.Gachas],
        ["Event"] = [(int)Banner.IconType.Events],
        ["Campaign"] = [(int)Banner.IconType.Mypage, (int)Banner.IconType.StepupMission],
        ["Other"] = [(int)Banner.IconType.Others],
    };

    protected override void _Action(MypageInformationPopupViewModel viewModel, MypageInformationPopupLinkerModel? args)
    {
        var linker = args!.MypageBannerPopupContentLinker;
        // An offer whose category stands in none of the groups gets no panel. Within a group the
        // offers keep the linker's order.
        foreach (var (group, categories) in Groups)
        {
            var offers = linker.MypageInformationPopupData.Where(offer => categories.Contains(offer.Category)).ToArray();
            // The group's key is part of the field's name: Gacha leads to
            // GachaInformationGroupPanel_ViewState. Renaming a field or a key breaks this lookup
            // without an error from the compiler.
            viewModel[$"{group}InformationGroupPanel_ViewState"] = ViewStateUtil.IsVisible(offers.Length > 0);
            ((ListViewModel<MypageBannerInformationPanel>)viewModel[$"{group}InformationGroupPanel"]!).List =
                Array.ConvertAll(offers, offer => Panel(viewModel, linker, offer));
        }
        _Timer = TimerModel.EverySecond(() => CountDown(linker));
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Writes to the shared offers, not to copies, so a tap after ten seconds passes on ten seconds
    /// less. The count stops at 0.
    /// </summary>
    private static void CountDown(MypageBannerPopupContentLinkerModel linker)
    {
        foreach (var offer in linker.MypageInformationPopupData)
            offer.LimitSeconds = Math.Max(0, offer.LimitSeconds - 1);
    }

    private static MypageBannerInformationPanel Panel(
        MypageInformationPopupViewModel viewModel, MypageBannerPopupContentLinkerModel linker, InformationPopup offer)
    {
        // LIMIT_DATE marks an offer without an end: its text becomes empty, which also hides the
        // date below.
        var limit = offer.LimitDateText == Mypage.LIMIT_DATE ? "" : Util.Date.LastDay(offer.LimitDateText, "yyyy/MM/dd");
        var kind = (Banner.IconType)offer.Category;
        // Only the pictures of gachas depend on a card; the other kinds pass 0.
        return new()
        {
            BannerButtonPosImage = Rpath.BannerIcon(kind, offer.IconId, kind == Banner.IconType.Gachas ? offer.CardId : 0),
            IntroductionLabel = Util.String.ToCodeNewLine(offer.Text),
            DateContents_ViewState = ViewStateUtil.IsVisible(limit != ""),
            DateLabel = limit,
            BannerButton_TapAction = () =>
            {
                // Built at the tap and not with the panel, so that LimitSeconds is what the
                // countdown has left.
                linker.SelectBannerData = new()
                {
                    SceneId = offer.SceneId,
                    SceneValue = offer.SceneValue,
                    CampaignGroupId = offer.CampaignGroupId,
                    LimitDateTime = Util.Date.Read(offer.LimitDateText),
                    LimitFlag = offer.LimitFlag,
                    LimitSeconds = offer.LimitSeconds,
                    IsOpenCampaignPopup = offer.IsOpenCampaignPopup,
                    Url = offer.Url,
                };
                // Comes after the data are set, since the closing is what tells of the choice.
                _ClosePopup(viewModel, MypageInformationPopupViewModel.PopupState.SelectBanner);
            },
        };
    }
}
