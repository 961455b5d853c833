using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>How well a concert would go, and what each rank takes.</summary>
public sealed class NormalEvaluateLinkerModel
{
    public int BorderB, BorderA, BorderS;
    public int EvaluationValue;
    public ConcertType ConcertType;
}

/// <summary>The bar that shows it, with a mark for each rank.</summary>
public sealed class NormalEvaluateViewModel : ViewModelBase
{
    public RvbMeterViewModel EvaluationPredictionMeter = new(), EvaluationPredictionMeterB = new(), EvaluationPredictionMeterA = new();
    public ViewState BorderBPoint_State;
    public string BPointLabel = "";
    public ViewState BBalloonImage_State = ViewState.Invisible;
    public string RankBValue = "";
    public ViewState BarMainB_State;
    public ViewState BorderAPoint_State;
    public string APointLabel = "";
    public ViewState APointBalloonImage_State = ViewState.Invisible, ClearPointBalloonImage_State = ViewState.Invisible, ClearBalloonImage_State = ViewState.Invisible;
    public string RankAValue = "", ClearPointBalloonLabel = "";
    public ViewState BarMainA_State;
    public ViewState BorderSPoint_State;
    public string SPointLabel = "";
    public ViewState SBalloonImage_State = ViewState.Invisible;
    public string RankSValue = "";
    public ViewState BarMainS_State;
    public string GoalPointLabel = "";
    public ViewState GoalPoint_State;
}
