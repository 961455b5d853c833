namespace MasterModel;

/// <summary>A gacha and how its screen looks.</summary>
/// <param name="colorCode">Colour of the text with the gacha's period.</param>
/// <param name="bgJsonData">The cards on the bands of BgType.BandPrefab: {"CardIds":[1,2]}.</param>
/// <param name="upperLimitType">An UpperLimitGachaNameType.</param>
/// <param name="mstCharacterId">Whose birthday it is; 0 for none.</param>
public sealed record MstGachas(
    int id, int campaignType, string? colorCode, int bgType, string? bgJsonData, string? startAt, string? endAt,
    int cardIntroductionType, int upperLimitType, int mstCharacterId);

/// <summary>A button of a gacha.</summary>
/// <param name="useAssetType">What is paid, an ItemType.</param>
/// <param name="totalDischarge">How many cards are drawn.</param>
/// <param name="limitType">A GachaDetailLimitType.</param>
public sealed record MstGachaDetails(
    int id, int mstGachaId, int useAssetType, int useAssetId, int useAmount, int totalDischarge, int limitType, int limitCount,
    string? balloonText);

/// <summary>A card in a gacha.</summary>
public sealed record MstGachaCards(int mstGachaId, int mstCardId);

/// <summary>A card that a gacha's details list.</summary>
public sealed record MstGachaCardDetails(int mstGachaId, int mstCardId);

/// <summary>The weight of a rarity in a set of rates.</summary>
public sealed record MstGachaRarityRates(
    int id, int rateId, int rarity, int weight, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A card of an additional line-up, and its weight.</summary>
public sealed record MstGachaAdditionalCards(
    int id, int additionalId, int cardId, int rarity, int lv, int weight, int balloonType, string? createdAt, string? updatedAt,
    string? deletedAt);

/// <summary>The weight of a rarity in an additional line-up.</summary>
public sealed record MstGachaAdditionalRarityRates(
    int id, int additionalId, int rarity, int weight, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A limit on exchanging points for cards.</summary>
public sealed record MstGachaUpperLimitTypes(
    int id, int limitCount, int addNum, int isShare, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A way to stage a drawn card; percentage is its weight among those that fit.</summary>
public sealed record MstGachaMotionSilhouetteLots(
    int rarity, int isPickup, int firstColor, int secondColor, int thirdColor, int percentage);

/// <summary>A way to stage a draw, chosen like MstGachaMotionSilhouetteLots.</summary>
/// <param name="voiceType">A GachaMotionDefine.Loading.</param>
public sealed record MstGachaMotionViewLots(
    int isPickupSsr, int ssrNumType, int voiceType, int backgroundType, int lensflareType, int percentage);

/// <summary>A way in which the start button behaves, chosen like MstGachaMotionSilhouetteLots.</summary>
public sealed record MstGachaMotionButtonLots(int isPickupSsr, int ssrNumType, int tapType, int percentage);

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetGachas(int id, string? releaseAt);
