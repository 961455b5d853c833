namespace RvAppBase;

/// <summary>Draws everything below its object with another material, as long as a clip says so.</summary>
public sealed class MaterialAttachment : Component
{
    public Material? Material;

    /// <summary>What scripts call the look.</summary>
    public string MaterialName { get => field ?? Material?.Name ?? ""; set; }

    /// <summary>Set by the clip.</summary>
    public bool SetMaterialFlag { get; set; }

    [NotCloned]
    private (Graphic Graphic, Material? Before)[]? _changed;

    protected override void OnLateFrame()
    {
        if (SetMaterialFlag == _changed is not null)
            return;
        if (_changed is null)
        {
            _changed = [.. Owner.Below().Skip(1).SelectMany(o => o.GetAll<Graphic>()).Select(graphic => (graphic, graphic.Material))];
            foreach (var (graphic, _) in _changed)
                graphic.Material = Material;
            return;
        }
        foreach (var (graphic, before) in _changed)
            graphic.Material = before;
        _changed = null;
    }
}
