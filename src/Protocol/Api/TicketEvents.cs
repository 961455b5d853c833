namespace Clubroom.Protocol.Api;

/// <summary>Plays the concert of the anniversary event.</summary>
public sealed class AnniversaryEventConcertProductionPlayPost()
    : Post<AnniversaryEventConcertProductionPlaySchemaPost, AnniversaryEventConcertProductionPlaySchema>(
        "anniversary_event/concert/production/play");
public sealed class AnniversaryEventConcertProductionPlaySchemaPost
{
    public int deck_id, event_id, concert_id, concert_level, point_boost_item_id;
    public bool remember_exec_count;
}
public sealed class AnniversaryEventConcertProductionPlaySchema
    : ResponseSchema<AnniversaryEventConcertProductionPlayContents>;
public sealed class AnniversaryEventConcertProductionPlayContents : EventConcertContents
{
    public int MusicId;
    public int[] FormationCardIds = [];
    public int EventPoint, MotivationLevel;
    public Item[] EventPointBoostItems = [];
}

/// <summary>Ends that concert.</summary>
public sealed class AnniversaryEventConcertProductionResultPost()
    : Post<AnniversaryEventConcertProductionResultSchema>("anniversary_event/concert/production/result");
public sealed class AnniversaryEventConcertProductionResultSchema
    : ResponseSchema<AnniversaryEventConcertProductionResultContents>;
public sealed class AnniversaryEventConcertProductionResultContents : EventConcertResultContents
{
    public int ResultScore, MotivationBonusEventPoint;
    public bool IsUseBoostTicket;
    public int AppearanceConcertElement;
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public TicketEventData? TicketEventData;
    public bool ShowSpecialEffect;
}

/// <summary>Plays a normal concert of a ticket event.</summary>
public sealed class TicketEventConcertNormalPlayPost()
    : Post<TicketEventConcertNormalPlaySchemaPost, TicketEventConcertNormalPlaySchema>(
        "ticket_event/concert/normal/play");
public sealed class TicketEventConcertNormalPlaySchemaPost
{
    public int deck_id, concert_level, event_id, concert_id, element, play_count;
    public bool remember_exec_count;
}
public sealed class TicketEventConcertNormalPlaySchema : ResponseSchema<TicketEventConcertNormalPlayContents>;
public sealed class TicketEventConcertNormalPlayContents : EventConcertContents
{
    public int EventPoint;
}

/// <summary>Ends that concert.</summary>
public sealed class TicketEventConcertNormalResultPost()
    : Post<TicketEventConcertNormalResultSchema>("ticket_event/concert/normal/result");
public sealed class TicketEventConcertNormalResultSchema : ResponseSchema<TicketEventConcertNormalResultContents>;
public sealed class TicketEventConcertNormalResultContents : EventConcertResultContents
{
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public int ResultScore;
    public bool IsScoreUpdate;
    public int ResultRank;
    public bool IsRankUpdate;
    public int GainSpecialEffectLowPoint, GainSpecialEffectHighPoint, BeforeMotivationExp, AfterMotivationExp;
    public TicketEventData? TicketEventData;
}

/// <summary>Plays a production concert of a ticket event.</summary>
public sealed class TicketEventConcertProductionPlayPost()
    : Post<TicketEventConcertProductionPlaySchemaPost, TicketEventConcertProductionPlaySchema>(
        "ticket_event/concert/production/play");
public sealed class TicketEventConcertProductionPlaySchemaPost
{
    public int deck_id, event_id, concert_id, concert_level, boost, point_boost_item_id;
}
public sealed class TicketEventConcertProductionPlaySchema : ResponseSchema<TicketEventConcertProductionPlayContents>;
public sealed class TicketEventConcertProductionPlayContents : EventConcertContents
{
    public int EventPoint, MotivationLevel;
    public Item[] EventPointBoostItems = [];
}

/// <summary>Ends that concert.</summary>
public sealed class TicketEventConcertProductionResultPost()
    : Post<TicketEventConcertProductionResultSchema>("ticket_event/concert/production/result");
public sealed class TicketEventConcertProductionResultSchema
    : ResponseSchema<TicketEventConcertProductionResultContents>;
public sealed class TicketEventConcertProductionResultContents : EventConcertResultContents
{
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public int BeforeScore, AfterScore, GainSpecialEffectLowPoint, GainSpecialEffectHighPoint;
    public bool IsUseBoostTicket;
    public int MotivationBonusEventPoint;
    public bool ShowSpecialEffect;
}

/// <summary>Restores plays with items.</summary>
public sealed class TicketEventRecoveryConcertPlayCountItemPost()
    : Post<TicketEventRecoveryConcertPlayCountItemSchemaPost, TicketEventRecoveryConcertPlayCountItemSchema>(
        "ticket_event/recovery/concert_play_count/item");
public sealed class TicketEventRecoveryConcertPlayCountItemSchemaPost
{
    public int use_item_id, use_item_type, use_num;
}
public sealed class TicketEventRecoveryConcertPlayCountItemSchema
    : ResponseSchema<TicketEventRecoveryConcertPlayCountItemContents>;
public sealed class TicketEventRecoveryConcertPlayCountItemContents
{
    public int UsedNum, RecoveryNum, RecoveryAfterNum;
    public ToastInfo[] ToastInfo = [];
    public bool IsRecoverySuccess;
    public int PossessionNum;
}

/// <summary>Lists the items that restore plays in a ticket event.</summary>
public sealed class TicketEventRecoveryConcertPlayCountItemListPost()
    : Post<TicketEventRecoveryConcertPlayCountItemListSchemaPost, TicketEventRecoveryConcertPlayCountItemListSchema>(
        "ticket_event/recovery/concert_play_count/item_list");
public sealed class TicketEventRecoveryConcertPlayCountItemListSchemaPost { public int event_id; }
public sealed class TicketEventRecoveryConcertPlayCountItemListSchema
    : ResponseSchema<TicketEventRecoveryConcertPlayCountItemListContents>;
public sealed class TicketEventRecoveryConcertPlayCountItemListContents
{
    public Item[] RecoveryItemList = [];
    public int NotesRecoveryCount, NowChallengeNum;
}

/// <summary>Restores plays with notes.</summary>
public sealed class TicketEventRecoveryConcertPlayCountNotesPost()
    : Post<TicketEventRecoveryConcertPlayCountNotesSchemaPost, TicketEventRecoveryConcertPlayCountNotesSchema>(
        "ticket_event/recovery/concert_play_count/notes");
public sealed class TicketEventRecoveryConcertPlayCountNotesSchemaPost { public int challenge_recovery_count; }
public sealed class TicketEventRecoveryConcertPlayCountNotesSchema
    : ResponseSchema<TicketEventRecoveryConcertPlayCountNotesContents>;
public sealed class TicketEventRecoveryConcertPlayCountNotesContents
{
    public int UsedNum, RecoveryNum, RecoveryAfterNum;
    public ToastInfo[] ToastInfo = [];
    public bool IsRecoverySuccess;
    public int PossessionPaidNotesNum, PossessionFreeNotesNum;
}

public sealed class ChallengeRecovery
{
    public bool IsRecovery;
    public Item? ChallengeRecoveryItem;
    public ChallengeCountInfo? ChallengeCountInfo;
}
