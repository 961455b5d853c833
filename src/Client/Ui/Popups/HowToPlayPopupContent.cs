namespace Clubroom.Client.Ui.Popups;

public sealed class HowToPlayPopupContentLinkerModel
{
    /// <summary>Begin with how to play, not with questions and answers.</summary>
    public bool isFirstShowHowToPlay;
}

public sealed class HowToPlayPopupContentViewModel : ViewModelBase
{
    public WebViewPopupContoroller HowToPlayPopup = new();
}

/// <summary>One page of the game's help by itself, for screens without tabs.</summary>
public sealed class HowToPlayPopupContentController : Controller<HowToPlayPopupContentViewModel, HowToPlayPopupContentLinkerModel>
{
    private const string HOW_TO_PLAY_URL = "html/View/game_help_sp.html?type=howto", FAQ_URL = "html/View/game_help_sp.html?type=faq";

    /// <summary>The time keeps the page from coming out of a cache.</summary>
    protected override void _Action(HowToPlayPopupContentViewModel viewModel, HowToPlayPopupContentLinkerModel? args) => viewModel.HowToPlayPopup.ActionArgs = new()
    {
        Url = $"{(args?.isFirstShowHowToPlay == true ? HOW_TO_PLAY_URL : FAQ_URL)}&{Util.Date.TotalSeconds(GameClock.Now.DateTime)}",
    };
}
