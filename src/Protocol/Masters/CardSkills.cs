namespace MasterModel;

/// <summary>A card skill.</summary>
/// <param name="skillDetailTable">1 normal, 2 formation, 3 score ratio, 4 support, 5 unison; the table of that number has the details.</param>
public sealed record MstCardSkills(int id, int skillDetailTable, int detailId, string? description, int element);

/// <summary>How strong a card skill is at a skill level.</summary>
public sealed record MstCardSkillParameters(
    int id, int mstCardSkillId, int skillLevel, int effectRate, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A normal skill.</summary>
/// <param name="target">1 one card, 2 several.</param>
public sealed record MstCardSkillType1Details(int id, int target);

/// <summary>A formation skill.</summary>
/// <param name="target">1 one card, 2 several.</param>
public sealed record MstCardSkillType2Details(int id, int target);

/// <summary>A score ratio skill.</summary>
public sealed record MstCardSkillType3Details(int id);

/// <summary>A support skill.</summary>
public sealed record MstCardSkillType4Details(int id);

/// <summary>A skill that waits for a unison skill.</summary>
public sealed record MstCardSkillType5Details(int id, int mstUnisonSkillId);

/// <summary>A bonus for formations in which certain students stand together.</summary>
/// <param name="eventId">The only event in which it counts; 0 if it always does.</param>
/// <param name="unisonTargetCharacterId1">The first of five students; 0 leaves a place empty.</param>
/// <param name="animationType">Size of the effect: 1 small, 2 middle, 3 large.</param>
public sealed record MstUnisonSkills(
    int id, int eventId, int unisonTargetCharacterId1, int unisonTargetCharacterId2, int unisonTargetCharacterId3,
    int unisonTargetCharacterId4, int unisonTargetCharacterId5, string? name, string? description, int element,
    int effectRate, int animationType);

/// <summary>What a unison skill does, and how strongly.</summary>
public sealed record MstUnisonSkillParameters(
    int id, int target, int element, int effectRate, int effectType, string? createdAt, string? updatedAt, string? deletedAt);
