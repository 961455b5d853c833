namespace Clubroom.Protocol.Api;

/// <summary>Lists the gachas on offer.</summary>
public sealed class GachaGet() : Get<GachaSchema>("gacha");
public sealed class GachaSchema : ResponseSchema<GachaContents>;
public sealed class GachaContents
{
    public HeaderData? HeaderData;
    public GachaInfoData[] GachaDatas = [];
    public AdvProfile? AdvProfile;
    public ToastInfo[] ToastInfo = [];
    public string[] AchievementIds = [];
    public Item[] GachaTickets = [];
    public bool IsGachaRecoveryError;
}
public sealed class GachaInfoData
{
    public int Id;
    public string TimeLimitText = "", GachaIntroductionUrl = "", GachaPercentageUrl = "";
    public GachaButtonData[] GachaButtonArray = [];
    public GachaPickUpCard[] GachaPickUpCards = [];
    public GachaUpperLimitData? UpperLimitData;
    public int CampaignType, CampaignOpenState, GachaPickUpType;
    public string GachaNoticeInfoText = "";
    public int GachaNormalTicketId, GachaSrTicketId, GachaSsrTicketId;
}
public sealed class GachaButtonData { public int Id, DayResetState; }
public sealed class GachaPickUpCard { public CardDetail? CardDetail; public int StoryId, AdvId, CardNum; }
public sealed class GachaUpperLimitData
{
    public int TotalGetPoint, CurrentPoint, RequirePoint, MaxPoint, RemainCount;
    public string BalloonText = "";
    public GachaUpperLimitCard[] TargetCards = [];
}
public sealed class GachaUpperLimitCard { public CardDetail? CardDetail; public int CardNum; public bool CanReceive; }

/// <summary>Draws with notes.</summary>
public sealed class GachaExecPost() : Post<GachaExecSchemaPost, GachaExecSchema>("gacha/exec");
public sealed class GachaExecSchemaPost { public int ButtonId; }
public sealed class GachaExecSchema : ResponseSchema<GachaExecContents>;
public sealed class GachaExecContents { public GachaResultData[] GachaResults = []; }

/// <summary>Tells that the draw has been shown to its end.</summary>
public sealed class GachaFinishPost() : Post<GachaFinishSchema>("gacha/finish");
public sealed class GachaFinishSchema : ResponseSchema<Empty>;

/// <summary>Draws for free.</summary>
public sealed class GachaFreeExecPost() : Post<GachaFreeExecSchemaPost, GachaFreeExecSchema>("gacha/free/exec");
public sealed class GachaFreeExecSchemaPost { public int ButtonId; }
public sealed class GachaFreeExecSchema : ResponseSchema<GachaFreeExecContents>;
public sealed class GachaFreeExecContents { public GachaResultData[] GachaResults = []; }

/// <summary>Closes a free draw.</summary>
public sealed class GachaFreeResultPost() : Post<GachaFreeResultSchemaPost, GachaFreeResultSchema>("gacha/free/result");
public sealed class GachaFreeResultSchemaPost { public int ButtonId; }
public sealed class GachaFreeResultSchema : ResponseSchema<GachaFreeResultContents>;
public sealed class GachaFreeResultContents : GachaResultContents { public Item? GachaTickets; }

/// <summary>Lists past draws.</summary>
public sealed class GachaHistoryGet() : Get<GachaHistorySchema>("gacha/history");
public sealed class GachaHistorySchema : ResponseSchema<GachaHistoryContents>;
public sealed class GachaHistoryContents { public GachaHistoryData[] GachaHistories = []; }
public sealed class GachaHistoryData
{
    public int CardId;
    public Item? OverLimitItem;
    public string GachaTitle = "", ObtainTimeText = "";
}

/// <summary>Tells that a payment for a draw is complete.</summary>
public sealed class GachaPaymentCompletePost() : Post<GachaPaymentCompleteSchema>("gacha/paymentComplete");
public sealed class GachaPaymentCompleteSchema : ResponseSchema<Empty>;

/// <summary>Closes a draw with notes.</summary>
public sealed class GachaResultPost() : Post<GachaResultSchemaPost, GachaResultSchema>("gacha/result");
public sealed class GachaResultSchemaPost { public int ButtonId; }
public sealed class GachaResultSchema : ResponseSchema<GachaResultContents>;
public class GachaResultContents
{
    public HeaderData? HeaderData;
    public GachaResultData[] GachaResults = [];
    public GachaUpperLimitData? UpperLimitData;
    public bool CanPlay;
}

/// <summary>Draws with a ticket.</summary>
public sealed class GachaTicketExecPost() : Post<GachaTicketExecSchemaPost, GachaTicketExecSchema>("gacha/ticket/exec");
public sealed class GachaTicketExecSchemaPost { public int ButtonId; }
public sealed class GachaTicketExecSchema : ResponseSchema<GachaTicketExecContents>;
public sealed class GachaTicketExecContents { public GachaResultData[] GachaResults = []; }

/// <summary>Closes a draw with a ticket.</summary>
public sealed class GachaTicketResultPost()
    : Post<GachaTicketResultSchemaPost, GachaTicketResultSchema>("gacha/ticket/result");
public sealed class GachaTicketResultSchemaPost { public int ButtonId; }
public sealed class GachaTicketResultSchema : ResponseSchema<GachaTicketResultContents>;
public sealed class GachaTicketResultContents : GachaResultContents { public Item? GachaTickets; }

/// <summary>Exchanges upper-limit points for a card.</summary>
public sealed class GachaUpperlimitExecPost()
    : Post<GachaUpperlimitExecSchemaPost, GachaUpperlimitExecSchema>("gacha/upperlimit/exec");
public sealed class GachaUpperlimitExecSchemaPost { public int MstGachaId, MstCardId; }
public sealed class GachaUpperlimitExecSchema : ResponseSchema<GachaUpperlimitExecContents>;
public sealed class GachaUpperlimitExecContents
{
    public HeaderData? HeaderData;
    public GachaResultData[] GachaResults = [];
    public GachaUpperLimitData? UpperLimitData;
}
