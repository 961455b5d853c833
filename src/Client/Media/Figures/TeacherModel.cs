namespace RvAppBase;

/// <summary>The teacher, or a student in the teacher's place, who conducts practices and concerts.</summary>
public sealed class TeacherModel
{
    /// <summary>Chooses the teacher if nobody else conducts.</summary>
    public int Gender;

    /// <summary>Who conducts in the teacher's place; below 1 for nobody.</summary>
    public int ConductorAssetId;

    private FigureAtlas?[] _atlases = [];

    public FigureData?[] SkeletonAsset { get; private set; } = [];

    /// <summary>The figure, as long as there is one.</summary>
    public Figure? Skeleton { get; private set; }

    /// <summary>What the teacher can do.</summary>
    public IEnumerable<string> AnimationNames => SkeletonAsset.OfType<FigureData>().SelectMany(data => data.Animations).Select(animation => animation.Name);

    private string[] AtlasPaths => [ConductorAssetId < 1 ? Rpath.SpineTeacher(Gender) : Rpath.SpineConductorAsset(ConductorAssetId), Rpath.SpineConductor()];

    public void LoadAssets(Action? callback)
    {
        var paths = AtlasPaths;
        (_atlases, SkeletonAsset) = (new FigureAtlas?[paths.Length], new FigureData?[1]);
        SrvnTask.Start(
        [
            done => AssetManager.Load<FigureData>(Rpath.SpineConductorAnimation(), true, data => { SkeletonAsset[0] = data; done(); }),
            .. paths.Select((path, i) => (SrvnTask.Action)(done => AssetManager.Load<FigureAtlas>(path, true, atlas => { _atlases[i] = atlas; done(); }))),
        ],
        () => callback?.Invoke());
    }

    public void UnLoadAssets()
    {
        foreach (var path in AtlasPaths.Append(Rpath.SpineConductorAnimation()))
            AssetManager.Unload(path);
    }

    /// <summary>The first animation of a name, and the data that holds it.</summary>
    public (FigureData? Data, FigureAnimation? Animation) GetAnimation(string name) => SkeletonAsset.FindAnimation(name);

    /// <summary>Makes the figure, or makes it anew.</summary>
    public Figure CreateSkeleton(FigureData data, IEnumerable<FigureAtlas?>? extraAtlases = null)
    {
        if (!Skeleton.IsAlive())
        {
            var made = new SceneObject("Teacher");
            Skeleton = made.Add<Figure>();
            made.MoveTo(Scene.Active, keepPlace: false);
        }
        Skeleton.Data = data;
        Skeleton.Rebuild();
        var look = Skeleton.DefaultLook?.Copy() ?? new();
        foreach (var atlas in _atlases.Concat(extraAtlases ?? []).OfType<FigureAtlas>())
            look.Put(atlas);
        Skeleton.Look = look;
        return Skeleton;
    }

    public void DestroySkeleton()
    {
        Skeleton?.Owner.Destroy();
        Skeleton = null;
    }
}
