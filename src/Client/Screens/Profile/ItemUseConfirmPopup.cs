/*
 * Shows the name and picture of one item and asks whether to use it; the answer goes to the
 * OnComplete of whoever opened it, which does the using.
 */
namespace Clubroom.Client.Screens.Profile;

public sealed class ItemUseConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public Item Item = new();
}

public sealed class ItemUseConfirmPopupViewModel : PopupViewModelBase
{
    public string ItemNameLabel = "";
    public ThumbnailViewModelBase ThumSquare = new();

    /// <summary>
    /// The number in the answer. ItemListContentController acts on Ok alone.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether to use an item.</summary>
public sealed class ItemUseConfirmPopupController : PopupControllerBase<ItemUseConfirmPopupViewModel, ItemUseConfirmPopupLinkerModel>
{
    protected override void _Action(ItemUseConfirmPopupViewModel viewModel, ItemUseConfirmPopupLinkerModel? args)
    {
        viewModel.ItemNameLabel = Util.Item.GetMstItem(args!.Item).name ?? "";
        // Shown without a count, as the question is about the item and not about how many are
        // held.
        viewModel.ThumSquare = new(args.Item, showCount: false);
        _ShowPopup(viewModel, args);
    }
}
