/*
 * Loads the "serialCode" page into a web view through the callback given to _ShowPopup, and clears
 * the view before the popup hides.
 */
using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Screens.Title;

public sealed class SerialCodePopupLinkerModel : PopupLinkerModelBase;

public sealed class SerialCodePopupViewModel : PopupViewModelBase
{
    public RvbWebViewModel WebView = new();
    public TapAction? CancelButton;
}

/// <summary>The server's page for gift codes, which does everything itself.</summary>
public sealed class SerialCodePopupController : PopupControllerBase<SerialCodePopupViewModel, SerialCodePopupLinkerModel>
{
    protected override void _Action(SerialCodePopupViewModel viewModel, SerialCodePopupLinkerModel? args)
    {
        // Set before _ShowPopup, so the page is taken down however the popup comes to be hidden.
        viewModel.OnHideBefore = _ => viewModel.WebView.Url = null;
        viewModel.CancelButton = () => _ClosePopup(viewModel);
        _ShowPopup(viewModel, args, () => (viewModel.WebView.Url, viewModel.WebView.IsSerial) = ("serialCode", true));
    }
}
