/*
 * Shows an item's name, description and picture from its master record, with a time limit if it
 * has a real one. _Action fills the view model and leaves the limit to ShowLimit before showing
 * the popup.
 */
using System.Globalization;

namespace Clubroom.Client.Screens.Profile;

public sealed class ItemDetailPopupLinkerModel : PopupLinkerModelBase
{
    public Item Item = new();
}

public sealed class ItemDetailPopupViewModel : PopupViewModelBase
{
    public string ItemNameLabel = "";
    public string DescriptionLabel = "";
    public ViewState LimitContent_State = ViewState.Invisible;
    public string LimitLabel = "";
    public ThumbnailViewModelBase ItemThumbnail = new();
}

/// <summary>Tells what an item is good for, and until when.</summary>
public sealed class ItemDetailPopupController : PopupControllerBase<ItemDetailPopupViewModel, ItemDetailPopupLinkerModel>
{
    public const string LOCALIZE_KEY_LIMITED_TIME = "[@#アイテム一覧_選択中アイテム情報_有効期限]";

    /// <summary>Stands for no end in the tables.</summary>
    private const int EndlessYear = 9999;

    protected override void _Action(ItemDetailPopupViewModel viewModel, ItemDetailPopupLinkerModel? args)
    {
        var item = args!.Item;
        var record = Util.Item.GetMstItem(item);
        viewModel.ItemNameLabel = record.name ?? "";
        viewModel.DescriptionLabel = record.description ?? "";
        viewModel.ItemThumbnail.SetItem(item, showCount: false);
        ShowLimit(viewModel, record.endAt);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// A missing or unreadable date gives an empty label and hides the limit.
    /// </summary>
    private static void ShowLimit(ItemDetailPopupViewModel viewModel, string? endAt)
    {
        var isDate = DateTime.TryParse(endAt, CultureInfo.InvariantCulture, out var end);
        viewModel.LimitLabel = isDate ? LocalizeUtil.GetUILocalizeText(LOCALIZE_KEY_LIMITED_TIME, Util.Date.LastDay(endAt, "yyyy/MM/dd")) : "";
        // A date in 2030 is shown, while one in 9999 is hidden although its label has been filled.
        // The year is only compared if parsing worked.
        viewModel.LimitContent_State = ViewStateUtil.IsVisible(isDate && end.Year < EndlessYear);
    }
}
