namespace Define;

/// <summary>What every record of the analytics carries, and the choices that its fields name.</summary>
public static class Kpi
{
    public const string PF_ANDROID = "GooglePlay";
    public const string DEVICE_NATIVE = "native";
    public const string DEVICE2_NATIVE = "sp";
    public const string DOMAIN = "general";
    public const string APP_ID_ANDROID = "clubroom";
    public const string MERGE_ID = "100";
    public const string GAME_ID = "100000";

    public enum FriendActionType { Request = 1, Accept = 2, Reject = 3, Remove = 4 }

    public enum StaminaSpType { Stamina = 1, Sp = 2 }

    public enum MissionType { Daily = 1, Weekly = 2, Normal = 3, Event = 4, Beginner = 5 }
}
