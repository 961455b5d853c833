using System.Collections;

namespace RvAppBase;

/// <summary>
/// Carries a view. The topmost view of a scene is its root: once a frame, if a refresh was asked for, it sends off
/// the queued sounds, starts timers and has every view show its model.
/// </summary>
public sealed class ViewMono : ScriptMono
{
    private static readonly List<TimerModel> _ActiveTimerList = [];
    private static List<Action> _RefreshCallBack = [];
    private static ViewMono? _Singleton;
    private static bool _IsRefresh;
    private static bool _IsBgmChange;
    private static SoundModel? _BgmPath;
    private static float _BgmVolume = 1;
    private static float _SeVolume = 1;
    private static float _VoiceVolume = 1;
    private static float _MovieVolume = 1;

    /// <summary>The view model's class, unless it is the one that the view is written for.</summary>
    public string ViewModelName = "";

    [NotCloned]
    private Type? _viewModelType;
    [NotCloned]
    private Dictionary<string, SceneObject>? _elements;
    [NotCloned]
    private ViewMono[] _topViews = [];
    [NotCloned]
    private int _InstanceCount = -1;

    /// <summary>Told of every tap that a view model handles, for the crash report's trail.</summary>
    public static Action<string>? OnTap { get; set; }

    /// <summary>Refreshes wait until the scene has loaded what it needs.</summary>
    public static bool CanRefresh { get; set; }

    /// <summary>Grows with every view that starts or ends.</summary>
    public static int InstanceCount { get; private set; }

    public static ControllerInterface? CurrentController { get; set; }

    public static List<SoundModel?> SePathList { get; } = [];

    public static List<SoundModel?> VoicePathList { get; } = [];

    public static List<TimerModel> TimerList { get; } = [];

    /// <summary>How many timers run or are about to.</summary>
    internal static int TimerCount => _ActiveTimerList.Concat(TimerList).Count(timer => timer.IsDue);

    /// <summary>Whether something waits for a timer that was made in a frame or later.</summary>
    internal static bool AwaitsTimerSince(int frame) => _ActiveTimerList.Concat(TimerList).Any(timer => timer.IsAwaited && timer.MadeIn >= frame);

    public static float BgmVolume { get; set; } = 1;

    public static float SeVolume { get; set; } = 1;

    public static float VoiceVolume { get; set; } = 1;

    public static float MovieVolume { get; set; } = 1;

    /// <summary>The music that the next refresh starts; none ends it.</summary>
    public static SoundModel? BgmPath
    {
        get => _BgmPath;
        set
        {
            _BgmPath = value;
            _IsBgmChange = true;
        }
    }

    [field: NotCloned]
    public ViewBase? View { get; private set; }

    /// <summary>Set once the view has been given its model.</summary>
    public bool IsInited { get; set; }

    public Type ViewModelType => _viewModelType ??= (ViewModelName == "" ? ModelOf(ViewType) : ScriptTypes.Find(ViewModelName))
        ?? throw new InvalidOperationException($"ViewModelType is null --> {Name}, ({ViewModelName})");

    /// <summary>The view's class. That of a list is open: it is closed with the view model of the list's panels.</summary>
    private Type ViewType
    {
        get
        {
            var type = ScriptType ?? throw new InvalidOperationException($"{Name}: there is no view '{ScriptName}'.");
            if (!type.IsGenericTypeDefinition)
                return type;
            var panel = Owner.GetBelow<IPanelOwner>(withInactive: true).FirstOrDefault()?.PanelTemplate.OrNull()?.Get<ViewMono>()
                ?? throw new InvalidOperationException($"{Name}: the panels of {ScriptName} have no view model.");
            return type.MakeGenericType(panel.ViewModelType);
        }
    }

    /// <summary>Has every view show what changed, in the root's next frame. The only way to update the scene.</summary>
    public static void RefreshAll(Action? callback = null)
    {
        if (callback is not null)
            _RefreshCallBack.Add(callback);
        _IsRefresh |= CanRefresh;
    }

