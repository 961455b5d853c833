/*
 * Renames a formation through two popups under one root. The root controller passes its arguments
 * on to the name popup and adds an action that opens the error popup, so the name popup need not
 * know its neighbour. On OK the name is sent to the server; the formation in the answer goes to
 * the opener and the popup closes. A refused name leads to the error popup instead.
 */
using Clubroom.Engine.Ui;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class FormationNameChangePopupRootLinkerModel
{
    public StageType StageType;
    public CardFormation Formation = new();

    /// <summary>Takes the formation under its new name.</summary>
    public Action<CardFormation>? OnExec;
}

public sealed class FormationNameChangePopupRootViewModel : ViewModelBase
{
    public FormationNameChangePopupController FormationNameChangePopup = new();
    public InputErrorPopupController InputErrorPopup = new();
}

/// <summary>Renames a formation; names that the server refuses can be changed at once.</summary>
public sealed class FormationNameChangePopupRootController : Controller<FormationNameChangePopupRootViewModel, FormationNameChangePopupRootLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/Formation/AssetBundles/FormationNameChangePopup.prefab";

    protected override void _Action(FormationNameChangePopupRootViewModel viewModel, FormationNameChangePopupRootLinkerModel? args) =>
        viewModel.FormationNameChangePopup.ActionArgs = new()
        {
            StageType = args!.StageType,
            Formation = args.Formation,
            OnExec = args.OnExec,
            ShowInputErrorPopup = () => viewModel.InputErrorPopup.ActionArgs = new(),
        };
}

public sealed class FormationNameChangePopupLinker : PopupLinkerModelBase
{
    public StageType StageType;
    public CardFormation Formation = new();
    public Action? ShowInputErrorPopup;
    public Action<CardFormation>? OnExec;
}

public sealed class FormationNameChangePopupViewModel : PopupViewModelBase
{
    public InputFieldModel InputFieldSingleLine = new();
    public TapAction? OkButton;
    public ViewState OkButton_State;

    /// <summary>
    /// The numbers differ from those in FormationChangePopupViewModel, where Apply is 1, so the two
    /// enums must not be mixed.
    /// </summary>
    public enum PopupState { Cancel = 1, Apply = 2 }
}

public sealed class FormationNameChangePopupController : PopupControllerBase<FormationNameChangePopupViewModel, FormationNameChangePopupLinker>
{
    protected override void _Action(FormationNameChangePopupViewModel viewModel, FormationNameChangePopupLinker? args)
    {
        // Runs on each change and at the end of the input. Blank names and the name the formation
        // already has switch OK off: with "Brass" as the current name, "Brass" and "  " are out
        // and "Brass 2" is in.
        void Check(string name) => viewModel.OkButton_State = ViewStateUtil.IsEnable(!string.IsNullOrWhiteSpace(name) && name != args!.Formation.TeamName);
        viewModel.InputFieldSingleLine = new()
        {
            Text = args!.Formation.TeamName,
            ContentType = TextContent.Standard,
            OnValidateInput = Util.String.GetInputReplaceWord,
            OnValueChange = Check,
            OnEditEnd = Check,
        };
        viewModel.OkButton_State = ViewState.Normal;
        viewModel.OkButton = () => Rename(viewModel, args);
        _ShowPopup(viewModel, args);
    }

    private void Rename(FormationNameChangePopupViewModel viewModel, FormationNameChangePopupLinker args)
    {
        // The text is read at the tap, so it is what the field holds then. The opener's formation
        // is not touched; the new name comes back in the answer.
        var change = new DeckNameSchemaPost { DeckType = (int)args.StageType, DeckNo = args.Formation.FormationId, DeckName = viewModel.InputFieldSingleLine.Text };
        _Api(new DeckNamePost().Body(change), (answer, _) =>
        {
            // The opener takes the renamed formation before the popup closes.
            args.OnExec?.Invoke(answer.Formation!);
            _ClosePopup(viewModel, FormationNameChangePopupViewModel.PopupState.Apply);
        }, error =>
        {
            // Only this code means that the name itself was refused. The name popup is not closed,
            // so the player can correct the text; any other error goes to the general handling.
            if (error.Code == RvbExceptionCode.NG_NAME_CODE)
                args.ShowInputErrorPopup?.Invoke();
            else
                RvbExceptionManager.ThrowException(error.Code, error.Label, error.ApiError);
        });
    }
}
