using static Define.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Story;

/// <summary>Which story is played, to whom and how.</summary>
public record AdvStory
{
    public string LastName = "", FirstName = "", KanaFirstName = "";
    public int Gender;
    public int StoryType;
    public int StoryId;

    /// <summary>The number of the script.</summary>
    public int AdvId;

    /// <summary>The player wants to hear the story.</summary>
    public bool IsVoiceDownload;

    public bool IsHideMenu;

    /// <summary>Just a taste: nothing is reported.</summary>
    public bool IsTrialReading;

    /// <summary>The story plays inside another screen.</summary>
    public bool IsBuiltInLoad;

    public bool IsFavorite;

    /// <summary>Go on at the page that was remembered.</summary>
    public bool Restart;

    /// <summary>Remember how far the player has come.</summary>
    public bool IsSave;

    /// <summary>A writer tries the story out: nothing is reported.</summary>
    public bool IsDebugMode;

    /// <summary>With <see cref="IsDebugMode"/>: play <see cref="ScriptText"/>.</summary>
    public bool IsScriptMode;

    public string ScriptText = "";
    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
    public float AutoModeWaitTime = AdvDefine.DEFULT_AUTO_MODE_WAIT_TIME;
    public int CharacterFeedSpeed = AdvDefine.DEFULT_CHARACTER_FEED_SPEED;

    /// <summary>Where the player chose the story, for the analytics.</summary>
    public PlaySituation PlaySituation;

    /// <summary>Where the player goes afterwards; without it the screen just ends.</summary>
    public NextSceneData? NextSceneData;
}

/// <summary>Opens a story.</summary>
public sealed record AdvLinker : AdvStory
{
    /// <summary>What the stories before this one have earned.</summary>
    public List<Item>? StoryRewardItems;

    // For the screen around a story that plays inside it.
    public Action? OnStart;
    public Action? OnComplete;

    /// <summary>Plays another story on the same scene; set by the scene.</summary>
    public Action<AdvLinker>? RestartAdv;
}

/// <summary>Lets the player of stories tell the story's screen what happens.</summary>
public sealed record AdvBaseLinker : AdvStory
{
    public Action? OnAdvStart;

    /// <summary>Told whether pages turned by themselves.</summary>
    public Action<bool>? OnAdvComplete;

    /// <summary>Marks the story as a favourite, or no longer; given what to do while help is shown, and after it.</summary>
    public Action<Action, Action, bool>? FavoriteAction;

    /// <summary>Opens the settings; given how the story goes on.</summary>
    public Action<Action>? OpenSettingPopup;

    /// <summary>Takes over how fast the story is read; set by the player of stories.</summary>
    public Action<int, float>? ExecuteAdvTextSetting;

    public AdvBaseLinker() { }

    public AdvBaseLinker(AdvStory story) : base(story) { }
}
