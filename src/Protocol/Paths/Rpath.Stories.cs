/*
 * Builds the paths of stills, story scripts, movies, stage maps and screen backgrounds from ids.
 * Private helpers such as Still, CardStill and Stage give the folder, and the public methods add
 * the file, so a folder is changed in one place. Types arrive as plain ints and are cast to enums;
 * a value that a method has no case for throws instead of giving a path that leads nowhere. The
 * methods keep no state and can be called in any order.
 */
using static Define.Event;
using static Define.Still;
using static Define.Story;

namespace Clubroom.Protocol.Paths;

public static partial class Rpath
{
    // Stills

    public static string CardStillPath(int id, bool isAfterOverlimit) =>
        $"{CardStill(id, isAfterOverlimit)}/Prefabs/still.prefab";

    /// <summary>
    /// Takes no over-limit flag: the shader version is looked up in the AfterOverLimit folder only.
    /// </summary>
    public static string ShaderCardStillPath(int id) => $"{CardStill(id, true)}/Prefabs/ShaderStill.prefab";

    public static string StillPhoto(int id, bool isAfterOverlimit) => $"{CardStill(id, isAfterOverlimit)}/Textures/photo.png";

    public static string StillPhotoIcon(int id, bool isAfterOverlimit) =>
        $"{CardStill(id, isAfterOverlimit)}/Textures/photo_icon.png";

    public static string StillPortrait(int id, bool isAfterOverlimit) =>
        $"{CardStill(id, isAfterOverlimit)}/Textures/portrait.png";

    public static string StillPortraitIcon(int id, bool isAfterOverlimit) =>
        $"{CardStill(id, isAfterOverlimit)}/Textures/portrait_icon.png";

    public static string StoryStillPath(int id) => $"{StoryStill(id)}/Prefabs/still.prefab";

    /// <summary>
    /// Despite the name of its parameter, assetId is used as the id of a story still, not of a
    /// chapter.
    /// </summary>
    public static string ChapterSelectThumbnail(int assetId) => $"{StoryStill(assetId)}/Textures/still_thum.png";

    /// <summary>
    /// Sets of stills have their own StorySets folder, so the id here is that of a set and
    /// StoryStill can't be used.
    /// </summary>
    public static string StudentStillListStoryMultiPath(int id) =>
        $"{Root}/Images/Stills/StorySets/{id:D5}/Textures/still_list_thum.png";

    /// <summary>
    /// Unlike the list picture of a set, a page shows one still, so this id goes to StoryStill.
    /// Passing the set's id would point into another folder.
    /// </summary>
    public static string StudentStillListStoryPagerMultiPath(int id) => $"{StoryStill(id)}/Textures/still.png";

    /// <summary>
    /// Still picks the folder by type and throws for a type that it doesn't know, EventStoryStill
    /// among them.
    /// </summary>
    public static string StillPath(int stillId, int stillType) => $"{Still(stillId, stillType)}/Prefabs/still.prefab";

    /// <summary>
    /// The type comes before the id here, while StillPath has them the other way round. Both are
    /// ints, so the compiler accepts swapped arguments. The file name is given without its
    /// extension.
    /// </summary>
    public static string StillAnimationTexturePath(int stillType, int stillId, string fileName) =>
        $"{Still(stillId, stillType)}/Textures/{fileName}.png";

    /// <summary>The picture in a list of stories; that of an event story goes by the event's id.</summary>
    public static string StoryListStillPath(int id, int stillType) => (StillType)stillType switch
    {
        StillType.StoryStill => $"{Root}/Images/StoriesStills/Stories/{id:D5}/Textures/still.png",
        StillType.CardBeforeOverLimitStill => $"{Root}/Images/StoriesStills/Cards/{id:D5}/BeforeOverLimit/Textures/still.png",
        StillType.CardAfterOverLimitStill => $"{Root}/Images/StoriesStills/Cards/{id:D5}/AfterOverLimit/Textures/still.png",
        StillType.EventStoryStill => $"{Event(id)}/Textures/story_still.png",
        _ => throw new ArgumentException($"Define.Story.StillType Undefined --> {stillType}"),
    };

