namespace MasterModel;

/// <summary>A sticker for the board.</summary>
public sealed record MstStickers(
    int id, string? name, int rarity, string? description, int seriesId, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A set of stickers.</summary>
/// <param name="mstCharacterId">0 for a set without a student of its own.</param>
public sealed record MstStickerSeries(int id, string? name, int mstCharacterId, string? startAt);

/// <summary>A student's sticker for the board.</summary>
/// <param name="stickerType">Counted within the student's stickers.</param>
public sealed record MstCharaStickers(
    int id, string? name, int rarity, string? description, int seriesId, int mstCharacterId, int stickerType,
    string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A sticker of a student in a costume.</summary>
public sealed record MstCostumeStickers(
    int id, string? name, int rarity, string? description, int seriesId, int mstCharacterId, int costumeId, string? startAt,
    string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A card's picture as a photo.</summary>
public sealed record MstPhotos(
    int id, string? name, int rarity, string? description, int seriesId, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A card's picture after the over-limit as a photo.</summary>
public sealed record MstPhotoOverlimits(
    int id, string? name, int rarity, string? description, int seriesId, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A card's picture as a framed photo.</summary>
public sealed record MstFramephotos(
    int id, string? name, int rarity, string? description, int seriesId, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>A card's picture after the over-limit as a framed photo.</summary>
public sealed record MstFramephotoOverlimits(
    int id, string? name, int rarity, string? description, int seriesId, string? startAt, string? endAt) : IMstItem
{
    public int limit => 0;
}

/// <summary>The card that a photo shows.</summary>
public sealed record MstPhotoSeries(int id, int mstCardId);
