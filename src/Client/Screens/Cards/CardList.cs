/*
 * Fills the player's card list and keeps it in step with sorting and filtering. The opener passes
 * a linker with functions that fetch the cards and open the enhance contents; the controller takes
 * the order from GetSortedCardList and keeps none of its own. Each run of _Init and each new sort
 * choice builds the thumbnails afresh, and UpdateCardListThumbnail lets the opener ask for the
 * same.
 */
using Clubroom.Client.Ui.Sorting;
using static Define.CardEnhance;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardListControllerLinkerModel
{
    public required CardEnhanceContentController.CardEnhanceLinkerData LinkerData;
    public required Func<CardDetail[]> GetCardList;

    /// <summary>The cards as the player has sorted and filtered them.</summary>
    public required Func<CardDetail[]> GetSortedCardList;

    /// <summary>Takes the card's place in the list, or a card that is shown alone.</summary>
    public required Action<int, CardDetail?> ShowCardEnhanceDetailContents;

    /// <summary>
    /// Has to change what GetSortedCardList returns next, since the list is read again straight
    /// after this call.
    /// </summary>
    public required Action<SortFilterData> ExecSortFilter;

    /// <summary>Set by the list: shows it anew.</summary>
    public Action? UpdateCardListThumbnail;
}

public sealed class CardListControllerViewModel : ViewModelBase
{
    public RvbScrollViewModel<ThumbnailViewModelBase> CardListScroll = new();
    public ViewState EmptyLabel_ViewState = ViewState.Invisible;
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public CardDetailPopupController CardDetailPopup = new();
}

/// <summary>All cards of the player: a tap enhances one, a long tap shows everything about it.</summary>
public sealed class CardListControllerController : Controller<CardListControllerViewModel, CardListControllerLinkerModel>
{
    private CardListControllerViewModel _ViewModel = null!;
    private CardListControllerLinkerModel _Linker = null!;

    protected override void _Action(CardListControllerViewModel viewModel, CardListControllerLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        _Init();
        _Linker.UpdateCardListThumbnail = _Init;
        // Goes straight to one card when the linker data asks for its details. The search runs
        // over GetCardList rather than the sorted and filtered cards, so it doesn't depend on the
        // player's filter.
        if (_Linker.LinkerData is { CardContentsType: CardContentsType.EnhanceDetail, CardId: not 0 and var id })
            _Linker.ShowCardEnhanceDetailContents(0, Array.Find(_Linker.GetCardList(), card => card.MstCardId == id));
    }

    private void _Init()
    {
        _ViewModel.CardListScroll.List = _CreatePanelList();
        // Comes after the list is filled, because the button is handed that same list; after a
        // choice it gets the new one as the return value.
        _ViewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = Define.SortFilter.ContentKeys.CardEnhance,
            ThumbnailViewModelList = _ViewModel.CardListScroll.List,
            SortAndFilter = choice =>
            {
                _Linker.ExecSortFilter(choice);
                _ViewModel.CardListScroll.List = _CreatePanelList();
                _ViewModel.CardListScroll.ScrollPositon = 0;
                return _ViewModel.CardListScroll.List;
            },
        };
    }

    private ThumbnailViewModelBase[] _CreatePanelList()
    {
        var cards = _Linker.GetSortedCardList();
        _ViewModel.EmptyLabel_ViewState = ViewStateUtil.IsVisible(cards.Length == 0);
        return [.. cards.Select((card, index) =>
        {
            var thumbnail = new ThumbnailViewModelBase(card, new() { ShowSpEffect = true, IsWhole = true });
            // The index is a place in this build of the sorted list, so reordering thumbnails
            // without rebuilding them would open the wrong card.
            thumbnail.ThumRoot = () => _Linker.ShowCardEnhanceDetailContents(index, null);
            thumbnail.ThumRoot_Long = () => ShowPopup(card, thumbnail);
            return thumbnail;
        })];
    }

    private void ShowPopup(CardDetail card, ThumbnailViewModelBase thumbnail) => _ViewModel.CardDetailPopup.ActionArgs = new()
    {
        MstCardId = card.MstCardId,
        ShowSpEffect = true,
        EventIds = _Linker.LinkerData.EventIds,
        OnCompleteCardDetail = (_, setting) =>
        {
            // The card must take the setting first, as the picture's path is worked out from the
            // card. Only this thumbnail changes; the list is not rebuilt.
            setting.PutOn(card);
            thumbnail.ThumbnailImage = Rpath.WholeCardThumbnail(card);
        },
    };
}
