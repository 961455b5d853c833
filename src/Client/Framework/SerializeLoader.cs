namespace RvAppBase;

/// <summary>Holds a part of a screen as a template and makes it only when it is first needed.</summary>
public sealed class SerializeLoader : Component
{
    /// <summary>The template: a switched-off object of the scene, or one loaded by path.</summary>
    public SceneObject SourceObj = null!;

    [NotCloned]
    private SceneObject? _CloneObj;

    public new bool IsActive => _CloneObj.IsAlive();

    public SceneObject CloneObj
    {
        get
        {
            if (_CloneObj.IsAlive())
                return _CloneObj;
            _CloneObj = SourceObj.Clone(Owner);
            _CloneObj.Name = SourceObj.Name;
            _CloneObj.Active = true;
            return _CloneObj;
        }
    }

    public ControllerMono? ControllerMono => CloneObj.Get<ControllerMono>();

    public void Unload()
    {
        _CloneObj?.Destroy();
        _CloneObj = null;
    }
}
