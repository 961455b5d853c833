/*
 * Lists items just received, one panel each, with picture, name and amount. The controller turns
 * the linker's items into panels in the order given and neither merges nor sorts them, so a caller
 * that wants equal items in one row must merge them first.
 */
namespace Clubroom.Client.Screens.Home;

public sealed class PresentReceivePopupLinkerModel : PopupLinkerModelBase
{
    public Item[] ReceiveItems = [];
}

public sealed class PresentReceivePopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<PresentReceivePanelViewModel> ReceiveScroll = new();
}

/// <summary>What the player has just received.</summary>
public sealed class PresentReceivePopupController : PopupControllerBase<PresentReceivePopupViewModel, PresentReceivePopupLinkerModel>
{
    protected override void _Action(PresentReceivePopupViewModel viewModel, PresentReceivePopupLinkerModel? args)
    {
        // Without args the popup opens with an empty list.
        viewModel.ReceiveScroll.List = [.. (args?.ReceiveItems ?? []).Select(item => new PresentReceivePanelViewModel(item))];
        viewModel.ReceiveScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }
}

public sealed class PresentReceivePanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public string ItemName = "";
    public string ReceiveNumLabel = "";

    public PresentReceivePanelViewModel() { }

    public PresentReceivePanelViewModel(Item item)
    {
        // The count is left off the picture because ReceiveNumLabel shows it with separators.
        ItemThum.SetItem(item, showCount: false);
        ItemName = Util.Item.GetMstItem(item).name ?? "";
        ReceiveNumLabel = Util.String.GetSeparatedNum(item.ItemNum);
    }
}
