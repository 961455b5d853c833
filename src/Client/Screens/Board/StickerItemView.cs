/*
 * Binds a sticker's buttons to the sticker they act on and keeps their states in step with its
 * place among its siblings. `_Start` hands out the actions once the view has its model;
 * `_OnUpdate` then compares the sticker's index and sibling count with those last shown, and
 * refreshes the view only when either differs.
 */
namespace Clubroom.Client.Screens.Board;

public sealed class StickerItemViewModel : ViewModelBase
{
    public Asset? Photo;
    public TapAction? ChangeButton, DepthUpButton, DepthDownButton, CopyButton, DeleteButton;
    public ViewState DepthUpButton_State, DepthDownButton_State, CopyButton_State;

    /// <summary>The sound of a copy.</summary>
    public AnimModel? SeAnim;
}

/// <summary>The buttons below a sticker in hand.</summary>
public sealed class StickerItemView : ViewBase<StickerItemViewModel>
{
    private StickerItem _Component = null!;
    /// <summary>
    /// The place last shown. No index is -1, so that value makes the first update set the states.
    /// </summary>
    private int _SiblingIndex = -1, _ParentChildCount;

    protected override void _Start()
    {
        var (model, sticker) = (_ViewModel!, _Component);
        model.ChangeButton = sticker.ChangeImage;
        model.DepthUpButton = () => sticker.AddDepth(1);
        model.DepthDownButton = () => sticker.AddDepth(-1);
        model.CopyButton = () =>
        {
            model.SeAnim = new AnimModel().Add("SE");
            sticker.Copy();
        };
        model.DeleteButton = sticker.Delete;
        _SiblingIndex = -1;
    }

    protected override void _OnUpdate()
    {
        var (index, count) = (_Component.Owner.Index, _Component.Owner.Parent!.Children.Count);
        if (!_Component.IsInit || (index, count) == (_SiblingIndex, _ParentChildCount) || _ViewModel is not { } model)
            return;
        (_SiblingIndex, _ParentChildCount) = (index, count);
        model.DepthUpButton_State = ViewStateUtil.IsEnable(index + 1 < count);
        model.DepthDownButton_State = ViewStateUtil.IsEnable(index > 0);
        // Without an `IsCapacityLimit` callback the sticker counts as limited, which leaves the
        // copy button disabled.
        model.CopyButton_State = ViewStateUtil.IsEnable(!_Component.IsCapacityLimit);
        ViewMono.RefreshAll();
    }
}
