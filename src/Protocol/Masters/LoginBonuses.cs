namespace MasterModel;

/// <summary>A series of rewards for logging in.</summary>
/// <param name="bonusType">1 daily, 4, 11 and 12 a student's birthday, 5 the player's, 9 for coming back, others campaigns.</param>
public sealed record MstLoginBonuses(int id, int bonusType, int backgroundId, string? startAt, string? endAt, int birthdayAssetId);

/// <summary>What a day of a login bonus gives.</summary>
/// <param name="order">The day, from 1.</param>
public sealed record MstLoginBonusRewards(int mstLoginBonusId, int itemType, int itemId, int itemNum, int order);

/// <summary>What a student says to a login bonus.</summary>
public sealed record MstLoginBonusSerifs(int mstCharacterId, int loginBonusType, string? serif);

/// <summary>What a number of logins gives.</summary>
public sealed record MstTotalLoginBonusRewards(int id, int mstLoginBonusId, int totalDayCount, int itemType, int itemId, int itemNum);
