/*
 * Builds a controller from its component's script type and, for the scene's main controller, runs
 * the start of the client. ControllerMono creates the hosts of a scene, then calls Init on each
 * and passes true for the main one only. From there each step continues in the callback of the one
 * before: settings, login, services if they are due, and Awake at the end; a step that does not
 * call back stops the chain. The static fields keep the API client, loading overlay, login state
 * and master list across scenes, so later scenes skip what is already done.
 */
using System.Net.NetworkInformation;
using Clubroom.Client.Payment;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>
/// Steers _Auth: None sends a login, Error lets one start pass without a login and falls back to
/// None, Complte goes straight on.
/// </summary>
public enum AuthState
{
    None = 0,
    Error = 1,
    Complte = 2,
}

/// <summary>
/// Hosts one screen controller. The host of a scene's main controller also starts the client: settings, login,
/// the game's services, then the controller's action.
/// </summary>
public sealed partial class ControllerBase
{
    private static LoadingContentBehaviour? _LoadingScene;
    /// <summary>
    /// Argument for the next main controller. Awake hands it over once and clears it.
    /// </summary>
    private static object? _SceneLinker;
    /// <summary>
    /// Set as soon as _InitGameService begins its work, so true means that the services were
    /// started, not that a first launch is under way.
    /// </summary>
    private static bool _IsFirstLaunch;
    internal static ApiClient? _ApiBase;
    private static SceneObject? _TouchEffect;
    private static (string Version, MasterInfoItem[] Tables) _MasterList = ("", []);
    private static bool _IsErrorCatch;

    private readonly ControllerMono _MonoBase;
    private bool _IsMain;

    public ControllerBase(ControllerMono mono)
    {
        _MonoBase = mono;
        // The type must derive from or implement ControllerInterface and have a public
        // parameterless constructor, or creation throws here.
        var type = mono.ScriptType ?? throw new InvalidOperationException($"mono.ScriptType is null --> {mono}, {mono.ScriptName}");
        Interface = Activator.CreateInstance(type) as ControllerInterface ?? throw new InvalidOperationException($"{type} is not ControllerInterface");
        // Comes last, so the controller can already reach itself through the host's Interface.
        Interface._Init(this);
    }

    public static AuthState NowAuthState { get; internal set; }

    /// <summary>Whether the player has been through the tutorial.</summary>
    public static bool IsTutorialClear { get; set; }

    public static bool CanPreLoad { get; private set; }

    /// <summary>False while a scene starts or changes.</summary>
    public static bool IsComponentEnabled { get; internal set; }

    /// <summary>The host of the scene's main controller.</summary>
    public static ControllerBase Main { get; private set; } = null!;

    public ControllerInterface Interface { get; }

    internal bool IsAlive => _MonoBase.IsAlive();

    internal ViewMono? View => _MonoBase.Owner.Get<ViewMono>();

    /// <summary>Lets a waiting controller take over what another of its kind was handed.</summary>
    public void ReplaceInterface(ControllerInterface controller)
    {
        // The types must match exactly; a derived controller is refused as well.
        if (controller.GetType() != Interface.GetType())
            throw new InvalidOperationException($"{Interface.GetType().Name} is {controller.GetType().Name} not much!!");
        if (controller != Interface)
            Interface._Replace(controller);
    }

    /// <summary>The controllers on the objects below.</summary>
    internal IEnumerable<ControllerInterface> Below() => _MonoBase.Owner.GetBelow<ControllerMono>(withInactive: true)
        .Select(mono => mono.Controller?.Interface).OfType<ControllerInterface>();

