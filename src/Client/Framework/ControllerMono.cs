namespace RvAppBase;

/// <summary>
/// Carries a controller. The topmost one of a scene is its main component: it gathers all controllers and views
/// of the scene and starts the client.
/// </summary>
public sealed class ControllerMono : ScriptMono
{
    private static ControllerMono? _Main;

    [field: NotCloned]
    public ControllerBase? Controller { get; private set; }

    public bool IsInited { get; set; }

    private bool _IsMain => (!_Main.IsAlive() || _Main == this) && Owner.Parent?.GetAbove<ControllerMono>() is null;

    /// <summary>Gathers controllers and views that were made while the scene runs.</summary>
    public static void Init() => _Main.OrNull()?._Init();

    /// <summary>Leaves an object's controller and view out of later gatherings.</summary>
    public static void AddInitedList(SceneObject target)
    {
        if (target.Get<ControllerMono>() is { } controller)
            controller.IsInited = true;
        if (target.Get<ViewMono>() is { } view)
            view.IsInited = true;
    }

    /// <summary>Releases what every controller of the scene holds.</summary>
    public static void UnloadAll()
    {
        if (!_Main.IsAlive())
            return;
        foreach (var mono in Scene.Active.GetAll<ControllerMono>().ToArray())
            GameLoop.Guard(mono, () => mono.Controller?.Interface._Unload());
    }

    protected override void OnStart() => _Init();

    private void _Init()
    {
        if (!_IsMain)
            return;
        _Main = this;
        var controllers = Scene.Active.GetAll<ControllerMono>().Where(c => !c.IsInited).ToArray();
        var views = Scene.Active.GetAll<ViewMono>().Where(v => !v.IsInited).ToArray();

        foreach (var controller in controllers)
            controller.Controller ??= new ControllerBase(controller);
        foreach (var view in views)
            view._Init();
        foreach (var view in views)
            view.View!._Awake(null);
        foreach (var controller in controllers)
            controller.Controller!.Init(controller == this);

        foreach (var controller in controllers)
            controller.IsInited = true;
        foreach (var view in views)
            view.IsInited = true;
    }
}
