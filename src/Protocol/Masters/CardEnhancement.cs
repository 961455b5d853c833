namespace MasterModel;

/// <summary>What an over-limit step costs cards of a rarity.</summary>
public sealed record MstCardEnhanceOverLimitItems(int rarity, int overLimit, int itemType, int itemNum);

/// <summary>A reward for reaching a card level.</summary>
public sealed record MstCardEnhanceLevelPrizes(
    int id, int mstCardId, int cardLevel, int itemType, int itemId, int itemNum, string? createdAt, string? updatedAt,
    string? deletedAt);

/// <summary>A step of a skill tree as the board shows it.</summary>
/// <param name="iconType">2 to 4 a parameter, 5 skill level, 6 item, 7 line, 8 to 10 a potential; rhythm, melody, harmony each time.</param>
/// <param name="iconPosition">Place in its group of notes, from 1.</param>
public sealed record MstCardEnhanceSkillAssets(int recordType, int skillStep, int iconType, int iconPosition);

/// <summary>The card level that a skill tree asks for from a step on.</summary>
public sealed record MstCardEnhanceSkillCardLevels(int recordType, int skillStep, int cardLevel);

/// <summary>An item that a step of a skill tree costs.</summary>
/// <param name="eventCardItemType">Replaces itemType for cards in MstItemCardSkillEventCards.</param>
public sealed record MstCardEnhanceSkillItems(
    int recordType, int skillStep, int itemType, int itemId, int itemNum, int eventCardItemType);

/// <summary>What a step of a skill tree costs when paid with notes.</summary>
public sealed record MstCardEnhanceSkillNotesItems(int recordType, int skillStep, int noteUse);

/// <summary>What a step of a skill tree gives.</summary>
/// <param name="itemId">An AttributeType for parameters, the line's order for lines.</param>
public sealed record MstCardEnhanceSkillPrizes(int recordType, int skillStep, int itemType, int itemId, int itemNum);
