namespace Define;

/// <summary>The way to the social network.</summary>
public static class Twitter
{
    /// <summary>The sign-in page, below the address of the API.</summary>
    public const string START_INTEGRATE_URL = "twitter/start_integrate";

    /// <summary>The most letters of a post's own text; hash tags follow it.</summary>
    public const int SHARE_TEXT_CAR_MAX = 124;
}
