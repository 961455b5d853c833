/*
 * Shows the cards of a finished draw and lets the player inspect or share them, go back or draw
 * again. _Action fills the view model and leaves two callbacks in the linker: one starts the
 * reveal, the other delivers the contents for the buttons and header. They may come in either
 * order; each ends in Finish, and only the second arrival brings up the buttons and frees the
 * input. If ResultData is there already, _Action delivers it itself and the closing server call is
 * left out.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.TutorialDefine;
using static MasterModel.GachaMotionDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaResultLinkerModel
{
    public GachaResultData[] GachaResults = [];

    /// <summary>There from the start if the draw needs no further call.</summary>
    public GachaResultContents? ResultData;

    /// <summary>
    /// Without these the screen can still be shown and left, but drawing again and the tutorial's
    /// redraw need both.
    /// </summary>
    public MstGachas? MstGacha;
    public MstGachaDetails? MstGachaDetail;
    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
    public SoundModel Bgm = null!;
    public Action<GachaMotionLinker>? ReplayGachaMotion;

    // Set by the results.
    public Action<bool>? StartAnimationEvent;
    /// <summary>
    /// The item is the ticket left after the draw; null is shown as a count of 0.
    /// </summary>
    public Action<GachaResultContents, Item?>? InitGachaResultUIEvent;
}

public sealed class GachaResultViewModel : ViewModelBase
{
    public ViewState NotesContent_State, TicketContent_State;
    public string NotesNumLabel = "", TicketNumLabel = "";
    public TapAction? NotesShopButton;
    public Asset? TicketIcon, BackGroundImage;
    public AnimModel? GachaResultAnimationSet;

    public ViewState Single_State, Multiple_State;
    public GachaResultItemViewModel GachaResultItemSingle = new(), GachaResultItem01 = new(), GachaResultItem02 = new(), GachaResultItem03 = new(), GachaResultItem04 = new(),
        GachaResultItem05 = new(), GachaResultItem06 = new(), GachaResultItem07 = new(), GachaResultItem08 = new(), GachaResultItem09 = new(), GachaResultItem10 = new();

    public TapAction? ButtonFinish, ButtonRetry;
    /// <summary>
    /// The retry button stays hidden until the contents say that another draw is possible.
    /// </summary>
    public ViewState ButtonFinish_State, ButtonRetry_State = ViewState.Invisible;
    public ViewState UpperLimitPointInfo_State = ViewState.Invisible;
    public GachaUpperLimitInfoViewModel UpperLimitPointInfo = new();

    public CardDetailPopupController CardDetailPopup = new();
    public ItemDetailPopupController ItemDetailPopup = new();
    public GachaExecPopupRootController GachaExecPopupRoot = new();

    /// <summary>Nothing shows the button yet: pictures can't be posted from here.</summary>
    public TapAction? ButtonShare, BgTweet;
    public ViewState ButtonShare_State = ViewState.Invisible, BgTweet_State = ViewState.Invisible;
    public GachaShareController GachaShare = new();

    public TapAction? ButtonKeep, ButtonTutorialRetry, ButtonCardDetail;
    public ViewState ButtonKeep_State, ButtonTutorialRetry_State, ButtonCardDetail_State;
    public TutorialGachaConfirmPopupController TutorialGachaConfirmPopup = new();
    public TutorialGachaDetailPopupController TutorialGachaDetailPopup = new();
    public TutorialGachaCardDetailPopupController TutorialGachaCardDetailPopup = new();
}

/// <summary>The cards of a draw side by side. They appear one after the other; then the player goes back, or draws again.</summary>
public sealed partial class GachaResultController : Controller<GachaResultViewModel, GachaResultLinkerModel>
{
    private const string BackKey = nameof(GachaResultController);
    private const int BackgroundId = 20020;
    /// <summary>
    /// Waited before every card, the first included: with ten cards the last begins to open after
    /// 10 × 0.16 = 1.6.
    /// </summary>
    private const float OpenCardAnimInterval = 0.16f;

    private GachaResultViewModel _ViewModel = null!;
    private GachaResultLinkerModel _Linker = null!;
    private GachaResultItemViewModel[] _items = [];
    /// <summary>
    /// How many of the two awaited events, contents taken and last card opened, have happened since
    /// _Action.
    /// </summary>
    private int initCount;
    private bool isSelectTweet;

    protected override void _Action(GachaResultViewModel viewModel, GachaResultLinkerModel? args)
    {
        (_ViewModel, _Linker, initCount) = (viewModel, args!, 0);
        // Removes the entry that an earlier ShowButtons pushed under this key, so entries don't
        // pile up when results are shown again.
        if (_OSEvent.AndroidBackKey.Has(BackKey))
            _OSEvent.AndroidBackKey.Pop(BackKey);
        viewModel.GachaResultAnimationSet = new AnimModel().Add(ANIM_RESULT_UI_INIT);
        viewModel.BackGroundImage = Rpath.BackGround(BackgroundId);
        var isGachaSingle = _Linker.GachaResults.Length == 1;
        (viewModel.Single_State, viewModel.Multiple_State) = (ViewStateUtil.IsVisible(isGachaSingle), ViewStateUtil.IsVisible(!isGachaSingle));
        // Kept in the order of the results, which is also the order of the reveal. Each tap
        // handler holds on to its own result.
        _items = Array.ConvertAll(_Linker.GachaResults, result => new GachaResultItemViewModel { Data = result, TapPoint = () => ShowCard(result) });
        viewModel.GachaResultItemSingle = isGachaSingle ? _items[0] : new();
        // Places beyond the end of the draw get an empty model without Data: with three results,
        // Item(3) to Item(9) are blank.
        if (!isGachaSingle)
        {
            (viewModel.GachaResultItem01, viewModel.GachaResultItem02, viewModel.GachaResultItem03, viewModel.GachaResultItem04, viewModel.GachaResultItem05) = (Item(0), Item(1), Item(2), Item(3), Item(4));
            (viewModel.GachaResultItem06, viewModel.GachaResultItem07, viewModel.GachaResultItem08, viewModel.GachaResultItem09, viewModel.GachaResultItem10) = (Item(5), Item(6), Item(7), Item(8), Item(9));
        }
        viewModel.ButtonRetry_State = viewModel.UpperLimitPointInfo_State = ViewState.Invisible;
        viewModel.ButtonFinish = GoBack;
        (viewModel.ButtonShare, viewModel.BgTweet) = (() => ChooseToShare(true), () => ChooseToShare(false));
        // The flag lives in the controller, so a share choice left open on earlier results has to
        // be cleared here.
        ChooseToShare(false);
        PrepareTutorial();
        // No ticket is known yet, so its count reads 0 until Take brings one.
        _UpdateHeader(null);
        _Linker.StartAnimationEvent = _ => Reveal();
        _Linker.InitGachaResultUIEvent = Take;
        // Counts as the first of the two events; the buttons then wait for the reveal alone.
        if (_Linker.ResultData is { } result)
            Take(result, null);

        GachaResultItemViewModel Item(int place) => _items.ElementAtOrDefault(place) ?? new();
    }

    private void Take(GachaResultContents result, Item? ticket)
    {
        _UpdateHeader(ticket);
        _ViewModel.ButtonRetry_State = ViewStateUtil.IsVisible(result.CanPlay);
        _ViewModel.ButtonRetry = () => DrawAgain(result, ticket);
        // Visible only while draws remain to the limit: a RemainCount of 3 shows it, 0 or missing
        // data hides it.
        _ViewModel.UpperLimitPointInfo_State = ViewStateUtil.IsVisible(result.UpperLimitData is { RemainCount: > 0 });
        _ViewModel.UpperLimitPointInfo = new(result.UpperLimitData ?? new());
        Finish();
    }

    private void _UpdateHeader(Item? ticket)
    {
        // Without a detail row this is false, and the header falls back to notes. The tutorial
        // hides the notes.
        var isForTickets = _Linker.MstGachaDetail?.useAssetType == (int)ItemType.GachaTicket;
        (_ViewModel.NotesContent_State, _ViewModel.TicketContent_State) = (ViewStateUtil.IsVisible(!isForTickets && !_Linker.IsTutorial), ViewStateUtil.IsVisible(isForTickets));
        // The same ticket is passed on, so its count survives the refresh after a purchase.
        _ViewModel.NotesShopButton = () => NotesShop.Open(() => _UpdateHeader(ticket));
        _ViewModel.NotesNumLabel = Util.Item.GetItemNumText(VirtualMoneyInfo.GetTotalNotesNum());
        _ViewModel.TicketNumLabel = Util.Item.GetItemNumText(ticket?.ItemNum ?? 0);
        if (isForTickets)
            _ViewModel.TicketIcon = Rpath.GachaTicketIcon(_Linker.MstGachaDetail!.useAssetId);
    }

    /// <summary>
    /// Input stays locked from here until the buttons have finished appearing, which includes any
    /// wait for the server.
    /// </summary>
    private void Reveal()
    {
        _Input.Lock = true;
        _Sound.Bgm = _Linker.Bgm;
        ShowNext(0);
    }

    /// <summary>
    /// Chains one timer per card; index must be a valid place in _items. For ten cards it runs from
    /// 0 to 9, and 9 ends the chain.
    /// </summary>
    private void ShowNext(int index)
    {
        var isLast = index == _items.Length - 1;
        _Timer = new(OpenCardAnimInterval, _ =>
        {
            // The loops of all cards start together, when the last card has finished opening.
            // Finish below doesn't wait for that: it is called as soon as that card begins.
            _items[index].ShowAnimation(isLast ? () => Array.ForEach(_items, item => item.LoopAnimation()) : null);
            if (isLast)
                Finish();
            else
                ShowNext(index + 1);
        });
    }

    /// <summary>Once the server has answered and all cards are there, whichever comes last.</summary>
    private void Finish()
    {
        // The first call makes the count 1 and returns, the second makes it 2 and goes on. A
        // further call makes it 3 and returns as well, so the buttons are brought up once per
        // _Action.
        if (++initCount != 2)
            return;
        // Asks the linker, not what Take was given: contents that came through the event leave
        // ResultData null, so the finish call is posted and the buttons wait for its answer.
        if (_Linker.ResultData is null)
            _Api(new GachaFinishPost(), (_, _) => ShowButtons());
        else
            ShowButtons();
    }

    private void ShowButtons()
    {
        // Pushed only now, so back has no action of this screen during the reveal. In the tutorial
        // it asks whether to keep the cards, since leaving isn't offered there.
        _OSEvent.AndroidBackKey.Push(_Linker.IsTutorial ? AskToKeep : GoBack, BackKey);
        _ViewModel.GachaResultAnimationSet = new AnimModel().Add(ANIM_RESULT_UI_SHOW).OnComplete(() => _Input.Lock = false);
    }

    /// <summary>
    /// Returns to the gacha that was drawn from; 0 stands for none when the master row is missing.
    /// </summary>
    private void GoBack() => _ChangeScene(R.Scenes.Main, new MainLinker
    {
        ContentId = (int)ContentId.Gacha,
        ContentLinker = new GachaLinker { FirstSelectGachaId = _Linker.MstGacha?.id ?? 0 },
    });

    /// <summary>
    /// The popup gets the same ReplayGachaMotion, so a repeated draw runs through the motion again.
    /// </summary>
    private void DrawAgain(GachaResultContents result, Item? ticket) => _ViewModel.GachaExecPopupRoot.ActionArgs = new()
    {
        MstGacha = _Linker.MstGacha!,
        MstGachaDetail = _Linker.MstGachaDetail!,
        UpperLimitData = result.UpperLimitData,
        Ticket = ticket,
        OnNotesShopPopupCompleted = () => _UpdateHeader(ticket),
        ReplayGachaMotion = _Linker.ReplayGachaMotion,
    };

    /// <summary>The next card that is touched is the one to share.</summary>
    private void ChooseToShare(bool isOn)
    {
        (isSelectTweet, _ViewModel.BgTweet_State) = (isOn, ViewStateUtil.IsVisible(isOn));
    }

    private void ShowCard(GachaResultData result)
    {
        // Sharing comes first and lasts for one touch: the mode is switched off before the popup
        // opens, and the next touch shows details again. Otherwise a result with, say, 5 pieces
        // opens the item's popup, and one with none or 0 the card's.
        if (isSelectTweet)
        {
            ChooseToShare(false);
            _ViewModel.GachaShare.ActionArgs = new() { Result = result };
        }
        else if (result.OverLimitItem is { ItemNum: > 0 } pieces)
            _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = pieces };
        else
            _ViewModel.CardDetailPopup.ActionArgs = new() { MstCardId = result.CardDetail!.MstCardId, ShowSpEffect = true, IsTutorial = _Linker.IsTutorial };
    }
}
