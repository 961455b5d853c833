/*
 * Describes the calls that list, search, play, read, release and favour stories. Most of them name
 * a story by StoryType and StoryId together, taken from a StoryDetail in one of the lists. Loading
 * and releasing both answer with StoryListContents, so the same code can fill the screen after
 * either, while playing and reading may name a next story to go on with. Lists are grouped by
 * chapter, character, card and event, and each group builds on StoryGroupData for its status and
 * counts.
 */
namespace Clubroom.Protocol.Api;

/// <summary>All lists of stories, which their screen is given anew when one has been released.</summary>
public abstract class StoryListContents
{
    /// <summary>
    /// Called Header here, whereas the chapter, stage and shop contents call theirs HeaderData;
    /// code that updates the header from any answer must allow for both.
    /// </summary>
    public HeaderData? Header;
    /// <summary>
    /// Each New flag speaks for the list after it, so a mark on a tab needs no walk through the
    /// groups.
    /// </summary>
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

/// <summary>Whether the stories of a group are locked, new or read, how many there are, and how many of them are released.</summary>
public abstract class StoryGroupData { public int Status, MaxStoryNum, CurrentStoryNum; }

/// <summary>Loads the story lists.</summary>
public sealed class StoryGet() : Get<StorySchema>("story");
public sealed class StorySchema : ResponseSchema<StoryContents>;
/// <summary>
/// Adds what only the first load brings. A release answers without these fields, so a screen that
/// redraws itself from it has to keep the name, gender and review flag it already has.
/// </summary>
public sealed class StoryContents : StoryListContents
{
    public string AdvName = "";
    public int Gender;
    public bool ShowSPReview;
}
public sealed class ChapterStoryData : StoryGroupData
{
    public int MstChapterId, StillId;
    /// <summary>
    /// The inherited counts are given once for the group, not for each array, so don't read
    /// MaxStoryNum as the length of MainStories.
    /// </summary>
    public StoryDetail[] MainStories = [], LessonStories = [];
}
public sealed class CharacterStoryData : StoryGroupData
{
    /// <summary>
    /// Bonds are a second kind of progress beside the story counts of the base: CurrentBonds runs
    /// against MaxBonds, CurrentStoryNum against MaxStoryNum.
    /// </summary>
    public int MstCharacterId, MaxBonds, CurrentBonds, BondsNum;
    public StoryDetail[] CharacterStories = [], MiniTalkStories = [];
}
public sealed class CardStoryData : StoryGroupData
{
    /// <summary>
    /// Carries enough of the card to draw it, but isn't a CardDetail: the level fields are
    /// CurrentLevel and MaxLevel here, CurrentCardLevel and MaxCardLevel there.
    /// </summary>
    public int MstCardId, OverLimit, SettingIllustType, MaxLevel, CurrentLevel, CurrentExp;
    public StoryDetail[] CardStories = [];
}
public sealed class EventStoryData : StoryGroupData
{
    public int EventId, StillId;
    /// <summary>
    /// Tells whether the event is open, apart from the inherited Status, which is about its
    /// stories; the two have to be checked separately.
    /// </summary>
    public bool IsOpen;
    public StoryDetail[] EventStories = [], EventLessonStories = [];
}

/// <summary>Marks lesson stories of an event as read.</summary>
public sealed class StoryEventLessonReadPost()
    : Post<StoryEventLessonReadSchemaPost, StoryEventLessonReadSchema>("story/event_lesson/read");
/// <summary>
/// Takes several ids in one request and no StoryType, because the endpoint handles event lesson
/// stories alone.
/// </summary>
public sealed class StoryEventLessonReadSchemaPost { public int[] StoryIds = []; }
public sealed class StoryEventLessonReadSchema : ResponseSchema<StoryEventLessonReadContents>;
public sealed class StoryEventLessonReadContents { public Item[] RewardItemList = []; }

/// <summary>Marks a story as favourite, or unmarks it.</summary>
public sealed class StoryFavoritePost() : Post<StoryFavoriteSchemaPost, StoryFavoriteSchema>("story/favorite");
/// <summary>
/// Doesn't say whether to mark or unmark, and the answer tells only of success. The caller has to
/// derive the new state from the one it showed before, so sending the request twice isn't the same
/// as sending it once.
/// </summary>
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
    /// <summary>
    /// Null if there is no result to show. When there is one, IsRewarded says whether its Item was
    /// handed out, and that Item may itself be null.
    /// </summary>
    public StoryResultItem? StoryResult;
    public bool IsNextStory;
    public OpenStoryData? NextStory;
}
public sealed class StoryResultItem { public bool IsRewarded, IsOverflow; public Item? Item; }
/// <summary>
/// Names its id MstStoryId, as StoryDetail does, while the requests call it StoryId: to go on with
/// the next story, copy MstStoryId and StoryType into a new request.
/// </summary>
public sealed class OpenStoryData { public int MstStoryId, AdvId, StoryType, TargetId; public bool IsFavorite; }

/// <summary>Marks a story as read and hands out its rewards.</summary>
public sealed class StoryReadPost() : Post<StoryReadSchemaPost, StoryReadSchema>("story/read");
public sealed class StoryReadSchemaPost { public int StoryType, StoryId; }
public sealed class StoryReadSchema : ResponseSchema<StoryReadContents>;
public sealed class StoryReadContents
{
    public Item[] RewardItemList = [];
    /// <summary>
    /// Check IsNextStory, and NextStory for null, before going on; IsTitleBack is a separate flag
    /// that can be set whatever those two say.
    /// </summary>
    public bool IsNextStory, IsTitleBack;
    public OpenStoryData? NextStory;
    public int ReleaseStoryStillId;
}

/// <summary>Releases a story for notes.</summary>
public sealed class StoryReleasePost() : Post<StoryReleaseSchemaPost, StoryReleaseSchema>("story/release");
/// <summary>
/// Carries no price: the client can't state what it expects to pay, only which story it wants.
/// StoryDetail.CanReleaseWithNotes tells beforehand whether notes can release it.
/// </summary>
public sealed class StoryReleaseSchemaPost { public int StoryType, StoryId; }
public sealed class StoryReleaseSchema : ResponseSchema<StoryReleaseContents>;
/// <summary>
/// Adds nothing of its own; it gives the endpoint a type of its own while the screen handles it as
/// StoryListContents.
/// </summary>
public sealed class StoryReleaseContents : StoryListContents;

/// <summary>Finds stories by a GET with a body; the screens use the POST.</summary>
public sealed class StorySearchGet() : Get<StorySearchSchemaGet, StorySearchSchema>("story/search");
/// <summary>
/// Has the same fields as StorySearchSchemaPost, but the types are unrelated, so a new search
/// condition has to be added to both.
/// </summary>
public sealed class StorySearchSchemaGet
{
    public int StoryType;
    public bool IsUnreadOnly;
    public int[] CharacterIds = [];
}
public sealed class StorySearchSchema : ResponseSchema<StorySearchContents>;
/// <summary>
/// A flat list without groups; each StoryDetail brings its own type and status.
/// </summary>
public sealed class StorySearchContents { public StoryDetail[] SearchStoryList = []; }

/// <summary>Finds stories.</summary>
public sealed class StorySearchPost() : Post<StorySearchSchemaPost, StorySearchSchema>("story/search");
public sealed class StorySearchSchemaPost
{
    /// <summary>
    /// A single type, so a search over two kinds of stories takes two requests, whose results the
    /// caller joins.
    /// </summary>
    public int StoryType;
    public bool IsUnreadOnly;
    public int[] CharacterIds = [];
}
