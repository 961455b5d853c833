/*
 * Starts a campaign that sends the player to a web page, each kind through its own content
 * controller. ExternalCampaignController reads the kind from the master table, completes a linker
 * with path and id, and passes it to the matching controller through IExternalCampaign. The shared
 * base turns that into LoadPath and ActionArgs, and its _Action forwards to the kind's _OnAction.
 * The two kinds defined here first ask the server, then open a popup from which the page is
 * reached.
 */
using Clubroom.Client.Ui.Pages;
using static Define.Campaign;

namespace Clubroom.Client.Screens.Home;

public sealed class ExternalCampaignViewModel : ViewModelBase
{
    public RoootContentController Content_Rooot = new();
    public InstantWinContentController Content_InstantWin = new();
    public AdvanceTicketContentController Content_AdvanceTicket = new();
}

/// <summary>Starts a campaign that leads out of the game. Each kind has a layout of its own, loaded when it is needed.</summary>
public sealed class ExternalCampaignController : Controller<ExternalCampaignViewModel, ExternalCampaignLinkerModel>
{
    protected override void _Action(ExternalCampaignViewModel viewModel, ExternalCampaignLinkerModel? args)
    {
        var type = (ExternalCampaignType)MasterUtil.Get<MstTwitterCampaigns>(args!.CampaignId).type;
        // A linker from the caller wins. The default depends on the kind because CampaignAction
        // casts it: a plain base linker would become null for the advance ticket's controller.
        var linker = args!.ContentLinker ?? (type == ExternalCampaignType.AdvanceTicket ? new AdvanceTicketContentLinkerModel() : new ExternalCampaignLinkerBase());
        // The enum member's name is part of the asset path, so InstantWin loads
        // InstantWinCampaigne.prefab; renaming a member changes which file is sought.
        linker.LoadPath = $"Assets/App/Scenes/Mypage/AssetBundles/{type}Campaigne.prefab";
        // Overwrites whatever id a caller's own linker carried, so the campaign looked up above is
        // also the one that is shown.
        linker.CampaignId = args.CampaignId;
        // A new kind needs an arm here as well as its prefab, or it ends in the exception before
        // anything is loaded.
        IExternalCampaign content = type switch
        {
            ExternalCampaignType.Rooot => viewModel.Content_Rooot,
            ExternalCampaignType.InstantWin => viewModel.Content_InstantWin,
            ExternalCampaignType.AdvanceTicket => viewModel.Content_AdvanceTicket,
            _ => throw new InvalidOperationException("Not found target campaign\n対象がバインドされているか確認してください。"),
        };
        content.CampaignAction(linker);
    }
}

/// <summary>
/// Lets the switch treat the contents alike, as their generic bases differ in type arguments and
/// share no closed type.
/// </summary>
internal interface IExternalCampaign
{
    void CampaignAction(ExternalCampaignLinkerBase linker);
}

/// <summary>Base of the campaigns' own controllers.</summary>
public abstract class ExternalCampaignControllerBase<T, ARGS> : Controller<T, ARGS>, IExternalCampaign
    where T : ViewModelBase where ARGS : ExternalCampaignLinkerBase
{
    public void CampaignAction(ExternalCampaignLinkerBase linker)
    {
        LoadPath = linker.LoadPath;
        // The cast gives null, not an exception, for a linker of another type, so a mismatch only
        // surfaces when _OnAction uses it.
        ActionArgs = linker as ARGS;
    }

    /// <summary>
    /// The mark on args silences the compiler and checks nothing at run time; implementations count
    /// on CampaignAction having set a linker of the right type.
    /// </summary>
    protected override void _Action(T viewModel, ARGS? args) => _OnAction(viewModel, args!);

    protected abstract void _OnAction(T viewModel, ARGS linker);

    /// <summary>Opens a page outside of the game.</summary>
    protected void Leave(string url) => WebBrowserManager.OpenURL(url);
}

public sealed class RoootContentViewModel : ViewModelBase
{
    public ExternalLinkConfirmPopupController ExternalLinkConfirmPopup = new();
}

