using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Screens.Gallery;

/// <summary>What goes by the screen as a whole.</summary>
public sealed class ScreenPageViewModel : ViewModelBase
{
    public RvbWebViewModel WebPage = new() { Url = "html/View/game_help_sp.html" };
}
