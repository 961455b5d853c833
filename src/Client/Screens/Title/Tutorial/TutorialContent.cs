/*
 * Connects a screen to the tutorial overlay that lies over it. _Action copies the linker into the
 * view model, sets the progress back to 0 and sets IsStart, which the view takes as its signal to
 * attach a script and raise IsInit. From then on SetTutorialNext moves the script on through
 * Advance; a call made before that is kept in _PreSetNext and handed over by the next _Action.
 * Skipping runs through AskToSkip, whose popup answer either gives the button back or leaves for
 * another scene.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

/// <summary>Which screen the tutorial leads through, and the screen's own steps for its script.</summary>
public sealed class TutorialContentLinkerModel
{
    public TutorialType TutorialType;
    public TutorialRoot TutorialRoot;

    /// <summary>Outside of the tutorial the overlay does nothing.</summary>
    public bool IsTutorial;

    /// <summary>
    /// Each step gets a callback to call when it is done. The script takes the steps by position,
    /// so the screen must queue them in the order of use; EndMypage, for one, wants help, reward,
    /// login bonus.
    /// </summary>
    public Queue<Action<Action>> TutorialInterruptAction = [];
}

public sealed class TutorialContentViewModel : ViewModelBase
{
    public AdvController Adv = new();
    public TapAction? SkipButton;
    public ViewState SkipButton_State = ViewState.Invisible;
    public TutorialSkipPopupController TutorialSkipPopup = new();
    public TutorialProgressContentController TutorialProgressContent = new();
    public ViewState TutorialProgressContent_State = ViewState.Invisible;
    public AnimModel? FocusAnimationSet;

    public bool IsChange;
    /// <summary>
    /// Raised by the view once it has handled IsStart, and cleared by _Action. While it is false,
    /// SetTutorialNext leaves the script alone.
    /// </summary>
    public bool IsInit;
    public TutorialType TutorialType;
    public TutorialRoot TutorialRoot;

    /// <summary>How often the script was called.</summary>
    public int Progress;

    /// <summary>The script was called before it was there.</summary>
    public bool _PreSetNext;

    public TutorialContentBaseBehavior? TutorialContentBehavior;
    public Queue<Action<Action>> TutorialInterruptAction = [];
    public Action<SceneId, object?>? SceneChangeAction;

    /// <summary>
    /// An assignment raises IsChange even if the value stays the same or becomes false. Code that
    /// clears both must therefore clear IsChange after IsStart, as the view does.
    /// </summary>
    public bool IsStart
    {
        get;
        set => (field, IsChange) = (value, true);
    }

    /// <summary>Calls the script once more.</summary>
    internal void Advance()
    {
        if (TutorialContentBehavior is null)
            throw new InvalidOperationException("チュートルアルのシナリオスクリプトが存在しません。");
        // The script gets the count from before the increment: 0 on the first call after _Action,
        // 1 on the second.
        TutorialContentBehavior.NextTutorial(Progress++);
    }
}

/// <summary>Lies over every screen of the tutorial: the screen says when it has done its part, a script what comes next.</summary>
public sealed class TutorialContentController : Controller<TutorialContentViewModel, TutorialContentLinkerModel>
{
    private TutorialContentViewModel? _ViewModel;
    /// <summary>
    /// Starts as an empty linker, so StopTutorial and SetAndroidBackAction find IsTutorial false
    /// and return if they are called before _Action.
    /// </summary>
    private TutorialContentLinkerModel _Linker = new();
    private bool _PreSetNext;

    /// <summary>
    /// The view tests the same three types before it shows the skip button and the bar, so a change
    /// here needs the same change there.
    /// </summary>
    private bool IsSkippable => _Linker.TutorialType is TutorialType.StorySelect or TutorialType.ChapterSelect or TutorialType.StageSelect;

    /// <summary>The player's place on the bar.</summary>
    private int Place => (_Linker.TutorialType, _Linker.TutorialRoot) switch
    {
        (TutorialType.StorySelect, TutorialRoot.Normal) => PROGRESS_STORY_SELECT,
        (TutorialType.StorySelect, _) => PROGRESS_STORY_SELECT + 1,
        (TutorialType.ChapterSelect or TutorialType.StageSelect, TutorialRoot.Normal) => PROGRESS_CLUB,
        (TutorialType.ChapterSelect or TutorialType.StageSelect, _) => PROGRESS_CLUB + 1,
        _ => 0,
    };

    /// <summary>Goes on with the screen's script.</summary>
    public void SetTutorialNext()
    {
        // The pattern also fails on a null view model, so a call before the first _Action is
        // remembered. Only a flag is kept: several early calls count as one.
        if (_ViewModel is not { IsInit: true })
            _PreSetNext = true;
        else if (_Linker.IsTutorial)
            _ViewModel.Advance();
    }

    /// <summary>Takes everything away that the tutorial laid over the screen.</summary>
    public void StopTutorial()
    {
        // Has to come first, since no script is attached outside of the tutorial and the check
        // below would throw.
        if (!_Linker.IsTutorial)
            return;
        if (_ViewModel?.TutorialContentBehavior is not { } script)
            throw new InvalidOperationException("チュートルアルのシナリオスクリプトが存在しません。");
        script.StopTutorial();
    }

    /// <summary>Has the back key ask whether to skip.</summary>
    public void SetAndroidBackAction()
    {
        if (_Linker.IsTutorial)
            _OSEvent.AndroidBackKey.Push(AskToSkip);
    }

    protected override void _Action(TutorialContentViewModel viewModel, TutorialContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (viewModel.TutorialType, viewModel.TutorialRoot, viewModel.Progress) = (_Linker.TutorialType, _Linker.TutorialRoot, 0);
        if (IsSkippable)
            SetAndroidBackAction();
        // Both stay hidden until the view has found a target; its Focus then shows them on the
        // skippable screens.
        viewModel.TutorialProgressContent_State = viewModel.SkipButton_State = ViewState.Invisible;
        // On the story, chapter and stage screens a root other than Normal stands one place
        // further, for example PROGRESS_CLUB + 1 instead of PROGRESS_CLUB. The remaining screens
        // give 0.
        viewModel.TutorialProgressContent.ActionArgs = new() { TutorialRoot = _Linker.TutorialRoot, NowProgress = Place };
        viewModel.SkipButton = AskToSkip;
        viewModel.TutorialInterruptAction = _Linker.TutorialInterruptAction;
        viewModel.SceneChangeAction = (scene, linker) => _ChangeScene(scene, linker);
        (viewModel._PreSetNext, _PreSetNext) = (_PreSetNext, false);
        (viewModel.IsInit, viewModel.IsStart) = (false, _Linker.IsTutorial);
    }

    private void AskToSkip()
    {
        var skip = _Linker.TutorialType == TutorialType.StorySelect ? TutorialSkip.Story : TutorialSkip.Club;
        // Disabled while the question is open. Cancel sets it back to Normal; the other answers
        // leave it disabled because they go to another scene.
        _ViewModel!.SkipButton_State = ViewState.Disable;
        _ViewModel.TutorialSkipPopup.ActionArgs = new()
        {
            TutorialRoot = _Linker.TutorialRoot,
            TutorialSkip = skip,
            NowProgress = Place,
            OnComplete = answer =>
            {
                if (answer == (int)TutorialSkipPopupViewModel.PopupState.Cancel)
                    _ViewModel.SkipButton_State = ViewState.Normal;
                else if (skip == TutorialSkip.Story)
                    SkipStories();
                else
                    SkipClub();
            },
        };
    }

    /// <summary>One short story takes the place of five, with the registration in it.</summary>
    private void SkipStories()
    {
        TutorialSteps.Send(Define.Analytics.TutorialId.PrologueSkip);
        _ChangeScene(new(R.Scenes.Adv, new AdvLinker
        {
            AdvId = PROLOGUE_SKIP_ADV,
            StoryType = (int)Define.Story.StoryType.Tutorial,
            StoryId = 1,
            IsVoiceDownload = true,
            IsHideMenu = true,
            IsTutorial = true,
            TutorialRoot = _Linker.TutorialRoot,
            NextSceneData = TutorialScenes.ChapterSelect(_Linker.TutorialRoot),
        }));
    }

    /// <summary>
    /// The calls are nested so that the scene changes after the skip has been posted and the money
    /// has been updated.
    /// </summary>
    private void SkipClub() => _Api(new TutorialPracticeSkipPost(), (_, _) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
    {
        TutorialSteps.Send(Define.Analytics.TutorialId.PracticeSkip);
        _ChangeScene(_Linker.TutorialRoot == TutorialRoot.Normal ? TutorialScenes.Gacha(TutorialRoot.Normal) : TutorialScenes.Home(_Linker.TutorialRoot));
    }));
}
