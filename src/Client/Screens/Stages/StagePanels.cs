/*
 * Holds plain state for a popup with practice results and for two views that draw or choose a
 * concert's attribute and level. Nothing here computes anything, so whoever fills these types has
 * to keep their fields in step.
 */
namespace Clubroom.Client.Screens.Stages;

public sealed class MultiPracticeResultDetailPopupLinkerModel : PopupLinkerModelBase
{
    public int StageId;
    public int EventType;
    /// <summary>
    /// Starts empty rather than null, so it can be walked through before results are set.
    /// </summary>
    public PracticeResultDetail[] PracticeResultDetails = [];
}

/// <summary>Draws the attribute of a stage by lot.</summary>
public sealed class ElementLotteryAnimationViewModel : ViewModelBase
{
    public ViewState SelectElementIcon01, SelectElementIcon02, SelectElementIcon03;
}

/// <summary>Chooses level and attribute of an event's concert.</summary>
public sealed class SelectLevelAndElementContentViewModel : ViewModelBase
{
    public ViewState SelectAlignmentIcon01, SelectAlignmentIcon02, SelectAlignmentIcon03;
    public ViewState ChangeElementArrowButtonContent_State;
    public TapAction? ButtonChangeElementLeft, ButtonChangeElementRight;
    public ViewState LevelContent_State;
    /// <summary>
    /// The buttons exist from the start; whether they show is held apart, in the _State fields
    /// below.
    /// </summary>
    public HoldButtonViewModel ButtonPlusLevel = new(), ButtonMinusLevel = new();
    public ViewState ButtonPlusLevel_State, ButtonMinusLevel_State;
    public string SelectLevelLabel = "";
}
