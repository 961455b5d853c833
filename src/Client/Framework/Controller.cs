using Clubroom.Client.Platform;

namespace RvAppBase;

/// <summary>Whether a controller's action is due.</summary>
public enum ControllerAction
{
    None = 0,
    Start = 1,
}

/// <summary>What every screen's controller has in common: its arguments, its asset and its end.</summary>
public abstract class ControllerInterface
{
    private readonly List<SoundModel> _SoundList = [];
    private object? _Args;
    private ControllerAction _ActionState;
    private bool _IsActionEnd;
    private bool _IsUnload;

    /// <summary>The asset that the controller's screen is loaded from.</summary>
    public Asset? LoadPath
    {
        get;
        set
        {
            field = value;
            IsChange = true;
        }
    }

    /// <summary>Arguments or asset changed since the view last looked.</summary>
    public bool IsChange { get; set; }

    /// <summary>Runs when the controller ends.</summary>
    public Action? OnActionEnd { get; set; }

    internal object? PendingArgs => _Args;

    /// <summary>Whether the controller's object still stands in the scene.</summary>
    internal bool IsAlive => _ControllerBase is { IsAlive: true };

    /// <summary>Grows whenever the action begins or ends: what one action has started ends before the next.</summary>
    internal int Turn { get; private set; }

    protected ControllerBase? _ControllerBase { get; private set; }

    /// <summary>The asset of a part that many screens share: it is loaded when the part is first given something to do.</summary>
    protected virtual string? _SharedPath => null;

    /// <summary>Remembers a sound that the controller loaded, to release it at the end.</summary>
    public void _AddSound(SoundModel sound) => _SoundList.Add(sound);

    /// <summary>Hands over arguments; the next refresh runs the action with them, once.</summary>
    internal void _SetArgs(object? args)
    {
        if (args is ControllerInterface other)
        {
            (_Args, _ActionState) = (other._Args, other._ActionState);
            other._ActionState = ControllerAction.None;
        }
        else
        {
            (_Args, _ActionState) = (args, ControllerAction.Start);
            if (_SharedPath is { } path && LoadPath?.Path is null)
                LoadPath = path;
        }
        IsChange = true;
        InputInterfaceBase.GoOn();
        ViewMono.RefreshAll();
    }

    /// <summary>Runs the action if it is due.</summary>
    internal void _Awake()
    {
        if (_ActionState != ControllerAction.Start)
            return;
        if (_ControllerBase is null)
            throw new InvalidOperationException($"NoInitialized {GetType().Name}");
        _ActionState = ControllerAction.None;
        _ControllerBase.Awake(_Args);
    }

    /// <summary>Takes the place of another controller of the same kind.</summary>
    internal void _Replace(ControllerInterface other)
    {
        _SetArgs(other);
        LoadPath = other.LoadPath;
        OnActionEnd = other.OnActionEnd ?? OnActionEnd;
    }

    internal virtual void _Init(ControllerBase host) => _ControllerBase = host;

    /// <summary>Runs the screen's own action; a linker of another type than the screen's counts as none.</summary>
    internal abstract void Run(ViewModelBase viewModel, object? linker);

    internal void Begin()
    {
        _IsActionEnd = _IsUnload = false;
        Turn++;
    }

    /// <summary>
    /// Releases sounds, view, timers and back actions. Without an asset of its own, the controller leaves what still plays loaded.
    /// </summary>
    internal void _Unload()
    {
        if (_IsUnload)
            return;
        _IsUnload = true;
        Turn++;
        ForgetBackActions();
        foreach (var same in _SoundList.GroupBy(sound => sound))
        {
            var staysLoaded = LoadPath is null && same.Key.IsPlaying;
            foreach (var sound in same.Skip(staysLoaded ? 1 : 0))
                sound.Unload();
        }
        _SoundList.Clear();
        _ControllerBase?.View?.Unload();
    }

    /// <summary>Ends the controller: releases what it holds, then tells whoever opened it.</summary>
    protected internal void _ActionEnd()
    {
        if (_IsActionEnd)
            return;
        _IsActionEnd = true;
        _Unload();
        if (LoadPath is { } path)
        {
            // What stands on the screen that goes, goes along.
            foreach (var below in _ControllerBase?.Below() ?? [])
                below._Unload();
            path.Unload();
        }
        OnActionEnd?.Invoke();
    }

