/*
 * Leads a player through deleting their game: a popup with the account's data, a caution that must
 * be read and agreed to, the request to the server and a closing message.
 * AccountDeletePopupController drives the chain by setting the ActionArgs of one popup after
 * another, and each step begins only in the callback of the one before. Any answer but Ok in the
 * first two popups ends the chain with nothing deleted. After the deletion the device's own data
 * is cleaned up, and closing the last popup restarts the app.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Board;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Accounts;

public sealed class AccountDeletePopupLinkerModel;

public sealed class AccountDeletePopupViewModel : ViewModelBase
{
    public AccountDeleteCheckPopupController AccountDeleteCheckPopup = new();
    public AccountDeleteCautionPopupController AccountDeleteCautionPopup = new();
    public DefaultPopupContoroller AccountDeleteCompletePopup = new();
}

/// <summary>Deletes the player's game for good, once they have seen what goes and have agreed.</summary>
public sealed class AccountDeletePopupController : Controller<AccountDeletePopupViewModel, AccountDeletePopupLinkerModel>
{
    private AccountDeletePopupViewModel _ViewModel = null!;

    protected override void _Action(AccountDeletePopupViewModel viewModel, AccountDeletePopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        // Only Ok leads on to the caution; any other answer leaves the game untouched.
        viewModel.AccountDeleteCheckPopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                if (answer == (int)AccountDeleteCheckPopupViewModel.PopupState.Ok)
                    _ShowCautionPopup();
            },
        };
    }

    private void _ShowCautionPopup() => _ViewModel.AccountDeleteCautionPopup.ActionArgs = new()
    {
        OnComplete = answer =>
        {
            if (answer == (int)AccountDeleteCautionPopupViewModel.PopupState.Ok)
                _ExecAccountDelete();
        },
    };

    /// <summary>Whoever has signed in with the account of their device does so once more: the server then ends that link, too.</summary>
    private void _ExecAccountDelete() => _Api(new UserGetThirdPartiesAccountGet(), (links, _) =>
    {
        // Either sign of a link is enough to ask for the sign-in: an apple_id on the server's
        // record or the flag kept on the device. With no record and the flag unset, the deletion
        // goes out at once with empty sign-in data. The second callback given to the sign-in also
        // goes on to delete with empty data, so both of its outcomes lead to the request.
        if (links.user_third_parties_account is not { apple_id: not "" } && !_LocalData.Load(LocalDataKeys.UseSignInWithApple, false))
            _ApiAccountDelete(new());
        else
            SignInWithAppleManager.GetNeededForAccountDelete(_ApiAccountDelete, () => _ApiAccountDelete(new()));
    });

    /// <summary>
    /// Sends the deletion along with whatever sign-in data there is. The drafts and the player's
    /// local data are dropped in the request's callback, so nothing on the device goes before the
    /// server has answered.
    /// </summary>
    private void _ApiAccountDelete(SignInWithAppleManager.AccountDeleteData signIn) =>
        _Api(new AccountDeletePost().Body(new() { id_token = signIn.IdToken, auth_code = signIn.AuthCode }), (_, _) =>
        {
            KpiEvents.Send("account_delete", () => new Kpi.AccountDelete { time_stamp = KpiEvents.TimeStamp });
            MyBoardDraft.DropAll();
            PlayerChange.CleanUp();
            _ShowCompletePopup();
        });

    /// <summary>
    /// Whatever the answer, closing this popup restarts the app, since the game that was running no
    /// longer exists.
    /// </summary>
    private void _ShowCompletePopup() => _ViewModel.AccountDeleteCompletePopup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText("[@#サポート_アカウント削除完了_PUタイトル]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText("[@#サポート_アカウント削除完了_PU本文]"),
        OnComplete = _ => _ReBoot(),
    };
}

public sealed class AccountDeleteCheckPopupLinkerModel : PopupLinkerModelBase;

public sealed class AccountDeleteCheckPopupViewModel : PopupViewModelBase
{
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "";
    public string NotesSumLabel = "", FreeNotesSumLabel = "", PaidNotesSumLabel = "";

    /// <summary>
    /// Answers arrive as plain numbers and are compared with these values through a cast, so the
    /// numbers must match what the popup's buttons send.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Shows whose game would go, and how many notes with it.</summary>
public sealed class AccountDeleteCheckPopupController : PopupControllerBase<AccountDeleteCheckPopupViewModel, AccountDeleteCheckPopupLinkerModel>
{
    /// <summary>
    /// Two requests run one after the other, first the account and then the notes. The popup is
    /// shown only in the inner callback, so it never appears with labels that are still empty.
    /// </summary>
    protected override void _Action(AccountDeleteCheckPopupViewModel viewModel, AccountDeleteCheckPopupLinkerModel? args) => _Api(new AccountCheckGet(), (account, _) =>
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            // Read only after the update has called back, so that the player sees the current
            // numbers.
            var (paid, free) = (VirtualMoneyInfo.GetPaidNotesNum(), VirtualMoneyInfo.GetFreeNotesNum());
            (viewModel.UserIDLabel, viewModel.UserNameLabel, viewModel.UserRankLabel) = ($"{account.UserId}", account.UserName, $"{account.Rank}");
            viewModel.NotesSumLabel = Util.NotesPossesion.GetNotesSumColoerText(paid, free);
            viewModel.FreeNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(free);
            viewModel.PaidNotesSumLabel = Util.NotesPossesion.GetNotesColoerText(paid);
            _ShowPopup(viewModel, args);
        }));
}

public sealed class AccountDeleteCautionPopupLinkerModel : PopupLinkerModelBase;

public sealed class AccountDeleteCautionPopupViewModel : PopupViewModelBase
{
    /// <summary>Holds the text that is to be read.</summary>
    public SceneObject? CautionScroll;

    /// <summary>
    /// Two toggles share one place: AgreeToggleDisable stands there until the text has been read,
    /// then AgreeToggle replaces it.
    /// </summary>
    public RvbToggleViewModel AgreeToggle = new(), AgreeToggleDisable = new();
    public ViewState AgreeToggle_ViewState, AgreeToggleDisable_ViewState, OkButton_ViewState;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Says what can't be undone. Only who has seen the end of it can agree.</summary>
public sealed class AccountDeleteCautionPopupController : PopupControllerBase<AccountDeleteCautionPopupViewModel, AccountDeleteCautionPopupLinkerModel>
{
    /// <summary>
    /// The scroll position runs from 1 at the top to 0 at the end. The margin allows for rounding:
    /// 0.0005 counts as the end, 0.01 doesn't.
    /// </summary>
    private const float End = 0.001f;

    protected override void _Action(AccountDeleteCautionPopupViewModel viewModel, AccountDeleteCautionPopupLinkerModel? args)
    {
        // The view model outlives a single showing, so each opening must lock everything again;
        // otherwise an earlier agreement would still stand.
        viewModel.OkButton_ViewState = viewModel.AgreeToggleDisable_ViewState = ViewState.Disable;
        viewModel.AgreeToggle_ViewState = ViewState.Invisible;
        viewModel.AgreeToggleDisable = new();
        // OK follows the toggle both ways: taking the tick away disables the button again.
        viewModel.AgreeToggle = new() { OnValueChange = isOn => viewModel.OkButton_ViewState = ViewStateUtil.IsEnable(isOn) };
        // Watching starts only once the popup is shown, because it needs the scroll view and the
        // sizes of its content and box.
        _ShowPopup(viewModel, args, onShowed: () => Watch(viewModel));
    }

    /// <summary>
    /// Unlocks the agreement once the end of the text is in view. CautionScroll must be set and
    /// must carry a ScrollView with content and viewport, or this throws.
    /// </summary>
    private static void Watch(AccountDeleteCautionPopupViewModel viewModel)
    {
        var scroll = viewModel.CautionScroll!.Get<ScrollView>()!;
        // Puts the text back to its top before the new callback is attached, so this move isn't
        // taken for the player's scrolling.
        scroll.VerticalPosition = 1;
        scroll.ValueChanged = position => Look(position.Y <= End);
        // A text that fits its box never scrolls.
        Look(scroll.Content!.Rect.Size.Y <= scroll.Viewport!.Rect.Size.Y);

        void Look(bool isAtEnd)
        {
            // Once unlocked, the toggle stays so: scrolling back up changes nothing, and reaching
            // the end again causes no further refresh.
            if (!isAtEnd || viewModel.AgreeToggle_ViewState == ViewState.Normal)
                return;
            (viewModel.AgreeToggleDisable_ViewState, viewModel.AgreeToggle_ViewState) = (ViewState.Invisible, ViewState.Normal);
            ViewMono.RefreshAll();
        }
    }
}
