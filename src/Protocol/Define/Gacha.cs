namespace Define;

/// <summary>The kinds of gachas and of their buttons, as the server and the master tables number them.</summary>
public static class Gacha
{
    /// <summary>The largest count of exchange points that is shown as a number.</summary>
    public const int UPPER_LIMIT_POINT_VIEW_MAX = 999;
    public const string UPPER_LIMIT_POINT_MAX_SYMBOL = "+";

    /// <summary>The remaining count of an exchange without a limit.</summary>
    public const int NO_LIMIT_EXCHANGE_COUNT = 999;

    public enum BgType
    {
        Image = 1,
        BandPrefab = 2,
        Rotation = 3,
    }

    public enum SpEffectType
    {
        None = 0,
        HighSpEffect = 1,
        SpEffect = 2,
        DistributeSpEffect = 3,
    }

    public enum CampaignType
    {
        None = 0,
        Event = 1,
        Birthday = 2,
        GachaTicket = 3,
        CharacterPickUp = 6,
        PickUpGachaTicket = 7,
    }

    public enum CampaignOpenState
    {
        Close = 0,
        Open = 1,
        AllClose = 2,
    }

    public enum GachaPickUpType
    {
        Normal = 0,
        None = 1,
    }

    public enum GachaDetailLimitType
    {
        None = 1,
        DayReset = 2,
        AllTime = 3,
    }

    public enum GachaButtonState
    {
        Normal = 0,
        DayExecEnd = 1,
        LimitEnd = 2,
        ExecLimit = 3,
    }

    public enum CardIntroductionType
    {
        Panel = 0,
        List = 1,
    }

    public enum UpperLimitGachaNameType
    {
        SsrOnly = 0,
        Common = 1,
    }
}
