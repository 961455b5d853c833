namespace Clubroom.Client.Screens.Board;

public sealed class InteriorContentLinkerModel
{
    public bool IsLeft;

    /// <summary>Puts the target in its place at once.</summary>
    public bool IsInit;

    /// <summary>What the player has chosen; none, or one without a number, for an empty place.</summary>
    public MyBoardItemInterior? TargetInterior;

    /// <summary>Told what stands there now.</summary>
    public Action<MyBoardItemInterior?>? OnCompleteChange;

    /// <summary>Handed what shows or hides the buttons.</summary>
    public Action<Action<ViewState>>? SetChangeUIState;
}

public sealed class InteriorContentViewModel : ViewModelBase
{
    public Asset? Interior;
    public SceneObject? Interior_Obj;
    public ViewState Interior_State = ViewState.Invisible;

    /// <summary>Pale, how the target would look in the empty place.</summary>
    public Asset? Offer;

    public SceneObject? Offer_Obj;
    public ViewState Offer_State = ViewState.Invisible;
    public ViewState UIContent;
    public TapAction? RemoveButton, DecorateButton;
    public ViewState RemoveButton_State, DecorateButton_State;
}

/// <summary>The place for an interior on one side of a board.</summary>
public sealed class InteriorContentController : Controller<InteriorContentViewModel, InteriorContentLinkerModel>
{
    private InteriorContentViewModel _ViewModel = null!;
    private InteriorContentLinkerModel _Linker = null!;
    private MyBoardItemInterior? _Interior;

    protected override void _Action(InteriorContentViewModel viewModel, InteriorContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.RemoveButton = () => Put(null);
        viewModel.DecorateButton = () => Put(_Linker.TargetInterior);
        _Linker.SetChangeUIState?.Invoke(state => viewModel.UIContent = state);
        if (_Linker.IsInit)
            Put(_Linker.TargetInterior);
        else
            ShowButtons();
    }

    private void Put(MyBoardItemInterior? interior)
    {
        _Interior = interior is { ItemData.ItemId: > 0 } ? interior : null;
        _ViewModel.Interior_State = ViewStateUtil.IsVisible(_Interior is not null);
        ShowButtons();
        if (_Interior is { } placed)
        {
            Face(_ViewModel.Interior_Obj!, placed);
            _ViewModel.Interior = new(placed.GetImagePath()) { OnLoadComplete = () => _Linker.OnCompleteChange?.Invoke(placed) };
            // The same picture may still lie there from before: it says so only when it is loaded anew.
            _ViewModel.Interior.Reload();
        }
        else
        {
            _Linker.OnCompleteChange?.Invoke(null);
        }
    }

    private void Face(SceneObject picture, MyBoardItemInterior interior)
    {
        var transform = picture.Transform;
        var width = Math.Abs(transform.Scale.X);
        transform.Scale = transform.Scale with { X = interior.IsMirrored(_Linker.IsLeft) ? -width : width };
    }

    private void ShowButtons()
    {
        _ViewModel.RemoveButton_State = ViewStateUtil.IsVisible(_Interior is not null);
        var offered = _Linker.TargetInterior is { ItemData.ItemId: > 0 } target && !MyBoardItemBase.IsSame(_Interior?.ItemData, target.ItemData) ? target : null;
        _ViewModel.DecorateButton_State = ViewStateUtil.IsVisible(offered is not null);
        _ViewModel.Offer_State = ViewStateUtil.IsVisible(offered is not null && _Interior is null);
        if (offered is null)
            return;
        Face(_ViewModel.Offer_Obj!, offered);
        _ViewModel.Offer = offered.GetImagePath();
    }
}
