/*
 * Holds two scenes for the tutorial: one shows its layout and does nothing else, the other starts
 * the title's tutorial content with no progress made.
 */
using Clubroom.Client.Screens.Title.Registration;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TutorialMainViewModel : ViewModelBase;

/// <summary>A scene that is all layout.</summary>
public sealed class TutorialMainController : Controller<TutorialMainViewModel>
{
    protected override void _Action(TutorialMainViewModel viewModel) => _ShowScene();
}

public sealed class TutorialTestViewModel : ViewModelBase
{
    public TutorialContentController TutorialContent = new();
    public TitleTutorialContentController TitleTutorialContent = new();
    public PlayerInfoRegistContentController PlayerInfoRegistContent = new();
}

/// <summary>Begins the tutorial without the title before it, for whoever works on it.</summary>
public sealed class TutorialTestController : Controller<TutorialTestViewModel>
{
    /// <summary>
    /// The content gets its arguments in the callback of _ShowScene and not before, so it starts as
    /// part of showing the scene.
    /// </summary>
    protected override void _Action(TutorialTestViewModel viewModel) =>
        _ShowScene(() => viewModel.TitleTutorialContent.ActionArgs = new() { TutorialProgess = TutorialProgressType.None });
}
