using System.Reflection;
using Clubroom.Client.Delivery;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Title.Registration;
using Clubroom.Client.Story;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class ShortRoadViewModel : ViewModelBase
{
    public ViewState QuestionLabel;
    public ViewState WelcomeLabel = ViewState.Invisible;
    public PlayerInfoRegistContentController PlayerInfoRegistContent = new();
}

/// <summary>
/// Leads new players home past the screens of the tutorial that the game does not have yet: they register, then every
/// step is skipped, drawn or finished as if they had asked for it. A screen that comes into the game is used at once.
/// </summary>
public sealed class ShortRoadController : Controller<ShortRoadViewModel, AdvLinker>
{
    private static readonly SceneId Here = new("_registration", "Assets/App/Scenes/Registration/_registration.zeph", true);

    /// <summary>The scene itself if the game has it, else the short road.</summary>
    public static NextSceneData Instead(NextSceneData scene, AdvLinker? player = null) =>
        Exists(scene) ? scene : new(Here, scene.TargetSceneLinker as AdvLinker ?? player ?? new());

    protected override void _Action(ShortRoadViewModel viewModel, AdvLinker? args)
    {
        var player = args ?? new();
        _ShowScene(() =>
        {
            // Who has a name for the stories has registered before.
            if (player.FirstName == "")
                Register(viewModel, player);
            else
                GoHome(viewModel);
        });
    }

    private static bool Exists(NextSceneData scene) => scene.TargetSceneLinker is MainLinker main
        ? AssetManager.Contains(MainController.GetScenePath(main.ContentId)) && typeof(MainViewModel).GetFields()
            .Any(field => (int?)field.GetCustomAttribute<MainContentControllerAttribute>()?.SceneId == main.ContentId)
        : AssetManager.Contains(scene.TargetSceneId.Path);

    private void Register(ShortRoadViewModel viewModel, AdvLinker player)
    {
        viewModel.PlayerInfoRegistContent.ActionArgs = new() { Gender = player.Gender, OnComplete = () => GoHome(viewModel) };
        ViewMono.RefreshAll();
    }

    private void GoHome(ShortRoadViewModel viewModel)
    {
        (viewModel.QuestionLabel, viewModel.WelcomeLabel) = (ViewState.Invisible, ViewState.Normal);
        ViewMono.RefreshAll();
        FinishTutorial(() =>
        {
            _LocalData.Save(Net.LocalDataKeys.TutorialClear, true);
            _ChangeScene(R.Scenes.Main);
        });
    }

    private void FinishTutorial(Action then) => SrvnQueue.Start(new(
    [
        next => _Api(new TutorialPrologueSkipPost(), (_, _) => next()),
        next => _Api(new TutorialPracticeSkipPost(), (_, _) => next()),
        next => _Api(new TutorialGachaPlayPost(), (_, _) => next()),
        next => _Api(new TutorialGachaResultStoragePost(), (_, _) => next()),
        next => _Api(new TutorialFinishPost(), (_, _) => next()),
        next => _Api(new LoginBonusCheckPost(), (_, _) => next()),
    ]), then);
}
