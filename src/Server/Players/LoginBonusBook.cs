namespace Clubroom.Server.Players;

/// <summary>The login bonuses that a player has had.</summary>
internal sealed class LoginBonusBook
{
    /// <summary>The bonus of every day, and the present for the player's own birthday, by the ids of MstLoginBonuses.</summary>
    public const int Daily = 1, Birthday = 5;

    /// <summary>When each bonus was last taken, and which of its rewards that was, by the ids of MstLoginBonuses.</summary>
    public Dictionary<int, TakenBonus> Taken = [];

    /// <summary>On how many days there has been one.</summary>
    public int Days;

    /// <summary>When the campaigns' presents for a login were last sent.</summary>
    public DateTime CheckedAt;

    /// <summary>The last login before a long absence, while the bonus for it waits.</summary>
    public DateTime AwaySince;

    /// <summary>The introductions that were shown, by the ids of MstEventMovies.</summary>
    public List<int> Introductions = [];

    /// <summary>Those that the player is about to see. Whoever comes home has seen them.</summary>
    public int[] NextIntroductions = [];

    public DateTime LastOf(int bonusId) => Taken.GetValueOrDefault(bonusId)?.At ?? default;
}

internal sealed class TakenBonus
{
    public DateTime At;

    /// <summary>Counted from 1.</summary>
    public int Order;
}
