/*
 * Leads through clearing the cache: the question, the deletion with a loading display, the notice
 * that it is done, and the reboot. Each step starts in the callback of the one before, and a
 * refusal ends the action right after the question.
 */
namespace Clubroom.Client.Screens.Settings;

public sealed class CacheClearContentLinkerModel
{
    /// <summary>Called when the question shows.</summary>
    public Action? OnShowAction;
}

public sealed class CacheClearContentViewModel : ViewModelBase
{
    public CacheClearConfirmPopupController CacheClearConfirmPopup = new();
    public CacheClearCompletePopupController CacheClearCompletePopup = new();
    public ViewState CacheClearExecLoading_State = ViewState.Invisible;
}

/// <summary>Deletes everything that was downloaded, if the player agrees, and starts anew.</summary>
public sealed class CacheClearContentController : Controller<CacheClearContentViewModel, CacheClearContentLinkerModel>
{
    protected override void _Action(CacheClearContentViewModel viewModel, CacheClearContentLinkerModel? args)
    {
        viewModel.CacheClearConfirmPopup.ActionArgs = new()
        {
            OnShow = () => args?.OnShowAction?.Invoke(),
            OnComplete = answer =>
            {
                // Only Ok deletes; any other answer ends the action with the cache untouched.
                if (answer == (int)CacheClearConfirmPopupViewModel.PopupState.Ok)
                {
                    Clear(viewModel);
                    return;
                }
                _ActionEnd();
            },
        };
    }

    private void Clear(CacheClearContentViewModel viewModel)
    {
        viewModel.CacheClearExecLoading_State = ViewState.Normal;
        AssetManager.ClearCacheAll(() =>
        {
            // Waits for the callback of ClearCacheAll, so the stored asset version is not
            // overwritten while the files are still being deleted.
            _LocalData.Save(LocalDataKeys.AssetVer, "");
            viewModel.CacheClearExecLoading_State = ViewState.Invisible;
            // The answer is ignored: however the notice is closed, the game reboots. That is why
            // this path does not call _ActionEnd.
            viewModel.CacheClearCompletePopup.ActionArgs = new() { OnComplete = _ => ControllerBase.ReBoot() };
        });
    }
}
