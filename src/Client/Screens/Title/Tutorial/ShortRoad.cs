using Clubroom.Client.Screens.Gacha;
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
/// Leads new players home past the tutorial, as long as its road is not whole: they register, then every step is
/// skipped, drawn or finished as if they had asked for it.
/// </summary>
public sealed class ShortRoadController : Controller<ShortRoadViewModel>
{
    private static readonly SceneId Here = new("_registration", "Assets/App/Scenes/Registration/_registration.zeph", true);

    /// <summary>The first draw and the last home are the steps of the long road that stand by themselves.</summary>
    public static NextSceneData Instead(NextSceneData scene) => scene.TargetSceneLinker switch
    {
        GachaMotionLinker or MainLinker { ContentId: (int)ContentId.Gacha } => scene,
        MainLinker { ContentId: (int)ContentId.Mypage } => TutorialScenes.Home(TutorialDefine.TutorialRoot.End),
        _ => new(Here, null),
    };

    protected override void _Action(ShortRoadViewModel viewModel) => _Api(new TutorialGet(), (player, _) =>
    {
        if (TutorialDefine.HasRegistered((TutorialDefine.TutorialProgressType)player.TutorialProgress))
            Welcome(viewModel);
        else
            Say(viewModel, () => Register(viewModel, player.Gender));
        _ShowScene();
    });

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
