namespace MasterModel;

/// <summary>A player's level.</summary>
public sealed record MstUserLvParams(
    int id, int level, ulong needExp, ulong totalExp, int maxStamina, string? createdAt, string? updatedAt,
    string? deletedAt);

/// <summary>The name under which people know a device.</summary>
/// <param name="fromName">As the device calls itself, with backslashes that do not count.</param>
public sealed record MstDeviceLists(string? fromName, string? toName);

/// <summary>The web page of a partner's campaign.</summary>
public sealed record MstRooots(int id, int campaignId, string? url);
