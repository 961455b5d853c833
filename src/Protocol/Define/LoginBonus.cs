namespace Define;

/// <summary>The kinds of login bonuses and introductions, as the server and the master tables number them.</summary>
public static class LoginBonus
{
    public enum LoginBonusTypes
    {
        Normal = 1,
        Campaign = 2,
        CampaignNonCharacter = 3,
        CharacterBirthday_1st = 4,
        UserBirthday = 5,
        Orlen = 6,
        AprilFool = 7,
        HarfAnniversaryLive = 8,
        Comeback = 9,
        Special = 10,
        CharacterBirthday_2nd = 11,
        CharacterBirthday_3rd = 12,
    }

    public enum IntroductionTypes
    {
        None = 0,
        Event = 1,
        Gacha = 2,
        Birthday = 3,
        All = 4,
        InterludeGacha = 5,
        Other = 6,
    }

    /// <summary>Whether a film comes before an introduction's title.</summary>
    public enum IntroductionMoviePlayType
    {
        Animation = 1,
        Movie = 2,
    }
}
