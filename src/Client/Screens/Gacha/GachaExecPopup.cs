/*
 * Asks before a draw, carries it out and hands the cards to the presentation. The root controller
 * connects the confirmation with two further popups, one for a gacha that has run out and one for
 * points that would be lost. Confirm goes to _ExecuteGacha, by way of the points warning if
 * needed, and there the scene loads while the server draws. Once both are done, Show changes the
 * scene, or replays in place if the presentation is already running. The input lock spans these
 * steps: the draw sets it, and a refusal or the answer of a closing popup sets it anew.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Shop;
using Kpi;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaExecPopupRootLinker
{
    public MstGachas MstGacha = null!;

    /// <summary>The button that was pressed.</summary>
    public MstGachaDetails MstGachaDetail = null!;

    /// <summary>
    /// Null counts as holding no tickets.
    /// </summary>
    public Item? Ticket;
    /// <summary>
    /// With null, Confirm draws without a warning about points.
    /// </summary>
    public GachaUpperLimitData? UpperLimitData;
    /// <summary>
    /// Optional; invoked after a purchase, once this popup has redrawn itself with the new balance.
    /// </summary>
    public Action? OnNotesShopPopupCompleted;

    /// <summary>Plays a new draw where one has just been shown; none: the scene changes for it.</summary>
    public Action<GachaMotionLinker>? ReplayGachaMotion;
}

public sealed class GachaExecPopupRootViewModel : ViewModelBase
{
    public GachaExecPopupController GachaExecPopupContent = new();
    public TimeLimitOverPopupController TimeLimitOverPopupContent = new();
    public GachaLimitPointCautionPopupController GachaLimitPointCautionPopupContent = new();
}

/// <summary>The question before a draw, with what may come of it.</summary>
public sealed class GachaExecPopupRootController : Controller<GachaExecPopupRootViewModel, GachaExecPopupRootLinker>
{
    /// <summary>
    /// OnComplete turns the closing answer into the input lock: InputLock (1) keeps it and None (0)
    /// releases it. A popup that closes because the draw goes on therefore must not answer None, or
    /// the player could tap during the draw.
    /// </summary>
    protected override void _Action(GachaExecPopupRootViewModel viewModel, GachaExecPopupRootLinker? args) => viewModel.GachaExecPopupContent.ActionArgs = new()
    {
        Draw = args!,
        ShowGachaTimeLimitOverPopupEvent = () => viewModel.TimeLimitOverPopupContent.ActionArgs = new()
        {
            OnComplete = _ => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Gacha }),
        },
        ShowCautionPopupEvent = onOk => viewModel.GachaLimitPointCautionPopupContent.ActionArgs = new()
        {
            Data = args!.UpperLimitData!,
            OnClickOkButton = onOk,
            OnComplete = answer => _Input.Lock = answer == (int)GachaLimitPointCautionPopupViewModel.PopupState.InputLock,
        },
        OnComplete = answer => _Input.Lock = answer == (int)GachaExecPopupViewModel.PopupState.InputLock,
    };
}

public sealed class GachaExecPopupLinker : PopupLinkerModelBase
{
    public GachaExecPopupRootLinker Draw = null!;
    /// <summary>
    /// This event and the next are set by the root controller and invoked without a null check.
    /// </summary>
    public Action? ShowGachaTimeLimitOverPopupEvent;

    /// <summary>Asks once more when points would be lost.</summary>
    public Action<Action>? ShowCautionPopupEvent;
}

public sealed class GachaExecPopupViewModel : PopupViewModelBase
{
    public TapAction? CancelButton, OkButton, NotesBuyButton;
    public ViewState OkButton_ViewState, NotesBuyButton_ViewState;
    public string NotesGachaExecBodyLabel = "";

    public ViewState NotesContent_State;
    public string BeforeHaveNotesNum = "", AfterHaveNotesNum = "", AfterHaveNotesLackNum = "";
    public ViewState TicketContent_State;
    public Asset? BeforeHaveTicketIcon, AfterHaveTicketIcon;
    public string BeforeHaveTicketNum = "", AfterHaveTicketNum = "", AfterHaveTicketLackNum = "";
    public ViewState LimitPointContent_State;
    public string BeforeHaveLimitPointNum = "", AfterHaveLimitPointNum = "", CanGetUpperLimitPoint = "";

    public ViewState NoticeNotesUsePriority_ViewState, NoticePaymentNotesOnly_ViewState, NoticeNotesShortage_ViewState, NoticeTicketShortage_ViewState;
    public ViewState NoticeLimitPoint_ViewState, NoticeLimitPointDelete_ViewState, NoticeLimitPointFull_ViewState;
    public string NoticeLimitPointLabel = "";

    public SoundViewModel ExecVoice = new();
    public NotesLimitOverPopupController NotesLimitOverPopup = new();

    /// <summary>
    /// The root compares the closing answer with these values as numbers, so the casts there depend
    /// on them.
    /// </summary>
    public enum PopupState { None = 0, InputLock = 1 }
}

/// <summary>Tells the price of a draw and what is left after it, draws, and hands the cards to the presentation.</summary>
public sealed class GachaExecPopupController : PopupControllerBase<GachaExecPopupViewModel, GachaExecPopupLinker>
{
    private const string FREE_TEXT_KEY = "[@#ガチャ_最終確認PU_説明文（通常）]";
    private const string PAYMENT_TEXT_KEY = "[@#ガチャ_最終確認PU_説明文（有償限定）]";
    private const string TICKET_TEXT_KEY = "[@#ガチャ_最終確認PU_説明文（チケット）]";
    private const string LIMIT_POINT_CAN_GET_TEXT_KEY = "[@#ガチャ_最終確認PU_獲得可能pt残値]";
    private const string LIMIT_POINT_NOTICE_TEXT_KEY = "[@#ガチャ_最終確認PU_注意文：獲得ガチャpt]";

    private GachaExecPopupViewModel _ViewModel = null!;
    private GachaExecPopupLinker _Linker = null!;

    private GachaExecPopupRootLinker Draw => _Linker.Draw;

    private MstGachaDetails Button => Draw.MstGachaDetail;

    private bool IsForTicket => Button.useAssetType == (int)ItemType.GachaTicket;

    /// <summary>
    /// True when another draw is asked for from within the presentation. The scene is then neither
    /// loaded nor unloaded, and the new cards are replayed in place.
    /// </summary>
    private static bool IsInPresentation => _CurrentScene == R.Scenes.GachaMotion;

    protected override void _Action(GachaExecPopupViewModel viewModel, GachaExecPopupLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Init();
        // A draw that costs nothing isn't asked about: with a useAmount of 0 the popup stays
        // closed and Confirm runs at once. The warning about lost points can still come up.
        if (Button.useAmount < 1)
            Confirm();
        else
            _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Runs again after a purchase and after a shortfall, so everything in it has to be repeatable.
    /// Each run reads the balance anew, which is how the popup follows it.
    /// </summary>
    private void _Init()
    {
        _SetNotesGacha();
        _ViewModel.OkButton = Confirm;
        _ViewModel.NotesBuyButton = () => NotesShop.Open(() =>
        {
            _Init();
            Draw.OnNotesShopPopupCompleted?.Invoke();
        });
        _ViewModel.CancelButton = () => _ClosePopup(_ViewModel, GachaExecPopupViewModel.PopupState.None);
    }

    private void _SetNotesGacha()
    {
        var isPaid = Button.useAssetType == (int)ItemType.PaidMoney;
        // What counts as held depends on the price: the ticket for ticket draws, paid notes alone
        // for paid draws, and the total of notes for the rest.
        var held = IsForTicket ? Draw.Ticket?.ItemNum ?? 0 : isPaid ? VirtualMoneyInfo.GetPaidNotesNum() : VirtualMoneyInfo.GetTotalNotesNum();
        // Holding exactly the price is enough and leaves 0.
        var isLacking = held < Button.useAmount;
        // With 500 held and a price of 300, 200 is left. With 250 held the difference is -50,
        // which Max makes 0, and isLacking sends that text to the Lack label while the normal one
        // stays empty.
        var (before, after) = (Util.Item.GetItemNumText(held), Util.String.GetSeparatedNum(Math.Max(0, held - Button.useAmount)));

        _ViewModel.NoticePaymentNotesOnly_ViewState = ViewStateUtil.IsVisible(isPaid);
        _ViewModel.NoticeNotesUsePriority_ViewState = ViewStateUtil.IsVisible(!isPaid && !IsForTicket);
        // The shop sells notes, so missing tickets bring up a notice of their own but no button to
        // buy.
        _ViewModel.NoticeNotesShortage_ViewState = _ViewModel.NotesBuyButton_ViewState = ViewStateUtil.IsVisible(isLacking && !IsForTicket);
        _ViewModel.NoticeTicketShortage_ViewState = ViewStateUtil.IsVisible(isLacking && IsForTicket);
        _ViewModel.OkButton_ViewState = ViewStateUtil.IsVisible(!isLacking);
        (_ViewModel.NotesContent_State, _ViewModel.TicketContent_State) = (ViewStateUtil.IsVisible(!IsForTicket), ViewStateUtil.IsVisible(IsForTicket));
        // The notes and ticket labels get the same texts, as only one of the two contents is
        // visible.
        _ViewModel.BeforeHaveNotesNum = _ViewModel.BeforeHaveTicketNum = before;
        (_ViewModel.AfterHaveNotesNum, _ViewModel.AfterHaveNotesLackNum) = isLacking ? ("", after) : (after, "");
        (_ViewModel.AfterHaveTicketNum, _ViewModel.AfterHaveTicketLackNum) = (_ViewModel.AfterHaveNotesNum, _ViewModel.AfterHaveNotesLackNum);
        if (IsForTicket)
            _ViewModel.BeforeHaveTicketIcon = _ViewModel.AfterHaveTicketIcon = Rpath.GachaTicketIcon(Button.useAssetId);
        // The three texts take the same arguments in the same order: the price, then the number of
        // cards.
        _ViewModel.NotesGachaExecBodyLabel = LocalizeUtil.GetUILocalizeText(IsForTicket ? TICKET_TEXT_KEY : isPaid ? PAYMENT_TEXT_KEY : FREE_TEXT_KEY, $"{Button.useAmount}", $"{Button.totalDischarge}");
        ShowPoints(isLacking);
    }

    private void ShowPoints(bool isLacking)
    {
        var data = Draw.UpperLimitData ?? new();
        // The room for more points is measured by TotalGetPoint and not by CurrentPoint, which is
        // only displayed here.
        var rest = data.MaxPoint - data.TotalGetPoint;
        // A draw earns one point per card, but no more than the rest. With a MaxPoint of 300 and
        // 295 earned, ten cards give 5 points, and the notice about lost points shows. With 300
        // earned the gain is 0, and the notice that points are full shows instead.
        var gain = Math.Min(rest, Button.totalDischarge);
        var hasPoints = data.RemainCount != 0;
        _ViewModel.LimitPointContent_State = ViewStateUtil.IsVisible(hasPoints);
        _ViewModel.BeforeHaveLimitPointNum = $"{data.CurrentPoint}";
        _ViewModel.AfterHaveLimitPointNum = $"{data.CurrentPoint + gain}";
        _ViewModel.CanGetUpperLimitPoint = LocalizeUtil.GetUILocalizeText(LIMIT_POINT_CAN_GET_TEXT_KEY, $"{rest}");
        // None of the notices shows while the player can't pay, as nothing would be earned. Full
        // and the plain point notice exclude each other; the one about lost points only joins the
        // latter.
        _ViewModel.NoticeLimitPointFull_ViewState = ViewStateUtil.IsVisible(hasPoints && !isLacking && gain < 1);
        _ViewModel.NoticeLimitPoint_ViewState = ViewStateUtil.IsVisible(hasPoints && !isLacking && gain >= 1);
        _ViewModel.NoticeLimitPointLabel = LocalizeUtil.GetUILocalizeText(LIMIT_POINT_NOTICE_TEXT_KEY, $"{gain}");
        _ViewModel.NoticeLimitPointDelete_ViewState = ViewStateUtil.IsVisible(hasPoints && !isLacking && gain >= 1 && gain < Button.totalDischarge);
    }

    private void Confirm()
    {
        // Draws at once if there are no points to earn or if all of them fit: 290 and 10 cards
        // just fit a MaxPoint of 300, while 295 and 10 ask first. The right side runs only when
        // the pattern has matched, so points is set there.
        if (Draw.UpperLimitData is not { RemainCount: > 0 } points || points.TotalGetPoint + Button.totalDischarge <= points.MaxPoint)
            _ExecuteGacha();
        else
            _Linker.ShowCautionPopupEvent!(_ExecuteGacha);
    }

    /// <summary>The scene loads while the server draws, and while a student calls.</summary>
    private void _ExecuteGacha()
    {
        // Locked before anything starts, so that a second tap can't order a second draw while the
        // first is on its way.
        _Input.Lock = true;
        // Read before the request goes out, so the presentation receives the balance from before
        // the price was taken.
        var (paid, free) = (VirtualMoneyInfo.GetPaidNotesNum(), VirtualMoneyInfo.GetFreeNotesNum());
        // The draw task fills these two, and the last step reads them, which works because it
        // waits for both tasks.
        GachaResultData[] results = [];
        GachaMotionSimulator? simulator = null;
        SrvnTask.Start(
        [
            done =>
            {
                // done must be called even when there is nothing to load, or the last step would
                // never run. A refused draw uses just that: Refuse doesn't call done, so Show
                // isn't reached.
                if (IsInPresentation)
                    done();
                else
                    AssetManager.Load(R.Scenes.GachaMotion.Path, false, _ => done(), typeof(Scene));
            },
            done => Exec(drawn =>
            {
                (results, simulator) = (drawn, new(drawn));
                TellOfSteps(drawn);
                (_ViewModel.ExecVoice, _Timer) = GachaCall.Start(simulator.OpenVoiceCharaId, done);
            }),
        ], () => Show(new()
        {
            GachaResults = results,
            Simulator = simulator,
            MstGachaId = Draw.MstGacha.id,
            MstGachaDetailId = Button.id,
            PaidNotes = paid,
            FreeNotes = free,
        }));
    }

    /// <summary>The second copy of a card takes it a step beyond its limit, unless it has become memory pieces.</summary>
    private static void TellOfSteps(GachaResultData[] drawn)
    {
        // A card counts if it went up a step and brought no pieces: a null OverLimitItem passes
        // the pattern, and so does one with an ItemNum of 0.
        foreach (var card in drawn.Where(card => card is { OverLimitNum: > 0, OverLimitItem: not { ItemNum: > 0 } }))
            KpiEvents.Send("card_overlimit", () => new CardOverlimit { card_id = card.CardDetail!.MstCardId, overlimit_num = card.OverLimitNum, overlimit_resource = 1 });
    }

    /// <summary>
    /// The price is checked before its kind, so a free draw goes to the free request even if its
    /// asset type is a ticket. Each request ends in the same two callbacks.
    /// </summary>
    private void Exec(Action<GachaResultData[]> onDrawn)
    {
        if (Button.useAmount == 0)
            _Api(new GachaFreeExecPost().Body(new() { ButtonId = Button.id }), (answer, _) => onDrawn(answer.GachaResults), Refuse);
        else if (IsForTicket)
            _Api(new GachaTicketExecPost().Body(new() { ButtonId = Button.id }), (answer, _) => onDrawn(answer.GachaResults), Refuse);
        else
            _Api(new GachaExecPost().Body(new() { ButtonId = Button.id }), (answer, _) => onDrawn(answer.GachaResults), Refuse);
    }

    /// <summary>Nothing was drawn, and nothing paid: the player learns why, and goes on from there.</summary>
    private void Refuse(RvbExceptionModel error)
    {
        // The lock goes first, because each case below leaves the next step to the player.
        _Input.Lock = false;
        // Takes back the load that _ExecuteGacha began. Within the presentation the scene is in
        // use and wasn't loaded for this draw.
        if (!IsInPresentation)
            AssetManager.Unload(R.Scenes.GachaMotion.Path);
        // A shortfall means that the server counts fewer notes than this popup did, so the balance
        // is fetched and _Init redraws the popup with it. The other known codes open popups of
        // their own, and the rest go to the common handler.
        if (error.Code == RvbExceptionCode.PAID_STONE_EXPIRED_CODE)
            _ViewModel.NotesLimitOverPopup.ActionArgs = new();
        else if (error.Code is RvbExceptionCode.GACHA_EXPIRED_CODE or RvbExceptionCode.GACHA_CONDITION_ERROR)
            _Linker.ShowGachaTimeLimitOverPopupEvent!();
        else if (error.Code == RvbExceptionCode.STONE_SHORTFALL_CODE)
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => _Init());
        else
            RvbExceptionManager.ThrowException(error);
    }

    private void Show(GachaMotionLinker draw)
    {
        if (!IsInPresentation)
        {
            _ChangeScene(R.Scenes.GachaMotion, draw);
            return;
        }
        // The replay starts before the popup closes, and the InputLock answer makes the root keep
        // the input locked as the presentation begins again.
        Draw.ReplayGachaMotion?.Invoke(draw);
        _ClosePopup(_ViewModel, GachaExecPopupViewModel.PopupState.InputLock);
    }
}

public sealed class GachaLimitPointCautionPopupLinker : PopupLinkerModelBase
{
    public GachaUpperLimitData Data = new();
    public Action? OnClickOkButton;
}

public sealed class GachaLimitPointCautionPopupViewModel : PopupViewModelBase
{
    public string MaxGetPointNum = "", CurrentGetPointNum = "";
    public TapAction? OkButton, CancelButton;

    public enum PopupState { None = 0, InputLock = 1 }
}

/// <summary>Asks before a draw that earns more points than can be had.</summary>
public sealed class GachaLimitPointCautionPopupController : PopupControllerBase<GachaLimitPointCautionPopupViewModel, GachaLimitPointCautionPopupLinker>
{
    protected override void _Action(GachaLimitPointCautionPopupViewModel viewModel, GachaLimitPointCautionPopupLinker? args)
    {
        (viewModel.MaxGetPointNum, viewModel.CurrentGetPointNum) = ($"{args!.Data.MaxPoint}", $"{args.Data.TotalGetPoint}");
        viewModel.OkButton = () =>
        {
            // The draw starts first and locks the input; the answer that follows keeps that lock.
            // Cancelling answers None, which releases the input, and nothing is drawn.
            args.OnClickOkButton!();
            _ClosePopup(viewModel, GachaLimitPointCautionPopupViewModel.PopupState.InputLock);
        };
        viewModel.CancelButton = () => _ClosePopup(viewModel, GachaLimitPointCautionPopupViewModel.PopupState.None);
        _ShowPopup(viewModel, args);
    }
}

/// <summary>A student calls as a draw begins. A voice that can't be heard keeps nobody waiting.</summary>
internal static class GachaCall
{
    private const int GachaExecVoice = 86;
    /// <summary>
    /// The wait is fixed and doesn't depend on the voice, so one that fails to load holds up the
    /// draw no longer than one that plays. Callers must keep the returned timer, as onDone runs
    /// only through it, even at length 0 when nobody calls.
    /// </summary>
    private const float Length = 1.5f;

    /// <param name="characterId">0 if nobody calls.</param>
    public static (SoundViewModel Voice, TimerModel Wait) Start(int characterId, Action onDone) => characterId == 0
        ? (new(), new(0, _ => onDone()))
        : (new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.Voice(characterId, GachaExecVoice), MstCharaId = characterId }, new(Length, _ => onDone()));
}
