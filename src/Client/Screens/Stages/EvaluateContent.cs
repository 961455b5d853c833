using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What a formation promises at a stage, and how often it is to be played.</summary>
public sealed class EvaluateContentLinkerModel
{
    public StageType StageType;
    public MstPracticeCompatible? MstPractice;
    public MstConcertCompatible? MstConcert;
    public int EvaluationValue;

    /// <summary>Several runs may be chosen.</summary>
    public bool CanMultipleExecution;

    public int InitChallengeCount;
    public bool RememberChallengeCount;
    public Action<int>? SetChallengeCount;
    public Action<bool>? SetRememberChallengeCount;
}

public sealed class EvaluateContentViewModel : ViewModelBase
{
    public NormalEvaluateController NormalEvaluateContent = new();
    public ViewState ChallengeSelectcontent_State;
    public CounterViewModel ChallengeCounter = new();
    public RvbToggleViewModel RememberChallengeCountToggle = new();
}

/// <summary>Shows how well a formation would do, and lets the player choose how many times it plays.</summary>
public sealed class EvaluateContentController : Controller<EvaluateContentViewModel, EvaluateContentLinkerModel>
{
    private const int MaxRuns = 10;

    private EvaluateContentViewModel _ViewModel = null!;
    private EvaluateContentLinkerModel _Linker = null!;
    private int _count;

    protected override void _Action(EvaluateContentViewModel viewModel, EvaluateContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _count) = (viewModel, args!, args!.InitChallengeCount);
        var (b, a, s) = _Linker.MstPractice is { } practice
            ? (practice.borderB, practice.borderA, practice.borderS)
            : (_Linker.MstConcert!.borderB, _Linker.MstConcert.borderA, _Linker.MstConcert.borderS);
        viewModel.NormalEvaluateContent.ActionArgs = new() { BorderB = b, BorderA = a, BorderS = s, EvaluationValue = _Linker.EvaluationValue };

        viewModel.ChallengeSelectcontent_State = ViewStateUtil.IsVisible(_Linker.CanMultipleExecution);
        viewModel.ChallengeCounter.ButtonPlusImp.HoldTapAction = () => Count(1);
        viewModel.ChallengeCounter.ButtonMinusImp.HoldTapAction = () => Count(-1);
        viewModel.RememberChallengeCountToggle.Init = _Linker.RememberChallengeCount;
        viewModel.RememberChallengeCountToggle.OnValueChange = _Linker.SetRememberChallengeCount;
        Count(0);
    }

    private void Count(int by)
    {
        _count = Math.Clamp(_count + by, 1, MaxRuns);
        _ViewModel.ChallengeCounter.NumLabel = $"{_count}";
        _ViewModel.ChallengeCounter.ButtonPlusImp_State = ViewStateUtil.IsEnable(_count < MaxRuns);
        _ViewModel.ChallengeCounter.ButtonMinusImp_State = ViewStateUtil.IsEnable(_count > 1);
        _Linker.SetChallengeCount?.Invoke(_count);
    }
}
