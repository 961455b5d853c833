namespace Clubroom.Client.Screens.Gallery;

public sealed class PopupsPageViewModel : ViewModelBase
{
    public TapAction? HelpButton;
    public WebViewPopupContoroller HelpPopup = new();
}

/// <summary>Popups over a list, with the player's own cards.</summary>
public sealed class PopupsPageController : Controller<PopupsPageViewModel>
{
    protected override void _Action(PopupsPageViewModel viewModel)
    {
        viewModel.HelpButton = () => viewModel.HelpPopup.ActionArgs = new()
        {
            Url = "html/View/game_help_sp.html",
            OnShow = () => _Input.Lock = false,
            OnComplete = _ => _Input.Lock = false,
        };
        _ShowScene();
    }
}
