namespace MasterModel;

/// <summary>An item that adds event points to a concert.</summary>
/// <param name="value1">Points at motivation level 1, and so on.</param>
public sealed record MstItemEventPointBoosts(
    int id, string? name, int eventId, int value1, int value2, int value3, int value4, int value5, int rarity,
    string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item that gives another try at an event's concerts.</summary>
public sealed record MstItemEventChallengeCounts(
    int id, string? name, int eventId, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>A ticket for an event's concerts of an attribute.</summary>
public sealed record MstItemEventConcertExecTickets(
    int id, string? name, int eventId, int element, int rarity, string? description, int limit, string? startAt,
    string? endAt) : IMstItem;

/// <summary>Chocolate, an event's special item.</summary>
public sealed record MstItemEventValentineChocolates(
    int id, string? name, int eventId, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An event's present that restores stamina.</summary>
public sealed record MstItemEventWhiteDayPresents(
    int id, string? name, int eventId, int rarity, string? description, int limit, int effect, string? startAt,
    string? endAt) : IMstItem;

/// <summary>An item that restores stamina until it expires.</summary>
public sealed record MstItemEventStaminaRecoveries(
    int id, string? name, int rarity, string? description, int limit, int effect, string? startAt, string? endAt) : IMstItem;

/// <summary>An item that restores SP until it expires.</summary>
public sealed record MstItemEventSpRecoveries(
    int id, string? name, int rarity, string? description, int limit, int effect, string? startAt, string? endAt) : IMstItem;
