/*
 * Two popups let the player pick one card from a gacha's upper-limit offer. One lays out up to
 * three cards with a first choice already made and an OK button; the other puts a whole array of
 * cards into a scroll list that can be sorted and filtered. Each is opened with a linker that
 * carries the cards and the callbacks; the controller fills the view model, shows the popup and
 * reports back nothing but a card id. In the first popup the choice is held by the controller
 * until OK is tapped, in the second a tap reports at once.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Sorting;
using static Define.Gacha;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaPickupSelectPopupLinker : PopupLinkerModelBase
{
    public UpperLimitGachaNameType UpperLimitGachaNameType;
    public GachaUpperLimitData Data = new();

    /// <summary>Told the card that the player has chosen.</summary>
    public Action<int>? ShowGachaUpperLimitExecPopupEvent;
}

public sealed class GachaPickupSelectPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "", InfoLabel = "";
    public GachaPickupCardSelectViewModel Card01 = new(), Card02 = new(), Card03 = new();
    public ViewState Card01_State, Card02_State, Card03_State;
    public TapAction? OkButton;
    public ViewState OkButton_State;
}

/// <summary>A card that can be chosen.</summary>
public sealed class GachaPickupCardSelectViewModel : ViewModelBase
{
    /// <summary>
    /// Enable and Disable follow the choice and are opposites. Grayout follows CanReceive alone, so
    /// it can be visible together with Disable.
    /// </summary>
    public ViewState Enable_State, Disable_State, Grayout_State;
    public RvbToggleViewModel ToggleButtonSquare = new();
    public CardViewModelBase Card = new();
    public string CardNameLabel = "", HaveNumLabel = "", CanExecNumLabel = "";
}

/// <summary>Has the player choose among up to three cards, which stand side by side.</summary>
public sealed class GachaPickupSelectPopupController : PopupControllerBase<GachaPickupSelectPopupViewModel, GachaPickupSelectPopupLinker>
{
    public const int Places = 3;

    private const string CARD_HAVE_NUM_KET = "[@#ガチャ_ピックアップカード選択PU_カード所持数]";
    private const string CAN_EXEC_NUM_KET = "[@#ガチャ_確定ガチャ確認PU_残りカード交換回数]";

    /// <summary>
    /// Id of the chosen card, or 0 when none can be received. Set anew at each opening, changed by
    /// the toggles and read by the OK button.
    /// </summary>
    private int SelectCardId;

    protected override void _Action(GachaPickupSelectPopupViewModel viewModel, GachaPickupSelectPopupLinker? args)
    {
        // The keys end in a closing bracket, so the variant has to be put in before it: the Common
        // type asks for the key ending in "-汎用]", other types for the same key without that
        // suffix.
        var ending = args!.UpperLimitGachaNameType is UpperLimitGachaNameType.Common ? "-汎用]" : "]";
        viewModel.TitleLabel = LocalizeUtil.GetUILocalizeText("[@#ガチャ_ピックアップカード選択PU_タイトル" + ending);
        viewModel.InfoLabel = LocalizeUtil.GetUILocalizeText("[@#ガチャ_ピックアップカード選択PU_本文" + ending);
        // The first card that can still be received is chosen in advance: if the first of three
        // can't be and the second can, the second is. If none can, the id stays 0 and OK is
        // disabled.
        SelectCardId = Array.Find(args.Data.TargetCards, card => card.CanReceive)?.CardDetail!.MstCardId ?? 0;
        viewModel.OkButton_State = SelectCardId == 0 ? ViewState.Disable : ViewState.Normal;
        // Reads the field when tapped, not now, so it reports the latest choice.
        viewModel.OkButton = () => args.ShowGachaUpperLimitExecPopupEvent!(SelectCardId);
        ShowCards();
        _ShowPopup(viewModel, args);

        // Fills all three slots again after each change, because every card's model holds the
        // choice as it was when built. With two cards, Place(2) finds nothing and the third slot
        // turns invisible.
        void ShowCards()
        {
            (viewModel.Card01, viewModel.Card01_State) = Place(0);
            (viewModel.Card02, viewModel.Card02_State) = Place(1);
            (viewModel.Card03, viewModel.Card03_State) = Place(2);
        }

        (GachaPickupCardSelectViewModel, ViewState) Place(int index) => args.Data.TargetCards.ElementAtOrDefault(index) is { } card
            ? (_CreatePickupCardViewModel(card, ShowCards), ViewState.Normal)
            : (new(), ViewState.Invisible);
    }

    private GachaPickupCardSelectViewModel _CreatePickupCardViewModel(GachaUpperLimitCard card, Action refresh)
    {
        var mst = MasterUtil.Get<MstCards>(card.CardDetail!.MstCardId);
        // Fixed for the life of this model; a later choice shows only in the models that the next
        // refresh builds.
        var isChosen = mst.id == SelectCardId;
        return new()
        {
            Card = new(new CardDetail { MstCardId = mst.id }),
            Enable_State = ViewStateUtil.IsVisible(isChosen),
            Disable_State = ViewStateUtil.IsVisible(!isChosen),
            Grayout_State = ViewStateUtil.IsVisible(!card.CanReceive),
            ToggleButtonSquare = new()
            {
                Init = isChosen,
                // A card that was exchanged for before can't be chosen, and the chosen one stays until another is.
                OnValueChangeWithAfterState = _ =>
                {
                    // Touching the chosen card or one that can't be received leaves the choice
                    // alone and spares the rebuild.
                    if (card.CanReceive && !isChosen)
                    {
                        SelectCardId = mst.id;
                        refresh();
                    }
                    // Compares with the field, not with isChosen, which is out of date once the
                    // choice has moved here. The newly chosen card and the one chosen before both
                    // answer true, a refused card false.
                    return SelectCardId == mst.id;
                },
            },
            CardNameLabel = $"{mst.nickname}\n{mst.characterName}",
            HaveNumLabel = LocalizeUtil.GetUILocalizeText(CARD_HAVE_NUM_KET, $"{card.CardNum}"),
            CanExecNumLabel = LocalizeUtil.GetUILocalizeText(CAN_EXEC_NUM_KET, card.CanReceive ? "1" : "0"),
        };
    }
}

public sealed class GachaPickupCardListPopupLinkerModel : PopupLinkerModelBase
{
    public UpperLimitGachaNameType UpperLimitGachaNameType;
    public GachaUpperLimitCard[] TargetCards = [];
    /// <summary>
    /// SelectCard gets only cards that can be received. SelectCardLongTap gets the others too when
    /// they are tapped, so both must be set.
    /// </summary>
    public Action<int>? SelectCard, SelectCardLongTap;
}

public sealed class GachaPickupCardListPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState EmptyLabel_ViewState = ViewState.Invisible;
    public RvbScrollViewModel<CardThumWithNumViewModel> CardListScroll = new();
}

/// <summary>Has the player choose among many cards.</summary>
public sealed class GachaPickupCardListPopupController : PopupControllerBase<GachaPickupCardListPopupViewModel, GachaPickupCardListPopupLinkerModel>
{
    protected override void _Action(GachaPickupCardListPopupViewModel viewModel, GachaPickupCardListPopupLinkerModel? args)
    {
        viewModel.TitleLabel = LocalizeUtil.GetUILocalizeText(args!.UpperLimitGachaNameType is UpperLimitGachaNameType.Common
            ? "[@#ガチャ_ピックアップカード選択PUリスト型_タイトル-汎用]"
            : "[@#ガチャ_ピックアップカード選択PUリスト型_タイトル]");
        // CanReceive is carried along because the tap handler below decides by it.
        var cards = Array.ConvertAll(args.TargetCards, card => new CardIntroductionThumModel { CardDetail = card.CardDetail!, CardNum = card.CardNum, CanReceive = card.CanReceive });
        GachaCardList.Show(Define.SortFilter.ContentKeys.GachaPickupCardList, cards, viewModel.CardListScroll, viewModel.SortFilterButtonContent,
            isEmpty => viewModel.EmptyLabel_ViewState = isEmpty,
            card => (card.CanReceive ? args.SelectCard : args.SelectCardLongTap)!(card.CardDetail.MstCardId),
            card => args.SelectCardLongTap!(card.CardDetail.MstCardId));
        _ShowPopup(viewModel, args);
    }
}
