using System.Numerics;

namespace RvAppBase;

/// <summary>
/// Gives clips all values of the effect that turns colours, cuts, wipes and breaks into blocks. The graphic's own material may
/// bring the picture "_Tex01" by whose rule it wipes.
/// </summary>
public sealed class MultiEffectController : Component
{
    /// <summary>Hue, saturation and value; 1 leaves each as it is.</summary>
    public Vector3 HSVParameter { get; set; } = Vector3.One;

    public Colour MainColor { get; set; } = Colour.White;

    /// <summary>The colour that <see cref="EffectColorValue"/> leads to.</summary>
    public Colour ShineColor { get; set; } = Colour.White;

    public float EffectColorValue { get; set; }

    /// <summary>The part of the picture that fills the graphic: place and size, from the lower left corner.</summary>
    public Vector4 MainTexUV { get; set; } = new(0, 0, 1, 1);

    /// <summary>The part of the rule's picture that fills the graphic.</summary>
    public Vector4 RuleTexUV { get; set; } = new(0, 0, 1, 1);

    /// <summary>How much has been wiped away.</summary>
    public float RuleValue { get; set; }

    public float RuleAngle { get; set; }

    /// <summary>The size of the blocks; 1 for none.</summary>
    public float MosaicValue { get; set; } = 1;

    [NotCloned]
    private Material? _material;

    private static Vector4 ScaleAndPlace(Vector4 part) => new(part.Z, part.W, part.X, part.Y);

    protected override void OnLateFrame()
    {
        if (Owner.Get<Graphic>() is not { } graphic)
            return;
        // Others may be drawn with the same file.
        var material = _material ??= graphic.Material = graphic.Material?.Copy() ?? new(Effects.Multi);
        (material["_Hue"], material["_Sat"], material["_Val"]) = (HSVParameter.X, HSVParameter.Y, HSVParameter.Z);
        material.SetColour("_MainTexColor", MainColor);
        material.SetColour("_ShineTexColor", ShineColor);
        material["_EffectColorValue"] = EffectColorValue;
        material.SetVector("_MainTex_ST", ScaleAndPlace(MainTexUV));
        material.SetVector("_Tex01_ST", ScaleAndPlace(RuleTexUV));
        (material["_RuleValue"], material["_RuleAngle"], material["_MosaicValue"]) = (RuleValue, RuleAngle, MosaicValue);
    }
}
