using Clubroom.Engine.Ui;
using Clubroom.Protocol.Rules;
using static Define.InheritDefines;

namespace Clubroom.Client.Screens.Accounts;

public sealed class DataInheritSettingPopupLinker : PopupLinkerModelBase
{
    /// <summary>Told the new password.</summary>
    public Action<string>? OnSetting;

    /// <summary>The server wants another password.</summary>
    public Action? OnError;

    public Action? InheritPCUser;
    public Action? OnCancel;
    public string Password = "", ConfirmPassword = "";
}

public sealed class DataInheritSettingPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public InputFieldModel SetPasswordInputField = new(), ResetPasswordInputField = new();
    public ViewState NotContainNumber_ViewState, NotContainLargeLetter_ViewState, NotContainSmallLetter_ViewState, NotEnoughTextCount_ViewState,
        MismatchInputText_ViewState;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Has the player choose a password and type it twice; says what is still missing.</summary>
public sealed class DataInheritSettingPopupController : AccountPopupControllerBase<DataInheritSettingPopupViewModel, DataInheritSettingPopupLinker>
{
    /// <summary>Two hints at a time are enough to go by.</summary>
    private const int MostHints = 2;

    protected override void _Action(DataInheritSettingPopupViewModel viewModel, DataInheritSettingPopupLinker? args)
    {
        viewModel.SetPasswordInputField = PasswordField.Create(args!.Password, () => _Check(viewModel));
        viewModel.ResetPasswordInputField = PasswordField.Create(args.ConfirmPassword, () => _Check(viewModel));
        viewModel.OkButton = () => Save(viewModel, args);
        _Check(viewModel);
        _ShowPopup(viewModel, args, args.OnCancel);
    }

    private static void _Check(DataInheritSettingPopupViewModel viewModel)
    {
        var (password, again) = (viewModel.SetPasswordInputField.Text, viewModel.ResetPasswordInputField.Text);
        var hints = 0;
        ViewState Hint(bool isDue) => ViewStateUtil.IsVisible(isDue && password != "" && hints++ < MostHints);

        viewModel.NotContainNumber_ViewState = Hint(!TransferPassword.HasDigit(password));
        viewModel.NotContainLargeLetter_ViewState = Hint(!TransferPassword.HasLargeLetter(password));
        viewModel.NotContainSmallLetter_ViewState = Hint(!TransferPassword.HasSmallLetter(password));
        viewModel.NotEnoughTextCount_ViewState = Hint(password.Length < TransferPassword.MinLength);
        viewModel.MismatchInputText_ViewState = Hint(again != "" && again != password);
        viewModel.OkButton_State = ViewStateUtil.IsEnable(TransferPassword.IsValid(password) && again == password);
    }

    private void Save(DataInheritSettingPopupViewModel viewModel, DataInheritSettingPopupLinker args)
    {
        var password = viewModel.SetPasswordInputField.Text;
        _Api(
            new InheritUpdatePasswordPost().Body(new() { password = password, confirm_password = viewModel.ResetPasswordInputField.Text }),
            (_, _) => _GoOn(viewModel, () => args.OnSetting?.Invoke(password)),
            error =>
            {
                if (error.Code == ERROR_CODE_INHERIT_PC_USER)
                    _GoOn(viewModel, args.InheritPCUser);
                else
                    args.OnError?.Invoke();
            },
            ERROR_CODE_INPUT_INVALID, ERROR_CODE_INHERIT_PC_USER);
    }
}

public sealed class DataInheritInputPopupLinker : PopupLinkerModelBase
{
    /// <summary>Told whom the server has found, and by which id and password.</summary>
    public Action<InheritConfirmContents, string, string>? OnConfirm;

    /// <summary>Wrong, or too often wrong.</summary>
    public Action? IntegrateFailure;

    /// <summary>It is the player's own game.</summary>
    public Action? InheritedPopup;

    public Action? UnderAgePopup;
    public Action? InherutFailurePCUser;
    public Action? ShowInheritSelectPopup;
}

public sealed class DataInheritInputPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public InputFieldModel UserIdInputField = new(), PasswordInputField = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Finds the player to take over by id and password.</summary>
public sealed class DataInheritInputPopupController : AccountPopupControllerBase<DataInheritInputPopupViewModel, DataInheritInputPopupLinker>
{
    protected override void _Action(DataInheritInputPopupViewModel viewModel, DataInheritInputPopupLinker? args)
    {
        void Check() => viewModel.OkButton_State = ViewStateUtil.IsEnable(viewModel.UserIdInputField.Text != "" && viewModel.PasswordInputField.Text != "");

        viewModel.UserIdInputField = new()
        {
            ContentType = TextContent.IntegerNumber,
            OnValidateInput = text => string.Concat(text.Where(char.IsAsciiDigit)),
            OnValueChange = _ => Check(),
        };
        viewModel.PasswordInputField = PasswordField.Create("", Check);
        viewModel.OkButton = () => Find(viewModel, args!);
        Check();
        _ShowPopup(viewModel, args!, args!.ShowInheritSelectPopup);
    }

    private void Find(DataInheritInputPopupViewModel viewModel, DataInheritInputPopupLinker args)
    {
        var (id, password) = (viewModel.UserIdInputField.Text, viewModel.PasswordInputField.Text);
        _Api(
            new InheritConfirmPost().Body(new() { inherit_id = id, password = password }),
            (found, _) => _GoOn(viewModel, found.inherit_user_param!.user_id == found.user_param!.user_id ? args.InheritedPopup : () => args.OnConfirm?.Invoke(found, id, password)),
            error =>
            {
                if (error.Code is ERROR_CODE_INPUT_INVALID or ERROR_CODE_FAILED_LIMIT_OVER)
                    args.IntegrateFailure?.Invoke();
                else
                    _GoOn(viewModel, error.Code switch
                    {
                        ERROR_CODE_SAME_USER_DATA => args.InheritedPopup,
                        ERROR_CODE_UNDER_AGE => args.UnderAgePopup,
                        _ => args.InherutFailurePCUser,
                    });
            },
            ERROR_CODE_INPUT_INVALID, ERROR_CODE_FAILED_LIMIT_OVER, ERROR_CODE_SAME_USER_DATA, ERROR_CODE_UNDER_AGE, ERROR_CODE_INHERIT_PC_USER);
    }
}

/// <summary>A line that takes what a password may have, and no more of it.</summary>
internal static class PasswordField
{
    public static InputFieldModel Create(string text, Action onChange) => new()
    {
        Text = text,
        ContentType = TextContent.Custom,
        OnValidateInput = typed => string.Concat(typed.Select(TextRules.Narrow).Where(sign => TransferPassword.HasOnlyAllowed($"{sign}")).Take(TransferPassword.MaxLength)),
        OnValueChange = _ => onChange(),
    };
}
