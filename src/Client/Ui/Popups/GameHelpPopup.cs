/*
 * Shows the game's help in a popup with two tabs, how to play and questions and answers, each with
 * its own web view. _Action sets up the tabs, blanks both web views and opens the popup; the first
 * page is loaded only once the popup stands. After that, a tab that goes on closes both pages
 * before it opens its own, so no more than one address is set at a time. Both are blanked again
 * when the popup begins to close.
 */
using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Ui.Popups;

public sealed class GameHelpPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Begin with how to play, not with questions and answers.</summary>
    public bool IsHelpFirtView;
}

public sealed class GameHelpPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel HelpTabButton = new();
    public RvbToggleViewModel FAQTabButton = new();
    public ViewState HelpWebView_State;
    public RvbWebViewModel HelpWebView = new();
    public ViewState FAQWebView_State;
    public RvbWebViewModel FAQWebView = new();
}

/// <summary>The game's help on two pages of the server. Only the one that is read is loaded, anew each time.</summary>
public sealed class GameHelpPopupController : PopupControllerBase<GameHelpPopupViewModel, GameHelpPopupLinkerModel>
{
    private const string Page = "html/View/game_help_sp.html";

    protected override void _Action(GameHelpPopupViewModel viewModel, GameHelpPopupLinkerModel? args)
    {
        // Without args how to play comes first, but args that leave IsHelpFirtView at false begin
        // with the questions. The tab callbacks below share isShown, which stays false until the
        // popup stands.
        var (isHelpFirst, isShown) = (args?.IsHelpFirtView ?? true, false);
        Prepare(viewModel.HelpTabButton, isHelpFirst, () => ShowHelp(viewModel));
        Prepare(viewModel.FAQTabButton, !isHelpFirst, () => ShowQuestions(viewModel));
        ClosePages(viewModel);
        viewModel.OnHideBefore = _ => ClosePages(viewModel);
        _ShowPopup(viewModel, args, onShowed: () =>
        {
            isShown = true;
            if (isHelpFirst)
                ShowHelp(viewModel);
            else
                ShowQuestions(viewModel);
        });

        void Prepare(RvbToggleViewModel tab, bool isFirst, Action show)
        {
            tab.Init = isFirst;
            tab.OnValueChange = isOn =>
            {
                // A tab that reports before the popup stands loads nothing, because onShowed loads
                // the first page itself.
                if (isOn && isShown)
                    show();
            };
        }
    }

    private void ShowHelp(GameHelpPopupViewModel viewModel)
    {
        // This has to come first: ClosePages clears whichever web view model is in place and would
        // wipe the address of the new one.
        ClosePages(viewModel);
        (viewModel.HelpWebView_State, viewModel.HelpWebView) = (ViewState.Normal, Open("howto"));
    }

    private void ShowQuestions(GameHelpPopupViewModel viewModel)
    {
        ClosePages(viewModel);
        (viewModel.FAQWebView_State, viewModel.FAQWebView) = (ViewState.Normal, Open("faq"));
    }

    /// <summary>The time in the address keeps an old copy from being shown.</summary>
    private RvbWebViewModel Open(string type) => new()
    {
        Url = $"{Page}?type={type}&{Util.Date.TotalSeconds(Util.Date.FixedTime)}",
    };

    private static void ClosePages(GameHelpPopupViewModel viewModel)
    {
        viewModel.HelpWebView.Url = viewModel.FAQWebView.Url = null;
        viewModel.HelpWebView_State = viewModel.FAQWebView_State = ViewState.Invisible;
    }
}
