namespace MasterModel;

/// <summary>A concert of an event.</summary>
/// <param name="eventConcertType">A ConcertType.</param>
/// <param name="stageType">1 normal, 2 special; picks the timeline and the conductor's figure.</param>
public sealed record MstEventConcerts(
    int id, int mstEventChapterId, int eventConcertType, string? name, int consumeSp, int mstEventPlaceId, int concertIconId,
    int stageBonus, int concertBgmId, int stageType);

/// <summary>The score that clears a level of a raid event's concert.</summary>
public sealed record MstEventConcertLevels(int mstEventConcertId, int level, int needTotalScore);

/// <summary>How an event's concerts place their members.</summary>
public sealed record MstEventConcertCharacterPositions(
    int id, int eventId, int memberCount, int category1GroupType, int category1Position, int category2GroupType,
    int category2Position, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>Who conducts an event's concerts, and in which figure.</summary>
/// <param name="conductorAssetId">0 for the student's usual figure.</param>
/// <param name="normalConcertManAssetId">The teacher, by the player's gender; 0 for the usual figure.</param>
public sealed record MstEventConductors(
    int eventId, int mstCharacterId, int conductorAssetId, int normalConcertManAssetId, int normalConcertWomanAssetId,
    int spConcertManAssetId, int spConcertWomanAssetId);

/// <summary>A level of a ticket event's ordinary concert.</summary>
/// <param name="acquiredPointC">Event points for rank C, and so on.</param>
/// <param name="acquiredMotivationExpC">Motivation experience for rank C, and so on.</param>
public sealed record MstTicketEventNormalConcertLevels(
    int id, int mstEventConcertId, int level, int consumeTicketNum, int borderBScore, int borderAScore, int borderSScore,
    int acquiredPointC, int acquiredPointB, int acquiredPointA, int acquiredPointS, int acquiredMotivationExpC,
    int acquiredMotivationExpB, int acquiredMotivationExpA, int acquiredMotivationExpS);

/// <summary>A level of a ticket event's special concert.</summary>
/// <param name="addPointMotivationLv1">Extra event points at motivation level 1, and so on.</param>
public sealed record MstTicketEventProdConcertLevels(
    int id, int mstEventConcertId, int level, int needTotalScore, int acquiredPoint, int addPointMotivationLv1,
    int addPointMotivationLv2, int addPointMotivationLv3, int addPointMotivationLv4, int addPointMotivationLv5);

/// <summary>The experience at which a motivation level begins.</summary>
public sealed record MstTicketEventMotivationLevels(int id, int level, int needTotalExp);

/// <summary>What a character plays in a ticket event's chapter from a number of event points on.</summary>
public sealed record MstTicketEventPlayedInstruments(int mstEventChapterId, int eventPoint, int mstCharacterId, int mstInstrumentId);

/// <summary>What a character plays in a raid event's chapter from a progress on.</summary>
public sealed record MstEventCharacterPlayedInstruments(int mstEventChapterId, int progress, int mstCharacterId, int mstInstrumentId);

/// <summary>A level of an anniversary concert.</summary>
/// <param name="acquiredPointC">Event points for rank C, and so on.</param>
/// <param name="addPointMotivationCLv1">Extra event points for rank C at motivation level 1, and so on.</param>
public sealed record MstAnnivEventProdConcertLevels(
    int id, int mstEventConcertId, int level, int clearScore, int borderBScore, int borderAScore, int borderSScore,
    int acquiredPointC, int acquiredPointB, int acquiredPointA, int acquiredPointS, int addPointMotivationCLv1,
    int addPointMotivationCLv2, int addPointMotivationCLv3, int addPointMotivationCLv4, int addPointMotivationCLv5,
    int addPointMotivationBLv1, int addPointMotivationBLv2, int addPointMotivationBLv3, int addPointMotivationBLv4,
    int addPointMotivationBLv5, int addPointMotivationALv1, int addPointMotivationALv2, int addPointMotivationALv3,
    int addPointMotivationALv4, int addPointMotivationALv5, int addPointMotivationSLv1, int addPointMotivationSLv2,
    int addPointMotivationSLv3, int addPointMotivationSLv4, int addPointMotivationSLv5);

/// <summary>A piece that an anniversary concert can play.</summary>
/// <param name="instrumentEventChapterId">The chapter that says what each student plays.</param>
/// <param name="unisonSkillId">Open to every formation while the piece plays.</param>
public sealed record MstAnnivEventProdConcertMusics(
    int id, int eventId, string? musicName, int instrumentEventChapterId, int unisonSkillId, int bgmId, int tempo);

/// <summary>Where a student stands in an event's anniversary concert.</summary>
public sealed record MstAnnivEventProdConcertPositions(int id, int eventId, int mstCharacterId, int position);
