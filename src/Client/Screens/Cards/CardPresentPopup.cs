/*
 * Takes the player from a list of offered cards to the receipt of one. A tap in the list opens a
 * close look; agreeing there claims the card, after one more question if it is already at the
 * maximum beyond its limit. The claim closes the list, waits for the server through ApiReceive,
 * then plays the animation and shows what was received. CardPresentPopupContentController drives
 * these steps by setting ActionArgs on its popups, and _isChosen decides whether the closing list
 * or the last popup reports the end.
 */
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Cards;

public sealed class SSRCardCheckPopupLinkerModel : PopupLinkerModelBase
{
    public CampaignCard SelectCampaignCard = new();

    /// <summary>For whom the card's story can be read, and where the story leads back to.</summary>
    public AdvProfile? AdvProfile;
    public NextSceneData? NextSceneData;
}

public sealed class SSRCardCheckPopupViewModel : PopupViewModelBase
{
    public string CardNum = "";
    public SSRCardIntroductionPanelViewModel CardIntroductionPanel = new();
    public TapAction? ADVReadButton;
    public ViewState ADVReadButton_State;

    /// <summary>
    /// The numbers are what the popup answers through OnComplete: Ask goes on at 1 and takes other
    /// answers as a refusal.
    /// </summary>
    public enum PopupState { Back = 0, Choose = 1 }
}

/// <summary>A close look at a card before the player chooses it.</summary>
public sealed class SSRCardCheckPopupController : PopupControllerBase<SSRCardCheckPopupViewModel, SSRCardCheckPopupLinkerModel>
{
    protected override void _Action(SSRCardCheckPopupViewModel viewModel, SSRCardCheckPopupLinkerModel? linker)
    {
        var card = linker!.SelectCampaignCard;
        // A card the player lacks gives 0, one owned at OverLimit 0 gives 1, and one at OverLimit
        // 3 gives 4.
        viewModel.CardNum = $"{SSRCardPanelViewModel.CopiesOf(card)}";
        viewModel.CardIntroductionPanel.Show(card.MstCardId);
        // CardTrial.Read takes the story as found, so the button may show only for a card that has
        // one.
        viewModel.ADVReadButton_State = ViewStateUtil.IsVisible(CardTrial.Has(card.MstCardId));
        viewModel.ADVReadButton = () => _ChangeScene(R.Scenes.Adv, CardTrial.Read(card.MstCardId, linker.AdvProfile, linker.NextSceneData));
        _ShowPopup(viewModel, linker);
    }
}

public sealed class SSRCardChoicePopupLinkerModel : PopupLinkerModelBase
{
    public CampaignCard[] CampaignCards = [];
    /// <summary>
    /// Has to be set before the popup opens, since the panels take the delegate over when they are
    /// built.
    /// </summary>
    public Action<CampaignCard> SelectCard = _ => { };

    /// <summary>The offer ends some day.</summary>
    public bool IsCardExchangeLimit;

    /// <summary>Set by the popup: closes it.</summary>
    public Action? ClosePopup;
}

public sealed class SSRCardChoicePopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<SSRCardPanelViewModel> SSRCardChoiceScroll = new();
    public ViewState ChangeLimitNoticeLabel_State;
}

public sealed class SSRCardPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquareM = new();
    public ViewState CardNumContent_ViewState, CardNotHasContent_ViewState;
    public string CardNum = "";

    public SSRCardPanelViewModel() { }

    public SSRCardPanelViewModel(CampaignCard card, Action<CampaignCard> select)
    {
        // Tap and long tap do the same here. The thumbnail is built from nothing but the card's id
        // and its steps beyond the limit.
        ThumSquareM = new(new CardDetail { MstCardId = card.MstCardId, OverLimit = card.OverLimit }, null) { ThumRoot = () => select(card), ThumRoot_Long = () => select(card) };
        CardNum = $"{CopiesOf(card)}";
        (CardNumContent_ViewState, CardNotHasContent_ViewState) = (ViewStateUtil.IsVisible(card.HasCard), ViewStateUtil.IsVisible(!card.HasCard));
    }

    /// <summary>Every further copy was a step beyond the limit.</summary>
    public static int CopiesOf(CampaignCard card) => card.HasCard ? card.OverLimit + 1 : 0;
}

/// <summary>The cards from which the player may choose one.</summary>
public sealed class SSRCardChoicePopupController : PopupControllerBase<SSRCardChoicePopupViewModel, SSRCardChoicePopupLinkerModel>
{
    protected override void _Action(SSRCardChoicePopupViewModel viewModel, SSRCardChoicePopupLinkerModel? linker)
    {
        // Set before the popup is shown, so that it is there by the time a card can be chosen and
        // Receive calls it.
        linker!.ClosePopup = () => _ClosePopup(viewModel);
        viewModel.SSRCardChoiceScroll.List = Array.ConvertAll(linker.CampaignCards, card => new SSRCardPanelViewModel(card, linker.SelectCard));
        viewModel.SSRCardChoiceScroll.ScrollPositon = 0;
        viewModel.ChangeLimitNoticeLabel_State = ViewStateUtil.IsVisible(linker.IsCardExchangeLimit);
        _ShowPopup(viewModel, linker);
    }
}

public sealed class CardPresentPopupContentLinkerModel
{
    public CampaignCard[] CampaignCards = [];

    /// <summary>Called once, when the list is closed and nothing else goes on.</summary>
    public Action OnComplete = () => { };

    /// <summary>The card at which the player was before reading its story; 0 for none.</summary>
    public int SelectCardId;

