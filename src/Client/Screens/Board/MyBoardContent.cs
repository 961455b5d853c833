/*
 * Runs the screen of the player's decoration boards: it lists them and hands one at a time to the
 * editor. The server's answer goes into the linker first; _OnAction then builds _BoardList from
 * it, the panels from that, and plays the fade, after which textures are made and popups may open.
 * The handlers share _BoardList, _Panels and _ItemList, and Unload gives up the board list when
 * the action ends. The editor calls no server, so its callbacks come back here to fetch
 * decorations, to save and to return to the list.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Shop;
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Board;

/// <summary>Opens the player's boards, and there at once what it names.</summary>
public sealed class MyBoardContentLinkerModel : MainContentLinkerBase
{
    /// <summary>Another player's board.</summary>
    public MyboardUseruserIdBoardContents? PeepingData;

    /// <summary>The way back from it; none: to the player's own boards.</summary>
    public Action? BackActionOnOtherBoard;

    /// <summary>The list of players to visit, as it was left.</summary>
    public MyBoardOtherPeepingPopupController.PeepingPopupData? PeepingPopupData;

    /// <summary>
    /// Looked at last in OpenWhatWasAskedFor, so it has no effect there if PeepingData or
    /// PeepingPopupData is set.
    /// </summary>
    public bool IsShowDecorationShop;

    /// <summary>
    /// Filled in by _OnBeforeActionApi from the server's answer, not by whoever opens the screen.
    /// </summary>
    public MyboardContents? Response;
}

public sealed class MyBoardContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public AnimModel? AnimModel;
    /// <summary>
    /// Goes back to Invisible only when the closing animation is complete, so the editor can still
    /// be seen while it fades.
    /// </summary>
    public ViewState MyBoardEditContent_State = ViewState.Invisible;
    public MyBoardEditController MyBoardEditContent = new();
    /// <summary>
    /// Holds the panels as soon as one board has a status other than None, and is empty before
    /// that.
    /// </summary>
    public RvbScrollViewModel<BoardSelectPanelViewModel> BoardSelectScroll = new();

    /// <summary>What stands in place of the list until there is a board: one to begin with, beside it the others.</summary>
    public ViewState FirstBoards_State = ViewState.Invisible;
    public BoardSelectPanelViewModel FirstBoard = new();
    public ListViewModel<BoardSelectPanelViewModel> OtherBoards = new();
    public StandCharaViewModel StandChara = new();

    public TapAction? GoodInfoButton, BrowsingButton, ShopButton;

    /// <summary>What the boards' pictures are drawn on.</summary>
    public EmptyBoard? EmptyBoard;

    /// <summary>
    /// A popup is opened by assigning its ActionArgs, as Edit and OpenShop do; what the player
    /// chose comes back through the callbacks in them.
    /// </summary>
    public MyBoardSelectEditPopupController MyBoardSelectEditPopup = new();
    public MyBoardConfirmPopupController MyBoardConfirmPopup = new();
    public DefaultPopupContoroller MyBoardCompletePopup = new();
    public DefaultCancelOkPopupController MyBoardPrivateBoardPopup = new(), ItemLimitOverPopup = new(), BanUserPopup = new();
    public MyBoardReceiveGoodPopupController MyBoardReceiveGoodPopup = new();
    public MyBoardSendGoodPopupController MyBoardSendGoodPopup = new();
    public MyBoardGoodHistoryPopupController MyBoardGoodHistoryPopup = new();
    public MyBoardOtherPeepingPopupController MyBoardOtherPeepingPopup = new();
    public SerchUserPopupController SerchUserContent = new();
    public DecorationShopPopupContentController DecorationShopPopupContent = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>A board without anything on it, as a template.</summary>
public sealed class EmptyBoard : Component
{
    /// <summary>
    /// Has to be set before _OnAction, which passes it on to BoardDataList.
    /// </summary>
    public SceneObject Template = null!;
}

/// <summary>The player's decoration boards: making and changing them, showing them to others, and visiting those of others.</summary>
public sealed partial class MyBoardContentController : MainContentControllerBase<MyBoardContentViewModel, MyBoardContentLinkerModel>
{
    /// <summary>
    /// The fade of the edit content serves both ways: ShowEditor plays it forwards, _ChangeTop
    /// backwards with a time scale of -1.
    /// </summary>
    private const string FADE_TOP_ANIM = "top_fade_in", CHANGE_TOP_ANIM = "change_top", CHANGE_EDIT_ANIM = "change_edit", EDIT_CONTENT_FADE_ANIM = "my_board_edit_content_fade_in_out";
    private const int BGM_ID = 10, BackgroundId = 10021, Hostess = 1;

    private MyBoardContentViewModel _ViewModel = null!;
    private MyBoardContentLinkerModel _Linker = null!;
    /// <summary>
    /// Null once Unload has run, which is why a panel asks for its texture with a null check.
    /// </summary>
    private BoardDataList? _BoardList;
    /// <summary>
    /// In the order of _BoardList.Boards and made anew by _UpdateScroll. It starts empty, not null,
    /// so ShowPictures can go over it before there are panels.
    /// </summary>
    private BoardSelectPanelViewModel[] _Panels = [];

    /// <summary>All that the player can decorate with; none if it has to be asked for.</summary>
    private MyBoardDecorationListData? _ItemList;

    /// <summary>
    /// onComplete is called only in the answer's handler, after Response is set, because _OnAction
    /// reads Response without a check.
    /// </summary>
    protected override void _OnBeforeActionApi(MyBoardContentLinkerModel linker, Action onComplete) => _Api(new MyboardGet(), (answer, _) =>
    {
        linker.Response = answer;
        onComplete();
    });

    protected override void _OnAction(MyBoardContentViewModel viewModel, MyBoardContentLinkerModel linker)
    {
        (_ViewModel, _Linker, _ItemList) = (viewModel, linker, null);
        _SetBgm?.Invoke(BGM_ID);
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(BackgroundId) });
        _ShowHeader(viewModel.Header, new() { OnPresnetPopupCompleted = () => _ChangeContent?.Invoke((int)ContentId.MyBoard, null, true) });
        viewModel.GoodInfoButton = () => _OpenGoodHistoryPopup(null);
        viewModel.BrowsingButton = () => _OpenOtherPeepingPopup(null, null);
        viewModel.ShopButton = OpenShop;
        viewModel.MyBoardEditContent_State = ViewState.Invisible;
        // Must come before _UpdateScroll, which reads the boards. ShowPictures looks at _Panels
        // when it is called, so it also reaches panels that were built after this point.
        _BoardList = new(linker.Response!.Boards, viewModel.EmptyBoard!.Template, ShowPictures);
        OnActionEnd += Unload;
        _UpdateScroll();
        // The textures and the first popup wait for the end of the fade. The received likes come
        // first, and what the linker asked for is handed on as the next step.
        _ShowContent(viewModel, FADE_TOP_ANIM, () =>
        {
            _BoardList.CreateBoardTexture();
            _OpenReceiveGoodPopup(linker.Response, OpenWhatWasAskedFor);
        });
    }

    /// <summary>
    /// Plays the opening fade backwards and passes onEnd as its completion, so the screen ends only
    /// after it has faded out.
    /// </summary>
    protected override void _OnEnd(MyBoardContentViewModel viewModel, MyBoardContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(FADE_TOP_ANIM, timeScale: -1).OnComplete(onEnd);

    /// <summary>
    /// Takes itself off OnActionEnd again, because each _OnAction adds it; otherwise a second
    /// action on this controller would run it twice.
    /// </summary>
    private void Unload()
    {
        _BoardList?.Unload();
        _BoardList = null;
        OnActionEnd -= Unload;
    }

    /// <summary>
    /// Opens only the first match. A linker with both PeepingData and IsShowDecorationShop leads to
    /// the other player's board and not to the shop; the help pages come only when nothing was
    /// asked for.
    /// </summary>
    private void OpenWhatWasAskedFor()
    {
        if (_Linker.PeepingData is { } board)
            _ChangeOtherBoard(board);
        else if (_Linker.PeepingPopupData is { } players)
            _OpenOtherPeepingPopup(null, players);
        else if (_Linker.IsShowDecorationShop)
            OpenShop();
        else
            OpenFirstHelp(Util.HelpPopup.GetReleaseTutorialIds(ContentId.MyBoard));
    }

    /// <summary>
    /// Builds a new panel for each board, at the start and again after a save. The buttons hold on
    /// to their board itself, so they need no index into the list.
    /// </summary>
    private void _UpdateScroll()
    {
        _Panels = [.. _BoardList!.Boards.Select(board => new BoardSelectPanelViewModel((BoardStatus)board.Status, () => _BoardList?.GetTexture(board))
        {
            EditButton = () => Edit(board),
            PreviewButton = () => _ChangeEdit(board, EditType.PreviewSelf),
            DeleteButton = () => _OpenBoardDeletePopup(board),
            PublicSettingButton = () => ChangePublic(board),
        })];
        // One board with another status is enough for the normal list: None, None and one other
        // give false, three times None gives true.
        var isFirst = _BoardList.Boards.All(board => (BoardStatus)board.Status is BoardStatus.None);
        _ViewModel.FirstBoards_State = ViewStateUtil.IsVisible(isFirst);
        _ViewModel.BoardSelectScroll.List = isFirst ? [] : _Panels;
        if (isFirst)
            ShowFirstBoards();
    }

    /// <summary>
    /// Splits the same panels in two: of three, panel 0 becomes FirstBoard and panels 1 and 2
    /// become OtherBoards. There must be at least one panel.
    /// </summary>
    private void ShowFirstBoards()
    {
        (_ViewModel.FirstBoard, _ViewModel.OtherBoards.List) = (_Panels[0], _Panels[1..]);
        _ViewModel.StandChara = new() { AssetPath = Rpath.StandChara(Hostess, Define.Character.SCHOOL_UNIFORM), MstCharaId = Hostess, FaceId = Define.Character.FaceType.Smile };
    }

    /// <summary>
    /// Works for both layouts, since FirstBoard and OtherBoards show the same panel objects that
    /// _Panels holds.
    /// </summary>
    private void ShowPictures()
    {
        foreach (var panel in _Panels)
            panel.ShowPicture();
    }

    /// <summary>An empty board is made freely or from a template, unless an edit of it still waits to be saved.</summary>
    private void Edit(BoardDetail board)
    {
        // A kept draft skips the question and goes to Free, because that is the only type for
        // which _ChangeEdit takes up a draft.
        if ((BoardStatus)board.Status is not BoardStatus.None || MyBoardDraft.Find(board.BoardId) is not null)
            _ChangeEdit(board, EditType.Free);
        else
            _ViewModel.MyBoardSelectEditPopup.ActionArgs = new()
            {
                OnComplete = answer =>
                {
                    // Close changes nothing. Template leads to the choice of a template, and what
                    // remains leads to free editing.
                    if ((MyBoardSelectEditPopupViewModel.PopupState)answer is not MyBoardSelectEditPopupViewModel.PopupState.Close and var choice)
                        _ChangeEdit(board, choice is MyBoardSelectEditPopupViewModel.PopupState.Template ? EditType.TemplateSelect : EditType.Free);
                },
            };
    }

    private void _ChangeEdit(BoardDetail board, EditType type)
    {
        // Only free editing goes on from the draft. A preview or the choice of a template gets the
        // layout of the board, even if a draft waits.
        var draft = type is EditType.Free ? MyBoardDraft.Find(board.BoardId) : null;
        StartEditor(new()
        {
            EditType = type,
            LayoutData = MyBoardLayoutData.ConvertLayoutFromJson(draft ?? board.LayoutData),
            IsChanged = draft is not null,
            ApiGetDecoration = _ApiGetItem,
            OnDownNewFlagToItemList = tabs => _ItemList?.DownIsNew(tabs),
            OnCompleteLayout = () => ShowEditor(() =>
            {
                // The help is about editing, so a mere preview doesn't open it.
                if (type is not EditType.PreviewSelf)
                    OpenFirstHelp(Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.MyBoardEdit));
            }),
            OnCompleteEdit = (layout, template, complete) =>
            {
                // A layout means that the player saves; the return to the list then waits until
                // Save calls back. Null means that the player leaves without saving.
                if (layout is not null)
                {
                    Save(board, layout, template, () => _ChangeTop(complete));
                    return;
                }
                // Leaving an edit gives up its draft too, so the next edit starts from the board's
                // layout. A preview never showed the draft, so closing it must not throw away
                // unsaved work.
                if (type is not EditType.PreviewSelf)
                    MyBoardDraft.Drop(board.BoardId);
                _ChangeTop(complete);
            },
        });
    }

    /// <summary>The editor works before it is seen: until then, nothing else can be opened.</summary>
    private void StartEditor(MyBoardEditLinkerModel linker)
    {
        InputInterfaceBase.LockForNow();
        _ViewModel.MyBoardEditContent_State = ViewState.Normal;
        _ViewModel.MyBoardEditContent.ActionArgs = linker;
    }

    /// <summary>
    /// Called from OnCompleteLayout, so the change to the editor starts only when the board is laid
    /// out.
    /// </summary>
    private void ShowEditor(Action then) =>
        _ViewModel.AnimModel = new AnimModel().Add(CHANGE_EDIT_ANIM).Add(EDIT_CONTENT_FADE_ANIM).OnComplete(then);

    /// <summary>
    /// Hides the editor before it calls onComplete, which for the editor is the action that ends
    /// it.
    /// </summary>
    private void _ChangeTop(Action onComplete) => _ViewModel.AnimModel = new AnimModel().Add(EDIT_CONTENT_FADE_ANIM, timeScale: -1).Add(CHANGE_TOP_ANIM).OnComplete(() =>
    {
        _ViewModel.MyBoardEditContent_State = ViewState.Invisible;
        onComplete();
    });

    /// <summary>Whatever becomes of the call, the player's work is still there afterwards.</summary>
    private void Save(BoardDetail board, string layout, int templateId, Action onComplete)
    {
        // Kept before the call and dropped only in its answer. If no answer comes, Edit finds the
        // draft next time and opens it as a changed layout.
        MyBoardDraft.Keep(board.BoardId, layout);
        _Api(new MyboardChangeDataPost().Body(new() { BoardId = board.BoardId, BoardData = layout }), (_, _) =>
        {
            MyBoardDraft.Drop(board.BoardId);
            // The boards aren't asked for again after a save, so the sent layout is put into the
            // list here, before the panels are built anew from it.
            _BoardList!.SetLayout(board, layout);
            KpiEvents.Send("myboard", () => new Kpi.Myboard(board.BoardId, new() { LayoutData = layout }, templateId));
            _UpdateScroll();
            onComplete();
        });
    }

    /// <summary>
    /// With a list at hand, onComplete runs before this method returns; otherwise it runs when the
    /// server answers.
    /// </summary>
    private void _ApiGetItem(Action<MyBoardDecorationListData> onComplete)
    {
        if (_ItemList is not null)
            onComplete(_ItemList);
        else
            _Api(new MyboardItemGet(), (answer, _) =>
            {
                // The list has told of all that is new.
                HeaderInfo.UserStatus.ShowMyboardBadge = false;
                // Keeps and hands out the same object, so the flags that OnDownNewFlagToItemList
                // clears in _ItemList are also cleared for whoever received it.
                onComplete(_ItemList = new(answer));
            });
    }

    /// <summary>What is bought there belongs to the lists.</summary>
    private void OpenShop()
    {
        // Cleared on opening, whether or not anything is bought, so that the next _ApiGetItem asks
        // the server again.
        _ItemList = null;
        _ViewModel.DecorationShopPopupContent.ActionArgs = new()
        {
            ChangeContent = _ChangeContent,
            OnShowShopPopup = () => OpenFirstHelp(Util.HelpPopup.GetReleaseTutorialIds(ContentId.MyBoard)),
        };
    }

    /// <summary>
    /// Does nothing without pages, so callers can pass on what GetReleaseTutorialIds gives without
    /// looking at it.
    /// </summary>
    private void OpenFirstHelp(int[] pages)
    {
        if (pages.Length > 0)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.MyBoard, ForceDisplayMstTutorialIds = pages, IsForceDisplay = true };
    }
}
