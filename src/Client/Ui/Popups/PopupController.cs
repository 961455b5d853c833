using System.Globalization;

namespace RvAppBase;

/// <summary>What every popup's view needs to open and close it.</summary>
public abstract class PopupViewModelBase : ViewModelBase
{
    /// <summary>Whether the popup is wanted open.</summary>
    public bool IsShow;

    /// <summary>What closed the popup: the number of a button or of a state, 0 for the back key.</summary>
    public int SelectIndex;

    public Action? OnShow;
    public Action<int>? OnComplete;
    public Action? OnAction;

    /// <summary>Wait for assets on their way before showing.</summary>
    public bool IsAssetSync;

    /// <summary>Called when the popup begins to close.</summary>
    public Action<int>? OnHideBefore;

    /// <summary>Called in place of all others when the popup goes with the screen around it.</summary>
    public Action? OnPutAway;

    /// <summary>Closes the popup if it is open.</summary>
    public Enum ClosePopup
    {
        set
        {
            if (IsShow)
                (IsShow, SelectIndex) = (false, Convert.ToInt32(value, CultureInfo.InvariantCulture));
        }
    }
}

/// <summary>What the opener of a popup hands over.</summary>
public class PopupLinkerModelBase
{
    /// <summary>Told what closed the popup, once it is gone.</summary>
    public Action<int> OnComplete = _ => { };

    /// <summary>Called once the popup stands. Unless somebody wants it otherwise it can be used at once, whatever else still moves.</summary>
    public Action OnShow = () => InputInterfaceBase.InputLock = false;

    /// <summary>Answers the back key where it can't close the popup; without it the key does nothing there.</summary>
    public Action? OnAndroidBack;

    public bool IsAssetSync;
}

/// <summary>Base of all popups' controllers: one way to open, three to close, and an answer to whoever asked.</summary>
public abstract class PopupControllerBase<T, ARGS> : Controller<T, ARGS>
    where T : PopupViewModelBase where ARGS : PopupLinkerModelBase, new()
{
    private static int _lastKey;

    /// <param name="notAndroidBack">The back key doesn't close the popup.</param>
    protected void _ShowPopup(T viewModel, ARGS? linker, Action? onShowed = null, bool notAndroidBack = false)
    {
        linker ??= new();
        var backKey = $"{GetType().Name} {++_lastKey}";
        viewModel.OnShow = () =>
        {
            _OSEvent.AndroidBackKey.Push(notAndroidBack ? linker.OnAndroidBack : () => _AndroidBack(viewModel), backKey);
            linker.OnShow();
            onShowed?.Invoke();
        };
        viewModel.OnComplete = index =>
        {
            _OSEvent.AndroidBackKey.Pop(backKey);
            GameLoop.Guard(_ControllerBase!.View!, () => linker.OnComplete(index));
            // Asked to open again while it closed, it has begun anew already.
            if (!viewModel.IsShow)
                _ActionEnd();
        };
        viewModel.OnPutAway = _ActionEnd;
        (viewModel.IsShow, viewModel.IsAssetSync) = (true, linker.IsAssetSync);
        ViewMono.RefreshAll();
    }

    protected static void _ClosePopup(T viewModel, Enum? state = null)
    {
        viewModel.SelectIndex = state is null ? 0 : Convert.ToInt32(state, CultureInfo.InvariantCulture);
        viewModel.IsShow = false;
        ViewMono.RefreshAll();
    }

    /// <summary>What the back key does while the popup is on top.</summary>
    protected virtual void _AndroidBack(T viewModel) => _ClosePopup(viewModel);
}
