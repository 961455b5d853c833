using System.Collections;
using Clubroom.Client.Media.Animation;

namespace RvAppBase;

// Changing to a scene behind the loading overlay, and showing it once it has what it needs.
public sealed partial class ControllerBase
{
    private static Routine? _changing;
    private static Routine? _showing;
    private static int _changes;

    /// <summary>Goes to another scene. A change under way gives way to this one.</summary>
    public static void ChangeScene(SceneId scene, object? linker = null, bool isReboot = false, string? loadingContentPath = null)
    {
        _changing?.Stop();
        _showing?.Stop();
        _changes++;
        DebugTimer.Start($"ChangeScene: {scene.Name}");
        _changing = Routines.Start(Change(scene, linker, isReboot, loadingContentPath));
    }

    /// <summary>How often the game has begun anew. What was under way before that has nobody left to go on for.</summary>
    internal static int Beginnings { get; private set; }

    /// <summary>Starts the game anew from the boot scene.</summary>
    public static void ReBoot()
    {
        Beginnings++;
        _IsFirstLaunch = false;
        ServerVersions.Set(null);
        NowAuthState = AuthState.None;
        _RecentMaintenanceInfo = null;
        ChangeScene(R.Scenes.Boot, isReboot: true);
    }

    /// <summary>Uncovers a scene that has no controller to wait for.</summary>
    public static void Uncover()
    {
        _LoadingScene?.Hide();
        _LoadingScene = null;
        InputInterfaceBase.InputLock = false;
    }

    /// <summary>Uncovers the scene once sounds, assets and calls have arrived, then lets the player act.</summary>
    /// <param name="isSync">Load assets at once until then.</param>
    /// <param name="hideLoading">Keeps the overlay up while it answers true.</param>
    public void ShowScene(Action? callback, bool isSync, Func<bool>? hideLoading)
    {
        if (_IsMain)
        {
            _showing = Routines.Start(Show(_showing, callback, isSync, hideLoading));
            return;
        }
        InputInterfaceBase.InputLock = false;
        callback?.Invoke();
        ViewMono.RefreshAll();
    }

    private static IEnumerator Change(SceneId scene, object? linker, bool isReboot, string? loadingContentPath)
    {
        InputInterfaceBase.InputLock = true;
        _LoadingScene = LoadingContentBehaviour.Create(3, scene, loadingContentPath);
        var unload = _LoadingScene.GetStage("Unload");
        var controllerUnload = unload.GetSubStage("ControllerUnload");
        var changeEmptyScene = unload.GetSubStage("ChangeEmptyScene");
        var unloadAsset = unload.GetSubStage("UnloadAsset");
        yield return _LoadingScene.Ready();

        OSEventInterface.ClearSceneEvent();
        ControllerMono.UnloadAll();
        controllerUnload.Done();
        yield return null;

        Scene.Load(R.Scenes.Empty.Name);
        changeEmptyScene.Done();
        yield return null;

        // Any sooner, what still stands would start its animations anew, and go on from their ends in the next scene.
        AnimationManager.Reset();
        PopupView.ResetPopup();
        AnimationExtensions.Reset();
        SoundModel.ResetLoadingCount();
        MovieModel.ResetLoadingCount();
        MasterManager.ClearCache();
        yield return AssetManager.UnloadAll(isReboot, scene.Path);
        // Until here, files of the old scene could still fail. The next error belongs to the new one, which has to tell of it.
        if (scene != R.Scenes.ApiError)
            _IsErrorCatch = false;
        unloadAsset.Done();
        unload.Done();
        yield return null;

        yield return Load(scene, linker);
    }

    private static IEnumerator Load(SceneId scene, object? linker)
    {
        _SceneLinker = linker;
        var stage = _LoadingScene!.GetStage("Scene");
        var sceneAsset = stage.GetSubStage("SceneAsset");
        var sceneLoad = stage.GetSubStage("SceneLoad");
        var isHere = scene.IsInBuildScene;
        if (!isHere)
            AssetManager.Load(scene.Path, false, _ => isHere = true, typeof(Scene));
        while (!isHere)
        {
            sceneAsset.Progress += GameClock.FrameTime;
            yield return null;
        }
        sceneAsset.Done();

        sceneLoad.Progress = 0.9f;
        yield return null;
        Scene.Load(scene.Name);
        yield return null;
        stage.Done();
    }

    private IEnumerator Show(Routine? earlier, Action? callback, bool isSync, Func<bool>? hideLoading)
    {
        if (earlier is not null)
            yield return earlier;
        var change = _changes;
        DebugTimer.Start("ShowScene");
        AssetManager.IsSync = isSync;
        var stage = _GetLoadingStage("ResourceLoad");
        var assetLoad = stage.GetSubStage("AssetLoadStage");
        var refreshLoad = stage.GetSubStage("RefreshLoadStage");
        var wait = stage.GetSubStage("WaitStage");

        static int Loading() => SoundModel.LoadingCount + MovieModel.LoadingCount;
        for (var first = Loading(); Loading() > 0;)
        {
            assetLoad.Progress = (first - Loading()) / (float)first;
            yield return null;
        }
        assetLoad.Done();

        var isErrorBreak = _IsErrorCatch && SceneId.GetCurrentScene != R.Scenes.ApiError;
        DebugTimer.Start("_CheckLoadingWithRefresh");
        yield return RefreshUntilLoaded(refreshLoad);
        DebugTimer.End("_CheckLoadingWithRefresh");
        while (!isErrorBreak && hideLoading?.Invoke() == true)
            yield return null;
        wait.Done();

        void Complete()
        {
            // Another scene has taken over: it shows itself.
            if (change != _changes)
                return;
            DebugTimer.End("ShowScene");
            _LoadingScene = null;
            IsComponentEnabled = true;
            InputInterfaceBase.InputLock = false;
            AssetManager.IsSync = false;
            if (isErrorBreak || callback is null)
                return;
            callback();
            ViewMono.RefreshAll();
        }

        if (_LoadingScene is null)
            Complete();
        else
            _LoadingScene.Hide(Complete);
    }

    /// <summary>Refreshes the views until nothing more is on its way, at least twice.</summary>
    private static IEnumerator RefreshUntilLoaded(LoadingStage stage)
    {
        static int Pending() => AssetManager.SyncLoadingCount + ApiConnection.GetOpenCount;

        yield return null;
        ViewMono.CanRefresh = true;
        for (var refreshed = 1; ; refreshed++)
        {
            var isDone = false;
            ViewMono.RefreshAll(() => isDone = true);
            while (!isDone)
                yield return null;
            CanPreLoad = false;
            if (Pending() == 0 && refreshed >= 2)
                break;
            for (var last = Pending(); Pending() > 0; last = Pending())
            {
                yield return null;
                if (Pending() < last)
                    stage.Progress += 0.1f;
            }
        }
        stage.Done();
    }
}
