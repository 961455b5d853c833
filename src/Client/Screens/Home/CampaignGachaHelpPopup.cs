/*
 * Explains a campaign with a title, text and picture from the tutorial images table, and offers a
 * banner that leads to its gacha. A host asks Offer for its button's state, icon and tap; the tap
 * gives this controller its path and the same linker, which _Action then reads. Changing the
 * screen is left to the host's ChangeContent delegate.
 */
using Clubroom.Client.Screens.Gacha;
using Define;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Home;

public sealed class CampaignGachaHelpPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Zero here or in MstTutorialId means that there is no campaign, and Offer then hides the
    /// button.
    /// </summary>
    public int GachaId;
    public int MstTutorialId;

    /// <summary>Where the gacha leads back to.</summary>
    public ContentId ContentId = ContentId.Mypage;
    /// <summary>
    /// Passed on unchanged to the gacha along with ContentId, so that the way back keeps the
    /// arguments of the screen it came from.
    /// </summary>
    public MainContentLinkerBase? BackContentLinker;

    /// <summary>
    /// Takes the content to open, its linker and a flag. Without it a tap on the banner does
    /// nothing.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class CampaignGachaHelpPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public Asset? HelpImage;
    public TapAction? GachaBanner;
    public Asset? GachaBannerImage;
    public string DescriptionLabel = "";
}

/// <summary>Explains a campaign on a help page, and leads to its gacha.</summary>
public sealed class CampaignGachaHelpPopupController : PopupControllerBase<CampaignGachaHelpPopupViewModel, CampaignGachaHelpPopupLinkerModel>
{
    /// <summary>An event's way to its campaign, if it has one.</summary>
    /// <returns>What the event's button shows and does.</returns>
    internal (ViewState State, Asset? Icon, TapAction? Open) Offer(CampaignGachaHelpPopupLinkerModel campaign) =>
        campaign is { GachaId: not 0, MstTutorialId: not 0 }
            ? (ViewState.Normal, Rpath.BannerEventTopIcon(campaign.GachaId), () => (LoadPath, ActionArgs) = (Define.Event.CP_GACHA_PU_PATH, campaign))
            : (ViewState.Invisible, null, null);

    protected override void _Action(CampaignGachaHelpPopupViewModel viewModel, CampaignGachaHelpPopupLinkerModel? args)
    {
        // Needs a linker with both ids set, which Offer makes sure of before it hands one over.
        var page = MasterUtil.Get<MstTutorialImages>(args!.MstTutorialId);
        viewModel.TitleLabel = page.title ?? "";
        viewModel.DescriptionLabel = page.text ?? "";
        viewModel.HelpImage = Rpath.GetHelpPopupImagePath(page.imageId);
        viewModel.GachaBannerImage = Rpath.Banner(Banner.IconType.Gachas, args!.GachaId, isInfoSize: false);
        viewModel.GachaBanner = () => args.ChangeContent?.Invoke((int)ContentId.Gacha, new GachaLinker
        {
            FirstSelectGachaId = args.GachaId,
            BackContent = args.ContentId,
            BackContentLinker = args.BackContentLinker,
        }, false);
        _ShowPopup(viewModel, args);
    }
}
