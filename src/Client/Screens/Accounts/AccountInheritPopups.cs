/*
 * Holds the popups of the account dialogue, each made of a linker with data and callbacks, a view
 * model with labels and tap actions, and a controller that fills the second from the first and
 * shows it. All controllers but the one for the first question before a cut pass _ShowPopup the
 * step that follows a cancel; their buttons replace it through _GoOn, so the next step starts once
 * the popup has closed. That first question goes by the popup's numeric answer instead. Work on an
 * account runs through OutsideAccount.Of(platform), which reports success or failure by callback
 * while the popup is still open.
 */
using Clubroom.Client.Screens.Profile;
using static Clubroom.Client.Screens.Accounts.AccountInheritContentController;

namespace Clubroom.Client.Screens.Accounts;

public sealed class AccountInheritNoticePopupLinker : PopupLinkerModelBase
{
    /// <summary>
    /// Gets the links just fetched from the server, after the notice has closed.
    /// </summary>
    public Action<InheritUserThirdPartiesAccountContent>? OnConfirm;
    public Action? ShowInheritSelectPopup;
}

public sealed class AccountInheritNoticePopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Says what linking an account means, then asks which ones are linked.</summary>
public sealed class AccountInheritNoticePopupController : AccountPopupControllerBase<AccountInheritNoticePopupViewModel, AccountInheritNoticePopupLinker>
{
    protected override void _Action(AccountInheritNoticePopupViewModel viewModel, AccountInheritNoticePopupLinker? args)
    {
        // The tap only sends the request. The notice stays open until the links arrive, and _GoOn
        // then swaps the cancel step for OnConfirm before it closes the popup.
        viewModel.OkButton = () => _Api(new UserGetThirdPartiesAccountGet(), (links, _) => _GoOn(viewModel, () => args!.OnConfirm?.Invoke(links)));
        _ShowPopup(viewModel, args!, args!.ShowInheritSelectPopup);
    }
}

public sealed class AccountInheritSelectPopupLinker : PopupLinkerModelBase
{
    public InheritUserThirdPartiesAccountContent UserThirdPartiesAccountContent = new();

    /// <summary>Told the account, the player to whom it leads, and the one who asks.</summary>
    public Action<string, InheritUserParam, InheritUserParam>? Success;

    /// <summary>
    /// AuthFailure also covers a login token that couldn't be had; ApiFailure comes only from the
    /// lookup. ShowInheritSelectPopup follows a cancel.
    /// </summary>
    public Action? AuthFailure, ApiFailure, ShowInheritSelectPopup;

    /// <summary>Runs when the player has been on the social network's page, whatever came of it.</summary>
    public Action? TwitterIntegrate;

    /// <summary>
    /// Called before any lookup or sign-in begins, because the receiver's handling of Success
    /// depends on the platform and state given here.
    /// </summary>
    public Action<PlatformState, InheritState>? OnSelectPlatform;
}

public sealed class AccountInheritSelectPopupViewModel : PopupViewModelBase
{
    public TapAction? TwitterObject, GooglePlayObject, GameCenterObject, SignInWithAppleObject;
    public ViewState TwitterObject_State, GooglePlayObject_State, GameCenterObject_State, SignInWithAppleObject_State;
    public ViewState TwitterCoopIcon_State, GooglePlayCoopIcon_state, GameCenterCoopIcon_state, SignInWithAppleCoopIcon_State;
    public TwitterLoginBrowserPopupController TwitterLoginBrowserPopup = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Asks which account is meant, signs in there and looks up to whom it leads. This device only has the game services.</summary>
public sealed class AccountInheritSelectPopupController : AccountPopupControllerBase<AccountInheritSelectPopupViewModel, AccountInheritSelectPopupLinker>
{
    /// <summary>
    /// Sent as IntegrateType with the request for a login token.
    /// </summary>
    private const int TransferLink = 2;

