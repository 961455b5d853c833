namespace Define;

/// <summary>The kinds and states of events, as the server and the master tables number them.</summary>
public static class Event
{
    public const string CP_GACHA_PU_PATH = "Assets/App/Scenes/RaidEvent/AssetBundles/CampaignGachaHelpPopup.prefab";

    /// <summary>Which help page of an event explains motivation.</summary>
    public const int HELP_PU_MOTIVATION_ODER_NO = 6;
    public const int ANNIV_HELP_PU_MOTIVATION_ODER_NO = 9;

    /// <summary>With more rewards than this the ranking result is shown in its wide form.</summary>
    public const int RANK_REWARD_LAYOUT_BORDER = 10;

    public enum EventTypes
    {
        None = 0,
        RaidEvent = 1,
        TicketEvent = 2,
        AnniversaryEvent = 3,
        RevivalTicketEvent = 4,
    }

    public enum EventState
    {
        Closed = 0,
        Opend = 1,
        End = 2,
        Prestart = 3,
    }

    public enum EventTopState
    {
        Top = 0,
        Ranking = 1,
        CharacterGiftScroll = 2,
        CharacterGiftTop = 3,
    }
}
