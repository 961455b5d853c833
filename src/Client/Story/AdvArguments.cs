namespace Clubroom.Client.Story;

// What the commands of a story ask its screen for. Each record lies under its own name.

/// <summary>What the screen does before the player is to touch a hand, and after it.</summary>
public sealed record HighTouchInfo(Action BefoerAction, Action AfterAction);

public delegate void ForceAutoModeAction(int characterFeedSpeed, float autoModeWaitTime);

public delegate void UnForceAutoModeAction(int currentPage);

/// <summary>Has a passage read itself, whatever the player has chosen.</summary>
public sealed record ForceAutoInfo(ForceAutoModeAction SetAutoMode, UnForceAutoModeAction UnAutoMode);
