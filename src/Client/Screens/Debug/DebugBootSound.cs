/*
 * Plays test recordings with known loop points and shows where the music stands. Load replaces the
 * music and, once it is there, sets _Bgm and the loop points. _Action starts three routines that
 * run once a frame until the controller is gone: _Seek writes the labels, _Loop jumps back at the
 * end of the loop, _Stress uses up time. They share _Bgm and the two flags with the toggles.
 */
using System.Collections;
using System.Diagnostics;
using Clubroom.Client.Play.Practice;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootSoundViewModel : ViewModelBase
{
    public IntaractiveMusicViewModel SoundView = new();
    public TapAction? SoundPlay01, SoundPlay02, SoundPlay03;
    public RvbToggleViewModel Loop = new(), Stress = new();
    public RvbMeterViewModel SeekBar = new();
    public string SoundLengthLabel = "", SoundTimeLabel = "", SoundsTimeLabel = "", SoundFreqLabel = "", SoundSampleLabel = "";
}

/// <summary>
/// Plays music that goes round at given samples. The player's own loop can be compared with one that the game makes once a
/// frame, and frames can be made slow, for the seam is to be heard then.
/// </summary>
public sealed class DebugBootSoundController : Controller<DebugBootSoundViewModel>
{
    private const string Folder = "Assets/App/Scenes/DebugBoot/AssetBundles";

    /// <summary>Loop points are samples of a recording with so many a second.</summary>
    private const int LoopRate = 44100;

    private DebugBootSoundViewModel _ViewModel = null!;
    /// <summary>
    /// In samples of the loaded clip, after Convert has scaled them from LoopRate. At 48000 samples
    /// a second, 1774541 becomes 1931473, with the fraction dropped; the product on the way is too
    /// large for an int, hence the long in Convert.
    /// </summary>
    private int _LoopStart, _LoopEnd;
    private bool _IsSelfLoop, _IsStress;
    /// <summary>
    /// Null from the start of a load until its music has arrived; the routines check for that in
    /// each frame.
    /// </summary>
    private AudioSource? _Bgm;

    protected override void _Action(DebugBootSoundViewModel viewModel)
    {
        _ViewModel = viewModel;
        // At 44100 samples a second this loop runs from about 6.36 to 40.24 seconds.
        viewModel.SoundPlay01 = () => Load($"{Folder}/srvn_gacha_Loop.wav", 280373, 1774541);
        viewModel.SoundPlay02 = () => Load($"{Folder}/Loop_test_Slow.wav", 2292, 3351083);
        viewModel.SoundPlay03 = () => Load($"{Folder}/Loop_test_Rec.wav", 1058388, 3968745);
        (viewModel.Loop.Init, viewModel.Stress.Init) = (_IsSelfLoop, _IsStress) = (false, false);
        // Just one of the two loops is at work: the player's is off while the game's is on.
        // Without music only the flag is kept, and Load applies it later.
        viewModel.Loop.OnValueChange = isOn =>
        {
            _IsSelfLoop = isOn;
            _Bgm?.IsLooping = !isOn;
        };
        viewModel.Stress.OnValueChange = isOn => _IsStress = isOn;
        foreach (var routine in new[] { _Seek(), _Loop(), _Stress() })
            Routines.Start(routine);
    }

    /// <summary>A loop point in samples of a clip.</summary>
    internal static int Convert(int point, int sampleRate) => (int)((long)point * sampleRate / LoopRate);

    private void Load(string path, int loopStart, int loopEnd)
    {
        _Sound.Bgm = null;
        // Lets go of the old music at once, so that the routines do not move or show it while the
        // new one loads.
        _Bgm = null;
        _ViewModel.SoundView.LoadPathList = [path];
        _ViewModel.SoundView.OnLoaded = sources =>
        {
            _Bgm = sources[path];
            (_LoopStart, _LoopEnd) = (Convert(loopStart, _Bgm.Clip!.SampleRate), Convert(loopEnd, _Bgm.Clip.SampleRate));
            (_Bgm.LoopStart, _Bgm.LoopEnd, _Bgm.IsLooping) = (_LoopStart, _LoopEnd, !_IsSelfLoop);
            (_Bgm.Time, _Bgm.Volume) = (0, ViewMono.BgmVolume);
            // Comes last, so that loop points, position and volume hold from the first sample
            // played.
            _Bgm.Play();
        };
    }

    private IEnumerator _Seek()
    {
        while (IsAlive)
        {
            if (_Bgm is { Clip: { } clip } music)
                Show(music, clip);
            yield return null;
        }
    }

    /// <summary>
    /// Length and Time are in seconds, Position and Samples in samples, the unit of the loop
    /// points.
    /// </summary>
    private void Show(AudioSource music, AudioClip clip)
    {
        (_ViewModel.SeekBar.Size, _ViewModel.SeekBar.InitValue) = ([0, clip.Length], music.Time);
        (_ViewModel.SoundLengthLabel, _ViewModel.SoundTimeLabel) = ($"{clip.Length:0.00}", $"{music.Time:0.00}");
        (_ViewModel.SoundsTimeLabel, _ViewModel.SoundFreqLabel, _ViewModel.SoundSampleLabel) = ($"{music.Position}", $"{clip.SampleRate}", $"{clip.Samples}");
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// With a loop from 200 to 1000, position 1030 becomes 230, so the 30 samples of overshoot are
    /// kept and the beat does not shift. A slow frame makes the overshoot larger: 89 ms at 44100
    /// samples a second are about 3925 samples.
    /// </summary>
    private IEnumerator _Loop()
    {
        while (IsAlive)
        {
            // What was played past the end counts.
            if (_IsSelfLoop && _Bgm is { } music && music.Position > _LoopEnd)
                music.Position = _LoopStart + music.Position - _LoopEnd;
            yield return null;
        }
    }

    private IEnumerator _Stress()
    {
        while (IsAlive)
        {
            // Drawn anew for each frame, from 30 to 89 ms, as the upper bound is excluded. With 0
            // the loop below ends at its first check.
            var slow = _IsStress ? Random.Shared.Next(30, 90) : 0;
            // Keeps the thread busy instead of yielding, because a yield would let the frame end
            // and nothing would be slow.
            for (var passed = Stopwatch.StartNew(); passed.ElapsedMilliseconds < slow;)
                Thread.SpinWait(100);
            yield return null;
        }
    }
}
