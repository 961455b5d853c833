namespace Clubroom.Protocol.Api;

/// <summary>Tells how many notes are held.</summary>
public sealed class NotesInfoGet() : Get<NotesInfoSchema>("notes_info");
public sealed class NotesInfoSchema : ResponseSchema<NotesInfoContents>;
public sealed class NotesInfoContents { public int PaidVirtualMoneyNum, FreeVirtualMoneyNum; }

/// <summary>Tells how many notes are held, with the paid ones by purchase.</summary>
public sealed class NotesHistoryGet() : Get<NotesHistorySchema>("notes/history");
public sealed class NotesHistorySchema : ResponseSchema<NotesHistoryContents>;
public sealed class NotesHistoryContents
{
    public int PaidVirtualMoneyNum, FreeVirtualMoneyNum;
    public PaidNotesHistory[] PaidNotesHistoryList = [];
}

/// <summary>Lists the products of the notes shop.</summary>
public sealed class NotesShopListGet() : Get<NotesShopListSchema>("notes_shop/list");
public sealed class NotesShopListSchema : ResponseSchema<NotesShopListContents>;
public sealed class NotesShopListContents
{
    public HeaderData? HeaderData;
    public ProductData[] ProductList = [];
    public string PaymentServiceLawUrl = "", SpecifiedCommercialTransactionsLawUrl = "",
        SpecifiedCommercialTransactionsProvidePeriodLawUrl = "",
        SpecifiedCommercialTransactionsPaymentMethodLawUrl = "",
        SpecifiedCommercialTransactionsReturnPolicyLawUrl = "";
    public NotesShopListBirthdayData? BirthdayData;
}
public sealed class ProductData
{
    public int Id;
    public string PlatformId = "", Name = "", NameOutline = "", NamePTG = "";
    public int AssetId;
    public string ImageUrl = "";
    public int PaidVirtualMoneyNum, FreeVirtualMoneyNum, Price;
    public string Description = "", SalesMessage = "";
    public int LimitedType, NumLimit, OrderId;
    public string StartDateTime = "", EndDateTime = "";
    public int LimitSeconds, ProductType, PurchaseState;
    public string ProductDetailUrl = "";
    public SpecialPassData? SpecialPassData;
}
public sealed class SpecialPassData
{
    public bool IsUseSpecialPass;
    public int SpecialPassRestEffectDate, SpecialPassAddDays;
}
public sealed class NotesShopListBirthdayData { public bool IsRegistBirthday; public int BirthMonth, BirthDay; }

/// <summary>Lists past purchases.</summary>
public sealed class NotesShopHistoryGet() : Get<NotesShopHistorySchema>("notes_shop/history");
public sealed class NotesShopHistorySchema : ResponseSchema<NotesShopHistoryContents>;
public sealed class NotesShopHistoryContents { public NotesShopHistoryPurchaseHistoryList[] PurchaseHistoryList = []; }
public sealed class NotesShopHistoryPurchaseHistoryList
{
    public int Id;
    public string Name = "", AssetId = "", Description = "", PurchaseDateTime = "";
    public int ProductType;
    public string ProductDetailUrl = "";
}

/// <summary>Registers the birthday that purchases require.</summary>
public sealed class NotesShopBirthdayPost()
    : Post<NotesShopBirthdaySchemaPost, NotesShopBirthdaySchema>("notes_shop/birthday");
public sealed class NotesShopBirthdaySchemaPost { public int BirthYear, BirthMonth, BirthDay; }
public sealed class NotesShopBirthdaySchema : ResponseSchema<Empty>;

/// <summary>Abandons a purchase, named by its product or its payment.</summary>
public sealed class NotesShopCancelPost() : Post<NotesShopCancelSchemaPost, NotesShopCancelSchema>("notes_shop/cancel");
public sealed class NotesShopCancelSchemaPost { public string ProductId = "", PaymentId = ""; public int Quantity; }
public sealed class NotesShopCancelSchema : ResponseSchema<Empty>;

