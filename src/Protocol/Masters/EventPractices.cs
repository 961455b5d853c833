namespace MasterModel;

/// <summary>A practice stage of an event, with the event points for each rank.</summary>
public sealed record MstEventPractices(
    int id, int mstEventChapterId, int mstEventPlaceId, int element, int consumeStamina, int borderB, int borderA, int borderS,
    int addEventPointS, int addEventPointA, int addEventPointB, int addEventPointC);

/// <summary>The places of an event chapter's practices.</summary>
public sealed record MstEventPracticePlaces(
    int id, int mstEventChapterId, int mstEventPlaceId, int place1, int place2, int place3, int place4, int place5, int place6,
    int costumeId, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>An item that an event's practice can drop.</summary>
public sealed record MstEventPracticeDrops(int mstEventPracticeId, int itemType, int itemId);

/// <summary>A goal of an event's practice and its reward.</summary>
public sealed record MstEventPracticeAchieves(
    int id, int mstEventPracticeId, int order, int itemType, int itemId, int itemNum, string? title);

/// <summary>A piece of music of an event.</summary>
/// <param name="letsCheckBgmId">Played at the check after a practice.</param>
/// <param name="totalTempo">Beats in a bar: 2, 3 or 4.</param>
public sealed record MstEventMusics(int id, string? name, int letsCheckBgmId, int totalTempo);

/// <summary>What one of the players does in an event's piece, as in MstMusicScores.</summary>
public sealed record MstEventMusicScores(int id, int musicId, int order, int interval, int time);

/// <summary>A place where an event's practices and concerts are held.</summary>
public sealed record MstEventPlaces(int id, string? name, int backgroundId);

/// <summary>A student who stands on the stages of an event's chapter with a skill.</summary>
public sealed record MstEventStageCharacters(
    int id, int eventId, int mstEventChapterId, int mstCharacterId, int mstStageCharacterSkillId, string? skillName, int score,
    int mstCardId, byte costumeId);
