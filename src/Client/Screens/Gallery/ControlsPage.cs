/*
 * Puts buttons, hold buttons, toggles, sliders, meters and a toast on one page, with actions that
 * make each press visible. The constructor ties the buttons to small methods that change labels,
 * meters or the toast; three private counters carry the state between presses.
 */
namespace Clubroom.Client.Screens.Gallery;

public sealed class SampleNoticeViewModel : ViewModelBase
{
    public string NoticeLabel = "";
}

/// <summary>Buttons, switches and values.</summary>
public sealed class ControlsPageViewModel : ViewModelBase
{
    public TapAction PlainButton;
    public TapAction MainButton;
    public ViewState DisabledButton_State = ViewState.Disable;
    public TapAction LongButton;
    public LongTapAction LongButton_Held;
    public string TapLabel = "";

    public HoldButtonViewModel AddButton = new();
    public HoldButtonViewModel TakeButton = new();
    public string CountLabel = "0";

    public RvbToggleViewModel RhythmToggle = new() { Init = true };
    public RvbToggleViewModel MelodyToggle = new();
    public RvbToggleViewModel HarmonyToggle = new();
    public RvbToggleViewModel SoundToggle = new() { Init = true };
    public RvbToggleViewModel AgreeCheck = new();

    public RvbSliderViewModel VolumeSlider = new() { Value = 60 };
    public RvbSliderViewModel TempoDial = new() { MinValue = 60, MaxValue = 180, Value = 96 };

    public RvbMeterViewModel PlainMeter = new() { Size = [0, 120], InitValue = 86 };
    /// <summary>
    /// Size lists bounds in rising order. The start value 190 lies in the second stretch, between
    /// 100 and 300.
    /// </summary>
    public RvbMeterViewModel ColourMeter = new() { Size = [0, 100, 300, 600], InitValue = 190 };
    public RvbMeterViewModel PictureMeter = new() { Size = [0, 100, 300, 600], InitValue = 450 };
    public RvbMeterViewModel StepMeter = new() { Size = [0, 100, 200, 300, 400], InitValue = 240 };
    public TapAction FillButton;

    public TapAction NoticeButton;
    public RvbToastViewModel<SampleNoticeViewModel> NoticeToast = new();

    private int _count;
    private int _fill;
    private int _notices;

    /// <summary>
    /// The actions are tied here because field initialisers cannot refer to instance methods.
    /// </summary>
    public ControlsPageViewModel()
    {
        PlainButton = () => Tell("たたいた");
        MainButton = () => Tell("はじめた");
        LongButton = () => Tell("みじかい");
        LongButton_Held = () => Tell("ながい");
        AddButton.HoldTapAction = () => Count(1);
        TakeButton.HoldTapAction = () => Count(-1);
        FillButton = Fill;
        // Counts before it writes, so the first notice is number 1.
        NoticeButton = () => NoticeToast.AddModel = new() { NoticeLabel = $"{++_notices}つめのおしらせです" };
    }

    private void Tell(string text) => TapLabel = text;

    /// <summary>
    /// The sum is stored while the label is written. Nothing limits it, so it can go below 0.
    /// </summary>
    private void Count(int by) => CountLabel = $"{_count += by}";

    /// <summary>Moves all meters to their ends, and back to the beginning.</summary>
    private void Fill()
    {
        // Odd presses give 1 and fill the meters, even ones give 0 and empty them.
        var share = ++_fill % 2;
        foreach (var meter in new[] { PlainMeter, ColourMeter, PictureMeter, StepMeter })
            meter.Value = meter.MaxValue * share;
    }
}
