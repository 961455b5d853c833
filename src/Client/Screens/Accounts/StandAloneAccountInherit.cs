/*
 * Leads a player through linking an outside account, cutting such a link, or taking over the game
 * that an account leads to. AccountInheritController steers: it hands each popup its ActionArgs,
 * and the popup answers through the callbacks in them. A player comes by way of notice and
 * selection, or the caller brings a finished sign-in; both ways meet in GoOn. The choice and both
 * players lie in the controller's fields, which are read when a popup's arguments are built and so
 * must be filled before. A takeover clears local data and ends in a reboot; linking and cutting
 * only end in a message.
 */
using Link = Clubroom.Client.Screens.Accounts.AccountInheritContentController;

namespace Clubroom.Client.Screens.Accounts;

public sealed class AccountInheritLinker
{
    /// <summary>
    /// Normal starts from the notice and leaves the other fields unread. Title goes straight to
    /// GoOn, so the caller has to fill them.
    /// </summary>
    public AccountInheritCaller Caller;
    public AccountInheritController.PlatformState PlatformState;
    public AccountInheritController.InheritState InheritState;
    public string PlatformId = "";
    public InheritUserParam InheritUserParam = new(), UserParam = new();

    public enum AccountInheritCaller { Normal = 0, Title = 1 }
}

public sealed class AccountInheritViewModel : ViewModelBase
{
    public AccountInheritNoticePopupController AINoticePopup = new();
    public AccountInheritSelectPopupController AISelectPopup = new();
    public AccountInheritSegregateConfirmPopupController AISegregateConfirmPopup = new();
    public AccountInheritSegregateReConfirmPopupController AISegregateReConfirmPopup = new();
    public AccountInheritIntegratedSelectPopupController AIIntegratedSelectPopup = new();
    public AccountInheritRemoveDataPopupController AIRemoveDataPopup = new();
    public AccountInheritIntegrateNoticePopupController AIIntegrateNoticePopup = new();
    public AccountInheritIntegrateDataPopupController AIIntegrateDataPopup = new();
    public AccountInheritCompletePopupController AICompletePopup = new();
    public AccountInheritFailurePopupController AIFailurePopup = new();
    public AccountInheritAccountInvalidSegregatePopupController AIAccountInvalidSegregatePopup = new();
}

/// <summary>The road of outside accounts for a screen that has no results of its own to show. So far only a sample opens it.</summary>
public sealed class AccountInheritController : Controller<AccountInheritViewModel, AccountInheritLinker>
{
    private AccountInheritViewModel _ViewModel = null!;
    /// <summary>
    /// The popups' callbacks for success and failure don't carry platform or direction, so both
    /// have to be stored here before one of them runs.
    /// </summary>
    private PlatformState _PlatformState;
    private InheritState _InheritState;
    private string _PlatformId = "";
    /// <summary>
    /// The player that the outside account leads to, and the current one. A user_id of 0 in the
    /// first counts as an account that leads to nobody.
    /// </summary>
    private InheritUserParam _InheritUserParam = new(), _UserParam = new();
    /// <summary>
    /// Kept so that a cancelled popup can return to the selection without passing the notice again.
    /// _ShowAuthFailure also takes the user id from here.
    /// </summary>
    private InheritUserThirdPartiesAccountContent _links = new();

    /// <summary>
    /// The numbers matter: the other road counts the same services from one higher, and the code
    /// converts by adding or taking 1.
    /// </summary>
    public enum PlatformState { Twitter = 0, GameCenter = 1, GooglePlay = 2, SignInWithApple = 3 }

    /// <summary>
    /// The state that comes from the selection popup is cast straight to this type, so the numbers
    /// have to agree with those used there.
    /// </summary>
    public enum InheritState { Inherit = 0, Integrate = 1, Segregate = 2 }

    /// <summary>The kind of account as the popups of the other road count it.</summary>
    private Link.PlatformState Kind => KindOf(_PlatformState);

    /// <summary>
    /// GooglePlay, for example, is 2 here and becomes 3 there. OnSelectPlatform goes the other way
    /// with platform - 1, so a new service needs matching places in both enums.
    /// </summary>
    internal static Link.PlatformState KindOf(PlatformState platform) => (Link.PlatformState)(platform + 1);

