using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>Achievements wait here until the platform's game services have taken them.</summary>
internal sealed class AchievementAnswers : AnswerFamily
{
    public AchievementAnswers()
    {
        On(new AccountAchievementFailureAchievementListGet(), call => new() { AchievementIds = [.. call.Player.Milestones.Achievements] });
        On(new AccountAchievementCompletePost(), (call, taken) => { call.Player.Milestones.Achievements.RemoveAll(taken.AchievementIds.Contains); });
        // Other services may know less, such as those of another device.
        On(new AccountAchievementInheritRecoveryPost(), (call, known) => new() { AchievedIds = [.. call.Player.Milestones.Reached.Except(known.AchievedIds)] });
        On(new AchievementCheckPost(), call => new() { AchievedIds = [.. NumbersOf(call.Player)] });
        On(new AchievementRecoveryPost(), (call, known) => new() { AchievedIds = [.. NumbersOf(call.Player).Except(known.AchievedIds)] });
    }

    /// <summary>What the player has reached, by the places in the list of achievements.</summary>
    private static IEnumerable<int> NumbersOf(Player player)
    {
        player.EarnAchievements();
        return MasterUtil.GetTable<MstAchievementMissions>()
            .Where(achievement => player.Milestones.Reached.Contains(achievement.androidId!))
            .Select(achievement => (int)achievement.orderNo);
    }
}
