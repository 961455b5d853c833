namespace Clubroom.Client.Story;

public static class StoryListDefine
{
    /// <summary>What the story list shows: its top, the entries of a category, the stories of one entry.</summary>
    public enum StoryType
    {
        Top = 0,
        MainStory = 1,
        CharacterStory = 2,
        CardStory = 3,
        EventStory = 4,
        Favorite = 5,
        StorySerch = 6,
        MainStorySelect = 7,
        CharacterStorySelect = 8,
        CardStorySelect = 9,
        EventStorySelect = 10,
        FavoriteSelect = 11,
        StorySerchSelect = 12,
        Album = 13,
    }
}

/// <summary>What the story list is opened with.</summary>
public sealed class StoryListContentLinkerModel : MainContentLinkerBase
{
    public int TargetId;
    public StoryListDefine.StoryType State;
}
