/*
 * Converts older saved counts, which held one day and its number, into DayCounts. Renew reads the
 * same file a second time in the old shape and writes the results into a player that has already
 * been loaded.
 */
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>What players had done on a day before <see cref="DayCounts"/> counted it, of which only the last one was known.</summary>
internal sealed class BeforeDayCounts
{
    public OldGacha Gacha = new();
    public List<OldRound> Events = [];

    public static void Renew(Player player, byte[] file)
    {
        var old = ApiJson.Read<BeforeDayCounts>(file)!;
        // Each old button id is looked up in the loaded player, so its entry has to exist by now.
        foreach (var (id, use) in old.Gacha.Buttons)
            player.Gacha.Buttons[id].OnDays = Count(ClubTime.DayOf(use.LastAt), use.Today);
        // Rounds are paired by position, so both lists must still be in the file's order.
        foreach (var (round, its) in player.Events.Zip(old.Events))
            round.Concerts.FreePlays = Count(its.Concerts.PlayedOn, its.Concerts.Plays);
    }

    /// <summary>
    /// 3 plays become one entry of 3 under their day; zero leaves no entry at all.
    /// </summary>
    private static DayCounts Count(DateOnly day, int times) => times > 0 ? new() { Days = new() { [day] = times } } : new();

    public sealed class OldGacha
    {
        public Dictionary<int, OldUse> Buttons = [];
    }

    public sealed class OldUse
    {
        public DateTime LastAt;
        public int Today;
    }

    public sealed class OldRound
    {
        public OldSeason Concerts = new();
    }

    public sealed class OldSeason
    {
        public DateOnly PlayedOn;
        public int Plays;
    }
}
