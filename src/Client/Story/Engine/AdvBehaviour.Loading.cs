using System.Collections;
using Clubroom.Client.Story;
using Clubroom.Engine.Window;

namespace RvAppBase.Adv;

/// <summary>Gets a story and all that it shows, and goes to the page where the reader left it.</summary>
public partial class AdvBehaviour
{
    /// <summary>Where everything stands that the story shows, by the paths that its commands name.</summary>
    [NotCloned]
    private Dictionary<string, object?> _PrepareAssetList = [];
    [NotCloned]
    private readonly Dictionary<string, object?> _AfterAssetList = [];

    /// <summary>What the story before has loaded: the next one may need it too.</summary>
    [NotCloned]
    private readonly Dictionary<string, object?> _TakeOverAssetList = [];
    [NotCloned]
    private bool _IsLoadAsset;
    [NotCloned]
    private Routine? _Loading;

    private static string Prologue => Rpath.ScenarioScript((int)Define.Story.StoryType.Main, 1);

    /// <summary>The first story is played before anything can be downloaded: all of it is built in.</summary>
    private bool IsBuiltIn => Model?.Path == Prologue;

    /// <summary>Takes a new story. What both it and the one before show stays loaded.</summary>
    public void Attach(AdvModel? model)
    {
        if (ReferenceEquals(model, Model))
            return;
        if (Model is not null)
        {
            foreach (var (path, asset) in _PrepareAssetList.Concat(_AfterAssetList))
                _TakeOverAssetList.TryAdd(path, asset);
            Unload(isAssetUnload: false);
        }
        Model = model;
        if (model is null)
            return;
        State = States.Awake;
        Reset();
        _Loading = Routines.Start(Load(model));
    }

    /// <summary>A story ends with its scene, also one that nobody has seen yet: of its end, OnDestroy is not told.</summary>
    public override void Destroy()
    {
        base.Destroy();
        _IsEnd = true;
        Stop();
        foreach (var command in _CurrentBlock?.Commands ?? [])
            command.Stop();
        DisposeInstanceManager();
    }

    /// <summary>Ends the story and gives back what it has loaded.</summary>
    /// <param name="isAssetUnload">Whether to give back what its commands show, too.</param>
    public void Unload(bool isAssetUnload)
    {
        Log.Info("<color=yellow>[ADV] Unload</color>");
        App.KeepsAwake = false;
        Stop();
        Complete();
        DisposeInstanceManager();
        if (_IsLoadAsset)
            AssetManager.Unload(PathOf(Model!.Path!));
        _IsLoadAsset = false;
        if (isAssetUnload)
        {
            foreach (var path in _PrepareAssetList.Keys)
                AssetManager.Unload(PathOf(path));
            foreach (var path in _AfterAssetList.Keys)
                AssetManager.Unload(path);
            Model = null;
        }
        _Data = null;
        // What is still on its way must not come to the next story.
        _PrepareAssetList = [];
        _AfterAssetList.Clear();
    }

    /// <summary>An asset that a command has named; none if it could not be had.</summary>
    public T? GetPrepareAsset<T>(string path) where T : class => _PrepareAssetList.GetValueOrDefault(path) as T;

    /// <summary>Loads an asset while the story runs.</summary>
    public void AfterLoad<T>(string assetPath, Action<T> onLoaded) where T : class => AssetManager.Load<T>(assetPath, false, asset =>
    {
        if (!this.IsAlive())
            return;
        _AfterAssetList[assetPath] = asset ?? throw new InvalidDataException($"[ADV]アセットがロードできませんでした ---> {assetPath} ({typeof(T)})");
        onLoaded(asset);
    });

    private void Stop()
    {
        _Loading?.Stop();
        _BlockCoroutine?.Stop();
        _AutoCoroutine?.Stop();
    }

    private void Reset()
    {
        MessageBox.Init();
        IsLock = true;
        App.KeepsAwake = IsAuto;
        (_IsEnd, _SkipEntryWait, CurrentPage) = (false, false, -1);
        _FlagKeyWords.Clear();
        DisposeInstanceManager();
    }

    private string PathOf(string path) => IsBuiltIn ? PathBase.ResourcesAdvAsset(path) : path;

    private IEnumerator Load(AdvModel model)
    {
        // The scene is cleared first.
        yield return null;
        while (!AssetManager.IsInitialized)
        {
            Log.Info("[ADV] AssetManager not Inited");
            yield return null;
        }
        Log.Info("<color=yellow>[ADV] --- AssetLoad Start ---</color>");
        var script = model.Asset;
        if (script is null)
        {
            AssetManager.Load<string>(PathOf(model.Path!), true, text =>
            {
                // Whoever leaves meanwhile gets nothing, and misses nothing.
                script = text;
                if (text is null && this.IsAlive())
                    throw new InvalidDataException($"[ADV] Asset is null --> {model.Path}");
            });
            while (script is null)
                yield return null;
            _IsLoadAsset = true;
        }
        _Data = AdvParser.Parse(script, isResources: IsBuiltIn || model.Asset is not null);
        _Data.CommandAction(command => SerializedObject?.Bind(command));
        yield return Prepare(_Data);
        Begin(model);
    }

    /// <summary>Loads everything that the commands name; what the story before had already is taken over.</summary>
    private IEnumerator Prepare(AdvData data)
    {
        var wanted = new Dictionary<string, Type>();
        data.CommandAction(command =>
        {
            foreach (var (path, type) in command.GetAssetPaths(this))
            {
                if (_TakeOverAssetList.Remove(path, out var taken))
                    _PrepareAssetList[path] = taken;
                else if (!_PrepareAssetList.ContainsKey(path))
                    wanted.TryAdd(path, type);
            }
        });
        var takenOver = _PrepareAssetList.Count;
        foreach (var path in _TakeOverAssetList.Keys)
            AssetManager.Unload(path, isForced: true);
        _TakeOverAssetList.Clear();

        var assets = _PrepareAssetList;
        foreach (var (path, type) in wanted)
            AssetManager.Load(PathOf(path), true, asset => assets[path] = asset, type);
        while (assets.Count < wanted.Count + takenOver)
            yield return null;
        Log.Info($"<color=yellow>[ADV] --- AllAsset : {_PrepareAssetList.Count} LoadAsset : {wanted.Count} TakeOverAsset : {takenOver} ---</color>");
        Log.Info("<color=yellow>[ADV] --- AssetLoad Completed!! ---</color>");
    }

    private void Begin(AdvModel model)
    {
        IsLock = false;
        State = States.Ready;
        model.OnStart?.Invoke();
        IsRecovery = true;
        while (GetBlock(CurrentPage + 1, out var next) is not null && next < model.StartPageNum)
            PassBy();
        Complete();
        IsRecovery = false;
        ExecNext(isForce: false);
        GetInstanceManager<SoundInstanceManager>().BgmPlay();
    }

    /// <summary>Does all that a page does, without showing it.</summary>
    private void PassBy()
    {
        Complete();
        Turn();
        foreach (var command in _CurrentBlock!.Commands)
            command.Init();
    }
}
