/*
 * Builds a template's slots from a layout, lets them and two interiors be filled in edit mode, and
 * reports each choice through the view model's callbacks. A new layout makes `TemplatePatternView`
 * drop the old slots and clone one for each sticker record; a new mode only changes what is
 * visible. A tap asks for an item through `OpenDecorationListPopup`, whose answer goes into the
 * slot's record and view model. The slot itself notices the new sprite on a later frame, takes its
 * size, moves back onto the board and causes a second report with the corrected place.
 */
using System.Numerics;
using static Clubroom.Client.Screens.Board.MyBoardModeData;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>What the editor tells the slots of a template: the middle of where pictures may lie, and a corner of it.</summary>
public sealed class TemplateStickerItemActionData
{
    /// <summary>
    /// Both are called anew at each fit, so they must be set by the time a slot's first picture is
    /// measured.
    /// </summary>
    public Func<Transform>? GetOperatingRangeObject, GetRootTopLeftObject;
}

public sealed class TemplateStickerViewModel : ViewModelBase
{
    public TapAction? Root;
    public Asset? Image;
    public ViewState Image_State = ViewState.Invisible;

    /// <summary>The frame of an empty slot, with the mark of what belongs there.</summary>
    public ViewState Template_State;

    public ViewState Photo_State, Sticker_State, Achieve_State;
    public ViewState PhotoPlus_State, StickerPlus_State, AchievePlus_State;

    public TemplateStickerViewModel() { }

    public TemplateStickerViewModel(MyBoardItemBase core)
    {
        Photo_State = ViewStateUtil.IsVisible(core is MyBoardPhotoStickerBase);
        Sticker_State = ViewStateUtil.IsVisible(core is MyBoardStickerBase);
        Achieve_State = ViewStateUtil.IsVisible(core is MyBoardAchieveStickerBase);
    }
}

/// <summary>A slot of a template, empty or filled.</summary>
public sealed class TemplateStickerItem : Component
{
    /// <summary>As large as what is seen of the slot.</summary>
    public SceneObject Button = null!;

    public Image Image = null!;

    [NotCloned]
    private TemplateStickerItemActionData _ActionData = new();
    /// <summary>
    /// The sprite whose size the slot has taken, so that each new picture is measured once.
    /// </summary>
    [NotCloned]
    private Sprite? _measured;

    [field: NotCloned]
    public StickerItemData ItemData { get; private set; } = new();

    /// <summary>Told that the picture has been moved back onto the board.</summary>
    [field: NotCloned]
    public Action? OnFitted { get; set; }

    /// <summary>
    /// An item id of -1 marks an empty slot; `Fill` replaces the item and thereby the id.
    /// </summary>
    public bool IsFilled => ItemData.Item.ItemId != -1;

    /// <summary>
    /// Keeps the given record itself, not a copy, so later changes to the slot's item and place are
    /// written into that record.
    /// </summary>
    public void Init(StickerItemData itemData, TemplateStickerItemActionData actionData)
    {
        (ItemData, _ActionData) = (itemData, actionData);
        Transform.LocalPosition = new(itemData.PosX, itemData.PosY, 0);
        Transform.Angle = itemData.RotaZ;
        Transform.LocalScale = new(itemData.Scale);
        // A size by kind for the empty slot, which has no picture to measure. `OnFrame` replaces
        // it with the picture's own.
        Button.Transform.Size = itemData.Core switch
        {
            MyBoardPhotoStickerBase => new(360, 260),
            MyBoardAchieveStickerBase => new(260, 60),
            _ => new(160),
        };
    }

    protected override void OnFrame()
    {
        // A disabled image is left unmeasured, so its sprite is still taken up on the first frame
        // after it is enabled.
        if (Image.Sprite == _measured || !Image.Enabled)
            return;
        _measured = Image.Sprite;
        Image.Transform.Size = Button.Transform.Size = Image.PreferredSize;
        FitOperationRange();
        // The slot's place among the others is the template's, whatever stands beside it here.
        (ItemData.PosX, ItemData.PosY) = (Transform.LocalPosition.X, Transform.LocalPosition.Y);
        // Comes after the record has its new place, because the listener reads the place from
        // there.
        OnFitted?.Invoke();
    }

    /// <summary>
    /// Pushes the slot back by as much as each corner of the turned and scaled picture sticks out.
    /// With a half width of 300, a corner 340 right of the middle gives an excess of 40, and the
    /// slot moves 40 to the left.
    /// </summary>
    private void FitOperationRange()
    {
        var board = Owner.Parent!.Transform;
        var (middle, corner) = (board.ToLocal(_ActionData.GetOperatingRangeObject!().Position), board.ToLocal(_ActionData.GetRootTopLeftObject!().Position));
        var half = new Vector2(MathF.Abs(middle.X - corner.X), MathF.Abs(middle.Y - corner.Y));
        foreach (var place in Enumerable.Range(0, 4))
        {
            // The corners are read again in each round, since the round before may have moved the
            // slot; old ones would count the same excess twice.
            var point = board.ToLocal(Image.Transform.WorldCorners()[place]) - middle;
            var excess = new Vector2(point.X - Math.Clamp(point.X, -half.X, half.X), point.Y - Math.Clamp(point.Y, -half.Y, half.Y));
            Transform.LocalPosition -= new Vector3(excess, 0);
        }
    }
}

