using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Stories;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Samples;

public abstract class ContentSceneViewModel : ViewModelBase
{
    public MainSceneBackgroundController BackgroundContent = new();
}

/// <summary>Shows a content of the main scene in a scene of its own. Whatever it leads to opens in the main scene.</summary>
public abstract class ContentSceneController<T> : Controller<T> where T : ContentSceneViewModel
{
    protected void Show(T viewModel, IMainContent content, ContentId id)
    {
        var linker = content.CreateLinker();
        (linker.ContentId, linker.LoadPath) = (id, MainController.GetScenePath((int)id));
        linker.SetBackground = background => viewModel.BackgroundContent.ActionArgs = background;
        linker.SetBgm = bgm => _Sound.Bgm = Rpath.Bgm(bgm);
        linker.ChangeContent = SampleScenes.OpenContent;
        var isHere = false;
        linker.OnAction = () => isHere = true;
        content.ContentAction(linker, _ControllerBase!);
        _ShowScene(isSync: true, hideLoading: () => !isHere);
    }
}

public sealed class MainStoryAlbumViewModel : ContentSceneViewModel
{
    public MainStoryAlbumContentController MainStoryAlbum = new();
}

/// <summary>The album of the main story by itself.</summary>
public sealed class MainStoryAlbumController : ContentSceneController<MainStoryAlbumViewModel>
{
    protected override void _Action(MainStoryAlbumViewModel viewModel) => Show(viewModel, viewModel.MainStoryAlbum, ContentId.MainStoryAlbum);
}

public sealed class StepupMissionViewModel : ContentSceneViewModel
{
    public StepupMissionContentController StepupMission = new();
}

/// <summary>The missions of a campaign by themselves.</summary>
public sealed class StepupMissionController : ContentSceneController<StepupMissionViewModel>
{
    protected override void _Action(StepupMissionViewModel viewModel) => Show(viewModel, viewModel.StepupMission, ContentId.StepupMission);
}
