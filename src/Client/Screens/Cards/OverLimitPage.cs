/*
 * Takes a card one step beyond its limit, with one popup that asks first and another that reports
 * the result. Show decides from rarity, release time, steps taken, pieces and coins what the page
 * displays and which button is offered. Confirm shares a linker model with the first popup, which
 * writes the choice about the motion back into it; on Ok, Exec sends the price through the API
 * action and the flow ends in Complete, with or without the motion. OverLimitCost gives the price
 * to the page, the popup and the payment alike, so that what is shown is what is sent.
 */
using Clubroom.Client.Screens.Profile;
using static Define.Card;
using static Define.Rarity;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

/// <summary>
/// The getters are read again after a step, so they must then give the updated card, pieces and
/// coins, or Show would draw the old state.
/// </summary>
public sealed class OverLimitLinkerModel
{
    public required CardEnhanceActionData ActionData;
    public required CardEnhanceApiActionData ApiActionData;
    public required Func<CardDetail> GetCardDetail;
    public required Action<List<NotEnoughItemData>> ShowHowToGetItemPopupAction;
    public required Action<OverLimitConfirmPopupLinkerModel> ShowOverLimitConfirmPopup;
    public required Action<OverLimitCompletePopupLinkerModel> ShowOverLimitCompletePopup;
    public required Action<CharaGetMotionLinker> ShowOverLimitMotion;
    public required Action RefreshLeftContent;
}

public sealed class OverLimitViewModel : ViewModelBase
{
    public ThumbnailViewModelBase PieceThumbnail = new();
    public string PossessionPieceNum = "", NeedPieceNum = "";
    public string BeforeCurrentLevel = "", BeforeMaxLevel = "", AfterCurrentLevel = "", AfterMaxLevel = "";
    public ViewState AfterLevelContentsState;
    public string PossessionCoinNum = "", CostCoinNum = "";
    /// <summary>
    /// Show sets this and AfterReleaseLabelContent_State as opposites, so just one of the two is
    /// visible.
    /// </summary>
    public ViewState ResultContent_State;

    /// <summary>The card can't go beyond its limit yet.</summary>
    public ViewState AfterReleaseLabelContent_State = Invisible;

    /// <summary>Cautions: all steps are taken, too few pieces, too few coins, a card without steps.</summary>
    public ViewState Coution01, Coution02, Coution03, Coution04;

    public TapAction? HowToGetButton, ConfirmationButton;
    public ViewState HowToGetButtonState, ConfirmationButtonState;
    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>What a card's next step beyond its limit costs.</summary>
internal readonly record struct OverLimitCost(int Pieces, int Coins)
{
    /// <summary>
    /// Reads the price of the step after the present one: a card with OverLimit 2 is priced by the
    /// rows for 3 of its rarity.
    /// </summary>
    public static OverLimitCost Of(CardDetail card, int pieceType)
    {
        var rarity = MasterUtil.Get<MstCards>(card.MstCardId).rarity;
        var rows = MasterUtil.GetTable<MstCardEnhanceOverLimitItems>().Where(mst => mst.rarity == rarity && mst.overLimit == card.OverLimit + 1).ToArray();
        return new(Num(pieceType), Num((int)ItemType.VirtualCoin));

        // A missing row counts as 0, so a card with no step left seems to cost nothing. Callers
        // must rule out such cards themselves, as Show does with isOpen.
        int Num(int type) => Array.Find(rows, mst => mst.itemType == type)?.itemNum ?? 0;
    }
}

/// <summary>Takes a card beyond its limit: its highest level rises, and it shows itself in a new picture.</summary>
public sealed class OverLimitController : Controller<OverLimitViewModel, OverLimitLinkerModel>
{
    private OverLimitViewModel _ViewModel = null!;
    private OverLimitLinkerModel _Linker = null!;
    private MstCards _MstCard = null!;

    private CardDetail Card => _Linker.GetCardDetail();

