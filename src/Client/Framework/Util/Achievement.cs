using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Accounts;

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
            InheritParam.IsLogin = isSignedIn;
            if (!isSignedIn)
                local.Save(LocalDataKeys.SocialPlatformNotAsk, true);
            onComplete?.Invoke();
        });
    }

    /// <summary>The ids by which the game services know achievements; those without a row are left out.</summary>
    /// <param name="ids">By their order in the table.</param>
    public static string[] GetAchievementIdsIntToStrings(int[]? ids) =>
        [.. (ids ?? []).Select(id => MasterUtil.GetTable<MstAchievementMissions>().FirstOrDefault(row => row.orderNo == id)?.androidId).OfType<string>()];

    public static int[] GetAchievementIdsStringToInts(string[]? ids) =>
        [.. (ids ?? []).Select(id => MasterUtil.GetTable<MstAchievementMissions>().FirstOrDefault(row => row.androidId == id)).OfType<MstAchievementMissions>().Select(row => (int)row.orderNo)];

    /// <summary>Has the title ask again.</summary>
    public static void EnableAuthTitle() => new LocalDataInterface().Save(LocalDataKeys.SocialPlatformNotAsk, false);
}
