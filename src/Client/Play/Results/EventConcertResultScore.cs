namespace Clubroom.Client.Play.Results;

public sealed class EventConcertResultScoreLinkerModel
{
    /// <summary>The score of the concert, and the one that clears it.</summary>
    public int AfterScore, NeedTotalScore;

    /// <summary>The sound of a cleared concert.</summary>
    public string ClearSe = "";

    public Action? OnComplete;
}

public sealed class EventConcertResultScoreViewModel : ViewModelBase
{
    public AnimModel? Anim;

    /// <summary>The score as a bar, and as a number that counts up.</summary>
    public RvbMeterViewModel CurrentScoreMeter = new(), ScoreLabelMeter = new();

    /// <summary>Where on the bar the concert is cleared.</summary>
    public RvbMeterViewModel GoalMeter = new();

    /// <summary>How much is missing.</summary>
    public string BalloonTextLabel = "";
    public ViewState BalloonColor_State;

    public SoundViewModel ClearSe = new();
}

/// <summary>Counts a concert's score up to the one that clears it, or as near as it came.</summary>
public sealed class EventConcertResultScoreController : Controller<EventConcertResultScoreViewModel, EventConcertResultScoreLinkerModel>
{
    protected override void _Action(EventConcertResultScoreViewModel viewModel, EventConcertResultScoreLinkerModel? args)
    {
        var (score, goal) = (args!.AfterScore, args.NeedTotalScore);
        ShowRest(0);
        viewModel.CurrentScoreMeter = new() { Size = [0, Math.Max(score, goal)] };
        viewModel.GoalMeter = new() { Size = [0, Math.Max(score, goal)], InitValue = goal };
        viewModel.ScoreLabelMeter = new() { Size = [0, Math.Max(1, score)], OnValueChange = value => ShowRest((int)value), OnComplete = (_, _) => End() };
        viewModel.Anim = new AnimModel().Add(Practice.PracticeAnimationDefine.CHECK_RESULT_IN).OnComplete(() =>
        {
            viewModel.CurrentScoreMeter.Value = viewModel.ScoreLabelMeter.Value = score;
            if (score == 0)
                End();
        });

        void ShowRest(int reached)
        {
            viewModel.BalloonColor_State = ViewStateUtil.IsVisible(reached < goal);
            viewModel.BalloonTextLabel = LocalizeUtil.GetUILocalizeText("[@#イベントコンサート_コンサート演奏終了演出_残りpt表示1]", $"{goal - reached:N0}");
        }

        void End()
        {
            if (score < goal)
            {
                args.OnComplete?.Invoke();
                return;
            }
            viewModel.ClearSe = new() { LoadPath = args.ClearSe, Type = SoundManager.Types.SE };
            viewModel.Anim = new AnimModel().Add("result_clear").OnComplete(args.OnComplete!);
        }
    }
}
