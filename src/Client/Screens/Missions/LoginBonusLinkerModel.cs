namespace Clubroom.Client.Screens.Missions;

/// <summary>What the scene of the daily presents is opened with.</summary>
public sealed class LoginBonusLinkerModel
{
    /// <summary>What is to be shown, in this order; null asks the server.</summary>
    public int[]? LoginBonusIds, IntroductionIds;

    /// <summary>What the running campaigns give today, once the server has told.</summary>
    public LoginBonusCampaignContents? CampaignApiData;

    /// <summary>What the server has told of the player's own birthday, if somebody has asked already.</summary>
    public LoginBonusUserContents? UserApiData;

    /// <summary>Celebrates the birthdays of these students (<see cref="LoginBonusIds"/>), or the player's with them, without the server.</summary>
    public bool IsDebugCharacter, IsDebugUser;

    /// <summary>Runs at the end instead of going home.</summary>
    public Action? OnComplete;
}
