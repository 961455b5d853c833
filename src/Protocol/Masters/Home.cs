namespace MasterModel;

/// <summary>What the student on the home screen says.</summary>
/// <param name="priorityType">0 for ordinary lines; 1 to 3 come first, in this order.</param>
public sealed record MstMypageSerifs(int id, int voiceId, string? serif, int faceId, int priorityType);

/// <summary>A talk that the student on the home screen opens.</summary>
public sealed record MstMypageConversations(int id, string? serif, int faceId);

/// <summary>An answer that the player can give in a talk, and the reply to it.</summary>
public sealed record MstMypageConversationSerifs(int mypageConversationId, string? answer, string? reply, int faceId);

/// <summary>A home screen background for a season and a weather.</summary>
public sealed record MstMypageBackgrounds(
    int id, int backgroundId, int seasonId, int weatherId, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>The same as MstMypageBackgrounds, in a table of its own.</summary>
public sealed record MypageBackgrounds(
    int id, int backgroundId, int seasonId, int weatherId, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>A home screen line for a season, a weather and a time of day.</summary>
public sealed record MypageSerifs(
    int id, int characterId, int voiceId, string? serif, int termId, int seasonId, int weatherId, int timeGroupId,
    string? startAt, string? endAt, int priority, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>The weather that a code stands for.</summary>
public sealed record MstWeatherCodes(
    int id, int codeId, int weatherId, string? createdAt, string? updatedAt, string? deletedAt);

/// <summary>An area that players can choose as their home.</summary>
/// <param name="areaGroupId">1 Hokkaido and Tohoku, 2 Kanto, 3 Chubu, 4 Kinki, 5 Chugoku and Shikoku, 6 Kyushu and Okinawa.</param>
public sealed record MstObservatories(int areaId, int areaGroupId, string? prefecture);
