namespace Clubroom.Client.Screens.Events;

public sealed class EventConcertEvaluateLinkerModel
{
    /// <summary>The score that clears the concert, what has been reached, and what the formation adds as often as it is to count.</summary>
    public int ClearScore, CurrentScore, FormationScore;

    /// <summary>What it adds when it counts once.</summary>
    public int ScoreWithoutBoost;
}

public sealed class EventConcertEvaluateViewModel : ViewModelBase
{
    public string GoalPointLabel = "", PreEvaluatePointLabel = "", RemaindPointLabel = "";
    public RvbMeterViewModel EvaluateMeter = new(), PreEvaluateMeter = new();
}

/// <summary>Shows before a concert with a goal how close a formation would come to it.</summary>
public sealed class EventConcertEvaluateController : Controller<EventConcertEvaluateViewModel, EventConcertEvaluateLinkerModel>
{
    protected override void _Action(EventConcertEvaluateViewModel viewModel, EventConcertEvaluateLinkerModel? args)
    {
        var (goal, expected) = (args!.ClearScore, args.CurrentScore + args.FormationScore);
        viewModel.EvaluateMeter = new() { Size = [0, goal], InitValue = args.CurrentScore };
        viewModel.PreEvaluateMeter = new() { Size = [0, goal], InitValue = expected };
        (viewModel.GoalPointLabel, viewModel.PreEvaluatePointLabel) = ($"{goal:N0}", $"{expected:N0}");
        // A boost takes more SP, and brings nothing more where the goal is reached without it.
        var isBoostIdle = args.FormationScore > args.ScoreWithoutBoost && args.CurrentScore + args.ScoreWithoutBoost >= goal;
        viewModel.RemaindPointLabel = expected >= goal
            ? Util.String.GetColorText(isBoostIdle ? "1倍でもクリア！" : "クリア！", "#0F6E60")
            : LocalizeUtil.GetUIFormatText("[@#イベントステージ選択画面_イベントコンサート準備PU_目標ptまでの値1]", [$"{goal - expected:N0}"]);
    }
}

public sealed class EventConcertRetireLinkerModel : PopupLinkerModelBase
{
    public bool IsAnniversary;
}

public sealed class EventConcertRetireViewModel : PopupViewModelBase
{
    public ViewState DefaultContent, AnnivContent;

    public enum PopupState { Cancel = 0, Retire = 1 }
}

/// <summary>Asks whether to give up a concert that has appeared.</summary>
public sealed class EventConcertRetireController : PopupControllerBase<EventConcertRetireViewModel, EventConcertRetireLinkerModel>
{
    protected override void _Action(EventConcertRetireViewModel viewModel, EventConcertRetireLinkerModel? args)
    {
        (viewModel.DefaultContent, viewModel.AnnivContent) = (ViewStateUtil.IsVisible(!args!.IsAnniversary), ViewStateUtil.IsVisible(args.IsAnniversary));
        _ShowPopup(viewModel, args);
    }
}
