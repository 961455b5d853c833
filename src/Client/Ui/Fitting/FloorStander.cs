using System.Numerics;

namespace Clubroom.Client.Ui.Fitting;

/// <summary>Moves an object that fills its parent down in very high windows, so that who stands on it keeps her feet on the floor.</summary>
public sealed class FloorStander : Component
{
    /// <summary>The height up to which the object stays where it is.</summary>
    public float Height;

    protected override void OnActivate() => OnResize();

    protected override void OnResize() =>
        Transform.AnchoredPosition = new Vector2(Transform.AnchoredPosition.X, Math.Min(0, Height - Transform.Size.Y));
}
