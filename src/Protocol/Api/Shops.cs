/*
 * Describes the calls of the coin shop, the decoration shop, the recovery popup and a few
 * older-style shop actions. A call class names its path and, through its type arguments, the body
 * it sends and the schema it gets back; the payload is in the schema's contents. The coin shop
 * answers a load, a purchase and a restock with the same content type, so one routine can redraw
 * the shop after each. Recovery is split over several endpoints whose answers look alike but are
 * separate types. The last three calls have no body type and carry their parameters in the query
 * of the path.
 */
namespace Clubroom.Protocol.Api;

/// <summary>Loads the coin shop.</summary>
public sealed class VirtualCoinShopGet() : Get<VirtualCoinShopSchema>("virtual_coin_shop");
public sealed class VirtualCoinShopSchema : ResponseSchema<VirtualCoinShopContents>;
public sealed class VirtualCoinShopContents { public VirtualCoinShopContent? CoinShopContent; }
/// <summary>
/// The whole state of the coin shop. Loading, buying and resetting each return it, so a screen can
/// replace what it shows instead of working out the change itself.
/// </summary>
public sealed class VirtualCoinShopContent
{
    public HeaderData? HeaderData;
    public VirtualCoinShopProductInfo[] ProductList = [];
}
/// <summary>
/// One tab of the shop, with the item it is paid in, its goods and its restocking. TabId is what
/// the buy request sends as TabId and the reset request as ResetTabId.
/// </summary>
public sealed class VirtualCoinShopProductInfo
{
    public int TabId;
    public Item? CoinItem;
    public VirtualCoinShopProductItem[] ProductItems = [];
    public int ResetCount, ResetPrice;
    public string LimitDateText = "";
}
/// <summary>
/// MstShopId identifies the product and is sent back as VirtualCoinShopBuyItemData.MstShopId. What
/// the product is and costs isn't part of this entry.
/// </summary>
public sealed class VirtualCoinShopProductItem { public int MstShopId, HaveNum, PurchaseNum; }

/// <summary>Buys items of one tab.</summary>
public sealed class VirtualCoinShopBuyPost()
    : Post<VirtualCoinShopBuySchemaPost, VirtualCoinShopBuySchema>("virtual_coin_shop/buy");
public sealed class VirtualCoinShopBuySchemaPost
{
    /// <summary>
    /// Takes several products at once, but a single TabId covers them all, so goods from two tabs
    /// need two requests.
    /// </summary>
    public VirtualCoinShopBuyItemData[] BuyItems = [];
    public int TabId;
}
public sealed class VirtualCoinShopBuyItemData { public int MstShopId, BuyNum; }
public sealed class VirtualCoinShopBuySchema : ResponseSchema<VirtualCoinShopBuyContents>;
/// <summary>
/// Combines the shop after the purchase with what was bought: plain items in BuyItemArray, cards in
/// BuyCardDetailArray. A result screen has to read both arrays, since either can be empty.
/// </summary>
public sealed class VirtualCoinShopBuyContents
{
    public VirtualCoinShopContent? CoinShopContent;
    public Item[] BuyItemArray = [];
    public bool IsItemOverFlow;
    public VirtualCoinShopBuyCardDetail[] BuyCardDetailArray = [];
}
/// <summary>
/// Pairs a card with its own memory piece items, so the pieces can be shown beside the card that
/// they belong to.
/// </summary>
public sealed class VirtualCoinShopBuyCardDetail { public CardDetail? CardDetail; public Item[] MemoryPieceItem = []; }

/// <summary>Restocks a tab.</summary>
public sealed class VirtualCoinShopResetPost()
    : Post<VirtualCoinShopResetSchemaPost, VirtualCoinShopResetSchema>("virtual_coin_shop/reset");
public sealed class VirtualCoinShopResetSchemaPost { public int ResetTabId; }
public sealed class VirtualCoinShopResetSchema : ResponseSchema<VirtualCoinShopResetContents>;
public sealed class VirtualCoinShopResetContents { public VirtualCoinShopContent? CoinShopContent; }

