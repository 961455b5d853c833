namespace Define;

/// <summary>The school's shop, which takes coins.</summary>
public static class VirtualCoinShop
{
    public const int MIN_SELECT_COUNT = 0;

    /// <summary>As many can be bought at once of what has no limit.</summary>
    public const int MAX_SELECT_NUM = 999;

    /// <summary>When the shelves of a tab are filled again.</summary>
    public enum ResetType { LimitedTime = 1, DayReset = 2, MonthReset = 3, Memorial = 4 }
}
