/*
 * Opens the detail popup that fits an item's type: one for DefaultAchieve, one for cards and one
 * for the rest. The caller sets a single linker, and its OnShow and OnComplete are passed on to
 * the chosen popup, so the caller needn't know which one opened.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Profile;

public sealed class ItemDetailDirectorLinkerModel : PopupLinkerModelBase
{
    public Item Item = new();

    // For cards.
    public bool ShowSpEffect;
    /// <summary>
    /// True unless the caller says otherwise, so a card the player owns has to be marked by setting
    /// this to false.
    /// </summary>
    public bool IsUnowned = true;
}

public sealed class ItemDetailDirectorViewModel : ViewModelBase
{
    public ItemDetailPopupController ItemDetailPopup = new();
    public AchievementDetailPopupController AchievementDetailPopup = new();
    public CardDetailPopupController CardDetailPopup = new();
}

/// <summary>Tells more about anything that can be received: each kind has a popup of its own.</summary>
public sealed class ItemDetailDirectorController : Controller<ItemDetailDirectorViewModel, ItemDetailDirectorLinkerModel>
{
    protected override void _Action(ItemDetailDirectorViewModel viewModel, ItemDetailDirectorLinkerModel? args)
    {
        var item = args!.Item;
        switch ((ItemType)item.ItemType)
        {
            case ItemType.DefaultAchieve:
                viewModel.AchievementDetailPopup.ActionArgs = new() { SetItemData = item, OnShow = args.OnShow, OnComplete = args.OnComplete };
                break;
            case ItemType.Card:
                viewModel.CardDetailPopup.ActionArgs = new()
                {
                    MstCardId = item.ItemId,
                    ShowSpEffect = args.ShowSpEffect,
                    IsUnowned = args.IsUnowned,
                    OnShow = args.OnShow,
                    OnComplete = args.OnComplete,
                };
                break;
            // Types without a case end up here, so a new kind of item gets the general popup until
            // it is given its own.
            default:
                viewModel.ItemDetailPopup.ActionArgs = new() { Item = item, OnShow = args.OnShow, OnComplete = args.OnComplete };
                break;
        }
    }
}