    public AdvProfile? AdvProfile;

    /// <summary>Where the story of a card leads back to.</summary>
    public Func<CampaignCard, NextSceneData>? CreateNextSceneData;

    /// <summary>Asks the server for the chosen card, and gives it back with what came besides.</summary>
    public required Action<CampaignCard, Action<CardDetail, Item[]>> ApiReceive;

    public bool IsCardExchangeLimit;
}

public sealed class CardPresentPopupContentViewModel : ViewModelBase
{
    public SSRCardChoicePopupController SSRCardChoicePopup = new();
    public SSRCardCheckPopupController SSRCardCheckPopup = new();
    public MemoryPieceCheckPopupController MemoryPieceCheckPopup = new();
    public PresentReceivePopupController PresentReceivePopup = new();
    public CharaGetMotionController CharaGetMotion = new();
}

/// <summary>Has the player choose one of several cards, and hands it over.</summary>
public sealed class CardPresentPopupContentController : Controller<CardPresentPopupContentViewModel, CardPresentPopupContentLinkerModel>
{
    private CardPresentPopupContentViewModel _ViewModel = null!;
    private CardPresentPopupContentLinkerModel _Linker = null!;
    /// <summary>
    /// True from the moment a claim starts, and reset at each _Action so that an earlier choice
    /// doesn't silence the next list.
    /// </summary>
    private bool _isChosen;

    protected override string _SharedPath => "Assets/App/Scenes/CardOffer/AssetBundles/CardPresent.prefab";

    protected override void _Action(CardPresentPopupContentViewModel viewModel, CardPresentPopupContentLinkerModel? linker)
    {
        (_ViewModel, _Linker, _isChosen) = (viewModel, linker!, false);
        var list = new SSRCardChoicePopupLinkerModel { CampaignCards = _Linker.CampaignCards, IsCardExchangeLimit = _Linker.IsCardExchangeLimit };
        // Added after the list is made, because the callback passes the list along for Receive to
        // close.
        list.SelectCard = card => _ShowSelectPopup(card, list);
        // The offer may have changed while the player was reading.
        if (Array.Find(_Linker.CampaignCards, card => card.MstCardId == _Linker.SelectCardId) is { } read)
            list.OnShow = () => _ShowSelectPopup(read, list);
        // Closing the list ends everything only if no card was chosen. Otherwise ShowReceived
        // reports the end, and OnComplete isn't called twice.
        list.OnComplete = _ =>
        {
            if (!_isChosen)
                _Linker.OnComplete();
        };
        viewModel.SSRCardChoicePopup.ActionArgs = list;
    }

    private void _ShowSelectPopup(CampaignCard card, SSRCardChoicePopupLinkerModel list) => Ask(_ViewModel.SSRCardCheckPopup, new()
    {
        SelectCampaignCard = card,
        AdvProfile = _Linker.AdvProfile,
        NextSceneData = _Linker.CreateNextSceneData?.Invoke(card),
    }, () =>
    {
        // Another copy can't raise a card at the maximum, so the player is asked a second time.
        // Refusing either question leaves the list open, because only Receive closes it.
        if (card.OverLimit >= Define.Card.OVER_LIMIT_MAX_COUNT)
            Ask(_ViewModel.MemoryPieceCheckPopup, new() { SelectCampaignCard = card }, () => Receive(card, list));
        else
            Receive(card, list);
    });

    /// <summary>Opens a question, and goes on if the player agrees.</summary>
    private void Ask<T, TLinker>(PopupControllerBase<T, TLinker> popup, TLinker linker, Action then)
        where T : PopupViewModelBase where TLinker : PopupLinkerModelBase, new()
    {
        // Replaces any OnComplete the linker came with, so callers pass what should follow as the
        // last argument.
        linker.OnComplete = answer =>
        {
            if (answer == 1)
                then();
        };
        popup.ActionArgs = linker;
    }

    private void Receive(CampaignCard card, SSRCardChoicePopupLinkerModel list)
    {
        // Must come before the list closes, or its OnComplete would report the end while the claim
        // has yet to be sent.
        _isChosen = true;
        list.ClosePopup!();
        // The animation and the receipt wait for ApiReceive to call back. A received card at
        // OverLimit 0 is a first copy and starts with SihouetteZoom; from 1 on it starts with
        // CardEnhance.
        _Linker.ApiReceive(card, (received, items) => _ViewModel.CharaGetMotion.ActionArgs = new()
        {
            GetCharacterModels = [new(received.MstCardId, received.OverLimit, items.FirstOrDefault())],
            FirstPlayAnimation = received.OverLimit > 0 ? CharaGetMotionPhase.CardEnhance : CharaGetMotionPhase.SihouetteZoom,
            IsAutoStart = true,
            OnCompleteAllAnimation = () => ShowReceived(card, received, items),
        });
    }

    /// <summary>
    /// Judges by the card as it was offered: the received one may have reached the maximum with
    /// this very copy, and would then be missing from the receipt. With two items, a card below the
    /// maximum gives three entries, itself first; one at the maximum gives just the two items.
    /// </summary>
    private void ShowReceived(CampaignCard card, CardDetail received, Item[] items) => _ViewModel.PresentReceivePopup.ActionArgs = new()
    {
        ReceiveItems = card.OverLimit >= Define.Card.OVER_LIMIT_MAX_COUNT ? items : [Item.Create(received.MstCardId, (int)ItemType.Card, 1), .. items],
        OnComplete = _ => _Linker.OnComplete(),
    };
}
