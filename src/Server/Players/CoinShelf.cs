namespace Clubroom.Server.Players;

/// <summary>What a player has done at one tab of the coin shop since its shelves were last filled.</summary>
internal sealed class CoinShelf
{
    /// <summary>By the ids of the products.</summary>
    public Dictionary<int, int> Bought = [];

    /// <summary>How often the player has paid to have them filled again.</summary>
    public int Refills;
}
