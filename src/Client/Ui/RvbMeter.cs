using System.Collections;
using System.Numerics;

namespace Clubroom.Client.Ui;

public enum MeterBarTypes
{
    /// <summary>The bar takes the colour of its level.</summary>
    Color,

    /// <summary>The bar takes the picture of its level.</summary>
    Sprite,

    /// <summary>Each level has a bar of its own.</summary>
    Step,

    Default,
}

/// <summary>
/// Shows a value on a scale that is cut into levels, and moves to a new one step by step, with effects where it comes
/// into another level.
/// </summary>
public sealed class RvbMeter : Component
{
    private const int LAYER_GAIN = 1;
    private const int LAYER_LEVEL = 2;

    /// <summary>Grows to the right; if it holds a filled image, that image fills instead.</summary>
    public Transform? Fill;

    /// <summary>The bar of the level before stays visible below the current one.</summary>
    public bool IsOverFlow;

    public Image? BarSub;

    /// <summary>The highest level that shows, if there is such a limit.</summary>
    public int OverflowLimit;

    /// <summary>Turn <see cref="Pivot"/> to where the fill ends.</summary>
    public bool IsFill;

    public Transform? Pivot;

    /// <summary>The bar of a level stays empty until the level is full.</summary>
    public bool IgnoreProgressValue;

    /// <summary>How many fixed steps a whole level takes.</summary>
    public float PlayFrame;

    /// <summary>Every change takes <see cref="PlayFrame"/> steps, however far it goes.</summary>
    public bool ConstantPlayTime;

    /// <summary>How far a change has come, by the share of its steps that are done.</summary>
    public Curve PlaySpeedCurve = Curve.Constant(1);

    /// <summary>Stand still while the effect of a new level plays.</summary>
    public bool WaitForAnimation;

    public MeterBarTypes MeterBarType = MeterBarTypes.Default;
    public Gradient[] BarGradients = [];
    public Sprite[] BarSprites = [];
    public Transform[] Steps = [];

    public RvbPartsAnimation MeterUpAnim = new();
    public RvbPartsAnimation MeterDownAnim = new();
    public RvbPartsAnimation MeterEndAnim = new();
    public RvbPartsAnimation LevelUpAnim = new();
    public RvbPartsAnimation LevelDownAnim = new();
    public RvbPartsAnimation LevelMaxAnim = new();

    public List<LabelData> Labels = [];

    private double[] _Size = [0, 100];
    private double _Value;
    private double _MinValue;
    private double _MaxValue = 100;
    [NotCloned]
    private double _target;
    [NotCloned]
    private Routine? _GainMeterRoutine;

    public enum LabelType
    {
        /// <summary>What is reached of the level.</summary>
        Value,
        ValueTotal,
        ValueMax,
        ValueMaxTotal,

        /// <summary>What is missing to the next level.</summary>
        Interval,
        Level,
        LevelMax,
        None,
    }

    /// <summary>The bounds of all levels, rising.</summary>
    public double[] Size
    {
        get => _Size;
        set
        {
            if (value is not { Length: >= 2 })
            {
                Log.Error($"{Name}: MeterSizeの設定が間違っています。");
                return;
            }
            _Size = IsOverFlow && OverflowLimit > 0 && OverflowLimit + 1 < value.Length ? value[..(OverflowLimit + 1)] : value;
            _SetMeter(_Value);
        }
    }

    public double MinSize => _Size[0];

    public double MaxSize => _Size[^1];

    /// <summary>For a scale from 0 to 100: whether it is full, and shows it.</summary>
    public bool IsMaxAndComplete => MaxSize <= Share * 100;

    /// <summary>Added to the levels that labels show.</summary>
    public int LevelOffset { get; set; }

    /// <summary>Told the value after every step.</summary>
    public Action<double>? OnChangeValue { get; set; }

    public Action<int>? OnChangeLevel { get; set; }

