namespace Clubroom.Client.Screens.Missions;

/// <summary>What the scene of the daily presents is opened with.</summary>
public sealed class LoginBonusLinkerModel
{
    public int[] LoginBonusIds = [];
    public int[] IntroductionIds = [];
}
