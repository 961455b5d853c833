/*
 * Leads the player through the board screen by the view model's EditType. _Action stores the two
 * models, wires the buttons and then shows either a finished layout or a pager of templates.
 * Complete goes one step forward and GoBack one step back, and both decide by EditType and
 * IsTemplate. The work gathers in EditLayout, while OriginalLayout holds the state it is compared
 * with before anything is thrown away. The view must have started before _Action runs, for its
 * ResetStickerLayout is called at once.
 */
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;
using ItemType = MasterModel.ItemType;

namespace Clubroom.Client.Screens.Board;

/// <summary>Shows a board and lets the player work on it: freely, or by filling a template. Whoever opened it takes the result to the server.</summary>
public sealed partial class MyBoardEditController : Controller<MyBoardEditViewModel, MyBoardEditLinkerModel>
{
    private const string BackKey = "MyBoardEdit";
    private const float ZoomStep = 1f / ZOOM_STAGE;

    private MyBoardEditViewModel _ViewModel = null!;
    private MyBoardEditLinkerModel _Linker = null!;

    /// <summary>From 0.</summary>
    private int _TemplateSelectPage;

    protected override void _Action(MyBoardEditViewModel viewModel, MyBoardEditLinkerModel? args)
    {
        (_ViewModel, _Linker, _TemplateSelectPage) = (viewModel, args!, 0);
        // Stays the same for the whole run while EditType moves on. In the preview it is what
        // tells a template from a free board.
        viewModel.IsTemplate = args!.EditType is EditType.TemplateSelect;
        viewModel.TemplatePager.List = [];
        viewModel.EditType = args.EditType;
        viewModel.PinchView.IsReset = true;
        viewModel.UpdateUI = UpdateUI;
        viewModel.OpenChangeStickerPopup = item => Decorate(items => _OpenDecorationChangePopup(items, item));
        SetButtons();
        // Comes before the back key and the layout, so a visit without data throws before either
        // is touched.
        if (args.EditType is EditType.PreviewOther)
            SetVisit(args.PeepingData ?? throw new InvalidOperationException("閲覧用データが設定されていません"));
        // The key is looked for first, so that starting the editor again does not push a second
        // handler.
        if (!_OSEvent.AndroidBackKey.Has(BackKey))
            _OSEvent.AndroidBackKey.Push(GoBack, BackKey);
        if (viewModel.IsTemplate)
            _CreateTemplatePattern(args.OnCompleteLayout);
        else
            _ResetLayout(args.LayoutData, args.OnCompleteLayout);
    }

    /// <summary>Shows a layout, and tells as soon as all its pictures are there.</summary>
    private void _ResetLayout(MyBoardLayoutData layout, Action? onComplete)
    {
        _ViewModel.Mode = new();
        // Must be set before ResetStickerLayout: the view ends that call by writing its stickers
        // into EditLayout, which would otherwise still be the layout from before.
        _ViewModel.EditLayout = new(layout);
        ShowBoard(layout.BoardId, layout.BoardFrameId);
        _ViewModel.ResetStickerLayout!(layout.StickerDataList);
        StartInterior(_ViewModel.InteriorRight, layout.RightInteriorId, isLeft: false);
        StartInterior(_ViewModel.InteriorLeft, layout.LeftInteriorId, isLeft: true);
        UpdateUI();
        WhenLoaded(() =>
        {
            // Stickers may have been moved back onto the board: that is no change by the player.
            TakeStickers();
            // A layout that came in already changed gets no original. AskIfChanged takes null for
            // a change, so leaving then asks even if the player touched nothing.
            _ViewModel.OriginalLayout = _Linker.IsChanged ? null : new(_ViewModel.EditLayout);
            onComplete?.Invoke();
        });
    }

