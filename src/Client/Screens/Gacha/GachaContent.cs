/*
 * Fills the panel of the chosen gacha: balance, draw buttons, time limit, exchange points and
 * campaign notices. The controller takes its data from the linker, turns the button records into
 * four fixed places, and gives each place one look according to how the draw is paid. Taps are
 * passed on to the events of the linker, which open the popups. The view adds the one thing done
 * on the label itself, its outline and shadow colour.
 */
using static Define.Gacha;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>
/// The three events are invoked without a null check when their buttons are tapped, so whoever
/// builds the linker must set them.
/// </summary>
public sealed class GachaContentLinker
{
    public GachaInfoData GachaData = new();
    public MstGachas MstGacha = null!;
    /// <summary>
    /// Searched by item id for the balance; a ticket that isn't in here counts as 0.
    /// </summary>
    public Item[] GachaTickets = [];
    public Action<MstGachaDetails>? OpenGachaExecPopupEvent;

    public Action? OpenUpperLimitGachaExecPopupEvent;
    public Action? OpenGachaDetailPopupEvent;
}

public sealed class GachaContentViewModel : ViewModelBase
{
    public ViewState HaveNotes, HaveTicket;
    public string PaymentNotesNum = "", FreeNotesNum = "";
    public ViewState TicketNormal_State, TicketSr_State, TicketSsr_State;
    public Asset? GachaNormalTicketIcon, GachaSrTicketIcon, GachaSsrTicketIcon;
    public string GachaNormalTicketNum = "", GachaSrTicketNum = "", GachaSsrTicketNum = "";

    public TapAction? ButtonGachaDetail;
    public ViewState TimeLimitRoot_State;
    public string DateLabel = "";

    /// <summary>The colour around the time limit.</summary>
    [Optional]
    public string DateTextColorCode = "";

    public GachaExecButtonViewModel ButtonGachaExec01 = new(), ButtonGachaExec02 = new(), ButtonGachaExec03 = new(), ButtonGachaExec04 = new();
    public ViewState ButtonGachaExec01_State, ButtonGachaExec02_State, ButtonGachaExec03_State, ButtonGachaExec04_State;

    public GachaUpperLimitInfoViewModel UpperLimitInfo = new();
    public ViewState UpperLimitInfo_State;
    public ViewState SpEffectInfo_State, SpEffect_State, HighSpEffect_State, NoticeInfo_State;
    public string NoticeInfoLabel = "";
}

/// <summary>A place for a button, with one look for each way to pay.</summary>
public sealed class GachaExecButtonViewModel : ViewModelBase
{
    public GachaButtonViewModel ButtonPayment = new(), ButtonFree = new(), ButtonSsr = new(), ButtonSr = new();
    /// <summary>
    /// All four start invisible, and _CreateGachaExecButtonViewModel changes the state of just one,
    /// so two looks never lie on top of each other.
    /// </summary>
    public ViewState ButtonPayment_State = ViewState.Invisible, ButtonFree_State = ViewState.Invisible, ButtonSsr_State = ViewState.Invisible, ButtonSr_State = ViewState.Invisible;
}

public sealed class GachaButtonViewModel : ViewModelBase
{
    public TapAction? Button;
    public ViewState NumImageOne_State = ViewState.Invisible, NumImageTen_State = ViewState.Invisible, LimitImage_State = ViewState.Invisible;
    public ViewState NotesIcon_State = ViewState.Invisible, TicketIcon_State = ViewState.Invisible;
    public Asset? TicketIcon;
    public string CurrencyNum = "";
    public ViewState Balloon_State = ViewState.Invisible;
    public string BalloonLabel = "";
    public ViewState LimitFinishNotice_State = ViewState.Invisible, ResetNotice_State = ViewState.Invisible, ExecLimitNotice_State = ViewState.Invisible;
}

