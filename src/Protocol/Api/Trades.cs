namespace Clubroom.Protocol.Api;

/// <summary>Shows the trade board.</summary>
public sealed class TradeGet() : Get<TradeSchema>("trade");
public sealed class TradeSchema : ResponseSchema<TradeContents>;
public sealed class TradeContents { public HeaderData? Header; public TradeContent? TradeContent; }
public sealed class TradeContent
{
    public TradeInfo[] TradeList = [], SettingList = [];
    public Item[] SkillInstrumentItems = [], SkillCharacterItems = [];
    public int TodayRemainTradeNum;
}
public sealed class TradeInfo
{
    public int UserId;
    public string UserName = "";
    public int SlotNum;
    public Item? OutItem, InItem;
    public int SubmitNum, RemainNum;
}

/// <summary>Shows one of the player's slots with the trades made from it.</summary>
public sealed class TradeDetailslotNumGet() : Get<TradeDetailslotNumSchema>("trade/detail/{slot_num}");
public sealed class TradeDetailslotNumSchema : ResponseSchema<TradeDetailslotNumContents>;
public sealed class TradeDetailslotNumContents { public TradeInfo? TradeInfo; public TradeHistory[] HistoryList = []; }
public sealed class TradeHistory
{
    public int UserId;
    public string UserName = "";
    public Item? OutItem, InItem;
    public int TradeNum;
    public string TradeAt = "";
    public bool IsSelf;
}

/// <summary>Lists the player's past trades.</summary>
public sealed class TradeHistoryGet() : Get<TradeHistorySchema>("trade/history");
public sealed class TradeHistorySchema : ResponseSchema<TradeHistoryContents>;
public sealed class TradeHistoryContents { public TradeHistory[] HistoryList = []; }

/// <summary>Offers an item in one of the player's slots.</summary>
public sealed class TradeSettingPost() : Post<TradeSettingSchemaPost, TradeSettingSchema>("trade/setting");
public sealed class TradeSettingSchemaPost { public int SlotNum; public Item? InItem, OutItem; public int TradeNum; }
public sealed class TradeSettingSchema : ResponseSchema<TradeSettingContents>;
public sealed class TradeSettingContents { public TradeContent? TradeContent; }

/// <summary>Accepts another player's offer; the two items are sent as the slot names them.</summary>
public sealed class TradeExecPost() : Post<TradeExecSchemaPost, TradeExecSchema>("trade/exec");
public sealed class TradeExecSchemaPost
{
    public int SlotNum;
    public Item? InItem, OutItem;
    public int TradeNum, UserId;
}
public sealed class TradeExecSchema : ResponseSchema<TradeExecContents>;
public sealed class TradeExecContents
{
    public bool IsNotTrade;
    public int TradeNum;
    public TradeContent? TradeContent;
}

/// <summary>Collects a trade that is used up and frees its slot.</summary>
public sealed class TradeCompletePost() : Post<TradeCompleteSchemaPost, TradeCompleteSchema>("trade/complete");
public sealed class TradeCompleteSchemaPost { public int SlotNum; }
public sealed class TradeCompleteSchema : ResponseSchema<TradeCompleteContents>;
public sealed class TradeCompleteContents { public HeaderData? Header; public TradeContent? TradeContent; }

/// <summary>Withdraws the offer of a slot.</summary>
public sealed class TradeRemovePost() : Post<TradeRemoveSchemaPost, TradeRemoveSchema>("trade/remove");
public sealed class TradeRemoveSchemaPost { public int SlotNum; }
public sealed class TradeRemoveSchema : ResponseSchema<TradeRemoveContents>;
public sealed class TradeRemoveContents { public Item? RemoveItem; public TradeContent? TradeContent; }

/// <summary>Lists the items held.</summary>
public sealed class ItemListGet() : Get<ItemListSchema>("item_list");
public sealed class ItemListSchema : ResponseSchema<ItemListContents>;
public sealed class ItemListContents { public HeaderData? Header; public ItemListItem[] Items = []; }
public sealed class ItemListItem { public Item? Item; public string LimitedTime = ""; }

/// <summary>Exchanges items.</summary>
public sealed class ItemListExchangePost()
    : Post<ItemListExchangeSchemaPost, ItemListExchangeSchema>("item_list/exchange");
public sealed class ItemListExchangeSchemaPost { public int ExchangeNum, ItemId, ItemType; }
public sealed class ItemListExchangeSchema : ResponseSchema<ItemListExchangeContents>;
public sealed class ItemListExchangeContents { public ItemListItem[] Items = []; public bool IsPossessionOver; }
