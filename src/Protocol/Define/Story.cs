/*
 * Names the numbers of stories, stills and notebook panels, and builds the asset paths of the
 * scenarios. The paths are joined at compile time from one root, so code in other assemblies keeps
 * the old text until it is rebuilt. The small model classes nest: a StoryDataModel holds
 * StoryModels, each of which gathers the AdvIds of one kind.
 */
namespace Define;

/// <summary>The kinds of stories, as the server and the master tables number them.</summary>
public static class Story
{
    /// <summary>
    /// Ends with a slash because the constants below append to it directly; the folder paths end
    /// without one, so a file name needs its own separator.
    /// </summary>
    public const string SCENARIOS_ASSET_PATH = "Assets/GameResources/ja/Scenarios/";
    public const string STORY_ASSETINFO_FILE_PATH = SCENARIOS_ASSET_PATH + "StoryAssetInfo.json";
    public const string MAIN_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Main";
    public const string EXTRA_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Extra";
    public const string LESSON_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Lesson";
    public const string CHARACTER_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Character";
    public const string MINI_TALK_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "MiniTalk";
    public const string CARD_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Card";
    public const string EVENT_MAIN_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "EventMain";
    public const string EVENT_EXTRA_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "EventExtra";
    public const string EVENT_MINI_TALK_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "EventMiniTalk";
    public const string TUTORIAL_STORY_ASSET_DIR_PATH = SCENARIOS_ASSET_PATH + "Tutorial";
    public const string ADV_NAME_HONORIFIC = "[@#01.チュートリアル_ゲーム初回起動_主人公敬称_主人公敬称]";

    /// <summary>Their names are the folders of the scripts and voices.</summary>
    public enum StoryType
    {
        Main = 1,
        Extra = 2,
        Lesson = 3,
        Character = 4,
        MiniTalk = 5,
        Card = 6,
        EventMain = 7,
        EventExtra = 8,
        EventLesson = 9,
        /// <summary>
        /// The numbers jump from 9 to 12; a 10 or 11 cast to this enum turns into digits as text,
        /// not into a folder name.
        /// </summary>
        Tutorial = 12,
    }

    /// <summary>
    /// Numbered apart from StoryType, so never cast between them: 3 is Card here but Lesson there.
    /// </summary>
    public enum ChapterType
    {
        Main = 1,
        Chara = 2,
        Card = 3,
        Event = 4,
        Other = 5,
    }

    /// <summary>All scripts by their kind.</summary>
    public sealed class StoryDataModel { public StoryModel[] StoryModels = []; }
    public sealed class StoryModel
    {
        /// <summary>
        /// A plain number that needs a cast to compare with the enum of the same name.
        /// </summary>
        public int StoryType;
        public AdvIdModel[] Models = [];
    }
    public sealed class AdvIdModel { public int AdvId; }

    public enum PlaySituation
    {
        StoryList = 1,
        ReleasePu = 2,
    }
}

public static class Still
{
    public enum StillType
    {
        StoryStill = 1,
        CardBeforeOverLimitStill = 2,
        CardAfterOverLimitStill = 3,
        EventStoryStill = 4,
    }

    /// <summary>
    /// An unset value reads as Still, since that is 0; StillType has no name for 0.
    /// </summary>
    public enum ImageType
    {
        Still = 0,
        First = 1,
        Second = 2,
        Photo = 3,
    }
}

public static class StudentNoteBook
{
    /// <summary>How the notebook lists a still; each kind has a group of its own.</summary>
    public enum PanelStillType
    {
        Card = 0,
        Single = 1,
        Multi = 2,
        Children = 3,
        AdvDouble = 4,
        SingleWide = 5,
    }
}
