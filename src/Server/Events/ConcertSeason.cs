using Clubroom.Server.Players;
using static Define.Card;

namespace Clubroom.Server.Events;

/// <summary>What a player's concerts of one event depend on: how eager everybody is, the plays that are left, and the concerts that come and go.</summary>
internal sealed class ConcertSeason
{
    public int MotivationExp;

    /// <summary>The attribute of the special concert, and whether the player has seen it drawn.</summary>
    public AttributeType Element;
    public bool IsElementTold;

    /// <summary>How often the special concert was played without an invitation.</summary>
    public DayCounts FreePlays = new();

    /// <summary>How many plays were bought, and the day on which the player asked for their price.</summary>
    public int Recoveries;
    public DateOnly PriceAskedOn;

    /// <summary>What the stage selection showed last: the plays that were won, and how many stages were still ahead.</summary>
    public int ShownInvitations, ShownStages;

    /// <summary>The highest levels that were cleared, by the ids of the concerts.</summary>
    public Dictionary<int, int> ClearedLevels = [];

    public int LastLevel, LastBoostItem;

    /// <summary>Concerts that have appeared and wait to be played.</summary>
    public List<AppearedConcert> Appeared = [];

    /// <summary>How many practices and cleared concerts have counted for the next one that appears.</summary>
    public int Practices, Cleared;

    /// <summary>The cards of an anniversary's concert, and the students who have played in one on this day.</summary>
    public List<int> Team = [];
    public DateOnly TeamPlayedOn;
    public HashSet<int> PlayedStudents = [];

    /// <summary>Whether the player has put the team together for the concert that comes next.</summary>
    public bool IsOwnTeam;

    /// <summary>Paid for and worked out, but not booked yet.</summary>
    public OpenEventConcert? Open;
}

internal sealed class AppearedConcert
{
    public int ConcertId, Level;
    public AttributeType Element;

    /// <summary>No date for one that waits as long as the event lasts.</summary>
    public DateTime Until;

    public bool IsThere(DateTime now) => Until == default || now <= Until;

    public int SecondsLeft(DateTime now) => Until == default ? 0 : Math.Max(0, (int)(Until - now).TotalSeconds);
}
