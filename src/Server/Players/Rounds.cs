namespace Clubroom.Server.Players;

/// <summary>
/// What a player has of things that come back, such as events or a new week: each time begins with nothing. Who comes back
/// from a wrong clock finds the right round as it was.
/// </summary>
internal sealed class Rounds<T> where T : new()
{
    /// <summary>A clock may be wrong several times before it is right again.</summary>
    private const int Kept = 10;

    /// <summary>By the ids of what comes back, the round that began last at the end.</summary>
    public Dictionary<int, List<Round<T>>> Begun = [];

    /// <param name="startAt">When the round began, as its master table says.</param>
    /// <param name="begin">What a new round begins with.</param>
    public T Of(int id, string? startAt, Func<T>? begin = null) => Of(id, Period.Of(startAt, null).Start, begin);

    public T Of(int id, DateTime start, Func<T>? begin = null)
    {
        if (!Begun.TryGetValue(id, out var rounds))
            Begun[id] = rounds = [];
        if (rounds.Find(round => round.Start == start) is { } known)
            return known.Value;

        var value = begin is null ? new() : begin();
        rounds.Add(new() { Start = start, Value = value });
        if (rounds.Count > Kept)
            rounds.RemoveAt(0);
        return value;
    }
}

/// <summary>How often something has happened in a round.</summary>
internal sealed class Counter
{
    public int Num;
}

internal sealed class Round<T> where T : new()
{
    public DateTime Start;
    public T Value = new();
}
