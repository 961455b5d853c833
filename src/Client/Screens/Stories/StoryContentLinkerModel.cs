using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryListPopupActionData
{
    /// <summary>Offers to release a story, given its type, its id and where the list stands.</summary>
    public Action<Define.Story.StoryType, int, float>? ShowStoryReleasePopup;
}

/// <summary>Asks the story list for the stories of one chapter, character, card or event.</summary>
public sealed class StoryContentLinkerModel
{
    public StoryListDefine.StoryType State;
    public int TargetMstId;
    public bool IsTranstion;
    public StoryContents? StoryData;

    /// <summary>The cards as the player has sorted and filtered them, to go through one by one.</summary>
    public CardStoryData[] FilterCards = [];

    public Action<AdvLinker>? ShowPlayStoryPopup;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContentAction;
    public Action<int>? SetTargetIdAction;
    public Action? ShowSPreviewPopupAction;
    public bool IsShowRightTab;
    public bool IsTutorial;
    public SceneDefine.ContentId ChangeSceneContentId;
    public StoryListPopupActionData? PopupActionData;

    /// <summary>Where the list is to stand; below 0 for where it would.</summary>
    public float OverrideScrollPos = -1;
}
