namespace Clubroom.Client.Screens.Stages;

public sealed class MiniTalkReleaseConditionPopupLinkerModel : PopupLinkerModelBase
{
    public StageSelectMiniTalkCharacter[] MiniTalkCharacters = [];
    public int MstChapterId;

    /// <summary>0 outside of events.</summary>
    public int MstEventId;

    public int[] ForceDisplayMstTutorialIds = [];
}

/// <summary>How far practising with a student has released her short talks.</summary>
public sealed class ReleaseConditionContentViewModel : ViewModelBase
{
    public Asset? HeadIcon;
    public RvbMeterViewModel ReleaseMeter01 = new();
    public ViewState ClearIcon01_State;
    public RvbMeterViewModel ReleaseMeter02 = new();
    public ViewState ClearIcon02_State;
    public RvbMeterViewModel ReleaseMeter03 = new();
    public ViewState ClearIcon03_State;
    public ViewState CompleteBar_State;
    public ViewState CompleteIcon;
    public string CharacterName = "";
}

public sealed class MultiPracticeResultDetailPopupLinkerModel : PopupLinkerModelBase
{
    public int StageId;
    public int EventType;
    public PracticeResultDetail[] PracticeResultDetails = [];
}

/// <summary>Draws the attribute of a stage by lot.</summary>
public sealed class ElementLotteryAnimationViewModel : ViewModelBase
{
    public ViewState SelectElementIcon01, SelectElementIcon02, SelectElementIcon03;
}

/// <summary>Chooses level and attribute of a concert that takes tickets.</summary>
public sealed class SelectLevelAndElementContentViewModel : ViewModelBase
{
    public ViewState SelectAlignmentIcon01, SelectAlignmentIcon02, SelectAlignmentIcon03;
    public TapAction? ButtonChangeElementLeft, ButtonChangeElementRight;
    public HoldButtonViewModel ButtonPlusLevel = new(), ButtonMinusLevel = new();
    public ViewState ButtonPlusLevel_State, ButtonMinusLevel_State;
    public string SelectLevelLabel = "";
    public ViewState ConsumeTicketContent_State;
    public string ConsumeTicketLabel = "";
    public ViewState ConsumeTicketIcon01_State, ConsumeTicketIcon02_State, ConsumeTicketIcon03_State;
}
