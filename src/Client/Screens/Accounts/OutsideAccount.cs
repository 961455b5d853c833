using Clubroom.Client.Platform;
using static Clubroom.Client.Screens.Accounts.AccountInheritContentController;

namespace Clubroom.Client.Screens.Accounts;

/// <summary>What can be done with one kind of account outside of the game. Each operation ends in exactly one way.</summary>
internal abstract class OutsideAccount
{
    public static OutsideAccount Of(PlatformState kind) => kind switch
    {
        PlatformState.SignInWithApple => new PlatformAccount(),
        PlatformState.Twitter => new SocialNetwork(),
        _ => new GameServices(),
    };

    /// <summary>Signs in, and asks to whom the account leads.</summary>
    /// <param name="knownId">The account that is linked with the player; empty if there is none.</param>
    /// <param name="onFound">Told the account, the player to whom it leads, and the one who asks.</param>
    public abstract void LookUp(string knownId, Action<string, InheritUserParam, InheritUserParam> onFound, Action onNoSignIn, Action onRefused);

    /// <summary>Links the account with the player of this device.</summary>
    public abstract void Link(Action onDone, Action onFailed);

    public abstract void Cut(int userId, Action onDone, Action onFailed);

    /// <summary>Goes on as the player to whom the account leads, from the next login on.</summary>
    public abstract void TakeOver(string accountId, Action onDone, Action onFailed);

    private sealed class GameServices : OutsideAccount
    {
        public override void LookUp(string knownId, Action<string, InheritUserParam, InheritUserParam> onFound, Action onNoSignIn, Action onRefused) =>
            SocialPlatformManager.Auth((isSignedIn, _) =>
            {
                if (isSignedIn)
                    SocialPlatformManager.InheritIndexApi(knownId, onFound, onRefused);
                else
                    onNoSignIn();
            });

        /// <summary>The services keep the player's identity, with which any device that signs in there can go on.</summary>
        public override void Link(Action onDone, Action onFailed) => SocialPlatformManager.Save(IdentityStore.GetUuid(), (isSaved, _) =>
        {
            if (isSaved)
                SocialPlatformManager.IntegrateApi(onDone, onFailed);
            else
                onFailed();
        });

        public override void Cut(int userId, Action onDone, Action onFailed) => SocialPlatformManager.SegregateApi(userId, onDone, onFailed);

        public override void TakeOver(string accountId, Action onDone, Action onFailed) => SocialPlatformManager.Load((identity, _) =>
        {
            if (IdentityStore.TakeOver(identity))
                onDone();
            else
                onFailed();
        });
    }

    /// <summary>Players sign in on a page of the server, which then knows all there is to know.</summary>
    private sealed class SocialNetwork : OutsideAccount
    {
        /// <summary>Only for an account that is linked; any other begins with the sign-in.</summary>
        public override void LookUp(string knownId, Action<string, InheritUserParam, InheritUserParam> onFound, Action onNoSignIn, Action onRefused) => ControllerBase.Main.Api(
            new InheritTwitterIndexSrvnGet(),
            (found, _) => onFound(found.TwitterUserName, new() { user_id = found.UserId, name = found.UserName, lv = found.Rank }, new()),
            _ => onRefused());

        public override void Link(Action onDone, Action onFailed) => ControllerBase.Main.Api(new InheritTwitterSaveAccountPost(), (_, _) => onDone(), _ => onFailed());

        public override void Cut(int userId, Action onDone, Action onFailed) => ControllerBase.Main.Api(new InheritTwitterSegregatePost(), (_, _) => onDone(), _ => onFailed());

        public override void TakeOver(string accountId, Action onDone, Action onFailed) => ControllerBase.Main.Api(
            new InheritTwitterExecuteSrvnPost().Body(new() { Uuid = IdentityStore.GetUuid() }),
            (answer, _) => (IdentityStore.TakeOver(answer.RegisteredUuid) ? onDone : onFailed)(),
            _ => onFailed());
    }

    private sealed class PlatformAccount : OutsideAccount
    {
        public override void LookUp(string knownId, Action<string, InheritUserParam, InheritUserParam> onFound, Action onNoSignIn, Action onRefused) =>
            SignInWithAppleManager.Auth(() => SignInWithAppleManager.InheritIndexApi(onFound, onRefused), onNoSignIn);

        public override void Link(Action onDone, Action onFailed) => SignInWithAppleManager.IntegrateApi(onDone, onFailed);

        public override void Cut(int userId, Action onDone, Action onFailed) => SignInWithAppleManager.SegregateApi(userId, onDone, onFailed);

        public override void TakeOver(string accountId, Action onDone, Action onFailed) => SignInWithAppleManager.InheritExecuteApi(accountId, identity =>
        {
            if (IdentityStore.TakeOver(identity))
                onDone();
            else
                onFailed();
        }, onFailed);
    }
}
