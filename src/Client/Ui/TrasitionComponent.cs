namespace Clubroom.Client.Ui;

/// <summary>Wipes an image in or out, as a clip moves the value.</summary>
public sealed class TrasitionComponent : Component
{
    /// <summary>Shared by many images; each wipes with a copy of its own.</summary>
    public Material? SrcMaterial;

    /// <summary>From -1, nothing to be seen, to 2, everything.</summary>
    private float _TrasitionVal { get; set; }

    [NotCloned]
    private Material? _CopyMaterial;
    [NotCloned]
    private Material? _BeforeMaterial;

    protected override void OnActivate() => Apply();

    protected override void OnLateFrame() => Apply();

    protected override void OnDestroy() => SetMaterial(null);

    private void Apply()
    {
        if (_BeforeMaterial != SrcMaterial)
            SetMaterial(SrcMaterial?.Copy());
        _BeforeMaterial = SrcMaterial;
        if (_CopyMaterial is { } material)
            material["_MaskRange"] = _TrasitionVal;
    }

    private void SetMaterial(Material? material)
    {
        _CopyMaterial = material;
        if (Owner.Get<Graphic>() is { } graphic)
            graphic.Material = material;
    }
}
