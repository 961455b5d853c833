/*
 * Puts a student on screen with a chosen stand and face, plays voices, and lets the loudness
 * threshold for lip movement be tuned by ear and eye. The controller keeps the chosen numbers in
 * its own fields, and every change of them goes through Show, which copies them to the view model.
 * Figure and voice carry the same character id, whichever student is drawn or heard. The threshold
 * is static, because StandCharaFaceMotionDebugView reads it on each update without knowing the
 * controller.
 */
using System.Globalization;
using Clubroom.Client.Media.Students;
using Clubroom.Engine.Ui;
using static Define.Character;
using static Define.Story;

namespace Clubroom.Client.Screens.Debug;

public sealed class FaceMotionTestViewModel : ViewModelBase
{
    public StandCharaViewModel StandStandChara = new();
    public InputFieldModel StandCharaInput = Number(), StandIdInput = Number(), StandFaceInput = Number(), IdInput01 = Number(), IdInput02 = Number();
    public TapAction? StandGroupInputGroupChangeButton;
    public TapAction? NextCharaButton, PrevCharaButton, NextStandButton, PrevStandButton, NextFaceButton, PrevFaceButton;
    public TapAction? CharaVoiceButton, ScenarioVoiceButton, VoicePlayButton, ThresholdCopyButton;
    public string VoiceTypeLabel = "", IdLabel01 = "", IdLabel02 = "", FaceLabel = "";
    public RvbToggleViewModel AutoIncChange = new() { Init = true };
    public RvbSliderViewModel VolumeSlider = new(), ThresholdSlider = new();
    public string ThresholdLabel = "";
    public DefaultPopupContoroller DefaultPopup = new();

    private static InputFieldModel Number() => new() { ContentType = TextContent.IntegerNumber };
}

/// <summary>Lets any student say anything with any face, and finds the loudness at which lips should open.</summary>
public sealed class FaceMotionTestController : Controller<FaceMotionTestViewModel>
{
    /// <summary>Whoever stands here speaks whatever is heard.</summary>
    private const int FACE_MOTION_CHARA_ID = 99999;

    /// <summary>
    /// One slider unit in terms of loudness. Thresholds are tiny, so the slider works in whole
    /// steps: 0.00123 stands at 123.
    /// </summary>
    private const float ThresholdStep = 0.00001f;

    private FaceMotionTestViewModel _ViewModel = null!;
    /// <summary>
    /// The student, stand and face on show. They hold the last valid choice, while the input fields
    /// may hold anything that was typed.
    /// </summary>
    private int _StandCharaId = 1, _StandId = 1, _FaceId = 1;
    private bool _isScenarioVoice;
    /// <summary>
    /// The voice played last, kept so that PlayVoice can stop it before the next one; null until
    /// the first play.
    /// </summary>
    private SoundModel? _Voice;

    /// <summary>The loudness that is tried out.</summary>
    public static float MouthMotionThreshold { get; private set; }

