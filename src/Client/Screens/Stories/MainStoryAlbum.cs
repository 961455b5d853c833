/*
 * Shows the main story's album two pages at a time and lets the arrows turn it. _OnBeforeActionApi
 * sets the background and stores the server's answer in the linker; _OnAction then copies the
 * answer and its page number into fields, which ShowSpread needs before it can draw. TurnPages
 * moves the number, saves it on the server and has ShowSpread redraw between the two halves of the
 * turning animation.
 */
namespace Clubroom.Client.Screens.Stories;

public sealed class MainStoryAlbumContentLinkerModel : MainContentLinkerBase
{
    /// <summary>Where the way back leads.</summary>
    public SceneDefine.ContentId Origin = SceneDefine.ContentId.StoryList;

    /// <summary>What the server has told, asked for while the layout loads.</summary>
    internal MainStoryAlbumContents? Response;
}

/// <summary>A spread of the main story's album.</summary>
public sealed class MainStoryAlbumContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public TapAction? LeftArrowButton, RightArrowButton;
    public ViewState LeftArrowButton_State, RightArrowButton_State;
    public Asset? LeftAlbumPage, RightAlbumPage;
    public ViewState RightAlbumPage_State;
    public string LeftPageTitle = "", RightPageTitle = "";
    public ViewState RightPageTitle_State;
    public string CurrentPageLabel = "", MaxpageLabel = "";
}

/// <summary>The album of the main story. It opens where the player has closed it.</summary>
public sealed class MainStoryAlbumContentController : MainContentControllerBase<MainStoryAlbumContentViewModel, MainStoryAlbumContentLinkerModel>
{
    private const int MIN_PAGE_NUM = 1, BGM_ID = 2, Background = 10004;
    private const string OpenAnimation = "album_open", TurnAnimation = "album_turn";

    private MainStoryAlbumContentViewModel _ViewModel = null!;
    private MainStoryAlbumContents _Response = null!;
    /// <summary>
    /// Counts spreads from 1, not single pages. _OnAction replaces this start value with
    /// ShowPageNum.
    /// </summary>
    private int _CurrentPageNum = MIN_PAGE_NUM;

    protected override void _OnBeforeActionApi(MainStoryAlbumContentLinkerModel linker, Action onComplete) => SrvnTask.Start(
        [
            done => _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(Background), OnComplete = done }),
            done => _Api(new MainStoryAlbumGet(), (answer, _) =>
            {
                HeaderInfo.SetData(answer.HeaderData!);
                // Must be stored before done is called, since _OnAction reads Response without
                // checking for null.
                linker.Response = answer;
                done();
            }),
        ],
        onComplete);

    protected override void _OnAction(MainStoryAlbumContentViewModel viewModel, MainStoryAlbumContentLinkerModel linker)
    {
        (_ViewModel, _Response, _CurrentPageNum) = (viewModel, linker.Response!, linker.Response!.ShowPageNum);
        _SetBgm!(BGM_ID);
        _ShowHeader(viewModel.Header, new() { BackButtonAction = () => _ChangeContent!((int)linker.Origin, null, false) });
        viewModel.LeftArrowButton = () => TurnPages(-1);
        viewModel.RightArrowButton = () => TurnPages(1);
        // Fills the pages before the opening animation starts, so that it doesn't open on an empty
        // spread.
        ShowSpread();
        _ShowContent(viewModel, OpenAnimation, null);
    }

    /// <summary>
    /// Plays the opening backwards and calls onEnd only once that has finished.
    /// </summary>
    protected override void _OnEnd(MainStoryAlbumContentViewModel viewModel, MainStoryAlbumContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(OpenAnimation, timeScale: -1).OnComplete(onEnd);

    /// <summary>
    /// Takes -1 or 1 and relies on ShowSpread for the range: the left arrow is hidden at 1 and the
    /// right one at MaxPageNum.
    /// </summary>
    private void TurnPages(int step)
    {
        _CurrentPageNum += step;
        _Api(new MainStoryAlbumSaveShowPagePost().Body(new() { ShowLastPageNum = _CurrentPageNum }), null);
        // The first run plays backwards with the old pages still in place; the new ones are filled
        // in as the second run starts.
        _ViewModel.FadeAnimation = new AnimModel().Add(TurnAnimation, timeScale: -1).Add(TurnAnimation, onStart: () =>
        {
            ShowSpread();
            return true;
        }).HoldTap();
    }

    private void ShowSpread()
    {
        // Page numbers start at 1 and the list at 0, so page 1 reads entry 0. MaxPageNum must
        // therefore not exceed the list's length.
        var spread = _Response.SpreadPageList[_CurrentPageNum - 1];
        // A PageId of 0 means that the spread has no right page; the page object itself must still
        // be there.
        var hasRightPage = spread.RightAlbumPage!.PageId != 0;
        _ViewModel.LeftArrowButton_State = ViewStateUtil.IsVisible(_CurrentPageNum > MIN_PAGE_NUM);
        _ViewModel.RightArrowButton_State = ViewStateUtil.IsVisible(_CurrentPageNum < _Response.MaxPageNum);
        (_ViewModel.CurrentPageLabel, _ViewModel.MaxpageLabel) = ($"{_CurrentPageNum}", $"{_Response.MaxPageNum}");
        (_ViewModel.LeftAlbumPage, _ViewModel.LeftPageTitle) = Page(spread.LeftAlbumPage!);
        _ViewModel.RightAlbumPage_State = _ViewModel.RightPageTitle_State = ViewStateUtil.IsVisible(hasRightPage);
        // Without a right page the old picture and title stay set but hidden, and Page isn't asked
        // to look up id 0 in the master data.
        if (hasRightPage)
            (_ViewModel.RightAlbumPage, _ViewModel.RightPageTitle) = Page(spread.RightAlbumPage);
    }

    private static (Asset Picture, string Title) Page(StoryAlbumPage page) =>
        (Rpath.MainStoryAlbumPage(page.PageId), MasterUtil.Get<MstAlbums>(page.PageId).title ?? "");
}