    protected override void _Action(AccountInheritViewModel viewModel, AccountInheritLinker? args)
    {
        _ViewModel = viewModel;
        if (args!.Caller == AccountInheritLinker.AccountInheritCaller.Normal)
        {
            viewModel.AINoticePopup.ActionArgs = new() { OnConfirm = _ShowSelect };
            return;
        }
        (_PlatformState, _InheritState, _PlatformId, _InheritUserParam, _UserParam) = (args.PlatformState, args.InheritState, args.PlatformId, args.InheritUserParam, args.UserParam);
        GoOn();
    }

    private void _ShowSelect(InheritUserThirdPartiesAccountContent links)
    {
        _links = links;
        // OnSelectPlatform has to come before Success or AuthFailure: GoOn and _ShowAuthFailure
        // both branch on the direction that it stores.
        _ViewModel.AISelectPopup.ActionArgs = new()
        {
            UserThirdPartiesAccountContent = links,
            OnSelectPlatform = (platform, state) => (_PlatformState, _InheritState) = ((PlatformState)(platform - 1), (InheritState)state),
            Success = (id, linked, current) =>
            {
                (_PlatformId, _InheritUserParam, _UserParam) = (id, linked, current);
                GoOn();
            },
            AuthFailure = _ShowAuthFailure,
            ApiFailure = ShowFailure,
        };
    }

    private void ShowSelectAgain() => _ShowSelect(_links);

    /// <summary>
    /// Inherit matches neither branch and opens nothing. A takeover is reached through Integrate
    /// instead, once the account turns out to lead to another player.
    /// </summary>
    private void GoOn()
    {
        if (_InheritState == InheritState.Segregate)
            _ShowSegregateConfirm();
        else if (_InheritState == InheritState.Integrate)
            _ShowIntegrateNotice();
    }

    /// <summary>
    /// A linked player with an id, say 42, means that one of two games must be chosen; with 0 the
    /// account is free and the current game can be linked to it. This is decided when the arguments
    /// are built, not when the player confirms.
    /// </summary>
    private void _ShowIntegrateNotice() => _ViewModel.AIIntegrateNoticePopup.ActionArgs = new()
    {
        OnConfirm = _InheritUserParam.user_id != 0 ? _ShowIntegratedSelect : _ShowIntegrateData,
        OnCancel = ShowSelectAgain,
    };

    /// <summary>
    /// Passes the platform in this controller's own counting, because the popup converts it with
    /// KindOf itself. Passing Kind here would shift it twice.
    /// </summary>
    private void _ShowIntegrateData() => _ViewModel.AIIntegrateDataPopup.ActionArgs = new()
    {
        UserParam = _UserParam,
        InheritPlatformState = _PlatformState,
        OnConfirm = () => ShowComplete("連携しました", "サインインすれば、いつでもつづきから遊べます。"),
        Failure = ShowFailure,
    };

