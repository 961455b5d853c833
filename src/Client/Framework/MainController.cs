using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Home;
using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>Shows one content of the main scene at a time, with background and music on its behalf.</summary>
public sealed class MainController : Controller<MainViewModel, MainLinker>
{
    /// <summary>So many seconds the first content may keep the loading screen up: an empty room between the two is no sight.</summary>
    private const float Patience = 2;

    private static MainController? _shown;

    private MainViewModel _ViewModel = null!;
    private MainContentLinkerBase? _CurrentContentLinker;
    private bool _isChanging;
    private Action? _wanted;
    private SoundModel? _BgmSoundModel;
    private string _wantedBgm = "";
    private string? _LoadedBgmPath;

    /// <summary>Whether a content is on its way in or out.</summary>
    internal static bool IsChanging => _shown is { IsAlive: true, _isChanging: true };

    public static string GetScenePath(int contentId)
    {
        var name = (SceneDefine.ContentId)contentId;
        return $"Assets/App/Scenes/{name}/AssetBundles/{name}.prefab";
    }

    /// <summary>Switches the content of the main scene; false when another scene is active.</summary>
    public static bool ChangeContent(int contentId, MainContentLinkerBase? linker, bool isInitScene = false)
    {
        if (_shown is not { IsAlive: true })
            return false;
        _shown.Switch(contentId, linker, isInitScene);
        return true;
    }

    protected override void _Action(MainViewModel viewModel, MainLinker? args)
    {
        (_shown, _ViewModel) = (this, viewModel);
        _ViewModel.Contents_State = ViewState.Invisible;
        Begin(args?.ContentId ?? (int)SceneDefine.ContentId.Mypage, args?.ContentLinker, false);
        var end = GameClock.Time + Patience;
        _ShowScene(InputInterfaceBase.LockForNow, isSync: true, hideLoading: () => _isChanging && GameClock.Time < end);
    }

    private void Switch(int id, MainContentLinkerBase? linker, bool isInit)
    {
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = ((SceneDefine.ContentId)id).ToString() });
        Begin(id, linker, isInit);
    }

    /// <summary>
    /// Starts a content, or opens the one that runs anew if <paramref name="isInit"/> says so. Another one ends first; of
    /// those that are asked for meanwhile, the last one follows.
    /// </summary>
    private void Begin(int id, MainContentLinkerBase? linker, bool isInit)
    {
        if (FindContent(id) is not { } content)
        {
            Log.Error($"対応するシーンが存在しません --> SceneId: {id}");
            return;
        }
        if (_isChanging || (_CurrentContentLinker is { } other && other.ContentId != (SceneDefine.ContentId)id))
        {
            GoOnWith(() => Begin(id, linker, isInit));
            return;
        }
        linker ??= content.CreateLinker();
        if (!linker.IsTutorial && Util.Date.CheckDateUpdate() && id != (int)SceneDefine.ContentId.Mypage)
        {
            ShowChangeDayPopup();
            return;
        }
        if (_CurrentContentLinker is not null && !isInit)
            return;
        Start(content, linker, (SceneDefine.ContentId)id);
    }

    /// <summary>Ends what runs, then does this; what was to follow until now no longer does.</summary>
    private void GoOnWith(Action next)
    {
        _wanted = next;
        if (!_isChanging)
        {
            End();
        }
        else if (_CurrentContentLinker is { IsOpen: false } loading)
        {
            // Nobody has seen it: whatever it still waits for, it is over.
            loading.IsEnd = true;
            loading.ReleasePreloaded();
            Ended();
        }
    }

    private void Start(IMainContent content, MainContentLinkerBase linker, SceneDefine.ContentId id)
    {
        var earlier = _CurrentContentLinker;
        (_CurrentContentLinker, _isChanging) = (linker, true);
        Equip(linker, id);
        (linker.IsEnd, linker.IsOpen) = (false, earlier is not null);
        linker.OnEndComplete = Ended;
        linker.OnAction = () =>
        {
            if (earlier != linker)
                earlier?.ReleasePreloaded();
            _ViewModel.Contents_State = ViewState.Normal;
            Changed();
        };
        content.ContentAction(linker, _ControllerBase!);
    }

    private void End()
    {
        (_isChanging, _CurrentContentLinker!.IsEnd) = (true, true);
        FindContent((int)_CurrentContentLinker.ContentId)!.ContentAction(_CurrentContentLinker, _ControllerBase!);
    }

    private void Ended()
    {
        _CurrentContentLinker = null;
        _ViewModel.Contents_State = ViewState.Invisible;
        ToastViewModel.Lock = false;
        Changed();
    }

    private void Changed()
    {
        _isChanging = false;
        var next = _wanted;
        _wanted = null;
        next?.Invoke();
    }

    private void Equip(MainContentLinkerBase linker, SceneDefine.ContentId id)
    {
        _ViewModel.SchoolAnbientSound.ContentId = (int)id;
        linker.ContentId = id;
        linker.LoadPath = GetScenePath((int)id);
        linker.SetBackground = background => _ViewModel.BackgroundContent.ActionArgs = background;
        linker.SetBgm = SetBgm;
        linker.SetBgmState = SetBgmState;
        linker.ChangeContent = Switch;
    }

    private IMainContent? FindContent(int id) => MainContents.Of(_ViewModel.GetType())
        .Where(content => content.Id == (SceneDefine.ContentId)id)
        .Select(content => content.Field.GetValue(_ViewModel) as IMainContent)
        .FirstOrDefault();

    /// <summary>Over the home, to which it leads: whoever comes from another scene has nothing else behind it.</summary>
    private void ShowChangeDayPopup()
    {
        _ViewModel.BackgroundContent.ActionArgs = new() { BackgroundImagePath = Rpath.MypageBackgrounds(MypageController.MypageBackgroundId), IsBackgroundPrefab = true };
        _ViewModel.ChangeDayPopup.ActionArgs = new() { OnComplete = _ => Begin((int)SceneDefine.ContentId.Mypage, null, true) };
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
            _BgmSoundModel = new SoundModel(path, clip, isPlayForce: false) { IsHeardWhileLoading = true };
            Define.Sound.SetLoop(_BgmSoundModel, Define.Sound.BgmType.Normal, bgmId);
            _Sound.Bgm = _BgmSoundModel;
            if (_LoadedBgmPath is { } old)
                AssetManager.Unload(old);
            _LoadedBgmPath = path;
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
