/*
 * Draws an estimated score on a bar with marks for the ranks and tells what the next rank takes.
 * _Action stores the view model, sets the three meters on one common scale, then lets ShowRank
 * pick the band for the value and ShowNext the balloon for the next border. Anniversary concerts
 * have a single goal, rank A, and show what is missing to it instead of the rank balloons.
 */
using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>How well a concert would go, and what each rank takes.</summary>
public sealed class NormalEvaluateLinkerModel
{
    /// <summary>
    /// The bands and balloons expect B, A and S in rising order, and S has to be above 0 because it
    /// is the length of the bar.
    /// </summary>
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

/// <summary>Draws what a formation promises against the stage's ranks, and names the next one to reach.</summary>
public sealed class NormalEvaluateController : Controller<NormalEvaluateViewModel, NormalEvaluateLinkerModel>
{
    private NormalEvaluateViewModel _ViewModel = null!;

    protected override void _Action(NormalEvaluateViewModel viewModel, NormalEvaluateLinkerModel? args)
    {
        // Comes first, because ShowRank and ShowNext write through this field.
        _ViewModel = viewModel;
        var linker = args!;
        viewModel.EvaluationPredictionMeter = Mark(linker, linker.EvaluationValue);
        viewModel.EvaluationPredictionMeterB = Mark(linker, linker.BorderB);
        viewModel.EvaluationPredictionMeterA = Mark(linker, linker.BorderA);
        ShowRank(linker);
        ShowNext(linker, linker.ConcertType is ConcertType.Anniversary or ConcertType.AnniversaryEncore);
    }

    /// <summary>
    /// The scale ends at border S. With borders of 1,000, 2,000 and 4,000, B is marked at a quarter
    /// of the bar and A at half.
    /// </summary>
    private static RvbMeterViewModel Mark(NormalEvaluateLinkerModel linker, int value) => new() { Size = [0, linker.BorderS], InitValue = value };

    /// <summary>Colours the bar and writes the value in the band of the rank that it reaches; what is below B looks like B.</summary>
    private void ShowRank(NormalEvaluateLinkerModel linker)
    {
        // Exactly one band is visible. With the borders 1,000, 2,000 and 4,000, a value of 2,500
        // reaches A but not S, so only A's bar and label show; 500 falls to B. All three labels
        // get the same text, as the hidden ones don't matter.
        var (isS, isA) = (linker.EvaluationValue >= linker.BorderS, linker.EvaluationValue >= linker.BorderA);
        _ViewModel.BarMainS_State = _ViewModel.BorderSPoint_State = ViewStateUtil.IsVisible(isS);
        _ViewModel.BarMainA_State = _ViewModel.BorderAPoint_State = ViewStateUtil.IsVisible(isA && !isS);
        _ViewModel.BarMainB_State = _ViewModel.BorderBPoint_State = ViewStateUtil.IsVisible(!isA);
        _ViewModel.SPointLabel = _ViewModel.APointLabel = _ViewModel.BPointLabel = $"{linker.EvaluationValue:N0}";
    }

    /// <param name="isGoal">Rank A is the goal, and all that counts.</param>
    private void ShowNext(NormalEvaluateLinkerModel linker, bool isGoal)
    {
        var value = linker.EvaluationValue;
        // The balloon names the lowest border not yet reached: 500 shows B's, 1,500 A's and 2,500
        // S's. A value equal to a border counts as having reached it, and from S on no balloon is
        // left.
        _ViewModel.BBalloonImage_State = ViewStateUtil.IsVisible(!isGoal && value < linker.BorderB);
        _ViewModel.APointBalloonImage_State = ViewStateUtil.IsVisible(!isGoal && linker.BorderB <= value && value < linker.BorderA);
        _ViewModel.SBalloonImage_State = ViewStateUtil.IsVisible(!isGoal && linker.BorderA <= value && value < linker.BorderS);
        (_ViewModel.RankBValue, _ViewModel.RankAValue, _ViewModel.RankSValue) = ($"{linker.BorderB:N0}", $"{linker.BorderA:N0}", $"{linker.BorderS:N0}");

        _ViewModel.GoalPoint_State = ViewStateUtil.IsVisible(isGoal);
        _ViewModel.GoalPointLabel = Util.String.GetSeparatedNum(linker.BorderA);
        _ViewModel.ClearPointBalloonImage_State = ViewStateUtil.IsVisible(isGoal && value < linker.BorderA);
        // With A at 2,000, a value of 1,500 leaves 500 to go. From 2,000 on the difference is 0 or
        // negative, but then this balloon is hidden and the clear balloon shows instead.
        _ViewModel.ClearPointBalloonLabel = Util.String.GetSeparatedNum(linker.BorderA - value);
        _ViewModel.ClearBalloonImage_State = ViewStateUtil.IsVisible(isGoal && value >= linker.BorderA);
    }
}