    /// <summary>
    /// Reads the small picture from the still's own folder, where StoryListStillPath reads from
    /// StoriesStills. There is no case for EventStoryStill, so that type throws here.
    /// </summary>
    public static string StudentStillListPath(int id, int stillType) => (StillType)stillType switch
    {
        StillType.StoryStill => $"{StoryStill(id)}/Textures/still_list_thum.png",
        StillType.CardBeforeOverLimitStill => $"{CardStill(id, false)}/Textures/still_list_thum.png",
        StillType.CardAfterOverLimitStill => $"{CardStill(id, true)}/Textures/still_list_thum.png",
        _ => throw new ArgumentException($"Define.Story.StillType Undefined --> {stillType}"),
    };

    /// <summary>
    /// Maps a type to the folder that holds a still's Prefabs and Textures. Id 12 with
    /// CardAfterOverLimitStill gives the folder Images/Stills/Cards/00012/AfterOverLimit under
    /// Root. A new still type needs a case here before StillPath and StillAnimationTexturePath can
    /// serve it.
    /// </summary>
    private static string Still(int id, int stillType) => (StillType)stillType switch
    {
        StillType.StoryStill => StoryStill(id),
        StillType.CardBeforeOverLimitStill => CardStill(id, false),
        StillType.CardAfterOverLimitStill => CardStill(id, true),
        _ => throw new ArgumentException($"存在しないタイプです --> type： {stillType}"),
    };

    private static string StoryStill(int id) => $"{Root}/Images/Stills/Stories/{id:D5}";

    /// <summary>
    /// Shares OverLimitFolder with the card pictures, so renaming a folder there moves the stills
    /// as well.
    /// </summary>
    private static string CardStill(int id, bool isOverLimit) =>
        $"{Root}/Images/Stills/Cards/{id:D5}/{OverLimitFolder(isOverLimit)}";

    // Stories

    public static string ScenarioScript(int scenarioType, int scenarioId) => Enum.IsDefined((StoryType)scenarioType)
        ? $"{Root}/Scenarios/{(StoryType)scenarioType}/{scenarioId:D5}.txt"
        : throw new ArgumentException($"不明なストーリータイプです！ --> {scenarioType}");

    /// <summary>
    /// Each movie has a folder of its own and the same file name in it; only the id tells them
    /// apart.
    /// </summary>
    public static string ScenarioMovie(int movieId) => $"{Root}/Movies/Scenario/{movieId:D5}/movie.mp4";

    public static string OpeningMovie() => $"{Root}/Movies/Opening.mp4";

    /// <summary>The opening movie's copy that is built into the app.</summary>
    public static string ResourcesOpeningMovie() => "Opening";

    public static string Illustration(int illustrationId) =>
        $"{Root}/Images/IllustrationBoxs/{illustrationId:D5}/Textures/box_image.png";

    public static string MainStoryAlbumPage(int pageNum) => $"{Root}/MainStoryAlbum/{pageNum:D5}/Prefabs/AlbumPage.prefab";

    public static string ChapterNumber(int chapterId) =>
        $"{Root}/Images/ChapterTitle/{chapterId:D5}/Textures/chapter_number.png";

    public static string ChapterTitle(int chapterId) =>
        $"{Root}/Images/ChapterTitle/{chapterId:D5}/Textures/chapter_title.png";

    // Stages

    public static string StagePracticeThumbnail(int backgroundId) => $"{Stage(backgroundId)}/practice_thumbnail.png";

    public static string StageConcertThumbnail(int backgroundId) => $"{Stage(backgroundId)}/concert_thumbnail.png";

    public static string StageConcertBackgroundIcon(int backgroundId) => $"{Stage(backgroundId)}/concert_background_icon.png";