    /// <summary>Starts the host; for a scene's main controller, everything it needs first.</summary>
    internal void Init(bool isMain)
    {
        _IsMain = isMain;
        if (!isMain)
            return;

        // Measures only until Init returns; callbacks that arrive later are not counted.
        using var timer = new DebugTimer.Scope($"[ControllerMono]{Interface.GetType()}._Init");
        Main = this;
        // Writing the flag directly also cancels a tap's self-ending lock, so this one stands
        // until somebody writes to it again.
        InputInterfaceBase.InputLock = true;
        (CanPreLoad, IsComponentEnabled) = (true, false);
        RvbKeyInputManager.Init();
        FirebaseManager.Init(this);
        if (!_IsFirstLaunch)
        {
            AssetManager.Init(OnAssetError);
            RvbExceptionManager.SetUpReceiver(_OnDefaultException);
        }
        // The effect lives in the persistent scene and outlasts scene changes, so it is cloned
        // only when no living one exists.
        if (!_TouchEffect.IsAlive())
            (_TouchEffect = Resources.Load<SceneObject>("TouchEffect")?.CloneTemplate())?.MoveTo(Scene.Persistent, keepPlace: false);
        IsTutorialClear = new LocalDataInterface().Load(LocalDataKeys.TutorialClear, false);
        if (SceneId.GetCurrentScene == R.Scenes.ApiError)
        {
            // It must stand even when the settings or the server are what failed.
            Awake();
            return;
        }
        ProjectSetting.Init(() =>
        {
            // Has to wait for the settings, because the path of the sound comes from them.
            OSEventInterface.LoadBackActionSe();
            // Must exist before _Auth, which asks it for a loading stage and would otherwise
            // report to a dummy.
            _LoadingScene = LoadingContentBehaviour.Create(4);
            _Auth(OnAuth);
        });
    }

    /// <summary>Hands the controller its view model and linker and runs its action.</summary>
    internal void Awake(object? args = null)
    {
        if (View is not { View: { } view } mono)
            return;
        Interface.Begin();
        // Arguments serve as the view model only if their type is exactly the view's model type.
        // Otherwise the view gets null here, and the arguments still reach the controller as
        // linker.
        var model = args is not null && args.GetType() == mono.ViewModelType ? args : null;
        var linker = args;
        // For the main controller a waiting scene linker takes precedence over args.
        if (_IsMain && _SceneLinker is not null)
            (linker, _SceneLinker) = (_SceneLinker, null);

        ViewMono.CurrentController = Interface;
        Interface.Run(view.GetViewModel(model), linker);
        FirebaseManager.SendCustomCrashReportLog($"_Action: {Interface.GetType().Name}");
        ViewMono.RefreshAll();
    }

    /// <summary>The services that need a login: analytics, catalogs, master list and payment. Once per run.</summary>
    internal void _InitGameService(Action onComplete)
    {
        if (_IsFirstLaunch)
        {
            onComplete();
            return;
        }
        // Set before the work starts, so that a second call cannot start the services twice.
        _IsFirstLaunch = true;
        Srvn.SrvnQueue.Start(new([_FirebaseRegister, next => Srvn.SrvnTask.Start([done => _ResourceManagerInit(done), done => PaymentService.Init(done)], next)]), onComplete);
    }

    private static void OnAssetError() => RvbExceptionManager.ThrowException(
        NetworkInterface.GetIsNetworkAvailable() ? RvbExceptionCode.AssetLoadException : RvbExceptionCode.ApiException,
        RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE,
        RvbExceptionManager.CreateDebugModel("アセットの取得に失敗しました"));

    /// <summary>
    /// Callers may report progress without checking whether an overlay or a stage of that name
    /// exists.
    /// </summary>
    private static LoadingStage _GetLoadingStage(string name) =>
        _LoadingScene?.GetStage(name) ?? new LoadingStage($"{name}_Dummy");

    /// <param name="callback">Told whether there was nothing to log in for.</param>
    private static void _Auth(Action<bool> callback)
    {
        _ApiBase ??= new ApiClient(ProjectSetting.GetAppKey, ProjectSetting.GetApiUrl);
        // The client is reused across scenes, so the callback is replaced each time; otherwise a
        // login would wake the host of an earlier scene.
        _ApiBase.OnLoginComplete = () => callback(false);
        switch (NowAuthState)
        {
            case AuthState.Complte:
                callback(true);
                break;
            case AuthState.Error:
                // Only this start goes on without a login; the next main controller finds None and
                // tries again.
                NowAuthState = AuthState.None;
                callback(true);
                break;
            default:
                _ApiBase.Auth(_GetLoadingStage("AuthLogin"));
                break;
        }
    }

