/*
 * Lets the player replace the name held in CurrentAdvName; the linker brings the present name in
 * and takes the outcome back through its two callbacks. OK follows the input field, and a tap
 * posts the shortened text. Only the server's acceptance hands the new name to UpdateAdvNameAction
 * and then closes the popup. On an error nothing here closes it.
 */
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Title.Registration;

public sealed class ChangeAdvNamePopupLinkerModel : PopupLinkerModelBase
{
    public string CurrentAdvName = "";
    public Action? ShowNgPopupAction;
    public Action<string>? UpdateAdvNameAction;
}

public sealed class ChangeAdvNamePopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State = ViewState.Disable;
    public InputFieldModel ADVNameInputField = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Changes the name by which the students call the player.</summary>
public sealed class ChangeAdvNamePopupController : PopupControllerBase<ChangeAdvNamePopupViewModel, ChangeAdvNamePopupLinkerModel>
{
    protected override void _Action(ChangeAdvNamePopupViewModel viewModel, ChangeAdvNamePopupLinkerModel? args)
    {
        viewModel.ADVNameInputField = new()
        {
            Text = args!.CurrentAdvName,
            ContentType = TextContent.Custom,
            OnValidateInput = Util.String.GetInputReplaceWord,
            OnValueChange = name => viewModel.OkButton_State = ViewStateUtil.IsEnable(name != args.CurrentAdvName),
        };
        viewModel.OkButton_State = ViewState.Disable;
        viewModel.OkButton = () => Send(viewModel, args);
        _ShowPopup(viewModel, args);
    }

    private void Send(ChangeAdvNamePopupViewModel viewModel, ChangeAdvNamePopupLinkerModel linker)
    {
        // Cut once, so that the server and UpdateAdvNameAction get the same name, which can be
        // shorter than the text in the field.
        var name = PlayerName.Cut(viewModel.ADVNameInputField.Text);
        _Api(new ProfileChangeAdvNamePost().Body(new() { ChangeAdvName = name }), (_, _) =>
        {
            linker.UpdateAdvNameAction?.Invoke(name);
            _ClosePopup(viewModel, ChangeAdvNamePopupViewModel.PopupState.Cancel);
        }, error =>
        {
            // A refused name is left to the linker's callback; other codes go to the common
            // exception manager.
            if (error.Code == RvbExceptionCode.NG_NAME_CODE)
                linker.ShowNgPopupAction?.Invoke();
            else
                RvbExceptionManager.ThrowException(error.Code, error.Label, error.ApiError);
        });
    }
}
