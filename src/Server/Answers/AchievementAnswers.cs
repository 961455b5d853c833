using Clubroom.Protocol.Api;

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
    }
}
