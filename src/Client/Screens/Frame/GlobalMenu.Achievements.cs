/*
 * Runs a chain of callbacks from sign-in to the visible list, each step starting in the answer to
 * the one before. The ids the server returns are completed on the platform and reported back; then
 * the platform's achieved ids go to the server, whose answer may name more to complete the same
 * way. A platform failure at sign-in, loading or showing ends in the same error popup.
 */
using Clubroom.Client.Platform;

namespace Clubroom.Client.Screens.Frame;

// The list of achievements is the platform's own; before it opens, platform and server learn what only the other one knows.
public sealed partial class GlobalMenuController
{
    private static ISocialPlatform Platform => SocialPlatformManager.Platform;

    private void OpenAchievements() => SocialPlatformManager.Auth((isSignedIn, _) =>
    {
        if (isSignedIn)
            SendMissingAchievements();
        else
            ShowPlatformError();
    });

    private void SendMissingAchievements() => _Api(new AccountAchievementFailureAchievementListGet(), (answer, _) =>
        CompleteAchievements(answer.AchievementIds, () => Platform.LoadAchievements((isLoaded, achieved) =>
        {
            if (isLoaded)
                RecoverAchievements(achieved ?? []);
            else
                ShowPlatformError();
        })));

    private void RecoverAchievements(string[] achieved) =>
        _Api(new AccountAchievementInheritRecoveryPost().Body(new() { AchievedIds = achieved }), (answer, _) =>
        {
            if (answer.AchievedIds is { Length: > 0 } missing)
                CompleteAchievements(missing, ShowAchievements);
            else
                ShowAchievements();
        });

    private void CompleteAchievements(string[] ids, Action then) => SocialPlatformManager.CompleteAchievements(ids, completed =>
        _Api(new AccountAchievementCompletePost().Body(new() { AchievementIds = completed }), (_, _) => then()));

    private void ShowAchievements()
    {
        // Has to be set before the list is asked for: it is how a platform without a screen of its
        // own reaches this menu's popup.
        NativeSocialPlatform.AchievementList = done => _ViewModel.AchievementListPopup.ActionArgs = new() { Done = done };
        Platform.ShowAchievementList(isShown =>
        {
            if (!isShown)
                ShowPlatformError();
        });
    }

    private void ShowPlatformError() => _ViewModel.PlatformErrorPopup.ActionArgs = new();
}