    /// <summary>Makes a page for each template, and opens the one that was last seen.</summary>
    private void _CreateTemplatePattern(Action? onComplete)
    {
        ShowBoard(boardId: 1, frameId: 1);
        _ViewModel.ResetStickerLayout!([]);
        // The callbacks read EditLayout when they are called, not now. Complete puts in a new
        // EditLayout once a template is chosen, and the slots must write to that one. Mode is
        // copied here, so EditType has to be right before the pages are made.
        _ViewModel.TemplatePager.List = [.. TemplateLayoutData.Layout.Select(text => new TemplatePatternViewModel
        {
            Layout = MyBoardLayoutData.ConvertTemplateLayoutFromJson(text),
            Mode = _ViewModel.EditType,
            StickerActionData = _ViewModel.CreateTemplateStickerAction!(),
            OpenDecorationListPopup = (tab, selected, choose) => Decorate(items => _OpenTemplateDecorationChangePopup(items, selected, tab, choose)),
            OnChangeStickerLayoutData = slots => _ViewModel.EditLayout.ModifiedLayoutDataTargetTemplateSticker(slots),
            OnChangeInteriorLayoutData = (id, isLeft) => _ViewModel.EditLayout.ModifiedLayoutDataTargetInterior(id, isLeft),
        })];
        _ViewModel.TemplatePager.OnChangePage = page =>
        {
            _TemplateSelectPage = page;
            // Pages count from 0 and the shown number from 1: page 2 reads "3".
            _ViewModel.TemplateNum = $"{page + 1}";
        };
        _ViewModel.TemplatePager.Page = _TemplateSelectPage;
        WhenLoaded(() => onComplete?.Invoke());
    }

    private void ShowBoard(int boardId, int frameId)
    {
        // ItemType is MasterModel's here, by the alias at the top. Define.MyBoard has a separate
        // enum of the same name, which GetMyBoardItemType returns.
        _ViewModel.BoardBack = MyBoardItemBase.GetCoreData((int)ItemType.Board, boardId, default).GetImagePath();
        _ViewModel.BoardFrame = MyBoardItemBase.GetCoreData((int)ItemType.BoardFrame, frameId, default).GetImagePath();
    }

    private void StartInterior(InteriorContentController place, int id, bool isLeft)
    {
        // Number 0 means an empty place. It still gives an object, with a null Master, and the
        // place receives it as it is. ShowInterior gets null instead and hides the picture.
        var interior = (MyBoardItemInterior)MyBoardItemBase.GetCoreData((int)ItemType.Interior, id, default);
        place.ActionArgs = new() { IsLeft = isLeft, IsInit = true, TargetInterior = interior };
        ShowInterior(id == 0 ? null : interior, isLeft);
    }

    private void ShowInterior(MyBoardItemInterior? interior, bool isLeft)
    {
        (isLeft ? ref _ViewModel.PreviewLeft_State : ref _ViewModel.PreviewRight_State) = ViewStateUtil.IsVisible(interior is not null);
        // An empty place keeps its old picture, hidden, and is not asked for a path.
        if (interior is null)
            return;
        (isLeft ? ref _ViewModel.PreviewLeft : ref _ViewModel.PreviewRight) = interior.GetImagePath();
        // Written each time, also with 1, so that a mirrored piece does not leave its successor
        // mirrored. The right side needs no such line, as IsMirrored is false there.
        if (isLeft)
            _ViewModel.PreviewLeft_Obj!.Transform.LocalScale = new(interior.IsMirrored(isLeft) ? -1 : 1, 1, 1);
    }

    /// <summary>Input stays locked until then, for the timer is waited for. A new start of the editor forgets it.</summary>
    private void WhenLoaded(Action then) => _Timer = new(0.1f, _ =>
    {
        // Each look that finds loading still going on sets a new timer. Loading that ends at 0.25
        // is thus noticed at about 0.3, and even with nothing to load the first look comes only
        // after 0.1.
        if (AssetManager.IsLoading)
            WhenLoaded(then);
        else
            then();
    });

    /// <summary>
    /// Brings EditLayout up to date with the board. GoBack and Complete call it before they compare
    /// or preview a free board.
    /// </summary>
    private void TakeStickers() => _ViewModel.EditLayout.ModifiedLayoutDataTargetSticker(_ViewModel.StickerItems);

