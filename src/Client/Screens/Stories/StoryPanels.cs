using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Stories;

/// <summary>One of several stories that were released together.</summary>
public sealed class ReleaseMainStoryPanelViewModel : ViewModelBase
{
    public RvbToggleViewModel SelectButton = new();
    public string OnStoryTitleLabel = "";
    public string OffStoryTitleLabel = "";

    /// <summary>Keeps the chosen one from being switched off.</summary>
    public ViewState InputMask_State;
}

/// <summary>A student whose stories can be searched for.</summary>
public sealed class SelectCharactersPanelViewModel : ViewModelBase
{
    public RvbToggleViewModel SelectButton = new();
    public string NameLabel = "";
    public Asset? HeadIcon;
}

/// <summary>What pages of stories are opened with: the favourites, or what a search has found.</summary>
public sealed class PagerStoryContentLinkerModel
{
    public StoryListDefine.StoryType State;
    public StoryDetail[] StoryDetails = [];
    public SerachStory? SerachStoryData;
    public Action? ShowSearchPopupAction;
    public Action<AdvLinker>? ShowPlayStoryPopup;

    /// <summary>What was searched for.</summary>
    public sealed class SerachStory
    {
        public Define.Story.StoryType StoryType;
        public bool IsUnreadOnly;
        public int[] CharacterIds = [];
    }
}
