/*
 * Gathers popups and smaller samples on one page. _Action sets the page's own buttons and starts
 * two samples that need no tables, then waits for _InitGame and _InitMaster before it starts the
 * sorted list and the search content and shows the scene.
 */
using Clubroom.Client.Screens.Stories;

namespace Clubroom.Client.Screens.Gallery;

public sealed class PopupsPageViewModel : ViewModelBase
{
    public TapAction? HelpButton;
    public HowToPlayPopupContentController HowToPlayPopupContent = new();
    public TapAction? SearchButton;
    public SerchUserPopupController SearchPopup = new();
    public string FoundLabel = "";
    public SearchLeftContentController SearchLeftContent = new();
    public ScrollSampleController ScrollSample = new();
    public PopupSampleController PopupSample = new();
    public WebViewSampleController WebViewSample = new();
}

/// <summary>Popups over a list of cards that can be sorted.</summary>
public sealed class PopupsPageController : Controller<PopupsPageViewModel>
{
    protected override void _Action(PopupsPageViewModel viewModel)
    {
        viewModel.HelpButton = () => viewModel.HowToPlayPopupContent.ActionArgs = new() { isFirstShowHowToPlay = true };
        // OnCompleteAction ignores its argument; the label only tells that the callback has run.
        viewModel.SearchButton = () => viewModel.SearchPopup.ActionArgs = new()
        {
            UserId = 123456789,
            SerchType = SerchUserPopupController.SerchType.Friend,
            OnCompleteAction = _ => viewModel.FoundLabel = "見つけた！",
        };
        // The _Action methods of these two only set a button handler, so they need not wait for
        // the tables.
        viewModel.PopupSample.ActionArgs = viewModel.WebViewSample.ActionArgs = ControllerAction.Start;
        _InitGame(() => _InitMaster(() =>
        {
            // ScrollSample reads MstCards as soon as it starts, so this has to stay inside the
            // _InitMaster callback.
            viewModel.ScrollSample.ActionArgs = ControllerAction.Start;
            viewModel.SearchLeftContent.ActionArgs = new()
            {
                StoryType = Define.Story.StoryType.Card,
                CharacterIds = [1, 3, 8],
                SearchResultNum = 12,
                ShowsSarchPopupAction = () => { },
            };
            _ShowScene();
        }));
    }
}
