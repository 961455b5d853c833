/*
 * Sets up three sample scenes: a column of headers, a header together with the menu, and the bars
 * at the bottom of the home. Each controller hands arguments to the controllers in its view model
 * by setting their ActionArgs, then calls _ShowScene. Changes of content go to
 * SampleScenes.OpenContent, which leads into the main scene, and the headers' back buttons go to
 * SampleScenes.Leave, which returns to the list if there is one.
 */
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Samples;

public sealed class HeaderSampleViewModel : ViewModelBase
{
    public HeaderController HeaderA = new(), HeaderB = new(), HeaderC = new(), HeaderD = new(), HeaderE = new(), HeaderF = new(), HeaderI = new(), HeaderJ = new();
}

/// <summary>The headers of eight contents, one below the other.</summary>
public sealed class HeaderSampleController : Controller<HeaderSampleViewModel>
{
    /// <summary>
    /// Paired by position with the headers in _Action, so the seventh entry, Trade, goes to
    /// HeaderI. Zip stops at the shorter side: a ninth content without a ninth header would be
    /// dropped without an error.
    /// </summary>
    private static readonly ContentId[] Contents =
        [ContentId.Mypage, ContentId.ChapterSelect, ContentId.StoryList, ContentId.MyBoard, ContentId.Gacha, ContentId.CardFormation, ContentId.Trade, ContentId.StudentNoteBook];

    protected override void _Action(HeaderSampleViewModel viewModel)
    {
        HeaderController[] headers =
            [viewModel.HeaderA, viewModel.HeaderB, viewModel.HeaderC, viewModel.HeaderD, viewModel.HeaderE, viewModel.HeaderF, viewModel.HeaderI, viewModel.HeaderJ];
        foreach (var (header, content) in headers.Zip(Contents))
            header.ActionArgs = new() { SceneId = content, ChangeContent = SampleScenes.OpenContent, BackButtonAction = SampleScenes.Leave };
        _ShowScene();
    }
}

public sealed class GlobalMenuSceneViewModel : ViewModelBase
{
    public HeaderController Header = new();
    public TapAction? TestButton;

    [Bind(Hierarchy = R.Hierarchies.GlobalMenuContent)]
    public GlobalMenuContentController GlobalMenuContent = new();
}

/// <summary>The menu that a header opens, and without one.</summary>
public sealed class GlobalMenuSceneController : Controller<GlobalMenuSceneViewModel>
{
    protected override void _Action(GlobalMenuSceneViewModel viewModel)
    {
        viewModel.Header.ActionArgs = new() { SceneId = ContentId.StageSelect, ChangeContent = SampleScenes.OpenContent, BackButtonAction = SampleScenes.Leave };
        // The menu is given its arguments inside the handler, so it gets none until the button is
        // tapped, and each tap hands it a new object.
        viewModel.TestButton = () => viewModel.GlobalMenuContent.ActionArgs = new() { SceneId = ContentId.StageSelect, ChangeContent = SampleScenes.OpenContent };
        _ShowScene();
    }
}

public sealed class FotterLinkerModel;

public sealed class FotterViewModel : ViewModelBase
{
    public GlobalMainMenuContentController GlobalMainMenuContent = new();
}

/// <summary>The five bars at the bottom of the home, without the home.</summary>
public sealed class FotterController : Controller<FotterViewModel, FotterLinkerModel>
{
    /// <summary>
    /// args is not read here: the bars get the same fixed arguments with or without a linker model.
    /// </summary>
    protected override void _Action(FotterViewModel viewModel, FotterLinkerModel? args)
    {
        viewModel.GlobalMainMenuContent.ActionArgs = new() { IsMypage = true, ChangeContent = SampleScenes.OpenContent };
        _ShowScene();
    }
}
