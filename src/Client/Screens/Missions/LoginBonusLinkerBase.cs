using Clubroom.Client.Media;

namespace Clubroom.Client.Screens.Missions;

/// <summary>What a screen between the title and the home gets from the scene that shows it, and the other way round.</summary>
public class LoginBonusLinkerBase
{
    /// <summary>Called by the screen when the player is through with it.</summary>
    public Action? OnComplete;

    /// <summary>Called by the screen when its show begins; given whether input stays locked.</summary>
    public Action<bool>? OnStart;

    /// <summary>Has the scene load a piece of music, which it hands back ready to play.</summary>
    public Action<int, Action<SoundModel>>? SetBgm;

    /// <summary>Set by the screen: ends it.</summary>
    public Action? ActionEnd;
}
