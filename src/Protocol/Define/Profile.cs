namespace Define;

/// <summary>What profiles say of players, as the server numbers it.</summary>
public static class Profile
{
    public enum TabButtonState
    {
        Work = 0,
        Achieve = 1,
        Result = 2,
    }

    /// <summary>The best places in the whole game.</summary>
    public enum RankEnum
    {
        First = 1,
        Second = 2,
        Third = 3,
    }

    public enum GenderType
    {
        Man = 0,
        Woman = 1,
    }

    public enum FriendStatus
    {
        Request = 0,
        Requestting = 1,
        Registerd = 2,
    }

    /// <summary>How a title is worn.</summary>
    public enum AchieveFormType
    {
        Plate = 1,
        PinBadge = 2,
    }

    /// <summary>Where a title or a part of the board comes from.</summary>
    public new enum GetType
    {
        Normal = 1,
        Event = 2,
    }
}
