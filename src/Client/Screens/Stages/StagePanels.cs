namespace Clubroom.Client.Screens.Stages;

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
