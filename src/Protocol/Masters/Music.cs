namespace MasterModel;

/// <summary>A piece of music.</summary>
/// <param name="letsCheckBgmId">Played at the check after a practice.</param>
public sealed record MstMusics(int id, string? name, int letsCheckBgmId, int concertBgmId);

/// <summary>What one of the players does in a piece.</summary>
/// <param name="order">Place in the practice order, from 1.</param>
/// <param name="interval">Which of the instrument's sounds is played.</param>
/// <param name="time">Milliseconds from the start of the music.</param>
public sealed record MstMusicScores(int id, int musicId, int order, int interval, int time);

/// <summary>The part of a BGM that repeats, in samples at 44,100 a second.</summary>
/// <param name="bgmType">1 screens, 2 practices, 3 stories.</param>
public sealed record MstBgmDetails(int id, int bgmType, int bgmId, int loopStartSample, int loopEndSample);

/// <summary>An instrument as the figures on stage play it.</summary>
/// <param name="category">Picks the instrument's sounds.</param>
public sealed record MstInstruments(int id, int imageId, int category);

/// <summary>A switch of the instrument filter.</summary>
/// <param name="instrumentId2">A second instrument under the same switch; 0 for none.</param>
public sealed record MstFilterInstruments(int id, int order, int instrumentId1, int instrumentId2);

/// <summary>What a character plays in a piece of music.</summary>
public sealed record MstCharacterPlayedInstruments(int mstMusicId, int mstCharacterId, int mstInstrumentId);