    protected override void _Action(AccountInheritSelectPopupViewModel viewModel, AccountInheritSelectPopupLinker? args)
    {
        // A missing record is replaced by a new one, so that the reads below don't meet null.
        var links = args!.UserThirdPartiesAccountContent.user_third_parties_account ?? new();
        // Hides three of the four buttons; the state of the Google Play button isn't touched. The
        // tap actions of the hidden ones are still set below.
        viewModel.TwitterObject_State = viewModel.GameCenterObject_State = viewModel.SignInWithAppleObject_State = ViewState.Invisible;
        // The icon marks an account that is linked already, which is one whose id isn't empty.
        viewModel.TwitterCoopIcon_State = ViewStateUtil.IsVisible(links.twitter_id != "");
        viewModel.GooglePlayCoopIcon_state = ViewStateUtil.IsVisible(links.google_play_id != "");
        viewModel.GameCenterCoopIcon_state = ViewStateUtil.IsVisible(links.game_center_id != "");
        viewModel.SignInWithAppleCoopIcon_State = ViewStateUtil.IsVisible(links.apple_id != "");
        // A linked account can be looked up by its stored id. Without one, the player first has to
        // sign in on the web page.
        viewModel.TwitterObject = () =>
        {
            if (links.twitter_id != "")
                LookUp(PlatformState.Twitter, links.twitter_id);
            else
                SignIn();
        };
        // The id may be empty here, unlike in the Twitter case: LookUp then takes the tap as a
        // wish to link.
        viewModel.GooglePlayObject = () => LookUp(PlatformState.GooglePlay, links.google_play_id);
        viewModel.GameCenterObject = () => LookUp(PlatformState.GameCenter, links.game_center_id);
        viewModel.SignInWithAppleObject = () => LookUp(PlatformState.SignInWithApple, links.apple_id);
        _ShowPopup(viewModel, args, args.ShowInheritSelectPopup);

        // Works out the wish from the link itself: an empty id means Integrate, and any other
        // means Segregate. Tapping an account that is already linked thus starts the way to
        // cutting it.
        void LookUp(PlatformState platform, string linkedId)
        {
            args.OnSelectPlatform?.Invoke(platform, linkedId == "" ? InheritState.Integrate : InheritState.Segregate);
            // Each of the three outcomes closes this popup before its callback runs, so the popup
            // that follows doesn't open on top of it.
            OutsideAccount.Of(platform).LookUp(
                linkedId,
                (id, linked, current) => _GoOn(viewModel, () => args.Success?.Invoke(id, linked, current)),
                () => _GoOn(viewModel, args.AuthFailure),
                () => _GoOn(viewModel, args.ApiFailure));
        }

        // Gets a token from the server and opens the login page with it in the browser popup. This
        // popup stays open meanwhile and closes when the browser popup completes or the token
        // request fails.
        void SignIn()
        {
            // Always Integrate, since this is reached only with an empty twitter_id.
            args.OnSelectPlatform?.Invoke(PlatformState.Twitter, InheritState.Integrate);
            _Api(new TwitterCreateGameTokenPost().Body(new() { IntegrateType = TransferLink }), (answer, _) => viewModel.TwitterLoginBrowserPopup.ActionArgs = new()
            {
                url = $"{Define.Twitter.START_INTEGRATE_URL}?GameToken={answer.GameToken}",
                OnComplete = _ => _GoOn(viewModel, args.TwitterIntegrate),
            }, _ => _GoOn(viewModel, args.AuthFailure));
        }
    }
}

/// <summary>What a popup is handed that changes something with an account.</summary>
public abstract class AccountDeedPopupLinkerBase : PopupLinkerModelBase
{
    /// <summary>
    /// OnConfirm runs when the server-side deed has succeeded, not when the button is tapped, so
    /// the receiver may announce the result. ShowInheritAccountSelectPopup is the step after a
    /// cancel.
    /// </summary>
    public Action? OnConfirm, Failure, ShowInheritAccountSelectPopup;
    /// <summary>
    /// Decides which OutsideAccount carries out the deed, so it must be the platform the player
    /// chose.
    /// </summary>
    public PlatformState InheritPlatformState;
}

public sealed class AccountInheritDataPopupLinkerModel : AccountDeedPopupLinkerBase
{
    /// <summary>
    /// Serves the labels only: Link isn't told which player is meant.
    /// </summary>
    public InheritUserParam UserParam = new();
}

public sealed class AccountInheritDataPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public string UserIdLabel = "", UserNameLabel = "", UserRankLabel = "";

    public enum PopupState { Cancel = 0 }
}

/// <summary>Shows the game that is about to be linked.</summary>
public sealed class AccountInheritDataPopupController : AccountPopupControllerBase<AccountInheritDataPopupViewModel, AccountInheritDataPopupLinkerModel>
{
    protected override void _Action(AccountInheritDataPopupViewModel viewModel, AccountInheritDataPopupLinkerModel? args)
    {
        // AccountCard turns the player's data into the texts for the labels.
        var card = new AccountCard(args!.UserParam);
        (viewModel.UserIdLabel, viewModel.UserNameLabel, viewModel.UserRankLabel) = (card.Id, card.Name, card.Rank);
        // The popup remains until Link reports back, and either outcome replaces the cancel step,
        // so a success or failure doesn't also lead back to the selection.
        viewModel.OkButton = () => OutsideAccount.Of(args.InheritPlatformState).Link(() => _GoOn(viewModel, args.OnConfirm), () => _GoOn(viewModel, args.Failure));
        _ShowPopup(viewModel, args, args.ShowInheritAccountSelectPopup);
    }
}

