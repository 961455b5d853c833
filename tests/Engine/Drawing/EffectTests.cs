/*
 * Draws a red image through the Multi effect with a two-tone rule picture, then reads one pixel in
 * each half to see which has gone to black.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Drawing;

public sealed class EffectTests
{
    /// <summary>The rule is black on the left and white on the right; "_Tex01_ST" may take another part of it.</summary>
    [Theory]
    [InlineData(0, 0, "#FF0000", "#FF0000")]
    [InlineData(0.5f, 0, "#000000", "#FF0000")]
    [InlineData(1, 0, "#000000", "#000000")]
    [InlineData(0.5f, 0.5f, "#FF0000", "#FF0000")]
    [InlineData(0.5f, 0, "#FF0000", "#000000", 180)]
    public void A_wipe_follows_its_rule_from_dark_to_bright(float gone, float from, string left, string right, float angle = 0)
    {
        using var rule = SKSurface.Create(new SKImageInfo(8, 2));
        rule.Canvas.Clear(SKColors.White);
        using (var black = new SKPaint())
            rule.Canvas.DrawRect(0, 0, 4, 2, black);
        var material = new Material(Effects.Multi) { ["_RuleValue"] = gone, ["_RuleAngle"] = angle };
        material.SetPicture("_Tex01", new(rule.Snapshot()));
        // X and Y scale the rule, Z and W shift it: a from of 0.5 gives (0.5, 1, 0.5, 0), which
        // shows only the white right half, so at 0.5 gone both sides stay red.
        material.SetVector("_Tex01_ST", new Vector4(1 - from, 1, from, 0));

        using var paper = new Paper();
        paper.Add<Image>(0, 0, 40, 20, "#FF0000").Material = material;
        paper.Draw();
        Assert.Equal((left, right), (paper[5, 10], paper[35, 10]));
    }
}
