namespace Clubroom.Client.Ui;

/// <summary>A meter of a screen: <see cref="InitValue"/> shows at once, <see cref="Value"/> is moved to.</summary>
public sealed class RvbMeterViewModel : ViewModelBase
{
    public bool IsSetValue;
    public bool IsInitValue;
    public bool IsSetSize;
    public int LevelOffset;
    public Action<float>? OnValueChange;
    public Action<double>? OnValueChangeDouble;
    public Action<int>? OnLevelChange;
    public Action? OnMaxLevel;
    public Action<float, int>? OnComplete;
    public Action<double, int>? OnCompleteDouble;

    // Not seen by the view: the meter writes here with every step.
    private double[] _Size = [0, 1];
    private double _Value;
    private double _ToValue;

    /// <summary>The bounds of all levels, rising.</summary>
    public float[] Size
    {
        get => Array.ConvertAll(_Size, bound => (float)bound);
        set => SizeDouble = Array.ConvertAll(value, bound => (double)bound);
    }

    public double[] SizeDouble { get => _Size; set => (_Size, IsSetSize) = (value, true); }

    public float MinValue => (float)_Size[0];

    public float MaxValue => (float)_Size[^1];

    /// <summary>Where the meter moves.</summary>
    public float Value { get => (float)ValueDouble; set => ValueDouble = value; }

    public double ValueDouble { get => _ToValue; set => (_ToValue, IsSetValue) = (value, true); }

    /// <summary>What the meter shows.</summary>
    public float InitValue { get => (float)InitValueDouble; set => InitValueDouble = value; }

    public double InitValueDouble { get => _Value; set => (_Value, IsInitValue) = (value, true); }

    /// <summary>Takes over what the meter shows, unless the screen has just asked for something else.</summary>
    public void Refresh(double value)
    {
        if (!IsInitValue)
            _Value = value;
    }
}

/// <summary>Moves a meter as its view model asks, and tells that of each step.</summary>
public sealed class RvbMeterView : ViewBase<RvbMeterViewModel>
{
    private RvbMeter? _Meter;

    protected override void _Start() => _Meter ??= _Mono.Owner.Get<RvbMeter>();

    protected override void _OnValueChange()
    {
        if (_Meter is null || _ViewModel is not { } model)
            return;
        Listen(_Meter, model);
        _Meter.LevelOffset = model.LevelOffset;

        // Taken down first: what listeners ask for meanwhile stays for the next time.
        var (isSize, isInit, isValue) = (model.IsSetSize || _IsNewModel, model.IsInitValue || _IsNewModel, model.IsSetValue);
        model.IsInitValue = model.IsSetValue = model.IsSetSize = false;
        RefreshFieldData();
        if (isSize)
            _Meter.Size = model.SizeDouble;
        if (isInit)
            _Meter.ChangeValue(model.InitValueDouble, isSkip: true);
        if (isValue)
            _Meter.ChangeValue(model.ValueDouble, isSkip: false);
    }

    private static void Listen(RvbMeter meter, RvbMeterViewModel model)
    {
        meter.OnChangeValue = value =>
        {
            model.Refresh(value);
            Tell(model.OnValueChange, tell => tell((float)value));
            Tell(model.OnValueChangeDouble, tell => tell(value));
        };
        meter.OnChangeLevel = level => Tell(model.OnLevelChange, tell => tell(level));
        meter.OnMaxLevel = () => Tell(model.OnMaxLevel, tell => tell());
        meter.OnComplete = (value, level) =>
        {
            Tell(model.OnComplete, tell => tell((float)value, level));
            Tell(model.OnCompleteDouble, tell => tell(value, level));
        };
    }

    private static void Tell<T>(T? listener, Action<T> call) where T : class
    {
        if (listener is null)
            return;
        call(listener);
        ViewMono.RefreshAll();
    }
}
