/*
 * Runs the sound tab: switches and sliders for music, effects and voices, one mute for all, and
 * the reset. Each Channel ties a SoundData to its controls, and the handlers write to the settings
 * first and then set the volumes that are heard. Music changes by a fade when it is switched and
 * at once when its slider moves, so whatever sets it directly has to stop _Fade first. Effects and
 * voices play a sample when their sliders are let go.
 */
using System.Collections;
using Util;

namespace Clubroom.Client.Screens.Settings;

// The tab for sound.
public sealed partial class SettingPopupController
{
    private const int BUTTON_PRESS_SE = 1;
    private const int FadeFrames = 30;

    private Channel[] _Channels = [];
    private Routine? _Fade;

    /// <summary>
    /// Read from Settings each time, because ResetSound puts a new object there.
    /// </summary>
    private SoundConfigModel Sound => Settings.SoundConfig;

    private void SetSound()
    {
        // The channels keep the Sound and SoundData given here, so SetSound has to run again
        // whenever the configuration is replaced.
        var (bgm, se, voice) = (new Channel(_ViewModel, "Bgm", Sound, Sound.Bgm), new Channel(_ViewModel, "Se", Sound, Sound.Se), new Channel(_ViewModel, "Voice", Sound, Sound.Voice));
        _Channels = [bgm, se, voice];
        ShowChannels();
        // Music follows the slider while it moves. The other two wait for OnMoveEnd, as each
        // change plays a sample.
        bgm.Slider.OnValueChange = value =>
        {
            bgm.Take(value);
            SetBgm();
        };
        se.Slider.OnMoveEnd = value =>
        {
            // Take stores the volume in the settings and returns it on the slider's way to
            // ViewMono, here 7 as 0.7.
            ViewMono.SeVolume = se.Take(value);
            Try(_ViewModel.SoundSe, Rpath.Se(BUTTON_PRESS_SE));
        };
        voice.Slider.OnMoveEnd = value =>
        {
            ViewMono.VoiceVolume = voice.Take(value);
            Try(_ViewModel.SoundVoice, Rpath.Voice(_Linker.MypageSettingCharaId, 1));
        };
        bgm.Toggle.OnValueChange = isOn => Switch(bgm, isOn);
        se.Toggle.OnValueChange = isOn => Switch(se, isOn);
        voice.Toggle.OnValueChange = isOn => Switch(voice, isOn);
        _ViewModel.AllSoundMuteToggleButton.OnValueChange = SwitchAll;
        _ViewModel.SoundDefaultButton = ResetSound;
        // A fade that runs on would undo what is set once the popup has closed.
        _ViewModel.OnHideBefore = _ => SetBgm();
    }

    private void ShowChannels()
    {
        foreach (var channel in _Channels)
            channel.Show();
        _ViewModel.AllSoundMuteToggleButton.Init = Sound.IsAllSoundMute;
    }

    /// <summary>
    /// Any single switch lifts the mute for all, but the channels keep their own flags. With
    /// everything muted, switching effects on leaves music and voices muted.
    /// </summary>
    private void Switch(Channel channel, bool isOn)
    {
        (channel.Data.IsMute, Sound.IsAllSoundMute) = (!isOn, false);
        ApplySwitches(isOn, isMusic: channel.Data == Sound.Bgm);
    }

    /// <summary>
    /// Overwrites the flag of each channel, so lifting the mute also brings back a channel that had
    /// been muted by itself.
    /// </summary>
    private void SwitchAll(bool isMute)
    {
        Sound.IsAllSoundMute = isMute;
        foreach (var channel in _Channels)
            channel.Data.IsMute = isMute;
        ApplySwitches(!isMute, isMusic: true);
    }

    /// <summary>
    /// Effects and voices get their volume at once. The music is left alone unless it was switched,
    /// as a change to effects or voices would otherwise start its fade again.
    /// </summary>
    private void ApplySwitches(bool isOn, bool isMusic)
    {
        ShowChannels();
        StopSamples();
        SoundManager.SetVolume(SoundManager.Types.SE, ViewMono.SeVolume = Sound.VolumeOf(Sound.Se));
        SoundManager.SetVolume(SoundManager.Types.Voice, ViewMono.VoiceVolume = Sound.VolumeOf(Sound.Voice));
        if (!isMusic)
            return;
        _Fade?.Stop();
        ViewMono.MovieVolume = Sound.VolumeOf(Sound.Bgm);
        // With a stored volume of 0.8, switching on fades from 0 to 0.8, and switching off from
        // 0.8 to 0. The movie volume does not fade.
        _Fade = Routines.Start(_FadeVolume(isOn ? 0 : Sound.Bgm.Volume, isOn ? Sound.Bgm.Volume : 0));
    }