/// <summary>Loads the decoration shop.</summary>
public sealed class MyboardShopGet() : Get<MyboardShopSchema>("myboard/shop");
public sealed class MyboardShopSchema : ResponseSchema<MyboardShopContents>;
/// <summary>
/// Stickers come as sets, while interiors, boards and frames are lists of single products. Code
/// that walks the whole shop needs one more loop for the stickers.
/// </summary>
public sealed class MyboardShopContents
{
    public ShopSetItem[] Stickers = [];
    public ShopItem[] Interiors = [], Boards = [], BoardFrames = [];
    public int MedalNum;
}
/// <summary>
/// A set has its own MstProductSetId and time limit beside those of its items. The purchase request
/// takes an array called ProductIds, and each ShopItem carries a MstProductId.
/// </summary>
public sealed class ShopSetItem
{
    public ShopItem[] ShopItems = [];
    public int MstProductSetId;
    public string LimitedTime = "";
}
public sealed class ShopItem
{
    /// <summary>
    /// What the product gives. MstProductId identifies the offer and Item.ItemId the thing offered;
    /// the two numbers are not interchangeable.
    /// </summary>
    public Item? Item;
    public int MstProductId;
    public bool IsNew, IsPurchased;
    public string LimitedTime = "";
}

/// <summary>Buys decorations.</summary>
public sealed class MyboardShopPurchasePost()
    : Post<MyboardShopPurchaseSchemaPost, MyboardShopPurchaseSchema>("myboard/shop/purchase");
public sealed class MyboardShopPurchaseSchemaPost { public int[] ProductIds = []; }
public sealed class MyboardShopPurchaseSchema : ResponseSchema<MyboardShopPurchaseContents>;
/// <summary>
/// Has the same fields as MyboardShopContents but no common base, so a screen that redraws itself
/// from both needs two paths, and a new field has to be added to both.
/// </summary>
public sealed class MyboardShopPurchaseContents
{
    public ShopSetItem[] Stickers = [];
    public ShopItem[] Interiors = [], Boards = [], BoardFrames = [];
    public int MedalNum;
}

/// <summary>Lists the items that restore stamina or SP.</summary>
public sealed class RecoverypopupPost() : Post<RecoverypopupSchemaPost, RecoverypopupSchema>("recoverypopup/");
/// <summary>
/// True asks for the items that restore stamina, false for those that restore SP.
/// </summary>
public sealed class RecoverypopupSchemaPost { public bool IsRecoveryStamina; }
public sealed class RecoverypopupSchema : ResponseSchema<RecoverypopupContents>;
public sealed class RecoverypopupContents { public ItemList[] RecoveryItemList = []; }
/// <summary>
/// Has the fields of Item under another type, so an entry can't be passed where an Item is expected
/// without copying it, for instance by Item.Create(ItemId, ItemType, ItemNum).
/// </summary>
public sealed class ItemList { public int ItemId, ItemType, ItemNum; }

/// <summary>Restores stamina with items.</summary>
public sealed class RecoverypopupStaminaRecoveryPost()
    : Post<RecoverypopupStaminaRecoverySchemaPost, RecoverypopupStaminaRecoverySchema>("recoverypopup/StaminaRecovery");
