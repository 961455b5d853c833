namespace Clubroom.Client.Screens.Home;

// What the home hands to its parts, and what they hand back.

public sealed class MypageHeaderMenuContentLinker
{
    public bool IsShowMission;
    public int PresentCount;
    public Action? HideButtonEvent;
    public Action? OpenMypageSettingPopupEvent;
    public Action? OpenPresentPopupEvent;
    public Action? OpenNoticePopupAction;

    /// <summary>Called by the menu with what sets its number of presents.</summary>
    public Action<Action<int>>? SetUpdatePresentCountAction;

    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class MypageSettingContentLinker
{
    public MypageStandCharaCanSelectIds[] StandCharaCanSelectIds = [];
    public MypageStandCharaData? StandCharaData;

    /// <summary>Takes the chosen student and costume.</summary>
    public Action<int, int>? SelectStandCharaEvent;

    public bool IsCleardBeginnerMission;
    public Action<bool, int>? ShowBegginerMissionBanner;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContentAction;
}

public sealed class MypageAdvContentLinker
{
    /// <summary>The conversation to show; 0 for none.</summary>
    public int MypageAdvId;

    public MypageStandCharaData? MypageStandCharaData;
    public Action? HideStandChara;

    /// <summary>Has the home's student give the reply, with its face.</summary>
    public Action<Define.Character.FaceType, string>? ShowMypageAdvResult;
}

/// <summary>One for each visit of the home, shared by the banner row and its popups.</summary>
public sealed class MypageBannerPopupContentLinkerModel
{
    public InformationPopup[] MypageInformationPopupData = [];
    public CampaignPopup[] MypageCampaignPopupData = [];

    /// <summary>Set by the popups' holder.</summary>
    public Action? OpenMypageInformationPopup;

    /// <summary>Set by the popups' holder; takes a group of campaigns.</summary>
    public Action<int>? OpenMypageCampaignPopup;

    /// <summary>Goes to where the selected banner leads.</summary>
    public Action? ChangeContent;

    public MypageBannerData? SelectBannerData;
}

/// <summary>A banner that the player chose.</summary>
public sealed class MypageBannerData
{
    public int SceneId;
    public int SceneValue;
    public DateTime LimitDateTime;
    public bool LimitFlag;
    public int LimitSeconds;
    public int CampaignGroupId;
    public bool IsOpenCampaignPopup;
    public bool IsOpenInformationPopup;
    public string Url = "";
}

public sealed class MypageBannerContentLinker
{
    public MypageBanner[] MypageBanners = [];
    public MypageBannerPopupContentLinkerModel? MypageBannerPopupContentLinker;
}

public sealed class NoticePopupLinkerModel : PopupLinkerModelBase;

public sealed class PresentPopupContentsLinkerModel
{
    /// <summary>Told how many presents are left.</summary>
    public Action<int>? OnClose;

    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
    public SceneDefine.ContentId SceneId;
    public int EventId;
}

/// <summary>What a campaign outside of the game is opened with.</summary>
public class ExternalCampaignLinkerBase
{
    public string LoadPath = "";
    public int CampaignId;
}

public sealed class ExternalCampaignLinkerModel
{
    public int CampaignId;
    public ExternalCampaignLinkerBase? ContentLinker;
}

public sealed class AdvanceTicketContentLinkerModel : ExternalCampaignLinkerBase
{
    /// <summary>The home opens it by itself.</summary>
    public bool IsForceShow;

    public Action? OnComplete;
}