    /// <summary>
    /// The new configuration has to be in place before SetSound, which builds channels on it. The
    /// fade is stopped before the volumes are applied, or its next step would overwrite the
    /// music's.
    /// </summary>
    private void ResetSound()
    {
        Settings.SoundConfig = new();
        SetSound();
        StopSamples();
        _Fade?.Stop();
        Config.ApplyVolumes(Sound);
    }

    /// <summary>Gives the music its volume at once, whatever faded.</summary>
    private void SetBgm()
    {
        _Fade?.Stop();
        ViewMono.BgmVolume = ViewMono.MovieVolume = Sound.VolumeOf(Sound.Bgm);
    }

    private static IEnumerator _FadeVolume(float current, float after)
    {
        // Starts at 1 so that the last step lands on the target: from 0 to 0.6, frame 1 gives
        // 0.02, frame 15 gives 0.3 and frame 30 gives 0.6.
        for (var frame = 1; frame <= FadeFrames; frame++)
        {
            SoundManager.SetVolume(SoundManager.Types.BGM, ViewMono.BgmVolume = float.Lerp(current, after, (float)frame / FadeFrames));
            yield return null;
        }
        ViewMono.RefreshAll();
    }

    private static void Try(SoundViewModel sample, string path) => (sample.LoadPath, sample.State, sample.IsReplay) = (path, SoundModel.States.Play, true);

    private void StopSamples() => _ViewModel.SoundSe.State = _ViewModel.SoundVoice.State = SoundModel.States.Stop;

    /// <summary>A channel's switch and its two sliders in one place: one that sounds, and a pale one while it is muted.</summary>
    private sealed class Channel
    {
        private const int SliderMax = 10;

        private readonly SettingPopupViewModel _viewModel;
        private readonly string _name;
        private readonly SoundConfigModel _sound;

        public Channel(SettingPopupViewModel viewModel, string name, SoundConfigModel sound, SoundConfigModel.SoundData data)
        {
            (_viewModel, _name, _sound, Data) = (viewModel, name, sound, data);
            (Slider.MaxValue, MutedSlider.MaxValue) = (SliderMax, SliderMax);
            // Moving the pale slider only stores the volume for later; it neither lifts the mute
            // nor plays a sample.
            MutedSlider.OnMoveEnd = value => Take(value);
        }

        public SoundConfigModel.SoundData Data { get; }

        /// <summary>
        /// The name is a prefix: "Bgm" finds BgmVolumeToggleButton. The compiler does not check
        /// these names against the view model.
        /// </summary>
        public RvbToggleViewModel Toggle => (RvbToggleViewModel)_viewModel[$"{_name}VolumeToggleButton"]!;

        public RvbSliderViewModel Slider => (RvbSliderViewModel)_viewModel[$"{_name}VolumeSliderSoundOn"]!;

        private RvbSliderViewModel MutedSlider => (RvbSliderViewModel)_viewModel[$"{_name}VolumeSliderSoundOff"]!;

        public void Show()
        {
            var isMute = _sound.IsAllSoundMute || Data.IsMute;
            Toggle.Init = !isMute;
            // Volumes run from 0 to 1 and sliders to 10, so 0.5 stands at 5. Both sliders get the
            // value, so the one that appears on a switch stands where the other did.
            Slider.Value = MutedSlider.Value = Data.Volume * SliderMax;
            _viewModel[$"{_name}VolumeSliderSoundOn_ViewState"] = ViewStateUtil.IsVisible(!isMute);
            _viewModel[$"{_name}VolumeSliderSoundOff_ViewState"] = ViewStateUtil.IsVisible(isMute);
        }

        /// <summary>Takes a slider's value as the volume.</summary>
        public float Take(float value) => Data.Volume = value / SliderMax;
    }
}
