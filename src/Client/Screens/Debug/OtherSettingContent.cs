/*
 * Lets sound volumes, the waiting time of auto mode and the speed of the text be set for trying
 * out stories. Opening the panel fills the sliders from the current volumes and the stored reading
 * settings. Volume changes go to the sound system at once, but only the OK button stores anything.
 * ApplyVolumes brings stored volumes back into the sound system.
 */
using System.Globalization;
using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Debug;

/// <summary>How loud and how fast stories play while their writers try them.</summary>
public sealed class OtherSettingContentLinker
{
    /// <summary>What the volumes are tried with.</summary>
    public SoundModel? Se, Voice;
    /// <summary>
    /// Called by OK and cancel alike; it isn't told which of the two was pressed.
    /// </summary>
    public Action? OnOtherSettingComplete;
}

public sealed class OtherSettingContentViewModel : ViewModelBase
{
    public RvbSliderViewModel BgmSlider = new(), SeSlider = new(), VoiceSlider = new(), TextSlider = new();
    public string TextValuLabel = "";
    public RvbSliderViewModel CharacterFeedSlider = new();
    public TapAction? CancelButton, OkButton;
}

/// <summary>Sliders for volumes and reading speed. Volumes are heard at once.</summary>
public sealed class OtherSettingContentController : Controller<OtherSettingContentViewModel, OtherSettingContentLinker>
{
    private const int SlowestFeed = 9;

    /// <summary>Plays stories as loud as their writers have set it.</summary>
    public void ApplyVolumes()
    {
        // Movies have no stored volume of their own and follow the music. The second argument is
        // used as long as nothing has been stored.
        _Sound.Volume.Bgm = _Sound.Volume.Movie = _LocalData.Load(LocalDataKeys.SoundVolumeBgm, 0.1f);
        _Sound.Volume.Se = _LocalData.Load(LocalDataKeys.SoundVolumeSe, 0.6f);
        _Sound.Volume.Voice = _LocalData.Load(LocalDataKeys.SoundVolumeVoice, 1f);
    }

    protected override void _Action(OtherSettingContentViewModel viewModel, OtherSettingContentLinker? args)
    {
        var (sound, wait) = (_Sound.Volume, _LocalData.Load(LocalDataKeys.AutoModeWaitTime, AdvDefine.DEFULT_AUTO_MODE_WAIT_TIME));
        // Volumes are fractions, sliders show them times 100: 0.6 stands at 60.
        viewModel.BgmSlider = new() { Value = sound.Bgm * 100, OnValueChange = value => sound.Bgm = value / 100 };
        // The sample plays once the slider is let go, as playing it on every change would start it
        // over and over.
        viewModel.SeSlider = new() { Value = sound.Se * 100, OnValueChange = value => sound.Se = value / 100, OnMoveEnd = _ => _Sound.Se = args!.Se };
        viewModel.VoiceSlider = new() { Value = sound.Voice * 100, OnValueChange = value => sound.Voice = value / 100, OnMoveEnd = _ => _Sound.Voice = args!.Voice };
        // One slider unit is half a second, so 1 to 10 means 0.5 to 5.0 seconds.
        viewModel.TextSlider = new() { MinValue = 1, MaxValue = 10, Value = wait * 2, OnValueChange = value => ShowWait(value * 0.5f) };
        viewModel.CharacterFeedSlider = new()
        {
            MinValue = 1,
            MaxValue = SlowestFeed,
            Value = _LocalData.Load(LocalDataKeys.CharacterFeedSpeed, AdvDefine.DEFULT_CHARACTER_FEED_SPEED),
        };
        ShowWait(wait);
        viewModel.CancelButton = () => args!.OnOtherSettingComplete?.Invoke();
        viewModel.OkButton = () =>
        {
            _LocalData.Save(LocalDataKeys.SoundVolumeBgm, sound.Bgm);
            _LocalData.Save(LocalDataKeys.SoundVolumeSe, sound.Se);
            _LocalData.Save(LocalDataKeys.SoundVolumeVoice, sound.Voice);
            _LocalData.Save(LocalDataKeys.AutoModeWaitTime, wait);
            // The cast drops any fraction, so 4.9 is stored as 4.
            _LocalData.Save(LocalDataKeys.CharacterFeedSpeed, (int)viewModel.CharacterFeedSlider.Value);
            args!.OnOtherSettingComplete?.Invoke();
        };

        // Updates the captured wait along with the label; the OK button stores this variable, not
        // the slider's value.
        void ShowWait(float seconds) => (wait, viewModel.TextValuLabel) = (seconds, seconds.ToString("F1", CultureInfo.InvariantCulture));
    }
}
