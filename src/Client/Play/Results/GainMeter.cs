namespace Clubroom.Client.Play.Results;

/// <summary>Two bars in one: what was there before, and below it what has come to it.</summary>
/// <param name="bounds">Where each level begins, on the scale of the values.</param>
internal sealed class GainMeter(RvbMeterViewModel before, RvbMeterViewModel gain, double[] bounds)
{
    private readonly double[] _bounds = bounds.Length > 1 ? bounds : [0, 1];
    private double _from, _to;
    private Action? _onComplete;

    /// <summary>Told the level, from 1, with every step.</summary>
    public Action<int>? OnLevel { get; init; }

    public int LevelAt(double value) => _bounds.Count(bound => bound <= value);

    public void Show(double value)
    {
        _from = _to = Math.Clamp(value, _bounds[0], _bounds[^1]);
        before.SizeDouble = gain.SizeDouble = _bounds;
        before.InitValueDouble = gain.InitValueDouble = _from;
        OnLevel?.Invoke(LevelAt(_from));
    }

    /// <summary>Lets the meter grow. One that has nowhere to grow has done so at once.</summary>
    public void Fill(double to, Action onComplete)
    {
        (_to, _onComplete) = (Math.Min(to, _bounds[^1]), onComplete);
        if (_to <= _from)
        {
            End();
            return;
        }
        gain.OnValueChangeDouble = Follow;
        gain.OnCompleteDouble = (_, _) => End();
        gain.ValueDouble = _to;
    }

    /// <summary>Jumps to where the meter grows.</summary>
    public void Skip()
    {
        if (_onComplete is null)
            return;
        gain.InitValueDouble = _to;
        Follow(_to);
        End();
    }

    /// <summary>Once a level is full, nothing of the bar was there before.</summary>
    private void Follow(double value)
    {
        var level = LevelAt(value);
        if (level > LevelAt(_from) && before.InitValueDouble > _bounds[0])
            before.InitValueDouble = _bounds[0];
        OnLevel?.Invoke(level);
    }

    private void End()
    {
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
    }
}