    private protected abstract void ForgetBackActions();
}

/// <summary>The services that every controller works with.</summary>
/// <typeparam name="T">The screen's view model.</typeparam>
public abstract class ControllerInterface<T> : ControllerInterface where T : ViewModelBase
{
    protected InputInterface _Input { get; } = new();

    protected OSEventInterface _OSEvent { get; } = new();

    protected SoundInterface _Sound { get; } = new();

    protected LocalDataInterface _LocalData { get; } = new();

    protected static SceneId _CurrentScene => SceneId.GetCurrentScene;

    /// <summary>Starts a timer that ends, at the latest, with the controller or when its action begins anew.</summary>
    protected TimerModel _Timer
    {
        set
        {
            value.BelongTo(this);
            ViewMono.TimerList.Add(value);
        }
    }

    protected static bool IsMaintenance => FlagManager.IsMaintenance;

    protected static bool IsHardMaintenance => FlagManager.IsHardMaintenance;

    protected static DateTime _GetServerTime => ControllerBase.GetClockTimer().Now;

    protected static T2[] _MasterLoad<T2>() where T2 : class => MasterManager.GetTable<T2>();

    /// <summary>Brings all master tables up to date.</summary>
    protected void _InitMaster(Action onComplete) => ControllerBase.MasterDownload(ThenRefresh(onComplete));

    /// <summary>Starts the services that a fresh phone puts off until the title.</summary>
    protected void _InitGame(Action onComplete) => _ControllerBase!._InitGameService(ThenRefresh(onComplete));

    /// <summary>
    /// Calls the server. What its answer says about the player's status and missions shows by itself.
    /// </summary>
    /// <param name="onError">Answers the server's refusals with these codes, or all if none is named; any other error opens the common popup.</param>
    protected void _Api<TContents>(IRequest<ResponseSchema<TContents>> request, Action<TContents, ServerInfo>? onSuccess, Action<RvbExceptionModel>? onError = null, params ulong[] codes)
        where TContents : class => _ControllerBase!.Api(request, onSuccess, onError, codes);

    protected static void _ShowForceApiLoading() => ControllerBase.ShowForceApiLoading();

    protected static void _HideApiLoading() => ControllerBase.HideApiLoading();

    protected static void _ReBoot() => ControllerBase.ReBoot();

    protected static bool _IsChangeDay(string dateTime) => ControllerBase._IsChangeDay(dateTime);

    protected static void _ChangeScene(SceneId scene, object? linker = null, string? loadingContentPath = null) =>
        ControllerBase.ChangeScene(scene, linker, false, loadingContentPath);

    protected static void _ChangeScene(NextSceneData next) => _ChangeScene(next.TargetSceneId, next.TargetSceneLinker);

    protected static RecentMaintenanceModel _GetRecentMaintenanceInfo() => ControllerBase.GetRecentMaintenanceInfo();

    protected void _ShowScene(Action? callback = null, bool isSync = false, Func<bool>? hideLoading = null) =>
        _ControllerBase!.ShowScene(callback, isSync, hideLoading);

    private protected override void ForgetBackActions() => _OSEvent.AndroidBackKey.Forget();

    private static Action ThenRefresh(Action onComplete) => () =>
    {
        onComplete();
        ViewMono.RefreshAll();
    };
}

/// <summary>A controller that needs nothing but its view model.</summary>
public abstract class Controller<T> : ControllerInterface<T> where T : ViewModelBase
{
    /// <summary>Set by the screen around it to start the controller with the next refresh.</summary>
    public ControllerAction ActionArgs { set => _SetArgs(null); }

    internal override void Run(ViewModelBase viewModel, object? linker) => _Action((T)viewModel);

    protected virtual void _Action(T viewModel) { }
}

/// <summary>A controller that is handed a linker model by whoever opens it.</summary>
public abstract class Controller<T, ARGS> : ControllerInterface<T> where T : ViewModelBase where ARGS : class
{
    /// <summary>Set by the screen around it to start the controller with the next refresh.</summary>
    public ARGS? ActionArgs { set => _SetArgs(value); }

    internal override void Run(ViewModelBase viewModel, object? linker) => _Action((T)viewModel, linker as ARGS);

    protected virtual void _Action(T viewModel, ARGS? args) { }
}
