/*
 * Holds a switch, a title, a body and an id for each of two notices: stamina is full, SP is full.
 */
namespace Define;

/// <summary>What the game tells a player who isn't playing.</summary>
public static class MobileNotification
{
    public const bool IS_SEND_STAMINA_RECOVERY = true;
    public const bool IS_SEND_SP_RECOVERY = true;

    public const string STAMINA_RECOVERY_TITLE = "スタミナ回復";
    public const string STAMINA_RECOVERY_BODY = "スタミナが最大まで回復しました。";
    public const string SP_RECOVERY_TITLE = "SP回復";
    public const string SP_RECOVERY_BODY = "SPが最大まで回復しました。";

    /// <summary>
    /// Numbered from 1, so the enum's default value 0 names neither notice.
    /// </summary>
    public enum NotificationId { Stamina = 1, Sp = 2 }
}
