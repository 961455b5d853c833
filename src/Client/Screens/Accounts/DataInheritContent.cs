/*
 * Runs the dialogue that sets a take-over password for the current player or uses a password to
 * take over another one. The notice delivers the player's stored content, the selection splits the
 * two ways, and each popup gets its next steps as callbacks in new ActionArgs. Setting a password
 * ends with a popup that shows it, and then OnClosePopup with true. Taking over goes from the
 * input to the player found, then if needed to a popup on the data given up, and ends with a
 * message that has IsReturnTitle set. Refusals go through ShowRefusal, which picks the text by
 * error code.
 */
using static Define.InheritDefines;

namespace Clubroom.Client.Screens.Accounts;

public sealed class DataInheritContentLinkerModel
{
    public bool IsTutorial;
    public Action<InheritCommonPopupLinkerModel>? ShowInheritCommonPopupAction;
    /// <summary>
    /// Follows a cancel in the notice, and also the message for players who are under age.
    /// </summary>
    public Action? ShowInheritSelectPopup;

    /// <summary>Told whether a password was set.</summary>
    public Action<bool>? OnClosePopup;

    /// <summary>
    /// Called only after a password was set; a take-over doesn't call it.
    /// </summary>
    public Action? HideInheritBadgeAction;
}

public sealed class DataInheritContentViewModel : ViewModelBase
{
    public DataInheritNoticePopupController DINoticePopup = new();
    public DataInheritSelectPopupController DISelectPopup = new();
    public DataInheritSettingPopupController DISettingInputPopup = new();
    public DataInheritInputPopupController DIInheritInputPopup = new();
    public DataInheritDataPopupController DIInheritDataPopup = new();
    public DataInheritRemoveDataPopupController DIRemoveDataPopup = new();
    public DataInheritCompleteInfoPopupController DICompletePopup = new();
}

/// <summary>The road of passwords: to set one, or to take over the player to whom one belongs.</summary>
public sealed class DataInheritContentController : Controller<DataInheritContentViewModel, DataInheritContentLinkerModel>
{
    private DataInheritContentViewModel _ViewModel = null!;
    private DataInheritContentLinkerModel _Linker = null!;
    /// <summary>
    /// Kept from the notice so that a cancel in the password setting can show the selection again
    /// without a new request. May be null.
    /// </summary>
    private InheritUserInheritContent? _UserInheritContent;

    /// <summary>
    /// The args must not be null, as the linker is read here and by later steps.
    /// </summary>
    protected override void _Action(DataInheritContentViewModel viewModel, DataInheritContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.DINoticePopup.ActionArgs = new()
        {
            OnConfirm = content =>
            {
                _UserInheritContent = content;
                _ShowSelectPopup();
            },
            OnCancel = _Linker.ShowInheritSelectPopup,
        };
    }

    private void _ShowSelectPopup() => _ViewModel.DISelectPopup.ActionArgs = new()
    {
        UserInheritContent = _UserInheritContent,
        IsTutorial = _Linker.IsTutorial,
        SelectInherit = () => _ShowInheritInputPopup(),
        SelectSetting = _ShowSettingInputPopup,
        OnClosePopup = () => _Linker.OnClosePopup?.Invoke(false),
    };

    /// <summary>
    /// An input error only sends a message with no follow-up, so the dialogue isn't ended. A cancel
    /// returns to the selection.
    /// </summary>
    private void _ShowSettingInputPopup() => _ViewModel.DISettingInputPopup.ActionArgs = new()
    {
        OnSetting = ShowCompleteInfo,
        OnError = () => Tell("連携パスワード入力エラーPU[内容に不備]_PUタイトル", "連携パスワード入力エラーPU[内容に不備]_説明文言"),
        InheritPCUser = _ShowPCUSerInheritPopup,
        OnCancel = _ShowSelectPopup,
    };

    private void ShowCompleteInfo(string password) => _ViewModel.DICompletePopup.ActionArgs = new()
    {
        UserId = ApiClient.UserId,
        Password = password,
        OnComplete = _ =>
        {
            // Runs however the popup is closed, since the password has been set before it opens.
            _Linker.HideInheritBadgeAction?.Invoke();
            _Linker.OnClosePopup?.Invoke(true);
        },
    };

