using Clubroom.Client.Screens.Title.Tutorial;

namespace Clubroom.Client.Story;

/// <summary>Which story the story scene plays, to whom, and where it leads afterwards.</summary>
public sealed class AdvLinker
{
    public string LastName = "", FirstName = "", KanaFirstName = "";
    public int Gender;
    public int StoryType;
    public int StoryId;

    /// <summary>The number of the script.</summary>
    public int AdvId;

    public bool IsVoiceDownload;
    public bool IsHideMenu;
    public bool IsTrialReading;

    /// <summary>The story plays inside another screen.</summary>
    public bool IsBuiltInLoad;

    /// <summary>Go on at the page that was remembered.</summary>
    public bool Restart;

    public bool IsSave;
    public bool IsTutorial;
    public TutorialDefine.TutorialRoot TutorialRoot;
    public NextSceneData? NextSceneData;
    public Action? OnStart;
    public Action? OnComplete;
}
