using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;

namespace Clubroom.Server.Plays;

/// <summary>Books what practices and concerts have brought.</summary>
internal static class Gains
{
    private const int FeverHelp = 8, ResultHelp = 9;

    /// <summary>Gives the player experience. Every new rank brings its full stamina, and full SP once there is any.</summary>
    public static UserRankUp RaiseRank(Call call, int exp)
    {
        var (player, hasSp) = (call.Player, PlayerStatus.HasSp(call.Player));
        var (before, expBefore) = (PlayerRank.At(player.Exp), player.Exp);
        var (stamina, sp) = (player.Stamina.At(call.Now, before.Stamina), player.Sp.At(call.Now, PlayerRank.Sp));

        player.Stamina.Change(0, call.Now, before.Stamina);
        player.Exp = Math.Min(player.Exp + exp, PlayerRank.MostExp);
        var after = PlayerRank.At(player.Exp);
        foreach (var rank in PlayerRank.Between(before, after))
        {
            player.Stamina.Change(rank.Stamina.Full, call.Now, after.Stamina);
            if (hasSp)
                player.Sp.Change(PlayerRank.Sp.Full, call.Now, PlayerRank.Sp);
        }
        var (staminaAfter, spAfter) = (player.Stamina.At(call.Now, after.Stamina), player.Sp.At(call.Now, PlayerRank.Sp));
        return new()
        {
            BeforeRank = before.Level,
            AfterRank = after.Level,
            BeforeExp = $"{expBefore}",
            AfterExp = $"{player.Exp}",
            TotalExps = [$"{before.Begin}", .. PlayerRank.Between(before, after).Select(rank => $"{rank.Begin}"), $"{after.End}"],
            IsRankUp = after.Level > before.Level,
            BeforeStamina = stamina,
            AfterStamina = staminaAfter,
            BeforeMaxStamina = before.Stamina.Full,
            AfterMaxStamina = after.Stamina.Full,
            BeforeSp = sp,
            AfterSp = spAfter,
            BeforeMaxSp = PlayerRank.Sp.Full,
            AfterMaxSp = PlayerRank.Sp.Full,
            IsStaminaOverflow = staminaAfter > after.Stamina.Full,
            IsSpOverflow = spAfter > PlayerRank.Sp.Full,
            IsSpRelease = hasSp,
        };
    }

    /// <summary>Gives what was found.</summary>
    /// <returns>The items, and whether some of them had to go to the present box.</returns>
    public static (Item[] Items, bool IsFull) TakeDrops(Call call, IEnumerable<Item> drops)
    {
        Item[] items = [.. Util.Item.MergeItemList(drops)];
        return (items, GiveAll(call, items, "部活で手に入れたもの"));
    }

    /// <summary>Gives the rewards of the goals that a stage has reached for the first time.</summary>
    /// <param name="goals">The rewards in the order of the goals: cleared, rank A, rank S.</param>
    /// <returns>Whether some of them had to go to the present box.</returns>
    public static bool TakeGoals(Call call, IEnumerable<Item> goals, int before, int after) =>
        GiveAll(call, goals.Take(after).Skip(before), "目標達成のごほうび");

    private static bool GiveAll(Call call, IEnumerable<Item> items, string reason)
    {
        var isFull = false;
        foreach (var item in items)
            isFull |= !call.Player.GiveOrSend(item, reason, call.Now);
        return isFull;
    }

    /// <summary>Opens all that the player has earned by now.</summary>
    /// <returns>The chapter that this has opened; 0 for none.</returns>
    public static int OpenNext(Call call)
    {
        var (milestones, before) = (call.Player.Milestones, call.Player.Milestones.NewChapterId);
        call.Player.OpenWhatIsDue(call.Now);
        return milestones.NewChapterId != before ? milestones.NewChapterId : 0;
    }

    /// <summary>The help pages that explain a result. Newcomers in the tutorial have enough to read: theirs come with the next one.</summary>
    public static int[] NewHelp(Player player, bool hadFever) =>
        player.IsTutorial ? [] : [.. (hadFever ? new[] { ResultHelp, FeverHelp } : [ResultHelp]).Except(player.SeenHelp)];
}
