/*
 * Holds only constants, which the compiler copies into the code that uses them, so a changed
 * number needs that code rebuilt too.
 */
namespace Define;

/// <summary>Why a player can't be taken to another device.</summary>
public static class InheritDefines
{
    public const int ERROR_CODE_INPUT_INVALID = 30001;
    public const int ERROR_CODE_FAILED_LIMIT_OVER = 30003;
    public const int ERROR_CODE_SAME_USER_DATA = 30004;
    public const int ERROR_CODE_TWITTER_ACCOUNT_INVALID = 30005;
    /// <summary>
    /// Lies far outside 30001 to 30007, so a range check over those misses it.
    /// </summary>
    public const int ERROR_CODE_FACEBOOK_ACCOUNT_INVALID = 35100464;
    public const int ERROR_CODE_UNDER_AGE = 30006;
    public const int ERROR_CODE_INHERIT_PC_USER = 30007;
}
