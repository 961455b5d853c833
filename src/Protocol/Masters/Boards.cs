namespace MasterModel;

/// <summary>The board itself.</summary>
public sealed record MstBoardBodies(int id, string? name, int rarity, string? description, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A frame around the board.</summary>
public sealed record MstBoardFrames(int id, string? name, int rarity, string? description, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A decoration that stands beside the board.</summary>
/// <param name="reverseType">1 if it is mirrored on the left side.</param>
public sealed record MstInteriors(
    int id, string? name, int rarity, string? description, int reverseType, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A board that players can start from.</summary>
/// <param name="data">The layout as JSON.</param>
public sealed record MstMyboardTemplates(string? data);

/// <summary>An accessory for the board.</summary>
public sealed record MstDecorationAccessories(
    int id, int setId, string? itemName, byte rarity, byte decorationType, byte assetType, int limit, string? description,
    bool isNonFlip, string? startAt, string? endAt, string? createdAt, string? updatedAt, string? deletedAt);