    protected override void _Action(FaceMotionTestViewModel viewModel)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        SetUpStand(viewModel);
        SetUpVoice(viewModel);
        SetUpThreshold(viewModel);
        _ShowScene();
    }

    /// <summary>
    /// Empty, unreadable or too large numbers give the fallback instead of an error.
    /// </summary>
    private static int Read(InputFieldModel input, int otherwise) => int.TryParse(input.Text, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    private void SetUpStand(FaceMotionTestViewModel viewModel)
    {
        // This count is the upper end for the student buttons, which step through ids as a run
        // from 1 up to it.
        var students = MasterUtil.GetTable<MstCharacters>().Count(mst => mst.type == (int)CharacterType.Student);
        var faces = Enum.GetValues<FaceType>().Length;
        // Takes over all three typed numbers at once. A field that can't be read keeps its current
        // number, and Show then writes that number back into the field.
        viewModel.StandGroupInputGroupChangeButton = Showing(() => (_StandCharaId, _StandId, _FaceId) =
            (Read(viewModel.StandCharaInput, _StandCharaId), Read(viewModel.StandIdInput, _StandId), Read(viewModel.StandFaceInput, _FaceId)));
        // Wraps from the last student to the first: with 5 students, 5 % 5 + 1 gives 1. The stand
        // goes back to 1, as a stand number belongs to one student.
        viewModel.NextCharaButton = Showing(() => (_StandCharaId, _StandId) = (_StandCharaId % students + 1, 1));
        // Adding the count before taking the remainder keeps the sum from going negative: with 5
        // students, 1 leads to (1 + 5 - 2) % 5 + 1 = 5, and 3 leads to 2.
        viewModel.PrevCharaButton = Showing(() => (_StandCharaId, _StandId) = ((_StandCharaId + students - 2) % students + 1, 1));
        viewModel.NextStandButton = Showing(() => _StandId++);
        viewModel.PrevStandButton = Showing(() => _StandId--);
        viewModel.NextFaceButton = Showing(() => _FaceId = _FaceId % faces + 1);
        viewModel.PrevFaceButton = Showing(() => _FaceId = (_FaceId + faces - 2) % faces + 1);
        Show();
    }

    /// <summary>
    /// Wraps a change of the fields into a button action that ends with Show, so no button can
    /// forget to bring the screen up to date.
    /// </summary>
    private TapAction Showing(Action change) => () =>
    {
        change();
        Show();
    };

    /// <summary>
    /// Copies the fields to the figure, the inputs and the face label. The figure gets
    /// FACE_MOTION_CHARA_ID rather than the student's own id, to match the id that PlayVoice gives
    /// to the sound.
    /// </summary>
    private void Show()
    {
        (_ViewModel.StandStandChara.FaceId, _ViewModel.StandStandChara.MstCharaId) = ((FaceType)_FaceId, FACE_MOTION_CHARA_ID);
        _ViewModel.StandStandChara.AssetPath = Rpath.StandChara(_StandCharaId, _StandId);
        (_ViewModel.StandCharaInput.Text, _ViewModel.StandIdInput.Text, _ViewModel.StandFaceInput.Text) = ($"{_StandCharaId}", $"{_StandId}", $"{_FaceId}");
        _ViewModel.FaceLabel = ((FaceType)_FaceId).ToString();
    }

    private void SetUpVoice(FaceMotionTestViewModel viewModel)
    {
        (viewModel.IdInput01.Text, viewModel.IdInput02.Text) = ("1", "1");
        viewModel.CharaVoiceButton = () => ChooseVoice(isScenario: false);
        viewModel.ScenarioVoiceButton = () => ChooseVoice(isScenario: true);
        // The slider writes straight into the shared voice volume, so a change is not limited to
        // this screen.
        viewModel.VolumeSlider = new() { MaxValue = 1, Value = _Sound.Volume.Voice, OnValueChange = value => _Sound.Volume.Voice = value };
        viewModel.VoicePlayButton = PlayVoice;
        ChooseVoice(isScenario: false);
    }

    private void ChooseVoice(bool isScenario)
    {
        _isScenarioVoice = isScenario;
        (_ViewModel.VoiceTypeLabel, _ViewModel.IdLabel01, _ViewModel.IdLabel02) =
            isScenario ? ("シナリオボイス", "メインストーリーID", "ボイスID") : ("キャラボイス", "キャラID", "ボイスID");
    }

    /// <summary>
    /// Builds the path from the two inputs, whose meaning depends on the chosen voice type. An
    /// unreadable input counts as 0. Story voices take their number padded to five digits, so 12
    /// becomes 00012.
    /// </summary>
    private void PlayVoice()
    {
        var (first, second) = (Read(_ViewModel.IdInput01, 0), Read(_ViewModel.IdInput02, 0));
        _Voice?.State = SoundModel.States.Stop;
        _Voice = _isScenarioVoice ? Rpath.ScenarioVoice((int)StoryType.Main, first, $"{second:D5}") : Rpath.Voice(first, second);
        _Voice.MstCharaId = FACE_MOTION_CHARA_ID;
        _Sound.Voice = _Voice;
        // Moves on to the following number, so that pressing play repeatedly goes through the
        // voices in order.
        if (_ViewModel.AutoIncChange.IsOn)
            _ViewModel.IdInput02.Text = $"{second + 1}";
    }

    private void SetUpThreshold(FaceMotionTestViewModel viewModel)
    {
        MouthMotionThreshold = ProjectSetting.GetMouthMotionThreshold;
        // The threshold changes when the slider is let go, not while it is dragged.
        viewModel.ThresholdSlider = new() { Value = MouthMotionThreshold / ThresholdStep, OnMoveEnd = value => ShowThreshold(value * ThresholdStep) };
        viewModel.ThresholdCopyButton = () =>
        {
            // The invariant culture keeps a point as decimal mark on any device, and six digits
            // are enough for steps of 0.00001.
            var threshold = MouthMotionThreshold.ToString("F6", CultureInfo.InvariantCulture);
            Util.String.CopyClipboard(threshold);
            viewModel.DefaultPopup.ActionArgs = new() { TitleLabel = "コピー", BodyLabel = $"しきい値をコピーしました！\n RvAppBase > ProjectSetting から設定をお願いします\nしきい値：{threshold}" };
        };
        ShowThreshold(MouthMotionThreshold);
    }

    /// <summary>
    /// Sets the value that the figure's view reads and its label together, so the two can't drift
    /// apart.
    /// </summary>
    private void ShowThreshold(float threshold)
    {
        MouthMotionThreshold = threshold;
        _ViewModel.ThresholdLabel = threshold.ToString("F6", CultureInfo.InvariantCulture);
    }
}

/// <summary>Moves the lips at the loudness that the test screen tries out.</summary>
public sealed class StandCharaFaceMotionDebugView : StandCharaView
{
    /// <summary>
    /// Reads the threshold afresh each time, so a new slider value takes effect at the next update.
    /// Without a face motion nothing happens.
    /// </summary>
    protected override void _OnUpdate() => _FaceMotion?.PlayMotion(FaceMotionTestController.MouthMotionThreshold);
}
