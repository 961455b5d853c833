namespace Clubroom.Protocol.Api;

/// <summary>Lists the ranking from a given rank on.</summary>
public sealed class EventRankingPost() : Post<EventRankingSchemaPost, EventRankingSchema>("event/ranking");
public sealed class EventRankingSchemaPost { public int ShowRank; public bool IsJumpRank; public int EventId; }
public sealed class EventRankingSchema : ResponseSchema<EventRankingContents>;
public sealed class EventRankingContents
{
    public HeaderData? HeaderData;
    public int EventId, TotalPoint, Ranking;
    public string UpdateTime = "";
    public int UpdateInterval;
    public RaidEventPointPrizeBorder[] PointPrizeBorderList = [];
    public int RankingPlayerNum, RankingListNum;
    public RaidEventRankingUserData[] RankingUserDataList = [];
}
public sealed class RaidEventPointPrizeBorder { public int MstRankingBorderId, BorderPoint; }
public sealed class RaidEventRankingUserData
{
    public int Point, Ranking, UserId;
    public string UserName = "";
    public int UserRank;
    public string Message = "";
    public UserAchievement? Achievement01, Achievement02;
    public bool IsSelf;
    public CardDetail? Card;
}

/// <summary>Loads the top of an event.</summary>
public sealed class EventTopPost() : Post<EventTopSchemaPost, EventTopSchema>("event/top");
public sealed class EventTopSchemaPost { public int EventId; }
public sealed class EventTopSchema : ResponseSchema<EventTopContents>;
public sealed class EventTopContents
{
    public HeaderData? HeaderData;
    public int EventId, TotalPoint, Ranking;
    public string UpdateTime = "";
    public int UpdateInterval;
    public RaidEventPointPrizeBorder[] PointPrizeBorderList = [];
    public int EventChapterId;
    public bool IsScenarioMode;
    public AdvProfile? AdvProfile;
    public int MedalRank, NextMedalRankPoint, EventState;
    public string EventTerm = "";
    public Item[] ReceivedStoryList = [];
    public int EventGachaId, BirthdayGachaId, EventUnisonSkillId;
    public int[] BirthdayUnisonSkillIds = [];
    public bool IsExistsEventMission;
    public int CpGachaId, CpGachaMstTutorialId;
    public bool IsTutorialAllView, IsCharacterGiftEvent;
    public Item? CharacterGiftItem;
}

/// <summary>Loads the notice of the coming event.</summary>
public sealed class EventNoticeGet() : Get<EventNoticeSchema>("event_notice");
public sealed class EventNoticeSchema : ResponseSchema<EventNoticeContents>;
public sealed class EventNoticeContents
{
    public HeaderData? HeaderData;
    public AdvProfile? AdvProfile;
    public int GachaId, CpGachaId, CpGachaMstTutorialId;
}

/// <summary>Loads the notice of an event.</summary>
public sealed class EventNoticePost() : Post<EventNoticeSchemaPost, EventNoticeSchema>("event_notice");
public sealed class EventNoticeSchemaPost { public int EventId; }

/// <summary>Lists the students who can be given the event's item.</summary>
public sealed class RaidEventCharacterGiftTopGet()
    : Get<RaidEventCharacterGiftTopSchema>("raid_event/character_gift/top");
public sealed class RaidEventCharacterGiftTopSchema : ResponseSchema<RaidEventCharacterGiftTopContents>;
public sealed class RaidEventCharacterGiftTopContents { public RaidEventCharacterGiftContent? CharacterGiftContents; }
public sealed class RaidEventCharacterGiftContent
{
    public Item? CharacterGiftItem;
    public RaidEventCharacterGiftData[] CharacterGiftList = [];
}
public sealed class RaidEventCharacterGiftData { public int CharacterId, CostumeId, GiftCount, NeedGiftNum; }

/// <summary>Gives the event's item to a student.</summary>
public sealed class RaidEventCharacterGiftmstCharaIdGiftPost()
    : Post<RaidEventCharacterGiftmstCharaIdGiftSchemaPost, RaidEventCharacterGiftmstCharaIdGiftSchema>(
        "raid_event/character_gift/{mst_chara_id}/gift");
public sealed class RaidEventCharacterGiftmstCharaIdGiftSchemaPost
{
    public RaidEventCharacterGiftmstCharaIdGiftEventGiftItemPost? EventGiftItem;
}
public sealed class RaidEventCharacterGiftmstCharaIdGiftEventGiftItemPost { public int ItemId, ItemType, ItemNum; }
public sealed class RaidEventCharacterGiftmstCharaIdGiftSchema
    : ResponseSchema<RaidEventCharacterGiftmstCharaIdGiftContents>;
public sealed class RaidEventCharacterGiftmstCharaIdGiftContents
{
    public HeaderData? HeaderData;
    public bool IsDirection;
    public RaidEventCharacterGiftContent? CharacterGiftContents;
}