    /// <summary>
    /// Read anew at each use, like the card and the coins, so the handlers and Show work with the
    /// numbers held at that moment.
    /// </summary>
    private Item Pieces => _Linker.ActionData.GetOverLimitItem();

    private int Coins => _Linker.ActionData.GetVertualCoin();

    /// <summary>
    /// The button handlers look up card, pieces and coins when tapped, so they stay valid after a
    /// step and Complete has to call just Show.
    /// </summary>
    protected override void _Action(OverLimitViewModel viewModel, OverLimitLinkerModel? linker)
    {
        (_ViewModel, _Linker, _MstCard) = (viewModel, linker!, MasterUtil.Get<MstCards>(linker!.GetCardDetail().MstCardId));
        viewModel.PieceThumbnail = new(Pieces, showCount: false)
        {
            ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = Pieces },
        };
        Show();
        viewModel.HowToGetButton = () => _Linker.ShowHowToGetItemPopupAction(MissingItems());
        viewModel.ConfirmationButton = Confirm;
    }

    private void Show()
    {
        var cost = OverLimitCost.Of(Card, Pieces.ItemType);
        // Cards of rarity N can't go beyond their limit. For them isDone, isOpen and both lacks
        // below come out false, which leaves the fourth caution as the only one.
        var hasSteps = (RarityType)_MstCard.rarity != RarityType.N;
        // A card without steps counts as released, so that it doesn't show the label for cards
        // whose release is still to come.
        var isReleased = !hasSteps || Util.Date.CheckTimeLimit(Util.Date.Read(_MstCard.overLimitReleaseAt));
        var isDone = hasSteps && Card.OverLimit == OVER_LIMIT_MAX_COUNT;
        // Only an open card has a price to show, can lack something or can be confirmed. In the
        // other cases the price is written as a dash.
        var isOpen = hasSteps && isReleased && !isDone;
        var (lacksPieces, lacksCoins) = (isOpen && Pieces.ItemNum < cost.Pieces, isOpen && Coins < cost.Coins);

        _ViewModel.PossessionPieceNum = CardNumbers.WriteCost(Pieces.ItemNum, lacksPieces);
        _ViewModel.PossessionCoinNum = CardNumbers.WriteCost(Coins, lacksCoins);
        _ViewModel.NeedPieceNum = isOpen ? Util.String.GetSeparatedNum(cost.Pieces) : "-";
        _ViewModel.CostCoinNum = isOpen ? Util.String.GetSeparatedNum(cost.Coins) : "-";
        // A step leaves the level itself alone, so both sides show the same one; the highest level
        // rises by OVER_LIMIT_ADD_LEVEL_UPPER.
        _ViewModel.BeforeCurrentLevel = _ViewModel.AfterCurrentLevel = $"{Card.CurrentCardLevel}";
        (_ViewModel.BeforeMaxLevel, _ViewModel.AfterMaxLevel) = ($"{Card.MaxCardLevel}", $"{Card.MaxCardLevel + OVER_LIMIT_ADD_LEVEL_UPPER}");
        _ViewModel.AfterLevelContentsState = ViewStateUtil.IsVisible(hasSteps && !isDone);
        _ViewModel.ResultContent_State = ViewStateUtil.IsVisible(isReleased);
        _ViewModel.AfterReleaseLabelContent_State = ViewStateUtil.IsVisible(!isReleased);

        // Having taken all steps is checked apart from the release, so before the release only the
        // label for that is shown.
        _ViewModel.Coution01 = ViewStateUtil.IsVisible(isDone && isReleased);
        _ViewModel.Coution02 = ViewStateUtil.IsVisible(lacksPieces);
        _ViewModel.Coution03 = ViewStateUtil.IsVisible(lacksCoins);
        _ViewModel.Coution04 = ViewStateUtil.IsVisible(!hasSteps);
        _ViewModel.HowToGetButtonState = ViewStateUtil.IsVisible(lacksPieces || lacksCoins);
        // Gives way to the button that tells how to get items when something is lacking. Otherwise
        // it is visible, but can be used only while a step is open.
        _ViewModel.ConfirmationButtonState = lacksPieces || lacksCoins ? Invisible : ViewStateUtil.IsEnable(isOpen);
    }

