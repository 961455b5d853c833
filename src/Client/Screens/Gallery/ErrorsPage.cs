namespace Clubroom.Client.Screens.Gallery;

public sealed class ErrorsPageViewModel : ViewModelBase
{
    public TapAction? ExceptionButton;
    public TapAction? MissingLayoutButton;
    public DefaultPopupContoroller MissingPopup = new();
}

/// <summary>What goes wrong when a part of the game is broken. Each has to end in a message, and the game has to go on.</summary>
public sealed class ErrorsPageController : Controller<ErrorsPageViewModel>
{
    protected override void _Action(ErrorsPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        viewModel.ExceptionButton = () => throw new InvalidOperationException("This button is broken.");
        viewModel.MissingLayoutButton = () =>
        {
            viewModel.MissingPopup.LoadPath = "Assets/App/Scenes/Nowhere/AssetBundles/Nowhere.prefab";
            viewModel.MissingPopup.ActionArgs = new();
        };
        _ShowScene();
    }));
}
