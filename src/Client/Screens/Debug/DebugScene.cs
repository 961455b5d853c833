/*
 * Runs a figure, the music and a cut-in from one debug scene, each behind its own toggle.
 * DebugController ties toggle, child controller and visibility together by name, and a child
 * starts when its toggle is switched on. SpineDebugController is one of these children and fills
 * its view model with fixed asset paths and a looping animation.
 */
namespace Clubroom.Client.Screens.Debug;

public sealed class DebugViewModel : ViewModelBase
{
    public RvbToggleViewModel SpineDebugToggle = new(), MusicDebugToggle = new(), CutinDebugToggle = new();
    public SpineDebugController SpineDebug = new();
    public MusicDebugController MusicDebug = new();
    public CutinDebugController CutinDebug = new();
    public ViewState SpineDebug_State = ViewState.Invisible, MusicDebug_State = ViewState.Invisible, CutinDebug_State = ViewState.Invisible;
}

/// <summary>Has figure, music and cut-in run in one scene, as they do in a play.</summary>
public sealed class DebugController : Controller<DebugViewModel>
{
    protected override void _Action(DebugViewModel viewModel)
    {
        // The members of a group are looked up by name: SpineDebug leads to SpineDebugToggle and
        // SpineDebug_State. Renaming one of them alone still compiles but breaks the lookup at run
        // time.
        foreach (var name in new[] { nameof(DebugViewModel.SpineDebug), nameof(DebugViewModel.MusicDebug), nameof(DebugViewModel.CutinDebug) })
        {
            ((RvbToggleViewModel)viewModel[$"{name}Toggle"]!).OnValueChange = isOn =>
            {
                viewModel[$"{name}_State"] = ViewStateUtil.IsVisible(isOn);
                // Switching off only changes the visibility; no stop is sent, and switching on
                // again sends another start.
                if (isOn)
                    viewModel[name] = ControllerAction.Start;
            };
        }
        _ShowScene();
    }
}

public sealed class SpineDebugViewModel : ViewModelBase
{
    public SpineViewModel SpineCharacter = new();
}

/// <summary>Shows one student who cheers, again and again.</summary>
public sealed class SpineDebugController : Controller<SpineDebugViewModel>
{
    private const int Student = 1, Costume = 1, Instrument = 1;

    protected override void _Action(SpineDebugViewModel viewModel)
    {
        viewModel.SpineCharacter.AtlasPathList = [Rpath.SpineCostumeSet(Student, Costume, Instrument)];
        viewModel.SpineCharacter.AnimationPathList = [Rpath.SpineCharacterCommonAnimation(), Rpath.SpineCharacterAnimation(Student), Rpath.SpineInstrumentAnimation(Instrument)];
        viewModel.SpineCharacter.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.COMMON_GUTS, isLoop: true);
        _ShowScene();
    }
}
