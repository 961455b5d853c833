namespace Define;

/// <summary>The words of the tutorial: its steps as the server counts them, its two roads, and what its bar says.</summary>
public static class TutorialDefine
{
    /// <summary>The formation and the practice that everybody begins with.</summary>
    public const int DECK_ID = 1, PRACTICE_ID = 1;

    /// <summary>The story for those who skip the others; the player registers in it.</summary>
    public const int PROLOGUE_SKIP_ADV = 90001;

    /// <summary>The page of the first story that follows the player's registration.</summary>
    public const int PAGE_AFTER_REGISTRATION = 39;

    /// <summary>The help page on practices; whoever is led through the first one knows what it says.</summary>
    public const int PRACTICE_HELP_ID = 2;

    /// <summary>The help pages that close the tutorial.</summary>
    public const int TUTORIAL_HELP_POPUP_ID = 16;

    // Places on the bar of nine steps.
    public const int PROGRESS_STORY_SELECT = 1, PROGRESS_CLUB = 6;
    public const int NORMAL_STORY_SKIP_PROGRESS = 6, NORMAL_CLUB_SKIP_PROGRESS = 8;
    public const int GACHA_STORY_SKIP_PROGRESS = 7, GACHA_CLUB_SKIP_PROGRESS = 9;

    public const string PROGRESS_STORY_LABEL = "ストーリー\nPage ";
    public const string PROGRESS_TIME_REQUIRED_CLUB = "2", PROGRESS_TIME_REQUIRED_GACHA = "3";
    public const string MINUTE_LABEL = "分";

    public const string USER_NAME = "";

    /// <summary>Minutes that the stories take, the first one first.</summary>
    public static readonly string[] PROGRESS_TIME_REQUIRED_STORY = ["6", "10", "8", "7", "5", "4"];

    public enum TutorialProgressType
    {
        None = 0,
        NewPlay = 1,
        Terms = 2,
        PrologueSkip = 3,
        GachaPriorityConfirm = 4,

        NormalRoot = 100,
        NormalStory_1 = 101,
        NormalUserInfo = 102,
        NormalStory_2 = 103,
        NormalStory_3 = 104,
        NormalStory_4 = 105,
        NormalStory_5 = 106,
        NormalStageSelect = 107,
        NormalPracticeFinish = 109,
        NormalStory_6 = 111,
        NormalGacha = 112,
        NormalGachaExec = 113,
        NormalBeginnerMission = 114,
        NormalTutorialFinish = 115,

        GachaRoot = 200,
        GachaExec = 201,
        GachaResult = 202,
        GachaUserInfo = 203,
        GachaStory_2 = 204,
        GachaStory_3 = 205,
        GachaStory_4 = 206,
        GachaStory_5 = 207,
        GachaStageSelect = 208,
        GachaPracticeFinish = 210,
        GachaStory_6 = 212,
        GachaBeginnerMission = 213,
        GachaTutorialFinish = 214,
    }

    /// <summary>The road that the player chose: stories first or gacha first; both lead to the end.</summary>
    public enum TutorialRoot
    {
        None = 0,
        Normal = 1,
        Gacha = 2,
        End = 3,
    }

    /// <summary>The screen that the tutorial leads through.</summary>
    public enum TutorialType
    {
        None = 0,
        Mypage = 1,
        StorySelect = 2,
        ChapterSelect = 3,
        StageSelect = 4,
        GachaSelect = 5,
        BeginnerMission = 6,
    }

    /// <summary>What the player wants to skip.</summary>
    public enum TutorialSkip
    {
        None = 0,
        Story = 1,
        Club = 2,
    }
}
