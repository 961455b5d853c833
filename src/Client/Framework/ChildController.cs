namespace RvAppBase;

/// <summary>Starts the controller of a part of the screen when its arguments or its asset changed.</summary>
internal static class ChildController
{
    private static readonly HashSet<SceneObject> Awaited = [];

    /// <summary>Whether a part that has something to do is still being loaded.</summary>
    public static bool IsLoading
    {
        get
        {
            Awaited.RemoveWhere(target => !target.IsAlive() || target.Get<Asset.Loader>() is not { IsLoading: true });
            return Awaited.Count > 0;
        }
    }

    /// <summary>Shows a part that has a place in the scene, wherever that is.</summary>
    public static void Show(ControllerInterface controller, R.Hierarchies place)
    {
        Show(controller, BindHierarchy.GetInstance(place)[0]);
        ViewMono.RefreshAll();
    }

    public static void Show(ControllerInterface controller, SceneObject target)
    {
        if (!controller.IsChange)
            return;
        controller.IsChange = false;
        if (target.Get<SerializeLoader>() is not null)
            controller.LoadPath ??= Asset.Define.Preload;
        controller.IsChange = false;

        if (controller.LoadPath is not { } path)
            controller._Awake();
        else if (path == Asset.Define.Unload)
            Loaded(target)?.Controller?.Interface._ActionEnd();
        else
            Load(controller, path, target);
    }

    private static void Load(ControllerInterface controller, Asset path, SceneObject target)
    {
        Awaited.Add(target);
        path.Attach(target, isSync: false, mono => Start(controller, target, mono, path), showLoading: false);
    }

    private static ControllerMono? Loaded(SceneObject target) =>
        target.Get<Asset.Loader>()?.ControllerMono
        ?? (target.Get<SerializeLoader>() is { IsActive: true } loader ? loader.ControllerMono : null);

    private static void Start(ControllerInterface controller, SceneObject target, ControllerMono? mono, Asset path)
    {
        if (mono is null)
        {
            // The player has been told of a file that can't be had.
            if (target.Get<Asset.Loader>() is { IsLost: true })
                return;
            throw new InvalidOperationException($"{controller.GetType().Name} {path.Path} ControllerMono not found!");
        }
        if (mono.Controller is null)
            ControllerMono.Init();
        mono.Controller!.ReplaceInterface(controller);
        mono.Controller.Interface._Awake();
    }
}
