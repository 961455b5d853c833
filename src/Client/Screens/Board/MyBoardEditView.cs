using System.Numerics;
using Clubroom.Client.Ui.Gestures;
using Clubroom.Engine.Input;
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>The parts of the editor's scene with which its view works.</summary>
public sealed class MyBoardEditComponent : Component
{
    /// <summary>What stickers are made from, and where they lie.</summary>
    public SceneObject? StickerTemplate, StickerItemContent;

    /// <summary>The middle of where stickers may lie, and its upper left corner.</summary>
    public SceneObject? OperatingRange, RootTopLeft;

    public SoundPlayBehaviour? PickUpSound, PasteSound, PinSound, PeelSound;
}

/// <summary>Makes, removes and restores the stickers on the board, and keeps count of what can be undone.</summary>
public sealed class MyBoardEditView : ViewBase<MyBoardEditViewModel>
{
    /// <summary>Stickers that were pasted on the same spot would hide each other.</summary>
    private const int PasteStep = 30;

    private TouchMyBoardMain _PinchView = null!;
    private MyBoardEditComponent _Component = null!;
    private SceneObject? UIContent;
    private StickerItem? _OperateSticker;
    private UndoMyBoard _Undo = new();
    private float _Zoom;

    /// <summary>Nobody changes anything: a layout is being shown, or a step undone.</summary>
    private bool _isRestoring;

    private MyBoardEditViewModel Editor => _ViewModel!;

    private StickerItem?[] Stickers => Editor.StickerItems;

    private int FreeId => Array.IndexOf(Stickers, null);

    private SceneObject Board => _Component.StickerItemContent!;

    public override void Unload() => Clear();

    protected override void _Start()
    {
        if (UIContent?.Get<Canvas>() is { } controls)
            controls.SortingOrder = ORDER_IN_LAYER_EDIT_UI;
        _PinchView.SetTouchAction(HideHandles);
        Editor.OnPasteSticker = Paste;
        Editor.ResetStickerLayout = Show;
        Editor.ChangeStickerImage = item => _OperateSticker?.ChangeStickerImage(item);
        Editor.CreateTemplateStickerAction = () => new() { GetOperatingRangeObject = () => _Component.OperatingRange!.Transform, GetRootTopLeftObject = () => _Component.RootTopLeft!.Transform };
        Editor.DisableStickerOperationObject = HideHandles;
        Editor.OnUndoAction = () => _Undo.ExecUndo(Restore);
        Editor.OnRedoAction = () => _Undo.ExecRedo(Restore);
    }

    protected override void _OnUpdate()
    {
        if (Editor.PinchView.Zoom == _Zoom)
            return;
        _Zoom = Editor.PinchView.Zoom;
        Editor.UpdateUI?.Invoke();
        ViewMono.RefreshAll();
    }

    protected override void _OnValueChange() => Board.GetOrAdd<CanvasGroup>().IsHitTarget = Editor.EditType is EditType.Free;

    private void HideHandles()
    {
        if (_OperateSticker.IsAlive())
            _OperateSticker.HideOperationObject();
    }

    private void Clear()
    {
        foreach (var sticker in Stickers.OfType<StickerItem>())
            sticker.Owner.Destroy();
        Editor.StickerItems = new StickerItem?[MAX_PASTE_ITEM_CAPACITY];
        _OperateSticker = null;
    }

    /// <summary>Shows the stickers of a layout in place of all others. There is nothing to undo yet.</summary>
    private void Show(IReadOnlyList<StickerItemData> records)
    {
        Clear();
        _isRestoring = true;
        foreach (var record in records.OrderBy(record => record.Depth).Take(MAX_PASTE_ITEM_CAPACITY))
            Make(new(record) { Id = FreeId });
        _isRestoring = false;
        HideHandles();
        _Undo = new();
        _Undo.InitUndoData(Stickers);
        CountSteps();
    }

    private StickerItem Make(StickerItemData record)
    {
        if (Stickers[record.Id] is not null)
            throw new InvalidOperationException($"同じIDのシールが設定済です ---> {record.Id}");
        var sticker = _Component.StickerTemplate!.Clone(Board).Get<StickerItem>()!;
        Stickers[record.Id] = sticker;
        sticker.Init(record, new()
        {
            BeginOperation = Operate,
            EndOperation = _ => NoteChange(),
            OnChangeAction = data => Editor.OpenChangeStickerPopup?.Invoke(data.Item),
            OnDeleteAction = Delete,
            OnCopyAction = Copy,
            OnLift = PlayLift,
            GetOperatingRangeObject = () => _Component.OperatingRange!.Transform,
            GetRootTopLeftObject = () => _Component.RootTopLeft!.Transform,
            IsCapacityLimit = () => Editor.StickerCapacity >= MAX_PASTE_ITEM_CAPACITY,
        });
        return sticker;
    }