    /// <summary>The nearest views on each branch from an object downwards, switched off ones included.</summary>
    public static IEnumerable<ViewMono> Nearest(SceneObject from) =>
        from.Get<ViewMono>() is { View: not null } view ? [view] : from.Children.ToArray().SelectMany(Nearest);

    /// <summary>Whether the view is made for view models of a class.</summary>
    public bool CanShow(Type model) => ViewModelName == "" ? model.IsAssignableTo(ViewModelType) : model == ViewModelType;

    /// <summary>Binds a view that was made from a template while the scene runs.</summary>
    public void InstantiateAfterBind(ViewModelBase? model)
    {
        foreach (var view in Owner.GetBelow<ViewMono>(withInactive: true))
        {
            if (view.View is null)
                view._Init();
        }
        if (model is not null)
            Reload(model);
        View!._Awake(model);
        foreach (var view in Owner.GetBelow<ViewMono>(withInactive: true).Where(v => !v.IsInited))
        {
            view.View!._Awake(null);
            ControllerMono.AddInitedList(view.Owner);
        }
        View.Refresh(isForce: true);
    }

    /// <summary>Releases what the view, the views bound below it and the model's assets hold.</summary>
    public void Unload()
    {
        if (View is not { } view)
            return;
        view.Unload();
        if (view.Model is not { } model)
            return;
        foreach (var field in model.GetType().GetFields())
        {
            if (!field.IsDefined(typeof(BindAttribute), false) && FindElement(field.Name) is { } target && target != Owner)
                target.Get<ViewMono>()?.Unload();
            if (field.GetValue(model) is IUnloadable asset)
                asset.Unload();
        }
    }

    /// <summary>Lets go of the model and of all that it holds, until the view is bound again.</summary>
    public void Release()
    {
        Unload();
        View?.ForgetModel();
    }

    internal void _Init()
    {
        if (ScriptName == "")
            ScriptName = nameof(ViewBase);
        View = Activator.CreateInstance(ViewType) as ViewBase ?? throw new InvalidOperationException($"{Name}:{ScriptType} is not ViewBase!");
        View._Init(this);
        if (_Singleton.IsAlive() || Owner.Parent?.GetAbove<ViewMono>() is not null)
            return;
        _Singleton = this;
        DebugTimer.End($"ChangeScene: {Scene.Active.Name}");
    }

    /// <summary>
    /// The object that shows an element: the one of its name, or for "OkButton_State" that named before the ending.
    /// Objects inside a view further down belong to that view.
    /// </summary>
    internal SceneObject? FindElement(string name)
    {
        _elements ??= CollectElements();
        if (_elements.TryGetValue(name, out var found))
            return found;
        var ending = name.EndsWith("_ViewState", StringComparison.Ordinal) ? "_ViewState" : name.EndsWith("_State", StringComparison.Ordinal) ? "_State" : null;
        return ending is null ? null : _elements.GetValueOrDefault(name[..^ending.Length]);
    }

    protected override void OnStart()
    {
        InstanceCount++;
        // Refreshes have passed it by until now.
        RefreshAll();
    }

    protected override void OnFrame()
    {
        if (_IsRefresh && _Singleton == this)
            RefreshScene();
        View?.Update();
    }

    protected override void OnStep() => View?.FixedUpdate();

    protected override void OnDestroy()
    {
        InstanceCount++;
        if (_Singleton != this)
            return;
        (_Singleton, _IsRefresh, CanRefresh) = (null, false, false);
        _ActiveTimerList.ForEach(t => t.IsActive = false);
    }

    private static Type? ModelOf(Type? view) =>
        view is null ? null
        : view.IsGenericType && view.GetGenericTypeDefinition() == typeof(ViewBase<>) ? view.GetGenericArguments()[0]
        : ModelOf(view.BaseType);