public sealed class TemplatePatternViewModel : ViewModelBase
{
    public TapAction? TemplateRightInteriorButton, TemplateLeftInteriorButton, RightRemoveButton, LeftRemoveButton;
    public ViewState TemplateRightInteriorButton_State, TemplateLeftInteriorButton_State, RightRemoveButton_State, LeftRemoveButton_State;

    public Asset? InteriorImageRight, InteriorImageLeft;
    public ViewState InteriorImageRight_State, InteriorImageLeft_State;
    public SceneObject? InteriorImageLeft_Obj;

    [Optional]
    public MyBoardLayoutData? Layout;

    [Optional]
    public MyBoardModeData.EditType Mode;

    /// <summary>
    /// One object shared by the slots, handed to each when it is made.
    /// </summary>
    public TemplateStickerItemActionData StickerActionData = new();

    /// <summary>Asks for something that fits a tab, in place of what is there.</summary>
    public Action<DecorationListTabType, Item?, Action<MyBoardItemBase>>? OpenDecorationListPopup;

    /// <summary>Given the filled slots.</summary>
    public Action<IReadOnlyList<TemplateStickerItem>>? OnChangeStickerLayoutData;

    /// <summary>Given the interior's id, 0 for none, and whether it stands on the left.</summary>
    public Action<int, bool>? OnChangeInteriorLayoutData;
}

/// <summary>A template with its slots. They can be filled while the template is being edited.</summary>
public sealed class TemplatePatternView : ViewBase<TemplatePatternViewModel>
{
    /// <summary>
    /// In order of depth, as `Build` makes them; `Filled` reports them in the same order.
    /// </summary>
    private readonly List<(TemplateStickerItem Slot, TemplateStickerViewModel Model)> _StickerList = [];
    private TemplatePatternComponent _Component = null!;
    private MyBoardLayoutData? _Layout;
    private EditType _EditType;
    /// <summary>
    /// The interiors chosen here, null for none. The layout's own interior ids only tell whether a
    /// side offers a place for one.
    /// </summary>
    private MyBoardItemInterior? _RightInterior, _LeftInterior;

    /// <summary>
    /// Forgetting the layout as well makes the next value change build the slots again, even for
    /// the same layout.
    /// </summary>
    public override void Unload()
    {
        foreach (var (slot, _) in _StickerList)
            slot.Owner.Destroy();
        _StickerList.Clear();
        _Layout = null;
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { Layout: { } layout } model)
            return;
        // The layout goes first: `ShowMode` works on the slots and on `_Layout`, which `Build`
        // provides.
        if (layout != _Layout)
            Build(model, layout);
        if (model.Mode == _EditType)
            return;
        _EditType = model.Mode;
        ShowMode(model);
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// Called on a tap and not while building, so a slot of an unknown kind throws only once it is
    /// tapped in edit mode.
    /// </summary>
    private static DecorationListTabType TabOf(MyBoardItemBase core) => core switch
    {
        MyBoardPhotoStickerBase => DecorationListTabType.Photo,
        MyBoardStickerBase => DecorationListTabType.Sticker,
        MyBoardAchieveStickerBase => DecorationListTabType.Achieve,
        _ => throw new InvalidOperationException($"未定義のタイプです ---> {core.GetType().BaseType?.Name}"),
    };

    private void Build(TemplatePatternViewModel model, MyBoardLayoutData layout)
    {
        Unload();
        (_Layout, _EditType) = (layout, default);
        // Lower depths are cloned first, so the slots' order under their parent follows the depth.
        foreach (var sticker in layout.StickerDataList.OrderBy(sticker => sticker.Depth))
            MakeSlot(model, sticker);
        // The current interior is looked up at the tap, not when the button is bound. An answer
        // that is no interior becomes null and empties the place.
        model.TemplateRightInteriorButton = () => model.OpenDecorationListPopup?.Invoke(DecorationListTabType.Interior, _RightInterior?.ItemData, item => Place(model, item as MyBoardItemInterior, isLeft: false));
        model.TemplateLeftInteriorButton = () => model.OpenDecorationListPopup?.Invoke(DecorationListTabType.Interior, _LeftInterior?.ItemData, item => Place(model, item as MyBoardItemInterior, isLeft: true));
        model.RightRemoveButton = () => Place(model, null, isLeft: false);
        model.LeftRemoveButton = () => Place(model, null, isLeft: true);
    }

