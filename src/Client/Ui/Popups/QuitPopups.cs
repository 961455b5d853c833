/*
 * Asks in popups whether the player wants to leave the game. ApplicationQuitController hands its
 * popup a callback, shows its scene and quits if the answer is Ok; the other two popups carry out
 * nothing themselves and leave the answer to their opener's OnComplete. An answer travels as a
 * number, from the button's index through SelectIndex to OnComplete, where it can be compared with
 * PopupState.
 */
using Clubroom.Engine.Window;

namespace RvAppBase;

public sealed class ApplicationQuitViewModel : ViewModelBase
{
    public ApplicationQuitPopupController ApplicationQuitPopup = new();
}

/// <summary>Answers the back key where nothing else does: by asking whether to quit.</summary>
public sealed class ApplicationQuitController : Controller<ApplicationQuitViewModel>
{
    protected override void _Action(ApplicationQuitViewModel viewModel)
    {
        viewModel.ApplicationQuitPopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                if (answer == (int)ApplicationQuitPopupViewModel.PopupState.Ok)
                    App.Quit();
                // Runs after either answer, so a refusal ends this action too.
                _ActionEnd();
            },
        };
        _ShowScene();
    }
}

public sealed class ApplicationQuitPopupController : PlainPopupController<ApplicationQuitPopupViewModel, DefaultPopupLinker>;

public sealed class ApplicationQuitPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Close has to be 0, the number the back key reports, so that pressing the key counts as a
    /// refusal.
    /// </summary>
    public enum PopupState { Close = 0, Ok = 1 }
}

public sealed class AndroidApplicationQuitPopupLinkerModel : PopupLinkerModelBase;

/// <summary>The same question for screens that ask it themselves.</summary>
public sealed class AndroidApplicationQuitPopupController
    : PlainPopupController<AndroidApplicationQuitPopupViewModel, AndroidApplicationQuitPopupLinkerModel>;

public sealed class AndroidApplicationQuitPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class ApplicationFinishConfirmPopupLinkerModel : PopupLinkerModelBase;

/// <summary>Asks whether to finish for today.</summary>
public sealed class ApplicationFinishConfirmPopupController
    : PlainPopupController<ApplicationFinishConfirmPopupViewModel, ApplicationFinishConfirmPopupLinkerModel>;

public sealed class ApplicationFinishConfirmPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}
