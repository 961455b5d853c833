/*
 * Plays a looping timeline with three figures, and lets a slider follow or move it. OnPlaying
 * carries the time to the slider and the labels, while the slider's handler carries it back to the
 * timeline. The state decides which of the two leads, and the play button switches it.
 */
using RvAppBase.Timeline;

namespace Clubroom.Client.Screens.Samples;

public sealed class TimelineSampleViewModel : ViewModelBase
{
    public TimelineModel Timeline = "Assets/App/BuildScenes/timeline_sample.playable";
    public SpineViewModel Left = new(), Middle = new(), Right = new();
    public RvbSliderViewModel TimeSlider = new();
    public TapAction? PlayButton;
    public string TimeLabel = "", DebugLabel = "";
}

/// <summary>Plays and scrubs a timeline, and tells what its tracks do with the camera and what stays visible above their faders.</summary>
public sealed class TimelineSampleController : Controller<TimelineSampleViewModel>
{
    protected override void _Action(TimelineSampleViewModel viewModel)
    {
        // Index counts from 0 and the characters from 1, so Left, Middle and Right show characters
        // 1, 2 and 3.
        foreach (var (i, figure) in new[] { viewModel.Left, viewModel.Middle, viewModel.Right }.Index())
        {
            figure.AtlasPathList = [Rpath.SpineCostumeSet(i + 1, 2, Util.Character.GetDefaultSdInstrumentId(i + 1))];
            figure.AnimationPathList = [Rpath.SpineCharacterAnimation(i + 1)];
            figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.CHARA_WAIT_L, isLoop: true);
        }
        var timeline = viewModel.Timeline;
        timeline.IsLoop = true;
        timeline.OnPlaying = (time, length) =>
        {
            viewModel.TimeSlider.MaxValue = length;
            // The slider follows only during play; otherwise this would write over the place to
            // which it was dragged.
            if (timeline.State == TimelineModel.States.Play)
                viewModel.TimeSlider.Value = time;
            viewModel.TimeLabel = $"{time:0.00}";
            viewModel.DebugLabel = string.Join('\n', [.. TimelineCamera.Of(timeline.Callbacker!.OnSetCamera!()!).DebugString(), "", .. TimelineCullingMaskManager.DebugString]);
            ViewMono.RefreshAll();
        };
        viewModel.PlayButton = () => timeline.State = timeline.State == TimelineModel.States.Play ? TimelineModel.States.Pause : TimelineModel.States.Play;
        viewModel.TimeSlider.OnValueChange = time =>
        {
            // The counterpart of the check in OnPlaying: during play the slider's changes are
            // ignored, so the timeline is not set back to its own time.
            if (timeline.State != TimelineModel.States.Play)
                timeline.Time = time;
        };
        _ShowScene(() => timeline.State = TimelineModel.States.Play);
    }
}