    /// <summary>
    /// Three ways lead on from here: OnSegregate asks again before the link is cut, OnInherit warns
    /// of the data that goes, and Success means that the takeover is already done.
    /// </summary>
    private void _ShowIntegratedSelect() => _ViewModel.AIIntegratedSelectPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        UserParam = _UserParam,
        PlatformId = _PlatformId,
        InheritPlatformState = Kind,
        OnSegregate = _ShowSegregateReConfirm,
        OnInherit = _ShowRemoveData,
        Success = _ShowInheritComplete,
        Failure = ShowFailure,
        OnCancel = ShowSelectAgain,
    };

    /// <summary>
    /// The two players change places here: InheritUserParam gets the current one, whose game is
    /// given up, and NextUserParam the one that takes over.
    /// </summary>
    private void _ShowRemoveData() => _ViewModel.AIRemoveDataPopup.ActionArgs = new()
    {
        PlatformId = _PlatformId,
        InheritPlatformState = Kind,
        InheritUserParam = _UserParam,
        NextUserParam = _InheritUserParam,
        OnConfirm = _ShowInheritComplete,
        Failure = ShowFailure,
    };

    /// <summary>
    /// First of two questions before a link is cut. Only this one leads back to the selection on a
    /// cancel.
    /// </summary>
    private void _ShowSegregateConfirm() => _ViewModel.AISegregateConfirmPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        InheritPlatformState = Kind,
        OnConfirm = _ShowSegregateReConfirm,
        OnCancel = ShowSelectAgain,
    };

    /// <summary>
    /// Reached from the first question and also from the choice between two games. Local data
    /// stays, since the player on this device remains the same.
    /// </summary>
    private void _ShowSegregateReConfirm() => _ViewModel.AISegregateReConfirmPopup.ActionArgs = new()
    {
        InheritUserParam = _InheritUserParam,
        InheritPlatformState = Kind,
        OnConfirm = () => ShowComplete("連携を解除しました", "いまのデータは、この端末でこのまま遊べます。"),
        Failure = ShowFailure,
    };

    /// <summary>Who can no longer sign in to a linked account may cut the link without it.</summary>
    private void _ShowAuthFailure()
    {
        // Linking needs a working sign-in, so here a failed one simply ends the attempt.
        if (_InheritState != InheritState.Segregate)
        {
            ShowFailure();
            return;
        }
        // The failed sign-in has brought no account id, so the link is named by the user id from
        // the selection's content. That content must hold an account, or this line throws.
        _ViewModel.AIAccountInvalidSegregatePopup.ActionArgs = new()
        {
            PopupTitle = "アカウントの認証失敗",
            PopupText = "アカウントの認証に失敗しました。\n現在の連携を解除しますか？",
            UserId = _links.user_third_parties_account!.user_id,
            InheritPlatformState = _PlatformState,
            OnConfirm = () => ShowComplete("連携を解除しました", "いまのデータは、この端末でこのまま遊べます。"),
            Failure = ShowFailure,
        };
    }

    private void _ShowInheritComplete()
    {
        // Clears before the message is shown, not when it is closed: if the game is killed in
        // between, nothing of the former player is left. PlayerId goes too, so NoteLogin finds
        // none at the next login and doesn't clear a second time.
        PlayerChange.CleanUp();
        ShowComplete("引き継ぎが完了しました", "タイトルから、つづきを遊べます。", "タイトルへ", _ReBoot);
    }

    /// <summary>
    /// Without onClose the player just stays on the screen; the takeover passes _ReBoot and a
    /// button text that says so.
    /// </summary>
    private void ShowComplete(string title, string text, string button = "とじる", Action? onClose = null) =>
        _ViewModel.AICompletePopup.ActionArgs = new() { PopupTitle = title, PopupText = text, PopupButtonText = button, OnClose = onClose };

    /// <summary>
    /// One message for all failures. It promises that no data has changed, so a new caller must be
    /// able to keep that promise.
    /// </summary>
    private void ShowFailure() => _ViewModel.AIFailurePopup.ActionArgs = new() { PopupTitle = "うまくいきませんでした", PopupText = "データは、なにも変わっていません。" };
}

public sealed class AccountInheritIntegrateNoticePopupLinker : PopupLinkerModelBase
{
    public Action? OnConfirm, OnCancel;
}

public sealed class AccountInheritIntegrateNoticePopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0, Confirm = 1 }
}

/// <summary>Asks before an account is linked.</summary>
public sealed class AccountInheritIntegrateNoticePopupController : PopupControllerBase<AccountInheritIntegrateNoticePopupViewModel, AccountInheritIntegrateNoticePopupLinker>
{
    protected override void _Action(AccountInheritIntegrateNoticePopupViewModel viewModel, AccountInheritIntegrateNoticePopupLinker? args)
    {
        // Any answer other than Confirm counts as a cancel, including Close, which is 0. An action
        // that wasn't given is skipped.
        args!.OnComplete = answer => (answer == (int)AccountInheritIntegrateNoticePopupViewModel.PopupState.Confirm ? args.OnConfirm : args.OnCancel)?.Invoke();
        _ShowPopup(viewModel, args);
    }
}

public sealed class AccountInheritIntegrateDataPopupLinker : PopupLinkerModelBase
{
    public Action? OnConfirm, Failure;
    public AccountInheritController.PlatformState InheritPlatformState;
    public InheritUserParam UserParam = new();
}

public sealed class AccountInheritIntegrateDataPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public string PlayerIDLabel = "", PlayerNameLabel = "", PlayerLevelLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>Shows the game that is about to be linked.</summary>
public sealed class AccountInheritIntegrateDataPopupController : AccountPopupControllerBase<AccountInheritIntegrateDataPopupViewModel, AccountInheritIntegrateDataPopupLinker>
{
    protected override void _Action(AccountInheritIntegrateDataPopupViewModel viewModel, AccountInheritIntegrateDataPopupLinker? args)
    {
        var card = new AccountCard(args!.UserParam);
        (viewModel.PlayerIDLabel, viewModel.PlayerNameLabel, viewModel.PlayerLevelLabel) = (card.Id, card.Name, card.Rank);
        // The outside account is looked up only when the button is pressed. Link gets two
        // callbacks and so reports its result later or at once; both pass through _GoOn with this
        // popup's view model.
        viewModel.OkButton = () => OutsideAccount.Of(AccountInheritController.KindOf(args.InheritPlatformState))
            .Link(() => _GoOn(viewModel, args.OnConfirm), () => _GoOn(viewModel, args.Failure));
        // The linker has no action for a player who leaves without linking, hence the null.
        _ShowPopup(viewModel, args, null);
    }
}

public sealed class AccountInheritCompletePopupLinker : OutcomePopupLinkerBase
{
    public string PopupButtonText = "";
}

public sealed class AccountInheritCompletePopupViewModel : OutcomePopupViewModelBase
{
    public string CloseLabel = "";
}

/// <summary>Tells that it has worked.</summary>
public sealed class AccountInheritCompletePopupController : OutcomePopupControllerBase<AccountInheritCompletePopupViewModel, AccountInheritCompletePopupLinker>
{
    protected override void _Action(AccountInheritCompletePopupViewModel viewModel, AccountInheritCompletePopupLinker? args)
    {
        // Set before the base takes over, so that the label is there by the time the popup is set
        // up.
        viewModel.CloseLabel = args!.PopupButtonText;
        base._Action(viewModel, args);
    }
}

public sealed class AccountInheritFailurePopupLinker : OutcomePopupLinkerBase;
public sealed class AccountInheritFailurePopupViewModel : OutcomePopupViewModelBase;

/// <summary>Tells that it hasn't.</summary>
public sealed class AccountInheritFailurePopupController : OutcomePopupControllerBase<AccountInheritFailurePopupViewModel, AccountInheritFailurePopupLinker>;

public sealed class AccountInheritAccountInvalidSegregatePopupLinker : PopupLinkerModelBase
{
    public string PopupTitle = "", PopupText = "";
    public AccountInheritController.PlatformState InheritPlatformState;
    /// <summary>
    /// Whose link is cut. Cut works with this id instead of an account id from a sign-in.
    /// </summary>
    public int UserId;
    public Action? OnConfirm, OnClose, Failure;
}

public sealed class AccountInheritAccountInvalidSegregatePopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public string TitleLabel = "", BodyLabel = "";

    public enum PopupState { Cancel = 0 }
}

/// <summary>Offers to cut the link with an account to which nobody can sign in.</summary>
public sealed class AccountInheritAccountInvalidSegregatePopupController
    : AccountPopupControllerBase<AccountInheritAccountInvalidSegregatePopupViewModel, AccountInheritAccountInvalidSegregatePopupLinker>
{
    protected override void _Action(AccountInheritAccountInvalidSegregatePopupViewModel viewModel, AccountInheritAccountInvalidSegregatePopupLinker? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.PopupTitle, args.PopupText);
        viewModel.OkButton = () => OutsideAccount.Of(AccountInheritController.KindOf(args.InheritPlatformState))
            .Cut(args.UserId, () => _GoOn(viewModel, args.OnConfirm), () => _GoOn(viewModel, args.Failure));
        // OnClose is handed over separately from the results of the cut; _ShowAuthFailure leaves
        // it empty.
        _ShowPopup(viewModel, args, args.OnClose);
    }
}