    /// <summary>
    /// Lists the shortfall and not the price: 30 pieces needed and 12 held give 18. Pieces and
    /// coins are checked apart, so the list can hold both.
    /// </summary>
    private List<NotEnoughItemData> MissingItems()
    {
        var cost = OverLimitCost.Of(Card, Pieces.ItemType);
        var missing = new List<NotEnoughItemData>();
        if (Pieces.ItemNum < cost.Pieces)
            missing.Add(new() { Item = Pieces, NotEnoughNum = cost.Pieces - Pieces.ItemNum });
        if (Coins < cost.Coins)
            missing.Add(new() { Item = Util.Item.GetDefaultCoinModel(), NotEnoughNum = cost.Coins - Coins });
        return missing;
    }

    private void Confirm()
    {
        var popup = new OverLimitConfirmPopupLinkerModel
        {
            CardDetail = Card,
            OverLimitItem = Pieces,
            VirtualCoin = Coins,
            OverLimitSkipFlag = _Linker.ActionData.GetOverLimitSkipFlag(),
        };
        // Set after the model is built, because the handler reads the model itself: the player may
        // have changed the skip flag by the time the answer comes. An answer other than Ok spends
        // nothing.
        popup.OnComplete = answer =>
        {
            if (answer == (int)OverLimitConfirmPopupViewModel.PopupState.Ok)
                Exec(popup.OverLimitSkipFlag);
        };
        _Linker.ShowOverLimitConfirmPopup(popup);
    }

    private void Exec(bool skipsMotion)
    {
        // Worked out before the call, while the card still stands at the old step; the same lookup
        // on the updated card would give the price of the step after.
        var cost = OverLimitCost.Of(Card, Pieces.ItemType);
        Item[] used = [Item.Create(Pieces.ItemId, Pieces.ItemType, cost.Pieces), Item.Create(1, (int)ItemType.VirtualCoin, cost.Coins)];
        // Both ways end in Complete with the card from the answer; skipping just leaves out the
        // motion between.
        _Linker.ApiActionData.ApiOverLimitEnhance(Card.MstCardId, skipsMotion, used, risen =>
        {
            if (skipsMotion)
                Complete(risen);
            else
                ShowMotion(risen);
        });
    }

    /// <summary>
    /// The picture is made with the new OverLimit, so the motion shows the card as it is after the
    /// step. The popup with the result waits until all animations are over.
    /// </summary>
    private void ShowMotion(CardDetail risen) => _Linker.ShowOverLimitMotion(new()
    {
        GetCharacterModels = [new(risen.MstCardId, risen.OverLimit)],
        FirstPlayAnimation = CharaGetMotionPhase.CardEnhance,
        IsAutoStart = true,
        OnCompleteAllAnimation = () => Complete(risen),
    });

    private void Complete(CardDetail risen) => _Linker.ShowOverLimitCompletePopup(new()
    {
        CardDetail = risen,
        OnComplete = _ =>
        {
            // Runs when the popup closes, whatever the answer. The toast lock is let go last, once
            // the left side and the page show the new state.
            _Linker.RefreshLeftContent();
            Show();
            ToastViewModel.Lock = false;
        },
    });
}

/// <summary>
/// Carries the values into the popup and the choice about the motion back out, so popup and answer
/// handler must share one object.
/// </summary>
public sealed class OverLimitConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Whether to skip the motion; the popup writes the player's choice here.</summary>
    public bool OverLimitSkipFlag;

    /// <summary>
    /// Coins held, not the price; the popup works that out from the card and the type of the
    /// pieces.
    /// </summary>
    public int VirtualCoin;
    public CardDetail CardDetail = new();
    public Item OverLimitItem = new();
}