    private void SetButtons()
    {
        _ViewModel.ButtonBack = GoBack;
        _ViewModel.EditHiddenButton = _ViewModel.PreviewHiddenButton = () =>
        {
            _ViewModel.IsHiddenAllUi = true;
            _ViewModel.PinchView.IsReset = true;
        };
        _ViewModel.ScreenTap = () => _ViewModel.IsHiddenAllUi = false;
        _ViewModel.EditZoomInButton = _ViewModel.PreviewZoomInButton = () => Zoom(ZoomStep);
        _ViewModel.EditZoomOutButton = _ViewModel.PreviewZoomOutButton = () => Zoom(-ZoomStep);
        // The view's handler is looked up at the press, so the button follows whatever the view
        // has set by then.
        _ViewModel.UndoButton = () => _ViewModel.OnUndoAction!();
        _ViewModel.RedoButton = () => _ViewModel.OnRedoAction!();
        _ViewModel.OpenListButton = () => Decorate(_OpenDecorationListPopup);
        _ViewModel.EditCompleteButton = Complete;
        _ViewModel.TemplateBoardButton = () => Decorate(items => _OpenTemplateDecorationChangePopup(items, null, DecorationListTabType.Board, ChangeBoard));
        _ViewModel.TemplateFrameButton = () => Decorate(items => _OpenTemplateDecorationChangePopup(items, null, DecorationListTabType.BoardFrame, ChangeBoard));
    }

    /// <summary>
    /// Opening waits until ApiGetDecoration calls back with the list. Without that handler nothing
    /// opens.
    /// </summary>
    private void Decorate(Action<MyBoardDecorationListData> open) => _Linker.ApiGetDecoration?.Invoke(open);

    private void Zoom(float step)
    {
        var pinch = _ViewModel.PinchView;
        // Cut to two decimals first, since a pinch can leave uneven values: 0.437 becomes 0.43
        // before the step is added. The clamp then holds the sum between 0 and 1.
        pinch.Zoom = Math.Clamp(MathF.Truncate(pinch.Zoom * 100) / 100 + step, 0, 1);
        if (pinch.Zoom <= 0)
            pinch.IsReset = true;
        UpdateUI();
    }

    /// <summary>
    /// The view calls this too, after its stickers change and when it notices a new zoom. It writes
    /// UndoCount and RedoCount before that call, since the buttons are set from them.
    /// </summary>
    private void UpdateUI()
    {
        var zoom = _ViewModel.PinchView.Zoom;
        _ViewModel.CurrentCapacity = $"{_ViewModel.StickerCapacity}";
        _ViewModel.UndoButton_State = ViewStateUtil.IsEnable(_ViewModel.UndoCount > 0);
        _ViewModel.RedoButton_State = ViewStateUtil.IsEnable(_ViewModel.RedoCount > 0);
        _ViewModel.EditZoomInButton_State = _ViewModel.PreviewZoomInButton_State = ViewStateUtil.IsEnable(zoom < 1);
        _ViewModel.EditZoomOutButton_State = _ViewModel.PreviewZoomOutButton_State = ViewStateUtil.IsEnable(zoom > 0);
    }

    /// <summary>One step back, out of the editor in the end. Changes that would be lost are asked about.</summary>
    private void GoBack()
    {
        switch (_ViewModel.EditType)
        {
            case EditType.TemplateEdit:
                AskIfChanged(() =>
                {
                    _ViewModel.EditType = EditType.TemplateSelect;
                    // Unchanged pages are kept. Otherwise they are made anew, because the old ones
                    // still hold what the player has just agreed to give up.
                    if (_ViewModel.OriginalLayout?.IsSimilar(_ViewModel.EditLayout) != true)
                        _CreateTemplatePattern(null);
                });
                break;
            case EditType.PreviewComfilm:
                _ViewModel.PinchView.IsReset = true;
                _ViewModel.EditType = _ViewModel.IsTemplate ? EditType.TemplateEdit : EditType.Free;
                break;
            case EditType.Interior:
                _ViewModel.EditType = EditType.Free;
                break;
            // Without a back action the guard fails, and the visit ends through the default case.
            case EditType.PreviewOther when _Linker.BackActionOnOtherBoard is { } back:
                back();
                break;
            case EditType.Free:
                TakeStickers();
                AskIfChanged(Leave);
                break;
            default:
                Leave();
                break;
        }
    }

