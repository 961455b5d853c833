/*
 * Takes a game to this device by player id and password, or sets such a password for the current
 * one. DataInheritController opens the popups in turn by handing them ActionArgs with callbacks.
 * From the title it starts at the input; otherwise notice and selection come first. An id and
 * password that are found lead to the data popup, perhaps to a warning about removal, and then to
 * the completion, which clears local data and reboots when closed. Failures arrive as codes and
 * end in one message.
 */
using Define;

namespace Clubroom.Client.Screens.Accounts;

public sealed class DataInheritLinker
{
    public DataInheritCaller Caller;
    /// <summary>
    /// Only handed on to the selection popup; nothing here branches on it.
    /// </summary>
    public bool IsTutorial;

    public enum DataInheritCaller { Normal = 0, Title = 1 }
}

public sealed class DataInheritViewModel : ViewModelBase
{
    public DataInheritNoticePopupController DINoticePopup = new();
    public DataInheritSelectPopupController DISelectPopup = new();
    public DataInheritSettingPopupController DISettingInputPopup = new();
    public DataInheritInputPopupController DIInheritInputPopup = new();
    public DataInheritDataPopupController DIInheritDataPopup = new();
    public DataInheritRemoveDataPopupController DIRemoveDataPopup = new();
    public DataInheritCompletePopupController DICompletePopup = new();
    public DataInheritFailurePopupController DIFailurePopup = new();
}

/// <summary>The road of passwords for a screen that has no results of its own to show. So far only a sample opens it.</summary>
public sealed class DataInheritController : Controller<DataInheritViewModel, DataInheritLinker>
{
    private DataInheritViewModel _ViewModel = null!;
    private bool _IsTutorial;

    protected override void _Action(DataInheritViewModel viewModel, DataInheritLinker? args)
    {
        (_ViewModel, _IsTutorial) = (viewModel, args!.IsTutorial);
        // The title needs neither notice nor selection. On the other way, cancelling the notice
        // still opens the selection, only with null for its content.
        if (args.Caller == DataInheritLinker.DataInheritCaller.Title)
            _ShowInheritInputPopup();
        else
            viewModel.DINoticePopup.ActionArgs = new() { OnConfirm = _ShowSelectPopup, OnCancel = () => _ShowSelectPopup(null) };
    }

    /// <summary>
    /// The content is null if the notice was cancelled, so the selection popup has to cope without
    /// it. Setting a password changes no player, which is why its completion neither clears data
    /// nor reboots.
    /// </summary>
    private void _ShowSelectPopup(InheritUserInheritContent? content) => _ViewModel.DISelectPopup.ActionArgs = new()
    {
        UserInheritContent = content,
        IsTutorial = _IsTutorial,
        SelectInherit = _ShowInheritInputPopup,
        SelectSetting = () => _ViewModel.DISettingInputPopup.ActionArgs = new()
        {
            OnSetting = _ => _ViewModel.DICompletePopup.ActionArgs = new() { PopupTitle = "パスワードを決めました", PopupText = "IDとパスワードを、メモしておいてください。" },
            OnError = () => ShowFailure(InheritDefines.ERROR_CODE_INPUT_INVALID),
        },
    };

    /// <summary>
    /// These two callbacks bring no code of their own, so each is given a fixed one, and
    /// ShowFailure can pick the title from it.
    /// </summary>
    private void _ShowInheritInputPopup() => _ViewModel.DIInheritInputPopup.ActionArgs = new()
    {
        OnConfirm = _ShowInheritDataPopup,
        IntegrateFailure = () => ShowFailure(InheritDefines.ERROR_CODE_INPUT_INVALID),
        InheritedPopup = () => ShowFailure(InheritDefines.ERROR_CODE_SAME_USER_DATA),
    };

