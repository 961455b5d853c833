using Clubroom.Client.Ui.Gestures;
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>What the editor is opened with, and whom it tells what the player has done. It calls no server itself.</summary>
public sealed class MyBoardEditLinkerModel
{
    public EditType EditType;

    /// <summary>The board to show; a new one from a template needs none.</summary>
    public MyBoardLayoutData LayoutData = new();

    /// <summary>The layout comes from an edit that was never saved: leaving it asks, as after any change.</summary>
    public bool IsChanged;

    /// <summary>The other player whose board is shown.</summary>
    public MyboardUseruserIdBoardContents? PeepingData;

    /// <summary>Given the text to save, or none if the player leaves without; the number of the template, counted from 1; and what ends the editor.</summary>
    public Action<string?, int, Action> OnCompleteEdit = (_, _, complete) => complete();

    /// <summary>The board can be shown.</summary>
    public Action? OnCompleteLayout;

    /// <summary>Asks for all that the player can decorate with.</summary>
    public Action<Action<MyBoardDecorationListData>>? ApiGetDecoration;

    /// <summary>The player has seen what is new on these tabs.</summary>
    public Action<DecorationListTabType>? OnDownNewFlagToItemList;

    /// <summary>Likes a player's board; given what to do with the answer.</summary>
    public Action<int, Action<MyboardGooduserIdSendContents>, Action>? OnSendGood;

    public Action<int>? OnChangeProfileContent;

    /// <summary>Open lists of players over the board; given what to do when they close.</summary>
    public Action<Action>? OpenGoodHistoryPopup, OpenOtherPeepingPopup;

    /// <summary>The way back from another player's board, if it doesn't lead to the player's own.</summary>
    public Action? BackActionOnOtherBoard;
}

/// <summary>A board with everything that works on it. What can be seen and pressed follows from the mode.</summary>
public sealed class MyBoardEditViewModel : ViewModelBase
{
    public TapAction? ScreenTap, ButtonBack, EditHiddenButton, PreviewHiddenButton;
    public ViewState ScreenTap_State = ViewState.Invisible, ButtonBack_State, EditHiddenButton_State;
    public TapAction? EditZoomInButton, EditZoomOutButton, PreviewZoomInButton, PreviewZoomOutButton;
    public ViewState ZoomGroup_State, EditZoomInButton_State, EditZoomOutButton_State, PreviewZoomInButton_State, PreviewZoomOutButton_State;
    public TapAction? UndoButton, RedoButton, OpenListButton, EditCompleteButton;
    public ViewState UndoGroup_State, UndoButton_State, RedoButton_State, OpenListButton_State, EditGroup_State, EditSelectLabel_State, EditOkLabel_State, EditConfirmLabel_State;
    public ViewState Capacity_State;
    public string CurrentCapacity = "", MaxCapacity = $"{MAX_PASTE_ITEM_CAPACITY}";

    public ViewState PreviewGroup_State, PeepingGroup_State, GoodButton_State;
    public TapAction? GoodHistoryButton, OtherPeepingButton, GoodButton, UserInfo;
    public string UserName = "", GoodNum = "";

    public ViewState TemplateContent_State, TemplatePattern_State, TopTemplateDescription01_State, TopTemplateDescription02_State, UnderTemplateDescription_State;
    public string TemplateNum = "";
    public TapAction? TemplateBoardButton, TemplateFrameButton;
    public ViewState TemplateBoardButton_State, TemplateFrameButton_State;
    public TemplatePagerViewModel<TemplatePatternViewModel> TemplatePager = new();

    public ViewState InteriorContent_State;
    public InteriorContentController InteriorRight = new(), InteriorLeft = new();
    public ViewState PreviewInterior_State, PreviewRight_State, PreviewLeft_State;
    public Asset? PreviewRight, PreviewLeft, BoardBack, BoardFrame;
    public SceneObject? PreviewLeft_Obj;

    public PinchInOutViewModel PinchView = new();
    public AnimModel? AnimModel;

    public DecorationListPopupController DecorationListPopup = new();
    public DecorationChangePopupController DecorationChangePopup = new();
    public DecorationDetailListPopupController DecorationDetailListPopup = new();
    public TemplateDecorationChangePopupController TemplateDecorationChangePopup = new();
    public DefaultCancelOkPopupController CancelPopup = new();

    private EditType _editType;

    /// <summary>Whether the board is made from a template.</summary>
    public bool IsTemplate { get; set; }

    public MyBoardModeData Mode { get; set; } = new();

