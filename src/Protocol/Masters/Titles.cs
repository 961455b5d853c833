namespace MasterModel;

/// <summary>A title.</summary>
public sealed record MstUserAchieve(
    int id, string? name, string? description, int myboardType, int missionType, string? value1, string? value2, string? value3,
    string? conditionText, int gettingFrom) : IMstUserAchieve;

/// <summary>A title that any player can earn.</summary>
public sealed record MstUserAchievementNormals(
    int id, string? name, string? description, int myboardType, int missionType, string? value1, string? value2, string? value3,
    string? conditionText, int gettingFrom, string? startAt) : IMstUserAchieve;

/// <summary>A title that belongs to a card.</summary>
public sealed record MstUserAchievementCards(
    int id, string? name, string? description, int myboardType, int missionType, string? value1, string? value2, string? value3,
    string? conditionText, int gettingFrom, string? startAt) : IMstUserAchieve;

/// <summary>A title that belongs to a character.</summary>
public sealed record MstUserAchievementCharacters(
    int id, string? name, string? description, int myboardType, int missionType, string? value1, string? value2, string? value3,
    string? conditionText, int gettingFrom, string? startAt) : IMstUserAchieve;

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetUserAchievementNormals(int id, string? releaseAt);

/// <summary>A form of the title screen.</summary>
public sealed record MstTitles(
    int id, int openType, int openValue, int priority, int titleAssetId, int brandVoiceId, int titleVoiceId, int startVoiceId,
    string? startAt, string? endAt, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>From when the files of one thing can be fetched.</summary>
public sealed record MstAssetTitles(int id, string? releaseAt);
