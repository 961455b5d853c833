namespace Clubroom.Client.Ui;

/// <summary>A button that repeats what it does while it is held.</summary>
public sealed class HoldButtonViewModel : ViewModelBase
{
    public Action? HoldTapAction;
}

/// <summary>Repeats a button's action while it is held: the first time at once, then faster and faster.</summary>
public sealed class HoldButtonView : ViewBase<HoldButtonViewModel>
{
    private const int MAX_INTERVAL_UO_TO_ACTION_NUM = 3;
    private const float MAX_INTERVAL = 0.5f;
    private const float MIN_INTERVAL = 0.05f;

    private RvbButton? _Button;
    private SoundPlayBehaviour? _SoundBehaviour;
    private int _NowActionNum;
    private float _HoldTime = MAX_INTERVAL;

    private float _NowInterval
    {
        get
        {
            var share = Math.Min(_NowActionNum / (float)MAX_INTERVAL_UO_TO_ACTION_NUM, 1);
            return MAX_INTERVAL - (MAX_INTERVAL - MIN_INTERVAL) * MathF.Pow(share, 4);
        }
    }

    protected override void _Start() => _Button ??= _Mono.Owner.Get<RvbButton>();

    protected override void _OnUpdate()
    {
        if (_Button is not { RvbSelectable.IsDown: true })
        {
            (_NowActionNum, _HoldTime) = (0, MAX_INTERVAL);
            return;
        }
        _HoldTime += GameClock.FrameTime;
        if (_HoldTime <= _NowInterval)
            return;
        _HoldTime -= _NowInterval;
        _NowActionNum++;
        _ViewModel?.HoldTapAction?.Invoke();
        if (_SoundBehaviour is not null)
            _SoundBehaviour.IsPlay = true;
        ViewMono.RefreshAll();
    }
}

/// <summary>A number with a button to raise it and one to lower it.</summary>
public sealed class CounterViewModel : ViewModelBase
{
    public HoldButtonViewModel ButtonPlusImp = new();
    public ViewState ButtonPlusImp_State;
    public HoldButtonViewModel ButtonMinusImp = new();
    public ViewState ButtonMinusImp_State;
    public string NumLabel = "";

    /// <summary>Shows a number, and which way it can still go.</summary>
    public void Show(int number, int least, int most)
    {
        NumLabel = $"{number}";
        (ButtonMinusImp_State, ButtonPlusImp_State) = (ViewStateUtil.IsEnable(number > least), ViewStateUtil.IsEnable(number < most));
    }
}
