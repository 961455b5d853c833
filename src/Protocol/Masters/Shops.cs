using System.Globalization;

namespace MasterModel;

/// <summary>Something that is sold for money.</summary>
public sealed record MstPaymentProducts(
    int id, byte productType, string? productId, string? optionParam1, string? optionParam2, string? memo)
{
    /// <summary>In yen.</summary>
    public int Price => int.Parse(optionParam2!, CultureInfo.InvariantCulture);
}

/// <summary>Something that is sold for money in a platform's store.</summary>
public sealed record MstPaymentProductsNative(
    int id, string? productId, byte platformType, string? shopId, string? memo, string? createdAt, string? updatedAt,
    string? deletedAt) : IRvbPaymentMaster;

/// <summary>Stamina sold for notes.</summary>
public sealed record MstVirtualStaminaRecoveries(
    int id, string? name, int rarity, string? description, int noteUse, int effect, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>SP sold for notes.</summary>
public sealed record MstVirtualSpRecoveries(
    int id, string? name, int rarity, string? description, int noteUse, int effect, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A tab of the coin shop.</summary>
/// <param name="costItemType">With costItemId, the currency of the tab.</param>
/// <param name="resetType">The date shown: 1 end, 2 renewal, 3 monthly renewal, 4 memorial day. With 2, players can renew at a price.</param>
/// <param name="tutorialImageIds">Help pages, separated by commas.</param>
public sealed record MstCoinShopTabs(
    int id, string? name, int costItemType, int costItemId, int resetType, int mstCoinShopResetPriceType, int resetMaxCount,
    string? startAt, string? endAt, int isLimited, int isHelpButton, string? tutorialImageIds);

/// <summary>A category within a tab.</summary>
public sealed record MstCoinShopCategoryTabs(int id, string? name, int mstCoinShopTabId);

/// <summary>An offer of the coin shop.</summary>
/// <param name="maxNum">How often it can be bought; 0 for no limit.</param>
/// <param name="itemNum">How many a purchase gives.</param>
public sealed record MstCoinShopProducts(
    int id, int mstCoinShopTabId, int itemType, int itemId, int maxNum, int mstCoinShopCategoryTabId, int price, int itemNum);

/// <summary>What renewing a tab's offers costs.</summary>
public sealed record MstCoinShopResetPrices(int id, int resetPriceType, int resetCount, int price);

/// <summary>A set in the decoration shop.</summary>
/// <param name="order">Higher ones come first.</param>
/// <param name="purchasedNoticeType">1 if buying it shows a further notice.</param>
public sealed record MstDecorationProductSets(int id, string? name, int order, int mstStickerSeriesId, int purchasedNoticeType);

/// <summary>An item in the decoration shop.</summary>
/// <param name="order">Higher ones come first.</param>
/// <param name="price">In medals.</param>
public sealed record MstDecorationProducts(int id, int itemType, int mstItemId, int order, int price, int setId);
