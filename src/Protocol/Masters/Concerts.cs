namespace MasterModel;

/// <summary>A concert of the main story.</summary>
/// <param name="stageBonus">Added to the formation's parameters to give the first score.</param>
/// <param name="costumeId">Worn in the cut-ins of unison skills.</param>
public sealed record MstConcerts(
    int id, int mstChapterId, string? name, int consumeSp, int element, int mstPlaceId, int concertIconId, int borderB,
    int borderA, int borderS, int stageBonus, int costumeId);

/// <summary>A student who appears in a concert, in the order of the cut-ins.</summary>
public sealed record MstConcertCharacters(int mstConcertId, int mstCharacterId, int catInCardId);

/// <summary>An item that a concert can drop.</summary>
public sealed record MstConcertDrops(int mstConcertId, int itemType, int itemId);

/// <summary>An item that a concert can drop instead while a drop campaign runs.</summary>
public sealed record MstConcertLimitedDrops(int limitedDropTermId, int mstConcertId, int itemType, int itemId);

/// <summary>A goal of a concert and its reward.</summary>
public sealed record MstConcertAchieves(int id, int mstConcertId, int itemType, int itemId, int itemNum, string? title);