public sealed class AccountInheritRemoveDataPopupLinker : AccountDeedPopupLinkerBase
{
    /// <summary>
    /// Names the account in the TakeOver call. It has to belong to InheritPlatformState.
    /// </summary>
    public string PlatformId = "";

    /// <summary>Who is given up.</summary>
    public InheritUserParam InheritUserParam = new();

    /// <summary>Who comes.</summary>
    public InheritUserParam NextUserParam = new();
}

/// <summary>Shows side by side whose game is given up and whose comes, before the account takes it over.</summary>
public sealed class AccountInheritRemoveDataPopupController : AccountPopupControllerBase<AccountInheritRemoveDataPopupViewModel, AccountInheritRemoveDataPopupLinker>
{
    protected override void _Action(AccountInheritRemoveDataPopupViewModel viewModel, AccountInheritRemoveDataPopupLinker? args)
    {
        // The order matters: first the player who is given up, then the one who comes. Swapped,
        // the popup would show the exchange the wrong way round.
        viewModel.Show(args!.InheritUserParam, args.NextUserParam);
        // TakeOver gets the account's id and neither of the two players shown above, so what the
        // player sees and what is taken over agree only if the caller fills in matching values.
        viewModel.OkButton = () => OutsideAccount.Of(args.InheritPlatformState)
            .TakeOver(args.PlatformId, () => _GoOn(viewModel, args.OnConfirm), () => _GoOn(viewModel, args.Failure));
        _ShowPopup(viewModel, args, args.ShowInheritAccountSelectPopup);
    }
}

/// <summary>
/// Gets its button and Show from the base class, so a change there reaches this popup too.
/// </summary>
public sealed class AccountInheritRemoveDataPopupViewModel : ExchangeOfPlayersViewModel;

public sealed class AccountInheritIntegratedSelectPopupLinker : PopupLinkerModelBase
{
    /// <summary>
    /// OnInherit runs when nothing has been taken over yet, Success when it has been done. A tap on
    /// the take-over button leads to one or the other, or to Failure.
    /// </summary>
    public Action? OnSegregate, OnInherit, OnCancel, Failure, Success;
    public PlatformState InheritPlatformState;
    public string PlatformId = "", TwitterName = "";

    /// <summary>To whom the account leads.</summary>
    public InheritUserParam InheritUserParam = new();

    /// <summary>
    /// The one who asks. Only the name is used, to choose between asking again and taking over at
    /// once.
    /// </summary>
    public InheritUserParam UserParam = new();
}

public sealed class AccountInheritIntegratedSelectPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton, RemoveButton;
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "", LastLoginLabel = "", TwitterNameLabel = "";
    public ViewState AppleContent_State, GameCenterContent_State, GooglePlayContent_State, TwitterContent_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>The account leads to another player already: take them over, or cut that link?</summary>
public sealed class AccountInheritIntegratedSelectPopupController
    : AccountPopupControllerBase<AccountInheritIntegratedSelectPopupViewModel, AccountInheritIntegratedSelectPopupLinker>
{
    protected override void _Action(AccountInheritIntegratedSelectPopupViewModel viewModel, AccountInheritIntegratedSelectPopupLinker? args)
    {
        var card = new AccountCard(args!.InheritUserParam);
        (viewModel.UserIDLabel, viewModel.UserNameLabel, viewModel.UserRankLabel, viewModel.LastLoginLabel) = (card.Id, card.Name, card.Rank, card.LastLogin);
        // At most one of these four contents is visible, the one for the chosen platform. A new
        // platform needs its own line here, or the popup shows none of them.
        viewModel.AppleContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.SignInWithApple);
        viewModel.GameCenterContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.GameCenter);
        viewModel.GooglePlayContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.GooglePlay);
        viewModel.TwitterContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.Twitter);
        viewModel.TwitterNameLabel = $"@{args.TwitterName}";
        viewModel.OkButton = () =>
        {
            // A current player with a name is shown what they give up before anything happens. One
            // with an empty name skips that popup, and the take-over starts on this tap.
            if (args.UserParam.name != "")
                _GoOn(viewModel, args.OnInherit);
            else
                OutsideAccount.Of(args.InheritPlatformState).TakeOver(args.PlatformId, () => _GoOn(viewModel, args.Success), () => _GoOn(viewModel, args.Failure));
        };
        // Cuts nothing yet: it closes the popup and leaves the deed to the next question.
        viewModel.RemoveButton = () => _GoOn(viewModel, args.OnSegregate);
        _ShowPopup(viewModel, args, args.OnCancel);
    }
}

public sealed class AccountInheritSegregateConfirmPopupLinker : PopupLinkerModelBase
{
    /// <summary>
    /// One of the two follows when the popup completes, according to its answer.
    /// </summary>
    public Action? OnConfirm, OnCancel;
    public PlatformState InheritPlatformState;

