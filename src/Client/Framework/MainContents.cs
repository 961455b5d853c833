using Clubroom.Client.Media;
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Title.Tutorial;

namespace RvAppBase;

public static class SceneDefine
{
    /// <summary>The contents of the main scene, and other places that texts and banners can name.</summary>
    public enum ContentId
    {
        None = 0,
        ChapterSelect = 1,
        StageSelect = 2,
        CardContents = 3,
        CardEnhance = 4,
        Gacha = 5,
        GachaResult = 6,
        MainStoryAlbum = 7,
        Mypage = 8,
        StoryList = 9,
        MyBoard = 10,
        StudentNoteBook = 11,
        Mission = 12,
        CardFormation = 13,
        Trade = 14,
        RaidEvent = 15,
        Tutorial = 16,
        Profile = 17,
        ItemList = 18,
        Title = 19,
        EventNotice = 20,
        BeginnerMission = 21,
        Friend = 22,
        Setting = 23,
        NotesShop = 24,
        Help = 25,
        Information = 26,
        EventNoticeSummary = 27,
        Inherit = 28,
        MypageSettingPopup = 29,
        UserCommentPopup = 30,
        LoginBonus = 31,
        Practice = 32,
        RaidPractice = 33,
        Concert = 34,
        RaidConcert = 35,
        StageResult = 36,
        CampaignGacha = 37,
        StepupMission = 38,
        CoinShop = 39,
        RaidEvent_Ranking = 100,
    }
}

/// <summary>What the main scene is opened with.</summary>
public sealed class MainLinker
{
    public int ContentId;
    public MainContentLinkerBase? ContentLinker;
}

/// <summary>What a content of the main scene is handed, with the services of the main controller.</summary>
public class MainContentLinkerBase
{
    public string? LoadPath;

    /// <summary>Runs after the content's action.</summary>
    public Action? OnAction;

    /// <summary>The content is being ended rather than started.</summary>
    public bool IsEnd;

    public Action? OnEndComplete;
    public Action<MainSceneBackgroundLinkerModel>? SetBackground;
    public Action<int>? SetBgm;
    public Action<SoundModel.States>? SetBgmState;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Opened by the tutorial: a new day waits.</summary>
    public bool IsTutorial;

    /// <summary>The player's road through the tutorial.</summary>
    public TutorialDefine.TutorialRoot TutorialRoot;

    /// <summary>The content's template, loaded ahead and released at its end.</summary>
    public string? PreloadContentPrefabPath;
}

/// <summary>The contents that exist, and what each is opened with when nobody says otherwise.</summary>
public static class MainContents
{
    private static readonly Dictionary<SceneDefine.ContentId, Func<MainContentLinkerBase>> Linkers = new()
    {
        [SceneDefine.ContentId.Mypage] = () => new MypageLinker(),
    };

    public static bool HasLinker(SceneDefine.ContentId content) => Linkers.ContainsKey(content);

    public static MainContentLinkerBase CreateLinker(SceneDefine.ContentId content) => Linkers.TryGetValue(content, out var create)
        ? create()
        : throw new InvalidOperationException($"未定義のタイプです ---> {content}");
}

/// <summary>Names the content that a field of the main scene's view model holds.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MainContentControllerAttribute(SceneDefine.ContentId sceneId) : Attribute
{
    public SceneDefine.ContentId SceneId { get; } = sceneId;
}

/// <summary>Base of the view models of main contents.</summary>
public abstract class MainContentViewModelBase : ViewModelBase
{
    public AnimModel? FadeAnimation;
    public ViewState ContentRoot_State = ViewState.Invisible;
}

/// <summary>A controller that the main scene can show as its content.</summary>
public interface IMainContent
{
    /// <summary>Starts the content, or ends it if its linker says so.</summary>
    /// <param name="main">Works for the content until it has a host of its own.</param>
    void ContentAction(MainContentLinkerBase linker, ControllerBase main);
}

