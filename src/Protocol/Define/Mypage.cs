namespace Define;

/// <summary>The numbers and texts of the home screen that client and server share.</summary>
public static class Mypage
{
    /// <summary>The end of offers that have none.</summary>
    public const string LIMIT_DATE = "2999-12-31 00:00:00";

    /// <summary>The largest number of days that is shown.</summary>
    public const int MAX_DAYS = 99;

    public enum SerifType
    {
        Normal = 1,
        Bonds = 2,
    }

    /// <summary>How often a line is spoken before the others.</summary>
    public enum PriorityType
    {
        None = 0,
        DAY = 1,
        MYPAGE = 2,
        GAME_START = 3,
    }
}