/// <summary>How far the points have come that a card can be exchanged for.</summary>
public sealed class GachaUpperLimitInfoViewModel : ViewModelBase
{
    /// <summary>
    /// The constructor with data shows one of the two roots: the disabled one while points are
    /// short, the enabled one once they suffice.
    /// </summary>
    public ViewState DisableRoot_State = ViewState.Invisible, EnableRoot_State = ViewState.Invisible;
    public RvbMeterViewModel DisableMeter = new(), EnableMeter = new();
    public TapAction? ExchangeButton;
    public string DisableCurrentPoint = "", DisableMaxPoint = "", EnableCurrentPoint = "", EnableMaxPoint = "";

    /// <summary>
    /// Leaves both roots invisible, for the time before there is any data.
    /// </summary>
    public GachaUpperLimitInfoViewModel() { }

    public GachaUpperLimitInfoViewModel(GachaUpperLimitData data)
    {
        // Only the text is capped. Above UPPER_LIMIT_POINT_VIEW_MAX it shows that maximum with the
        // symbol behind it, while the meter still gets the true number. Exactly at the maximum the
        // plain number appears.
        var points = data.CurrentPoint > UPPER_LIMIT_POINT_VIEW_MAX ? $"{UPPER_LIMIT_POINT_VIEW_MAX}{UPPER_LIMIT_POINT_MAX_SYMBOL}" : $"{data.CurrentPoint}";
        // Max keeps the meter's range at least 1 wide when RequirePoint is 0.
        var meter = new RvbMeterViewModel { Size = [0, Math.Max(1, data.RequirePoint)], InitValue = data.CurrentPoint };
        // Reaching the number is enough: if 300 points are required, 299 fill the disabled side
        // and 300 the enabled one.
        if (data.CurrentPoint < data.RequirePoint)
            (DisableRoot_State, DisableMeter, DisableCurrentPoint, DisableMaxPoint) = (ViewState.Normal, meter, points, $"{data.RequirePoint}");
        else
            (EnableRoot_State, EnableMeter, EnableCurrentPoint, EnableMaxPoint) = (ViewState.Normal, meter, points, $"{data.RequirePoint}");
    }
}

public sealed class GachaContentView : ViewBase<GachaContentViewModel>
{
    private Label? _DateLabel;

    protected override void _OnValueChange()
    {
        // A code that can't be parsed leaves the label with the colours it had. The label may be
        // gone by the time values change, hence the check before it is touched.
        if (_DateLabel.IsAlive() && Colour.TryParse(_ViewModel!.DateTextColorCode, out var colour))
            _DateLabel.OutlineColour = _DateLabel.ShadowColour = colour;
    }
}

/// <summary>The chosen gacha: what the player has for it, its buttons, its time and its points.</summary>
public sealed class GachaContentController : Controller<GachaContentViewModel, GachaContentLinker>
{
    protected override void _Action(GachaContentViewModel viewModel, GachaContentLinker? args)
    {
        var gacha = args!.GachaData;
        ShowBalance(viewModel, args);
        // The text decides whether the time limit shows: an empty one hides the whole root. A null
        // colour code becomes an empty string, since the view model's field isn't nullable.
        viewModel.TimeLimitRoot_State = ViewStateUtil.IsVisible(gacha.TimeLimitText != "");
        (viewModel.DateLabel, viewModel.DateTextColorCode) = (gacha.TimeLimitText, args.MstGacha.colorCode ?? "");

        // Place gives the button at an index, or an empty view model and a hidden state beyond the
        // end. With two buttons, places 0 and 1 show and 2 and 3 are hidden. A fifth button would
        // be built but has no place.
        var buttons = Array.ConvertAll(gacha.GachaButtonArray, button => _CreateGachaExecButtonViewModel(args, button));
        (viewModel.ButtonGachaExec01, viewModel.ButtonGachaExec01_State) = Place(0);
        (viewModel.ButtonGachaExec02, viewModel.ButtonGachaExec02_State) = Place(1);
        (viewModel.ButtonGachaExec03, viewModel.ButtonGachaExec03_State) = Place(2);
        (viewModel.ButtonGachaExec04, viewModel.ButtonGachaExec04_State) = Place(3);

        // The pattern fails for null as well as for a RemainCount of 0, so the points are hidden
        // in both cases.
        viewModel.UpperLimitInfo_State = ViewStateUtil.IsVisible(gacha.UpperLimitData is { RemainCount: > 0 });
        // Built even when hidden, with empty data standing in for null, so the screen has a view
        // model to bind to in either case.
        viewModel.UpperLimitInfo = new(gacha.UpperLimitData ?? new()) { ExchangeButton = () => args.OpenUpperLimitGachaExecPopupEvent!() };
        viewModel.ButtonGachaDetail = () => args.OpenGachaDetailPopupEvent!();
        ShowCampaign(viewModel, gacha);

        (GachaExecButtonViewModel, ViewState) Place(int index) => (buttons.ElementAtOrDefault(index) ?? new(), ViewStateUtil.IsVisible(index < buttons.Length));
    }

