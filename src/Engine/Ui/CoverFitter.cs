using System.Numerics;

namespace Clubroom.Engine.Ui;

/// <summary>Scales its rectangle until it covers its parent, as a covering picture of the same size does. What is in it stays where it lies on that picture.</summary>
public sealed class CoverFitter : Arranger
{
    protected override bool Arrange()
    {
        var scale = Owner.Parent!.Transform.Size / Transform.Size;
        var (before, now) = (Transform.LocalScale, new Vector3(new Vector2(Math.Max(scale.X, scale.Y)), 1));
        Transform.LocalScale = now;
        return now != before;
    }
}
