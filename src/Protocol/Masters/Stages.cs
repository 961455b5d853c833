namespace MasterModel;

/// <summary>A place where practices and concerts are held.</summary>
public sealed record MstPlaces(int id, string? name, int backgroundId);

/// <summary>A student who stands on a chapter's stages with a skill.</summary>
public sealed record MstStageCharacters(
    int id, int mstChapterId, int mstCharacterId, int mstStageCharacterSkillId, string? skillName);

/// <summary>What a stage character's skill does.</summary>
public sealed record MstStageCharacterSkills(int id, int skillType, int element, string? description);

/// <summary>How fast a character runs on stage.</summary>
/// <param name="speed">Percent.</param>
public sealed record MstRunningSpeedCharacters(int mstCharacterId, int speed);
