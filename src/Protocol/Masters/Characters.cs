namespace MasterModel;

/// <summary>A student, a teacher or another person of the stories.</summary>
/// <param name="type">1 student, 2 teacher, 3 hero, 4 others.</param>
/// <param name="grade">School year, 1 to 3.</param>
/// <param name="instrumentId">0 for none.</param>
/// <param name="callPlayer">How the character addresses the player, said after the player's name.</param>
public sealed record MstCharacters(
    int id, int type, string? name, string? familyName, string? givenName, int grade, int instrumentId,
    string? characterVoice, string? mainColor, string? textColor, string? nameColor, string? flavorText,
    string? strBirthday, string? strBloodType, string? strFavoriteLabel, string? strMainInstrument,
    string? strSubInstrument, string? strStature, string? strClass, string? strMainInstrumentHistory,
    string? strSubInstrumentHistory, string? strCatchPhrase, string? callPlayer);

/// <summary>What a character says on a screen.</summary>
/// <param name="type">1 card screen, 2 mission screen.</param>
public sealed record MstCharacterSerifs(int mstCharacterId, int type, int voiceId, string? serif);

/// <summary>The title of a voiced line.</summary>
/// <param name="type">1 bond, 2 to 4 gifts, 5 home screen, 10006 event gift, 10007 talk about an event gift.</param>
/// <param name="option">The bond level or the line's id; not used for gifts.</param>
public sealed record MstVoices(int mstCharacterId, int type, int option, string? name);

/// <summary>When a voice expires.</summary>
public sealed record MstVoiceExpirationDates(
    int id, int mstVoiceId, int textType, int showType, string? expirationStartAt, string? expirationEndAt,
    string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A costume of a character.</summary>
/// <param name="costumeId">Counted within the character.</param>
public sealed record MstCostumes(int characterId, int costumeId, int eventId, string? name);

/// <summary>When a costume expires.</summary>
public sealed record MstCostumeExpirationDates(
    int id, int mstCostumeId, int textType, int showType, int eventId, string? expirationStartAt, string? expirationEndAt,
    string? createdAt, string? updatedAt, string? deletedAt);