    private void MakeSlot(TemplatePatternViewModel model, StickerItemData data)
    {
        var slot = _Component.StickerTemplate!.Clone(_Component.StickerItemContent, copy => copy.Active = true).Get<TemplateStickerItem>()!;
        var slotModel = new TemplateStickerViewModel(data.Core!);
        // The tab comes from the record's `Core`, which `Fill` leaves alone, so a filled slot
        // still asks for the kind the template wants. An empty one passes null as its present
        // item.
        slotModel.Root = () =>
        {
            if (_EditType is EditType.TemplateEdit)
                model.OpenDecorationListPopup?.Invoke(TabOf(data.Core!), slot.IsFilled ? data.Item : null, item => Fill(slot, slotModel, item));
        };
        slot.Init(data, model.StickerActionData);
        slot.OnFitted = () => model.OnChangeStickerLayoutData?.Invoke(Filled());
        slot.Owner.Get<ViewMono>()!.InstantiateAfterBind(slotModel);
        _StickerList.Add((slot, slotModel));
    }

    /// <summary>
    /// Reports at once, while the record still has the place from before. If the picture brings
    /// another sprite, `OnFitted` reports again after the slot has been fitted.
    /// </summary>
    private void Fill(TemplateStickerItem slot, TemplateStickerViewModel slotModel, MyBoardItemBase item)
    {
        slot.ItemData.Item = item.ItemData;
        (slotModel.Image, slotModel.Image_State, slotModel.Template_State) = (item.GetImagePath(), ViewState.Normal, ViewState.Invisible);
        _ViewModel!.OnChangeStickerLayoutData?.Invoke(Filled());
    }

    private TemplateStickerItem[] Filled() => [.. _StickerList.Select(entry => entry.Slot).Where(slot => slot.IsFilled)];

    private void Place(TemplatePatternViewModel model, MyBoardItemInterior? interior, bool isLeft)
    {
        // Removal passes null and keeps the old image path; `ShowMode` hides the image through its
        // state instead.
        if (isLeft)
            (_LeftInterior, model.InteriorImageLeft) = (interior, interior?.GetImagePath() ?? model.InteriorImageLeft);
        else
            (_RightInterior, model.InteriorImageRight) = (interior, interior?.GetImagePath() ?? model.InteriorImageRight);
        // A negative width scale mirrors the picture. Only the left image is ever turned round
        // here.
        if (isLeft && interior is not null)
            model.InteriorImageLeft_Obj!.Transform.LocalScale = new(interior.IsMirrored(isLeft) ? -1 : 1, 1, 1);
        ShowMode(model);
        model.OnChangeInteriorLayoutData?.Invoke(interior?.ItemData.ItemId ?? 0, isLeft);
    }

    /// <summary>Empty slots are frames; what can be added has a plus; the preview shows only what is there.</summary>
    private void ShowMode(TemplatePatternViewModel model)
    {
        // Edit mode shows frames with a plus, the preview neither, and other modes frames alone.
        // For a side with a layout id of 5 and nothing chosen, editing enables the add button and
        // hides image and remove button; once an interior is chosen, these two show and the add
        // button goes.
        var (isEdit, isPreview) = (_EditType is EditType.TemplateEdit, _EditType is EditType.PreviewComfilm);
        foreach (var (slot, slotModel) in _StickerList)
        {
            slotModel.Image_State = ViewStateUtil.IsVisible(slot.IsFilled);
            slotModel.Template_State = ViewStateUtil.IsVisible(!slot.IsFilled && !isPreview);
            slotModel.PhotoPlus_State = slotModel.StickerPlus_State = slotModel.AchievePlus_State = ViewStateUtil.IsVisible(isEdit);
        }
        (model.TemplateRightInteriorButton_State, model.InteriorImageRight_State, model.RightRemoveButton_State) = States(_Layout!.RightInteriorId != 0, _RightInterior);
        (model.TemplateLeftInteriorButton_State, model.InteriorImageLeft_State, model.LeftRemoveButton_State) = States(_Layout.LeftInteriorId != 0, _LeftInterior);

        (ViewState, ViewState, ViewState) States(bool isOffered, MyBoardItemInterior? interior) =>
        (
            isOffered && interior is null && !isPreview ? ViewStateUtil.IsEnable(isEdit) : ViewState.Invisible,
            ViewStateUtil.IsVisible(interior is not null),
            ViewStateUtil.IsVisible(interior is not null && isEdit)
        );
    }
}

/// <summary>Where a template's slots lie, and what they are made from.</summary>
public sealed class TemplatePatternComponent : Component
{
    /// <summary>
    /// The template is cloned into the content object once per slot, and needs a
    /// `TemplateStickerItem` and a `ViewMono` on it.
    /// </summary>
    public SceneObject? StickerTemplate, StickerItemContent;
}
