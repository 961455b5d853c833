/*
 * Fills two popups that follow a story: a list of rewards, and a picture for the player who has
 * finished them all. Each controller turns its linker into view model values before it shows the
 * popup, and leaves the linker's OnComplete as it was.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryRewardPopupLinkerModel : PopupLinkerModelBase
{
    public Item[] ItemList = [];
}

public sealed class StoryRewardPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<RewordItemPanelViewModel> RewordItemScroll = new();
    public ItemDetailPopupController ItemDetailPopup = new();
}

public sealed class RewordItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Thumbnail = new();
    public string ItemNameLabel = "";
    public string NumLabel = "";
}

/// <summary>What the player gets for a story that was read to the end.</summary>
public sealed class StoryRewardPopupController : PopupControllerBase<StoryRewardPopupViewModel, StoryRewardPopupLinkerModel>
{
    protected override void _Action(StoryRewardPopupViewModel viewModel, StoryRewardPopupLinkerModel? args)
    {
        // A missing linker or list gives an empty scroll. The thumbnail leaves out the count
        // because NumLabel carries it with separators. Each long press handler holds its own item
        // and hands it to the one detail popup that all panels share, which opens by being given
        // its ActionArgs.
        viewModel.RewordItemScroll.List = [.. (args?.ItemList ?? []).Select(item => new RewordItemPanelViewModel
        {
            Thumbnail = new(item, showCount: false) { ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item } },
            ItemNameLabel = Util.Item.GetMstItem(item).name ?? "",
            NumLabel = Util.String.GetSeparatedNum(item.ItemNum),
        })];
        _ShowPopup(viewModel, args);
    }
}

public sealed class StoryCompletePopupLinkerModel : PopupLinkerModelBase;

public sealed class StoryCompletePopupViewModel : PopupViewModelBase
{
    public Asset? ClearImage;

    public enum PopupState { Close = 0 }
}

/// <summary>Thanks the player who has read everything there is.</summary>
public sealed class StoryCompletePopupController : PopupControllerBase<StoryCompletePopupViewModel, StoryCompletePopupLinkerModel>
{
    public const int IMAGE_ID = 24;

    protected override void _Action(StoryCompletePopupViewModel viewModel, StoryCompletePopupLinkerModel? args)
    {
        // The picture is chosen by the fixed IMAGE_ID and not by the linker, so it is the same
        // whichever story came last.
        viewModel.ClearImage = Rpath.StudentStillListStoryMultiPath(IMAGE_ID);
        _ShowPopup(viewModel, args);
    }
}