/// <summary>
/// Sends no item type, unlike the ItemRecovery request. Item ids count within their type, so the id
/// alone has meaning here only because the endpoint is limited to stamina.
/// </summary>
public sealed class RecoverypopupStaminaRecoverySchemaPost { public int UseItemId, UseNum; }
public sealed class RecoverypopupStaminaRecoverySchema : ResponseSchema<RecoverypopupStaminaRecoveryContents>;
public sealed class RecoverypopupStaminaRecoveryContents
{
    /// <summary>
    /// UsedNum is reported apart from the UseNum that was asked for, and RecoveryAfterStamina is
    /// the resulting total, not the gain; the gain is RecoveryNum.
    /// </summary>
    public int UsedNum, RecoveryNum, PossessionNum, RecoveryAfterStamina;
    public bool IsUseAllItem;
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Restores stamina or SP with items.</summary>
public sealed class RecoverypopupItemRecoveryPost()
    : Post<RecoverypopupItemRecoverySchemaPost, RecoverypopupItemRecoverySchema>("recoverypopup/ItemRecovery");
/// <summary>
/// Serves both stamina and SP, and has no flag to choose between them: the item's type and id
/// together say what is used.
/// </summary>
public sealed class RecoverypopupItemRecoverySchemaPost { public int UseItemId, UseItemType, UseNum; }
public sealed class RecoverypopupItemRecoverySchema : ResponseSchema<RecoverypopupItemRecoveryContents>;
public sealed class RecoverypopupItemRecoveryContents
{
    /// <summary>
    /// RecoveryAfterNum has a neutral name because this answer serves stamina and SP alike. The
    /// caller has to remember which of them it asked for.
    /// </summary>
    public int UsedNum, RecoveryNum, RecoveryAfterNum;
    public ToastInfo[] ToastInfo = [];
    public bool IsRecoverySuccess;
    public int PossessionNum;
    public bool IsUseAllItem;
    public HeaderData? HeaderData;
}

/// <summary>Restores stamina or SP with notes.</summary>
public sealed class RecoverypopupNotesRecoveryPost()
    : Post<RecoverypopupNotesRecoverySchemaPost, RecoverypopupNotesRecoverySchema>("recoverypopup/NotesRecovery");
/// <summary>
/// Here the flag chooses between stamina and SP, since notes, unlike an item, don't say which of
/// the two they restore.
/// </summary>
public sealed class RecoverypopupNotesRecoverySchemaPost { public int UseItemId; public bool IsRecoveryStamina; }
public sealed class RecoverypopupNotesRecoverySchema : ResponseSchema<RecoverypopupNotesRecoveryContents>;
public sealed class RecoverypopupNotesRecoveryContents
{
    public int UsedNum, RecoveryNum, RecoveryAfterNum;
    public ToastInfo[] ToastInfo = [];
    public bool IsRecoverySuccess;
    /// <summary>
    /// Paid and free notes are reported apart; the player's total is their sum, so 30 paid and 20
    /// free make 50.
    /// </summary>
    public int PossessionPaidNotesNum, PossessionFreeNotesNum;
    public HeaderData? HeaderData;
}

/// <summary>Loads the recovery of SP.</summary>
public sealed class RecoverypopupSPRecoveryGet() : Get<RecoverypopupSPRecoverySchema>("recoverypopup/SPRecovery");
/// <summary>
/// Used by both the GET and the POST on recoverypopup/SPRecovery, so a change to it or to its
/// contents affects loading and recovering together.
/// </summary>
public sealed class RecoverypopupSPRecoverySchema : ResponseSchema<RecoverypopupSPRecoveryContents>;
public sealed class RecoverypopupSPRecoveryContents
{
    public int UsedNum, RecoveryNum, PossessionNum, RecoveryAfterSP;
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Restores SP with items.</summary>
public sealed class RecoverypopupSPRecoveryPost()
    : Post<RecoverypopupSPRecoverySchemaPost, RecoverypopupSPRecoverySchema>("recoverypopup/SPRecovery");
public sealed class RecoverypopupSPRecoverySchemaPost { public int UseNum; }

/// <summary>Adds card frames; Query takes the asset type.</summary>
public sealed class ShopAddCardFramePost() : Post<ShopAddCardFrameSchema>("shop/addCardFrame?asset_type=0");
/// <summary>
/// Answers a call without a body type: asset_type stands in the path's query, where the 0 is only
/// what is sent if Query doesn't replace it.
/// </summary>
public sealed class ShopAddCardFrameSchema : ResponseSchema<ShopAddCardFrameContents>;
public sealed class ShopAddCardFrameContents { public int before, after, card_frame_num; }

/// <summary>Recovers a cost; Query takes the cost type and the asset type.</summary>
public sealed class ShopRecoverCostPost() : Post<ShopRecoverCostSchema>("shop/recoverCost?cost_type=0&asset_type=0");
public sealed class ShopRecoverCostSchema : ResponseSchema<ShopRecoverCostContents>;
/// <summary>
/// The recovered amount isn't sent; it follows from after minus before, so 3 and 10 mean 7.
/// </summary>
public sealed class ShopRecoverCostContents { public int before, after, now_cost; }

/// <summary>Registers the birthday; Query takes it as a number.</summary>
public sealed class ShopRegistBirthdayPost() : Post<ShopRegistBirthdaySchema>("shop/registBirthday?birthday=0");
public sealed class ShopRegistBirthdaySchema : ResponseSchema<ShopRegistBirthdayContents>;
/// <summary>
/// Returns a whole player profile, not just the birthday. Its names are in lower case with
/// underscores, unlike UserStatus, and its times are strings that the reader must parse.
/// </summary>
public sealed class ShopRegistBirthdayContents
{
    public int user_id;
    public string name = "";
    public int lv, total_exp, now_ap, now_rp;
    public string ap_max_recover_at = "", rp_max_recover_at = "";
    public int card_extend_count, help_team_number, help_power, follow_count, follower_count;
    public string flag_id = "";
    public int favorite_card_id, partner_id;
    public string tutorial_end_at = "", comment = "";
    public int birthday, login_platform;
    public string last_login_at = "";
}
