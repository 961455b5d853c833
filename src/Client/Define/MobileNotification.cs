namespace Define;

/// <summary>What the game tells a player who isn't playing.</summary>
public static class MobileNotification
{
    public const bool IS_SEND_STAMINA_RECOVERY = true;
    public const bool IS_SEND_SP_RECOVERY = true;

    public enum NotificationId { Stamina = 1, Sp = 2 }
}
