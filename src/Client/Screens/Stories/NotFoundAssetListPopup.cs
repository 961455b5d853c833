/*
 * Shows script commands beside the asset paths they name. The content controller wraps its
 * linker's list and callback into arguments for the popup controller, which turns each command
 * into a panel and calls _ShowPopup. The popup's answer is dropped on the way back, so the caller
 * learns only that the popup is done.
 */
namespace Clubroom.Client.Screens.Stories;

/// <summary>A command of a story's script and the asset that it names.</summary>
public sealed record StoryCommand(string Text, string Path);

public sealed class NotFoundAssetListPopupContentLinkerModel
{
    public IReadOnlyList<StoryCommand> NotFoundAssetList = [];
    public Action? OnComplete;
}

public sealed class NotFoundAssetListPopupContentViewModel : ViewModelBase
{
    public NotFoundAssetListPopupController NotFoundAssetListPopup = new();
}

/// <summary>Tells writers of stories which assets their script names in vain.</summary>
public sealed class NotFoundAssetListPopupContentController : Controller<NotFoundAssetListPopupContentViewModel, NotFoundAssetListPopupContentLinkerModel>
{
    /// <summary>
    /// Without args the popup gets an empty list and a callback that does nothing. The lambda
    /// ignores its answer, so Close and Background look the same to the caller.
    /// </summary>
    protected override void _Action(NotFoundAssetListPopupContentViewModel viewModel, NotFoundAssetListPopupContentLinkerModel? args) =>
        viewModel.NotFoundAssetListPopup.ActionArgs = new()
        {
            NotFoundAssetList = args?.NotFoundAssetList ?? [],
            OnComplete = _ => args?.OnComplete?.Invoke(),
        };
}

public sealed class NotFoundAssetListPopupLinkerModel : PopupLinkerModelBase
{
    public IReadOnlyList<StoryCommand> NotFoundAssetList = [];
}

public sealed class NotFoundAssetListPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<NotFoundAssetPanelViewModel> NotFoundAssetListScroll = new();

    public enum PopupState { Close = 0, Background = 1 }
}

public sealed class NotFoundAssetPanelViewModel : ViewModelBase
{
    public string CommandLabel = "";
    public string AssetPathLabel = "";
}

public sealed class NotFoundAssetListPopupController : PopupControllerBase<NotFoundAssetListPopupViewModel, NotFoundAssetListPopupLinkerModel>
{
    protected override void _Action(NotFoundAssetListPopupViewModel viewModel, NotFoundAssetListPopupLinkerModel? args)
    {
        // Makes one panel for each command, in the order given. Null args give an empty list.
        viewModel.NotFoundAssetListScroll.List =
            [.. (args?.NotFoundAssetList ?? []).Select(command => new NotFoundAssetPanelViewModel { CommandLabel = command.Text, AssetPathLabel = command.Path })];
        // Puts the list back at its top, whatever position the view model still holds.
        viewModel.NotFoundAssetListScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }
}