    /// <summary>
    /// Runs the step at once if nothing changed, or after Ok. With another answer it does not run,
    /// and the editor stays as it is.
    /// </summary>
    private void AskIfChanged(Action then)
    {
        if (_ViewModel.OriginalLayout?.IsSimilar(_ViewModel.EditLayout) == true)
            then();
        else
            _ViewModel.CancelPopup.ActionArgs = new()
            {
                OnComplete = answer =>
                {
                    if (answer == (int)DefaultCancelOkPopupViewModel.PopupState.Ok)
                        then();
                },
            };
    }

    /// <summary>
    /// A null layout with number 0 means that there is no result. _ActionEnd is handed over rather
    /// than called, so the receiver decides when the screen ends.
    /// </summary>
    private void Leave() => _Linker.OnCompleteEdit(null, 0, _ActionEnd);

    /// <summary>One step on: from the choice of a template to its slots, then to the preview, then to the end.</summary>
    private void Complete()
    {
        _ViewModel.PinchView.IsReset = true;
        switch (_ViewModel.EditType)
        {
            // Both layouts start out new, so that GoBack can tell whether anything was put into
            // the template since.
            case EditType.TemplateSelect:
                (_ViewModel.OriginalLayout, _ViewModel.EditLayout) = (new(), new());
                _ViewModel.EditType = EditType.TemplateEdit;
                break;
            case EditType.PreviewComfilm:
                // Templates are numbered from 1 here because 0 stands for a free board: page 0 is
                // sent as 1.
                _Linker.OnCompleteEdit(_ViewModel.EditLayout.ConvertJsonLayout(), _ViewModel.IsTemplate ? _TemplateSelectPage + 1 : 0, _ActionEnd);
                break;
            default:
                // Template slots report to EditLayout themselves, and the board's own stickers
                // were cleared when the pages were made. Taking those would put an empty list into
                // the layout.
                if (!_ViewModel.IsTemplate)
                    TakeStickers();
                _ViewModel.DisableStickerOperationObject?.Invoke();
                // EditType changes only when the animation ends. Until then GoBack still acts as
                // it does while editing.
                _ViewModel.AnimModel = new AnimModel().Add("change_confilm_preview").OnComplete(() => _ViewModel.EditType = EditType.PreviewComfilm);
                break;
        }
    }

    private void SetVisit(MyboardUseruserIdBoardContents board)
    {
        (_ViewModel.UserName, _ViewModel.GoodNum) = (board.UserName, Util.String.GetSeparatedNum(board.TotalGoodNum));
        _ViewModel.GoodButton_State = ViewStateUtil.IsEnable(!board.IsSendGood);
        _ViewModel.UserInfo = () => _Linker.OnChangeProfileContent?.Invoke(board.UserId);
        _ViewModel.GoodHistoryButton = () => _Linker.OpenGoodHistoryPopup?.Invoke(PauseWheel());
        _ViewModel.OtherPeepingButton = () => _Linker.OpenOtherPeepingPopup?.Invoke(PauseWheel());
        // The answer, not the press, disables the button and brings the new total. If OnSendGood
        // is null, its arguments are not evaluated either, so PauseWheel does not run and the
        // wheel stays on.
        _ViewModel.GoodButton = () => _Linker.OnSendGood?.Invoke(
            board.UserId,
            answer =>
            {
                _ViewModel.GoodButton_State = ViewState.Disable;
                _ViewModel.GoodNum = Util.String.GetSeparatedNum(answer.TotalGoodNum);
            },
            PauseWheel());
    }

    /// <summary>While a popup is open, the wheel turns its lists; gives what ends that.</summary>
    private Action PauseWheel()
    {
        _ViewModel.PinchView.IsMouseWheelPinch = false;
        // EditType is read when the popup closes, not when it opens, and in Interior the wheel
        // stays off.
        return () => _ViewModel.PinchView.IsMouseWheelPinch = _ViewModel.EditType is not EditType.Interior;
    }
}