/// <summary>Base of the controllers of main contents: it loads the content, shows it and fades it out again.</summary>
public abstract class MainContentControllerBase<T, ARGS> : Controller<T, ARGS>, IMainContent
    where T : MainContentViewModelBase where ARGS : MainContentLinkerBase
{
    private ControllerBase? _main;

    protected Action<MainSceneBackgroundLinkerModel>? _SetBackground { get; private set; }

    protected Action<int>? _SetBgm { get; private set; }

    protected Action<SoundModel.States>? _SetBgmState { get; private set; }

    protected Action<int, MainContentLinkerBase?, bool>? _ChangeContent { get; private set; }

    public void ContentAction(MainContentLinkerBase linker, ControllerBase main)
    {
        TakeOver(linker);
        _main = main;
        var args = (ARGS)linker;
        if (linker.IsEnd)
        {
            if (linker.PreloadContentPrefabPath is { } preloaded)
                AssetManager.Unload(preloaded);
            linker.PreloadContentPrefabPath = null;
            ActionArgs = args;
            return;
        }
        SrvnTask.Start(
        [
            done => _OnBeforeActionApi(args, done),
            done => AssetManager.Load(linker.LoadPath!, false, _ =>
            {
                linker.PreloadContentPrefabPath = linker.LoadPath;
                done();
            }),
        ],
        () =>
        {
            LoadPath = linker.LoadPath!;
            ActionArgs = args;
            ViewMono.RefreshAll();
        });
    }

    protected override void _Action(T viewModel, ARGS? args)
    {
        if (args is null)
            throw new InvalidOperationException("MainContentControllerBase Linker is null");
        TakeOver(args);
        _main = null;
        if (args.IsEnd)
        {
            _OnEnd(viewModel, args, () =>
            {
                _ActionEnd();
                args.OnEndComplete?.Invoke();
                ViewMono.RefreshAll();
            });
            return;
        }
        _OnAction(viewModel, args);
        args.OnAction?.Invoke();
    }

    /// <summary>What the content does when it opens.</summary>
    protected virtual void _OnAction(T viewModel, ARGS linker) =>
        _ShowContent(viewModel, "page_fade_in", null);

    /// <summary>What the content does before it goes.</summary>
    protected virtual void _OnEnd(T viewModel, ARGS linker, Action onEnd)
    {
        viewModel.FadeAnimation = new AnimModel().Add("page_fade_in", timeScale: -1).OnComplete(onEnd);
        ViewMono.RefreshAll();
    }

    /// <summary>Calls that must be answered before the content is made; they run beside its loading.</summary>
    protected virtual void _OnBeforeActionApi(ARGS linker, Action onComplete) => onComplete();

    protected void _ShowContent(T viewModel, string animationName, Action? onComplete)
    {
        viewModel.FadeAnimation = new AnimModel().Add(animationName, onStart: () =>
        {
            _ShowContent(viewModel);
            ViewMono.RefreshAll();
            return true;
        }).OnComplete(() =>
        {
            _Input.Lock = false;
            onComplete?.Invoke();
        });
    }

    protected static void _ShowContent(T viewModel) => viewModel.ContentRoot_State = ViewState.Normal;

    protected new void _Api<TContents>(IRequest<ResponseSchema<TContents>> request, Action<TContents, ServerInfo>? onSuccess, Action<RvbExceptionModel>? onError = null)
        where TContents : class => Caller.Api(request, onSuccess, onError);

    /// <summary>Who calls the server: the main controller while the content has no host yet.</summary>
    protected ControllerBase Caller => _main ?? _ControllerBase!;

    private void TakeOver(MainContentLinkerBase linker)
    {
        _SetBackground = linker.SetBackground;
        _SetBgm = linker.SetBgm;
        _SetBgmState = linker.SetBgmState;
        _ChangeContent = linker.ChangeContent;
    }
}