/// <summary>Tells the notes held and whether a payment is left unfinished.</summary>
public sealed class ZkCommonGet() : Get<ZkCommonSchema>("zk/common");
public sealed class ZkCommonSchema : ResponseSchema<ZkCommon>;
public sealed class ZkCommon
{
    public string PaidVirtualMoneyNum = "", FreeVirtualMoneyNum = "";
    public ZkCommonRecovery? Recovery;
}
public sealed class ZkCommonRecovery { public string PaymentId = ""; public int[] Message = []; public int Next; }

/// <summary>Opens a payment through the store, or for a receipt the store already gave.</summary>
public sealed class SpNativePaymentZkEntryPost()
    : Post<SpNativePaymentZkEntrySchemaPost, SpNativePaymentZkEntrySchema>("sp/native/payment/zk/entry");
public sealed class SpNativePaymentZkEntrySchemaPost
{
    public string Receipt = "", Signature = "", ProductId = "";
    public int Quantity;
}
public sealed class SpNativePaymentZkEntrySchema : ResponseSchema<ZkEntry>;
public sealed class ZkEntry { public string PaymentId = ""; public int[] Message = []; public int Next; }

/// <summary>Hands in the store's receipt for a payment.</summary>
public sealed class SpNativePaymentZkVerifyPost()
    : Post<SpNativePaymentZkVerifySchemaPost, SpNativePaymentZkVerifySchema>("sp/native/payment/zk/verify");
public sealed class SpNativePaymentZkVerifySchemaPost
{
    public string PaymentId = "", ProductId = "", Receipt = "", Signature = "";
}
public sealed class SpNativePaymentZkVerifySchema : ResponseSchema<ZkVerify>;
public sealed class ZkVerify
{
    public string PaidVirtualMoneyNum = "", FreeVirtualMoneyNum = "";
    public ZkVerifyRecovery? Recovery;
}
public sealed class ZkVerifyRecovery { public string PaymentId = ""; public int[] Message = []; public int Next; }

/// <summary>Clears a payment that is settled.</summary>
public sealed class SpNativePaymentZkDeletePost() : Post<SpNativePaymentZkDeleteSchema>("sp/native/payment/zk/delete");
public sealed class SpNativePaymentZkDeleteSchema : ResponseSchema<Empty>;

/// <summary>Clears a receipt that has been checked.</summary>
public sealed class SpNativePaymentZkDeleteReceiptPost()
    : Post<SpNativePaymentZkDeleteReceiptSchema>("sp/native/payment/zk/delete_receipt");
public sealed class SpNativePaymentZkDeleteReceiptSchema : ResponseSchema<Empty>;

/// <summary>Opens a payment on the publisher's site.</summary>
public sealed class PcPcwebPaymentZkEntryPost()
    : Post<PcPcwebPaymentZkEntrySchemaPost, PcPcwebPaymentZkEntrySchema>("pc/pcweb/payment/zk/entry");
public sealed class PcPcwebPaymentZkEntrySchemaPost { public string ProductId = ""; public int Quantity; }
public sealed class PcPcwebPaymentZkEntrySchema : ResponseSchema<ZkEntry>;

/// <summary>Checks a payment made on the publisher's site.</summary>
public sealed class PcPcwebPaymentZkVerifyPost()
    : Post<PcPcwebPaymentZkVerifySchemaPost, PcPcwebPaymentZkVerifySchema>("pc/pcweb/payment/zk/verify");
public sealed class PcPcwebPaymentZkVerifySchemaPost { public string PaymentId = ""; }
public sealed class PcPcwebPaymentZkVerifySchema : ResponseSchema<ZkVerify>;

/// <summary>Opens the publisher's site; the answer is not read.</summary>
public sealed class PcGet() : Get<ResponseSchema<Empty>>("pc");

