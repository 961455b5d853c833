namespace Clubroom.Protocol.Api;

/// <summary>Loads the story lists.</summary>
public sealed class StoryGet() : Get<StorySchema>("story");
public sealed class StorySchema : ResponseSchema<StoryContents>;
public sealed class StoryContents
{
    public HeaderData? Header;
    public bool IsChapterNew;
    public ChapterStoryData[] ChapterList = [];
    public bool IsCharacterStoryNew;
    public CharacterStoryData[] CharacterList = [];
    public bool IsCardStoryNew;
    public CardStoryData[] CardStoryList = [];
    public bool IsEventStoryNew;
    public EventStoryData[] EventStoryList = [];
    public ToastInfo[] ToastInfo = [];
    public string AdvName = "";
    public int Gender;
    public bool ShowSPReview;
}
public sealed class ChapterStoryData
{
    public int MstChapterId, Status, MaxStoryNum, CurrentStoryNum, StillId;
    public StoryDetail[] MainStories = [], LessonStories = [];
}
public sealed class CharacterStoryData
{
    public int MstCharacterId, Status, MaxStoryNum, CurrentStoryNum, MaxBonds, CurrentBonds, BondsNum;
    public StoryDetail[] CharacterStories = [], MiniTalkStories = [];
}
public sealed class CardStoryData
{
    public int MstCardId, OverLimit, SettingIllustType, Status, MaxStoryNum, CurrentStoryNum, MaxLevel, CurrentLevel,
        CurrentExp;
    public StoryDetail[] CardStories = [];
}
public sealed class EventStoryData
{
    public int EventId, StillId, Status, MaxStoryNum, CurrentStoryNum;
    public bool IsOpen;
    public StoryDetail[] EventStories = [], EventLessonStories = [];
}

/// <summary>Marks lesson stories of an event as read.</summary>
public sealed class StoryEventLessonReadPost()
    : Post<StoryEventLessonReadSchemaPost, StoryEventLessonReadSchema>("story/event_lesson/read");
public sealed class StoryEventLessonReadSchemaPost { public int[] StoryIds = []; }
public sealed class StoryEventLessonReadSchema : ResponseSchema<StoryEventLessonReadContents>;
public sealed class StoryEventLessonReadContents { public Item[] RewardItemList = []; }

/// <summary>Marks a story as favourite, or unmarks it.</summary>
public sealed class StoryFavoritePost() : Post<StoryFavoriteSchemaPost, StoryFavoriteSchema>("story/favorite");
public sealed class StoryFavoriteSchemaPost { public int StoryType, StoryId; }
public sealed class StoryFavoriteSchema : ResponseSchema<StoryFavoriteContents>;
public sealed class StoryFavoriteContents { public bool IsSuccess; }

/// <summary>Lists the favourite stories.</summary>
public sealed class StoryFavoriteListGet() : Get<StoryFavoriteListSchema>("story/favorite/list");
public sealed class StoryFavoriteListSchema : ResponseSchema<StoryFavoriteListContents>;
public sealed class StoryFavoriteListContents { public StoryDetail[] FavoriteStoryList = []; }

/// <summary>Plays a story.</summary>
public sealed class StoryPlayPost() : Post<StoryPlaySchemaPost, StoryPlaySchema>("story/play");
public sealed class StoryPlaySchemaPost { public int StoryType, StoryId; }
public sealed class StoryPlaySchema : ResponseSchema<StoryPlayContents>;
public sealed class StoryPlayContents
{
    public StoryResultItem? StoryResult;
    public bool IsNextStory;
    public OpenStoryData? NextStory;
}
public sealed class StoryResultItem { public bool IsRewarded, IsOverflow; public Item? Item; }
public sealed class OpenStoryData { public int MstStoryId, AdvId, StoryType, TargetId; public bool IsFavorite; }

/// <summary>Marks a story as read and hands out its rewards.</summary>
public sealed class StoryReadPost() : Post<StoryReadSchemaPost, StoryReadSchema>("story/read");
public sealed class StoryReadSchemaPost { public int StoryType, StoryId; }
public sealed class StoryReadSchema : ResponseSchema<StoryReadContents>;
public sealed class StoryReadContents
{
    public Item[] RewardItemList = [];
    public bool IsNextStory, IsTitleBack;
    public OpenStoryData? NextStory;
    public int ReleaseStoryStillId;
}

/// <summary>Releases a story for notes.</summary>
public sealed class StoryReleasePost() : Post<StoryReleaseSchemaPost, StoryReleaseSchema>("story/release");
public sealed class StoryReleaseSchemaPost { public int StoryType, StoryId; }
public sealed class StoryReleaseSchema : ResponseSchema<StoryReleaseContents>;
public sealed class StoryReleaseContents
{
    public HeaderData? Header;
    public bool IsChapterNew;
    public ChapterStoryData[] ChapterList = [];
    public bool IsCharacterStoryNew;
    public CharacterStoryData[] CharacterList = [];
    public bool IsCardStoryNew;
    public CardStoryData[] CardStoryList = [];
    public bool IsEventStoryNew;
    public EventStoryData[] EventStoryList = [];
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Finds stories by a GET with a body; the screens use the POST.</summary>
public sealed class StorySearchGet() : Get<StorySearchSchemaGet, StorySearchSchema>("story/search");
public sealed class StorySearchSchemaGet
{
    public int StoryType;
    public bool IsUnreadOnly;
    public int[] CharacterIds = [];
}
public sealed class StorySearchSchema : ResponseSchema<StorySearchContents>;
public sealed class StorySearchContents { public StoryDetail[] SearchStoryList = []; }

/// <summary>Finds stories.</summary>
public sealed class StorySearchPost() : Post<StorySearchSchemaPost, StorySearchSchema>("story/search");
public sealed class StorySearchSchemaPost
{
    public int StoryType;
    public bool IsUnreadOnly;
    public int[] CharacterIds = [];
}
