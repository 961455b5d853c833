namespace Clubroom.Client.Ui;

/// <summary>A slider of a screen.</summary>
public sealed class RvbSliderViewModel : ViewModelBase
{
    public float Value;
    public float MaxValue = 100;
    public float MinValue;
    public Action<float>? OnValueChange;

    /// <summary>Told the value when the player lets go.</summary>
    public Action<float>? OnMoveEnd;
}

/// <summary>Keeps a slider and its view model at the same value.</summary>
public sealed class RvbSliderView : ViewBase<RvbSliderViewModel>
{
    private RvbSlider? _Slider;

    protected override void _OnValueChange()
    {
        if (_Slider is null || _ViewModel is not { } model)
            return;
        _Slider.OnValueChange = value =>
        {
            model.Value = value;
            Tell(model.OnValueChange, value);
        };
        _Slider.OnMoveEnd = value => Tell(model.OnMoveEnd, value);
        (_Slider.Max, _Slider.Min) = (model.MaxValue, model.MinValue);
        _Slider.Value = model.Value;
    }

    private static void Tell(Action<float>? listener, float value)
    {
        if (listener is null)
            return;
        listener(value);
        ViewMono.RefreshAll();
    }
}
