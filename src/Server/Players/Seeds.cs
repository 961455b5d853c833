namespace Clubroom.Server.Players;

/// <summary>Fills the players of whom the server hears for the first time.</summary>
internal static class Seeds
{
    public static Player Fill(Player player, PlayerSeed seed, DateTime now)
    {
        player.CreatedAt = now;
        player.Stamina = new() { Value = PlayerRank.At(0).Stamina.Full, CountedAt = now };
        player.Sp = new() { Value = PlayerRank.Sp.Full, CountedAt = now };
        return player;
    }
}
