/*
 * Lets players change their name and their profile comment, and shows a popup about the player's
 * id. The two edit popups run alike: the opener passes the current text and its callbacks in a
 * linker model, ProfileText.Field builds the input field and switches OK, and OK sends the
 * shortened text to the server. Once the server accepts, the opener gets the new text and the
 * popup closes. If the answer is NG_NAME_CODE, the opener's other callback runs and nothing here
 * closes the popup.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Title.Registration;
using Clubroom.Engine.Ui;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

// What players write of themselves. The server decides whether it may stand there.

public sealed class ChangeUseNamePopupLinkerModel : PopupLinkerModelBase
{
    public string CurrentUserName = "";
    /// <summary>
    /// Runs when the server answers NG_NAME_CODE. Both callbacks may stay null and are then
    /// skipped.
    /// </summary>
    public Action? ShowNgPopupAction;
    public Action<string>? UpdateUserNameAction;
}

public sealed class ChangeUseNamePopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public InputFieldModel UserNameInputField = new();
}

/// <summary>Changes the name that other players see.</summary>
public sealed class ChangeUseNamePopupController : PopupControllerBase<ChangeUseNamePopupViewModel, ChangeUseNamePopupLinkerModel>
{
    protected override void _Action(ChangeUseNamePopupViewModel viewModel, ChangeUseNamePopupLinkerModel? args)
    {
        // The linker model is required, since its text is read at once. Field calls the lambda
        // before it returns, so OK already has its state when the popup is shown.
        viewModel.UserNameInputField = ProfileText.Field(args!.CurrentUserName, isWrapping: true, state => viewModel.OkButton_State = state);
        viewModel.OkButton = () => Send(viewModel, args);
        _ShowPopup(viewModel, args);
    }

    private void Send(ChangeUseNamePopupViewModel viewModel, ChangeUseNamePopupLinkerModel linker)
    {
        // Cut once and kept, so the server and the opener get the same text even if the field
        // holds a longer one.
        var name = PlayerName.Cut(viewModel.UserNameInputField.Text);
        _Api(new ProfileChangeUserNamePost().Body(new() { ChangeUserName = name }), (_, _) =>
        {
            linker.UpdateUserNameAction?.Invoke(name);
            _ClosePopup(viewModel);
        }, _ => linker.ShowNgPopupAction?.Invoke(), RvbExceptionCode.NG_NAME_CODE);
    }
}

public sealed class ChangeUserCommentPopupLinkerModel : PopupLinkerModelBase
{
    public string CurrentUserComment = "";
    public Action? ShowNgPopupAction;
    public Action<string>? UpdateUserCommentAction;
}

public sealed class ChangeUserCommentPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public InputFieldModel UserCommentInputField = new();
}

/// <summary>Changes what the player tells others on the profile.</summary>
public sealed class ChangeUserCommentPopupController : PopupControllerBase<ChangeUserCommentPopupViewModel, ChangeUserCommentPopupLinkerModel>
{
    protected override void _Action(ChangeUserCommentPopupViewModel viewModel, ChangeUserCommentPopupLinkerModel? args)
    {
        // The name popup above sends no such event; this one reports itself before its field is
        // built.
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = $"{ContentId.UserCommentPopup}" });
        viewModel.UserCommentInputField = ProfileText.Field(args!.CurrentUserComment, isWrapping: false, state => viewModel.OkButton_State = state);
        viewModel.OkButton = () => Send(viewModel, args);
        _ShowPopup(viewModel, args);
    }

    private void Send(ChangeUserCommentPopupViewModel viewModel, ChangeUserCommentPopupLinkerModel linker)
    {
        // Comments pass their own length limit, where the name leaves it to Cut.
        var comment = PlayerName.Cut(viewModel.UserCommentInputField.Text, Define.WordInput.USER_COMMENT_LIMIT_NUM);
        // A refused comment is recognised by the same code as a refused name, so NG_NAME_CODE
        // covers both popups.
        _Api(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = comment }), (_, _) =>
        {
            linker.UpdateUserCommentAction?.Invoke(comment);
            _ClosePopup(viewModel);
        }, _ => linker.ShowNgPopupAction?.Invoke(), RvbExceptionCode.NG_NAME_CODE);
    }
}

/// <summary>What the texts on a profile have in common.</summary>
internal static class ProfileText
{
    /// <summary>A field that can be sent as soon as it says something new.</summary>
    public static InputFieldModel Field(string current, bool isWrapping, Action<ViewState> setOk)
    {
        // Checked once with the unchanged text, which equals itself, so OK starts disabled until
        // the player types.
        Check(current);
        return new()
        {
            Text = current,
            ContentType = TextContent.Custom,
            IsWrapping = isWrapping,
            OnValidateInput = Util.String.GetInputReplaceWord,
            OnValueChange = Check,
        };

        // The comparison is exact and against the text the field opened with. With "Ann" as
        // current, "Ann", an empty text and blanks disable OK, while "Anna" or "ann" enables it;
        // typing back to "Ann" disables it again.
        void Check(string text) => setOk(ViewStateUtil.IsEnable(text != current && !string.IsNullOrWhiteSpace(text)));
    }
}

public sealed class UserIdCopyPopupLinkerModel : PopupLinkerModelBase;

public sealed class UserIdCopyPopupViewModel : PopupViewModelBase;

/// <summary>Tells that the player's id can be pasted now.</summary>
public sealed class UserIdCopyPopupController : PlainPopupController<UserIdCopyPopupViewModel, UserIdCopyPopupLinkerModel>;
