namespace Clubroom.Client.Screens.Cards;

/// <summary>Names the special drawings among a record's ordinary ones.</summary>
public sealed class ChalkGraffitMeter : Component
{
    public List<ReplaceGraffit> ReplaceGraffits { get; set; } = [];

    public sealed class ReplaceGraffit
    {
        /// <summary>How far along the row the drawing stands, in percent.</summary>
        public int Rate;

        public SceneObject GraffitPrefab = null!;
    }
}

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
    private SceneObject[] _ChalkGraffits = [];
    private readonly List<SceneObject> _row = [];

    protected override void _Start()
    {
        _ChalkGraffits = [.. _Mono.Owner.Children];
        foreach (var template in _ChalkGraffits)
            template.Active = false;
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        if (model.IsReset)
        {
            _row.ForEach(drawing => drawing.Destroy());
            _row.Clear();
            model.IsReset = false;
        }
        if (_row.Count == 0 && model.Max > 0)
            CreateRow(model.Max);
        foreach (var (i, drawing) in _row.Index())
            drawing.Children[0].Active = i < model.Value;
    }

    private void CreateRow(int places)
    {
        var drawings = Enumerable.Range(0, places).Select(i => _ChalkGraffits[i % _ChalkGraffits.Length]).ToArray();
        foreach (var special in _Mono.Owner.Get<ChalkGraffitMeter>()?.ReplaceGraffits ?? [])
        {
            var place = (int)MathF.Round(places * special.Rate * 0.01f) - 1;
            if (place >= 0 && place < places)
                drawings[place] = special.GraffitPrefab;
            else
                Log.Warning($"落書きの範囲外です ---> {place}");
        }
        foreach (var drawing in drawings)
        {
            var copy = drawing.Clone(_Mono.Owner);
            copy.Active = true;
            _row.Add(copy);
        }
    }
}