    /// <summary>Empty if the account is gone there.</summary>
    public string TwitterUserName = "";

    /// <summary>
    /// Only shown here; the link is cut by the popup that follows.
    /// </summary>
    public InheritUserParam InheritUserParam = new();
}

public sealed class AccountInheritSegregateConfirmPopupViewModel : PopupViewModelBase
{
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "", TwitterNameLabel = "";
    public ViewState AppleContent_State, GameCenterContent_State, GooglePlayContent_State, TwitterContent_State, TwitterMissingLabel_State;
    /// <summary>
    /// Each caution is switched together with the content for the same platform, so the warning
    /// fits the account shown.
    /// </summary>
    public ViewState AppleCautionContent_State, GameCenterCautionContent_State, GooglePlayCautionContent_State, TwitterCautionContent_State,
        TwitterMissingCautionContent_State;

    /// <summary>
    /// Ok is compared with the number that the popup hands to OnComplete, so the two must stay
    /// equal.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether a link is to be cut, and says what that means.</summary>
public sealed class AccountInheritSegregateConfirmPopupController : PopupControllerBase<AccountInheritSegregateConfirmPopupViewModel, AccountInheritSegregateConfirmPopupLinker>
{
    protected override void _Action(AccountInheritSegregateConfirmPopupViewModel viewModel, AccountInheritSegregateConfirmPopupLinker? args)
    {
        var card = new AccountCard(args!.InheritUserParam);
        (viewModel.UserIDLabel, viewModel.UserNameLabel, viewModel.UserRankLabel) = (card.Id, card.Name, card.Rank);
        viewModel.AppleContent_State = viewModel.AppleCautionContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.SignInWithApple);
        viewModel.GameCenterContent_State = viewModel.GameCenterCautionContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.GameCenter);
        viewModel.GooglePlayContent_State = viewModel.GooglePlayCautionContent_State = ViewStateUtil.IsVisible(args.InheritPlatformState == PlatformState.GooglePlay);
        // An empty name matters for Twitter alone. Twitter with "" shows the missing label and its
        // caution, Twitter with "abc" shows the usual pair, and Game Center shows neither,
        // whatever the string holds.
        var (isTwitter, isMissing) = (args.InheritPlatformState == PlatformState.Twitter, args.TwitterUserName == "");
        viewModel.TwitterNameLabel = $"@{args.TwitterUserName}";
        viewModel.TwitterContent_State = viewModel.TwitterCautionContent_State = ViewStateUtil.IsVisible(isTwitter && !isMissing);
        viewModel.TwitterMissingLabel_State = viewModel.TwitterMissingCautionContent_State = ViewStateUtil.IsVisible(isTwitter && isMissing);
        // Any answer other than 1 counts as a cancel, so closing the popup in some other way
        // doesn't lead on to the cut. It is set before the popup is shown, so that it's there when
        // the answer comes.
        args.OnComplete = answer => (answer == (int)AccountInheritSegregateConfirmPopupViewModel.PopupState.Ok ? args.OnConfirm : args.OnCancel)?.Invoke();
        _ShowPopup(viewModel, args);
    }
}

public sealed class AccountInheritSegregateReConfirmPopupLinker : AccountDeedPopupLinkerBase
{
    /// <summary>
    /// More than a display value: its user_id goes into the Cut call.
    /// </summary>
    public InheritUserParam InheritUserParam = new();
}

public sealed class AccountInheritSegregateReConfirmPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "";

    public enum PopupState { Cancel = 0 }
}

/// <summary>Asks a second time, then cuts the link.</summary>
public sealed class AccountInheritSegregateReConfirmPopupController
    : AccountPopupControllerBase<AccountInheritSegregateReConfirmPopupViewModel, AccountInheritSegregateReConfirmPopupLinker>
{
    protected override void _Action(AccountInheritSegregateReConfirmPopupViewModel viewModel, AccountInheritSegregateReConfirmPopupLinker? args)
    {
        var card = new AccountCard(args!.InheritUserParam);
        (viewModel.UserIDLabel, viewModel.UserNameLabel, viewModel.UserRankLabel) = (card.Id, card.Name, card.Rank);
        // Cut is told the player to whom the account leads, who needn't be the current one when
        // the dialogue came from the take-over choice. Passing the current player's id there would
        // name the wrong link.
        viewModel.OkButton = () => OutsideAccount.Of(args.InheritPlatformState)
            .Cut(args.InheritUserParam.user_id, () => _GoOn(viewModel, args.OnConfirm), () => _GoOn(viewModel, args.Failure));
        // A cancel goes to the step the linker names, not back to the first question.
        _ShowPopup(viewModel, args, args.ShowInheritAccountSelectPopup);
    }
}
