namespace Util;

/// <summary>The player's way to events.</summary>
public static class Event
{
    /// <summary>Switches to the screen of the event that is open.</summary>
    public static void ChangeSceneToEvent(Action<int, MainContentLinkerBase?, bool>? changeContent) =>
        changeContent?.Invoke((int)SceneDefine.ContentId.RaidEvent, null, true);
}
