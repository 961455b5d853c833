using System.Numerics;

namespace RvAppBase;

/// <summary>Gives clips all values of the effect that turns colours, cuts, wipes and breaks into blocks.</summary>
public sealed class MultiEffectController : Component
{
    /// <summary>Hue, saturation and value; 1 leaves each as it is.</summary>
    public Vector3 HSVParameter = Vector3.One;

    public Colour MainColor = Colour.White;

    /// <summary>The colour that <see cref="EffectColorValue"/> leads to.</summary>
    public Colour ShineColor = Colour.White;

    public float EffectColorValue;

    /// <summary>The part of the picture that fills the graphic: place and size, from the lower left corner.</summary>
    public Vector4 MainTexUV = new(0, 0, 1, 1);

    /// <summary>How much has been wiped away.</summary>
    public float RuleValue;

    public float RuleAngle;

    /// <summary>The size of the blocks; 1 for none.</summary>
    public float MosaicValue = 1;

    protected override void OnLateFrame()
    {
        if (Owner.Get<Graphic>() is not { } graphic)
            return;
        var material = graphic.Material ??= new(Effects.Multi);
        (material["_Hue"], material["_Sat"], material["_Val"]) = (HSVParameter.X, HSVParameter.Y, HSVParameter.Z);
        material.SetColour("_MainTexColor", MainColor);
        material.SetColour("_ShineTexColor", ShineColor);
        material["_EffectColorValue"] = EffectColorValue;
        material.SetVector("_MainTex_ST", new(MainTexUV.Z, MainTexUV.W, MainTexUV.X, MainTexUV.Y));
        (material["_RuleValue"], material["_RuleAngle"], material["_MosaicValue"]) = (RuleValue, RuleAngle, MosaicValue);
    }
}
