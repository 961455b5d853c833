/*
 * Shows up to five received items in a popup, with one text for a single item and another for
 * several. The opener fills ItemList; the controller puts the closing action into the same linker,
 * fills the places by their numbered names and then shows the popup.
 */
namespace Clubroom.Client.Screens.Profile;

public sealed class ItemReceiveModalLinkerModel : PopupLinkerModelBase
{
    /// <summary>The first five are shown.</summary>
    public Item[] ItemList = [];

    /// <summary>Set by the modal: ends it.</summary>
    public Action? ActionEnd;
}

public sealed class ItemReceiveModalViewModel : PopupViewModelBase
{
    /// <summary>
    /// ShowItems reaches these fields and their states by composed names, so the two-digit
    /// numbering is part of how they are found. A renamed field would no longer be met.
    /// </summary>
    public ThumbnailViewModelBase ReceiveItem01ThumSquare = new(), ReceiveItem02ThumSquare = new(), ReceiveItem03ThumSquare = new();
    public ThumbnailViewModelBase ReceiveItem04ThumSquare = new(), ReceiveItem05ThumSquare = new();
    public ViewState ReceiveItem01_State, ReceiveItem02_State, ReceiveItem03_State, ReceiveItem04_State, ReceiveItem05_State;
    public string SingleReceiveLabel = "";
    public ViewState SingleReceiveLabel_State;
    public ViewState MultiReceiveLabel_State;
}

/// <summary>Hands the player a few things at once, such as a login bonus.</summary>
public sealed class ItemReceiveModalController : PopupControllerBase<ItemReceiveModalViewModel, ItemReceiveModalLinkerModel>
{
    /// <summary>
    /// Has to agree with the number of numbered fields in the view model.
    /// </summary>
    private const int Places = 5;

    protected override void _Action(ItemReceiveModalViewModel viewModel, ItemReceiveModalLinkerModel? args)
    {
        // Handed back before the popup is shown, so the opener can end it from outside as soon as
        // it is there.
        args!.ActionEnd = _ActionEnd;
        ShowItems(viewModel, args.ItemList);
        // One item shows the single text, two or more the other; an empty list shows neither.
        viewModel.MultiReceiveLabel_State = ViewStateUtil.IsVisible(args.ItemList.Length > 1);
        viewModel.SingleReceiveLabel_State = ViewStateUtil.IsVisible(args.ItemList.Length == 1);
        if (args.ItemList is [var item])
        {
            viewModel.SingleReceiveLabel = LocalizeUtil.GetUIFormatText(
                "[@#ログインボーナス_ログインボーナス基本画面_アイテム単体獲得詳細]", [Util.Item.GetMstItem(item).name ?? "", Util.String.GetSeparatedNum(item.ItemNum)]);
        }
        _ShowPopup(viewModel, args);
    }

    private static void ShowItems(ItemReceiveModalViewModel viewModel, Item[] items)
    {
        // Places count from 1 and items from 0. With three items, places 1 to 3 are filled and 4
        // and 5 hidden; with seven, the last two are not shown.
        for (var place = 1; place <= Places; place++)
        {
            // D2 pads the number, so place 1 becomes ReceiveItem01_State.
            viewModel[$"ReceiveItem{place:D2}_State"] = ViewStateUtil.IsVisible(place <= items.Length);
            if (place <= items.Length)
                viewModel[$"ReceiveItem{place:D2}ThumSquare"] = new ThumbnailViewModelBase(items[place - 1], showCount: true);
        }
    }
}