    /// <summary>
    /// With an empty name in user_param, confirming leads straight to the completion. With any
    /// name, the removal popup comes in between and gets the same contents, id and password. The
    /// name is checked while the arguments are built, so user_param must not be null.
    /// </summary>
    private void _ShowInheritDataPopup(InheritConfirmContents found, string playerId, string password) => _ViewModel.DIInheritDataPopup.ActionArgs = new()
    {
        ConfirmContents = found,
        PlayerId = playerId,
        Password = password,
        OnFailure = ShowFailure,
        OnConfirm = found.user_param!.name == "" ? _ShowIntegrateCompletePopup : () => _ViewModel.DIRemoveDataPopup.ActionArgs = new()
        {
            ConfirmContents = found,
            PlayerId = playerId,
            Password = password,
            OnFailure = ShowFailure,
            OnConfirm = _ShowIntegrateCompletePopup,
        },
    };

    private void _ShowIntegrateCompletePopup()
    {
        // Runs before the message, so that nothing of the former player is left even if the game
        // ends before the popup is closed.
        PlayerChange.CleanUp();
        _ViewModel.DICompletePopup.ActionArgs = new() { PopupTitle = "引き継ぎが完了しました", PopupText = "タイトルから、つづきを遊べます。", Caller = DataInheritCompleteCaller.Title, OnClose = _ReBoot };
    }

    /// <summary>
    /// Only the code for the same player's data has a title of its own; every other code shares the
    /// general one. The text below is the same for both.
    /// </summary>
    private void ShowFailure(ulong code) => _ViewModel.DIFailurePopup.ActionArgs = new()
    {
        PopupTitle = code == InheritDefines.ERROR_CODE_SAME_USER_DATA ? "いまのデータです" : "うまくいきませんでした",
        PopupText = "データは、なにも変わっていません。",
    };
}

/// <summary>
/// Decides only what the button says. Going to the title is up to OnClose, so whoever sets Title
/// should also pass _ReBoot.
/// </summary>
public enum DataInheritCompleteCaller { Close = 0, Title = 1 }

public sealed class DataInheritCompletePopupLinker : OutcomePopupLinkerBase
{
    public DataInheritCompleteCaller Caller;
}

public sealed class DataInheritCompletePopupViewModel : OutcomePopupViewModelBase
{
    public string ButtonLabel = "";
}

/// <summary>Tells that it has worked.</summary>
public sealed class DataInheritCompletePopupController : OutcomePopupControllerBase<DataInheritCompletePopupViewModel, DataInheritCompletePopupLinker>
{
    protected override void _Action(DataInheritCompletePopupViewModel viewModel, DataInheritCompletePopupLinker? args)
    {
        // The label has to be set before the base action, which handles the title, the text and
        // the closing.
        viewModel.ButtonLabel = args!.Caller == DataInheritCompleteCaller.Title ? "タイトルへ" : "とじる";
        base._Action(viewModel, args);
    }
}

public sealed class DataInheritFailurePopupLinker : OutcomePopupLinkerBase;
public sealed class DataInheritFailurePopupViewModel : OutcomePopupViewModelBase;

/// <summary>Tells that it hasn't, and what that means.</summary>
public sealed class DataInheritFailurePopupController : OutcomePopupControllerBase<DataInheritFailurePopupViewModel, DataInheritFailurePopupLinker>;

public sealed class DataInheritPrivacyPolicyPopupLinker : PopupLinkerModelBase
{
    public string PrivacyPolicy = "";
    public Action? OnCancel;
}

public sealed class DataInheritPrivacyPolicyPopupViewModel : PopupViewModelBase
{
    public string PrivacyPolicyLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>What becomes of what the player has typed.</summary>
public sealed class DataInheritPrivacyPolicyPopupController : PopupControllerBase<DataInheritPrivacyPolicyPopupViewModel, DataInheritPrivacyPolicyPopupLinker>
{
    protected override void _Action(DataInheritPrivacyPolicyPopupViewModel viewModel, DataInheritPrivacyPolicyPopupLinker? args)
    {
        viewModel.PrivacyPolicyLabel = args!.PrivacyPolicy;
        // The answer is ignored: however the popup is completed, OnCancel runs if there is one. It
        // is hooked up before the popup is shown, so that no answer is missed.
        args.OnComplete = _ => args.OnCancel?.Invoke();
        _ShowPopup(viewModel, args);
    }
}
