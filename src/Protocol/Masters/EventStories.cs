namespace MasterModel;

/// <summary>A chapter of an event.</summary>
public sealed record MstEventChapters(int id, int eventId, int mstEventMusicId, string? title, string? name);

/// <summary>A lesson story of an event, with the student who offers it.</summary>
public sealed record MstEventChapterStories(
    int id, int eventId, int mstCharacterId, int sdCostumeId, int standCostumeId, int faceId, string? serif);

/// <summary>A reward for progress in an event's chapter; only the server knows what it is.</summary>
public sealed record MstEventChapterProgressRewards(int id);

/// <summary>A story of an event, with two lines that announce it.</summary>
public sealed record MstEventMainStories(
    int id, int eventId, int storyNum, int advId, string? title, int serifCharacterId1, int serifCharacterId2,
    string? serif1, string? serif2, string? subTitle);

/// <summary>An extra story of an event; the scripts of MstEventChapterStories stand here too.</summary>
public sealed record MstEventConcertStories(int id, int eventId, int advId, string? title, string? subTitle);

/// <summary>A short talk with a stage character of an event.</summary>
public sealed record MstEventStageCharacterStories(int id, int mstEventStageCharacterId, int advId, string? title);
