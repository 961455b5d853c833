namespace RvAppBase;

/// <summary>A small figure on a screen: what it wears, what it can do and what it does.</summary>
public sealed class SpineViewModel : ViewModelBase
{
    /// <summary>A new queue waits to be played.</summary>
    public bool IsRefreshAnimation = true;

    public string[]? AtlasPathList;
    public string[]? AnimationPathList;

    /// <summary>Show the figure from its other side.</summary>
    public bool IsFlip;

    /// <summary>Called when loading begins, and when everything has been loaded.</summary>
    public Action? OnStartLoad, OnEndLoad;

    public SpineAnimModel? AnimModel
    {
        get;
        set
        {
            field = value;
            IsRefreshAnimation = true;
        }
    }

    public IEnumerable<SpinePathSet> PathSetList
    {
        set
        {
            AtlasPathList = [.. value.Select(set => set.AtlasPath).Where(path => path != "")];
            AnimationPathList = [.. value.Select(set => set.AnimationPath).Where(path => path != "")];
        }
    }

    public readonly record struct SpinePathSet(string AtlasPath, string AnimationPath);
}

/// <summary>Has a small figure drawn with an effect, whatever it wears.</summary>
public sealed class OverrideShader : Component
{
    public string Shader = Effects.Plain;
}

/// <summary>Dresses and moves the <see cref="SrvnSkeletonAnimation"/> below its object as the model says.</summary>
public sealed class SpineView : ViewBase<SpineViewModel>
{
    private SrvnSkeletonAnimation? _SkeletonAnimation;
    private OverrideShader? _OverrideShader;
    private SpineAnimModel? _SpineAnimModel;
    private string[] _atlasPaths = [];
    private string[] _animationPaths = [];
    private string[] _loaded = [];
    private Material[] _overridden = [];
    private int _lastLoad;
    private int _LoadCount;

    /// <summary>Animations that come with the scene, before those that the model names.</summary>
    public FigureData[] ReceiveAnimationList { get; set; } = [];

    /// <summary>What the figure can do; none without a figure.</summary>
    public SpineModel? SpineModel { get; private set; }

    public override void Unload()
    {
        _lastLoad++;
        Release(_loaded);
        Override([]);
        _SpineAnimModel?.LetGo();
        (_loaded, _atlasPaths, _animationPaths, _SpineAnimModel) = ([], [], [], null);
    }

    protected override void _Start()
    {
        _SkeletonAnimation ??= _Mono.Owner.GetBelow<SrvnSkeletonAnimation>(withInactive: true).FirstOrDefault();
        if (_SkeletonAnimation is not null)
            SpineModel ??= new(_SkeletonAnimation);
    }

    protected override void _OnValueChange()
    {
        if (SpineModel is null || _ViewModel is not { } model)
            return;
        var (atlases, animations) = (Named(model.AtlasPathList), Named(model.AnimationPathList));
        if (!atlases.SequenceEqual(_atlasPaths) || !animations.SequenceEqual(_animationPaths))
            Load(atlases, animations);
        else if (model.IsRefreshAnimation && _LoadCount == 0)
            PlayAnimation();
        SpineModel.Skeleton.Flip(model.IsFlip);
        model.IsRefreshAnimation = false;
        RefreshFieldData();
    }

    private static string[] Named(string[]? paths) => [.. (paths ?? []).Where(path => path != "")];

    /// <summary>Loads everything that the figure needs; what it had until then is released when the new things are there.</summary>
    private void Load(string[] atlasPaths, string[] animationPaths)
    {
        (_atlasPaths, _animationPaths) = (atlasPaths, animationPaths);
        var load = ++_lastLoad;
        if (_LoadCount++ == 0)
            Call(_ViewModel!.OnStartLoad);

        SrvnSkeletonAtlasModel atlases = new();
        var animations = new FigureData?[animationPaths.Length];
        SrvnTask.Start(
        [
            done => SrvnSkeletonAtlasModel.Load(atlasPaths, model => { atlases = model; done(); }),
            .. animationPaths.Select((path, i) => (SrvnTask.Action)(done =>
                AssetManager.Load<FigureData>(path, true, data => { animations[i] = data; done(); }))),
        ],
        () =>
        {
            string[] paths = [.. atlases.Paths, .. animationPaths];
            if (load == _lastLoad)
            {
                Release(_loaded);
                _loaded = paths;
                SpineModel!.Refresh([.. ReceiveAnimationList, .. animations.OfType<FigureData>()], atlases, _ViewModel!.IsFlip);
                Override(_OverrideShader is null ? [] : atlases.All);
                PlayAnimation();
            }
            else
            {
                Release(paths);
            }
            if (--_LoadCount == 0)
                Call(_ViewModel!.OnEndLoad);
        });
    }

    /// <summary>Draws these costumes with the shader of the scene, and all others as they are.</summary>
    private void Override(IEnumerable<FigureAtlas> atlases)
    {
        Array.ForEach(_overridden, material => SpineModel!.Skeleton.RemoveOverrideMaterial(material));
        _overridden = [.. atlases.Select(atlas => atlas.Material)];
        Array.ForEach(_overridden, material => SpineModel!.Skeleton.AddOverrideMaterial(material, new(_OverrideShader!.Shader) { Name = "clone_material" }));
    }

    private void PlayAnimation()
    {
        if (_SpineAnimModel != _ViewModel!.AnimModel)
            _SpineAnimModel?.LetGo();
        _SpineAnimModel = _ViewModel.AnimModel;
        _SpineAnimModel?.Initialize(SpineModel!);
    }

    private static void Release(string[] paths) => Array.ForEach(paths, path => AssetManager.Unload(path));

    private static void Call(Action? callback)
    {
        if (callback is null)
            return;
        callback();
        ViewMono.RefreshAll();
    }
}
