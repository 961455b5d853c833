using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Accounts;

/// <summary>
/// Clears away what this device remembers of a player, once another one comes. Settings stay: they belong to the device.
/// So do unsaved boards, which wait for whoever made them to come back.
/// </summary>
public static class PlayerChange
{
    public static void CleanUp()
    {
        var local = new LocalDataInterface();
        local.Delete(
            LocalDataKeys.PlayerId, LocalDataKeys.OpenNoticeTime, LocalDataKeys.OpenAdvanceTicketPu, LocalDataKeys.NotForceOpenAdvanceTicketId,
            LocalDataKeys.AdvIsRestart, LocalDataKeys.AdvRestartStoryType, LocalDataKeys.AdvRestartStoryId, LocalDataKeys.AdvRestartPage,
            LocalDataKeys.AdvRestartIsVoice, LocalDataKeys.AdvRestartFlags, LocalDataKeys.AdvRestartRewards, LocalDataKeys.PracticePauseWave,
            LocalDataKeys.LastSelectStage);
        // The title then offers to fetch everything at once.
        if (Util.Platform.IsIos || Util.Platform.IsEditor)
            local.Save(LocalDataKeys.ShowDownLoadPopup, true);
        MobileNotificationManager.CancelPendingNotificationAll();
        ToastViewModel.Queue.Clear();
        MypageController.ForgetPlayer();
    }

    /// <summary>Also a game that was killed on the way to another player ends up clean.</summary>
    public static void NoteLogin(string playerId)
    {
        var local = new LocalDataInterface();
        if (local.Load(LocalDataKeys.PlayerId, "") is { Length: > 0 } known && known != playerId)
            CleanUp();
        local.Save(LocalDataKeys.PlayerId, playerId);
    }
}
