/*
 * Lists items as rewards in two popups, one for what has just been received and one for what
 * completing something gives. Each controller turns the items it is handed into row view models,
 * sets the list back to its start and then calls _ShowPopup. A long tap on a row's thumbnail hands
 * that row's item to the ItemDetailPopup of the same view model. Nothing is granted here; the
 * items are only displayed.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Ui.Popups;

public sealed class ReceiveRewardLinkerModel : PopupLinkerModelBase
{
    public Item[] ItemList = [];
}

public sealed class ReceiveRewardViewModel : PopupViewModelBase
{
    public ItemDetailDirectorController ItemDetailPopup = new();
    public RvbScrollViewModel<RewardPanelViewModel> RewardScroll = new();
}

/// <summary>A reward and how many of it there are.</summary>
public sealed class RewardPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase RewardThumbnail = new();
    public string ItemNameLabel = "";
    public string RewardNum = "";
}

/// <summary>What the player has just received. A long tap tells more about an item.</summary>
public sealed class ReceiveRewardController : PopupControllerBase<ReceiveRewardViewModel, ReceiveRewardLinkerModel>
{
    protected override void _Action(ReceiveRewardViewModel viewModel, ReceiveRewardLinkerModel? args)
    {
        // Missing args and a null ItemList both give an empty list, and the popup opens all the
        // same. The thumbnail leaves out the count because RewardNum carries it.
        viewModel.RewardScroll.List = [.. (args?.ItemList ?? []).Select(item => new RewardPanelViewModel
        {
            RewardThumbnail = new(item, showCount: false) { ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item } },
            ItemNameLabel = Util.Item.GetMstItem(item).name ?? "",
            RewardNum = Util.String.GetSeparatedNum(item.ItemNum),
        })];
        // Begins at the start of the list even if the view model still holds a position from an
        // earlier one.
        viewModel.RewardScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }
}

public sealed class CompleteRewardPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The player has them already.</summary>
    public bool IsComplete;

    public Item[] RewardItems = [];
}

public sealed class CompleteRewardPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<RewardItemPanelViewModel> RewardScroll = new();
    public ItemDetailDirectorController ItemDetailPopup = new();
}

/// <summary>A reward with its count on the picture, and whether the player has it already.</summary>
public sealed class RewardItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNameLabel = "";
    public ViewState GetedPanel_State;

    public RewardItemPanelViewModel() { }

    public RewardItemPanelViewModel(Item item, bool isGeted, Action? thumLongTap)
    {
        ItemThumbnail.SetItem(item, showCount: true);
        // The test for null is needed because taking Invoke of a null Action throws; a row without
        // a long tap gets null.
        ItemThumbnail.ThumRoot_Long = thumLongTap is null ? null : thumLongTap.Invoke;
        ItemNameLabel = Util.Item.GetMstItem(item).name ?? "";
        GetedPanel_State = ViewStateUtil.IsVisible(isGeted);
    }
}

/// <summary>What completing something brings, or has brought.</summary>
public sealed class CompleteRewardPopupController : PopupControllerBase<CompleteRewardPopupViewModel, CompleteRewardPopupLinkerModel>
{
    protected override void _Action(CompleteRewardPopupViewModel viewModel, CompleteRewardPopupLinkerModel? args)
    {
        // The args! holds because the lambda runs only for items, and without args there are none.
        // IsComplete is one flag for the whole list, so the rows are marked as received all
        // together or not at all.
        viewModel.RewardScroll.List = [.. (args?.RewardItems ?? []).Select(item =>
            new RewardItemPanelViewModel(item, args!.IsComplete, () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item }))];
        viewModel.RewardScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }
}
