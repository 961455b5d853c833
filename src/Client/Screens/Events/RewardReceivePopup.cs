/*
 * Shows a popup with received items, each of which opens its details through the popup that the
 * view model owns, and reports completion by itself when there are no items.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Events;

public sealed class RewardReceiveLinkerModel : PopupLinkerModelBase
{
    public Item[] RewardItems = [];
}

public sealed class RewardReceiveViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<RewardItemPanelViewModel> PrizeList = new();
    public ItemDetailDirectorController ItemDetailPopup = new();
}

/// <summary>Lists what the player has received for completing something; without any, it is over at once.</summary>
public sealed class RewardReceiveController : PopupControllerBase<RewardReceiveViewModel, RewardReceiveLinkerModel>
{
    protected override void _Action(RewardReceiveViewModel viewModel, RewardReceiveLinkerModel? args)
    {
        // With nothing to show, no tap could end the popup, so it closes itself and calls
        // OnComplete; otherwise a caller waiting for that would not go on.
        if (args!.RewardItems.Length == 0)
        {
            _ClosePopup(viewModel);
            args.OnComplete(0);
            return;
        }
        viewModel.PrizeList.List = [.. args.RewardItems.Select(item =>
            new RewardItemPanelViewModel(item, isGeted: false, () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item }))];
        // The new list starts at its beginning.
        viewModel.PrizeList.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }
}
