using Clubroom.Protocol.Api;

namespace Clubroom.Server.Answers;

/// <summary>Achievements wait here until the platform's game services have taken them.</summary>
internal sealed class AchievementAnswers : AnswerFamily
{
    public AchievementAnswers()
    {
        On(new AccountAchievementFailureAchievementListGet(), call => new() { AchievementIds = [.. call.Player.Milestones.Achievements] });
        On(new AccountAchievementCompletePost(), (call, taken) => { call.Player.Milestones.Achievements.RemoveAll(taken.AchievementIds.Contains); });
    }
}