    private void Operate(StickerItem sticker)
    {
        if (_OperateSticker != sticker)
            HideHandles();
        _OperateSticker = sticker;
        sticker.ShowOperationObject();
    }

    private void NoteChange()
    {
        if (_isRestoring)
            return;
        _Undo.SetUndoData(Stickers);
        CountSteps();
    }

    private void CountSteps()
    {
        (Editor.UndoCount, Editor.RedoCount) = (_Undo.UndoCount, _Undo.RedoCount);
        Editor.EditLayout.ModifiedLayoutDataTargetSticker(Stickers);
        Editor.UpdateUI?.Invoke();
    }

    /// <summary>Puts the chosen decoration in the middle of what is seen of the board.</summary>
    private void Paste()
    {
        if (FreeId < 0 || Editor.Mode.Choice is not { } choice)
            return;
        var place = Board.Transform.FromScreen(new Vector2(Screen.Width, Screen.Height) / 2);
        while (Stickers.OfType<StickerItem>().Any(sticker => Vector2.Distance(sticker.Middle, place) < PasteStep / 2f))
            place += new Vector2(PasteStep, -PasteStep);
        Add(new() { Item = choice.ItemData, Core = choice, PosX = place.X, PosY = place.Y, RotaZ = DEFAULT_STICKER_ITEM_ROTATION, Scale = choice.GetDefaultScale() });
    }

    private void Copy(StickerItem sticker, Vector2 place)
    {
        if (FreeId >= 0 && Editor.EditType is EditType.Free)
            Add(new(sticker.ItemData) { PosX = place.X, PosY = place.Y });
    }

    private void Add(StickerItemData record)
    {
        record.Id = FreeId;
        Make(record).Land();
        NoteChange();
    }

    private void Delete(StickerItem sticker)
    {
        Remove(sticker);
        Play(_Component.PeelSound);
        NoteChange();
    }

    private void Remove(StickerItem sticker)
    {
        Stickers[Array.IndexOf(Stickers, sticker)] = null;
        // It is gone only when the frame ends: until then it must not count among those that stay.
        sticker.Owner.Index = Board.Children.Count;
        sticker.Owner.Destroy();
    }

    /// <summary>Brings the stickers back to where they were at another time.</summary>
    private void Restore(StickerItemData[] records)
    {
        _isRestoring = true;
        foreach (var sticker in Stickers.OfType<StickerItem>().Where(sticker => !Array.Exists(records, record => record.Id == sticker.ItemData.Id)).ToArray())
            Remove(sticker);
        foreach (var record in records)
        {
            if (Stickers[record.Id] is { } sticker)
                sticker.ResetStickerItem(record);
            else
                Make(new(record));
        }
        foreach (var (record, depth) in records.OrderBy(record => record.Depth).Select((record, depth) => (record, depth)))
            Stickers[record.Id]!.Owner.Index = depth;
        _isRestoring = false;
        HideHandles();
        CountSteps();
    }

    private void PlayLift(StickerItem sticker, bool isUp) =>
        Play(isUp ? _Component.PickUpSound : sticker.ItemData.Core is MyBoardPhotoStickerBase ? _Component.PinSound : _Component.PasteSound);

    private static void Play(SoundPlayBehaviour? sound) => sound?.IsPlay = true;
}

/// <summary>Notices taps on the board beside all stickers.</summary>
public sealed class TouchMyBoardMain : Component, IPressHandler, IDragHandler
{
    [NotCloned]
    private Action? _TouchAction;
    [NotCloned]
    private bool _IsDrag;

    public void SetTouchAction(Action action) => _TouchAction = action;

    void IPressHandler.OnPointerDown(PointerEvent pointer) => _IsDrag = false;

    void IDragHandler.OnDrag(PointerEvent pointer) => _IsDrag = true;

    void IPressHandler.OnPointerUp(PointerEvent pointer)
    {
        if (!_IsDrag)
            _TouchAction?.Invoke();
    }
}

/// <summary>Hands the wheel on to what zooms the board, wherever on it the pointer is.</summary>
public sealed class WheelRelay : Component, IWheelHandler
{
    public RvbMultiTouchInput? Target;

    public void OnWheel(PointerEvent pointer) => Target?.OnWheel(pointer);
}
