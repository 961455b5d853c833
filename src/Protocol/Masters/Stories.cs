namespace MasterModel;

/// <summary>A chapter of the main story.</summary>
public sealed record MstChapters(int id, int mstMusicId, string? title, string? name, string? releaseText, int stillId);

/// <summary>A lesson story of a chapter.</summary>
public sealed record MstChapterStories(int id, int mstChapterId, int advId, string? title, string? subTitle);

/// <summary>A reward for progress in a chapter; only the server knows what it is.</summary>
public sealed record MstChapterProgressRewards(int id);

/// <summary>A story of the main story, with two lines that announce it.</summary>
/// <param name="advId">The script that plays.</param>
public sealed record MstMainStories(
    int id, int storyNum, int mstChapterId, int advId, string? title, int serifCharacterId1, int serifCharacterId2,
    string? serif1, string? serif2, string? subTitle);

/// <summary>An extra story that belongs to a concert.</summary>
public sealed record MstConcertStories(int id, int mstConcertId, int advId, string? title, string? subTitle);

/// <summary>A short talk that practising with a stage character releases.</summary>
/// <param name="needNum">The proficiency that releases it.</param>
public sealed record MstStageCharacterStories(
    int id, int mstStageCharacterId, int advId, string? title, int needNum, string? subTitle, int mstChapterId);

/// <summary>A story that a card releases at a level.</summary>
public sealed record MstCardStories(int id, int mstCardId, int advId, string? title, int needLevel, string? subTitle);

/// <summary>A story about a character.</summary>
public sealed record MstCharacterStories(int id, int mstCharacterId, int advId, string? title, string? subTitle);

/// <summary>A page of the main story's album.</summary>
public sealed record MstAlbums(int id, string? title);

/// <summary>What opening a story of a kind costs in notes.</summary>
public sealed record MstReleaseNotesStoryTypes(int storyType, int noteUse);
