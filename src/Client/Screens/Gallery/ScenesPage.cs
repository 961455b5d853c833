/*
 * Lists the entries of SampleScenes.All as panels with a title and a button, once game and master
 * data are ready.
 */
using Clubroom.Client.Screens.Samples;

namespace Clubroom.Client.Screens.Gallery;

public sealed class ScenesPageViewModel : ViewModelBase
{
    public RvbScrollViewModel<ScenePanelViewModel> SceneScroll = new();
}

public sealed class ScenePanelViewModel(string title, TapAction? open) : ViewModelBase
{
    public string Label = title;
    public TapAction? OpenButton = open;
}

/// <summary>Opens the scenes that show one part of the game each.</summary>
public sealed class ScenesPageController : Controller<ScenesPageViewModel>
{
    protected override void _Action(ScenesPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        // Each handler keeps its own sample, and R.Scenes.Bundled is asked for the scene at the
        // tap, not while the list is built.
        viewModel.SceneScroll.List = [.. SampleScenes.All.Select(sample => new ScenePanelViewModel(sample.Title, () => SampleScenes.Open(R.Scenes.Bundled(sample.Scene))))];
        _ShowScene();
    }));
}
