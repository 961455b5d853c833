/*
 * Lets the player pick one card from a sortable list and sends the choice to the server. _Action
 * stores the linker and hands Show to the sort and filter button, so Show builds the list once at
 * opening and again when that button calls it. Tapping a panel changes _SelectCardData and the
 * marked panel, and Send posts that card, reports it through UpdateFavoriteCardAction and closes
 * the popup.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Profile;

public sealed class FavoriteCardSetPopupLinkerModel : PopupLinkerModelBase
{
    public CardDetail? CurrentFavoriteCard;
    public CardDetail[] CardList = [];
    public Action<CardDetail>? UpdateFavoriteCardAction;
}

public sealed class FavoriteCardSetPopupViewModel : PopupViewModelBase
{
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public RvbScrollViewModel<ThumbnailViewModelBase> FavoriteCardSetScroll = new();
    public ViewState CautionLabel_State;
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public CardDetailPopupController CardDetailPopup = new();
}

/// <summary>Chooses the card that stands for the player.</summary>
public sealed class FavoriteCardSetPopupController : PopupControllerBase<FavoriteCardSetPopupViewModel, FavoriteCardSetPopupLinkerModel>
{
    private FavoriteCardSetPopupViewModel _ViewModel = null!;
    private FavoriteCardSetPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Starts as the current favourite and outlives a rebuild of the list, so the mark can be put
    /// back on the new panel.
    /// </summary>
    private CardDetail? _SelectCardData;
    /// <summary>
    /// Belongs to the list now shown; Show clears it before making new panels.
    /// </summary>
    private ThumbnailViewModelBase? _SelectPanel;

    protected override void _Action(FavoriteCardSetPopupViewModel viewModel, FavoriteCardSetPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _SelectCardData) = (viewModel, args!, args!.CurrentFavoriteCard);
        viewModel.OkButton = Send;
        // Stays disabled until a tap picks a card other than the current favourite.
        viewModel.OkButton_State = ViewState.Disable;
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.FavoriteCard,
            ThumbnailViewModelList = Show(SortFilterUtil.LoadSortFilterData(ContentKeys.FavoriteCard)),
            SortAndFilter = Show,
        };
        _ShowPopup(viewModel, args);
    }

    private ThumbnailViewModelBase[] Show(SortFilterData data)
    {
        _SelectPanel = null;
        // The spread runs CreatePanel for the whole list here, so the mark is settled before the
        // list is handed to the scroll.
        ThumbnailViewModelBase[] panels = [.. SortFilterUtil.Exec(data, _Linker.CardList, false).Select(CreatePanel)];
        _ViewModel.FavoriteCardSetScroll.List = panels;
        _ViewModel.FavoriteCardSetScroll.ScrollPositon = 0;
        _ViewModel.CautionLabel_State = ViewStateUtil.IsVisible(panels.Length == 0);
        return panels;
    }

    private ThumbnailViewModelBase CreatePanel(CardDetail card)
    {
        var panel = new ThumbnailViewModelBase(card, null);
        panel.ThumRoot = () =>
        {
            _SelectCardData = card;
            // With card 5 as favourite, tapping 7 enables the button and tapping 5 disables it
            // again; with no favourite, any tap enables it.
            _ViewModel.OkButton_State = ViewStateUtil.IsEnable(card.MstCardId != _Linker.CurrentFavoriteCard?.MstCardId);
            Mark(panel);
        };
        panel.ThumRoot_Long = () => _ViewModel.CardDetailPopup.ActionArgs = new()
        {
            MstCardId = card.MstCardId,
            ShowSpEffect = true,
            OnCompleteCardDetail = (_, setting) =>
            {
                setting.PutOn(card);
                panel.ThumbnailImage = Rpath.CardThumbnail(card);
            },
        };
        if (card.MstCardId == _SelectCardData?.MstCardId)
            Mark(panel);
        return panel;
    }

    private void Mark(ThumbnailViewModelBase panel)
    {
        // Clearing comes before setting, so tapping the marked panel again leaves it marked.
        if (_SelectPanel is { } before)
            before.SelectImageState = false;
        (_SelectPanel, panel.SelectImageState) = (panel, true);
    }

    private void Send() => _Api(new ProfileChangeFavoriteCardPost().Body(new() { CardId = _SelectCardData!.MstCardId }), (_, _) =>
    {
        _Linker.UpdateFavoriteCardAction?.Invoke(_SelectCardData);
        _ClosePopup(_ViewModel);
    });
}
