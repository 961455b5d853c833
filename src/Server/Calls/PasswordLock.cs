namespace Clubroom.Server.Calls;

/// <summary>
/// Keeps anybody from trying out passwords: everybody can see the ids that go with them. It counts outside of the players,
/// in whom a refused call leaves no trace.
/// </summary>
internal sealed class PasswordLock
{
    private const int Most = 5;
    private static readonly TimeSpan Hour = TimeSpan.FromHours(1);

    private readonly Dictionary<string, (List<DateTime> Failed, DateTime Closed)> _ids = [];

    /// <summary>Closed for an hour, whatever comes.</summary>
    public bool IsClosed(string id, DateTime now) => _ids.TryGetValue(id, out var tries) && IsWithinHour(tries.Closed, now);

    public void Count(string id, DateTime now)
    {
        foreach (var old in _ids.Where(tries => !IsWithinHour(tries.Value.Closed, now) && !tries.Value.Failed.Exists(time => IsWithinHour(time, now))).Select(tries => tries.Key).ToArray())
            _ids.Remove(old);
        var failed = _ids.TryGetValue(id, out var known) ? known.Failed : [];
        failed.RemoveAll(time => !IsWithinHour(time, now));
        failed.Add(now);
        _ids[id] = failed.Count < Most ? (failed, default) : ([], now);
    }

    private static bool IsWithinHour(DateTime time, DateTime now) => (now - time).Duration() < Hour;
}