    /// <summary>
    /// IntegrateFailure comes without a code, so the one for invalid input is filled in to get the
    /// mismatch text. The null follow-up keeps the dialogue from ending, unlike in ShowFailure.
    /// </summary>
    private void _ShowInheritInputPopup() => _ViewModel.DIInheritInputPopup.ActionArgs = new()
    {
        OnConfirm = _ShowInheritDataPopup,
        IntegrateFailure = () => ShowRefusal(ERROR_CODE_INPUT_INVALID, null),
        InheritedPopup = _ShowInheritedPopup,
        UnderAgePopup = () => Tell("年齢確認PU_PUタイトル", "年齢確認PU_説明文言", _Linker.ShowInheritSelectPopup),
        InherutFailurePCUser = _ShowPCUSerInheritPopup,
        ShowInheritSelectPopup = _Linker.ShowInheritSelectPopup,
    };

    private void _ShowInheritDataPopup(InheritConfirmContents found, string playerId, string password)
    {
        // The next step is fixed when the popup is set up: an empty name leads straight to the
        // completion, any other to the popup on the data given up. user_param must not be null, or
        // reading its name throws.
        _ViewModel.DIInheritDataPopup.ActionArgs = new()
        {
            ConfirmContents = found,
            PlayerId = playerId,
            Password = password,
            OnConfirm = found.user_param!.name == "" ? _ShowIntegrateCompletePopup : () => ShowRemoveData(found, playerId, password),
            OnFailure = ShowFailure,
            OnClosePopup = () => _Linker.OnClosePopup?.Invoke(false),
        };
    }

    /// <summary>
    /// Gets the same player id and password as the popup before it, so both steps concern the same
    /// player.
    /// </summary>
    private void ShowRemoveData(InheritConfirmContents found, string playerId, string password) => _ViewModel.DIRemoveDataPopup.ActionArgs = new()
    {
        ConfirmContents = found,
        PlayerId = playerId,
        Password = password,
        OnConfirm = _ShowIntegrateCompletePopup,
        OnFailure = ShowFailure,
        OnClosePopup = () => _Linker.OnClosePopup?.Invoke(false),
    };

    private void _ShowIntegrateCompletePopup()
    {
        // Comes before the message, so it doesn't depend on how that is answered. OnClosePopup
        // isn't called on this path; IsReturnTitle takes its place.
        PlayerChange.CleanUp();
        var message = InheritCommonPopupLinkerModel.Of("データ連携完了PU[引継完了]_PUタイトル", "データ連携完了PU[引継完了]_説明文言");
        message.IsReturnTitle = true;
        _Linker.ShowInheritCommonPopupAction?.Invoke(message);
    }

    /// <summary>
    /// Used once a player has been found: after the message the dialogue ends with false.
    /// </summary>
    private void ShowFailure(ulong code) => ShowRefusal(code, () => _Linker.OnClosePopup?.Invoke(false));

    /// <summary>Says why nobody was taken over.</summary>
    private void ShowRefusal(ulong code, Action? then)
    {
        // Too many failed tries get the same text as a wrong entry. Every other code is shown as a
        // communication error.
        if (code is ERROR_CODE_INPUT_INVALID or ERROR_CODE_FAILED_LIMIT_OVER)
            Tell("パスワード連携エラーPU[パスワードを使う：NG：不一致]_PUタイトル", "パスワード連携エラーPU[パスワードを使う：NG：不一致]_説明文言", then);
        else
            Tell("アカウント連携エラーPU[連携結果：NG　通信エラー]_PU名", "アカウント連携エラーPU[連携結果：NG　通信エラー]_説明文", then);
    }

    private void _ShowInheritedPopup() => Tell("データ連携済PU連携[現行データ引継]_PUタイトル", "データ連携済PU連携[現行データ引継]_説明文言", () => _Linker.OnClosePopup?.Invoke(false));

    private void _ShowPCUSerInheritPopup() =>
        Tell("パスワード連携エラーPU[パスワードを使う：NG：Ptg間]_PUタイトル", "パスワード連携エラーPU[パスワードを使う：NG：Ptg間]_説明文言", () => _Linker.OnClosePopup?.Invoke(false));

    /// <summary>
    /// A null follow-up means that nothing more is started after the message.
    /// </summary>
    private void Tell(string title, string body, Action? then = null) => _Linker.ShowInheritCommonPopupAction?.Invoke(InheritCommonPopupLinkerModel.Of(title, body, then));
}
