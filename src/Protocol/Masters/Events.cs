namespace MasterModel;

/// <summary>An event.</summary>
/// <param name="eventType">An EventTypes.</param>
/// <param name="motivationIconId">The character whose pictures show the motivation.</param>
/// <param name="revivalEventId">The event that a revival repeats.</param>
public sealed record MstEvents(
    int id, string? name, int eventType, string? summary, int bgmId, string? preStartAt, string? startAt, string? endAt,
    int motivationIconId, int revivalEventId);

/// <summary>A film or picture that introduces an event, a gacha or a birthday.</summary>
/// <param name="movieType">1 event, 2 gacha, 3 birthday gacha, 4 event without dates, 5 interlude, 6 others.</param>
/// <param name="movieId">For kind 6 only.</param>
/// <param name="moviePlayType">2 if a film plays; for kind 6 only.</param>
public sealed record MstEventMovies(int id, int movieType, int gachaId, int eventId, int movieId, int moviePlayType);

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetEvents(int id, string? releaseAt);

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetEventRecordkeys(int id, string? releaseAt);

/// <summary>A help page of an event.</summary>
/// <param name="releaseType">What first shows the page; 0 if it is always there.</param>
/// <param name="note">Up to two warnings, one a line.</param>
public sealed record MstEventTutorialImages(
    int id, int imageId, int eventId, int orderNo, int releaseType, string? title, string? text, string? note);

/// <summary>A page of an event's strategy help.</summary>
/// <param name="type">1 how to play, 2 bonuses.</param>
public sealed record MstEventStrategyTutorialImages(int imageId, int eventId, int orderNo, string? title, string? text, int type);

/// <summary>A reward for reaching a number of event points.</summary>
public sealed record MstEventAchieves(int eventId, int point, int itemType, int itemId, int itemNum);

/// <summary>A reward that keeps coming round after the last of MstEventAchieves.</summary>
/// <param name="additionPoint">Event points from the start of a round.</param>
public sealed record MstEventLoopAchieves(int eventId, int additionPoint, int itemType, int itemId, int itemNum);

/// <summary>A group of places in an event's ranking.</summary>
/// <param name="medalRank">1 bronze, 2 silver, 3 gold, 99 for taking part.</param>
/// <param name="firstRank">0 in a group that event points decide.</param>
public sealed record MstEventRankingBorders(int id, int eventId, int medalRank, int firstRank, int lastRank);

/// <summary>A reward for a group of places in the ranking.</summary>
public sealed record MstEventRankingAchieves(int eventId, int mstEventRankingBorderId, int itemType, int itemId, int itemNum);

/// <summary>What a character says on getting an event's gift.</summary>
public sealed record MstEventCharacterGiftSerifs(int id, int eventId, int mstCharacterId, int faceId, string? serif, int voiceId);

/// <summary>What buying another try at an event's concerts costs in notes.</summary>
/// <param name="step">Which purchase it prices, from 1; the last step prices all later ones too.</param>
public sealed record MstVirtualEventChallengeRecoveries(
    int id, string? name, int eventId, int step, int noteUse, int effect, int rarity, string? description, string? startAt,
    string? endAt);
