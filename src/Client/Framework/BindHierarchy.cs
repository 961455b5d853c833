namespace RvAppBase;

/// <summary>Tags an object so that anyone in the scene can find it, wherever it stands.</summary>
public sealed class BindHierarchy : Component
{
    private static BindHierarchy[] _Instances = [];

    public R.Hierarchies Hierarchy;

    public static SceneObject[] GetInstance(R.Hierarchies hierarchy)
    {
        var found = Tagged(hierarchy);
        if (found.Length == 0)
        {
            _Instances = [.. Scene.Active.GetAll<BindHierarchy>()];
            found = Tagged(hierarchy);
        }
        return found;
    }

    /// <summary>Hands something to every tagged controller of a type and starts it.</summary>
    public static void Action<T>(R.Hierarchies hierarchy, Action<T> callback) where T : ControllerInterface
    {
        foreach (var target in GetInstance(hierarchy))
        {
            var mono = target.Get<ControllerMono>() ?? target.Get<SerializeLoader>()?.ControllerMono;
            if (mono is { Controller: null })
                ControllerMono.Init();
            if (mono?.Controller?.Interface is not T controller || controller.GetType() != typeof(T))
                continue;
            callback(controller);
            controller._Awake();
        }
    }

    private static SceneObject[] Tagged(R.Hierarchies hierarchy) =>
        [.. _Instances.Where(t => t.IsAlive() && t.Hierarchy == hierarchy).Select(t => t.Owner)];
}
