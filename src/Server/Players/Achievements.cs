/*
 * Goes through the achievement table and records each entry the player has newly reached.
 * EarnAchievements passes every row to HasReached, which compares counts and levels held by the
 * player with the row's own figures. An id goes into two collections of Milestones: Reached, which
 * keeps it from being earned again, and Achievements, which holds what is still to be told.
 */
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What the platform's game services are told of a player, each once.</summary>
internal static class Achievements
{
    /// <summary>
    /// The numbers are matched against typeId in the master table, counting up from 1 to Logins =
    /// 6, so reordering or inserting a name changes what existing rows ask for.
    /// </summary>
    private enum Kind { Practices = 1, Concerts, Chapter, CardLevel, BondLevel, Logins }

    /// <summary>Notes what has been reached since. It waits until the game services have taken it.</summary>
    public static void EarnAchievements(this Player player)
    {
        if (player.IsTutorial)
            return;
        // The filter runs lazily, row by row, so an id added in the loop already blocks a later
        // row with the same androidId.
        foreach (var achievement in MasterUtil.GetTable<MstAchievementMissions>().Where(achievement => !player.Milestones.Reached.Contains(achievement.androidId!) && player.HasReached(achievement)))
        {
            player.Milestones.Reached.Add(achievement.androidId!);
            player.Milestones.Achievements.Add(achievement.androidId!);
        }
    }

    private static bool HasReached(this Player player, MstAchievementMissions achievement) => (Kind)achievement.typeId switch
    {
        Kind.Practices => player.Deeds.GetValueOrDefault(Deed.FinishPractice) >= achievement.clearCount,
        Kind.Concerts => player.Deeds.GetValueOrDefault(Deed.PlayConcert) >= achievement.clearCount,
        Kind.Chapter => player.HasClearedChapter(achievement.value1),
        Kind.CardLevel => player.Cards.Exists(card => card.Level >= achievement.value1),
        Kind.BondLevel => player.Bonds.Keys.Any(student => player.BondLevelOf(student) >= achievement.value1),
        Kind.Logins => player.LoginBonuses.Days >= achievement.clearCount,
        _ => false,
    };

    /// <summary>
    /// A chapter without concerts depends on its practices alone, and the other way round, since
    /// All holds for an empty sequence.
    /// </summary>
    private static bool HasClearedChapter(this Player player, int chapterId) =>
        MasterUtil.GetTable<MstPractices>().Where(practice => practice.mstChapterId == chapterId).All(practice => IsCleared(player.Stages.Practices, practice.id))
        && MasterUtil.GetTable<MstConcerts>().Where(concert => concert.mstChapterId == chapterId).All(concert => IsCleared(player.Stages.Concerts, concert.id));

    /// <summary>
    /// A stage without an entry yields null, and the comparison is then false.
    /// </summary>
    private static bool IsCleared(Dictionary<int, OpenStage> stages, int id) => stages.GetValueOrDefault(id)?.BestRank >= Releases.Cleared;
}
