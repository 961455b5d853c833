namespace Define;

/// <summary>How far stamina and SP can be restored, and up to where they are shown.</summary>
public static class Recovery
{
    public const int MAX_NUM = 999_999_999;
    public const int STAMINA_DISPLAY_LIMIT = 999;
    public const string STAMINA_DISPLAY_LIMIT_TEXT = "999+";
    public const int SP_DISPLAY_LIMIT = 99;
    public const string SP_DISPLAY_LIMIT_TEXT = "99+";

    /// <summary>The fewest and the most items that are used at once.</summary>
    public const int USE_ITEM_MIN = 1;
    public const int USE_ITEM_MAX = 99;
}
