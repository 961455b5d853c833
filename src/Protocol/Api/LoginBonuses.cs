namespace Clubroom.Protocol.Api;

/// <summary>Loads the popups behind a campaign icon.</summary>
public sealed class CampaignPopupiconIdGet() : Get<CampaignPopupiconIdSchema>("campaign/popup/{icon_id}");
public sealed class CampaignPopupiconIdSchema : ResponseSchema<CampaignPopupiconIdContents>;
public sealed class CampaignPopupiconIdContents { public CampaignPopup[] CampaignPopup = []; }

/// <summary>Lists the cards of which a campaign gives one.</summary>
public sealed class CampaignSsrGet() : Get<CampaignSsrSchema>("campaign/ssr");
public sealed class CampaignSsrSchema : ResponseSchema<CampaignSsrContents>;
public sealed class CampaignSsrContents { public CampaignCard[] Cards = []; public AdvProfile? AdvProfile; }

/// <summary>Takes one of them.</summary>
public sealed class CampaignSsrReceivePost()
    : Post<CampaignSsrReceiveSchemaPost, CampaignSsrReceiveSchema>("campaign/ssr/receive");
public sealed class CampaignSsrReceiveSchemaPost { public int SsrCampaignType, MstCardId; }
public sealed class CampaignSsrReceiveSchema : ResponseSchema<CampaignSsrReceiveContents>;
public sealed class CampaignSsrReceiveContents { public CardDetail? CardDetail; public Item[] Items = []; }

/// <summary>Lists the links of an instant-win campaign.</summary>
public sealed class InstantWincampaignIdGet() : Get<InstantWincampaignIdSchema>("instant_win/{campaign_id}");
public sealed class InstantWincampaignIdSchema : ResponseSchema<InstantWincampaignIdContents>;
public sealed class InstantWincampaignIdContents { public TwitterInstantWinLinkData[] LinkList = []; }
public sealed class TwitterInstantWinLinkData { public string CampaignUrl = ""; public int State; }

/// <summary>Loads the bonuses of campaigns.</summary>
public sealed class LoginBonusCampaignPost() : Post<LoginBonusCampaignSchema>("login_bonus/campaign");
public sealed class LoginBonusCampaignSchema : ResponseSchema<LoginBonusCampaignContents>;
public sealed class LoginBonusCampaignContents { public LoginBonusCampaignData[] CampaignLoginBonusData = []; }
public sealed class LoginBonusCampaignData
{
    public int MstLoginBonusId, GetRewardOrder;
    public string TextColor = "", TextBgColor = "", TermTextColor = "", TermBgColor = "";
}

/// <summary>Loads the bonus for a student's birthday.</summary>
public sealed class LoginBonusCharacterPost() : Post<LoginBonusCharacterSchema>("login_bonus/character");
public sealed class LoginBonusCharacterSchema : ResponseSchema<LoginBonusCharacterContents>;
public sealed class LoginBonusCharacterContents
{
    public int MstLoginBonusId, GetRewardOrder, CharacterId, MypageCharacterId;
}

/// <summary>Lists the login bonuses and introductions due.</summary>
public sealed class LoginBonusCheckPost() : Post<LoginBonusCheckSchema>("login_bonus/check");
public sealed class LoginBonusCheckSchema : ResponseSchema<LoginBonusCheckContents>;
public sealed class LoginBonusCheckContents { public int[] MstLoginBonusIds = [], MstIntroductionId = []; }

/// <summary>Loads the bonus for players who come back.</summary>
public sealed class LoginBonusComebackPost() : Post<LoginBonusComebackSchema>("login_bonus/comeback");
public sealed class LoginBonusComebackSchema : ResponseSchema<LoginBonusComebackContents>;
public sealed class LoginBonusComebackContents { public int MstLoginBonusId, CharacterId, SetItemId; }

/// <summary>Loads the daily bonus.</summary>
public sealed class LoginBonusNormalPost() : Post<LoginBonusNormalSchema>("login_bonus/normal");
public sealed class LoginBonusNormalSchema : ResponseSchema<LoginBonusNormalContents>;
public sealed class LoginBonusNormalContents
{
    public int MstLoginBonusId, GetRewardOrder, TotalLoginCount, GetTotalRewardId, CharacterId, LeftSdCharacterId,
        RightSdCharacterId;
}

/// <summary>Marks a bonus as shown.</summary>
public sealed class LoginBonusPlayedPost()
    : Post<LoginBonusPlayedSchemaPost, LoginBonusPlayedSchema>("login_bonus/played");
public sealed class LoginBonusPlayedSchemaPost { public int mst_login_bonus_id; }
public sealed class LoginBonusPlayedSchema : ResponseSchema<Empty>;

/// <summary>Loads the bonus for the player's birthday.</summary>
public sealed class LoginBonusUserPost() : Post<LoginBonusUserSchema>("login_bonus/user");
public sealed class LoginBonusUserSchema : ResponseSchema<LoginBonusUserContents>;
public sealed class LoginBonusUserContents
{
    public int MstLoginBonusId, GetRewardOrder, CharacterId, Day, Month;
    public string UserName = "";
}

/// <summary>Lists the presents in the box.</summary>
public sealed class PresentsGet() : Get<PresentsSchema>("presents");
public sealed class PresentsSchema : ResponseSchema<PresentsContents>;
public sealed class PresentsContents { public PresentData[] Presents = []; }
public sealed class PresentData
{
    public int Id;
    public Item? Item;
    public string Description = "", GetTimeText = "";
    public int LimitSeconds;
    public bool LimitFlag;
}

/// <summary>Lists the presents received.</summary>
public sealed class PresentsHistoriesGet() : Get<PresentsHistoriesSchema>("presents/histories");
public sealed class PresentsHistoriesSchema : ResponseSchema<PresentsHistoriesContents>;
public sealed class PresentsHistoriesContents { public PresentHistoryData[] Histories = []; }
public sealed class PresentHistoryData
{
    public Item? Item;
    public string Description = "", ReceiveTimeText = "", GetTimeText = "";
}

/// <summary>Receives every present of a tab.</summary>
public sealed class PresentsReceivePost() : Post<PresentsReceiveSchemaPost, PresentsReceiveSchema>("presents/receive");
public sealed class PresentsReceiveSchemaPost { public int PresentTabType; }
public sealed class PresentsReceiveSchema : ResponseSchema<PresentsReceiveContents>;
public sealed class PresentsReceiveContents
{
    public PresentData[] Presents = [];
    public Item[] ReceivePresents = [], NotReceivePresents = [];
    public HeaderData? HeaderData;
    public ToastInfo[] ToastInfo = [];
    public ChallengeCountInfo? ChallengeCountInfo;
}

/// <summary>Receives one present.</summary>
public sealed class PresentspresentIdReceivePost()
    : Post<PresentspresentIdReceiveSchema>("presents/{present_id}/receive");
public sealed class PresentspresentIdReceiveSchema : ResponseSchema<PresentspresentIdReceiveContents>;
public sealed class PresentspresentIdReceiveContents
{
    public PresentData[] Presents = [];
    public Item? ReceivePresent, NotReceivePresent;
    public HeaderData? HeaderData;
    public ToastInfo[] ToastInfo = [];
    public ChallengeCountInfo? ChallengeCountInfo;
}
