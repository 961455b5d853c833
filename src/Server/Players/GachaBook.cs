namespace Clubroom.Server.Players;

/// <summary>What a player has drawn, and what the draws have earned.</summary>
internal sealed class GachaBook
{
    /// <summary>The draw that is paid for and given, but not seen to its end.</summary>
    public OpenDraw? Open;

    /// <summary>The tutorial's draw.</summary>
    public OpenDraw? First;

    /// <summary>The points that are left, by gacha. They stay when it comes back.</summary>
    public Dictionary<int, int> Points = [];

    public Rounds<GachaGains> Gains = new();

    /// <summary>How often each button was pressed, by the ids of MstGachaDetails.</summary>
    public Dictionary<int, ButtonUse> Buttons = [];

    /// <summary>Newest first.</summary>
    public List<DrawnCard> History = [];
}

/// <summary>What a gacha has given beside its cards, which is limited each time that it is open.</summary>
internal sealed class GachaGains
{
    /// <summary>Points, spent ones too.</summary>
    public int Points;

    /// <summary>The cards that were exchanged for points.</summary>
    public List<int> Cards = [];
}

internal sealed class OpenDraw
{
    public int GachaId, ButtonId;
    public List<DrawnCard> Cards = [];

    /// <summary>Only the tutorial asks whether the player wants the cards.</summary>
    public bool IsKept;
}

internal sealed class DrawnCard
{
    public int GachaId, MstCardId;

    /// <summary>The step that the card reached with this copy, or the memory pieces that it turned into.</summary>
    public int OverLimit, Pieces;

    public DateTime DrawnAt;
}

internal sealed class ButtonUse
{
    public int Total;

    /// <summary>Only for buttons that a day limits.</summary>
    public DayCounts OnDays = new();
}
