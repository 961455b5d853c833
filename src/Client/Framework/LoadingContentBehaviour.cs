using System.Collections;
using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>The overlay that covers the screen while the game starts or changes scenes, with one bar for all stages.</summary>
public class LoadingContentBehaviour : Component
{
    public const string NORMAL_LOADING = "LoadingContent";

    private static LoadingContentBehaviour? _Singleton;
    private static string _SingletonPath = "";

    private LoadingStage?[] _Stages = [];
    private bool _IsShow;
    private bool _IsReady;

    /// <summary>Whether an overlay covers the screen.</summary>
    public static bool IsEnable => _Singleton is { IsActive: true };

    /// <summary>Whether the overlay is on its way out.</summary>
    internal static bool IsLeaving => _Singleton is { IsActive: true, _IsShow: false };

    /// <summary>Whether the overlay is to cover the screen.</summary>
    protected bool IsWanted => _IsShow;

    /// <summary>The progress over all stages, asked for or not.</summary>
    public float Progress => _Stages.Length == 0 ? 1 : _Stages.Sum(s => s?.ShownProgress ?? 0) / _Stages.Length;

    /// <summary>Shows the overlay; one that is up already is taken as it is.</summary>
    public static LoadingContentBehaviour Create(int stageCount, SceneId? nextScene = null, string? loadingContentPath = null)
    {
        if (_Singleton.IsAlive() && _Singleton._IsShow)
            return _Singleton;
        var path = string.IsNullOrEmpty(loadingContentPath) ? NORMAL_LOADING : loadingContentPath;
        if (_Singleton.IsAlive() && _SingletonPath != path)
            _Singleton.Owner.Destroy();
        if (!_Singleton.IsAlive())
            _Singleton = Make(path);

        _SingletonPath = path;
        _Singleton._IsShow = true;
        _Singleton._Stages = new LoadingStage?[stageCount];
        _Singleton._Show(nextScene, () => _Singleton._IsReady = GameClock.IsHurried = true);
        return _Singleton;
    }

    /// <summary>Waits until the overlay covers the screen.</summary>
    public IEnumerator Ready()
    {
        while (!_IsReady)
            yield return null;
    }

    /// <summary>The next free stage of the bar.</summary>
    public LoadingStage GetStage(string name)
    {
        var stage = new LoadingStage(name);
        var slot = Array.IndexOf(_Stages, null);
        if (slot < 0)
            Log.Info($"StageCount Over: {name}");
        else
            _Stages[slot] = stage;
        return stage;
    }

    public void Hide(Action? onComplete = null)
    {
        _IsShow = _IsReady = GameClock.IsHurried = false;
        _Hide(onComplete);
    }

    protected virtual void _Show(SceneId? nextScene, Action onReady)
    {
        Owner.Active = true;
        onReady();
    }

    protected virtual void _Hide(Action? onComplete)
    {
        Owner.Active = false;
        onComplete?.Invoke();
    }

    protected virtual void _Update() { }

    protected virtual void _Unload() { }

    protected override void OnFrame()
    {
        if (_IsShow)
            _Update();
    }

    protected override void OnDestroy()
    {
        GameClock.IsHurried = false;
        _Unload();
    }

    private static LoadingContentBehaviour Make(string path)
    {
        var overlay = Resources.Load<SceneObject>(path)?.CloneTemplate();
        overlay?.MoveTo(Scene.Persistent, keepPlace: false);
        return overlay?.Get<LoadingContentBehaviour>()
            ?? throw new InvalidOperationException($"{path}: LoadingContentBehaviour not found!");
    }
}
