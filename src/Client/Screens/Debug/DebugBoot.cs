/*
 * Builds the developers' menu and gets ready what the screens behind it read. _Action binds the
 * tabs and the debugger's entries, then hands three tasks to SrvnTask.Start: the master data, the
 * tutorial state and the title data. Each reports through its done callback, and Open follows when
 * they have finished. Open shows the scene and only then starts the contents of the tabs, except
 * for the performance tab, which starts when it is tapped.
 */
using RvAppBase.Debugger;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootViewModel : ViewModelBase
{
    public TapAction? TabMainContents, TabSound, TabDisplay, TabBirthday, TabPerformance;
    public DebugBootMainController MainContents = new();
    public DebugBootSoundController SoundContents = new();
    public DebugBootDisplayController DisplayContents = new();
    public DebugBootBirthdayController BirthdayContents = new();
    public DebugBootPerformanceController PerformanceContents = new();
    public ViewState MainContents_State, SoundContents_State, DisplayContents_State, BirthdayContents_State, PerformanceContents_State;
    public DefaultPopupContoroller TutorialConfilmPopup = new();
    public TapAction? CallsButton;
    public ApiViewerPopupController ApiViewerPopup = new();
}

/// <summary>The developers' entrance: from here all screens and test scenes are a tap away, and the machine can be measured.</summary>
public sealed class DebugBootController : Controller<DebugBootViewModel>
{
    private DebugBootViewModel _ViewModel = null!;
    /// <summary>
    /// Written by the reply in AskForTutorial and read in Open, which is why Open has to wait for
    /// the tasks.
    /// </summary>
    private bool _isTutorial;

    protected override void _Action(DebugBootViewModel viewModel)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        ApiWatch.IsOn = true;
        RvbDebugAction.RegisterAction("開発メニュー", () => _ChangeScene(R.Scenes.DebugBoot));
        RvbDebugAction.RegisterAction("ギャラリー", () => _ChangeScene(R.Scenes.Gallery));
        RvbDebugAction.RegisterAction("タイトル", () => _ChangeScene(R.Scenes.Title));
        RvbDebuggerTrigger.InitRuntimeRvbDebugger();
        viewModel.CallsButton = () => viewModel.ApiViewerPopup.ActionArgs = new();
        viewModel.TabMainContents = () => Show(ref viewModel.MainContents_State);
        viewModel.TabSound = () => Show(ref viewModel.SoundContents_State);
        viewModel.TabDisplay = () => Show(ref viewModel.DisplayContents_State);
        viewModel.TabBirthday = () => Show(ref viewModel.BirthdayContents_State);
        // This content is started by its tab and not in Open, because its _Action switches off
        // display synchronisation and changes the target frame rate; the menu keeps its usual pace
        // until then. Each tap starts it again.
        viewModel.TabPerformance = () =>
        {
            Show(ref viewModel.PerformanceContents_State);
            viewModel.PerformanceContents.ActionArgs = ControllerAction.Start;
        };
        // Sets all five states before the scene is shown, so that it opens with one page and not
        // with several on top of each other.
        Show(ref viewModel.MainContents_State);
        SrvnTask.Start([done => _InitMaster(done), AskForTutorial, AskForTitle], Open);
    }

    private void Show(ref ViewState page)
    {
        // The page handed in is one of these five fields, so hiding has to come first and showing
        // last; the other way round it would be hidden again. A new tab needs its state in this
        // list, or its page would stay visible under the others.
        _ViewModel.MainContents_State = _ViewModel.SoundContents_State = _ViewModel.DisplayContents_State = _ViewModel.BirthdayContents_State =
            _ViewModel.PerformanceContents_State = ViewState.Invisible;
        page = ViewState.Normal;
    }

    /// <summary>
    /// done is called in the reply, so the menu does not open before the server has answered.
    /// </summary>
    private void AskForTutorial(Action done) => _Api(new TutorialGet(), (tutorial, server) =>
    {
        Util.Date.SaveServerTime(server.serverTime);
        Util.Date.CheckLoginBonus();
        Util.Date.CheckDateUpdate();
        _isTutorial = tutorial.IsTutorial;
        done();
    });

    private void AskForTitle(Action done) => _Api(new TitleGet(), (title, _) =>
    {
        Util.HelpPopup.Init(title.DisplayedTutorialMstIds, title.DisplayedEventTutorialMstIds);
        done();
    });

    private void Open()
    {
        Util.Config.InitConfig();
        _ShowScene(() =>
        {
            // Runs in the callback of _ShowScene, so that the contents start on a scene that is
            // already there.
            _ViewModel.MainContents.ActionArgs = _ViewModel.SoundContents.ActionArgs =
                _ViewModel.DisplayContents.ActionArgs = _ViewModel.BirthdayContents.ActionArgs = ControllerAction.Start;
            // What lies behind the menu is for those who have been through the tutorial.
            if (_isTutorial)
                _ViewModel.TutorialConfilmPopup.ActionArgs = new() { OnComplete = _ => _ChangeScene(R.Scenes.Title) };
        });
    }
}
