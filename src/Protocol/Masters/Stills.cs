namespace MasterModel;

/// <summary>A picture from a story.</summary>
/// <param name="parentStillId">The still under which this one is listed.</param>
public sealed record MstStoryStills(int id, int parentStillId, int storyId);

/// <summary>A character under whom a still can be found.</summary>
public sealed record MstStoryStillSearchIndexes(
    int id, int mstStoryStillId, int mstCharacterId, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>When a still expires.</summary>
public sealed record MstStoryStillExpirationDates(
    int id, int mstStoryStillId, int mstChapterId, int needProgress, int textType, int showType, string? expirationStartAt,
    string? expirationEndAt, string? createdAt, string? updatedAt, string? deletedAt);
