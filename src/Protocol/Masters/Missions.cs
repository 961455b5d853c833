namespace MasterModel;

/// <summary>A mission for beginners.</summary>
/// <param name="sceneId">The screen where it is done.</param>
public sealed record MstRookieMissions(int id, int itemType, int itemId, int itemNum, string? text, int sceneId);

/// <summary>A step-up mission: pages of missions that open one after another.</summary>
public sealed record MstStepupMissions(int id, string? name, string? startAt, string? endAt);

/// <summary>A page of a step-up mission.</summary>
public sealed record MstStepupMissionSteps(int id, int mstStepupMissionId, int step, string? startAt, string? releaseConditionText);

/// <summary>A single mission on a page of a step-up mission.</summary>
public sealed record MstStepupMissionDetails(
    int id, int mstStepupMissionId, int step, int stepIndex, int itemType, int itemId, int itemNum, string? title, string? text,
    int sceneId);

/// <summary>A reward for completing a page of a step-up mission.</summary>
public sealed record MstStepupMissionClearRewards(int id, int mstStepupMissionId, int step, int itemType, int itemId, int itemNum);

/// <summary>A period with missions of its own.</summary>
public sealed record MstMissionCampaigns(int id, string? startAt, string? endAt);

/// <summary>A campaign outside the game.</summary>
/// <param name="type">An ExternalCampaignType.</param>
public sealed record MstTwitterCampaigns(int id, int type, string? startAt, string? endAt);

/// <summary>A ticket that a campaign hands out in advance.</summary>
public sealed record MstAdvanceTickets(int id, int campaignId, string? description);

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetCampaigns(int id, string? releaseAt);

/// <summary>An achievement of the platforms' game services. The server counts them by their place in this table, from 1.</summary>
public sealed record MstAchievementMissions(
    string? iosId, string? androidId, byte orderNo, byte typeId, int value1, int value2, int value3, int clearCount) : IMstItem
{
    public int id => 0;
    public string? name => null;
    public int rarity => 0;
    public string? description => null;
    public int limit => 0;
    public string? startAt => null;
    public string? endAt => null;
}
