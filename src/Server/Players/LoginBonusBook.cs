namespace Clubroom.Server.Players;

/// <summary>The login bonuses that a player has had.</summary>
internal sealed class LoginBonusBook
{
    /// <summary>The bonus of every day, and the present for the player's own birthday, by the ids of MstLoginBonuses.</summary>
    public const int Daily = 1, Birthday = 5;

    /// <summary>By the ids of MstLoginBonuses.</summary>
    public Dictionary<int, TakenBonus> Taken = [];

    /// <summary>On how many days there has been one.</summary>
    public int Days;

    /// <summary>The logins for which campaigns have sent their presents.</summary>
    public OnceADay Logins = new();

    /// <summary>The last login before a long absence, while the bonus for it waits.</summary>
    public DateTime AwaySince;

    /// <summary>The introductions that were shown, by the ids of MstEventMovies.</summary>
    public List<int> Introductions = [];

    /// <summary>Those that the player is about to see. Whoever comes home has seen them.</summary>
    public int[] NextIntroductions = [];

    public void Take(int bonusId, int order, DateTime now)
    {
        if (!Taken.TryGetValue(bonusId, out var bonus))
            Taken[bonusId] = bonus = new();
        bonus.Note(now);
        bonus.Order = order;
    }
}

/// <summary>The days of one login bonus.</summary>
internal sealed class TakenBonus : OnceADay
{
    /// <summary>Which of its rewards came last, counted from 1.</summary>
    public int Order;
}