    /// <summary>
    /// Shows tickets or notes, never both, though the numbers of both are filled in. In the local
    /// Ticket, id 0 means that the gacha has no such ticket and hides it; any other id is shown
    /// even when the player holds none, with 0 as its number.
    /// </summary>
    private static void ShowBalance(GachaContentViewModel viewModel, GachaContentLinker linker)
    {
        var isForTickets = (CampaignType)linker.MstGacha.campaignType is CampaignType.GachaTicket or CampaignType.PickUpGachaTicket;
        (viewModel.HaveTicket, viewModel.HaveNotes) = (ViewStateUtil.IsVisible(isForTickets), ViewStateUtil.IsVisible(!isForTickets));
        viewModel.FreeNotesNum = Util.Item.GetItemNumText(VirtualMoneyInfo.GetFreeNotesNum());
        viewModel.PaymentNotesNum = Util.Item.GetItemNumText(VirtualMoneyInfo.GetPaidNotesNum());
        (viewModel.TicketNormal_State, viewModel.GachaNormalTicketIcon, viewModel.GachaNormalTicketNum) = Ticket(linker.GachaData.GachaNormalTicketId);
        (viewModel.TicketSr_State, viewModel.GachaSrTicketIcon, viewModel.GachaSrTicketNum) = Ticket(linker.GachaData.GachaSrTicketId);
        (viewModel.TicketSsr_State, viewModel.GachaSsrTicketIcon, viewModel.GachaSsrTicketNum) = Ticket(linker.GachaData.GachaSsrTicketId);

        (ViewState, Asset?, string) Ticket(int id) => id == 0 ? (ViewState.Invisible, null, "")
            : (ViewState.Normal, Rpath.GachaTicketIcon(id), Util.Item.GetItemNumText(Array.Find(linker.GachaTickets, ticket => ticket.ItemId == id)?.ItemNum ?? 0));
    }

    private static void ShowCampaign(GachaContentViewModel viewModel, GachaInfoData gacha)
    {
        var isEvent = (CampaignType)gacha.CampaignType is CampaignType.Event;
        // PickUpGachaTicket belongs to two groups: ShowBalance treats it as a ticket campaign, and
        // here it is a pick-up as well. A new campaign type has to be considered in both methods.
        var isPickUp = (CampaignType)gacha.CampaignType is CampaignType.CharacterPickUp or CampaignType.PickUpGachaTicket;
        viewModel.SpEffectInfo_State = ViewStateUtil.IsVisible(isEvent || isPickUp);
        (viewModel.HighSpEffect_State, viewModel.SpEffect_State) = (ViewStateUtil.IsVisible(isEvent), ViewStateUtil.IsVisible(isPickUp));
        // The notice needs a campaign of these kinds and a text. The label is set regardless, as
        // its hidden root keeps it out of sight.
        viewModel.NoticeInfo_State = ViewStateUtil.IsVisible((isEvent || isPickUp) && gacha.GachaNoticeInfoText != "");
        viewModel.NoticeInfoLabel = gacha.GachaNoticeInfoText;
    }