/// <summary>A partner's campaign: its page learns by a token who the player is.</summary>
public sealed class RoootContentController : ExternalCampaignControllerBase<RoootContentViewModel, ExternalCampaignLinkerBase>
{
    protected override void _OnAction(RoootContentViewModel viewModel, ExternalCampaignLinkerBase linker) => _Api(new RoootCreateTokenGet(), (answer, _) =>
    {
        // Found by campaign id, so each such campaign needs its row. The url must have no query of
        // its own, because the token is appended after a question mark.
        var page = MasterUtil.GetFirst<MstRooots>(mst => mst.campaignId == linker.CampaignId).url;
        viewModel.ExternalLinkConfirmPopup.ActionArgs = new()
        {
            OnComplete = state =>
            {
                // Any way of closing the popup other than Ok opens nothing.
                if (state == (int)DefaultCancelOkPopupViewModel.PopupState.Ok)
                    WebBrowserManager.OpenURL($"{page}?associate_token={answer.AssociateToken}");
            },
        };
    });
}

public sealed class InstantWinContentViewModel : ViewModelBase
{
    public InstantWinPopupController ConfirmPopup = new();
}

/// <summary>A campaign with a page to visit on each of its days.</summary>
public sealed class InstantWinContentController : ExternalCampaignControllerBase<InstantWinContentViewModel, ExternalCampaignLinkerBase>
{
    /// <summary>
    /// The campaign id goes into the request's path, and the popup opens only once the answer has
    /// given its links.
    /// </summary>
    protected override void _OnAction(InstantWinContentViewModel viewModel, ExternalCampaignLinkerBase linker) =>
        _Api(new InstantWincampaignIdGet().Path(linker.CampaignId), (answer, _) => viewModel.ConfirmPopup.ActionArgs = new()
        {
            PanelList = Panels(answer.LinkList),
        });

    /// <summary>
    /// The position in the list gives the day's number, index 0 being day 1, so the links have to
    /// come in the order of the days.
    /// </summary>
    private InstantWinLinkPanelViewModel[] Panels(TwitterInstantWinLinkData[] links)
    {
        // Only one day can be today, whatever the server says.
        var today = Array.FindIndex(links, link => link.State == (int)InstantWinLinkState.Active);
        // With states End, Active, Active, today is 1 and only the second panel is framed; with no
        // active link it is -1, which matches no panel. Only Schedule disables a button, so the
        // third day's still works, and so does that of the first, greyed day.
        return [.. links.Select((link, i) => new InstantWinLinkPanelViewModel
        {
            DayLabel = $"{i + 1}{LocalizeUtil.GetUILocalizeText("[@#Twitterキャンペーン_TwitterキャンペーンPU_◯日目]")}",
            ActiveFrame = ViewStateUtil.IsVisible(i == today),
            DisablePanel = ViewStateUtil.IsVisible(link.State == (int)InstantWinLinkState.End),
            ConfirmButton_State = ViewStateUtil.IsEnable(link.State != (int)InstantWinLinkState.Schedule),
            ConfirmButton = () => Leave(link.CampaignUrl),
        })];
    }
}

public sealed class InstantWinPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Holds finished panels, tap handlers included, so the popup only has to display them.
    /// </summary>
    public InstantWinLinkPanelViewModel[] PanelList = [];
}

public sealed class InstantWinPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<InstantWinLinkPanelViewModel> PanelScroll = new();
}

public sealed class InstantWinPopupController : PopupControllerBase<InstantWinPopupViewModel, InstantWinPopupLinkerModel>
{
    protected override void _Action(InstantWinPopupViewModel viewModel, InstantWinPopupLinkerModel? args)
    {
        viewModel.PanelScroll.List = args!.PanelList;
        _ShowPopup(viewModel, args);
    }
}

/// <summary>One day of the campaign.</summary>
public sealed class InstantWinLinkPanelViewModel : ViewModelBase
{
    public string DayLabel = "";
    /// <summary>
    /// Marks today's panel, which is at most one in the list.
    /// </summary>
    public ViewState ActiveFrame;

    /// <summary>Greys out a day that is over.</summary>
    public ViewState DisablePanel;

    public TapAction? ConfirmButton;
    public ViewState ConfirmButton_State;
}
