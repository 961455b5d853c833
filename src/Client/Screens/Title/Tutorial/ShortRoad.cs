using Clubroom.Client.Screens.Title.Registration;
using Clubroom.Client.Story;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class ShortRoadViewModel : ViewModelBase
{
    /// <summary>What Koharu says, until the player taps.</summary>
    public ViewState Balloon_State;
    public TapAction? ScreenTap;
    public ViewState ScreenTap_State;
    public ViewState QuestionLabel;
    public ViewState WelcomeLabel = ViewState.Invisible;
    public PlayerInfoRegistContentController PlayerInfoRegistContent = new();
}

/// <summary>
/// Leads new players home past the screens of the tutorial that the game does not have yet: they register, then every
/// step is skipped, drawn or finished as if they had asked for it. A screen that comes into the game is used at once.
/// </summary>
public sealed class ShortRoadController : Controller<ShortRoadViewModel>
{
    private static readonly SceneId Here = new("_registration", "Assets/App/Scenes/Registration/_registration.zeph", true);

    /// <summary>What the road leads through. One missing screen would be its end.</summary>
    private static readonly NextSceneData[] Road =
    [
        new(R.Scenes.Adv, null), new(R.Scenes.Practice, null), new(R.Scenes.GachaMotion, null),
        .. new[] { ContentId.StoryList, ContentId.ChapterSelect, ContentId.StageSelect, ContentId.Gacha, ContentId.BeginnerMission }
            .Select(id => new NextSceneData(R.Scenes.Main, new MainLinker { ContentId = (int)id })),
    ];

    /// <summary>The scene itself if players can go all of the way from there, else the short road.</summary>
    public static NextSceneData Instead(NextSceneData scene) =>
        Road.All(Exists) ? scene
        : scene.TargetSceneLinker is MainLinker { ContentId: (int)ContentId.Mypage } ? TutorialScenes.Home(TutorialDefine.TutorialRoot.End)
        : new(Here, null);

    protected override void _Action(ShortRoadViewModel viewModel) => _Api(new TutorialGet(), (player, _) =>
    {
        if (TutorialDefine.HasRegistered((TutorialDefine.TutorialProgressType)player.TutorialProgress))
            Welcome(viewModel);
        else
            Say(viewModel, () => Register(viewModel, player.Gender));
        _ShowScene();
    });

    private static bool Exists(NextSceneData scene) => scene.TargetSceneLinker is MainLinker main
        ? MainContents.Exists((ContentId)main.ContentId)
        : AssetManager.Contains(scene.TargetSceneId.Path);

    private static void Say(ShortRoadViewModel viewModel, Action next)
    {
        viewModel.Balloon_State = viewModel.ScreenTap_State = ViewState.Normal;
        viewModel.ScreenTap = () =>
        {
            viewModel.Balloon_State = viewModel.ScreenTap_State = ViewState.Invisible;
            next();
        };
    }

    private void Register(ShortRoadViewModel viewModel, int gender) => viewModel.PlayerInfoRegistContent.ActionArgs = new()
    {
        Gender = gender,
        OnComplete = () =>
        {
            Welcome(viewModel);
            _Input.Lock = false;
            ViewMono.RefreshAll();
        },
    };

    private void Welcome(ShortRoadViewModel viewModel)
    {
        (viewModel.QuestionLabel, viewModel.WelcomeLabel) = (ViewState.Invisible, ViewState.Normal);
        Say(viewModel, () => SkipAll(() =>
        {
            var (scene, linker) = TutorialScenes.Home(TutorialDefine.TutorialRoot.End);
            _ChangeScene(scene, linker);
        }));
    }

    private void SkipAll(Action then) => SrvnQueue.Start(new(
    [
        next => _Api(new TutorialPrologueSkipPost(), (_, _) => next()),
        next => _Api(new TutorialPracticeSkipPost(), (_, _) => next()),
        next => _Api(new TutorialGachaPlayPost(), (_, _) => next()),
        next => _Api(new TutorialGachaResultStoragePost(), (_, _) => next()),
    ]), then);
}
