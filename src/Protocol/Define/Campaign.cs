namespace Define;

/// <summary>The kinds and states of campaigns, as the server and the master tables number them.</summary>
public static class Campaign
{
    public enum SsrCampaignStatus
    {
        Unclear = 0,
        Clear = 1,
        Received = 2,
    }

    public enum SsrCampaignType
    {
        Tutorial = 1,
        Mission = 2,
    }

    public enum CampaignType
    {
        DoubleDrop = 1,
        BirthdaySpecial = 4,
    }

    public enum ExternalCampaignType
    {
        None = 0,
        InstantWin = 1,
        Rooot = 2,
        AdvanceTicket = 3,
    }

    public enum InstantWinLinkState
    {
        End = 0,
        Active = 1,
        Schedule = 2,
    }
}
