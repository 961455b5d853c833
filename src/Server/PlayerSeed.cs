namespace Clubroom.Server;

/// <summary>How players begin who were never here before.</summary>
public enum PlayerSeed
{
    /// <summary>At the very beginning, before they have told their name.</summary>
    New,

    /// <summary>As somebody who has played for a while.</summary>
    Returning,
}
