/*
 * Holds two popups of the registration: one edits the player's two names, the other shows them
 * with the birthday for confirmation. In the first, a toggle makes the second field repeat the
 * first until the player switches it off or starts editing the second field. Changes in the fields
 * and the toggle end in Check, which sets the label and the OK button. When the popup completes,
 * the shortened names are written into the linker before the caller's own OnComplete runs.
 */
using Clubroom.Client.Story;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Title.Registration;

/// <summary>Names in and out.</summary>
public sealed class TutorialUserNamePopupLinkerModel : PopupLinkerModelBase
{
    public string UserName = "";
    public string PlayerCharacterName = "";
}

public sealed class TutorialUserNamePopupViewModel : PopupViewModelBase
{
    public InputFieldModel UserNameInput = new();
    public InputFieldModel PlayerCharacterInput = new();
    public ViewState PlayerCharacterInput_State;

    /// <summary>Covers the second field while it follows the first.</summary>
    public ViewState PlayerCharacterInputLock_State = ViewState.Invisible;

    /// <summary>
    /// Visible only while the second name has at least one character that isn't white space.
    /// </summary>
    public ViewState TeacherLabel_State;
    public ViewState OkButton_State;
    public RvbToggleViewModel UseUserNameButton = new();

    public enum PopupState { Back = 0, Ok = 1 }
}

/// <summary>Asks for the name that other players see, and the one by which the students call the player.</summary>
public sealed class TutorialUserNamePopupController : PopupControllerBase<TutorialUserNamePopupViewModel, TutorialUserNamePopupLinkerModel>
{
    private TutorialUserNamePopupViewModel _ViewModel = null!;

    protected override void _Action(TutorialUserNamePopupViewModel viewModel, TutorialUserNamePopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        viewModel.UserNameInput = Field(args!.UserName, OnUserName);
        viewModel.PlayerCharacterInput = Field(args.PlayerCharacterName, _ => Check());
        // Editing the second field ends the following: the toggle goes off and the cover is
        // lifted, so what is typed here isn't replaced by the first name.
        viewModel.PlayerCharacterInput.OnEditStart = () =>
        {
            viewModel.UseUserNameButton.Init = false;
            viewModel.PlayerCharacterInputLock_State = ViewState.Invisible;
        };
        viewModel.UseUserNameButton.OnValueChange = UseUserName;
        // An empty second name counts as the same. "Aki" with "" starts with the toggle on and the
        // second field filled with "Aki"; "Aki" with "Sen" starts with it off and keeps "Sen".
        var isSame = args.PlayerCharacterName == "" || args.PlayerCharacterName == args.UserName;
        viewModel.UseUserNameButton.Init = isSame;
        // Called directly so that the cover, the second field and the OK button match the toggle
        // before the popup is shown.
        UseUserName(isSame);

        // The caller's handler is saved first because the wrapper takes its place in the linker.
        // The wrapper runs for Back as well as Ok, so the names are handed over either way.
        var complete = args.OnComplete;
        args.OnComplete = answer =>
        {
            args.UserName = PlayerName.Cut(viewModel.UserNameInput.Text);
            args.PlayerCharacterName = PlayerName.Cut(viewModel.PlayerCharacterInput.Text);
            complete(answer);
        };
        _ShowPopup(viewModel, args);
    }

    private static InputFieldModel Field(string text, Action<string> onChange) => new()
    {
        Text = text,
        ContentType = TextContent.Custom,
        OnValidateInput = Util.String.GetInputReplaceWord,
        OnValueChange = onChange,
    };

    private void OnUserName(string name)
    {
        // The copy comes before Check, which then judges both names as they now stand.
        if (_ViewModel.UseUserNameButton.IsOn)
            _ViewModel.PlayerCharacterInput.Text = name;
        Check();
    }

    private void UseUserName(bool isSame)
    {
        _ViewModel.PlayerCharacterInputLock_State = ViewStateUtil.IsVisible(isSame);
        // Switching off leaves the copied text in the second field, as a start for editing.
        if (isSame)
            _ViewModel.PlayerCharacterInput.Text = _ViewModel.UserNameInput.Text;
        Check();
    }

    private void Check()
    {
        // Empty and blank differ here. An empty second name hides the label but doesn't block OK;
        // two spaces hide the label and disable OK; " a" shows the label and passes. OK needs both
        // names to pass.
        var (userName, storyName) = (_ViewModel.UserNameInput.Text, _ViewModel.PlayerCharacterInput.Text);
        _ViewModel.TeacherLabel_State = ViewStateUtil.IsVisible(storyName.Any(letter => !char.IsWhiteSpace(letter)));
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(!PlayerName.IsBlank(userName) && !PlayerName.IsBlank(storyName));
    }
}

public sealed class TutorialUserProfileRegistConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public string UserName = "";
    public string PlayerCharacterName = "";
    /// <summary>
    /// A 0 in either one makes the popup say that no birthday is registered.
    /// </summary>
    public int BirthMonth, BirthDay;
}

public sealed class TutorialUserProfileRegistConfirmPopupViewModel : PopupViewModelBase
{
    public string UserNameLabel = "";
    public string PlayerCharacterLabel = "";
    public string BirthdayLabel = "";
}

/// <summary>Shows the player what they said of themselves before it is registered.</summary>
public sealed class TutorialUserProfileRegistConfirmPopupController
    : PopupControllerBase<TutorialUserProfileRegistConfirmPopupViewModel, TutorialUserProfileRegistConfirmPopupLinkerModel>
{
    protected override void _Action(TutorialUserProfileRegistConfirmPopupViewModel viewModel, TutorialUserProfileRegistConfirmPopupLinkerModel? args)
    {
        // An empty user name is shown as the name StoryUtil gives for an empty one, so the label
        // matches the one below when both were left empty.
        viewModel.UserNameLabel = args!.UserName == "" ? StoryUtil.GetAdvName("") : args.UserName;
        viewModel.PlayerCharacterLabel = StoryUtil.GetAdvName(args.PlayerCharacterName);
        viewModel.BirthdayLabel = args.BirthMonth == 0 || args.BirthDay == 0
            ? LocalizeUtil.GetUILocalizeText("[@#02.チュートリアル_プロローグ_ユーザー情報登録確認PU_誕生日登録なし表示]")
            : LocalizeUtil.GetUILocalizeText("[@#02.チュートリアル_プロローグ_ユーザー情報登録確認PU_誕生日]", $"{args.BirthMonth}", $"{args.BirthDay}");
        _ShowPopup(viewModel, args);
    }
}