    private static void PlaySounds()
    {
        if (_IsBgmChange)
        {
            _IsBgmChange = false;
            if (_BgmPath is null || _BgmPath != SoundManager.BgmPath || !_BgmPath.IsPlaying || _BgmPath.IsPlayForce)
                SoundManager.Play(_BgmPath, SoundManager.Types.BGM);
        }
        Play(SePathList, SoundManager.Types.SE);
        Play(VoicePathList, SoundManager.Types.Voice);
        SetVolume(ref _BgmVolume, BgmVolume, v => SoundManager.SetVolume(SoundManager.Types.BGM, v));
        SetVolume(ref _SeVolume, SeVolume, v => SoundManager.SetVolume(SoundManager.Types.SE, v));
        SetVolume(ref _VoiceVolume, VoiceVolume, v => SoundManager.SetVolume(SoundManager.Types.Voice, v));
        SetVolume(ref _MovieVolume, MovieVolume, UIVideo.SetVolume);
    }

    private static void Play(List<SoundModel?> queue, SoundManager.Types type)
    {
        foreach (var sound in queue)
            SoundManager.Play(sound, type);
        queue.Clear();
    }

    private static void SetVolume(ref float applied, float wanted, Action<float> apply)
    {
        if (applied == wanted)
            return;
        applied = wanted;
        apply(wanted);
    }

    private static IEnumerator Run(TimerModel timer)
    {
        _ActiveTimerList.Add(timer);
        for (var elapsed = 0f; timer.IsDue; elapsed += GameClock.FrameTime)
        {
            timer.CurrentTime.Value = timer.Time - elapsed;
            if (elapsed > timer.Time)
            {
                timer.OnComplete?.Invoke(timer);
                break;
            }
            yield return null;
        }
        _ActiveTimerList.Remove(timer);
        RefreshAll();
    }

    /// <summary>Has a model that was shown before show its assets again, with those of its parts that the views below show.</summary>
    private void Reload(ViewModelBase model)
    {
        foreach (var field in model.GetType().GetFields())
        {
            switch (field.GetValue(model))
            {
                case Asset asset:
                    asset.Reload();
                    break;
                case ViewModelBase part when !field.IsDefined(typeof(BindAttribute), false) && FindElement(field.Name) is { } target && target != Owner:
                    target.Get<ViewMono>()?.Reload(part);
                    break;
            }
        }
    }

    private void RefreshScene()
    {
        PlaySounds();
        foreach (var timer in TimerList)
            Routines.Start(Run(timer));
        TimerList.Clear();

        _IsRefresh = false;
        if (_InstanceCount != InstanceCount)
        {
            _InstanceCount = InstanceCount;
            _topViews = [.. Scene.Active.Roots.ToArray().SelectMany(Nearest)];
        }
        foreach (var view in _topViews)
            GameLoop.Guard(view, () => view.View?.Refresh());

        // Callbacks that are registered by these wait for the next refresh.
        var callbacks = _RefreshCallBack;
        _RefreshCallBack = [];
        foreach (var callback in callbacks)
            GameLoop.Guard(this, callback);
    }

    private Dictionary<string, SceneObject> CollectElements()
    {
        var elements = new Dictionary<string, SceneObject>();
        Collect(Owner);
        return elements;

        void Collect(SceneObject from)
        {
            foreach (var child in from.Children)
            {
                elements.TryAdd(child.Name, child);
                foreach (var name in child.Get<ElementNames>()?.Names ?? [])
                    elements[name] = child;
                if (child.Get<ViewMono>() is null)
                    Collect(child);
            }
        }
    }
}

/// <summary>Makes its entries' panels from a template.</summary>
public interface IPanelOwner
{
    SceneObject? PanelTemplate { get; }
}

/// <summary>Names by hand the elements that an object shows, where the rule of names does not fit.</summary>
public sealed class ElementNames : Component
{
    public string[] Names = [];
}
