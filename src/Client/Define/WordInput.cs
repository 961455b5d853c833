namespace Define;

/// <summary>How many characters players may write.</summary>
public static class WordInput
{
    public const int USER_NAME_LIMIT_NUM = 8;

    /// <summary>The name by which the characters of the stories call the player.</summary>
    public const int ADV_NAME_LIMIT_NUM = 8;

    public const int USER_COMMENT_LIMIT_NUM = 60;
}
