/*
 * Shows the player's past draws in a popup. Opening it sends a GachaHistoryGet; the answer fills
 * the scroll list with one panel per drawn card, switches the empty label, and only then is the
 * popup shown.
 */
namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaHistoryPopupLinker : PopupLinkerModelBase;

public sealed class GachaHistoryPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<GachaHistoryPanelViewModel> GachaHistoryScroll = new();
    public ViewState EmptyLabel_State;
}

/// <summary>A card that was drawn, with the pieces that came in its place if the player had it already.</summary>
public sealed class GachaHistoryPanelViewModel : ViewModelBase
{
    /// <summary>
    /// The initialiser belongs to ItemThumbnail alone; CardThumbnail gets its value in the
    /// constructor.
    /// </summary>
    public ThumbnailViewModelBase CardThumbnail, ItemThumbnail = new();
    public ViewState ItemThumbnail_State;
    public string CardName, GachaName, CardGetDateLabel;

    public GachaHistoryPanelViewModel(GachaHistoryData drawn)
    {
        CardThumbnail = new(new CardDetail { MstCardId = drawn.CardId }, new() { IllustSetting = false });
        // Pieces count only if the item exists and its number is above zero: null or 0 hides the
        // thumbnail and leaves it unset, while 5 shows it, without the number.
        ItemThumbnail_State = ViewStateUtil.IsVisible(drawn.OverLimitItem is { ItemNum: > 0 });
        if (drawn.OverLimitItem is { ItemNum: > 0 } pieces)
            ItemThumbnail.SetItem(pieces, showCount: false);
        (CardName, GachaName, CardGetDateLabel) = (MasterUtil.Get<MstCards>(drawn.CardId).name ?? "", drawn.GachaTitle, drawn.ObtainTimeText);
    }
}

/// <summary>The last cards that the player has drawn.</summary>
public sealed class GachaHistoryPopupController : PopupControllerBase<GachaHistoryPopupViewModel, GachaHistoryPopupLinker>
{
    protected override void _Action(GachaHistoryPopupViewModel viewModel, GachaHistoryPopupLinker? args) => _Api(new GachaHistoryGet(), (answer, _) =>
    {
        viewModel.GachaHistoryScroll.List = [.. answer.GachaHistories.Select(drawn => new GachaHistoryPanelViewModel(drawn))];
        viewModel.EmptyLabel_State = ViewStateUtil.IsVisible(answer.GachaHistories is []);
        _ShowPopup(viewModel, args);
    });
}
