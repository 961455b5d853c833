namespace Clubroom.Client.Ui.Fitting;

/// <summary>Shows some parts of its object only while the object is wide enough for them.</summary>
public sealed class RoomyParts : Component
{
    public SceneObject[] Parts = [];

    /// <summary>How wide the object must be.</summary>
    public float Width;

    protected override void OnActivate() => OnResize();

    protected override void OnResize()
    {
        foreach (var part in Parts)
            part.Active = Transform.Size.X >= Width;
    }
}
