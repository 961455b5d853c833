namespace Clubroom.Client.Story;

public static class StoryListDefine
{
    /// <summary>What the story list shows.</summary>
    public enum StoryType
    {
        MainStorySelect = 7,
    }
}

/// <summary>What the story list is opened with.</summary>
public sealed class StoryListContentLinkerModel : MainContentLinkerBase
{
    public int TargetId;
    public StoryListDefine.StoryType State;
}