    public static string StagePreparationThumbnail(int backgroundId) => $"{Stage(backgroundId)}/preparation_thumbnail.png";

    /// <summary>
    /// The piece gets a folder inside Textures: background 3 with musicId 12 ends in
    /// Stage/00003/Textures/00012/preparation_thumbnail.png.
    /// </summary>
    public static string StagePreparationThumbnailForAnniversary(int backgroundId, int musicId) =>
        $"{Stage(backgroundId)}/{musicId:D5}/preparation_thumbnail.png";

    /// <summary>
    /// Comes from Images/Concert and not from the folder that Stage gives, though it takes the same
    /// background id.
    /// </summary>
    public static string StageConcertIcon(int backgroundId) =>
        $"{Root}/Images/Concert/{backgroundId:D5}/Textures/concert_icon.png";

    /// <summary>
    /// StageMapArea uses this for EventTypes.None. The id is part of the file name, so chapter 2
    /// gives MainStory_00002_StageMapArea.prefab, and the path is outside Root.
    /// </summary>
    public static string _MainStoryStageMap(int chapterId) =>
        $"Assets/App/Scenes/StageSelect/AssetBundles/MainStory_{chapterId:D5}_StageMapArea.prefab";

    /// <summary>The map of an event of any type.</summary>
    public static string EventStageMap(int eventId) =>
        $"Assets/App/Scenes/StageSelect/AssetBundles/RaidEvent_{eventId:D5}_StageMapArea.prefab";

    /// <param name="chapterId">Of an event its own id, as an event has one map.</param>
    public static string StageMapArea(int eventType, int chapterId) => (EventTypes)eventType switch
    {
        EventTypes.None => _MainStoryStageMap(chapterId),
        EventTypes.RaidEvent or EventTypes.TicketEvent or EventTypes.AnniversaryEvent or EventTypes.RevivalTicketEvent =>
            IEventAssetPathFactory.CreateEvent(chapterId).EventStageMapPath,
        _ => throw new ArgumentException($"不明なイベントタイプです --> {eventType}"),
    };

    /// <summary>
    /// Ends with Textures already, so callers add only what comes below it.
    /// </summary>
    private static string Stage(int backgroundId) => $"{Root}/Images/Stage/{backgroundId:D5}/Textures";

    // Backgrounds and pictures of screens

    public static string BackGround(int id) => $"{Root}/Images/Backgrounds/{id:D5}/Textures/bg.png";

    /// <summary>
    /// Shares its id and folder with BackGround, but leads to a prefab instead of a picture.
    /// </summary>
    public static string AnimationBackGround(int id) => $"{Root}/Images/Backgrounds/{id:D5}/Prefabs/Bg.prefab";

    public static string MypageBackgrounds(int id) => $"{Root}/Images/MypageBackgrounds/{id:D5}/Prefabs/Bg.prefab";

    /// <summary>
    /// The path goes through PathBase.ResourcesAsset, so callers get the result of that call and
    /// not the plain text under Root.
    /// </summary>
    public static string Tips(int id) => PathBase.ResourcesAsset($"{Root}/Images/Tips/{id:D5}/chara.png");

    /// <summary>Two title screens are built into the app.</summary>
    public static string TitlePrefab(int assetId) => assetId is 1 or 5
        ? $"Assets/App/Scenes/Title/Resources/title_prefab_{assetId}.prefab"
        : $"{Root}/Titles/{assetId:D5}/Prefabs/Title.prefab";

    public static string GetHelpPopupImagePath(int id) => $"{Root}/Images/HowToImages/{id:D5}.png";

    /// <summary>
    /// The number has two digits, so several help pictures can lie in one event's folder: number 3
    /// ends in bonus_help_03.png.
    /// </summary>
    public static string GetAnniversarytHelpPopupImagePath(int eventId, int number) =>
        $"{Event(eventId)}/Textures/bonus_help_{number:D2}.png";
}
