namespace Clubroom.Server;

/// <summary>How players begin who were never here before.</summary>
public enum PlayerSeed
{
    /// <summary>At the very beginning, before they have told their name.</summary>
    New,

    /// <summary>As somebody who has played for a while.</summary>
    Returning,

    /// <summary>As a returning player with cards of every rarity, each just before something happens, and all they could need.</summary>
    Plenty,

    /// <summary>As a returning player of three years, who has every card and never opened the present box.</summary>
    Veteran,

    /// <summary>As somebody with one card and next to nothing to raise it with.</summary>
    Poor,
}
