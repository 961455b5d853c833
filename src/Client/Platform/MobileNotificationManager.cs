using System.Collections;
using Clubroom.Client.Analytics;
using Clubroom.Engine.Window;
using static Define.MobileNotification;

namespace Clubroom.Client.Platform;

/// <summary>
/// Tells players who look elsewhere that stamina or SP is full again. The program has to be running: a desktop keeps no
/// notes for programs that are closed.
/// </summary>
public static class MobileNotificationManager
{
    private static readonly Dictionary<NotificationId, Routine> Pending = [];

    /// <summary>The notes that are still to come.</summary>
    public static IReadOnlyCollection<NotificationId> GetPendingNotifications => Pending.Keys;

    /// <summary>Notes when the player's stamina or SP will be full after this much of it was spent.</summary>
    public static void SendRecoveryNotification(NotificationId id, int consumePoint)
    {
        var seconds = id == NotificationId.Sp ? HeaderInfo.GetSpRecoveryTime(consumePoint) : HeaderInfo.GetStaminaRecoveryTime(consumePoint);
        KpiEvents.Send("notification_recovery", () => new Kpi.NotificationRecovery
        {
            notification_id = (int)id,
            consume_point = consumePoint,
            time_stamp = KpiEvents.TimeStamp,
            fixed_time_stamp = ApiJson.Date(Util.Date.FixedTime),
            delivery_time_second = seconds,
            delivery_time = ApiJson.Date(Util.Date.FixedTime.AddSeconds(Math.Max(0, seconds))),
            is_send_stamina = IsWanted(NotificationId.Stamina) ? 1 : 0,
            is_send_sp = IsWanted(NotificationId.Sp) ? 1 : 0,
        });
        Plan(id, seconds);
    }

    /// <summary>Notes anew when all will be full, by what the server has just told: the program may have been closed since.</summary>
    public static void PlanRecoveryNotifications()
    {
        Plan(NotificationId.Stamina, HeaderInfo.GetStaminaRecoveryTime(0));
        Plan(NotificationId.Sp, HeaderInfo.GetSpRecoveryTime(0));
    }

    /// <summary>Replaces the note of this kind, if the player wants such notes.</summary>
    /// <param name="delay">Seconds from now: the server's clock and this machine's may stand in different time zones.</param>
    public static void SendNotification(NotificationId id, int delay)
    {
        if (!IsWanted(id))
            return;
        CancelPendingNotification(id);
        Pending[id] = Routines.Start(Deliver(id, delay));
    }

    public static void CancelPendingNotification(NotificationId id)
    {
        if (Pending.Remove(id, out var note))
            note.Stop();
    }

    public static void CancelRecoveryNotification() => CancelPendingNotificationAll();

    public static void CancelPendingNotificationAll()
    {
        foreach (var id in Pending.Keys.ToArray())
            CancelPendingNotification(id);
    }

    private static void Plan(NotificationId id, int seconds)
    {
        if (seconds < 1)
            CancelPendingNotification(id);
        else
            SendNotification(id, seconds);
    }

    private static bool IsWanted(NotificationId id) => id == NotificationId.Sp
        ? new LocalDataInterface().Load(LocalDataKeys.LocalNotificationSpRecovery, IS_SEND_SP_RECOVERY)
        : new LocalDataInterface().Load(LocalDataKeys.LocalNotificationStaminaRecovery, IS_SEND_STAMINA_RECOVERY);

    private static IEnumerator Deliver(NotificationId id, int delay)
    {
        yield return Wait.RealSeconds(delay);
        Pending.Remove(id);
        if (id == NotificationId.Sp)
            App.Notify(SP_RECOVERY_TITLE, SP_RECOVERY_BODY);
        else
            App.Notify(STAMINA_RECOVERY_TITLE, STAMINA_RECOVERY_BODY);
    }
}
