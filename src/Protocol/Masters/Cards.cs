namespace MasterModel;

/// <summary>A card that players collect.</summary>
/// <param name="recordType">The card's skill tree (MstCardEnhanceSkillAssets).</param>
/// <param name="recordExType">A second skill tree, open once the first is complete.</param>
/// <param name="overLimitReleaseAt">From when the card's over-limit can be raised.</param>
public sealed record MstCards(
    int id, int mstCharacterId, string? name, string? nickname, string? characterName, int rarity, int element, int skillId,
    string? skillName, int recordType, int recordExType, int maxOverLimit, int beforeSdCostumeId, int afterSdCostumeId,
    int beforeStandType, int afterStandType, string? startAt, string? overLimitReleaseAt) : IMstItem
{
    public int limit => 0;
    public string? description => null;
    public string? endAt => null;
}

/// <summary>A card's parameters at six levels; in between they lie on straight lines. Below SSR only the levels 1, 60 and 100 count.</summary>
public sealed record MstCardParameters(
    int mstCardId, int rhythmParamLv1, int melodyParamLv1, int harmonyParamLv1, int rhythmParamLv60, int melodyParamLv60,
    int harmonyParamLv60, int rhythmParamLv70, int melodyParamLv70, int harmonyParamLv70, int rhythmParamLv80,
    int melodyParamLv80, int harmonyParamLv80, int rhythmParamLv90, int melodyParamLv90, int harmonyParamLv90,
    int rhythmParamLv100, int melodyParamLv100, int harmonyParamLv100);

/// <summary>The experience, counted from level 1, at which cards of a rarity reach a level.</summary>
public sealed record MstCardExpParameters(int rarity, int level, int totalExp);

/// <summary>When a card expires.</summary>
public sealed record MstCardExpirationDates(
    int id, int mstCardId, int textType, int showType, int eventId, string? expirationStartAt, string? expirationEndAt,
    string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A card's picture as a still.</summary>
/// <param name="overLimit">0 for the picture before the over-limit, else the one after it.</param>
public sealed record MstCardStills(int id, int mstCardId, int overLimit);

/// <summary>When a card's still expires.</summary>
public sealed record MstCardStillExpirationDates(
    int id, int mstCardStillId, int textType, int showType, int eventId, string? expirationStartAt, string? expirationEndAt,
    string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A line that a card speaks.</summary>
/// <param name="type">1 when the player gets the card, 2 at an over-limit step, 3 from the skill tree.</param>
/// <param name="order">1, the over-limit step, or the prize's item id in the skill tree.</param>
public sealed record MstSerifs(
    int id, int mstCardId, int type, int order, string? serif, int faceId, int backgroundId, int costumeId);

/// <summary>A card that is stronger and earns more points in an event, by its over-limit.</summary>
/// <param name="specialEffectType">1 high, 2 weak, 3 for cards that the event gives away.</param>
/// <param name="mstGachaId">The gacha that offers the card; 0 for none.</param>
/// <param name="paramUpRateOverLimit0">Percent at over-limit 0, and so on; 100 changes nothing.</param>
public sealed record MstSpecialEffectCards(
    int eventId, int mstCardId, int specialEffectType, int mstGachaId, int paramUpRateOverLimit0, int paramUpRateOverLimit1,
    int paramUpRateOverLimit2, int paramUpRateOverLimit3, int paramUpRateOverLimit4, int bonusPointOverLimit0,
    int bonusPointOverLimit1, int bonusPointOverLimit2, int bonusPointOverLimit3, int bonusPointOverLimit4);
