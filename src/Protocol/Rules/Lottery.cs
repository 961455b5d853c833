namespace Clubroom.Protocol.Rules;

/// <summary>Draws one of several rows by their weights.</summary>
public static class Lottery
{
    /// <summary>The first row when none has a weight.</summary>
    public static T Draw<T>(IReadOnlyList<T> rows, Func<T, int> weight, Random random)
    {
        var sum = rows.Sum(weight);
        if (sum <= 0)
            return rows[0];

        var left = random.Next(sum);
        return rows.First(row => (left -= weight(row)) < 0);
    }
}
