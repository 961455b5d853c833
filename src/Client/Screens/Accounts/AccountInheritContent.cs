/*
 * Runs the dialogue that links an outside account to the current player, cuts a link, or takes
 * over the player to whom an account leads. Each step is started by giving a popup new ActionArgs,
 * with the possible next steps handed in as callbacks, so whatever later steps need is kept in the
 * controller's fields. The selection popup has to call Choose before it reports to Decide, since
 * Decide picks the branch by the state that Choose stored. Messages go out through the linker, and
 * their follow-ups either return to the selection or end the dialogue with OnClosePopup.
 */
using Clubroom.Client.Analytics;

namespace Clubroom.Client.Screens.Accounts;

public sealed class AccountInheritContentLinkerModel
{
    /// <summary>
    /// Read when a link has been made: with Title, the badge isn't hidden.
    /// </summary>
    public InheritContentType ContentType;
    /// <summary>
    /// Tell depends on this. If it is null, no message goes out, and the follow-up packed into the
    /// message is dropped with it, so the dialogue stops there.
    /// </summary>
    public Action<InheritCommonPopupLinkerModel>? ShowInheritCommonPopupAction;
    /// <summary>
    /// Runs when the player closes the notice or the selection without going on.
    /// </summary>
    public Action? ShowInheritSelectPopup;

    /// <summary>Told whether an account was linked.</summary>
    public Action<bool>? OnClosePopup;

    public Action? HideInheritBadgeAction;

    public enum InheritContentType { Normal = 0, Title = 1 }
}

public sealed class AccountInheritContentViewModel : ViewModelBase
{
    public AccountInheritNoticePopupController AINoticePopup = new();
    public AccountInheritSelectPopupController AISelectPopup = new();
    public AccountInheritDataPopupController AIInheritDataPopup = new();
    public AccountInheritSegregateConfirmPopupController AISegregateConfirmPopup = new();
    public AccountInheritSegregateReConfirmPopupController AISegregateReConfirmPopup = new();
    public AccountInheritIntegratedSelectPopupController AIIntegratedSelectPopup = new();
    public AccountInheritRemoveDataPopupController AIRemoveDataPopup = new();
    public TwitterUpdateConfirmPopupController TwitterUpdateConfirmPopup = new();
    public TwitterInheritErrorPopupController TwitterInheritErrorPopup = new();
}

/// <summary>The road of accounts outside of the game: to link one, to cut its link, or to take over the player to whom it leads.</summary>
public sealed class AccountInheritContentController : Controller<AccountInheritContentViewModel, AccountInheritContentLinkerModel>
{
    /// <summary>
    /// The start that two text keys share; _ShowInheritFailure completes it for the title and for
    /// the body.
    /// </summary>
    private const string CommunicationError = "アカウント連携エラーPU[連携結果：NG　通信エラー]_";

    private AccountInheritContentViewModel _ViewModel = null!;
    private AccountInheritContentLinkerModel _Linker = null!;
    /// <summary>
    /// Holds 0, which no member has, until Choose runs. The popups that act on an account read it
    /// afterwards.
    /// </summary>
    private PlatformState _PlatformState;
    private InheritState _InheritState;
    /// <summary>
    /// Decide puts the same string in both. For a platform other than Twitter the name therefore
    /// holds that platform's id, and the popups keep its label hidden.
    /// </summary>
    private string _PlatformId = "", _TwitterUserName = "";
    /// <summary>
    /// First the player to whom the account leads, then the one who asks. A user_id of 0 in the
    /// first means that the account leads to nobody.
    /// </summary>
    private InheritUserParam _InheritUserParam = new(), _UserParam = new();
    /// <summary>
    /// The links last received, kept so that a cancel can show the selection again without a
    /// request.
    /// </summary>
    private InheritUserThirdPartiesAccountContent _UserThirdPartiesAccountContent = new();

    /// <summary>
    /// The numbers are sent to analytics and the member names become part of text keys in InText,
    /// so changing either changes more than this code.
    /// </summary>
    public enum PlatformState { Twitter = 1, GameCenter = 2, GooglePlay = 3, SignInWithApple = 4 }

    /// <summary>
    /// The number goes to analytics as set_action.
    /// </summary>
    public enum InheritState { Inherit = 0, Integrate = 1, Segregate = 2 }

