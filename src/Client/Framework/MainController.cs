using System.Reflection;
using Clubroom.Client.Media;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Home;
using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>Shows one content of the main scene at a time, with background and music on its behalf.</summary>
public sealed class MainController : Controller<MainViewModel, MainLinker>
{
    private static Action<int, MainContentLinkerBase?, bool>? _ChangeContent;

    private MainViewModel _ViewModel = null!;
    private int _CurrentSceneId = -1;
    private MainContentLinkerBase? _CurrentContentLinker;
    private SoundModel? _BgmSoundModel;
    private string _wantedBgm = "";
    private string? _LoadedBgmPath;

    public static string GetScenePath(int contentId)
    {
        var name = (SceneDefine.ContentId)contentId;
        return $"Assets/App/Scenes/{name}/AssetBundles/{name}.prefab";
    }

    /// <summary>Switches the content of the main scene; false when another scene is active.</summary>
    public static bool ChangeContent(int contentId, MainContentLinkerBase? linker, bool isInitScene = false)
    {
        if (_ChangeContent is null || Scene.Active.Name != R.Scenes.Main.Name)
            return false;
        _ChangeContent(contentId, linker, isInitScene);
        return true;
    }

    protected override void _Action(MainViewModel viewModel, MainLinker? args)
    {
        _ViewModel = viewModel;
        _ViewModel.Contents_State = ViewState.Invisible;
        var linker = args ?? new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage, ContentLinker = MainContents.CreateLinker(SceneDefine.ContentId.Mypage) };
        Begin(linker.ContentId, linker.ContentLinker, null, false);
        _ShowScene(() => _Input.Lock = true, isSync: true);
    }

    private void Switch(int id, MainContentLinkerBase? linker, bool isInit)
    {
        FirebaseManager.TrySendAnalyticsData("scene_change", new { scene = ((SceneDefine.ContentId)id).ToString() });
        Begin(id, linker, null, isInit);
    }

    /// <summary>Ends the content that runs, if it is another one, then starts this one.</summary>
    private void Begin(int id, MainContentLinkerBase? linker, Action? onComplete, bool isInit)
    {
        if (FindContent(id) is not { } content)
        {
            if (_CurrentSceneId >= 0 && Util.Date.CheckDateUpdate())
                End(ShowChangeDayPopup);
            else
                NotReleased.Show();
            return;
        }
        if (_CurrentSceneId >= 0 && _CurrentSceneId != id)
        {
            End(() => Begin(id, linker, onComplete, false));
            return;
        }
        linker ??= MainContents.HasLinker((SceneDefine.ContentId)id) ? MainContents.CreateLinker((SceneDefine.ContentId)id) : new MainContentLinkerBase();
        if (!linker.IsTutorial && Util.Date.CheckDateUpdate() && id != (int)SceneDefine.ContentId.Mypage)
        {
            ShowChangeDayPopup();
            return;
        }
        if (_CurrentSceneId == id && !isInit)
        {
            onComplete?.Invoke();
            return;
        }

        (_CurrentSceneId, _CurrentContentLinker) = (id, linker);
        Equip(linker, id);
        linker.IsEnd = false;
        linker.OnEndComplete = null;
        linker.OnAction = () =>
        {
            _ViewModel.Contents_State = ViewState.Normal;
            onComplete?.Invoke();
        };
        content.ContentAction(linker, _ControllerBase!);
    }

    private void End(Action onComplete)
    {
        var (id, linker) = (_CurrentSceneId, _CurrentContentLinker!);
        (_CurrentSceneId, _CurrentContentLinker) = (-1, null);
        linker.IsEnd = true;
        linker.OnAction = null;
        linker.OnEndComplete = () =>
        {
            _ViewModel.Contents_State = ViewState.Invisible;
            onComplete();
        };
        FindContent(id)!.ContentAction(linker, _ControllerBase!);
        ViewMono.RefreshAll();
    }

    private void Equip(MainContentLinkerBase linker, int id)
    {
        _ViewModel.SchoolAnbientSound.ContentId = id;
        _ChangeContent = Switch;
        linker.LoadPath = GetScenePath(id);
        linker.SetBackground = background => _ViewModel.BackgroundContent.ActionArgs = background;
        linker.SetBgm = SetBgm;
        linker.SetBgmState = SetBgmState;
        linker.ChangeContent = Switch;
    }

    private IMainContent? FindContent(int id) => _ViewModel.GetType().GetFields()
        .Where(f => f.GetCustomAttribute<MainContentControllerAttribute>()?.SceneId == (SceneDefine.ContentId)id)
        .Select(f => f.GetValue(_ViewModel) as IMainContent)
        .FirstOrDefault();

    private void ShowChangeDayPopup()
    {
        _ViewModel.ChangeDayPopup.ActionArgs = new ChangeDayPopupLinkerModel
        {
            OnComplete = _ => Begin((int)SceneDefine.ContentId.Mypage, MainContents.CreateLinker(SceneDefine.ContentId.Mypage), null, true),
        };
        ViewMono.RefreshAll();
    }

    /// <summary>Plays another piece once its clip is here; a piece asked for later wins.</summary>
    private void SetBgm(int bgmId)
    {
        var path = Rpath.Bgm(bgmId);
        if (path == _wantedBgm)
            return;
        _wantedBgm = path;
        AssetManager.Load(path, false, asset =>
        {
            if (path != _wantedBgm || asset is not AudioClip clip)
            {
                Log.Info($"{path} is not played.");
                AssetManager.Unload(path);
                if (path == _wantedBgm)
                    _wantedBgm = _LoadedBgmPath ?? "";
                return;
            }
            _BgmSoundModel = new SoundModel(path, clip, isPlayForce: false);
            Define.Sound.SetLoop(_BgmSoundModel, Define.Sound.BgmType.Normal, bgmId);
            _Sound.Bgm = _BgmSoundModel;
            if (_LoadedBgmPath is { } old)
                AssetManager.Unload(old);
            _LoadedBgmPath = path;
            ViewMono.RefreshAll();
        });
    }

    private void SetBgmState(SoundModel.States state)
    {
        if (_BgmSoundModel is not { } bgm)
            return;
        bgm.State = state;
        if (state == SoundModel.States.Play)
            _Sound.Bgm = bgm;
    }
}