    /// <summary>The board as it was first shown; none if it has not been saved like that.</summary>
    public MyBoardLayoutData? OriginalLayout { get; set; }

    public MyBoardLayoutData EditLayout { get; set; } = new();

    /// <summary>By their ids; empty places are null.</summary>
    public StickerItem?[] StickerItems { get; set; } = new StickerItem?[MAX_PASTE_ITEM_CAPACITY];

    public int StickerCapacity => StickerItems.Count(sticker => sticker is not null);

    public int UndoCount { get; set; }

    public int RedoCount { get; set; }

    // What the view does for the controller.
    public Action? OnPasteSticker { get; set; }

    public Action<IReadOnlyList<StickerItemData>>? ResetStickerLayout { get; set; }

    public Action<MyBoardItemBase>? ChangeStickerImage { get; set; }

    public Func<TemplateStickerItemActionData>? CreateTemplateStickerAction { get; set; }

    public Action? DisableStickerOperationObject { get; set; }

    public Action? OnUndoAction { get; set; }

    public Action? OnRedoAction { get; set; }

    // What the controller does for the view.
    public Action? UpdateUI { get; set; }

    public Action<Item>? OpenChangeStickerPopup { get; set; }

    public EditType EditType
    {
        get => _editType;
        set
        {
            DisableStickerOperationObject?.Invoke();
            AnimModel = value switch
            {
                EditType.Free when _editType is EditType.PreviewComfilm => new AnimModel().Add("change_confilm_preview", timeScale: -1),
                EditType.Free or EditType.TemplateSelect or EditType.TemplateEdit => new AnimModel().Add("init_free_view"),
                EditType.PreviewSelf or EditType.PreviewOther => new AnimModel().Add("change_confilm_preview"),
                _ => AnimModel,
            };
            _editType = value;
            ShowMode(isHidden: false);
        }
    }

    /// <summary>Only the board is seen, until the player taps.</summary>
    public bool IsHiddenAllUi
    {
        set
        {
            DisableStickerOperationObject?.Invoke();
            ShowMode(value);
        }
    }

    private void ShowMode(bool isHidden)
    {
        ViewState In(params EditType[] modes) => ViewStateUtil.IsVisible(!isHidden && modes.Contains(_editType));

        ScreenTap_State = ViewStateUtil.IsVisible(isHidden);
        ButtonBack_State = ViewStateUtil.IsVisible(!isHidden);
        EditHiddenButton_State = In(EditType.Free, EditType.Interior, EditType.PreviewComfilm);
        ZoomGroup_State = In(EditType.Free, EditType.PreviewComfilm);
        UndoGroup_State = Capacity_State = In(EditType.Free);
        OpenListButton_State = In(EditType.Free, EditType.Interior);
        EditGroup_State = In(EditType.Free, EditType.Interior, EditType.TemplateSelect, EditType.TemplateEdit, EditType.PreviewComfilm);
        EditSelectLabel_State = ViewStateUtil.IsVisible(_editType is EditType.TemplateSelect);
        EditOkLabel_State = ViewStateUtil.IsVisible(_editType is not (EditType.TemplateSelect or EditType.PreviewComfilm));
        EditConfirmLabel_State = ViewStateUtil.IsVisible(_editType is EditType.PreviewComfilm);
        PreviewGroup_State = In(EditType.PreviewSelf, EditType.PreviewOther);
        PeepingGroup_State = In(EditType.PreviewOther);

        TemplateContent_State = ViewStateUtil.IsVisible(_editType is EditType.TemplateSelect or EditType.TemplateEdit || (IsTemplate && _editType is EditType.PreviewComfilm));
        TemplatePattern_State = TopTemplateDescription01_State = In(EditType.TemplateSelect);
        TopTemplateDescription02_State = UnderTemplateDescription_State = TemplateBoardButton_State = TemplateFrameButton_State = In(EditType.TemplateEdit);
        TemplatePager.CanTurn = !isHidden && _editType is EditType.TemplateSelect;
        foreach (var pattern in TemplatePager.List ?? [])
            pattern.Mode = _editType;

        InteriorContent_State = In(EditType.Interior);
        PreviewInterior_State = ViewStateUtil.IsVisible(!IsTemplate && InteriorContent_State is ViewState.Invisible);
        PinchView.IsMultiTouchActive = _editType is not (EditType.TemplateSelect or EditType.TemplateEdit);
        PinchView.IsMouseWheelPinch = _editType is not EditType.Interior;
    }
}
