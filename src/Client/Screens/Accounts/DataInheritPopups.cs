namespace Clubroom.Client.Screens.Accounts;

public sealed class DataInheritNoticePopupLinker : PopupLinkerModelBase
{
    public Action<InheritUserInheritContent>? OnConfirm;
    public Action? OnCancel;
}

public sealed class DataInheritNoticePopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Says what a password can do and what it can't, then asks the server whether there is one.</summary>
public sealed class DataInheritNoticePopupController : PopupControllerBase<DataInheritNoticePopupViewModel, DataInheritNoticePopupLinker>
{
    protected override void _Action(DataInheritNoticePopupViewModel viewModel, DataInheritNoticePopupLinker? args)
    {
        args!.OnComplete = answer =>
        {
            if (answer == (int)DataInheritNoticePopupViewModel.PopupState.Ok)
                _Api(new InheritIndexGet(), (content, _) => args.OnConfirm?.Invoke(content));
            else
                args.OnCancel?.Invoke();
        };
        _ShowPopup(viewModel, args);
    }
}

public sealed class DataInheritSelectPopupLinker : PopupLinkerModelBase
{
    public Action? SelectInherit, SelectSetting, OnClosePopup;

    /// <summary>None: there is no password.</summary>
    public InheritUserInheritContent? UserInheritContent;

    public bool IsTutorial;
}

public sealed class DataInheritSelectPopupViewModel : PopupViewModelBase
{
    public ViewState SettingButton_State, ResettingButton_State;

    public enum PopupState { Cancel = 0, Inherit = 1, Setting = 2, Resetting = 3 }
}

/// <summary>Asks whether to take over another game or to secure this one.</summary>
public sealed class DataInheritSelectPopupController : PopupControllerBase<DataInheritSelectPopupViewModel, DataInheritSelectPopupLinker>
{
    protected override void _Action(DataInheritSelectPopupViewModel viewModel, DataInheritSelectPopupLinker? args)
    {
        var hasPassword = args!.UserInheritContent?.user_inherit is { inherit_password: not "" };
        viewModel.SettingButton_State = hasPassword ? ViewState.Invisible : ViewStateUtil.IsEnable(!args.IsTutorial);
        viewModel.ResettingButton_State = ViewStateUtil.IsVisible(hasPassword);
        args.OnComplete = answer => ((DataInheritSelectPopupViewModel.PopupState)answer switch
        {
            DataInheritSelectPopupViewModel.PopupState.Inherit => args.SelectInherit,
            DataInheritSelectPopupViewModel.PopupState.Setting or DataInheritSelectPopupViewModel.PopupState.Resetting => args.SelectSetting,
            _ => args.OnClosePopup,
        })?.Invoke();
        _ShowPopup(viewModel, args);
    }
}

/// <summary>What both confirmations of a take-over are handed.</summary>
public abstract class TakeOverPopupLinker : PopupLinkerModelBase
{
    public InheritConfirmContents ConfirmContents = new();
    public string PlayerId = "", Password = "";
    public Action? OnConfirm, OnClosePopup;

    /// <summary>Told by which code the server has refused; 0 if it has given no identity.</summary>
    public Action<ulong>? OnFailure;
}

/// <summary>A popup that can make this device another player's.</summary>
public abstract class TakeOverPopupControllerBase<T, ARGS> : AccountPopupControllerBase<T, ARGS>
    where T : PopupViewModelBase where ARGS : TakeOverPopupLinker, new()
{
    /// <summary>Has the server hand out an identity, with which the next start logs in.</summary>
    protected void TakeOver(T viewModel, ARGS args) => _Api(
        new InheritExecutePost().Body(new() { uuid = IdentityStore.GetUuid(), inherit_id = args.PlayerId, password = args.Password }),
        (answer, _) => _GoOn(viewModel, IdentityStore.TakeOver(answer.registered_uuid) ? args.OnConfirm : () => args.OnFailure?.Invoke(0)),
        error => _GoOn(viewModel, () => args.OnFailure?.Invoke(error.Code)));
}

public sealed class DataInheritDataPopupLinker : TakeOverPopupLinker;

public sealed class DataInheritDataPopupViewModel : PopupViewModelBase
{
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "", LastLoginLabel = "";
    public TapAction? OkButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Shows whom the player would take over. With nobody to give up, this is where it happens.</summary>
public sealed class DataInheritDataPopupController : TakeOverPopupControllerBase<DataInheritDataPopupViewModel, DataInheritDataPopupLinker>
{
    protected override void _Action(DataInheritDataPopupViewModel viewModel, DataInheritDataPopupLinker? args)
    {
        var card = new AccountCard(args!.ConfirmContents.inherit_user_param!);
        (viewModel.UserIDLabel, viewModel.UserNameLabel, viewModel.UserRankLabel, viewModel.LastLoginLabel) = (card.Id, card.Name, card.Rank, card.LastLogin);
        viewModel.OkButton = () =>
        {
            if (args.ConfirmContents.user_param!.name != "")
                _GoOn(viewModel, args.OnConfirm);
            else
                TakeOver(viewModel, args);
        };
        _ShowPopup(viewModel, args, args.OnClosePopup);
    }
}

public sealed class DataInheritRemoveDataPopupLinker : TakeOverPopupLinker;

public sealed class DataInheritRemoveDataPopupViewModel : ExchangeOfPlayersViewModel;

/// <summary>Shows side by side who is given up and who comes, before it happens.</summary>
public sealed class DataInheritRemoveDataPopupController : TakeOverPopupControllerBase<DataInheritRemoveDataPopupViewModel, DataInheritRemoveDataPopupLinker>
{
    protected override void _Action(DataInheritRemoveDataPopupViewModel viewModel, DataInheritRemoveDataPopupLinker? args)
    {
        viewModel.Show(args!.ConfirmContents.user_param!, args.ConfirmContents.inherit_user_param!);
        viewModel.OkButton = () => TakeOver(viewModel, args);
        _ShowPopup(viewModel, args, args.OnClosePopup);
    }
}

public sealed class DataInheritCompleteInfoPopupLinker : PopupLinkerModelBase
{
    public string UserId = "", Password = "";
}

public sealed class DataInheritCompleteInfoPopupViewModel : PopupViewModelBase
{
    public string UserIdLabel = "", PasswordLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>Shows id and password once more, to be written down.</summary>
public sealed class DataInheritCompleteInfoPopupController : PopupControllerBase<DataInheritCompleteInfoPopupViewModel, DataInheritCompleteInfoPopupLinker>
{
    protected override void _Action(DataInheritCompleteInfoPopupViewModel viewModel, DataInheritCompleteInfoPopupLinker? args)
    {
        (viewModel.UserIdLabel, viewModel.PasswordLabel) = (args!.UserId, args.Password);
        _ShowPopup(viewModel, args);
    }
}
