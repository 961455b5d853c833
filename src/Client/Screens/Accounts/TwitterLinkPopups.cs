namespace Clubroom.Client.Screens.Accounts;

/// <summary>What follows upon a sign-in with the social network, by what the server says of it.</summary>
public class TwitterStatusPopupLinkerModel : PopupLinkerModelBase
{
    private const int Free = 1, OfAnother = 2;

    /// <summary>The account is free, or leads to another player.</summary>
    public Action<InheritTwitterSavedStatusContents>? ShowIntegratePopupAction, ShowIntegrateSelectPopupAction;

    /// <summary>Nobody has signed in.</summary>
    public Action? ShowIntegrateErrorPopupAction;

    internal void GoOn(InheritTwitterSavedStatusContents status)
    {
        switch (status.IntegrateStatus)
        {
            case Free:
                ShowIntegratePopupAction?.Invoke(status);
                break;
            case OfAnother:
                ShowIntegrateSelectPopupAction?.Invoke(status);
                break;
            default:
                ShowIntegrateErrorPopupAction?.Invoke();
                break;
        }
    }
}

public sealed class TwitterUpdateConfirmPopupLinkerModel : TwitterStatusPopupLinkerModel;

public sealed class TwitterUpdateConfirmPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Ok = 0 }
}

/// <summary>Asks the server, once the player has been on the page of the sign-in.</summary>
public sealed class TwitterUpdateConfirmPopupController : PopupControllerBase<TwitterUpdateConfirmPopupViewModel, TwitterUpdateConfirmPopupLinkerModel>
{
    protected override void _Action(TwitterUpdateConfirmPopupViewModel viewModel, TwitterUpdateConfirmPopupLinkerModel? args)
    {
        args!.OnComplete = _ => _Api(new InheritTwitterSavedStatusGet(), (status, _) => args.GoOn(status));
        _ShowPopup(viewModel, args);
    }
}

public sealed class TwitterInheritErrorPopupLinkerModel : TwitterStatusPopupLinkerModel
{
    /// <summary>Runs only if the player gives up.</summary>
    public Action? OnCancel;
}

public sealed class TwitterInheritErrorPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton, CancelButton;

    public enum PopupState { Close = 0, Update = 1 }
}

/// <summary>The sign-in hasn't come through: ask once more, or give up?</summary>
public sealed class TwitterInheritErrorPopupController : AccountPopupControllerBase<TwitterInheritErrorPopupViewModel, TwitterInheritErrorPopupLinkerModel>
{
    protected override void _Action(TwitterInheritErrorPopupViewModel viewModel, TwitterInheritErrorPopupLinkerModel? args)
    {
        viewModel.OkButton = () => _Api(new InheritTwitterSavedStatusGet(), (status, _) => _GoOn(viewModel, () => args!.GoOn(status)));
        viewModel.CancelButton = () => _ClosePopup(viewModel);
        _ShowPopup(viewModel, args!, args!.OnCancel);
    }
}
