namespace Clubroom.Client.Screens.Missions;

/// <summary>What the scene of the daily presents is opened with.</summary>
public sealed class LoginBonusLinkerModel
{
    /// <summary>What is to be shown, in this order; null asks the server.</summary>
    public int[]? LoginBonusIds, IntroductionIds;

    /// <summary>Runs at the end instead of going home.</summary>
    public Action? OnComplete;
}
