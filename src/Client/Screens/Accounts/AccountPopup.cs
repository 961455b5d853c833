namespace Clubroom.Client.Screens.Accounts;

/// <summary>
/// A popup on the way to another account. Whatever it leads to begins when it has gone: there is one popup at a time, and
/// one outcome.
/// </summary>
public abstract class AccountPopupControllerBase<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : PopupViewModelBase where ARGS : PopupLinkerModelBase, new()
{
    private Action? _next;

    /// <param name="onCancel">What follows if the player closes the popup.</param>
    protected void _ShowPopup(T viewModel, ARGS linker, Action? onCancel)
    {
        _next = onCancel;
        linker.OnComplete = _ => _next?.Invoke();
        _ShowPopup(viewModel, linker);
    }

    /// <summary>Closes the popup, then goes on.</summary>
    protected void _GoOn(T viewModel, Action? next)
    {
        _next = next;
        _ClosePopup(viewModel);
    }
}