    /// <summary>Told value and level once a change has ended.</summary>
    public Action<double, int>? OnComplete { get; set; }

    public Action? OnMaxLevel { get; set; }

    /// <summary>How much of the level's bar is filled, from 0 to 1.</summary>
    private float Share { get; set; }

    private int _Level => _GetLevel(_Value);

    /// <summary>Moves the meter to a value; skipping, or if it stands there, without telling anybody.</summary>
    public void ChangeValue(double value, bool isSkip)
    {
        _GainMeterRoutine?.Stop();
        _GainMeterRoutine = null;
        _target = Fit(value);
        if (isSkip || Fit(_Value) == _target)
        {
            MeterEndAnim.Play(isSkip: true, layer: LAYER_GAIN);
            _SetMeter(_target);
            return;
        }
        _GainMeterRoutine = Routines.Start(_PlayMeter(_Value, _target));
    }

    protected override void OnDeactivate()
    {
        if (_GainMeterRoutine is not { IsDone: false } routine)
            return;
        routine.Stop();
        foreach (var effect in new[] { MeterUpAnim, MeterDownAnim, LevelUpAnim, LevelDownAnim, LevelMaxAnim })
            effect.Stop();
        MeterEndAnim.Play(isSkip: true, layer: LAYER_GAIN);
        _SetMeter(_target);
    }

    private double Fit(double value) => Math.Clamp(value, MinSize, MaxSize);

    /// <summary>The level that a value lies in; the highest value opens no further one.</summary>
    private int _GetLevel(double value)
    {
        var level = 0;
        while (level < _Size.Length - 2 && value >= _Size[level + 1])
            level++;
        return level;
    }

    /// <summary>The way from the start of the scale, counted in levels.</summary>
    private double LevelsTo(double value)
    {
        var level = _GetLevel(value);
        return level + ShareOf(value, _Size[level], _Size[level + 1]);
    }

    private static double ShareOf(double value, double from, double to) => to > from ? Math.Clamp((value - from) / (to - from), 0, 1) : 1;

    private IEnumerator _PlayMeter(double before, double after)
    {
        var (rise, end) = after > before ? (MeterUpAnim, MeterEndAnim) : (MeterDownAnim, MeterEndAnim);
        rise.Play(layer: LAYER_GAIN);
        // Rounded, because a hair more than a whole number of steps would cost another one.
        var steps = Math.Ceiling(ConstantPlayTime ? PlayFrame : Math.Round(Math.Abs(LevelsTo(after) - LevelsTo(before)) * PlayFrame, 6));
        for (var i = 1; i <= steps; i++)
        {
            var progress = PlaySpeedCurve.At((float)(i / steps));
            _Value = before + (after - before) * progress;
            if (progress is < 0 or > 1)
                _Value = Math.Clamp(_Value, _MinValue, _MaxValue);
            OnChangeValue?.Invoke(_Value);

            var (isUp, isDown) = (_Value >= _MaxValue && _Value < MaxSize, _Value < _MinValue);
            if (isUp || isDown)
            {
                _SetLevel(_Value);
                OnChangeLevel?.Invoke(_Level);
                var effect = isUp ? LevelUpAnim : LevelDownAnim;
                if (WaitForAnimation)
                {
                    _SetValue(isUp ? _MaxValue : _MinValue);
                    end.Play(layer: LAYER_GAIN);
                    yield return effect.PlayRoutine(layer: LAYER_LEVEL);
                    rise.Play(layer: LAYER_GAIN);
                }
                else
                {
                    effect.Play(layer: LAYER_LEVEL);
                }
            }
            _SetValue(_Value);
            yield return Wait.Step;
        }

        end.Play(layer: LAYER_GAIN);
        _SetMeter(after);
        yield return null;
        TellEnd();
    }