    /// <summary>
    /// Sorts the look into the slot for its way to pay. The first match wins: paid money, then the
    /// Ssr ticket, then the Sr ticket. Whatever is left goes to ButtonFree, which therefore also
    /// serves the normal ticket and asset types not named here.
    /// </summary>
    private static GachaExecButtonViewModel _CreateGachaExecButtonViewModel(GachaContentLinker linker, GachaButtonData button)
    {
        var (mst, state) = (MasterUtil.Get<MstGachaDetails>(button.Id), (GachaButtonState)button.DayResetState);
        var (look, place) = (_CreateGachaButtonViewModel(linker, mst, state), new GachaExecButtonViewModel());
        // Each state but Normal disables the button rather than hiding it, so that the look can
        // still show its notice, such as ResetNotice for DayExecEnd.
        var shown = state is GachaButtonState.Normal ? ViewState.Normal : ViewState.Disable;
        var isTicket = mst.useAssetType == (int)ItemType.GachaTicket;
        if (mst.useAssetType == (int)ItemType.PaidMoney)
            (place.ButtonPayment, place.ButtonPayment_State) = (look, shown);
        else if (isTicket && mst.useAssetId == linker.GachaData.GachaSsrTicketId)
            (place.ButtonSsr, place.ButtonSsr_State) = (look, shown);
        else if (isTicket && mst.useAssetId == linker.GachaData.GachaSrTicketId)
            (place.ButtonSr, place.ButtonSr_State) = (look, shown);
        else
            (place.ButtonFree, place.ButtonFree_State) = (look, shown);
        return place;
    }

    private static GachaButtonViewModel _CreateGachaButtonViewModel(GachaContentLinker linker, MstGachaDetails button, GachaButtonState state)
    {
        var isTicket = button.useAssetType == (int)ItemType.GachaTicket;
        // True for a paid button that can be used a single time ever. It shows the limit image in
        // place of the number of cards; with a limitCount of 2 the number would show as usual.
        var isOnce = button.useAssetType == (int)ItemType.PaidMoney && (GachaDetailLimitType)button.limitType is GachaDetailLimitType.AllTime && button.limitCount == 1;
        // At most one of the three images shows. The Ten image stands for every number of cards
        // but 1, so a button that draws 5 would show it too. The notes icon likewise covers
        // everything that isn't a ticket.
        return new()
        {
            Button = () => linker.OpenGachaExecPopupEvent!(button),
            CurrencyNum = Util.String.GetSeparatedNum(button.useAmount),
            Balloon_State = ViewStateUtil.IsVisible(!string.IsNullOrEmpty(button.balloonText)),
            BalloonLabel = button.balloonText ?? "",
            ResetNotice_State = ViewStateUtil.IsVisible(state is GachaButtonState.DayExecEnd),
            LimitFinishNotice_State = ViewStateUtil.IsVisible(state is GachaButtonState.LimitEnd),
            ExecLimitNotice_State = ViewStateUtil.IsVisible(state is GachaButtonState.ExecLimit),
            TicketIcon_State = ViewStateUtil.IsVisible(isTicket),
            TicketIcon = isTicket ? Rpath.GachaTicketButtonIcon(button.useAssetId) : null,
            NotesIcon_State = ViewStateUtil.IsVisible(!isTicket),
            LimitImage_State = ViewStateUtil.IsVisible(isOnce),
            NumImageOne_State = ViewStateUtil.IsVisible(!isOnce && button.totalDischarge == 1),
            NumImageTen_State = ViewStateUtil.IsVisible(!isOnce && button.totalDischarge != 1),
        };
    }
}
