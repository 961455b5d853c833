namespace Clubroom.Client.Screens.Cards;

public sealed class ChalkGraffitMeterViewModel : ViewModelBase
{
    /// <summary>Drawings to see, and places for them.</summary>
    public int Value, Max;

    /// <summary>Begin with an empty row.</summary>
    public bool IsReset;

    public void Set(int value, int max, bool isReset) => (Value, Max, IsReset) = (value, max, isReset || IsReset);
}

/// <summary>A row of chalk drawings that grows with a record. The layout's drawings are repeated as often as there is room.</summary>
public sealed class ChalkGraffitMeterView : ViewBase<ChalkGraffitMeterViewModel>
{
    private readonly List<SceneObject> _drawings = [];
    private int _templates;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        if (_drawings.Count == 0)
        {
            _drawings.AddRange(_Mono.Owner.Children);
            _templates = _drawings.Count;
        }
        if (model.IsReset)
        {
            _drawings.Skip(_templates).ToList().ForEach(copy => copy.Destroy());
            _drawings.RemoveRange(_templates, _drawings.Count - _templates);
            model.IsReset = false;
        }
        while (_drawings.Count < model.Max)
            _drawings.Add(_drawings[_drawings.Count % _templates].Clone(_Mono.Owner));
        foreach (var (i, drawing) in _drawings.Index())
            drawing.Children[0].Active = i < model.Value;
    }
}
