/*
 * Loads a base track and five instrument tracks, starts them together and lets toggles mute each
 * one. The paths in the layer table serve twice: as the list to load and as the keys by which
 * OnLoaded finds the audio sources. All layers keep running while muted, so one that is switched
 * on joins in at the right place.
 */
using Clubroom.Client.Play.Practice;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Screens.Debug;

public sealed class MusicDebugViewModel : ViewModelBase
{
    public RvbToggleViewModel Base = new(), Trumpet = new(), Tuba = new(), Flute = new(), Trombone = new(), Clarinet = new();
    public IntaractiveMusicViewModel IntaractiveMusic = new();
}

/// <summary>Plays the layers of the practice music together, each to be switched on and off.</summary>
public sealed class MusicDebugController : Controller<MusicDebugViewModel>
{
    protected override void _Action(MusicDebugViewModel viewModel)
    {
        (RvbToggleViewModel Toggle, string Path)[] layers =
        [
            (viewModel.Base, Rpath.PracticeBgm(PracticeDefine.BGM_ID, 1)),
            (viewModel.Trumpet, Instrument(1)),
            (viewModel.Tuba, Instrument(3)),
            (viewModel.Flute, Instrument(6)),
            (viewModel.Trombone, Instrument(2)),
            (viewModel.Clarinet, Instrument(7)),
        ];
        // The ordinary background music would otherwise sound over the layers.
        _Sound.Bgm = null;
        viewModel.IntaractiveMusic.Volume = ViewMono.BgmVolume;
        viewModel.IntaractiveMusic.LoadPathList = [.. layers.Select(layer => layer.Path)];
        viewModel.IntaractiveMusic.OnLoaded = sources =>
        {
            foreach (var (toggle, path) in layers)
                Begin(toggle, sources[path]);
        };
        _ShowScene(isSync: true);
    }

    private static string Instrument(int category) => Rpath.InstrumentBgm(PracticeDefine.BGM_ID, category, 1);

    /// <summary>
    /// Reads the toggle at this moment, so a switch made during loading still counts. Muting comes
    /// before Play, so that a layer switched off isn't heard briefly.
    /// </summary>
    private static void Begin(RvbToggleViewModel toggle, AudioSource layer)
    {
        (layer.IsMuted, layer.IsLooping) = (!toggle.IsOn, true);
        layer.Play();
        toggle.OnValueChange = isOn => layer.IsMuted = !isOn;
    }
}