    private void TellEnd()
    {
        OnChangeValue?.Invoke(_Value);
        if (_Value >= MaxSize)
        {
            LevelMaxAnim.Play(layer: LAYER_LEVEL);
            OnMaxLevel?.Invoke();
        }
        OnComplete?.Invoke(_Value, _Level);
    }

    private void _SetMeter(double value)
    {
        _Value = value;
        _SetLevel(value);
        _SetValue(value);
    }

    private void _SetLevel(double value)
    {
        var level = _GetLevel(value);
        if (IsOverFlow)
            _SetBarSub(level);
        if (MeterBarType == MeterBarTypes.Step && Steps.Length > 0)
            _SetBarStep(level);
        (_MinValue, _MaxValue) = (_Size[level], _Size[level + 1]);
    }

    private void _SetValue(double value)
    {
        var isHeldBack = IgnoreProgressValue && MeterBarType == MeterBarTypes.Step && value < _MaxValue;
        Share = isHeldBack ? 0 : (float)ShareOf(value, _MinValue, _MaxValue);
        FillTo(Fill, Share);

        if (Fill.OrNull()?.Owner.Get<Image>() is { } bar)
        {
            if (IsFill && Pivot.IsAlive())
                Pivot.Angle = bar.FillAngle;
            if (MeterBarType == MeterBarTypes.Color && BarGradients.Length > 0)
                bar.Colour = BarGradients[_Level % BarGradients.Length].At(Share);
            if (MeterBarType == MeterBarTypes.Sprite && BarSprites.Length > 0)
                bar.Sprite = BarSprites[_Level % BarSprites.Length];
        }
        foreach (var label in Labels)
            label.Show(this, value);
    }

    private static void FillTo(Transform? bar, float share)
    {
        if (!bar.IsAlive())
            return;
        if (bar.Owner.Get<Image>() is { Type: ImageType.Filled } image)
            image.FillAmount = share;
        else
            bar.AnchorMax = new Vector2(share, bar.AnchorMax.Y);
    }

    /// <summary>Shows the bar of the level before; at the limit, it is all that shows.</summary>
    private void _SetBarSub(int level)
    {
        if (!BarSub.IsAlive())
            return;
        var isAtLimit = OverflowLimit > 0 && level >= OverflowLimit;
        if (Fill.IsAlive())
            Fill.Owner.Active = !isAtLimit;
        BarSub.Owner.Active = level > 0;
        if (level == 0)
            return;
        var below = (isAtLimit ? OverflowLimit : level) - 1;
        if (MeterBarType == MeterBarTypes.Sprite && BarSprites.Length > 0)
            BarSub.Sprite = BarSprites[below % BarSprites.Length];
        if (MeterBarType == MeterBarTypes.Color && BarGradients.Length > 0)
            BarSub.Colour = BarGradients[below % BarGradients.Length].At(1);
    }

    private void _SetBarStep(int level)
    {
        for (var i = 0; i < Steps.Length; i++)
            FillTo(Steps[i], i < level ? 1 : 0);
        Fill = Steps[Math.Min(level, Steps.Length - 1)];
    }

    /// <summary>A text that shows a number of a meter.</summary>
    public sealed class LabelData : ValueLabel
    {
        public LabelType Type;

        internal void Show(RvbMeter meter, double value)
        {
            var level = meter._GetLevel(value);
            var isMax = value >= meter.MaxSize;
            Show(
                Type switch
                {
                    LabelType.Value => value - meter._MinValue,
                    LabelType.ValueTotal => value,
                    LabelType.ValueMax => meter._MaxValue - meter._MinValue,
                    LabelType.ValueMaxTotal => meter._Size[level + 1],
                    LabelType.Interval => meter._MaxValue - value,
                    LabelType.Level => meter.LevelOffset + level + (isMax ? 1 : 0),
                    LabelType.LevelMax => meter.LevelOffset + meter._Size.Length - 1,
                    _ => null,
                },
                isMax);
        }
    }
}
