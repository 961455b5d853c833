/*
 * Leads the player to a concert's advance ticket offer, or deals with one that has ended. The
 * content controller compares the campaign's end with the clock and opens the offer, completes
 * silently or opens the expiry popup. The offer's controller then waits for both the server's
 * answer and the background image before it fills and shows its popup. The campaign id travels
 * through the linkers and is also what the player's wish not to be shown the offer again is saved
 * under.
 */
using System.Globalization;
using Clubroom.Client.Ui.Pages;
using Define;

namespace Clubroom.Client.Screens.Home;

public sealed class AdvanceTicketContentViewModel : ViewModelBase
{
    public AdvanceTicketPopupController AdvanceTicketPopup = new();
    public DateExpiredPopupController DateExpiredPopup = new();
}

/// <summary>Opens the offer of advance tickets while it runs. Afterwards only a player who asks for it learns that it is over.</summary>
public sealed class AdvanceTicketContentController : ExternalCampaignControllerBase<AdvanceTicketContentViewModel, AdvanceTicketContentLinkerModel>
{
    protected override void _OnAction(AdvanceTicketContentViewModel viewModel, AdvanceTicketContentLinkerModel linker)
    {
        var campaign = MasterUtil.Get<MstTwitterCampaigns>(linker.CampaignId);
        // CheckTimeLimit is true once the time has passed, hence the negation for a running
        // campaign. Parsing is tied to the invariant culture so that the device's region cannot
        // change how the date is read; a null endAt throws.
        if (!Util.Date.CheckTimeLimit(DateTime.Parse(campaign.endAt!, CultureInfo.InvariantCulture)))
        {
            viewModel.AdvanceTicketPopup.ActionArgs = new()
            {
                CampaignId = linker.CampaignId,
                AdvanceTicketId = MasterUtil.GetFirst<MstAdvanceTickets>(mst => mst.campaignId == linker.CampaignId).id,
                IsForceShow = linker.IsForceShow,
                OnComplete = _ => linker.OnComplete?.Invoke(),
            };
        }
        else if (linker.IsForceShow)
        {
            // Nobody asked for the offer here, so it reports completion at once and whatever waits
            // on OnComplete can go on.
            linker.OnComplete?.Invoke();
        }
        else
        {
            // On this path the linker's OnComplete is not called; closing the popup changes the
            // content to Mypage instead.
            viewModel.DateExpiredPopup.ActionArgs = new()
            {
                BannerContentType = Banner.ExpiredContentType.Campaign,
                OnComplete = _ => MainController.ChangeContent((int)SceneDefine.ContentId.Mypage, null, true),
            };
        }
    }
}

public sealed class AdvanceTicketPopupLinkerModel : PopupLinkerModelBase
{
    public int CampaignId;
    public int AdvanceTicketId;

    /// <summary>Opened by the home itself: the player can ask it not to.</summary>
    public bool IsForceShow;
}

public sealed class AdvanceTicketPopupViewModel : PopupViewModelBase
{
    public Asset? InfoBackGround;
    public string PeriodLabel = "";
    public RvbScrollViewModel<AdvanceTicketConditionViewModel> Conditions = new();
    public TapAction? RequestButton;
    public ViewState RequestButton_State;
    public RvbToggleViewModel ForceShowFlagToggle = new();
    public ViewState ForceShowFlagToggle_State;
    public TapAction? OfficialButton;
}

/// <summary>Something that the player must have done to apply, with a stamp if it is done.</summary>
public sealed class AdvanceTicketConditionViewModel : ViewModelBase
{
    public string Description = "";
    public ViewState ClearStampDefault;
    public ViewState ClearStampDisable;

    /// <summary>
    /// Spreads one state over two images: Normal shows the default stamp, Disable shows the
    /// disabled one, and any other value hides both.
    /// </summary>
    public ViewState ClearStamp
    {
        set => (ClearStampDefault, ClearStampDisable) = (ViewStateUtil.IsVisible(value == ViewState.Normal), ViewStateUtil.IsVisible(value == ViewState.Disable));
    }
}

/// <summary>The offer of advance tickets for a concert: who may apply, until when, and where.</summary>
public sealed class AdvanceTicketPopupController : PopupControllerBase<AdvanceTicketPopupViewModel, AdvanceTicketPopupLinkerModel>
{
    /// <summary>
    /// Kept in a field because the load, the display and the unload must all use the same path.
    /// </summary>
    private string _background = "";

    protected override void _Action(AdvanceTicketPopupViewModel viewModel, AdvanceTicketPopupLinkerModel? args)
    {
        _background = Rpath.AdvanceTicketBg(args!.AdvanceTicketId);
        OnActionEnd = () => AssetManager.Unload(_background);
        AdvanceTicketContents? answer = null;
        // Show runs only after both tasks have called done. The first stores the answer before its
        // done, which is what makes the non-null mark on answer hold.
        SrvnTask.Start(
        [
            done => _Api(new AdvanceTicketGet(), (contents, _) =>
            {
                answer = contents;
                done();
            }),
            done => AssetManager.LoadList([_background], true, done),
        ],
        () => Show(viewModel, args, answer!));
    }

    private void Show(AdvanceTicketPopupViewModel viewModel, AdvanceTicketPopupLinkerModel linker, AdvanceTicketContents answer)
    {
        var campaign = MasterUtil.Get<MstTwitterCampaigns>(linker.CampaignId);
        viewModel.InfoBackGround = _background;
        viewModel.PeriodLabel = LocalizeUtil.GetUIFormatText("[@#舞台先行受付PU_チケット受付PU_受付期間]", [Day(campaign.startAt), Day(campaign.endAt)]);
        // Uses IsEnable, not IsVisible, because ClearStamp tells Normal from Disable; a hidden
        // state would leave an unmet condition with no stamp at all.
        viewModel.Conditions.List = Array.ConvertAll(answer.RequestConditions, condition => new AdvanceTicketConditionViewModel
        {
            Description = condition.Description,
            ClearStamp = ViewStateUtil.IsEnable(condition.IsClear),
        });
        // The server decides whether the player may apply; the stamps above are not counted here.
        viewModel.RequestButton_State = ViewStateUtil.IsEnable(answer.CanRequest);
        viewModel.RequestButton = () => Leave(answer.OpenUrl);
        viewModel.OfficialButton = () => Leave(answer.OfficialUrl);
        viewModel.ForceShowFlagToggle_State = ViewStateUtil.IsVisible(linker.IsForceShow);
        viewModel.ForceShowFlagToggle.Init = false;
        // One slot holds one campaign: turning the toggle on for campaign 12 saves 12, turning it
        // off saves 0, and a later campaign's id replaces an earlier one.
        viewModel.ForceShowFlagToggle.OnValueChange = isOn => _LocalData.Save(LocalDataKeys.NotForceOpenAdvanceTicketId, isOn ? linker.CampaignId : 0);
        _ShowPopup(viewModel, linker);
    }

    /// <summary>
    /// The weekday string starts with Sunday because DayOfWeek counts from Sunday as 0. A Saturday
    /// is 6 and takes 土, giving for example 7/5(土)18:00. Null text throws.
    /// </summary>
    private static string Day(string? text)
    {
        var time = DateTime.Parse(text!, CultureInfo.InvariantCulture);
        return string.Create(CultureInfo.InvariantCulture, $"{time:M/d}({"日月火水木金土"[(int)time.DayOfWeek]}){time:HH:mm}");
    }

    private void Leave(string url) => WebBrowserManager.OpenURL(url);
}
