namespace Clubroom.Client.Screens.Cards;

/// <summary>A kind of item that gives experience, with what one of it gives and costs.</summary>
/// <param name="Held">How many the player has.</param>
internal sealed record LevelUpItem(int ItemId, int Held, int Exp, int RequiredCoin)
{
    /// <summary>Chooses the items that bring a card closest to an amount of experience, the most valuable first.</summary>
    /// <returns>The number to use of each, by its id.</returns>
    public static Dictionary<int, int> Choose(IReadOnlyList<LevelUpItem> items, int exp, int coins)
    {
        var chosen = items.ToDictionary(item => item.ItemId, _ => 0);
        var byWorth = items.OrderByDescending(item => item.Exp).ToArray();
        LevelUpItem? heldBack = null;
        foreach (var item in byWorth.Where(item => item.Held > 0))
        {
            var num = (int)Math.Min(item.Held, (exp + item.Exp - 1L) / item.Exp);
            if (item.RequiredCoin > 0)
                num = Math.Min(num, coins / item.RequiredCoin);
            if (num <= 0)
                continue;

            var covers = num * (long)item.Exp >= exp;
            if (!covers && heldBack is not null)
                continue;
            if (covers && item != byWorth[^1])
            {
                // One less: smaller items may fill the rest more closely.
                (heldBack, num) = (item, num - 1);
            }
            else if (covers)
            {
                heldBack = null;
            }
            chosen[item.ItemId] = num;
            coins -= num * item.RequiredCoin;
            exp -= num * item.Exp;
        }
        if (heldBack is not null && coins >= heldBack.RequiredCoin && chosen[heldBack.ItemId] < heldBack.Held)
            chosen[heldBack.ItemId]++;
        return chosen;
    }
}
