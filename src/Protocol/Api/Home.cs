namespace Clubroom.Protocol.Api;

/// <summary>Refreshes the player's status.</summary>
public sealed class HeaderGet() : Get<HeaderSchema>("header");
public sealed class HeaderSchema : ResponseSchema<HeaderContents>;
public sealed class HeaderContents { public HeaderData? HeaderData; }

/// <summary>Loads the home screen.</summary>
public sealed class MypageGet() : Get<MypageSchema>("mypage");
public sealed class MypageSchema : ResponseSchema<MypageContents>;
public sealed class MypageContents
{
    public HeaderData? HeaderData;
    public bool IsNoticeOpen;
    public ToastInfo[] ToastInfo = [];
    public string[] AchievementIds = [];
    public MypageMypageDatas? MypageDatas;
}
public sealed class MypageMypageDatas
{
    public int BackgroundId;
    public MypageStandCharaCanSelectIds[] StandCharaCanSelectIds = [];
    public int MypageAdvId;
    public MypageStandCharaData? MypageStandCharaData;
    public MypageMypageSettingCharaData? MypageSettingCharaData;
    public bool IsShowUserBirthdayButton, IsShowPtgPremiumReward;
    public MypageMyBoardGood? MyBoardGood;
    public MypageBanner[] MypageBanners = [];
    public bool IsShowBeginnerCPButton, IsShowBeginnerMissionButton;
    public int ShowBeginnerMissionCount;
    public bool IsSpecialCoinShop;
    public int CardExchangeTicketId;
    public bool IsCardExchangeTicketLimit;
    public PaidNotesHistory[] ExpireNoteHistory = [], ThirtiethPaidNotesHistoryList = [],
        TenthPaidNotesHistoryList = [];
    public int SSRCampaignTutorialStatus;
    public bool IsShowBeginnerGuideToClub;
    public InformationPopup[] InformationPopup = [];
    public CampaignPopup[] CampaignPopup = [];
    public int ExternalCampaignId;
    public MypageRankingResult? RankingResult;
    public bool IsExistGachaRecovery;
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public string AdvName = "";
    public int Gender;
    public bool IsStoryComplete, IsFirstReleaseChapterSix;
    public int ReleaseChapterId;
}
public sealed class MypageStandCharaCanSelectIds
{
    public int CharaId, SetCostumeId;
    public CostumeData[] CostumeIds = [];
}
public sealed class MypageStandCharaData
{
    public int CharaId, CostumeId;
    public Serifs[] Serifs = [];
    public SerifPriorities[] SerifPriorities = [];
}
public sealed class Serifs { public int SerifType, SerifId; }
public sealed class SerifPriorities { public int SerifType, SerifId; }
public sealed class MypageMypageSettingCharaData { public int CharaId, CostumeId; }
public sealed class MypageMyBoardGood { public int ReceiveGoodNum; public GoodMedalInfoData? MedalInfo; }
public sealed class MypageBanner
{
    public int MypageBannerIconId, CampaignGroupId, SceneId, SceneValue, LimitSeconds;
    public bool LimitFlag, IsOpenCampaignPopup;
}
public sealed class InformationPopup
{
    public int Category, IconId, CampaignGroupId, CardId, Status;
    public string Text = "", LimitDateText = "";
    public int LimitSeconds;
    public bool LimitFlag;
    public int SceneId, SceneValue;
    public bool IsOpenCampaignPopup;
    public string Url = "";
}
public sealed class CampaignPopup
{
    public int CampaignIconId, CampaignGroupId;
    public string CampaignName = "", CampaignText = "";
    public int LimitSeconds;
    public bool LimitFlag;
    public int SceneId, SceneValue, OrderId;
}
public sealed class MypageRankingResult { public int EventId, Ranking, MedalRank; public Item[] RewardList = []; }

/// <summary>Chooses the story of the home screen.</summary>
public sealed class MypageAdvPost() : Post<MypageAdvSchemaPost, MypageAdvSchema>("mypage/adv");
public sealed class MypageAdvSchemaPost { public int MypageAdvId, MypageAdvOrderId; }
public sealed class MypageAdvSchema : ResponseSchema<Empty>;

/// <summary>Marks the chapter-six popup as seen.</summary>
public sealed class MypageChapterSixDisplayedPost()
    : Post<MypageChapterSixDisplayedSchema>("mypage/chapter_six/displayed");
public sealed class MypageChapterSixDisplayedSchema : ResponseSchema<Empty>;

/// <summary>Refreshes banners, popups and status of the home screen.</summary>
public sealed class MypageCheckGet() : Get<MypageCheckSchema>("mypage/check");
public sealed class MypageCheckSchema : ResponseSchema<MypageCheckContents>;
public sealed class MypageCheckContents
{
    public HeaderData? HeaderData;
    public MypageBanner[] MypageBanners = [];
    public InformationPopup[] InformationPopup = [];
    public CampaignPopup[] CampaignPopup = [];
}

/// <summary>Chooses the student's lines.</summary>
public sealed class MypageSerifPost() : Post<MypageSerifSchemaPost, MypageSerifSchema>("mypage/serif");
public sealed class MypageSerifSchemaPost { public MypageSerifSerifsPost[] Serifs = []; }
public sealed class MypageSerifSerifsPost { public int SerifType, SerifId; }
public sealed class MypageSerifSchema : ResponseSchema<Empty>;

/// <summary>Chooses the student on the home screen.</summary>
public sealed class MypageSettingPost() : Post<MypageSettingSchemaPost, MypageSettingSchema>("mypage/setting");
public sealed class MypageSettingSchemaPost { public int CharaId, CostumeId; }
public sealed class MypageSettingSchema : ResponseSchema<MypageSettingContents>;
public sealed class MypageSettingContents
{
    public MypageStandCharaData? MypageStandCharaData;
    public bool IsShowBeginnerMissionButton;
    public int ShowBeginnerMissionCount;
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Marks the story-complete popup as seen.</summary>
public sealed class MypageStoryCompleteDisplayedPost()
    : Post<MypageStoryCompleteDisplayedSchema>("mypage/story_complete/displayed");
public sealed class MypageStoryCompleteDisplayedSchema : ResponseSchema<Empty>;
