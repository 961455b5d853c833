namespace MasterModel;

/// <summary>A practice stage.</summary>
public sealed record MstPractices(
    int id, int mstChapterId, int mstPlaceId, int element, int consumeStamina, int borderB, int borderA, int borderS);

/// <summary>The places of a chapter's practices.</summary>
public sealed record MstPracticePlaces(
    int id, int mstChapterId, int mstPlaceId, int place1, int place2, int place3, int place4, int place5, int costumeId,
    string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>An item that a practice can drop.</summary>
public sealed record MstPracticeDrops(int mstPracticeId, int itemType, int itemId);

/// <summary>An item that a practice can drop instead while a drop campaign runs.</summary>
public sealed record MstPracticeLimitedDrops(int limitedDropTermId, int mstPracticeId, int itemType, int itemId);

/// <summary>A goal of a practice and its reward.</summary>
public sealed record MstPracticeAchieves(int id, int mstPracticeId, int itemType, int itemId, int itemNum, string? title);

/// <summary>What a student says in the first wave, by place in the practice order.</summary>
public sealed record MstPracticeStartCharacterSerifs(
    int mstCharacterId, int timelineId, int voiceId1, int voiceId2, int voiceId3, int voiceId4, int voiceId5,
    string? order1, string? order2, string? order3, string? order4, string? order5);

/// <summary>What a student says in a wave of practice.</summary>
/// <param name="timelineId">The wave's timeline.</param>
public sealed record MstPracticeCharacterSerifs(int timelineId, int voiceId, int mstCharacterId, string? serif);

/// <summary>A student's own form of an emote.</summary>
/// <param name="emoteId">0 for none.</param>
public sealed record MstPracticeCharacterEmotes(int practiceEmoteId, int mstCharacterId, int emoteId);
