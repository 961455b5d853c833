namespace Clubroom.Protocol.Api;

/// <summary>Names the achievements that the game service has accepted.</summary>
public sealed class AccountAchievementCompletePost()
    : Post<AccountAchievementCompleteSchemaPost, AccountAchievementCompleteSchema>("account_achievement/complete");
public sealed class AccountAchievementCompleteSchemaPost { public string[] AchievementIds = []; }
public sealed class AccountAchievementCompleteSchema : ResponseSchema<Empty>;

/// <summary>Lists the achievements that the platform's game service still has to be told of.</summary>
public sealed class AccountAchievementFailureAchievementListGet()
    : Get<AccountAchievementFailureAchievementListSchema>("account_achievement/failure_achievement_list");
public sealed class AccountAchievementFailureAchievementListSchema
    : ResponseSchema<AccountAchievementFailureAchievementListContents>;
public sealed class AccountAchievementFailureAchievementListContents { public string[] AchievementIds = []; }

/// <summary>Takes over the achievements that the game service already holds.</summary>
public sealed class AccountAchievementInheritRecoveryPost()
    : Post<AccountAchievementInheritRecoverySchemaPost, AccountAchievementInheritRecoverySchema>(
        "account_achievement/inherit_recovery");
public sealed class AccountAchievementInheritRecoverySchemaPost { public string[] AchievedIds = []; }
public sealed class AccountAchievementInheritRecoverySchema : ResponseSchema<AccountAchievementInheritRecoveryContents>;
public sealed class AccountAchievementInheritRecoveryContents { public string[] AchievedIds = []; }

/// <summary>Lists the achievements reached.</summary>
public sealed class AchievementCheckPost() : Post<AchievementCheckSchema>("achievement/check");
public sealed class AchievementCheckSchema : ResponseSchema<AchievementCheckContents>;
public sealed class AchievementCheckContents { public int[] AchievedIds = []; }

/// <summary>Restores achievements.</summary>
public sealed class AchievementRecoveryPost()
    : Post<AchievementRecoverySchemaPost, AchievementRecoverySchema>("achievement/recovery");
public sealed class AchievementRecoverySchemaPost { public int[] AchievedIds = []; }
public sealed class AchievementRecoverySchema : ResponseSchema<AchievementRecoveryContents>;
public sealed class AchievementRecoveryContents { public int[] AchievedIds = []; }

/// <summary>Shows what it takes to request an advance ticket.</summary>
public sealed class AdvanceTicketGet() : Get<AdvanceTicketSchema>("advance_ticket");
public sealed class AdvanceTicketSchema : ResponseSchema<AdvanceTicketContents>;
public sealed class AdvanceTicketContents
{
    public AdvanceTicketRequestConditions[] RequestConditions = [];
    public bool CanRequest;
    public string OpenUrl = "", OfficialUrl = "";
}
public sealed class AdvanceTicketRequestConditions { public string Description = ""; public bool IsClear; }

/// <summary>Loads the beginner missions.</summary>
public sealed class BeginnerMissionPost() : Post<BeginnerMissionSchema>("beginner_mission/");
public sealed class BeginnerMissionSchema : ResponseSchema<BeginnerMissionContents>;
public sealed class BeginnerMissionContents
{
    public HeaderData? HeaderData;
    public BeginnerMissionData[] MissionDataList = [];
}
public sealed class BeginnerMissionData { public int MstMissionId, Status, Progress, ProgressMax; }

/// <summary>The missions of all tabs, which every call about them answers anew.</summary>
public abstract class MissionListContents
{
    public HeaderData? HeaderData;
    public MissionInfo? DailyMissionInfo, WeeklyMissionInfo, NormalMissionInfo, EventMissionInfo, CampaignMissionInfo;
}

/// <summary>What a claim has brought.</summary>
public abstract class MissionRewardContents : MissionListContents
{
    public Item[] RewardItemList = [];
    public ToastInfo[] ToastInfo = [];
    public bool IsOverLimitItem;
    public ChallengeCountInfo? ChallengeCountInfo;
}

/// <summary>Loads the mission tabs.</summary>
public sealed class MissionGet() : Get<MissionSchema>("mission/");
public sealed class MissionSchema : ResponseSchema<MissionContents>;
public sealed class MissionContents : MissionListContents
{
    public bool IsShowEventTab;
    public int ShowEventId, ShowCampaignId;
}
public sealed class MissionInfo
{
    public bool IsShowBadge;
    public MissionData[] MissionDataList = [], CompletedMissionDataList = [];
}
public sealed class MissionData
{
    public int MissionId;
    public Item? ItemInfo;
    public string ContentsName = "";
    public int ContentsIconType, CurrentAchievementNum, NeedAchievementNum;
    public string MissionDescription = "";
    public int ChangeSceneId;
    public string ChangeSceneName = "";
    public bool IsRewardMission;
}

/// <summary>Claims every reward of a tab.</summary>
public sealed class MissionBulkReceiveRewardPost()
    : Post<MissionBulkReceiveRewardSchemaPost, MissionBulkReceiveRewardSchema>("mission/bulk_receive_reward");
public sealed class MissionBulkReceiveRewardSchemaPost { public int MissionTypeId; }
public sealed class MissionBulkReceiveRewardSchema : ResponseSchema<MissionBulkReceiveRewardContents>;
public sealed class MissionBulkReceiveRewardContents : MissionRewardContents;

/// <summary>Claims the reward of one mission.</summary>
public sealed class MissionReceiveRewardPost()
    : Post<MissionReceiveRewardSchemaPost, MissionReceiveRewardSchema>("mission/receive_reward");
public sealed class MissionReceiveRewardSchemaPost { public int MissionId, MissionTypeId; }
public sealed class MissionReceiveRewardSchema : ResponseSchema<MissionReceiveRewardContents>;
public sealed class MissionReceiveRewardContents : MissionRewardContents;

/// <summary>Loads the step-up missions.</summary>
public sealed class StepupMissionPost() : Post<StepupMissionSchema>("stepup_mission");
public sealed class StepupMissionSchema : ResponseSchema<StepupMissionContents>;
public sealed class StepupMissionContents
{
    public HeaderData? HeaderData;
    public int MstStepupMissionId;
    public StepupMissionMissionPageData[] MissionPageList = [];
    public bool IsItemOverflow;
    public ToastInfo[] ToastInfo = [];
}
public sealed class StepupMissionMissionPageData
{
    public int MstMissionPageId;
    public Item[] RewardItemList = [];
    public int Status;
    public StepupMissionMissionData[] MissionDataList = [];
}
public sealed class StepupMissionMissionData
{
    public int MstMissionDetailId, Status, Progress, ProgressMax;
    public Item? RewardItem;
}
