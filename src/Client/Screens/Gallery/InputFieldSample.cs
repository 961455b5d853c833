/*
 * Tries out text fields by content type. The view model starts with empty fields, and _Action
 * swaps four of them for models from Field, which strip white space through OnValidateInput. The
 * field with several lines keeps its first model and copies its text to a label at each change. A
 * toggle locks that field together with its note.
 */
using System.Text.RegularExpressions;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Gallery;

public sealed class InputFieldSampleViewModel : ViewModelBase
{
    public InputFieldModel InputFieldSingleLine = new(), InputFieldMailAdress = new(), InputFieldNumber = new(), InputFieldPassword = new();
    public InputFieldModel InputFieldMultiLine = new() { Text = "音楽室で 待っています！" };
    public ViewState InputFieldMultiLine_State;
    public StateByChangeCanvasViewModelBase Note = new();
    public string InputFieldLabel = "";
    public TapAction? ConfirmButton;
    public RvbToggleViewModel LockToggle = new();
}

/// <summary>Text fields of every kind. Only the one with several lines keeps spaces.</summary>
public sealed partial class InputFieldSampleController : Controller<InputFieldSampleViewModel>
{
    protected override void _Action(InputFieldSampleViewModel viewModel)
    {
        viewModel.InputFieldSingleLine = Field(TextContent.Name);
        viewModel.InputFieldMailAdress = Field(TextContent.EmailAddress);
        viewModel.InputFieldNumber = Field(TextContent.IntegerNumber);
        viewModel.InputFieldPassword = Field(TextContent.Password);
        viewModel.InputFieldMultiLine.OnValueChange = text => viewModel.InputFieldLabel = text;
        viewModel.ConfirmButton = () => Log.Info(viewModel.InputFieldMultiLine.Text);
        // On means locked, so isOn is turned round before it becomes an enabled state.
        viewModel.LockToggle.OnValueChange = isOn =>
            viewModel.InputFieldMultiLine_State = viewModel.Note.ObjectState = ViewStateUtil.IsEnable(!isOn);
    }

    /// <summary>
    /// Runs of white space vanish instead of shrinking to one space: "a  b" becomes "ab". The
    /// pattern also takes line breaks and the wide Japanese space.
    /// </summary>
    private static InputFieldModel Field(TextContent content) => new() { ContentType = content, OnValidateInput = text => Space().Replace(text, "") };

    [GeneratedRegex(@"\s+")]
    private static partial Regex Space();
}
