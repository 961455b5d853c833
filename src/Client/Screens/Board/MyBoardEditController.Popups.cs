/*
 * Opens the editor's popups for decorations and carries the choice onto the board. Each of the
 * three list popups pauses the wheel, and its OnComplete goes through SeeNew, which reports the
 * seen tabs and lets the wheel go on. A choice from a set first closes the detail popup, then goes
 * to the callback of whoever opened it. Boards and frames go through Apply to ChangeBoard, while
 * interiors are offered to both sides and placed from there.
 */
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

// Choosing decorations, and what becomes of the choice.
public sealed partial class MyBoardEditController
{
    /// <summary>
    /// The list popups share one detail popup, so one field is enough; it is replaced when the
    /// popup hands over its close action.
    /// </summary>
    private Action? _CloseDetailListPopup;

    private void _OpenDecorationListPopup(MyBoardDecorationListData itemList)
    {
        // Still null while the callbacks below are made. They capture the variable, not its value,
        // and so find the action that SetClosePopup stores later.
        Action? close = null;
        var resume = PauseWheel();
        _ViewModel.DecorationListPopup.ActionArgs = new()
        {
            ItemList = itemList,
            IsSetDisable = _ViewModel.StickerCapacity >= MAX_PASTE_ITEM_CAPACITY,
            SetBoardId = _ViewModel.EditLayout.BoardId,
            SetBoardFrameId = _ViewModel.EditLayout.BoardFrameId,
            SetClosePopup = action => close = action,
            SetDecorationItem = item => Apply(item, () => close?.Invoke()),
            OpenDecorationDetailPopup = set => _OpenDecorationDetailPopup(set, null, item =>
            {
                // OnPasteSticker takes no argument, so the item must be in Mode before it is
                // called.
                _ViewModel.Mode.SetPastItem(item);
                close?.Invoke();
                // Comes before the paste because setting the type calls
                // DisableStickerOperationObject.
                _ViewModel.EditType = EditType.Free;
                _ViewModel.OnPasteSticker!();
            }),
            OnComplete = _ => SeeNew(DecorationListTabType.All, resume),
        };
    }

    /// <summary>
    /// Looks at no capacity, unlike the list popup: the choice goes to ChangeStickerImage and not
    /// to OnPasteSticker.
    /// </summary>
    private void _OpenDecorationChangePopup(MyBoardDecorationListData itemList, Item selectItem)
    {
        Action? close = null;
        var resume = PauseWheel();
        _ViewModel.DecorationChangePopup.ActionArgs = new()
        {
            ItemList = itemList,
            SelectItem = selectItem,
            SetClosePopup = action => close = action,
            OpenDecorationDetailPopup = set => _OpenDecorationDetailPopup(set, selectItem, item =>
            {
                close?.Invoke();
                _ViewModel.ChangeStickerImage!(item);
            }),
            OnComplete = _ => SeeNew(DecorationListTabType.Photo | DecorationListTabType.Sticker | DecorationListTabType.Achieve, resume),
        };
    }

    private void _OpenTemplateDecorationChangePopup(MyBoardDecorationListData itemList, Item? selectItem, DecorationListTabType tabType, Action<MyBoardItemBase> selectComplete)
    {
        Action? close = null;
        var resume = PauseWheel();
        _ViewModel.TemplateDecorationChangePopup.ActionArgs = new()
        {
            ItemList = itemList,
            TabType = tabType,
            SelectItem = selectItem,
            SetBoardId = _ViewModel.EditLayout.BoardId,
            SetBoardFrameId = _ViewModel.EditLayout.BoardFrameId,
            SetClosePopup = action => close = action,
            SetDecorationItem = Choose,
            OpenDecorationDetailPopup = set => _OpenDecorationDetailPopup(set, selectItem, Choose),
            OnComplete = _ => SeeNew(tabType, resume),
        };

        void Choose(MyBoardItemBase item)
        {
            // The change is made first and the popup's closing is left to WhenLoaded, so the popup
            // isn't closed directly by the choice. Single things and those from a set both come
            // through here.
            selectComplete(item);
            WhenLoaded(() => close?.Invoke());
        }
    }

    /// <summary>Opens a set; a choice in it closes it.</summary>
    private void _OpenDecorationDetailPopup(MyBoardSetItemBase setItem, Item? selectItem, Action<MyBoardItemBase> choose) => _ViewModel.DecorationDetailListPopup.ActionArgs = new()
    {
        SetItem = setItem,
        SelectItem = selectItem,
        SetClosePopup = close => _CloseDetailListPopup = close,
        OnDecorationButton = item =>
        {
            _CloseDetailListPopup?.Invoke();
            choose(item);
        },
    };

    /// <summary>
    /// The report is optional but the next step is not: without a listener the wheel is still let
    /// go.
    /// </summary>
    private void SeeNew(DecorationListTabType tabs, Action then)
    {
        _Linker.OnDownNewFlagToItemList?.Invoke(tabs);
        then();
    }

    /// <summary>A board or frame is put on at once, an interior can go to either side.</summary>
    private void Apply(MyBoardItemBase item, Action close)
    {
        if (item is MyBoardItemInterior interior)
        {
            // Nothing is placed yet. Both sides get the same interior, and the layout changes only
            // when one of them calls OnCompleteChange, so the popup can close without waiting for
            // a picture.
            Offer(_ViewModel.InteriorRight, interior, isLeft: false);
            Offer(_ViewModel.InteriorLeft, interior, isLeft: true);
            _ViewModel.EditType = EditType.Interior;
            close();
            return;
        }
        ChangeBoard(item);
        _ViewModel.EditType = EditType.Free;
        WhenLoaded(close);
    }

    private void ChangeBoard(MyBoardItemBase item)
    {
        // Each case changes the picture and the layout together, so that the saved board matches
        // the shown one. Only boards and frames may come here; other types throw.
        switch (item.GetMyBoardItemType())
        {
            case Define.MyBoard.ItemType.Board:
                _ViewModel.BoardBack = item.GetImagePath();
                _ViewModel.EditLayout.ModifiedLayoutDataTargetBoard(item.ItemData.ItemId);
                break;
            case Define.MyBoard.ItemType.BoardFrame:
                _ViewModel.BoardFrame = item.GetImagePath();
                _ViewModel.EditLayout.ModifiedLayoutDataTargetBoardFrame(item.ItemData.ItemId);
                break;
            default:
                throw new InvalidOperationException($"未定義のタイプです ---> {item.ItemData.ItemType}");
        }
    }

    private void Offer(InteriorContentController place, MyBoardItemInterior interior, bool isLeft) => place.ActionArgs = new()
    {
        IsLeft = isLeft,
        TargetInterior = interior,
        OnCompleteChange = placed =>
        {
            ShowInterior(placed, isLeft);
            // Without a placed interior the id becomes 0: if the left side reports null, 0 is
            // written for the left and the right keeps its own.
            _ViewModel.EditLayout.ModifiedLayoutDataTargetInterior(placed?.ItemData.ItemId ?? 0, isLeft);
        },
    };
}