public sealed class OverLimitConfirmPopupViewModel : PopupViewModelBase
{
    public ThumbnailViewModelBase PieceThumbnail = new(), CardThumbnail = new();
    public string BeforePiece = "", AfterPiece = "", PossessionCoin = "", NeedCoin = "", CardName = "";
    public string BeforeCurrentLevel = "", BeforeMaxLevel = "", AfterCurrentLevel = "", AfterMaxLevel = "";
    public OverLimitIconViewModel BeforeOverLimitIcon = new(), AfterOverLimitIcon = new();
    public RvbToggleViewModel SkipButtonCheck = new();

    /// <summary>
    /// The answer reaches Confirm as an int and is compared with Ok, so these numbers matter and
    /// not just the names.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks before the pieces are spent.</summary>
public sealed class OverLimitConfirmPopupController : PopupControllerBase<OverLimitConfirmPopupViewModel, OverLimitConfirmPopupLinkerModel>
{
    protected override void _Action(OverLimitConfirmPopupViewModel viewModel, OverLimitConfirmPopupLinkerModel? linker)
    {
        // The page offers this popup only while a step is open and pieces and coins suffice. So
        // the pieces left can't fall below zero, as 40 held at a price of 30 leave 10, and the
        // icon's next step exists.
        var (card, pieces) = (linker!.CardDetail, linker.OverLimitItem);
        var cost = OverLimitCost.Of(card, pieces.ItemType);
        (viewModel.PieceThumbnail, viewModel.CardThumbnail) = (new(pieces, showCount: false), new(card, null));
        viewModel.CardName = MasterUtil.Get<MstCards>(card.MstCardId).name ?? "";
        (viewModel.BeforePiece, viewModel.AfterPiece) = (Util.String.GetSeparatedNum(pieces.ItemNum), Util.String.GetSeparatedNum(pieces.ItemNum - cost.Pieces));
        (viewModel.PossessionCoin, viewModel.NeedCoin) = (Util.String.GetSeparatedNum(linker.VirtualCoin), Util.String.GetSeparatedNum(cost.Coins));
        viewModel.BeforeCurrentLevel = viewModel.AfterCurrentLevel = $"{card.CurrentCardLevel}";
        (viewModel.BeforeMaxLevel, viewModel.AfterMaxLevel) = ($"{card.MaxCardLevel}", $"{card.MaxCardLevel + OVER_LIMIT_ADD_LEVEL_UPPER}");
        (viewModel.BeforeOverLimitIcon.OverLimitNum, viewModel.AfterOverLimitIcon.OverLimitNum) = (card.OverLimit, card.OverLimit + 1);
        viewModel.SkipButtonCheck.Init = linker.OverLimitSkipFlag;
        // Writes each change straight into the shared model. It takes effect only if the player
        // then answers Ok.
        viewModel.SkipButtonCheck.OnValueChange = isOn => linker.OverLimitSkipFlag = isOn;
        _ShowPopup(viewModel, linker);
    }
}

public sealed class OverLimitCompletePopupLinkerModel : PopupLinkerModelBase
{
    public CardDetail CardDetail = new();
}

public sealed class OverLimitCompletePopupViewModel : PopupViewModelBase
{
    public ThumbnailViewModelBase CardThumbnail = new();
    public string CurrentLevel = "", MaxLevel = "";
    public OverLimitIconViewModel CompleteOverLimitIcon = new();
}

/// <summary>Tells how far a card can now grow.</summary>
public sealed class OverLimitCompletePopupController : PopupControllerBase<OverLimitCompletePopupViewModel, OverLimitCompletePopupLinkerModel>
{
    protected override void _Action(OverLimitCompletePopupViewModel viewModel, OverLimitCompletePopupLinkerModel? linker)
    {
        // This is the card after the step, so its highest level already includes the rise and
        // nothing is added here, unlike in the popup that asks.
        var card = linker!.CardDetail;
        viewModel.CardThumbnail = new(card, null);
        (viewModel.CurrentLevel, viewModel.MaxLevel) = ($"{card.CurrentCardLevel}", $"{card.MaxCardLevel}");
        viewModel.CompleteOverLimitIcon.OverLimitNum = card.OverLimit;
        _ShowPopup(viewModel, linker);
    }
}
