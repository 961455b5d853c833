using Clubroom.Client.Screens.Stories;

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

    /// <summary>How the server counts whether a story, or all of an entry's, can be read.</summary>
    public enum PanelState
    {
        Lock = 0,
        New = 1,
        Release = 2,
    }
}

/// <summary>What the story list is opened with.</summary>
public sealed class StoryListContentLinkerModel : MainContentLinkerBase
{
    public StoryListDefine.StoryType State;

    /// <summary>Open on the second tab: lessons, short talks.</summary>
    public bool IsShowRightTab;

    /// <summary>The search to repeat.</summary>
    public PagerStoryContentLinkerModel.SerachStory? SerachStoryData;

    /// <summary>The player comes back from a story.</summary>
    public bool IsAdvTranstion;

    /// <summary>The chapter, student, card or event to open.</summary>
    public int TargetId = 1;

    /// <summary>Where "back" leads from the stories of one entry: the event, the student notebook, or else the category.</summary>
    public SceneDefine.ContentId ChangeSceneContentId;

    /// <summary>What the server has told, asked for while the layout loads.</summary>
    internal StoryContents? Response;

    /// <summary>The favourites or the stories found, if the list opens with them.</summary>
    internal StoryDetail[] Pages = [];
}