    private static void _ResourceManagerInit(Action next)
    {
        var stage = _GetLoadingStage("AssetInfoInitialize");
        var host = FlagManager.IsReview ? ApiClient.ResourcePath : ProjectSetting.GetAssetUrl;
        // Two separate requests fill these two, in either order. SetAssetInfo needs both, so it
        // runs as the completion of their inner group.
        Bundle? catalog = null;
        string? rawCatalog = null;
        var (loaded, isFailed) = (0, false);

        MasterManager.Init(ProjectSetting.GetAppKey, host);
        // Four ticks fill the stage: master list, catalog, raw info and the one made right after
        // the start. With a current master list the bar stands at 0.25 at once, then 0.5, and the
        // two answers bring 0.75 and 1.
        void Tick() => stage.Progress = ++loaded * 0.25f;
        void Fail(ulong code, ApiErrorModel error)
        {
            // The three calls fail together; the player needs to be told once.
            if (isFailed)
                return;
            // A failed request never calls its done, so the stage stays open and next does not
            // run.
            isFailed = true;
            RvbExceptionManager.ThrowException(code, RvbExceptionMessage.API_ERROR_MESSAGE, error);
        }

        Srvn.SrvnTask.Start(
        [
            done => LoadMasterList(() => { Tick(); done(); }, Fail),
            done => Srvn.SrvnTask.Start(
            [
                DebugTimer.Time("AssetInfo Get", loadedCatalog => _ApiBase!.Send(new AssetInfoGet(), (AssetInfoSchema answer) => { catalog = Bundle.Open(answer.Catalog, 0); Tick(); loadedCatalog(); },
                    error => Fail(RvbExceptionCode.AssetInfoLoadException, error))),
                DebugTimer.Time("Raw Get", loadedCatalog => _ApiBase!.Send(new RawInfoGet(), (RawInfoSchema answer) => { rawCatalog = answer.contents; Tick(); loadedCatalog(); },
                    error => Fail(RvbExceptionCode.RawInfoLoadException, error))),
            ],
            () => AssetManager.SetAssetInfo(host, catalog!, rawCatalog!, done)),
        ],
        () =>
        {
            stage.Done();
            next();
        });
        Tick();
    }

    private static void LoadMasterList(Action done, Action<ulong, ApiErrorModel> fail)
    {
        // Either check is enough to skip the request: the manager's list is current, or the list
        // kept here has the server's resource version.
        if (MasterManager.IsListCurrent || _MasterList.Version == ServerVersions.Get()?.resource)
        {
            done();
            return;
        }
        _ApiBase!.Send(new MasterListGet(), (MasterListSchema answer) =>
        {
            // The version is read when the answer arrives, not when the request was sent.
            _MasterList = (ServerVersions.Get()?.resource ?? "", answer.contents!.masters);
            done();
        }, error => fail(RvbExceptionCode.MasterLoadException, error));
    }

    private void _FirebaseRegister(Action next)
    {
        // Login counts as complete only from here. A start that skips the services does not pass
        // this point.
        NowAuthState = AuthState.Complte;
        FirebaseManager.SetCrashlyticsUserId(ApiClient.UserId);
        FirebaseManager.Regist(next);
    }

    /// <summary>
    /// With the tutorial unfinished and no services started, a new login leads straight to Awake.
    /// With the tutorial finished, the same login runs the services first.
    /// </summary>
    private void OnAuth(bool wasLoggedIn)
    {
        if (!wasLoggedIn)
            PlayerChange.NoteLogin(ApiClient.UserId);
        // A fresh phone shows its title first: services and downloads follow from there.
        if (wasLoggedIn || (!_IsFirstLaunch && !IsTutorialClear))
            Awake();
        else
            _InitGameService(() => Awake());
    }
}