    /// <summary>
    /// The args must not be null: the linker is read at once and again by later steps.
    /// </summary>
    protected override void _Action(AccountInheritContentViewModel viewModel, AccountInheritContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.AINoticePopup.ActionArgs = new()
        {
            OnConfirm = _ShowSelect,
            ShowInheritSelectPopup = _Linker.ShowInheritSelectPopup,
        };
    }

    /// <summary>
    /// The links are stored first because ShowSelectAgain passes the stored ones back in here.
    /// </summary>
    private void _ShowSelect(InheritUserThirdPartiesAccountContent links)
    {
        _UserThirdPartiesAccountContent = links;
        _ViewModel.AISelectPopup.ActionArgs = new()
        {
            UserThirdPartiesAccountContent = links,
            OnSelectPlatform = Choose,
            Success = Decide,
            TwitterIntegrate = AskForTwitter,
            AuthFailure = _ShowAuthFailure,
            ApiFailure = _ShowInheritFailure,
            ShowInheritSelectPopup = _Linker.ShowInheritSelectPopup,
        };
    }

    private void ShowSelectAgain() => _ShowSelect(_UserThirdPartiesAccountContent);

    private void Choose(PlatformState platform, InheritState state)
    {
        // Sent when the choice is made, before any sign-in or lookup has ended, so it counts
        // attempts and not successes. Choosing a linked Game Center account sends type 2 and
        // set_action 2; an unlinked Google Play account sends 3 and 1.
        KpiEvents.Send("third_party_account", () => new Kpi.ThirdPartyAccount { type = (int)platform, set_action = (int)state });
        (_PlatformState, _InheritState) = (platform, state);
    }

    /// <summary>Goes on by whether the account leads to anybody yet.</summary>
    private void Decide(string platformId, InheritUserParam linked, InheritUserParam current)
    {
        (_PlatformId, _TwitterUserName, _InheritUserParam, _UserParam) = (platformId, platformId, linked, current);
        // Segregate is tested first, since an account that is to be cut can also come with a
        // nonzero user_id and would otherwise land in the take-over choice. With Integrate, a
        // user_id of 0 leads to linking and any other to that choice.
        if (_InheritState == InheritState.Segregate)
            _ShowSegregateConfirm();
        else if (linked.user_id != 0)
            _ShowIntegratedSelect();
        else
            _ShowInheritData();
    }

    /// <summary>Only the server knows how the sign-in on its page went.</summary>
    private void AskForTwitter() => _ViewModel.TwitterUpdateConfirmPopup.ActionArgs = new()
    {
        ShowIntegratePopupAction = GoOnWithTwitter,
        ShowIntegrateSelectPopupAction = GoOnWithTwitter,
        ShowIntegrateErrorPopupAction = AskForTwitterAgain,
    };

    /// <summary>
    /// The error callback is this method again, so the player can fail and retry as often as they
    /// like. Only a cancel ends the dialogue, with false.
    /// </summary>
    private void AskForTwitterAgain() => _ViewModel.TwitterInheritErrorPopup.ActionArgs = new()
    {
        ShowIntegratePopupAction = GoOnWithTwitter,
        ShowIntegrateSelectPopupAction = GoOnWithTwitter,
        ShowIntegrateErrorPopupAction = AskForTwitterAgain,
        OnCancel = () => _Linker.OnClosePopup?.Invoke(false),
    };

    /// <summary>
    /// Brings the server's status into the form that Decide takes: Target is the player to whom the
    /// account leads, My the one who asks. The state is still Integrate from the sign-in, so a
    /// TargetUserId of 0 goes on to linking.
    /// </summary>
    private void GoOnWithTwitter(InheritTwitterSavedStatusContents status) => Decide(
        status.TwitterUserName,
        new() { user_id = status.TargetUserId, name = status.TargetUserName, lv = status.TargetRank },
        new() { user_id = status.MyUserId, name = status.MyUserName, lv = status.MyRank });

    private void _ShowInheritData() => _ViewModel.AIInheritDataPopup.ActionArgs = new()
    {
        UserParam = _UserParam,
        InheritPlatformState = _PlatformState,
        OnConfirm = _ShowIntegrateComplete,
        Failure = _ShowInheritFailure,
        ShowInheritAccountSelectPopup = ShowSelectAgain,
    };

