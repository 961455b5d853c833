namespace RvAppBase;

/// <summary>What the sign-in with the device's own account gives.</summary>
public sealed record PlatformSignIn(string IdToken, string AuthCode);

/// <summary>
/// Signs players in with the account of their device, and links the game with it. Only the other phone platform has such a
/// sign-in; wherever there is none, it fails.
/// </summary>
public static class SignInWithAppleManager
{
    private static PlatformSignIn? _signIn;

    /// <summary>Asks the player to sign in, and gives nothing if that fails; none where the device has no such sign-in.</summary>
    public static Action<Action<PlatformSignIn?>>? Service { get; set; }

    public static bool CanUserSIWA() => Service is not null;

    public static void Auth(Action successCallback, Action failedCallback)
    {
        if (Service is null)
        {
            Log.Warning("Auth Error : SignInWithAppleManager not initilaize or This Device is not iOS13.");
            failedCallback();
            return;
        }
        Service(signIn =>
        {
            _signIn = signIn;
            (signIn is null ? failedCallback : successCallback)();
            ViewMono.RefreshAll();
        });
    }

    public static void Logout() => _signIn = null;

    /// <summary>A deletion needs a fresh sign-in.</summary>
    public static void GetNeededForAccountDelete(Action<AccountDeleteData> onComplete, Action onFailed) =>
        Auth(() => onComplete(new() { IdToken = _signIn!.IdToken, AuthCode = _signIn.AuthCode }), onFailed);

    /// <param name="successCallback">Told the account, the player to whom it leads, and the one who asks.</param>
    public static void InheritIndexApi(Action<string, InheritUserParam, InheritUserParam> successCallback, Action failedCallback) => WhenSignedIn(signIn => ControllerBase.Main.Api(
        new InheritAppleIndexPost().Body(new() { id_token = signIn.IdToken }),
        (found, _) => successCallback(found.apple_id, found.inherit_user_param!, found.user_param!),
        LogoutThen(failedCallback)), failedCallback);

    public static void IntegrateApi(Action successCallBack, Action failedCallBack) => WhenSignedIn(signIn => ControllerBase.Main.Api(
        new UserIntegrateAppleAccountPost().Body(new() { id_token = signIn.IdToken }),
        (links, _) => (links.user_third_parties_account!.apple_id == "" ? failedCallBack : successCallBack)(),
        LogoutThen(failedCallBack)), failedCallBack);

    public static void SegregateApi(int userId, Action successCallBack, Action failedCallBack) => ControllerBase.Main.Api(
        new UserSegregateAppleAccountPost().Body(new() { user_id = userId }),
        (links, _) => (links.user_third_parties_account!.apple_id == "" ? successCallBack : failedCallBack)(),
        _ => failedCallBack());

    /// <param name="successCallBack">Told the identity with which the player can go on here.</param>
    public static void InheritExecuteApi(string platformId, Action<string> successCallBack, Action failedCallBack) => ControllerBase.Main.Api(
        new InheritAppleExecutePost().Body(new() { uuid = IdentityStore.GetUuid(), apple_id = platformId }),
        (answer, _) => successCallBack(answer.registered_uuid),
        _ => failedCallBack());

    private static void WhenSignedIn(Action<PlatformSignIn> then, Action failedCallback)
    {
        if (_signIn is { } signIn)
            then(signIn);
        else
            Auth(() => then(_signIn!), failedCallback);
    }

    private static Action<RvbExceptionModel> LogoutThen(Action next) => error =>
    {
        Log.Warning($"Sign in with Apple Error : {error.Code}");
        Logout();
        next();
    };

    public sealed class AccountDeleteData
    {
        public string IdToken = "", AuthCode = "";
    }
}
