/*
 * Runs a practice scene whose figures, music, meters and popup are driven together. Once the
 * master data is there, the students are seated, the music starts and Begin sets the round. From
 * then on Begin, Pause and Finish switch the states, while Play gives everybody in _players a new
 * animation. _round is the source of all progress shown, and ShowProgress must run after each
 * change to it.
 */
namespace Clubroom.Client.Screens.Gallery;

public sealed class EngineSceneViewModel : ViewModelBase
{
    public Asset Room = Rpath.BackGround(1);
    public SpineViewModel Tuba = new(), Horn = new(), Flute = new(), Trombone = new(), Trumpet = new();
    public ViewState Notes_State, Balloon_State, Confetti_State = ViewState.Invisible;

    public string RoundLabel = "";
    public RvbMeterViewModel SongMeter = new() { Size = [0, EngineSceneController.Rounds] };
    public string RhythmLabel = "", MelodyLabel = "", HarmonyLabel = "";
    public RvbMeterViewModel RhythmMeter = Skill(), MelodyMeter = Skill(), HarmonyMeter = Skill();

    public TapAction? SpeedButton, PauseButton, SkipButton;
    public DefaultCancelOkPopupController PausePopup = new();

    /// <summary>
    /// Each meter needs an object of its own. The highest value reached is 5 * 826 = 4130, which
    /// fits below 4200.
    /// </summary>
    private static RvbMeterViewModel Skill() => new() { Size = [0, 4200] };
}

/// <summary>Five students practise: small figures, particles, masks, texts and a popup on one stage.</summary>
public sealed class EngineSceneController : Controller<EngineSceneViewModel>
{
    public const int Rounds = 5;

    /// <summary>
    /// The place in this list also decides how fast a student plays.
    /// </summary>
    private readonly List<(SpineViewModel Figure, int Instrument)> _players = [];
    private EngineSceneViewModel _viewModel = null!;
    private SoundModel? _music;
    private float _tempo = 1;
    private int _round;

    protected override void _Action(EngineSceneViewModel viewModel)
    {
        _viewModel = viewModel;
        // Switches between 1 and 1.5. Comparing floats is exact here, as _tempo only ever takes
        // these two values.
        viewModel.SpeedButton = () => Play(_tempo == 1 ? 1.5f : 1);
        viewModel.PauseButton = Pause;
        viewModel.SkipButton = Finish;
        _InitGame(() => _InitMaster(() =>
        {
            Seat(viewModel.Tuba, 12);
            Seat(viewModel.Horn, 8);
            Seat(viewModel.Flute, 3);
            Seat(viewModel.Trombone, 6);
            Seat(viewModel.Trumpet, 1);
            // Kept in _music as well, so that Pause can stop and continue the very same sound.
            _Sound.Bgm = _music = new SoundModel(Rpath.Bgm(1)) { IsLoop = true };
            // Must follow the seating, because Play reaches only students already in _players.
            Begin(3);
            _ShowScene();
        }));
    }

    private void Seat(SpineViewModel figure, int student)
    {
        // The instrument picks both the costume set and the animation, so the two always match.
        var instrument = Util.Character.GetDefaultSdInstrumentId(student);
        figure.AtlasPathList = [Rpath.SpineCostumeSet(student, 1, instrument)];
        figure.AnimationPathList = [Rpath.SpineInstrumentAnimation(instrument)];
        _players.Add((figure, instrument));
    }

    private void Begin(int round)
    {
        _round = round;
        (_viewModel.Notes_State, _viewModel.Balloon_State, _viewModel.Confetti_State) = (ViewState.Normal, ViewState.Normal, ViewState.Invisible);
        ShowProgress();
        // Each beginning returns to normal speed, also after a pause at 1.5.
        Play(1);
    }

    /// <summary>Everybody plays, each a little apart from the others.</summary>
    private void Play(float tempo)
    {
        _tempo = tempo;
        // The five factors are 0.94, 0.97, 1, 1.03 and 1.06; at a tempo of 1.5 they run from 1.41
        // to 1.59. Without them the figures would move in step.
        foreach (var (i, player) in _players.Index())
            player.Figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.PLAY_SIT_L_01, isLoop: true, timeScale: tempo * (0.94f + 0.03f * i));
    }

    private void ShowProgress()
    {
        _viewModel.RoundLabel = $"{_round}/{Rounds}";
        _viewModel.SongMeter.Value = _round;
        (_viewModel.RhythmMeter.Value, _viewModel.MelodyMeter.Value, _viewModel.HarmonyMeter.Value) = (_round * 826, _round * 735, _round * 653);
        (_viewModel.RhythmLabel, _viewModel.MelodyLabel, _viewModel.HarmonyLabel) = ($"{_round * 826:N0}", $"{_round * 735:N0}", $"{_round * 653:N0}");
    }

    private void Pause()
    {
        _viewModel.Notes_State = ViewState.Invisible;
        // Relies on Begin having run: before that there is no animation to pause.
        _players.ForEach(player => player.Figure.AnimModel!.Pause());
        _music!.State = SoundModel.States.Pause;
        // Ok goes on with the current round, any other answer starts again from round 1. Either
        // way Begin brings back the notes and replaces the animations that were just resumed.
        _viewModel.PausePopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                _music.State = SoundModel.States.Play;
                _players.ForEach(player => player.Figure.AnimModel!.Resume());
                Begin(answer == (int)DefaultCancelOkPopupViewModel.PopupState.Ok ? _round : 1);
            },
        };
    }

    /// <summary>The last round is over, and everybody is glad.</summary>
    private void Finish()
    {
        // Jumps to the last round whatever the current one is, so that label and meters show the
        // full result.
        _round = Rounds;
        (_viewModel.Notes_State, _viewModel.Balloon_State, _viewModel.Confetti_State) = (ViewState.Invisible, ViewState.Invisible, ViewState.Normal);
        ShowProgress();
        foreach (var (figure, _) in _players)
            figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.PLAY_FINISH_HAPPY_L, isLoop: true);
    }
}
