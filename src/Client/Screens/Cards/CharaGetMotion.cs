/*
 * Hands a linker from the screen to the behaviour that plays it. The controller stores it in the
 * view model, whose setter raises IsSetLinker; the view sees the change, lowers the flag and calls
 * Init, so that later value changes don't start the presentation again.
 */
namespace Clubroom.Client.Screens.Cards;

public sealed class CharaGetMotionViewModel : ViewModelBase
{
    /// <summary>A linker waits to be taken over.</summary>
    public bool IsSetLinker;
    public TapAction? TapPoint;

    private CharaGetMotionLinker? _Linker;

    public CharaGetMotionLinker? Linker
    {
        get => _Linker;
        // Raises the flag even when the same linker is set again, which makes a replay possible.
        set => (_Linker, IsSetLinker) = (value, true);
    }
}

/// <summary>Presents new cards, and cards that have gone a step beyond their limit, on any screen that has a place for it.</summary>
public sealed class CharaGetMotionController : Controller<CharaGetMotionViewModel, CharaGetMotionLinker>
{
    protected override string _SharedPath => "Assets/App/Scenes/CardGot/AssetBundles/CharaGetMotion.prefab";

    protected override void _Action(CharaGetMotionViewModel viewModel, CharaGetMotionLinker? linker)
    {
        if (linker is null)
            return;
        if (!linker.IsAllowAndroidBack)
            BlockBackKey(linker);
        // OnTap is looked up at the moment of the tap, because the behaviour's Init fills it in
        // later.
        viewModel.TapPoint = () => linker.OnTap?.Invoke();
        viewModel.Linker = linker;
    }

    private void BlockBackKey(CharaGetMotionLinker linker)
    {
        _OSEvent.AndroidBackKey.Push(null, nameof(CharaGetMotionController));
        var onComplete = linker.OnCompleteAllAnimation;
        // Wraps the caller's own callback, so the back key entry is popped before the caller hears
        // of the end.
        linker.OnCompleteAllAnimation = () =>
        {
            _OSEvent.AndroidBackKey.Pop(nameof(CharaGetMotionController));
            onComplete?.Invoke();
        };
    }
}

public sealed class CharaGetMotionView : ViewBase<CharaGetMotionViewModel>
{
    private readonly CharaGetMotionBehaviour? Behaviour;

    public override void Unload() => Behaviour?.Dispose();

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsSetLinker: true, Linker: { } linker })
            return;
        _ViewModel.IsSetLinker = false;
        Behaviour?.Init(linker);
    }
}