    /// <summary>
    /// The popup calls Success only when it has done the take-over itself, which it does for a
    /// current player without a name. Otherwise OnInherit asks once more with both players in view.
    /// </summary>
    private void _ShowIntegratedSelect() => _ViewModel.AIIntegratedSelectPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        UserParam = _UserParam,
        InheritPlatformState = _PlatformState,
        PlatformId = _PlatformId,
        TwitterName = _TwitterUserName,
        OnInherit = _ShowRemoveData,
        // Another player's link may be their only way back: it isn't cut without a question.
        OnSegregate = _ShowSegregateReConfirm,
        Success = _ShowInheritComplete,
        Failure = _ShowInheritFailure,
        OnCancel = ShowSelectAgain,
    };

    private void _ShowRemoveData()
    {
        _InheritState = InheritState.Inherit;
        // The names cross here: the popup's InheritUserParam is the player who is given up, which
        // is _UserParam, and NextUserParam is the one who comes.
        _ViewModel.AIRemoveDataPopup.ActionArgs = new()
        {
            PlatformId = _PlatformId,
            InheritPlatformState = _PlatformState,
            InheritUserParam = _UserParam,
            NextUserParam = _InheritUserParam,
            OnConfirm = _ShowInheritComplete,
            Failure = _ShowInheritFailure,
            ShowInheritAccountSelectPopup = ShowSelectAgain,
        };
    }

    private void _ShowSegregateConfirm() => _ViewModel.AISegregateConfirmPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        InheritPlatformState = _PlatformState,
        TwitterUserName = _TwitterUserName,
        OnConfirm = _ShowSegregateReConfirm,
        OnCancel = ShowSelectAgain,
    };

    /// <summary>
    /// Reached from the first question and also straight from the take-over choice. In both cases
    /// the link to be cut is that of _InheritUserParam.
    /// </summary>
    private void _ShowSegregateReConfirm() => _ViewModel.AISegregateReConfirmPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        InheritPlatformState = _PlatformState,
        OnConfirm = _ShowSegregateComplete,
        Failure = _ShowSegregateFailure,
        ShowInheritAccountSelectPopup = ShowSelectAgain,
    };

    /// <summary>
    /// Asks the server for the links again, because the stored ones still contain the account just
    /// cut and the selection would show it as linked.
    /// </summary>
    private void _ShowSegregateComplete() => Tell("アカウント連携解除結果PU[解除結果]_PUタイトル", "アカウント連携解除結果PU[解除結果]_説明文言", () =>
        _Api(new UserGetThirdPartiesAccountGet(), (links, _) => _ShowSelect(links)));

    private void _ShowSegregateFailure() =>
        Tell("アカウント連携解除失敗PU[解除結果]_PUタイトル", "アカウント連携解除失敗PU[解除結果]_説明文言", () => _Linker.OnClosePopup?.Invoke(false));

    private void _ShowInheritComplete()
    {
        // The player has changed by now, so this comes before the message and doesn't depend on
        // how it is answered.
        PlayerChange.CleanUp();
        var message = InheritCommonPopupLinkerModel.Of("データ引継完了PU_PUタイトル", "データ引継完了PU_説明文言");
        // Takes the place of a follow-up: on this path OnClosePopup isn't called.
        message.IsReturnTitle = true;
        _Linker.ShowInheritCommonPopupAction?.Invoke(message);
    }

    private void _ShowInheritFailure() => Tell($"{CommunicationError}PU名", $"{CommunicationError}説明文", ShowSelectAgain);

    /// <summary>
    /// The body key has a half-width colon before the platform, as in "説明文:Twitter", while the
    /// sign-in error uses a full-width one. Apple has one fixed ending for both. The colons must
    /// match the text keys exactly.
    /// </summary>
    private void _ShowIntegrateComplete() => Tell("アカウント連携結果PU[連携結果：OK]_PUタイトル", $"アカウント連携結果PU[連携結果：OK]_説明文{InText(':')}", () =>
    {
        if (_Linker.ContentType != AccountInheritContentLinkerModel.InheritContentType.Title)
            _Linker.HideInheritBadgeAction?.Invoke();
        _Linker.OnClosePopup?.Invoke(true);
    });

    private void _ShowAuthFailure() => Tell(
        "アカウント連携エラーPU[連携結果：NG　サインインエラー]_PUタイトル", $"アカウント連携エラーPU[連携結果：NG　サインインエラー]_説明文言{InText('：')}", ShowSelectAgain);

    /// <summary>The kind of account as the keys of texts name it.</summary>
    private string InText(char colon) => _PlatformState == PlatformState.SignInWithApple ? "：SigninwithApple" : $"{colon}{_PlatformState}";

    private void Tell(string title, string body, Action then) => _Linker.ShowInheritCommonPopupAction?.Invoke(InheritCommonPopupLinkerModel.Of(title, body, then));
}
