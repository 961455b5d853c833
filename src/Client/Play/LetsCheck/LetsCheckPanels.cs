using Clubroom.Client.Play.Practice;

namespace Clubroom.Client.Play.LetsCheck;

/// <summary>A score on the way through its ranks.</summary>
public abstract class LetsCheckScoreViewModel : ViewModelBase
{
    /// <summary>The clips that stamp a rank on the result, from C to S.</summary>
    internal static readonly string[] Stamps =
        [PracticeAnimationDefine.CHECK_RESULT_C, PracticeAnimationDefine.CHECK_RESULT_B, PracticeAnimationDefine.CHECK_RESULT_A, PracticeAnimationDefine.CHECK_RESULT_S];

    /// <summary>More than any score.</summary>
    private const float Endless = 1u << 31;

    public AnimModel? Anim;

    /// <summary>The score as a bar, and as a number that counts up.</summary>
    public RvbMeterViewModel ScoreMeter = new(), ScoreLabelMeter = new();

    /// <summary>The bar's colour by the rank that it has reached.</summary>
    [Optional]
    public ViewState BarB, BarA, BarS;

    /// <summary>Where the ranks begin on the bar.</summary>
    public RvbMeterViewModel BorderB = new(), BorderA = new();

    /// <summary>Only results tell of records.</summary>
    [Optional]
    public ViewState NewRecord_State;
    [Optional]
    public string NewRecordLabel = "";

    internal void ShowRecord(bool isBest, bool isFirst = false) =>
        (NewRecord_State, NewRecordLabel) = (ViewStateUtil.IsVisible(isBest), isFirst ? "はじめての記録" : "自己ベスト！");

    internal void Init(MstPracticeCompatible practice, int score) => Init(practice.borderS, practice.borderA, practice.borderB, score);

    internal void Init(int borderS, int borderA, int borderB, int score)
    {
        (ScoreLabelMeter.Size, ScoreLabelMeter.InitValue) = ([0, Endless], score);
        (ScoreMeter.Size, ScoreMeter.InitValue) = ([0, borderS], score);
        (BorderB.Size, BorderB.InitValue) = ([0, borderS], borderB);
        (BorderA.Size, BorderA.InitValue) = ([0, borderS], borderA);
    }

    /// <param name="rank">From 0 for C to 3 for S.</param>
    internal void ShowBar(int rank) =>
        (BarB, BarA, BarS) = (ViewStateUtil.IsVisible(rank == 1), ViewStateUtil.IsVisible(rank == 2), ViewStateUtil.IsVisible(rank == 3));

    internal static int RankOf(float score, MstPracticeCompatible practice) =>
        score >= practice.borderS ? 3 : score >= practice.borderA ? 2 : score >= practice.borderB ? 1 : 0;
}

public sealed class LetsCheckHeaderLinkerModel
{
    public States State;
    public MstPracticeCompatible? Practice;

    /// <summary>What the students who have counted so far came to.</summary>
    public int TotalScore;

    public enum States
    {
        Init = 0,
        AddScore = 1,
        FadeOut = 2,
    }
}

public sealed class LetsCheckHeaderViewModel : LetsCheckScoreViewModel;

/// <summary>Counts the scores up while they come in, and marks each rank as it is reached.</summary>
public sealed class LetsCheckHeaderController : Controller<LetsCheckHeaderViewModel, LetsCheckHeaderLinkerModel>
{
    private static readonly string[] Marks = ["", PracticeAnimationDefine.CHECK_HEADER_B, PracticeAnimationDefine.CHECK_HEADER_A, PracticeAnimationDefine.CHECK_HEADER_S];

    private int _rank;

    protected override void _Action(LetsCheckHeaderViewModel viewModel, LetsCheckHeaderLinkerModel? args)
    {
        var practice = args!.Practice!;
        switch (args.State)
        {
            case LetsCheckHeaderLinkerModel.States.Init:
                _rank = 0;
                viewModel.Init(practice, 0);
                viewModel.ShowBar(1);
                viewModel.ScoreMeter.OnValueChange = score => Reach(viewModel, LetsCheckScoreViewModel.RankOf(score, practice));
                break;
            case LetsCheckHeaderLinkerModel.States.AddScore:
                viewModel.ScoreMeter.Value = viewModel.ScoreLabelMeter.Value = args.TotalScore;
                break;
            case LetsCheckHeaderLinkerModel.States.FadeOut:
                viewModel.Anim = new AnimModel().Add(PracticeAnimationDefine.CHECK_HEADER_OUT);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(args), args.State, null);
        }
    }

    /// <summary>A rank that is reached settles those below it.</summary>
    private void Reach(LetsCheckHeaderViewModel viewModel, int rank)
    {
        if (rank <= _rank)
            return;
        _rank = rank;
        viewModel.ShowBar(rank);
        viewModel.Anim = new AnimModel().Add(Marks[rank]);
    }
}

public sealed class LetsCheckResultLinkerModel
{
    public MstPracticeCompatible? Practice;
    public int TotalScore;

    /// <summary>The best before this one.</summary>
    public int MaxRecordScore;

    public Action? OnComplete;
}

public sealed class LetsCheckResultViewModel : LetsCheckScoreViewModel;

/// <summary>Tells what the practice came to: its score, its rank, and whether it was the best so far.</summary>
public sealed class LetsCheckResultController : Controller<LetsCheckResultViewModel, LetsCheckResultLinkerModel>
{
    protected override void _Action(LetsCheckResultViewModel viewModel, LetsCheckResultLinkerModel? args)
    {
        var rank = LetsCheckScoreViewModel.RankOf(args!.TotalScore, args.Practice!);
        viewModel.Init(args.Practice!, args.TotalScore);
        viewModel.ShowBar(rank);
        viewModel.ShowRecord(args.TotalScore > args.MaxRecordScore, isFirst: args.MaxRecordScore == 0);
        viewModel.Anim = new AnimModel().Add(PracticeAnimationDefine.CHECK_RESULT_IN).Add(LetsCheckScoreViewModel.Stamps[rank]).OnComplete(args.OnComplete!);
    }
}
