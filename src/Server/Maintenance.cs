using Clubroom.Protocol.Api;

namespace Clubroom.Server;

/// <summary>A time, by the club's clock, in which the server plays with nobody. It is announced until it begins.</summary>
public sealed record Maintenance(DateTime StartAt, DateTime EndAt, string Title, string Message)
{
    public bool IsUnderWay(DateTime now) => StartAt <= now && now < EndAt;

    internal RecentMaintenance? Announce(DateTime now) => now >= StartAt ? null : new()
    {
        is_maintenance_coming = true,
        start_at = ApiJson.Date(StartAt),
        marquee_text = Message,
    };
}