/// <summary>Opens the browser build on that site; the answer is not read.</summary>
public sealed class PcWebglGet() : Get<ResponseSchema<Empty>>("pc/webgl");

/// <summary>Cancels a payment on the publisher's site.</summary>
public sealed class PtgPaymentPcCancelPost()
    : Post<PtgPaymentPcCancelSchemaPost, PtgPaymentPcCancelSchema>("ptg/payment/pc/cancel");
public sealed class PtgPaymentPcCancelSchemaPost { public string payment_id = ""; }
public sealed class PtgPaymentPcCancelSchema : ResponseSchema<PtgPaymentPcCancelContents>;
public sealed class PtgPaymentPcCancelContents { public string paymentId = ""; }

/// <summary>Lists payments whose goods have not been handed out.</summary>
public sealed class PtgPaymentRecoverylistGet() : Get<PtgPaymentRecoverylistSchema>("ptg/payment/recoverylist");
public sealed class PtgPaymentRecoverylistSchema : ResponseSchema<PtgPaymentRecoverylistContents>;
public sealed class PtgPaymentRecoverylistContents { public PtgPaymentRecoverylistRecoveryList[] recoveryList = []; }
public sealed class PtgPaymentRecoverylistRecoveryList
{
    public string payment_id = "";
    public int user_id;
    public PtgPaymentRecoverItem[] data = [];
    public string created_at = "", updated_at = "", deleted_at = "";
}
public sealed class PtgPaymentRecoverItem
{
    public string itemId = "", itemName = "", unitPrice = "", quantity = "", imageUrl = "", description = "";
}

/// <summary>Lists the products by group.</summary>
public sealed class ShopGetProductListGet() : Get<ShopGetProductListSchema>("shop/getProductList");
public sealed class ShopGetProductListSchema : ResponseSchema<ShopGetProductListContents>;
public sealed class ShopGetProductListContents { public ShopGetProductListShopData[] shop_data = []; }
public sealed class ShopGetProductListShopData
{
    public int id;
    public string product_group_name = "";
    public int priority, new_flag;
    public ShopGetProductListProducts[] products = [];
}
public sealed class ShopGetProductListProducts
{
    public string product_name = "";
    public int use_asset_type;
    public string use_asset_id = "";
    public int price;
    public string image_url = "", description = "";
    public int limited_type, buy_limit_count, priority, group_id;
    public string start_at = "", end_at = "";
    public int present_message_id;
    public string payment_product_id = "";
    public int can_buy_count, id;
}

/// <summary>Completes a payment.</summary>
public sealed class ShopPaymentCompletePost()
    : Post<ShopPaymentCompleteSchemaPost, ShopPaymentCompleteSchema>("shop/paymentComplete");
public sealed class ShopPaymentCompleteSchemaPost { public string payment_id = ""; }
public sealed class ShopPaymentCompleteSchema : ResponseSchema<ShopPaymentCompleteContents>;
public sealed class ShopPaymentCompleteContents { public int before, after; public string product_id = ""; }

/// <summary>Buys a product with notes; Query takes the product id.</summary>
public sealed class ShopPaymentVirtualMoneyPost()
    : Post<ShopPaymentVirtualMoneySchema>("shop/paymentVirtualMoney?product_id=");
public sealed class ShopPaymentVirtualMoneySchema : ResponseSchema<ShopPaymentVirtualMoneyContents>;
public sealed class ShopPaymentVirtualMoneyContents
{
    public ShopPaymentVirtualMoneyVirtualMoney? virtual_money;
    public ShopPaymentVirtualMoneyItem? item;
}
public sealed class ShopPaymentVirtualMoneyVirtualMoney { public int before, after; }
public sealed class ShopPaymentVirtualMoneyItem
{
    public int asset_type;
    public string asset_id = "";
    public int count;
}

public sealed class RvbPtgWebglPaymentResponseModel { public string payment_id = "", status = "", message = ""; }
