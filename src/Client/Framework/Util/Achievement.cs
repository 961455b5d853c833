using Clubroom.Client.Platform;

namespace Util;

/// <summary>What the game and the platform's game services tell each other about achievements.</summary>
public static class Achievement
{
    /// <summary>Signs in at the title, unless that has failed or was refused before.</summary>
    public static void AuthTitle(Action? onComplete = null)
    {
        var local = new LocalDataInterface();
        if (local.Load(LocalDataKeys.SocialPlatformNotAsk, false))
        {
            onComplete?.Invoke();
            return;
        }
        SocialPlatformManager.Auth((isSignedIn, _) =>
        {
            if (!isSignedIn)
                local.Save(LocalDataKeys.SocialPlatformNotAsk, true);
            onComplete?.Invoke();
        });
    }

    /// <summary>Has the title ask again.</summary>
    public static void EnableAuthTitle() => new LocalDataInterface().Save(LocalDataKeys.SocialPlatformNotAsk, false);
}
