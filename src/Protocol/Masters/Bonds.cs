namespace MasterModel;

/// <summary>The experience that each bond level takes from the one before.</summary>
public sealed record MstCharacterExpParameters(
    int mstCharacterId, int level1, int level2, int level3, int level4, int level5, int level6, int level7, int level8,
    int level9, int level10, int level11, int level12, int level13, int level14, int level15, int level16, int level17,
    int level18);

/// <summary>A reward for reaching a bond level.</summary>
/// <param name="itemId">The advId of a bond story, the voiceId of a bond line.</param>
public sealed record MstCharacterBondLevelPrizes(int mstCharacterId, int level, int itemType, int itemId, int itemNum);

/// <summary>What a character says when the bond reaches a level.</summary>
/// <param name="voiceId">0 for none.</param>
public sealed record MstCharacterBondSerifs(int id, int mstCharacterId, int level, int faceId, string? serif, int voiceId);

/// <summary>A character's voice on getting a gift.</summary>
/// <param name="type">2 for any gift, 3 for a favourite, 4 for a birthday cake.</param>
public sealed record MstCharacterGiftSerifs(int id, int mstCharacterId, int type, int voiceId);

/// <summary>A scene with a character that can be seen again.</summary>
/// <param name="memoryType">1 bond level, 2 birthday, 3 event gift, 4 talk about an event gift.</param>
/// <param name="memoryId">The line that the scene belongs to.</param>
public sealed record MstCharacterMemories(
    int id, int memoryType, int memoryId, int mstCharacterId, string? title, string? releaseText);
